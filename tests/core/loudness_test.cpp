/*
 * Feeds sine tones of known level into the Loudness meter and checks its readings. Hum makes
 * interleaved 16-bit stereo at 44,100 frames a second, and successive calls add to the same
 * recording.
 */
#include "core/audio/loudness.h"

#include <cmath>
#include <gtest/gtest.h>
#include <numbers>

// What broadcasters check their meters with.
static void Hum(Loudness& heard, double seconds, double decibels, double frequency = 1000, bool right = true) {
    std::vector<int16_t> samples;
    for (int i = 0; i < int(seconds * 44100); ++i) {
        // Decibels become amplitude by 10^(dB / 20): -23 gives about 0.0708, or a peak sample of
        // 2320.
        const double wave = std::sin(2 * std::numbers::pi * frequency * i / 44100) * std::pow(10, decibels / 20);
        samples.push_back(int16_t(std::lround(wave * 32767)));
        samples.push_back(right ? samples.back() : int16_t(0));
    }
    heard.Add(samples);
}

TEST(Loudness, IsMeasuredAsTheNormSays) {
    Loudness tone;
    Hum(tone, 20, -23);
    EXPECT_NEAR(tone.Whole(), -23, 0.1);
    EXPECT_NEAR(tone.Peak(), -23, 0.1);
    Hum(tone, 20, -90); // silence doesn't make it softer, and neither does what is much softer
    Hum(tone, 20, -36);
    EXPECT_NEAR(tone.Whole(), -23, 0.1);
    // The soft tone starts at second 40; the extra half second keeps the silence before it out of
    // the reading.
    EXPECT_NEAR(tone.Since(40.5), -36, 0.1);
    EXPECT_NEAR(tone.Loudest(), -23, 0.1);

    Loudness oneSide, low, nothing;
    Hum(oneSide, 5, -23, 1000, false);
    // One silent side halves the power, which is 3 dB less: -23 becomes -26.
    EXPECT_NEAR(oneSide.Whole(), -26, 0.1);
    Hum(low, 5, -23, 40);
    EXPECT_LT(low.Whole(), -27); // hardly heard
    // Without samples the meter gives its floor, not minus infinity.
    EXPECT_EQ(nothing.Whole(), -70);
}
