/*
 * Works out the answer by asking the nodes in order until one settles it.
 */
#include "core/conditions/condition.h"

void Describe(EnumNames<Condition::ConditionType>& names) {
    names.Add("All", Condition::ConditionType::All).Add("Any", Condition::ConditionType::Any);
}

void Condition::Describe(ClassInfo<Condition>& c) {
    c.Base<Asset>();
    FIELDS(c, conditions, conditionType);
}

bool Condition::GetCondition() const {
    // The answer that ends the loop early. With Any, nodes answering false, true, false stop at
    // the second and give true.
    const bool decides = conditionType == ConditionType::Any;
    for (const Ref<ConditionNode>& node : conditions)
        if (node->Ask() == decides) return decides;
    // No node decided, so All holds and Any doesn't.
    return conditions.empty() || !decides;
}

Ref<ConditionNode> Condition::GetConditionNode(const std::type_info& type) const {
    for (const Ref<ConditionNode>& node : conditions)
        if (node && typeid(*node) == type) return node;
    return {};
}
