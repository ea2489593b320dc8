/*
 * Resets the coin mode's own counters beside the main progress, from which it takes the earned
 * keys and the attempt.
 */
#include "persistence/progress/coin_mode_data.h"

#include "persistence/progress/progress_data.h"

void CoinModeData::Reset(const ProgressData& progress) {
    // An attempt of 0 becomes 1, while a higher one is kept.
    attempt = std::max(attempt, 1);
    CreateIfMissing(hoEnterData);
    if (progress.HOEnterData())
        for (const Shared<::HOEnterData>& data : *progress.HOEnterData()) GetHOEnterData(data->id);
    lastPlayedHO = MakeShared<std::vector<int>>();
    lastPlayedHOModes = MakeShared<std::vector<int>>();
    hoSelectorSaveData = MakeShared<HOSelectorSystem::HOSelectorSaveData>();
    totalEarnedKeysCount = progress.GetTotalEarnedKeys();
    globalAttempt = progress.Attempt();
}
