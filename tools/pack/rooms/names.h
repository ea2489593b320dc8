#pragma once
#include "room_source.h"

namespace pack {

// What is looked for is called by its name: complains of things without one, and of what else could be called so.
void CheckNames(const RoomSource& source);

// What a thing is called in some language, if the other is called so, too ("Schuh", and a "Rollschuh"); or else empty.
std::string SharedName(const RoomSource& source, const std::string& thing, const std::string& other);

// Gives these things of a room the names that they have in other rooms, and takes away those of things that it hasn't
// any more. The others are called in English as their drawing is, have an empty one elsewhere, and are printed.
void NameThings(const RoomSource& source, const std::set<std::string>& things);

} // namespace pack
