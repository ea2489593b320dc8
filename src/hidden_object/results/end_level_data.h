#pragma once
#include "economy/products/product.h"
#include "hidden_object/data/level_data.h"
#include "hidden_object/entry/ho_complete_data.h"

// What the result window shows. All of it has been granted already.
struct EndLevelData {
    virtual ~EndLevelData() = default;
    Shared<HiddenObjectCompleteData> completeData;
    Shared<HiddenObjectFinishData> finishData;
    std::vector<Products::Product> mainReward;  // of the level, without its stars
    std::vector<Products::Product> chestReward; // of the streak; never multiplied
    bool streakCondition = false;               // the win counted for the streak

    // The HUD's counters stay as they were until the rewards fly to them.
    std::vector<Hold> counters;
    Hold starCounter;
};

struct EndLevelDataRoyalRush : EndLevelData {
    int rewardCrownAmount = 0;
};
