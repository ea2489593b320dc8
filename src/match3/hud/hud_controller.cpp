/*
 * Runs the window around the board: it slides the panels in and out, fits stall and board to the
 * screen, and shows counters, moves, tasks, energy and Maud's mood. OpenWindow hides the panels
 * and fills the counters; ShowHUD brings the panels in once the task panel closes. `moves` is
 * shared by the move counter and Maud's face, and lockUpdateProgress holds back the counters that
 * go through ShowCount. The routines for the energy and the face stop their predecessor, so one of
 * each runs at a time.
 */
#include "match3/hud/hud_controller.h"

#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "economy/currency/cross_currency_manager.h"
#include "economy/lives/lives_controller.h"
#include "economy/streams/reward_anim_controller.h"
#include "engine/animation/particles.h"
#include "engine/draw/renderer.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "engine/ui/upright.h"
#include "match3/board/field_assistant.h"
#include "match3/hud/booster_buttons.h"
#include "match3/hud/cheats_logic.h"
#include "match3/hud/energy_bar.h"
#include "match3/hud/progress_panel.h"
#include "match3/hud/settings_panel.h"
#include "match3/input/control_assistant.h"
#include "match3/looks/field_camera.h"
#include "match3/managers/type_manager.h"
#include "match3/sound/audio_assistant.h"
#include "match3/windows/mechanics_overview.h"
#include "story/dialogues/half_figure.h"
#include "tutorial/steps/step_tutorials.h"
#include "ui/hud/counters.h"
#include "ui/hud/hud_manager.h"
#include "ui/hud/hud_window.h"
#include "ui/popups/tooltips.h"
#include "ui/ui_constants.h"
#include "ui/widgets/ui_updater.h"

using engine::Tween;

static constexpr char HudId[] = "HUDController";

Ref<HUDController> Hud() { return Windows()->GetWindow<HUDController>(HudId); }

Ref<HUDController> HUDController::Current() {
    // Asks whether the main controller and the window exist before fetching it, for callers that
    // may run while there is no HUD; they get null then.
    return UIMainController::HasInstance() && Windows()->HasWindow(HudId) ? Hud() : nullptr;
}

void HUDController::Describe(ClassInfo<HUDController>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, ProgressPanelTrans, EnergyPanelTrans, SettingsPanelTrans, UserPanelTrans, BoosterPanelTrans);
    FIELDS(c, stall, boardPlace, maud, ProgressPanel, EnergyBarSlider, settingsPanel, PauseButton, QuitButton,
           fueAnimInfoButton, FueAnimationHelper, HammerBoosterButton, SwapBoosterButton);
    FIELDS(c, userPanel, heartsCountTextElement, heartsTimerTextElement, infinityHeartImg, timerUpdater,
           coinsCountTextElement, keysCounterTextElement, starsCounterTextElement, currencyCounterTextElement,
           CCUpdater, CoinsDestPoint, KeysDestPoint, CurrencyDestPoint, boostersDestPoint, livesDestPoint);
    FIELDS(c, ShufflePopup, ExplosionChainPopup, BlackCarpet, BackGround, winText, winTextParticle, animDuration,
           heightUpright);
    METHODS(c, ButInfoPress, OnVaseClick, OnSettingsPressed);
}

// ---- Coming and going

void HUDController::OpenWindow() {
    OpenImmediately();
    // From here on the panel belongs to the windows' root and no longer goes with this window,
    // which is why Close destroys it separately.
    userPanel->SetParent(&Windows()->Object(), engine::Keep::Local);
    BackGround->SetActive(false);
    for (const auto& panel :
         {ProgressPanelTrans, EnergyPanelTrans, SettingsPanelTrans, UserPanelTrans, BoosterPanelTrans})
        if (panel) panel->HideElement(UIAnimationMode::Immediate);
    // Run by hand so that the layout and the user panel are right already on opening.
    OnFrame();
    UpdateHeartsCount();
    UpdateCoinsCountFromEvent();
    UpdateKeysCount();
    UpdateStarsCount();
    UpdateCurrency();
}

