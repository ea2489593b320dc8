#pragma once
#include "engine/input/pointer_events.h"
#include "engine/scene/layout.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"

namespace engine {

// What a control tells others: first the operations that its layout wired, then those who subscribed in code.
// Assigning another one replaces all of them. A copy of the control keeps the wires only.
template <class... Args> class ControlEvent : public Event<Args...> {
public:
    ControlEvent() = default;
    ControlEvent(ControlEvent&&) = default;
    ControlEvent& operator=(ControlEvent&&) = default;
    ControlEvent(const ControlEvent& o) : wire(o.wire) {}
    ControlEvent& operator=(const ControlEvent& o) {
        wire = o.wire;
        return *this;
    }

    // `argument` is what wired operations get that the layout gives none.
    void Raise(const Component& owner, const Any& argument, Args... args) {
        if (wire.IsSet()) Guard(&owner, [&] { Wire(wire).Call(owner, argument); });
        Event<Args...>::Raise(args...);
    }

    Wire wire;
};
template <class... Args> void Describe(ClassInfo<ControlEvent<Args...>>& c) {
    c.Text(
        [](ControlEvent<Args...>& e, std::string_view text) {
            e.wire = Wire(std::string(text));
            return true;
        },
        [](const ControlEvent<Args...>& e) { return e.wire.Text(); });
}

// The base of what can be pressed. While it is down it sinks together with what is on it; where it doesn't work it
// looks grey. Parts that its layout leaves out are made in the theme, so that one line is enough for each control.
class Control : public Component,
                public IPointerDown,
                public IPointerUp,
                public IPointerEnter,
                public IPointerExit,
                public ISelect {
public:
    static constexpr float SmallestTarget = 64; // units that a finger may hit, however small the control looks

    static void Describe(ClassInfo<Control>& c);

    RectTransform& Transform() const { return *RectTransform::Of(&Object()); }
    bool Interactable() const { return interactable; }
    void SetInteractable(bool value);
    // Also as the groups above it say.
    bool Works() const { return IsActive() && interactable && CanvasGroup::Works(Object()); }

    std::string sound = "click"; // also "close" and "tick"; empty: it is silent
    // Plays the sound of a control; set by whoever has sounds.
    static inline std::function<void(const std::string& sound)> playSound;

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnPointerDown(PointerEvent& e) override { ShowPressed(pressed = Works()); }
    void OnPointerUp(PointerEvent& e) override { ShowPressed(pressed = false); }
    void OnPointerEnter(PointerEvent& e) override { ShowPressed(pressed); }
    void OnPointerExit(PointerEvent& e) override { ShowPressed(false); }
    void OnSelect() override {}
    void OnDeselect() override {}

protected:
    virtual void MakeParts() {}
    void PlaySound() const;

    float sinks = 6; // units

private:
    void ShowPressed(bool down);
    bool interactable = true, pressed = false, looksPressed = false, greysOut = true;
    Ref<Sprite> picture; // as it is while nobody presses it
};

// Something to tap.
class Button : public Control, public IPointerClick {
public:
    static void Describe(ClassInfo<Button>& c);

    ControlEvent<> onClick;
    // As a finger would, if it works.
    void Click();
    // Its text, if it has one. Setting it makes one in the theme.
    std::string GetText() const { return label ? label->GetText() : std::string(); }
    void SetText(const std::string& text);

    void OnPointerClick(PointerEvent& e) override { Click(); }

protected:
    void MakeParts() override;

private:
    void ShowLabel();
    Ref<Text> label;
    bool plainLabel = false; // made here, so it looks as the theme writes on such a button
};
extern template const Class& ClassOf<Button>();

} // namespace engine
