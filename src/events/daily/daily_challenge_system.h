#pragma once
#include "prelude.h"

struct Quest;

// A small task for each day. So far there are none.
class DailyChallengeSystem : public Watched {
public:
    void UpdateChallangesInfo() {}
    void UpdateTimedChallenges() {}
    void TryPlayStartChallengeAction() {}
    void OnQuestCompleted(const Shared<Quest>& quest) {}
};
