/*
 * Keeps a separate list of bundles in memory and moves it to and from a JSON file named after its
 * major version. LoadFromFile gets the text from the virtual GetDataFromFile and hands it to
 * Deserialize, which fills the table. Serialize writes the table as text, which SaveToFile stores
 * without touching the table.
 */
#include "persistence/bundles/bundles_storage.h"

#include "engine/files/files.h"
#include "engine/formats/json.h"
#include "engine/text/format.h"

std::string BundlesStorage::GetFilePath() const {
    return engine::Format("{0}/bundles_{1}.json", Path, MajorBundleVersion);
}

std::optional<std::string> BundlesStorage::GetDataFromFile() const {
    const std::optional<std::string> text = engine::Files::Read(GetFilePath());
    if (!text)
        Log::Error(engine::Format("Bundles {1} file not exists, at path {0}", GetFilePath(), MajorBundleVersion));
    return text;
}

std::optional<std::string> StreamingBundlesStorage::GetDataFromFile() const {
    // Logs no error, since this list may be missing.
    return engine::Files::Read(GetFilePath());
}

bool BundlesStorage::LoadFromFile() {
    const std::optional<std::string> text = GetDataFromFile();
    return text && Deserialize(*text);
}

bool BundlesStorage::SaveToFile(const std::string& text) const {
    return !text.empty() && engine::Files::Write(GetFilePath(), text);
}

bool BundlesStorage::Deserialize(std::string_view text) {
    BundleList list;
    try {
        // Parsed into a local list first, so that a FormatError leaves the present bundles alone.
        // A readable list without bundles does clear them.
        list = BundleList::Read(text);
    } catch (const engine::FormatError& error) {
        Log::Error(engine::Format("Exception reading bundles json {0}", error.what()));
        return false;
    }
    bundles.clear();
    for (BundleParams& bundle : list.bundles) {
        bundle.url = BundleList::UrlOf(bundle, MajorBundleVersion);
        bundle.fullVersion = GetFullBundleVersion(bundle.version);
        // Of two entries with the same name the first one stays.
        AddBundleParams(bundle);
    }
    AdditionalBundles = std::move(list.additional);
    // Needs the table filled above: scenes of bundles that aren't listed are dropped.
    std::erase_if(AdditionalBundles, [this](const auto& bundle) { return !bundles.contains(bundle.name); });
    return !bundles.empty();
}

std::string BundlesStorage::Serialize() const {
    std::string text;
    engine::JsonWriter json(text);
    const auto write = [&json](std::string_view key, std::string_view value) {
        json.Key(key);
        json.Text(value);
    };
    json.Map(2);
    write("status", "ok");
    json.Key("data");
    json.Map(1);
    json.Key("main");
    json.Map(bundles.size());
    for (const auto& [name, bundle] : bundles) {
        json.Key(name);
        // The count matches the keys that follow, here v, fs, crc and isExist, so a new key has to
        // raise it.
        json.Map(4);
        write("v", std::to_string(bundle.version));
        // Written as a whole number; a fraction is cut off.
        write("fs", std::to_string(int64_t(bundle.filesize)));
        write("crc", bundle.hash.Text());
        write("isExist", bundle.isExist ? "True" : "False");
        json.MapEnd();
    }
    json.MapEnd();
    json.MapEnd();
    json.MapEnd();
    return text;
}

void BundlesStorage::ExistBundleParams(const std::string& name, bool exist) {
    if (bundles.contains(name)) bundles.at(name).isExist = exist;
}
