#pragma once
#include "economy/booster_type.h"
#include "engine/assets/asset.h"
#include "prelude.h"

namespace Products {
class ProductsPack;
}
class FailMovesSO;

// The numbers that tune the whole game.
class GameSettings : public engine::Asset {
public:
    struct BoosterSettings {
        static void Describe(ClassInfo<BoosterSettings>& c);
        BoosterType type = BoosterType::None;
        int coins = 0;
        int minMatch3Level = 0;  // at which it unlocks
        bool autoReward = false; // and is then given
    };
    struct SpeedUpPrice {
        static void Describe(ClassInfo<SpeedUpPrice>& c);
        int timeLeft = 0; // seconds
        int priceValue = 0;
    };
    // The game in seasonal clothes, from a day of the year on.
    struct TematicGameSkin {
        static void Describe(ClassInfo<TematicGameSkin>& c);
        std::string skinName;
        int StartSkinDay = 0, StartSkinMonth = 0;
        int TematicGameSkinDuration = 0; // seconds
    };
    // What a player who ran out of moves can buy.
    struct DealForFail {
        static void Describe(ClassInfo<DealForFail>& c);
        int PackageIndex = 0, BombsCount = 0, DynamiteCount = 0, WarheadsCount = 0, LightningCount = 0, HammerCount = 0;
        int price = 0, moves = 0;
        float time = 0;
    };
    static void Describe(ClassInfo<GameSettings>& c);

    int GetBoosterPrice(BoosterType type) const;
    int GetBoosterMinMatch3Level(BoosterType type) const;
    // Whether a booster is given at this level, and which.
    bool IsNewBoosterUnlocked(int currentLevel, BoosterType& type) const;
    int GetSpeedUpPrice(int timeLeft) const;
    // The usual deals, unless others were set for the time being.
    const Ref<FailMovesSO>& FailMoveSO() const { return defaultFailMoves ? defaultFailMoves : failDeals; }
    void SetFailMoves(Ref<FailMovesSO> failData) { defaultFailMoves = failData; }
    // The skin of today, or empty.
    std::string GetCurrentTematicSkinName() const;
    const std::vector<std::string>& GetProgressFixes() const { return progressFixes; }
    const std::vector<std::string>& GetPersistantProgressFixes() const { return persistantProgressFixes; }
    bool IsFriendiesIconEnabled() const { return isFriendiesIconVisible; }

    int instantiateSkinsCountPerFrame = 3;
    bool isUserCoinsMultiplyAvailable = false;
    bool isLocationResetAvailablev24 = false;
    bool isStarProgressCountAvailablev26 = false;
    int playableLevelsLimit = 0;
    int oneHeartPrice = 0;
    int BuyQuestPrice = 0;
    int timeTillFreeSpin = 86400;
    int inviteFriendsMinLevel = 0;
    int levels_between_invite_friends = 0;
    int max_display_attempts_invite_friends = 0; // 0: as often as it comes
    Ref<Products::ProductsPack> facebook_login_reward_settings;
    int follow_us_reward_value = 0;
    std::string maxQuestId;            // the last one that is open
    std::string maxQuestOnGardenScene; // from then on the player may change scenes
    int maxHoRoomId = 0;
    std::vector<BoosterSettings> boosterSettings;
    int boosterRewardAmount = 0;
    Ref<FailMovesSO> defaultFailMoves, failDeals;
    int lostLizardDealPrice = 0;
    std::vector<SpeedUpPrice> speedUpPrices; // the longest time first
    std::vector<TematicGameSkin> TematicGameSkins;
    std::vector<std::string> progressFixes;           // once for each save
    std::vector<std::string> persistantProgressFixes; // at every load
    bool activateLocalTime = false;                   // outside Production the device's clock decides
    bool activatePassSystem = false;
    bool activateAnimalsSystem = false;
    int perForInteract = 0; // percent
    int interactTimeStep = 0;
    Ref<Products::ProductsPack> rewardForseUpdate, rewardMinorUpdate;
    bool getRewardForForseUpdate = false, getRewardForMinorUpdate = false;
    int sceneDragThreshold = 0; // pixels
    bool isFriendiesIconVisible = false;
    std::string BundlesPostfixSD = "~sd", BundlesPostfixHD = "~hd"; // of bundles with pictures in two qualities
};
extern template const engine::Class& engine::ClassOf<GameSettings>();

class FailMovesSO : public engine::Asset {
public:
    static void Describe(ClassInfo<FailMovesSO>& c);
    std::vector<GameSettings::DealForFail> Items;
};
