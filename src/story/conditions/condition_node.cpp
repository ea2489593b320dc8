/*
 * Copies nodes and compares numbers on behalf of the conditions. Clone makes a new object of the
 * node's real class and fills it from the described fields. The two Compare functions put the
 * game's value on the left and the threshold from content on the right.
 */
#include "story/conditions/condition_node.h"

#include "core/conditions/condition.h"

Shared<Node> Node::Clone() const {
    const engine::Class& itsClass = *Classes::Of(*this);
    const Shared<Node> copy(static_cast<Node*>(itsClass.CreateWatched()));
    // Casting to void* gives the start of the whole object, which is what itsClass describes.
    // ConditionNode doesn't describe its state, so a clone answers false until its first Update.
    engine::CopyFields(dynamic_cast<void*>(copy.get()), dynamic_cast<const void*>(this), itsClass);
    return copy;
}

void Describe(EnumNames<CompareType>& names) {
    using T = CompareType;
    names.Add("GreaterOrEqual", T::GreaterOrEqual).Add("Equal", T::Equal).Add("Less", T::Less);
    names.Add("Greater", T::Greater);
}

// These names differ from those of CompareType: GreaterEqual here, GreaterOrEqual there. Content
// must use the set that belongs to the field's type.
void Describe(EnumNames<ComparerType>& names) {
    using T = ComparerType;
    names.Add("Equal", T::Equal).Add("GreaterEqual", T::GreaterEqual).Add("LessEqual", T::LessEqual);
    names.Add("Greater", T::Greater).Add("Less", T::Less);
}

bool Compare(int value, CompareType how, int threshold) {
    switch (how) {
    case CompareType::GreaterOrEqual:
        return value >= threshold;
    case CompareType::Equal:
        return value == threshold;
    case CompareType::Less:
        return value < threshold;
    case CompareType::Greater:
        return value > threshold;
    }
    // Reached only by a value outside the enum, which counts as not met.
    return false;
}

bool Compare(int value, ComparerType how, int threshold) {
    switch (how) {
    case ComparerType::Equal:
        return value == threshold;
    case ComparerType::GreaterEqual:
        return value >= threshold;
    case ComparerType::LessEqual:
        return value <= threshold;
    case ComparerType::Greater:
        return value > threshold;
    case ComparerType::Less:
        return value < threshold;
    }
    return false;
}

void ConditionNodeWithCondition::Describe(ClassInfo<ConditionNodeWithCondition>& c) {
    c.Base<ConditionNode>();
    FIELDS(c, condition);
}

bool ConditionNodeWithCondition::Answer() { return IsMet(condition); }
