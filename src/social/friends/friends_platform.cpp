/*
 * Logs the player in to the social network, loads his friends and their pictures, and sends them
 * requests. A login passes the connection check and LoginToFb and ends in FacebookOnLogin, which
 * on success loads the friends, pays the reward and runs what was put off in afterLogin, and then
 * tells those waiting. Questions go through GraphAPIRequester, and their answers are read by
 * ReadGraph, which gives none for whatever can't be read. Friends and pictures are kept until
 * logout. SocialController at the end shares posts and asks for a login first where one is needed.
 */
#include "social/friends/friends_platform.h"

#include "core/game/game_controller.h"
#include "core/settings/game_settings.h"
#include "core/settings/outside_addresses.h"
#include "core/settings/resource_manager.h"
#include "core/timing/invoke_helper.h"
#include "data/connection/connection_controller.h"
#include "data/connection/network_utilities.h"
#include "data/language/language.h"
#include "economy/windows/small_reward_dialogs.h"
#include "engine/files/preferences.h"
#include "engine/formats/records.h"
#include "network/api/base_game_server_interface.h"
#include "network/server/game_server.h"
#include "persistence/player/input_block.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "sdk/account/quillon_id.h"
#include "sdk/core/core_sdk.h"
#include "sdk/overlays/localization_manager.h"
#include "services/native_dialog/native_dialog.h"
#include "services/sharing/share_sheet.h"
#include "services/social_network/social_network.h"
#include "social/account/social_dialogs.h"
#include "social/invites/invitation_history.h"
#include "social/sharing/share_platforms.h"
#include "ui/ui_constants.h"
#include "ui/windows/type_message.h"
#include "ui/windows/ui_main_controller.h"

namespace {

// ---- What it answers

struct GraphPicture {
    struct Data {
        // These are the names that the Graph API uses in its JSON, here and in the structs below.
        static void Describe(ClassInfo<Data>& c) { FIELDS(c, url, is_silhouette); }
        std::string url;
        bool is_silhouette = false;
    };
    static void Describe(ClassInfo<GraphPicture>& c) { FIELDS(c, data); }
    Data data;
};
struct GraphPerson {
    static void Describe(ClassInfo<GraphPerson>& c) { FIELDS(c, id, name, picture); }
    std::string id, name;
    GraphPicture picture;
};
struct GraphFriends {
    static void Describe(ClassInfo<GraphFriends>& c) { FIELDS(c, data); }
    // Behind a pointer, so that an answer without data can be told from an empty list:
    // ParseFriends gives none for the first and a list of no friends for the second.
    Shared<std::vector<GraphPerson>> data;
};
struct GraphPermissions {
    struct Permission {
        static void Describe(ClassInfo<Permission>& c) { FIELDS(c, permission, status); }
        std::string permission, status;
    };
    static void Describe(ClassInfo<GraphPermissions>& c) { FIELDS(c, data); }
    std::vector<Permission> data;
};
struct GraphRequest {
    static void Describe(ClassInfo<GraphRequest>& c) { FIELDS(c, request, data, from); }
    std::string request, data;
    GraphPerson from;
};
// The body that AppRequest posts.
struct GraphAppRequest {
    static void Describe(ClassInfo<GraphAppRequest>& c) { FIELDS(c, to, message, data); }
    std::vector<std::string> to;
    std::string message, data;
};

// None when there was no answer, or not one like that.
template <class T> std::optional<T> ReadGraph(const engine::WebAnswer& reply) {
    if (reply.Failed()) return {};
    std::optional<T> read(std::in_place);
    try {
        engine::FromJson(reply.body, *read);
    } catch (const engine::FormatError&) {
        // What has been read so far may be half filled, so it is dropped instead of returned.
        return {};
    }
    return read;
}

// Asks for up to 100 people at once. ParseFriends reads that one answer and follows no further
// pages.
const std::string FriendsFields = "?limit=100&fields=id,name,picture.width(128).height(128)";

// The account that was played when somebody logged in here.
constexpr const char* LoggedInAs = "FenceAccount";
// Empty when no account is there. Whoever compares it with the stored one must check for an
// account first, as the stored text may be empty too.
std::string PlayedAccount() {
    const auto& account = QuillonId::CurrentAccount();
    return account ? std::to_string(account->Id()) : "";
}

} // namespace

