#pragma once
#include "core/singletons/mono_singleton.h"

// Frees what nobody uses when the device runs short of memory.
class MemoryWarningHandler : public SimpleMonoSingleton<MemoryWarningHandler> {
public:
    static void Describe(ClassInfo<MemoryWarningHandler>& c) { c.Base<Component>(); }
    void OnCreated() override;
    void ReceiveMemoryWarning();
};
