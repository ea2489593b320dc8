#pragma once
#include "engine/formats/records.h"
#include "sdk/configs/config_filters.h"

namespace QuillonSDK {

enum class FieldConditionDebugType {
    Equals,
    In,
    NotIn,
    GreaterThan,
    GreaterThanOrEquals,
    LessThan,
    LessThanOrEquals,
    Begins,
    Ends,
    Contains,
    NotEquals,
    NotSupported,
};
void Describe(EnumNames<FieldConditionDebugType>& names);

// One demand on one parameter of the player.
struct FieldCondition {
    using Value = ConfigFilters::Value;
    std::string fieldName;
    std::vector<Value> operands; // of a list all, else one
    bool isList = false;
    FieldConditionDebugType type = FieldConditionDebugType::Equals;

    bool Holds(const Value& value) const;
};

// Which players a configuration is for: {"depositor": true, "$mt": {"$in": ["broad", "expensive"]}}. What can't be
// compared throws; a configuration with an unknown demand is for nobody.
namespace FieldConditionUtils {
std::vector<FieldCondition> ToConditions(const OrderedMap<std::string, engine::JsonValue>& filters);
// Whether all hold, in their order. A parameter that is missing fails.
bool CheckConditions(const std::vector<FieldCondition>& conditions, const ConfigFilters& filters);
// A whole and a fractional number are compared as fractions; a text never equals a number.
bool IsEqual(const FieldCondition::Value& a, const FieldCondition::Value& b);
bool IsGreater(const FieldCondition::Value& a, const FieldCondition::Value& b); // false unless both are numbers
} // namespace FieldConditionUtils

} // namespace QuillonSDK
