/*
 * Changes and reads the older game's stars, coins, energy, packs and boosters. The functions work
 * on the GameValuesData inside DataHanler::Data(), so the first call may load the older game's
 * files. Changes go through its setters, which raise its own event and so mark the data for
 * saving; ChangeValues is a separate signal for those who display the values, raised on request.
 * ParseAction turns a package from content into one of these calls.
 */
#include "data/older_game/game_values.h"

#include "data/older_game/data_hanler.h"

void GameValuesPackage::Describe(ClassInfo<GameValuesPackage>& c) { FIELDS(c, actType, valueType, count); }
void Describe(EnumNames<GameValueType>& names) {
    using enum GameValueType;
    names.Add("stars", stars).Add("coins", coins).Add("energy", energy).Add("pinkEnergy", pinkEnergy);
}
void Describe(EnumNames<GameValuesActType>& names) {
    using enum GameValuesActType;
    names.Add("addValue", addValue).Add("removeValue", removeValue).Add("setValue", setValue);
}

namespace GameValues {

// Fetched anew for each use, because DataHanler::Forget destroys the models and a kept reference
// would dangle.
static GameValuesData& Purse() { return DataHanler::Data().common.valuesData; }
static void Tell(bool invokeChangeValues) {
    if (invokeChangeValues) ChangeValues.Raise();
}

int GetValueCount(GameValueType type) {
    switch (type) {
    case GameValueType::stars:
        return Purse().stars;
    case GameValueType::coins:
        return Purse().coins;
    case GameValueType::energy:
        return Purse().energy;
    case GameValueType::pinkEnergy:
        return Purse().pinkEnergyData.pinkEnergy;
    }
    return 0;
}
bool IsEnough(GameValueType type, int count) {
    // GetValueCount gives 0 for a type beyond the enum, which would pass for a count of 0; the
    // first test rules that out.
    return type <= GameValueType::pinkEnergy && GetValueCount(type) >= count;
}

void AddStars(int count, bool invokeChangeValues) {
    Purse().SetStars(Purse().stars + count);
    Tell(invokeChangeValues);
}
void RemoveStars(int count, bool invokeChangeValues) {
    // Taking 5 from 3 stars leaves 0, not -2.
    Purse().SetStars(std::max(Purse().stars - count, 0));
    Tell(invokeChangeValues);
}
void AddCoins(int count, bool invokeChangeValues) {
    Purse().SetCoins(Purse().coins + count);
    Tell(invokeChangeValues);
}
void RemoveCoins(int count, bool invokeChangeValues) {
    Purse().SetCoins(std::max(Purse().coins - count, 0));
    Tell(invokeChangeValues);
}

void ParseAction(const GameValuesPackage& package) {
    using Change = void (*)(int, bool);
    // Rows follow GameValuesActType and columns GameValueType, so the order of both enums matters.
    // Removing 2 coins is changes[1][1], which is RemoveCoins(2, false).
    static constexpr Change changes[2][3] = {{AddStars, AddCoins, AddEnergy}, {RemoveStars, RemoveCoins, RemoveEnergy}};
    // The table has no row for setValue and no column for pinkEnergy; without this return they
    // would index past its end.
    if (package.actType == GameValuesActType::setValue || package.valueType > GameValueType::energy) return;
    // Taking stars is the one case that raises ChangeValues from here; the other changes are made
    // silently.
    const bool takesStars =
        package.actType == GameValuesActType::removeValue && package.valueType == GameValueType::stars;
    changes[int(package.actType)][int(package.valueType)](package.count, takesStars);
}

// Changes no value itself; it just has the displays read again.
void Reset() { ChangeValues.Raise(); }

// ---- Energy

bool IsUnlimitedEnergy() { return Purse().energyData.IsUnlimitedEnergy(); }
bool IsPinkUnlimitedEnergy() { return Purse().pinkEnergyData.unlimitedPinkEnergyData.IsUnlimitedEnergy(); }
void AddEnergy(int count, bool invokeChangeValues) {
    Purse().SetEnergy(Purse().energy + count);
    Tell(invokeChangeValues);
}
void RemoveEnergy(int count, bool invokeChangeValues) {
    // Leaves before Tell too, so nobody is told. IsUnlimitedEnergy is constantly true in
    // EnergyData, so at present energy is never taken; the pink kind behaves alike.
    if (IsUnlimitedEnergy()) return;
    Purse().SetEnergy(std::max(Purse().energy - count, 0));
    Tell(invokeChangeValues);
}
void AddPinkEnergy(int count, bool invokeChangeValues) {
    Purse().SetPinkEnergy(Purse().pinkEnergyData.pinkEnergy + count);
    Tell(invokeChangeValues);
}
void RemovePinkEnergy(int count, bool invokeChangeValues) {
    if (IsPinkUnlimitedEnergy()) return;
    Purse().SetPinkEnergy(std::max(Purse().pinkEnergyData.pinkEnergy - count, 0));
    Tell(invokeChangeValues);
}
void SetEnergyUnlimitedDate(int64_t startDate, int64_t expDate, bool invokeChangeValues) {
    Purse().SetUnlimitedEnergyExpirationDate(startDate, expDate);
    Tell(invokeChangeValues);
}
void SetPinkEnergyUnlimitedDate(int64_t startDate, int64_t expDate, bool invokeChangeValues) {
    Purse().SetPinkUnlimitedEnergyExpirationDate(startDate, expDate);
    Tell(invokeChangeValues);
}
int GetMaxEnergyCount() {
    const auto& preferences = DataHanler::gameConfigs.values.valuesPreferences;
    return preferences ? preferences->maximumEnergyCount : 0;
}
void SetMaxEnergyCount(bool invokeChangeValues) {
    // Sets the amount whatever it was, so it can also lower it, and without settings it becomes 0.
    // SetMaxEnergy calls this just when there is less than the maximum.
    Purse().SetEnergy(GetMaxEnergyCount());
    Tell(invokeChangeValues);
}
void SetMaxEnergy() {
    if (Purse().energy < GetMaxEnergyCount()) SetMaxEnergyCount(true);
}

// ---- Packs

static int CountIn(const OrderedMap<int, int>& packs, int id) {
    // Searching instead of indexing keeps a mere question from adding an entry to the saved map.
    const auto found = packs.find(id);
    return found == packs.end() ? 0 : found->second;
}
int GetEnergyPackCount(int id) { return CountIn(Purse().energyPackDictionary, id); }
int GetPinkEnergyPackCount(int id) { return CountIn(Purse().pinkEnergyData.pinkEnergyPackDictionary, id); }

void AddEnergyPack(int id, int count, int seconds, bool addToPack) {
    // For the timed pack the given count is dropped and the flag becomes 1 or 0. With id 4, count
    // 5, 600 seconds and addToPack true, the pack count grows by 1 and the endless time by 600
    // seconds.
    if (id == UnlimitedPack) count = addToPack;
    Purse().ChangeEnergyPackDictionary(id, GetEnergyPackCount(id) + count);
    // Other packs ignore the seconds.
    if (id == UnlimitedPack) Purse().AddUnlimitedEnergyDuration(seconds);
}
void AddPinkEnergyPack(int id, int count, int seconds, bool addToPack) {
    if (id == UnlimitedPack) count = addToPack;
    Purse().ChangePinkEnergyPackDictionary(id, GetPinkEnergyPackCount(id) + count);
    if (id == UnlimitedPack) Purse().AddPinkUnlimitedEnergyDuration(seconds);
}
void RemoveEnergyPack(int id) {
    // An id that was never held is left alone, since the setter would create an entry for it.
    if (Purse().energyPackDictionary.contains(id)) Purse().ChangeEnergyPackDictionary(id, GetEnergyPackCount(id) - 1);
}
void RemovePinkEnergyPack(int id) {
    if (Purse().pinkEnergyData.pinkEnergyPackDictionary.contains(id))
        Purse().ChangePinkEnergyPackDictionary(id, GetPinkEnergyPackCount(id) - 1);
}

// ---- Helpers

// The lantern goes by two names.
static HOBoosterType KeyOf(HOBoosterType type) {
    // Reads and additions under either name meet in the lantern's entry, the same one that
    // MigrateBoosters moves old counts to.
    return type == HOBoosterType::increaseSpeedHintLoading ? HOBoosterType::lantern : type;
}
// Indexing adds an entry of 0 for a kind not held yet, without raising an event.
int GetHOBooster(HOBoosterType type) { return Purse().hoBoosterDictionary[KeyOf(type)]; }
void AddHOBooster(HOBoosterType type, int count, bool invokeChangeValues) {
    Purse().ChangeHoBoosterDictionary(KeyOf(type), GetHOBooster(type) + count);
    Tell(invokeChangeValues);
}
void RemoveHOBooster(HOBoosterType type) {
    const auto found = Purse().hoBoosterDictionary.find(type);
    if (found != Purse().hoBoosterDictionary.end()) Purse().ChangeHoBoosterDictionary(type, found->second - 1);
}

} // namespace GameValues
