#pragma once
#include "engine/ui/control.h"

namespace engine {

class ToggleGroup;

// A switch that is on or off. Setting it by code tells the listeners too, if that changes it.
class Toggle : public Control, public IPointerClick {
public:
    static void Describe(ClassInfo<Toggle>& c);
    Toggle() { sound = "tick"; }

    bool IsOn() const { return on; }
    void SetOn(bool value);
    void SetOnQuietly(bool value);
    const Ref<ToggleGroup>& Group() const { return group; }
    ControlEvent<bool> onChange;

    void OnPointerClick(PointerEvent& e) override;
    void OnEnabled() override;

protected:
    void MakeParts() override;

private:
    void ShowState();

    bool on = false;
    Ref<Graphic> mark; // seen while it is on
    Ref<ToggleGroup> group;
    Ref<Sprite> onPicture, offPicture;
};

// Toggles of which one at most is on.
class ToggleGroup : public Component {
public:
    static void Describe(ClassInfo<ToggleGroup>& c);
    // Whether all may be off: then a tap on the one that is on switches it off.
    bool allowNone = false;
    // The one that is on, or none.
    Ref<Toggle> Current() const;
    std::vector<Ref<Toggle>> Members() const;
};

} // namespace engine
