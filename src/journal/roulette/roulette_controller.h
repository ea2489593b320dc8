#pragma once
#include "core/game/game_unit.h"
#include "economy/rewards/reward_source_type.h"
#include "journal/roulette/roulette_settings.h"

// The roulettes, whose spins the player gets as rewards. Only the testers' panel makes this controller. Spins
// are kept without it, too.
class RouletteController : public BaseGameUnit {
public:
    static RouletteController& Made(); // the game's, made at the first use
    RouletteController() { Init(); }

    void Init();
    const OrderedMap<std::string, Shared<Roulette>>& GetRoulettes() const { return roulettes; }
    Shared<Roulette> GetRouletteById(const std::string& id) const; // or none
    bool IsRouletteEnabled() const;                                // the player has come far enough at the stall
    void ShowRouletteWindow(const std::string& rouletteId) const;

    // ---- Spins
    static void AddFreeSpin(const std::string& rouletteId, RewardSourceType source);
    static int GetAvailableSpins(); // of all
    static bool IsGiftAvailable(const Roulette& roulette);
    static bool GetGiftSpin(const Roulette& roulette);
    // Uses one, grants what it wins and saves both. Null, and nothing is spent, without a spin or anything to win.
    static const RouletteSectorData* Spin(const Roulette& roulette);

    // For testers: "s3" wins the sector 3 of the wheel, "i3" the third item; "c" coins, "b" boosters, "k" keys, "l"
    // endless energy; where that can be won. Empty: as for all.
    static void SetCheatCode(std::string code);

private:
    static void NotifyIconUpdated();
    OrderedMap<std::string, Shared<Roulette>> roulettes;
};
