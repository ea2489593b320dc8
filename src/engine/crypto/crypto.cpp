#include "engine/crypto/crypto.h"

#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>
#include <stdexcept>

namespace engine {
namespace {

const unsigned char* Data(std::string_view bytes) { return reinterpret_cast<const unsigned char*>(bytes.data()); }
unsigned char* Data(std::string& bytes) { return reinterpret_cast<unsigned char*>(bytes.data()); }

std::string Digest(std::string_view bytes, const EVP_MD* kind) {
    std::string digest(size_t(EVP_MD_get_size(kind)), '\0');
    if (!EVP_Digest(bytes.data(), bytes.size(), Data(digest), nullptr, kind, nullptr))
        throw std::runtime_error("this system refuses a digest");
    return digest;
}

std::optional<std::string> Aes(bool encrypt, std::string_view in, std::string_view key, std::string_view vector) {
    if (key.size() != 32 || vector.size() != 16)
        throw std::invalid_argument("AES needs a key of 32 bytes, a vector of 16");
    const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    std::string out(in.size() + 16, '\0');
    int size = 0, last = 0;
    if (!EVP_CipherInit_ex(context.get(), EVP_aes_256_cbc(), nullptr, Data(key), Data(vector), encrypt) ||
        !EVP_CipherUpdate(context.get(), Data(out), &size, Data(in), int(in.size())) ||
        !EVP_CipherFinal_ex(context.get(), Data(out) + size, &last))
        return {};
    out.resize(size_t(size + last));
    return out;
}

} // namespace

std::string Md5(std::string_view bytes) { return Digest(bytes, EVP_md5()); }
std::string Sha1(std::string_view bytes) { return Digest(bytes, EVP_sha1()); }
std::string Sha256(std::string_view bytes) { return Digest(bytes, EVP_sha256()); }

std::string HmacSha1(std::string_view bytes, std::string_view key) {
    std::string digest(20, '\0');
    // A missing key would mean "the one of the last call".
    if (!HMAC(EVP_sha1(), key.empty() ? "" : key.data(), int(key.size()), Data(bytes), bytes.size(), Data(digest),
              nullptr))
        throw std::runtime_error("this system refuses a digest");
    return digest;
}

std::string SecretText() {
    std::string bytes(16, '\0');
    if (RAND_bytes(Data(bytes), int(bytes.size())) != 1) throw std::runtime_error("this system has no random numbers");
    return ToHex(bytes);
}

std::string ToHex(std::string_view bytes) {
    std::string text;
    text.reserve(bytes.size() * 2);
    for (const unsigned char byte : bytes) {
        text += "0123456789abcdef"[byte >> 4];
        text += "0123456789abcdef"[byte & 15];
    }
    return text;
}

std::string EncryptAes(std::string_view plain, std::string_view key, std::string_view vector) {
    std::optional<std::string> bytes = Aes(true, plain, key, vector);
    if (!bytes) throw std::runtime_error("this system refuses the cipher");
    return std::move(*bytes);
}

std::optional<std::string> DecryptAes(std::string_view bytes, std::string_view key, std::string_view vector) {
    return Aes(false, bytes, key, vector);
}

std::string PassPhraseKey(std::string_view passPhrase) {
    std::string chain(passPhrase);
    for (int i = 0; i < 99; ++i) chain = Sha1(chain);
    return Sha1(chain) + Sha1("1" + chain).substr(0, 12);
}

} // namespace engine
