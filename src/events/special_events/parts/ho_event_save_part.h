#pragma once
#include "events/ho_event_save_data.h"
#include "events/special_events/special_event_item.h"

// An event's own progress through hidden-object levels, for one that leads through rooms of its own.
class HOEventSavePart : public EventPart {
public:
    static void Describe(ClassInfo<HOEventSavePart>& c);
    void Keep(EventRecord& record) override;

    Shared<HOEventSaveData> saveData; // that of its event's record; also what the level selector reads
    int& Streak() const { return saveData->streak; }
    int& TrueStreak() const { return saveData->trueStreak; }
    int& GlobalAttempt() const { return saveData->globalAttempt; }
    int TotalEarnedKeysCount() const { return saveData->totalEarnedKeysCount; }

private:
    std::string savePartId = "HOEventDataRR";
};
