#pragma once
#include "server/calls/calls.h"

namespace server {

// A handful, as friends send it.
void SendEnergy(Call& call, int64_t receiver, int64_t sender);

} // namespace server
