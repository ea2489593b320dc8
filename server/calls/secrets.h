#pragma once
#include <cstdint>
#include <mutex>
#include <random>
#include <string>
#include <string_view>

namespace server {

// What is kept of a token.
std::string HashOf(std::string_view token);
std::string ToBase64(std::string_view bytes);
std::string Hex(const void* bytes, size_t size);
// Takes as long wherever they differ.
bool IsSame(std::string_view a, std::string_view b);

// What the valley writes under a text, to know it again. Only who has the secret can.
std::string Sign(std::string_view secret, std::string_view text);
// What a game writes under its requests. The key is in every game: this tells damage from intent, and replaces no other
// check.
std::string SignatureOf(std::string_view body, std::string_view key);

// Whom a game plays as, from its login on. Signing out everywhere makes it one visit more, and ends all before it.
struct Login {
    int64_t player = 0, visits = 0;
};
std::string ToText(const Login& login, std::string_view secret, int64_t now);
// Nobody, if it isn't ours or too old.
Login LoginIn(std::string_view text, std::string_view secret, int64_t now);

// Where random numbers come from.
class Chance {
public:
    uint64_t Next();
    // Only for a journey: from now on always the same ones.
    void Seed(uint64_t seed);

private:
    std::mutex mutex;
    std::mt19937_64 seeded;
    bool isSeeded = false;
};

} // namespace server
