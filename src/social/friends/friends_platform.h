#pragma once
#include "core/singletons/mono_singleton.h"
#include "economy/products/products_pack.h"
#include "social/sharing/share_platforms.h"

namespace engine {
class Sprite;
class Texture;
struct WebAnswer;
} // namespace engine

enum class InvitationType { MainScene, ReminderBetweenLevels, Reward, ReminderLivesPopup };

// How the social network is asked for anything.
struct IFBGraphAPIRequester {
    using Answer = Action<const engine::WebAnswer&>;
    virtual ~IFBGraphAPIRequester() = default;
    virtual void API(const std::string& query, const std::string& method, Answer callback,
                     const std::string& formData = {}) = 0;
};
struct FBSDKGraphAPIRequester : IFBGraphAPIRequester {
    void API(const std::string& query, const std::string& method, Answer callback,
             const std::string& formData = {}) override;
};
// For a game on a web page: questions only, with the token in the address.
struct WebGLGraphAPIRequester : IFBGraphAPIRequester {
    void API(const std::string& query, const std::string& method, Answer callback,
             const std::string& formData = {}) override;
    static std::string AddressOf(const std::string& query, const std::string& token);
};

// Somebody on the social network.
class FBFriend : public Watched {
public:
    FBFriend(std::string id, std::string name, std::string pictureUrl, bool isSilhouette)
        : FriendId(std::move(id)), FriendName(std::move(name)), FriendPictureUrl(std::move(pictureUrl)),
          IsSilhouetteStatus(isSilhouette) {}
    const std::string FriendId, FriendName, FriendPictureUrl;
    const bool IsSilhouetteStatus;                                 // without a picture of his own
    const Shared<engine::Sprite>& Icon() const { return picture; } // none until it was loaded
    void GetUserImage(Action<Shared<engine::Sprite>> callback);    // says nothing when it fails

private:
    Shared<engine::Sprite> picture;
};
using FriendList = std::vector<Shared<FBFriend>>;

// The game's one way to the social network: who the player is there, his friends, and what he sends them. Of each kind
// of question only the last asker is answered.
class FacebookSocialPlatform : public Watched {
public:
    static constexpr int MAX_RECIPIENTS = 50;
    using FriendsAnswer = Action<const FriendList*>; // null: there are none to be had

    // ---- Being there
    void InitFbSdk(Action<> callback); // calls back in any case
    bool IsLoggedIn() const { return isLoggedIn; }
    void Login(Action<bool> callback); // hears only of success
    void LoginToFb(Action<> whenNobodyAnswers);
    // If the network can be reached. A reward is paid with the first log-in ever.
    void LoginToFbWithInternetChecking(Ref<Products::ProductsPack> reward, Action<bool> onLogin);
    void TryLoginToFB(Action<bool> onLogin); // whoever was never there sees first what it brings
    void FacebookLogout();
    void LogOutFromFacebookIfNotLinked(); // to the maker's account, and not logged in by it either
    void PayReward();                     // for the first log-in ever, if this garden hasn't had it
    void FBCheckInvitee() {}
    Event<bool> OnFbLogin; // whether it succeeded
    Event<> OnFbLogout;
    std::string AccessToken() const;
    std::string GetUserId() const;
    std::string UserId() const { return IsLoggedIn() ? GetUserId() : ""; }
    void GetFbName(Action<std::string> callback);
    std::string NamePlayer;

    // ---- Friends
    void LoadFriends(FriendsAnswer callback);          // those who play
    void LoadInvitableFriends(FriendsAnswer callback); // those who don't; silent while nobody is logged in
    const FriendList& GetFriends() const { return friends; }
    const FriendList& GetInvitableFriends() const { return invitableFriends; }
    Shared<FBFriend> GetFriendById(std::string_view id) const { return Find(friends, id); }
    Shared<FBFriend> GetInvitableFriendById(std::string_view id) const { return Find(invitableFriends, id); }
    int GetFriendsAmount() const { return IsLoggedIn() ? int(friends.size()) : -1; }
    bool HaveAnyFriend() const { return IsLoggedIn() && !friends.empty(); }
    bool IsFriendsReceived = false;
    bool canFrendiesFueCheckWindows = false; // the friends to be invited have come
    void GetUserImage(const std::string& socialId, const std::string& id,
                      Action<std::string, Shared<engine::Sprite>> callback);
    void CheckPermissions(Action<bool> callback); // whether friends may be seen; else asks for it