void HUDController::Close() {
    CloseImmediately();
    userPanel->Destroy();
    Windows()->RemoveWindow(this);
}

void HUDController::ResetToInitialState() {
    // First, or a fill still running would raise the energy again after it is set to 0.
    StopRoutines();
    EnergyBarSlider->Value = 0;
    EnergyBarSlider->IsX3ScoreActive = false;
    EnergyBarSlider->PlayRefreshAnim();
    ProgressPanel->SetMovesCount(0, false);
    moves = INT_MAX; // so that the first count isn't shown as a gain
    ProgressPanel->ClearSlots();
    UserPanelTrans->HideElement(UIAnimationMode::Immediate);
    Cheer("smile", 0);
}

// Who sells something raises the garden's counters, which stand in the same places.
void HUDController::GiveWayToTheGardens() {
    const Ref<HUDWindow> garden = Windows()->HUDManager->HUDItem().As<HUDWindow>();
    const bool isSeen = !garden || garden->CurrentSortingLayer() != HUDSortingLayer::Override;
    // Goes on only when the visibility changes, so the hearts aren't refreshed each frame.
    if (isSeen == userPanel->IsActiveSelf()) return;
    userPanel->SetActive(isSeen);
    if (isSeen) UpdateHeartsCount();
}

void HUDController::OnFrame() {
    GiveWayToTheGardens();
    const Vector2 size = engine::RectTransform::Of(&Object())->Size();
    const bool upright = engine::Upright::IsScreenUpright();
    // A squarer screen has height to spare, so the stall makes room for a larger board.
    const float scale = !upright && size.x < size.y * 1.5f ? 0.75f : 1;
    // The panel's own scale remembers the last choice, so Arrange runs only after a change. A size
    // of 1000 by 800 gives 0.75, as 1000 is under 1200; 1600 by 800 gives 1.
    if (upright == isUpright && scale == ProgressPanel->Object().LocalScale().x) return;
    // Before Arrange, which reads this scale for the board's left margin.
    ProgressPanel->Object().SetLocalScale({scale, scale, 1});
    Arrange(upright);
}

// On an upright screen the stall keeps to the top, and the board has all the width below it.
void HUDController::Arrange(bool upright) {
    isUpright = upright;
    // Upright, both anchors lie on the top edge and the lower offset makes a strip of
    // heightUpright; otherwise the stall spans the full height.
    stall->SetAnchors({0, upright ? 1.f : 0.f}, {1, 1});
    stall->SetOffsetMin({0, upright ? -heightUpright : 0});
    stall->SetOffsetMax({});
    const float left = 22 + 424 * ProgressPanel->Object().LocalScale().x;
    if (upright)
        boardPlace->Stretch(20, 40, 20, heightUpright);
    else
        boardPlace->Stretch(left, 12, 144, 12);
}

void HUDController::ReceiveUIEvents(const UIEventsArgs& args) {
    if (args.eventType == UIEventType::HeartsUpdated) UpdateHeartsCount();
    if (args.eventType == UIEventType::KeysUpdated) UpdateKeysCount();
    if (args.eventType == UIEventType::StarsUpdated) UpdateStarsCount();
    if (args.eventType != UIEventType::CoinsUpdated) return;
    // The new amount travels in the event; a coins event without one changes nothing.
    if (const auto* changed = dynamic_cast<const UIEventsValueChangedArgs*>(&args)) UpdateCoinsCount(changed->NewValue);
}

void HUDController::TryCloseWindowByEscapeButton() {
    // Escape counts as the close button only while the progress panel is shown, no FUE is active
    // and the input isn't locked.
    if (ProgressPanelTrans->IsElementShown() && !Match3Engine::FUEController::IsFueActive() &&
        !Match3Engine::Control()->IsInputLocked())
        settingsPanel->OnButtonCloseMatch3Click();
}

