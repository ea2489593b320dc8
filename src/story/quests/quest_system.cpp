/*
 * Holds the story in memory and moves the player through it. Loading gathers the quests of
 * chapters and event packs in allQuests, counts the links between them, replays the saved progress
 * over those counts and then finds the chapter and day; Save writes the progress back. In play, a
 * completed quest calls RunZeroQuests, which waits for its turn among the windows before it starts
 * anything, while CheckForNextDay turns the day or chapter at once. The order of allQuests is the
 * order of the story, and the sums, the searches and CheatsProgress depend on it.
 */
#include "story/quests/quest_system.h"

#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/settings/game_settings.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "data/time/date_time_utils.h"
#include "economy/amounts.h"
#include "engine/text/unicode.h"
#include "events/special_events/parts/lock_quests_part.h"
#include "events/special_events/special_events_controller.h"
#include "persistence/analytics/tracker_data.h"
#include "persistence/player/strings_block.h"
#include "persistence/storage_controller.h"
#include "persistence/story/quest_block.h"
#include "sdk/overlays/account/coming_home.h"
#include "social/achievements/social_services.h"
#include "story/quests/quests_database.h"
#include "story/quests/quests_xml_reader.h"
#include "story/quests/story_analytics.h"
#include "story/scenarios/action_manager.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

