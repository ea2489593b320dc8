#pragma once
#include <span>
#include <string>

// Small helps with chance. All of it comes from the game's one random source.
namespace RandFuncs {
float Rnd();                       // 0 to 1, both included
int RndRange(int first, int last); // without `last`
inline int RndRange(int last) { return RndRange(0, last); }

float Sum(std::span<const float> floats);
// An index, each as likely as its weight; the last one when all weights are 0, -1 when there are none.
int Sample(std::span<const float> distro, float total);
inline int Sample(std::span<const float> distro) { return Sample(distro, Sum(distro)); }

// "1, 2, 3" or "<Empty>".
std::string Dump(std::span<const int> ints);
std::string Dump(std::span<const float> floats);
} // namespace RandFuncs
