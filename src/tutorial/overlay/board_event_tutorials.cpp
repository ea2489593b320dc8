/*
 * Leads the player through one roll of a board game, stage by stage. The shared template turns
 * stage numbers into actions, while the games supply the event's id, the place of the cost and the
 * logic that steers the roll; those with dice go on to further stages afterwards. The Currency
 * stage sets `event` and `dialog`, on which the later ones rely, so it can't be skipped.
 */
#include "events/boards/board_events.h"
#include "events/pond/dice_dialog.h"
#include "events/roofs/roofs_dialog.h"
#include "events/special_events/hud/special_event_icons.h"
#include "tutorial/overlay/fue_object.h"
#include "tutorial/overlay/overlay_classes.h"
#include "ui/hud/hud_manager.h"
#include "ui/windows/ui_main_controller.h"

namespace {

// What the tutorials of the games on boards do alike: the event's icon, what a roll costs, the button, and a roll that
// is sure to bring something. They end when the event has.
template <class Item, class Window> class BoardEventTutorial : public UIRichFUEObject {
protected:
    enum Stage { Icon, Currency, RollButton, Rolling };

    int TellingStage() const override { return Currency; }
    virtual std::string TargerEventId() const = 0;
    virtual void ShowCurrency() = 0;
    virtual Shared<RollSystem::IMoveLogic> GetFUEMoveLogic() const { return MakeShared<RollSystem::FUEMoveLogic>(); }

    void OnSwitchStage(int index) override {
        if (index == Icon) {
            // The icon is looked up inside the lambda, so each call asks the HUD afresh and gets
            // an empty area while there is none. The id is copied in, as the lambda doesn't hold
            // the tutorial.
            Follow([id = TargerEventId()] {
                const auto icon = Windows()->HUDManager->GetSpecialEventIcon(id);
                return icon ? FueTargets::AreaOf(&icon->Object()) : FueTargets::Area();
            });
        } else if (index == Currency) {
            OpenDiceDialog();
        } else if (index == RollButton) {
            Follow(dialog->fueRollButton);
        } else if (index == Rolling) {
            Roll();
        }
    }

    // Until the Currency stage there is no dialog, and so nothing that plays.
    bool IsPlaying() const override { return dialog && dialog->IsWalking(); }

    Ref<Window> dialog;

private:
    void OpenDiceDialog() {
        event = Game()->SpecialEvents()->template GetSpecialItemById<Item>(TargerEventId());
        // The event can be over by now. Leaving here also keeps ShowCurrency from running without
        // a dialog.
        if (!event) return fueWindow->Close();
        dialog = Windows()->template GetWindow<Window>(event->popupName);
        dialog->Open({}, {event});
        ShowCurrency();
    }

    // Only this one is steered.
    void Roll() {
        const Ref<BoardEventPart> part = event->template GetPart<BoardEventPart>();
        // The logic has to be in place before the click and is replaced right after it. This
        // relies on the click picking it up before it returns.
        part->RollController()->SetMoveLogic(GetFUEMoveLogic());
        dialog->CurrencyButton->Click();
        part->SetMoveLogic();
    }

    Shared<Item> event;
};

// A last word when the roll is over.
class UIFUEDice : public BoardEventTutorial<TournamentEventItemDice, DiceDialog> {
protected:
    // The race that runs: in winter it is the one on the ice.
    std::string TargerEventId() const override {
        const auto race = LoadedEvent<TournamentEventItemDice>();
        // Without a loaded race the plain dice id serves, so there is an id in any case.
        return race ? race->id : std::string(GameConstants::ID_EVENT_DICE);
    }
    void ShowCurrency() override {
        dialog->ClearOldRank();
        Follow(dialog->fueTickets);
    }
    void OnSwitchStage(int index) override {
        // Listening starts before the base class rolls, or a roll that ends at once would be
        // missed.
        if (index == Rolling) dialog->OnFinishRollEvent.Add(this, &UIFUEDice::OnFinishRollHandler);
        BoardEventTutorial::OnSwitchStage(index);
    }
    // Rolling is 3, so the last word is stage 4.
    virtual int StageAfterRoll() const { return Rolling + 1; }

private:
    void OnFinishRollHandler() {
        // Later rolls in the same window must not move the tutorial on again.
        dialog->OnFinishRollEvent.RemoveAll(this);
        SwitchStage(StageAfterRoll());
    }
};

class UIFUEDiceChristmas : public UIFUEDice {
    std::string TargerEventId() const override { return std::string(GameConstants::ID_EVENT_DICE_CHRISTMAS); }
};

// The roll waits while its points are explained, and then leads on to the toys.
class UIFUEDiceAlpacas : public UIFUEDice {
    // Points is 4, RollEnds 5, ToyShop 6 and Toys 7. The end of the roll leads to 6, not to the
    // usual 4, which explains the points here.
    enum Later { Points = Rolling + 1, RollEnds, ToyShop, Toys };

