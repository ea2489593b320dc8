#include "data/device/memory_warning_handler.h"

#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/assets/asset_store.h"
#include "engine/input/input.h"

void MemoryWarningHandler::OnCreated() {
    SimpleMonoSingleton::OnCreated();
    engine::Input::lowMemory.Add(this, &MemoryWarningHandler::ReceiveMemoryWarning);
}

void MemoryWarningHandler::ReceiveMemoryWarning() {
    if (ResourceManager::GetGeneralSettings()->DebugMode) Log::Info("ReceiveMemoryMarning !!!");
    engine::AssetStore::ReleaseUnused();
}
