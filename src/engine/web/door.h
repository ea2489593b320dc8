#pragma once
#include "engine/base/event.h"

#include <functional>
#include <string>
#include <string_view>

namespace engine::Web {

// In another network another machine may have a server's address. So before confidential requests go there, `knock`
// finds out whether it is still the same one; those that come meanwhile wait, and fail if it isn't. It knocks again
// after a silence, once a request was lost on its way, or when this device has got another address itself.
void SetDoor(std::string address, std::function<void(Action<bool>)> knock);
void ShutDoor(); // the next request knocks, however short the silence was

// Whether an address that somebody else has written leads to a machine of this house that isn't the game's server.
bool LeadsIntoHouse(std::string_view url);

} // namespace engine::Web
