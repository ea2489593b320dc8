#pragma once
#include "data/older_game/game_values_data.h"

enum class GameValueType { stars, coins, energy, pinkEnergy };
enum class GameValuesActType { addValue, removeValue, setValue };

// A change of a value, as content writes it.
struct GameValuesPackage {
    static void Describe(ClassInfo<GameValuesPackage>& c);
    GameValuesActType actType{};
    GameValueType valueType{};
    int count = 0;
};
void Describe(EnumNames<GameValueType>& names);
void Describe(EnumNames<GameValuesActType>& names);

// The purse of the older game. It has nothing to do with that of the garden. What one takes never leaves less than
// nothing of a value; `invokeChangeValues` tells those who show it.
namespace GameValues {
inline Event<> ChangeValues;

int GetValueCount(GameValueType type);
bool IsEnough(GameValueType type, int count);
void AddStars(int count, bool invokeChangeValues);
void RemoveStars(int count, bool invokeChangeValues);
void AddCoins(int count, bool invokeChangeValues);
void RemoveCoins(int count, bool invokeChangeValues);
void ParseAction(const GameValuesPackage& package);
void Reset(); // after the player's values were replaced

// ---- Energy, which is endless here
bool IsUnlimitedEnergy();
bool IsPinkUnlimitedEnergy();
void AddEnergy(int count, bool invokeChangeValues);
void RemoveEnergy(int count, bool invokeChangeValues);
void AddPinkEnergy(int count, bool invokeChangeValues);
void RemovePinkEnergy(int count, bool invokeChangeValues);
void SetEnergyUnlimitedDate(int64_t startDate, int64_t expDate, bool invokeChangeValues);
void SetPinkEnergyUnlimitedDate(int64_t startDate, int64_t expDate, bool invokeChangeValues);
int GetMaxEnergyCount(); // by the settings; 0 without any
void SetMaxEnergyCount(bool invokeChangeValues);
void SetMaxEnergy(); // unless there is more

// ---- Packs by their ids. Number 4 is a time of endless energy, `seconds` long; `addToPack` says whether it also
// counts.
constexpr int UnlimitedPack = 4;
int GetEnergyPackCount(int id);
int GetPinkEnergyPackCount(int id);
void AddEnergyPack(int id, int count, int seconds, bool addToPack);
void AddPinkEnergyPack(int id, int count, int seconds, bool addToPack);
void RemoveEnergyPack(int id);
void RemovePinkEnergyPack(int id);

// ---- Helpers
int GetHOBooster(HOBoosterType type);
void AddHOBooster(HOBoosterType type, int count, bool invokeChangeValues);
void RemoveHOBooster(HOBoosterType type);
} // namespace GameValues
