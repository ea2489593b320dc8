#pragma once
#include "economy/booster_type.h"
#include "engine/assets/asset.h"
#include "tutorial/fue_id.h"

class Condition;

// Which boosters may be taken into a level, from when on, and which tutorial shows each.
class PreLevelBoosterSettings : public engine::Asset {
public:
    struct BoosterSettingItem {
        static void Describe(ClassInfo<BoosterSettingItem>& c);
        BoosterType boosterType = BoosterType::None;
        Ref<Condition> unlockCondition; // none: always
        FUEId fue = FUEId::NONE;
    };
    static void Describe(ClassInfo<PreLevelBoosterSettings>& c);
    bool GetUnlockCondition(BoosterType type) const;

    std::vector<BoosterSettingItem> boosters;
};

// Keeps what the player picked to take along. The pick isn't saved; it is spent when the level starts, and stays
// readable until the entry window opens again.
class PreLevelBoosterController : public Watched {
public:
    PreLevelBoosterController() { SetBoosterSettingsDefault(); }
    void SetBoosterSettingsDefault();
    void SetBoosterSettings(const Ref<PreLevelBoosterSettings>& settings); // none keeps the old ones
    const Ref<PreLevelBoosterSettings>& BoosterSettings() const { return boosterSettings; }

    // ---- The pick, in the order in which it was made
    std::vector<BoosterType> SelectedBoosters;
    void SelectBooster(BoosterType type); // a locked one is passed over
    void DeselectBooster(BoosterType type) { std::erase(SelectedBoosters, type); }
    void ClearSelectedBoosters() { SelectedBoosters.clear(); }
    bool IsBoosterSelected(BoosterType type) const;
    Event<BoosterType, bool> OnSelectBooster; // false: the player has none

    // ---- What the player owns
    bool UseBooster(BoosterType type);
    int GetBoosterCount(BoosterType type);
    bool BoosterLocked(BoosterType type);
    bool HasBooster(BoosterType type) { return GetBoosterCount(type) > 0; }

    // Unlocks those whose time has come, up to the first that has a tutorial to show.
    void TryShowFUE();

private:
    void ShowFUE(FUEId id);
    Ref<PreLevelBoosterSettings> boosterSettings;
};
