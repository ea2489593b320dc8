#pragma once
#include "core/singletons/mono_singleton.h"
#include "ui/windows/base_dialog.h"

// Finds and keeps the windows. So far there are none.
class UIMainController : public MonoSingleton<UIMainController> {
public:
    Ref<BaseDialog> GetWindow(std::string_view nameId) { return {}; }
};
