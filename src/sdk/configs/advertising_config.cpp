/*
 * Decides whether an ad may be shown at a placement and in which order to try the mediators, from
 * remote rules and the stored history of views. IsAdvertisingAvailable takes the first rule that
 * fits the filters and passes it through the limits, the mediators' shares and the cooldown.
 * AddImpression feeds the counters those checks read, so a view that isn't reported there counts
 * towards none of them. Parsed rules are kept until ClearCache, and changed counters are written
 * to the file.
 */
#include "sdk/configs/advertising_config.h"

#include "engine/text/format.h"
#include "sdk/account/quillon_id_service.h"
#include "sdk/configs/remote_configs.h"
#include "sdk/core/quillon_debug.h"

namespace QuillonSDK {
namespace {

constexpr int SECONDS_IN_DAY = 86400;
constexpr const char* AdsPart = RemoteConfigsConstants::LOG_TYPE;

int64_t GetCurrentUnixTime() { return int64_t(Clock::CalendarNow()); }

template <class... T> void LogAds(const char* format, const T&... values) {
    QuillonDebug::LogDebug(AdsPart, [&] { return engine::Format(format, values...); });
}

std::string Joined(const std::vector<std::string>& names) {
    std::string all;
    // The comma goes in only once there is text before it, so "a" and "b" give "a,b".
    for (const std::string& name : names) all += (all.empty() ? "" : ",") + name;
    return all;
}

} // namespace

void AdvertisingConfig::Settings::Describe(ClassInfo<Settings>& c) {
    // These words are the keys in the remote rule, so they must match what is sent there, not the
    // names of the fields.
    c.Field("xday", &Settings::day);
    c.Field("cooldown", &Settings::cooldown);
    c.Field("imp_per_day", &Settings::impressionsPerDay);
    c.Field("imp_per_session", &Settings::impressionsPerSession);
}

void AdvertisingConfig::Mediation::Describe(ClassInfo<Mediation>& c) {
    c.Field("mediator", &Mediation::name);
    c.Field("ratio", &Mediation::ratio);
}

void AdvertisingConfig::Describe(ClassInfo<AdvertisingConfig>& c) {
    c.Field("filters", &AdvertisingConfig::filters);
    c.Field("adunit", &AdvertisingConfig::adUnit);
    c.Field("settings", &AdvertisingConfig::settings);
    c.Field("custom_field", &AdvertisingConfig::customField);
    c.Field("mediation", &AdvertisingConfig::mediations);
    c.Field("reward", &AdvertisingConfig::rewards);
}

// ---- The views

void ImpressionCounters::Describe(ClassInfo<ImpressionCounters>& c) {
    // The keys are the stored form, and changing one would lose touch with views already saved.
    // The session count is left out, so it begins at 0 with each start.
    c.Field("dt", &ImpressionCounters::dayImpressionTimes);
    c.Field("lt", &ImpressionCounters::lastImpressionTime);
    c.Field("mi", &ImpressionCounters::impressionsPerMediator);
}

void AdvertisingConfigService::AdvertisingLocalData::Describe(ClassInfo<AdvertisingLocalData>& c) {
    c.Field("impressionCounters", &AdvertisingLocalData::impressionCounters).Key("ic");
}

int ImpressionCounters::GetMediatorCounter(const std::string& mediator) const {
    const auto found = impressionsPerMediator.find(mediator);
    // A mediator without views gives 0, and asking adds no entry.
    return found == impressionsPerMediator.end() ? 0 : found->second;
}

bool ImpressionCounters::RemoveImpressionsOlderThan24h(int64_t now) {
    // The result tells the caller whether to save. With now = 200000 the border is 113600: a view
    // at 113599 is dropped, one at 113600 stays, and one at 200500 is moved to 200000. The last
    // view is moved back as well, or the cooldown would last until the clock had caught up.
    bool isChanged = lastImpressionTime > now;
    lastImpressionTime = std::min(lastImpressionTime, now);
    for (int64_t& time : dayImpressionTimes)
        if (time > now) {
            time = now;
            isChanged = true;
        }
    // The erasing must stand left of the "||": the other way round, a change found above would
    // skip it and leave old views in the list.
    return std::erase_if(dayImpressionTimes, [now](int64_t time) { return time < now - SECONDS_IN_DAY; }) || isChanged;
}

void ImpressionCounters::AddImpression(const std::string& mediator, int64_t now) {
    dayImpressionTimes.push_back(now);
    lastImpressionTime = now;
    ++impressionsPerSession;
    // These counts aren't cut to a day as the times are, so the mediators' shares are measured
    // over the views since the counters were last cleared.
    ++impressionsPerMediator[mediator];
}

AdvertisingConfigService::AdvertisingConfigService(bool isProduction, const RemoteConfigsService& remoteConfigsService)
    : remoteConfigsService(remoteConfigsService), file("ads", isProduction, &CipherSettings::impressionsPassPhrase) {
    if (file.Exists())
        file.Read(data, [](const std::string& problem) {
            QuillonDebug::LogError(AdsPart, [&] { return "Can't parse Advertising local data: " + problem; });
        });
    // The other methods use the map without a test, so it has to exist even when there was no file
    // or it held none.
    CreateIfMissing(data.impressionCounters);
}

void AdvertisingConfigService::AddImpression(const std::string& placement, const std::string& mediator) {
    LogAds("Add impression for placement {0} and mediator {1}", placement, mediator);
    (*data.impressionCounters)[placement].AddImpression(mediator, GetCurrentUnixTime());
    file.Write(data);
}

ImpressionCounters AdvertisingConfigService::GetImpressionCounters(const std::string& placement) const {
    const auto known = data.impressionCounters->find(placement);
    // An unknown placement gives counters without views and a last view at time 0, which puts an
    // ordinary cooldown long in the past.
    return known == data.impressionCounters->end() ? ImpressionCounters() : known->second;
}

void AdvertisingConfigService::ClearImpressionCounters() {
    // The session counts live in the same entries and start again too.
    data.impressionCounters->clear();
    file.Write(data);
}

// ---- The decision

const std::vector<AdvertisingConfig>* AdvertisingConfigService::FindRules(const std::string& placement) {
    if (const auto known = rules.find(placement); known != rules.end()) return &known->second;
    const engine::JsonValue* const json = remoteConfigsService.GetRuntimeConfig().GetConfigJsonToken(
        RemoteConfigsConstants::CONFIG_SCOPE_AD_MONETIZATION, placement);
    // A missing configuration isn't remembered, so the next call looks for it again.
    if (!json) return nullptr;
    std::vector<AdvertisingConfig> found;
    // A placement may have a list of rules or a single one. The first character tells which, and a
    // single rule is read into the only element of the list.
    const bool isFit = json->json.starts_with('[') ? engine::FromJson(json->json, found)
                                                   : engine::FromJson(json->json, found.emplace_back());
    // Thrown before the rules are stored, so a broken configuration is never cached.
    // IsAdvertisingAvailable catches it, logs it and answers that no ad is available.
    if (!isFit) throw engine::FormatError("a rule has another form");
    for (AdvertisingConfig& rule : found) rule.fieldConditions = FieldConditionUtils::ToConditions(rule.filters);
    // The pointer leads into the cache and must not be used after ClearCache.
    return &(rules[placement] = std::move(found));
}

AdvertisingAvailabilityResult AdvertisingConfigService::IsAdvertisingAvailable(const std::string& placement,
                                                                               ConfigFilters filters) {
    // The filters came by value, so the additions stay out of the caller's copy.
    remoteConfigsService.AddSpecialFilterParams(filters);
    QuillonDebug::LogDebug(AdsPart, [&] {
        return engine::Format("Get advertising for placement {0}. Config filters = {1}", placement, filters.ToJson());
    });
    try {
        if (const std::vector<AdvertisingConfig>* const found = FindRules(placement)) {
            // The first that is for this player decides, also when it says no.
            for (const AdvertisingConfig& rule : *found)
                if (FieldConditionUtils::CheckConditions(rule.fieldConditions, filters))
                    return GetAdvertisingAvailability(placement, rule);
            // There are rules but none is for this player, which isn't logged as a missing
            // configuration.
            return {};
        }
    } catch (const engine::FormatError& e) {
        QuillonDebug::LogError(AdsPart, [&] {
            return engine::Format("Error has been occured {0} for placement {1}", e.what(), placement);
        });
    }
    LogAds("Config for placement {0} has not been found", placement);
    return {};
}

AdvertisingAvailabilityResult AdvertisingConfigService::GetAdvertisingAvailability(const std::string& placement,
                                                                                   const AdvertisingConfig& rule) {
    const int64_t now = GetCurrentUnixTime();
    // Old views must go before the counters are copied below, since the daily limit simply counts
    // the entries in the list. The file is written only if something changed.
    if (auto known = data.impressionCounters->find(placement); known != data.impressionCounters->end())
        if (known.value().RemoveImpressionsOlderThan24h(now)) file.Write(data);
    const ImpressionCounters counters = GetImpressionCounters(placement);
    if (!CheckImpressionLimits(rule.settings, counters)) return {};
    AdvertisingAvailabilityResult result{
        .adUnit = rule.adUnit, .customField = rule.customField, .rewards = rule.rewards};
    result.mediatorPriority = GetMediatorPriority(rule.mediations, counters);
    // This happens when the rule lists no mediator with a ratio above 0.
    if (result.mediatorPriority.empty()) {
        LogAds("Available mediators has not been found for placement: {0}. Check mediation cooldown.", placement);
        return {};
    }
    // With the last view at 1000, a cooldown of 2 minutes and now = 1090, 30 seconds are left and
    // the status is Cooldown; from 1120 on the ad is available. The cooldown is widened before it
    // is multiplied, so a large one can't overflow an int.
    const int64_t left = counters.lastImpressionTime + int64_t(rule.settings.cooldown) * 60 - now;
    result.secondsLeft = int(std::clamp<int64_t>(left, 0, INT32_MAX));
    result.status = left < 1 ? AdvertisingAvailabilityStatus::Available : AdvertisingAvailabilityStatus::Cooldown;
    QuillonDebug::LogDebug(AdsPart, [&] {
        return engine::Format(left < 1 ? "Advertising for placement {1} is available. Priority: {0}. Custom field: {2}"
                                       : "Advertising for placement {1} will be available in {3} seconds. Priority: "
                                         "{0}. Custom field: {2}",
                              Joined(result.mediatorPriority), placement, rule.customField.json, left);
    });
    return result;
}

bool AdvertisingConfigService::CheckImpressionLimits(const AdvertisingConfig::Settings& settings,
                                                     const ImpressionCounters& counters) const {
    const Shared<Account>& account = remoteConfigsService.AccountService()->Account();
    // Only full days count: 172799 seconds are 1 day. Without an account it is day 0, so a rule
    // that asks for a day or more refuses.
    const int64_t days =
        account ? (GetCurrentUnixTime() - account->internalAccount.createTimestamp) / SECONDS_IN_DAY : 0;
    if (days < settings.day) {
        LogAds("Days from registration less than than {0}. Current value is {1}", settings.day, days);
        return false;
    }
    // A limit of 3 allows three views and refuses the fourth.
    if (counters.impressionsPerSession >= settings.impressionsPerSession) {
        LogAds("Per session limit is reached {0}.", settings.impressionsPerSession);
        return false;
    }
    if (int(counters.dayImpressionTimes.size()) >= settings.impressionsPerDay) {
        LogAds("Per day limit is reached {0}.", settings.impressionsPerDay);
        return false;
    }
    return true;
}

std::vector<std::string>
AdvertisingConfigService::GetMediatorPriority(const std::vector<AdvertisingConfig::Mediation>& mediations,
                                              const ImpressionCounters& counters) {
    // Both sums leave out mediators with a ratio below 1, so the views of one that was switched
    // off don't distort the shares of the others.
    float ratios = 0, views = 0;
    for (const AdvertisingConfig::Mediation& mediation : mediations) {
        if (mediation.ratio <= 0) continue;
        ratios += float(mediation.ratio);
        views += float(counters.GetMediatorCounter(mediation.name));
    }
    // Who is furthest below his share comes first.
    std::vector<std::pair<float, std::string>> deficits;
    for (const AdvertisingConfig::Mediation& mediation : mediations) {
        if (mediation.ratio <= 0) continue;
        // Before the first view all get the same share, which avoids a division by zero and puts
        // the largest ratio first. Otherwise, with ratios 3 and 1 and views 6 and 4, the first has
        // 0.6 - 0.75 = -0.15 and the second 0.4 - 0.25 = 0.15, so the first leads.
        const float share =
            views > 0 ? float(counters.GetMediatorCounter(mediation.name)) / views : 1 / float(mediations.size());
        deficits.emplace_back(share - float(mediation.ratio) / ratios, mediation.name);
    }
    // Only the deficit is compared, and the stable sort keeps equal mediators in the order of the
    // rule.
    std::ranges::stable_sort(deficits, {}, &std::pair<float, std::string>::first);
    std::vector<std::string> names;
    for (auto& [deficit, name] : deficits) names.push_back(std::move(name));
    return names;
}

} // namespace QuillonSDK
