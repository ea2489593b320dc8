/*
 * Answers questions about boosters, speed-up prices and seasonal skins from the lists of the
 * GameSettings asset. Each list is searched from its start and the first fitting entry wins, so
 * the order of entries matters wherever several could fit. When nothing fits, each method has a
 * fallback of its own instead of an error.
 */
#include "core/settings/game_settings.h"

#include "data/time/date_time_utils.h"
#include "economy/products/products_pack.h"

void GameSettings::BoosterSettings::Describe(ClassInfo<BoosterSettings>& c) {
    FIELDS(c, type, coins, minMatch3Level, autoReward);
}

void GameSettings::SpeedUpPrice::Describe(ClassInfo<SpeedUpPrice>& c) { FIELDS(c, timeLeft, priceValue); }

void GameSettings::TematicGameSkin::Describe(ClassInfo<TematicGameSkin>& c) {
    FIELDS(c, skinName, StartSkinDay, StartSkinMonth, TematicGameSkinDuration);
}

void GameSettings::DealForFail::Describe(ClassInfo<DealForFail>& c) {
    FIELDS(c, PackageIndex, BombsCount, DynamiteCount, WarheadsCount, LightningCount, HammerCount, price, time, moves);
}

void FailMovesSO::Describe(ClassInfo<FailMovesSO>& c) {
    c.Base<Asset>();
    FIELDS(c, Items);
}

void GameSettings::Describe(ClassInfo<GameSettings>& c) {
    c.Base<Asset>();
    FIELDS(c, instantiateSkinsCountPerFrame, isUserCoinsMultiplyAvailable, isLocationResetAvailablev24,
           isStarProgressCountAvailablev26, playableLevelsLimit, oneHeartPrice, BuyQuestPrice, timeTillFreeSpin,
           inviteFriendsMinLevel, levels_between_invite_friends, max_display_attempts_invite_friends,
           facebook_login_reward_settings, follow_us_reward_value, maxQuestId, maxQuestOnGardenScene, maxHoRoomId,
           boosterSettings, boosterRewardAmount, defaultFailMoves, failDeals, lostLizardDealPrice, speedUpPrices,
           TematicGameSkins, progressFixes, persistantProgressFixes, activateLocalTime, activatePassSystem,
           activateAnimalsSystem, perForInteract, interactTimeStep, rewardForseUpdate, rewardMinorUpdate,
           getRewardForForseUpdate, getRewardForMinorUpdate, sceneDragThreshold, isFriendiesIconVisible,
           BundlesPostfixSD, BundlesPostfixHD);
}

namespace {

const GameSettings::BoosterSettings* FindBooster(const std::vector<GameSettings::BoosterSettings>& boosters,
                                                 BoosterType type) {
    // The result points into the given list and holds only as long as that list isn't changed.
    const auto at = std::find_if(boosters.begin(), boosters.end(), [type](const auto& b) { return b.type == type; });
    return at == boosters.end() ? nullptr : &*at;
}

} // namespace

int GameSettings::GetBoosterPrice(BoosterType type) const {
    const BoosterSettings* booster = FindBooster(boosterSettings, type);
    // A type without settings costs 9999, not 0, so it never looks free.
    return booster ? booster->coins : 9999;
}

int GameSettings::GetBoosterMinMatch3Level(BoosterType type) const {
    const BoosterSettings* booster = FindBooster(boosterSettings, type);
    return booster ? booster->minMatch3Level : 0;
}

bool GameSettings::IsNewBoosterUnlocked(int currentLevel, BoosterType& type) const {
    // Reset first, so that the caller's old value doesn't survive when the answer is false. The
    // level has to match exactly: a booster for level 10 is reported at 10, not at 11. Of two with
    // the same level, only the first is reported.
    type = {};
    for (const BoosterSettings& booster : boosterSettings)
        if (booster.autoReward && booster.minMatch3Level == currentLevel) {
            type = booster.type;
            return true;
        }
    return false;
}

// Entries have to stand from the longest time to the shortest. With 3600 for 10 and then 600 for
// 3, a timeLeft of 1800 passes over the first and costs 3; the other way round, 600 would win for
// 7200 too. Less time than any entry asks for costs 0.
int GameSettings::GetSpeedUpPrice(int timeLeft) const {
    for (const SpeedUpPrice& price : speedUpPrices)
        if (price.timeLeft <= timeLeft) return price.priceValue;
    return 0;
}

std::string GameSettings::GetCurrentTematicSkinName() const {
    const int64_t now = DateTimeUtils::GetCurrentTime();
    const int year = DateTimeUtils::UnixTimeToDateTime(DateTimeUtils::GetCurrentTimeLocal()).Year();
    for (const TematicGameSkin& skin : TematicGameSkins) {
        // A zero day or month switches the skin off, and no date could be made from it.
        if (skin.StartSkinDay == 0 || skin.StartSkinMonth == 0) continue;
        const int64_t start =
            DateTimeUtils::DateTimeToUnixTime(DateTime::Of(year, skin.StartSkinMonth, skin.StartSkinDay));
        // Both ends count, and the duration is in the same unit as the Unix times. If skins
        // overlap, the earlier one in the list is worn.
        if (start <= now && start + skin.TematicGameSkinDuration >= now) return skin.skinName;
    }
    return {};
}

// Has the compiler emit ClassOf for GameSettings here, where Describe is defined.
template const engine::Class& engine::ClassOf<GameSettings>();
