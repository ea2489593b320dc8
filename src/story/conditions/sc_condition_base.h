#pragma once
#include "story/scenarios/sc_base.h"

// An item of a scenario's stage that isn't an action: it decides whether a character may pick the stage, or whether a
// repair of the save applies. Update looks anew, and GetState is false until it has.
class ScConditionBase : public ScBase {
public:
    virtual void Update() { state = Answer(); }
    virtual bool GetState() const { return state; }

protected:
    virtual bool Answer() { return state; }

private:
    bool state = false;
};
