#pragma once
#include "hidden_object/entry/ho_enter_controller.h"

// Knows a row of levels and which of them comes next.
class IHOSelectorProvider {
public:
    virtual ~IHOSelectorProvider() = default;
};
class DefaultProvider : public IHOSelectorProvider {
public:
    explicit DefaultProvider(int index) : index(index) {}
    int index;
};

// Chooses the next hidden-object level. So far there is none to choose.
class HOSelectorController : public Watched {
public:
    // None when there is no level.
    Shared<HOInitializationData> Select(Shared<IHOSelectorProvider> provider) {
        CurrentProvider = std::move(provider);
        return {};
    }
    Shared<HOInitializationData> Select() { return Select(CurrentProvider); }
    Shared<IHOSelectorProvider> CurrentProvider;
    void ShowHOEnterWindow() {}
};