void FBSDKGraphAPIRequester::API(const std::string& query, const std::string& method, Answer callback,
                                 const std::string& formData) {
    SocialNetwork::Graph(query, method, std::move(callback), formData);
}

std::string WebGLGraphAPIRequester::AddressOf(const std::string& query, const std::string& token) {
    // "/me" becomes "/me?&access_token=" and "/me?fields=name" becomes
    // "/me?fields=name&access_token=", each followed by the token.
    const char* const joint = query.find('?') == query.npos ? "?&access_token=" : "&access_token=";
    return OutsideAddresses::PageOf(&OutsideAddresses::socialSite) + "v2.6" + query + joint + token;
}

void WebGLGraphAPIRequester::API(const std::string& query, const std::string& method, Answer callback,
                                 const std::string&) {
    // Only questions can be asked this way. The app requests, which are posted with a body, need
    // the other requester.
    if (method != "GET") throw std::invalid_argument("Http method " + method + " is not supported!");
    engine::Web::Send({.url = AddressOf(query, SocialNetwork::Token()), .confidential = true}, std::move(callback));
}

void FBFriend::GetUserImage(Action<Shared<engine::Sprite>> callback) {
    if (picture) return callback(picture);
    // An address without "://" is taken as a path on the game's own server and gets its base
    // address in front; a full one is used as it is.
    const std::string home = FriendPictureUrl.find("://") == std::string::npos ? ConstantsNetwork::GetBaseURL() : "";
    InvokeHelper::Invoke(
        NetworkUtilities::LoadPicture(home + FriendPictureUrl, {this, [this, callback](Shared<engine::Sprite> found) {
                                                                    // Kept for the next call, which is then answered at
                                                                    // once. If nothing was found, the next call loads
                                                                    // again.
                                                                    picture = found;
                                                                    callback(found);
                                                                }}));
}

// ---- Being there

void FacebookSocialPlatform::InitFbSdk(Action<> callback) {
    // Both are set as functions, so the page and the session are looked up when they are needed.
    // The session may be authorized only later; until then the visitor is an empty text.
    SocialNetwork::address = [] { return OutsideAddresses::PageOf(&OutsideAddresses::socialSite); };
    SocialNetwork::visitor = [] {
        return BaseGameServerInterface::IsSessionAuthorized()
                   ? "Session " + BaseGameServerInterface::GetCurrentSessionId()
                   : std::string();
    };
    isInit = true;
    isLoggedIn = SocialNetwork::IsLoggedIn();
    // Somebody who is still logged in from before is announced here without passing through
    // FacebookOnLogin, so no friends are loaded and no reward is paid at this point.
    if (isLoggedIn) OnFbLogin.Raise(true);
    SocialNetwork::SayGoodbye();
    callback();
}

std::string FacebookSocialPlatform::AccessToken() const { return SocialNetwork::Token(); }
std::string FacebookSocialPlatform::GetUserId() const { return SocialNetwork::Me().id; }

void FacebookSocialPlatform::Login(Action<bool> callback) {
    // Only success is passed on. After a failed login the caller hears nothing.
    LoginToFbWithInternetChecking({}, Action<bool>([callback](bool success) {
                                      if (success) callback(true);
                                  }));
}

