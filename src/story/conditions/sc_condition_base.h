#pragma once
#include "story/scenarios/sc_base.h"

namespace engine {
class XmlElement;
}

// An item of a scenario's stage that isn't an action: it decides whether a character may pick the stage, or whether a
// repair of the save applies. Update looks anew, and GetState is false until it has.
class ScConditionBase : public ScBase {
public:
    virtual void Update() { state = Answer(); }
    virtual bool GetState() const { return state; }
    // From an element whose children are named by the keys of its fields. False, with an error line, when one of them
    // doesn't fit.
    virtual bool ReadXml(const engine::XmlElement& subtree);
    virtual ScConditionBase* GetActionCondition() { return this; } // what a stage keeps of it

protected:
    virtual bool Answer() { return state; }

private:
    bool state = false;
};
