/*
 * Runs a tutorial as a row of stages, each with its text, its demand on the player and perhaps a
 * hole in the dark over a target. OnOpen() starts stage 0; SwitchStage() resets what the last
 * stage left, sets up the new one from the layout and then lets the derived class add to it in
 * OnSwitchStage(). From then on OnFrame() checks the time limits and the windows, runs the update
 * action and keeps the hole on its target. Once isRunning is false, stages, frames and taps have
 * no effect.
 */
#include "tutorial/overlay/fue_object.h"

#include "core/game/game_controller.h"
#include "economy/windows/reward_dialog.h"
#include "engine/ui/canvas.h"
#include "tutorial/fue_controller.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

using engine::Ease;
using engine::Tween;

namespace {
constexpr float MaskOpens = 0.35f, MaskShuts = 0.3f; // seconds
// Counted from the start of the stage or the opening of the hole, whichever is later: a tap after
// 0.3 s is ignored, one after 0.5 s counts.
constexpr double Settles = 0.45;                     // so that a tap meant for what was before doesn't count
// Also seconds: the first is for a target that can't be found, the second for a stage that asks
// nothing while nothing plays.
constexpr double LongestWithoutTarget = 2.5, LongestForNothing = 6;
} // namespace

void FUEObjectStage::Describe(ClassInfo<FUEObjectStage>& c) {
    FIELDS(c, localizationTextKey, textPanelPosition, orvinaSide, asks, target, stageElements, maxTime, analytics);
}

void UIRichFUEObject::Describe(ClassInfo<UIRichFUEObject>& c) {
    c.Base<Component>();
    FIELDS(c, stages, maskMargin);
    METHODS(c, OnPopupClick, SwitchStage);
}

void UIRichFUEObject::OnOpen(const Ref<GameFUEDialog>& window, const Shared<FUEConfig>& config) {
    fueWindow = window;
    fueConfig = config;
    spotlight = GetInChildren<FUESpotlight>();
    circleMask = spotlight->Hole();
    spotlight->OnMissed.Add(this, &UIRichFUEObject::OnMissed);
    // Set before the first stage, because SwitchStage() does nothing while it is false.
    isRunning = true;
    SwitchStage(0);
}

void UIRichFUEObject::OnWindowClose() {
    // A second call ends here, so the clean-up handed to onClosed runs once.
    if (!std::exchange(isRunning, false)) return;
    // The shrinking hole takes no more touches.
    spotlight->raycastTarget = false;
    HideMask(MaskShuts);
    onClosed.RaiseOnce();
}

void UIRichFUEObject::SendBOAnalytics(int id) { AnalyticsTutorialController::SendTutorialBOAnalytics(id, false); }

// ---- Stages

void UIRichFUEObject::SwitchStage(int index) {
    if (!isRunning) return;
    // Dropped first, so that nothing of the old stage runs in the new one.
    updateAction = nullptr;
    findTarget = nullptr;
    // With 3 stages, both 3 and 5 end the tutorial, and the derived class is told 3 in either
    // case. The window is told to close first, so a derived class may open the next lesson from
    // that call.
    if (index >= StageCount()) {
        fueWindow->Close();
        return OnSwitchStage(StageCount());
    }
    if (const auto& before = GetcurrentStage().stageElements) before->SetActive(false);
    stageIndex = index;
    stageBegan = shownSince = Clock::Now();
    misses = 0;
    const FUEObjectStage& stage = GetcurrentStage();
    if (stage.stageElements) stage.stageElements->SetActive(true);
    if (stage.textPanelPosition) {
        fueWindow->RefreshOrvinaPosition(stage.orvinaSide);
        fueWindow->ShowTextBox(stage.localizationTextKey, *stage.textPanelPosition);
    } else {
        fueWindow->HideTextBox();
    }
    // This relies on the order of FUEAsks: a value placed up to Tap blocks what lies behind, a
    // later one lets touches through.
    fueWindow->EnableRaycastBlocker(stage.asks <= FUEAsks::Tap);
    fueWindow->ShowTapOn(stage.asks == FUEAsks::Read);
    spotlight->Show(stage.asks);
    HideMaskImmediately();
    // Set before OnSwitchStage(), so a derived class that calls Follow() replaces the layout's
    // target.
    if (!stage.target.empty()) Follow([path = stage.target] { return FueTargets::AreaOf(FueTargets::Part(path)); });
    AnalyticsTutorialController::SendAnalyticsData(stage.analytics);
    // If the derived class fails here, the window closes and the player isn't left in a stage that
    // is half set up.
    const bool began = engine::Guard(this, [&] { OnSwitchStage(index); });
    if (began)
        fueWindow->HideOtherOrvinas();
    else
        fueWindow->Close();
    // OnSwitchStage() may itself have closed the window or gone on to another stage, so the state
    // is asked anew.
    if (isRunning && !findTarget) Tell(); // with a target, the text comes once the hole is there
}

int UIRichFUEObject::TellingStage() const {
    // The first stage with a text: if only the third has one, this is 2. Without texts it is 0,
    // and the tutorial counts from its start.
    const auto telling = std::ranges::find_if(
        stages, [](const FUEObjectStage& stage) { return !stage.localizationTextKey.empty(); });
    return telling == stages.end() ? 0 : int(telling - stages.begin());
}

void UIRichFUEObject::Tell() {
    if (isSeen || stageIndex < TellingStage()) return;
    // Kept for GiveWay(), which needs to know whether the player leaves in the very stage that was
    // counted.
    toldIn = stageIndex;
    CountAsSeen();
}

