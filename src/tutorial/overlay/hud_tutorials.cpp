/*
 * Tutorials that point at the interface: counters, letters, boosters and event icons. They share
 * one pattern: OnSwitchStage looks its target up anew, the first stage puts the hole on it, and
 * the next one does by code what a tap there would do. If the target is gone by then, they close
 * the window, move on or do nothing, depending on the kind.
 */
#include "core/scenes/scene_loader.h"
#include "events/special_events/hud/special_event_icons.h"
#include "events/special_events/special_event_item.h"
#include "match3/windows/booster_dialogs.h"
#include "match3/windows/level_dialog.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/saves_data.h"
#include "persistence/storage_controller.h"
#include "shop/bank/bank_parameters.h"
#include "tutorial/fue_conditions.h"
#include "tutorial/overlay/fue_object.h"
#include "tutorial/overlay/overlay_classes.h"
#include "ui/hud/badges/notifications_panel.h"
#include "ui/hud/counters.h"
#include "ui/hud/hud_manager.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

namespace {

// The stars' counter, to which the one that a level has brought has just flown.
class UIFUEStarsInfo : public UIRichFUEObject {
    void OnSwitchStage(int index) override {
        if (index != 0) return;
        const auto counter = Windows()->HUDManager->GetUIHUDElement<UIStarsElement>();
        // Without a counter there is nothing to show, so the stage is passed over at once.
        if (counter)
            Follow(&counter->FUERect().Object());
        else
            OnPopupClick();
    }
};

// A tap on the first letter opens it.
class UIFUEObjectNewMail : public UIRichFUEObject {
    void OnSwitchStage(int index) override {
        const auto letter = Windows()->HUDManager->GetFirstMailNotification();
        // Checked at every stage, since the letter may have gone between the first stage and the
        // tap.
        if (!letter) return fueWindow->Close();
        if (index == 0) Follow(&letter->Object());
        if (index == 1) letter->OnClick();
    }
};

class UIFUEObjectOpenBank : public UIRichFUEObject {
    void OnSwitchStage(int index) override {
        if (index != 1) return;
        // Noted before the shop is asked, so the tutorial counts as shown even if the bank can't
        // be opened now.
        Save()->SavesData()->iapHistoryBlock->isBankFUEShowed = true;
        if (Shop::IsOpen())
            Windows()
                ->GetWindow(UIConstants::DIALOG_BANK)
                ->Open({}, {SourceParameters{"default", UIConstants::WINDOW_GAME_UI}, true});
    }
};

// Before a level at the stall, a new booster is taken along.
class UIFUEObjectUnlockBooster : public UIRichFUEObject {
public:
    static void Describe(ClassInfo<UIFUEObjectUnlockBooster>& c) {
        c.Base<UIRichFUEObject>();
        FIELDS(c, boosterType);
    }

private:
    void OnSwitchStage(int index) override {
        const auto window = Windows()->GetWindowFromActive<Match3LevelDialog>();
        // A booster is found only through a window, so past the next check the window is there as
        // well.
        const auto booster = window ? window->GetBoosterElement(boosterType) : nullptr;
        if (!booster) return fueWindow->Close();
        if (index == 0) Follow(&booster->Object());
        if (index == 1) window->OnBoosterButtonClick(boosterType, makesIt);
    }
    BoosterType boosterType = BoosterType::None;

protected:
    // Handed on with the booster's click; protected, so that a derived kind can set it in its
    // constructor.
    bool makesIt = false;
};

// In the daily challenge, one that has run out is made.
class UIFUEDCCraft : public UIFUEObjectUnlockBooster {
public:
    UIFUEDCCraft() { makesIt = true; }
    static void Describe(ClassInfo<UIFUEDCCraft>& c) { c.Base<UIFUEObjectUnlockBooster>(); }
};

// The button that leads to the second location, and the way there.
class UIFUESwitchScene : public UIRichFUEObject {
    void OnSwitchStage(int index) override {
        HUDManager& hud = *Windows()->HUDManager;
        if (index == 0) {
            // The HUD is shown and brought up to date before the hole is tied to its button.
            hud.ShowHUD();
            hud.HideFUETutorialArrows();
            hud.UpdateElements();
            Follow(hud.HUDItem()->SwitchSceneButton());
        } else if (index == 1) {
            // The open windows are closed before the scene changes under them.
            Windows()->AutoCloseAllWindow();
            SceneLoader::Instance()->LoadSceneWithHideLoadingScreen("MysteryHotelScene");
        }
    }
};

// The icon of an event, unless that is hidden; a tap opens what it stands for. It is opened with EventFueParams.
class UIFueEventIconAvailable : public UIRichFUEObject {
    void OnSwitchStage(int index) override {
        // Opened with other parameters, or with none, this gives nothing, and then no icon is
        // looked for.
        const auto told = fueWindow->Parameters().As<EventFueParams>();
        const auto icon =
            told && told->EventItem ? Windows()->HUDManager->GetSpecialEventIcon(told->EventItem->id) : nullptr;
        if (!icon) return;
        if (!icon->Object().IsActive()) {
            // A hidden icon can't be pointed at, so the first stage is skipped. That calls this
            // method again with index 1, which returns below without a click.
            if (index == 0) OnPopupClick();
            return;
        }
        if (index == 0)
            Follow(&icon->Object());
        else
            icon->OnButtonClick();
    }
};

} // namespace

// The classes above are in an unnamed namespace, so other files can't name them; this list makes
// them known by their strings. A new kind must be added here too.
void AddHudTutorials() {
    Classes::Add<UIFUEStarsInfo>("UIFUEStarsInfo");
    Classes::Add<UIFUEObjectNewMail>("UIFUEObjectNewMail");
    Classes::Add<UIFUEObjectOpenBank>("UIFUEObjectOpenBank");
    Classes::Add<UIFUEObjectUnlockBooster>("UIFUEObjectUnlockBooster");
    Classes::Add<UIFUEDCCraft>("UIFUEDCCraft");
    Classes::Add<UIFUESwitchScene>("UIFUESwitchScene");
    Classes::Add<UIFueEventIconAvailable>("UIFueEventIconAvailable");
}
