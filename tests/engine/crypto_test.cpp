/*
 * Compares digests, AES output and a derived key with known answers, written as hex. What
 * EncryptAes returns also goes back through DecryptAes, which must restore the text. Input that
 * DecryptAes can't accept gives nullopt, which differs from a valid empty text.
 */
#include "engine/crypto/crypto.h"

#include "support/bytes.h"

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
    const std::string key = Bytes("603deb1015ca71be2b73aef0857d7781 1f352c073b6108d72d9810a30914dff4");
    const std::string vector = Bytes("000102030405060708090a0b0c0d0e0f");
    const std::string plain = Bytes("6bc1bee22e409f96e93d7e117393172a");
    const std::string bytes = EncryptAes(plain, key, vector);
    // The 16 bytes of text fill one block exactly, so padding adds a whole second one: 32 bytes.
    EXPECT_EQ(bytes.size(), 32u);
    EXPECT_EQ(ToHex(bytes.substr(0, 16)), "f58c4c04d6e5f1ba779eabfb5f7bfbd6");
    EXPECT_EQ(DecryptAes(bytes, key, vector), plain);
    EXPECT_EQ(DecryptAes(EncryptAes("", key, vector), key, vector), "");
    // 20 bytes are no multiple of the 16-byte block, so the length alone rules them out.
    EXPECT_EQ(DecryptAes(bytes.substr(0, 20), key, vector), std::nullopt);
    EXPECT_EQ(DecryptAes("", key, vector), std::nullopt);
    EXPECT_NE(DecryptAes(bytes, std::string(32, 'x'), vector), plain);
}

// Worked out with another program: the 20 bytes of PBKDF1, then the drawn out rest.
TEST(Crypto, DrawsKeysFromPassPhrases) {
    EXPECT_EQ(ToHex(PassPhraseKey("0123456789abcdef")),
              "733f1cbf4dc4ca886d12a10d6a2514c873dd95fbe4cd300e93a62b42ee5b6517");
}