void FacebookSocialPlatform::LoginToFbWithInternetChecking(Ref<Products::ProductsPack> itsReward,
                                                           Action<bool> onLogin) {
    // Kept until PayReward takes it, as the answer to the login comes later.
    reward = itsReward;
    if (SocialNetwork::IsLoggedIn()) return;
    // Several callers may wait for the same login; FacebookOnLogin tells them all at its end.
    loginWaiters.Add(std::move(onLogin));
    const auto tell = [] {
        Windows()->GetWindow(UIConstants::DIALOG_LOST_CONNECTION)->Open({}, {TypeMessage::CheckConnectionFB});
    };
    NetworkUtilities::CheckFBInternetConnection({this, [this, tell](bool isReachable) {
                                                     if (isReachable) return LoginToFb(tell);
                                                     // Without a connection there will be no login, so
                                                     // the waiters are forgotten rather than called, and
                                                     // the window tells the player why.
                                                     loginWaiters.Clear();
                                                     ClearInternalFbCallBack();
                                                     tell();
                                                 }});
}

void FacebookSocialPlatform::LoginToFb(Action<> whenNobodyAnswers) {
    using Texts = QuillonSDK::LocalizationManager;
    // The login can start before a game or save exists. Then, or if no name was entered, the
    // default name is offered.
    std::string name = GameController::HasInstance() && HasSave() ? Game()->GetUserInput("name") : "";
    if (name.empty()) name = Language::Get("PlayerNameDefault", "Common");
    QuillonSDK::CoreSDK::SpeakLikeTheGame();
    const auto onAnswer = [this, whenNobodyAnswers](SocialNetwork::Answer answer) {
        // Silence gets its own message and then counts as a failed login like any other, so the
        // waiters still get their answer.
        if (answer == SocialNetwork::Answer::Silence) whenNobodyAnswers();
        FacebookOnLogin(answer == SocialNetwork::Answer::Yes);
    };
    SocialNetwork::LogIn({Texts::GetText("Service.facebook"), Texts::GetText("Fence.Hint"), name,
                          Texts::GetText("Fence.Found"), Texts::GetText("Fence.Yes"), Texts::GetText("Fence.No")},
                         {this, onAnswer});
}

// He has one name everywhere, the one that he has told last.
static void TakeName(const std::string& name) {
    // Stops when there is no save to write to, and also when the name is the same, which spares a
    // needless save.
    if (!GameController::HasInstance() || !HasSave() || name.empty() || name == Game()->GetUserInput("name")) return;
    Game()->SetUserInput("name", name);
    Save()->SavesData()->ib->isUserInputName = true;
    Save()->SaveAll(false);
}

void FacebookSocialPlatform::FacebookOnLogin(bool success) {
    // The network's own state is asked again, and a login counts only if both this and the answer
    // say yes.
    isLoggedIn = SocialNetwork::IsLoggedIn();
    if (success && isLoggedIn) {
        // Remembers for which account the login was made. LogOutFromFacebookIfNotLinked compares
        // this with the account played later, also after a restart.
        engine::Preferences::SetText(LoggedInAs, PlayedAccount());
        engine::Preferences::Save();
        TakeName(SocialNetwork::Me().name);
        // Nobody waits for this one; it fills the friends list, so that later calls are answered
        // from it.
        LoadFriends({});
        OnFbLogin.Raise(true);
        PayReward();
        // Taken out before it is called, so it runs once, and whatever it stores in afterLogin
        // while running isn't lost.
        std::exchange(afterLogin, {})();
    } else {
        ClearInternalFbCallBack();
        OnFbLogin.Raise(false);
    }
    // Told last and in both cases, when the friends have been asked for and the reward has been
    // dealt with.
    loginWaiters.RaiseOnce(success && isLoggedIn);
}

// Once for each garden, whatever door the player came through: the sign-in window has promised it to all.
void FacebookSocialPlatform::PayReward() {
    // A reward handed over with the login is used once. Without one, what the sign-in window shows
    // is paid.
    Ref<Products::ProductsPack> promised = std::exchange(reward, {});
    if (!promised) promised = FacebookSignInDialog::Reward();
    if (!promised || promised->Products().empty() ||
        Save()->Progress()->CheckProgressFlags(ProgressFlags::FbRewardReceived))
        return;
    // Only the first product counts, and its count is paid as coins.
    const int coins = promised->Products().front().Count();
    Game()->AddFbRewardCoins(coins);
    Save()->SaveAll(false);
    if (!Game()->GameStarted()) return; // the window would lie below the loading screen
    Windows()
        ->GetWindow(UIConstants::DIALOG_REWARD_RECEIVED)
        ->Open({}, {UIRewardType::Coins, coins, 0, std::string("RewardText.Hello")});
}

