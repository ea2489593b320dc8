#pragma once
#include "core/singletons/mono_singleton.h"

// Sells for real money. So far the store is closed.
class IapController : public MonoSingleton<IapController> {
public:
    bool IsInitialized() const { return false; }
    void InitializePaymentSystem() {}
};
