#pragma once
#include "analytics/ads/ad_unit.h"
#include "core/conditions/condition.h"
#include "ui/windows/base_dialog.h"

class AdsController;
class IIconController;

// At which places a window offers to read a card.
class AdsOfferSettings : public engine::Asset {
public:
    struct Config {
        static void Describe(ClassInfo<Config>& c) { FIELDS(c, adLocation, dialogId); }
        AdLocation adLocation = AdLocation::None;
        std::string dialogId;
    };
    static void Describe(ClassInfo<AdsOfferSettings>& c) {
        c.Base<Asset>();
        FIELDS(c, condition, configs);
    }
    Ref<Condition> condition;
    std::vector<Config> configs;
};

// Offers ads in windows of their own, where another window asks for it. So far without icons over the garden, and never
// by itself.
class AdsOfferController : public Watched {
public:
    AdsOfferController(Ref<AdsController> ads, Ref<IIconController> icons) : adsController(ads) {}
    bool IsAvailable(AdLocation location) const;
    void ShowOffer(AdLocation location, bool openInQueue, bool hideHUD, PopupCallback onClose);
    void Update() {}

private:
    const AdsOfferSettings::Config* Find(AdLocation location) const; // null while ads aren't offered there
    Ref<AdsController> adsController;
};
