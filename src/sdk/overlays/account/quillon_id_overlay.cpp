/*
 * Finds the layout for each account window and chooses between the upright and the across overlay.
 * The constructor picks one lookup function for good and hands it to OverlayImpl, while the
 * factory compares width and height at each call and makes an overlay when it is first wanted. The
 * two functions that open service windows load the window, then let it ask; with the canvas
 * missing or closed they answer without loading.
 */
#include "sdk/overlays/account/quillon_id_overlay.h"

#include "engine/draw/screen.h"
#include "sdk/overlays/account/service_windows.h"

namespace QuillonSDK {
namespace {

// Those without a layout for upright screens have one for both ways.
struct WindowPath {
    std::string_view name;
    const char *landscape, *portrait = nullptr;
};
constexpr WindowPath WindowPaths[] = {
    {ViewNames::CANVAS, "Prefabs/UICanvas", "Prefabs/UICanvas Portrait"},
    {ViewNames::HEADER, "Prefabs/Header/Window - Head"},
    {ViewNames::LOADING_SCREEN, "Prefabs/LoadingScreen/Window - LoadingScreen"},
    {ViewNames::CODE_ENTERING, "Prefabs/CodeEntering/Window - CodeEntering"},
    {ViewNames::CONNECTED_ACCOUNT, "Prefabs/ConnectedAccount/Window - ConnectedAccount"},
    {ViewNames::EMAIL_OR_FB_CONNECTION, "Prefabs/EmailOrFBConnection/Window - EmailOrFBConnection"},
    {ViewNames::SETTINGS, "Prefabs/Settings/Window - Settings"},
    {ViewNames::LOGIN_WITH_EMAIL, "Prefabs/LoginWithEmail/Window - LoginWithEmail"},
    {ViewNames::MAIN_WINDOW, "Prefabs/MainWindow/Window - Main"},
    {ViewNames::SIGN_OUT, "Prefabs/SignOut/Window - SignOut"},
    {ViewNames::SUCCESSFUL_CONNECTION, "Prefabs/SuccessfulConnection/Window - SuccessfulConnection"},
    {ViewNames::NO_CONNECTION, "Prefabs/NoConnection/Window - NoConnection"},
    {ViewNames::ERROR_WINDOW, "Prefabs/ErrorWindow/Window - Error"},
    {ViewNames::SYNC_ACCOUNT, "Prefabs/SyncAccount/Window - SyncAccount"},
};

// The way is a template argument so that each version is a plain function whose address the
// constructor can pass. For CANVAS the upright one gives "Prefabs/UICanvas Portrait"; for HEADER
// both give the same path.
template <bool isPortrait> std::string PathOf(std::string_view windowName) {
    for (const WindowPath& path : WindowPaths)
        if (path.name == windowName) return isPortrait && path.portrait ? path.portrait : path.landscape;
    // A name that isn't in the table gives an empty path, so a new window needs a row there.
    return {};
}

} // namespace

QuillonIdOverlay::QuillonIdOverlay(bool isPortrait)
    : OverlayImpl(isPortrait ? &PathOf<true> : &PathOf<false>), isPortrait(isPortrait) {}

bool QuillonIdOverlay::ShouldLoginScreenBeSplitted(int authButtonsCount) const {
    // The greatest width divided by height at which 1, 2 or 3 logins still share a window with the
    // address. Upright at 1080 by 1920 that is 0.5625: one login stays under 0.6, two exceed 0.53
    // and are split off.
    static const std::vector<float> widestAcross{1.5f, 1.35f}, widestUpright{0.6f, 0.53f, 0.48f};
    const std::vector<float>& widest = isPortrait ? widestUpright : widestAcross;
    // Must come before the lookup, which uses the count less one as index: 0 would reach before
    // the list, and 3 across would reach past its two entries.
    if (authButtonsCount < 1 || authButtonsCount > int(widest.size())) return true;
    // Both sides become float first, for in whole numbers 1080 / 1920 would be 0.
    return float(engine::Screen::Width()) / float(engine::Screen::Height()) > widest[size_t(authButtonsCount - 1)];
}

void QuillonIdOverlay::OpenErrorWindow(const ErrorData& errorData, Action<> callback) {
    if (!Canvas() || !Canvas()->IsOpen()) return callback();
    LoadWindow<ErrorWindow>(ViewNames::ERROR_WINDOW)
        ->Done({this, [errorData, callback](const Ref<ErrorWindow>& window) {
                    // The words are set before Ask opens the window, so the player doesn't see
                    // those of an earlier error.
                    window->UpdateText(errorData.code, errorData.msg);
                    window->Ask(callback);
                }});
}

void QuillonIdOverlay::OpenNoConnectionWindow(Action<> retry, Action<> cancel) {
    if (!Canvas() || !Canvas()->IsOpen()) return cancel();
    LoadWindow<NoConnectionWindow>(ViewNames::NO_CONNECTION)
        ->Done({this, [retry, cancel](const Ref<NoConnectionWindow>& window) { window->Ask(retry, cancel); }});
}

Shared<QuillonIdOverlay> QuillonIdOverlayFactory::GetCurrentOverlay() {
    // A square screen counts as across, since its width isn't less than its height.
    const bool isPortrait = engine::Screen::Width() < engine::Screen::Height();
    Shared<QuillonIdOverlay>& overlay = isPortrait ? portraitOverlay : landscapeOverlay;
    if (!overlay) overlay = MakeShared<QuillonIdOverlay>(isPortrait);
    return overlay;
}

} // namespace QuillonSDK
