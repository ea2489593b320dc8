#pragma once
#include "prelude.h"

// The tutorials of the game. The save lists those that were shown by these numbers.
enum class FUEId : int {
    NONE = 0,
    OPEN_JOURNAL = 1,
    RENOVATION = 2,
    CUSTOMIZATION = 3,
    ENERGY_SHOP = 4,
    ENERGY_SHOP_ENTER_DIALOG = 5,
    ENTER_DIALOG_ARROW_HO = 6,
    ENTER_DIALOG_BOOSTER_COMBO = 7,
    ENTER_DIALOG_BOOSTER_STAMP = 8,
    STARS_INFO_OLD_USER = 9,
    STARS_FIRST_EARN = 10,
    JOURNAL_UNLOCK_STAR_QUEST = 11,
    DAILY_TASK_FIRST_COMPLETE = 12,
    DAILY_TASK_FIRST_ICON_CLICK = 13,
    DAILY_TASK_FUE = 14,
    CANDY_KINGDOM_START = 15,
    DICE_ALPACAS_START = 16,
    DICE_START = 17,
    DICE_COIN_ROLL_CANDY_KINGDOM = 18,
    DICE_COIN_ROLL_ALPACA = 19,
    DICE_COIN_ROLL = 20,
    ENTER_DIALOG_BOOSTER_CLOCK = 21,
    SWITCH_SCENE = 22,
};
void Describe(EnumNames<FUEId>& names);
