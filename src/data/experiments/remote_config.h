#pragma once
#include "core/singletons/mono_singleton.h"
#include "services/remote_config/remote_config_service.h"

// Values by key that may change without a new build; the built-in ones until others have come.
class RemoteConfig : public MonoSingleton<RemoteConfig> {
public:
    void Init() override;
    std::string GetString(const std::string& key) const { return service.GetString(key); }
    bool GetBool(const std::string& key) const { return service.GetBool(key); }

private:
    void OnFetched(bool succeeded);
    RemoteConfigService service;
};
