#pragma once
#include "core/singletons/mono_singleton.h"
#include "network/api/content_types.h"

namespace engine {
struct WebAnswer;
}

// Sends what is asked of the game server: "v2/" and a method's name, with who asks and a signature of the body. The
// features have small interfaces over it (see BaseGameServerInterface). Nothing is tried twice.
class GameServerAPI : public MonoSingleton<GameServerAPI> {
public:
    void Init() override { Object().KeepAcrossScenes(); }

    template <class TReq, class TResp>
    void Post(const GameServerPostRequest<TReq, TResp>& request, const IGameServerCredentials* credentials,
              GameServerAuthType authType = GameServerAuthType::Session) {
        Send(JsonContentType(), request, credentials, authType);
    }
    // As MessagePack, which only saves are.
    template <class TReq, class TResp>
    void PostMsgPack(const GameServerPostRequest<TReq, TResp>& request, const IGameServerCredentials* credentials,
                     GameServerAuthType authType = GameServerAuthType::Session) {
        Send(MsgPackContentType(), request, credentials, authType);
    }

private:
    // A request and its reply, whatever their types: those only tell how to read a reply into place.
    using Answer = Action<const engine::WebAnswer&>;
    struct Body {
        const engine::Type& type;
        const void* postData;
    };
    void Send(const IGameServerContentType& content, const std::string& path, float timeOut, Body body,
              const IGameServerCredentials* credentials, GameServerAuthType authType, Answer answer);
    static void Read(const IGameServerContentType& content, const engine::WebAnswer& answer, ResponseBase& response,
                     ResponseEnvelope& envelope, const engine::Type& type, void* data);

    template <class Content, class TReq, class TResp>
    void Send(Content content, const GameServerPostRequest<TReq, TResp>& request,
              const IGameServerCredentials* credentials, GameServerAuthType authType) {
        Answer answer;
        if (request.callback.IsSet())
            answer = [content, path = request.path, callback = request.callback](const engine::WebAnswer& reply) {
                GameServerResponse<TResp> response;
                response.debugRequestPath = path;
                auto& data = response.responseData;
                Read(content, reply, response, data, engine::TypeOf<Shared<TResp>>(), &data.data);
                callback(response);
            };
        const Body body{engine::TypeOf<TReq>(), request.postData ? &*request.postData : nullptr};
        Send(content, request.path, request.timeOut, body, credentials, authType, std::move(answer));
    }
};
