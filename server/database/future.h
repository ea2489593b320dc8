#pragma once
#include "server/database/database.h"

namespace server {

// The clock was ahead and is right again. What it dated in the future meanwhile has happened by now: else nobody would
// hear of news, be answered, or ask for something again until then.
void ForgetFuture(Sql& sql, int64_t now);

} // namespace server
