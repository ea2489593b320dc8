#pragma once
#include "events/special_events_block.h"

// How far somebody has come towards a goal that was another one when it was saved. Whoever was there stays there, and
// whoever wasn't still has the last step before him.
inline int CarriedOver(int value, int savedGoal, int goal) {
    return value >= savedGoal ? std::max(value, goal) : std::min(value, std::max(goal - 1, 0));
}

// An event's record in the save, as the event and its parts see it: they name each value once, and it is written when
// the event is saved and read when it is loaded.
//     void Keep(EventRecord& record) override { record.Flag(PartsFlags::Started, isViewed); }
// All parts of an event share the flags, the progress and the keys.
class EventRecord {
public:
    enum class Way { Write, Read };
    EventRecord(SpecialEventSaveItem& item, Way way) : item(item), way(way) {}
    bool Reads() const { return way == Way::Read; }

    void Flag(int flag, bool& value) {
        if (Reads())
            value = item.CheckPartFlags(flag);
        else
            item.SetPartFlags(flag, value);
    }
    void Bool(const std::string& key, bool& value) {
        if (Reads())
            value = item.GetBool(key);
        else
            item.SetBool(key, value);
    }
    void Text(const std::string& key, std::string& value) {
        if (Reads())
            value = item.GetValue(key);
        else
            item.SetValue(key, value);
    }
    void Progress(int& value) { Value(item.progress, value); }
    // What `value` leads to, as a new version may have moved that. Saves that don't tell are older; there it was
    // `before`.
    void Goal(int& value, int goal, int before) {
        if (!Reads()) return item.SetValue("Goal", std::to_string(goal));
        const std::string saved = item.GetValue("Goal");
        value = CarriedOver(value, saved.empty() ? before : std::atoi(saved.c_str()), goal);
    }
    // Any member of a record.
    template <class T> void Value(T& saved, T& value) {
        if (Reads())
            value = saved;
        else
            saved = value;
    }

    // The record of the event's kind. Made if there is none, or one of another kind.
    template <class T> T& Universal() {
        if (!dynamic_cast<T*>(item.universalSave.get())) item.universalSave = MakeShared<T>();
        return static_cast<T&>(*item.universalSave);
    }
    // The record of one part, which may keep it: it is saved as it stands. `fill` is for one that was just made.
    template <class T> Shared<T> OfPart(const std::string& partId, const std::function<void(T&)>& fill = {}) {
        if (const auto found = item.GetEventPartSave(partId).As<T>()) return found;
        const auto made = MakeShared<T>();
        made->partId = partId;
        if (fill) fill(*made);
        item.AddEventPartSave(made);
        return made;
    }

    SpecialEventSaveItem& item;

private:
    const Way way;
};
