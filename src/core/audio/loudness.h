#pragma once
#include <array>
#include <cstdint>
#include <span>
#include <vector>

// How loud people find a sound in stereo, as ITU-R BS.1770 measures it: what the ear hardly hears counts less, and
// silence between two sounds doesn't count at all. 44,100 samples a second.
class Loudness {
public:
    void Add(std::span<const int16_t> samples); // left and right in turn
    // In LUFS; -70 if there was nothing to hear.
    double Whole() const { return Gated(pieces); }
    double Since(double second) const;
    double Loudest() const;              // of any three seconds
    double Peak(double since = 0) const; // in dB, of single samples
    double Seconds() const { return double(count) / Rate; }

private:
    static constexpr int Rate = 44100, Piece = Rate / 10;
    // One of two filters in a row: `a` weighs what came out of it, `b` what went in.
    struct Filter {
        double b0, b1, b2, a1, a2, z1 = 0, z2 = 0;
        double operator()(double in) {
            const double out = b0 * in + z1;
            z1 = b1 * in - a1 * out + z2;
            z2 = b2 * in - a2 * out;
            return out;
        }
    };
    static Filter Head();  // the head is in the way of high sounds, which makes them louder
    static Filter Depth(); // low ones are heard less

    static double Gated(std::span<const double> pieces);

    std::array<Filter, 2> head{Head(), Head()}, depth{Depth(), Depth()};
    std::vector<double> pieces; // power of each tenth of a second
    std::vector<int> peaks;
    double power = 0;
    int peak = 0;
    int64_t count = 0;
};
