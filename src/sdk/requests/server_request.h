#pragma once
#include "engine/formats/records.h"
#include "engine/web/web.h"
#include "sdk/requests/promise.h"

// What the maker's services ask their servers:
//     request->Send()->Done({this, &Window::OnUser});   // void OnUser(const ServerResponse<UserResponseData>&
//     response)
namespace QuillonSDK {

// Why a server refused.
struct ErrorData {
    int code = 0;
    std::string msg;
    static void Describe(ClassInfo<ErrorData>& c);
};

enum class ServerResponseErrorType { NoError = 0, NetworkError = 1, InternalServerError = 2, ParseError = 4 };

// How a request ended, whatever it was for.
struct ServerOutcome {
    bool isError = false;
    ServerResponseErrorType errorType = ServerResponseErrorType::NoError;
    std::optional<ErrorData> internalClientError; // only of an InternalServerError
    int64_t httpStatusCode = 0;                   // only of an error
    std::string byteData;                         // the whole reply, only of a success
    std::string errorText;                        // of the connection

    bool HasCode(int code) const { return internalClientError && internalClientError->code == code; }
    bool IsCodeExpiredError() const { return HasCode(2) || HasCode(4); }
    bool IsTokenExpiredError() const { return HasCode(7); }
    bool IsTooEarlyResendError() const { return HasCode(30); }

    static ServerOutcome CreateErrorResponse(int64_t httpStatusCode, std::string error = {});
    static ServerOutcome CreateInternalErrorResponse(ErrorData errorData, int64_t httpStatusCode);
    static ServerOutcome CreateParseErrorResponse();
};

template <class T> struct ServerResponse : ServerOutcome {
    ServerResponse() = default;
    ServerResponse(ServerOutcome error) : ServerOutcome(std::move(error)) {}
    static ServerResponse CreateSuccessfulResponse(T data, std::string byteData = {}) {
        ServerResponse response;
        response.data = std::move(data);
        response.byteData = std::move(byteData);
        return response;
    }
    T data{};
};

template <class T> using ServerPromise = Promise<ServerResponse<T>>;

// Built unsent; each Send is a request of its own. Its promise is always resolved, never rejected.
template <class T> struct IServerRequest {
    virtual ~IServerRequest() = default;
    virtual Shared<ServerPromise<T>> Send() = 0;
};

// One request on its way, and how the log tells of it.
struct WebMessage {
    engine::WebRequest request;
    std::string logType;                 // the part of the log
    std::function<std::string()> posted; // its body without what is secret; missing when it has none
};
// Reads the reply into `data`, which lives until `done` has been called.
void SendMessage(WebMessage message, const engine::Type& type, void* data, std::function<void(ServerOutcome)> done);

template <class T> class ServerRequest : public IServerRequest<T> {
public:
    Shared<ServerPromise<T>> Send() override {
        const auto promise = MakeShared<ServerPromise<T>>();
        const auto data = std::make_shared<T>();
        SendMessage(CreateWebRequest(), engine::TypeOf<T>(), data.get(), [promise, data](ServerOutcome outcome) {
            ServerResponse<T> response(std::move(outcome));
            if (!response.isError) response.data = std::move(*data);
            promise->Resolve(std::move(response));
        });
        return promise;
    }

protected:
    virtual WebMessage CreateWebRequest() = 0;
};

using HeaderList = std::vector<std::pair<std::string, std::string>>;
WebMessage CreateMessage(const char* method, const std::string& url, const HeaderList& headers,
                         const std::string& logType);

template <class T> class ServerGetRequest : public ServerRequest<T> {
public:
    ServerGetRequest(std::string url, HeaderList headers, std::string logType)
        : url(std::move(url)), headers(std::move(headers)), logType(std::move(logType)) {}

protected:
    WebMessage CreateWebRequest() override { return CreateMessage("GET", url, headers, logType); }

    const std::string url;
    const HeaderList headers;
    const std::string logType;
};

template <class T, class Post> class ServerPostRequest : public ServerGetRequest<T> {
public:
    ServerPostRequest(std::string url, Post postData, HeaderList headers, std::string logType)
        : ServerGetRequest<T>(std::move(url), std::move(headers), std::move(logType)),
          postData(std::make_shared<Post>(std::move(postData))) {}

protected:
    WebMessage CreateWebRequest() override {
        HeaderList all{{"Content-Type", "application/json"}};
        all.insert(all.end(), this->headers.begin(), this->headers.end());
        WebMessage message = CreateMessage("POST", this->url, all, this->logType);
        message.request.body = engine::ToJson(*postData);
        message.posted = [data = postData] { return engine::ToJson(*data, engine::RecordStyle::Log); };
        return message;
    }

private:
    const std::shared_ptr<const Post> postData;
};

// Makes the requests of one service, which share their headers and their part of the log.
struct ServerRequestFactory {
    HeaderList headers;
    std::string logType;

    template <class T> Shared<IServerRequest<T>> CreateGetRequest(std::string url) const {
        return MakeShared<ServerGetRequest<T>>(std::move(url), headers, logType);
    }
    template <class T, class Post> Shared<IServerRequest<T>> CreatePostRequest(std::string url, Post postData) const {
        return MakeShared<ServerPostRequest<T, Post>>(std::move(url), std::move(postData), headers, logType);
    }
};

namespace ServerUtils {
// How every service of the maker introduces itself; some add a word of their own.
std::string GetDefaultUserAgentString();
} // namespace ServerUtils

// A text that is written as null when it is missing. (A plain one that may be left out is left out.)
using TextOrNull = std::optional<std::string>;
inline TextOrNull OrNull(const std::string& text) { return text.empty() ? TextOrNull() : TextOrNull(text); }

} // namespace QuillonSDK
