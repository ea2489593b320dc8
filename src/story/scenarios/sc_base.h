#pragma once
#include "prelude.h"

// What stands in a stage of a scenario: an action or a condition.
class ScBase {
public:
    virtual ~ScBase() = default;
    static void Describe(ClassInfo<ScBase>& c) {}
};
