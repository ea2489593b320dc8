#pragma once
#include "engine/scene/layout.h"
#include "prelude.h"

// Calls what the layout names whenever its object comes into play or leaves it.
class KinetorActions : public Component {
public:
    static void Describe(ClassInfo<KinetorActions>& c) {
        c.Base<Component>();
        c.Field("onEnable", &KinetorActions::onEnable);
        c.Field("onDisable", &KinetorActions::onDisable);
    }
    void OnEnabled() override { onEnable.Call(*this); }
    void OnDisabled() override { onDisable.Call(*this); }

    engine::Wire onEnable, onDisable;
};

namespace CustomTools {

// What a layout may do while a window shows and hides itself.
struct Events {
    static void Describe(ClassInfo<Events>& c) {
        c.Field("OnShowStart", &Events::OnShowStart);
        c.Field("OnShowEnd", &Events::OnShowEnd);
        c.Field("OnHideStart", &Events::OnHideStart);
        c.Field("OnHideEnd", &Events::OnHideEnd);
    }
    engine::Wire OnShowStart, OnShowEnd, OnHideStart, OnHideEnd;
};

} // namespace CustomTools
