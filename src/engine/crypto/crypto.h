#pragma once
#include <optional>
#include <string>
#include <string_view>

// Digests and the one cipher that files and servers agree on. Everything takes and gives plain bytes.
namespace engine {

std::string Md5(std::string_view bytes);
std::string Sha1(std::string_view bytes);
std::string Sha256(std::string_view bytes);
std::string HmacSha1(std::string_view bytes, std::string_view key);
// A new one each time, which nobody can guess: not the game's chance, which anybody can repeat.
std::string SecretText();
// Two lower-case digits a byte.
std::string ToHex(std::string_view bytes);

// AES-256 in CBC mode with the usual padding. The key has 32 bytes, the initialisation vector 16.
std::string EncryptAes(std::string_view plain, std::string_view key, std::string_view vector);
// Nothing when the bytes are damaged or were enciphered with another key.
std::optional<std::string> DecryptAes(std::string_view bytes, std::string_view key, std::string_view vector);
// The 32-byte key that a pass phrase stands for: PBKDF1 with SHA-1, no salt and 100 rounds, drawn out to full length.
std::string PassPhraseKey(std::string_view passPhrase);

} // namespace engine
