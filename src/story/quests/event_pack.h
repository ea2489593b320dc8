#pragma once
#include "story/quests/chapter.h"

namespace engine {
class XmlElement;
}

// Whether something holds now that a side story waits for.
using UnlockCondition = std::function<bool()>;
// From a `condition` of the quests file. One that can't be read is reported, and never holds.
UnlockCondition ReadUnlockCondition(const engine::XmlElement& element);

// A side story: quests that the journal offers beside the day's own while all its conditions hold.
struct EventPack : QuestList {
    std::string id;
    std::vector<UnlockCondition> unlockConditions;

    bool IsEventPackUnlocked() const;
    std::vector<Shared<QuestGroup>> GetAvailableQuestGroups() const; // none while it is locked
    const std::vector<Shared<QuestGroup>>& GetQuestGroupsList() const { return questGroups; }
    void RunZeroQuests();
};
