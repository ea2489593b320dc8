/*
 * Draws the looks of a room's marker and answers taps on it. A look needs Init before anything
 * else, since Start, the taps and the tooltip read the room and the parts stored there. Start
 * shows one of three groups and returns how long its opening clip runs, so the caller knows when
 * the look is complete. Taps on a locked room only explain, while an open one leads on to the
 * entry window through the selector.
 */
#include "hidden_object/entry/markers/marker_looks.h"

#include "core/game/game_controller.h"
#include "engine/animation/clip_player.h"
#include "engine/ui/image.h"
#include "hidden_object/entry/difficulty.h"
#include "hidden_object/entry/ho_enter_so.h"
#include "hidden_object/entry/ho_selector_controller.h"
#include "match3/sound/audio_assistant.h"
#include "ui/popups/tooltips.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

void HOEnterViewData::Describe(ClassInfo<HOEnterViewData>& c) {
    FIELDS(c, hoEnter, lockCondition, unlockCondition, unlockCoinsCondition, animator, enterIcon);
    FIELDS(c, normalMode, hardMode, superHardMode, tooltipTextKey, tooltipTextSheet);
}

void IStateView::Init(const Ref<HOEnterSO>& room, const HOEnterViewData& parts) {
    enterSO = room;
    data = parts;
}

// The idle clip is started even when there is no opening clip, so a look set without animation is
// complete at once and returns 0. With "Unlock" as `first`, that clip takes over, the idle is
// queued behind it, and the length of "Unlock" alone is returned.
float IStateView::Show(const Ref<SceneObject>& group, std::string_view first, std::string_view idle) const {
    for (const Ref<SceneObject>& each : {data.lockCondition, data.unlockCondition, data.unlockCoinsCondition})
        each->SetActive(each == group);
    data.animator->Play(idle);
    if (first.empty()) return 0;
    data.animator->Play(first);
    data.animator->Queue(idle);
    return data.animator->Length(first);
}

void IStateView::OpenEnterDialog() const { Game()->HOSelectorController()->ShowHOEnterWindow(enterSO->id); }

// The rattle goes through Show again, so it settles back into the locked idle; its length is
// dropped because the look doesn't change.
void LockState::OnButtonClick() {
    Show(data.lockCondition, "Locked", "Locked_Idle");
    ShotSound("HO_locked_tap");
    TextTooltipDialog::Explain(*data.lockCondition, "HO.Room.Locked", "Common");
}

float UnlockState::Start(bool useAnimation) {
    // Without a difficulty controller the icon keeps the sprite it has. Hard is asked before super
    // hard, so it wins if both apply.
    if (const Ref<HODifficultyController>& difficulty = Game()->HODifficultyController())
        data.enterIcon->SetSprite(difficulty->GetUpdatedHardModeState(enterSO.Get())        ? data.hardMode
                                  : difficulty->GetUpdatedSuperHardModeState(enterSO.Get()) ? data.superHardMode
                                                                                            : data.normalMode);
    if (useAnimation) ShotSound("HO_unlocked_tap");
    return Show(data.unlockCondition, useAnimation ? "Unlock" : "", "Unlocked_Idle");
}

float CoinState::Start(bool useAnimation) {
    return Show(data.unlockCoinsCondition, useAnimation ? "UnlockCoins" : "", "UnlockedCoins_Idle");
}

void CoinState::Exit() {
    // A look can end with no tooltip open, hence the check before closing.
    const Ref<BaseDialog> tooltip = Windows()->GetWindow(UIConstants::DIALOG_TEXT_TOOLTIP);
    if (tooltip->IsOpened()) tooltip->CloseImmediately();
}

void CoinState::ShowToolTip() { TextTooltipDialog::Explain(*data.hoEnter, data.tooltipTextKey, data.tooltipTextSheet); }
