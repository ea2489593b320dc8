/*
 * Decides the conditions of stages from the player's absence, the date, buildings, quests,
 * streaks, the match-3 level and the buddy event. Describe registers the fields of a condition,
 * many of them with an additional lower-case key, and Answer weighs them against the current state
 * of the game controller, the quest system or the clock. Lookups by name that find no building or
 * quest answer false, whatever the other fields ask for. No Answer here changes the game or its
 * own condition.
 */
#include "story/conditions/stage_conditions.h"

#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "engine/formats/xml.h"
#include "events/pim/buddy_event_item.h"
#include "events/special_events/special_events_controller.h"
#include "location/location_controller.h"
#include "match3/managers/type_manager.h"
#include "story/quests/quest_system.h"

void Describe(EnumNames<ConditionMatch3LevelAction::CompareType>& names) {
    using T = ConditionMatch3LevelAction::CompareType;
    // These texts stand for the values in data, so a renamed one no longer matches data that was
    // written with the old name.
    names.Add("Greater", T::Greater).Add("Equal", T::Equal).Add("Less", T::Less);
}

void ConditionAbsenceTimeAction::Describe(ClassInfo<ConditionAbsenceTimeAction>& c) {
    c.Base<ScConditionBase>();
    c.Field("minAbsenceTime", &ConditionAbsenceTimeAction::minAbsenceTime).Key("minabsencetime");
    c.Field("maxAbsenceTime", &ConditionAbsenceTimeAction::maxAbsenceTime).Key("maxabsencetime");
}
bool ConditionAbsenceTimeAction::Answer() {
    const float minutes = Game()->AbsenceTimeInMinutes;
    // The whole minutes are widened to float and the absence keeps its fraction: with 30 to 60, an
    // absence of 60.5 minutes is already too long. With both limits left at 0, just an absence of
    // exactly 0 fits.
    return float(minAbsenceTime) <= minutes && minutes <= float(maxAbsenceTime);
}

void ConditionTimeOfDayAction::Describe(ClassInfo<ConditionTimeOfDayAction>& c) {
    c.Base<ScConditionBase>();
    c.Field("timeOfDay", &ConditionTimeOfDayAction::timeOfDay).Key("timeofday");
}
bool ConditionTimeOfDayAction::Answer() { return DateTimeUtils::IsTimeOfDay(timeOfDay); }

void ConditionDatesAction::Describe(ClassInfo<ConditionDatesAction>& c) {
    c.Base<ScConditionBase>();
    FIELDS(c, first, last);
}
bool ConditionDatesAction::Answer() {
    const DateTime now = DateTimeUtils::UnixTimeToDateTime(DateTimeUtils::GetCurrentTimeLocal());
    // Month and day become one number that sorts like the calendar: 5 March is 305 and 31 December
    // is 1231. The year is left out, so a range comes round again each year.
    const int today = now.Month() * 100 + now.Day();
    // If `first` is greater than `last`, the range runs over New Year and one side is enough. From
    // 1220 to 110, 1225 passes by the first test and 105 by the second, while 615 fails both. In
    // an ordinary range both tests must pass.
    return first <= last ? first <= today && today <= last : first <= today || today <= last;
}

void ConditionBuildingCompliteAction::Describe(ClassInfo<ConditionBuildingCompliteAction>& c) {
    c.Base<ScConditionBase>();
    c.Field("buildingName", &ConditionBuildingCompliteAction::buildingName).Key("buildingname");
}
bool ConditionBuildingCompliteAction::Answer() {
    const Shared<Building> building = Game()->Locations()->GetBuildingByName(buildingName);
    // The state must be exactly Customizeable; a building in another state answers false, just
    // like one that isn't found.
    return building && building->CurrentState() == Building::State::Customizeable;
}

void ConditionBuildingCurrentSkinAction::Describe(ClassInfo<ConditionBuildingCurrentSkinAction>& c) {
    c.Base<ScConditionBase>();
    c.Field("buildingName", &ConditionBuildingCurrentSkinAction::buildingName).Key("buildingname");
    c.Field("buildingCurrentSkin", &ConditionBuildingCurrentSkinAction::buildingCurrentSkin).Key("buildingcurrentskin");
}
bool ConditionBuildingCurrentSkinAction::Answer() {
    const Shared<Building> building = Game()->Locations()->GetBuildingByName(buildingName);
    // The skin is compared as a whole string, so upper and lower case matter.
    return building && building->CurrentSkin() == buildingCurrentSkin;
}

