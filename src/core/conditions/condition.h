#pragma once
#include "story/conditions/condition_node.h"

// A yes or no that content decides: any number of nodes, of which all or one must hold. It is found anew each time.
class Condition : public engine::Asset {
public:
    enum class ConditionType { All, Any };
    friend void Describe(EnumNames<ConditionType>& names);
    static void Describe(ClassInfo<Condition>& c);

    // True without nodes. Nodes behind the one that decides aren't asked.
    bool GetCondition() const;
    // The first node that is a T.
    template <class T> Ref<T> GetConditionNode() const {
        for (const Ref<ConditionNode>& node : conditions)
            if (auto found = node.template As<T>()) return found;
        return {};
    }
    // The first node of exactly this class.
    Ref<ConditionNode> GetConditionNode(const std::type_info& type) const;

    std::vector<Ref<ConditionNode>> conditions;
    ConditionType conditionType = ConditionType::All;
};

// For optional conditions: none always holds.
inline bool IsMet(const Ref<Condition>& condition) { return !condition || condition->GetCondition(); }
