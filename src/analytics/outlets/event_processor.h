#pragma once
#include "analytics/outlets/custom_event_senders.h"

#include <map>

// Turns a record that names itself (records/named_records.h) into one event: each field that has a key is a parameter
// of that name, a list one for each of its items. The parameters come by their kinds, not by their places.
//     DtdAnalyticsEventProcessor().ProcessEvent(sender, ShopOpenDto{...});
class DtdAnalyticsEventProcessor {
public:
    // Records whose parameters go into the same event, ahead of its own.
    struct Additional {
        template <class T>
        Additional(const T& record) : record(&record), itsClass(&engine::ClassOf<T>()) {} // NOLINT: meant to convert
        const void* record;
        const engine::Class* itsClass;
    };
    template <class T>
    void ProcessEvent(IAnalyticsCustomEventsSender& sender, const T& data,
                      const std::vector<Additional>& additionalData = {}) {
        for (const Additional& other : additionalData) AddParams(sender, other);
        AddParams(sender, data);
        if constexpr (requires { T::EventName; })
            sender.Send(T::EventName);
        else
            sender.Send({});
    }

private:
    struct AnalyticsParamMeta {
        std::string paramName; // of a list: with a place for the item's number
        const engine::Type* type;
        ptrdiff_t offset;
    };
    using AnalyticsMeta = std::vector<AnalyticsParamMeta>; // by kinds
    const AnalyticsMeta& GetMeta(const Additional& data);
    void AddParams(IAnalyticsCustomEventsSender& sender, const Additional& data);
    std::map<const engine::Class*, AnalyticsMeta> metas;
};

namespace AnalyticsDto {
// To the maker's back office.
template <class T> void Report(const T& record) {
    static DtdAnalyticsEventProcessor processor;
    BoEventSender sender(false);
    processor.ProcessEvent(sender, record);
}
} // namespace AnalyticsDto
