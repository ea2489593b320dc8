/*
 * Checks that textures survive being written and read back, and that damaged or mismatched files
 * are refused. Pixels are made in memory and go through WriteTexture to ReadTexture or
 * ReadTextureStrips, so no file on disk is needed.
 */
#include "engine/draw/texture_file.h"

#include <gtest/gtest.h>

#include <utility>

using namespace engine;

namespace {
Pixels Stripes(int width, int height) {
    Pixels p{width, height, std::vector<uint8_t>(size_t(width) * height * 4)};
    // A value lasts seven bytes, which is no multiple of four, so the bands drift across the
    // colour channels.
    for (size_t i = 0; i < p.rgba.size(); ++i) p.rgba[i] = uint8_t(i / 7 * 31);
    return p;
}
} // namespace

TEST(TextureFile, ReadsBackWhatWasWritten) {
    for (const Pixels& p : {Stripes(1, 1), Stripes(37, 5), Stripes(1001, 333),
                            Pixels{2048, 1024, std::vector<uint8_t>(2048 * 1024 * 4)}}) {
        const auto read = ReadTexture(WriteTexture(p));
        ASSERT_TRUE(read);
        EXPECT_EQ(read->width, p.width);
        EXPECT_EQ(read->height, p.height);
        EXPECT_EQ(read->rgba, p.rgba);
    }
}

TEST(TextureFile, RefusesDamagedFiles) {
    const auto good = WriteTexture(Stripes(16, 16));
    for (size_t length = 0; length < good.size(); length += 3)
        EXPECT_FALSE(ReadTexture({good.data(), length})) << length;
    // Each header number in turn: magic, version, width, height, packed size; and the first strip's.
    for (const size_t at : {0, 4, 8, 12, 16, 20}) {
        for (const uint8_t value : {0x00, 0x7f, 0xff}) {
            auto bad = good;
            bad[at] = bad[at + 3] = value;
            EXPECT_FALSE(ReadTexture(bad)) << at << ' ' << int(value);
        }
    }
}

TEST(TextureFile, GivesNoStripsOfAnotherSizeThanIsExpected) {
    const auto file = WriteTexture(Stripes(1001, 333));
    int rows = 0;
    // rows holds the bottom of the last strip, which must be the next one's top; a gap or overlap
    // fails here.
    const auto count = [&](int top, const Pixels& strip) { EXPECT_EQ(std::exchange(rows, top + strip.height), top); };
    // The wrong height must be noticed before the first strip is handed out, so rows stays 0.
    EXPECT_FALSE(ReadTextureStrips(file, 1001, 332, count));
    EXPECT_EQ(rows, 0);
    EXPECT_TRUE(ReadTextureStrips(file, 1001, 333, count));
    EXPECT_EQ(rows, 333);
}
