#pragma once
#include "engine/assets/asset.h"
#include "prelude.h"

// What the game's files are enciphered and its requests are signed with. The values decide whether old files can still
// be read and whether the server listens; they are never logged.
class CipherSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<CipherSettings>& c);
    std::string initVector;       // 16 characters
    std::string savePassPhrase;   // the save file
    std::string cachesPassPhrase; // offers, events, and saves of older versions
    std::string requestKey;       // signs what is sent to the game server: 128 letters and digits
    std::string linkSalt;         // signs links that players send one another
    // The files of the maker's services: their own vector, and a pass phrase each.
    std::string sdkInitVector, accountPassPhrase, configsPassPhrase, impressionsPassPhrase;
};

namespace EncryptStringSample {

// The game's one cipher: AES-256 in CBC mode, with a key made from a pass phrase. What isn't a ciphertext, or was made
// with another pass phrase, gives nothing.
namespace StringCipher {
std::string Encrypt(std::string_view plainTextBytes, std::string_view passPhrase);
std::optional<std::string> Decrypt(std::string_view cipherTextBytes, std::string_view passPhrase);
// The same as Base64 text.
std::string EncryptText(std::string_view plainText, std::string_view passPhrase);
std::optional<std::string> DecryptText(std::string_view cipherText, std::string_view passPhrase);

// The signature of a request, as Base64 text.
std::string ComputeHmac(std::string_view input, std::string_view key);
} // namespace StringCipher

} // namespace EncryptStringSample
