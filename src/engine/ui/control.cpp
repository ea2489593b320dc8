/*
 * Gives a control its look while pressed, greyed or made without parts, and lets a button turn a
 * tap into a sound and an event. Pointer handlers and OnDisabled lead to ShowPressed, which
 * changes the sprite or the offsets in the RectTransform. Greyness goes the longer way:
 * SetInteractable marks the rectangle and asks for a new arrangement, from which the graphics
 * learn it.
 */
#include "engine/ui/control.h"

#include "engine/input/hasty_taps.h"
#include "engine/ui/theme.h"

namespace engine {

void Control::Describe(ClassInfo<Control>& c) {
    c.Base<Component>();
    c.Needs<Image, Graphic>();
    c.Property("interactable", &Control::Interactable, &Control::SetInteractable);
    FIELDS(c, sound, sinks, greysOut);
}

void Control::OnCreated() { MakeParts(); }

void Control::OnEnabled() {
    // Graphic::At takes any size above zero as the sign of a control, so this line also lets its
    // labels count as part of it.
    if (const Ref<Graphic> graphic = Get<Graphic>()) graphic->smallestTarget = SmallestTarget;
    SetInteractable(interactable);
    HastyTaps::Appeared(Object());
}

void Control::OnDisabled() { ShowPressed(pressed = false); }

void Control::SetInteractable(bool value) {
    interactable = value;
    RectTransform* rect = RectTransform::Of(&Object());
    if (!rect || rect->greyed == (greysOut && !value)) return;
    rect->greyed = greysOut && !value;
    Canvas::Rearrange();
}

void Control::ShowPressed(bool down) {
    RectTransform* rect = RectTransform::Of(&Object());
    // Without the second test a repeated press would store the pressed sprite as the normal one.
    if (!rect || down == looksPressed) return;
    looksPressed = down;
    const Ref<Image> image = Get<Image>();
    if (!down) {
        if (picture && image) image->SetSprite(picture);
        picture = nullptr;
        rect->sunk = rect->contentSunk = {};
    } else if (const Ref<Sprite> sunk = image ? Theme::Pressed(image->GetSprite()) : nullptr) {
        picture = image->GetSprite();
        image->SetSprite(sunk);
        rect->contentSunk = {0, -sinks};
    } else {
        rect->sunk = {0, -sinks};
    }
    Object().PlacementChanged();
}

void Control::PlaySound() const {
    if (playSound && !sound.empty()) playSound(sound);
}

// ---- Button

void Button::Describe(ClassInfo<Button>& c) {
    c.Base<Control>();
    FIELDS(c, label, plainLabel);
    c.Property("text", &Button::GetText, &Button::SetText);
    FIELDS(c, onClick);
    METHODS(c, Click);
}

void Button::MakeParts() {
    const Ref<Image> image = Get<Image>();
    if (!image) return;
    if (!image->GetSprite()) {
        image->SetSprite(Theme::Picture("button_green"));
        if (Transform().IsUnsized()) Transform().SetSizeDelta({260, 98});
    }
    // Only the default sound gives way; one that the layout chose stays.
    if (sound == "click" && image->GetSprite() && image->GetSprite()->Name() == "close_button") sound = "close";
    ShowLabel();
}

void Button::ShowLabel() {
    const Ref<Image> image = Get<Image>();
    if (!plainLabel || !label || !image || !image->GetSprite()) return;
    label->SetLook(image->GetSprite()->Name());
    // Buttons of one size have letters of one size, however short their words are.
    const float width = Transform().Width(), margin = std::min(0.115f * width, 30.f);
    // At a width of 260 this wants 37.7, at 100 it wants 14.5 and gets 20. The present size is the
    // upper bound, so it must be at least 20.
    label->SetFontSize(std::clamp(0.145f * width, 20.f, label->FontSize()));
    label->Transform().Stretch(margin, 20, margin, 14);
}

void Button::SetText(const std::string& text) {
    if (text == GetText()) return;
    // An empty text on a button without a label has returned above, so it makes none.
    if (!label) {
        label = Theme::AddText(Object(), "label", "button_green");
        plainLabel = true;
        ShowLabel();
    }
    label->SetText(text);
}

void Button::Click() {
    if (!Works()) return;
    PlaySound();
    onClick.Raise(*this, Any(Ref<RectTransform>(&Transform())));
}

template const Class& ClassOf<Button>();

} // namespace engine
