/*
 * Gives a test the game's services and a small server to talk to. A test lays down replies by
 * path, lets the services run and reads the requests from asked. The server's handler and the test
 * share both maps, so each access takes the mutex.
 */
#pragma once
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/device/device.h"
#include "sdk/account/quillon_id.h"
#include "sdk/account/quillon_id_service.h"
#include "sdk/core/core_interactor.h"
#include "sdk/core/core_sdk.h"
#include "sdk/core/quillon_debug.h"
#include "sdk/core/quillon_settings.h"
#include "support/game_test.h"
#include "support/local_server.h"

#include <mutex>

using namespace QuillonSDK;

// The maker's services against a server of the test's own, which answers by path: replies["account/v1/init"] = "{...}".
// "503 ..." in place of JSON is an error's status line, an empty text silence.
struct SdkTest : GameTest {
    SdkTest() {
        ResourceManager::GetGeneralSettings()->GetCurrentEnvironmentSettings()->serverUrl = server.Url();
        QuillonSettings::Instance()->IsProduction = true;
        engine::Device::SetUniqueId("device-77");
        engine::Web::SetReachable(true);
    }
    ~SdkTest() override {
        engine::Web::SetReachable({});
        QuillonDefaultLogger::SetEnabled(false);
    }

    // Starts the services, and answers what Init called back with.
    bool Start() {
        // Empty until the callback comes, so that a failed start can be told from one that isn't
        // over.
        std::optional<bool> success;
        BackofficeInitializer().Init(Action<bool>([&](bool s) { success = s; }));
        EXPECT_TRUE(FramesUntil([&] { return success.has_value(); }));
        return success.value_or(false);
    }
    // What was sent there, the newest last.
    std::vector<std::string> Asked(const std::string& path) {
        const std::lock_guard lock(mutex);
        return asked[path];
    }
    void Reply(const std::string& path, const std::string& reply) {
        const std::lock_guard lock(mutex);
        replies[path] = reply;
    }

    std::mutex mutex;
    std::map<std::string, std::string> replies;
    std::map<std::string, std::vector<std::string>> asked; // whole requests
    // Declared after the mutex and the maps, because its handler uses them: members are destroyed
    // in reverse order, so the server goes first.
    LocalServer server{[this](const std::string& request) -> std::string {
        // From "POST /account/v1/init HTTP/1.1" this takes what lies between the first slash and
        // the next space: account/v1/init.
        const size_t from = request.find('/') + 1;
        const std::string path = request.substr(from, request.find(' ', from) - from);
        const std::lock_guard lock(mutex);
        // Noted before a reply is looked for, so requests to unknown paths can be read, too.
        asked[path].push_back(request);
        const auto reply = replies.find(path);
        if (reply == replies.end()) return LocalServer::Reply("", "404 Not Found");
        if (reply->second.empty()) return "";
        if (reply->second[0] != '{') {
            // The status line ends at the first line break and the body follows it. Without a
            // break the whole text is the status line.
            const size_t end = reply->second.find('\n');
            return LocalServer::Reply(end == reply->second.npos ? "" : reply->second.substr(end + 1),
                                      reply->second.substr(0, end));
        }
        return LocalServer::Reply(reply->second);
    }};
};

// Needs a whole request, with the blank line that ends its headers.
inline std::string BodyOf(const std::string& request) { return request.substr(request.find("\r\n\r\n") + 4); }
