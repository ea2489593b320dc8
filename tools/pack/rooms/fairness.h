#pragma once
#include "painted_room.h"

namespace pack {

// Whether a player could call both by the same name.
bool AreAlike(const std::string& a, const std::string& b);

// Complains of all that would make a player search in vain, or tap in vain, and says why.
void CheckFairness(const RoomSource& source, const PaintedRoom& room);

// What is unfair about one place by itself; mostly nothing.
std::string FaultOf(const PaintedPlace& painted, const RoomSource& source, const PaintedRoom& room);

} // namespace pack
