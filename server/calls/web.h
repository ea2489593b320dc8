#pragma once
#include "server/calls/calls.h"

#include <condition_variable>
#include <deque>
#include <thread>
#include <unordered_map>
#include <unordered_set>

struct MHD_Connection;
struct MHD_Daemon;

namespace server {

// Speaks HTTP on a listening socket, which it closes at its end, and asks `calls` for the answers. With several
// threads, half of them are for the calls that change something: those wait for one another, and nobody else waits for
// them. Whoever is slow to ask, or asks for much at once, loses his connection before others miss theirs.
class Web {
public:
    Web(Calls& calls, int socket, const Options& options);
    ~Web();
    Web(const Web&) = delete;

    using Clock = std::chrono::steady_clock;
    // A connection, from its beginning to its end.
    struct Guest {
        int socket = -1;
        uint32_t machine = 0; // that it comes from
        enum { Asks, Sends, Waits } state = Asks;
        Clock::time_point since = Clock::now(); // he does that
    };
    // A request, from its headers to its answer.
    struct Arriving {
        Request request;
        Calls::Kind kind{};
        Guest* guest = nullptr;
        std::string sender; // asked for once its body is large
        size_t counted = 0; // how many bytes of it `bodies` counts as his
        std::optional<Raw> answer;
    };

    bool LetsIn(uint32_t machine);
    Guest* Enter(int socket, uint32_t machine);
    void Leave(Guest* guest);
    void Now(Guest* guest, int state);
    // Whether there is memory for so much more of a body.
    bool Takes(Arriving& arriving, size_t bytes);
    void Free(Arriving& arriving);
    // Sees to the answer: true if another thread will have it, and the connection rests until then.
    bool Answer(MHD_Connection* connection, Arriving& arriving);

    Calls& calls;

private:
    void Work();
    void Watch();

    std::mutex mutex;
    std::condition_variable wake;
    std::deque<std::pair<MHD_Connection*, Arriving*>> waiting;
    bool ends = false;
    std::vector<std::thread> workers;

    const bool isGuarded;
    size_t most = 0; // connections
    std::mutex door; // of what follows
    std::unordered_set<Guest*> guests;
    std::unordered_map<uint32_t, int> machines;
    std::unordered_map<std::string, size_t> bodies; // bytes by their senders
    size_t allBodies = 0;
    std::condition_variable closing;
    std::thread watchman;
    MHD_Daemon* daemon;
};

} // namespace server
