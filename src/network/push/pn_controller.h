#pragma once
#include "prelude.h"

// Rewards that push notifications promised. So far there are none.
class PNController : public Watched {
public:
    enum class Result { Success, RewardNotFound, ConnectionError, TokenIsEmpty };
    Result TryReceiveReward(Any& rewards) { return Result::TokenIsEmpty; }
};
