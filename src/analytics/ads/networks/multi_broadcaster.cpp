/*
 * Chooses one child broadcaster and passes requests for an ad on to it. IsAdAvailable() makes the
 * choice and keeps it in currentBroadcaster. ShowAdvertising() works on what was kept, so it
 * returns false unless an earlier IsAdAvailable() found something. CacheAdvertising() goes to
 * every child that is set, chosen or not.
 */
#include "analytics/ads/networks/multi_broadcaster.h"

void AdsMultiBroadcaster::Describe(ClassInfo<AdsMultiBroadcaster>& c) {
    c.Base<Asset>();
    FIELDS(c, childs);
}

std::vector<const AdsMultiBroadcaster::Broadcaster*> AdsMultiBroadcaster::Ready() const {
    std::vector<const Broadcaster*> ready;
    for (const Broadcaster& child : childs)
        if (child.so && child.so->IsAdAvailable()) ready.push_back(&child);
    return ready;
}

Ref<IAdsBroadcaster> AdsMultiBroadcaster::GetRandomBroadcasterOrCached() const {
    std::vector<const Broadcaster*> ready = Ready();
    if (ready.empty()) return {};
    if (currentBroadcaster)
        for (const Broadcaster* child : ready)
            if (child->so->GetId() == currentBroadcaster->GetId()) return currentBroadcaster;
    int highest = ready.front()->priority, sum = 0;
    for (const Broadcaster* child : ready) highest = std::max(highest, child->priority);
    std::erase_if(ready, [highest](const Broadcaster* child) { return child->priority != highest; });
    for (const Broadcaster* child : ready) sum += child->weight;
    // Each weight is taken off the drawn number until it falls below zero. With weights 3 and 1, a
    // draw of 2 ends at the first child, while a draw of 3 leaves 0 there and ends at the second.
    // A sum of 0 picks none.
    int drawn = sum > 0 ? Random::Range(0, sum) : 0;
    for (const Broadcaster* child : ready)
        if ((drawn -= child->weight) < 0) return child->so;
    return {};
}

bool AdsMultiBroadcaster::IsAdAvailable() {
    currentBroadcaster = GetRandomBroadcasterOrCached();
    return bool(currentBroadcaster);
}

bool AdsMultiBroadcaster::ShowAdvertising() {
    // The pick may have none itself, when another child of its network had one.
    if (currentBroadcaster && !currentBroadcaster->IsAdAvailable()) {
        // Cleared first, or the search could find its id among the ready ones and return it again.
        currentBroadcaster = nullptr;
        IsAdAvailable();
    }
    return currentBroadcaster && currentBroadcaster->ShowAdvertising();
}

void AdsMultiBroadcaster::CacheAdvertising() {
    for (const Broadcaster& child : childs)
        if (child.so) child.so->CacheAdvertising();
}
