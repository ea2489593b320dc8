/*
 * Runs the repairs on a loaded save and checks what each one changes and, as much, what it leaves
 * alone. The quest tests build a small story with AddQuest, choose the current chapter and let
 * RepairSaveManager complete what lies behind the player. The others set the build's version, a
 * switch and the player's attempts, which decide if a fix is due, and then look for its mark in
 * the save. A marked fix must not pay out again.
 */
#include "core/game/game_controller.h"
#include "location/location_controller.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/location/scene_save_data.h"
#include "persistence/player/strings_block.h"
#include "persistence/progress/progress_data.h"
#include "persistence/repair/progress_fixator.h"
#include "persistence/repair/repair_save_manager.h"
#include "persistence/repair/reset_location_progress.h"
#include "persistence/repair/stars_progress_fix.h"
#include "persistence/repair/user_coins_multiplier.h"
#include "persistence/storage_controller.h"
#include "story/quests/quest_system.h"
#include "support/save_test.h"

using Assets::Scripts::Quests::QuestSystem;

struct Repair : SaveTest {
    // The repairs reach these objects through their singletons, so all of them have to exist
    // before a test starts. The save is read last, when the storage is there.
    Repair() {
        GameController::CreateInstance(true)->Locations = MakeShared<LocationController>();
        QuestSystem::CreateInstance(true);
        StorageController::CreateInstance(true);
        Save()->ReadAll();
    }
    SavesData& save() { return *Save()->SavesData(); }
    // Adds a quest on a day of its own, and the chapter when it is the first for that location.
    // Each call makes a new Day even for a number that was used before, so two quests of day 3 sit
    // in two Day objects with the id 3.
    Shared<Quest> AddQuest(const std::string& id, int location, int day, QuestState status, std::string next = {}) {
        QuestSystem& story = *QuestSystem::Instance();
        // A reference to the map's entry, so that the chapter created below is stored in the story
        // itself.
        Shared<Chapter>& chapter = story.chapters[std::to_string(location)];
        if (!chapter) {
            chapter = MakeShared<Chapter>();
            chapter->locationIndex = location;
        }
        const auto itsDay = MakeShared<Day>();
        // The day added last becomes the chapter's current one, so the order of the calls matters:
        // a test has to add today's quest after those of earlier days.
        itsDay->id = chapter->currentDayId = day;
        itsDay->parentChapter = chapter;
        chapter->days.push_back(itsDay);
        const auto quest = story.allQuests[id] = MakeShared<Quest>();
        quest->id = id;
        quest->status = status;
        quest->parentDay = itsDay;
        if (!next.empty()) quest->questsOnFinish = {next};
        return quest;
    }
};

// The player is in chapter 2 on day 2. In chapter 1, "old" is completed and opens "later" on the
// following day, which is then completed too. "opens" on day 4 opens "earlier" on day 1, which
// stays Available. Of the current chapter only day 1 is completed, and chapter 3 is not touched.
TEST_F(Repair, QuestsThatThePlayerLeftBehindAreCompleted) {
    using enum QuestState;
    const auto earlier = AddQuest("earlier", 1, 1, Locked);
    const auto old = AddQuest("old", 1, 2, Available, "later");
    const auto later = AddQuest("later", 1, 3, Locked);
    const auto opensEarlier = AddQuest("opens", 1, 4, Available, "earlier");
    const auto yesterday = AddQuest("yesterday", 2, 1, Available);
    const auto today = AddQuest("today", 2, 2, Available);
    const auto ahead = AddQuest("ahead", 3, 1, Available);
    QuestSystem::Instance()->currentChapterId = "2";
    RepairSaveManager().RepairSave(save().lb);
    const std::pair<Shared<Quest>, QuestState> expected[] = {
        {old, Complete},       {later, Complete},  {opensEarlier, Complete}, {earlier, Available},
        {yesterday, Complete}, {today, Available}, {ahead, Available},
    };
    for (const auto& [quest, status] : expected) EXPECT_EQ(quest->status, status) << quest->id;
}

// "new" lies behind the player and names "old" as its successor. As "old" is Complete already, it
// must not become Available again, or the chain would go on to "first of today" and take back what
// the player has done.
TEST_F(Repair, AQuestThatANewVersionHasPutIntoAnEarlierDayReopensNothing) {
    using enum QuestState;
    AddQuest("new", 1, 1, Available, "old");
    const auto old = AddQuest("old", 1, 2, Complete, "first of today");
    const auto first = AddQuest("first of today", 1, 3, Complete, "second");
    const auto second = AddQuest("second", 1, 3, Available);
    QuestSystem::Instance()->currentChapterId = "1";
    RepairSaveManager().RepairSave(save().lb);
    EXPECT_EQ(old->status, Complete);
    EXPECT_EQ(first->status, Complete) << "it was paid for";
    EXPECT_EQ(second->status, Available);
}

