#include "data/device/app_utils.h"

#include "engine/device/device.h"
#include "persistence/local_storage.h"
#include "prelude.h"

std::string AppUtils::GetDeviceId() {
    const std::string substitute = LocalStorage::GetFakeDeviceId();
    return substitute.empty() ? engine::Device::UniqueId() : substitute;
}

void AppUtils::LogToOrbisServer(std::string_view text) { Log::Error(text); }
