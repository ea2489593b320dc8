#pragma once
#include "persistence/saved_list.h"
#include "sdk/configs/field_conditions.h"
#include "sdk/core/quillon_file.h"

namespace QuillonSDK {

class RemoteConfigsService;

// The rule for the ads of one place.
struct AdvertisingConfig {
    struct Settings {
        int day = 0;                                          // whole days since the account was made
        int cooldown = 0;                                     // minutes after the last view
        int impressionsPerDay = 0, impressionsPerSession = 0; // without them there are no ads
        static void Describe(ClassInfo<Settings>& c);
    };
    struct Mediation {
        std::string name; // the network
        int ratio = 0;    // its share of the views; below 1: none
        static void Describe(ClassInfo<Mediation>& c);
    };
    OrderedMap<std::string, engine::JsonValue> filters; // for which players; none: for all
    std::string adUnit;
    Settings settings;
    engine::JsonValue customField;
    std::vector<Mediation> mediations;
    OrderedMap<std::string, int> rewards; // of one view
    static void Describe(ClassInfo<AdvertisingConfig>& c);

    std::vector<FieldCondition> fieldConditions; // made of the filters
};

enum class AdvertisingAvailabilityStatus { NotAvailable, Available, Cooldown };

struct AdvertisingAvailabilityResult {
    AdvertisingAvailabilityStatus status = AdvertisingAvailabilityStatus::NotAvailable;
    int secondsLeft = 0; // of the cooldown
    std::string adUnit;
    engine::JsonValue customField;
    OrderedMap<std::string, int> rewards;
    std::vector<std::string> mediatorPriority; // the networks, the most wanted first
};

// The views at one place.
struct ImpressionCounters {
    std::vector<int64_t> dayImpressionTimes; // of the last 24 hours, in Unix seconds
    int64_t lastImpressionTime = 0;
    OrderedMap<std::string, int> impressionsPerMediator;
    int impressionsPerSession = 0; // since the game started; not stored
    static void Describe(ClassInfo<ImpressionCounters>& c);

    int GetMediatorCounter(const std::string& mediator) const;
    // Whether something changed. Views that lie in the future, since the clock was set back, count as now.
    bool RemoveImpressionsOlderThan24h(int64_t now);
    void AddImpression(const std::string& mediator, int64_t now);
};

// Decides whether an ad may be offered at a place, through which networks and for what, and counts what was seen there.
class AdvertisingConfigService {
public:
    AdvertisingConfigService(bool isProduction, const RemoteConfigsService& remoteConfigsService);
    AdvertisingAvailabilityResult IsAdvertisingAvailable(const std::string& placement, ConfigFilters filters);
    void AddImpression(const std::string& placement, const std::string& mediator);
    ImpressionCounters GetImpressionCounters(const std::string& placement) const; // a copy
    void ClearCache() { rules.clear(); }
    void ClearImpressionCounters();

private:
    struct AdvertisingLocalData {
        SavedMap<std::string, ImpressionCounters> impressionCounters;
        static void Describe(ClassInfo<AdvertisingLocalData>& c);
    };
    const std::vector<AdvertisingConfig>* FindRules(const std::string& placement);
    AdvertisingAvailabilityResult GetAdvertisingAvailability(const std::string& placement,
                                                             const AdvertisingConfig& rule);
    bool CheckImpressionLimits(const AdvertisingConfig::Settings& settings, const ImpressionCounters& counters) const;
    static std::vector<std::string> GetMediatorPriority(const std::vector<AdvertisingConfig::Mediation>& mediations,
                                                        const ImpressionCounters& counters);

    const RemoteConfigsService& remoteConfigsService;              // which owns this
    OrderedMap<std::string, std::vector<AdvertisingConfig>> rules; // read until the configurations change
    QuillonFile file;
    AdvertisingLocalData data;
};

} // namespace QuillonSDK
