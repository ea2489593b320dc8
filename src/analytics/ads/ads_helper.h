#pragma once
#include "analytics/ads/ad_unit.h"

// One place's ad for whoever only wants to know whether it was seen: one answer, also when there is none or nobody can
// be reached. It may be asked again after the answer.
class AdsHelper : public Watched {
public:
    explicit AdsHelper(AdLocation location) : location(location) {}
    Event<> OnCounted;   // in the save that counts it: what somebody gives for it himself belongs there, too
    Event<> OnAdsViewed; // to the end, and what it earned has been handed out
    Event<> OnAdsFailed;

    bool IsAvailable();
    void StartAds();
    void Dispose();                                 // forgets who listens
    static bool IsShowing() { return bool(shown); } // somebody's ad covers the game

private:
    void OnAdsClosedHandler();
    void OnRewardProcessDoneHandler() { End(true); }
    void End(bool viewed);

    static inline Ref<AdsHelper> shown;
    const AdLocation location;
    Ref<IAdUnit> adUnit;
    bool needReward = false;
};
