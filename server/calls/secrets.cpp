/*
 * Hashes and signs texts, and gives out random numbers. ToText joins a login's numbers and puts
 * Sign's signature behind them; LoginIn computes that signature anew and reads the numbers only if
 * it matches. Binary results become text through Hex or ToBase64. Chance asks OpenSSL for its
 * numbers until it is seeded, and its own generator from then on.
 */
#include "server/calls/secrets.h"

#include <charconv>
#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>
#include <stdexcept>

namespace server {
namespace {

std::string Hmac(const EVP_MD* digest, std::string_view key, std::string_view text) {
    unsigned char bytes[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    HMAC(digest, key.data(), int(key.size()), reinterpret_cast<const unsigned char*>(text.data()), text.size(), bytes,
         &size);
    return {reinterpret_cast<char*>(bytes), size};
}

constexpr int64_t SessionSeconds = 90 * 86400;

} // namespace

std::string HashOf(std::string_view token) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned size = 0;
    EVP_Digest(token.data(), token.size(), digest, &size, EVP_sha256(), nullptr);
    return Hex(digest, size);
}

std::string ToBase64(std::string_view bytes) {
    // Each three bytes begun make four characters, and EVP_EncodeBlock writes a zero after them:
    // 20 bytes need 28 + 1. The resize to the returned length cuts that zero off.
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0');
    text.resize(size_t(EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()),
                                       reinterpret_cast<const unsigned char*>(bytes.data()), int(bytes.size()))));
    return text;
}

std::string Hex(const void* bytes, size_t size) {
    std::string text;
    for (const auto* byte = static_cast<const unsigned char*>(bytes); size; --size, ++byte)
        text += {"0123456789abcdef"[*byte >> 4], "0123456789abcdef"[*byte & 15]};
    return text;
}

bool IsSame(std::string_view a, std::string_view b) {
    // CRYPTO_memcmp reads a.size() bytes of both, so the lengths must agree first.
    return a.size() == b.size() && CRYPTO_memcmp(a.data(), b.data(), a.size()) == 0;
}

std::string Sign(std::string_view secret, std::string_view text) {
    // Only the first 16 of the 32 bytes are kept, as 32 hex digits. LoginIn compares with this
    // result, so another length would refuse all logins signed before.
    return Hex(Hmac(EVP_sha256(), secret, text).data(), 16);
}

std::string SignatureOf(std::string_view body, std::string_view key) { return ToBase64(Hmac(EVP_sha1(), key, body)); }

// "player.until.visits.signature"
std::string ToText(const Login& login, std::string_view secret, int64_t now) {
    // `now` is in milliseconds, but the end is written in whole seconds; LoginIn multiplies by
    // 1000 again.
    const std::string text = std::to_string(login.player) + "." + std::to_string(now / 1000 + SessionSeconds) + "." +
                             std::to_string(login.visits);
    return text + "." + Sign(secret, text);
}

Login LoginIn(std::string_view text, std::string_view secret, int64_t now) {
    // The signature is hex and has no dot, so the last dot is where it begins.
    const size_t end = text.rfind('.');
    if (end == text.npos || !IsSame(Sign(secret, text.substr(0, end)), text.substr(end + 1))) return {};
    int64_t numbers[3] = {}; // the last one is missing in older ones
    const char* at = text.data();
    // Each round reads a number and steps over the dot behind it: "7.1800000000" fills the first
    // two and leaves the visits at 0.
    for (int64_t& number : numbers)
        if (at < text.data() + end) at = std::from_chars(at, text.data() + end, number).ptr + 1;
    return now < numbers[1] * 1000 ? Login{numbers[0], numbers[2]} : Login{};
}

uint64_t Chance::Next() {
    const std::lock_guard lock(mutex);
    if (isSeeded) return seeded();
    uint64_t number = 0;
    if (RAND_bytes(reinterpret_cast<unsigned char*>(&number), sizeof number) != 1)
        throw std::runtime_error("no random numbers");
    return number;
}

void Chance::Seed(uint64_t seed) {
    seeded.seed(seed);
    isSeeded = true;
}

} // namespace server
