/*
 * Multiplies the player's coins by ten when the fix is due, so that 250 become 2500.
 */
#include "persistence/repair/user_coins_multiplier.h"

#include "core/logs/debug_log.h"
#include "core/settings/game_settings.h"
#include "persistence/player/strings_block.h"
#include "persistence/progress/progress_data.h"
#include "persistence/repair/one_time_fix.h"
#include "persistence/storage_controller.h"

void UserCoinsMultiplier::Fix() {
    constexpr OneTimeFix fix{"IUCM", 101, 109};
    DebugLog("Try fix 100-110");
    const StorageController& storage = *Save();
    if (fix.IsDue(ResourceManager::GetGameSettings()->isUserCoinsMultiplyAvailable))
        storage.Progress()->SetCoins(storage.Progress()->Coins() * 10);
    // The mark is added on each call, whether or not the coins were multiplied.
    storage.SavesData()->sb->AddFix(fix.mark);
}
