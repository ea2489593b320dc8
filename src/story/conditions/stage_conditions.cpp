#include "story/conditions/stage_conditions.h"

#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "events/special_events/special_events_controller.h"
#include "location/location_controller.h"
#include "match3/managers/type_manager.h"
#include "story/quests/quest_system.h"

void Describe(EnumNames<ConditionMatch3LevelAction::CompareType>& names) {
    using T = ConditionMatch3LevelAction::CompareType;
    names.Add("Greater", T::Greater).Add("Equal", T::Equal).Add("Less", T::Less);
}

void ConditionAbsenceTimeAction::Describe(ClassInfo<ConditionAbsenceTimeAction>& c) {
    c.Base<ScConditionBase>();
    FIELDS(c, minAbsenceTime, maxAbsenceTime);
}
bool ConditionAbsenceTimeAction::Answer() {
    const float minutes = Game()->AbsenceTimeInMinutes;
    return float(minAbsenceTime) <= minutes && minutes <= float(maxAbsenceTime);
}

void ConditionTimeOfDayAction::Describe(ClassInfo<ConditionTimeOfDayAction>& c) {
    c.Base<ScConditionBase>();
    FIELDS(c, timeOfDay);
}
bool ConditionTimeOfDayAction::Answer() { return DateTimeUtils::IsTimeOfDay(timeOfDay); }

void ConditionBuildingCompliteAction::Describe(ClassInfo<ConditionBuildingCompliteAction>& c) {
    c.Base<ScConditionBase>();
    FIELDS(c, buildingName);
}
bool ConditionBuildingCompliteAction::Answer() {
    const Shared<Building> building = Game()->Locations()->GetBuildingByName(buildingName);
    return building && building->CurrentState() == Building::State::Customizeable;
}

void ConditionBuildingCurrentSkinAction::Describe(ClassInfo<ConditionBuildingCurrentSkinAction>& c) {
    c.Base<ScConditionBase>();
    FIELDS(c, buildingName, buildingCurrentSkin);
}
bool ConditionBuildingCurrentSkinAction::Answer() {
    const Shared<Building> building = Game()->Locations()->GetBuildingByName(buildingName);
    return building && building->CurrentSkin() == buildingCurrentSkin;
}

void ConditionCompleteQuestAction::Describe(ClassInfo<ConditionCompleteQuestAction>& c) {
    c.Base<ScConditionBase>();
    FIELDS(c, questName, isComplete);
}
bool ConditionCompleteQuestAction::Answer() {
    const Shared<Quest> quest = QuestSystem::Instance()->GetQuestByName(questName);
    return quest && (quest->status == QuestState::Complete) == isComplete;
}

void ConditionNextQuestAction::Describe(ClassInfo<ConditionNextQuestAction>& c) {
    c.Base<ScConditionBase>();
    FIELDS(c, nextQuestName);
}
bool ConditionNextQuestAction::Answer() {
    const Shared<Quest> quest = QuestSystem::Instance()->GetQuestByName(nextQuestName);
    return quest && quest->status == QuestState::Available;
}

void ConditionCurrentChapterAction::Describe(ClassInfo<ConditionCurrentChapterAction>& c) {
    c.Base<ScConditionBase>();
    FIELDS(c, chapterName);
}
bool ConditionCurrentChapterAction::Answer() { return QuestSystem::Instance()->currentChapterId == chapterName; }

void ConditionMinQuestsProgressAction::Describe(ClassInfo<ConditionMinQuestsProgressAction>& c) {
    c.Base<ScConditionBase>();
    FIELDS(c, locationIndex, dayNo);
}
bool ConditionMinQuestsProgressAction::Answer() {
    const Shared<Chapter> chapter = QuestSystem::Instance()->GetCurrentChapter();
    return locationIndex < chapter->locationIndex ||
           (locationIndex == chapter->locationIndex && chapter->GetCurrentDay()->id >= dayNo);
}

void ConditionWinningStreakAction::Describe(ClassInfo<ConditionWinningStreakAction>& c) {
    c.Base<ScConditionBase>();
    FIELDS(c, minValue);
}
bool ConditionWinningStreakAction::Answer() { return Game()->GetWinningStreakValue() >= minValue; }

void ConditionLosingStreakAction::Describe(ClassInfo<ConditionLosingStreakAction>& c) {
    c.Base<ScConditionBase>();
    FIELDS(c, minValue);
}
bool ConditionLosingStreakAction::Answer() { return Game()->GetLosingStreakValue() >= minValue; }

void ConditionMatch3LevelAction::Describe(ClassInfo<ConditionMatch3LevelAction>& c) {
    c.Base<ScConditionBase>();
    FIELDS(c, levelCount, compareType);
}
bool ConditionMatch3LevelAction::Answer() {
    const int level = Game()->GetCurrentMatch3TypeByType(Match3Type::Default)->GetMatch3Level();
    if (compareType == CompareType::Equal) return levelCount == level;
    return (levelCount >= level) == (compareType == CompareType::Greater);
}

void ConditionBuddyEventStreak::Describe(ClassInfo<ConditionBuddyEventStreak>& c) {
    c.Base<ScConditionBase>();
    FIELDS(c, useLastStreak, streakTarget, lastStreakTarget);
}
bool ConditionBuddyEventStreak::Answer() {
    const auto event = Game()->SpecialEvents()->GetSpecialItemById<BuddyEventItem>(GameConstants::ID_EVENT_BUDDY);
    return event && (useLastStreak ? event->LastStreakValue == lastStreakTarget : event->StreakValue == streakTarget);
}
