/*
 * Guides the player through the window before a level: its Play button, a booster, the streak's
 * chest and the choice of rooms. Desk() looks that window up afresh each time and may come back
 * empty, so the lessons test it before use. Taps land on the overlay, so the lessons that lead to
 * Play press the real button themselves in their closing call. That call comes after the lesson's
 * own window was told to close, and what must outlast the lesson is therefore copied.
 */
#include "core/game/game_controller.h"
#include "core/settings/feature_settings.h"
#include "core/settings/resource_manager.h"
#include "data/language/language.h"
#include "engine/input/input.h"
#include "engine/text/format.h"
#include "engine/ui/text.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/entry/window/enter_dialog.h"
#include "hidden_object/entry/window/pre_level_booster_selector.h"
#include "hidden_object/entry/window/streak_chest_info_dialog.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "tutorial/overlay/fue_object.h"
#include "tutorial/overlay/overlay_classes.h"
#include "ui/hud/hud_manager.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

namespace {

// What tutorials in the window before a level do alike.
class EnterTutorial : public UIRichFUEObject {
protected:
    static Ref<EnterDialog> Desk() { return FueTargets::Window(UIConstants::DIALOG_ENTER).As<EnterDialog>(); }

    void FollowPlayButton() {
        Follow([] {
            // An empty area is no error at once: the base class waits LongestWithoutTarget for the
            // window before it gives up.
            if (!Desk()) return FueTargets::Area();
            // This runs at each frame while the button is followed, so HideFUE() has to bear being
            // repeated.
            Desk()->HideFUE();
            return FueTargets::AreaOf(Desk()->playButton);
        });
    }
    // Presses it, and reports when the level is loaded.
    static void Play(const DTOAnalyticsTutorial& started, const DTOAnalyticsTutorial& loaded) {
        if (!Desk()) return;
        Desk()->OnAcceptButtonClick();
        AnalyticsTutorialController::SendAnalyticsData(started);
        // The loading screen closes long after this lesson is over. The closure therefore holds a
        // copy of the record and no pointer to the lesson.
        Windows()->GetWindow(UIConstants::WINDOW_HO_LOADING_SCREEN)->OnDialogCompletelyClose.Add([loaded] {
            AnalyticsTutorialController::SendAnalyticsData(loaded);
        });
    }
};

// From Play in the garden to Play in that window.
class UIFUEStartHO : public EnterTutorial {
public:
    static void Describe(ClassInfo<UIFUEStartHO>& c) {
        // EnterTutorial has no fields of its own, so the description goes straight to the class
        // above it.
        c.Base<UIRichFUEObject>();
        FIELDS(c, analyticsData);
    }

private:
    void OnSwitchStage(int index) override {
        if (index == 0) {
            Follow(Windows()->HUDManager->PlayButtonHOTarget());
        } else if (index == 1) {
            // The window is opened before its button is followed; the hole appears as soon as the
            // button can be found.
            Game()->ShowHOEnterWindow();
            FollowPlayButton();
        } else {
            Play(analyticsData.startData, analyticsData.finishData);
        }
    }
    AnalyticsTutorialTrackData analyticsData;
};

// A new booster, of which the player is given some, is taken along into the level.
class UIFUEPrelevelBooster : public EnterTutorial {
public:
    static void Describe(ClassInfo<UIFUEPrelevelBooster>& c) {
        c.Base<UIRichFUEObject>();
        FIELDS(c, boosterToSelect, boHOLoadStart, boHOLoadComplete, boHOSuccessComplete);
    }

private:
    void OnSwitchStage(int index) override {
        // Looked up for each stage and for the closing call too. If the window or the booster is
        // gone, the lesson closes before anything is given, selected or played.
        const auto booster = Desk() ? Desk()->preLevelBoosterSelector->GetBoosterElement(boosterToSelect) : nullptr;
        if (!booster) return fueWindow->Close();
        if (index == 0) {
            TopUp();
            ShowAsFree(*booster, true);
            // For a player who leaves during stage 0. After stage 1, which restores the counter
            // itself, this merely sets the same state again.
            WhenClosed([booster] { ShowAsFree(*booster, false); });
            Follow(&booster->Object());
        } else if (index == 1) {
            ShowAsFree(*booster, false);
            booster->SelectBooster();
            FollowPlayButton();
        } else {
            Play({.boId = boHOLoadStart}, {.boId = boHOLoadComplete});
            // Numbers below 0 are not handed on.
            if (boHOSuccessComplete >= 0) HOEnter().SetupCustomHOCompleteAnalytics(boHOSuccessComplete);
        }
    }
    // Counter and free label exclude each other: exactly one of them is switched on.
    static void ShowAsFree(UIPreLevelBoosterElement& booster, bool free) {
        booster.SetActiveCounterView(!free);
        booster.SetActiveFreeLabel(free);
    }
    void TopUp() const {
        // Whoever still has one gets no more, so a lesson that comes again doesn't add to the
        // store.
        if (Game()->GetBoosterCount(boosterToSelect) > 0) return;
        const auto settings = ResourceManager::GetBoosterSettings();
        const auto* item = settings ? settings->GetSettingItem(boosterToSelect) : nullptr;
        // At least one is given, or there would be nothing to select: a startValue of 3 gives 3,
        // while 0 or a missing setting gives 1.
        Game()->AddBooster(boosterToSelect, item ? std::max(item->startValue, 1) : 1);
        Save()->SaveAll(false);
    }

