#pragma once
#include "events/lock_quest_part_save_data.h"
#include "events/special_events/special_event_item.h"

// Holds the story back while its event runs: quests that came later than its start, and those that the player lacks the
// keys for.
class LockQuestsPart : public EventPart {
public:
    static constexpr const char* SAVE_PART_ID = "LockQuests";
    void StartEvent() override;
    void Keep(EventRecord& record) override;
    bool CanLockQuests(const std::string& questId) const;

private:
    Shared<LockQuestPartSaveData> saveData;
};
