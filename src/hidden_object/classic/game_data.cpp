#include "hidden_object/classic/game_data.h"

#include "data/local/game_values.h"

void UserProfileData::TakeStock() {
    using enum HOBoosterType;
    for (const HOBoosterType type : {time, destroy, radar, fullSpeedBonusBar, lantern})
        AddBooster(type, GameValues::GetHOBooster(type) - GetBoosterCount(type));
}
