/*
 * Answers questions about the story's quests, from one group up to a whole chapter, and starts
 * those that need no player. Lists and groups share the same Quest objects, so a change of status
 * is seen from both at once. AddQuest fills the two together and has to be the way in, or they
 * would disagree. Most answers are computed from the current statuses on each call, through the
 * two filters at the top, and keep the order of the lists.
 */
#include "story/quests/chapter.h"

namespace {

// std::invoke lets the test be a lambda or a pointer to a member such as &Quest::IsOpen. An empty
// list, or one where nothing fits, gives null.
template <class T, class F> Shared<T> FirstOf(const std::vector<Shared<T>>& list, F fits) {
    const auto found = std::find_if(list.begin(), list.end(), [&](const auto& one) { return std::invoke(fits, *one); });
    return found == list.end() ? nullptr : *found;
}

// The list comes by value, so erasing touches only the copy and the owner's list stays whole.
template <class T, class F> std::vector<Shared<T>> AllOf(std::vector<Shared<T>> list, F fits) {
    std::erase_if(list, [&](const auto& one) { return !std::invoke(fits, *one); });
    return list;
}

} // namespace

// ---- Groups

Shared<Quest> QuestGroup::GetAvailableQuest() const { return FirstOf(quests, &Quest::IsOpen); }

Shared<Quest> QuestGroup::GetAvalailableAndLockedQuestDay() const {
    // A locked quest without a price is passed over. If the first is locked at 0 keys and the
    // second locked at 2, the second is the answer.
    return FirstOf(quests, [](const Quest& q) { return q.IsOpen() || (!q.IsComplete() && q.priceKeys > 0); });
}

Shared<Quest> QuestGroup::GetAvalailableEventsQuest() const {
    return FirstOf(quests, [](const Quest& q) { return q.eventsQuest && q.IsOpen(); });
}

int QuestGroup::GetCompletedQuestsCount() const { return int(AllOf(quests, &Quest::IsComplete).size()); }

void QuestGroup::SetQuestOpeningHO(const std::function<bool(int)>& isQuestOpenNewHo) {
    for (const Shared<Quest>& quest : quests)
        if (!quest->IsComplete()) quest->isOpenNewHO = isQuestOpenNewHo(quest->saveId);
}

// ---- Lists

void QuestList::AddQuest(const Shared<Quest>& quest) {
    quests.push_back(quest);
    // Groups stand in the order in which their ids first appear, and a quest finds its group even
    // when others came between: ids a, b, a give group a with two quests and group b with one. A
    // group is created only for a quest, so none made here is empty.
    auto group = FirstOf(questGroups, [&](const QuestGroup& g) { return g.groupId == quest->groupId; });
    if (!group) {
        group = questGroups.emplace_back(MakeShared<QuestGroup>());
        group->groupId = quest->groupId;
    }
    group->quests.push_back(quest);
}

std::vector<Shared<Quest>> QuestList::GetAvailableQuests() const { return AllOf(quests, &Quest::IsOpen); }
std::vector<Shared<Quest>> QuestList::GetCompletedQuests() const { return AllOf(quests, &Quest::IsComplete); }

std::vector<Shared<QuestGroup>> QuestList::GetAvailableQuestGroups() const {
    // The quest found, or null, serves as the yes or no of the filter.
    return AllOf(questGroups, &QuestGroup::GetAvailableQuest);
}

std::vector<Shared<QuestGroup>> QuestList::GetCompletedQuestGroups() const {
    return AllOf(questGroups, [](const QuestGroup& group) { return !group.GetAvailableQuest(); });
}

int QuestList::GetQuestsCount(const std::function<bool(const Quest&)>& counts) const {
    return int(std::count_if(quests.begin(), quests.end(), [&](const auto& quest) { return counts(*quest); }));
}

void QuestList::Update() {
    for (const Shared<Quest>& quest : quests)
        if (quest->status == QuestState::Building) quest->Update();
}

// ---- Days

std::vector<Shared<QuestGroup>> Day::GetAvailableAndLockedQuestDayGroups(bool isNeedSort) const {
    auto groups = AllOf(questGroups, &QuestGroup::GetAvalailableAndLockedQuestDay);
    // Only the group's first quest counts here: if that one is complete and the second is
    // available, the group stays among the later ones. The partition is stable, so both halves
    // keep their order.
    if (isNeedSort)
        std::stable_partition(groups.begin(), groups.end(),
                              [](const auto& group) { return group->quests.front()->status == QuestState::Available; });
    return groups;
}

int Day::GetMinKeysAmountForAvailableQuests() const {
    // Starts without a value, since a 0 would win against every price. Prices 3, 1, 2 give 3, then
    // 1, then 1. The result is 0 when nothing is open, just as when an open quest is free.
    std::optional<int> least;
    for (const Shared<Quest>& quest : quests)
        if (quest->IsOpen()) least = std::min(least.value_or(quest->priceKeys), quest->priceKeys);
    return least.value_or(0);
}

void Day::RunZeroQuests() {
    for (const Shared<Quest>& quest : quests) {
        // The status is read when the loop gets there, so a quest made available by an earlier
        // start in this pass is started too if it stands later in the list. Start must not add
        // quests to this list, as that would break the loop.
        if (quest->status != QuestState::Available || !quest->autostart) continue;
        Log::Info("AUTO-START QUEST " + quest->id + ", frame count: " + std::to_string(Clock::Frame()));
        quest->TrackQuestGetCall();
        quest->Start(false, true, false, false, Quest::QuestType::AUTO_QUEST_STORY);
    }
}

void Day::TrackQuestGetOnDaySwitch() const {
    for (const Shared<Quest>& quest : quests)
        if (quest->status == QuestState::Available) quest->TrackQuestGetCall();
}

// ---- Chapters

Shared<Day> Chapter::GetCurrentDay() const {
    // Days count from 1 and the vector from 0: with five days, 5 gives days[4], while 0 and 6 give
    // none.
    return currentDayId >= 1 && currentDayId <= GetTotalDaysCount() ? days[currentDayId - 1] : nullptr;
}

int Chapter::GetDayNumberByQuestName(const std::string& questName) const {
    for (const Shared<Day>& day : days)
        if (FirstOf(day->quests, [&](const Quest& quest) { return quest.id == questName; })) return day->id;
    return 0;
}
