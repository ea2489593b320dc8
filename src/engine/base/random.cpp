/*
 * Keeps one hidden stream for the whole program and forwards the free functions to it, while a
 * stream makes its fractions and ranges from its own 32 random bits.
 */
#include "engine/base/random.h"

namespace engine {
namespace {
Random::Stream commonChance;
}

void Random::Seed(uint64_t seed) { commonChance = {seed}; }
uint32_t Random::Bits() { return commonChance.Bits(); }
float Random::Value() { return commonChance.Value(); }
float Random::Range(float min, float max) { return commonChance.Range(min, max); }
int Random::Range(int min, int max) { return commonChance.Range(min, max); }

// SplitMix64: one addition and a few mixing steps, every seed is good.
uint32_t Random::Stream::Bits() {
    uint64_t z = state += 0x9e3779b97f4a7c15;
    z = (z ^ z >> 30) * 0xbf58476d1ce4e5b9;
    z = (z ^ z >> 27) * 0x94d049bb133111eb;
    return uint32_t(z >> 32);
}

// A float holds 24 bits exactly, so the largest draw, 16777215, divided by itself gives exactly 1.
float Random::Stream::Value() { return float(Bits() >> 8) / float((1 << 24) - 1); }

float Random::Stream::Range(float min, float max) { return min + (max - min) * Value(); }

int Random::Stream::Range(int min, int max) {
    if (max <= min) return min;
    // The upper half of the product scales the draw: 0x80000000 with min 10 and max 14 gives 2, so
    // 12.
    return min + int(uint64_t(Bits()) * (uint64_t(int64_t(max) - min)) >> 32);
}

} // namespace engine
