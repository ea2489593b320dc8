#pragma once
#include "sdk/configs/config_filters.h"
#include "sdk/configs/runtime_config.h"

namespace QuillonSDK {

class AdvertisingConfigService;
class QuillonFile;
class QuillonIdService;
struct AdvertisingAvailabilityResult;
struct ServerOutcome;

namespace RemoteConfigsConstants {
inline constexpr const char *REMOTE_CONFIGS_VERSION = "1.1.1", *LOG_TYPE = "CONFIGS", *CONFIG_SCOPE_DEFAULT = "config",
                            *CONFIG_SCOPE_AD_MONETIZATION = "admonetization";
std::string GetUserAgentString();
} // namespace RemoteConfigsConstants

enum class ConfigRequestFlags { None = 0, VersionUpdated = 1 };

// What the server did with a request; for whoever wants to know.
enum class ConfigResponseFlags { None = 0, Keep = 1, Filtered = 2, Missed = 4 };
inline bool IsFiltered(ConfigResponseFlags flags) { return int(flags) & int(ConfigResponseFlags::Filtered); }
inline bool IsMissed(ConfigResponseFlags flags) { return int(flags) & int(ConfigResponseFlags::Missed); }

struct FetchConfigsResponseData {
    ConfigResponseFlags flags = ConfigResponseFlags::None;
    Shared<AbData> ab;
    int64_t configsSync = 0;
    SavedList<ConfigData> newConfigs;
    static void Describe(ClassInfo<FetchConfigsResponseData>& c);
};

struct ConfigResponse {
    bool success = false;
    Shared<AbConfig> newAbConfig; // it waits until ApplyAb
    ConfigResponseFlags flags = ConfigResponseFlags::None;
};

// Values that the maker sets from afar, and the player's part in its tests. They are kept for the next start.
class RemoteConfigsService : public Watched {
public:
    explicit RemoteConfigsService(Shared<QuillonIdService> quillonIdService);
    ~RemoteConfigsService() override;

    void Init(); // once there is an account
    bool IsInitialized() const { return isInitialized; }
    void Fetch(ConfigFilters filters);
    bool IsFetchRequired() const { return isFetchRequired; }
    Event<ConfigResponse> FetchCompleted;

    void ApplyAb(); // from now on the player is in the test that was sent last
    void ResetAb();
    void ResetAll();

    const RuntimeConfig& GetRuntimeConfig() const { return runtimeConfig; }
    const Shared<QuillonIdService>& AccountService() const { return quillonIdService; }
    const Shared<AdvertisingConfigService>& Advertising() const { return advertising; }
    void AddSpecialFilterParams(ConfigFilters& filters) const; // where the player came from

private:
    void UpdateQuillonId();
    void UpdateAnalyticsAbGroup() const;
    void OnFetchRemoteConfigs(const ServerOutcome& outcome, const FetchConfigsResponseData& reply, int64_t userId);
    void ReadLocalData();
    void WriteLocalData();
    void OnConfigsChanged(bool forgetImpressions);

    const Shared<QuillonIdService> quillonIdService;
    RuntimeConfig runtimeConfig;
    Shared<AbConfig> newAbConfig;
    Shared<QuillonFile> file;
    Shared<AdvertisingConfigService> advertising;
    std::string applicationVersion;
    bool isFetchRequired = false, isInitialized = false;
};

// The one service. Without more being said, values are of the scope "config".
struct RemoteConfigs {
    static const Shared<RemoteConfigsService>& Service();
    static void OverrideService(Shared<RemoteConfigsService> configsService); // for tests; none: a new one

    static void Init();
    static bool IsInitialized() { return Service()->IsInitialized(); }
    static void FetchConfigs(ConfigFilters filters);
    static bool IsFetchRequired() { return Service()->IsFetchRequired(); }
    static void ApplyAb();
    static void ResetAb();
    static void ResetAll();
    static const Shared<AbConfig>& GetAbConfig() { return Service()->GetRuntimeConfig().ab; }

    template <class T> static T ParseConfig(const std::string& key, T defaultValue) {
        return ParseConfig(RemoteConfigsConstants::CONFIG_SCOPE_DEFAULT, key, std::move(defaultValue));
    }
    template <class T> static T ParseConfig(const std::string& scope, const std::string& key, T defaultValue) {
        return Service()->GetRuntimeConfig().ParseConfig(scope, key, std::move(defaultValue));
    }
    template <class T> static bool TryParseConfig(const std::string& scope, const std::string& key, T& result) {
        return Service()->GetRuntimeConfig().TryParseConfig(scope, key, result);
    }

    // For those who have seen that it is initialised.
    static AdvertisingAvailabilityResult IsAdvertisingAvailable(const std::string& placement, ConfigFilters filters);
    static void AddImpression(const std::string& placement, const std::string& mediator);
};

} // namespace QuillonSDK