void ConditionCompleteQuestAction::Describe(ClassInfo<ConditionCompleteQuestAction>& c) {
    c.Base<ScConditionBase>();
    // The key here is "questid", though the field is called questName; the value is passed to
    // GetQuestByName.
    c.Field("questName", &ConditionCompleteQuestAction::questName).Key("questid");
    c.Field("isComplete", &ConditionCompleteQuestAction::isComplete).Key("iscomplete");
}
bool ConditionCompleteQuestAction::Answer() {
    const Shared<Quest> quest = QuestSystem::Instance()->GetQuestByName(questName);
    // An unknown quest answers false even when `isComplete` is false, so a misspelt name doesn't
    // pass as a quest that is still open. For a known one, `isComplete` false accepts each status
    // except Complete.
    return quest && (quest->status == QuestState::Complete) == isComplete;
}

void ConditionNextQuestAction::Describe(ClassInfo<ConditionNextQuestAction>& c) {
    c.Base<ScConditionBase>();
    c.Field("nextQuestName", &ConditionNextQuestAction::nextQuestName).Key("nextquestname");
}
bool ConditionNextQuestAction::Answer() {
    const Shared<Quest> quest = QuestSystem::Instance()->GetQuestByName(nextQuestName);
    // Holds for the one status Available, so the answer turns false again as soon as the quest
    // moves on to another status.
    return quest && quest->status == QuestState::Available;
}

void ConditionCurrentChapterAction::Describe(ClassInfo<ConditionCurrentChapterAction>& c) {
    c.Base<ScConditionBase>();
    c.Field("chapterName", &ConditionCurrentChapterAction::chapterName).Key("chaptername");
}
// Despite its name, `chapterName` is compared with the id of the current chapter.
bool ConditionCurrentChapterAction::Answer() { return QuestSystem::Instance()->currentChapterId == chapterName; }

void ConditionMinQuestsProgressAction::Describe(ClassInfo<ConditionMinQuestsProgressAction>& c) {
    c.Base<ScConditionBase>();
    c.Field("locationIndex", &ConditionMinQuestsProgressAction::locationIndex).Key("minlocation");
    c.Field("dayNo", &ConditionMinQuestsProgressAction::dayNo).Key("minday");
}
bool ConditionMinQuestsProgressAction::Answer() {
    const Shared<Chapter> chapter = QuestSystem::Instance()->GetCurrentChapter();
    // The location decides first, and the day counts just within the same location. With location
    // 2 and day 5, day 1 of location 3 holds and so does day 5 of location 2, but day 4 of
    // location 2 doesn't.
    return locationIndex < chapter->locationIndex ||
           (locationIndex == chapter->locationIndex && chapter->GetCurrentDay()->id >= dayNo);
}

void ConditionWinningStreakAction::Describe(ClassInfo<ConditionWinningStreakAction>& c) {
    c.Base<ScConditionBase>();
    c.Field("minValue", &ConditionWinningStreakAction::minValue).Key("minvalue");
}
bool ConditionWinningStreakAction::Answer() { return Game()->GetWinningStreakValue() >= minValue; }

void ConditionLosingStreakAction::Describe(ClassInfo<ConditionLosingStreakAction>& c) {
    c.Base<ScConditionBase>();
    c.Field("minValue", &ConditionLosingStreakAction::minValue).Key("minvalue");
}
bool ConditionLosingStreakAction::Answer() { return Game()->GetLosingStreakValue() >= minValue; }

void ConditionMatch3LevelAction::Describe(ClassInfo<ConditionMatch3LevelAction>& c) {
    c.Base<ScConditionBase>();
    c.Field("levelCount", &ConditionMatch3LevelAction::levelCount).Key("match3level");
    c.Field("compareType", &ConditionMatch3LevelAction::compareType).Key("comparetype");
}
bool ConditionMatch3LevelAction::Answer() {
    const int level = Game()->GetCurrentMatch3TypeByType(Match3Type::Default)->GetMatch3Level();
    // Equal is settled first, because the line below can tell just two cases apart.
    if (compareType == CompareType::Equal) return levelCount == level;
    // The left side is true when `levelCount` is at least the player's level, and Less asks for
    // the opposite. At level 10, Greater holds for a `levelCount` of 10 or 12, and Less for 9 but
    // not for 10.
    return (levelCount >= level) == (compareType == CompareType::Greater);
}

void ConditionBuddyEventStreak::Describe(ClassInfo<ConditionBuddyEventStreak>& c) {
    c.Base<ScConditionBase>();
    FIELDS(c, useLastStreak, streakTarget, lastStreakTarget);
}
bool ConditionBuddyEventStreak::Answer() {
    const auto event = Game()->SpecialEvents()->GetSpecialItemById<BuddyEventItem>(GameConstants::ID_EVENT_BUDDY);
    // The flag chooses which pair is compared, and the other target is then ignored. The streak
    // must hit the target exactly: with a target of 3, a streak of 4 no longer fits. Without the
    // event the answer is false.
    return event && (useLastStreak ? event->LastStreakValue == lastStreakTarget : event->StreakValue == streakTarget);
}
