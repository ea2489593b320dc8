// The steps that teach zooming and moving the view of a room.
#include "core/game/game_controller.h"
#include "data/config/camera_config.h"
#include "engine/assets/asset_store.h"
#include "engine/draw/camera.h"
#include "engine/draw/screen.h"
#include "engine/input/input.h"
#include "engine/input/mouse.h"
#include "hidden_object/camera/camera_manager.h"
#include "hidden_object/room/hidden_object.h"
#include "tutorial/fue_controller.h"
#include "tutorial/steps/room/room_step.h"
#include "tutorial/steps/step_classes.h"

namespace {

using FueDefaultData = FUEBaseStepData;
using FueZoomData = FUEWithAdditionalItemsStepData;
using FueCameraData = FUEWithAdditionalItemsStepData;

CameraManager& RoomView() { return *CameraManager::Instance(); }
float ViewSize() { return RoomView().MainCamera()->size; }
float ViewX() { return RoomView().MainCamera()->Object().Position().x; }
// The upper end of the zoom range. A larger camera size shows more of the room, so this is the
// size at which nothing more can be zoomed out.
float FullViewSize() { return RoomView().GetCameraZoomRestrictions().second; }
const CameraConfig& ViewConfig() {
    return *engine::AssetStore::GetBuiltIn<CameraConfig>(CameraManager::CameraConfigPath);
}

// ---- What they wait for

// It has been seen for a second, and no finger is in the middle of its gesture.
class FueViewCondition : public FUECondition {
protected:
    // Tolerance in camera size, since a view that settles by floats seldom lands exactly on its
    // goal.
    static constexpr float Near = 0.1f;
    virtual bool IsReached() const = 0;
    // Nothing is remembered from one test to the next. A goal reached in the middle of a pinch
    // counts after the fingers are lifted, and then only if the view is still there.
    bool IsMet(float waited) const override { return waited >= 1 && engine::Input::Touches().empty() && IsReached(); }
};

class FueAutoZoomInCondition : public FueViewCondition {
    bool IsReached() const override {
        // The difference keeps its sign, so a view that is closer than needed passes too. With
        // minScale 3 and borderReturnValue 0.5 the limit is 3 + 0.6 + 0.1 = 3.7. The size that
        // FueAutoZoomInAction scales to has to lie within this limit, or the step isn't ended by
        // it.
        return ViewSize() - (ViewConfig().minScale + ViewConfig().borderReturnValue * 1.2f) <= Near;
    }
};

class FueZoomInCondition : public FueViewCondition {
    bool IsReached() const override {
        // A modest zoom is enough. With a full view of 5 and borderReturnValue 1, a size of 5 -
        // 0.7 + 0.1 = 4.4 or less passes.
        return ViewSize() - (FullViewSize() - ViewConfig().borderReturnValue * 0.7f) <= Near;
    }
};

class FueZoomOutCondition : public FueViewCondition {
    bool IsReached() const override { return FullViewSize() - ViewSize() <= Near; }
};

class FueScrollCondition : public FueViewCondition {
public:
    static void Describe(ClassInfo<FueScrollCondition>& c) {
        // FueViewCondition has no fields of its own, so the description goes straight on to
        // FUECondition. The start is left out, because Begin measures it.
        c.Base<FUECondition>();
        FIELDS(c, comparerType, distance, eitherWay);
    }

private:
    void Begin() override { start = ViewX(); }
    bool IsReached() const override {
        const float x = eitherWay ? std::abs(ViewX() - start) : ViewX();
        // The two comparisons subtract to 1, 0 or -1, and comparerType is applied to that sign
        // against 0. With a distance of 1.5, an x of 2 gives 1 and an x of -2 gives -1. Equal
        // therefore asks for an exact match of the floats.
        return Compare((x > distance) - (x < distance), comparerType, 0);
    }

