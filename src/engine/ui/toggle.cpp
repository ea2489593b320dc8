/*
 * Switches between on and off by tap or by code, and keeps the toggles of a group in step. A tap
 * goes to SetOn, which may refuse, then stores the state, switches off the others and tells its
 * own listeners last. A group holds no list: it searches the world for toggles that point at it,
 * so the state lives in the toggles alone.
 */
#include "engine/ui/toggle.h"

#include "engine/scene/world.h"
#include "engine/ui/theme.h"

namespace engine {

void Toggle::Describe(ClassInfo<Toggle>& c) {
    c.Base<Control>();
    c.Property("on", &Toggle::IsOn, &Toggle::SetOnQuietly);
    FIELDS(c, mark, group, onPicture, offPicture, onChange);
    METHODS(c, SetOn);
}

void Toggle::MakeParts() {
    const Ref<Image> image = Get<Image>();
    // One mark, picture or sprite from the layout is enough to leave the built-in look out.
    if (mark || onPicture || !image || image->GetSprite()) return;
    offPicture = Theme::Picture("toggle_off");
    onPicture = Theme::Picture("toggle_on");
    // Not drawn into the switch, which is mirrored where one reads from the right.
    const Ref<Image> tick = Theme::AddImage(Object(), "tick", "sign_check");
    tick->SetColor(Color().WithAlpha(0.85f));
    tick->Transform().SetSizeDelta({31, 31});
    tick->Transform().SetAnchoredPosition({-17, 2});
    mark = tick;
    if (offPicture && Transform().IsUnsized()) Transform().SetSizeDelta(offPicture->Size());
}

void Toggle::OnEnabled() {
    Control::OnEnabled();
    ShowState();
}

void Toggle::ShowState() {
    if (mark) mark->Object().SetActive(on);
    if (const Ref<Image> image = Get<Image>(); image && onPicture && offPicture)
        image->SetSprite(on ? onPicture : offPicture);
}

void Toggle::SetOnQuietly(bool value) {
    on = value;
    ShowState();
}

void Toggle::SetOn(bool value) {
    if (on == value) return;
    // Only SetOn refuses this; SetOnQuietly can leave a group with none on.
    if (!value && group && !group->allowNone && group->Current() == this) return;
    SetOnQuietly(value);
    if (value && group)
        for (const Ref<Toggle>& other : group->Members())
            if (other && other != this && other->on) {
                // Not by SetOn(false), which would refuse if Current finds this other one first.
                // Its listeners hear of it when the new one is already on.
                other->SetOnQuietly(false);
                other->onChange.Raise(*other, false, false);
            }
    onChange.Raise(*this, value, value);
}

void Toggle::OnPointerClick(PointerEvent& e) {
    if (!Works()) return;
    SetOn(!on);
    PlaySound(); // now, as it may have switched the sounds themselves
}

void ToggleGroup::Describe(ClassInfo<ToggleGroup>& c) {
    c.Base<Component>();
    FIELDS(c, allowNone);
}

std::vector<Ref<Toggle>> ToggleGroup::Members() const {
    std::vector<Ref<Toggle>> members = World::Get().FindAll<Toggle>();
    std::erase_if(members, [this](const Ref<Toggle>& t) { return t->Group() != this; });
    return members;
}

Ref<Toggle> ToggleGroup::Current() const {
    for (const Ref<Toggle>& t : Members())
        if (t->IsOn()) return t;
    return {};
}

} // namespace engine
