#pragma once
#include "engine/ui/control.h"

namespace engine {

enum class Direction : uint8_t { LeftToRight, RightToLeft, BottomToTop, TopToBottom };
void Describe(EnumNames<Direction>& e);

// A number between two ends that a finger drags. Its fill also serves as a progress bar (interactable="false").
class Slider : public Control, public IPotentialDrag, public IDrag {
public:
    static void Describe(ClassInfo<Slider>& c);

    float Value() const { return value; }
    // Clamped, and rounded where it counts in whole numbers. Tells the listeners if that changes it.
    void SetValue(float v);
    void SetValueQuietly(float v);
    // 0 to 1.
    float Fraction() const { return max > min ? (value - min) / (max - min) : 0; }
    float Min() const { return min; }
    float Max() const { return max; }
    void SetRange(float newMin, float newMax);
    ControlEvent<float> onChange;

    void OnPointerDown(PointerEvent& e) override;
    void OnPotentialDrag(PointerEvent& e) override { e.dragThreshold = 0; }
    void OnDrag(PointerEvent& e) override;
    void OnEnabled() override;

protected:
    void MakeParts() override;

private:
    float Clamped(float v) const;
    void ShowValue();
    void Follow(const PointerEvent& e);

    float min = 0, max = 1, value = 0;
    bool whole = false, handleless = false;
    Direction direction = Direction::LeftToRight;
    Ref<RectTransform> fill, handle; // the fill's far edge and the handle's middle stand at the value
};

// Shows which part of something longer is seen, and moves it.
class Scrollbar : public Control, public IPotentialDrag, public IDrag {
public:
    static void Describe(ClassInfo<Scrollbar>& c);

    // Where the handle is, 0 to 1, and how much of the bar it takes.
    float Value() const { return value; }
    void SetValue(float v);
    void SetValueQuietly(float v);
    float Size() const { return size; }
    void SetSize(float v);
    ControlEvent<float> onChange;

    void OnPointerDown(PointerEvent& e) override;
    void OnPotentialDrag(PointerEvent& e) override { e.dragThreshold = 0; }
    void OnDrag(PointerEvent& e) override;
    void OnEnabled() override;

protected:
    void MakeParts() override;

private:
    float At(const PointerEvent& e) const;
    // However long the content, a finger finds the handle.
    float HandleLength() const { return std::max(size, 0.08f); }
    float HandleStart() const { return value * (1 - HandleLength()); }
    void ShowValue();

    float value = 0, size = 0.2f;
    float grip = 0; // how far from the handle's start the finger holds it
    Direction direction = Direction::BottomToTop;
    Ref<RectTransform> handle;
};

} // namespace engine
