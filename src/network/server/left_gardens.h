#pragma once
#include "prelude.h"

struct ConflictCase;

// People take turns on one device. The garden that somebody leaves goes home to the valley, and also stays here as if
// the device had been switched off: a valley may be put back from an older copy or begin anew, and who is locked out
// has no time to send what he has won last.
namespace LeftGardens {
std::string WhoPlays(); // his address; a guest has none
void SetOwner();        // who plays, in the garden that lies on this device
void Leave();           // it gives way to another one
// The garden of that address comes, or the guest's: as the server has it, unless he left more here. Then the two are
// compared as at any start, and the answer is true.
bool Enter(const std::string& email, const ConflictCase& fetched);
} // namespace LeftGardens
