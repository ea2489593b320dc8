/*
 * Brings a level's booster counts in line with the stored ones, type by type.
 */
#include "hidden_object/classic/game_data.h"

#include "data/older_game/game_values.h"

void UserProfileData::TakeStock() {
    using enum HOBoosterType;
    // The difference can be negative: 5 here and 3 stored adds -2. Each type raises
    // DataChangedEvent, even for a difference of 0.
    for (const HOBoosterType type : {time, destroy, radar, fullSpeedBonusBar, lantern})
        AddBooster(type, GameValues::GetHOBooster(type) - GetBoosterCount(type));
}