// ---- Panels

static void SlidePanel(const Ref<UITweenMoveAnimation>& panel, bool in) {
    if (panel) {
        if (in)
            panel->ShowElement(UIAnimationMode::Default);
        else
            panel->HideElement(UIAnimationMode::Default);
    }
}

void HUDController::ShowHUD() {
    // The user panel isn't among them: ShowOnlyInventory brings it in when needed. The energy goes
    // through ShowEnergyBar, which slides its panel out instead when hiddenEnergyBar is set.
    for (const auto& panel : {ProgressPanelTrans, SettingsPanelTrans, BoosterPanelTrans}) SlidePanel(panel, true);
    ShowEnergyBar();
}

void HUDController::HideHUD() {
    for (const auto& panel : {ProgressPanelTrans, SettingsPanelTrans, BoosterPanelTrans, EnergyPanelTrans})
        SlidePanel(panel, false);
    PauseButton->SetOn(false);
}

void HUDController::ShowEnergyBar() { SlidePanel(EnergyPanelTrans, !hiddenEnergyBar); }
void HUDController::HideEnergyBar() { SlidePanel(EnergyPanelTrans, false); }
void HUDController::ShowBoosterPanel() { SlidePanel(BoosterPanelTrans, true); }
void HUDController::ShowOnlyInventory() {
    SlidePanel(UserPanelTrans, true);
    UpdateHeartsCount(); // the energy's timer stands still while this panel is away
}
void HUDController::HideOnlyInventory() { SlidePanel(UserPanelTrans, false); }

void HUDController::HideBoosterPanel(bool dontRefresh) {
    SlidePanel(BoosterPanelTrans, false);
    if (!dontRefresh) OnSettingsPressed(false);
}

void HUDController::ShowInventory() {
    ShowOnlyInventory();
    SlidePanel(SettingsPanelTrans, false);
}

void HUDController::HideInventory() {
    HideOnlyInventory();
    SlidePanel(SettingsPanelTrans, true);
}

// ---- Buttons

void HUDController::SetBoostersWork(bool work) {
    for (const Ref<BoosterButton>& booster : {HammerBoosterButton, SwapBoosterButton})
        if (booster) booster->Button()->SetInteractable(work);
}

void HUDController::SetPauseWorks(bool works) {
    // Off first, so that a pause isn't left on behind a button that no longer answers.
    if (!works) PauseButton->SetOn(false);
    PauseButton->SetInteractable(works);
    QuitButton->SetInteractable(works);
    EnableInfoFueAnimButton(works);
}

void HUDController::EnableInfoFueAnimButton(bool status) {
    // Without mechanics to show the button goes away. With some, disabling it only stops its
    // clicks and leaves its visibility alone; enabling it also shows it.
    const bool hasNews = FueAnimationHelper->GetLevelMechanicsCountToShow() > 0;
    if (status || !hasNews) fueAnimInfoButton->Object().SetActive(hasNews);
    fueAnimInfoButton->SetInteractable(status);
}

void HUDController::ButInfoPress() { Windows()->GetWindow("Match3FUEAnimationDialog")->Open(); }

void HUDController::OnVaseClick() { TextTooltipDialog::Explain(EnergyBarSlider->Object(), "M3.Energy", "FUE"); }

void HUDController::OnSettingsPressed(bool status) {
    // The flag and the pause button follow `status`, while the booster panel does the opposite:
    // true slides it out.
    isBoosterButtonsShown = status;
    SlidePanel(BoosterPanelTrans, !status);
    PauseButton->SetOnQuietly(status);
    if (CheatsLogic::HasInstance()) CheatsLogic::Instance()->OnSettingsPressed(status);
}

// ---- The counters

