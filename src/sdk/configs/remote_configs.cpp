/*
 * Fetches values and the player's test group from a server, keeps them in a file for the next
 * start, and offers them through a static facade over one service. Init reads the file and must
 * come before the rest. Fetch sends what is known of the player, and OnFetchRemoteConfigs merges
 * the answer into runtimeConfig; a new test waits in newAbConfig until ApplyAb. Changes to the
 * test or the values end in OnConfigsChanged, which saves them, empties the advertising cache and
 * tells analytics the group.
 */
#include "sdk/configs/remote_configs.h"

#include "engine/files/preferences.h"
#include "sdk/account/quillon_id.h"
#include "sdk/account/quillon_id_service.h"
#include "sdk/configs/advertising_config.h"
#include "sdk/core/core_sdk.h"
#include "sdk/core/quillon_debug.h"
#include "sdk/core/quillon_file.h"
#include "sdk/core/quillon_settings.h"

namespace QuillonSDK {

static constexpr const char* ConfigsPart = RemoteConfigsConstants::LOG_TYPE;

namespace {

// What is kept for the next start.
struct ConfigsLocalData {
    std::optional<int64_t> userId;
    std::string appVersion;
    Shared<AbData> ab;
    SavedList<ConfigData> configs;
    int64_t configsSync = 0;
    // The keys are the names inside saved files, so changing one loses what players have stored
    // under it.
    static void Describe(ClassInfo<ConfigsLocalData>& c) {
        c.Field("userId", &ConfigsLocalData::userId).Key("uid");
        c.Field("appVersion", &ConfigsLocalData::appVersion).Key("av");
        c.Field("ab", &ConfigsLocalData::ab).Key("ab");
        c.Field("configs", &ConfigsLocalData::configs).Key("configs");
        c.Field("configsSync", &ConfigsLocalData::configsSync).Key("c");
    }
};

// The file of older versions, of which only the test is taken over.
struct ConfigsLocalDataV1 {
    Shared<AbData> ab;
    static void Describe(ClassInfo<ConfigsLocalDataV1>& c) { FIELDS(c, ab); }
};

} // namespace

std::string RemoteConfigsConstants::GetUserAgentString() {
    return ServerUtils::GetDefaultUserAgentString() + " RemoteConfigs/" + REMOTE_CONFIGS_VERSION;
}

void FetchConfigsResponseData::Describe(ClassInfo<FetchConfigsResponseData>& c) {
    c.Field("f", &FetchConfigsResponseData::flags);
    c.Field("ab", &FetchConfigsResponseData::ab);
    // The mark is kept and sent back as "c" with the next Fetch.
    c.Field("c", &FetchConfigsResponseData::configsSync);
    c.Field("configs", &FetchConfigsResponseData::newConfigs);
}

static Shared<AbConfig> CreateAbConfig(const Shared<AbData>& data) {
    return data ? MakeShared<AbConfig>(*data) : nullptr;
}

RemoteConfigsService::RemoteConfigsService(Shared<QuillonIdService> quillonIdService)
    : quillonIdService(std::move(quillonIdService)) {}
RemoteConfigsService::~RemoteConfigsService() = default;

void RemoteConfigsService::Init() {
    if (isInitialized) return QuillonDebug::LogError(ConfigsPart, "Remote Configs has been already initialized");
    const bool isProduction = quillonIdService->IsProduction();
    file = MakeShared<QuillonFile>("config-v2", isProduction, &CipherSettings::configsPassPhrase);
    applicationVersion = CoreSDK::ApplicationVersion();
    // Needs the file opened above, and the group for analytics is known only after it.
    ReadLocalData();
    UpdateAnalyticsAbGroup();
    isFetchRequired = isInitialized = true;
    // Must exist before UpdateQuillonId below: if the account is not the one in the file, that
    // call resets the test and so reaches the advertising service.
    advertising = MakeShared<AdvertisingConfigService>(isProduction, *this);
    quillonIdService->AccountChanged.Add(this, &RemoteConfigsService::UpdateQuillonId);
    // The event tells only of later changes, so the account that is already there is taken up by
    // hand.
    UpdateQuillonId();
}

void RemoteConfigsService::UpdateQuillonId() {
    const Shared<Account>& account = quillonIdService->Account();
    if (!account || runtimeConfig.userId == account->InternalUserId()) return;
    // Going from no user to user 7 is not a switch: the test that was read from the file stays,
    // and only the id is saved. Going from 7 to 9 is one, and the test and the impression counters
    // of 7 are dropped.
    const bool isSwitched = runtimeConfig.userId.has_value();
    runtimeConfig.userId = account->InternalUserId();
    isFetchRequired = true;
    if (isSwitched)
        ResetAb();
    else
        WriteLocalData();
}

void RemoteConfigsService::UpdateAnalyticsAbGroup() const {
    const Shared<AbConfig>& ab = runtimeConfig.ab;
    CoreSDK::SetAbInfo(ab ? ab->GetId() : 0, ab ? ab->GetGroupId() : 0);
}

// ---- Fetching

void RemoteConfigsService::AddSpecialFilterParams(ConfigFilters& filters) const {
    const Shared<Account>& account = quillonIdService->Account();
    const std::string source = account ? account->internalAccount.mediaSource : "",
                      campaign = account ? account->internalAccount.mediaCampaign : "";
    // Empty values are not set at all, so a demand on them fails as for a missing parameter.
    if (!campaign.empty()) filters.Set("$mc", campaign);
    if (!source.empty()) filters.Set("$ms", source);
    // No source gives "organic", whatever the campaign. With a source, a campaign that begins with
    // "impx" gives "broad", and any other, even an empty one, gives "expensive".
    filters.Set("$mt", std::string(source.empty() ? "organic" : campaign.starts_with("impx") ? "broad" : "expensive"));
}

void RemoteConfigsService::Fetch(ConfigFilters filters) {
    AddSpecialFilterParams(filters);
    filters.Set("c", runtimeConfig.configsSync);
    filters.Set("v", applicationVersion);
    filters.Set("p", int(CoreSDK::GetOsPlatform()));
    // The stored version changes only when a fetch succeeds, so the flag is sent again after a
    // failed one. On a first start the stored version is empty and the flag is sent too.
    const bool isUpdated = applicationVersion != runtimeConfig.appVersion;
    filters.Set("f", int(isUpdated ? ConfigRequestFlags::VersionUpdated : ConfigRequestFlags::None));
    // The group comes from the service alone; one set by the caller is dropped even when the
    // player is in no test.
    filters.Remove("ab");
    if (runtimeConfig.ab) filters.Set("ab", runtimeConfig.ab->GetGroupId());

    const Shared<Account>& account = quillonIdService->Account();
    const ServerRequestFactory factory{{{"User-Agent", RemoteConfigsConstants::GetUserAgentString()},
                                        {"Authorization", "Token " + (account ? account->Token() : "")}},
                                       ConfigsPart};
    // The user's id is copied when the request is made, with 0 for none, so that the answer can be
    // matched with the user of that moment.
    factory
        .CreatePostRequest<FetchConfigsResponseData>(QuillonSettings::AddressOf(&QuillonSettings::configServer),
                                                     engine::JsonValue{filters.ToJson()})
        ->Send()
        ->Done({this, [this, user = runtimeConfig.userId.value_or(0)](
                          const ServerResponse<FetchConfigsResponseData>& response) {
                    OnFetchRemoteConfigs(response, response.data, user);
                }});
}

void RemoteConfigsService::OnFetchRemoteConfigs(const ServerOutcome& outcome, const FetchConfigsResponseData& reply,
                                                int64_t userId) {
    // What comes after a change of accounts is somebody else's.
    if (outcome.isError || userId != runtimeConfig.userId.value_or(0)) return FetchCompleted.Raise({});
    // From here on the next request no longer reports an update.
    runtimeConfig.appVersion = applicationVersion;
    runtimeConfig.configsSync = reply.configsSync;
    runtimeConfig.MergeConfigs(reply.newConfigs);
    newAbConfig = CreateAbConfig(reply.ab);
    isFetchRequired = false;
    // The hash tells whether it is the same test. If the player is in A and A comes again, A stays
    // and nothing waits. If B comes, A ends at once and B waits for ApplyAb. If none comes, A ends
    // and nothing waits.
    if (runtimeConfig.ab && newAbConfig && runtimeConfig.ab->hash == newAbConfig->hash)
        newAbConfig = nullptr;
    else
        runtimeConfig.ab = nullptr;
    OnConfigsChanged(false);
    // Raised last, when the new state is already saved, because a listener may call ApplyAb right
    // away, as QuillonConfigManager does.
    FetchCompleted.Raise({true, newAbConfig, reply.flags});
}

void RemoteConfigsService::OnConfigsChanged(bool forgetImpressions) {
    WriteLocalData();
    if (forgetImpressions) advertising->ClearImpressionCounters();
    // Results worked out under the old values must not outlive them. The impression counters go
    // only with a reset, so a fetch or a new test does not give the player their views back.
    advertising->ClearCache();
    UpdateAnalyticsAbGroup();
}

void RemoteConfigsService::ApplyAb() {
    if (!newAbConfig) return;
    // The exchange empties newAbConfig, so a second call returns at the top.
    runtimeConfig.ab = std::exchange(newAbConfig, {});
    OnConfigsChanged(false);
    QuillonDebug::LogDebug(ConfigsPart, [this] { return "Apply new A/B\nab = " + runtimeConfig.ab->hash; });
}

void RemoteConfigsService::ResetAb() {
    runtimeConfig.ab = nullptr;
    isFetchRequired = true;
    OnConfigsChanged(true);
    QuillonDebug::LogDebug(ConfigsPart, "Reset A/B");
}

void RemoteConfigsService::ResetAll() {
    // Only the user stays and the rest returns to its defaults. Without the id, the same account
    // would look like a new one at the next UpdateQuillonId.
    runtimeConfig = {.userId = runtimeConfig.userId};
    isFetchRequired = true;
    OnConfigsChanged(true);
    QuillonDebug::LogDebug(ConfigsPart, "Reset All");
}

// ---- The file

void RemoteConfigsService::ReadLocalData() {
    ConfigsLocalData data;
    if (file->Exists()) {
        file->Read(data, [](const std::string& problem) {
            QuillonDebug::LogError(ConfigsPart, [&] { return "Cann't parse RemoteConfigs local data v2. " + problem; });
        });
    } else {
        // Reached only while there is no new file. The test is taken from the older file or, if
        // there is none either, from the preferences.
        QuillonFile older("config", quillonIdService->IsProduction(), &CipherSettings::configsPassPhrase);
        const bool hasOlder = older.Exists();
        if (hasOlder) {
            ConfigsLocalDataV1 last;
            older.Read(last, [](const std::string& problem) {
                QuillonDebug::LogError(ConfigsPart,
                                       [&] { return "Cann't parse RemoteConfigs local data v1. " + problem; });
            });
            data.ab = last.ab;
        } else {
            data.ab = TakePreference<AbData>("remote_configs_ab");
            engine::Preferences::Delete("remote_configs_sync");
            engine::Preferences::Delete("remote_configs");
        }
        // WriteLocalData saves what runtimeConfig holds, so the test has to be put there first.
        runtimeConfig.ab = CreateAbConfig(data.ab);
        WriteLocalData();
        // The old source goes only after the new file is written, so a stop in between does not
        // cost the player the test.
        if (hasOlder)
            older.Delete();
        else
            engine::Preferences::Save();
    }
    // After a move from older storage only the test is filled in, and the missing user makes the
    // next account a first one, not a switch.
    runtimeConfig = {data.userId, data.appVersion, CreateAbConfig(data.ab), data.configs, data.configsSync};
}

void RemoteConfigsService::WriteLocalData() {
    const Shared<AbConfig>& ab = runtimeConfig.ab;
    file->Write(ConfigsLocalData{runtimeConfig.userId, runtimeConfig.appVersion,
                                 ab ? MakeShared<AbData>(ab->data) : nullptr, runtimeConfig.configs,
                                 runtimeConfig.configsSync});
}

// ---- The facade

static Shared<RemoteConfigsService> remoteConfigsService;

const Shared<RemoteConfigsService>& RemoteConfigs::Service() {
    // Made at the first use, and again after OverrideService was given none.
    if (!remoteConfigsService) remoteConfigsService = MakeShared<RemoteConfigsService>(QuillonId::Service());
    return remoteConfigsService;
}

void RemoteConfigs::OverrideService(Shared<RemoteConfigsService> configsService) {
    remoteConfigsService = std::move(configsService);
}

// Guards the calls that would reach the file or the advertising service before Init has made them;
// such a call is logged and does nothing.
static bool IsConfigsReady() {
    if (RemoteConfigs::IsInitialized()) return true;
    QuillonDebug::LogError(ConfigsPart, "Remote Configs init required");
    return false;
}

void RemoteConfigs::Init() {
    if (!Service()->AccountService()->IsInitialized())
        return QuillonDebug::LogError(ConfigsPart, "CoreSDK init required");
    Service()->Init();
}

void RemoteConfigs::FetchConfigs(ConfigFilters filters) {
    if (IsConfigsReady()) Service()->Fetch(std::move(filters));
}
void RemoteConfigs::ApplyAb() {
    if (IsConfigsReady()) Service()->ApplyAb();
}
void RemoteConfigs::ResetAb() {
    if (IsConfigsReady()) Service()->ResetAb();
}
void RemoteConfigs::ResetAll() {
    if (IsConfigsReady()) Service()->ResetAll();
}

AdvertisingAvailabilityResult RemoteConfigs::IsAdvertisingAvailable(const std::string& placement,
                                                                    ConfigFilters filters) {
    // Goes straight through a pointer that is null until Init, without the check that the calls
    // above make.
    return Service()->Advertising()->IsAdvertisingAvailable(placement, std::move(filters));
}

void RemoteConfigs::AddImpression(const std::string& placement, const std::string& mediator) {
    Service()->Advertising()->AddImpression(placement, mediator);
}

} // namespace QuillonSDK
