#pragma once
#include "economy/booster_type.h"
#include "prelude.h"

// What the steps of a tutorial point at, and what they wait for. Places are pixels of the screen, from its bottom left.
namespace engine {
class Layout;
}

// What a finger has to do: a tap where both places are the same, else a drag.
struct Gesture {
    Vector2 from, to;
    float spread = 0; // two fingers round that place go so much further apart; below 0, closer
    float rests = 0;  // seconds for which the finger stays down first
    static Gesture Tap(Vector2 place) { return {place, place}; }
};

// None for an element that isn't there, or isn't shown.
std::optional<Rect> AreaOnScreen(const Ref<SceneObject>& element);
Rect AreaAround(Rect a, Rect b);

struct FUEMaskProperties {
    static void Describe(ClassInfo<FUEMaskProperties>& c);
    bool isOn = true;                      // without it nothing is dimmed, and fingers go everywhere
    float opacity = 1;                     // of the dim; at 0 it still keeps fingers off
    Vector2 margin{12, 12};                // units round the target
    bool enableInnerImageInteract = false; // it also takes the taps in its hole
};

class FUEBaseStepData {
public:
    static void Describe(ClassInfo<FUEBaseStepData>& c);
    virtual ~FUEBaseStepData() = default;

    // Looks for its target anew; false when there is none now.
    virtual bool Aim() { return bool(Area()); }
    // Where that is in this frame; none once it is gone. As it comes, a point in the middle of the screen.
    virtual std::optional<Rect> Area() const;
    Vector2 GetPosition() const { return Area().value_or(Rect()).Center(); }

    std::string popupTextKey; // of the sheet "FUE"; empty: nothing is said
    // From the middle of the screen, in units. Without one the popup finds a place clear of the target.
    std::vector<Vector2> popupShownPositions;
    FUEMaskProperties maskProperties;
    bool disableCameraMove = false;
};
using FUESimpleStepData = FUEBaseStepData;

// With hands and marks: layouts whose root is an AdditionalItem.
class FUEWithAdditionalItemsStepData : public FUEBaseStepData {
public:
    static void Describe(ClassInfo<FUEWithAdditionalItemsStepData>& c);
    std::vector<Ref<engine::Layout>> additionalItems;
    std::vector<Vector2> additionalItemsOffset; // in units; those without one lie on the target
};
using FUESimpleWithAdditionalItemsStepData = FUEWithAdditionalItemsStepData;

// Points at one element of the interface.
class FUESearchItemStepData : public FUEWithAdditionalItemsStepData {
public:
    std::optional<Rect> Area() const override { return AreaOnScreen(Element()); }

protected:
    virtual Ref<SceneObject> Element() const = 0;
};

// What ends a step.
class FUECondition {
public:
    // Nobody is kept in a step for longer, whatever it waits for.
    static constexpr float LongestWait = 60;
    static void Describe(ClassInfo<FUECondition>& c);
    virtual ~FUECondition() = default;

    Routine Wait();
    void ForceFinish() { isFinished |= tapToContinue; }
    void SetCondition(bool value) { isFinished = value; }
    virtual bool WaitsForTapInHole() const { return false; }

    bool isFinished = false;
    float autoChangeStepTime = 0; // above 0, it ends by itself after so many seconds
    bool tapToContinue = false;   // a tap anywhere ends it too

protected:
    virtual void Begin() {}
    virtual bool IsMet(float waited) const = 0;
};

// A tap on what is lit.
class FUEWaitUntilButtonClickedCondition : public FUECondition {
public:
    static void Describe(ClassInfo<FUEWaitUntilButtonClickedCondition>& c);
    bool WaitsForTapInHole() const override { return true; }
    float time = 20; // 0: no limit of its own

protected:
    bool IsMet(float waited) const override { return time > 0 && waited >= time; }
};

// For steps that show nothing.
class FUEFinishedCondition : public FUECondition {
protected:
    bool IsMet(float waited) const override { return waited > 0; }
};

class FUEWaitUntilBoosterWasteCondition : public FUECondition {
public:
    static void Describe(ClassInfo<FUEWaitUntilBoosterWasteCondition>& c);
    BoosterType boosterType{};

protected:
    void Begin() override;
    bool IsMet(float waited) const override;

private:
    int owned = 0;
};
