#pragma once
#include "server/database/database.h"

namespace server {

// What a game has told with one event, {"sd": …, "cd": …, "ed": …}, in a third of the room. Players open windows all
// day, so that this is most of what a valley keeps.
std::string Fold(const Json& event);
Json Unfold(std::string_view bytes); // null if they are none of ours

} // namespace server
