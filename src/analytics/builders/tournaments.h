#pragma once
#include "analytics/records/event_records.h"

class TournamentPart;

namespace AnalyticsUtils {

DTOTopScoreWindowOpen GetTopScore(const TournamentPart& part);
DTOTeamStarsWindowOpen GetTeamStars(const TournamentPart& part);
DTORoyalRushWindowOpen GetRoyalRushWindowOpenDTO(const std::string& windowName, const TournamentPart& part,
                                                 bool sendPosition);

// How a window is called, by the booth that it belongs to; null: by its id.
struct TournamentWindowNames {
    const char *topScore = nullptr, *topStarScore = nullptr, *topKeyKeeper = nullptr, *bonusTime = nullptr;
    const char *team = nullptr, *teamStars = nullptr, *dice = nullptr;
};
// Tells the outlets that it opened. Without a part nothing is sent.
void TrackTournamentWindow(const TournamentPart* part, const TournamentWindowNames& names, const std::string& windowId,
                           int leaderboardPlace = 0);

} // namespace AnalyticsUtils
