/*
 * Turns the JSON text of a bundle list into a BundleList and builds the download address of an
 * entry. One reader walks through nested maps: inside "data", the entries of "main" become bundles
 * and those of "extra" become additional, while unknown members are skipped. The helpers share the
 * reader's position, so each must leave it on the last token of its value. A malformed value ends
 * the reading through Fail, but a bundle with an unfit key is only left out with a warning.
 */
#include "persistence/bundles/bundle_list.h"

#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/files/files.h"
#include "engine/formats/json.h"
#include "engine/text/format.h"
#include "engine/text/number.h"

#include <climits>

using engine::JsonReader;
using engine::Token;

namespace {

// Keys become parts of addresses and file names.
bool IsBundleKey(std::string_view key) { return engine::Files::IsSafeName(key) && key.find('/') == key.npos; }

// Goes through a map: read(key) finds the reader on the value's first token and leaves it on its last.
template <class F> void ReadMap(JsonReader& reader, F&& read) {
    if (reader.Current() != Token::Map) reader.Fail("a map is missing");
    while (reader.Next() != Token::MapEnd) {
        // Taken before Next, after which Text speaks of the value. If read stopped short of the
        // value's end, the rest of it would be taken for keys.
        const std::string key(reader.Text());
        reader.Next();
        read(key);
    }
}

// Versions are added up, and added to the major one; with these limits no sum overflows.
constexpr int LargestVersion = 99'999;
// 10,000 bundles of version 99,999 add up to 999,990,000, less than half of what an int holds,
// which leaves room for the major version.
constexpr size_t MostBundles = 10'000;
// Three times what a game has: a valley mustn't fill the player's disk.
constexpr double LargestContent = 2e9;

// Some lists write numbers and flags as texts.
std::optional<int64_t> NumberIn(const JsonReader& reader) {
    int64_t number = 0;
    if (reader.Current() == Token::Int) return reader.Int();
    if (reader.Current() == Token::Text && engine::ParseNumber(reader.Text(), number)) return number;
    return {};
}

int ReadInt(JsonReader& reader, int largest = INT_MAX) {
    const std::optional<int64_t> number = NumberIn(reader);
    if (!number) reader.Fail("a whole number is missing");
    // Checked while the number still has 64 bits; the cast below would otherwise change a larger
    // one silently.
    if (*number < 0 || *number > largest) reader.Fail("a number is out of range");
    return int(*number);
}

bool ReadFlag(const JsonReader& reader) {
    // As a text only "True" in exactly this spelling counts as set.
    return reader.Current() == Token::Text ? reader.Text() == "True" : reader.Bool();
}

// Either the version alone or everything about it.
BundleParams ReadBundle(JsonReader& reader, const std::string& key, std::map<std::string, std::string>& sources) {
    BundleParams bundle;
    bundle.name = key;
    // 12 or "12" is a version alone and leaves hash and size unset. A 0 isn't taken as one: it
    // goes on to ReadMap, which fails because it finds no map.
    if (NumberIn(reader).value_or(0) != 0) {
        bundle.version = ReadInt(reader, LargestVersion);
        return bundle;
    }
    bool hasHash = false;
    ReadMap(reader, [&](const std::string& member) {
        if (member == "v") {
            bundle.version = ReadInt(reader, LargestVersion);
        } else if (member == "fs") {
            bundle.filesize = ReadInt(reader);
        } else if (member == "crc") {
            const auto hash = reader.Current() == Token::Text ? BundleHash::Parse(reader.Text()) : std::nullopt;
            if (!hash) reader.Fail("the hash of " + key + " isn't one");
            bundle.hash = *hash;
            hasHash = true;
        } else if (member == "source" && reader.Current() == Token::Text) {
            sources[key] = reader.Text();
        } else if (member == "isExist") {
            bundle.isExist = ReadFlag(reader);
        } else if (member == "qa") {
            bundle.qa = ReadInt(reader);
        } else {
            // Also takes a "source" that isn't a text. Skipping is needed even for unknown
            // members, to bring the reader to the end of the value.
            reader.Skip();
        }
    });
    // Without this a full entry lacking its hash would pass, and BundleCache would take any file
    // for whole.
    if (!hasHash) reader.Fail(key + " has no hash");
    return bundle;
}

AdditionalBundleParams ReadAdditional(JsonReader& reader, const std::string& key) {
    AdditionalBundleParams bundle{key};
    ReadMap(reader, [&](const std::string& member) {
        if (member == "s")
            bundle.scene = ReadFlag(reader);
        else if (member == "sn")
            bundle.sceneName = reader.Text();
        else
            reader.Skip();
    });
    return bundle;
}

} // namespace

BundleList BundleList::Read(std::string_view json) {
    JsonReader reader(json);
    reader.Next();
    BundleList list;
    bool hasList = false;
    ReadMap(reader, [&](const std::string& outer) {
        if (outer == "program" && reader.Current() == Token::Text) list.program = reader.Text();
        // "program" comes through here as well, after its text has been stored.
        if (outer != "data") return reader.Skip();
        ReadMap(reader, [&](const std::string& inner) {
            // An "extra" that isn't a map falls through to the skip below, whereas a "main" that
            // isn't one makes ReadMap fail.
            if (inner == "extra" && reader.Current() == Token::Map)
                return ReadMap(reader,
                               [&](const std::string& key) { list.additional.push_back(ReadAdditional(reader, key)); });
            if (inner != "main") return reader.Skip();
            hasList = true;
            ReadMap(reader, [&](const std::string& key) {
                // Read before the key is judged, since the reader has to get past the value even
                // when the bundle is left out.
                const BundleParams bundle = ReadBundle(reader, key, list.sources);
                if (IsBundleKey(key))
                    list.bundles.push_back(bundle);
                else
                    Log::Warning("A bundle list names a bundle that can't be: " + key);
            });
        });
    });
    reader.RequireEnd();
    if (list.bundles.size() > MostBundles) reader.Fail("there are too many bundles");
    if (!hasList) reader.Fail("there is no list of bundles");
    // A double, because a single size may already be as large as an int can be. Two bundles of
    // 1.2e9 bytes make 2.4e9 and are refused.
    double bytes = 0;
    for (const BundleParams& bundle : list.bundles) bytes += bundle.filesize;
    if (bytes > LargestContent) reader.Fail("there is more content than a device has room for");
    return list;
}

std::string BundleList::UrlOf(const BundleParams& bundle, int majorVersion) {
    // Major version 3 and version 12 of "base_ui" give "v2-bundles/android/gv3/v12/base_ui.bundle"
    // behind the base. No slash is put between the two, so the base has to bring its own.
    return engine::Format("{0}{1}{2}/gv{3}/v{4}/{5}.bundle", ResourceManager::GetGeneralSettings()->GetBaseURL(),
                          "v2-bundles/", "android", majorVersion, bundle.version, bundle.name);
}
