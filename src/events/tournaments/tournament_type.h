/*
 * Numbers the kinds of tournament and their states. Each value is written out, so moving a line
 * doesn't change it.
 */
#pragma once

enum class M3TournamentType : int {
    Day = 0,
    Week = 1,
    Month = 2,
    _day3 = 3,
    _day3a = 4,
    _day3b = 5,
    _day3c = 6,
    _team = 7,
    _royal = 8,
    _bonusTime = 9,
    _topScore = 10,
    _topPorter = 11,
    _teamStars = 12,
    _teamChest = 13,
    _dice = 14,
    _diceChristmas = 15,
    _diceAlpacas = 16,
};

enum class M3TournamentStatus : int { Active = 0, End = 1, Taken = 2 };
