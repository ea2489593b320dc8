/*
 * Sends web requests and sorts each answer into a ServerOutcome: a success, a failure of the
 * connection or status, a refusal explained by the server, or a reply that cannot be read.
 * CreateMessage prepares the request, SendMessage sends it, and its answer handler reads the body,
 * writes the log and calls done last. The typed requests in the header rest on these two. Message
 * bodies reach the log only in their log form or as a length.
 */
#include "sdk/requests/server_request.h"

#include "engine/text/format.h"
#include "sdk/core/core_constants.h"
#include "sdk/core/core_sdk.h"
#include "sdk/core/quillon_debug.h"

namespace QuillonSDK {
namespace {

constexpr double REQUEST_TIME_OUT = 15; // seconds

bool IsAnything(const engine::Type& type) { return type.id == typeid(engine::JsonValue); }

// False for a reply that isn't what was asked for.
bool ReadReply(const std::string& body, const engine::Type& type, void* data, std::string& problem) {
    try {
        // An empty body passes only where any JSON will do; data then stays as it was.
        if (body.empty() && IsAnything(type)) return true;
        engine::ReadJson(body, type, data, engine::RecordStyle::Json);
        // A record must come from a JSON object. A reply of [] that the reader lets through is
        // still refused here.
        if (IsAnything(type) || type.kind != engine::Kind::Record || body[body.find_first_not_of(" \t\r\n")] == '{')
            return true;
        problem = "expected a map";
    } catch (const engine::FormatError& e) {
        problem = e.what();
    }
    return false;
}

ServerOutcome ReadError(const engine::WebAnswer& answer) {
    ErrorData error;
    std::string problem;
    // Code 0 means the server gave no reason. A status 500 with {"code":0} becomes a plain error
    // response that keeps the 500.
    if (ReadReply(answer.body, engine::TypeOf<ErrorData>(), &error, problem) && error.code != 0)
        return ServerOutcome::CreateInternalErrorResponse(std::move(error), answer.status);
    return ServerOutcome::CreateErrorResponse(answer.status);
}

std::string LengthOf(const std::string& body) { return engine::Format("({0} bytes)", body.size()); }

} // namespace

void ErrorData::Describe(ClassInfo<ErrorData>& c) {
    FIELDS(c, code);
    c.Field("msg", &ErrorData::msg).As<engine::Secret>(); // it may repeat what was sent
}

ServerOutcome ServerOutcome::CreateErrorResponse(int64_t httpStatusCode, std::string error) {
    // Used for a bad HTTP status as well as for a broken connection, so httpStatusCode and
    // errorText tell them apart.
    ServerOutcome outcome{.isError = true, .errorType = ServerResponseErrorType::NetworkError};
    outcome.httpStatusCode = httpStatusCode;
    outcome.errorText = std::move(error);
    return outcome;
}

ServerOutcome ServerOutcome::CreateInternalErrorResponse(ErrorData errorData, int64_t httpStatusCode) {
    ServerOutcome outcome{.isError = true, .errorType = ServerResponseErrorType::InternalServerError};
    // Of the three error makers only this one fills internalClientError, which HasCode depends on.
    outcome.internalClientError = std::move(errorData);
    outcome.httpStatusCode = httpStatusCode;
    return outcome;
}

ServerOutcome ServerOutcome::CreateParseErrorResponse() {
    return {.isError = true, .errorType = ServerResponseErrorType::ParseError};
}

WebMessage CreateMessage(const char* method, const std::string& url, const HeaderList& headers,
                         const std::string& logType) {
    WebMessage message{.logType = logType};
    message.request = {.method = method, .url = url, .timeout = REQUEST_TIME_OUT, .confidential = true};
    for (const auto& [name, value] : headers) message.request.SetHeader(name, value);
    return message;
}

void SendMessage(WebMessage message, const engine::Type& type, void* data, std::function<void(ServerOutcome)> done) {
    const double start = Clock::RealNow();
    // The type is held by reference and data as a bare pointer, so both must outlive the answer.
    // ServerRequest::Send sees to data by capturing its owner in done.
    const auto onAnswer = [url = message.request.url, logType = message.logType, posted = message.posted, start, &type,
                           data, done = std::move(done)](const engine::WebAnswer& answer) {
        std::string problem;
        ServerOutcome outcome;
        if (answer.networkError)
            outcome = ServerOutcome::CreateErrorResponse(answer.status, answer.error);
        else if (answer.Failed())
            outcome = ReadError(answer);
        else if (ReadReply(answer.body, type, data, problem))
            outcome.byteData = answer.body;
        else
            outcome = ServerOutcome::CreateParseErrorResponse();

        // The level follows the answer, not the outcome: a reply that arrived well but could not
        // be parsed is logged here as Debug and once more below as an error.
        const QuillonLogType level = answer.Failed() ? QuillonLogType::Error : QuillonLogType::Debug;
        QuillonDebug::Log(level, logType, [&] {
            std::string response = LengthOf(answer.body);
            // Must come before done, which moves the value out of data. An unreadable body is told
            // by its length alone, since its secrets cannot be picked out.
            if (!outcome.isError) response = engine::WriteJson(type, data, engine::RecordStyle::Log);
            if (outcome.internalClientError)
                response = engine::ToJson(*outcome.internalClientError, engine::RecordStyle::Log);
            const std::string time = engine::NumberText(Clock::RealNow() - start, "0.###") + " s";
            if (!posted)
                return engine::Format("url: {0}\nresponse code: {1}\nresponse: {2} \n time: {3}", url, answer.status,
                                      response, time);
            return engine::Format(
                "url: {0}\npost data: {1}\nresponse code: {2}\nresponse: {3} \nerror: {4}\n time: {5}", url, posted(),
                answer.status, response, answer.error, time);
        });
        if (outcome.errorType == ServerResponseErrorType::ParseError)
            QuillonDebug::LogError(CoreConstants::LOG_TYPE_CORE, [&] {
                return engine::Format("PARSE ERROR\nurl:{0}\nresponse:{1}\nexception:{2}", url, LengthOf(answer.body),
                                      problem);
            });
        done(std::move(outcome));
    };
    engine::Web::Send(std::move(message.request), engine::Web::Done(onAnswer));
}

std::string ServerUtils::GetDefaultUserAgentString() {
    const std::string agent = engine::Format("QuillonSDK/{0} Orbis/{1} Version/{2}", CoreConstants::CORE_VERSION,
                                             CoreConstants::ENGINE_VERSION, CoreSDK::ApplicationVersion());
    const std::string system = CoreSDK::GetOsVersion();
    // The system goes last after a space, and when it is unknown no space is left at the end.
    return system.empty() ? agent : agent + " " + system;
}

} // namespace QuillonSDK
