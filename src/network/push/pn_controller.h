#pragma once
#include "core/game/game_unit.h"

// Rewards that push notifications promised. So far there are none.
class PNController : public BaseGameUnit {
public:
    enum class Result { Success, RewardNotFound, ConnectionError, TokenIsEmpty };
    Result TryReceiveReward(Any& rewards) { return Result::TokenIsEmpty; }
    void ReadRewardTokens() {}
};
