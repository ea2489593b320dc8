#include "engine/crypto/crypto.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Crypto, KnowsThePublishedDigests) {
    EXPECT_EQ(ToHex(Md5("abc")), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(ToHex(Sha1("abc")), "a9993e364706816aba3e25717850c26c9cd0d89d");
    EXPECT_EQ(ToHex(HmacSha1("what do ya want for nothing?", "Jefe")), "effcdf6ae5eb2fa2d27416d5f184df9c259a7c79");
    EXPECT_EQ(ToHex(HmacSha1("", "")), "fbdb1d1b18aa6c08324b7d64b71fb76370690e1d");
}

TEST(Crypto, CiphersWithAes) {
    // The first block of the published CBC example, then what padding adds.
    std::string key, vector, plain;
    for (const unsigned char c :
         {0x60, 0x3d, 0xeb, 0x10, 0x15, 0xca, 0x71, 0xbe, 0x2b, 0x73, 0xae, 0xf0, 0x85, 0x7d, 0x77, 0x81,
          0x1f, 0x35, 0x2c, 0x07, 0x3b, 0x61, 0x08, 0xd7, 0x2d, 0x98, 0x10, 0xa3, 0x09, 0x14, 0xdf, 0xf4})
        key += char(c);
    for (int i = 0; i < 16; ++i) vector += char(i);
    for (const unsigned char c :
         {0x6b, 0xc1, 0xbe, 0xe2, 0x2e, 0x40, 0x9f, 0x96, 0xe9, 0x3d, 0x7e, 0x11, 0x73, 0x93, 0x17, 0x2a})
        plain += char(c);
    const std::string bytes = EncryptAes(plain, key, vector);
    EXPECT_EQ(bytes.size(), 32u);
    EXPECT_EQ(ToHex(bytes.substr(0, 16)), "f58c4c04d6e5f1ba779eabfb5f7bfbd6");
    EXPECT_EQ(DecryptAes(bytes, key, vector), plain);
    EXPECT_EQ(DecryptAes(EncryptAes("", key, vector), key, vector), "");
    EXPECT_EQ(DecryptAes(bytes.substr(0, 20), key, vector), std::nullopt);
    EXPECT_EQ(DecryptAes("", key, vector), std::nullopt);
    EXPECT_NE(DecryptAes(bytes, std::string(32, 'x'), vector), plain);
}

// Worked out with another program: the 20 bytes of PBKDF1, then the drawn out rest.
TEST(Crypto, DrawsKeysFromPassPhrases) {
    EXPECT_EQ(ToHex(PassPhraseKey("0123456789abcdef")),
              "733f1cbf4dc4ca886d12a10d6a2514c873dd95fbe4cd300e93a62b42ee5b6517");
}
