/*
 * Walks a record's described fields and adds them to a sender as parameters. GetMeta works out the
 * list of parameters once for each class and keeps it; AddParams then reads the values of a given
 * record through the stored offsets. ProcessEvent calls AddParams for the additional records
 * first, then for the main one, and sends at the end.
 */
#include "analytics/outlets/event_processor.h"

#include "engine/text/format.h"

// The order of the kinds; -1 for those that no event can hold.
static int PlaceOf(const engine::Type& type) {
    switch (type.kind) {
    case engine::Kind::Bool:
        return 0;
    case engine::Kind::Int:
        return 1;
    case engine::Kind::Float:
        return 2;
    case engine::Kind::Text:
        return 3;
    case engine::Kind::List:
        // Only lists of whole numbers or texts have a place; a list of anything else is left out.
        return type.item->kind == engine::Kind::Int ? 4 : type.item->kind == engine::Kind::Text ? 5 : -1;
    default:
        return -1;
    }
}

const DtdAnalyticsEventProcessor::AnalyticsMeta& DtdAnalyticsEventProcessor::GetMeta(const Additional& data) {
    // One lookup both finds and reserves the entry. Map nodes stay where they are, so the returned
    // reference outlives later insertions.
    const auto [known, isNew] = metas.try_emplace(data.itsClass);
    if (!isNew) return known->second;
    // A record's own fields come before those of its base.
    const std::function<void(const engine::Class&, ptrdiff_t)> add = [&](const engine::Class& part, ptrdiff_t at) {
        for (const engine::Field& field : part.Fields())
            if (!field.key.empty() && PlaceOf(*field.type) >= 0)
                known->second.push_back({field.key, field.type, at + field.offset});
        // Offsets add up along the way: a base at 16 with a field at 8 gives 24 from the record's
        // start.
        for (const engine::Class::BaseLink& link : part.Bases()) add(*link.base, at + link.offset);
    };
    add(*data.itsClass, 0);
    // Stable, so fields of the same kind keep the order in which they were gathered.
    std::ranges::stable_sort(known->second, {}, [](const auto& param) { return PlaceOf(*param.type); });
    return known->second;
}

void DtdAnalyticsEventProcessor::AddParams(IAnalyticsCustomEventsSender& sender, const Additional& data) {
    const auto put = [&sender](const std::string& name, const engine::Type& type, const void* value) {
        if (type.kind == engine::Kind::Text)
            sender.AddParam(name, *static_cast<const std::string*>(value));
        else if (type.kind == engine::Kind::Float)
            sender.AddParam(name, engine::ReadNumber(type, value));
        else
            sender.AddParam(name, int(engine::ReadWhole(type, value)));
    };
    for (const AnalyticsParamMeta& param : GetMeta(data)) {
        void* value = const_cast<char*>(static_cast<const char*>(data.record) + param.offset);
        if (param.type->kind != engine::Kind::List) {
            put(param.paramName, *param.type, value);
            continue;
        }
        // Names count from 1: a list of three items formats its name with 1, 2 and 3. An empty
        // list adds no parameter.
        for (size_t i = 0; i < param.type->count(value); ++i)
            put(engine::Format(param.paramName, int(i + 1)), *param.type->item, param.type->at(value, i));
    }
}
