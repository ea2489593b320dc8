#pragma once
#include <string_view>

// Whether the player has won, bought or chosen anything between two saves (as MessagePack), or only looked in.
bool HasPlayedBetween(std::string_view before, std::string_view now);
