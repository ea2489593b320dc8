/*
 * Describes how the player's values are stored and holds the changes that need more than one
 * assignment. Those that lengthen endless energy or reset the pink kind edit fields first and then
 * raise GameValuesDataChanged once, when all is in place. MigrateBoosters raises nothing and is
 * meant for values just loaded.
 */
#include "data/older_game/game_values_data.h"

#include "data/time/date_helper.h"

void EnergyData::Extend(int64_t seconds) {
    // The whole length of the stored span is carried over, not what remains of it. With 1000 to
    // 1600 stored, adding 300 at time 5000 gives 5000 to 5900. A span of zeros adds nothing.
    if (IsUnlimitedEnergy()) seconds += unlimitedEnergyExpirationDate - unlimitedEnergyAddedDate;
    const int64_t now = DateHelper::UnixTimeNow();
    *this = {now, now + seconds};
}

void PinkEnergyData::Describe(ClassInfo<PinkEnergyData>& c) {
    SAVED_AS(c, unlimitedPinkEnergyData, "d");
    SAVED_AS(c, pinkEnergy, "erg");
    SAVED_AS(c, pinkEnergyRestoringTime, "rt");
    SAVED_AS(c, pinkEnergyPackDictionary, "p");
}

void GameValuesData::Describe(ClassInfo<GameValuesData>& c) {
    // The short names are the keys in the saved record; with another key, values already stored
    // would not be found.
    SAVED_AS(c, stars, "s");
    SAVED_AS(c, coins, "c");
    SAVED_AS(c, energyData, "ed");
    SAVED_AS(c, energy, "e");
    SAVED_AS(c, energyRestoringTime, "ect");
    SAVED_AS(c, scoreItemsFound, "scr");
    SAVED_AS(c, energyPackDictionary, "ep");
    SAVED_AS(c, hoBoosterDictionary, "hp");
    FIELDS(c, lastSaveDate);
    SAVED_AS(c, pinkEnergyData, "pie");
    // These two are only told.
    c.Property("RemainingTime", &GameValuesData::RemainingTime, [](GameValuesData&, float) {});
    c.Property("LastRestoreTime", &GameValuesData::LastRestoreTime, [](GameValuesData&, int64_t) {});
}

// Never later than now: a restoring time still ahead is told as the present moment.
int64_t GameValuesData::LastRestoreTime() const { return std::min(DateHelper::UnixTimeNow(), energyRestoringTime); }

void GameValuesData::AddUnlimitedEnergyDuration(int64_t seconds) {
    energyData.Extend(seconds);
    GameValuesDataChanged.Raise();
}
void GameValuesData::AddPinkUnlimitedEnergyDuration(int64_t seconds) {
    pinkEnergyData.unlimitedPinkEnergyData.Extend(seconds);
    GameValuesDataChanged.Raise();
}
void GameValuesData::ResetPinkEnergyData() {
    pinkEnergyData.pinkEnergy = PinkEnergyOfNewPlayers;
    // The packs and the restoring time are kept.
    pinkEnergyData.unlimitedPinkEnergyData = {};
    GameValuesDataChanged.Raise();
}

void GameValuesData::MigrateBoosters() {
    using enum HOBoosterType;
    const auto old = hoBoosterDictionary.find(increaseSpeedHintLoading);
    // A lantern entry already there wins, and the old one then stays untouched.
    if (old == hoBoosterDictionary.end() || hoBoosterDictionary.contains(lantern)) return;
    // Copied before the erase, which makes the iterator invalid.
    const int count = old->second;
    hoBoosterDictionary.erase(increaseSpeedHintLoading);
    hoBoosterDictionary[lantern] = count;
}
