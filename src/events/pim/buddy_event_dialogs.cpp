/*
 * Gives the buddy event's windows their streak bar, their words about the room and their own ways
 * in and out. The windows around a room look up the event and read StreakValue from it; they set
 * the bar at once in OnOpen, and two of them let it slide when their state becomes Open. Accepting
 * a room goes on through the base dialog, while leaving one leads back to the buddy scene or
 * through the failed exit. The windows further down report their opening to analytics and lead
 * into the buddy scene or back to the garden.
 */
#include "events/pim/buddy_event_dialogs.h"

#include "analytics/analytics_controller.h"
#include "analytics/builders/special_events.h"
#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "data/language/language.h"
#include "data/language/tmp_localize.h"
#include "economy/flights/main_screen_effects.h"
#include "engine/animation/tween.h"
#include "engine/text/format.h"
#include "events/pim/buddy_event_item.h"
#include "events/special_events/special_events_controller.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/entry/ho_selector_controller.h"
#include "hidden_object/hud/game_hud_view.h"
#include "hidden_object/tasks/task_logic.h"
#include "ui/hud/hud_manager.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

// Looked up anew at each call. The callers use the result unchecked, so the event must be there
// while their windows are in use.
static Ref<BuddyEventItem> TheBuddyEvent() {
    return Game()->SpecialEvents()->GetSpecialItemById<BuddyEventItem>(GameConstants::ID_EVENT_BUDDY);
}

static void TrackBuddyWindow(const BaseDialog& window, const Ref<BuddyEventItem>& event) {
    AnalyticsController::Call(&IGeneralAnalyticsHandler::HillClimbWindowOpen,
                              AnalyticsUtils::GetBuddyEventWindowOpenDTO(window.nameId, event.Get()));
}

// About the room of that place in the row.
static void Say(TMPLocalize& text, const char* when, int room) {
    // The keys end in 1 to 5: room 8 still says "Pim.Enter.5", and room 0 would say "Pim.Enter.1".
    constexpr int Sentences = 5;
    text.textKey = engine::Format("Pim.{0}.{1}", when, std::clamp(room, 1, Sentences));
    // Called by hand, because the key has changed and not the language.
    text.OnLanguageSwitch();
}

// ---- The row

void BuddyStreakBar::Describe(ClassInfo<BuddyStreakBar>& c) {
    c.Base<Component>();
    FIELDS(c, slider, streakText, rewardButton, sliderMoveTime);
    METHODS(c, OnRewardButtonClick);
}

void BuddyStreakBar::Show(int streak) {
    // Keeps the bar between nothing and the goal: with a goal of 5, a streak of -1 shows as 0/5
    // and one of 7 as 5/5.
    const int goal = TheBuddyEvent()->StreakToWin(), shown = std::clamp(streak, 0, goal);
    // A slide that is still running would go on moving the slider after the value below is set.
    engine::Tween::Kill(slider.Get());
    slider->SetRange(0, float(goal));
    slider->SetValue(float(shown));
    streakText->SetText(engine::Format("{0}/{1}", shown, goal));
}

// Slides from where Show left the bar to the event's streak. The number stays at its old value
// until the slide ends.
void BuddyStreakBar::Animate() {
    const int streak = TheBuddyEvent()->StreakValue;
    // The streak is captured at the start, so the number fits the place where the slider stops,
    // even if the event's value changes on the way.
    engine::Tween::Slide(slider, float(streak), sliderMoveTime)
        .Ease(engine::Ease::InOutBack)
        .Then(this, [this, streak] {
            streakText->SetText(engine::Format("{0}/{1}", streak, TheBuddyEvent()->StreakToWin()));
        });
}

void BuddyStreakBar::OnRewardButtonClick() {
    const Ref<engine::RectTransform> place = engine::RectTransform::Of(rewardButton.Get());
    Windows()->GetWindow(UIConstants::DIALOG_DETAIL_REWARD)->Open({}, {TheBuddyEvent()->Reward()->Products(), place});
}

