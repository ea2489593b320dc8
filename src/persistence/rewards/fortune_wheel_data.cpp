/*
 * Decides which spin the wheel offers, from the time of the last free one and two flags, and keeps
 * a spin number for each wheel.
 */
#include "persistence/rewards/fortune_wheel_data.h"

#include "core/settings/game_settings.h"
#include "core/settings/resource_manager.h"
#include "data/time/date_time_utils.h"
#include "economy/amounts.h"

void FortuneWheelData::SetSpinNumber(const std::string& id, int spin) {
    CreateIfMissing(spinsById);
    (*spinsById)[id] = spin;
}

int FortuneWheelData::GetSpinByType(const std::string& id) {
    CreateIfMissing(spinsById);
    // insert leaves a known number alone and stores 1 for a new wheel, so this getter can change
    // the save.
    return spinsById->insert({id, 1}).first->second;
}

int64_t FortuneWheelData::GetNextTimeSpin() const {
    return lastCompletedTime + ResourceManager::GetGameSettings()->timeTillFreeSpin;
}

int FortuneWheelData::GetEndTime() const { return Saturated(GetNextTimeSpin() - DateTimeUtils::GetServerTime()); }

// Strictly below 0: after a spin at 1000 with a wait of 3600, the free one comes at 4601, not at
// 4600.
bool FortuneWheelData::FreeSpinEnabled() const { return GetEndTime() < 0; }

FortuneWheel::WheelType FortuneWheelData::GetWheelType() const {
    // A bought spin goes first, even when the free one is due.
    if (FreeSpinEnabled() && !fortuneWheelWasPaid) return FortuneWheel::WheelType::Free;
    return fortuneWheelWasPaid || fortuneWheelPaidSpinAvailable ? FortuneWheel::WheelType::Paid
                                                                : FortuneWheel::WheelType::NotAwailable;
}
