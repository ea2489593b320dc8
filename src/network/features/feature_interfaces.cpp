/*
 * Turns what the smaller features ask into posts to the game server: each method builds a small
 * body, wraps the caller's callback and hands both to `API()` or `Ask`. They differ in what has to
 * be there first. The event methods answer with nothing at once when there is no session,
 * `SendFBRequest` picks whichever login the given account has, and the push rewards go out without
 * an account.
 */
#include "network/features/feature_interfaces.h"

#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "network/backend/client_versions.h"
#include "network/server/game_server.h"
#include "network/server/game_server_account.h"
#include "network/server/server_records.h"

// Seconds. The start waits for these lists, and has those of last time.
static constexpr float GS_TIMEOUT = 4;

// A current account has to exist by now, because its pointer is followed as it comes. The
// reference is to the account itself, not to a copy.
const GameServerAccount& BaseGameServerInterface::CurrentCredentials() {
    return *GameServer::Instance().CurrentAccount();
}
const IGameServerCredentials* BaseGameServerInterface::Credentials() { return &CurrentCredentials(); }
bool BaseGameServerInterface::IsSessionAuthorized() { return GameServer::Instance().IsSessionAuthrized(); }
std::string BaseGameServerInterface::GetCurrentSessionId() { return GameServer::Instance().GetCurrentSessionId(); }

// ---- Push rewards

ClientVersionsDTO ClientVersionsDTO::Current() {
    const auto& loader = AssetBundlesLoader::Instance();
    const char* const bundle = "uibundle";
    // The last number is 0 when there is no loader or it doesn't list the bundle. The listing is
    // asked first, so that parameters are read only for a bundle that the loader knows.
    return {ConstantsNetwork::GetPlatformType(), ResourceManager::GetGeneralSettings()->MajorBundleVersionInt(),
            loader && loader->IsListed(bundle) ? loader->GetServerBundleParams(bundle).version : 0};
}

void PNGameServerInterface::GetPNRewards(Action<Shared<std::vector<PNRewardDTO>>> callback) {
    API()->Post(GameServerPostRequest(ConstantsNetwork::PN_REWARDS, std::optional(ClientVersionsDTO::Current()),
                                      WithData(std::move(callback))),
                nullptr);
}

// ---- The social network

struct FBNotificationDTO {
    std::string key;
    int timeout = 0; // seconds; missing: at once
    static void Describe(ClassInfo<FBNotificationDTO>& c) {
        // `template` is a C++ keyword and no member can bear it, so the written name is given by
        // hand.
        c.Field("template", &FBNotificationDTO::key);
        c.Field("timeout", &FBNotificationDTO::timeout).Key("timeout");
    }
};

void FBGameServerInterface::ScheduleFBNotification(const std::string& key, const GameServerAccount& account,
                                                   int timeInSeconds) {
    // A time that has already passed becomes 0: -30 is sent as 0, while 90 stays 90.
    const FBNotificationDTO notification{key, std::max(timeInSeconds, 0)};
    SendFBRequest(ConstantsNetwork::FB_NOTIFICATIONS, engine::JsonValue{engine::ToJson(notification)}, account, {});
}

void FBGameServerInterface::SendFBRequest(const std::string& path, std::optional<engine::JsonValue> json,
                                          const GameServerAccount& account, GameServerDataCallback<> callback) {
    using enum GameServerAuthType;
    // The session wins when there are both logins. The next line then matters only for Facebook:
    // with neither login it returns, and the callback is never called.
    const GameServerAuthType authType = account.IsAuthorized(Session) ? Session : Facebook;
    if (!account.IsAuthorized(authType)) return;
    API()->Post(GameServerPostRequest<>(path, std::move(json), std::move(callback)), &account, authType);
}

// ---- Special events

struct EventPostData {
    bool ts = true;
    static void Describe(ClassInfo<EventPostData>& c) { FIELDS(c, ts); }
};

void SEGameServerInterface::GetSpecialEvents(Answer callback) {
    // The callback runs before this method returns, so the caller has to be ready for it by then.
    if (!IsSessionAuthorized()) return callback({});
    GameServerPostRequest request(ConstantsNetwork::EVENTS, std::optional(EventPostData()),
                                  WithData(std::move(callback)));
    request.timeOut = GS_TIMEOUT;
    API()->Post(request, &CurrentCredentials());
}

void SEGameServerInterface::GetAllSpecialEvents(Answer callback) {
    if (!IsSessionAuthorized()) return callback({});
    // Sets no time limit of its own, unlike `GetSpecialEvents`.
    Ask(ConstantsNetwork::EVENTS_ALL, EventPostData(), std::move(callback));
}

// ---- Offers

struct OffersPostData {
    std::string userId;
    static void Describe(ClassInfo<OffersPostData>& c) { FIELDS(c, userId); }
};

void OffersGameServerInterface::GetOffers(Action<Shared<GameServerResponse<ServerOffersDto>>> callback) {
    using Response = GameServerResponse<ServerOffersDto>;
    // The response comes by reference, so a good one is copied into shared memory that the caller
    // may keep.
    const GameServerDataCallback<ServerOffersDto> answer(
        [callback](const Response& response) { callback(response.IsOk() ? MakeShared<Response>(response) : nullptr); });
    GameServerPostRequest request(ConstantsNetwork::OFFERS,
                                  std::optional(OffersPostData{GameServer::Instance().GetActualId()}), answer);
    request.timeOut = GS_TIMEOUT;
    API()->Post(request, &CurrentCredentials());
}
