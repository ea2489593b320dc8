#pragma once
#include "core/singletons/mono_singleton.h"

namespace QuillonSDK {
class ConfigFilters;
struct ConfigResponse;
} // namespace QuillonSDK

// Fetches what the maker has set from afar: for the ads, and the player's part in its tests.
class QuillonConfigManager : public MonoSingleton<QuillonConfigManager> {
public:
    // When something may have changed, or by force. Without an account or a save it waits for the next call.
    void UpdateConfigs(bool forced = false);
    void ForceUpdateConfigs() { UpdateConfigs(true); }
    static QuillonSDK::ConfigFilters GetConfigFilters(); // what the game says of the player

private:
    void RemoteConfigs_FetchCompleted(QuillonSDK::ConfigResponse response);
};