void HUDController::UpdateHeartsCount() {
    const LivesController& lives = *LivesController::Instance();
    const bool isEndless = lives.IsInfiniteLivesActive<StandardLives>();
    if (!isEndless)
        heartsCountTextElement->SetText(
            engine::Format("{0}/{1}", lives.GetLivesAmount<StandardLives>(), lives.GetLivesLimit()));
    heartsTimerTextElement->Object().Parent()->SetActive(!isEndless);
    if (infinityHeartImg) infinityHeartImg->SetActive(isEndless);
    // A timer still running would write over the word for full hearts.
    if (!isEndless && lives.IsHeartsLimitReached()) {
        timerUpdater->StopUpdater();
        return heartsTimerTextElement->SetText(Language::Get("HUD.HeartsFull", "Common"));
    }
    // Keeps the mode of this call, so after a change between limited and endless lives
    // UpdateHeartsCount has to run again. The time left is asked anew at each tick.
    const auto showTime = [this, isEndless] {
        const LivesController& lives = *LivesController::Instance();
        const int left = isEndless ? lives.GetInfinityLivesTimeLeft<StandardLives>() : lives.GetHeartRecoveryTimeLeft();
        // Hours show from 3600 seconds on: 125 gives 02:05, 3725 gives 1:02:05.
        const char* format = left < 3600 ? "{1:00}:{2:00}" : "{0:0}:{1:00}:{2:00}";
        const Ref<engine::Text>& place = isEndless ? heartsCountTextElement : heartsTimerTextElement;
        place->SetText(engine::Format(format, left / 3600, left / 60 % 60, left % 60));
    };
    timerUpdater->StartUpdater({this, showTime}, 1, true);
}

void HUDController::ShowCount(const Ref<engine::Text>& counter, int count) const {
    if (counter && !lockUpdateProgress) counter->SetText(engine::AmountText(count));
}

void HUDController::UpdateCoinsCount(int newCoinsValue) { ShowCount(coinsCountTextElement, newCoinsValue); }
void HUDController::UpdateKeysCount() { ShowCount(keysCounterTextElement, Game()->GetKeys()); }
void HUDController::UpdateStarsCount() { ShowCount(starsCounterTextElement, Game()->GetStars()); }

void HUDController::UpdateCoinsCountFromEvent() {
    // Writes past lockUpdateProgress and asks for the balance itself, unlike UpdateCoinsCount,
    // which shows the number it is given.
    coinsCountTextElement->SetText(engine::AmountText(Game()->CurrencyGetter()->GetCurrency(CrossCurrency::Coins)));
}

void HUDController::UpdateCurrency() {
    if (!CCUpdater || lockUpdateProgress) return;
    const bool isInUse = Game()->CurrencyGetter()->IsAvaliable(CCUpdater->Currency);
    CCUpdater->Object().SetActive(isInUse);
    if (isInUse) ShowCount(currencyCounterTextElement, Game()->CurrencyGetter()->GetCurrency(CCUpdater->Currency));
}

Ref<engine::RectTransform> HUDController::GetEndRectForAnim(RewardType rewardType) const {
    if (rewardType == RewardType::Coins) return CoinsDestPoint;
    if (rewardType == RewardType::Keys) return KeysDestPoint;
    if (rewardType == RewardType::LivesRefill || rewardType == RewardType::OneLiveRefill) return livesDestPoint;
    // Rests on the order of RewardType: what comes up to BoosterMagnet and wasn't caught above
    // counts as a booster, so a type inserted before it would fly there too.
    return rewardType <= RewardType::BoosterMagnet ? boostersDestPoint : nullptr;
}

