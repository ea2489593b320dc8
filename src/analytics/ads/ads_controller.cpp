#include "analytics/ads/ads_controller.h"

void Describe(EnumNames<AdLocation>& names) {
    using L = AdLocation;
    names.Add("GameUI", L::GameUI).Add("OutOfTime", L::OutOfTime).Add("BankClosed", L::BankClosed);
    names.Add("TaskManager", L::TaskManager).Add("LobbyCoins", L::LobbyCoins).Add("BankEnergy", L::BankEnergy);
    names.Add("Flashlight", L::Flashlight).Add("Magnet", L::Magnet).Add("Clock", L::Clock);
    names.Add("BuildingTimer", L::BuildingTimer).Add("EndLevel", L::EndLevel).Add("DailyBonus", L::DailyBonus);
    names.Add("Banner", L::Banner).Add("HOInterstitial", L::HOInterstitial).Add("DiceRoll", L::DiceRoll);
    names.Add("DiceAlpacasRoll", L::DiceAlpacasRoll).Add("VorudUruzadeRoll", L::VorudUruzadeRoll).Add("None", L::None);
}

void Describe(EnumNames<AdsController::AdsType>& names) {
    names.Add("IRON_SOURCE", AdsController::AdsType::IRON_SOURCE).Add("TAVRIX", AdsController::AdsType::TAVRIX);
}

void AdsController::ShowAd(const Ref<IAdUnit>& unit) {
    const AdLocation location = unit->Location();
    ShowAd(unit, {"", engine::PrintValue(engine::TypeOf<AdLocation>(), &location)});
}

void AdsController::RemoveListener(const Watched* listener) {
    for (Event<>* event : {&OnAdViewedEvent, &OnAdClosedEvent, &OnAdFailedEvent}) event->RemoveAll(listener);
}
