#pragma once
#include "analytics/ads/ads_controller.h"
#include "core/game/game_unit.h"
#include "engine/assets/asset.h"

// The icons of offers on the HUD.
class IIconController {
public:
    virtual ~IIconController() = default;
};
class IconController : public Watched, public IIconController {};

// Each kind of offer has a controller that knows when to show it. So far only those of events ever do.
class IOfferController {
public:
    virtual ~IOfferController() = default;
    virtual std::string Name() const { return {}; }
    virtual bool CanShow(const std::string& trigger) { return false; }
    virtual void ShowOffer() {}
    virtual void ShowOffer(const std::string& trigger) { ShowOffer(); }
    virtual void Update() {}
};
class IconOfferController : public Watched, public IOfferController {
public:
    explicit IconOfferController(Ref<IIconController> icons) : icons(icons) {}

protected:
    Ref<IIconController> icons;
};
#define ICON_OFFER(name)                                                                                               \
    class name : public IconOfferController {                                                                          \
        using IconOfferController::IconOfferController;                                                                \
    }
ICON_OFFER(ServerOfferController);
ICON_OFFER(DiceOfferController);
ICON_OFFER(VorudUruzadeOfferController);
ICON_OFFER(VorudUruzadeAdditionalOfferController);
ICON_OFFER(DiceAlpacasOfferController);
ICON_OFFER(NoAdsOfferController);
ICON_OFFER(MultiOfferController);
#undef ICON_OFFER

class ProgressionOfferConfiguration : public engine::Asset {};
class ProgressionOfferController : public Watched, public IOfferController {
public:
    explicit ProgressionOfferController(Ref<ProgressionOfferConfiguration> configuration) {}
    void Initialize() {}
    bool IsCooldown() const { return false; }
    bool IsOfferActiveByTime() const { return false; }
    std::optional<float> GetOfferPriceUsd(const std::string& offerId) const { return {}; }
};

class SessionOfferSettings : public engine::Asset {};
class SessionOfferController : public Watched, public IOfferController {
public:
    explicit SessionOfferController(Ref<SessionOfferSettings> settings) {}
};

// Decides which of them shows next.
class IShowOfferController : public Watched {
public:
    // They are asked in the order in which they were added.
    virtual void AddController(Ref<IOfferController> controller) = 0;
    virtual void Update() = 0;
};
class ShowOfferController : public IShowOfferController {
public:
    void AddController(Ref<IOfferController> controller) override { controllers.push_back(controller); }
    void Update() override {}

private:
    std::vector<Ref<IOfferController>> controllers;
};

// Offers to watch an ad.
class AdsOfferController : public Watched {
public:
    AdsOfferController(Ref<AdsController> ads, Ref<IIconController> icons) {}
    void Update() {}
};
