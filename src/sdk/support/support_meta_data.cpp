/*
 * Takes a snapshot of the device and the game when constructed, and names its fields for the wire.
 * The constructor asks CoreSDK and a few other sources in its initializer list, cleaning up
 * numbers that come as text, and then fills in a missing language. Describe pairs each field with
 * its key. Nothing refreshes a record later, so a new letter needs a new one.
 */
#include "sdk/support/support_meta_data.h"

#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "data/device/app_utils.h"
#include "engine/draw/screen.h"
#include "sdk/core/core_constants.h"
#include "sdk/core/core_sdk.h"
#include "sdk/overlays/localization_manager.h"

namespace QuillonSDK {

// "12,345 MB"
static int MegabytesOf(std::string text) {
    // Unit and separators go first, so "12,345 MB" becomes "12345". Other units aren't converted:
    // "12.5 GB" becomes "12.5G", which is no number and gives 0.
    std::erase_if(text, [](char c) { return c == ',' || c == 'M' || c == 'B' || c == ' '; });
    // The second argument is where the search starts: at 1 behind a leading minus, else at 0. So
    // "-1" passes and gives -1.
    const bool isNumber = !text.empty() && text.find_first_not_of("0123456789", text[0] == '-') == text.npos;
    return isNumber ? std::atoi(text.c_str()) : 0;
}

SupportMetaData::SupportMetaData()
    : applicationId(CoreSDK::GetBundleId()), applicationVersion(AppUtils::GetAppVersion()),
      applicationName("Brookhollow"), applicationVersionCode(ResourceManager::GetGeneralSettings()->GetBuildNumber()),
      deviceModel(CoreSDK::GetDeviceModel()), deviceManufacturer(CoreSDK::GetDeviceManufacturer()),
      openGlVersion(CoreSDK::GetOpenGLVersion()), batteryLevel(std::atoi(CoreSDK::GetBatteryLevel().c_str())),
      spaceTotal(MegabytesOf(CoreSDK::GetSpaceTotal())), spaceFree(MegabytesOf(CoreSDK::GetSpaceFree())),
      screenWidth(CoreSDK::GetScreenWidth()), screenHeight(CoreSDK::GetScreenHeight()),
      screenDensity(engine::Screen::Dpi()), cpuModel(CoreSDK::GetCpuModel()), cpuMake(CoreSDK::GetCpuMake()),
      deviceRam(CoreSDK::GetDeviceRam()), osVersion(CoreSDK::GetOsVersion()), osPlatform(CoreSDK::GetOsPlatform()),
      network(CoreSDK::IsWiFi() ? 1 : 2), carrier(CoreSDK::GetCarrier()), country(CoreSDK::GetCountry()),
      language(CoreSDK::GetLanguage()), sdkVersion(CoreConstants::CORE_VERSION), userId(CoreSDK::GetGameUserId()),
      googleId(OrNull(CoreSDK::GetAdvertiseId())), deviceId(OrNull(CoreSDK::GetDeviceId())),
      installId(CoreSDK::GetInstallUid()), macAddress(CoreSDK::GetMacAddress()) {
    // The device's own language goes first; the one the game is shown in steps in if the device
    // names none. SupportServer::Init chooses in the same way.
    if (language.empty()) language = LocalizationManager::LanguageCode();
}

// These keys, not the member names, are what the desk reads: a member can be renamed freely, a key
// can't.
void SupportMetaData::Describe(ClassInfo<SupportMetaData>& c) {
    c.Field("app_id", &SupportMetaData::applicationId);
    c.Field("app_version", &SupportMetaData::applicationVersion);
    c.Field("app_version_code", &SupportMetaData::applicationVersionCode);
    c.Field("app_name", &SupportMetaData::applicationName);
    c.Field("device_model", &SupportMetaData::deviceModel);
    c.Field("device_manufacturer", &SupportMetaData::deviceManufacturer);
    c.Field("opengl_version", &SupportMetaData::openGlVersion);
    // Read with atoi, so a text that doesn't begin with a number goes out as 0.
    c.Field("battery_level", &SupportMetaData::batteryLevel);
    c.Field("battery_status", &SupportMetaData::batteryStatus);
    // A 0 here can also mean that the device's text wasn't a whole number of megabytes.
    c.Field("space_total", &SupportMetaData::spaceTotal);
    c.Field("space_free", &SupportMetaData::spaceFree);
    c.Field("screen_width", &SupportMetaData::screenWidth);
    c.Field("screen_height", &SupportMetaData::screenHeight);
    c.Field("screen_density", &SupportMetaData::screenDensity);
    c.Field("cpu_model", &SupportMetaData::cpuModel);
    c.Field("cpu_make", &SupportMetaData::cpuMake);
    c.Field("device_ram", &SupportMetaData::deviceRam);
    c.Field("os_version", &SupportMetaData::osVersion);
    c.Field("os_plartform", &SupportMetaData::osPlatform);
    // 1 on WiFi, 2 whenever CoreSDK::IsWiFi says no.
    c.Field("network", &SupportMetaData::network);
    c.Field("carrier", &SupportMetaData::carrier);
    c.Field("country", &SupportMetaData::country);
    c.Field("language", &SupportMetaData::language);
    c.Field("sdk_version", &SupportMetaData::sdkVersion);
    // The player's id in the game. The account shows in the request's token instead.
    c.Field("user_id", &SupportMetaData::userId);
    c.Field("gaid", &SupportMetaData::googleId);
    c.Field("udid", &SupportMetaData::deviceId);
    c.Field("iuid", &SupportMetaData::installId);
    c.Field("macaddress", &SupportMetaData::macAddress);
}

} // namespace QuillonSDK
