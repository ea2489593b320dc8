#pragma once

// The speed league, as others see it. Nobody has anything of it before a tester opens it.
namespace SpeedEvents {
// Its window, with what is on: the introduction, the places, or a reward.
void OpenLeague();
// A level of it is over; the finds count if they are the room's best, and go to the service.
void ReportLeagueLevel(int roomId, int foundItems);
} // namespace SpeedEvents
