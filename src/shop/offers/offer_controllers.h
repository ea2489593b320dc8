#pragma once
#include "core/game/game_unit.h"
#include "engine/assets/asset.h"
#include "shop/offers/ads_offer_controller.h"

enum class UISpecialEventIconAnchor;

// The icon of an offer, described: each HUD that it names makes one.
struct IIconData {
    virtual ~IIconData() = default;
    virtual const std::string& Id() const = 0;
    virtual const std::vector<std::string>& Placements() const = 0; // ids of HUDs
    virtual UISpecialEventIconAnchor Anchor() const = 0;
    virtual Ref<SceneObject> Instantiate(SceneObject* parent) = 0;
    virtual std::string PrefabName() const = 0; // for the log
};

// The icons of the offers that there are. Whoever changes them asks the HUD to look (HUDManager::UpdateIcons).
class IIconController {
public:
    virtual ~IIconController() = default;
    virtual void AddIcon(Shared<IIconData> icon) = 0; // in the place of one with its id
    virtual void RemoveIcon(const std::string& id) = 0;
    virtual bool HasIcon(const std::string& id) const = 0;
    virtual std::vector<Shared<IIconData>> GetAvailableIcons() const = 0;
};
class IconController : public Watched, public IIconController {
public:
    void AddIcon(Shared<IIconData> icon) override { icons[icon->Id()] = icon; }
    void RemoveIcon(const std::string& id) override { icons.erase(id); }
    bool HasIcon(const std::string& id) const override { return icons.contains(id); }
    std::vector<Shared<IIconData>> GetAvailableIcons() const override {
        std::vector<Shared<IIconData>> available;
        for (const auto& [id, icon] : icons) available.push_back(icon);
        return available;
    }

private:
    OrderedMap<std::string, Shared<IIconData>> icons;
};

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
