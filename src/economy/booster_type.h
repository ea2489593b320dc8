/*
 * Gives each booster a fixed number and a name to convert it by. The numbers have gaps and None is
 * -1, so don't index arrays with them; extend both lists together.
 */
#pragma once
#include "prelude.h"

enum class BoosterType {
    None = -1,
    Magnet = 18,
    Radar = 20,
    FlashLight = 21,
    Clock = 22,
    Stamp = 23,
    FreeFlashLight = 24,
    MaxCombo = 25,
};

inline void Describe(EnumNames<BoosterType>& names) {
    names.Add("None", BoosterType::None)
        .Add("Magnet", BoosterType::Magnet)
        .Add("Radar", BoosterType::Radar)
        .Add("FlashLight", BoosterType::FlashLight)
        .Add("Clock", BoosterType::Clock)
        .Add("Stamp", BoosterType::Stamp)
        .Add("FreeFlashLight", BoosterType::FreeFlashLight)
        .Add("MaxCombo", BoosterType::MaxCombo);
}
