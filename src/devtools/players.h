#pragma once
#include <string>

// Makes this device that of a named player, before the game starts: the rules are accepted, and the save is a new one
// with tests/players/NAME.json laid over it. All but "newcomer" are past the prologue. Members are named as the records
// describe them. Throws when there is no such player; a member that doesn't fit is an error in the log.
void BecomePlayer(const std::string& name);
