/*
 * Checks when a passer may be sent out, first on bare data whose conditions change one at a time,
 * then on the garden's settings, whose spawn and idle points must exist in the waypoint system.
 */
#include "support/garden_test.h"

#include "location/passers/passers_data.h"

using namespace Passers;

TEST_F(GameTest, APasserComesWhenItsQuestIsDone) {
    PassersData passer;
    // One default action is enough to choose from, so until the collection is cleared only the
    // quest condition decides.
    passer.logicCollection.Collection() = {{}};
    EXPECT_FALSE(passer.CheckQuestCompleteCondition()) << "there is no story yet";
    const auto quests = SceneObject::Create("quests")->Add<Assets::Scripts::Quests::QuestSystem>();
    EXPECT_TRUE(passer.CanGetRandomAction());
    // The next three checks differ only in the quest: unknown, known but not complete, complete.
    // An empty id, as above, asks for no quest.
    passer.completedQuestId = "gate";
    EXPECT_FALSE(passer.CanGetRandomAction());
    quests->allQuests["gate"] = MakeShared<Quest>();
    quests->allQuests["gate"]->id = "gate";
    EXPECT_FALSE(passer.CanGetRandomAction());
    quests->allQuests["gate"]->status = QuestState::Complete;
    EXPECT_TRUE(passer.CanGetRandomAction());
    passer.logicCollection.Collection().clear();
    EXPECT_FALSE(passer.CanGetRandomAction()) << "it has nothing to do";
}

TEST_F(GardenTest, EveryPasserKnowsItsPoints) {
    const SceneData& garden = ResourceManager::GetSceneSettings()->CurrentSceneData();
    // Starts below zero, so the check shows that an index was written.
    int index = -1;
    EXPECT_TRUE(garden.passersData->GetRandomPasserData(index));
    EXPECT_GE(index, 0);
    for (const auto& entry : garden.passersData->data.Collection()) {
        ASSERT_TRUE(entry.passer);
        for (const SpawnData& point : entry.passer->spawnCollection.Collection())
            EXPECT_TRUE(garden.waypointSystem->GetNamedPoint(entry.passer->zoneOfPoints, point.name));
        for (const IdleActionData& point : entry.passer->logicCollection.Collection())
            EXPECT_TRUE(garden.waypointSystem->GetNamedPoint(entry.passer->zoneOfPoints, point.name));
    }
}
