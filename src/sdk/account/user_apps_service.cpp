/*
 * Opens the maker's other games, by starting the app or by showing its store page. Android chooses
 * between the two, iOS hands over the app together with a URL scheme, and the editor knows only
 * the store's web page. Each way first tests the platform id and does nothing if it fails.
 */
#include "sdk/account/user_apps_service.h"

#include "core/settings/outside_addresses.h"
#include "core/settings/resource_manager.h"
#include "data/device/app_utils.h"
#include "engine/text/format.h"
#include "sdk/core/core_sdk.h"

namespace QuillonSDK {
namespace {

constexpr const char *ANDROID_STORE_LINK_FMT = "market://details?id={0}", *IOS_URL_SCHEME_FMT = "quillon{0}",
                     *GOOGLE_PLAY_STORE_LINK_FMT = "{0}/store/apps/details?id={1}";

// It comes from a server and goes into links and to other programs.
bool IsPackage(const std::string& name) {
    // An empty name is refused too. "com.maker.game_2" passes, while "a&b=1" fails at the "&" and
    // so can't add a parameter to a link.
    return !name.empty() && std::ranges::all_of(name, [](char c) {
        return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '.' || c == '_';
    });
}

} // namespace

bool AndroidUserAppsService::IsAppInstalled(const UserApplicationData& app) const {
    // The test comes first, so a malformed id counts as not installed and never reaches CoreSDK.
    return IsPackage(app.platformId) && CoreSDK::IsAppInstalled(app.platformId);
}

void AndroidUserAppsService::OpenApp(const UserApplicationData& app) const {
    if (!IsPackage(app.platformId)) return;
    if (IsAppInstalled(app))
        CoreSDK::OpenInstalledApp(app.platformId);
    else
        AppUtils::OpenLinkInNewTab(engine::Format(ANDROID_STORE_LINK_FMT, app.platformId));
}

void IosUserAppsService::OpenApp(const UserApplicationData& app) const {
    // The scheme is made of the app's own id, not the platform id: an id of 7 gives "quillon7".
    if (IsPackage(app.platformId))
        CoreSDK::OpenInstalledApp(app.platformId, engine::Format(IOS_URL_SCHEME_FMT, app.id));
}

void EditorUserAppsService::OpenApp(const UserApplicationData& app) const {
    const std::string& store = ResourceManager::GetResource<OutsideAddresses>("OutsideAddresses")->storeSite;
    if (IsPackage(app.platformId))
        AppUtils::OpenLinkInNewTab(engine::Format(GOOGLE_PLAY_STORE_LINK_FMT, store, app.platformId));
}

} // namespace QuillonSDK
