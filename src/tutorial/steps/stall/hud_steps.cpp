// The steps about what stands round the board.
#include "core/game/game_controller.h"
#include "economy/resources/game_resources_controller.h"
#include "engine/ui/control.h"
#include "match3/hud/booster_buttons.h"
#include "match3/hud/energy_bar.h"
#include "match3/hud/hud_controller.h"
#include "match3/hud/progress_panel.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/session/session_assistant.h"
#include "match3/windows/losing_dialogs.h"
#include "tutorial/steps/stall/stall_step.h"
#include "tutorial/steps/step_classes.h"
#include "tutorial/steps/step_window.h"
#include "ui/animation/element_animation.h"
#include "ui/windows/ui_main_controller.h"

namespace Match3Engine {

namespace {

// Turns a HUD part that isn't there into no object, so the searches below needn't check for it
// themselves.
template <class T> Ref<SceneObject> ObjectOf(const Ref<T>& part) { return part ? &part->Object() : nullptr; }

// ---- The order

class FUESearchMovesCountStepData : public FUESearchItemStepData {
    Ref<SceneObject> Element() const override { return ObjectOf(Hud()->ProgressPanel->movesCountRoot); }
};
class FUEMovesCountAction : public FUEStep<FUEAction, FUESearchMovesCountStepData> {};

class FUESearchTaskPanelStepData : public FUESearchItemStepData {
public:
    static void Describe(ClassInfo<FUESearchTaskPanelStepData>& c) {
        c.Base<FUEWithAdditionalItemsStepData>();
        FIELDS(c, id);
    }

private:
    Ref<SceneObject> Element() const override {
        // The first goal is taken when id is left at -1: with goals 7 and 3 that is 7, while id 3
        // gives 3. Without goals front() can't be read, so the -1 itself is passed on.
        const std::vector<int> goals = FieldAssistant::GetTargetsIds(*Board()->fieldData);
        return ObjectOf(Hud()->GetCollectPanelSlot(id >= 0 || goals.empty() ? id : goals.front()));
    }
    int id = -1; // of a goal; as it comes, the first
};
class FUETaskPanelAction : public FUEStep<FUEAction, FUESearchTaskPanelStepData> {};

// ---- The vase

class FUESearchEnergyBarStepData : public FUESearchItemStepData {
    Ref<SceneObject> Element() const override {
        // A hidden vase counts as not there.
        return Hud()->hiddenEnergyBar ? nullptr : ObjectOf(Hud()->GetEnergyBar());
    }
};

// The player goes on until something is in it. Nothing falls while it is lit.
class FUEEnergyBarAction : public FUEStep<FUEAction, FUESearchEnergyBarStepData> {
public:
    bool IsDue() override { return FUEAction::IsDue() && HasEnergy(); }

protected:
    Routine Approach() override {
        // Aim is asked too, so that a level whose vase is hidden doesn't keep the step waiting.
        // LetPlayUntil also ends with the moves or the goals, so its end alone doesn't prove that
        // there is energy.
        return LetPlayUntil([this] { return !Aim() || HasEnergy(); });
    }
    void Begin() override {
        DisableButtons();
        // The hold is a member because it has to outlast Begin. Finally gives it back when the
        // step ends.
        stillBoard = Session()->matching.Take();
        Finally([this] { stillBoard.Release(); });
    }

private:
    static bool HasEnergy() { return Hud()->GetEnergyBar()->Value > 0; }
    Hold stillBoard;
};

// Shows the rainbow on its way to `centerSlot`.
class FUEChargeEnergyAction : public FUEEnergyBarAction {
public:
    static void Describe(ClassInfo<FUEChargeEnergyAction>& c) {
        c.Base<FUEEnergyBarAction>();
        FIELDS(c, centerSlot);
    }
    // Cuts the position to a whole column and row. Left unset, the cell is (-1, -1) and not an
    // empty optional.
    std::optional<Point> RainbowCell() const override { return Point{int(centerSlot.x), int(centerSlot.y)}; }

protected:
    // Should no rainbow come, the board isn't kept shut for it.
    Routine Approach() override {
        // Takes the place of the wait for energy. One second passes in any case, then up to three
        // more while gravity can still be solved, so the whole takes about four seconds at most.
        co_await Seconds(1);
        for (const double end = Clock::Now() + 3; Session()->CanISolveGravity() && Clock::Now() < end;)
            co_await NextFrame();
    }

private:
    Vector2 centerSlot{-1, -1};
};

// The threefold score is told by the vase; tournaments have nothing on the HUD.
enum class Match3UIElements { None, X3Score, TournamentPoints };
void Describe(EnumNames<Match3UIElements>& names) {
    using Which = Match3UIElements;
    names.Add("None", Which::None).Add("X3Score", Which::X3Score).Add("TournamentPoints", Which::TournamentPoints);
}

class FUESearchUIElementStepData : public FUESearchItemStepData {
public:
    static void Describe(ClassInfo<FUESearchUIElementStepData>& c) {
        c.Base<FUEWithAdditionalItemsStepData>();
        FIELDS(c, match3UIElementType);
    }

private:
    Ref<SceneObject> Element() const override {
        return match3UIElementType == Match3UIElements::X3Score ? ObjectOf(Hud()->GetEnergyBar()) : nullptr;
    }
    Match3UIElements match3UIElementType = Match3UIElements::None;
};
class FUEMatch3UIElementAction : public FUEStep<FUEAction, FUESearchUIElementStepData> {};

// ---- Boosters, where the HUD has them

class FUESearchBoosterPanelStepData : public FUESearchItemStepData {
    Ref<SceneObject> Element() const override {
        // The panel is reached as the parent of the hammer button, so it can't be found on a HUD
        // without that button.
        return Hud()->HammerBoosterButton ? Hud()->HammerBoosterButton->Object().Parent() : nullptr;
    }
};
class FUEBoosterPanelAction : public FUEStep<FUEAction, FUESearchBoosterPanelStepData> {
    // Replaces the base's Begin, so the step doesn't disable the HUD's buttons.
    void Begin() override { Hud()->EnableBoosterPanel(); }
};

// The first one is a gift.
template <Ref<BoosterButton> HUDController::*button, void (GameResourcesController::*give)()> struct BoosterOnHud {
    class Data : public FUESearchItemStepData {
        // The member pointer is applied to the HUD of the moment, so one template serves both
        // boosters and stores no button of its own.
        Ref<SceneObject> Element() const override { return ObjectOf((*Hud()).*button); }
    };
    class Action : public FUEStep<FUEAction, Data> {
        Routine Approach() override {
            if (!((*Hud()).*button)) co_return;
            Hud()->ShowBoosterPanel();
            // Waits until the button has come to rest, so that the step isn't shown while it still
            // slides. Without a tween there is nothing to wait for.
            const Ref<UITweenMoveAnimation> slide = ((*Hud()).*button)->Tween();
            while (slide && slide->IsAnimationPlaying()) co_await NextFrame();
        }
        void Begin() override {
            // The order counts: the gift is added before the button can be clicked, and the button
            // is made interactable after the others have been disabled.
            this->DisableButtons();
            ((*Game()->GameResources()).*give)();
            const Ref<engine::Button> lit = ((*Hud()).*button)->Button();
            lit->SetInteractable(true);
            // A tap on the mask is passed on as a click. The lambda keeps its own reference to the
            // button and needs neither the HUD nor the step.
            this->listener.On(this->Popup().onMaskClick, [lit] { lit->Click(); });
        }
    };
};
using FUERakeBoosterAction =
    BoosterOnHud<&HUDController::HammerBoosterButton, &GameResourcesController::AddFreeHammer>::Action;
using FUESwapBoosterAction =
    BoosterOnHud<&HUDController::SwapBoosterButton, &GameResourcesController::AddFreeSwap>::Action;

// ---- Out of moves

Ref<OutOfMovesDialog> OutOfMovesWindow() { return Windows()->GetWindow<OutOfMovesDialog>("OutOfMovesDialog"); }

class FUERefillMovesStepData : public FUESearchItemStepData {
    Ref<SceneObject> Element() const override {
        // The window has to be open before its button counts; until then the step has no element.
        return OutOfMovesWindow()->IsOpened() ? OutOfMovesWindow()->PurchaseButton : nullptr;
    }
};

class FUERefillMovesCondition : public FUECondition {
    // Looks at the moves and not at the button, so moves that come from elsewhere end the step as
    // well.
    bool IsMet(float) const override { return Session()->MovesCount() > 0; }
};

// This once, more moves cost nothing.
class FUERefillMovesAction : public FUEStep<FUEAction, FUERefillMovesStepData, FUERefillMovesCondition> {
    Routine Approach() override {
        if (Session()->MovesCount() > 0) co_return;
        const Ref<OutOfMovesDialog> window = OutOfMovesWindow();
        // An open window is switched over where it stands, so it isn't queued a second time.
        if (window->IsOpened())
            window->SetFUEMode(true);
        else
            window->OpenInQueue({}, {true});
        // The pause follows in both cases and gives the window time before its button is looked
        // for.
        co_await Seconds(0.8);
    }
    // Leaves the HUD's buttons alone, where the base's Begin would disable them.
    void Begin() override {}
};

} // namespace

} // namespace Match3Engine

// Both booster steps come from one template, and the rake is the HUD's hammer; the names given
// here tell them apart.
void AddStallHudTutorialSteps() {
    using namespace Match3Engine;
    Classes::Add<FUEMovesCountAction>("FUEMovesCountAction");
    Classes::Add<FUETaskPanelAction>("FUETaskPanelAction");
    Classes::Add<FUEEnergyBarAction>("FUEEnergyBarAction");
    Classes::Add<FUEChargeEnergyAction>("FUEChargeEnergyAction");
    Classes::Add<FUEMatch3UIElementAction>("FUEMatch3UIElementAction");
    Classes::Add<FUEBoosterPanelAction>("FUEBoosterPanelAction");
    Classes::Add<FUERakeBoosterAction>("FUERakeBoosterAction");
    Classes::Add<FUESwapBoosterAction>("FUESwapBoosterAction");
    Classes::Add<FUERefillMovesAction>("FUERefillMovesAction");
}
