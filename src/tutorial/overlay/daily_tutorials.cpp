/*
 * Teaches the board of wishes: the hole lies over its event icon, the board is opened, and a
 * fulfilled wish is shown and taken. The three lessons share the steps of WishTutorial, whose
 * board is empty until OpenBoard() has run, so that call goes before whatever reads the board.
 * Each step copes with an empty board, because OpenBoard() may close the lesson and return to a
 * caller that carries on.
 */
#include "core/game_constants.h"
#include "events/special_events/hud/special_event_icons.h"
#include "events/special_events/special_events_controller.h"
#include "events/wishes/daily_task_dialog.h"
#include "events/wishes/daily_task_event_item.h"
#include "tutorial/overlay/fue_object.h"
#include "tutorial/overlay/overlay_classes.h"
#include "ui/hud/hud_manager.h"
#include "ui/ui_constants.h"

namespace {

using DailyTasks::DailyTaskDialog;
using DailyTasks::UIDailySubTaskItem;

// The icon of the neighbours' wishes, and their board.
class WishTutorial : public UIRichFUEObject {
protected:
    void ShowIcon() {
        // The icon is looked up anew at each frame, so one that appears a little late is still
        // found. While there is none the area is empty, and the base class closes the lesson after
        // LongestWithoutTarget.
        Follow([] {
            const auto icon =
                Windows()->HUDManager->GetSpecialEventIcon(std::string(GameConstants::ID_EVENT_DAILY_TASK));
            return icon ? FueTargets::AreaOf(&icon->Object()) : FueTargets::Area();
        });
    }
    void OpenBoard() {
        const auto event = Game()->SpecialEvents()->GetSpecialItemById<DailyTasks::DailyTaskEventItem>(
            GameConstants::ID_EVENT_DAILY_TASK);
        if (!event) return fueWindow->Close();
        // The popup is shown first, and then the window is fetched for the later steps.
        event->ForceShowPopup();
        board = Windows()->GetWindow<DailyTaskDialog>(UIConstants::DIALOG_DAILY_TASK);
    }
    // Nobody swaps a wish while he is told what wishes are.
    void HideSkipButtons() {
        // The closure owns the Hold, so the buttons stay off until the lesson's window closes,
        // however that comes about.
        if (board) WhenClosed([hidden = MakeShared<Hold>(board->SetOffTaskSkipButtons())] { hidden->Release(); });
    }
    Ref<DailyTaskDialog> board;
};

class UIFUEDailyTask : public WishTutorial {
    void OnSwitchStage(int index) override {
        if (index == 0) {
            SendBOAnalytics(1070);
            ShowIcon();
        } else if (index == 1) {
            OpenBoard();
            HideSkipButtons();
            SendBOAnalytics(1090);
        }
    }
};

class UIFUEDailyTaskFirstIconClick : public WishTutorial {
    void OnSwitchStage(int index) override {
        if (index != 0) return;
        OpenBoard();
        HideSkipButtons();
        SendBOAnalytics(1090);
    }
};

// The first present. If several wait, the hand shows one of them.
class UIFUEDailyTaskFirstComplete : public WishTutorial {
    void OnSwitchStage(int index) override {
        if (index == 0) {
            SendBOAnalytics(1110);
            ShowIcon();
        } else if (index == 1) {
            OpenBoard();
            // A note that was found means the list has at least one entry, so front() may be asked
            // after it.
            if (const auto note = Fulfilled(); note && note == board->SubTasks().front())
                SpeakFrom(OrvinaFUESide::Right);
            // Asked again at each frame: if the shown wish is taken or another comes true, the
            // hole moves to whichever is first now.
            Follow([this] {
                const auto note = Fulfilled();
                return note ? FueTargets::AreaOf(note->PlayButtonFueRect()) : FueTargets::Area();
            });
            SendBOAnalytics(1130);
        } else {
            SendBOAnalytics(1140);
            // The player's tap went to the overlay, so the button is pressed in his stead.
            if (const auto note = Fulfilled()) note->PlayButtonClick();
        }
    }
    // Also a wish that comes true just now.
    Ref<UIDailySubTaskItem> Fulfilled() const {
        // The first match in the board's order wins; notes without a task are passed over.
        if (board)
            for (const Ref<UIDailySubTaskItem>& note : board->SubTasks())
                if (note->Task() && note->Task()->IsToBeTaken()) return note;
        return {};
    }
};

} // namespace

void AddDailyTutorials() {
    Classes::Add<UIFUEDailyTask>("UIFUEDailyTask");
    Classes::Add<UIFUEDailyTaskFirstIconClick>("UIFUEDailyTaskFirstIconClick");
    Classes::Add<UIFUEDailyTaskFirstComplete>("UIFUEDailyTaskFirstComplete");
}
