#include "hidden_object/entry/markers/ho_enter_view.h"

#include "core/chance/rand_funcs.h"
#include "core/game/game_controller.h"
#include "engine/animation/clip_player.h"
#include "engine/animation/tween.h"
#include "engine/ui/image.h"
#include "hidden_object/entry/difficulty.h"
#include "hidden_object/entry/ho_enter_so.h"
#include "location/camera/camera_controller.h"
#include "match3/sound/audio_assistant.h"
#include "story/scenarios/action_manager.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

void HOEnterView::Describe(ClassInfo<HOEnterView>& c) {
    c.Base<UIAttachedElement>();
    FIELDS(c, hoEnter, lockCondition, unlockCondition, animator, enterIcon, normalMode, hardMode, superHardMode);
    FIELDS(c, minMax, inverce);
    METHODS(c, OnButtonClick);
}

void HOEnterView::Init(const Ref<HOEnterSO>& room) {
    enterSO = room;
    Object().SetName(room->Name());
    SetTarget(room->GetPosition());
    UpdateView();
}

int HOEnterView::Id() const { return enterSO->id; }
bool HOEnterView::NeedUnlockView() const { return locked && enterSO->GetCondition(); }

void HOEnterView::OnEnabled() {
    if (enterSO) ShowLook();
    StartRoutine(Pulse());
}

// ---- Its look

void HOEnterView::UpdateView() {
    enterSO->GetCondition() ? Unlock(false) : Lock();
    InProcess = false;
}

void HOEnterView::Lock() {
    locked = true;
    ShowLook();
    Tell();
}

void HOEnterView::Unlock(bool useAnimation) {
    const bool plays = std::exchange(locked, false) && useAnimation;
    InProcess = false;
    ShowLook();
    if (!plays) return Tell();
    animator->Play("Unlock");
    animator->Queue("Unlocked_Idle");
    ShotSound("HO_unlocked_tap");
    CallLater(animator->Length("Unlock"), [this] { Tell(); });
}

void HOEnterView::ShowLook() {
    lockCondition->SetActive(locked);
    unlockCondition->SetActive(!locked);
    animator->Play(locked ? "Locked_Idle" : "Unlocked_Idle");
    const Ref<HODifficultyController>& difficulty = Game()->HODifficultyController();
    if (!difficulty) return;
    enterIcon->SetSprite(difficulty->GetUpdatedHardModeState(enterSO.Get())        ? hardMode
                         : difficulty->GetUpdatedSuperHardModeState(enterSO.Get()) ? superHardMode
                                                                                   : normalMode);
}

void HOEnterView::Tell() {
    using State = EnterViewStateData::State;
    OnStateChanged.Raise({enterSO->id, enterSO->sceneId, enterSO->roomId, locked ? State::Lock : State::Unlock});
}

Routine HOEnterView::Pulse() {
    co_await Seconds(RandFuncs::RndRange(1000, 2500) / 100.0);
    for (const double rest = RandFuncs::RndRange(1500, 2000) / 100.0;;) {
        if (!locked) engine::Tween::PunchPosition(hoEnter, {0, 20, 0}, 2, 2, 1);
        co_await Seconds(2 + rest);
    }
}

void HOEnterView::UpdateScale() {
    if (!cachedCameraController) return;
    const CameraController& camera = *cachedCameraController;
    const float range = camera.maxOrthographicSize - camera.minOrthographicSize;
    const float wide =
        range > 0 ? std::clamp((camera.MainCamera()->size - camera.minOrthographicSize) / range, 0.f, 1.f) : 0;
    const float scale = std::lerp(minMax.x, minMax.y, inverce ? 1 - wide : wide);
    Object().SetLocalScale({scale, scale, 1});
}

void HOEnterView::OnButtonClick() {
    if (ActionManager::Instance()->isRunning || Windows()->HasOpenedWindows()) return;
    if (NeedUnlockView()) Unlock(false);
    if (!locked) return Windows()->GetWindow(UIConstants::DIALOG_ENTER)->Open({}, {Id()});
    animator->Play("Locked");
    animator->Queue("Locked_Idle");
    ShotSound("HO_locked_tap");
}
