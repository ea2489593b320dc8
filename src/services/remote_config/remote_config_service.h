#pragma once
#include "prelude.h"

// Values that the makers can change without a new build. This local stand-in reads them from "remote_config.json",
// texts by key, in the player's data folder.
class RemoteConfigService {
public:
    void SetDefaults(OrderedMap<std::string, std::string> values) { defaults = std::move(values); }
    // Tells whether values could be had; they count once they are activated.
    void Fetch(Action<bool> done);
    void ActivateFetched() { active = fetched; }
    std::string GetString(const std::string& key) const;
    bool GetBool(const std::string& key) const { return GetString(key) == "true"; }

private:
    OrderedMap<std::string, std::string> defaults, fetched, active;
};
