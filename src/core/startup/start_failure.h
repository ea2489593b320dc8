#pragma once
#include "prelude.h"

// When a part of the start fails, the makers hear of it and the player is asked to try again, instead of looking at a
// loading screen for ever.
namespace StartFailure {
// `what` failed for that reason. Trying again calls the operation, as soon as the player wants it.
void Report(const std::string& what, const std::string& reason, Action<> tryAgain);
// Runs it, and again after a failure, until it succeeds.
void Attempt(const std::string& what, Action<> part);
// The same for a routine; `make` starts it anew each time.
Routine AttemptRoutine(std::string what, std::function<Routine()> make);
} // namespace StartFailure
