/*
 * Decides whether a place has an ad now, later or not at all. ScriptableAdUnit hands such
 * questions to the settings that Current() picks at that moment, so the answer can change between
 * two calls. Those settings ask their condition, their broadcaster and then their caps, whose
 * views are counted in the AdsHistory of the save data.
 */
#include "analytics/ads/scriptable_ad_unit.h"

#include "analytics/ads/ads_controller.h"
#include "analytics/ads/ads_history.h"

// ---- Caps

static AdsHistory& SeenAds() { return *AdsController::SaveData(); }

bool CapSettings::CheckCap() const {
    return SeenAds().GetDayViews(id, reloadTime) < cap && SeenAds().GetTimeLeft(id, interval, reloadTime) < 1;
}

int CapSettings::GetTimeLeft() const {
    const int left = SeenAds().GetTimeLeft(id, interval, reloadTime);
    // With views left only the interval counts, otherwise the longer of both waits: 60 seconds of
    // interval and 900 of window give 900.
    return SeenAds().GetDayViews(id, reloadTime) < cap ? left : std::max(left, SeenAds().GetWindowLeft(id, reloadTime));
}

void CapSettings::AddView() const { SeenAds().AddView(id); }

// ---- Settings

void ScriptableAdUnitSettings::Describe(ClassInfo<ScriptableAdUnitSettings>& c) {
    c.Base<Asset>();
    FIELDS(c, showPlacement, condition, productsPack, showRewardDialog, caps, broadcaster);
}

ScriptableAdUnitSettings::Availability ScriptableAdUnitSettings::GetAvailability() const {
    // The network is asked before the caps: nobody waits for an ad that won't be there.
    if (!GetCondition() || !broadcaster || !broadcaster->IsAdAvailable()) return Availability::NotAvailable;
    return CheckCap() ? Availability::Available : Availability::Waiting;
}

int ScriptableAdUnitSettings::GetTimeLeft() const {
    // All caps must pass, so the longest wait decides. It stays 0 if none blocks.
    int longest = 0;
    for (const CapSettings& cap : caps)
        if (!cap.CheckCap()) longest = std::max(longest, cap.GetTimeLeft());
    return longest;
}

// ---- The unit

void ScriptableAdUnit::Describe(ClassInfo<ScriptableAdUnit>& c) {
    c.Base<Asset>();
    FIELDS(c, location, settings, defaultSettings);
}

const ScriptableAdUnitSettings& ScriptableAdUnit::Current() const {
    for (const Shared<ScriptableAdUnitSettings>& some : settings)
        if (some && some->GetCondition()) return *some;
    // The default's own condition isn't checked here; GetAvailability() still asks it.
    return *defaultSettings;
}
