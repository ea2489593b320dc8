/*
 * Logs the player in to the game's server and keeps the account that all further requests are
 * signed with. Login sends what this device knows, and OnLogin sorts the reply: a failure, an
 * account that differs from the stored one, or a success that may still need the two saves
 * compared. The account's LinkingState guards this path: Login starts only from NotLinked, so each
 * way to a new attempt has to Unlink first. SetOnline tells windows, game and event handler when
 * the connection changes.
 */
#include "network/server/game_server.h"

#include "analytics/analytics_controller.h"
#include "core/game/game_controller.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "data/device/app_utils.h"
#include "engine/text/format.h"
#include "engine/web/door.h"
#include "engine/web/web.h"
#include "events/fair/tournament_server.h"
#include "network/api/game_server_api.h"
#include "network/features/feature_interfaces.h"
#include "network/features/gifts_game_server_interface.h"
#include "network/features/invite_game_server_interface.h"
#include "network/server/game_server_account.h"
#include "network/server/game_server_events.h"
#include "network/server/left_gardens.h"
#include "network/server/user_account_data.h"
#include "network/valleys.h"
#include "persistence/local_storage.h"
#include "sdk/account/quillon_id.h"
#include "sdk/account/quillon_id_service.h"
#include "ui/windows/ui_main_controller.h"

// Instance fills this pointer and Forget empties it. A reference taken from Instance is invalid
// after Forget, so it shouldn't be kept across a change of garden.
static std::unique_ptr<GameServer>& TheGameServer() {
    static std::unique_ptr<GameServer> server;
    return server;
}

GameServer& GameServer::Instance() {
    std::unique_ptr<GameServer>& server = TheGameServer();
    if (!server) server.reset(new GameServer);
    return *server;
}

void GameServer::Forget() { TheGameServer().reset(); }

// The account starts with the id and token stored on this device but without a session, so it is
// not linked until a login succeeds. TournamentServer is built from M3Tournament, so that member
// has to stay declared before it. The largest double as NextCheckTime means that no check is due.
GameServer::GameServer()
    : NextCheckTime(std::numeric_limits<double>::max()), PN(MakeShared<PNGameServerInterface>()),
      FB(MakeShared<FBGameServerInterface>()), SpecialEvents(MakeShared<SEGameServerInterface>()),
      Offers(MakeShared<OffersGameServerInterface>()), Gifts(MakeShared<GiftsGameServerInterface>()),
      Invite(MakeShared<InviteGameServerInterface>()), M3Tournament(MakeShared<M3TournamentsGameServerInterface>()),
      TournamentServer(MakeShared<TournamentGameServer>(M3Tournament)),
      _currentAccount(MakeShared<GameServerAccount>(LocalStorage::GetGameId(), LocalStorage::GetGameToken())),
      _accountData(std::make_unique<UserAccountData>()), _eventHandler(MakeShared<GSEventHandler>()) {}

GameServer::~GameServer() = default;

const Ref<GameServerAPI>& GameServer::API() { return GameServerAPI::Instance(); }

// ---- Login

void GameServer::TryLogin(Action<> callback) {
    Log::Info("Try login");
    Login(std::move(callback));
}

void GameServer::Login(Action<> callback) {
    const Shared<GameServerAccount> account = _currentAccount;
    // Linked and Linking both end here with an immediate callback, so being called back doesn't
    // prove that a login has succeeded.
    if (account->LinkingState != AccountLinkingState::NotLinked || !API()) return callback();
    // From here until OnLogin a second Login sends nothing. Each path through OnLogin has to end
    // in Linked or NotLinked, or no login could start again.
    account->StartLinking();
    // Another valley may have taken this one's place in a moment, and would begin a new garden for the player.
    engine::Web::ShutDoor();
    // Read anew just before the request, so that it carries the current maker token, and so that
    // UpdateAccountData later compares with what this login used.
    _accountData->UpdateServicesData();
    const auto& quillon = _accountData->QuillonAccount;
    // The server takes the second for nobody.
    const auto request = LoginRequestDTO::Of(*account, quillon ? quillon->token : "ORBIS_EDITOR");
    const GameServerDataCallback<LoginResponseDTO> answer(
        this, [this, callback](const GameServerResponse<LoginResponseDTO>& reply) { OnLogin(reply, callback); });
    API()->Post(GameServerPostRequest(ConstantsNetwork::LINK_LOGIN_V2, std::optional(request), answer), nullptr);
}