void HUDController::FlyToCounter(const SpaunSettings& what, const Ref<engine::RectTransform>& counter, float delay,
                                 void (HUDController::*update)()) {
    if (!counter) return (this->*update)();
    // Both positions are taken now and the flight is copied into the delayed call, so later moves
    // of the target or the counter don't change them.
    UIFlyingAnimParams flight{.startPoint = what.TargetToFly->Position(),
                              .endPoint = counter->WorldRect().Center(),
                              .endWorldRect = counter->WorldRect(),
                              .flyingAnimType = FlyingElementAnimType::BezierCurve,
                              .rewardType = RewardType::Keys,
                              .spawnMould = what.CurrentGO,
                              .flyingSettings =
                                  RewardAnimController::Instance()->GetFlyingSettingById("M3CompleteLevelKeys"),
                              .bumps = &counter->Object()};
    flight.onFlyingFinished = {this, [this, update] {
                                   ShotSound("GetCoin");
                                   ShotSound("GetCoin2");
                                   (this->*update)();
                               }};
    CallLater(delay, [flight] { RewardAnimController::Instance()->PlayRewardAnimation(flight); });
}

// ---- The order

void HUDController::SetLevelNum(int levelNum) { ProgressPanel->SetLevelNum(levelNum); }

void HUDController::SetMovesCount(int count) {
    // This and the next line compare with the former count, so `moves` is stored last. A rise from
    // 3 to 8 is passed on as a gain.
    ProgressPanel->SetMovesCount(count, moves < count);
    // The face changes only when 3 is crossed: 4 to 3 brings worry, 3 to 2 nothing, 3 to 8 a
    // smile.
    if ((count <= 3) != (moves <= 3)) Cheer(count <= 3 ? "worry" : "smile", 0);
    moves = count;
}

void HUDController::AddSlotToCollectPanel(int chipId, int needChips) {
    ProgressPanel->AddSlot(chipId)->SetData(0, needChips);
}

void HUDController::AddSlotToCollectPanel(int chipId) { ProgressPanel->AddSlot(chipId)->SetData(0); }
Ref<UICollectTaskInfo> HUDController::GetCollectPanelSlot(int id) const { return ProgressPanel->GetSlot(id); }
void HUDController::ResetProgress() { ProgressPanel->ClearSlots(); }

Vector3 HUDController::GetCollectPanelSlotPos(int id) const {
    if (const auto slot = GetCollectPanelSlot(id)) return slot->GetPos();
    Log::Error("Incorrect fue data, can't find slot!");
    return {};
}

void HUDController::SetCollectPanelSlotData(int id, int count, int need, bool noPartEffect) {
    const Ref<UICollectTaskInfo> slot = GetCollectPanelSlot(id);
    if (!slot) return;
    // Read before SetData changes the slot, so that joy comes when the need is first met: 9 to 10
    // of 10 cheers, 10 to 11 doesn't.
    const bool wasMet = slot->Count >= slot->Need;
    slot->SetData(count, need);
    if (!noPartEffect) slot->PlayPartEffect();
    if (count >= need && !wasMet) Cheer("joy", 1.5f);
}

void HUDController::SetCollectPanelSlotData(int id, int count) {
    if (const auto slot = GetCollectPanelSlot(id)) slot->SetData(count);
}

void HUDController::SetScore(float factor) {
    // Two fills at once would both write the same Value.
    energyFill.Stop();
    energyFill = StartRoutine(FillEnergy(factor));
}

// Covers a share of the remaining gap per frame: at 0.02 seconds a frame, 0 moves to 0.1, then
// 0.18 on the way to 0.5. The min keeps a slow frame from overshooting. A factor below the present
// level skips the loop and is set at once.
Routine HUDController::FillEnergy(float factor) {
    for (float& value = EnergyBarSlider->Value; value < factor - 0.002f; co_await NextFrame())
        value = engine::Lerp(value, factor, std::min(1.f, 10 * float(Clock::Delta())));
    EnergyBarSlider->Value = factor;
}

// Maud's face, for so long or from now on.
void HUDController::Cheer(std::string_view mood, float seconds) {
    // An earlier CalmDown would end this mood too soon. With 0 seconds no new one starts, and the
    // face stays until the next call.
    cheering.Stop();
    maud->SetLook("Maud " + std::string(mood));
    if (seconds > 0) cheering = StartRoutine(CalmDown(seconds));
}

