#pragma once
#include "server/options.h"

#include <string_view>

namespace server {

class Sql;

// Whose token that is on the social network which the valley has, "Over the Fence".
std::optional<Options::Person> SomebodyAtTheFence(Sql& sql, std::string_view token);

} // namespace server
