#include "engine/ui/control.h"

#include "engine/ui/theme.h"

namespace engine {

void Control::Describe(ClassInfo<Control>& c) {
    c.Base<Component>();
    c.Needs<Image, Graphic>();
    c.Property("interactable", &Control::Interactable, &Control::SetInteractable);
    c.Field("sound", &Control::sound);
    c.Field("sinks", &Control::sinks);
    c.Field("greysOut", &Control::greysOut);
}

void Control::OnCreated() { MakeParts(); }

void Control::OnEnabled() {
    if (const Ref<Graphic> graphic = Get<Graphic>()) graphic->smallestTarget = SmallestTarget;
    SetInteractable(interactable);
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
    c.Field("label", &Button::label);
    c.Property("text", &Button::GetText, &Button::SetText);
    c.Field("onClick", &Button::onClick);
    c.Method("Click", &Button::Click);
}

void Button::MakeParts() {
    const Ref<Image> image = Get<Image>();
    if (!image || image->GetSprite()) return;
    image->SetSprite(Theme::Picture("button_green"));
    if (Theme::IsUnsized(Transform())) Transform().SetSizeDelta({260, 88});
}

void Button::SetText(const std::string& text) {
    if (text == GetText()) return;
    if (!label) {
        label = Theme::AddText(Object(), "label", "button");
        label->Transform().Stretch(26, 14, 26, 8);
    }
    label->SetText(text);
}

void Button::Click() {
    if (!Works()) return;
    PlaySound();
    onClick.Raise(*this, Any(Ref<RectTransform>(&Transform())));
}

} // namespace engine
