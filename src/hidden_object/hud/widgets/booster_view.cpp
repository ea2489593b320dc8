/*
 * Draws a booster's button and passes its taps on. A tap raises OnUseButtonClick, and the answer
 * comes back from outside through Use, Refuse or ApplyModel. The lantern puts its own checks
 * before that event and a cooldown after it. Its state lies in readyToUse, selectedHOId and the
 * timer: a use sets the id, finding that thing clears it, and the full countdown makes the lantern
 * ready again.
 */
#include "hidden_object/hud/widgets/booster_view.h"

#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "data/experiments/ab_helper.h"
#include "data/language/language.h"
#include "engine/animation/animator.h"
#include "engine/input/hasty_taps.h"
#include "engine/text/amount.h"
#include "engine/ui/control.h"
#include "hidden_object/boosters/booster_handlers.h"
#include "hidden_object/data/ho_configuration.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/hud/hud_presenter.h"
#include "hidden_object/rules/hidden_object_controller.h"
#include "match3/sound/audio_assistant.h"
#include "shop/bank/bank_parameters.h"

static void ShowIfThere(const Ref<SceneObject>& part, bool shown) {
    if (part) part->SetActive(shown);
}

void BoosterView::Describe(ClassInfo<BoosterView>& c) {
    c.Base<Component>();
    FIELDS(c, _boosterType, _animator, _hintAnimation, _defaultAnimation, _useAnimation, _plusContainer,
           _countContainer);
    FIELDS(c, _countText, _unlockedContainer, _lockedContainer, _free, _button, _lockedButton, _tooltip);
}

void BoosterView::OnCreated() {
    _button->onClick.Add(this, &BoosterView::ButtonClick);
    // A locked booster's own button isn't interactable, so the reason is given by this second one.
    if (_lockedButton) _lockedButton->onClick.Add(this, [this] { Refuse("HO.Booster.Locked"); });
}

void BoosterView::OnDisabled() { ShowIfThere(_tooltip, false); }

void BoosterView::Initialize() {
    applyModel = true;
    Default();
}

void BoosterView::ApplyModel(int newCount, bool isLocked) {
    count = newCount;
    locked = isLocked;
    Draw();
}

void BoosterView::SetFree(bool value) {
    if (!_free) return;
    // Shares applyModel with the tutorial's switch, so SetFree(false) also brings back a count
    // that was hidden by SetActiveCountView.
    SetActiveCountView(!value);
    _free->SetActive(value);
}

void BoosterView::SetActiveCountView(bool value) {
    applyModel = value;
    Draw();
}

void BoosterView::Draw() {
    // The plus stands in for the count only at exactly 0 and if the shop offers this type;
    // otherwise the 0 itself is shown.
    const bool plus = count == 0 && Shop::OffersBooster(_boosterType);
    ShowIfThere(_plusContainer, applyModel && plus);
    ShowIfThere(_countContainer, applyModel && !plus);
    // While the count is hidden, new values are only stored. After SetFree(true), ApplyModel(3,
    // false) changes nothing to be seen until SetFree(false) draws the 3 and the lock state.
    if (!applyModel) return;
    if (_countText) _countText->SetText(engine::AmountText(count));
    ShowIfThere(_unlockedContainer, !locked);
    ShowIfThere(_lockedContainer, locked);
    _button->SetInteractable(!locked);
}

void BoosterView::Play(const std::string& state) {
    if (_animator && !state.empty()) _animator->Play(state);
}

void BoosterView::Use() {
    Play(_useAnimation);
    engine::HastyTaps::MeansSomethingElse(_button->Object()); // a double click is one wish
}

void BoosterView::Refuse(const char* reasonKey) {
    ShotSound("HO_locked_tap");
    if (!_tooltip) return;
    // A second tap after 1.5 seconds gets its full 2 seconds; the first routine would otherwise
    // close the tooltip after half a second.
    StopRoutines();
    ShowIfThere(std::exchange(lastTooltip, _tooltip), false); // upright, two would lie over each other
    _tooltip->GetInChildren<engine::Text>(true)->SetText(Language::Get(reasonKey, "Common"));
    _tooltip->SetActive(true);
    StartRoutine(HideTooltipSoon());
}