    std::string TargerEventId() const override { return std::string(GameConstants::ID_EVENT_DICE_ALPACAS); }
    Shared<RollSystem::IMoveLogic> GetFUEMoveLogic() const override {
        return MakeShared<RollSystem::FUEMoveLogicAlpaca>();
    }
    int StageAfterRoll() const override { return ToyShop; }

    void OnSwitchStage(int index) override {
        // The hold is set up one stage early, so that it is there when the base class rolls.
        if (index == RollButton) HoldTheRoll();
        // Once released, the roll can finish, and its end leads on to ToyShop.
        if (index == RollEnds) rollWaits.Release();
        // The cast relies on this event's window being a DiceDialogAlpacas.
        if (index == ToyShop) Follow(dialog.As<DiceDialogAlpacas>()->AlpacaToyShopButton);
        if (index == Toys) dialog.As<DiceDialogAlpacas>()->OpenToysDialog();
        UIFUEDice::OnSwitchStage(index);
    }

    void HoldTheRoll() {
        dialog->ClearOldRank();
        rollWaits = dialog->OnPostRoutineCompleted.Take();
        // If the tutorial closes halfway, the roll must not stay held.
        WhenClosed([this] { rollWaits.Release(); });
        dialog->OnPostPointsFinish.Add(this, [this](int) {
            // Points that are told at another stage are ignored, or they would throw the tutorial
            // back to an earlier one.
            if (GetCurrentStageIndex() == Rolling) SwitchStage(Points);
        });
    }

    Hold rollWaits;
};

// The candy board.
class UIFUEVorudUruzade : public BoardEventTutorial<VorudUruzadeEventItem, VorudUruzadeDialog> {
public:
    static void Describe(ClassInfo<UIFUEVorudUruzade>& c) {
        // The template in between describes no fields, so this goes straight to UIRichFUEObject.
        c.Base<UIRichFUEObject>();
        FIELDS(c, eventId);
    }

private:
    std::string TargerEventId() const override { return eventId; }
    void ShowCurrency() override {
        dialog->IsFueActive = true;
        // The lambda keeps its own reference to the board and takes the flag down when the
        // tutorial closes.
        WhenClosed([board = dialog] { board->IsFueActive = false; });
        Follow(dialog->fueFirefly);
    }

    // A default, which a layout can replace since the field is described.
    std::string eventId{GameConstants::ID_EVENT_CANDY_KINGDOM};
};

// Words only.
class UIFUEDiceCoinsRoll : public UIRichFUEObject {};

} // namespace

// The classes live in an unnamed namespace, so they can only be registered from within this file,
// under the names given here.
void AddBoardEventTutorials() {
    Classes::Add<UIFUEDice>("UIFUEDice");
    Classes::Add<UIFUEDiceChristmas>("UIFUEDiceChristmas");
    Classes::Add<UIFUEDiceAlpacas>("UIFUEDiceAlpacas");
    Classes::Add<UIFUEDiceCoinsRoll>("UIFUEDiceCoinsRoll");
    Classes::Add<UIFUEVorudUruzade>("UIFUEVorudUruzade");
}
