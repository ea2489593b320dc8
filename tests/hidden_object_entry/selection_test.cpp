/*
 * Checks what comes before a level: the mode a room is given, which rooms are open, which one the
 * entry window offers and how the markers in the garden change their look. The tests write stars,
 * keys and attempts straight into a room's data and then ask the game again, so the answers must
 * follow from that data. Two tests walk through the rooms themselves: one compares the content
 * folders with the container that lists them, the other starts levels at several steps in the
 * modes configured for them.
 */
#include "data/experiments/ab_helper.h"
#include "data/language/language.h"
#include "devtools/cheats/cheats_ho_progress_window.h"
#include "engine/ui/toggle.h"
#include "hidden_object/data/game_data_helper.h"
#include "hidden_object/entry/ho_enters_view_controller.h"
#include "hidden_object/entry/markers/ho_enter_view.h"
#include "hidden_object/entry/unlock_ho_logic.h"
#include "hidden_object/entry/window/enter_dialog_default.h"
#include "hidden_object_entry/regular_player.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/progress/ho_last_session_data.h"

#include <filesystem>
#include <gmock/gmock.h>

namespace {

using Selection = RegularPlayer;
using enum HOModeType;

// Keeps the order in which the logic returns the rooms, and the tests compare that order too.
std::vector<int> OpenRooms(bool hideCompleted = false) {
    std::vector<int> ids;
    for (const auto& room : HOEnter().UnlockHoLogic->GetUnlockedHOList(hideCompleted)) ids.push_back(room->id);
    return ids;
}

TEST(NextMode, IsANewOneFirstAndWordsBetweenAnyTwoOthers) {
    GameConfiguration::Configuration step;
    // A mode of weight 0 isn't drawn as a new one, so silhouette is the only candidate although
    // mirror hasn't been played either. Words still comes between two others in spite of its 0.
    step.modeProbabilities = {{words, 0}, {mirror, 0}, {silhouette, 100}};
    const std::vector<int> both{int(words), int(silhouette)};
    EXPECT_EQ(DefaultProvider::GetNextMode(int(reverse), {int(words)}, step), silhouette);
    EXPECT_EQ(DefaultProvider::GetNextMode(int(silhouette), both, step), words);
    EXPECT_EQ(DefaultProvider::GetNextMode(int(words), both, step), silhouette);
    // With no modes to choose from, words is the answer even right after words.
    step.modeProbabilities.clear();
    EXPECT_EQ(DefaultProvider::GetNextMode(int(words), both, step), words);
}

TEST_F(Selection, KeepsItsModeUntilTheRoomIsWon) {
    Room().starsEarned = 7;
    // Asked several times, because a mode drawn anew at each call could match once by chance.
    for (int i = 0; i < 5; ++i) EXPECT_EQ(Select()->hoMode, words);
    // A new attempt is what lets the mode change; the stars are the same as before.
    ++Room().attempt;
    for (int i = 0; i < 5; ++i) EXPECT_EQ(Select()->hoMode, silhouette);
}

TEST_F(Selection, TestersChangeHowFarARoomIs) {
    const auto page = Windows()->GetWindow<CheatsHOProgressWindow>("CheatsHOProgressWindow");
    page->Open();
    // The list counts from 0, so value 1 is room 2.
    page->HODropdown->SetValue(1);
    page->HOKeys->SetText("12");
    // Not a number, so even the valid 12 for the keys must not be taken over. It stays in its
    // field and counts at the second Apply.
    page->Stars->SetText("many");
    page->Apply();
    EXPECT_EQ(Room(2).keysEarnedCount, 0) << "all or nothing";
    page->Stars->SetText("7");
    page->HOModesDropdown->SetValue(int(silhouette));
    page->Apply();
    EXPECT_EQ(std::tuple(Room(2).keysEarnedCount, Room(2).starsEarned), std::tuple(12, 7));
    EXPECT_EQ(Room(2).hoSelectorSaveData->hoMode, int(silhouette));
}

TEST_F(Selection, RoomsOpenByTheirQuestOrByAllStarsOfThoseBefore) {
    EXPECT_THAT(OpenRooms(), testing::ElementsAre(1));
    // Stars in a room that isn't open yet open neither it nor another one.
    Room(7).starsEarned = 10;
    EXPECT_THAT(OpenRooms(), testing::ElementsAre(1));
    game->GoToProgress("training_1_path", false);
    EXPECT_THAT(OpenRooms(), testing::ElementsAre(1, 7));
    Room(1).starsEarned = 10;
    EXPECT_THAT(OpenRooms(), testing::ElementsAre(1, 7, 2));
    // Rooms 1 and 7 both have their 10 stars, so hiding the completed ones leaves room 2.
    EXPECT_THAT(OpenRooms(true), testing::ElementsAre(2));
}

TEST_F(Selection, TheWindowMovesOnWhenARoomHasOpenedOrWasWon) {
    const auto desk = Windows()->GetWindow<EnterDialogDefault>(UIConstants::DIALOG_ENTER);
    // Closes and opens the window again, since the room is chosen on opening.
    const auto offered = [&] {
        desk->CloseImmediately();
        desk->Open();
        return desk->CurrentHoEnterData()->id;
    };
    // Stands in for a won level: it names the room last played and adds 8 found items. The Select
    // for room 1 at the end must not disturb which room the window offers next.
    const auto win = [&](int room) {
        Save()->SavesData()->lastSessionHOData->Remember(room, {});
        Save()->Progress()->totalCollectedItemsCount += 8;
        Select(1); // at home, the garden asks what the first room costs
    };
    EXPECT_EQ(offered(), 1);
    win(1);
    game->GoToProgress("spring_1_well", false);
    EXPECT_EQ(offered(), 4) << "it is the newest";
    desk->ChooseHo(-1);
    EXPECT_EQ(offered(), 2) << "where it was left";
    std::vector<int> turns;
    // Starting from room 2, seven wins lead through the four open rooms nearly twice, so the step
    // from the last back to the first is seen as well.
    for (int i = 0; i < 7; ++i) {
        win(offered());
        turns.push_back(offered());
    }
    EXPECT_THAT(turns, testing::ElementsAre(4, 7, 1, 2, 4, 7, 1)) << "they take turns";
    Room(2).starsEarned = 10;
    win(1);
    EXPECT_EQ(offered(), 4) << "a finished one waits while others have stars";
    // Now room 1 alone has stars left, but it was just won, so another must come between before it
    // is offered again.
    Room(4).starsEarned = Room(7).starsEarned = 10;
    win(1);
    EXPECT_NE(offered(), 1) << "none comes twice in a row";
    win(offered());
    EXPECT_EQ(offered(), 1);
    desk->HideCompletedSceneToggle(true);
    offered();
    EXPECT_TRUE(world.Find("toggleHideCompleatHo")->Get<engine::Toggle>()->IsOn()) << "it was asked for";
}

TEST_F(Selection, EveryRoomThatIsDrawnHasAllThatLeadsIntoIt) {
    const auto& container = HOEnter().HOEnterContainer();
    const auto unlocking =
        AbHelper::GetAbConfigByName<GameConfiguration::HOConditionDataScriptableObject>("ho_configs", "ho_unlock");
    size_t drawn = 0;
    for (const auto& folder : std::filesystem::directory_iterator(SOURCE_DIR "/content")) {
        if (!std::filesystem::exists(folder.path() / "room")) continue;
        ++drawn;
        // Drops the first three characters and reads up to the next underscore: "ab_12_cd" gives
        // "12".
        const std::string bundle = folder.path().filename(), number = bundle.substr(3, bundle.find('_', 3) - 3);
        SCOPED_TRACE(bundle);
        const Ref<HOEnterSO> room = container->GetEnterSO(std::stoi(number));
        ASSERT_TRUE(room) << "HOEnterContainerSO lists no room with its number";
        EXPECT_EQ(room->assetBundleName, bundle);
        EXPECT_EQ(room->sceneId, room->id);
        EXPECT_TRUE(container->waypoints.contains(room->waypointName)) << "its marker has no place";
        for (const auto& condition : room->conditions) EXPECT_TRUE(condition) << "its condition is missing";
        EXPECT_TRUE(Language::Has("Hidden_object." + number + "_name.Header", "HiddenObject")) << "it has no name";
        EXPECT_TRUE(DefaultProvider::StandardRules().GetHOConfigurations(room->id)) << "it has no steps";
        EXPECT_TRUE(unlocking->GetConditionInfoById(room->id)) << "nothing opens it";
    }
    // The loop finds folders that no room lists; equal counts also rule out a listed room without
    // a folder.
    EXPECT_EQ(drawn, container->enters.size());
}

// Each after the one before, whose task is barred from the room.
TEST_F(Selection, EveryStepOfEveryRoomCanBeBuiltInEachOfItsModes) {
    // Levels are started over and over here, and energy must not be what stops one.
    progress->hearts = 10'000;
    for (const Ref<HOEnterSO>& room : HOEnter().HOEnterContainer()->enters) {
        if (!AssetBundlesLoader::Instance()->IsAssetBundleLoaded(room->assetBundleName)) continue;
        for (const int stars : {0, 5, 9}) {
            Room(room->id).starsEarned = stars;
            Room(room->id).keysEarnedCount = stars;
            // Copied, because the level data the modes come from is a temporary and the loop
            // selects new levels as it goes.
            for (const auto& mode : std::vector(Select(room->id)->helper->Configuration().modeProbabilities)) {
                SCOPED_TRACE(room->Name() + ", step " + std::to_string(stars) + ", mode " +
                             std::to_string(int(mode.ModeType)));
                const Shared<HOInitializationData> level = Select(room->id);
                // Replaces the mode that was selected before the start, so that the level is built
                // in the mode under test.
                level->hoMode = mode.ModeType;
                ASSERT_TRUE(HOEnter().StartHO(level) && Begins());
                EXPECT_EQ(HOEnter().GetFinishData()->TotalItemsCount, level->helper->GetTaskItemsCount(mode.ModeType));
                // The next start would be refused while this level is running.
                HOEnter().ProcessLeave();
            }
        }
    }
}

TEST_F(Selection, AMarkerTellsOfALookWhenItIsComplete) {
    const Ref<HOEnterView> marker = HOEntersViewController::Instance()->GetEnterView(2);
    int told = 0;
    marker->OnStateChanged.Add([&](EnterViewStateData) { ++told; });
    ASSERT_TRUE(marker->IsLocked());
    marker->SetState(MakeShared<CoinState>(), true);
    // The change has only begun; listeners hear of it once it is complete, and just once.
    EXPECT_EQ(told, 0);
    Frame(10);
    EXPECT_EQ(told, 1);
    EXPECT_TRUE(IsShown("parlour/coins") && !IsShown("parlour/locked") && !marker->IsLocked());
    marker->Unlock(true); // it is open already
    // No frame has passed since the call, so an open marker reports its new look at once.
    EXPECT_EQ(told, 2);
    EXPECT_TRUE(IsShown("parlour/open") && !IsShown("parlour/coins"));
}

TEST_F(Selection, AMarkerIsWholeThoughItWasHiddenWhileItGrew) {
    const Ref<HOEnterView> marker = HOEntersViewController::Instance()->GetEnterView(2);
    marker->Unlock(true);
    Frame(2);
    // Hidden two frames into its growth, the marker must not be left at the size it had reached by
    // then.
    marker->Object().SetActive(false); // he goes into a room
    Frame(2);
    marker->Object().SetActive(true);
    Frame(3);
    EXPECT_EQ(marker->Object().FindBelow("open")->LocalScale().x, 1);
}

} // namespace
