/*
 * Copies a save's balances into a BalanceParams.
 */
#include "analytics/records/parameters.h"

#include "analytics/analytics_constants.h"
#include "persistence/progress/progress_data.h"
#include "persistence/resources/game_resources_block.h"
#include "persistence/saves_data.h"

void BalanceParams::FillParams(const SavesData& save) {
    ProgressData& progress = *save.progress;
    // A save without gr counts as zero friendies.
    const int friendies = save.gr ? save.gr->GetResourceAmount(CrossCurrency::Frendies) : 0;
    // Appends, so fill a fresh object: after a second call the getters still read the first four.
    CurrencyBalance.insert(CurrencyBalance.end(), {progress.Coins(), friendies, progress.Keys(), progress.Stars()});
    for (const BoosterType type : AnalyticsConstants::boosterAnalyticsIds)
        BoosterBalance.push_back(save.GetBoosterCount(type));
}
