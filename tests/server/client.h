#pragma once
#include <nlohmann/json.hpp>
#include <string>
#include <sys/types.h>
#include <vector>

using Json = nlohmann::json;

// Sends requests as a game does. Each thread needs one of its own.
class Client {
public:
    explicit Client(std::string url, std::string key = "key");
    ~Client();
    Client(const Client&) = delete;

    using Headers = std::vector<std::string>; // "Name: value"
    struct Answer {
        int status = 0; // 0: there was none
        std::string body;
        Json Data() const { return Json::parse(body, nullptr, false); }
    };
    Answer Send(const std::string& address, const std::string& body = {}, Headers headers = {},
                const char* verb = "POST");

    std::string url, key; // which signs

private:
    void* handle;
};

// The header that signs a body with this key.
std::string Signature(std::string_view body, std::string_view key = "key");

// The program `valley` as a process of its own. Its data lie in `folder`, or where VALLEY_DATABASE says.
class ValleyProcess {
public:
    ValleyProcess(const char* program, const std::string& folder);
    void End(int signal);
    std::string url; // empty: it didn't start

private:
    pid_t id = 0;
};