Routine BoosterView::HideTooltipSoon() {
    co_await Seconds(2);
    _tooltip->SetActive(false);
}

// ---- The lantern

void FreeFlashLightBoosterView::Describe(ClassInfo<FreeFlashLightBoosterView>& c) {
    c.Base<BoosterView>();
    FIELDS(c, fillAmountImage, fillAmountGlowImage, onInitialize, onCooldown, onCooldownEnd);
}

void FreeFlashLightBoosterView::Initialize() {
    BoosterView::Initialize();
    // Drops the listeners and the countdown of the level before, so that a repeated Initialize
    // doesn't leave two sets of them.
    Dispose();
    const auto configuration = AbHelper::GetAbConfigByName<GameConfiguration::FreeFlashlightConfiguration>(
        "ho_configs", "FreeFlashlightConfiguration");
    cooldown = configuration ? configuration->cooldown : 0;
    readyToUse = true;
    selectedHOId.clear();
    SetFill(1);
    // The level's controller is only asked for once the level has started, in OnLevelStarted.
    listener.On(HOEnter().OnHOCompletelyStart, [this] { OnLevelStarted(); });
    onInitialize.Call(*this);
}

void FreeFlashLightBoosterView::Dispose() {
    listener.Stop();
    timer.Cancel();
}

void FreeFlashLightBoosterView::OnLevelStarted() {
    IHiddenObjectController& controller = *HOEnter().HiddenObjectController;
    // Enabling the level again, after a pause for instance, must not start the filling while the
    // lit thing is still unfound.
    listener.On(controller.OnEnable, [this](bool enabled) { timer.Run(enabled && selectedHOId.empty()); });
    listener.On(controller.OnItemFound, [this](const std::string& id) {
        if (id != selectedHOId) return;
        selectedHOId.clear();
        timer.Run(true);
    });
}

void FreeFlashLightBoosterView::ButtonClick() {
    if (!GameHudPresenter::CanUseBooster()) return Refuse("HO.Booster.Busy");
    if (!readyToUse) {
        const bool waits = !selectedHOId.empty(); // until its thing is found, which may be out of sight by now
        // The timer is set but held back while the lit thing is unfound. In a room where the
        // lantern shines once no timer is set, so the view doesn't move and the answer is
        // "HO.Booster.NoUse".
        if (waits && timer.IsSet() && HOEnter().HiddenObjectController->Enabled())
            HOEnter().HiddenObjectController->LookAt(selectedHOId);
        return Refuse(timer.IsSet() && !waits ? "HO.Booster.Filling" : "HO.Booster.NoUse");
    }
    EventListener press;
    // Listens for this one tap only. The choice has to be made while the event below is being
    // raised, because selectedHOId is read right after it; if it is still empty, the lantern stays
    // ready and no cooldown begins.
    press.On(HintBoosterHandler::OnHiddenObjectSelected, [this](std::string id) { selectedHOId = id; });
    BoosterView::ButtonClick();
    if (selectedHOId.empty()) return; // there was nothing to light

    readyToUse = false;
    ShotSound(Match3Engine::Constants::HO_USE_BOOSTER_FLASHLIGHT);
    SetFill(0);
    onCooldown.Call(*this);
    // In Pim's rooms the booster shines only once.
    if (SceneLoader::Instance()->LastSceneName() == GameConstants::BUDDY_SCENE) return;
    const auto full = [this] {
        readyToUse = true;
        onCooldownEnd.Call(*this);
    };
    // With a cooldown of 30 and 12 seconds left the fill is 1 - 12 / 30 = 0.6. A cooldown of 0, as
    // when there is no configuration, would divide by zero, so it counts as full.
    timer.CountDown(cooldown, full, [this](float left) { SetFill(cooldown > 0 ? 1 - left / cooldown : 1); });
}

void FreeFlashLightBoosterView::SetFill(float part) {
    for (const auto& image : {fillAmountImage, fillAmountGlowImage})
        if (image) image->SetFillAmount(part);
}