// ---- Into a room

void EnterDialogBuddyEvent::Describe(ClassInfo<EnterDialogBuddyEvent>& c) {
    c.Base<EnterDialogDefault>();
    FIELDS(c, streak, says);
}

void EnterDialogBuddyEvent::OnOpen(const Params& param) {
    EnterDialogDefault::OnOpen(param);
    streak->Show(TheBuddyEvent()->StreakValue);
}

void EnterDialogBuddyEvent::OnDialogStateChanged(DialogState newState) {
    EnterDialogDefault::OnDialogStateChanged(newState);
    if (newState == DialogState::Open) streak->Animate();
}

Shared<HOInitializationData> EnterDialogBuddyEvent::GetHOInitializationData(const Params&) {
    // The params play no part: the selector chooses the room through a new BuddyProvider.
    return Game()->HOSelectorController()->Select(MakeShared<BuddyProvider>());
}

void EnterDialogBuddyEvent::ShowLevel() {
    // Goes past the direct base, EnterDialogDefault, to EnterDialog; the header is then written
    // here.
    EnterDialog::ShowLevel();
    // The room to play comes after those already won: a streak of 0 gives room 1, and 3 gives room
    // 4. With a goal of 5, a streak of 5 or more gives 6 in the title, while Say stops at its
    // fifth sentence.
    const int next = std::clamp(TheBuddyEvent()->StreakValue, 0, TheBuddyEvent()->StreakToWin()) + 1;
    headerText->SetText(engine::Format(Language::Get("Pim.Enter.Title", "Events"), next));
    Say(*says, "Enter", next);
}

void EnterDialogBuddyEvent::OnAcceptButtonClick() {
    if (!IsOpened()) return;
    // The event can end while this window stands open. The tap then counts as a refusal, and the
    // base's accept isn't reached.
    if (!TheBuddyEvent()->IsAvailable()) return OnDeclineButtonClick(); // its time is over
    // Set before the base goes on, so that what is tracked from there can carry the number: after
    // 2 wins this is attempt 3.
    AnalyticsUtils::BuddyEventAttempt = TheBuddyEvent()->StreakValue + 1;
    EnterDialogDefault::OnAcceptButtonClick();
}

Shared<IFlyEffectPresenter> EnterDialogBuddyEvent::GetDecreaceEnergyEffect(int lives, int endLives) {
    return MainScreenEffects::Instance()->DecreaseEnergyPink(EnergyTarget(), lives, endLives);
}

Shared<IFlyEffectPresenter> EnterDialogBuddyEvent::GetUnlimEnergyEffect() {
    const Vector3 counter = Counters().HeartsCountTextElement()->Object().Position();
    return MainScreenEffects::Instance()->UnlimEnergyPink(counter, EnergyTarget());
}

// ---- Out of it

void BuddyEventEndLevelDialog::Describe(ClassInfo<BuddyEventEndLevelDialog>& c) {
    c.Base<EndLevelDialog>();
    FIELDS(c, streak, says);
}

void BuddyEventEndLevelDialog::OnOpen(const Params& param) {
    EndLevelDialog::OnOpen(param);
    // The win is already counted in StreakValue. After the third win in a row the bar first shows
    // 2, and Animate takes it to 3.
    streak->Show(TheBuddyEvent()->StreakValue - 1);
    Say(*says, "Won", TheBuddyEvent()->StreakValue);
}

void BuddyEventEndLevelDialog::OnDialogStateChanged(DialogState newState) {
    EndLevelDialog::OnDialogStateChanged(newState);
    // Waits until the window is open, so that the player sees the bar move.
    if (newState == DialogState::Open) streak->Animate();
}

void BuddyEventEndLevelDialog::ProcessHomeButtonClick() {
    OnDeclineButtonClick();
    StopMusic();
    // Home means the buddy scene here, not the garden.
    SceneLoader::Instance()->LoadBuddyScene();
}

