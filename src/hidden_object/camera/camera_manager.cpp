/*
 * Builds the view of a level and drives it frame by frame. SetCameraType puts together one rig
 * with its mover and its zoomer, for one camera or for two. After that OnLateFrame lets the mover
 * and then the zoomer work, fits the size to the limits of the moment and raises OnUpdated. Calls
 * that move or zoom need SetCameraType first; the yes-or-no questions answer false before it.
 */
#include "hidden_object/camera/camera_manager.h"

#include "analytics/ads/ads_controller.h"
#include "core/game/game_controller.h"
#include "engine/assets/asset_store.h"
#include "hidden_object/camera/camera_move.h"
#include "hidden_object/camera/camera_scale.h"
#include "hidden_object/data/level_data.h"
#include "hidden_object/room/level_scene.h"

void DifferenceModeCameras::Describe(ClassInfo<DifferenceModeCameras>& c) {
    c.Base<Component>();
    FIELDS(c, cameras);
}

struct CameraManager::HiddenObjectCameraController {
    explicit HiddenObjectCameraController(CameraRig cameras) : rig(std::move(cameras)) {}
    CameraRig rig;
    // Both keep a reference to rig, so rig has to be declared before them and the struct must stay
    // where it was made.
    CameraMove move{rig};
    CameraScale scale{rig};
    float fullView = 0;
};

void CameraManager::Describe(ClassInfo<CameraManager>& c) {
    c.Base<Component>();
    FIELDS(c, differenceCameras);
}

CameraManager::CameraManager() = default;
CameraManager::~CameraManager() = default;

void CameraManager::Init() {
    if (!GameController::HasInstance() || !Game()->Ads()) return;
    // The flag isn't needed: the update measures the camera's viewport afresh.
    Game()->Ads()->OnBannerActiveChanged.Add(this,
                                             [this](bool) { CallLater(0, [this] { UpdateCameraRestrictions(); }); });
}

void CameraManager::SetCameraType(HOModeType mode) {
    const auto config = engine::AssetStore::GetBuiltIn<CameraConfig>(CameraConfigPath);
    // Thrown before anything is changed, so the former mode and view stay whole.
    if (!config) throw LevelBuildError(std::string("there is no builtin/") + CameraConfigPath);
    currentHOMode = mode;
    const Ref<engine::Camera> own = Get<engine::Camera>();
    own->SetEnabled(!IsDifferenceMode());
    differenceCameras->Object().SetActive(IsDifferenceMode());
    // A new controller also forgets any travel, glide or zoom of the level before.
    controller = MakeShared<HiddenObjectCameraController>(
        CameraRig(IsDifferenceMode() ? differenceCameras->GetCameras() : std::vector{own}, config));
    controller->rig.SetPosition({});
    UpdateCameraRestrictions();
}

Ref<engine::Camera> CameraManager::CameraFor(int layer) const {
    if (!IsDifferenceMode()) return Get<engine::Camera>();
    // Any layer but the right one belongs to the left picture, also the 0 that MainCamera passes.
    return differenceCameras->GetCameras().at(layer == LevelScene::RightLayer ? 1 : 0);
}

bool CameraManager::WasPinched() const { return controller && controller->move.WasPinched(); }
bool CameraManager::WasPushed() const { return controller && controller->move.WasPushed(); }

void CameraManager::SetDestinationPosition(Vector3 position, Action<> callback) {
    controller->move.SetHintPosition(position.XY(), std::move(callback));
}

void CameraManager::SetMove(Vector3 position) { controller->move.SetMove(position.XY()); }
bool CameraManager::HintInput() const { return controller && controller->move.HintInput(); }
void CameraManager::ScaleToSize(float size) { controller->scale.ScaleToSize(size); }
std::pair<float, float> CameraManager::GetCameraZoomRestrictions() const { return controller->rig.GetRestrictions(); }
int CameraManager::ScreensAcross() const {
    const CameraRig& rig = controller->rig;
    // Rounded down, but at least 1: a room 30 wide seen 12 at a time gives 2.
    return std::max(int(rig.Config().rightBorder / rig.Main()->ViewSize().x), 1);
}

void CameraManager::UpdateCameraRestrictions() {
    if (controller) controller->rig.SetSize(GetCameraZoomRestrictions().second);
}

void CameraManager::OnLateFrame() {
    // The copy keeps the controller alive if a callback during the update calls SetCameraType.
    if (const auto running = controller) {
        const bool takesInput = enabled && !locked;
        // Runs without input too, since a travel goes on while the player is locked out.
        running->move.FrameUpdate(takesInput);
        if (takesInput) running->scale.FrameUpdate();
        // The screen may have another shape by now. Who saw all of the room still does.
        const float before = std::exchange(running->fullView, running->rig.GetRestrictions().second);
        // If the full view shrinks from 5 to 4.5, a size of 5 becomes 4.5, while 3 stays 3.
        // fullView starts at 0, so the first frame takes the full view whatever the size was.
        running->rig.SetSize(running->rig.Size() >= before ? running->fullView : running->rig.Size());
    }
    OnUpdated.Raise();
}
