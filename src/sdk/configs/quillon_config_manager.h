#pragma once
#include "core/singletons/mono_singleton.h"

// Settings that the maker changes from afar. So far it changes none.
class QuillonConfigManager : public MonoSingleton<QuillonConfigManager> {
public:
    void UpdateConfigs(bool forced = false) {}
};
