/*
 * Brings the player onto a game server and reports to it what happens in the game. The main server
 * only names the address: GetGameServer asks for it, Open replaces the socket, and EnterGameServer
 * creates an account or logs in. Adopt takes the player's and the session's number from the
 * answer, and Report puts both into its messages. OnFrame drives the retries, the keep-alives and
 * the delivery of replies, so no reply arrives unless it is called. Init without arguments has to
 * come first, as it loads the number by which EnterGameServer chooses.
 */
#include "network/socket/server_comm.h"

#include "engine/files/preferences.h"

#include <network/socket/messages.pb.h>

namespace protocol = Tolvane::protocol;
using Ids = protocol::ProtocolMessagesIds;

static constexpr std::string_view USER_ID_FIELD_NAME = "SC_userId";

static void TellOutcome(const ServerComm::OnLoginResponseCallback& callback, bool success,
                        const protocol::LoginResponse& login) {
    callback(success, login.level(), login.score(), login.lives(), login.softcurrency(), login.hardcurrency(),
             login.energy());
}

void ServerComm::Describe(ClassInfo<ServerComm>& c) {
    c.Base<Component>();
    FIELDS(c, mainServerIp, mainServerPort, gameId, clientVersion, secretKey, verbose, verboseSocket);
}

void ServerComm::Init() {
    Object().KeepAcrossScenes();
    // -1 stands for no account yet; EnterGameServer then creates one.
    userId = engine::Preferences::GetInt(USER_ID_FIELD_NAME, -1);
}

// Everything that the later requests carry is stored before the first one goes out. Open has to
// precede GetGameServer, because Send uses `cs` without looking whether there is one.
void ServerComm::Init(int itsSnType, const std::string& deviceId, int itsClientType, const std::string& language,
                      Action<> updateRequired, OnLoginResponseCallback login) {
    snType = itsSnType;
    clientType = itsClientType;
    mobileDeviceId = deviceId;
    languageCode = language;
    onUpdateRequired = std::move(updateRequired);
    loginCallback = std::move(login);
    Open(mainServerIp, mainServerPort);
    GetGameServer();
}

void ServerComm::Open(const std::string& ip, int port) {
    // The new socket knows nothing of the old one's messages: what still waited there gets neither
    // a reply nor a failure once the old socket is gone.
    cs = MakeShared<ClientSocket>(ip, port, verboseSocket, Action<>(this, &ServerComm::OnSessionExpired));
}

void ServerComm::Send(int id, const google::protobuf::MessageLite& message, ClientSocket::Reply reply,
                      Action<> failureAction) {
    // The message is turned into bytes at once, so the caller's request may end with its scope.
    cs->SendMessage(id, message.SerializeAsString(), std::move(reply), std::move(failureAction));
}

void ServerComm::Tell(const std::string& text) const {
    if (verbose) Log::Info("ServerComm: " + text);
}

void ServerComm::OnFrame() {
    if (!cs) return;
    const double now = Clock::UnscaledNow();
    // Asks again until an address is known; -1 means that no attempt is due. Such a frame delivers
    // no reply, the next one does.
    if (gameServerIp.empty() && getGameServerNextAttemptTime != -1 && now >= getGameServerNextAttemptTime)
        return GetGameServer();
    // Sending sets the time of the last event, so the next keep-alive is a full interval away, and
    // every other message puts it off as well. A negative time means that this socket hasn't sent
    // anything yet.
    if (IsReady() && cs->GetLastNetworkEventTime() >= 0 &&
        now - cs->GetLastNetworkEventTime() >= KEEP_ALIVE_INTERVAL_SECONDS) {
        Tell("Send KeepAlive");
        Report<protocol::KeepAliveRequest>(Ids::KEEP_ALIVE_REQUEST, [](auto&) {});
    }
    if (loginNextAttemptTime > 0 && now >= loginNextAttemptTime) {
        // Cleared first, so that one failure leads to one attempt; only another broken connection
        // sets it again.
        loginNextAttemptTime = -1;
        EnterGameServer();
    }
    const Shared<ClientSocket> current = cs; // held, as a reply may open another socket
    current->HandlePendingIncomingMessages();
}

// ---- The way in

