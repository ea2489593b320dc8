/*
 * Answers a memory warning by having the asset store release what is unused, and logs it only in
 * debug mode.
 */
#include "core/connection/memory_warning_handler.h"

#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/assets/asset_store.h"

void MemoryWarningHandler::ReceiveMemoryWarning(const std::string& msg) {
    if (ResourceManager::GetGeneralSettings()->DebugMode) Log::Info("ReceiveMemoryMarning !!!");
    engine::AssetStore::ReleaseUnused();
}
