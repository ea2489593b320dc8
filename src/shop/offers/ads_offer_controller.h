#pragma once
#include "analytics/ads/ad_unit.h"
#include "core/conditions/condition.h"
#include "core/startup/schedule.h"
#include "shop/offers/offer_icons.h"
#include "shop/offers/show_triggers.h"

class AdsController;
class AdsOfferController;

// At which places a window offers to read a card.
class AdsOfferSettings : public engine::Asset {
public:
    struct Config {
        static void Describe(ClassInfo<Config>& c) {
            FIELDS(c, adLocation, dialogId, icon, anchor, triggers, placements);
        }
        AdLocation adLocation = AdLocation::None;
        std::string dialogId, icon; // a window, a layout
        UISpecialEventIconAnchor anchor{};
        std::vector<std::string> triggers;   // under which the window opens by itself
        std::vector<std::string> placements; // HUDs with the icon
    };
    static void Describe(ClassInfo<AdsOfferSettings>& c) {
        c.Base<Asset>();
        FIELDS(c, id, triggersSO, condition, iconPriority, configs);
    }
    std::string id = "AdsOfferController"; // in the schedule
    Shared<ShowTriggerContainerSO> triggersSO;
    Ref<Condition> condition;
    int iconPriority = 0;
    std::vector<Config> configs;
};

// Offers ads in windows of their own: where another window asks for it, under an icon over the garden, or by itself.
class AdsOfferController : public Watched, public ISchedule {
public:
    AdsOfferController(Ref<AdsController> ads, Ref<IIconController> icons);
    ~AdsOfferController() override;
    bool IsAvailable(AdLocation location) const;
    void ShowOffer(AdLocation location, bool openInQueue, bool hideHUD, PopupCallback onClose);
    void ShowOffer(const AdsOfferSettings::Config& config);
    void Update();

    std::string_view Id() const override { return settings ? settings->id : std::string_view(); }
    bool IsReady() const override { return true; }
    void Schedule() override;
    void Start() override;

private:
    bool IsOn() const { return settings && IsMet(settings->condition); }
    const AdsOfferSettings::Config* Find(AdLocation location) const; // null while ads aren't offered there
    void OpenWindow(const AdsOfferSettings::Config& config, bool inQueue, bool hideHUD, PopupCallback onClose) const;
    void ShowIcon(const AdsOfferSettings::Config& config);
    Ref<AdsOfferSettings> settings; // none: it is off
    Triggers triggers;
    Ref<AdsController> adsController;
    Ref<IIconController> iconController;
    std::map<AdLocation, Ref<IAdUnit>> shownUnits; // by icons
};

struct AdsOfferIconData {
    AdsOfferSettings::Config config;
    Ref<IAdUnit> adUnit;
    Ref<AdsOfferController> controller;
    int iconPriority = 0;
};
// Free, or when there is one again.
class AdsOfferIcon : public Icon<AdsOfferIconData> {
public:
    static void Describe(ClassInfo<AdsOfferIcon>& c);
    void OnFrame() override;
    void OnButtonClick();

private:
    Ref<SceneObject> timer, freeText;
    Ref<engine::Text> timerText;
    bool tracked = false; // this time
    int shownSeconds = -1;
};
