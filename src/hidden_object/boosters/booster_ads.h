#pragma once
#include "analytics/ads/ads_controller.h"
#include "core/conditions/condition.h"
#include "economy/booster_type.h"

struct HOBoosterAdLocation {
    static void Describe(ClassInfo<HOBoosterAdLocation>& c) { FIELDS(c, boosterType, adLocation); }
    BoosterType boosterType = BoosterType::None;
    AdLocation adLocation = AdLocation::None;
};

// Which boosters can be had for watching an ad in a level, and from when on.
class HOBoostersAdLocationSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<HOBoostersAdLocationSettings>& c);
    Ref<IAdUnit> GetAvailableUnit(BoosterType type) const; // none while offline
    bool GetCondition() const { return !condition || condition->GetCondition(); }

    std::vector<HOBoosterAdLocation> boostersAdLocations;
    Ref<Condition> condition;
};
