#pragma once
#include <string_view>

// The runs of events that testers and journeys begin (SpecialEventsController::RunNow).
namespace OwnRuns {
inline bool areKept = false; // for the next start of the game; in a player's game there are none
inline constexpr std::string_view Key = "eventRuns";
} // namespace OwnRuns
