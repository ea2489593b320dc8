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

// The same for somebody whose draws must not depend on those of others. Seed it from Bits.
struct Stream {
    uint64_t state = 0x9e3779b97f4a7c15;
    uint32_t Bits();
    float Value();
    float Range(float min, float max);
    int Range(int min, int max);
};
} // namespace Random

} // namespace engine
