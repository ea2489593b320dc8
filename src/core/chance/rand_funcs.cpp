/*
 * Wraps the game's random source, and adds a weighted pick and text dumps for the log.
 */
#include "core/chance/rand_funcs.h"

#include "engine/text/format.h"
#include "prelude.h"

#include <numeric>

namespace {

template <class T> std::string DumpAll(std::span<const T> values) {
    if (values.empty()) return "<Empty>";
    std::string text;
    for (const T& value : values) text += (text.empty() ? "" : ", ") + engine::Format("{0}", value);
    return text;
}

} // namespace

float RandFuncs::Rnd() { return Random::Value(); }
int RandFuncs::RndRange(int first, int last) { return Random::Range(first, last); }
float RandFuncs::Sum(std::span<const float> floats) { return std::accumulate(floats.begin(), floats.end(), 0.f); }

// Walks along the weights, taking each off the value: with 2, 3 and 5 and a value of 6, 4 and then
// 1 are left, and 1 is below 5, so index 2 is picked. A value that outlasts them all, through
// rounding or an Rnd() of 1, gives the last index.
int RandFuncs::Sample(std::span<const float> distro, float total) {
    float value = Rnd() * total;
    for (size_t i = 0; i < distro.size(); ++i) {
        if (value < distro[i]) return int(i);
        value -= distro[i];
    }
    return int(distro.size()) - 1;
}

std::string RandFuncs::Dump(std::span<const int> ints) { return DumpAll(ints); }
std::string RandFuncs::Dump(std::span<const float> floats) { return DumpAll(floats); }
