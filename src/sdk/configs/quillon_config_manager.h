#pragma once
#include "core/singletons/mono_singleton.h"

// Settings that the maker changes from afar. So far it changes none.
class QuillonConfigManager : public MonoSingleton<QuillonConfigManager> {
public:
    static void Describe(ClassInfo<QuillonConfigManager>& c) { c.Base<Component>(); }
    void UpdateConfigs(bool forced = false) {}
};
