/*
 * Keeps one record of any described type as enciphered JSON on disk. Saving goes from record to
 * JSON to AES bytes and then to the safe file, which writes them a little later. Loading goes the
 * other way inside a callback, whose answer tells the safe file whether these bytes were good. The
 * constructor already reads the CipherSettings resource, so that must be loadable by then.
 */
#include "sdk/core/quillon_file.h"

#include "core/settings/resource_manager.h"
#include "engine/crypto/crypto.h"
#include "engine/formats/records.h"

#include <filesystem>

namespace QuillonSDK {

static const CipherSettings& Ciphers() { return *ResourceManager::GetResource<CipherSettings>("CipherSettings"); }

Encryptor::Encryptor(std::string_view passPhrase)
    : key(engine::PassPhraseKey(passPhrase)), vector(Ciphers().sdkInitVector) {}

std::string Encryptor::Encrypt(std::string_view plainText) const { return engine::EncryptAes(plainText, key, vector); }

std::optional<std::string> Encryptor::Decrypt(std::string_view encryptedBytes) const {
    return engine::DecryptAes(encryptedBytes, key, vector);
}

QuillonFile::QuillonFile(std::string_view name, bool isProduction, std::string CipherSettings::*passPhrase)
    : encryptor(Ciphers().*passPhrase) {
    namespace fs = std::filesystem;
    const std::string folder = engine::Files::DataFolder() + "/quillon";
    std::error_code error;
    fs::create_directories(folder, error);
    // Replaces the whole mode, so a folder that was there before also loses the rights of group
    // and others. With an error_code neither call throws.
    fs::permissions(folder, fs::perms::owner_all, error);
    path = folder + "/" + std::string(name) + (isProduction ? ".data" : "-test.data");
    file = engine::SafeFile(path);
}

// A crash may have left the last good copy alone.
bool QuillonFile::Exists() const { return engine::Files::Exists(path) || engine::Files::Exists(path + ".last"); }
void QuillonFile::Delete() { engine::Files::Delete(path); }

bool QuillonFile::Load(const engine::Type& type, void* record, const std::function<void(const std::string&)>& onError) {
    const auto found = file.Load([&](const std::string& bytes) {
        try {
            const std::optional<std::string> json = encryptor.Decrypt(bytes);
            if (!json) throw engine::FormatError("the cipher doesn't fit");
            engine::ReadJson(*json, type, record, engine::RecordStyle::Json);
            return true;
        } catch (const engine::FormatError& e) {
            onError(e.what());
            // The reader fills the record in place, so it may be half read here. Rebuilding it at
            // the same address keeps the caller's reference valid.
            type.destroy(record); // without what was read before the error
            type.construct(record);
            return false;
        }
    });
    if (found != engine::SafeFile::Found::Good) return false;
    file.Flush(); // it may have been written a moment before a crash
    return true;
}

void QuillonFile::Save(const engine::Type& type, const void* record) {
    // Enciphered right here, so what changes in the record afterwards needs another Save.
    file.WriteSoon(encryptor.Encrypt(engine::WriteJson(type, record, engine::RecordStyle::Json)));
}

} // namespace QuillonSDK
