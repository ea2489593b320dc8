/*
 * Gathers what the game asks of the device: its identity, links that lead outside, graphics
 * quality, frame rate and touch. Most functions pass straight to the engine or the settings; the
 * rest add a rule, such as which links may be opened or which id stands in for a shared one. The
 * only state kept in memory here is the frame rate mode, which SetFPSMode stores and
 * OnMatch3Started reads. A substitute device id lives in LocalStorage instead.
 */
#include "data/device/app_utils.h"

#include "core/settings/game_settings.h"
#include "core/settings/general_settings.h"
#include "core/settings/outside_addresses.h"
#include "core/settings/resource_manager.h"
#include "data/time/date_time_utils.h"
#include "engine/device/device.h"
#include "engine/draw/screen.h"
#include "engine/input/pointer_events.h"
#include "engine/text/regex.h"
#include "engine/text/unicode.h"
#include "engine/web/door.h"
#include "match3/levels/level_load_controller.h"
#include "network/server/game_server.h"
#include "persistence/local_storage.h"

namespace {

// What devices without an id of their own report, all the same.
constexpr std::string_view ZERO_ANDROID_DEVICE_ID = "dd4b21e9ef71e1291183a46b913ae6f2";

// Stays High until SetFPSMode is called, and isn't saved here, so it has to be set again after
// each start of the game.
FPSMode fpsMode = FPSMode::High;

bool MayBeOpened(const std::string& url, const std::string& storeScheme) {
    const size_t colon = url.find(':');
    if (colon == std::string::npos) return false;
    const std::string scheme = engine::ToLower(std::string_view(url).substr(0, colon));
    if (scheme == "http" || scheme == "https") return !engine::Web::LeadsIntoHouse(url);
    if (scheme == "mailto") return url.find('?') == std::string::npos; // some mail programs add the files that it names
    // The scheme is in lower case by now, so storeScheme has to be written that way to match.
    return scheme == storeScheme;
}

} // namespace

// A stored substitute wins over the device's own id from then on, which keeps the answer the same
// between calls.
std::string AppUtils::GetDeviceId() {
    const std::string own = engine::Device::UniqueId();
    std::string substitute = LocalStorage::GetFakeDeviceId();
    if (substitute.empty() && own == ZERO_ANDROID_DEVICE_ID) {
        // The time in milliseconds tells apart devices that report the same id. It has to be saved
        // at once, or the next call would make another.
        substitute = own + "_" + std::to_string(DateTimeUtils::GetCurrentTimeInMs());
        LocalStorage::SaveFakeDeviceId(substitute);
    }
    return substitute.empty() ? own : substitute;
}

std::string AppUtils::GetActualUserId() { return GameServer::Instance().GetActualId(); }

std::string AppUtils::GetMobileOSVersion() {
    static const engine::Regex version("\\d+\\.\\d+(\\.\\d+)?");
    const std::string system = GetOperatingSystem();
    // Takes the first match: "Android 8.1.0" gives "8.1.0". Without a match the whole name is
    // returned.
    const auto match = version.Find(system);
    return match ? system.substr(match->start, match->length) : system;
}

std::string AppUtils::GetDeviceModel() { return engine::Device::Model(); }
std::string AppUtils::GetOperatingSystem() { return engine::Device::OperatingSystem(); }

void AppUtils::OpenLinkInNewTab(const std::string& url, bool isfbLink) {
    const auto addresses = ResourceManager::GetResource<OutsideAddresses>("OutsideAddresses");
    // With the app installed, its configured page is opened in place of url. Without it, url has
    // to pass MayBeOpened like any other link.
    if (isfbLink && CheckPackageAppIsPresent(addresses->socialApp))
        engine::Device::OpenAddress(addresses->socialAppPage);
    else if (MayBeOpened(url, addresses->storeScheme))
        engine::Device::OpenAddress(url);
    else
        Log::Warning("refused to open a link of another kind than web, mail and store");
}

bool AppUtils::CheckPackageAppIsPresent(const std::string& package) { return engine::Device::HasApp(package); }

void AppUtils::LogToOrbisServer(std::string_view s) { Log::Error(s); }

void AppUtils::LogToOrbisServerWithLevel(std::string_view s) {
    // The number is 0 as long as there is no level controller.
    const int level = LevelLoadController::HasInstance() ? LevelLoadController::Instance()->LoadedLevelNum() : 0;
    LogToOrbisServer(std::string(s) + " levelNum:" + std::to_string(level));
}

AssetBundlesVariant AppUtils::GetAssetBundleVariant() {
    using enum GeneralSettings::GraphicsQuality;
    // A forced quality returns at once; only ByScreenSize leaves the switch and goes on to
    // measure.
    switch (ResourceManager::GetGeneralSettings()->graphicsQuality) {
    case ForceSD:
        return AssetBundlesVariant::GraphicsSD;
    case ForceHD:
        return AssetBundlesVariant::GraphicsHD;
    case ByScreenSize:
        break;
    }
    // The shorter side decides, so turning the device changes nothing: 1920 by 1080 is HD, 1280 by
    // 720 is SD, and exactly 900 is still SD.
    const bool large = std::min(engine::Screen::Width(), engine::Screen::Height()) > 900;
    return large ? AssetBundlesVariant::GraphicsHD : AssetBundlesVariant::GraphicsSD;
}

void AppUtils::SetDefaultFPSMode() {
    // Never picks Low; that mode comes only from a direct call of SetFPSMode.
    SetFPSMode(GetAssetBundleVariant() == AssetBundlesVariant::GraphicsHD ? FPSMode::High : FPSMode::Medium);
}

void AppUtils::SetFPSMode(FPSMode mode) {
    fpsMode = mode;
    OnLocationStarted();
}

// Runs at 60 whatever the mode, and puts the drag threshold back to the configured value if it was
// changed meanwhile.
void AppUtils::OnLocationStarted() {
    engine::Device::SetTargetFrameRate(60);
    UpdateDragThreshold(ResourceManager::GetGameSettings()->sceneDragThreshold);
}

// The one place where the mode counts: Low gives 30, High and Medium both 60.
void AppUtils::OnMatch3Started() { engine::Device::SetTargetFrameRate(fpsMode == FPSMode::Low ? 30 : 60); }

void AppUtils::EnableScreenSleep(bool value) { engine::Device::AllowScreenSleep(value); }

void AppUtils::UpdateDragThreshold(int pixels) { engine::Pointers::SetDragThreshold(float(pixels)); }
