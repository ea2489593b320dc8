/*
 * Reads and writes the older enciphered save file, and turns boosters into the JSON of older
 * versions and back. Reading goes from file to cipher to JSON to a new SavesData, and a failure on
 * the way ends in no save. Writing takes finished JSON and enciphers it with the same pass phrase.
 * The booster functions touch no file: small private records give the JSON its shape, and the
 * version number picks the list that counts.
 */
#include "persistence/older/older_saves.h"

#include "core/cipher/string_cipher.h"
#include "core/settings/resource_manager.h"
#include "engine/files/safe_file.h"
#include "engine/formats/records.h"
#include "persistence/local_storage.h"
#include "persistence/saves_data.h"

using EncryptStringSample::StringCipher::DecryptText;
using EncryptStringSample::StringCipher::EncryptText;

namespace {

engine::SafeFile OlderFile() { return engine::SafeFile(engine::Files::DataFolder() + "/data.json"); }
// A reference into the settings resource, not a copy; reading and writing must use the same
// phrase.
const std::string& OlderPassPhrase() {
    return ResourceManager::GetResource<CipherSettings>("CipherSettings")->cachesPassPhrase;
}

struct NamedBooster {
    static void Describe(ClassInfo<NamedBooster>& c) { FIELDS(c, Type, Count); }
    std::string Type;
    int Count = 0;
};
struct NumberedBooster {
    static void Describe(ClassInfo<NumberedBooster>& c) { FIELDS(c, Type, Count); }
    BoosterType Type = BoosterType::None;
    int Count = 0;
};
struct OlderBoosters {
    static void Describe(ClassInfo<OlderBoosters>& c) { FIELDS(c, VersionX, Version, Boosters, BoostsV3); }
    int VersionX = 0, Version = 0;
    std::vector<NamedBooster> Boosters;
    std::vector<NumberedBooster> BoostsV3;
};

} // namespace

Shared<SavesData> OlderSaves::ReadLocalSaves() {
    const std::string& passPhrase = OlderPassPhrase();
    Shared<SavesData> save;
    OlderFile().Load([&](const std::string& content) {
        try {
            const std::optional<std::string> json = DecryptText(content, passPhrase);
            // Thrown inside the try so that a wrong cipher and broken JSON end in the same
            // handler.
            if (!json) throw engine::FormatError("the cipher doesn't fit");
            save = MakeShared<SavesData>();
            engine::FromJson(*json, *save, engine::RecordStyle::Save);
            // The date is taken from the local storage, whatever the file itself says.
            save->lastSaveDate = LocalStorage::GetLastSaveDate();
            return true;
        } catch (const std::exception& e) {
            // Parsing may stop halfway, so the partly filled save is dropped before false tells
            // Load that this content won't do.
            save = nullptr;
            Log::Error(std::string("Cant parse json! ") + e.what());
            return false;
        }
    });
    return save;
}

bool OlderSaves::WriteLocalSaves(std::string_view json) {
    // Empty JSON is refused before the file is touched, so it can't replace a save.
    return !json.empty() && OlderFile().Write(EncryptText(json, OlderPassPhrase()));
}

std::string OlderSaves::SaveBoosters(const std::vector<BoostersSaveItem>& boosters, int version) {
    OlderBoosters all{version, version, {}, {}}; // with an empty list, as the first two versions wrote one
    for (const BoostersSaveItem& booster : boosters)
        if (version > 2 && booster.count != 0) all.BoostsV3.push_back({booster.type, booster.count});
    return engine::ToJson(all);
}

std::vector<OlderSaves::BoostersSaveItem> OlderSaves::ReadBoosters(std::string_view json) {
    OlderBoosters all;
    engine::FromJson(json, all);
    std::vector<BoostersSaveItem> boosters;
    // VersionX goes first unless it is 0: VersionX 0 with Version 3 counts as 3 and reads the
    // numbered list.
    if ((all.VersionX ? all.VersionX : all.Version) > 2) {
        for (const NumberedBooster& booster : all.BoostsV3) boosters.push_back({booster.Type, booster.Count});
        return boosters;
    }
    // A name that BoosterType doesn't know is skipped, and the others are still returned.
    for (const NamedBooster& booster : all.Boosters)
        if (const auto type = engine::detail::NamesOf<BoosterType>().ValueOf(booster.Type))
            boosters.push_back({BoosterType(*type), booster.Count});
    return boosters;
}
