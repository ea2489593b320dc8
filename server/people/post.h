#pragma once
#include "server/calls/calls.h"

namespace server {

// A handful, as friends send it. By its date games tell it from others of the same sender.
void SendEnergy(Call& call, int64_t receiver, int64_t sender, int64_t date);

} // namespace server
