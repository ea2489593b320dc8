#pragma once
#include "server/database/database.h"

namespace server {

// The maker's account of a player: a guest's until he signs in somewhere.
struct Account {
    int64_t id = 0; // 0: nobody has this token
    bool isRegistered = false;
    bool beginsAnew = false; // he has a garden of his own, or gets one: never whoever's lies on the device
};
// A token that ended after that moment still counts; none does as it comes.
Account AccountOf(Sql& sql, std::string_view token, int64_t endedAfter = INT64_MAX);

} // namespace server
