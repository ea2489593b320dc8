/*
 * Steers a location's camera towards a target position and a target size. Commands and drags set
 * these and pick the movement or zoom object to travel with; a pinch also resizes the view at
 * once. A late frame reads input, reframes a scene if the screen was turned, zooms, takes over a
 * followed object's place and moves, in that order, so that the move is clamped by limits that fit
 * the new size. The physics step pulls the target back inside the limits and answers to a screen
 * of another shape. OnCreated has to run first, as it fetches the camera and fills the
 * constraints.
 */
#include "location/camera/camera_controller.h"

#include "core/scenes/scene_settings.h"
#include "core/settings/resource_manager.h"
#include "data/device/app_utils.h"
#include "engine/input/pointer_events.h"
#include "engine/ui/upright.h"
#include "story/scenarios/action_manager.h"

using engine::Curve;
using engine::Touch;

void CameraController::Describe(ClassInfo<CameraController>& c) {
    c.Base<Component>();
    c.Needs<engine::Camera>();
    c.Order(-100); // what follows the camera comes after it
    FIELDS(c, defaultLerpValue, CutsceneLerpValue, dragLerpValue, zoomLerpValue, zoomSpeed, initialOrthographicSize,
           defaultOrthographicSize, minOrthographicSize, maxOrthographicSize, minOrthographicSizeTouch,
           maxOrthographicSizeTouch, defaultZoomOrthographicSize, maxToleranceForCameraMovement, epsilon, verge,
           slideCoefficient, slideCurve, questCurve, zoomCurve, defaultQuestMovementDurationMultiplier,
           defaultQuestZoomDurationMultiplier, disableUserCameraMove);
}

void CameraController::OnCreated() {
    camera = Get<engine::Camera>();
    // Without this the camera would set off for the default position in its first frame.
    targetPosition = Position();
    lerpMovement.rate = defaultLerpValue;
    lerpZoom.rate = zoomLerpValue;
    // The limits come first, as the starting size is clamped by them; the size comes before the
    // constraints, which reckon their area from it.
    UpdateCameraSettings();
    camera->size = targetSize = std::clamp(initialOrthographicSize, minOrthographicSize, maxOrthographicSize);
    InitCameraConstraints();
}

void CameraController::UpdateCameraSettings() {
    const auto settings = ResourceManager::GetSceneSettings();
    // Without settings the limits from the fields stay. With them, wheel and pinch get the same
    // largest size, and the smallest ones aren't touched.
    if (!settings) return;
    const SceneData& scene = settings->CurrentSceneData();
    const bool isSmall = AppUtils::GetAssetBundleVariant() == AssetBundlesVariant::GraphicsSD;
    maxOrthographicSize = maxOrthographicSizeTouch =
        isSmall ? scene.maxOrthographicSizeSD : scene.maxOrthographicSizeHD;
}

void CameraController::InitCameraConstraints() {
    constraints.Init(*this);
    // A quest may have opened more of the location.
    if (ActionManager::HasInstance())
        ActionManager::Instance()->OnQuestFinish.Add(this, &CameraController::InitCameraConstraints);
}

// ---- Commands

void CameraController::SetTarget(Vector2 position, ICameraMovement& by) {
    // Not owned: it points to a member or to what curveMovement holds, so it must be set again as
    // soon as curveMovement is replaced.
    movement = &by;
    targetPosition = Clamp(position);
}

void CameraController::SetTarget(Vector2 position, std::unique_ptr<ICameraMovement> by) {
    curveMovement = std::move(by);
    SetTarget(position, *curveMovement);
}

bool CameraController::IsPlace(Vector3 point) {
    if (std::isfinite(point.x) && std::isfinite(point.y)) return true;
    Log::Error("Wrong targetPosition");
    return false;
}

void CameraController::MoveCameraToPosition(Vector2 position, float lerpValue, CommandPriority priority) {
    if (!IsCommandValid(priority)) return;
    lerpMovement.rate = lerpValue;
    SetTarget(position, lerpMovement);
}

void CameraController::MoveCameraToPositionByAnimCurve(Vector2 position, CommandPriority priority) {
    if (!IsCommandValid(priority)) return;
    SetTarget(position, std::make_unique<AnimCurveCameraMovement>(Position(), slideCurve, 1.f));
}

void CameraController::MoveCameraByTargetPosition(Vector3 target, float lerpValue, CommandPriority priority) {
    if (!IsCommandValid(priority) || !IsPlace(target)) return;
    // MoveCameraToPosition doesn't end following, and OnLateFrame would write the followed
    // object's place over this target.
    if (MinCommandPriority == CommandPriority::Default) follows = false;
    MoveCameraToPosition(target.XY(), lerpValue, priority);
}

