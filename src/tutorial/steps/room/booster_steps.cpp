// The steps that unlock a booster of the rooms, and have the player use it.
#include "core/game/game_controller.h"
#include "core/settings/feature_settings.h"
#include "core/settings/resource_manager.h"
#include "economy/booster_type.h"
#include "economy/resources/game_resources_controller.h"
#include "hidden_object/camera/camera_manager.h"
#include "hidden_object/hud/game_hud_view.h"
#include "hidden_object/hud/hud_presenter.h"
#include "hidden_object/hud/widgets/booster_view.h"
#include "hidden_object/rules/hidden_object_controller.h"
#include "tutorial/steps/room/room_step.h"
#include "tutorial/steps/step_classes.h"

namespace {

// Points a room step at a booster's button. The view is looked up anew at each call, so none is
// kept after the HUD has gone, and callers must expect null.
class FueSearchBoosterButtonData : public FUESearchItemStepData {
public:
    Ref<BoosterView> View() const { return RoomTargets::Hud() ? RoomTargets::Hud()->GetBoosterView(type) : nullptr; }
    BoosterType type{};

private:
    Ref<SceneObject> Element() const override { return View() ? &View()->Object() : nullptr; }
};

// Its use counts, also where none is spent.
class FUEWaitUseBoosterButtonClick : public FUEWaitUntilBoosterWasteCondition {
    // Stopping first keeps a second Begin from listening twice. Once the right booster has been
    // used, isFinished stays true, whatever is used after it.
    void Begin() override {
        listener.Stop();
        listener.On(RoomTargets::Hud()->OnBoosterUse, [this](BoosterType used) { isFinished |= used == boosterType; });
    }
    // The polled test never succeeds; the event above reports the use instead.
    bool IsMet(float) const override { return false; }
    EventListener listener;
};

// The shared step for one booster: Aim waits until its button can be shown, Begin unlocks and
// hands out the booster, and Ending decides when the step is over. The booster given is the
// template's, while the one to be used is the condition's; they may differ.
template <BoosterType booster, class Ending = FUEWaitUntilBoosterWasteCondition>
class FueUseBoosterAction : public FUEStep<FueHiddenObjectAction, FueSearchBoosterButtonData, Ending> {
public:
    static void Describe(ClassInfo<FueUseBoosterAction>& c) {
        c.template Base<FUEStep<FueHiddenObjectAction, FueSearchBoosterButtonData, Ending>>();
        FIELDS(c, analyticsOnPlayAction);
    }
    FueUseBoosterAction() {
        // Only a default: Aim and Begin read the condition again, so another booster set there
        // later is the one that is pointed at.
        this->condition.boosterType = booster;
        this->condition.autoChangeStepTime = 20;
        this->delay = booster == BoosterType::Clock ? 0 : 0.5f;
        this->beginsBright = true;
    }

protected:
    bool Aim() override {
        this->data.type = this->condition.boosterType;
        // The clock doesn't wait until boosters can be used; the others do.
        return this->data.Aim() && (booster == BoosterType::Clock || GameHudPresenter::CanUseBooster());
    }

    void Begin() override {
        this->SendAnalytics(analyticsOnPlayAction);
        this->Hold(true, false);
        Game()->UnlockBooster(booster);
        // The lesson costs nothing: it brings the one that it spends.
        const bool spends = this->condition.boosterType == booster;
        // If the step spends this booster, one is always added: 3 become 4, and 3 again after use.
        // If the condition names another, one is added only when there is none: 0 becomes 1, but 3
        // stay 3.
        if (spends || Game()->GetBoosterCount(booster) < 1) Game()->GameResources()->AddBooster(booster, 1);
        if (const auto* row = ResourceManager::GetBoosterSettings()->GetSettingItem(booster))
            this->SendRewardCollectAnalytics(booster, row->startValue);
        const Ref<BoosterView> view = this->data.View();
        // The count is hidden for the length of the step. The view may be gone when the step ends,
        // so it is checked before the count is shown again.
        view->SetActiveCountView(false);
        this->Finally([view] {
            if (view) view->SetActiveCountView(true);
        });
    }

    std::string AnalyticsGate() const override {
        // Boosters other than these two have an empty gate.
        return booster == BoosterType::Radar ? "RadarId" : booster == BoosterType::Clock ? "ClockId" : "";
    }

private:
    DTOAnalyticsTutorial analyticsOnPlayAction;
};

// Also for the lantern, which comes with the torch: its condition names it then.
class FueUseFlashlightBoosterAction
    : public FueUseBoosterAction<BoosterType::FlashLight, FUEWaitUseBoosterButtonClick> {
public:
    static void Describe(ClassInfo<FueUseFlashlightBoosterAction>& c) {
        c.Base<FueUseBoosterAction>();
        FIELDS(c, _itemId);
    }

protected:
    bool Aim() override {
        if (!FueUseBoosterAction::Aim()) return false;
        // An ordinary torch isn't of this type, so the cast gives null and nothing more is
        // awaited; only a lantern must be ready first.
        const auto lantern = data.View().As<FreeFlashLightBoosterView>();
        return !lantern || lantern->IsReady();
    }

    void Begin() override {
        // The base comes first, so the booster is unlocked and handed out before the camera and
        // the hint are set.
        FueUseBoosterAction::Begin();
        CameraManager::Instance()->ScaleToSize(CameraManager::Instance()->GetCameraZoomRestrictions().second);
        const Shared<IHiddenObjectProgressData> task = Room().Progress();
        task->SetHintItem(_itemId);
        // Keeps the same progress object that got the hint, so it is cleared there even if the
        // room has another by then.
        Finally([task] { task->SetHintItem(""); });
    }

private:
    std::string _itemId; // what it will light; empty: any
};

} // namespace

// The torch has no plain entry: it is registered through its derived class, which ends on the use
// of the button and not on the default condition.
void AddBoosterTutorialSteps() {
    Classes::Add<FueUseBoosterAction<BoosterType::Clock>>("FueUseClockBoosterAction");
    Classes::Add<FueUseBoosterAction<BoosterType::Magnet>>("FueUseMagnetBoosterAction");
    Classes::Add<FueUseBoosterAction<BoosterType::Radar>>("FueUseRadarBoosterAction");
    Classes::Add<FueUseFlashlightBoosterAction>("FueUseFlashlightBoosterAction");
}
