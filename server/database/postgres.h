#pragma once
#include "server/database/database.h"

namespace server {

// "postgresql://…", as libpq reads it. Any number of processes may share such a database. Only those who call this link
// libpq: the game doesn't.
Connect Postgres(std::string address);

} // namespace server
