#include "shop/offers/ads_offer_controller.h"

#include "analytics/ads/ads_controller.h"
#include "engine/assets/asset_store.h"
#include "shop/bank/rewarded_video_dialog.h"
#include "ui/windows/ui_main_controller.h"

const AdsOfferSettings::Config* AdsOfferController::Find(AdLocation location) const {
    const auto settings = engine::AssetStore::Get<AdsOfferSettings>("settings", "AdsOfferSettings");
    if (!settings || !IsMet(settings->condition)) return nullptr;
    const auto config = std::ranges::find(settings->configs, location, &AdsOfferSettings::Config::adLocation);
    return config == settings->configs.end() ? nullptr : &*config;
}

bool AdsOfferController::IsAvailable(AdLocation location) const {
    return Find(location) && adsController->IsAdAvailable(location);
}

void AdsOfferController::ShowOffer(AdLocation location, bool openInQueue, bool hideHUD, PopupCallback onClose) {
    const AdsOfferSettings::Config* config = Find(location);
    const Ref<IAdUnit> unit = config ? adsController->GetAvailableUnit(location) : nullptr;
    if (!unit) return;
    const Params data{RewardedVideoDialog::Data{unit, location, {"", NameOf(location)}, true, hideHUD}};
    const Ref<BaseDialog> window = Windows()->GetWindow(config->dialogId);
    openInQueue ? window->OpenInQueue(onClose, data) : window->Open(onClose, data);
}
