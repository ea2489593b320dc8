#pragma once
#include "core/singletons/mono_singleton.h"

// The marks on the location that lead into levels. So far there are none.
class HOEntersViewController : public MonoSingleton<HOEntersViewController> {
public:
    void HideEnters() {}
    void ShowEnters() {}
    void UpdateData() {}
    void UpdateEnters(bool useUnlockCutscene) {}
};
