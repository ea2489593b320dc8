#pragma once
#include "core/cipher/string_cipher.h"
#include "engine/files/safe_file.h"

namespace QuillonSDK {

// The cipher of the SDK's files: that of the game, with a vector of its own. The same text always gives the same bytes.
class Encryptor {
public:
    explicit Encryptor(std::string_view passPhrase);
    std::string Encrypt(std::string_view plainText) const;
    // Nothing when the bytes are damaged or were enciphered with another pass phrase.
    std::optional<std::string> Decrypt(std::string_view encryptedBytes) const;

private:
    const std::string key, vector;
};
using AesEncryptor = Encryptor; // its older name

// One record that the SDK keeps for the next start, as enciphered JSON in a folder that only the player can read. A
// crash leaves the old content or the new, and what can't be read is set aside for the last good copy.
class QuillonFile {
public:
    // The test environment has files of its own: "name-test.data".
    QuillonFile(std::string_view name, bool isProduction, std::string CipherSettings::*passPhrase);

    bool Exists() const;
    void Delete();
    // What keeps the content from being read goes to `onError`, and the record stays as it was made.
    template <class T> bool Read(T& record, const std::function<void(const std::string&)>& onError) {
        return Load(engine::TypeOf<T>(), &record, onError);
    }
    template <class T> void Write(const T& record) { Save(engine::TypeOf<T>(), &record); }

private:
    bool Load(const engine::Type& type, void* record, const std::function<void(const std::string&)>& onError);
    void Save(const engine::Type& type, const void* record);

    std::string path;
    engine::SafeFile file{""};
    Encryptor encryptor;
};

} // namespace QuillonSDK
