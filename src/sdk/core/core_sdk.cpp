#include "sdk/core/core_sdk.h"

#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/files/preferences.h"

void BackofficeInitializer::Init(Action<bool> callback) {
    CoreSDK::isProduction = ResourceManager::GetGeneralSettings()->IsProductionBuild();
    CoreSDK::isLogging = engine::Preferences::GetInt("QuillonLogs") == 1;
    CoreSDK::Init(std::move(callback));
}