void UIRichFUEObject::CountAsSeen() {
    if (!std::exchange(isSeen, true)) fueWindow->CountAsSeen();
}

void UIRichFUEObject::OnFrame() {
    if (!isRunning) return;
    const FUEObjectStage& stage = GetcurrentStage();
    const double age = Clock::Now() - stageBegan;
    // A maxTime of 0 means no limit.
    if (stage.maxTime > 0 && age > stage.maxTime) return AutoSkip();
    if (stage.asks == FUEAsks::Nothing && age > LongestForNothing && !IsPlaying()) return fueWindow->Close();
    // A prize that comes while something moves is to be collected.
    if (stage.asks == FUEAsks::Nothing)
        fueWindow->EnableRaycastBlocker(!Windows()->GetWindowFromActive<RewardDialog>());
    // The last active window is the one in front; the list has to hold at least one.
    const Ref<BaseDialog>& front = Windows()->GetActiveWindows().back();
    if (front->nameId == UIConstants::DIALOG_SAVES_RESOLVER) return GiveWay(); // its hand would point at an answer
    // The player has gone elsewhere.
    if (stage.asks == FUEAsks::Free && front != fueWindow) return fueWindow->Close();
    // Its place is another one when the device is turned.
    if (stage.textPanelPosition) fueWindow->PlaceTextBox(*stage.textPanelPosition);
    // A copy is called, because the action may switch the stage and so clear updateAction while it
    // is still running.
    if (const auto action = updateAction) action();
    if (isRunning && findTarget) FollowTarget();
}

// ---- Taps

bool UIRichFUEObject::IsSettled() const {
    // While a target is followed, the hole has to be open as well.
    return isRunning && Clock::Now() - shownSince > Settles && (!findTarget || isMaskShown);
}

bool UIRichFUEObject::TakesTaps() const { return IsSettled() && GetcurrentStage().asks != FUEAsks::Nothing; }

void UIRichFUEObject::OnMissed() {
    if (!IsSettled()) return;
    // With a patience of 3, two misses make the hand beckon and the third gives way. Each stage
    // counts afresh.
    if (++misses < Game()->FUE()->Patience()) return spotlight->Beckon();
    GiveWay();
}

void UIRichFUEObject::GiveWay() {
    // Left in the stage that was counted, the lesson is put off; left in a later one, it stays
    // seen.
    if (toldIn == stageIndex) fueWindow->PutOff();
    fueWindow->Close();
}

std::optional<Vector2> UIRichFUEObject::WantedTouch() const {
    // No touch is wanted before one would be accepted.
    if (!TakesTaps()) return {};
    return engine::Canvas::RootOf(Object())->WorldToScreen(spotlight->Fingertip());
}

// ---- The hole

void UIRichFUEObject::Follow(std::function<FueTargets::Area()> target) {
    findTarget = std::move(target);
    // The wait for a target begins now, not when the last one was seen.
    targetSeen = Clock::Now();
}

void UIRichFUEObject::Follow(const Ref<SceneObject>& target) {
    Follow([target] { return FueTargets::AreaOf(target); });
}

void UIRichFUEObject::SpeakFrom(OrvinaFUESide side) {
    // The stage itself is changed, since OnFrame() places the text box from it again and again and
    // would otherwise move it back.
    FUEObjectStage& stage = stages.at(size_t(stageIndex));
    stage.orvinaSide = side;
    const Ref<SceneObject> place = Object().FindBelow(side == OrvinaFUESide::Left ? "left" : "right");
    stage.textPanelPosition = engine::RectTransform::Of(place.Get());
    fueWindow->RefreshOrvinaPosition(stage.orvinaSide);
    fueWindow->PlaceTextBox(*stage.textPanelPosition);
}

void UIRichFUEObject::FollowTarget() {
    // A target lost for a moment shuts the hole, and it opens again when the target returns; one
    // lost for longer than LongestWithoutTarget ends the tutorial.
    if (const FueTargets::Area area = findTarget()) {
        targetSeen = Clock::Now();
        SetupMaskProperties(*area);
        if (!isMaskShown) ShowMask(MaskOpens);
    } else if (Clock::Now() - targetSeen > LongestWithoutTarget) {
        fueWindow->Close();
    } else if (isMaskShown) {
        HideMask(MaskShuts);
    }
}

void UIRichFUEObject::SetupMaskProperties(Rect area) {
    circleMask->Object().SetPosition(area.Center());
    // The area is in world units and the hole in those of the spotlight: 200 wide at a scale of 2
    // with a margin of 20 makes 120. The scale is taken from x for both directions.
    circleMask->SetSize(area.Size() / spotlight->Object().WorldScale().x + maskMargin);
}

void UIRichFUEObject::ShowMask(float duration) {
    // Stops a hole that is still shutting, so the opening starts from nothing.
    HideMaskImmediately();
    isMaskShown = true;
    // Taps have to wait again, for longer than the hole takes to open.
    shownSince = Clock::Now();
    Tell();
    Tween::Scale(&circleMask->Object(), 1, duration).Ease(Ease::OutCubic);
}

void UIRichFUEObject::HideMask(float duration) {
    // Cleared at once and not when the hole has shut, so taps stop counting as soon as it shrinks.
    isMaskShown = false;
    Tween::Kill(&circleMask->Object());
    Tween::Scale(&circleMask->Object(), Vector3(0, 0, 1), duration).Ease(Ease::InCubic);
}

void UIRichFUEObject::HideMaskImmediately() {
    isMaskShown = false;
    // A tween left running would go on changing the scale set below.
    Tween::Kill(&circleMask->Object());
    circleMask->Object().SetLocalScale({0, 0, 1});
}
