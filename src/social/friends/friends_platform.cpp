#include "social/friends/friends_platform.h"

#include "sdk/account/quillon_id.h"
#include "sdk/overlays/localization_manager.h"
#include "services/social_network/social_network.h"

std::string FacebookSocialPlatform::AccessToken() const { return SocialNetwork::Token(); }
std::string FacebookSocialPlatform::UserId() const { return IsLoggedIn() ? SocialNetwork::Me().id : ""; }
void FacebookSocialPlatform::FacebookLogout() { SocialNetwork::LogOut(); }

void FacebookSocialPlatform::LogOutFromFacebookIfNotLinked() {
    const auto& account = QuillonId::CurrentAccount();
    if (IsLoggedIn() && (!account || !account->IsFacebookLinked(UserId()))) FacebookLogout();
}

void FacebookSocialPlatform::LoginToFb(Action<> callback) {
    using Texts = QuillonSDK::LocalizationManager;
    SocialNetwork::LogIn({Texts::GetText("Service.facebook"), Texts::GetText("Fence.Hint"), Texts::GetText("Fence.Yes"),
                          Texts::GetText("Fence.No")},
                         Action<bool>(this, [this, callback](bool success) {
                             OnFbLogin.Raise(success);
                             if (success) callback();
                         }));
}
