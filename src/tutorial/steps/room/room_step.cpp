/*
 * Holds a room still while a step explains something, and gives it back afterwards. Hold sets the
 * taps, the clock and the camera lock together and registers their release with Finally. What
 * keeps the level still lives in a static and not in the step, so it can last from one step to the
 * next until OnTutorialEnd lets go. For what is pointed at, Aim picks a thing of the task, and
 * Area works out afresh where it is on the screen through the camera of its layer.
 */
#include "tutorial/steps/room/room_step.h"

#include "analytics/analytics_constants.h"
#include "analytics/analytics_controller.h"
#include "economy/booster_type.h"
#include "engine/draw/camera.h"
#include "hidden_object/camera/camera_manager.h"
#include "hidden_object/data/level_data.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/hud/game_hud_view.h"
#include "hidden_object/room/hidden_object.h"
#include "hidden_object/rules/hidden_object_controller.h"
#include "hidden_object/rules/time_restriction.h"
#include "tutorial/steps/step_window.h"
#include "ui/windows/ui_main_controller.h"

// Something is still to be found, and there is time for it.
static bool IsSearchGoingOn() {
    // Whether a level runs is asked first, because the controller is used right after it. A level
    // whose context carries no time restriction counts as having time.
    if (!HOEnter().IsLevelRunning() || HOEnter().HiddenObjectController->Progress()->IsComplete()) return false;
    const auto timed = HOEnter().SceneContextReadyData.As<IHiddenObjectSceneContextRestrictionReadyData>();
    return !timed || !timed->RestrictionController->IsEnd();
}

static Hold heldRoom; // the level stands still from one step to the next

// The clock of a level that is over, or lies behind a window, isn't a step's to switch.
static void SwitchRoom(bool takesTaps, bool clockRuns) {
    // The new hold is made before the old one is dropped, so the level doesn't run for a moment
    // between two steps that both hold it. This happens in any case; the condition below guards
    // just the clock.
    heldRoom = takesTaps ? Hold() : StandStill();
    if (IsSearchGoingOn() && !Windows()->HasOpenedWindows())
        Match3Engine::FUEController::EnableTimeRestriction(clockRuns);
}

void FueHiddenObjectAction::Describe(ClassInfo<FueHiddenObjectAction>& c) {
    c.Base<FUEBaseAction>();
    FIELDS(c, enableHOOnPlay, enableHOOnExit, delay);
}

IHiddenObjectController& FueHiddenObjectAction::Room() { return *HOEnter().HiddenObjectController; }

bool FueHiddenObjectAction::IsAtHome() const { return IsSearchGoingOn(); }

// Without a HUD there is nothing to lock and no cleanup is registered. The cleanup tests the HUD
// again, as it may be gone when the step ends.
void FueHiddenObjectAction::SetSceneBeforAction() {
    const Ref<IGameHudView> hud = RoomTargets::Hud();
    if (!hud) return;
    hud->LockInput();
    Finally([hud] {
        if (hud) hud->UnlockInput();
    });
}

// At least a frame, in which the level may finish its own start.
Routine FueHiddenObjectAction::Approach() {
    co_await NextFrame();
    co_await Seconds(delay);
}

// What is on the list counts, whatever is being explained.
static bool IsWantedAt(Vector2 screen) {
    // The mask keeps this function for as long as the step holds, so the search may have ended by
    // the time it is called.
    if (!IsSearchGoingOn()) return false;
    const IHiddenObjectProgressData& task = *HOEnter().HiddenObjectController->Progress();
    return std::ranges::any_of(task.GetAvailableItems(), [&](const std::string& id) {
        const Shared<IHiddenObject> thing = task.GetHiddenObject(id);
        // The bounds decide and not the outline, so a tap in an empty corner of the rectangle gets
        // through as well.
        return thing && RoomTargets::OnScreen(thing->Bounds(), thing->GetLayer()).Contains(screen);
    });
}

// The two flags are independent: a step can take taps while the clock stands, as the zoom steps
// do.
void FueHiddenObjectAction::Hold(bool takesTaps, bool clockRuns) {
    SwitchRoom(takesTaps, clockRuns);
    const Ref<UIFUEMaskController> mask = Popup().mask;
    mask->letsThrough = takesTaps ? std::function<bool(Vector2)>(IsWantedAt) : nullptr;
    // A pinch moves the view through any mask.
    const Ref<ICameraManager> view = Room().CameraManager();
    const FUEBaseStepData& data = GetActionData();
    // The data comes from GetActionData, so a step with several sets is judged by the one in use.
    // A lit mask locks the view, which would otherwise slide away under the hole.
    view->SetLockInput(data.disableCameraMove || data.maskProperties.isOn);
    Finally([this, view, mask] {
        if (mask) mask->letsThrough = nullptr;
        // No view means that the level is gone, and then there is no room to switch. The mask is
        // reset before this test, as it can outlast the level.
        if (!view) return;
        view->SetLockInput(false);
        // One flag decides over both taps and clock here. If it is false, the room stays held for
        // the next step.
        SwitchRoom(enableHOOnExit, enableHOOnExit);
    });
}

