/*
 * Starts the remote configs once the SDK and a save are there, fetches them when needed, and puts
 * the player into a newly sent test as soon as the answer arrives.
 */
#include "sdk/configs/quillon_config_manager.h"

#include "persistence/purchases/iap_history.h"
#include "persistence/storage_controller.h"
#include "sdk/configs/remote_configs.h"
#include "sdk/core/core_sdk.h"

using QuillonSDK::RemoteConfigs;

void QuillonConfigManager::UpdateConfigs(bool forced) {
    if (!CoreSDK::IsInitialized() || !HasSave()) return;
    if (!RemoteConfigs::IsInitialized()) {
        RemoteConfigs::Init();
        RemoteConfigs::Service()->FetchCompleted.Add(this, &QuillonConfigManager::RemoteConfigs_FetchCompleted);
    }
    if (forced || RemoteConfigs::IsFetchRequired()) RemoteConfigs::FetchConfigs(GetConfigFilters());
}

QuillonSDK::ConfigFilters QuillonConfigManager::GetConfigFilters() {
    QuillonSDK::ConfigFilters filters;
    // Without a save the player counts as no depositor, and Save() is not called.
    filters.PutBool("depositor", HasSave() && Save()->IAPHistory()->IsDepositor());
    return filters;
}

void QuillonConfigManager::RemoteConfigs_FetchCompleted(QuillonSDK::ConfigResponse response) {
    // An answer with the test the player is already in brings no newAbConfig.
    if (response.success && response.newAbConfig) RemoteConfigs::ApplyAb();
}
