#pragma once
#include "painted_room.h"

namespace pack {

// Writes what the game loads of a room: atlases, background and preview into its own bundle, and what lies where into
// "ho_configs". Returns the paths of all files below `out`.
std::vector<std::string> WriteRoom(const RoomSource& source, const PaintedRoom& room, const fs::path& out);

} // namespace pack
