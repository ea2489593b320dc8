/*
 * Keeps the player's save in memory and in an encrypted file, and a few small values in the
 * preferences. Reading goes from the file through the cipher and MessagePack to the cached save;
 * writing goes the other way and keeps the plain bytes for BytesOf. The cached save, its bytes and
 * the two results, found and refused, depend on each other, so a change to one path has to keep
 * them in step.
 */
#include "persistence/local_storage.h"

#include "core/cipher/string_cipher.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "data/device/app_utils.h"
#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "engine/formats/records.h"
#include "engine/text/number.h"
#include "persistence/saves_data.h"
#include "ui/windows/type_message.h"
#include "ui/windows/ui_main_controller.h"

namespace Preferences = engine::Preferences;
using EncryptStringSample::StringCipher::Decrypt;
using EncryptStringSample::StringCipher::Encrypt;
using engine::SafeFile;

namespace {

std::string SavePath() { return engine::Files::DataFolder() + "/datamp.json"; }

const std::string& SavePassPhrase() {
    return ResourceManager::GetResource<CipherSettings>("CipherSettings")->savePassPhrase;
}

// Keys that differ between the environments.
std::string KeyOf(const char* name) {
    // "game_token" becomes "s_game_token" in staging and "p_game_token" in production, and stays
    // as it is elsewhere. With another prefix the values stored so far would no longer be found.
    switch (ResourceManager::GetGeneralSettings()->environment) {
    case GeneralSettings::Environment::Staging:
        return std::string("s_") + name;
    case GeneralSettings::Environment::Production:
        return std::string("p_") + name;
    default:
        return name;
    }
}
std::string GetKey(const char* name) { return Preferences::GetText(KeyOf(name)); }
void SetKey(const char* name, const std::string& value) {
    Preferences::SetText(KeyOf(name), value);
    Preferences::Save();
}

constexpr const char *GameToken = "game_token", *GameId = "game_id", *FakeDeviceId = "fake_device_id";
constexpr const char* LastSaveDate = "last_save_date";

} // namespace

LocalStorage::LocalStorage() : file(SavePath()) {}

const Shared<SavesData>& LocalStorage::GetLocalSaves() {
    Look();
    return cachedSavesData;
}

SafeFile::Found LocalStorage::Look() {
    // A cached save spares the read. Without one, only Damaged stops a new attempt; when there was
    // no file, the next call looks again.
    if (!cachedSavesData && found != SafeFile::Found::Damaged) found = ReadLocalSavesMsgPack();
    return found;
}

SafeFile::Found LocalStorage::ReadLocalSavesMsgPack() {
    // Not having the pass phrase is no fault of the file.
    const std::string& passPhrase = SavePassPhrase();
    Shared<SavesData> save;
    const SafeFile::Found result = file.Load([&](const std::string& content) {
        try {
            std::optional<std::string> plain = Decrypt(content, passPhrase);
            // Thrown so that a cipher that doesn't fit, broken MessagePack and missing progress
            // all end in the one handler below.
            if (!plain) throw engine::FormatError("the cipher doesn't fit");
            save = MakeShared<SavesData>();
            engine::FromMessagePack(*plain, *save);
            if (!save->progress) throw engine::FormatError("there is no progress in it");
            // Moved only after parsing and checking: the parser needs the text until then, and a
            // failed read leaves the earlier bytes alone.
            bytes = std::make_shared<std::string>(std::move(*plain));
            return true;
        } catch (const std::exception& e) {
            // The object may be half filled by now; without this it would become the cached save.
            save = nullptr;
            const std::string text = std::string("Cant parse json! ") + e.what();
            Log::Error(text);
            AppUtils::LogToOrbisServer(text);
            return false;
        }
    });
    cachedSavesData = std::move(save);
    // The save may have been written a moment before a crash, and the start replaces it at once.
    if (result == SafeFile::Found::Good) Flush();
    return result;
}

void LocalStorage::SaveUserProgress(const Shared<SavesData>& savesData) {
    if (disabled) return;
    // Comes before the save is turned into bytes, so that the file carries the new versions.
    savesData->UpdateVersions();
    cachedSavesData = savesData;
    WriteLocalSavesMsgPack(*savesData);
}

std::shared_ptr<const std::string> LocalStorage::BytesOf(const Shared<SavesData>& savesData) {
    // Compares the pointers, not the contents: what changed in the cached save since it was last
    // written isn't in these bytes. Another save is turned into bytes anew.
    if (bytes && savesData == cachedSavesData) return bytes;
    return std::make_shared<const std::string>(engine::ToMessagePack(*savesData));
}

void LocalStorage::WriteLocalSavesMsgPack(const SavesData& savesData) {
    // A count above 1 means that someone still holds what BytesOf gave out, so that buffer stays
    // untouched and a new one takes its place. It reserves a sixteenth more than the last save
    // took: 170000 bytes after one of 160000.
    if (!bytes || bytes.use_count() > 1) {
        const size_t usual = bytes ? bytes->size() : 0;
        bytes = std::make_shared<std::string>();
        bytes->reserve(usual + usual / 16);
    }
    bytes->clear();
    engine::WriteMessagePack(*bytes, engine::TypeOf<SavesData>(), &savesData);
    refused = !file.WriteSoon(Encrypt(*bytes, SavePassPhrase()));
    if (!refused) {
        // This also lifts an earlier Damaged, so that Look may read the file again once the cache
        // is dropped.
        found = SafeFile::Found::Good;
        return;
    }
    // The refusal is noted by now; without the controller there is no window to show it in.
    if (!UIMainController::HasInstance()) return;
    if (const Ref<BaseDialog> dialog = Windows()->GetWindow("LostConnectionDialog"))
        dialog->Open({}, {engine::Files::MayWriteIn(engine::Files::DataFolder()) ? TypeMessage::InsufficientMemory
                                                                                 : TypeMessage::ReadOnlyFolder});
}

void LocalStorage::ReadAnew() {
    // After a refusal the newest save exists in memory only, and dropping it would bring back an
    // older one.
    if (refused) return;
    Flush();
    cachedSavesData = nullptr;
}

std::string LocalStorage::GetGameToken() { return GetKey(GameToken); }
void LocalStorage::SaveGameToken(const std::string& token) { SetKey(GameToken, token); }
std::string LocalStorage::GetGameId() { return GetKey(GameId); }
void LocalStorage::SaveGameId(const std::string& id) { SetKey(GameId, id); }
std::string LocalStorage::GetFakeDeviceId() { return GetKey(FakeDeviceId); }
void LocalStorage::SaveFakeDeviceId(const std::string& fakeDeviceId) { SetKey(FakeDeviceId, fakeDeviceId); }

// The fake device id isn't deleted here, so it outlives the account's keys.
void LocalStorage::ClearKeyChain() {
    Preferences::Delete(KeyOf(GameToken));
    Preferences::Delete(KeyOf(GameId));
    Preferences::Save();
}

// The key has no prefix, so the environments share this date, unlike the account's keys.
int64_t LocalStorage::GetLastSaveDate() {
    int64_t date = -1;
    engine::ParseNumber(Preferences::GetText(LastSaveDate), date);
    return date;
}

void LocalStorage::SetLastSaveDate(int64_t value) {
    // It comes after every upload, so it waits for the next preferences that are worth a write.
    Preferences::SetText(LastSaveDate, std::to_string(value));
}

LocalStorage& GlobalStorageController::Storage() {
    // Made at the first call, which is when the save's path is asked for.
    static LocalStorage storage;
    return storage;
}
