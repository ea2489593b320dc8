#pragma once
#include "core/game/game_unit.h"
#include "economy/booster_type.h"

// The player's boosters and stock of endless energy: the one place that changes them and tells the windows. It also
// remembers, for as long as the session lasts, what was picked and bought for a match-3 level.
class GameResourcesController : public BaseGameUnit {
public:
    // ---- Boosters
    void AddBooster(BoosterType type, int amount); // the caller saves
    int GetBoosterCount(BoosterType type) const;
    bool UseBooster(BoosterType type);                 // false when there is none left; saves, also in a level
    bool TryBuyBoosters(BoosterType type, int amount); // for coins
    void UnlockBooster(BoosterType type);
    bool BoosterLocked(BoosterType type) const;
    // Whether the player's match-3 level is too low for it.
    bool IsBoosterLocked(BoosterType type) const;
    bool IsAnyBoosterExists() const;

    // ---- Those that go into the next match-3 level
    void SelectBooster(BoosterType type);
    void DeselectBooster(BoosterType type);
    bool IsBoosterSelected(BoosterType type) const;
    void ClearSelectedBoosters() { selectedBoosters.clear(); }
    // The match-3 HUD answers true while it takes a selection back by itself, on its own panel.
    Question<bool> KeepsSelection;
    const OrderedMap<BoosterType, int>& GetBoughtBoosters() const { return boughtBoosters; }
    void ClearBoughtBoosters() { boughtBoosters.clear(); }

    // ---- The presents of the match-3 tutorial. One that was skipped is offered again.
    void AddFreeHammer() { freeHammerSelected = true; }
    void AddFreeSwap() { freeSwapSelected = true; }
    void SkipFreeHammer();
    void SkipFreeSwap();

    // ---- Endless energy that waits to be started, each in seconds. Earlier versions kept there what was won.
    void OnGameStart() override; // starts it
    std::vector<int> GetInfinityLives() const;
    int GetInfLivesCount() const;
    void AddInfLives(int seconds);
    void UseInfLives(int seconds);

private:
    std::vector<BoosterType> selectedBoosters;
    OrderedMap<BoosterType, int> boughtBoosters;
    bool freeHammerSelected = false, freeSwapSelected = false;
};
