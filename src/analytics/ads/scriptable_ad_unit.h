#pragma once
#include "analytics/ads/ad_unit.h"
#include "core/conditions/condition.h"
#include "economy/products/products_pack.h"

// How often an ad may be seen. Caps with the same id share their count, wherever they stand.
struct CapSettings {
    static void Describe(ClassInfo<CapSettings>& c) { FIELDS(c, id, cap, interval, reloadTime); }
    bool CheckCap() const;
    int GetTimeLeft() const; // seconds until it passes again, as far as this cap knows
    void AddView() const;

    int id = 0;
    int cap = 0;        // views within one window
    int interval = 0;   // minutes between two of them, at least
    int reloadTime = 0; // minutes that a window lasts, from its first view on
};

// What applies to a place: whether it has ads, from whom, how often and for what.
class ScriptableAdUnitSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<ScriptableAdUnitSettings>& c);
    bool GetCondition() const { return IsMet(condition); }
    bool IsAvailable() const { return showPlacement && GetAvailability() == Availability::Available; }
    bool IsWaiting() const { return showPlacement && GetAvailability() == Availability::Waiting; }
    int GetTimeLeft() const; // of the caps that don't pass
    bool CheckCap() const { return std::ranges::all_of(caps, &CapSettings::CheckCap); }
    void ProcessView() const { std::ranges::for_each(caps, &CapSettings::AddView); }

    bool showPlacement = true;
    Ref<Condition> condition;
    Shared<Products::ProductsPackAds> productsPack;
    bool showRewardDialog = true; // false: the place pays by itself
    std::vector<CapSettings> caps;
    Ref<IAdsBroadcaster> broadcaster;

private:
    enum class Availability { NotAvailable, Available, Waiting };
    Availability GetAvailability() const;
};

// A place whose ads follow the first of its settings that applies at that moment.
class ScriptableAdUnit : public engine::Asset, public IAdUnit {
public:
    static void Describe(ClassInfo<ScriptableAdUnit>& c);
    AdLocation Location() const override { return location; }
    bool IsAvailable() const override { return Current().IsAvailable(); }
    bool IsWaiting() const override { return Current().IsWaiting(); }
    int GetTimeLeft() const override { return Current().GetTimeLeft(); }
    Ref<IAdsBroadcaster> GetBroadcaster() const override { return Current().broadcaster; }
    void ProcessView() override { Current().ProcessView(); }
    Shared<Products::ProductsPackAds> GetReward() const override { return Current().productsPack; }
    bool IsShowRewardDialog() const override { return Current().showRewardDialog; }

    AdLocation location = AdLocation::None;
    std::vector<Shared<ScriptableAdUnitSettings>> settings; // for some players only
    Shared<ScriptableAdUnitSettings> defaultSettings = MakeShared<ScriptableAdUnitSettings>();

private:
    const ScriptableAdUnitSettings& Current() const;
};
