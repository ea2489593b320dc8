/*
 * Holds an event's parameters in three maps by kind of value, and writes them as one JSON object
 * with a member for each map. The maps don't know of each other: a name put as a number and as a
 * text is kept twice, counted twice and logged twice.
 */
#include "sdk/events/custom_params.h"

#include "engine/formats/records.h"
#include "engine/text/unicode.h"

namespace QuillonSDK {

static constexpr std::string_view forbiddenParameters[] = {"gameuserid", "platform", "language", "advertisingid",
                                                           "deviceid",   "env",      "ltv"};

void CustomParams::Describe(ClassInfo<CustomParams>& c) {
    c.Field("i", &CustomParams::mapLong);
    c.Field("d", &CustomParams::mapDouble);
    c.Field("s", &CustomParams::mapString);
}

void CustomParams::Clear() {
    mapLong.clear();
    mapDouble.clear();
    mapString.clear();
}

bool CustomParams::ContainsCaseIns(std::string_view key, std::span<const std::string_view> keys) {
    // Compares whole names: "Platform" matches "platform", but "platformId" doesn't.
    return std::ranges::any_of(keys, [key](std::string_view k) { return engine::EqualsIgnoreCase(k, key); });
}

bool CustomParams::HasForbiddenParameters() const {
    const auto has = [](const auto& map) {
        return std::any_of(map.begin(), map.end(),
                           [](const auto& entry) { return ContainsCaseIns(entry.first, forbiddenParameters); });
    };
    return has(mapLong) || has(mapDouble) || has(mapString);
}

std::string CustomParams::ToJson() const { return engine::ToJson(*this); }

std::string CustomParams::NamesForLog() const {
    std::string names;
    const auto add = [&names](const auto& map) {
        // The separator goes before each name but the first, across all three maps: "a" and "b"
        // give "a, b".
        for (const auto& entry : map) names += (names.empty() ? "" : ", ") + entry.first;
    };
    add(mapLong);
    add(mapDouble);
    add(mapString);
    return names;
}

} // namespace QuillonSDK
