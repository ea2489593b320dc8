#pragma once
#include <string>

namespace engine {
template <class E> class EnumNames;
}

enum class M3TournamentType : int {
    Day = 0,
    Week = 1,
    Month = 2,
    _day3 = 3, // things found
    _day3a = 4,
    _day3b = 5,
    _day3c = 6,
    _team = 7,
    _royal = 8, // crowns
    _bonusTime = 9,
    _topScore = 10,
    _topPorter = 11, // keys
    _teamStars = 12,
    _teamChest = 13,
    _dice = 14,
    _diceChristmas = 15,
    _diceAlpacas = 16,
};
void Describe(engine::EnumNames<M3TournamentType>& names);
// As requests write it: "_topScore".
std::string NameOf(M3TournamentType type);
constexpr bool IsTeamTournament(M3TournamentType type) {
    return type == M3TournamentType::_team || type == M3TournamentType::_teamStars ||
           type == M3TournamentType::_teamChest;
}

// It runs; it is over, and its prize waits; all is done.
enum class M3TournamentStatus : int { Active = 0, End = 1, Taken = 2 };

enum class TeamLeaderboardTypes : int { general = 0, players = 1, friends = 2 };
