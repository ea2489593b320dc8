#pragma once
#include "network/api/game_server_requests.h"
#include "network/server/game_server_timer.h"
#include "network/server/saves_conflict_resolver.h"

class FBGameServerInterface;
class GameServerAccount;
class GameServerAPI;
class GiftsGameServerInterface;
class InviteGameServerInterface;
class OffersGameServerInterface;
class PNGameServerInterface;
class SEGameServerInterface;
class M3TournamentsGameServerInterface;
class UserAccountData;
struct CheckData;
struct IGameServerEventHandler;
struct LoginResponseDTO;
struct M3TournamentDTO;
struct PNRewardDTO;
struct SpecialEventDTO;
namespace Tournaments::Network {
class TournamentGameServer;
}

// The way to the game's server: who the player is there, whether it answers, what time it is, and the player's save,
// of which it keeps a copy. What features ask has a small interface each. Lives as long as the process.
class GameServer : public Watched {
public:
    static GameServer& Instance();
    // For another garden: the next use begins as a new process does.
    static void Forget();
    ~GameServer() override;
    static const Ref<GameServerAPI>& API();

    // ---- Who plays
    // Calls back when the player is logged in, or can't be now; at once while another login is on its way, so ask
    // IsOnline then. When the player has to choose between two saves it may never call.
    void TryLogin(Action<> callback);
    // Logs in anew if the player has changed their account with the maker; calls back only then.
    void UpdateAccountData(Action<> callback);
    void ChangeAccount(const Shared<GameServerAccount>& newAccount);
    const Shared<GameServerAccount>& CurrentAccount() const { return _currentAccount; }
    const IGameServerCredentials* GetCurrentCredentials() const;
    const std::string& GetActualId() const; // empty before the first login
    std::string GetCurrentSessionId() const;
    bool IsSessionAuthrized() const;
    bool IsEverLogged() const { return _isEverLogged; }
    void OnUserIdChanged(); // tells analytics

    // ---- A/B groups
    const std::vector<std::string>& GetCurrentAbGroups() const;
    const std::string& GetABStr() const; // all as one text, or empty
    void UpdateAbGroups(std::vector<std::string> groups);

    // ---- Whether it answers
    static bool IsInternetReachable();
    bool IsOnline() const { return _isOnline; } // it did, when it was asked last
    bool ReachableAndOnline() const { return IsInternetReachable() && IsOnline(); }
    void SetOnline(bool flag);

    // ---- Its time and news
    GameServerTimerResult GetServerTime() const;
    void UpdateServerTS(int64_t ts); // milliseconds
    void CheckServer();
    void TryCheckServer(bool useReachable);
    // From now on it is asked again so many seconds after each answer.
    void EnableAutoChecker(int interval);
    void DisableAutoChecker();
    void DelayedCheck(float time);
    bool IsAutoCheckerEnabled() const { return AutoCheckerInterval > 0; }
    void UpdateM3Tournaments(const std::vector<M3TournamentDTO>& list);
    void SetEventHandler(Shared<IGameServerEventHandler> handler) { _eventHandler = std::move(handler); }
    int AutoCheckerInterval = 0;
    double NextCheckTime; // by the unscaled clock

    // ---- The save
    void LoadSave(const Shared<GameServerAccount>& account, Action<const SaveLoadResult&> callback);
    // Sends what was last written of the save: one at a time, and the newest last. Compares the two saves first, if
    // that hasn't happened yet.
    void UploadSave(const Shared<SavesData>& data) { UploadSave(data, _currentAccount); }
    void UploadSave(const Shared<SavesData>& data, const Shared<GameServerAccount>& account);
    bool IsSynchronized() const; // the two were compared in this run
    SavesConflictResolver conflictResolver;

    // ---- What features ask
    const Shared<PNGameServerInterface> PN;
    const Shared<FBGameServerInterface> FB;
    const Shared<SEGameServerInterface> SpecialEvents;
    const Shared<OffersGameServerInterface> Offers;
    const Shared<GiftsGameServerInterface> Gifts;
    const Shared<InviteGameServerInterface> Invite;
    const Shared<M3TournamentsGameServerInterface> M3Tournament;
    const Shared<Tournaments::Network::TournamentGameServer> TournamentServer; // which remembers what that answers
    void GetPNRewards(Action<Shared<std::vector<PNRewardDTO>>> callback);
    void ScheduleFBNotification(const std::string& key, int timeInSeconds);
    void SendFBRequest(const std::string& path, std::optional<engine::JsonValue> json,
                       GameServerDataCallback<> callback);
    bool GetInvitations(GameServerDataCallback<> callback); // false without a session: nothing is asked

private:
    GameServer();
    void Login(Action<> callback);
    void OnLogin(const GameServerResponse<LoginResponseDTO>& reply, const Action<>& callback);
    void OnCheckServer(const GameServerResponse<CheckData>& reply);
    void ProcessCheckServer(const GameServerResponse<CheckData>& reply);
    void UploadPendingSave(const Shared<GameServerAccount>& account);

    Shared<GameServerAccount> _currentAccount;
    std::unique_ptr<UserAccountData> _accountData; // of the last login
    GameServerTimer _gsTimer;
    Shared<IGameServerEventHandler> _eventHandler;
    bool _isOnline = false, _isEverLogged = false;
};