Routine HUDController::CalmDown(float seconds) {
    maud->Bounce();
    co_await Seconds(seconds);
    // Reads `moves` after the wait, so a count that changed meanwhile is taken in.
    maud->SetLook(moves <= 3 ? "Maud worry" : "Maud smile");
}

// ---- What comes for a moment

Ref<SceneObject> HUDController::ContainerForPopups() const { return &boardPlace->Object(); }

void HUDController::ShowTaskPanel(const OrderedMap<int, int>& data) {
    Windows()->GetWindow("TaskPanelDialog")->Open({}, {data});
    // OnTaskPanelClosed undoes this under the same test, so the two have to change together.
    if (!Match3Engine::FUEController::IsFueActive()) Match3Engine::Control()->LockInput();
}

void HUDController::OnTaskPanelClosed() {
    ShowHUD();
    Match3Engine::FieldCamera::Instance()->ShowField();
    // The input comes back half a second after the field is asked to show itself, so earlier
    // touches don't reach the board.
    CallLater(0.5, [] {
        if (!Match3Engine::FUEController::IsFueActive()) Match3Engine::Control()->UnlockInput();
    });
}

void HUDController::ShowShufflePopup() {
    // A hide still running would otherwise switch the popup off after it was shown.
    Tween::Kill(ShufflePopup);
    ShufflePopup->SetActive(true);
    Tween::RotateLocal(ShufflePopup, {}, 0.6f).From(Vector3(0, 0, 224));
    Tween::Scale(ShufflePopup, 1, 0.6f).From(Vector3(0.01f, 0.01f, 1)).Ease(engine::Ease::OutBack);
}

void HUDController::HideShufflePopup() {
    Tween::Kill(ShufflePopup);
    Tween::RotateLocal(ShufflePopup, {0, 0, 224}, 0.6f);
    Tween::Scale(ShufflePopup, 0.01f, 0.6f).Then(this, [this] { ShufflePopup->SetActive(false); });
}

void HUDController::ShowExplosionChainPopup(int length) {
    // The copy destroys itself at its end and the mould stays. `length` has to be set before
    // ShowElement, which picks word and scale by it.
    const Ref<UIExplosionChainPopupTween> popup = Clone(*ExplosionChainPopup, ExplosionChainPopup->Object().Parent());
    popup->length = length;
    popup->ShowElement(UIAnimationMode::Default);
    Cheer("surprise", 1);
}

// Ends when the text has faded out, after twice animDuration plus showTime: 0.5 and 2 take 3
// seconds. It doesn't enable the buttons again, and the laugh stays on.
Routine HUDController::ShowWinText(float showTime) {
    DisableButtons();
    Cheer("laugh", 0);
    ShotSound("LevelComplete", 0.2f);
    winText->Object().SetActive(true);
    if (winTextParticle) winTextParticle->Play();
    const Tween fades = Tween::Sequence()
                            .Append(Tween::Fade(winText, 1, animDuration).From(0.f))
                            .Wait(showTime)
                            .Append(Tween::Fade(winText, 0, animDuration));
    const auto isOver = [fades] { return fades.HasEnded(); };
    co_await Until(isOver);
    winText->Object().SetActive(false);
}

void HUDController::Blur(bool blurred) {
    // Without the carpet the water isn't tinted either.
    if (!BlackCarpet) return Log::Error("BlackCarpet in HUDController is absent!");
    BlackCarpet->SetActive(blurred);
    // Water sprites are darkened by their own colour and go back to the default one, not to a
    // colour they had before.
    for (const auto& piece : Match3Engine::Board()->GetItems<Match3Engine::Piece>())
        if (piece->Is(Match3Engine::Constants::WATER))
            for (const auto& sprite : piece->Object().GetAllInChildren<engine::SpriteRenderer>())
                sprite->SetColor(blurred ? Color{0.3f, 0.3f, 0.3f, 1} : Color());
}