void ServerComm::GetGameServer() {
    // Set before sending, so a lost question needs no failure callback: OnFrame repeats it. If
    // there was no connection, the earlier question is still queued and goes out before this one.
    // The first reply with an address replaces the socket, and the other question goes with the
    // old one.
    getGameServerNextAttemptTime = Clock::UnscaledNow() + GET_GAME_SERVER_INTERVAL_SECONDS;
    protocol::GetGameServerInfoRequest request;
    request.set_gameid(gameId);
    request.set_secretkey(secretKey);
    request.set_clientversion(clientVersion);
    Send(Ids::GET_GAME_SERVER_INFO_REQUEST, request,
         {this, [this](int, const std::string& reply) {
              protocol::GetGameServerInfoResponse info;
              // The time of the next attempt still stands, so an answer that can't be read is
              // followed by another question.
              if (!info.ParseFromString(reply)) return;
              if (info.updaterequired()) {
                  Tell("GetGameServerInfoResponse: Update required.");
                  return onUpdateRequired();
              }
              Tell("GetGameServerInfoResponse: " + info.ip() + ":" + std::to_string(info.port()));
              gameServerIp = info.ip();
              getGameServerNextAttemptTime = -1;
              // From here on `cs` leads to the game server, so EnterGameServer mustn't run any
              // earlier.
              Open(gameServerIp, info.port());
              EnterGameServer();
          }});
}

void ServerComm::EnterGameServer() {
    // Runs only when the connection breaks before the reply. A refusal goes to loginCallback and
    // isn't tried again.
    const Action<> tryLater(this, [this] { loginNextAttemptTime = Clock::UnscaledNow() + RETRY_SECONDS; });
    if (userId != -1) return Login({this, [this](int, const std::string& reply) { OnLogin(reply); }}, tryLater);
    protocol::CreateAccountRequest request;
    request.mutable_sntype()->set_sntype(protocol::SNType::SNTypeEnum(snType));
    request.set_snuserid(mobileDeviceId);
    request.mutable_clienttype()->set_clienttype(protocol::ClientType::ClientTypeEnum(clientType));
    request.set_clientversion(clientVersion);
    request.set_langcode(languageCode);
    Send(Ids::CREATE_ACCOUNT_REQUEST, request,
         {this,
          [this](int, const std::string& reply) {
              protocol::CreateAccountResponse created;
              const bool isRead = created.ParseFromString(reply);
              // Adopt comes last, so it sees only an answer that was read and holds a login.
              // `true` writes the new player's number to the preferences.
              const bool success = isRead && created.has_loginresponse() && Adopt(created.loginresponse(), true);
              if (!success) Tell("CreateAccountResponse failed: " + created.error());
              // After a failure the callback gets an unfilled response, not figures from a refused
              // answer.
              TellOutcome(loginCallback, success, success ? created.loginresponse() : protocol::LoginResponse());
          }},
         tryLater);
}

// The player is named by network type and device id; userId isn't sent. The stored number thus
// only decides between logging in and creating an account. EnterGameServer and OnSessionExpired
// share this and differ in what they do with the reply.
void ServerComm::Login(ClientSocket::Reply reply, Action<> failureAction) {
    protocol::LoginRequest request;
    request.mutable_sntype()->set_sntype(protocol::SNType::SNTypeEnum(snType));
    request.set_snuserid(mobileDeviceId);
    request.mutable_clienttype()->set_clienttype(protocol::ClientType::ClientTypeEnum(clientType));
    request.set_clientversion(clientVersion);
    Send(Ids::LOGIN_REQUEST, request, std::move(reply), std::move(failureAction));
}

void ServerComm::OnLogin(const std::string& reply) {
    protocol::LoginResponse login;
    // An answer that can't be read counts as a refusal, just like one without a player or a
    // session.
    const bool success = login.ParseFromString(reply) && Adopt(login, false);
    if (!success) {
        Tell("LoginResponse failed.");
        // Only the stored number is reset. userId keeps its value in memory, so until a restart
        // EnterGameServer would still log in.
        engine::Preferences::SetInt(USER_ID_FIELD_NAME, -1); // the next start makes a new account
        engine::Preferences::Save();
    }
    TellOutcome(loginCallback, success, success ? login : protocol::LoginResponse());
}

// Gets a new session without telling loginCallback, as the game is already running. The message
// that met the expired session isn't sent again. If this login fails, the next answer of that kind
// starts another.
void ServerComm::OnSessionExpired() {
    Tell("onSessionExpired");
    Login({this,
           [this](int, const std::string& reply) {
               protocol::LoginResponse login;
               if (!login.ParseFromString(reply) || !Adopt(login, false)) Tell("Relogin failed.");
           }},
          {});
}

