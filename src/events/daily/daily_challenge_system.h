#pragma once
#include "prelude.h"

// A small task for each day. So far there are none.
class DailyChallengeSystem : public Watched {
public:
    void UpdateChallangesInfo() {}
};
