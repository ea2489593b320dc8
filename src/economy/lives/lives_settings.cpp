/*
 * Answers which recovery rate and limit hold on a given story day, and which picture stands for a
 * lost life. The look-ups by day go through OfDay and Find, which hand out pointers into the
 * settings themselves, so a result is good while that asset and its list stay unchanged. The day
 * comes from the quest system if there is an entry for it, otherwise from the save.
 */
#include "economy/lives/lives_settings.h"

#include "engine/draw/sprite.h"
#include "engine/text/format.h"
#include "persistence/storage_controller.h"
#include "persistence/story/quest_block.h"
#include "story/quests/quest_system.h"

namespace LivesData {

// Without a save the day is 0, so look-ups still work and find an entry written for day 0.
static int SavedDay() { return HasSave() ? Save()->QuestBlock()->currentGlobalDay : 0; }

// Taking the field as a member pointer lets one search serve both days and limits. The first match
// wins. With `useDefault` the value isn't compared at all, so asking for limit 7 gives the default
// even if its limit is 5.
const RecoveryLimitData* LivesData::Find(int RecoveryLimitData::*field, int value) const {
    if (useDefault) return &defaultRecoveryLimit;
    const auto found = std::ranges::find(recoveryLimit, value, field);
    return found == recoveryLimit.end() ? nullptr : &*found;
}

// The saved day is a second try, also when the story is running but has no entry for its day. With
// the story on day 4, the save on day 3 and `daysAhead` 1, it looks for day 5, then for day 4.
const RecoveryLimitData* LivesData::OfDay(int daysAhead) const {
    if (useDefault) return &defaultRecoveryLimit;
    if (const auto& story = Assets::Scripts::Quests::QuestSystem::Instance())
        if (const auto* entry = Find(&RecoveryLimitData::gameDay, story->GetCurrentDayNumber() + daysAhead))
            return entry;
    return Find(&RecoveryLimitData::gameDay, SavedDay() + daysAhead);
}

const RecoveryLimitData* LivesData::LivesLimitDataByCurrentDay() const { return OfDay(0); }
const RecoveryLimitData* LivesData::LivesLimitDataByDaySave() const {
    return Find(&RecoveryLimitData::gameDay, SavedDay());
}

// Not null, unlike the other look-ups. The fallback is the last entry in list order, whatever its
// `gameDay`, so the list has to be written in order of days.
const RecoveryLimitData* LivesData::NextLivesLimitData() const {
    if (const RecoveryLimitData* entry = OfDay(1)) return entry;
    Log::Error(engine::Format("Cant get next day recoveryData for {0}. Return last data value", SavedDay() + 1));
    return recoveryLimit.empty() ? &defaultRecoveryLimit : &recoveryLimit.back();
}

const RecoveryLimitData* LivesData::FindLimitDataByValue(int value) const {
    const RecoveryLimitData* entry = Find(&RecoveryLimitData::limit, value);
    if (!entry) Log::Error(engine::Format("Cant get recoveryData by limit {0}. Return null", value));
    return entry;
}

} // namespace LivesData

void LivesSettings::Describe(ClassInfo<LivesSettings>& c) {
    c.Base<Asset>();
    FIELDS(c, livesData);
}

const LivesData::LivesData* LivesSettings::GetLivesData(LivesData::LivesType type) const {
    for (const auto& data : livesData)
        if (data.livesType == type) return &data;
    Log::Error("Cant find Lives type of " + engine::PrintValue(engine::TypeOf<LivesData::LivesType>(), &type));
    return nullptr;
}

void LivesArtDatabase::LivesArtObject::Describe(ClassInfo<LivesArtObject>& c) { FIELDS(c, id, loseLifeSprite); }

void LivesArtDatabase::Describe(ClassInfo<LivesArtDatabase>& c) {
    c.Base<Asset>();
    FIELDS(c, livesSprites);
}

// An unknown id gives an empty reference, with no error line.
Ref<engine::Sprite> LivesArtDatabase::GetLoseLifeSprite(std::string_view spriteID) const {
    const auto found = std::ranges::find(livesSprites, spriteID, &LivesArtObject::id);
    return found == livesSprites.end() ? Ref<engine::Sprite>() : found->loseLifeSprite;
}
