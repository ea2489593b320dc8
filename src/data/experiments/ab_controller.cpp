/*
 * Compares the assignment that the server has told with the one in the save each time the group is
 * asked for. On a difference it updates the save and the member first, then tells the analytics
 * handlers which test ended and which began.
 */
#include "data/experiments/ab_controller.h"

#include "analytics/analytics_controller.h"
#include "network/server/game_server.h"
#include "persistence/storage_controller.h"

namespace {

void Report(void (IABTestAnalyticsHandler::*what)(const ABChangeDTO&), const ABGroup& group) {
    const ABChangeDTO data{AnalyticsUtils::BundleVersion(), AnalyticsUtils::GameDay(), group.TestId, group.Group};
    AnalyticsController::Call<IABTestAnalyticsHandler>([&](auto& handler) { (handler.*what)(data); });
}

} // namespace

AbController::AbController() : ABGroup(Save()->SavesData()->abGroup) { GetAbGroup(); }

const std::string& AbController::GetAbGroup() {
    const std::string told = GameServer::Instance().GetABStr();
    std::string& saved = Save()->SavesData()->abGroup;
    if (told.empty() || told == saved) return ABGroup.AB;

    // Must be read before the next line: saved refers into the save itself, and the finish report
    // still needs the old group.
    const ::ABGroup old(saved);
    saved = told;
    ABGroup = ::ABGroup(told);
    if (!old.IsEmpty()) Report(&IABTestAnalyticsHandler::ABFinish, old);
    // Leaving a test for an empty group reports the finish alone; entering one from an empty group
    // reports the start alone.
    if (old.IsEmpty() || !ABGroup.IsEmpty()) Report(&IABTestAnalyticsHandler::ABStart, ABGroup);
    return ABGroup.AB;
}
