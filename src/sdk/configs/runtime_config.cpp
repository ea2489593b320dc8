/*
 * Looks up remote values by scope and key, and reads them into typed results. The player's test
 * comes first and the general configs second, and a value stored as null counts as missing.
 * MergeConfigs brings the kept list up to date with what the server sends.
 */
#include "sdk/configs/runtime_config.h"

#include "sdk/configs/remote_configs.h"

namespace QuillonSDK {

bool ReadConfigValue(const engine::JsonValue* value, const engine::Type& type, void* result) {
    if (!value) return false;
    // Read into a value of its own and copied only when all of it was understood, so the caller's
    // default survives a failure halfway.
    engine::Value read(type);
    try {
        engine::ReadJson(value->json, type, read.Data(), engine::RecordStyle::Content);
    } catch (const engine::FormatError&) {
        return false;
    }
    type.copy(result, read.Data());
    return true;
}

void ConfigData::Describe(ClassInfo<ConfigData>& c) {
    c.Field("scope", &ConfigData::scope);
    c.Field("field", &ConfigData::key);
    c.Field("value", &ConfigData::value);
}

void AbData::Describe(ClassInfo<AbData>& c) {
    c.Field("id", &AbData::id);
    c.Field("key", &AbData::key);
    c.Field("gid", &AbData::groupId);
    c.Field("g", &AbData::characterGroupId);
    c.Field("u", &AbData::endUnixTime);
    c.Field("v", &AbData::values);
}

// The hash is the whole JSON text, so two tests are equal only if all their written fields are. It
// is made from the member, as the parameter of the same name has been moved from.
AbConfig::AbConfig(AbData data) : data(std::move(data)), hash(engine::ToJson(this->data)) {}

// A value that was withdrawn is sent as null.
static const engine::JsonValue* UnlessNull(const engine::JsonValue& value) {
    return value.json == "null" ? nullptr : &value;
}

const engine::JsonValue* AbConfig::Find(const std::string& key) const {
    const auto found = data.values.find(key);
    return found == data.values.end() ? nullptr : UnlessNull(found->second);
}

const engine::JsonValue* AbConfig::GetConfigJsonToken(const std::string& scope, const std::string& key) const {
    // In the scope "config" a key "speed" is sought as "speed" and then as "config:speed". In
    // other scopes only the form with the prefix counts.
    if (scope == RemoteConfigsConstants::CONFIG_SCOPE_DEFAULT)
        if (const engine::JsonValue* const bare = Find(key)) return bare;
    return Find(scope + ":" + key);
}

const engine::JsonValue* RuntimeConfig::GetConfigJsonToken(const std::string& scope, const std::string& key) const {
    // A test value of null falls through to the configs, while a null found there ends the search
    // with nothing.
    if (ab)
        if (const engine::JsonValue* const value = ab->GetConfigJsonToken(scope, key)) return value;
    if (configs)
        for (const ConfigData& config : *configs)
            if (config.scope == scope && config.key == key) return UnlessNull(config.value);
    return nullptr;
}

bool RuntimeConfig::TryParseConfig(const std::string& scope, const std::string& key, const engine::Type& type,
                                   void* result) const {
    // Unlike GetConfigJsonToken, this also goes on to the configs when the test has a value that
    // does not fit the type.
    if (ab && ReadConfigValue(ab->GetConfigJsonToken(scope, key), type, result)) return true;
    return configs && std::ranges::any_of(*configs, [&](const ConfigData& config) {
               return config.scope == scope && config.key == key &&
                      ReadConfigValue(UnlessNull(config.value), type, result);
           });
}

void RuntimeConfig::MergeConfigs(const SavedList<ConfigData>& newConfigs) {
    if (!newConfigs) return;
    CreateIfMissing(configs);
    for (const ConfigData& config : *newConfigs) {
        const auto same = std::ranges::find_if(
            *configs, [&](const ConfigData& known) { return known.scope == config.scope && known.key == config.key; });
        // Entries that the server does not mention stay as they are. A withdrawn one is kept with
        // the value null, which the lookups skip.
        if (same == configs->end())
            configs->push_back(config);
        else
            same->value = config.value;
    }
}

} // namespace QuillonSDK
