/*
 * Turns the player's id into a bucket and looks for the first variant whose bound reaches it.
 */
#include "data/experiments/ab_test_controller.h"

#include "engine/text/number.h"
#include "network/server/game_server.h"

int ABTestController::UserId() {
    if (userId == -1) {
        int64_t id = 0;
        engine::ParseNumber(GameServer::Instance().GetActualId(), id);
        userId = int(id % 100);
    }
    return userId;
}

int ABTestController::GetVariant(std::string_view scenarioID) {
    for (const Scenario& scenario : scenarios) {
        if (scenario.ID != scenarioID) continue;
        // Relies on rising bounds: with 49 and 99, bucket 49 gets variant 0 and bucket 50 gets
        // variant 1. A bound of -1 is below each bucket and is passed over.
        for (size_t i = 0; i < scenario.varians.size(); ++i)
            if (scenario.varians[i] >= UserId()) return int(i);
        return 0;
    }
    return 0;
}
