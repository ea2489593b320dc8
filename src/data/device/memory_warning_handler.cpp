/*
 * Subscribes to the engine's low-memory event on creation and answers it by releasing unused
 * assets.
 */
#include "data/device/memory_warning_handler.h"

#include "core/logs/debug_log.h"
#include "engine/assets/asset_store.h"
#include "engine/input/input.h"

void MemoryWarningHandler::OnCreated() {
    // This override replaces the base's version, so that has to be called explicitly.
    SimpleMonoSingleton::OnCreated();
    engine::Input::lowMemory.Add(this, &MemoryWarningHandler::ReceiveMemoryWarning);
}

void MemoryWarningHandler::ReceiveMemoryWarning() {
    DebugLog("ReceiveMemoryMarning !!!");
    engine::AssetStore::ReleaseAllUnused();
}
