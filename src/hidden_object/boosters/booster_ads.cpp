/*
 * Finds the ad that can be watched for a booster, through the place that the settings pair with
 * it.
 */
#include "hidden_object/boosters/booster_ads.h"

#include "core/game/game_controller.h"
#include "engine/web/web.h"
#include "network/server/game_server.h"

void HOBoostersAdLocationSettings::Describe(ClassInfo<HOBoostersAdLocationSettings>& c) {
    c.Base<Asset>();
    FIELDS(c, boostersAdLocations, condition);
}

Ref<IAdUnit> HOBoostersAdLocationSettings::GetAvailableUnit(BoosterType type) const {
    if (!GameServer::Instance().ReachableAndOnline()) return {};
    // The first entry for a type wins; a second one is never reached.
    const auto entry = std::ranges::find(boostersAdLocations, type, &HOBoosterAdLocation::boosterType);
    return entry == boostersAdLocations.end() ? nullptr : Game()->Ads()->GetAvailableUnit(entry->adLocation);
}
