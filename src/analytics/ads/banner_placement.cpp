/*
 * Keeps cameras and scene objects in step with the banner. A follower binds to the ads controller
 * when it is enabled, or at the game start if there is none yet, takes over the present state and
 * then hears of changes. A camera answers by raising its viewport and writing the banner's share
 * of the screen height to SafeArea::covered, which the cameras share; the activator just switches
 * its object.
 */
#include "analytics/ads/banner_placement.h"

#include "analytics/ads/ads_controller.h"
#include "core/game/game_controller.h"
#include "core/scenes/scene_loader.h"
#include "engine/draw/camera.h"
#include "engine/draw/screen.h"
#include "engine/ui/safe_area.h"

namespace Screen = engine::Screen;

// ---- Binding

void BannerFollower::OnEnabled() {
    if (GameController::HasInstance() && Game()->Ads()) return Subscribe();
    if (SceneLoader::HasInstance()) SceneLoader::Instance()->OnGameStart.Add(this, &BannerFollower::Subscribe);
}

void BannerFollower::Subscribe() {
    adsController = Game()->Ads();
    // The event tells only of changes, so a banner that is already up has to be taken over here.
    OnBannerActiveChanged(adsController->IsBannerActive);
    adsController->OnBannerActiveChanged.Add(this, &BannerFollower::OnBannerActiveChanged);
    // Bound now: a later game start must not add the handler a second time.
    if (SceneLoader::HasInstance()) SceneLoader::Instance()->OnGameStart.RemoveAll(this);
}

void BannerFollower::UnSubscribe() {
    if (adsController) adsController->OnBannerActiveChanged.RemoveAll(this);
    adsController = nullptr;
    // For a follower that is disabled while it still waits for a controller.
    if (SceneLoader::HasInstance()) SceneLoader::Instance()->OnGameStart.RemoveAll(this);
}

// ---- Cameras

void CameraBannerSafeArea::Describe(ClassInfo<CameraBannerSafeArea>& c) {
    c.Base<Component>();
    c.Needs<engine::Camera>();
    FIELDS(c, debugDevice);
}

void Describe(EnumNames<CameraBannerSafeArea::DebugDevice>& names) {
    using D = CameraBannerSafeArea::DebugDevice;
    names.Add("None", D::None).Add("iPhoneX", D::iPhoneX);
}

// Taken before any banner has moved the picture; both raising and restoring start from this
// rectangle, so repeated changes don't add up.
void CameraBannerSafeArea::OnCreated() { defaultCameraRect = Get<engine::Camera>()->viewport; }

void CameraBannerSafeArea::OnEnabled() {
    list.push_back(this);
    BannerFollower::OnEnabled();
}

void CameraBannerSafeArea::OnDisabled() {
    // Drops entries whose camera is already gone along with this one.
    std::erase_if(list, [this](const auto& each) { return !each || each == this; });
    BannerFollower::OnDisabled();
    engine::SafeArea::covered = 0;
}

void CameraBannerSafeArea::UpdateSubscribtions() {
    // Walks over a copy, so that the list may change while the followers are bound again.
    for (const Ref<CameraBannerSafeArea>& each : std::vector(list)) {
        if (!each) continue;
        // Leaves the old controller first; Subscribe then overwrites the reference to it.
        each->UnSubscribe();
        each->Subscribe();
    }
}

void CameraBannerSafeArea::CalculateSafeArea() {
    Rect viewport = defaultCameraRect;
    // Replaces the lower edge and keeps the height, so the picture moves up and isn't squeezed.
    viewport.y = GetBannerHeightOffset() + GetSafeAreaOffset();
    Get<engine::Camera>()->viewport = viewport;
    engine::SafeArea::covered = GetBannerHeightOffset();
}

void CameraBannerSafeArea::SetDefaultCameraRect() {
    Get<engine::Camera>()->viewport = defaultCameraRect;
    engine::SafeArea::covered = 0;
}

// ---- How high

float CameraBannerSafeArea::GetPixelHeight() { return Screen::Dpi() / 160; }
float CameraBannerSafeArea::GetBannerHeight() { return Screen::Height() / GetPixelHeight() <= 720 ? 50 : 90; }
// At 320 dpi a unit is 2 pixels. A screen 1280 high has 640 units, so the banner has 50, which is
// 100 pixels or 0.078 of the height; one 1920 high has 960, so it has 90, which is 180 pixels or
// 0.094.
float CameraBannerSafeArea::GetBannerHeightOffset() { return GetPixelHeight() * GetBannerHeight() / Screen::Height(); }
float CameraBannerSafeArea::GetSafeAreaOffset() const { return GetSafeArea().y / Screen::Height(); }

Rect CameraBannerSafeArea::GetSafeArea() const {
    if (debugDevice == DebugDevice::None) return Screen::SafeArea();
    const Vector2 size{float(Screen::Width()), float(Screen::Height())};
    // Shares of the screen, so it fits any resolution: a height of 2000 gives 112 pixels free at
    // the bottom and none at the top.
    return {0.054187194f * size.x, 0.056f * size.y, 0.89162564f * size.x, 0.944f * size.y};
}

// ---- Things that belong to it

void SceneletBannerActivator::Describe(ClassInfo<SceneletBannerActivator>& c) {
    c.Base<Component>();
    FIELDS(c, obj);
}

void SceneletBannerActivator::OnBannerActiveChanged(bool value) {
    if (obj) obj->SetActive(value);
}
