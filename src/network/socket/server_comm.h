#pragma once
#include "core/singletons/mono_singleton.h"
#include "network/socket/client_socket.h"

namespace google::protobuf {
class MessageLite;
}
namespace Tolvane::protocol {
class LoginResponse;
}

// A second way to a game server, which only testers try: over a socket, with an account of its own. A main server names
// the game server; there the player's device has an account, whose session is kept alive and renewed. While there is
// one, it can be told what happens in the game.
class ServerComm : public MonoSingleton<ServerComm> {
public:
    static void Describe(ClassInfo<ServerComm>& c);

    // Whether it worked, and level, score, lives, soft and hard currency and energy of the account.
    using OnLoginResponseCallback = Action<bool, int, int, int, int, int, int>;
    using OnUserSNConnectCallback = OnLoginResponseCallback;

    // `snType` and `clientType` count as in messages.proto.
    void Init(int snType, const std::string& mobileDeviceId, int clientType, const std::string& languageCode,
              Action<> onUpdateRequired, OnLoginResponseCallback loginCallback);
    bool IsReady() const { return sessionId != -1; }
    bool OnUserSNConnect(int snType, const std::string& snUserId, OnUserSNConnectCallback callback);

    // ---- What happened. False without a session: then nothing is sent.
    bool OnUserSNDisconnect();
    bool OnUserActive();
    bool OnLevelEnd(int levelId, bool won, int movesLeft, int durationSeconds);
    bool OnItemPurchased(const std::string& itemName, float itemPrice, int levelId, bool hardCurrency,
                         int coinsAfterBuy);
    bool OnItemUsed(const std::string& itemName, int levelId, int beforeUsingCount);
    bool SetUserPnToken(int pnType, const std::string& pnToken);
    bool UpdateUserInfo(const std::string& imageUrl, const std::string& name, const std::string& email, int score,
                        int lives, int softCurrency, int hardCurrency, int energy);
    bool InsertUserBonus(int bonusType, int amount, const std::string& description);
    bool InsertUserCheat(const std::string& description);
    bool OnQuestCompleted(const std::string& questId);
    bool OnBuildUpSpeed(const std::string& questId, int timeTotal, int timeWhenSpeedUpHappened, int coinsSpent);
    bool OnUserRateApp();
    bool OnUserInviteFriends();
    bool OnUserLivesAction(bool isSend, int amount);
    bool OnUserLivesReaction();
    bool OnBuildingCustomized(const std::string& buildingId, const std::string& skinId);
    bool OnPnReaction(bool pushTriggered, int pushType, int pushMessageId);

    void Init() override;
    void OnFrame() override;

    // ---- Settings
    std::string mainServerIp = "127.0.0.1";
    int mainServerPort = 443;
    int gameId = 1, clientVersion = 1;
    std::string secretKey;
    bool verbose = false, verboseSocket = false;

private:
    static constexpr int GET_GAME_SERVER_INTERVAL_SECONDS = 300, KEEP_ALIVE_INTERVAL_SECONDS = 240;
    static constexpr int RETRY_SECONDS = 30;

    void GetGameServer();
    void EnterGameServer(); // with the account that there is, else with a new one
    void CreateAccount();
    void Login(ClientSocket::Reply reply, Action<> failureAction);
    void OnLogin(const std::string& reply);
    void OnSessionExpired();
    bool Adopt(const Tolvane::protocol::LoginResponse& login, bool isKept);
    void Open(const std::string& ip, int port);
    void Send(int id, const google::protobuf::MessageLite& message, ClientSocket::Reply reply = {},
              Action<> failureAction = {});
    template <class Request, class Fill> bool Report(int id, Fill&& fill);
    void Tell(const std::string& text) const;

    Shared<ClientSocket> cs;
    double getGameServerNextAttemptTime = -1, loginNextAttemptTime = -1; // -1: nothing is planned
    std::string gameServerIp;
    int snType = 1, clientType = 3;
    std::string mobileDeviceId, languageCode;
    int64_t sessionId = -1;
    int userId = -1;
    Action<> onUpdateRequired;
    OnLoginResponseCallback loginCallback;
};