void GameServer::OnLogin(const GameServerResponse<LoginResponseDTO>& reply, const Action<>& callback) {
    const Shared<LoginResponseDTO>& data = reply.responseData.data;
    if (!reply.IsOk() || !data) {
        // Back to NotLinked before anything else, as both a later attempt and the Login after
        // AskWhoPlays would otherwise be turned away.
        _currentAccount->Unlink();
        constexpr int SignedOut = 7;
        const bool isSignedOut =
            reply.status == GameServerResponseStatus::GameError && reply.responseData.code == SignedOut;
        // Only a sign-out leads to the question who plays. With any other error the caller is
        // called back right away, still not logged in.
        if (!isSignedOut) return callback();
        // "Lock out all others" on another device, or a sign-out here whose answer was lost.
        return QuillonId::Service()->AskWhoPlays({this, [this, callback](bool isKnown) {
                                                      if (isKnown)
                                                          Login(callback);
                                                      else
                                                          callback();
                                                  }});
    }
    _isEverLogged = true;
    Valleys::manners = {.isOpen = data->isOpen, .hasMail = data->hasMail};
    if (data->token.empty() || data->session.empty()) {
        // The login has failed, but the server did answer, so it counts as online.
        SetOnline(true);
        AppUtils::LogToOrbisServer("On Login Error: the reply has no token or no session");
        _currentAccount->Unlink();
        return callback();
    }
    const auto found = MakeShared<GameServerAccount>(*data);
    const Action<ResolveResult> onResolved([callback](ResolveResult) { callback(); });
    // The same token means the same installation as before. If the device has "A" and the reply
    // says "B", it depends on the reason: with "token" the device silently takes over "B", with
    // any other the conflict resolver gets both accounts.
    const bool isKnown = data->token == _currentAccount->Token;
    if (!isKnown && !_currentAccount->Token.empty()) { // else it is the first login of this installation
        if (data->reason != "token") {
            SetOnline(true);
            _currentAccount->Unlink();
            // The old account is still the current one here, and nothing of the new one has been
            // stored. The callback now depends on the resolver.
            return conflictResolver.ResolveAccountConflictOnStart(_currentAccount, found, data->reason, onResolved);
        }
        // As after each "Lock out all others".
        Log::Info(engine::Format("Few tokens are linked to the same account {0} {1}", _currentAccount->Id, found->Id));
    }
    // A known player keeps the existing object, because it holds the date of the save and the
    // uploads that wait. A new one starts with SaveDate -1, so its saves are compared below.
    ChangeAccount(isKnown ? _currentAccount : found);
    LeftGardens::SetOwner();
    // The existing object still has the session of an earlier login or none, so it gets the new
    // one.
    _currentAccount->SetLinked(data->session);
    SetOnline(true); // only now, as whoever hears of it asks the server something
    _currentAccount->AB = data->ab;
    _currentAccount->abStr = data->abStr;
    UpdateM3Tournaments(data->m3Tournaments);
    // True when the player logs in again during a run in which the saves were already compared;
    // comparing them once is enough.
    if (_currentAccount->IsSynchronized()) return callback();
    conflictResolver.ResolveSaveConflictOnStart(_currentAccount, onResolved, data->reason);
}

void GameServer::UpdateAccountData(Action<> callback) {
    // Returns before the change is noted, so a call after the login still finds it.
    if (_currentAccount->LinkingState == AccountLinkingState::Linking) return;
    const UserAccountData now;
    if (!_accountData->IsChanged(now)) return;
    Log::Info("Account data has been changed");
    *_accountData = now;
    // Without a login there is nothing to renew. The new data is already noted, and the next Login
    // reads it again anyway.
    if (_currentAccount->LinkingState != AccountLinkingState::Linked) return;
    // Login would turn away an account that is still linked.
    _currentAccount->Unlink();
    Login(std::move(callback));
}

// Id and token go to the local storage only if they differ from what is there. The next process
// starts from these two.
void GameServer::ChangeAccount(const Shared<GameServerAccount>& newAccount) {
    _currentAccount = newAccount;
    if (LocalStorage::GetGameId() != newAccount->Id) LocalStorage::SaveGameId(newAccount->Id);
    if (LocalStorage::GetGameToken() != newAccount->Token) LocalStorage::SaveGameToken(newAccount->Token);
}

const IGameServerCredentials* GameServer::GetCurrentCredentials() const { return _currentAccount.get(); }
const std::string& GameServer::GetActualId() const { return _currentAccount->Id; }
bool GameServer::IsSessionAuthrized() const { return _currentAccount->IsAuthorized(GameServerAuthType::Session); }
// Always gives a text that isn't empty, with "UNAUTH" in place of a missing session.
std::string GameServer::GetCurrentSessionId() const {
    return IsSessionAuthrized() ? _currentAccount->Session : "UNAUTH";
}

const std::vector<std::string>& GameServer::GetCurrentAbGroups() const { return _currentAccount->AB; }
const std::string& GameServer::GetABStr() const { return _currentAccount->abStr; }
void GameServer::UpdateAbGroups(std::vector<std::string> groups) { _currentAccount->AB = std::move(groups); }

void GameServer::OnUserIdChanged() {
    AnalyticsController::Call<IEnterAnalyticsHandler>([this](auto& handler) { handler.SetUserID(GetActualId()); });
}

// ---- Whether it answers

bool GameServer::IsInternetReachable() { return engine::Web::Reachable(ConstantsNetwork::GetBaseURL()); }

void GameServer::SetOnline(bool flag) {
    // The flag changes before anyone is told, so listeners that ask IsOnline get the new value,
    // and a repeated call with the same value tells nobody.
    if (std::exchange(_isOnline, flag) == flag) return;
    if (UIMainController::HasInstance())
        Windows()->NotifyActiveWindows(UIEventsArgs(UIEventType::ConnectionStatusChanged));
    if (GameController::HasInstance()) Game()->RaiseEvent(ConnectionStatusChangedGameEventArgs(flag));
    _eventHandler->ConnectionStatusChanged(flag);
}

// ---- What features ask

void GameServer::GetPNRewards(Action<Shared<std::vector<PNRewardDTO>>> callback) {
    PN->GetPNRewards(std::move(callback));
}
void GameServer::ScheduleFBNotification(const std::string& key, int timeInSeconds) {
    FB->ScheduleFBNotification(key, *_currentAccount, timeInSeconds);
}
void GameServer::SendFBRequest(const std::string& path, std::optional<engine::JsonValue> json,
                               GameServerDataCallback<> callback) {
    FB->SendFBRequest(path, std::move(json), *_currentAccount, std::move(callback));
}

// When this returns false, the callback is never called.
bool GameServer::GetInvitations(GameServerDataCallback<> callback) {
    if (!IsSessionAuthrized()) return false;
    API()->Post(GameServerPostRequest<>(ConstantsNetwork::INVITATIONS, {}, std::move(callback)),
                GetCurrentCredentials());
    return true;
}
