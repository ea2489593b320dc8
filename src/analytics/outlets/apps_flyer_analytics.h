#pragma once
#include "prelude.h"

struct StoreProduct;

// The attribution service as an older version spoke with it: for each event somebody calls it, and only in Production.
// Nobody does any more; see AppsFlyerController.
class AppsFlyerAnalytics : public Component {
public:
    static void Describe(ClassInfo<AppsFlyerAnalytics>& c);

    void StartAppsFlyer();
    void TrackPurchase(const StoreProduct& product); // not a test purchase, which has no order
    void TrackCustomEvent(const std::string& eventName, const std::string& eventValue);
    void TrackLevelAchieved(int level) {}
    bool ShouldTrackLevel(int level) const { return false; }
    static std::string GetAndroidId();

private:
    bool disabled = false, debugMode = false;
    std::string appsFlyerDevKey;
};

// Hears what the device's notifications tell the game.
class AndroidNotificationAnalyticReceiver : public Component {
public:
    static void Describe(ClassInfo<AndroidNotificationAnalyticReceiver>& c);
    void MessageFromAndroid(std::string message);
};
