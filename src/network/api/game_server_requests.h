#pragma once
#include "engine/formats/records.h"
#include "network/api/constants_network.h"
#include "prelude.h"

// What is asked of the game server and what comes back. Bodies and data are plain records, texts, numbers, or lists and
// maps of them; without a type they are JSON that nobody has read yet.

enum class GameServerAuthType { Device, Facebook, Bearer, Session };

enum class GameServerResponseStatus {
    WWWError,  // no answer came, or one of HTTP 400 and above
    GameError, // the server refuses: see the code
    Ok,
    ParseError,
};
namespace GameServerResponseStatuses {
inline constexpr const char* STATUS_OK = "ok";
inline constexpr const char* STATUS_ERROR = "error";
inline constexpr int INVALID_TOKEN_ERROR_CODE = 3; // the session has ended
inline constexpr int INVALID_SIGNATURE_ERROR_CODE = 4;
inline constexpr int MISMATCH_ERROR_CODE = 100; // another save lies there than the one to be replaced
} // namespace GameServerResponseStatuses

// The envelope of every reply.
struct ResponseEnvelope {
    std::string status, message;
    int code = 0;
    void SetStatus(std::string serverStatus) { status = std::move(serverStatus); }
};
template <class T = engine::JsonValue> struct ResponseData : ResponseEnvelope {
    Shared<T> data; // none when the reply has none
};

struct ResponseBase {
    GameServerResponseStatus status = GameServerResponseStatus::WWWError;
    std::string responseString; // "BINARY" for MessagePack
    std::string debugRequestPath;
    bool IsOk() const { return status == GameServerResponseStatus::Ok; }
};
template <class T = engine::JsonValue> struct GameServerResponse : ResponseBase {
    ResponseData<T> responseData; // empty unless the reply could be read
};

template <class T = engine::JsonValue> using GameServerDataCallback = Action<const GameServerResponse<T>&>;

template <class T = engine::JsonValue> struct GameServerRequest {
    std::string path;                                  // the method
    GameServerDataCallback<T> callback;                // comes exactly once, never within the call; may be empty
    float timeOut = ConstantsNetwork::REQUEST_TIMEOUT; // then it counts as WWWError
};
template <class TReq = engine::JsonValue, class TResp = engine::JsonValue>
struct GameServerPostRequest : GameServerRequest<TResp> {
    GameServerPostRequest() = default;
    GameServerPostRequest(std::string method, std::optional<TReq> body, GameServerDataCallback<TResp> answer)
        : GameServerRequest<TResp>{std::move(method), std::move(answer)}, postData(std::move(body)) {}
    std::optional<TReq> postData; // none: sent empty and unsigned
};

// Who asks.
struct IGameServerCredentials {
    virtual ~IGameServerCredentials() = default;
    virtual bool IsAuthorized(GameServerAuthType authType) const = 0;
    // The value of the header; empty when there is none of that kind.
    virtual std::string GetAuthorizationString(GameServerAuthType authType) const = 0;
};
