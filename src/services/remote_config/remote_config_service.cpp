#include "services/remote_config/remote_config_service.h"

#include "engine/files/files.h"
#include "engine/formats/records.h"

void RemoteConfigService::Fetch(Action<bool> done) {
    fetched.clear();
    if (const auto json = engine::Files::Read(engine::Files::DataFolder() + "/remote_config.json")) {
        try {
            engine::FromJson(*json, fetched);
        } catch (const engine::FormatError& e) {
            Log::Error(std::string("remote_config.json: ") + e.what());
            fetched.clear();
            return done(false);
        }
    }
    done(true);
}

std::string RemoteConfigService::GetString(const std::string& key) const {
    if (const auto at = active.find(key); at != active.end()) return at->second;
    const auto at = defaults.find(key);
    return at == defaults.end() ? "" : at->second;
}
