/*
 * Enciphers and signs data for the rest of the game. Encrypt and Decrypt work on raw bytes, with a
 * key made from the pass phrase and the vector from CipherSettings, and the text versions wrap
 * them in Base64.
 */
#include "core/cipher/string_cipher.h"

#include "core/settings/resource_manager.h"
#include "engine/crypto/crypto.h"
#include "engine/text/base64.h"

void CipherSettings::Describe(ClassInfo<CipherSettings>& c) {
    c.Base<Asset>();
    FIELDS(c, initVector, savePassPhrase, cachesPassPhrase, requestKey, linkSalt);
    FIELDS(c, sdkInitVector, accountPassPhrase, configsPassPhrase, impressionsPassPhrase);
}

namespace EncryptStringSample {
namespace {

// Both directions take the vector from here; with a changed one, earlier ciphertexts no longer
// decipher to what they were.
std::string InitVector() { return ResourceManager::GetResource<CipherSettings>("CipherSettings")->initVector; }

} // namespace

std::string StringCipher::Encrypt(std::string_view plainTextBytes, std::string_view passPhrase) {
    return engine::EncryptAes(plainTextBytes, engine::PassPhraseKey(passPhrase), InitVector());
}

std::optional<std::string> StringCipher::Decrypt(std::string_view cipherTextBytes, std::string_view passPhrase) {
    return engine::DecryptAes(cipherTextBytes, engine::PassPhraseKey(passPhrase), InitVector());
}

std::string StringCipher::EncryptText(std::string_view plainText, std::string_view passPhrase) {
    return engine::ToBase64(Encrypt(plainText, passPhrase));
}

// Gives nothing either when the text isn't Base64 or when Decrypt fails, so callers can't tell the
// two apart.
std::optional<std::string> StringCipher::DecryptText(std::string_view cipherText, std::string_view passPhrase) {
    const std::optional<std::string> bytes = engine::FromBase64(cipherText);
    return bytes ? Decrypt(*bytes, passPhrase) : std::nullopt;
}

// The key is used as it stands, not through PassPhraseKey.
std::string StringCipher::ComputeHmac(std::string_view input, std::string_view key) {
    return engine::ToBase64(engine::HmacSha1(input, key));
}

} // namespace EncryptStringSample