void CameraController::MoveCameraByTargetPositionImmediately(Vector3 target, CommandPriority priority) {
    if (IsCommandValid(priority) && IsPlace(target)) SetTarget(target.XY(), immediateMovement);
}

void CameraController::MoveCameraByQuestTargetPosition(Vector3 target, float durationMultiplier,
                                                       CommandPriority priority) {
    if (!IsCommandValid(priority) || !IsPlace(target)) return;
    if (MinCommandPriority == CommandPriority::Default) follows = false;
    const float duration = durationMultiplier > 0 ? durationMultiplier : defaultQuestMovementDurationMultiplier;
    // SetTarget clamps the target for the present size, while the movement keeps the unclamped
    // one, to aim at it again as the zoom changes the limits.
    SetTarget(target.XY(), std::make_unique<QuestCameraMovement>(Position(), target.XY(), questCurve, duration));
}

void CameraController::SetTargetTransform(const Ref<SceneObject>& target, float lerpValue, CommandPriority priority) {
    if (!IsCommandValid(priority)) return;
    lerpMovement.rate = lerpValue;
    movement = &lerpMovement;
    targetTransform = target;
    follows = true;
}

void CameraController::SetTargetTransformByQuest(const Ref<SceneObject>& target, float lerpValue,
                                                 float durationMultiplier, CommandPriority priority) {
    if (!IsCommandValid(priority)) return;
    const float duration = durationMultiplier > 0 ? durationMultiplier : defaultQuestMovementDurationMultiplier;
    // The old target only fills in until OnLateFrame puts the object's place there. Once the curve
    // has ended, lerpValue is the rate that keeps up with the object.
    SetTarget(targetPosition,
              std::make_unique<AnimCurveCameraMovementWithFallback>(Position(), questCurve, duration, lerpValue));
    targetTransform = target;
    follows = true;
}

void CameraController::ResetTargetTransform(CommandPriority priority) {
    // The target stays where the object was last, so the camera still finishes its way there.
    if (IsCommandValid(priority)) follows = false;
}

float CameraController::GrowthInScenes() const {
    constexpr float UsualAspect = 9 / 16.f;
    // A screen of 1:2 gives 0.5625 / 0.5 = 1.125; one of 9:16 or wider gives 1.
    return verge > 0 && ActionManager::IsPlaying() ? std::max(UsualAspect / camera->Aspect(), 1.f) : 1;
}

float CameraController::SizeOf(float value, bool useDefaultIfBelowOne) const {
    if (value < 1 && useDefaultIfBelowOne) return defaultOrthographicSize;
    // With the default fields, zoom 1.2 gives 3.6 / 1.2 = 3, while zoom 2 would give 1.8 and stops
    // at 2.4. The bound on the divisor turns zoom 0 into the largest size instead of a division by
    // zero.
    return std::clamp(defaultZoomOrthographicSize / std::max(value, 1e-3f), minOrthographicSize,
                      maxOrthographicSize * GrowthInScenes());
}

void CameraController::ZoomCamera(float value, bool immediately, bool useDefaultOrthographicSizeIfValueLessThanOne) {
    // OnLateFrame leaves Zoom out while pinch is set, so the command would have to wait.
    pinch = false;
    targetSize = SizeOf(value, useDefaultOrthographicSizeIfValueLessThanOne);
    zoomPoint = ScreenMiddle();
    zoom = immediately ? static_cast<ICameraZoom*>(&immediateZoom) : &lerpZoom;
}

void CameraController::ZoomCameraByQuest(float value, bool immediately,
                                         bool useDefaultOrthographicSizeIfValueLessThanOne) {
    ZoomCamera(value, immediately, useDefaultOrthographicSizeIfValueLessThanOne);
    if (immediately) return;
    // ZoomCamera has already turned zoom away from the old curve, which is destroyed here.
    curveZoom = std::make_unique<AnimCurveCameraZoom>(camera->size, zoomCurve, defaultQuestZoomDurationMultiplier);
    zoom = curveZoom.get();
}

void CameraController::ZoomCameraByScene(float value, bool immediately,
                                         bool useDefaultOrthographicSizeIfValueLessThanOne) {
    ZoomCameraByQuest(value, immediately, useDefaultOrthographicSizeIfValueLessThanOne);
    // SizeOf may have let the size grow already, so it is cut back first and the growth counts
    // once: with a maximum of 5 and a growth of 1.125, 5.625 becomes 5 and then 5.625 again, not
    // 6.33.
    targetSize = std::min(targetSize, maxOrthographicSize) * GrowthInScenes();
}

// Upright, half-figures and their words cover the lower half of the view, and the place would end there.
void CameraController::SeeVerge() {
    if (engine::Upright::IsScreenUpright()) constraints.SetBelow(verge);
}