void FacebookSocialPlatform::TryLoginToFB(Action<bool> onLogin) {
    // Whoever has logged in before goes straight to the login. Others first see the login window,
    // and their callback waits until a login from there ends.
    if (Save()->Progress()->CheckProgressFlags(ProgressFlags::EverLoginToFacebook))
        return LoginToFbWithInternetChecking({}, std::move(onLogin));
    loginWaiters.Add(std::move(onLogin));
    Windows()->GetWindow(UIConstants::DIALOG_FB_LOGIN)->OpenAsLast();
}

void FacebookSocialPlatform::FacebookLogout() {
    if (!isInit) return;
    SocialNetwork::LogOut();
    isLoggedIn = false;
    // Listeners are told while the lists are still filled; only then are friends and pictures
    // dropped, as they belong to the user who left.
    OnFbLogout.Raise();
    friends.clear();
    invitableFriends.clear();
    pictures.clear();
}

void FacebookSocialPlatform::LogOutFromFacebookIfNotLinked() {
    const auto& account = QuillonId::CurrentAccount();
    // The login is kept if it was made for the account now played, or if that account is linked to
    // this very user. If another account is played without such a link, or none at all, he is
    // logged out.
    const bool isSameAccount = account && engine::Preferences::GetText(LoggedInAs) == PlayedAccount();
    if (IsLoggedIn() && !isSameAccount && (!account || !account->IsFacebookLinked(GetUserId()))) FacebookLogout();
}

void FacebookSocialPlatform::GetFbName(Action<std::string> callback) {
    GraphAPIRequester->API("/me?fields=name", "GET", {this, [this, callback](const engine::WebAnswer& reply) {
                                                          if (const auto me = ReadGraph<GraphPerson>(reply))
                                                              NamePlayer = me->name;
                                                          // If the answer can't be read, the name known from
                                                          // before is passed on.
                                                          callback(NamePlayer);
                                                      }});
}

// ---- Friends

std::optional<FriendList> FacebookSocialPlatform::ParseFriends(const engine::WebAnswer& reply) {
    const auto parsed = ReadGraph<GraphFriends>(reply);
    if (!parsed || !parsed->data) return {};
    FriendList list;
    for (const GraphPerson& one : *parsed->data)
        list.push_back(MakeShared<FBFriend>(one.id, one.name, one.picture.data.url, one.picture.data.is_silhouette));
    return list;
}

// The callback gets null when nobody is logged in or the answer failed, and a list, perhaps an
// empty one, otherwise.
void FacebookSocialPlatform::LoadFriends(FriendsAnswer callback) {
    onFriends = std::move(callback);
    if (!IsLoggedIn()) return InvokeFBFriendsReady(nullptr);
    // An empty list doesn't count as loaded, so a player without friends is asked about again at
    // each call.
    if (!friends.empty()) return InvokeFBFriendsReady(&friends);
    GraphAPIRequester->API("/me/friends" + FriendsFields, "GET", {this, [this](const engine::WebAnswer& reply) {
                                                                      auto parsed = ParseFriends(reply);
                                                                      friends = parsed.value_or(FriendList());
                                                                      // Set after a failed answer too: it means that the
                                                                      // question is over, not that there are friends.
                                                                      IsFriendsReceived = true;
                                                                      InvokeFBFriendsReady(parsed ? &friends : nullptr);
                                                                  }});
}

// With friends the post comes oftener.
void FacebookSocialPlatform::InvokeFBFriendsReady(const FriendList* list) {
    GameServer::Instance().EnableAutoChecker(ConstantsNetwork::AUTO_CHECKER_DEFAULT_INTERVAL);
    // Emptied before the call, so the callback may itself load friends again without its new
    // callback being wiped out.
    std::exchange(onFriends, {})(list);
}

