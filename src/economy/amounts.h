#pragma once
#include <algorithm>
#include <cstdint>
#include <limits>

// Balances stop at the ends of their range instead of wrapping round.
constexpr int Saturated(int64_t value) {
    return int(std::clamp<int64_t>(value, std::numeric_limits<int>::min(), std::numeric_limits<int>::max()));
}
constexpr int SaturatedSum(int a, int b) { return Saturated(int64_t(a) + b); }
constexpr int SaturatedProduct(int a, int b) { return Saturated(int64_t(a) * b); }
