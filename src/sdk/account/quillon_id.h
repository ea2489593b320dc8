#pragma once
#include "sdk/account/account.h"

namespace QuillonSDK {

class QuillonIdService;
struct IQuillonIdOverlayListener;
struct ITwoStepRegistrationListener;
struct QuillonIdResult;

// The player's account with the maker. Everybody has one, a guest's at first; its token says who plays to the game
// server, the help desk and the maker's other services:
//     if (const auto& account = QuillonId::CurrentAccount()) request.token = account->Token();
struct QuillonId {
    static const Shared<QuillonIdService>& Service();
    static void OverrideService(Shared<QuillonIdService> service); // for tests; none: a new one at the next use

    // None before the first answer of the server on a new device, and while the player changes accounts.
    static const Shared<Account>& CurrentAccount();
    static const std::string& CountryCode();
    static void Init(Action<bool> callback);

    // Opens the account's windows; the listener hears how they close.
    static void Show(Shared<IQuillonIdOverlayListener> overlayListener,
                     Shared<ITwoStepRegistrationListener> twoStepListener = {});
    static void Close();

    // Each calls back once.
    static void RestoreAccount(const std::string& sharedToken, Action<QuillonIdResult> callback);
    static void FastFacebookAuth(const std::string& facebookToken, Action<QuillonIdResult> callback);
    static void LinkFacebook(const std::string& facebookToken, Action<QuillonIdResult> callback);
    static void LinkGooglePlay(const std::string& authCode, Action<QuillonIdResult> callback);
};

} // namespace QuillonSDK

using QuillonSDK::QuillonId;
