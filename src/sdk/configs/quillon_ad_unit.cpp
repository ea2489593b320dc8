/*
 * Decides whether a place can show an ad, through which network and for what reward, and wraps two
 * ad networks in one interface for that. UpdateAvailabilityStatus does the work: it asks the
 * remote rules, takes the first network in their order that has a video, and builds the reward. It
 * is const, yet refills the mutable fields that GetBroadcaster, GetReward and ProcessView read
 * later, so those three speak of an earlier look.
 */
#include "sdk/configs/quillon_ad_unit.h"

#include "core/logs/debug_log.h"
#include "engine/text/format.h"
#include "sdk/configs/quillon_config_manager.h"
#include "sdk/configs/remote_configs.h"
#include "services/ads/iron_source.h"
#include "services/ads/tavrix.h"

using QuillonSDK::RemoteConfigs;

namespace {

class QuillonIronSourceBroadcaster : public IQuillonBroadcaster {
public:
    explicit QuillonIronSourceBroadcaster(std::string placement) : placement(std::move(placement)) {}
    const char* GetMediatorId() const override { return "ironsrc"; }
    int GetId() const override { return 2; }
    bool IsAdAvailable() override { return IronSource::Agent::IsRewardedVideoAvailable(); }
    bool ShowAdvertising() override {
        DebugLog("IronSource show ad");
        IronSource::Agent::ShowRewardedVideo(placement);
        // True says only that the network was asked to show; how the video ends is not known here.
        return true;
    }

private:
    const std::string placement;
};

class QuillonTavrixBroadcaster : public IQuillonBroadcaster {
public:
    // One placement serves all units on this network; the unit's own name goes only to the other
    // one.
    static constexpr const char* TAVRIX_PLACEMENT = "rewarded_video_tavrix";
    const char* GetMediatorId() const override { return "tavrix"; }
    int GetId() const override { return 1; }
    bool IsAdAvailable() override { return Tavrix::IsReadyVideo(TAVRIX_PLACEMENT); }
    bool ShowAdvertising() override {
        DebugLog("Tavrix show ad");
        Tavrix::ShowVideo(TAVRIX_PLACEMENT);
        return true;
    }
    void CacheAdvertising() override { Tavrix::CacheVideo(TAVRIX_PLACEMENT); }
};

} // namespace

void QuillonAdUnit::Describe(ClassInfo<QuillonAdUnit>& c) {
    c.Base<Asset>();
    FIELDS(c, location, placement, productsPackPrototype, productSourceGetter, showRewardDialog);
}

Shared<IQuillonBroadcaster> QuillonAdUnit::FindBroadcaster(const std::vector<std::string>& mediatorPriority) const {
    for (const std::string& id : mediatorPriority) {
        Shared<IQuillonBroadcaster> broadcaster;
        if (id == "ironsrc") broadcaster = MakeShared<QuillonIronSourceBroadcaster>(placement);
        if (id == "tavrix") broadcaster = MakeShared<QuillonTavrixBroadcaster>();
        // An id that is not known here leaves the pointer empty and is passed over. With tavrix
        // before ironsrc, and only ironsrc having a video, the second round returns.
        if (broadcaster && broadcaster->IsAdAvailable()) return broadcaster;
    }
    return {};
}

QuillonAdUnit::Status QuillonAdUnit::UpdateAvailabilityStatus() const {
    // Cleared first, so that each early return below leaves no network and no time.
    currentBroadcaster = nullptr;
    secondsLeft = 0;
    // Must come before the question to the rules, as the advertising service behind it does not
    // exist until Init.
    if (!RemoteConfigs::IsInitialized()) return Status::NotAvailable;
    const auto answer = RemoteConfigs::IsAdvertisingAvailable(placement, QuillonConfigManager::GetConfigFilters());
    // Cooldown goes on from here: the wait is reported only if some network has a video, and the
    // window can already show the reward.
    if (answer.status == Status::NotAvailable) return answer.status;
    currentBroadcaster = FindBroadcaster(answer.mediatorPriority);
    if (!currentBroadcaster) return Status::NotAvailable;
    secondsLeft = answer.secondsLeft;
    UpdateRewards(answer.rewards);
    return answer.status;
}

bool QuillonAdUnit::IsAvailable() const { return UpdateAvailabilityStatus() == Status::Available; }
bool QuillonAdUnit::IsWaiting() const { return UpdateAvailabilityStatus() == Status::Cooldown; }
int QuillonAdUnit::GetTimeLeft() const {
    UpdateAvailabilityStatus();
    return secondsLeft;
}

void QuillonAdUnit::ProcessView() {
    // Does not look anew, since the view belongs to the network chosen before it, and a new look
    // might choose another or none.
    if (currentBroadcaster) RemoteConfigs::AddImpression(placement, currentBroadcaster->GetMediatorId());
}

// A new pack each time, since a window may still be showing the last one.
void QuillonAdUnit::UpdateRewards(const OrderedMap<std::string, int>& rewards) const {
    productsPack = MakeShared<Products::ProductsPackAds>();
    if (productsPackPrototype)
        engine::CopyFields(productsPack.get(), productsPackPrototype.Get(),
                           engine::ClassOf<Products::ProductsPackAds>());
    // The prototype gives the pack its other fields, while the products come from the rules alone.
    productsPack->products.clear();
    for (const auto& [name, count] : rewards) {
        // A reward with an unknown name is logged and left out; the others are still given.
        if (const std::optional<RewardType> type = ParseRewardType(name))
            productsPack->products.push_back({count, productSourceGetter ? productSourceGetter->GetProductSource(*type)
                                                                         : Products::SourceOf(*type)});
        else
            Log::Error(
                engine::Format("QuillonAdUnit. Cann't parse reward name to enum. Reward type name is {0}", name));
    }
}
