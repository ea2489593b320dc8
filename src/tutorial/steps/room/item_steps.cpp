// The steps about the things in a room.
#include "engine/scene/world.h"
#include "hidden_object/camera/camera_manager.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/hud/flights.h"
#include "hidden_object/hud/game_hud_view.h"
#include "hidden_object/hud/widgets/combo_view.h"
#include "hidden_object/hud/widgets/score_view.h"
#include "hidden_object/room/hidden_object.h"
#include "hidden_object/room/level_scene.h"
#include "hidden_object/rules/hidden_object_controller.h"
#include "tutorial/steps/room/room_step.h"
#include "tutorial/steps/step_classes.h"
#include "tutorial/steps/step_window.h"

namespace {

// Brings its thing into view and lets it shine.
template <class Data> class FueShowThingAction : public FUEStep<FueHiddenObjectAction, Data> {
protected:
    // The base's delay passes first, and Aim is asked after it, since the list of things may have
    // changed meanwhile. Without a thing it returns before Hold, so neither the clock nor the taps
    // are touched. Otherwise the room is held before the view sets off, and the step waits until
    // HintInput has ended.
    Routine Approach() override {
        co_await FueHiddenObjectAction::Approach();
        if (!this->Aim()) co_return;
        this->Hold(false, false);
        BringIntoView();
        while (CameraManager::Instance()->HintInput()) co_await NextFrame();
    }
    // A screen that was turned may have lost it from view.
    bool Follow() override {
        if (!FueHiddenObjectAction::Follow()) return false;
        // While HintInput is still on, the view is already on its way, and a new destination isn't
        // set.
        if (this->IsShown() && !CameraManager::Instance()->HintInput()) BringIntoView();
        return true;
    }
    // The hold made in Approach still stands, so the base's Begin isn't called.
    void Begin() override { Thing().TutorialHint(); }
    void BringIntoView() { CameraManager::Instance()->SetDestinationPosition(Thing().Bounds().Center(), {}); }
    // Valid after an Aim that returned true; before that there may be no thing to dereference.
    IHiddenObject& Thing() { return *this->data.GetHiddenObject(); }
};
using FueCollectZoomItemAction = FueShowThingAction<FueCollectItemData>;

// The player taps it. For one who doesn't, it is picked up.
class FueCollectItemAction : public FueShowThingAction<FueCollectItemData> {
public:
    FueCollectItemAction() { beginsBright = true; }
    void OnFinished() override { Room().CollectHiddenObject(Thing().ID()); }
};

// A thing of the left picture, as round as there is one; the hole reaches over to its place in the right one.
class FueCollectDifferenceItemData : public FueCollectItemData {
public:
    // Picks by shape and doesn't look at _itemId, unlike the Aim that it overrides.
    bool Aim() override {
        const IHiddenObjectProgressData& task = *HOEnter().HiddenObjectController->Progress();
        const auto oddness = [](const IHiddenObject& thing) {
            // A square gives 0, a thing twice as wide as high gives 1, and one twice as high as
            // wide gives 0.5. Tall things therefore stay below 1, however thin they are.
            return std::abs(thing.Bounds().width / thing.Bounds().height - 1);
        };
        // Cleared first, so that a choice from an earlier Aim can neither win the comparison nor
        // remain when nothing fits.
        item = nullptr;
        for (const std::string& id : task.GetAvailableItems()) {
            const Shared<IHiddenObject> thing = task.GetHiddenObject(id);
            // With nothing chosen yet, 20 is the limit to beat, so a thing 21 times as wide as
            // high is passed over. Of two equal ones the first stays.
            if (thing->GetLayer() == LevelScene::LeftLayer && oddness(*thing) < (item ? oddness(*item) : 20))
                item = thing.get();
        }
        return bool(item);
    }
    std::optional<Rect> Area() const override {
        const std::optional<Rect> left = FueCollectItemData::Area();
        // The base's area is empty when there is no item, so item is dereferenced only after that
        // has been ruled out.
        return left ? AreaAround(*left, RoomTargets::OnScreen(item->Bounds(), LevelScene::RightLayer)) : left;
    }
};

class FueDifferenceShowItemsAction : public FueShowThingAction<FueCollectDifferenceItemData> {
public:
    void OnFinished() override { Room().CollectHiddenObject(Thing().ID()); }
    std::optional<Gesture> Wish() override {
        // Points into the left picture, because the middle of the area that spans both pictures
        // needn't lie on the thing at all.
        return Gesture::Tap(RoomTargets::OnScreen(Thing().Bounds(), LevelScene::LeftLayer).Center());
    }

protected:
    std::string AnalyticsGate() const override { return ModeGate(HOModeType::difference); }
};

class FueCollectItemCondition : public FUECondition {
    static int Found() { return HOEnter().HiddenObjectController->Progress()->GetCollectedItemsCount(); }
    // The count at the start is the measure, so finds made before the step don't end it. It
    // doesn't matter which thing is found; the step itself sees to that by disabling the others.
    void Begin() override { foundBefore = Found(); }
    bool IsMet(float) const override { return Found() > foundBefore; }
    int foundBefore = 0;
};

// The player finds one in the running level. Where the step names it, it shines, and no other one can be found.
class FueWaitToCollectItemAction : public FUEStep<FueHiddenObjectAction, FueCollectItemData, FueCollectItemCondition> {
public:
    // With the mask on, Hold would lock the camera, and the player may have to move the view to
    // find something.
    FueWaitToCollectItemAction() { data.maskProperties.isOn = false; }

protected:
    void Begin() override {
        // The clock runs on here, because this is ordinary play and not a pause for an
        // explanation.
        Hold(true, true);
        if (data._itemId.empty()) return;
        data.GetHiddenObject()->TutorialHint();
        for (const std::string& id : Room().Progress()->GetAvailableItems()) {
            if (id == data._itemId) continue;
            // A Ref is taken from the shared pointer, so the cleanup below doesn't keep the thing
            // alive. It tests the Ref, as the thing may be gone by then.
            const Ref<IHiddenObject> other = Room().Progress()->GetHiddenObject(id).get();
            other->DisableInteract();
            Finally([other] {
                if (other) other->EnableInteract();
            });
        }
    }
};

// The thing that was found last, with its points, while they are still in the air.
class FueFlyingFindData : public FUEBaseStepData {
public:
    // Both the copy and its points have to be there. If one is missing, Area is empty and this
    // fails, and the last entry of each list is taken for the newest.
    bool Aim() override {
        const auto copies = engine::World::Get().FindAll<HiddenObjectViewItem>();
        const auto scores = engine::World::Get().FindAll<FlyScoreView>();
        hiddenObjectView = copies.empty() ? nullptr : copies.back();
        flyScoreView = scores.empty() ? nullptr : scores.back();
        return bool(Area());
    }
    std::optional<Rect> Area() const override {
        if (!hiddenObjectView || !flyScoreView) return {};
        const auto thing = AreaOnScreen(hiddenObjectView->Object().FindBelow("ring"));
        const auto points = AreaOnScreen(&flyScoreView->Object().Child(0));
        // Their middle stays in its place while they pulse.
        const Vector2 at = points->Center();
        // The points add a strip without width that starts at their middle. With a ring 80 high
        // and points centred at (300, 500), it reaches from 500 to 520 at x 300, so their pulsing
        // doesn't change the hole.
        return AreaAround(*thing, {at.x, at.y, 0, thing->height / 4});
    }
    Ref<HiddenObjectViewItem> hiddenObjectView;
    Ref<FlyScoreView> flyScoreView;
};

class FueShowComboItemAction : public FUEStep<FueHiddenObjectAction, FueFlyingFindData> {
public:
    FueShowComboItemAction() { delay = 0.4f; }

protected:
    void Begin() override {
        FueHiddenObjectAction::Begin();
        // Copied out of data so that the cleanup releases the same two objects that were held
        // here, even if data has been aimed at others since.
        const Ref<FlyScoreView> points = data.flyScoreView;
        const Ref<HiddenObjectViewItem> thing = data.hiddenObjectView;
        points->FUE(true);
        thing->dontFlyToPanel = true;
        thing->SetAnimTrigger("ShowStart");
        if (const auto combo = RoomTargets::Hud()->ComboView()) combo->UpdateTime();
        // Each is tested by itself, since one may be gone before the other. Whatever was set above
        // is set back here, or the copy would go on being kept from the panel.
        Finally([points, thing] {
            if (points) {
                points->FUE(false);
                points->StartAnim("Fade");
            }
            if (thing) {
                thing->dontFlyToPanel = false;
                thing->SetAnimTrigger("ShowEnd");
            }
        });
    }

