/*
 * Derives the Royal Rush windows from the general event, entry and result dialogs and overrides
 * only where the event differs. Those that can begin a room replace the button handlers, so that
 * the end of the event is noticed at the press. The rest change the tracking or what follows a
 * button.
 */
#pragma once
#include "events/fair/windows/booth_dialogs.h"
#include "hidden_object/entry/window/enter_dialog_default.h"
#include "hidden_object/results/end_level_dialog.h"
#include "hidden_object/results/lose_level_dialog.h"
#include "hidden_object/results/out_of_time_dialog.h"

// The windows around the cardboard crown. Those of its rooms take the place of the usual ones while they are played
// (ReskinEventPart). Orvina stands beside those that invite.

class RoyalRushPreviewDialog : public SpecialEventDialog {
public:
    void OnOpen(const Params& param) override;
    void OnPlayButtonClick() override;
    void Close() override;
};

class RoyalRushTournamentStartDialog : public TournamentStartDialog {
public:
    void TrackSimpleWindowOpen() override;

protected:
    // Goes straight into play; no further window comes between.
    void OpenNextDialog() override { PlayEvent(tournamentEventItem); }
};

class RoyalRushTournamentInfoDialog : public TournamentInfoDialog {
public:
    void OnPlayButtonClick() override;
    void TrackSimpleWindowOpen() override;
};

class EnterDialogRoyalRush : public EnterDialogDefault {
public:
    static void Describe(ClassInfo<EnterDialogRoyalRush>& c);
    void ShowInfoButton() override;
    void OnOpen(const Params& param) override;
    void OnAcceptButtonClick() override;

protected:
    Shared<HOInitializationData> SelectShownRoom() override;
    void UpdateStarsView() override {} // its rooms give none
    bool HidesFinished() const override { return false; }
    bool IsNewRoom() const override { return false; }

private:
    // Written in OnOpen from the event's score at that moment.
    Ref<engine::Text> crownAmountText;
};

class EndLevelDialogRoyalRush : public EndLevelDialog {
protected:
    // Decides only whether the button is seen. The handler below asks again, because the event can
    // end between the two.
    bool HidePlayButton() const override;
    void ProcessPlayButtonClick() override;
    void TrackTutorialSteps() override {}
};

class OutOfTimeRoyalRushDialog : public OutOfTimeDialog {
public:
    void TrackSimpleWindowOpen() override;
};

class LoseLevelDialogRoyalRush : public LoseLevelDialog {
public:
    // Restarts only while the event lasts, otherwise goes home.
    void RestartButtonClick() override;
};
