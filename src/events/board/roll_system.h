#pragma once
#include "events/special_events/special_event_item.h"

// What decides where a roll leads. So far nobody rolls.
namespace RollSystem {

struct IMoveLogic {
    virtual ~IMoveLogic() = default;
};

struct MoveLogic : IMoveLogic {
    MoveLogic(float with, float without) : withRewardWeight(with), withoutRewardWeight(without) {}
    float withRewardWeight, withoutRewardWeight;
};
struct FUEMoveLogic : IMoveLogic {};       // onto a reward
struct FUEMoveLogicAlpaca : IMoveLogic {}; // onto the nearest toy

struct RollController {
    void SetMoveLogic(Shared<IMoveLogic> value) { moveLogic = std::move(value); }
    Shared<IMoveLogic> moveLogic;
};

} // namespace RollSystem

// The part of an event that rolls.
class BoardEventPart : public EventPart {
public:
    virtual void SetMoveLogic() = 0; // its usual one
    RollSystem::RollController RollController;
};

class DiceEventPart : public BoardEventPart {
public:
    void SetMoveLogic() override {
        RollController.SetMoveLogic(
            MakeShared<RollSystem::MoveLogic>(Config.withRewardWeight, Config.withoutRewardWeight));
    }
    struct {
        float withRewardWeight = 1, withoutRewardWeight = 1;
    } Config;
};

class VorudUruzadeEventPart : public BoardEventPart {
public:
    void SetMoveLogic() override { RollController.SetMoveLogic({}); }
};
