#include "persistence/local_storage.h"

#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/files/preferences.h"

namespace {

const char* FakeDeviceIdKey() {
    switch (ResourceManager::GetGeneralSettings()->environment) {
    case GeneralSettings::Environment::Staging:
        return "s_fake_device_id";
    case GeneralSettings::Environment::Production:
        return "p_fake_device_id";
    default:
        return "fake_device_id";
    }
}

} // namespace

std::string LocalStorage::GetFakeDeviceId() { return engine::Preferences::GetText(FakeDeviceIdKey()); }

void LocalStorage::SaveFakeDeviceId(const std::string& fakeDeviceId) {
    engine::Preferences::SetText(FakeDeviceIdKey(), fakeDeviceId);
    engine::Preferences::Save();
}
