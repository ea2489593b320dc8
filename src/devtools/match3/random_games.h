#pragma once
#include <string>

// Tries the board on what nobody would think of: levels of any shape with any kinds of piece, and a player who swaps,
// taps and sweeps at random, not always waiting for the board. Everything follows from the game's number.
namespace Match3Engine::RandomGames {

struct Level {
    std::string board, settings; // see board_text.h
};
Level LevelOf(int number);

struct Result {
    // Empty, unless the board hung, logged an error, kept a counter, or came to rest with a piece out of its cell or a
    // match left on it. It tells the level and the board.
    std::string failure;
    std::string board; // at the end
    int moves = 0;
};
// In the world that there is.
Result Play(int number);

// In a world of its own, without a screen; prints what fails and answers the process's exit code.
int Command(int count, int first);

} // namespace Match3Engine::RandomGames
