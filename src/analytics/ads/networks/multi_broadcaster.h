#pragma once
#include "analytics/ads/ad_unit.h"
#include "engine/assets/asset.h"

// Draws its ads from several networks: of those that have one, the child with the highest priority, by chance among
// equals. A network that was picked stays as long as it has ads.
class AdsMultiBroadcaster : public engine::Asset, public IAdsBroadcaster {
public:
    struct Broadcaster {
        static void Describe(ClassInfo<Broadcaster>& c) { FIELDS(c, so, weight, priority); }
        Ref<IAdsBroadcaster> so;
        int weight = 0; // its share among children of the same priority
        int priority = 0;
    };
    static void Describe(ClassInfo<AdsMultiBroadcaster>& c);
    bool IsAdAvailable() override;
    bool ShowAdvertising() override;
    int GetId() const override { return currentBroadcaster ? currentBroadcaster->GetId() : 0; }
    void CacheAdvertising() override;

    std::vector<Broadcaster> childs;

private:
    Ref<IAdsBroadcaster> GetRandomBroadcasterOrCached() const;
    std::vector<const Broadcaster*> Ready() const;
    Ref<IAdsBroadcaster> currentBroadcaster;
};
