#include "core/game/game_controller.h"
#include "engine/ui/text.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "social/friends/friends_platform.h"
#include "tutorial/overlay/fue_object.h"
#include "tutorial/overlay/overlay_classes.h"
#include "ui/hud/hud_manager.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

namespace {

// Friend points: their counter, then the social network, where they come from.
class UIFUEFrendies : public UIRichFUEObject {
    void OnSwitchStage(int index) override {
        const Ref<engine::Text> counter = Windows()->HUDManager->FrendiesCounterTextElement();
        if (index == 0 && counter && counter->Object().IsActive()) Follow(&counter->Object());
        if (index != 1) return;
        if (OverTheFence().IsLoggedIn()) return ShowFrendies();
        OverTheFence().OnFbLogin.Add(this, &UIFUEFrendies::OnLogin);
        WhenClosed({this, [this] { OverTheFence().OnFbLogin.RemoveAll(this); }});
        OverTheFence().TryLoginToFB({});
    }
    // Whoever has had the present for it before stays where he is, until he taps.
    void OnLogin(bool success) {
        if (!success) return SwitchStage(2);
        if (Save()->Progress()->CheckProgressFlags(ProgressFlags::FbRewardReceived)) return;
        Windows()->GetWindow(UIConstants::DIALOG_REWARD_RECEIVED)->Open();
        ShowFrendies();
    }
    void ShowFrendies() {
        Windows()->HUDManager->FrendiesButtonClick();
        SwitchStage(2);
    }
};

// Its second part waits for the friends who may be invited.
class UIFUEFrendiesPart2 : public UIRichFUEObject {
    void OnSwitchStage(int index) override {
        if (index != 2) return;
        SetUpdateAction([this] {
            if (std::exchange(OverTheFence().canFrendiesFueCheckWindows, false)) SwitchStage(3);
        });
    }
};

} // namespace

void AddFrendiesTutorials() {
    Classes::Add<UIFUEFrendies>("UIFUEFrendies");
    Classes::Add<UIFUEFrendiesPart2>("UIFUEFrendiesPart2");
}
