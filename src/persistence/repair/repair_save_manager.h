#pragma once
#include "persistence/location/location_block.h"
#include "story/quests/quests_database.h"

// Brings a save into line with the content that it is played with, each time the location is built: quests that the
// player has left behind are completed, and buildings that completed quests should have restored are restored.
class RepairSaveManager : public Watched {
public:
    // Repairs up to where the story stands now.
    RepairSaveManager();
    void RepairSave(const Shared<LocationBlock>& block);

private:
    void RepairQuests();
    void RepairSaveByQuestInfo();
    void RepairBuildings(const QuestsDatabase::QuestInfo& questInfo);
    static void RepairLivesLimit();

    int locationIndex = 0, chapterNo = 0, currentDayId = 0;
    Ref<QuestsDatabase> questsDatabase;
    Shared<LocationBlock> locationBlock;
};
