#pragma once
#include "analytics/ads/ad_unit.h"
#include "engine/assets/asset.h"
#include "engine/scene/layout.h"

class NoticeCardView;

// A card of the notice-board for testers: nobody waits eight seconds here, two buttons say how it ends. Whoever is
// interested hears of it as from a network.
class TestAdsBehaviour : public Component {
public:
    static void Describe(ClassInfo<TestAdsBehaviour>& c);

    static inline Event<> onRewardedVideoAdOpenedEvent, onRewardedVideoAdRewardedEvent, onRewardedVideoAdClosedEvent,
        onRewardedVideoAdStartedEvent, onRewardedVideoAdEndedEvent, onRewardedVideoAdShowFailedEvent;
    static inline Event<bool> onRewardedVideoAvailabilityChangedEvent;

    // ---- On the one that is in use
    static void Show();
    static bool IsAvailable() { return currentBehaviour && currentBehaviour->isAvailable; }
    static void CacheAdvertising();
    static inline Ref<TestAdsBehaviour> currentBehaviour;

    // ---- Its buttons
    void Success();
    void Fail();
    void OnRewardedVideoAdClosedEvent();

    bool isAvailable = true; // whether it claims to have an ad
    Ref<SceneObject> root;   // what is shown while one plays
    Ref<NoticeCardView> card;
};

// In the settings' list of networks, it takes the place of a real one.
class TestAdsProvider : public engine::Asset, public IAdsProvider {
public:
    static void Describe(ClassInfo<TestAdsProvider>& c) {
        c.Base<Asset>();
        FIELDS(c, canvas);
    }
    void Initialize() override;
    void Unitialize() override;
    void SetCustomerUserId(const std::string& userId) override;
    static void UseEverywhere(); // all places have such cards from now on

    Ref<engine::Layout> canvas;

private:
    bool initialized = false;
    Ref<SceneObject> cachedCanvas;
};

class TestAdsBroadcaster : public engine::Asset, public IAdsBroadcaster {
public:
    int GetId() const override { return 0; }
    bool IsAdAvailable() override { return TestAdsBehaviour::IsAvailable(); }
    bool ShowAdvertising() override;
    void CacheAdvertising() override { TestAdsBehaviour::CacheAdvertising(); }
};
