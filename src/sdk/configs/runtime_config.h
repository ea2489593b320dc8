#pragma once
#include "engine/formats/records.h"
#include "persistence/saved_list.h"

namespace QuillonSDK {

// Reads a value strictly: what doesn't fit is as good as missing.
bool ReadConfigValue(const engine::JsonValue* value, const engine::Type& type, void* result);

// One value that the maker has set from afar.
struct ConfigData {
    std::string scope, key;
    engine::JsonValue value; // null: it was withdrawn
    static void Describe(ClassInfo<ConfigData>& c);
};

// The test that the player takes part in, as it is sent and kept.
struct AbData {
    int id = 0;
    std::string key;
    int groupId = 0;
    std::string characterGroupId; // the same as a letter
    int64_t endUnixTime = 0;      // below 1: it has no end
    OrderedMap<std::string, engine::JsonValue>
        values; // "scope:field", also "field" of the usual scope; "$" is the whole
    static void Describe(ClassInfo<AbData>& c);
};

class AbConfig {
public:
    explicit AbConfig(AbData data);
    const std::string& GetKey() const { return data.key; }
    int GetId() const { return data.id; }
    int GetGroupId() const { return data.groupId; }
    const std::string& GetCharacterGroupId() const { return data.characterGroupId; }
    std::optional<int64_t> GetEndTime() const {
        return data.endUnixTime < 1 ? std::nullopt : std::optional(data.endUnixTime);
    }

    // The test's value as a whole.
    template <class T> bool TryParseData(T& result) const {
        return ReadConfigValue(Find("$"), engine::TypeOf<T>(), &result);
    }
    template <class T> T ParseData(T defaultValue) const {
        TryParseData(defaultValue);
        return defaultValue;
    }
    template <class T> bool TryParseData(const std::string& scope, const std::string& key, T& result) const {
        return ReadConfigValue(GetConfigJsonToken(scope, key), engine::TypeOf<T>(), &result);
    }
    const engine::JsonValue* GetConfigJsonToken(const std::string& scope, const std::string& key) const;

    const AbData data;
    const std::string hash; // the same for the same test

private:
    const engine::JsonValue* Find(const std::string& key) const;
};

// What is in use now: the values, and over them those of the player's test.
struct RuntimeConfig {
    std::optional<int64_t> userId; // whose they are
    std::string appVersion;        // that fetched them last
    Shared<AbConfig> ab;
    SavedList<ConfigData> configs; // none before the first
    int64_t configsSync = 0;       // tells the server what is known here

    // Null when there is none.
    const engine::JsonValue* GetConfigJsonToken(const std::string& scope, const std::string& key) const;
    // False, and the result as it was, when nothing of that type is there.
    template <class T> bool TryParseConfig(const std::string& scope, const std::string& key, T& result) const {
        return TryParseConfig(scope, key, engine::TypeOf<T>(), &result);
    }
    template <class T> T ParseConfig(const std::string& scope, const std::string& key, T defaultValue) const {
        TryParseConfig(scope, key, defaultValue);
        return defaultValue;
    }
    // Adds and replaces; nothing goes.
    void MergeConfigs(const SavedList<ConfigData>& newConfigs);

private:
    bool TryParseConfig(const std::string& scope, const std::string& key, const engine::Type& type, void* result) const;
};

} // namespace QuillonSDK