void FacebookSocialPlatform::LoadInvitableFriends(FriendsAnswer callback) {
    // Without a login the callback is neither kept nor called.
    if (!IsLoggedIn()) return;
    onInvitable = std::move(callback);
    if (!invitableFriends.empty()) return InvokeInvitableFriendsReady();
    GraphAPIRequester->API("/me/invitable_friends" + FriendsFields, "GET",
                           {this, [this](const engine::WebAnswer& reply) {
                                // Unlike in LoadFriends, a failed answer becomes an empty list
                                // here, so the callback can't tell the two apart.
                                invitableFriends = ParseFriends(reply).value_or(FriendList());
                                InvokeInvitableFriendsReady();
                            }});
}

void FacebookSocialPlatform::InvokeInvitableFriendsReady() {
    std::exchange(onInvitable, {})(&invitableFriends);
    canFrendiesFueCheckWindows = true;
}

Shared<FBFriend> FacebookSocialPlatform::Find(const FriendList& list, std::string_view id) {
    const auto found =
        std::ranges::find(list, id, [](const Shared<FBFriend>& one) -> std::string_view { return one->FriendId; });
    return found == list.end() ? nullptr : *found;
}

void FacebookSocialPlatform::GetUserImage(const std::string& socialId, const std::string&,
                                          Action<std::string, Shared<engine::Sprite>> callback) {
    // The first argument of the callback is an empty text here and after loading alike; the
    // picture is in the second.
    if (const auto known = pictures.find(socialId); known != pictures.end()) return callback("", known->second);
    InvokeHelper::Invoke(
        NetworkUtilities::LoadFBAvatar(128, socialId, {this, [this, socialId, callback](Shared<engine::Sprite> found) {
                                                           // Two may have asked at once; the first one's is shown.
                                                           Shared<engine::Sprite>& kept = pictures[socialId];
                                                           if (!kept) kept = found;
                                                           callback("", kept);
                                                       }}));
}

void FacebookSocialPlatform::CheckPermissions(Action<bool> callback) {
    onPermission = std::move(callback);
    GraphAPIRequester->API("/me/permissions", "GET",
                           {this, [this](const engine::WebAnswer& reply) {
                                const auto all = ReadGraph<GraphPermissions>(reply);
                                // A failed question counts as not granted, just like a missing or
                                // declined permission.
                                const bool granted =
                                    all && std::ranges::any_of(all->data, [](const auto& one) {
                                        return one.permission == "user_friends" && one.status == "granted";
                                    });
                                std::exchange(onPermission, {})(granted);
                                // Asked after the callback has had its answer. The outcome of this
                                // login isn't passed to it; without a message for silence, it just
                                // fails.
                                if (!granted) LoginToFb({});
                            }});
}

// ---- What is sent to them

// The network asks first. Nobody is asked twice: whoever says no ends all of it.
void FacebookSocialPlatform::AppRequest(const Ids& to, size_t start, const std::string& text, const std::string& data,
                                        RequestResult result) {
    using Texts = QuillonSDK::LocalizationManager;
    // With 5 recipients and a MAX_RECIPIENTS of 2, the starts 0, 2 and 4 send to two, two and one.
    // start must not lie beyond the end of the list, which the callers check.
    const size_t end = std::min(start + MAX_RECIPIENTS, to.size());
    const GraphAppRequest request{Ids(to.begin() + long(start), to.begin() + long(end)), text, data};
    const auto send = [this, body = engine::ToJson(request), result](bool yes) {
        // A no sends nothing and is reported like a failure, which keeps the callers from going on
        // to the next recipients.
        if (!yes) return result(false, "");
        GraphAPIRequester->API("/me/apprequests", "POST",
                               {this,
                                [result](const engine::WebAnswer& reply) {
                                    const auto sent = ReadGraph<GraphRequest>(reply);
                                    // An answer that can be read counts as sent and brings the id
                                    // of the request.
                                    result(bool(sent), sent ? sent->request : "");
                                }},
                               body);
    };
    QuillonSDK::CoreSDK::SpeakLikeTheGame();
    NativeDialog::Show(Texts::GetText("Service.facebook"), text, Texts::GetText("Fence.Yes"),
                       Texts::GetText("Fence.No"), {this, send});
}

