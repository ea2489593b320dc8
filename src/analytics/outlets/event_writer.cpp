/*
 * Fills an event from records, guided by a short text of words. The first Put for a text and class
 * turns the words into a plan of names, types and offsets; later ones read the values straight
 * through it. Parameters from several Put calls gather in the shared `event` until Send passes
 * them on and clears it.
 */
#include "analytics/outlets/event_writer.h"

#include "analytics/analytics_utils.h"
#include "engine/text/format.h"
#include "engine/text/pieces.h"
#include "engine/text/unicode.h"
#include "sdk/core/core_sdk.h"

#include <map>

namespace {

// Where a parameter's value lies in its record; without a type it is the player's assignment.
struct EventParameter {
    std::string name;
    const engine::Type* type = nullptr;
    ptrdiff_t offset = 0;
};
using EventPlan = std::vector<EventParameter>;

engine::Class::Found FindFieldOf(const engine::Class& itsClass, void* record, std::string_view name) {
    engine::Class::Found found;
    itsClass.ForEachField(record, [&](const engine::Field& field, void* part) {
        // The walk does not stop at a match, so if several fields share the name, the last one
        // visited wins.
        if (engine::EqualsIgnoreCase(field.name, name)) found = {&field, part};
    });
    return found;
}

// The record serves only to measure offsets; its values are not read here, which is why the plan
// fits other records of the class.
EventPlan MakePlan(const engine::Class& itsClass, void* record, std::string_view parameters) {
    EventPlan plan;
    const std::string_view all = parameters;
    while (!parameters.empty()) {
        std::string_view word = engine::TakeUntil(parameters, ' ');
        const std::string_view name = engine::TakeUntil(word, '=');
        if (name == "+AB") {
            // No type marks this entry, and Put tells it apart by that.
            plan.push_back({std::string(name)});
            continue;
        }
        // What is left of the word after "=" is the field: "CrownHO=keysHO" gives the parameter
        // CrownHO from keysHO. Without "=" the name serves for both, save for TotalAttempt, whose
        // field is totalAttempts.
        const std::string_view fieldName = !word.empty() ? word : name == "TotalAttempt" ? "totalAttempts" : name;
        const auto [field, part] = FindFieldOf(itsClass, record, fieldName);
        if (!field) throw std::runtime_error(engine::Format("the record has no {0} for the event with {1}", name, all));
        plan.push_back(
            {std::string(name), field->type, static_cast<char*>(part) - static_cast<char*>(record) + field->offset});
    }
    return plan;
}

} // namespace

void EventWriter::Put(const void* record, const engine::Class& itsClass, const char* parameters) {
    // The same text may serve several records.
    static std::map<std::pair<const char*, const engine::Class*>, EventPlan> plans;
    // The key holds the text's address, not its letters, so pass literals: a buffer refilled with
    // other words would still find the old plan.
    EventPlan& plan = plans[{parameters, &itsClass}];
    // If MakePlan throws, the stored plan stays empty and the next Put tries again.
    if (plan.empty()) plan = MakePlan(itsClass, const_cast<void*>(record), parameters);
    for (const EventParameter& parameter : plan) {
        if (!parameter.type) {
            // Asked for at each Put, not kept in the plan, since the assignment may change.
            PutText("ABTest", AnalyticsUtils::ABTestId());
            PutText("ABGroup", AnalyticsUtils::ABGroup());
            continue;
        }
        const void* value = static_cast<const char*>(record) + parameter.offset;
        if (parameter.type->kind == engine::Kind::Text)
            PutText(parameter.name, *static_cast<const std::string*>(value));
        else if (parameter.type->kind == engine::Kind::Double || parameter.type->kind == engine::Kind::Float)
            event.PutDouble(parameter.name, engine::ReadNumber(*parameter.type, value));
        else
            event.PutLong(parameter.name, engine::ReadWhole(*parameter.type, value));
    }
}

void EventWriter::Send(const std::string& eventName) {
    CoreSDK::SendEvent(eventName, event);
    // Must come before Clear, because the log lines are read from the event's own maps.
    if (logs) LogEvent(eventName);
    event.Clear();
}

void EventWriter::LogEvent(const std::string& eventName) const {
    std::string lines;
    for (const auto& [name, value] : event.MapLong()) lines += name + ":" + std::to_string(value) + "\n";
    for (const auto& [name, value] : event.MapDouble()) lines += name + ":" + engine::NumberText(value) + "\n";
    for (const auto& [name, value] : event.MapString()) lines += name + ":" + value + "\n";
    Log::Info("[Backoffice]: " + eventName + ":\n" + lines);
}
