#pragma once
#include "persistence/bundles/references/asset_kinds.h"

// A limited offer of the shop.
struct IOffer {
    virtual ~IOffer() = default;
    virtual std::string GetWindowName() const = 0;
    virtual const SceneObject* GetNotificationTemplate() const = 0; // its reminder on the HUD
    virtual bool IsTimedOffer() const = 0;
    virtual int GetSecondsLeft() const = 0;
};
