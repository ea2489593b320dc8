/*
 * Fits the usual event and room windows to the Royal Rush: the invitation, the start and info
 * windows, and those before and after its rooms. Crown looks the event up anew at each use, and
 * CanPlayOn tells from it whether another room may still begin. The buttons that lead into a room
 * ask CanPlayOn at the moment of the press and turn into leaving when it says no, since the time
 * can run out while a window is open.
 */
#include "events/fair/windows/royal_rush_dialogs.h"

#include "analytics/analytics_controller.h"
#include "analytics/builders/tournaments.h"
#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "engine/text/amount.h"
#include "engine/ui/toggle.h"
#include "events/special_events/parts/ho_event_save_part.h"
#include "events/special_events/special_events_controller.h"
#include "events/sunflower/line_event.h"
#include "hidden_object/data/level_data.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/entry/ho_enter_so.h"
#include "hidden_object/entry/ho_selector_controller.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "story/dialogues/story_windows.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

// May be null when no such event is available, so its users check it first.
static Shared<TournamentEventItem> Crown() { return HOEnterController::AvailableRoyalRush().As<TournamentEventItem>(); }
// There is time to begin another of the Crown's rooms.
static bool CanPlayOn() { return Crown() && !Crown()->IsEventEnd(); }

// ---- In the garden

void RoyalRushPreviewDialog::OnOpen(const Params& param) {
    SpecialEventDialog::OnOpen(param);
    // The character has a window of its own, so it doesn't go away with this one: Close has to
    // hide it.
    Windows()->GetWindow<CharacterSpineDialog>("CharacterSpineDialog")->ShowOrvinaHappy(true, false);
}
void RoyalRushPreviewDialog::OnPlayButtonClick() {
    Close();
    // Comes after Close, so that the preview and its character are put away before the event
    // begins.
    PlayEvent(m_SpecialEvent);
}
void RoyalRushPreviewDialog::Close() {
    SpecialEventDialog::Close();
    Windows()->GetWindow<CharacterSpineDialog>("CharacterSpineDialog")->HideCharacter();
}

// Does nothing without a part. The start window sends the player's position along, the info window
// doesn't.
static void TrackCrown(const char* name, const Ref<TournamentPart>& part, bool sendPosition) {
    if (part)
        AnalyticsController::Call(&IGeneralAnalyticsHandler::RoyalRushWindowOpen,
                                  AnalyticsUtils::GetRoyalRushWindowOpenDTO(name, *part, sendPosition));
}
void RoyalRushTournamentStartDialog::TrackSimpleWindowOpen() {
    TrackCrown("RoyalRushStartDialog", tournamentPart, true);
}
void RoyalRushTournamentInfoDialog::TrackSimpleWindowOpen() {
    TrackCrown("RoyalRushInfoDialog", tournamentPart, false);
}

void RoyalRushTournamentInfoDialog::OnPlayButtonClick() {
    TournamentInfoDialog::OnPlayButtonClick();
    const char* const slate = UIConstants::DIALOG_ROYAL_RUSH_TOURNAMENT_RATING;
    // The info can be called up from the slate by its info button, and the slate would then stay
    // open once play begins.
    if (Windows()->IsOpened(slate)) Windows()->GetWindow(slate)->Close();
}

// ---- Around its rooms

void EnterDialogRoyalRush::Describe(ClassInfo<EnterDialogRoyalRush>& c) {
    c.Base<EnterDialogDefault>();
    FIELDS(c, crownAmountText);
}

void EnterDialogRoyalRush::OnOpen(const Params& param) {
    EnterDialogDefault::OnOpen(param);
    // The event may be gone by now; the window then shows 0.
    crownAmountText->SetText(engine::AmountText(Crown() ? Crown()->Scores() : 0));
}

void EnterDialogRoyalRush::OnAcceptButtonClick() {
    // If the time ran out while the window was open, accepting works as declining, and no room is
    // entered.
    if (CanPlayOn())
        EnterDialogDefault::OnAcceptButtonClick();
    else
        OnDeclineButtonClick();
}

Shared<HOInitializationData> EnterDialogRoyalRush::SelectShownRoom() {
    // Passes the id of the current room to the provider, so the selection is made for the room
    // this window was opened for.
    return Game()->HOSelectorController()->Select(MakeShared<RoyalRushProvider>(CurrentHoEnterData()->id));
}

void EnterDialogRoyalRush::ShowInfoButton() { Windows()->GetWindow("StreakChestInfoDialog")->Open(); }

bool EndLevelDialogRoyalRush::HidePlayButton() const {
    const auto line =
        Game()->SpecialEvents()->GetSpecialItemById<LineEventItem>(GameConstants::ID_EVENT_RADIDU_NEIGHBORS);
    // There are two separate reasons to hide the button: the line event is available and already
    // at its top level, or no further room can begin. Without a line event only the second counts.
    return (line && line->IsAvailable() && line->IsMaxLevel()) || !CanPlayOn();
}

void EndLevelDialogRoyalRush::ProcessPlayButtonClick() {
    if (CanPlayOn())
        EndLevelDialog::ProcessPlayButtonClick();
    else
        ProcessHomeButtonClick();
}

void LoseLevelDialogRoyalRush::RestartButtonClick() {
    // As with the play button, a restart pressed after the end leads home.
    if (CanPlayOn())
        LoseLevelDialog::RestartButtonClick();
    else
        HomeButtonClick();
}

void OutOfTimeRoyalRushDialog::TrackSimpleWindowOpen() {
    HOEnterController& level = HOEnter();
    const HOEnterData& room = *level.CurrentHOEnterData();
    const Shared<HiddenObjectFinishData> finish = level.GetFinishData();
    auto record = AnalyticsUtils::Common<DTOOutOfTimeWindowOpen>();
    record.HOName = level.CurrentEnterSO()->Name();
    record.difficulty = level.HoInitializationData->presetDifficulty;
    // The count is sent less one: an Attempt of 3 is reported as 2.
    record.totalAttempts = level.CurrentEventHOData()->saveData->Attempt() - 1;
    record.winStreak = Save()->Progress()->trueStreak;
    // The index counts from 0, the record from 1: index 0 is sent as chest 1.
    record.chestId = level.ChestIndex() + 1;
    record.sequenceNumber = AnalyticsUtils::SequenceNumber;
    // The finish data may be missing, and a total of 0 would mean a division by zero; the field is
    // then left as it was. The share is a whole percentage, rounded down: 7 of 12 items gives 700
    // / 12 = 58.
    if (finish && finish->TotalItemsCount)
        record.closeness = finish->CollectedItemsCount * 100 / finish->TotalItemsCount;
    record.attempt = room.failAttempt;
    record.mode = engine::PrintValue(engine::TypeOf<HOModeType>(), &level.CurrentMode);
    record.range = level.GetRange();
    record.keysHO = room.keysEarnedCount;
    AnalyticsController::Call(&IHOAnalyticsHandler::RROutOfTimeWindowOpen, record);
}
