/*
 * Sorts HUD elements into bit groups and shows or hides them by group. Callers join groups with |,
 * IsNamedBy tests an element's type against the result, and Show and Hide start the matching
 * animation. One template serves both the upper bar and the lower corners.
 */
#pragma once
#include "ui/animation/element_animation.h"

// Which elements of the HUD's upper bar are meant; several can be joined with |.
enum class TopHUDConstraints : uint8_t {
    // Each single group has a bit of its own, and the eight of them fill the byte: a ninth needs a
    // wider type here and wider casts in | and IsNamedBy.
    NONE = 0,
    ENERGY = 1,
    COINS = 2,
    KEYS = 4,
    SETTINGS = 8,
    KEYS_ADDITIONAL = 16,
    OTHER_TOP_LT = 32,
    BONUS = 64,
    STARS = 128,
    ALL = 255,
};
inline void Describe(EnumNames<TopHUDConstraints>& names) {
    using T = TopHUDConstraints;
    names.Add("NONE", T::NONE).Add("ENERGY", T::ENERGY).Add("COINS", T::COINS).Add("KEYS", T::KEYS);
    names.Add("SETTINGS", T::SETTINGS).Add("KEYS_ADDITIONAL", T::KEYS_ADDITIONAL).Add("OTHER_TOP_LT", T::OTHER_TOP_LT);
    names.Add("BONUS", T::BONUS).Add("STARS", T::STARS).Add("ALL", T::ALL);
}
constexpr TopHUDConstraints operator|(TopHUDConstraints a, TopHUDConstraints b) {
    return TopHUDConstraints(uint8_t(a) | uint8_t(b));
}

// The same for the lower corners.
enum class BotHUDConstrains : uint8_t {
    NONE = 0,
    JOURNAL = 1,
    HO_ENTER = 2,
    OTHER_BOTTOM_LB = 4,
    OTHER_BOTTOM_RB = 8,
    // Covers the four free bits too, so a group added there is in ALL already.
    ALL = 255,
};
inline void Describe(EnumNames<BotHUDConstrains>& names) {
    using B = BotHUDConstrains;
    names.Add("NONE", B::NONE).Add("JOURNAL", B::JOURNAL).Add("HO_ENTER", B::HO_ENTER);
    names.Add("OTHER_BOTTOM_LB", B::OTHER_BOTTOM_LB).Add("OTHER_BOTTOM_RB", B::OTHER_BOTTOM_RB).Add("ALL", B::ALL);
}
constexpr BotHUDConstrains operator|(BotHUDConstrains a, BotHUDConstrains b) {
    return BotHUDConstrains(uint8_t(a) | uint8_t(b));
}

enum class HUDSortingLayer {
    Default,  // below the windows
    Override, // above them
};

// One element and the group that it belongs to.
template <class Group> struct HUDElement {
    static void Describe(ClassInfo<HUDElement>& c) { FIELDS(c, element, type, animation); }
    // All its groups are among these.
    bool IsNamedBy(Group groups) const { return (uint8_t(type) & ~uint8_t(groups)) == 0; }
    void Show(UIAnimationMode mode) const {
        animation->Clear();
        animation->ShowElement(mode);
    }
    void Hide(UIAnimationMode mode) const {
        animation->Clear();
        animation->HideElement(mode);
    }

    Ref<SceneObject> element;
    // Can join groups: ENERGY | COINS is 3, and asked with COINS alone, 3 & ~2 leaves 1, so the
    // element isn't named. NONE is named by every mask, even by NONE.
    Group type = Group::NONE;
    Ref<UIElementBaseAnimation> animation;
};
using TopHUDElement = HUDElement<TopHUDConstraints>;
using BotHUDElement = HUDElement<BotHUDConstrains>;
