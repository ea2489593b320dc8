#pragma once
#include "engine/ui/text.h"
#include "prelude.h"

// The icon of an event on the HUD.
class UISpecialEventIcon : public Component {};

// Where they stand. So far no event has one.
class UISpecialEventIconPlacements : public Component {
public:
    void UpdateIcons() {}
    Ref<UISpecialEventIcon> GetIcon(std::string_view id) const { return {}; }
};

// A counter of an event among those of the HUD.
class UISpecialEventHUDElement : public Component {
public:
    static void Describe(ClassInfo<UISpecialEventHUDElement>& c) {
        c.Base<Component>();
        FIELDS(c, elementId, textElement);
    }
    std::string elementId;
    Ref<engine::Text> textElement;
};
