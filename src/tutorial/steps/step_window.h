#pragma once
#include "engine/draw/material.h"
#include "engine/input/pointer_events.h"
#include "engine/ui/image.h"
#include "engine/ui/upright.h"
#include "tutorial/steps/step_data.h"
#include "ui/windows/base_dialog.h"

enum class OrvinaLocation;
namespace engine {
class CanvasGroup;
class Text;
} // namespace engine

// Dims the screen but for a ringed hole, and keeps fingers off what is dimmed. The hole closes in on its first target
// and glides from one to the next.
class UIFUEMaskController : public engine::TouchCatcher, public engine::IPointerClick {
public:
    static void Describe(ClassInfo<UIFUEMaskController>& c);

    // A screen that is bright stays so until somebody taps beside the hole.
    void SetProperties(const FUEMaskProperties& properties, Rect newTarget, bool beginsBright);
    void SetTarget(Rect value) { target = value; }
    void Insist(); // the hole closes in once more, and all else is dimmed
    void Hide() { maskProperties.isOn = catchesAll = false; }
    bool IsSeen() const { return presence > 0; }
    Rect Hole() const; // on the screen, once it has come to rest

    bool catchesAll = false;                  // also where it is off
    Event<bool> OnTapped;                     // whether in the hole
    std::function<bool(Vector2)> letsThrough; // taps there, which count all the same; whoever sets it takes it back

    bool IsTouchedAt(Vector2 local) const override;
    void OnPointerClick(engine::PointerEvent& e) override { OnTapped.Raise(Hole().Contains(e.position)); }
    void OnEnabled() override;
    void OnLateFrame() override;

private:
    float PixelsPerUnit() const;
    void UpdateImage();

    Ref<engine::Image> outImage, innerImage; // the dim and the ring
    float darkness = 0.72f, rounding = 28, smallestHole = 84;
    engine::Material material{"rect_hole"};
    FUEMaskProperties maskProperties{.isOn = false};
    Rect target, shownHole;
    float presence = 0, dim = 0;
    bool isBright = false;
};

// The window through which a step of a tutorial speaks. It lies over all others without counting as one, stays open
// from step to step, and closes by itself when all of it has faded.
class Match3FUEDialog : public BaseDialog, public engine::IHearsTurns {
public:
    // Taps that were meant for the level don't send it away unread, nor does wild tapping.
    static constexpr float DeafSeconds = 0.6f;
    static void Describe(ClassInfo<Match3FUEDialog>& c);

    void Show();
    void Hide();
    // After the mask has its target. The heroine changes sides, or leaves it to her portrait, so as not to cover that.
    void ShowTextBox(const std::string& textKey, OrvinaLocation side, std::optional<Vector2> place);
    void HideTextBox() { speaks = false; }
    void SetContinueButton(bool status);
    void TapToContinue();
    bool TakesTaps() const { return isWanted && Clock::Now() >= calmSince + DeafSeconds; }

    Ref<UIFUEMaskController> mask;
    Ref<SceneObject> root;                  // for hands and marks
    Event<> onMaskClick, onBorderMaskClick; // in the hole and beside it; each is called once and forgotten

    void OnCreateDialog() override;
    void OnOpen(const Params& param) override;
    void TrackSimpleWindowOpen() override {}
    void OnFrame() override;
    // What it points at takes a moment to its new place. Then the text slides in beside that.
    void OnTurned() override { slidIn = -2; }

private:
    void OnTapped(bool inHole);
    Ref<SceneObject> ChangeOrvinaSide(OrvinaLocation side);
    Vector2 PlaceClearOf(Rect hole) const;
    void PlaceTextBox();
    void PlaceTextPanel();

    Ref<engine::CanvasGroup> textPanel;
    Ref<SceneObject> leftOrvina, rightOrvina, centerBox, _continueB;
    Ref<engine::Text> _leftText, _rightText, _centerText;

    OrvinaLocation wantedSide{}; // of the text
    std::optional<Vector2> wantedPlace;
    bool isWanted = false, speaks = false, continues = false;
    float slidIn = 0;     // 0 to 1; below that it waits for its place
    double calmSince = 0; // it was shown, or tapped beside
    int misses = 0;
};

// A hand or a mark over what a step points at. As it comes, it stands where the gesture begins.
class AdditionalItem : public Component {
public:
    static void Describe(ClassInfo<AdditionalItem>& c) { c.Base<Component>(); }
    static Ref<AdditionalItem> CreateItem(const engine::Layout& like, SceneObject& root);
    void DestroyItem() { Object().Destroy(); }
    virtual void Point(const Gesture& gesture) { MoveTo(gesture.from); }

    Vector2 offset; // in units

protected:
    void MoveTo(Vector2 screen);
};
class AdditionalShowItem : public AdditionalItem {};

// Comes from above or from the left, where it would leave the screen.
class AdditionalHandItem : public AdditionalItem {
public:
    void Point(const Gesture& gesture) override;
};

// Marks the place in both pictures where a room is there twice.
class AdditionalTwinItem : public AdditionalItem {
public:
    static void Describe(ClassInfo<AdditionalTwinItem>& c);
    void Point(const Gesture& gesture) override;

private:
    Ref<SceneObject> twin; // in the right picture
};

// Makes the drag, again and again.
class AdditionalSwapItem : public AdditionalItem {
public:
    void Point(const Gesture& gesture) override;

private:
    double since = Clock::Now();
};