    // ---- What is sent to them, to fifty at a time
    using Ids = std::vector<std::string>;
    void InviteFriends(const Ids& to, InvitationType type, size_t start = 0, bool first = true);
    void FacebookAskLives(const Ids& to, Action<bool> callback) {
        SendLives(to, "FacebookIncomingRequest", std::move(callback));
    }
    void FacebookSendLives(const Ids& to, Action<bool> callback) {
        SendLives(to, "FacebookIncomingGift", std::move(callback));
    }
    void GetFBRequestInfo(const Ids& requestIds, Ids inviterIds, size_t index = 0); // who invited the player
    std::string GetFBInviterId() const { return inviters.empty() ? "" : inviters.front(); }

    // ---- Windows
    void TryOpenInviteFriends(InvitationType type);
    void TryOpenFrendiesPopUp();
    void TryOpenAskLives() { OpenLivesDialog(true); }
    void TryOpenSendLifes() { OpenLivesDialog(false); }
    void CheckForInviteFriendsByLevelCompleted();
    void CheckForInviteFriendsAfterMessenges(int accepted, int sent);
    void ClearInternalFbCallBack() { afterLogin = {}; }

    std::unique_ptr<IFBGraphAPIRequester> GraphAPIRequester = std::make_unique<FBSDKGraphAPIRequester>();

private:
    void FacebookOnLogin(bool success);
    void InvokeFBFriendsReady(const FriendList* list);
    void InvokeInvitableFriendsReady();
    static std::optional<FriendList> ParseFriends(const engine::WebAnswer& reply);
    static Shared<FBFriend> Find(const FriendList& list, std::string_view id);
    using RequestResult = Action<bool, std::string>; // whether it was sent, and its number
    void AppRequest(const Ids& to, size_t start, const std::string& text, const std::string& data,
                    RequestResult result);
    void SendLives(const Ids& to, const char* textKey, Action<bool> callback);
    void MakeFacebookAppRequests(const Ids& to, const std::string& text, Action<bool> callback, size_t start);
    void OpenLivesDialog(bool asks);
    void OpenLoggedIn(Action<> open);

    bool isInit = false, isLoggedIn = false;
    FriendList friends, invitableFriends;
    FriendsAnswer onFriends, onInvitable;
    Action<> afterLogin;
    Event<bool> loginWaiters; // each hears once
    Action<bool> onPermission, onLives;
    Ids inviters;
    OrderedMap<std::string, Shared<engine::Sprite>> pictures;
    Ref<Products::ProductsPack> reward;
};

// Owns the social network, and the ways to share something.
class SocialController : public MonoSingleton<SocialController> {
public:
    const Shared<FacebookSocialPlatform> FriendsPlatform = MakeShared<FacebookSocialPlatform>();

    void Init() override;
    void OnFocus(bool focus) override { native.OnApplicationFocusCallback(focus); }

    static bool IsShareAvailable(SocialShareType type);
    static void ShareNative(SocialShareType type, const std::string& id);
    bool Share(SocialShareType type, const std::string& id); // whether the player is logged in
    void ShareWithLogin(SocialShareType type, const std::string& id);
    static void OnShare(SocialShareType type, const std::string& id, SocialShareResult result);
    static void TryOpenInviteFriends(InvitationType type) {
        CreateInstance(false)->FriendsPlatform->TryOpenInviteFriends(type);
    }

private:
    FBSocialShareLinkPlatform social;
    AndroidFacebookSocialSharePlatform native;
};

// Whom the player knows there: OverTheFence().IsLoggedIn()
inline FacebookSocialPlatform& OverTheFence() { return *SocialController::CreateInstance(false)->FriendsPlatform; }
