/*
 * Ties the SDK's settings asset to the engine: it describes the fields, fetches the asset by its
 * name and overwrites part of it with what the server answers. Service addresses are worked out on
 * each request from the asset and the game's base URL, so a change of either shows in the next
 * call.
 */
#include "sdk/core/quillon_settings.h"

#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"

namespace QuillonSDK {

void Describe(EnumNames<AndroidStore>& names) {
    names.Add("GooglePlay", AndroidStore::GooglePlay).Add("Amazon", AndroidStore::Amazon);
}

void Describe(EnumNames<EmulatePlatform>& names) {
    using enum EmulatePlatform;
    names.Add("None", None).Add("Android", Android).Add("IOS", IOS);
    names.Add("Facebook", Facebook).Add("Amazon", Amazon).Add("Web", Web);
}

void QuillonSettings::Describe(ClassInfo<QuillonSettings>& c) {
    c.Base<Asset>();
    // IsProduction is left out on purpose of this list: it is set at each start and doesn't come
    // from the asset.
    FIELDS(c, EmulatePlatformValue, ApplicationId, StringApplicationId, GoogleClientId, IsAutoSessionManagementEnabled,
           InterSessionTime, InitialEventTimerOffset, MaxEventTimerOffset, IosUrlSchemes, AndroidUrlSchemes,
           IsAppleAuthEnabled, IsGoogleAuthAndroidEnabled, IsGoogleAuthIosEnabled, IsGameCenterAuthEnabled,
           IsGooglePlayAuthEnabled, AndroidStore, accountServer, configServer, promoServer, eventServer, supportServer);
}

Ref<QuillonSettings> QuillonSettings::Instance() {
    return ResourceManager::GetResource<QuillonSettings>(QUILLON_SETTINGS_ASSET_NAME);
}

// Whole values are replaced, so an empty list of schemes in the answer clears the old one.
void QuillonSettings::UpdateSettings(const SettingsData& responseData) {
    ApplicationId = responseData.id;
    StringApplicationId = responseData.stringID;
    GoogleClientId = responseData.google.clientID;
    AndroidUrlSchemes = responseData.android.schemes;
    IosUrlSchemes = responseData.ios.schemes;
}

std::string QuillonSettings::AddressOf(std::string QuillonSettings::*server) {
    const std::string address = (*Instance()).*server;
    // An entry with a scheme is taken as it is. Otherwise the two texts are joined without adding
    // a slash: base "B" and entry "/x" give "B/x".
    if (address.find("://") != address.npos) return address;
    const std::string& home = ResourceManager::GetGeneralSettings()->GetBaseURL();
    return home.empty() ? "" : home + address;
}

} // namespace QuillonSDK
