#pragma once
#include "server/options.h"

#include <thread>

namespace server {

// Answers all that the game asks its servers. It lives in the game itself, or alone as the program `valley`:
//     server::Valley valley({.data = folder});
//     ... valley.Url() + "v2/state.check_v2"
class Valley {
public:
    // Returns at once. Who asks before the tables are there only waits a little longer.
    explicit Valley(Options options);
    ~Valley();
    Valley(const Valley&) = delete;

    // "http://127.0.0.1:41234/"; empty if no port could be had.
    const std::string& Url() const { return url; }
    // Waits until it answers. False if it can't; the log says why.
    bool IsReady();
    // For testers: a run of an event that no calendar has, in the place of its own ones. Unix seconds, and 0
    // takes it back; from any thread.
    static std::string AddRun(const std::string& event, int64_t start, int64_t end, int order);
    // From now on only those, and what is always on.
    static void KeepOnlyOwnRuns();

private:
    void Start();
    Options options;
    std::string url;
    int socket = -1;
    std::unique_ptr<class Database> database;
    std::unique_ptr<class Calls> calls;
    std::unique_ptr<class Web> web;
    std::thread starting;
};

} // namespace server
