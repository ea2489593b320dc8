#pragma once
#include "engine/files/files.h"
#include "engine/files/preferences.h"

// Where the game's older data files lie.
namespace ConstPath {
inline constexpr std::string_view GAME_DATA_PATH = "GameData/";
inline constexpr std::string_view HOENTER_PREVIEW = "GameConfiguration/HOEnterPreview/";
inline constexpr std::string_view SPEED_EVENTS_LEAGUE_PACKS = "GameConfiguration/SpeedEvent";

// The player's files.
inline const std::string& JSON() { return engine::Files::DataFolder(); }
inline int GetCDNVersion() { return engine::Preferences::GetInt("cdnVersion", 2); }
} // namespace ConstPath
