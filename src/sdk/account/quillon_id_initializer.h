#pragma once
#include "sdk/configs/quillon_config_manager.h"
#include "sdk/core/core_sdk.h"

// Loads the player's account with the maker, or creates one. So far nobody has one.
class QuillonIdInitializer {
public:
    // Calls back whether or not there is an account then.
    void InitQuillonId(Action<> callback) {
        BackofficeInitializer().Init(Action<bool>([callback](bool) {
            QuillonConfigManager::CreateInstance(true);
            callback();
        }));
    }
    static inline Event<std::string> OnQuillonIdSuccessInitialized; // with the account's id
};
