#pragma once
#include "prelude.h"

#include <variant>

namespace QuillonSDK {

// What describes the player to the rules of the maker: truth values, whole numbers, fractions and texts by name. Names
// that begin with "$" belong to the SDK.
class ConfigFilters {
public:
    using Value = std::variant<std::monostate, bool, int, int64_t, float, std::string>;

    void PutBool(const std::string& key, bool value) { Put(key, value); }
    void PutInt(const std::string& key, int value) { Put(key, value); }
    void PutFloat(const std::string& key, float value) { Put(key, value); }
    void PutString(const std::string& key, std::string value) { Put(key, std::move(value)); }
    // For the SDK, whose names are free to use.
    void Set(const std::string& key, Value value) { values[key] = std::move(value); }
    void Remove(const std::string& key) { values.erase(key); }
    const Value* Find(const std::string& key) const;

    std::string ToJson() const;

private:
    void Put(const std::string& key, Value value);
    OrderedMap<std::string, Value> values;
};

} // namespace QuillonSDK
