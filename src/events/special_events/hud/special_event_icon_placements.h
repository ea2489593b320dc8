#pragma once
#include "events/special_events/parts/icon_parts.h"

class UIElementBaseAnimation;
struct IIconData;

// An area of a HUD for icons.
struct UISpecialEventIconRoot {
    static void Describe(ClassInfo<UISpecialEventIconRoot>& c);
    UISpecialEventIconAnchor anchor{}; // by which events and offers name it
    Ref<SceneObject> root;             // they lie below it
    Ref<UIElementBaseAnimation> animation;
    bool needSort = false; // by priority; equal ones stay in the order in which they came
};

// Makes the icons of running events and offers on its HUD, and keeps them: a refresh without a change makes nothing. An
// icon whose event is over hides itself.
class UISpecialEventIconPlacements : public Component {
public:
    static void Describe(ClassInfo<UISpecialEventIconPlacements>& c);
    std::string hudId; // among the HUDs that parts name
    std::vector<UISpecialEventIconRoot> placements;

    void UpdateIcons();
    Ref<UISpecialEventIcon> GetIcon(std::string_view id) const; // of the event with this id, or none
    const UISpecialEventIconRoot* GetPlacement(UISpecialEventIconAnchor anchor) const;

private:
    template <class View> using Views = OrderedMap<std::string, Ref<View>>; // by their events' ids
    void UpdateIcon(const Ref<IconPart>& part);
    void UpdateAdditionalHUDElement(const Ref<HUDAdditionalPart>& part);
    void UpdateOfferIcons();
    void UpdateIconsOrder() const;
    // The event's view, made anew if its look has changed; none if there is no place for it.
    template <class View, class Part>
    Ref<View> UpdateView(Views<View>& views, const Part& part, const Ref<View>& source, std::string View::*itsLook);
    const UISpecialEventIconRoot* FindPlacement(UISpecialEventIconAnchor anchor, const std::string& name);

    Views<UISpecialEventIcon> icons;
    Views<UISpecialEventHUDElement> additionalElements;
    Views<SceneObject> offerIcons;      // by their own ids
    std::vector<std::string> misplaced; // those that were complained of
};
