/*
 * Holds the strings by which sounds and music are asked for. A sound's string is its key in the
 * AudioAssistant's data and, where GameSounds lists no clips for it, also the name of the clip to
 * load. Changing such a string therefore needs a clip of the new name. PlayMusic compares the two
 * music strings to choose a list of clips.
 */
#pragma once

// What the AudioAssistant is asked for.
namespace Match3Engine::Constants {

// ---- Sounds
inline constexpr const char* COINS_ADD_SOUND = "CoinsAdd";
// Three clips stand behind this name, and one is picked each time it is played.
inline constexpr const char* COIN_ADD_SOUND = "CoinAdd";
// The clip is looked up as "GetCoin"; the constant's own name plays no part.
inline constexpr const char* KEY_ADD_SOUND = "GetCoin";
inline constexpr const char* KEY_ADD_SOUND_2 = "GetCoin2";
inline constexpr const char* SWAP_SUCCESS_SOUND = "SwapSuccess";
inline constexpr const char* SWAP_FAILED_SOUND = "SwapFailed";
inline constexpr const char* TILE_FALL_SOUND = "Tilefall";
inline constexpr const char* TILE_TAP_SOUND = "TileTap";
inline constexpr const char* MATCH_FLY = "MatchFly";
// Only a key: the clip played for it is "level_won".
inline constexpr const char* YOU_WIN_SOUND = "YouWin";
inline constexpr const char* YOU_LOSE_SOUND = "YouLose";
inline constexpr const char* SHUFFLE_SOUND = "Shuffle";
inline constexpr const char* CANT_MOVE_SOUND = "CantMove";
inline constexpr const char* TILE_APPEAR_SOUND = "tile_fruit_fall";
inline constexpr const char* AMAZING_SOUND = "amazing_pop";
inline constexpr const char* STEPS_OVER_SOUND = "StepsOver";
inline constexpr const char* LEVEL_COMPLETE_SOUND = "LevelComplete";
inline constexpr const char* TILES_COLLECTED = "TilesCollected";
inline constexpr const char* RAINBOW_COLLECT_TILES_SOUND = "CollectTiles";
inline constexpr const char* RAINBOW_COLLECT_ENERGY_SOUND = "CollectEnergy";
inline constexpr const char* TRANSPORTER_MOVE_SOUND = "TransporteMove";
inline constexpr const char* BROOM_USE_SOUND = "BroomUse";
inline constexpr const char* HO_LOCKED_TAP = "HO_locked_tap";
inline constexpr const char* HO_UNLOCKED = "HO_unlocked_tap";
inline constexpr const char* HO_USE_BOOSTER_CLOCK = "HO_use_booster_clock";
inline constexpr const char* HO_USE_BOOSTER_FLASHLIGHT = "HO_use_booster_flashlight";
inline constexpr const char* HO_USE_BOOSTER_MAGNET = "HO_use_booster_magnet";
inline constexpr const char* HO_USE_BOOSTER_RADAR = "HO_use_booster_radar";
inline constexpr const char* HO_TASK_CROSSOUT = "HO_task_crossout";
inline constexpr const char* HO_WIN_COINS_COUNT = "HO_win_coins_count";
inline constexpr const char* HO_MISSCLICK = "HO_wrong_tap";
inline constexpr const char* HO_TIME_PENALTY = "HO_time_penalty";
inline constexpr const char* HO_CLOCK_RUNNING_OUT = "HO_clock_running_out";
// Its clip is "day_done", while NEW_DAY below loads a clip of its own name.
inline constexpr const char* DAY_FINISHED = "day_finished";
inline constexpr const char* NEW_DAY = "new_day";
// A pattern, not a key: the number must be filled in first, and LoadSouds registers 0 to 5.
inline constexpr const char* ITEM_FOUND_GENERIC = "ITEM_FOUND_{0}";

// ---- Music: of the rooms to search, and of the market stall
inline constexpr const char* MENU_MUSIC_SOUND = "Menu";
// A track that is neither of these two gives PlayMusic an empty list.
inline constexpr const char* FIELD_MUSIC_SOUND = "Field";

} // namespace Match3Engine::Constants