void CameraController::FrameSceneAnew() {
    if (!ActionManager::IsPlaying()) {
        aimOfScene = zoomOfScene = nullptr;
        // Zoom 0 comes out as the largest usual size, so a view that had grown for a scene shrinks
        // softly to it.
        if (targetSize > maxOrthographicSize) ZoomCamera(0, false, false);
    }
    // Goes on only when the screen has turned. isUpright starts as false, so an upright screen
    // counts as turned in the first frame.
    if (std::exchange(isUpright, engine::Upright::IsScreenUpright()) == engine::Upright::IsScreenUpright()) return;
    constraints.SetBelow(0);
    const auto zoomAnew = zoomOfScene, aimAnew = aimOfScene; // copies, as each sets itself again when it is called
    if (zoomAnew) zoomAnew(*this);
    // Zooms before the aim is taken: an immediate zoom is then done, and the aim is clamped by the
    // limits of the new size.
    Zoom();
    if (aimAnew) aimAnew(*this);
    targetPosition = Clamp(targetPosition);
}

void CameraController::LeaveVerge() {
    constexpr float Speed = 5;
    if (constraints.Below() <= 0 || ActionManager::IsPlaying()) return;
    // At 5 units a second a verge of 2 is gone after 0.4 seconds. The allowed area shrinks with
    // it, so the target is clamped again each time.
    constraints.SetBelow(std::max(constraints.Below() - Speed * Clock::Delta(), 0.f));
    targetPosition = Clamp(targetPosition);
}

// ---- The frame

static float LargestSize(const PolygonCameraConstraints& constraints, bool areOff) {
    return areOff ? std::numeric_limits<float>::max() : constraints.LargestSize();
}

void CameraController::OnPhysicsStep() {
    // A screen of another shape sees another part.
    const float largest = LargestSize(constraints, disableCameraConstraints);
    if (camera->Aspect() != constraints.Aspect() || camera->size > largest)
        TakeSize(std::min(camera->size, largest), ScreenMiddle());
    // During a drag this allows the tolerance past the edge; once the finger is gone it allows
    // none, and the target springs back inside.
    if (!IsFreezed) targetPosition = Clamp(targetPosition);
}

void CameraController::OnLateFrame() {
    ReadInput();
    FrameSceneAnew();
    LeaveVerge();
    if (!pinch) Zoom();
    // Coming after the input, this also overrules a drag.
    if (follows && targetTransform) targetPosition = targetTransform->Position().XY();
    Move();
}

void CameraController::Zoom() {
    targetSize = std::min(targetSize, LargestSize(constraints, disableCameraConstraints));
    isZooming = std::abs(targetSize - camera->size) > epsilon;
    if (!isZooming) return;
    // Applied only after the check: where a narrow window allows less than the minimum, the size
    // taken in OnPhysicsStep equals the capped target, and the camera rests instead of growing and
    // shrinking by turns.
    targetSize = std::max(targetSize, minOrthographicSize);
    TakeSize(zoom->Zoom(camera->size, targetSize), zoomPoint);
}

void CameraController::TakeSize(float size, Vector2 point) {
    // The camera hasn't moved when the point is read again, so the shift is what the new size
    // alone did: if the point showed x = 2 and now shows 1, camera and target move by 1. The
    // constraints are updated in between because SetPosition clamps with them; at an edge that
    // clamp wins over the fixed point.
    const Vector2 ground = WorldPoint(point);
    camera->size = size;
    constraints.Update();
    const Vector2 shift = ground - WorldPoint(point);
    targetPosition += shift;
    SetPosition(Position() + shift);
}

void CameraController::Move() {
    if (!movement->IsMoving(*this)) return;
    if (const auto target = movement->ShouldUpdateTargetPosition(*this)) targetPosition = Clamp(*target);
    SetPosition(movement->Move(Position(), targetPosition));
}

// Never farther past the edge than a drag goes, not even for a moment while the view grows.
void CameraController::SetPosition(Vector2 position) {
    if (!disableCameraConstraints) position = constraints.Clamp(position, maxToleranceForCameraMovement);
    Object().SetPosition(Vector3(position, Object().Position().z));
}

// ---- The player's fingers

void CameraController::ReadInput() {
    // Where input is shut off, gestures end without a release, so no glide begins. A dragging
    // finger that stays down through a freeze isn't taken for a new one afterwards and has to be
    // lifted first.
    const auto touches = engine::Input::Touches();
    // Fingers in a room aren't meant for the garden behind it.
    if (IsFreezed || !areThingsTouchable || touches.size() > 2) return EndGestures();
    if (touches.empty()) {
        EndGestures();
        ProcessWheel();
    } else if (touches.size() == 1) {
        ProcessSingleTouch(touches[0]);
    } else {
        ProcessDoubleTouch(touches[0], touches[1]);
    }
}

