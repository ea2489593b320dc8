#pragma once
#include "economy/views/product_view.h"
#include "economy/windows/reward_dialog.h"
#include "events/boards/board_events.h"
#include "events/fair/windows/booth_dialogs.h"
#include "ui/widgets/counter_effect.h"

// The small windows of the boards: who invites, what lay on a field, how it ends.

// ---- Invitations and rules

class DiceTournamentStartDialog : public TournamentStartDialog {
public:
    static void Describe(ClassInfo<DiceTournamentStartDialog>& c);
    void OnOpen(const Params& param) override;

protected:
    void OpenNextDialog() override;

private:
    Ref<engine::Text> playText;
};

// Opened with the event, and whether another window's icon asked for it: then it only tells.
class VorudUruzadeStartDialog : public SpecialEventDialog {
public:
    static void Describe(ClassInfo<VorudUruzadeStartDialog>& c);
    void OnOpen(const Params& param) override;
    void OnPlayButtonClick() override;
    void OnInfoButtonClick();
    int GetSecondsLeft() const override;
    void TrackSimpleWindowOpen() override;

private:
    Ref<engine::Text> playText;
    bool openedFromDialogIcon = false;
};

class VorudUruzadeInfoDialog : public SpecialEventDialog {
public:
    void TrackSimpleWindowOpen() override;
};
class VorudUruzadeEndEventDialog : public SpecialEventDialog {};

// A race has ended. Opened with the reward event and the part that is over.
class DiceTournamentEndDescriptionDialog : public SpecialEventDialog {
public:
    void ForceSetData(PopupCallback onClose, Params param) override;
    void TrackSimpleWindowOpen() override;

private:
    Ref<TournamentPart> tournamentPart;
};

// ---- What a throw has brought

// Any product as it lies on a field: small alpacas and looks for the garden have pictures of their own.
class BoardPrizeView : public UIBaseProduct {
public:
    void SetOrigin(const Products::Product& product) override;
};

// The field comes up close with the things on it. They fly to the board's own counters.
class DiceBoardRewardDialog : public RewardDialog {
public:
    static void Describe(ClassInfo<DiceBoardRewardDialog>& c);
    void OnOpen(const Params& param) override;
    void TrackSimpleWindowOpen() override;

protected:
    bool RaisesCounters() const override { return false; }
    Ref<SceneObject> burst; // paper, for what is rare
    Ref<TournamentPart> tournamentPart;
};
class DiceAlpacasLineRewardDialog : public DiceBoardRewardDialog {};
class VorudUruzadeBoardRewardDialog : public DiceBoardRewardDialog {
public:
    void TrackSimpleWindowOpen() override;
};

// ---- What is left over

// It is weighed against coins, which have been paid already. A tap starts it.
class LeftoversDialog : public SpecialEventDialog {
public:
    static void Describe(ClassInfo<LeftoversDialog>& c);
    void TapCollect();
    void Close() override;
    void TryCloseWindowByEscapeButton() override { Close(); }
    void OnDisabled() override;

protected:
    void Show(int tickets, int coins);

private:
    void AllowClosing();
    Ref<engine::Text> ticketsCountText, coinsCountText;
    Ref<SceneObject> TapZoneCollect, particleFlyTickets, particleCoin;
    Ref<engine::ClipPlayer> scales;
    float counterTextSpeed = 1.2f, counterTextDelay = 0.3f;
    Shared<CounterEffect> ticketCounterEffect, coinCounterEffect;
    bool canCloseDialog = true, countStarted = false;
};

// Opened with nothing and the race's part; it pays as it opens.
class DiceRecalculateTicketsDialog : public LeftoversDialog {
public:
    void OnOpen(const Params& param) override;
    void TrackSimpleWindowOpen() override;

private:
    Ref<TournamentPart> tournamentPart;
};

// Opened with the event, what was left, and the coins.
class VorudUruzadeRecalculateTicketsDialog : public LeftoversDialog {
public:
    void OnOpen(const Params& param) override;
    void TrackSimpleWindowOpen() override;
};