void FacebookSocialPlatform::MakeFacebookAppRequests(const Ids& to, const std::string& text, Action<bool> callback,
                                                     size_t start) {
    if (start >= to.size()) return;
    AppRequest(to, start, text, "", {this, [=, this](bool sent, std::string) {
                                         callback(sent);
                                         // The next recipients follow only after the previous ones
                                         // were sent to. They get an empty callback, so the caller
                                         // hears once, about the first group.
                                         if (sent) MakeFacebookAppRequests(to, text, {}, start + MAX_RECIPIENTS);
                                     }});
}

void FacebookSocialPlatform::SendLives(const Ids& to, const char* textKey, Action<bool> callback) {
    if (!IsLoggedIn()) return;
    onLives = std::move(callback);
    // The callback is taken out of onLives when it is called, so it can't be told a second time.
    MakeFacebookAppRequests(to, Language::Get(textKey, "Facebook"),
                            {this, [this](bool sent) { std::exchange(onLives, {})(sent); }}, 0);
}

void FacebookSocialPlatform::InviteFriends(const Ids& to, InvitationType type, size_t start, bool) {
    if (start >= to.size()) return;
    // The "inv" sent along is what GetFBRequestInfo later looks for, to tell an invitation from
    // other requests. The two must stay the same.
    AppRequest(to, start, Language::Get("FacebookInviteFriends", "Facebook"), "inv",
               {this, [=, this](bool sent, std::string) {
                    // Goes on with the next group only after a yes and a successful answer, and
                    // ends when start has passed the last recipient.
                    if (sent) InviteFriends(to, type, start + MAX_RECIPIENTS, false);
                }});
}

void FacebookSocialPlatform::GetFBRequestInfo(const Ids& requestIds, Ids inviterIds, size_t index) {
    // All requests have been looked at, or there were none. The new list replaces the old one
    // before the history is told, since the history is updated from here.
    if (index >= requestIds.size()) {
        inviters = std::move(inviterIds);
        if (HasSave() && Save()->InvitationHistory()) Save()->InvitationHistory()->UpdateFBInviterId();
        return;
    }
    GraphAPIRequester->API(requestIds[index], "GET",
                           {this, [this, requestIds, inviterIds, index](const engine::WebAnswer& reply) mutable {
                                const auto request = ReadGraph<GraphRequest>(reply);
                                // Each inviter is noted once: invitations from A, B and A leave A
                                // and B. An answer that can't be read is passed over.
                                if (request && request->data.find("inv") != std::string::npos &&
                                    !std::ranges::count(inviterIds, request->from.id))
                                    inviterIds.push_back(request->from.id);
                                // One question at a time: the next is sent only when this answer
                                // is in, and the ids found so far travel along.
                                GetFBRequestInfo(requestIds, std::move(inviterIds), index + 1);
                            }});
}

// ---- Windows

void FacebookSocialPlatform::OpenLoggedIn(Action<> open) {
    // Being logged in isn't enough, as the window needs the connection too. Otherwise it is put
    // off until FacebookOnLogin reports success.
    if (IsLoggedIn() && ConnectionController::HasInetConnection(true)) return open();
    TryLoginToFB({});
    afterLogin = std::move(open);
}

void FacebookSocialPlatform::TryOpenInviteFriends(InvitationType) {
    // Raised again when the invitable friends have been loaded.
    canFrendiesFueCheckWindows = false;
    OpenLoggedIn([] { Windows()->GetWindow(UIConstants::DIALOG_INVITE_FRIENDS)->Open(); });
}

void FacebookSocialPlatform::TryOpenFrendiesPopUp() {
    OpenLoggedIn([] { Log::Error("STOP DO IT NOW! FRENDIES POPUP HAS NOT BEEN IMPLEMENTED YET!"); });
}

