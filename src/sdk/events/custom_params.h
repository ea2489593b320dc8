#pragma once
#include "prelude.h"

#include <span>

namespace QuillonSDK {

// The parameters of one event: whole numbers (truth values are 1 and 0), fractions and texts, each by name.
class CustomParams {
public:
    static void Describe(ClassInfo<CustomParams>& c);

    void PutInt(const std::string& key, int value) { mapLong[key] = value; }
    void PutLong(const std::string& key, int64_t value) { mapLong[key] = value; }
    void PutBool(const std::string& key, bool value) { mapLong[key] = value; }
    void PutDouble(const std::string& key, double value) { mapDouble[key] = value; }
    void PutString(const std::string& key, std::string value) { mapString[key] = std::move(value); }
    // Any number or truth value.
    template <class T>
    requires std::is_arithmetic_v<T>
    void Put(const std::string& key, T value) {
        if constexpr (std::is_floating_point_v<T>)
            PutDouble(key, value);
        else
            PutLong(key, int64_t(value));
    }
    void PutDateTime(const std::string& key, int unixTime) { PutInt(key, unixTime); }

    // What is missing reads as 0, false or empty.
    int GetInt(const std::string& key) const { return int(GetLong(key)); }
    int64_t GetLong(const std::string& key) const { return Find(mapLong, key); }
    bool GetBool(const std::string& key) const { return GetLong(key) == 1; }
    double GetDouble(const std::string& key) const { return Find(mapDouble, key); }
    std::string GetString(const std::string& key) const { return Find(mapString, key); }
    bool ContainsInt(const std::string& key) const { return mapLong.contains(key); }
    bool ContainsLong(const std::string& key) const { return mapLong.contains(key); }
    bool ContainsBool(const std::string& key) const { return mapLong.contains(key); }
    bool ContainsDouble(const std::string& key) const { return mapDouble.contains(key); }
    bool ContainsString(const std::string& key) const { return mapString.contains(key); }

    size_t Size() const { return mapLong.size() + mapDouble.size() + mapString.size(); }
    void Clear();
    const OrderedMap<std::string, int64_t>& MapLong() const { return mapLong; }
    const OrderedMap<std::string, double>& MapDouble() const { return mapDouble; }
    const OrderedMap<std::string, std::string>& MapString() const { return mapString; }

    static bool ContainsCaseIns(std::string_view key, std::span<const std::string_view> keys);
    // Whether one of them has a name that is kept for what the core itself tells of the player and the device.
    bool HasForbiddenParameters() const;
    std::string ToJson() const;
    std::string NamesForLog() const; // what such a parameter holds is nobody's business

private:
    template <class V> static V Find(const OrderedMap<std::string, V>& map, const std::string& key) {
        const auto at = map.find(key);
        return at == map.end() ? V() : at->second;
    }
    OrderedMap<std::string, int64_t> mapLong;
    OrderedMap<std::string, double> mapDouble;
    OrderedMap<std::string, std::string> mapString;
};

} // namespace QuillonSDK
