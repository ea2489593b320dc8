#pragma once
#include "core/singletons/mono_singleton.h"

// Frees what nobody uses when the device runs short of memory.
class MemoryWarningHandler : public SimpleMonoSingleton<MemoryWarningHandler> {
public:
    void OnCreated() override;
    void ReceiveMemoryWarning();
};
