#pragma once
#include "network/api/game_server_api.h"

class GameServerAccount;

// What a feature asks of the game server is a small class over this one, made by GameServer:
//
//     class GiftsGameServerInterface : public BaseGameServerInterface {
//     public:
//         void List(const ListRequestData& data, Action<Shared<std::vector<Gift>>> callback) {
//             Ask(ConstantsNetwork::GIFTS_INCOMING, data, callback);
//         }
//
// The callback may take the data alone, which are none when anything failed, or the whole GameServerResponse. Either
// way it comes exactly once, in a later frame.
class BaseGameServerInterface : public Watched {
public:
    static const Ref<GameServerAPI>& API() { return GameServerAPI::Instance(); }
    static const GameServerAccount& CurrentCredentials();
    static bool IsSessionAuthorized();
    static std::string GetCurrentSessionId();

    template <class T>
    static void OnResponse(const GameServerResponse<T>& response, const Action<Shared<T>>& callback) {
        callback(response.IsOk() ? response.responseData.data : nullptr);
    }

protected:
    // In the session of the player who is logged in. Without a body nothing is signed.
    template <class TReq, class T>
    static void Ask(const char* path, std::optional<TReq> body, GameServerDataCallback<T> callback) {
        API()->Post(GameServerPostRequest<TReq, T>(path, std::move(body), std::move(callback)), Credentials());
    }
    template <class TReq, class T>
    static void Ask(const char* path, std::optional<TReq> body, Action<Shared<T>> callback) {
        Ask(path, std::move(body), WithData(std::move(callback)));
    }
    template <class TReq, class Callback> static void Ask(const char* path, const TReq& body, Callback callback) {
        Ask(path, std::optional(body), std::move(callback));
    }
    template <class Callback> static void Ask(const char* path, Callback callback) {
        Ask(path, std::optional<engine::JsonValue>(), std::move(callback));
    }
    template <class T> static GameServerDataCallback<T> WithData(Action<Shared<T>> callback) {
        return [callback](const GameServerResponse<T>& response) { OnResponse(response, callback); };
    }

private:
    static const IGameServerCredentials* Credentials();
};
