#pragma once
#include "core/game/game_unit.h"
#include "economy/booster_type.h"

// The player's boosters. So far they can be had and used, but not bought.
class GameResourcesController : public BaseGameUnit {
public:
    bool TryBuyBoosters(BoosterType type, int amount) { return false; }
    void AddBooster(BoosterType type, int amount);
    int GetBoosterCount(BoosterType type) const;
    bool UseBooster(BoosterType type); // false when there is none left
    void UnlockBooster(BoosterType type);
    bool BoosterLocked(BoosterType type) const;
    // Whether the player's match-3 level is too low for it.
    bool IsBoosterLocked(BoosterType type) const { return false; }
    bool IsAnyBoosterExists() const;

    // Those that go into the next level.
    void ClearSelectedBoosters() { selected.clear(); }
    void SelectBooster(BoosterType type) {
        if (!IsBoosterSelected(type)) selected.push_back(type);
    }
    void DeselectBooster(BoosterType type) { std::erase(selected, type); }
    bool IsBoosterSelected(BoosterType type) const {
        return std::find(selected.begin(), selected.end(), type) != selected.end();
    }

private:
    std::vector<BoosterType> selected;
};
