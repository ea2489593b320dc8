/*
 * Turns the filters of a rule into conditions and tests them against the player's values.
 * ToConditions makes one condition for a plain value and one for each operator in a map.
 * CheckConditions then looks up the value each condition names and lets Holds judge it; all must
 * be true, so a rule without conditions fits everyone. Ints and floats compare with each other,
 * but a text never equals a number.
 */
#include "sdk/configs/field_conditions.h"

#include "engine/formats/json.h"
#include "engine/text/format.h"
#include "sdk/configs/remote_configs.h"
#include "sdk/core/quillon_debug.h"

namespace QuillonSDK {

using Demand = FieldConditionDebugType;
using FilterValue = FieldCondition::Value;

// CheckConditions prints these names when it logs which condition failed.
void Describe(EnumNames<FieldConditionDebugType>& names) {
    names.Add("Equals", Demand::Equals)
        .Add("In", Demand::In)
        .Add("NotIn", Demand::NotIn)
        .Add("GreaterThan", Demand::GreaterThan);
    names.Add("GreaterThanOrEquals", Demand::GreaterThanOrEquals).Add("LessThan", Demand::LessThan);
    names.Add("LessThanOrEquals", Demand::LessThanOrEquals).Add("Begins", Demand::Begins).Add("Ends", Demand::Ends);
    names.Add("Contains", Demand::Contains)
        .Add("NotEquals", Demand::NotEquals)
        .Add("NotSupported", Demand::NotSupported);
}

static constexpr std::pair<std::string_view, FieldConditionDebugType> operators[] = {
    {"$eq", Demand::Equals},   {"$ne", Demand::NotEquals},         {"$in", Demand::In},
    {"$nin", Demand::NotIn},   {"$gt", Demand::GreaterThan},       {"$gte", Demand::GreaterThanOrEquals},
    {"$lt", Demand::LessThan}, {"$lte", Demand::LessThanOrEquals}, {"$begins", Demand::Begins},
    {"$ends", Demand::Ends},   {"$contains", Demand::Contains}};

static FilterValue JTokenToObject(const engine::TokenReader& in) {
    switch (in.Current()) {
    case engine::Token::Null:
        return {};
    case engine::Token::Bool:
        return in.Bool();
    case engine::Token::Int:
        // A number that doesn't fit changes in the cast and is found that way: 3000000000 would
        // become -1294967296.
        if (in.Int() != int32_t(in.Int())) in.Fail("the number is too large");
        return int(in.Int());
    case engine::Token::Float:
        // ConfigFilters holds fractions as float, so the rule's number is cut to the same
        // precision; 0.1 as a double wouldn't equal 0.1 as a float.
        return float(in.Float());
    case engine::Token::Text:
        return std::string(in.Text());
    default:
        in.Fail(std::string("jToken must be one of these types: int, float, string, bool or null. Current type is ") +
                engine::TokenName(in.Current()));
    }
}

std::vector<FieldCondition>
FieldConditionUtils::ToConditions(const OrderedMap<std::string, engine::JsonValue>& filters) {
    std::vector<FieldCondition> conditions;
    for (const auto& [name, filter] : filters) {
        engine::JsonReader in(filter.json);
        // A bare list without an operator adds no condition.
        if (in.Next() == engine::Token::List) continue;
        if (in.Current() != engine::Token::Map) {
            conditions.push_back({name, {JTokenToObject(in)}});
            continue;
        }
        // Each operator becomes a condition of its own, so {"$gte": 5, "$lt": 10} gives two and
        // means 5 to below 10.
        while (in.Next() != engine::Token::MapEnd) {
            // An unknown word leaves this type in place, and Holds then answers false, so the rule
            // fits nobody instead of everybody.
            FieldCondition condition{.fieldName = name, .type = Demand::NotSupported};
            for (const auto& [word, type] : operators)
                if (in.Text() == word) condition.type = type;
            // Next moves on to the value, so the operator's word must have been compared before
            // this.
            condition.isList = in.Next() == engine::Token::List;
            if (!condition.isList)
                condition.operands.push_back(JTokenToObject(in));
            else
                while (in.Next() != engine::Token::ListEnd) condition.operands.push_back(JTokenToObject(in));
            if (!condition.isList && (condition.type == Demand::In || condition.type == Demand::NotIn))
                in.Fail("expected a list");
            conditions.push_back(std::move(condition));
        }
    }
    return conditions;
}

static std::optional<float> NumberOf(const FilterValue& value) {
    // Truth values, texts and null give no number, which makes the comparisons that need one
    // false.
    if (const int* whole = std::get_if<int>(&value)) return float(*whole);
    if (const float* fraction = std::get_if<float>(&value)) return *fraction;
    return {};
}

static bool AreWhole(const FilterValue& a, const FilterValue& b) {
    return std::holds_alternative<int>(a) && std::holds_alternative<int>(b);
}

bool FieldConditionUtils::IsEqual(const FilterValue& a, const FilterValue& b) {
    // Values of the same type are compared as they are; otherwise only numbers can match, so 5
    // equals 5.0 but true doesn't equal 1.
    if (a.index() == b.index()) return a == b;
    const auto x = NumberOf(a), y = NumberOf(b);
    return x && y && *x == *y;
}

bool FieldConditionUtils::IsGreater(const FilterValue& a, const FilterValue& b) {
    // Two ints are compared as ints, since a float can't tell 16777217 from 16777216.
    if (AreWhole(a, b)) return std::get<int>(a) > std::get<int>(b);
    const auto x = NumberOf(a), y = NumberOf(b);
    return x && y && *x > *y;
}

bool FieldCondition::Holds(const Value& value) const {
    using namespace FieldConditionUtils;
    const auto isEqual = [&value](const Value& operand) { return IsEqual(operand, value); };
    // These two come first because they alone look at the whole list. With an empty list, In is
    // false and NotIn is true.
    if (type == Demand::In) return std::ranges::any_of(operands, isEqual);
    if (type == Demand::NotIn) return std::ranges::none_of(operands, isEqual);
    if (type == Demand::NotSupported) return false;
    if (isList) return type == Demand::NotEquals; // a list equals no single value
    // A condition that isn't a list has exactly one operand; a list may be empty, so it must have
    // been dealt with above.
    const Value& operand = operands.front();
    const std::string *text = std::get_if<std::string>(&value), *part = std::get_if<std::string>(&operand);
    switch (type) {
    case Demand::Equals:
        return isEqual(operand);
    case Demand::NotEquals:
        return !isEqual(operand);
    case Demand::GreaterThan:
        // The player's value stands on the left: {"$gt": 5} holds for 7. The "less" cases swap the
        // two sides instead of having a comparison of their own.
        return IsGreater(value, operand);
    case Demand::GreaterThanOrEquals:
        // The test for a number keeps two equal texts or nulls from passing as "greater or equal".
        return IsGreater(value, operand) || (NumberOf(value) && isEqual(operand));
    case Demand::LessThan:
        return IsGreater(operand, value);
    case Demand::LessThanOrEquals:
        return IsGreater(operand, value) || (NumberOf(value) && isEqual(operand));
    case Demand::Begins:
        // Both sides must be texts; an empty operand then fits any text, here and in the two cases
        // below.
        return text && part && text->starts_with(*part);
    case Demand::Ends:
        return text && part && text->ends_with(*part);
    case Demand::Contains:
        return text && part && text->find(*part) != text->npos;
    default:
        return false;
    }
}

bool FieldConditionUtils::CheckConditions(const std::vector<FieldCondition>& conditions, const ConfigFilters& filters) {
    for (const FieldCondition& condition : conditions) {
        const FilterValue* const value = filters.Find(condition.fieldName);
        // An absent value fails the condition whatever its type, so even NotEquals and NotIn need
        // the parameter to be there.
        if (value && condition.Holds(*value)) continue;
        QuillonDebug::LogDebug(RemoteConfigsConstants::LOG_TYPE, [&] {
            return value
                       ? engine::Format("Condition with type {0} for parameter with name {1} is false",
                                        engine::PrintValue(engine::TypeOf<FieldConditionDebugType>(), &condition.type),
                                        condition.fieldName)
                       : engine::Format("Parameter with name {0} is absent in params list", condition.fieldName);
        });
        return false;
    }
    return true;
}

} // namespace QuillonSDK
