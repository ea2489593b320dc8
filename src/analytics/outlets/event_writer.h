#pragma once
#include "sdk/events/custom_params.h"

// Turns records into events of the maker's back office, a line an event:
//     writer.Put(record, "BundleVersion QuestId CrownHO=keysHO +AB");
//     writer.Send("QuestGet");
// A word is a parameter and the record's field of that name, whatever its case; "=" names another field, and "+AB" is
// the player's test and group at that moment. The parameter's map follows the field's type; an empty text is "none".
class EventWriter {
public:
    template <class Record> void Put(const Record& record, const char* parameters) {
        Put(&record, engine::ClassOf<Record>(), parameters);
    }
    void PutText(const std::string& name, const std::string& value) {
        event.PutString(name, value.empty() ? "none" : value);
    }
    QuillonSDK::CustomParams event; // for values that no record has

    // Also empties it for the next event.
    void Send(const std::string& eventName);
    bool logs = false;

private:
    void Put(const void* record, const engine::Class& itsClass, const char* parameters);
    void LogEvent(const std::string& eventName) const;
};
