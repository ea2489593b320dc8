#pragma once

namespace server {

// All that this valley can be asked for.
void AddMethods(class Calls& calls);

} // namespace server
