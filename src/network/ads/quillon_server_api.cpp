/*
 * Fetches a player's ad value from a web service by POST. The short GetUserValue fills in the
 * player's id and the time, then calls the other, which sends the request. ReadUserValue turns the
 * answer into a status with data for the callback.
 */
#include "network/ads/quillon_server_api.h"

#include "data/time/date_time_utils.h"
#include "engine/web/web.h"
#include "network/server/game_server.h"

static QuillonServerResponse ReadUserValue(const engine::WebAnswer& answer) {
    using enum GameServerResponseStatus;
    QuillonServerResponse response;
    // The status is still the default WWWError here.
    if (answer.Failed()) return response;
    try {
        engine::FromJson(answer.body, response.responseData);
    } catch (const engine::FormatError& error) {
        Log::Warning(std::string("[Quillon Ads]: the reply can't be read: ") + error.what());
        // A new response is returned, so fields read before the error are dropped.
        return {.status = ParseError};
    }
    const int code = response.responseData.code;
    // A refusal keeps its data, so the callback can still read code and msg.
    response.status = code == 0 || code == 200 ? Ok : GameError;
    if (response.status == GameError) Log::Warning("[Quillon Ads]: refused with code " + std::to_string(code));
    return response;
}

void QuillonServerAPI::GetUserValue(Action<const QuillonServerResponse&> callback) {
    AdvertiseUserValueRequestData data;
    data.user_id = GameServer::Instance().GetActualId();
    data.timestamp = DateTimeUtils::GetCurrentTime();
    GetUserValue(data, std::move(callback));
}

void QuillonServerAPI::GetUserValue(const AdvertiseUserValueRequestData& data,
                                    Action<const QuillonServerResponse&> callback) {
    const std::string server = ConstantsNetwork::GetBaseURL();
    engine::WebRequest request{
        .method = "POST", .body = engine::ToJson(data), .timeout = ConstantsNetwork::REQUEST_TIMEOUT};
    // Without a base URL the request still goes to Send, since the callback is reached only from
    // there.
    if (!server.empty())
        request.url =
            server + ConstantsNetwork::QUILLON_API_URL + ConstantsNetwork::QUILLON_API_VERSION + "Advertise.init";
    engine::Web::Send(std::move(request),
                      [callback](const engine::WebAnswer& answer) { callback(ReadUserValue(answer)); });
}
