#pragma once
#include "events/special_events/special_event_item.h"
#include "persistence/bundles/references/asset_bundle_object.h"

class UISpecialEventHUDElement;
class UISpecialEventIcon;

// What of an event stands on the HUD. UISpecialEventIconPlacements (hud/) asks these parts and makes the views.

enum class UISpecialEventIconAnchor { Top, Bottom, Left, Right, BottomRight, LeftTop, RightTop, RightBottom };
void Describe(EnumNames<UISpecialEventIconAnchor>& names);

// Its icon, which opens its window.
class IconPart : public EventPart {
public:
    static void Describe(ClassInfo<IconPart>& c);
    UISpecialEventIconAnchor GetAnchor() const { return anchor; }
    // A template: copy it. None while the icon isn't to be seen, or without its bundle.
    virtual Ref<UISpecialEventIcon> GetIconPrefab();
    virtual bool IsIconVisible() const;
    virtual bool IsIconVisible(const std::string& hudId) const;
    virtual void OnIconClick();
    virtual std::string GetIconLocalizedText() const { return {}; }
    bool IsIconNew() const;                      // the player has won something here that he hasn't seen yet
    bool IsIconKnown() const { return isKnown; } // the player has seen it come, in this run
    void SetIconKnown() { isKnown = true; }
    void StartEvent() override { isKnown = hasToldEnd = false; }
    void EndEvent() override { OnEndEvent.Raise(); }
    void Keep(EventRecord& record) override;
    Event<> OnEndEvent;
    bool hasToldEnd = false; // of this run's countdown, which the event hears once

private:
    UISpecialEventIconAnchor anchor = UISpecialEventIconAnchor::Right;
    AssetBundleComponent<UISpecialEventIcon> notification;
    std::vector<std::string> availableHUDIds;
    bool isKnown = false;
};

// One that goes when all of the event's rewards are taken.
class RewardIconPart : public IconPart {
public:
    using IconPart::IsIconVisible;
    bool IsIconVisible(const std::string& hudId) const override;
};

// Something else of it, such as a counter.
class HUDAdditionalPart : public EventPart {
public:
    static void Describe(ClassInfo<HUDAdditionalPart>& c);
    UISpecialEventIconAnchor GetAnchor() const { return anchor; }
    Ref<UISpecialEventHUDElement> GetElementPrefab(); // a template, or none
    bool IsPartAvailable(const std::string& hudId) const;
    std::string GetElementText() const { return {}; }
    void OnElementClick() {}
    void StartEvent() override { OnStartEvent.Raise(); }
    void EndEvent() override { OnEndEvent.Raise(); }
    Event<> OnStartEvent, OnEndEvent;

private:
    UISpecialEventIconAnchor anchor = UISpecialEventIconAnchor::Top;
    AssetBundleComponent<UISpecialEventHUDElement> hudElement;
    std::vector<std::string> availableHUDIds;
};
