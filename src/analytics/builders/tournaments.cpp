/*
 * Builds the window records of tournaments and sends them to the analytics handlers. ForWindow
 * fills what two of the record types share; TrackTournamentWindow chooses the record, the handler
 * method and the window name by the part's type, then adds score, place and team in one common
 * step. The Royal Rush record has its own fields, so it is built apart and returned to the caller
 * unsent.
 */
#include "analytics/builders/tournaments.h"

#include "analytics/analytics_controller.h"
#include "analytics/analytics_utils.h"
#include "core/game/game_controller.h"
#include "engine/text/number.h"
#include "engine/text/pieces.h"
#include "events/fair/tournament_reward_event.h"
#include "events/special_events/parts/ho_event_save_part.h"
#include "persistence/storage_controller.h"
#include "persistence/tournaments/tournament_block.h"
#include "social/teams/teams_controller.h"

namespace AnalyticsUtils {

// Judged by the dynamic type alone: a part is finished when it is a TournamentRewardPart, whatever
// the time left says.
static bool IsFinished(const TournamentPart& part) { return dynamic_cast<const TournamentRewardPart*>(&part); }

// Of a part called "day_1234567890123": the last nine digits behind the first "_".
static int GroupOf(std::string_view partId) {
    // This call only moves partId past the first underscore; the next one takes the group itself.
    engine::TakeUntil(partId, '_');
    const std::string_view group = engine::TakeUntil(partId, '_');
    int id = 0;
    // Nine digits always fit an int, while ten may not. "1234567890123" has 13, so the text starts
    // at 13 - 9 = 4 and leaves 567890123. The min keeps the unsigned subtraction from wrapping
    // when the group is shorter than nine.
    engine::ParseNumber(group.substr(group.size() - std::min<size_t>(group.size(), 9)), id);
    return id;
}

// Record must have the five fields set here, under these names.
template <class Record> static Record ForWindow(const TournamentPart& part) {
    Record record = Common<Record>();
    record.eventFinished = IsFinished(part);
    // Leagues are sent from 1, which leaves 0 for a player who has not joined.
    record.leagueId = part.EventItem->IsJoined() ? part.League + 1 : 0;
    record.eventTime = std::max(part.EventItem->GetSecondsLeft(), 0) / 3600;
    record.pcEventId = part.Order;
    record.groupId = GroupOf(part.Id);
    return record;
}

DTOTopScoreWindowOpen GetTopScore(const TournamentPart& part) { return ForWindow<DTOTopScoreWindowOpen>(part); }
DTOTeamStarsWindowOpen GetTeamStars(const TournamentPart& part) { return ForWindow<DTOTeamStarsWindowOpen>(part); }

DTORoyalRushWindowOpen GetRoyalRushWindowOpenDTO(const std::string& windowName, const TournamentPart& part,
                                                 bool sendPosition) {
    auto record = Common<DTORoyalRushWindowOpen>();
    record.name = windowName;
    record.eventFinished = IsFinished(part);
    // 0 is sent when the caller does not want the position told.
    record.leaderBoardPlace = sendPosition ? part.PositionByRank() : 0;
    record.pcEventId = part.Order;
    record.crownsCount = part.Scores;
    const auto rooms = part.EventItem->GetPart<HOEventSavePart>();
    record.totalAttempts = rooms ? rooms->saveData->Attempt() : 0; // the Cardboard Crown counts its own attempts
    return record;
}

void TrackTournamentWindow(const TournamentPart* part, const TournamentWindowNames& names, const std::string& windowId,
                           int leaderboardPlace) {
    if (!part) return;
    // Generic because the record and the handler method differ in type from case to case. The
    // record comes by value and is completed here before it goes out. Each record type must have
    // the team fields too, since IsTeamTournament is only tested at run time.
    const auto send = [&](auto record, auto operation, const char* name) {
        const auto& teams = Game()->TeamsController();
        record.name = name ? name : windowId;
        record.itemsCount = part->Scores;
        record.leaderboardPlace = leaderboardPlace;
        if (part->IsTeamTournament()) {
            record.playerItemsCount = Save()->SavesData()->tb->GetUserTeamTournamentPersonalScore(part->type);
            record.teamId = teams->TeamId();
            record.members = teams->MembersCount();
        }
        AnalyticsController::Call(operation, record);
    };
    using Handler = IGeneralAnalyticsHandler;
    using enum M3TournamentType;
    switch (part->type) {
    case _bonusTime:
        return send(GetTopScore(*part), &Handler::BonusTimeWindowOpen, names.bonusTime);
    case _topScore:
        return send(GetTopScore(*part), &Handler::TopStarScoreWindowOpen, names.topStarScore);
    case _topPorter:
        return send(GetTopScore(*part), &Handler::TopKeyKeeperWindowOpen, names.topKeyKeeper);
    case _team:
        return send(GetTopScore(*part), &Handler::TopTeamWindowOpen, names.team);
    case _dice:
    case _diceChristmas:
        return send(GetTopScore(*part), &Handler::DiceEventWindowOpen, names.dice);
    case _diceAlpacas:
        // TournamentWindowNames has no entry for this kind, so the null makes the window go by its
        // id.
        return send(GetTopScore(*part), &Handler::DiceAlpacasEventWindowOpen, nullptr);
    case _teamStars: {
        // teamChest is set here and not in send, which has to compile for the other record type as
        // well.
        DTOTeamStarsWindowOpen record = GetTeamStars(*part);
        record.teamChest = Save()->SavesData()->tb->teamStarChestTournamentBlock->rewarded;
        return send(record, &Handler::StarTeamWindowOpen, names.teamStars);
    }
    // A type without a case of its own is reported as a top score window, so a new tournament type
    // lands here until it is given one.
    default:
        return send(GetTopScore(*part), &Handler::TopScoreWindowOpen, names.topScore);
    }
}

} // namespace AnalyticsUtils
