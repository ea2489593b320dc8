#pragma once
#include "core/game/game_unit.h"

// Decides which ads the player may see. So far none.
class AdsController : public BaseGameUnit {
public:
    void UpdateAds() {}
    void OnAppPause(bool paused) {}
    bool IsWatchingAd() const { return false; }
    static void SetCustomerUserId(std::string userId) {}
};

// Keeps the location's picture free of the banner.
class CameraBannerSafeArea : public Component {
public:
    static void UpdateSubscribtions() {}
};
