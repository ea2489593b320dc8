#pragma once
#include "prelude.h"

// The icon of an event on the HUD.
class UISpecialEventIcon : public Component {
public:
    static void Describe(ClassInfo<UISpecialEventIcon>& c) { c.Base<Component>(); }
};

// Where they stand. So far no event has one.
class UISpecialEventIconPlacements : public Component {
public:
    static void Describe(ClassInfo<UISpecialEventIconPlacements>& c) { c.Base<Component>(); }
    void UpdateIcons() {}
    Ref<UISpecialEventIcon> GetIcon(std::string_view id) const { return {}; }
};

// A counter of an event among those of the HUD.
class UISpecialEventHUDElement : public Component {
public:
    static void Describe(ClassInfo<UISpecialEventHUDElement>& c) {
        c.Base<Component>();
        c.Field("elementId", &UISpecialEventHUDElement::elementId);
    }
    std::string elementId;
};