    ComparerType comparerType = ComparerType::Equal;
    float distance = 1.5f;
    bool eitherWay = false; // how far it has come counts, and not where it is
    float start = 0;
};

// ---- The player's fingers. The search goes on meanwhile, without the clock.

template <class Ending, int direction>
class FueZoomAction : public FUEStep<FueHiddenObjectAction, FueZoomData, Ending> {
public:
    static void Describe(ClassInfo<FueZoomAction>& c) {
        c.template Base<FUEStep<FueHiddenObjectAction, FueZoomData, Ending>>();
        FIELDS(c, wheelData);
    }
    FueZoomAction() {
        // Hold locks the camera for a step whose mask is on, and then the pinch that is taught
        // here couldn't move the view. Both sets of data need this, as either may be the one in
        // use.
        this->data.maskProperties.isOn = wheelData.maskProperties.isOn = false;
        this->delay = 1;
    }
    // Hold reads its camera lock from here, so with a mouse the settings of wheelData decide. Wish
    // still takes its position from data.
    FUEBaseStepData& GetActionData() override { return engine::Input::HasMouse() ? wheelData : this->data; }
    std::optional<Gesture> Wish() override {
        const Vector2 middle = this->data.GetPosition();
        // Both points are the same, so the gesture stays in place and just its signed spread tells
        // the direction. On a screen 1080 high that is 216 for zooming in and -360 for zooming
        // out.
        return Gesture{middle, middle, direction * float(engine::Screen::Height()) / (direction > 0 ? 5 : 3)};
    }

protected:
    // There is nothing to zoom out of in the full view, and whoever has left it knows the way in.
    bool Aim() override { return (direction < 0) == (FullViewSize() - ViewSize() > 0.1f); }
    void Begin() override { this->Hold(true, false); }

private:
    FueZoomData wheelData; // for whoever zooms with a mouse
};
using FueZoomInAction = FueZoomAction<FueZoomInCondition, 1>;
using FueZoomOutAction = FueZoomAction<FueZoomOutCondition, -1>;

class FueScrollOneSideAction : public FUEStep<FueHiddenObjectAction, FueCameraData, FueScrollCondition> {
public:
    static void Describe(ClassInfo<FueScrollOneSideAction>& c) {
        c.Base<FUEStep<FueHiddenObjectAction, FueCameraData, FueScrollCondition>>();
        FIELDS(c, unlessSeen);
    }
    FueScrollOneSideAction() {
        // As with zooming, a mask that is on would make Hold lock the view that the player is to
        // push.
        data.maskProperties.isOn = false;
        delay = 1;
    }
    std::optional<Gesture> Wish() override {
        // The finger moves against the view. On a screen 900 wide with side 1 it goes from 100
        // right of the position to 100 left of it, which pulls the room left and shows more on the
        // right.
        const Vector2 way{float(engine::Screen::Width()) / 9 * side, 0};
        return Gesture{data.GetPosition() + way, data.GetPosition() - way};
    }

protected:
    bool Aim() override { return unlessSeen.empty() || !Game()->FUE()->IsFUEShowed(unlessSeen); }
    void Begin() override {
        SendAnalytics(analytics);
        Hold(true, false);
        // A view more than 1 to the right of the middle is sent back left, and one elsewhere goes
        // right. Wish reads this, so the choice has to be made from where the view stands now.
        side = ViewX() > 1 ? -1 : 1;
    }

private:
    std::string unlessSeen; // the lesson that has said the same
    float side = 1;         // towards where there is more to see
};

class FueFinishZoomAction : public FUEStep<FueHiddenObjectAction, FueDefaultData> {};

// ---- The view by itself

class FueAutoZoomInAction : public FUEStep<FueHiddenObjectAction, FueCollectItemData, FueAutoZoomInCondition> {
public:
    std::optional<Gesture> Wish() override { return {}; }

protected:
    void Show() override { RoomView().ScaleToSize(3.2f); }
    // Dereferences the thing that Aim has picked, so a successful Aim has to come first.
    void PlaceAdditionalItems() override { RoomView().SetMove(data.GetHiddenObject()->Bounds().Center()); }
};

// Looks left and right, and then says its sentence.
class FueScrollAction : public FUEStep<FueHiddenObjectAction, FueCameraData> {
protected:
    // The whole tour runs before the step begins. From the middle, the three legs cover 1.5, 3 and
    // 1.5 units in 0.5, 1 and 0.5 seconds, so the view keeps one speed of 3 units a second.
    Routine Approach() override {
        SendAnalytics(analytics);
        co_await NextFrame();
        Hold(false, false);
        co_await Seconds(1);
        co_await Glide(-1.5f, 0.5f);
        co_await Glide(1.5f, 1);
        co_await Glide(0, 0.5f);
    }
    // The hold and the analytics were already done in Approach, ahead of the tour.
    void Begin() override {}

private:
    static Routine Glide(float x, float seconds) {
        // Read once at the start, so a glide goes on from wherever the one before it left the
        // view. With zero seconds the loop doesn't run, and nothing is divided by zero.
        const float from = ViewX();
        for (float elapsed = 0; elapsed < seconds; elapsed += float(Clock::Delta())) {
            RoomView().SetMove({engine::Lerp(from, x, elapsed / seconds), 0});
            co_await NextFrame();
        }
    }
};

} // namespace

// The names are written out by hand, so renaming a class leaves its registered name as it was. The
// two zoom steps are one template with opposite directions.
void AddCameraTutorialSteps() {
    Classes::Add<FueZoomInAction>("FueZoomInAction");
    Classes::Add<FueZoomOutAction>("FueZoomOutAction");
    Classes::Add<FueScrollOneSideAction>("FueScrollOneSideAction");
    Classes::Add<FueFinishZoomAction>("FueFinishZoomAction");
    Classes::Add<FueAutoZoomInAction>("FueAutoZoomInAction");
    Classes::Add<FueScrollAction>("FueScrollAction");
}
