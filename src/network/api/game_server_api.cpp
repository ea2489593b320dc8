/*
 * Carries typed requests to the game server and sorts out what returns. Send builds the address,
 * headers and signature and hands the request to the web layer; when the answer comes, the
 * callback made by the header's template calls Read, which fills status, envelope and data. Both
 * are free of the record types, which reach them as a type description and an untyped pointer.
 */
#include "network/api/game_server_api.h"

#include "core/cipher/string_cipher.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/web/web.h"

#include <random>

std::string ConstantsNetwork::GetBaseURL() { return ResourceManager::GetGeneralSettings()->GetBaseURL(); }

const std::string& ConstantsNetwork::GetServerKeyBytes() {
    return ResourceManager::GetResource<CipherSettings>("CipherSettings")->requestKey;
}

// Developers see what was said, without what is secret in it.
static void LogTraffic(const std::string& what, const engine::Type& type, const void* said) {
    // Checked first, so that outside debug mode no record is written out as JSON.
    if (!ResourceManager::GetGeneralSettings()->DebugMode) return;
    Log::Warning(what + " " + (said ? engine::WriteJson(type, said, engine::RecordStyle::Log) : "null"));
}

// By which the server knows a request that comes to it twice from two alike.
static std::string NextRequestId() {
    static const uint32_t thisRun = std::random_device()(); // not the game's own chance, which journeys repeat
    static int count = 0;
    // With 7 drawn for this run, the ids are 7.1, 7.2 and so on; the count alone would repeat
    // after a restart.
    return std::to_string(thisRun) + "." + std::to_string(++count);
}

void GameServerAPI::Send(const IGameServerContentType& content, const std::string& path, float timeOut, Body body,
                         const IGameServerCredentials* credentials, GameServerAuthType authType, Answer answer) {
    const std::string address = ConstantsNetwork::GetBaseURL();
    engine::WebRequest request{
        .method = "POST", .body = content.GetBytes(body.type, body.postData), .timeout = timeOut, .confidential = true};
    // Without a base address the URL stays empty, yet the request still goes to Web::Send, which
    // is left to answer it.
    if (!address.empty()) request.url = address + ConstantsNetwork::NEW_API_REQUEST + path;
    if (credentials)
        if (const std::string who = credentials->GetAuthorizationString(authType); !who.empty())
            request.headers.emplace_back("Authorization", who);
    if (body.postData) {
        request.headers.emplace_back("X-Request-Id", NextRequestId());
        // A placeholder until prepare has run. The HMAC covers r.body, so the body may not change
        // after that.
        request.headers.emplace_back("X-Signature", "");
        // A save is large enough for the frame to feel it.
        request.prepare = [key = ConstantsNetwork::GetServerKeyBytes()](engine::WebRequest& r) {
            r.SetHeader("X-Signature", EncryptStringSample::StringCipher::ComputeHmac(r.body, key));
        };
    }
    if (const char* type = content.GetContentTypeHeader()) request.headers.emplace_back("Content-Type", type);
    LogTraffic(path + " POST", body.type, body.postData);
    // The answer's owner is whoever gave the callback.
    engine::Web::Send(std::move(request), std::move(answer));
}

void GameServerAPI::Read(const IGameServerContentType& content, const engine::WebAnswer& answer, ResponseBase& response,
                         ResponseEnvelope& envelope, const engine::Type& type, void* data) {
    using enum GameServerResponseStatus;
    const std::string& path = response.debugRequestPath;
    if (answer.Failed()) {
        response.status = WWWError;
        return LogTraffic(path + " SERVER ERROR " + answer.error, type, data);
    }
    response.responseString = content.GetResponseString(answer.body);
    try {
        content.GetResponse(answer.body, envelope, type, data);
    } catch (const engine::FormatError& error) {
        response.status = ParseError;
        // A reply can break off after some fields were read, so both are emptied and nobody sees
        // half a record.
        envelope = {};
        type.clear(data);
        return Log::Warning(path + " PARSE ERROR in " + std::to_string(answer.body.size()) + " bytes: " + error.what());
    }
    // Only the word "error" is a refusal; a reply with another status, or none, counts as Ok. Data
    // read beside an error stays in the response.
    response.status = envelope.status == GameServerResponseStatuses::STATUS_ERROR ? GameError : Ok;
    if (response.status == GameError)
        Log::Warning(path + " GAME ERROR " + std::to_string(envelope.code) + " " + envelope.message);
    else
        LogTraffic(path + " OK", type, data);
}
