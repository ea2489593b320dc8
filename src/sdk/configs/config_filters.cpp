/*
 * Keeps the typed values that rules are tested against and writes them out as JSON. The public Put
 * functions go through a check for reserved names, which Set skips for the SDK's own values. A
 * later value under the same name replaces the earlier one, even if its type differs.
 */
#include "sdk/configs/config_filters.h"

#include "engine/formats/json.h"
#include "engine/text/format.h"
#include "sdk/configs/remote_configs.h"
#include "sdk/core/quillon_debug.h"

namespace QuillonSDK {

void ConfigFilters::Put(const std::string& key, Value value) {
    // The refused value is dropped, and what was stored before stays.
    if (key.starts_with('$'))
        return QuillonDebug::LogError(RemoteConfigsConstants::LOG_TYPE, [&] {
            return engine::Format("Cann't put parameter with key: {0}. All keys that start with $ are reserved by sdk.",
                                  key);
        });
    Set(key, std::move(value));
}

const ConfigFilters::Value* ConfigFilters::Find(const std::string& key) const {
    const auto found = values.find(key);
    // Null means that the name is absent, which differs from a name that holds an empty value.
    return found == values.end() ? nullptr : &found->second;
}

std::string ConfigFilters::ToJson() const {
    std::string json;
    engine::JsonWriter out(json);
    out.Map(values.size());
    for (const auto& [key, value] : values) {
        out.Key(key);
        if (const bool* flag = std::get_if<bool>(&value))
            out.Bool(*flag);
        else if (const int* whole = std::get_if<int>(&value))
            out.Int(*whole);
        else if (const int64_t* large = std::get_if<int64_t>(&value))
            out.Int(*large);
        else if (const float* fraction = std::get_if<float>(&value))
            out.Float(*fraction);
        else if (const std::string* text = std::get_if<std::string>(&value))
            out.Text(*text);
        else
            out.Null();
    }
    out.MapEnd();
    return json;
}

} // namespace QuillonSDK
