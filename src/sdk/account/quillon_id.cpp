/*
 * Four of the account's static calls, each handing its argument and the callback to
 * AccountOperation::Start with the promise type that does the work; no token is looked at here, so
 * an empty one is passed on as it is.
 */
#include "sdk/account/quillon_id.h"

#include "sdk/account/account_operations.h"
#include "sdk/account/quillon_id_analytics.h"

namespace QuillonSDK {

void QuillonId::RestoreAccount(const std::string& sharedToken, Action<QuillonIdResult> callback) {
    AccountOperation::Start<RestoreAccountPromise>(callback, sharedToken);
}

void QuillonId::FastFacebookAuth(const std::string& facebookToken, Action<QuillonIdResult> callback) {
    AccountOperation::Start<FastFacebookAuthPromise>(callback, facebookToken);
}

void QuillonId::LinkFacebook(const std::string& facebookToken, Action<QuillonIdResult> callback) {
    AccountOperation::Start<LinkFacebookPromise>(callback, facebookToken);
}

void QuillonId::LinkGooglePlay(const std::string& authCode, Action<QuillonIdResult> callback) {
    AccountOperation::Start<LinkGooglePlayPromise>(callback, authCode);
}

} // namespace QuillonSDK