void OutOfTimeDialogBuddyEvent::Describe(ClassInfo<OutOfTimeDialogBuddyEvent>& c) {
    c.Base<OutOfTimeDialog>();
    FIELDS(c, streak);
}

void OutOfTimeDialogBuddyEvent::OnOpen(const Params& param) {
    OutOfTimeDialog::OnOpen(param);
    streak->Show(TheBuddyEvent()->StreakValue);
}

// After his last day only the room that reaches the goal still counts.
bool OutOfTimeDialogBuddyEvent::IsMoreTimeOfUse() const {
    // With a goal of 5 and the event over, a streak of 4 still makes more time useful, since this
    // room would be the fifth; a streak of 3 doesn't.
    const BuddyEventItem& pim = *TheBuddyEvent();
    return pim.GoesOn() || pim.StreakValue + 1 >= pim.StreakToWin();
}

void OutOfTimeDialogBuddyEvent::ProcessExitFromHO() {
    // Fetched before the loss is processed and held in a Ref, so it is still at hand for the exit
    // below.
    const Ref<IMainHOTaskLogic> room = EventManager::GetHandler<IMainHOTaskLogic>();
    HOEnter().ProcessFailLeave();
    // Blocked before the exit begins, so that further taps don't get in between. The level's HUD
    // and this window then close at once.
    BlockInput(true);
    StopMusic();
    room->ProcessExitToMainScene();
    LevelHud().CloseImmediately();
    OnDeclineButtonClickImmediately();
}

void HOExitDialogBuddyEvent::Describe(ClassInfo<HOExitDialogBuddyEvent>& c) {
    c.Base<HOExitDialog>();
    FIELDS(c, streak);
}

void HOExitDialogBuddyEvent::OnOpen(const Params& param) {
    HOExitDialog::OnOpen(param);
    streak->Show(TheBuddyEvent()->StreakValue);
}

// With a streak of 0, leaving the room costs no wins, so there are no losses to show.
bool HOExitDialogBuddyEvent::ShowLosses() { return TheBuddyEvent()->StreakValue > 0; }

// ---- Elsewhere

void StartEventDialogBuddyEvent::OnPlayButtonClick() {
    Close();
    // The window closes in any case. If its event is of another kind, missing or over, no scene is
    // loaded.
    if (const Ref<BuddyEventItem> event = specialEvent.As<BuddyEventItem>(); event && !event->IsEventEnd())
        event->TryLoadBuddyScene();
}

void StartEventDialogBuddyEvent::TrackSimpleWindowOpen() { TrackBuddyWindow(*this, specialEvent.As<BuddyEventItem>()); }
void InfoEventDialogBuddyEvent::TrackSimpleWindowOpen() {
    TrackBuddyWindow(*this, m_SpecialEvent.As<BuddyEventItem>());
}
void EndDialogBuddyEvent::TrackSimpleWindowOpen() { TrackBuddyWindow(*this, m_SpecialEvent.As<BuddyEventItem>()); }
void BuddyEventRewardDialog::TrackSimpleWindowOpen() { TrackBuddyWindow(*this, TheBuddyEvent()); }

void EndDialogBuddyEvent::Describe(ClassInfo<EndDialogBuddyEvent>& c) {
    c.Base<SpecialEventDialog>();
    METHODS(c, TryReturnToGarden);
}

void EndDialogBuddyEvent::TryReturnToGarden() {
    // In the garden already, there is nowhere to return to, and the scene isn't loaded again.
    if (SceneLoader::Instance()->CurrentSceneName() != GameConstants::GARDEN_SCENE)
        Windows()->HUDManager->ReturnToGardenScene();
}

void EndDialogBuddyEvent::TryCloseWindowByEscapeButton() {
    // Checked here as well as left to the base: otherwise a blocked escape could still send the
    // player to the garden through the last call.
    if (blockWindowEscape) return;
    SpecialEventDialog::TryCloseWindowByEscapeButton();
    TryReturnToGarden();
}
