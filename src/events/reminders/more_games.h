#pragma once
#include "engine/ui/control.h"
#include "events/special_events/special_event_item.h"
#include "persistence/bundles/references/asset_bundle_object.h"

// Other games of the same makers. A tap leads to the page where one gets them.

class CrossPromoEventItem : public SpecialEventItem {
public:
    static void Describe(ClassInfo<CrossPromoEventItem>& c);
    std::string BundleID; // of the game as an app
    std::string AndroidLink, IOSLink;
    std::string GameName;
    bool AvailableAndroid() const { return !AndroidLink.empty(); }
    bool AvailableIOS() const { return !IOSLink.empty(); }
    void OnIconClick() override { Launch(); }
    virtual bool Launch(); // whether the game itself was started
};
class MoreGamesEventItem : public CrossPromoEventItem {};

class MoreGamesBanner;

// The event's banner in the settings window.
class MoreGamesPart : public EventPart {
public:
    static void Describe(ClassInfo<MoreGamesPart>& c);
    virtual Ref<MoreGamesBanner> GetIconPrefab() { return banner.GetSource(); } // a template, or none
    virtual void OnIconClick() { EventItem->OnIconClick(); }
    bool IsVisible() const { return EventItem->IsAvailable(); }

private:
    AssetBundleComponent<MoreGamesBanner> banner;
};

// The list of banners, the most important first. They stay as long as their window.
class MoreGamesController : public Component {
public:
    static void Describe(ClassInfo<MoreGamesController>& c);
    void UpdateIcons();
    void OnBannerClick(const MoreGamesBanner& banner) const;
    Ref<MoreGamesBanner> GetBanner(const std::string& id) const; // of that event, or none

private:
    void UpdateIcon(const Ref<MoreGamesPart>& part);
    void SortByPriority();
    Ref<SceneObject> layout;
    OrderedMap<std::string, Ref<MoreGamesBanner>> banners; // by their events
};

class MoreGamesBanner : public Component {
public:
    static void Describe(ClassInfo<MoreGamesBanner>& c) {
        c.Base<Component>();
        METHODS(c, OnButtonClick);
    }
    void Init(const Ref<MoreGamesController>& controller, const Ref<::MoreGamesPart>& part) {
        moreGamesController = controller;
        MoreGamesPart = part;
    }
    int GetPriority() const { return MoreGamesPart ? MoreGamesPart->EventItem->priority : 0; }
    void OnButtonClick() { moreGamesController->OnBannerClick(*this); }
    Ref<::MoreGamesPart> MoreGamesPart;

private:
    Ref<MoreGamesController> moreGamesController;
};