void FacebookSocialPlatform::OpenLivesDialog(bool asks) {
    if (!ConnectionController::HasInetConnection(true)) return Log::Info("no internet, can't open ask or send lives");
    Windows()->GetWindow(UIConstants::DIALOG_ASK_SEND_LIVES)->Open({}, {asks});
}

void FacebookSocialPlatform::CheckForInviteFriendsByLevelCompleted() {
    ProgressData& progress = *Save()->Progress();
    const auto settings = ResourceManager::GetGameSettings();
    const int level = progress.match3Level, last = progress.lastLevelWithInviteFriends,
              most = settings->max_display_attempts_invite_friends;
    const int first = settings->inviteFriendsMinLevel;
    // With a minimum level of 10 and 5 levels between, the window is due at 10, 15 and 20, if each
    // of them opened it.
    const bool isDue = level == first || (level > first && level >= last + settings->levels_between_invite_friends);
    // A limit of 0 means no limit. The check against last keeps a level from opening the window
    // twice, also the first one, which would stay due.
    if ((most != 0 && progress.inviteFriendsAttemtsCount >= most) || level == last || !isDue) return;
    progress.lastLevelWithInviteFriends = level;
    ++progress.inviteFriendsAttemtsCount;
    // Saved before the window is queued, so the attempt counts even if the game ends before it
    // shows.
    Save()->SaveAll(false);
    Windows()->GetWindow(UIConstants::DIALOG_INVITE)->OpenInQueue();
}

void FacebookSocialPlatform::CheckForInviteFriendsAfterMessenges(int accepted, int sent) {
    ProgressData& progress = *Save()->Progress();
    // Until the player has accepted or sent something for the first time, nothing opens. The flag
    // remembers this, and from then on a call with 0 and 0 opens the window too.
    if (!progress.CheckProgressFlags(ProgressFlags::UsedMessegesEver)) {
        if (accepted + sent < 1) return;
        progress.SetProgressFlags(ProgressFlags::UsedMessegesEver, true);
    }
    Windows()->GetWindow(UIConstants::DIALOG_INVITE)->OpenInQueue();
}

void SocialController::Init() {
    Object().KeepAcrossScenes();
    ShareSheet::show = [] { Windows()->GetWindow(UIConstants::DIALOG_INVITE_LINK_COPIED)->Open(); };
}

bool SocialController::IsShareAvailable(SocialShareType type) {
    // May be asked before the controller exists, and then answers no.
    return HasInstance() && Instance()->social.IsShareAvailable(type);
}

void SocialController::ShareNative(SocialShareType type, const std::string& id) {
    if (IsShareAvailable(type)) Instance()->native.Share(type, id);
}

bool SocialController::Share(SocialShareType type, const std::string& id) {
    if (FriendsPlatform->IsLoggedIn()) social.Share(type, id);
    // Says whether somebody is logged in, not whether the post went out; ShareWithLogin takes a no
    // as the reason to start a login.
    return FriendsPlatform->IsLoggedIn();
}

void SocialController::ShareWithLogin(SocialShareType type, const std::string& id) {
    if (!IsShareAvailable(type) || Share(type, id)) return;
    // Login calls back only after success, so the post is shared then and silently dropped
    // otherwise.
    FriendsPlatform->Login({this, [this, type, id](bool) { Share(type, id); }});
}

void SocialController::OnShare(SocialShareType, const std::string&, SocialShareResult result) {
    static const UIEventsArgs shared(UIEventType::SocialPostShared);
    // Windows that are open learn of a finished post, and an error is shown to the player. Any
    // other result passes without a word.
    if (result == SocialShareResult::Ok) Windows()->NotifyActiveWindows(shared);
    if (result == SocialShareResult::Error)
        Windows()->GetWindow(UIConstants::DIALOG_LOST_CONNECTION)->Open({}, {TypeMessage::ActionRequireNetwork});
}