TEST_F(Repair, TheFirstDayOfTheNextChapterIsNotLeftBehind) {
    AddQuest("today", 2, 2, QuestState::Available);
    const auto next = AddQuest("next", 3, 1, QuestState::Available);
    // The quest holds its day weakly; the chapter in the story keeps it alive.
    Chapter& nextChapter = *next->parentDay.lock()->parentChapter;
    // Now both chapters play at location 2, and day 1 is lower than the current day 2. Only the
    // chapter's number tells that this day is still to come.
    nextChapter.locationIndex = 2;
    nextChapter.no = 3;
    QuestSystem::Instance()->currentChapterId = "2";
    RepairSaveManager().RepairSave(save().lb);
    EXPECT_EQ(next->status, QuestState::Available);
}

TEST_F(Repair, FixesAreMarkedEvenWhenTheyFoundNothingToDo) {
    game.progressFixes = {"missing"};
    ProgressFixator().ApplyFixes();
    EXPECT_TRUE(save().sb->IsFixApplied("missing"));

    // Not due: too young a player, too new a build, switched off.
    general.androidVersionCode = "200";
    save().progress->SetStars(7);
    StarsProgressFix().Fix();
    EXPECT_TRUE(save().sb->IsFixApplied("ISP26"));
    EXPECT_EQ(save().progress->Stars(), 7);
    // Read anew from the storage, not from the save in memory.
    EXPECT_TRUE(LocalStorage().GetLocalSaves()->sb->IsFixApplied("ISP26")) << "and it is on the disk";
}

TEST_F(Repair, ClocksBecomeCoinsAndAnUnforeseenDayKeepsItsStars) {
    general.androidVersionCode = "135";
    game.isStarProgressCountAvailablev26 = true;
    save().progress->attempt = 2;
    save().progress->SetStars(7);
    save().AddBooster(BoosterType::Clock, 3);
    StarsProgressFix().Fix();
    EXPECT_EQ(save().progress->Coins(), 3500);
    EXPECT_EQ(save().GetBoosterCount(BoosterType::Clock), 0);
    EXPECT_EQ(save().progress->Stars(), 7);
    // Another Clock makes sure that the second run has something to sell; the coins stay the same
    // because the fix is marked, not for want of clocks.
    save().AddBooster(BoosterType::Clock, 1);
    StarsProgressFix().Fix();
    EXPECT_EQ(save().progress->Coins(), 3500) << "only once";
}

TEST_F(Repair, SkinsAndDaysAreCountedFromContent) {
    const auto house = MakeShared<Building>();
    // Option i gives 1, 2, 4 or 8 stars and costs 10, 20, 40 or 80, so each sum shows which
    // options were counted.
    for (int i : {0, 1, 2, 3}) {
        const auto option = house->skinOptions[std::to_string(i)] = MakeShared<BuildingSkinOption>();
        option->index = i;
        option->starsReward = 1 << i;
        option->price = 10 << i;
    }
    LocationBlock location;
    // A location without any list of groups counts as 0.
    EXPECT_EQ(StarsProgressFix::GetRennovationStars(location, {{5, house}}), 0);
    CreateIfMissing(location.subBlocks);
    location.subBlocks->push_back({Building::State::Customizeable, MakeShared<std::vector<LocationSaveItem2>>()});
    *location.subBlocks->at(0).buildings = {{5, 2, 0b0011}, {6, 0, 1}};
    // Building 5 shows skin 2 and has the bits of skins 0 and 1 set. Stars count all three, 7 in
    // total, but the costs below only the two bought ones, 30. Building 6 is not in the content
    // and adds nothing.
    EXPECT_EQ(StarsProgressFix::GetRennovationStars(location, {{5, house}}), 1 + 2 + 4) << "the one that is shown, too";
    EXPECT_EQ(ResetLocationProgress::GetRennovationsCosts(location, {{5, house}}), 10 + 20);
}

TEST_F(Repair, CoinsAreMultipliedOnce) {
    general.androidVersionCode = "105";
    game.isUserCoinsMultiplyAvailable = true;
    save().progress->attempt = 2;
    // The second call finds the mark of the first, or the coins would be multiplied twice.
    UserCoinsMultiplier().Fix();
    UserCoinsMultiplier().Fix();
    EXPECT_EQ(save().progress->Coins(), 5000);
}
