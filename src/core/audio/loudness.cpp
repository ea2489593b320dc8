/*
 * Measures loudness in two stages. Add sends each side through the Head and Depth filters and
 * stores the mean power and the highest raw sample of every tenth of a second. The queries then
 * work on those stored pieces, so a tenth that isn't full yet counts for Peak but not for
 * loudness.
 */
#include "core/audio/loudness.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <numbers>

static constexpr double Silence = -70, Offset = -0.691;

// The logarithm of zero has no finite value, so no power gives Silence. A power of 0.01 gives
// -20.691.
static double ToLufs(double power) { return power > 0 ? std::max(Offset + 10 * std::log10(power), Silence) : Silence; }

// The norm gives both filters for 48,000 samples a second. These are the same curves, by the frequency at which they
// bend, how sharply, and by how many decibels.
Loudness::Filter Loudness::Head() {
    constexpr double Frequency = 1681.97, Sharpness = 0.70718, Decibels = 3.99984;
    // The tangent makes the digital filter bend at exactly this frequency, as the bilinear
    // transform would otherwise shift it.
    const double k = std::tan(std::numbers::pi * Frequency / Rate), high = std::pow(10, Decibels / 20);
    const double middle = std::pow(high, 0.49967), whole = 1 + k / Sharpness + k * k;
    return {(high + middle * k / Sharpness + k * k) / whole, 2 * (k * k - high) / whole,
            (high - middle * k / Sharpness + k * k) / whole, 2 * (k * k - 1) / whole,
            (1 - k / Sharpness + k * k) / whole};
}

Loudness::Filter Loudness::Depth() {
    constexpr double Frequency = 38.1355, Sharpness = 0.50033;
    const double k = std::tan(std::numbers::pi * Frequency / Rate), whole = 1 + k / Sharpness + k * k;
    return {1, -2, 1, 2 * (k * k - 1) / whole, (1 - k / Sharpness + k * k) / whole};
}

void Loudness::Add(std::span<const int16_t> samples) {
    for (size_t i = 0; i + 1 < samples.size(); i += 2) {
        // Each side has its own filters, since they remember earlier samples. The powers of both
        // sides are added, not averaged.
        for (size_t side = 0; side < 2; ++side) {
            const int sample = samples[i + side];
            peak = std::max(peak, std::abs(sample));
            const double heard = depth[side](head[side](sample / 32768.0));
            power += heard * heard;
        }
        if (++count % Piece) continue;
        pieces.push_back(power / Piece);
        peaks.push_back(peak);
        power = peak = 0;
    }
}

// Over blocks of four tenths: without those that are silent, and then without those that are much softer than the rest.
double Loudness::Gated(std::span<const double> pieces) {
    std::vector<double> blocks;
    // Blocks overlap, each starting one piece after the last: ten pieces give seven blocks. Fewer
    // than four give none, and the result is -70.
    for (size_t i = 4; i <= pieces.size(); ++i)
        blocks.push_back((pieces[i - 4] + pieces[i - 3] + pieces[i - 2] + pieces[i - 1]) / 4);
    double mean = 0;
    // The second round sets its limit 10 below the mean of the first. With one block at -20 and
    // one at -60, the first mean is about -23, so the limit is -33 and only the block at -20
    // remains.
    for (const double softer : {0., 10.}) {
        const double least = softer > 0 ? ToLufs(mean) - softer : Silence;
        double sum = 0;
        int loud = 0;
        for (const double block : blocks)
            if (ToLufs(block) > least) {
                sum += block;
                ++loud;
            }
        mean = loud ? sum / loud : 0;
    }
    return ToLufs(mean);
}

double Loudness::Since(double second) const {
    // Ten pieces make a second, so 2.35 seconds starts at piece 23. A time past the end gives an
    // empty span.
    return Gated(std::span(pieces).subspan(std::min(size_t(second * 10), pieces.size())));
}

double Loudness::Loudest() const {
    constexpr size_t Pieces = 30;
    double most = 0;
    // Slides by a tenth and skips no silence. Less than three seconds of sound gives -70.
    for (size_t i = Pieces; i <= pieces.size(); ++i) {
        double sum = 0;
        for (size_t k = i - Pieces; k < i; ++k) sum += pieces[k];
        most = std::max(most, sum / Pieces);
    }
    return ToLufs(most);
}

double Loudness::Peak(double since) const {
    // Starts from the piece still being filled, so the newest samples count, too.
    int most = peak;
    for (size_t i = std::min(size_t(since * 10), peaks.size()); i < peaks.size(); ++i) most = std::max(most, peaks[i]);
    // At least 1, to keep zero out of the logarithm; silence reads about -90.3 dB.
    return 20 * std::log10(std::max(most, 1) / 32768.0);
}
