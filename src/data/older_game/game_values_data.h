/*
 * Defines the values a player of the older game owns, with the defaults a new one starts from. The
 * fields are public so that they can be read and described for saving, but a change should go
 * through a setter: the setters assign by way of Change, which raises GameValuesDataChanged, and
 * CommonDataModel listens to that to know what to write. No setter checks ranges, so callers such
 * as GameValues keep amounts from falling below zero.
 */
#pragma once
#include "data/older_game/local_data.h"
#include "hidden_object/boosters/booster_controller.h"

// When energy is endless, in Unix seconds. In the older game it always is.
struct EnergyData {
    static void Describe(ClassInfo<EnergyData>& c) {
        SAVED_AS(c, unlimitedEnergyAddedDate, "ead");
        SAVED_AS(c, unlimitedEnergyExpirationDate, "eed");
    }
    // The order matters: the setters and Extend fill this struct from a braced pair, the start
    // first and the end second.
    int64_t unlimitedEnergyAddedDate = 0, unlimitedEnergyExpirationDate = 0;
    // Doesn't look at the dates, which still serve Extend as the length of the earlier span.
    bool IsUnlimitedEnergy() const { return true; }
    void Extend(int64_t seconds);
};

struct PinkEnergyData {
    static void Describe(ClassInfo<PinkEnergyData>& c);
    EnergyData unlimitedPinkEnergyData;
    int pinkEnergy = 0;
    int64_t pinkEnergyRestoringTime = 0;
    OrderedMap<int, int> pinkEnergyPackDictionary;
};

// What the player of the older game owns. Each setter tells of the change.
class GameValuesData {
public:
    // PinkEnergyData starts at 0 on its own, so a new player's amount is set here.
    GameValuesData() { pinkEnergyData.pinkEnergy = PinkEnergyOfNewPlayers; }
    static void Describe(ClassInfo<GameValuesData>& c);
    static constexpr int PinkEnergyOfNewPlayers = 60;

    int stars = 0, coins = 2000;
    EnergyData energyData;
    int energy = 110;
    int64_t energyRestoringTime = 0;
    int64_t scoreItemsFound = 0; // in all levels
    OrderedMap<int, int> energyPackDictionary;
    // A new player starts with one booster of this kind.
    OrderedMap<HOBoosterType, int> hoBoosterDictionary{{HOBoosterType::fullSpeedBonusBar, 1}};
    int64_t lastSaveDate = 0;
    PinkEnergyData pinkEnergyData;
    // Not described for saving. Replacing the whole object replaces this too, so whoever listens
    // has to subscribe again, as CommonDataModel::Reset does.
    Event<> GameValuesDataChanged;

    void SetStars(int value) { Change(stars, value); }
    void SetCoins(int value) { Change(coins, value); }
    void SetEnergy(int value) { Change(energy, value); }
    void SetEnergyRestoringTime(int64_t value) { Change(energyRestoringTime, value); }
    void SetPinkEnergy(int value) { Change(pinkEnergyData.pinkEnergy, value); }
    void SetPinkEnergyRestoringTime(int64_t value) { Change(pinkEnergyData.pinkEnergyRestoringTime, value); }
    void SetLastSaveDate(int64_t value) { Change(lastSaveDate, value); }
    void SetUnlimitedEnergyExpirationDate(int64_t startDate, int64_t expDate) {
        // The pair becomes an EnergyData, since Change takes its type from the first argument.
        // Both dates thus change under a single event.
        Change(energyData, {startDate, expDate});
    }
    void SetPinkUnlimitedEnergyExpirationDate(int64_t startDate, int64_t expDate) {
        Change(pinkEnergyData.unlimitedPinkEnergyData, {startDate, expDate});
    }
    void AddUnlimitedEnergyDuration(int64_t seconds);
    void AddPinkUnlimitedEnergyDuration(int64_t seconds);
    void ResetPinkEnergyData();
    // Adds to the total, unlike the setters above, which replace: 40 found and 3 more give 43.
    void AddItemsFound(int64_t count) { Change(scoreItemsFound, scoreItemsFound + count); }

    // Packs of energy and helpers by their kinds.
    void ChangeEnergyPackDictionary(int id, int value) { Change(energyPackDictionary[id], value); }
    void ChangePinkEnergyPackDictionary(int id, int value) {
        // Indexing creates a missing entry, so the first change of an id also adds it; a value of
        // 0 keeps the entry.
        Change(pinkEnergyData.pinkEnergyPackDictionary[id], value);
    }
    void ChangeHoBoosterDictionary(HOBoosterType type, int value) { Change(hoBoosterDictionary[type], value); }
    void SetNewHoBoosterDictionary(OrderedMap<HOBoosterType, int> value) {
        Change(hoBoosterDictionary, std::move(value));
    }
    // The lantern was called otherwise in older files.
    void MigrateBoosters();

private:
    // Raises the event even when the new value equals the old one, and after the assignment, so
    // listeners read the new value.
    template <class T> void Change(T& value, T changed) {
        value = std::move(changed);
        GameValuesDataChanged.Raise();
    }
    float RemainingTime() const { return 0; }
    int64_t LastRestoreTime() const;
};
