#pragma once
#include "core/singletons/mono_singleton.h"
#include "network/api/game_server_requests.h"

// How much a player is worth to those who pay for ads.

struct AdvertiseUserValueRequestData {
    std::string app_id = "palmcrest";
    std::string user_id; // the game server's
    std::string idfa, idfv, udid, iuid, fbid;
    int platform = 1; // Android
    int timestamp = 0;
    std::string macaddress, language;
    static void Describe(ClassInfo<AdvertiseUserValueRequestData>& c) {
        FIELDS(c, app_id, user_id, idfa, idfv, udid, iuid, fbid, platform, timestamp, macaddress, language);
    }
};
struct AdvertiseUserValueResponse {
    int code = 0; // 0 and 200 are good
    std::string msg;
    bool inuse = false; // a valuable user
    std::string group, campaign;
    static void Describe(ClassInfo<AdvertiseUserValueResponse>& c) { FIELDS(c, code, msg, inuse, group, campaign); }
};
struct QuillonServerResponse {
    GameServerResponseStatus status = GameServerResponseStatus::WWWError;
    AdvertiseUserValueResponse responseData;
};

// Asks the maker's service for ads, which wants to know nobody.
class QuillonServerAPI : public MonoSingleton<QuillonServerAPI> {
public:
    void Init() override { Object().KeepAcrossScenes(); }
    void GetUserValue(Action<const QuillonServerResponse&> callback);
    void GetUserValue(const AdvertiseUserValueRequestData& data, Action<const QuillonServerResponse&> callback);
};
