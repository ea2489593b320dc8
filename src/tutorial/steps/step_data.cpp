/*
 * Works out where a step's target lies on the screen and how long the step waits. Elements are
 * turned from world corners into a pixel rectangle, and conditions are polled once a frame by
 * Wait, which calls Begin first so that a condition can note its starting state.
 */
#include "tutorial/steps/step_data.h"

#include "core/game/game_controller.h"
#include "engine/draw/screen.h"
#include "engine/scene/layout.h"
#include "engine/ui/canvas.h"
#include "engine/ui/rect_transform.h"

std::optional<Rect> AreaOnScreen(const Ref<SceneObject>& element) {
    if (!element || !element->IsActive()) return {};
    const engine::Canvas* canvas = engine::Canvas::RootOf(*element);
    const engine::RectTransform* rect = engine::RectTransform::Of(element.Get());
    if (!canvas || !rect) return {};
    const std::array<Vector3, 4> corners = rect->WorldCorners();
    const Vector2 a = canvas->WorldToScreen(corners[0]), b = canvas->WorldToScreen(corners[2]);
    return AreaAround({a.x, a.y, 0, 0}, {b.x, b.y, 0, 0});
}

Rect AreaAround(Rect a, Rect b) {
    // Takes the outer edges of both. The points {10, 20, 0, 0} and {4, 50, 0, 0} give {4, 20, 6,
    // 30}, so it doesn't matter which corner comes first.
    const float left = std::min(a.x, b.x), bottom = std::min(a.y, b.y);
    return {left, bottom, std::max(a.Right(), b.Right()) - left, std::max(a.Top(), b.Top()) - bottom};
}

void FUEMaskProperties::Describe(ClassInfo<FUEMaskProperties>& c) {
    FIELDS(c, isOn, opacity, margin, enableInnerImageInteract);
}

void FUEBaseStepData::Describe(ClassInfo<FUEBaseStepData>& c) {
    FIELDS(c, popupTextKey, popupShownPositions, maskProperties, disableCameraMove);
}

std::optional<Rect> FUEBaseStepData::Area() const {
    // Has a value in every frame, so with this Area the base Aim succeeds and the step isn't
    // skipped for want of a target.
    return Rect{float(engine::Screen::Width() / 2), float(engine::Screen::Height() / 2), 0, 0};
}

void FUEWithAdditionalItemsStepData::Describe(ClassInfo<FUEWithAdditionalItemsStepData>& c) {
    c.Base<FUEBaseStepData>();
    FIELDS(c, additionalItems, additionalItemsOffset);
}

// ---- Conditions

void FUECondition::Describe(ClassInfo<FUECondition>& c) { FIELDS(c, autoChangeStepTime, tapToContinue); }

Routine FUECondition::Wait() {
    Begin();
    // A positive autoChangeStepTime takes the place of LongestWait: 5 ends the wait after about 5
    // seconds, 0 after about 60. The condition may end it sooner.
    const float limit = autoChangeStepTime > 0 ? autoChangeStepTime : LongestWait;
    for (float waited = 0; !isFinished && !IsMet(waited) && waited < limit; waited += float(Clock::Delta()))
        co_await NextFrame();
    isFinished = true;
}

void FUEWaitUntilButtonClickedCondition::Describe(ClassInfo<FUEWaitUntilButtonClickedCondition>& c) {
    c.Base<FUECondition>();
    FIELDS(c, time);
}

void FUEWaitUntilBoosterWasteCondition::Describe(ClassInfo<FUEWaitUntilBoosterWasteCondition>& c) {
    c.Base<FUECondition>();
    FIELDS(c, boosterType);
}

void FUEWaitUntilBoosterWasteCondition::Begin() { owned = Game()->GetBoosterCount(boosterType); }
// Compared with the count noted in Begin: with 3 owned then, 2 ends the step, while 3 or more
// keeps it waiting.
bool FUEWaitUntilBoosterWasteCondition::IsMet(float) const { return Game()->GetBoosterCount(boosterType) < owned; }
