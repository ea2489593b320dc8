/*
 * Keeps int and text values in a sorted map and mirrors them to preferences.json in the data
 * folder. The public calls reach the map through Loaded, which reads the file at the first use and
 * again whenever the data folder isn't the one it last read from. Setting and deleting change only
 * the map and raise `changed`; Save writes the whole map as JSON and lowers the flag once SafeFile
 * has taken it. The store is one static object without a lock, so calls mustn't overlap between
 * threads.
 */
#include "engine/files/preferences.h"

#include "engine/base/log.h"
#include "engine/files/safe_file.h"
#include "engine/formats/json.h"

#include <map>
#include <variant>

namespace engine {
namespace {

struct Store {
    // std::less<> lets a string_view be looked up without making a std::string first.
    std::map<std::string, std::variant<int, std::string>, std::less<>> values;
    bool changed = false;
    std::string folder; // that they were read from
    SafeFile file{""};
};

bool Parse(Store& store, const std::string& json) {
    try {
        JsonReader reader(json);
        if (reader.Next() != Token::Map) reader.Fail("expected a map");
        while (reader.Next() != Token::MapEnd) {
            std::string key(reader.Text());
            switch (reader.Next()) {
            case Token::Int:
                store.values[std::move(key)] = int(reader.Int());
                break;
            case Token::Text:
                store.values[std::move(key)] = std::string(reader.Text());
                break;
            default:
                // A value of another kind is passed over, not treated as damage, so the rest of
                // the file still loads.
                reader.Skip();
            }
        }
        reader.RequireEnd();
        return true;
    } catch (const FormatError& error) {
        Log::Warning(std::string("preferences.json: ") + error.what());
        // Drops what was read before the error. SafeFile may offer the last good content next, and
        // that has to start from an empty map.
        store.values.clear();
        return false;
    }
}

Store& Loaded() {
    static Store store;
    // The folder is empty in a new store and after Reload, which makes this differ. It is set
    // before Load, so a file that is missing or fails isn't read again at each call.
    if (store.folder != Files::DataFolder()) {
        store = {};
        store.folder = Files::DataFolder();
        store.file = SafeFile(store.folder + "/preferences.json");
        store.file.Load([](const std::string& json) { return Parse(store, json); });
    }
    return store;
}

template <class T> void Set(std::string_view key, T value) {
    Store& store = Loaded();
    const auto found = store.values.find(key);
    // Compares as variants, so the number 5 and the text "5" differ. Setting an equal value leaves
    // `changed` alone and spares Save a write.
    if (found != store.values.end() && found->second == decltype(found->second)(value)) return;
    store.values.insert_or_assign(std::string(key), std::move(value));
    store.changed = true;
}

template <class T> const T* Get(std::string_view key) {
    const Store& store = Loaded();
    const auto found = store.values.find(key);
    // A value of the other type gives null just like a missing key, so GetInt on a text returns
    // `otherwise`. The pointer leads into the map and holds only until that entry goes or changes.
    return found == store.values.end() ? nullptr : std::get_if<T>(&found->second);
}

} // namespace

int Preferences::GetInt(std::string_view key, int otherwise) {
    const int* value = Get<int>(key);
    return value ? *value : otherwise;
}

std::string Preferences::GetText(std::string_view key, std::string_view otherwise) {
    const std::string* value = Get<std::string>(key);
    return value ? *value : std::string(otherwise);
}

void Preferences::SetInt(std::string_view key, int value) { Set(key, value); }
void Preferences::SetText(std::string_view key, std::string_view value) { Set(key, std::string(value)); }
bool Preferences::Has(std::string_view key) { return Loaded().values.contains(key); }

void Preferences::Delete(std::string_view key) {
    Store& store = Loaded();
    const auto found = store.values.find(key);
    if (found == store.values.end()) return;
    store.values.erase(found);
    store.changed = true;
}

bool Preferences::Save() {
    Store& store = Loaded();
    if (!store.changed) return true;
    std::string json;
    JsonWriter writer(json);
    writer.Map(store.values.size());
    for (const auto& [key, value] : store.values) {
        writer.Key(key);
        if (const int* number = std::get_if<int>(&value))
            writer.Int(*number);
        else
            writer.Text(std::get<std::string>(value));
    }
    writer.MapEnd();
    // A failed write keeps the flag up, so the next Save tries again.
    store.changed = !store.file.Write(json);
    return !store.changed;
}

void Preferences::Reload() { Loaded().folder.clear(); }
std::string Preferences::Problem() { return Loaded().file.Problem(); }

} // namespace engine