// Frees a room that a last step with enableHOOnExit off has left standing.
void FueHiddenObjectAction::OnTutorialEnd() { SwitchRoom(true, true); }

// ---- Analytics

void FueHiddenObjectAction::SendAnalytics(const DTOAnalyticsTutorial& record) {
    const std::string gate = AnalyticsGate();
    // Without a gate the whole record is sent. With one, just its boId goes out, and that only if
    // ReplaceId agrees.
    if (gate.empty()) return AnalyticsTutorialController::SendAnalyticsData(record);
    if (AnalyticsTutorialController::ReplaceId(gate, record.boId))
        AnalyticsTutorialController::SendTutorialBOAnalytics(record.boId, true);
}

std::string FueHiddenObjectAction::ModeGate(HOModeType mode) {
    // Builds the gate from the enumerator's own name, so garbage becomes GarbageId. Renaming a
    // mode changes its gate.
    std::string name = engine::PrintValue(engine::TypeOf<HOModeType>(), &mode);
    name[0] = char(std::toupper(name[0]));
    return name + "Id";
}

void FueHiddenObjectAction::SendRewardCollectAnalytics(BoosterType type, int amount) {
    // Pairs each booster with the field that counts it. A type that isn't listed sets no count,
    // but the record is still sent.
    const std::pair<BoosterType, int DTOReward::*> counts[] = {
        {BoosterType::Magnet, &DTOReward::magnet},         {BoosterType::Radar, &DTOReward::radar},
        {BoosterType::FlashLight, &DTOReward::flashlight}, {BoosterType::Clock, &DTOReward::clock},
        {BoosterType::Stamp, &DTOReward::stamp},           {BoosterType::MaxCombo, &DTOReward::maxCombo}};
    auto record = AnalyticsUtils::Common<DTOReward>();
    record.source = AnalyticsConstants::REWARD_COLLECT_SOURCE_TUTORIAL;
    for (const auto& [booster, count] : counts)
        if (booster == type) record.*count = amount;
    AnalyticsController::Call(&IGeneralAnalyticsHandler::RewardCollect, record);
}

// ---- What is pointed at

Ref<IGameHudView> RoomTargets::Hud() {
    return HOEnter().IsLevelRunning() ? HOEnter().SceneContextReadyData->GameHud : nullptr;
}

Ref<SceneObject> RoomTargets::OnHud(std::string_view name) {
    const Ref<Component> hud = Hud().As<Component>();
    return hud ? hud->Object().FindBelow(name) : nullptr;
}

Rect RoomTargets::OnScreen(Rect bounds, int layer) {
    const Ref<engine::Camera> camera = CameraManager::Instance()->CameraFor(layer);
    // Two opposite corners are converted and the size is their difference. If they land at (50,
    // 50) and (250, 150), the result is 200 wide and 100 high.
    const Vector3 low = camera->WorldToScreen({bounds.x, bounds.y});
    const Vector3 high = camera->WorldToScreen({bounds.Right(), bounds.Top()});
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void FueCollectItemData::Describe(ClassInfo<FueCollectItemData>& c) {
    c.Base<FUEWithAdditionalItemsStepData>();
    FIELDS(c, _itemId);
}

// Without an _itemId the thing nearest to the middle of the view wins, so the camera has the
// shortest way. With one, just that thing will do, and the result is false if it is no longer
// available.
bool FueCollectItemData::Aim() {
    const IHiddenObjectProgressData& task = *HOEnter().HiddenObjectController->Progress();
    const Vector2 middle = CameraManager::Instance()->MainCamera()->Object().Position().XY();
    const auto distance = [&](const IHiddenObject& thing) { return (thing.Bounds().Center() - middle).Length(); };
    item = nullptr;
    for (const std::string& id : task.GetAvailableItems()) {
        const Shared<IHiddenObject> thing = task.GetHiddenObject(id);
        // An empty item is tested before its distance is taken. With distances of 3, 1 and 2 the
        // second thing is kept, and of two equal ones the first.
        if (_itemId.empty() ? !item || distance(*thing) < distance(*item) : id == _itemId) item = thing.get();
    }
    return bool(item);
}

std::optional<Rect> FueCollectItemData::Area() const {
    // The thing may have been found since Aim chose it, and then there is nothing left to point
    // at.
    if (!item || !HOEnter().HiddenObjectController->Progress()->Collectable(item->ID())) return {};
    return RoomTargets::OnScreen(item->Bounds(), item->GetLayer());
}
