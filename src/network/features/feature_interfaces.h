#pragma once
#include "economy/rewards/base_reward.h"
#include "network/api/base_game_server_interface.h"

struct ServerOffersDto;
struct SpecialEventDTO;

// What the smaller features ask of the game server.

struct PNRewardDTO {
    std::string key; // a reward's token, or "default"
    std::vector<RewardDataOldFormat> rewards;
    static void Describe(ClassInfo<PNRewardDTO>& c) { FIELDS(c, key, rewards); }
};
// What pushes have promised.
class PNGameServerInterface : public BaseGameServerInterface {
public:
    void GetPNRewards(Action<Shared<std::vector<PNRewardDTO>>> callback);
};

// Notifications in the social network, for players who are known there or here.
class FBGameServerInterface : public BaseGameServerInterface {
public:
    void ScheduleFBNotification(const std::string& key, const GameServerAccount& account, int timeInSeconds);
    // Any method, with what others write and read. Without a login of either kind nothing is sent and nobody called.
    void SendFBRequest(const std::string& path, std::optional<engine::JsonValue> json, const GameServerAccount& account,
                       GameServerDataCallback<> callback);
};

class SEGameServerInterface : public BaseGameServerInterface {
public:
    using Answer = Action<Shared<std::vector<SpecialEventDTO>>>;
    // What runs now, and each event's present or next run. None at once without a session.
    void GetSpecialEvents(Answer callback);
    void GetAllSpecialEvents(Answer callback);
};

class OffersGameServerInterface : public BaseGameServerInterface {
public:
    void GetOffers(Action<Shared<GameServerResponse<ServerOffersDto>>> callback); // none when it failed
};
