#pragma once
#include "engine/scene/layout.h"
#include "prelude.h"

// Calls what the layout names whenever its object comes into play or leaves it.
class KinetorActions : public Component {
public:
    static void Describe(ClassInfo<KinetorActions>& c) {
        c.Base<Component>();
        FIELDS(c, onEnable, onDisable);
    }
    void OnEnabled() override { onEnable.Call(*this); }
    void OnDisabled() override { onDisable.Call(*this); }

    engine::Wire onEnable, onDisable;
};

namespace CustomTools {

// What a layout may do while a window shows and hides itself.
struct Events {
    static void Describe(ClassInfo<Events>& c) { FIELDS(c, OnShowStart, OnShowEnd, OnHideStart, OnHideEnd); }
    engine::Wire OnShowStart, OnShowEnd, OnHideStart, OnHideEnd;
};

} // namespace CustomTools
