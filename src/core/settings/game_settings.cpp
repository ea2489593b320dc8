#include "core/settings/game_settings.h"

#include "data/time/date_time_utils.h"
#include "economy/products/products_pack.h"

void GameSettings::BoosterSettings::Describe(ClassInfo<BoosterSettings>& c) {
    c.Field("type", &BoosterSettings::type);
    c.Field("coins", &BoosterSettings::coins);
    c.Field("minMatch3Level", &BoosterSettings::minMatch3Level);
    c.Field("autoReward", &BoosterSettings::autoReward);
}

void GameSettings::SpeedUpPrice::Describe(ClassInfo<SpeedUpPrice>& c) {
    c.Field("timeLeft", &SpeedUpPrice::timeLeft);
    c.Field("priceValue", &SpeedUpPrice::priceValue);
}

void GameSettings::TematicGameSkin::Describe(ClassInfo<TematicGameSkin>& c) {
    c.Field("skinName", &TematicGameSkin::skinName);
    c.Field("StartSkinDay", &TematicGameSkin::StartSkinDay);
    c.Field("StartSkinMonth", &TematicGameSkin::StartSkinMonth);
    c.Field("TematicGameSkinDuration", &TematicGameSkin::TematicGameSkinDuration);
}

void GameSettings::DealForFail::Describe(ClassInfo<DealForFail>& c) {
    c.Field("PackageIndex", &DealForFail::PackageIndex);
    c.Field("BombsCount", &DealForFail::BombsCount);
    c.Field("DynamiteCount", &DealForFail::DynamiteCount);
    c.Field("WarheadsCount", &DealForFail::WarheadsCount);
    c.Field("LightningCount", &DealForFail::LightningCount);
    c.Field("HammerCount", &DealForFail::HammerCount);
    c.Field("price", &DealForFail::price);
    c.Field("time", &DealForFail::time);
    c.Field("moves", &DealForFail::moves);
}

void FailMovesSO::Describe(ClassInfo<FailMovesSO>& c) {
    c.Base<Asset>();
    c.Field("Items", &FailMovesSO::Items);
}

void GameSettings::Describe(ClassInfo<GameSettings>& c) {
    c.Base<Asset>();
    c.Field("instantiateSkinsCountPerFrame", &GameSettings::instantiateSkinsCountPerFrame);
    c.Field("isUserCoinsMultiplyAvailable", &GameSettings::isUserCoinsMultiplyAvailable);
    c.Field("isLocationResetAvailablev24", &GameSettings::isLocationResetAvailablev24);
    c.Field("isStarProgressCountAvailablev26", &GameSettings::isStarProgressCountAvailablev26);
    c.Field("playableLevelsLimit", &GameSettings::playableLevelsLimit);
    c.Field("oneHeartPrice", &GameSettings::oneHeartPrice);
    c.Field("BuyQuestPrice", &GameSettings::BuyQuestPrice);
    c.Field("timeTillFreeSpin", &GameSettings::timeTillFreeSpin);
    c.Field("inviteFriendsMinLevel", &GameSettings::inviteFriendsMinLevel);
    c.Field("levels_between_invite_friends", &GameSettings::levels_between_invite_friends);
    c.Field("max_display_attempts_invite_friends", &GameSettings::max_display_attempts_invite_friends);
    c.Field("facebook_login_reward_settings", &GameSettings::facebook_login_reward_settings);
    c.Field("follow_us_reward_value", &GameSettings::follow_us_reward_value);
    c.Field("maxQuestId", &GameSettings::maxQuestId);
    c.Field("maxQuestOnGardenScene", &GameSettings::maxQuestOnGardenScene);
    c.Field("maxHoRoomId", &GameSettings::maxHoRoomId);
    c.Field("boosterSettings", &GameSettings::boosterSettings);
    c.Field("boosterRewardAmount", &GameSettings::boosterRewardAmount);
    c.Field("defaultFailMoves", &GameSettings::defaultFailMoves);
    c.Field("failDeals", &GameSettings::failDeals);
    c.Field("lostLizardDealPrice", &GameSettings::lostLizardDealPrice);
    c.Field("speedUpPrices", &GameSettings::speedUpPrices);
    c.Field("TematicGameSkins", &GameSettings::TematicGameSkins);
    c.Field("progressFixes", &GameSettings::progressFixes);
    c.Field("persistantProgressFixes", &GameSettings::persistantProgressFixes);
    c.Field("activateLocalTime", &GameSettings::activateLocalTime);
    c.Field("activatePassSystem", &GameSettings::activatePassSystem);
    c.Field("activateAnimalsSystem", &GameSettings::activateAnimalsSystem);
    c.Field("perForInteract", &GameSettings::perForInteract);
    c.Field("interactTimeStep", &GameSettings::interactTimeStep);
    c.Field("rewardForseUpdate", &GameSettings::rewardForseUpdate);
    c.Field("rewardMinorUpdate", &GameSettings::rewardMinorUpdate);
    c.Field("getRewardForForseUpdate", &GameSettings::getRewardForForseUpdate);
    c.Field("getRewardForMinorUpdate", &GameSettings::getRewardForMinorUpdate);
    c.Field("sceneDragThreshold", &GameSettings::sceneDragThreshold);
    c.Field("isFriendiesIconVisible", &GameSettings::isFriendiesIconVisible);
    c.Field("BundlesPostfixSD", &GameSettings::BundlesPostfixSD);
    c.Field("BundlesPostfixHD", &GameSettings::BundlesPostfixHD);
}

namespace {

const GameSettings::BoosterSettings* FindBooster(const std::vector<GameSettings::BoosterSettings>& boosters,
                                                 BoosterType type) {
    const auto at = std::find_if(boosters.begin(), boosters.end(), [type](const auto& b) { return b.type == type; });
    return at == boosters.end() ? nullptr : &*at;
}

} // namespace

int GameSettings::GetBoosterPrice(BoosterType type) const {
    const BoosterSettings* booster = FindBooster(boosterSettings, type);
    return booster ? booster->coins : 9999;
}

int GameSettings::GetBoosterMinMatch3Level(BoosterType type) const {
    const BoosterSettings* booster = FindBooster(boosterSettings, type);
    return booster ? booster->minMatch3Level : 0;
}

bool GameSettings::IsNewBoosterUnlocked(int currentLevel, BoosterType& type) const {
    type = {};
    for (const BoosterSettings& booster : boosterSettings)
        if (booster.autoReward && booster.minMatch3Level == currentLevel) {
            type = booster.type;
            return true;
        }
    return false;
}

int GameSettings::GetSpeedUpPrice(int timeLeft) const {
    for (const SpeedUpPrice& price : speedUpPrices)
        if (price.timeLeft <= timeLeft) return price.priceValue;
    return 0;
}

std::string GameSettings::GetCurrentTematicSkinName() const {
    const int now = DateTimeUtils::GetCurrentTime();
    const int year = DateTimeUtils::UnixTimeToDateTime(DateTimeUtils::GetCurrentTimeLocal()).Year();
    for (const TematicGameSkin& skin : TematicGameSkins) {
        if (skin.StartSkinDay == 0 || skin.StartSkinMonth == 0) continue;
        const int start = DateTimeUtils::DateTimeToUnixTime(DateTime::Of(year, skin.StartSkinMonth, skin.StartSkinDay));
        if (start <= now && int64_t(start) + skin.TematicGameSkinDuration >= now) return skin.skinName;
    }
    return {};
}
