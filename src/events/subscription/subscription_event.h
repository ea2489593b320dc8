#pragma once
#include "engine/ui/text.h"
#include "events/special_events/special_event_item.h"
#include "persistence/bundles/references/asset_kinds.h"

class SubscriptionViewPurchase;
class UIUpdater;

// Something for a month: bought in the shop, which starts it, lets it go on at the next start of the game, and ends it.
// It isn't among the special events, though it is made of the same parts: no list tells of it, and "available" means
// that it is for sale.
class SubscriptionEvent : public SpecialEventItem {
public:
    SubscriptionEvent() { alwaysRuns = true; } // the shop ends it
    static void Describe(ClassInfo<SubscriptionEvent>& c);
    int subscriptionDayLength = 0;
    std::string duratrionSubscription; // of the text for how long it lasts: "Subscriptions.Dialog.TimeDuration.Month"
    std::string ProductKey;            // of the shop
    AssetBundleScenelet ReferenceForTitle;
    AssetBundleComponent<SubscriptionViewPurchase> ReferenceForButton;

    bool Active() const { return Started(); }
    void SetFinishDate(int64_t finishTime) { SetEndDate(finishTime); } // before it is started or goes on
    void SetServerSettings(const SpecialEventDTO& dto) override { ServerSettingsLoaded = true; }
    void StartEvent() override;
    void ContinueEvent() override;
    void EndEvent() override;
    void Keep(EventRecord& record) override;

protected:
    bool StillCounts() const override { return !Started(); } // it is for sale
};

// What one is made of, to be read by whoever shows it.
class SubscriptionPart : public EventPart {
public:
    static void Describe(ClassInfo<SubscriptionPart>& c);
    int Lives() const { return lifeCount; }
    float Percent() const { return percentCoins; }
    int MovesCount() const { return countOfMoves; }
    std::string idProductCurrent, idProductOld;

private:
    int lifeCount = 0, countOfMoves = 5;
    float percentCoins = 0;
};

// Those on sale. The session has a copy of its own: Game()->SpecialEvents()->subscriptions.
class SubscriptionSettings : public Node {
public:
    static void Describe(ClassInfo<SubscriptionSettings>& c);
    std::vector<Shared<SubscriptionEvent>> items;
    bool IsAvaliable = true;

    Shared<SubscriptionEvent> GetItem(std::string_view id) const {
        return GetEvent([id](const SubscriptionEvent& item) { return item.id == id; });
    }
    template <class F> Shared<SubscriptionEvent> GetEvent(F fits) const {
        const auto found = std::ranges::find_if(items, [&](const auto& item) { return std::invoke(fits, *item); });
        return found == items.end() ? nullptr : *found;
    }
    template <class F> std::vector<Shared<SubscriptionEvent>> GetEventlist(F fits) const {
        std::vector<Shared<SubscriptionEvent>> list;
        std::ranges::copy_if(items, std::back_inserter(list),
                             [&](const auto& item) { return std::invoke(fits, *item); });
        return list;
    }
    Shared<SubscriptionEvent> Active() const { return GetEvent(&SubscriptionEvent::Active); } // or none
};

// A subscription in the shop's window: its price, or how long it still lasts.
class SubscriptionViewPurchase : public Component {
public:
    static void Describe(ClassInfo<SubscriptionViewPurchase>& c);
    void InitView(const Ref<SubscriptionEvent>& item);
    void UpdateAvaliableProduct();
    void UpdatePurchasedView();
    void UpdateTimerText();
    void PurchaseButton();
    bool IsPurchased = false;

private:
    Ref<SubscriptionEvent> subscriptionEvent;
    Ref<SceneObject> availableButton, purchasedButton;
    Ref<engine::Text> productText, timeDurationText, finishDate;
    Ref<UIUpdater> timer;
};
