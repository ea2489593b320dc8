#pragma once
#include "persistence/bundles/asset_bundles_loader.h"

#include <string>

enum class FPSMode { High, Medium, Low };

// The device, as the game sees it.
namespace AppUtils {

// ---- Who this is
// What the servers know this device by. A device without an id of its own gets one that it keeps.
std::string GetDeviceId();
std::string GetActualUserId();
inline std::string GetCurrentPlatform() { return "android"; }
inline std::string GetAppVersion() { return "1.0"; }
std::string GetMobileOSVersion(); // the numbers alone, if there are some
std::string GetDeviceModel();
std::string GetOperatingSystem();

// ---- Outside
// Opens web addresses, mail addresses and pages of the store; anything else is refused. Our page in the social network
// opens in its app where that is installed.
void OpenLinkInNewTab(const std::string& url, bool isfbLink = false);
bool CheckPackageAppIsPresent(const std::string& package);

// Tells the makers of a state that must not be. Never fails.
void LogToOrbisServer(std::string_view s);
void LogToOrbisServerWithLevel(std::string_view s); // and which match-3 level was loaded

// ---- Picture and touch
AssetBundlesVariant GetAssetBundleVariant();
void SetDefaultFPSMode();
void SetFPSMode(FPSMode mode);
void OnLocationStarted();
void OnMatch3Started();
void UpdateDragThreshold(int pixels);
void EnableScreenSleep(bool value);

} // namespace AppUtils
