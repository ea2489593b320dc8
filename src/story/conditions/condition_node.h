#pragma once
#include "engine/assets/asset.h"
#include "prelude.h"

// One question to the game's state, asked by conditions of settings.
class ConditionNode : public engine::Asset {
public:
    static void Describe(ClassInfo<ConditionNode>& c) { c.Base<Asset>(); }
    virtual void Update() {} // looks anew
    virtual bool GetState() const { return false; }
};
