#pragma once
#include "sdk/overlays/framework/overlay_impl.h"
#include "sdk/requests/server_request.h"

namespace QuillonSDK {

// The account's windows by name; quillon_id_overlay.cpp says where their layouts lie.
namespace ViewNames {
inline constexpr const char *CANVAS = "Canvas", *HEADER = "Header", *LOADING_SCREEN = "LoadingScreen",
                            *NO_CONNECTION = "NoConnection", *ERROR_WINDOW = "ErrorWindow",
                            *CODE_ENTERING = "CodeEntering", *CONNECTED_ACCOUNT = "ConnectedAccount",
                            *EMAIL_OR_FB_CONNECTION = "EmailOfFbConnection", *SETTINGS = "Settings",
                            *LOGIN_WITH_EMAIL = "LoginWithEmail", *MAIN_WINDOW = "MainWindow", *SIGN_OUT = "SignOut",
                            *SUCCESSFUL_CONNECTION = "SuccessfulConnection", *SYNC_ACCOUNT = "ApproveAccount";
} // namespace ViewNames

// The account's windows, upright or across.
class QuillonIdOverlay : public OverlayImpl {
public:
    explicit QuillonIdOverlay(bool isPortrait);

    // Whether so many social logins are offered in a window of their own, before the one for the address: where the
    // screen is too wide for both in one.
    bool ShouldLoginScreenBeSplitted(int authButtonsCount) const;
    // Each calls back once, when the player has answered; at once when the windows have closed meanwhile.
    virtual void OpenErrorWindow(const ErrorData& errorData, Action<> callback);
    // Without `cancel` one can only try again.
    virtual void OpenNoConnectionWindow(Action<> retry, Action<> cancel = {});

private:
    const bool isPortrait;
};

// Hands out the one that fits the screen; both are kept.
class QuillonIdOverlayFactory {
public:
    virtual ~QuillonIdOverlayFactory() = default;
    virtual Shared<QuillonIdOverlay> GetCurrentOverlay();

private:
    Shared<QuillonIdOverlay> landscapeOverlay, portraitOverlay;
};

// A request whose failure the player sees: an error that the server explains, or that there is no connection, and then
// he may try again. ResultPromise is resolved once, with the answer that all of this ends in; for one that failed
// ErrorPromise comes first, before the player has read of it. Too early for another code is nobody's business.
template <class T> struct ServerRequestController {
    ServerRequestController(Ref<QuillonIdOverlay> overlay, Shared<IServerRequest<T>> request, bool cancelable)
        : overlay(std::move(overlay)), request(std::move(request)), cancelable(cancelable) {
        Send();
    }

    const Shared<ServerPromise<T>> ResultPromise = MakeShared<ServerPromise<T>>(),
                                   ErrorPromise = MakeShared<ServerPromise<T>>();

private:
    // Whoever made it needn't keep it: a copy is under way.
    void Send() const {
        request->Send()->Done([self = *this](const ServerResponse<T>& response) { self.OnAnswer(response); });
    }
    void OnAnswer(const ServerResponse<T>& response) const {
        const auto finish = [result = ResultPromise, response] { result->Resolve(response); };
        const auto fail = [error = ErrorPromise, response, finish] {
            error->Resolve(response);
            finish();
        };
        if (!response.isError) return finish();
        if (!overlay || response.IsTooEarlyResendError()) return fail();
        if (response.internalClientError) {
            ErrorPromise->Resolve(response);
            return overlay->OpenErrorWindow(*response.internalClientError, finish);
        }
        overlay->OpenNoConnectionWindow([self = *this] { self.Send(); }, cancelable ? Action<>(fail) : Action<>());
    }

    const Ref<QuillonIdOverlay> overlay;
    const Shared<IServerRequest<T>> request;
    const bool cancelable;
};

} // namespace QuillonSDK
