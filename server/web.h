#pragma once
#include "server/calls.h"

struct MHD_Daemon;

namespace server {

// Speaks HTTP on a listening socket, which it closes at its end, and asks `calls` for the answers.
class Web {
public:
    Web(Calls& calls, int socket, int threads);
    ~Web();
    Web(const Web&) = delete;

private:
    MHD_Daemon* daemon;
};

} // namespace server
