#pragma once
#include "engine/assets/asset.h"
#include "prelude.h"

// Spreads the players over the variants of each scenario, by the last two digits of their id.
class ABTestController : public engine::Asset {
public:
    struct Scenario {
        static void Describe(ClassInfo<Scenario>& c) { FIELDS(c, ID, varians); }
        std::string ID;
        std::vector<int> varians; // the highest bucket of each variant; -1 switches it off
    };
    static void Describe(ClassInfo<ABTestController>& c) {
        c.Base<Asset>();
        FIELDS(c, scenarios);
    }
    // 0 for a scenario that isn't there.
    int GetVariant(std::string_view scenarioID);
    // The player's bucket, 0 to 99. It stays once it was asked for.
    int UserId();

    std::vector<Scenario> scenarios;

private:
    int userId = -1;
};