// False, and nothing changes, for an answer without a player or a session.
bool ServerComm::Adopt(const protocol::LoginResponse& login, bool isKept) {
    // Both numbers are checked before either is set, so a refused answer leaves the old pair
    // whole.
    if (login.userid() == -1 || login.sessionid() == -1) return false;
    userId = login.userid();
    sessionId = login.sessionid();
    Tell("user " + std::to_string(userId));
    // Saved at once: if the game ended before that, the next start would find no number and ask
    // for another account.
    if (isKept) {
        engine::Preferences::SetInt(USER_ID_FIELD_NAME, userId);
        engine::Preferences::Save();
    }
    return true;
}

// False means that nothing was sent and the callback won't run. True means only that the request
// was queued; the callback runs when a reply arrives, not when the connection breaks first.
bool ServerComm::OnUserSNConnect(int itsSnType, const std::string& snUserId, OnUserSNConnectCallback callback) {
    if (!IsReady()) return false;
    protocol::UserSNConnectRequest request;
    request.set_userid(userId);
    request.set_sessionid(sessionId);
    request.mutable_connectedsntype()->set_sntype(protocol::SNType::SNTypeEnum(itsSnType));
    request.set_connectedsnuserid(snUserId);
    Send(Ids::USER_SN_CONNECT_REQUEST, request,
         {this, [this, callback](int, const std::string& reply) {
              protocol::UserSNConnectResponse connected;
              const bool success = connected.ParseFromString(reply) && connected.success();
              // The network may already belong to another player, whose number then takes the
              // place of this one. sessionId stays. A success without a login changes nothing here
              // and is still told as a success.
              if (success && connected.has_loginresponse()) {
                  userId = connected.loginresponse().userid();
                  engine::Preferences::SetInt(USER_ID_FIELD_NAME, userId);
                  engine::Preferences::Save();
              }
              Tell(success ? "UserSNConnectRequest, new user id:" + std::to_string(userId)
                           : "UserSNConnectRequest failed.");
              TellOutcome(callback, success, connected.loginresponse());
          }});
    return true;
}

// ---- What happened

template <class Request, class Fill> bool ServerComm::Report(int id, Fill&& fill) {
    // True means that the report was queued, not that it arrived; no callbacks are attached, so a
    // loss goes unnoticed here.
    if (!IsReady()) return false;
    Request request;
    request.set_sessionid(sessionId);
    request.set_userid(userId);
    // Called before Report returns, so the lambdas below may capture their arguments by reference.
    fill(request);
    Send(id, request);
    return true;
}

