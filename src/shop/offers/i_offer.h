#pragma once
#include "persistence/bundles/references/asset_kinds.h"

// A limited offer of the shop.
struct IOffer {
    virtual ~IOffer() = default;
    virtual void RegisterProducts() = 0;
    virtual void SetFilter(Ref<struct IOfferFilter> filter) = 0; // none: for everybody
    virtual std::string GetWindowName() const = 0;
    virtual const SceneObject* GetNotificationTemplate() const = 0; // its reminder on the HUD
    virtual bool IsTimedOffer() const = 0;
    virtual int GetSecondsLeft() const = 0;
};