    BoosterType boosterToSelect = BoosterType::None;
    int boHOLoadStart = DTOAnalyticsTutorial::NotSet, boHOLoadComplete = DTOAnalyticsTutorial::NotSet,
        boHOSuccessComplete = DTOAnalyticsTutorial::NotSet;
};

// Whatever its first stage names, then Play.
class UIFUEBetHO : public EnterTutorial {
    void OnSwitchStage(int index) override {
        if (index == 0) {
            AnalyticsTutorialController::SendAnalyticsData({.boId = 690, .dtdCustomId = 260});
        } else if (index == 1) {
            AnalyticsTutorialController::SendAnalyticsData({.boId = 710, .dtdCustomId = 280});
            FollowPlayButton();
        } else if (Desk()) {
            // Pressed without Play(), so this lesson sends no reports of start and loading.
            Desk()->OnAcceptButtonClick();
        }
    }
};

// How many keys are still to be earned until the streak's chest opens. The window stays in the player's hands,
// and the next touch ends it.
class UIFUEChestClosed : public EnterTutorial {
public:
    static void Describe(ClassInfo<UIFUEChestClosed>& c) {
        c.Base<UIRichFUEObject>();
        FIELDS(c, text, keysToEarn);
    }

private:
    void OnSwitchStage(int index) override {
        if (index != 0) return;
        // SwitchStage() has just set the blocker by what the stage asks. This overrules it, and so
        // has its place in OnSwitchStage and not earlier.
        fueWindow->EnableRaycastBlocker(false);
        // TakesTaps() holds back the first moments, so the touch that led here doesn't end the
        // lesson before it can be read.
        const auto isRead = [this] { return !Desk() || (TakesTaps() && !engine::Input::Touches().empty()); };
        SetUpdateAction([this, isRead] {
            if (isRead()) fueWindow->Close();
        });
        // With 20 to earn and 14 earned, 6 are missing; with 25 earned it is 0 and not -5.
        const int missing = std::max(keysToEarn - Save()->Progress()->GetTotalEarnedKeys(), 0);
        text->SetText(engine::Format(Language::Get("HO.ChestLocked", "Journal"), missing));
    }
    Ref<engine::Text> text;
    int keysToEarn = 20;
};

// A tap on the streak's chest shows all of them.
class UIFUEChestRewards : public EnterTutorial {
    void OnSwitchStage(int index) override {
        if (index == 1 && Desk()) {
            Desk()->ShowInfoButton();
            // Looked for just once, right after the button, so the dialog has to be among the
            // active windows by now; otherwise the lesson closes.
            const auto shelf = Windows()->GetWindowFromActive<StreakChestInfoDialog>();
            if (shelf)
                Follow(shelf->chestsRoot);
            else
                fueWindow->Close();
        }
    }
};

// Where the rooms are changed.
class UIFUEEnterDialogOldUser : public EnterTutorial {
    void OnSwitchStage(int index) override {
        if (index != 0) return;
        // If the window or its area is missing, the stage is passed over as if tapped.
        const Ref<SceneObject> arrows = Desk() ? Desk()->fueOldUserHOSelectArea : nullptr;
        if (arrows)
            Follow(arrows);
        else
            OnPopupClick();
    }
};

} // namespace

void AddEnterTutorials() {
    Classes::Add<UIFUEStartHO>("UIFUEStartHO");
    Classes::Add<UIFUEPrelevelBooster>("UIFUEPrelevelBooster");
    Classes::Add<UIFUEBetHO>("UIFUEBetHO");
    Classes::Add<UIFUEChestClosed>("UIFUEChestClosed");
    Classes::Add<UIFUEChestRewards>("UIFUEChestRewards");
    Classes::Add<UIFUEEnterDialogOldUser>("UIFUEEnterDialogOldUser");
}
