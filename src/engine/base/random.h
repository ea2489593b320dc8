#pragma once
#include <cstdint>

namespace engine {

// The one source of chance in the game; tests and journeys seed it.
namespace Random {
void Seed(uint64_t seed);
uint32_t Bits();
// 0 to 1, both included.
float Value();
// Both ends included.
float Range(float min, float max);
// `max` is excluded; `min` when nothing lies between.
int Range(int min, int max);
} // namespace Random

} // namespace engine
