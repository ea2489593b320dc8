#pragma once
#include "analytics/ab_group.h"
#include "data/experiments/ab_helper.h"

// Which A/B test the player is in. The save keeps the last assignment that the server told, so it also holds offline;
// each change of it is reported once.
class AbController : public Watched {
public:
    AbController();
    // Test and group, "12_B"; "0_0" without a test. Takes over what the server has told meanwhile.
    const std::string& GetAbGroup();

    AbHelper Helper;
    ::ABGroup ABGroup;
};
