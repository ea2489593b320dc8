#pragma once
#include "events/boards/throws/roll_system.h"
#include "events/special_events/special_event_item.h"

// The part of an event that has its board.
class BoardEventPart : public EventPart {
public:
    static void Describe(ClassInfo<BoardEventPart>& c) { c.Base<EventPart>(); }
    const Shared<RollSystem::IRollController>& RollController() const { return rollController; }
    virtual void SetMoveLogic() = 0; // its usual one
    // What it brings is granted at once.
    virtual void Roll(int throws = 1) = 0;
    // For testers: a throw of just so much that costs nothing.
    void CheatRoll(int moves) {
        rollController->SetMoveLogic(MakeShared<RollSystem::CheatMoveLogic>(moves));
        Roll();
        SetMoveLogic();
    }

protected:
    Shared<RollSystem::IRollController> rollController;
};
