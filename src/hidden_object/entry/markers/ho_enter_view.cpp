/*
 * Shows a room's marker above the location and keeps its look in line with the room. Init must
 * come first, since nearly everything else reads the room. The look is a state object, which
 * SetState replaces and whose change it reports to listeners. Position and size follow the camera,
 * and clicks go to the current state.
 */
#include "hidden_object/entry/markers/ho_enter_view.h"

#include "core/chance/rand_funcs.h"
#include "engine/animation/clip_player.h"
#include "engine/animation/tween.h"
#include "hidden_object/entry/ho_enter_so.h"
#include "location/camera/camera_controller.h"
#include "story/scenarios/action_manager.h"
#include "ui/windows/ui_main_controller.h"

void HOEnterView::Describe(ClassInfo<HOEnterView>& c) {
    c.Base<UIAttachedElement>();
    c.Needs<engine::ClipPlayer>(); // enabled first, so that OnEnabled can play something
    FIELDS(c, data, minMax, inverce, lowerEdge);
    METHODS(c, OnButtonClick);
}

void HOEnterView::Init(const Ref<HOEnterSO>& room) {
    enterSO = room;
    Object().SetName(room->Name());
    SetTarget(room->GetPosition());
    UpdateView();
}

int HOEnterView::Id() const { return enterSO->id; }
bool HOEnterView::NeedUnlockView() const { return IsLocked() && enterSO->GetCondition(); }

// The state is still missing if the marker is enabled before Init. Otherwise its look is set again
// without animation.
void HOEnterView::OnEnabled() {
    if (state) state->Start(false);
    StartRoutine(Pulse());
}

// ---- Its look

void HOEnterView::UpdateView() {
    if (enterSO->GetCondition())
        Unlock(false);
    else
        Lock();
    InProcess = false;
}

// Hides the marker until Unlock shows it again and clears InProcess.
void HOEnterView::AwaitUnlock() {
    InProcess = true;
    data.hoEnter->SetActive(false);
}

void HOEnterView::Unlock(bool useAnimation) {
    InProcess = false;
    data.hoEnter->SetActive(true);
    // IsLocked is read before the state is replaced, so a marker that is already open doesn't play
    // the opening again.
    SetState(MakeShared<UnlockState>(), useAnimation && IsLocked());
}

void HOEnterView::SetState(Shared<IStateView> look, bool useAnimation) {
    if (state) state->Exit();
    state = std::move(look);
    state->Init(enterSO, data);
    const float seconds = state->Start(useAnimation);
    // Listeners hear of an animated change only when the animation has ended.
    if (useAnimation)
        CallLater(seconds, [this] { Tell(); });
    else
        Tell();
}

void HOEnterView::Tell() { OnStateChanged.Raise({enterSO->id, enterSO->sceneId, enterSO->roomId, state->GetState()}); }

Routine HOEnterView::Pulse() {
    // The first jump comes after 10 to 25 seconds, later ones every 17 to 22. The random pauses
    // keep the markers from jumping together.
    co_await Seconds(RandFuncs::RndRange(1000, 2500) / 100.0);
    for (const double rest = RandFuncs::RndRange(1500, 2000) / 100.0;;) {
        if (!IsLocked()) engine::Tween::PunchPosition(data.hoEnter, {0, 20, 0}, 2, 2, 1);
        co_await Seconds(2 + rest);
    }
}

// It never hides a face: it rises over people until they have gone.
void HOEnterView::UpdatePosition(Vector3 world) {
    const Vector3 place = OnCanvas(world);
    Rect pin = Get<engine::RectTransform>()->WorldRect();
    const float low = place.y - pin.height / 2;
    pin.x = place.x - pin.width / 2;
    pin.y = low;
    // Rising over one face may cover the next, so it looks up to three times.
    for (int people = 0; people < 3; ++people)
        if (const auto face = CoveredFace(pin)) pin.y = face->Top();
    // Missing is the way from the present lift to the needed one. With 30 missing and a frame of
    // 0.02 seconds it moves by 6; the cap of 1 prevents overshooting in long frames.
    const float missing = pin.y - low - lift;
    lift += std::abs(missing) < pin.height / 100 ? missing : missing * std::min(10 * Clock::Delta(), 1.f);
    UpdateScale();
    Place(place + Vector3(0, lift), useBorder);
}

void HOEnterView::UpdateScale() {
    if (!cachedCameraController) return;
    const CameraController& camera = *cachedCameraController;
    const float range = camera.maxOrthographicSize - camera.minOrthographicSize;
    // Camera limits of 4 and 12 with a size of 6 give 0.25. Equal limits give 0 instead of a
    // division by zero.
    const float wide =
        range > 0 ? std::clamp((camera.MainCamera()->size - camera.minOrthographicSize) / range, 0.f, 1.f) : 0;
    const float scale = std::lerp(minMax.x, minMax.y, inverce ? 1 - wide : wide);
    Object().SetLocalScale({scale, scale, 1});
}

Vector3 HOEnterView::DeathZone(Vector3 at) const { return OutOf(lowerEdge, UIAttachedElement::DeathZone(at)); }

void HOEnterView::OnButtonClick() {
    if (ActionManager::Instance()->isRunning || Windows()->HasOpenedWindows()) return;
    // If the room has opened but the marker still looks locked, it opens first, so that the click
    // reaches the new state.
    if (NeedUnlockView()) Unlock(false);
    state->OnButtonClick();
}
