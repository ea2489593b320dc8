/*
 * Turns invitations and the social network's friends into friendships on the server, and the new
 * ones into hearts. ConnectFriends runs a chain: it asks for the list, compares it with the
 * network's friends, connects those who are missing, asks for the list again, opens a claim for
 * the new ids and then tells the waiting consumer. That consumer sits in friendConnected and is
 * used up by one call of Tell. Apart from this chain, game events start TryConnectFriend, until
 * the server has answered once since the progress was loaded.
 */
#include "social/invites/invite_controller.h"

#include "core/game/game_controller.h"
#include "core/settings/resource_manager.h"
#include "data/time/date_time_utils.h"
#include "economy/currency/cross_currency_manager.h"
#include "engine/crypto/crypto.h"
#include "engine/input/input.h"
#include "network/server/game_server.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "social/friends/friends_platform.h"
#include "social/invites/invitation_history.h"
#include "ui/ui_constants.h"
#include "ui/windows/type_message.h"
#include "ui/windows/ui_main_controller.h"

#include <set>

static const Shared<InviteGameServerInterface>& Friendships() { return GameServer::Instance().Invite; }

// ---- Their hearts

void FriendsHearts::Describe(ClassInfo<FriendsHearts>& c) {
    c.Base<Claim>();
    FIELDS(c, friends);
}

void FriendsHearts::Ask(Action<Answer> answer) {
    Friendships()->PostGetFriendiesRequest(friends, {this, [this, answer](Shared<ConnectFriendResponse> reply) {
                                                         if (!reply) return answer(Answer::Silence);
                                                         // The server has noted the greeting when none of our
                                                         // ids is among its new ones any more. For friends 4
                                                         // and 7, a reply with only 9 means Yes, and one with
                                                         // 7 and 9 means No. Other new ids don't matter, as
                                                         // they may have come since. Without a reply the
                                                         // answer is Silence, which is kept apart from a
                                                         // refusal.
                                                         const bool isNoted =
                                                             std::ranges::none_of(reply->newIds, [this](int id) {
                                                                 return std::ranges::count(friends, id) > 0;
                                                             });
                                                         if (!isNoted)
                                                             Log::Error("something went wrong, list should be empty");
                                                         answer(isNoted ? Answer::Yes : Answer::No);
                                                     }});
}

void InviteController::TryGetFriendies(const std::vector<int>& newIds) {
    const auto hearts = MakeShared<FriendsHearts>();
    hearts->id = "friends";
    hearts->friends = newIds;
    // One heart for each id: three new friends make a product with a count of 3.
    hearts->products = {Products::Of(RewardType::Frendies, int(newIds.size()))};
    // The handler ignores which answer it was; the count is refreshed in either case.
    Claims::Open(hearts)->onAnswer.Add(
        this, [](Claim::Answer) { Game()->CurrencyGetter()->FindForFriendly()->UpdateFriendies(); });
}

// ---- Friends

void InviteController::OnGameEvent(const GameEventArgs& args) {
    // Another progress may have been loaded, so what was done for the earlier one no longer
    // counts.
    if (args.eventType == GameEventType::ProgressLoaded) {
        hasTried = false;
        TryConnectFriend();
    }
    const auto* connection = dynamic_cast<const ConnectionStatusChangedGameEventArgs*>(&args);
    // hasTried turns true only with a reply, so an attempt that got none is repeated when the
    // connection comes back.
    if (connection && connection->isOnline && !hasTried) TryConnectFriend();
}

void InviteController::TryConnectFriend() {
    Friendships()->PostConnectRequest({this, [this](Shared<ConnectFriendResponse> reply) {
                                           if (!reply) return;
                                           hasTried = true;
                                           Save()->Progress()->SetProgressFlags(ProgressFlags::InvitingFriendConnected,
                                                                                true);
                                       }});
}

// The member is emptied before the call. A consumer may therefore call ConnectFriends from within,
// and its new callback isn't wiped out afterwards.
void InviteController::Tell(bool success, const Shared<ConnectFriendResponse>& reply) {
    std::exchange(friendConnected, {})(success, reply);
}

