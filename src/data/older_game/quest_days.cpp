/*
 * Keeps one quest day in memory and stores each day in a file of its own, with a further file that
 * holds the current day's number. On loading, the number is read first and leads to the day's
 * file. Opening a quest of another day replaces the day in memory, while the files of former days
 * stay and can still be counted. Changes only mark the model, and Write stores the day and then
 * the number.
 */
#include "data/older_game/quest_days.h"

#include "engine/files/preferences.h"
#include "engine/text/format.h"
#include "engine/text/number.h"
#include "engine/text/pieces.h"

// ---- A day

void QuestsDayData::Describe(ClassInfo<QuestsDayData>& c) {
    SAVED_AS(c, currentQuestDayId, "curDqId");
    SAVED_AS(c, questsList, "qL");
    c.Property("IntermediateRewardIsClaimed", &QuestsDayData::Claimed, &QuestsDayData::SetClaimed)
        .Key("irc", engine::Write::Always);
}
engine::JsonValue QuestsDayData::Claimed() const {
    const auto word = [](bool value) { return std::string(value ? "true" : "false"); };
    // Both flags become one JSON array, for example [true,false].
    return {"[" + word(IntermediateRewardIsClaimed[0]) + "," + word(IntermediateRewardIsClaimed[1]) + "]"};
}
void QuestsDayData::SetClaimed(const engine::JsonValue& value) {
    std::string_view second = value.json;
    // Splits at the comma: [true,false] gives "[true" and "false]". Searching each part for "true"
    // makes brackets and blanks harmless.
    const std::string_view first = engine::TakeUntil(second, ',');
    IntermediateRewardIsClaimed = {first.find("true") != first.npos, second.find("true") != second.npos};
}

bool QuestsDayData::CheckCompleted(int questId) const {
    const auto quest = std::ranges::find(questsList, questId, &QuestData::questId);
    if (quest != questsList.end()) return quest->isComplete;
    // An unknown quest counts as not completed.
    Log::Warning(engine::Format("QUEST DATA [ID:{0}] NOT FOUND", questId));
    return false;
}

int QuestsDayData::GetCompletedCount() const {
    for (const QuestData& quest : questsList)
        if (!quest.isComplete) Log::Info(engine::Format("Not complete {0}  {1}", quest.dayId, quest.questId));
    return int(std::ranges::count(questsList, true, &QuestData::isComplete));
}

// ---- The days

QuestDataModel::QuestDataModel() {
    int today = 1;
    const std::string text = LocalDataManager::LoadData(QUEST_DATA_FOLDER + std::string("CurrentDay"));
    // The file holds a bare number. When it is missing or isn't a number, day 1 begins without
    // quests.
    if (engine::ParseNumber(text, today)) {
        day = LoadData<QuestsDayData>(FileOf(today));
        // Has to come before OpenQuest. When the day's file is missing the id would still be 0,
        // and a differing id makes OpenQuest begin the day anew.
        day.currentQuestDayId = today;
        // Makes sure that the first quest is there. If it was loaded, it keeps its state.
        OpenQuest({today, 1});
    } else {
        day.currentQuestDayId = 1;
    }
    SetDataUpdated();
}

void QuestDataModel::BeginDay(int dayId) {
    // Drops the quests and the claimed rewards together. The former day's file isn't touched.
    day = {};
    day.currentQuestDayId = dayId;
}

void QuestDataModel::OpenQuest(const QuestData& quest) {
    if (quest.dayId != day.currentQuestDayId) BeginDay(quest.dayId);
    // IsSame leaves out isComplete, so opening a finished quest again neither doubles it nor
    // undoes it.
    if (std::ranges::none_of(day.questsList, [&](const QuestData& each) { return each.IsSame(quest); })) {
        day.questsList.push_back(quest);
        Log::Info(engine::Format("ADD {0}  {1}", quest.dayId, quest.questId));
    }
    SetDataUpdated();
    Log::Info(engine::Format("Open Quest {0} {1}", quest.dayId, quest.questId));
}

void QuestDataModel::CompleteQuest(int dayId, int questId) {
    const QuestData done{dayId, questId, true};
    const auto quest = std::ranges::find_if(day.questsList, [&](const QuestData& each) { return each.IsSame(done); });
    if (quest != day.questsList.end())
        quest->isComplete = true;
    else
        day.questsList.push_back(done);
    SetDataUpdated();
}

bool QuestDataModel::CheckComplete(int dayId, int questId) const {
    // With day 3 current, all of day 2 is complete, nothing of day 4 is, and a quest of day 3 is
    // looked up in the list.
    return dayId == CurrentQuestDayId() ? day.CheckCompleted(questId) : dayId < CurrentQuestDayId();
}

std::vector<QuestData> QuestDataModel::GetCurrentQuestDayData() const {
    std::vector<QuestData> open;
    std::ranges::copy_if(day.questsList, std::back_inserter(open), [](const QuestData& q) { return !q.isComplete; });
    return open;
}

bool QuestDataModel::CheckQuestState(int questId) const {
    return std::ranges::any_of(GetCurrentQuestDayData(),
                               [questId](const QuestData& q) { return q.questId == questId; });
}

int QuestDataModel::GetCompletedQuestsCountInFile(int dayId) const {
    // Counts what is on disk, so for the current day changes not yet saved are missing. The day in
    // memory isn't replaced.
    if (const auto stored = FindRecord<QuestsDayData>(FileOf(dayId))) return stored->GetCompletedCount();
    Log::Info(engine::Format("QuestDay_{0} day data i null", dayId));
    return 0;
}

void QuestDataModel::ClaimIntermediateReward(int which) {
    // The index has to be 0 or 1, as the array doesn't check it.
    day.IntermediateRewardIsClaimed[size_t(which)] = true;
    SetDataUpdated();
}

void QuestDataModel::Reset() {
    BeginDay(1);
    SetDataUpdated();
}

bool QuestDataModel::Write() {
    const int today = CurrentQuestDayId();
    engine::Preferences::SetInt("PlayerCurrentDay", today);
    // The day goes first, so that the number isn't stored when the day's file couldn't be written.
    return SaveRecord(FileOf(today), day) &&
           LocalDataManager::SaveData(QUEST_DATA_FOLDER + std::string("CurrentDay"), std::to_string(today));
}

void BuildingDataModel::Reset() {
    rooms.clear();
    SetDataUpdated();
}