    // A second step is about the score bar, which stands out for so long.
    void OnFinished() override {
        // Listening goes on after this step. A switch to step 1 lights the bar and keeps the
        // listener, a switch to 2 puts the bar back to idle and stops it, and another index stops
        // it without touching the bar.
        laterSteps.On(Match3Engine::FUEController::OnSwitchStep,
                      [this, bar = RoomTargets::Hud()->ScoreView()](int index) {
                          if (bar && (index == 1 || index == 2)) bar->SetAnimTrigger(index == 1 ? "FUE" : "Idle");
                          if (index != 1) laterSteps.Stop();
                      });
    }

private:
    EventListener laterSteps;
};

} // namespace

void AddItemTutorialSteps() {
    Classes::Add<FueCollectItemAction>("FueCollectItemAction");
    // An alias of FueShowThingAction: it shows its thing like FueCollectItemAction, but doesn't
    // pick it up at the end.
    Classes::Add<FueCollectZoomItemAction>("FueCollectZoomItemAction");
    Classes::Add<FueDifferenceShowItemsAction>("FueDifferenceShowItemsAction");
    Classes::Add<FueWaitToCollectItemAction>("FueWaitToCollectItemAction");
    Classes::Add<FueShowComboItemAction>("FueShowComboItemAction");
}