// A second caller replaces the first while requests are still under way. The first list serves
// only for comparison; what the consumer hears comes from the second, which can already hold those
// just connected.
void InviteController::ConnectFriends(Consumer callback) {
    friendConnected = std::move(callback);
    Friendships()->RequestFriendsList({this, [this](Shared<ConnectFriendResponse> reply) {
                                           if (reply)
                                               ConnectFBFriends(reply, {});
                                           else
                                               Tell(false, {});
                                       }});
}

// Calls done once the connecting is over, before the fresh list is asked for. ConnectFriends
// passes an empty one, so calling an empty Action has to do nothing.
void InviteController::ConnectFBFriends(const Shared<ConnectFriendResponse>& reply, Action<> done) {
    const auto goOn = [this, done] {
        done();
        DisplayFriendsAndUpdateFriendies();
    };
    OverTheFence().LoadFriends({this, [reply, goOn](const FriendList* neighbours) {
                                    // Strangers are those known to the network but not yet to the
                                    // server: with a, b and c there and a in the reply, b and c
                                    // are sent. A null list leaves the set empty, and the chain
                                    // simply goes on.
                                    std::set<std::string> strangers;
                                    if (neighbours)
                                        for (const Shared<FBFriend>& one : *neighbours) strangers.insert(one->FriendId);
                                    for (const auto& known : reply->friends) strangers.erase(known.fbid);
                                    if (strangers.empty()) return goOn();
                                    // The content of this reply is ignored, even when it is null,
                                    // since the list is asked for again anyway.
                                    Friendships()->PostConnectByFacebookID(
                                        {strangers.begin(), strangers.end()},
                                        [goOn](Shared<ConnectFriendResponse>) { goOn(); });
                                }});
}

// Without a reply done isn't called; the player sees the window about the connection instead.
void InviteController::Part(int friendId, Action<> done) {
    Friendships()->PartRequest({friendId}, [done](Shared<ConnectFriendResponse> reply) {
        if (reply) return done();
        Windows()->GetWindow(UIConstants::DIALOG_LOST_CONNECTION)->Open({}, {TypeMessage::CheckConnection});
    });
}

void InviteController::DisplayFriendsAndUpdateFriendies() {
    Friendships()->RequestFriendsList({this, [this](Shared<ConnectFriendResponse> reply) {
                                           if (reply && !reply->newIds.empty())
                                               TryGetFriendies(reply->newIds);
                                           else
                                               Game()->CurrencyGetter()->FindForFriendly()->UpdateFriendies();
                                           // Doesn't wait for the claim on the hearts. When
                                           // success is false the reply is null, so consumers must
                                           // check success before they touch it.
                                           Tell(bool(reply), reply);
                                       }});
}

InviteController::FriendsById InviteController::GetFacebookFriendsById() const {
    FriendsById known;
    for (const Shared<FBFriend>& one : OverTheFence().GetFriends()) known[one->FriendId] = one;
    return known;
}

std::string InviteController::GetFriendName(const ConnectFriendResponse::FriendInfo& info, bool& isFBFriend,
                                            const FriendsById* known) const {
    // Filled only when the caller lends no map. It has to live as long as `found`, which may point
    // into it.
    const FriendsById all = known ? FriendsById() : GetFacebookFriendsById();
    const auto found = (known ? *known : all).find(info.fbid);
    // Friends without an fbid must not match, even if the map had an entry under an empty key.
    isFBFriend = !info.fbid.empty() && found != (known ? *known : all).end();
    if (isFBFriend) return found->second->FriendName;
    // The name from the social network comes first, then the server's, and last a made-up one such
    // as "Player 12".
    return info.name.empty() ? "Player " + std::to_string(info.id) : info.name;
}

void InviteController::RemoveAllFriendsConnections() {
    Friendships()->RemoveFriendsRequest({GameServer::Instance().GetActualId()});
}

// ---- The player's link

std::string InviteController::GetInviteReference() const {
    return ResourceManager::GetSocialSettings()
        ->GetNativeShareParams(SocialShareType::InviteFriends, "", false)
        ->GetURI();
}

void InviteController::CopyInviteReferenceToClipboard() const { engine::Input::SetClipboard(GetInviteReference()); }
void InviteController::ShareLink() const { SocialController::ShareNative(SocialShareType::InviteFriends, ""); }
std::string InviteController::Md5Sum(std::string_view text) { return engine::ToHex(engine::Md5(text)); }
