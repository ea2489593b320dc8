#pragma once
#include "core/settings/general_settings.h"
#include "support/local_server.h"
#include "support/started_game.h"

#include <mutex>

// The game learns its server's address once, before it starts.
struct KnownServer {
    KnownServer() { GeneralSettings::givenServer = server.Url(); }
    ~KnownServer() { GeneralSettings::givenServer.clear(); }
    std::mutex mutex;
    std::function<std::string()> answer; // to whatever is asked, until the game has ended
    LocalServer server{[this](const std::string&) {
        const std::lock_guard lock(mutex);
        return answer();
    }};
};

// The player is in the garden, still without a connection: until engine::Web::SetReachable(true).
struct GameWithServer : KnownServer, StartedGame {};
