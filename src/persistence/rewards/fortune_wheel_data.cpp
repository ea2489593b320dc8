#include "persistence/rewards/fortune_wheel_data.h"

#include "core/settings/game_settings.h"
#include "core/settings/resource_manager.h"
#include "network/server/game_server.h"

void FortuneWheelData::SetSpinNumber(const std::string& id, int spin) {
    CreateIfMissing(spinsById);
    (*spinsById)[id] = spin;
}

int FortuneWheelData::GetSpinByType(const std::string& id) {
    CreateIfMissing(spinsById);
    return spinsById->insert({id, 1}).first->second;
}

int FortuneWheelData::GetNextTimeSpin() const {
    return lastCompletedTime + ResourceManager::GetGameSettings()->timeTillFreeSpin;
}

int FortuneWheelData::GetEndTime() const { return GetNextTimeSpin() - GameServer::Instance().GetServerTime().value; }

bool FortuneWheelData::FreeSpinEnabled() const { return GetEndTime() < 0; }

FortuneWheel::WheelType FortuneWheelData::GetWheelType() const {
    if (FreeSpinEnabled() && !fortuneWheelWasPaid) return FortuneWheel::WheelType::Free;
    return fortuneWheelWasPaid || fortuneWheelPaidSpinAvailable ? FortuneWheel::WheelType::Paid
                                                                : FortuneWheel::WheelType::NotAwailable;
}
