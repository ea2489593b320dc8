/*
 * Carries a tap from the raycaster to a find or a miss, and a find on to its landing. OnSceneClick
 * leads to CollectHiddenObject, which records the find and starts Fly; OnLanded then counts the
 * flight off and asks for the win. The flight count ties these together, since completeness is
 * checked there only when nothing is in the air. Initialize has to run before taps can arrive.
 */
#include "hidden_object/rules/hidden_object_controller.h"

#include "engine/draw/screen.h"
#include "engine/scene/world.h"
#include "hidden_object/camera/camera_manager.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/room/hidden_object.h"
#include "hidden_object/room/raycaster.h"
#include "hidden_object/room/scene_container.h"

// The id must belong to the progress data and a camera manager must exist, as neither is checked.
void IHiddenObjectController::LookAt(const std::string& id) const {
    CameraManager()->SetDestinationPosition(Progress()->GetHiddenObject(id)->GetScenelet()->Position(), {});
}

HiddenObjectController::HiddenObjectController(Shared<IHiddenObjectProgressData> progress,
                                               Ref<ICameraManager> cameraManager)
    : progress(std::move(progress)), cameraManager(std::move(cameraManager)) {}

void HiddenObjectController::Initialize(Shared<FlyPositions> positions) {
    flyPositions = std::move(positions);
    raycaster = MakeShared<::HiddenObjectRaycaster>(cameraManager);
    raycaster->OnSceneClickEvent.Add(this, &HiddenObjectController::OnSceneClick);
    still.onChanged.Add(this, [this](bool) {
        // Before the level begins a hold cannot change Enabled(), so there is nothing to tell.
        if (hasBegun) Tell();
    });
}

void HiddenObjectController::Dispose() {
    Enable(false);
    // There is no raycaster if Initialize was never called.
    if (raycaster) raycaster->Dispose();
}

void HiddenObjectController::Enable(bool value) {
    hasBegun = value;
    Tell();
}

// Without a room this gives an empty hold, so callers need not check for one.
Hold StandStill() {
    const auto& room = HOEnter().HiddenObjectController;
    return room ? room->StandStill() : Hold();
}

void HiddenObjectController::Tell() {
    if (cameraManager) cameraManager->Enable(Enabled());
    OnEnable.Raise(Enabled());
}

Ref<HiddenObjectMB> HiddenObjectController::GetHiddenObject(const std::string& id) const {
    const Ref<SceneContainer> room = engine::World::Get().FindFirst<SceneContainer>();
    const Ref<SceneObject> item = room ? room->GetItemsContainer()->Find(id) : Ref<SceneObject>();
    return item ? item->Get<HiddenObjectMB>() : Ref<HiddenObjectMB>();
}

void HiddenObjectController::OnSceneClick(Vector3 position, std::string id) {
    if (!Enabled()) return;
    if (progress->Collectable(id)) {
        lastFindPlace = position.XY();
        lastFindTime = Clock::Now();
        return CollectHiddenObject(id);
    }
    if (cameraManager && cameraManager->WasPushed()) return;
    // The second half of a double tap on a find is no miss.
    constexpr double doubleTap = 0.5;
    // On a screen 1080 high this is 60 pixels. A tap 0.3 seconds after a find and 40 pixels away
    // is ignored; one 80 pixels away is a miss.
    const float fingertip = float(engine::Screen::Height()) / 18;
    if (Clock::Now() - lastFindTime > doubleTap || (position.XY() - lastFindPlace).Length() > fingertip)
        OnMissClicked.Raise(position);
}

void HiddenObjectController::CollectHiddenObject(std::string id) {
    // Asked again because calls also come from elsewhere than OnSceneClick, which has already
    // checked.
    if (!progress->Collectable(id)) return;
    progress->Collect(id);
    Fly(id, {id});
    OnItemFound.Raise(id);
}

void HiddenObjectController::Fly(const std::string& id, std::vector<std::string> finished) {
    const Ref<SceneObject> target = flyPositions && flyPositions->contains(id) ? flyPositions->at(id) : nullptr;
    // Counted before Interact, so that OnLanded takes off a flight that has been added even if it
    // is called at once. A missing target is passed on as null.
    ++flyingItemsCount;
    const Action<> landed(this, [this, finished = std::move(finished)] { OnLanded(finished); });
    progress->GetHiddenObject(id)->Interact(target, landed, false);
}

void HiddenObjectController::OnLanded(const std::vector<std::string>& finished) {
    const auto keep = shared_from_this(); // whoever hears of the win may let go of the level
    // With two things in the air, the first landing leaves 1 and the win is not yet considered.
    if (--flyingItemsCount == 0) TellOfWin();
    for (const std::string& id : finished) OnItemCollectFinish.Raise(id);
}

void HiddenObjectController::TellOfWin() {
    // This can be reached both early and at the last landing; RaiseOnce keeps the win from being
    // told twice.
    if (progress->IsComplete()) OnHiddenObjectCompleted.RaiseOnce(HiddenObjectResult::Complete);
}

// The tapped id is moved to the end: with a, b and c available, a tap on a handles b, c, a. Each
// raises its own OnItemFound, but there is a single flight, whose landing finishes all of them.
// The list is taken before the first Collect, which may change what is available.
void ThreeItemsHiddenObjectController::CollectHiddenObject(std::string id) {
    if (!Progress()->Collectable(id)) return;
    std::vector<std::string> round = Progress()->GetAvailableItems();
    std::erase(round, id);
    round.push_back(id);
    for (const std::string& each : round) {
        Progress()->Collect(each);
        Progress()->GetHiddenObject(each)->RemoveCollider();
        OnItemFound.Raise(each);
    }
    Fly(id, round);
}