bool ServerComm::OnUserSNDisconnect() {
    // The empty lambda adds nothing: the session and the player are the whole message.
    return Report<protocol::UserSNDisconnectRequest>(Ids::USER_SN_DISCONNECT_REQUEST, [](auto&) {});
}
bool ServerComm::OnUserActive() {
    return Report<protocol::UserActiveRequest>(Ids::USER_ACTIVE_REQUEST, [](auto&) {});
}
bool ServerComm::OnLevelEnd(int levelId, bool won, int movesLeft, int durationSeconds) {
    return Report<protocol::LevelEndRequest>(Ids::LEVEL_END_REQUEST, [&](auto& r) {
        r.set_levelid(levelId);
        r.set_won(won);
        r.set_movesleft(movesLeft);
        // The message's field names no unit; the value is in seconds.
        r.set_duration(durationSeconds);
    });
}
bool ServerComm::OnItemPurchased(const std::string& itemName, float itemPrice, int levelId, bool hardCurrency,
                                 int coinsAfterBuy) {
    return Report<protocol::ItemPurchasedRequest>(Ids::ITEM_PURCHASED_REQUEST, [&](auto& r) {
        r.set_itemname(itemName);
        r.set_itemprice(itemPrice);
        r.set_levelid(levelId);
        r.set_hardcurrency(hardCurrency);
        r.set_coinsafterbuy(coinsAfterBuy);
    });
}
bool ServerComm::OnItemUsed(const std::string& itemName, int levelId, int beforeUsingCount) {
    return Report<protocol::ItemUsedRequest>(Ids::ITEM_USED_REQUEST, [&](auto& r) {
        r.set_itemname(itemName);
        r.set_levelid(levelId);
        r.set_beforeusingcount(beforeUsingCount);
    });
}
bool ServerComm::SetUserPnToken(int pnType, const std::string& pnToken) {
    using Request = protocol::SetUserPnTokenRequest;
    // The alias serves twice, as the template's argument and to reach the enum inside the message.
    // The number is cast without a check, so the caller has to pass one of its values.
    return Report<Request>(Ids::SET_USER_PN_TOKEN_REQUEST, [&](auto& r) {
        r.set_pntype(Request::PnType(pnType));
        r.set_pntoken(pnToken);
    });
}
bool ServerComm::UpdateUserInfo(const std::string& imageUrl, const std::string& name, const std::string& email,
                                int score, int lives, int softCurrency, int hardCurrency, int energy) {
    // All eight fields are set each time, so the caller has to pass those that haven't changed,
    // too.
    return Report<protocol::UpdateUserInfoRequest>(Ids::UPDATE_USER_INFO_REQUEST, [&](auto& r) {
        r.set_imageurl(imageUrl);
        r.set_name(name);
        r.set_email(email);
        r.set_score(score);
        r.set_lives(lives);
        r.set_softcurrency(softCurrency);
        r.set_hardcurrency(hardCurrency);
        r.set_energy(energy);
    });
}
bool ServerComm::InsertUserBonus(int bonusType, int amount, const std::string& description) {
    using Request = protocol::InsertUserBonusRequest;
    return Report<Request>(Ids::INSERT_USER_BONUS_REQUEST, [&](auto& r) {
        // Cast without a check, like the type of the token above.
        r.set_type(Request::BonusType(bonusType));
        r.set_amount(amount);
        r.set_description(description);
    });
}
bool ServerComm::InsertUserCheat(const std::string& description) {
    return Report<protocol::InsertUserCheatRequest>(Ids::INSERT_USER_CHEAT_REQUEST,
                                                    [&](auto& r) { r.set_description(description); });
}
bool ServerComm::OnQuestCompleted(const std::string& questId) {
    return Report<protocol::OnQuestCompletedRequest>(Ids::ON_QUEST_COMPLETED_REQUEST,
                                                     [&](auto& r) { r.set_questid(questId); });
}
bool ServerComm::OnBuildUpSpeed(const std::string& questId, int timeTotal, int timeWhenSpeedUpHappened,
                                int coinsSpent) {
    // Three numbers of the same type come in a row, and the fields are set in another order than
    // the parameters, so the compiler won't notice a swap.
    return Report<protocol::OnBuildUpSpeedRequest>(Ids::ON_BUILD_SPEED_UP_REQUEST, [&](auto& r) {
        r.set_questid(questId);
        r.set_timetotal(timeTotal);
        r.set_coinsspent(coinsSpent);
        r.set_timewhenspeeduphappened(timeWhenSpeedUpHappened);
    });
}
bool ServerComm::OnUserRateApp() {
    return Report<protocol::OnUserRateAppRequest>(Ids::ON_USER_RATE_APP_REQUEST, [](auto&) {});
}
bool ServerComm::OnUserInviteFriends() {
    return Report<protocol::OnUserInviteFriendsRequest>(Ids::ON_USER_INVITE_FRIENDS_REQUEST, [](auto&) {});
}
bool ServerComm::OnUserLivesAction(bool isSend, int amount) {
    // One message serves both kinds of action; `isSend` tells them apart.
    return Report<protocol::OnUserLivesActionRequest>(Ids::ON_USER_LIVES_ACTION_REQUEST, [&](auto& r) {
        r.set_issend(isSend);
        r.set_amount(amount);
    });
}
bool ServerComm::OnUserLivesReaction() {
    return Report<protocol::OnUserLivesReactionRequest>(Ids::ON_USER_LIVES_REACTION_REQUEST, [](auto&) {});
}
bool ServerComm::OnBuildingCustomized(const std::string& buildingId, const std::string& skinId) {
    return Report<protocol::OnBuildingCustomizedRequest>(Ids::ON_BUILDING_CUSTOMIZED_REQUEST, [&](auto& r) {
        r.set_buildingid(buildingId);
        r.set_skinid(skinId);
    });
}
bool ServerComm::OnPnReaction(bool pushTriggered, int pushType, int pushMessageId) {
    return Report<protocol::OnPnReactionRequest>(Ids::ON_PN_REACTION_REQUEST, [&](auto& r) {
        r.set_pushtriggered(pushTriggered);
        r.set_pushtype(pushType);
        r.set_pushmessageid(pushMessageId);
    });
}
