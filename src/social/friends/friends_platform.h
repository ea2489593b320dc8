#pragma once
#include "core/singletons/mono_singleton.h"

enum class InvitationType { MainScene };
enum class ShareType { LevelCompleted };
enum class SocialShareType { LevelCompleted, LocationCompleted };

// The social network. So far one can only be known there.
class FacebookSocialPlatform : public Watched {
public:
    void InitFbSdk(Action<> callback) { callback(); } // calls back in any case
    bool IsLoggedIn() const { return !AccessToken().empty(); }
    void LoginToFb(Action<> callback);
    void FacebookLogout();
    void LogOutFromFacebookIfNotLinked(); // to the maker's account
    std::string AccessToken() const;
    std::string UserId() const;
    void LoadFriends(Action<> callback) { callback(); }
    void FBCheckInvitee() {}
    Event<bool> OnFbLogin; // whether it succeeded
};

// The player's friends there.
class SocialController : public MonoSingleton<SocialController> {
public:
    static bool IsShareAvailable(SocialShareType type) { return false; }
    static void ShareNative(SocialShareType type, const std::string& id) {}
    static void TryOpenInviteFriends(InvitationType type) {}
    static bool IsShareAvailable(ShareType type) { return false; }
    const Shared<FacebookSocialPlatform> FriendsPlatform = MakeShared<FacebookSocialPlatform>();
};