void CameraController::ProcessWheel() {
    const float steps = engine::Input::Wheel().y;
    if (steps == 0 || disableUserCameraMove || engine::Pointers::IsOverInterface()) return;
    // Reckoned from the target, not from the present size, so that quick steps add up: two of them
    // take 3.6 to 2.6.
    targetSize = std::clamp(targetSize - steps * zoomSpeed, minOrthographicSize, maxOrthographicSize);
    zoomPoint = engine::Input::Pointer();
    zoom = &lerpZoom;
}

void CameraController::ProcessSingleTouch(const Touch& touch) {
    pinch = false;
    if (touch.phase == Touch::Phase::Ended) return DragRelease(touch.position);
    if (touch.phase == Touch::Phase::Cancelled) return EndGestures();
    const bool isNew = touch.phase == Touch::Phase::Began || touch.finger != finger;
    // A finger that came down on the interface stays its own until it is lifted.
    if (isNew) {
        finger = touch.finger;
        drag = !disableUserCameraMove && !engine::Pointers::IsOverInterface(touch.position);
        dragPoint = touch.position;
        dragCamera = Position();
    }
    if (!drag) return;
    // The running zoom shifts the camera, so the place where the drag began no longer fits, and
    // the drag is measured from the finger's last point instead.
    if (isZooming && !isNew) { // one finger of a pinch is left: the ground stays under it now
        zoomPoint = touch.position;
        dragPoint = touch.position - touch.delta;
        dragCamera = Position();
    }
    DragCamera(touch.position);
    // Both speeds are zero for a new finger, so a flick can't inherit that of an earlier one.
    speedBefore = isNew ? Vector2() : speed;
    speed = isNew || Clock::Delta() <= 0 ? Vector2() : touch.delta / Clock::Delta();
}

void CameraController::DragCamera(Vector2 point) {
    // Measured from the start of the drag, so that lag doesn't add up. Both points are read with
    // the present camera, so its own travel cancels out. A finger that goes one unit of ground to
    // the right sends the camera one unit left.
    MoveCameraToPosition(dragCamera - (WorldPoint(point) - WorldPoint(dragPoint)), dragLerpValue,
                         CommandPriority::Drag);
}

void CameraController::DragRelease(Vector2 point) {
    finger = -1;
    const bool isTap = (point - dragPoint).Length() <= engine::Pointers::DragThreshold();
    // The exchange stands first so that a tap ends the drag too. With drag off, the glide's target
    // is clamped without the tolerance.
    if (!std::exchange(drag, false) || isTap) return;
    // Lifted in the middle of a frame, it has gone only a part of its way in that one.
    const Vector2 end = point + (speed.Length() > speedBefore.Length() ? speed : speedBefore) * slideCoefficient;
    MoveCameraToPositionByAnimCurve(dragCamera - (WorldPoint(end) - WorldPoint(dragPoint)), CommandPriority::Drag);
}

void CameraController::ProcessDoubleTouch(const Touch& one, const Touch& two) {
    drag = false;
    finger = -1; // a finger that stays begins a new drag
    const Vector2 middle = (one.position + two.position) / 2;
    const float distance = (one.position - two.position).Length();
    // The first frame only records where the pinch starts. The checks aren't repeated while it
    // lasts, so a finger may then slide over the interface.
    if (!pinch) {
        const auto isFree = [](const Touch& t) { return !engine::Pointers::IsOverInterface(t.position); };
        if (disableUserCameraMove || !(isFree(one) && isFree(two)) || !IsCommandValid(CommandPriority::Drag)) return;
        pinch = true;
        pinchSize = camera->size;
        pinchDistance = distance;
        pinchPoint = WorldPoint(middle);
        return;
    }
    const float scale = pinchDistance > 0 && distance > 0 ? pinchDistance / distance : 1;
    // Squared, the ratio makes the zoom outrun the fingers: from 100 to 125 pixels apart it is
    // 0.8, and a size of 5 goes to 3.2.
    targetSize = std::clamp(pinchSize * scale * scale, minOrthographicSizeTouch, maxOrthographicSizeTouch);
    targetSize = std::min(targetSize, LargestSize(constraints, disableCameraConstraints));
    zoomPoint = middle; // also for the rest of the way, once the fingers are gone
    zoom = &lerpZoom;
    TakeSize(lerpZoom.Zoom(camera->size, targetSize), middle);
    // Adds the way that the middle itself has gone. It comes after TakeSize, as WorldPoint depends
    // on the size, and Move carries it out in the same frame.
    SetTarget(Position() + pinchPoint - WorldPoint(middle), immediateMovement);
}
