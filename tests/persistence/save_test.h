/*
 * Joins game fixture and save settings in a folder per process.
 */
#pragma once
#include "../core/game_test.h"
#include "save_settings.h"

struct SaveTest : GameTest, SaveSettings {
    SaveTest() : SaveSettings(std::filesystem::temp_directory_path() / ("save_test_" + std::to_string(getpid()))) {}
};