namespace Assets::Scripts::Quests {

// ---- Loading and saving

void QuestSystem::Initialize(const Shared<QuestBlock>& save) {
    Initialize(save, QuestsXMLReader::ReadXml(questsXMLName));
}

void QuestSystem::Initialize(const Shared<QuestBlock>& save, Story story) {
    // Starts from nothing, so a second call doesn't mix two stories or keep unknown save ids of
    // another save.
    Dispose();
    initialized = true;
    saveData = save;
    chapters = std::move(story.chapters);
    eventPacks = std::move(story.eventPacks);
    // No chapter becomes current then, and Save returns before it touches the block.
    if (chapters.empty()) return;
    currentChapterId = chapters.front().first;
    for (const auto& [id, chapter] : chapters)
        for (const Shared<Day>& day : chapter->days)
            for (const Shared<Quest>& quest : day->quests) allQuests[quest->id] = quest;
    for (const auto& [id, pack] : eventPacks)
        for (const Shared<Quest>& quest : pack->quests) allQuests[quest->id] = quest;
    // The links must be counted before the progress is loaded, because loading counts them down
    // again.
    LinkQuests();
    if (saveData && saveData->subBlocks) LoadQuestProgress();
    MarkCustomizations();
}

void QuestSystem::Dispose() {
    saveData = nullptr;
    chapters.clear();
    eventPacks.clear();
    allQuests.clear();
    unknownSaveIds.clear();
    currentChapterId.clear();
}

void QuestSystem::LinkQuests() {
    // A quest that both A and B name in questsOnFinish gets requiredQuests 2 and stays Locked
    // until both have fired. This relies on quests whose count is still 0.
    for (const auto& [id, quest] : allQuests)
        for (const auto* links : {&quest->questsOnStart, &quest->questsOnFinish})
            for (const Shared<Quest>& next : GetQuestsByNames(*links)) ++next->requiredQuests;
    // A second pass, since a count is final only after all quests have added their links.
    for (const auto& [id, quest] : allQuests)
        if (quest->requiredQuests == 0) quest->status = QuestState::Available;
}

void QuestSystem::FireLinks(const std::vector<std::string>& ids) {
    for (const Shared<Quest>& next : GetQuestsByNames(ids)) next->MakeAvailable(false);
}

// Meant for counts fresh from LinkQuests. A second run fires the same links again: a quest that
// waits for two, of which one is complete, would go from 2 to 1 and then to 0, and open too early.
void QuestSystem::UpdateQuestDependencies() {
    for (const auto& [id, quest] : allQuests) {
        if (!quest->IsComplete()) continue;
        FireLinks(quest->questsOnStart);
        FireLinks(quest->questsOnFinish);
    }
}

// A newer version of the game has gone on with the story. Here it stands at its end, and the save keeps where it was.
static bool IsSavedChapterNewer(const QuestSystem& story) {
    const std::string& saved = story.saveData->currentChapter;
    // An empty name is a save without a chapter, not a newer one. The quests must have their
    // loaded status by now, and there must be at least one chapter.
    return !saved.empty() && !story.chapters.contains(saved) &&
           std::ranges::all_of(story.chapters.back().second->days, &Day::IsAllQuestsCompleted);
}

void QuestSystem::LoadQuestProgress() {
    if (const QuestSubBlock* done = saveData->FindSubBlock(QuestState::Complete); done && done->quests)
        for (const int saveId : *done->quests) {
            // An id that no quest has is set aside, and Save writes it back, so progress made with
            // other content isn't lost.
            if (const Shared<Quest> quest = GetQuestBySaveId(saveId))
                quest->status = QuestState::Complete;
            else
                unknownSaveIds.push_back(saveId);
        }
    // Links come first, because LoadBuildingQuests takes up only quests that are Available by
    // then.
    UpdateQuestDependencies();
    LoadBuildingQuests();
    // The later match wins: the saved chapter, else the training chapter, else the first one that
    // Initialize chose.
    for (const std::string& id : {std::string(GameConstants::TRAINING_CHAPTER_NAME), saveData->currentChapter})
        if (chapters.contains(id)) currentChapterId = id;
    Chapter& chapter = *GetCurrentChapter();
    // Days count from 1. In a chapter of 7 days a saved 0 becomes 1 and a saved 9 becomes 7.
    chapter.currentDayId = std::min(std::max(saveData->currentDay, 1), chapter.GetTotalDaysCount());
    if (!IsSavedChapterNewer(*this)) return;
    currentChapterId = chapters.back().first;
    GetCurrentChapter()->currentDayId = GetCurrentChapter()->GetTotalDaysCount();
}

// A quest that is paid for and still being built is kept among the save's named numbers:
// "BuildingQuest.SID.BUILDING" is when it ends. Those numbers have 32 bits, so from 2038 on it is the time with these
// last bits that lies nearest to now.
static std::string BuildingQuestKey(const Quest& quest) {
    // The closing dot keeps the ids apart: without it the key of quest 1 would also match that of
    // quest 12.
    return "BuildingQuest." + std::to_string(quest.saveId) + ".";
}
static int64_t WholeTime(int saved) {
    const int64_t now = DateTimeUtils::GetCurrentTime();
    // The unsigned difference wraps and is then read as signed. If now is 2147483748 and the end
    // 50 seconds later, the save holds -2147483498; the difference is still 50, and the sum gives
    // 2147483798.
    return now + int32_t(uint32_t(saved) - uint32_t(now));
}

void QuestSystem::LoadBuildingQuests() {
    if (!HasSave() || !::Save()->SavesData()->sb->keyValueDataBlock) return;
    for (const auto& [key, endTime] : *::Save()->SavesData()->sb->keyValueDataBlock) {
        if (!key.starts_with("BuildingQuest.")) continue;
        for (const auto& [id, quest] : allQuests) {
            const std::string prefix = BuildingQuestKey(*quest);
            // Passes over quests that are complete or still locked. It also means that a second
            // key for the same quest is ignored, since the first one made it Building.
            if (quest->status != QuestState::Available || !key.starts_with(prefix)) continue;
            quest->status = QuestState::Building;
            // The key holds no type, so it is derived from autostart.
            quest->questType =
                quest->autostart ? Quest::QuestType::AUTO_QUEST_STORY : Quest::QuestType::JOURNAL_DEFAULT;
            // A clock that was ahead may have saved a later end.
            const int64_t longest = DateTimeUtils::GetCurrentTime() + quest->durationTotal;
            // The rest of the key is the building's name. With 600 seconds of building, a saved
            // end 5000 seconds ahead is cut to 600.
            quest->ResumeTimer(key.substr(prefix.size()), std::min(WholeTime(endTime), longest));
            // Start fired these links in an earlier session, but the counts are new with each
            // load, so they are fired again, without scenarios.
            FireLinks(quest->questsOnStart);
        }
    }
}

void QuestSystem::SaveBuildingQuests() const {
    if (!HasSave()) return;
    StringsBlock& numbers = *::Save()->SavesData()->sb;
    for (const auto& [id, quest] : allQuests) {
        if (quest->durationTotal == 0) continue;
        const std::string prefix = BuildingQuestKey(*quest);
        // Goes through a copy, because removing a key changes the block. All old keys of the quest
        // go, also those of one that has been completed since.
        if (numbers.keyValueDataBlock)
            for (const auto& [key, endTime] : OrderedMap<std::string, int>(*numbers.keyValueDataBlock))
                if (key.starts_with(prefix)) numbers.RemoveItemByKey(key);
        if (quest->status != QuestState::Building) continue;
        const int64_t end = quest->GetEndTime(); // 0: it is ready, and waits for a tap
        // A ready building is written as an end one second ago, so after loading it times out at
        // once. The cast keeps the last 32 bits, which WholeTime completes again.
        numbers.SetKeyValuePair(prefix + quest->timedBuilding,
                                int32_t(end ? end : DateTimeUtils::GetCurrentTime() - 1));
    }
}

void QuestSystem::MarkCustomizations() {
    const auto database = engine::AssetStore::Get<QuestsDatabase>("settings", "QuestsDatabase");
    if (!database) return;
    for (const QuestsDatabase::QuestInfo& info : database->quests)
        for (const QuestsDatabase::QuestBuilding& building : info.buildings)
            if (const Shared<Quest> quest = GetQuestByName(info.id); quest && building.state == "Customizeable")
                quest->isOpenNewCustomize = true;
}

void QuestSystem::Save() {
    const Shared<Chapter> chapter = GetCurrentChapter();
    if (!saveData || !chapter) return;
    if (!IsSavedChapterNewer(*this)) {
        saveData->currentChapter = currentChapterId;
        saveData->currentDay = chapter->currentDayId;
        saveData->locationIndex = chapter->locationIndex;
        saveData->currentGlobalDay = GetCurrentDayNumber();
    }
    CreateIfMissing(saveData->subBlocks);
    if (!saveData->FindSubBlock(QuestState::Complete)) saveData->subBlocks->push_back({QuestState::Complete, {}});
    CreateIfMissing(saveData->dayProgressRewards);
    std::vector<int> done;
    for (const auto& [id, quest] : allQuests)
        if (quest->IsComplete()) done.push_back(quest->saveId);
    done.insert(done.end(), unknownSaveIds.begin(), unknownSaveIds.end());
    for (QuestSubBlock& subBlock : *saveData->subBlocks) subBlock.quests = MakeShared<std::vector<int>>(done);
    SaveBuildingQuests();
}

void QuestSystem::SaveProgress() {
    if (HasSave()) ::Save()->SaveAll(false);
}

void QuestSystem::ApplyFixes() {
    if (ActionManager::HasInstance()) ActionManager::Instance()->ApplyFixes();
}

// ---- Going on

void QuestSystem::OnFrame() {
    if (const Shared<Day> day = GetCurrentDay()) day->Update();
    for (const auto& [id, pack] : eventPacks) pack->Update();
}

void QuestSystem::RunZeroQuests() {
    // Nothing has started yet when this returns. RunWhenClear, RunZeroCutscene and Run follow one
    // another, each when its turn comes, so a caller can't count on new quests being under way.
    if (startsQuestsByItself) ComingHome::AskFirst({this, &QuestSystem::RunWhenClear});
}

void QuestSystem::RunWhenClear() {
    if (!UIMainController::HasInstance() || (GameController::HasInstance() && Game()->isQuestsPassImmediately)) return;
    // With a window open, the rest waits until that one closes.
    if (const Ref<BaseDialog> last = Windows()->GetLastDialog())
        last->OnClose.Add(this, [this](PopupCallbackParameters) { RunZeroCutscene(); });
    else
        RunZeroCutscene();
}

// An unseen window takes its turn in the queue, and keeps later ones waiting while a scenario plays.
void QuestSystem::RunZeroCutscene() {
    const std::function<bool()> isOver = [] { return !ActionManager::IsPlaying(); };
    Windows()->GetWindow(UIConstants::DIALOG_FAKE)->ForceOpenInQueue({}, {Action<>(this, &QuestSystem::Run), isOver});
}

void QuestSystem::Run() {
    if (const Shared<Day> day = GetCurrentDay()) day->RunZeroQuests();
    // The conditions are asked now, when the turn has come, not when RunZeroQuests was called.
    for (const Shared<EventPack>& pack : GetUnlokedEventPacks()) pack->RunZeroQuests();
}

void QuestSystem::TryRunZeroQuests() {
    RunZeroQuests();
    CheckForNextDay();
}

void QuestSystem::CheckForNextDay() {
    const Shared<Chapter> chapter = GetCurrentChapter();
    const Shared<Day> today = GetCurrentDay();
    // A chapter without a current day counts as finished, so the story can move on from it.
    if (!chapter || (today && !today->IsAllQuestsCompleted())) return;
    // Day 6 of 7 leads to day 7; from day 7 the next chapter follows.
    if (chapter->currentDayId < chapter->GetTotalDaysCount()) {
        ++chapter->currentDayId;
        const Shared<Day> day = GetCurrentDay();
        day->RunZeroQuests();
        day->TrackQuestGetOnDaySwitch();
    } else {
        NextChapter();
    }
    if (!HasSave()) return;
    ::Save()->SavesData()->adjustData->SetReachDay(GetCurrentDayNumber());
    StoryAnalytics::DayBegan();
}

bool QuestSystem::NextChapter() {
    const Shared<Chapter> done = GetCurrentChapter();
    if (!done) return false;
    SocialServices::OnLocationCompleted(done->no - 1);
    const auto next = chapters.find(currentChapterId) + 1;
    // After the last chapter the current one stays as it is.
    if (next == chapters.end()) return false;
    currentChapterId = next->first;
    if (const auto settings = ResourceManager::GetGeneralSettings(); settings && settings->DebugMode)
        Log::Info("Next chapter is " + currentChapterId);
    // The new chapter must be current by now, since Run looks up the day only when its turn comes.
    RunZeroQuests();
    if (const Shared<Day> day = GetCurrentDay()) day->TrackQuestGetOnDaySwitch();
    OnChapterSwitch.Raise();
    return true;
}

void QuestSystem::CheatsProgress(const std::string& questId) {
    bool passed = false;
    for (const auto& [id, quest] : allQuests) {
        // With quests A, B, C, D and the id of C, A and B become Complete, C Available and D
        // Locked. An unknown id completes everything.
        quest->status = id == questId ? QuestState::Available : passed ? QuestState::Locked : QuestState::Complete;
        passed |= id == questId;
        // Quests of events are outside the order of the days, so they end up Complete wherever
        // they stand.
        if (!quest->parentEventPack.expired()) quest->status = QuestState::Complete;
    }
}

// ---- Where the story is

Shared<Chapter> QuestSystem::GetCurrentChapter() const {
    const auto found = chapters.find(currentChapterId);
    return found == chapters.end() ? nullptr : found->second;
}

Shared<Day> QuestSystem::GetCurrentDay() const {
    const Shared<Chapter> chapter = GetCurrentChapter();
    return chapter ? chapter->GetCurrentDay() : nullptr;
}

// For chapters of 5, 7 and 4 days, the third has 12 before it, so its day 2 is day 14 of the
// story.
int QuestSystem::DaysBefore(const Chapter& chapter) const {
    int days = 0;
    for (const auto& [id, other] : chapters) {
        if (other.get() == &chapter) break;
        days += other->GetTotalDaysCount();
    }
    return days;
}

int QuestSystem::GetCurrentDayNumber() const {
    const Shared<Chapter> chapter = GetCurrentChapter();
    return chapter ? DaysBefore(*chapter) + chapter->currentDayId : 0;
}

int QuestSystem::GetDayNumberByQuestName(const std::string& questName) const {
    // 0 from a chapter means that it doesn't have the quest. Event packs aren't searched.
    for (const auto& [id, chapter] : chapters)
        if (const int day = chapter->GetDayNumberByQuestName(questName)) return DaysBefore(*chapter) + day;
    return 0;
}

int QuestSystem::GetTotalDaysCount() const {
    int days = 0;
    for (const auto& [id, chapter] : chapters) days += chapter->GetTotalDaysCount();
    return days;
}

int QuestSystem::MaxLocationIndex() const {
    int highest = 0;
    for (const auto& [id, chapter] : chapters) highest = std::max(highest, chapter->locationIndex);
    return highest;
}

// ---- Quests

Shared<Quest> QuestSystem::GetQuestByName(const std::string& id) const {
    const auto found = allQuests.find(id);
    return found == allQuests.end() ? nullptr : found->second;
}

std::vector<Shared<Quest>> QuestSystem::GetQuestsByNames(const std::vector<std::string>& ids) const {
    std::vector<Shared<Quest>> quests;
    // Unknown ids drop out and repeated ones stay. Counting and firing links both come through
    // here, so they agree on how many there are.
    for (const std::string& id : ids)
        if (const Shared<Quest> quest = GetQuestByName(id)) quests.push_back(quest);
    return quests;
}

Shared<Quest> QuestSystem::GetQuestBySaveId(int saveId) const {
    for (const auto& [id, quest] : allQuests)
        if (quest->saveId == saveId) return quest;
    return nullptr;
}

std::string QuestSystem::GetQuestFullNameByPart(std::string_view namePart) const {
    // The bound keeps the part within the id, and a part longer than the id is never compared. The
    // first match in story order wins; an empty part matches the first quest.
    for (const auto& [id, quest] : allQuests)
        for (size_t at = 0; at + namePart.size() <= id.size(); ++at)
            if (engine::EqualsIgnoreCase(std::string_view(id).substr(at, namePart.size()), namePart)) return id;
    return {};
}

Shared<QuestGroup> QuestSystem::GetQuestGroupByGroupId(const std::string& groupId) const {
    for (const auto& [id, quest] : allQuests) {
        if (quest->groupId != groupId) continue;
        // A quest has only the id of its group. The group itself is kept by the day or the event
        // pack that the quest belongs to.
        std::shared_ptr<QuestList> list = quest->parentDay.lock();
        if (!list) list = quest->parentEventPack.lock();
        if (!list) continue;
        for (const Shared<QuestGroup>& group : list->questGroups)
            if (group->groupId == groupId) return group;
    }
    return nullptr;
}

bool QuestSystem::IsQuestCompleted(const std::string& id) const {
    const Shared<Quest> quest = GetQuestByName(id);
    return quest && quest->IsComplete();
}

std::vector<Shared<Quest>> QuestSystem::GetAvailableQuests() const {
    const Shared<Day> day = GetCurrentDay();
    return day ? day->GetAvailableQuests() : std::vector<Shared<Quest>>();
}

Shared<Quest> QuestSystem::GetAnyAvailableQuest() const {
    const auto quests = GetAvailableQuests();
    return quests.empty() ? nullptr : quests.front();
}

bool QuestSystem::HasAnyQuest() const {
    const Shared<Day> day = GetCurrentDay();
    if (!day) return false;
    const auto groups = day->GetAvailableQuestGroups();
    return !groups.empty() && !IsQuestsLockedByGameSettings() &&
           !IsQuestsLockedByEvent(groups.front()->GetAvailableQuest()->id);
}

static std::string LastReleasedQuest() {
    const Ref<GameSettings> settings = ResourceManager::GetGameSettings();
    return settings ? settings->maxQuestId : std::string();
}

bool QuestSystem::IsQuestsLockedByGameSettings() const { return IsQuestCompleted(LastReleasedQuest()); }

bool QuestSystem::IsQuestsLockedByEvent(const std::string& questId) const {
    if (!GameController::HasInstance() || !Game()->SpecialEvents()) return false;
    // The first available event with such a part decides alone; later ones aren't asked, even if
    // it locks nothing.
    for (const Shared<SpecialEventItem>& event : Game()->SpecialEvents()->events)
        if (const auto part = event->GetPart<LockQuestsPart>(); part && event->IsAvailable())
            return part->CanLockQuests(questId);
    return false;
}

// ---- What is left

int QuestSystem::SumOverReleased(int (*worth)(const Quest&)) const {
    const std::string last = LastReleasedQuest();
    int sum = 0;
    for (const auto& [id, quest] : allQuests) {
        // Added before the check, so the last released quest counts too: with keys 2, 3, 1, 4 and
        // the third as last, the sum is 6. If no quest has that id, all are summed, those of
        // events included.
        sum += worth(*quest);
        if (id == last) break;
    }
    return sum;
}

int QuestSystem::GetNotCompeledQuestKeysCount() const {
    return SumOverReleased([](const Quest& quest) { return quest.IsComplete() ? 0 : quest.priceKeys; });
}

int QuestSystem::GetNotCompeledQuestCount() const {
    return SumOverReleased([](const Quest& quest) { return quest.IsComplete() ? 0 : 1; });
}

int QuestSystem::GetTotalKeys() const {
    return SumOverReleased([](const Quest& quest) { return quest.priceKeys; });
}

// Compares the keys in hand with those still needed: with 6 left to pay, 6 are enough.
bool QuestSystem::IsAllKeysEarnedFromHO() const { return Game()->GetKeys() >= GetNotCompeledQuestKeysCount(); }

// ---- Side stories

std::vector<Shared<EventPack>> QuestSystem::GetCurrentEventPacks() const {
    std::vector<Shared<EventPack>> packs;
    for (const auto& [id, pack] : eventPacks) packs.push_back(pack);
    return packs;
}

std::vector<Shared<EventPack>> QuestSystem::GetUnlokedEventPacks() const {
    auto packs = GetCurrentEventPacks();
    // Works on a copy, so eventPacks keeps its locked packs. Conditions are asked at each call,
    // and the result can shrink as well as grow.
    std::erase_if(packs, [](const Shared<EventPack>& pack) { return !pack->IsEventPackUnlocked(); });
    return packs;
}

int QuestSystem::GetUnlockedEventPackQuestsCount() const {
    int count = 0;
    for (const Shared<EventPack>& pack : GetUnlokedEventPacks()) count += int(pack->questGroups.size());
    return count;
}

// Each complete group adds 1: a pack with two of its three groups done gives 2. Locked packs are
// left out here as in the total, so the two numbers can be set side by side.
int QuestSystem::GetUnlockedEventPackCompletedQuestsCount() const {
    int count = 0;
    for (const Shared<EventPack>& pack : GetUnlokedEventPacks())
        for (const Shared<QuestGroup>& group : pack->questGroups) count += group->GroupIsCompleted();
    return count;
}

} // namespace Assets::Scripts::Quests
