#pragma once
#include <chrono>
#include <cstdint>
#include <cstdio>
#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace server {

// Opens a way to a database: Sqlite("…/valley.db") or Postgres("postgresql://…").
using Connect = std::function<std::unique_ptr<class Connection>()>;

// What a valley is told at its start.
struct Options {
    std::string data;               // the folder of valley.db and of all that it keeps as files
    Connect database;               // none: SQLite in that folder
    int port = 0;                   // 0: a free one
    bool open = false;              // other machines may call, too
    int threads = 1;                // that answer
    bool limited = false;           // how often one may call; off where an hour may pass in a second
    bool shared = false;            // other processes answer from the same database
    uint64_t spareRoom = 0;         // bytes on the disk that are kept for gardens
    bool insideGame = false;        // its only player sits at this machine
    std::string requestKey;         // signs the game's requests
    std::string linkSalt;           // and the links that invite friends
    int build = 0, oldestBuild = 0; // of the game: the newest one, and the oldest that may still play
    std::string bundles;            // the folder that tools/pack has filled
    uint64_t seed = 0; // what comes from chance, so that a journey always meets the same; 0: from real chance
    // The valley's only one: seconds since 1970 (UTC).
    std::function<double()> clock = [] {
        return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
    };
    // Hears from any thread what went wrong, and with `tellsCalls` of each call: method, player, code and milliseconds.
    std::function<void(const std::string& line)> log = [](const std::string& line) {
        std::fprintf(stderr, "%s\n", line.c_str());
    };
    bool tellsCalls = false;
    bool tellsHost = false; // and of what a host cares about: who has come, which letter waits for him

    // ---- Who somebody is
    // Brings the letter with a code to its address, and may take no time for that. None: it lies in the folder letters/
    // of the data, and whoever may read letters may enter every account.
    // `host` is how he knows this valley, if he has a garden here; `before` is how many letters the same place has
    // asked for today, as those of others go first.
    std::function<void(const std::string& address, const std::string& digits, const std::string& language,
                       const std::string& host, int64_t before)>
        mail;
    // Asks another social network than the valley's own whose token that is. None: the valley's.
    struct Person {
        std::string id, name;
    };
    std::function<std::optional<Person>(const std::string& token)> vouch;
    // Hears each token, code and address of a person, from any thread: for tests, which then look for them in logs.
    std::function<void(const std::string& secret)> hearsSecret;
};

} // namespace server
