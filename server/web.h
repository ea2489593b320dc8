#pragma once
#include "server/calls.h"

#include <condition_variable>
#include <deque>
#include <thread>

struct MHD_Connection;
struct MHD_Daemon;

namespace server {

// Speaks HTTP on a listening socket, which it closes at its end, and asks `calls` for the answers. With several
// threads, half of them are for the calls that change something: those wait for one another, and nobody else waits for
// them.
class Web {
public:
    Web(Calls& calls, int socket, int threads);
    ~Web();
    Web(const Web&) = delete;

    // A request, from its headers to its answer.
    struct Arriving {
        Request request;
        Calls::Kind kind{};
        std::chrono::steady_clock::time_point begun = std::chrono::steady_clock::now();
        std::optional<Raw> answer;
    };
    // Sees to the answer: true if another thread will have it, and the connection rests until then.
    bool Answer(MHD_Connection* connection, Arriving& arriving);

    Calls& calls;

private:
    void Work();

    std::mutex mutex;
    std::condition_variable wake;
    std::deque<std::pair<MHD_Connection*, Arriving*>> waiting;
    bool ends = false;
    std::vector<std::thread> workers;
    MHD_Daemon* daemon;
};

} // namespace server
