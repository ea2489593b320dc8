/*
 * Builds, dresses and reloads the garden's buildings and checks that what is drawn, what is kept
 * and what was paid agree. BuildingsTest starts from the garden as a new game has it, while
 * LooksTest first skips to the last quest, so that looks can be chosen, and sets 1000 coins and no
 * stars. Tests change a building through the game or its windows and let frames pass for the
 * animations, or deliberately too few, to catch a change halfway. Reload then shows whether a
 * change was really kept or just drawn.
 */
#include "support/garden_test.h"

#include "engine/assets/asset_store.h"
#include "engine/draw/renderer.h"
#include "engine/draw/screen.h"
#include "journal/quests/still_to_do.h"
#include "location/buildings/drawn_building.h"
#include "location/buildings/looks.h"
#include "location/construction/building_reward_element.h"
#include "location/construction/building_skip_time_element.h"
#include "location/construction/payments.h"
#include "location/customization/customization_dialogs.h"
#include "location/environment/day_controller.h"
#include "location/location_asset_manager.h"
#include "persistence/location/location_block.h"
#include "story/quests/quests_database.h"
#include "tutorial/fue_controller.h"

namespace {

struct BuildingsTest : GardenTest {
    static const auto& Quests() {
        return engine::AssetStore::Get<QuestsDatabase>("settings", "QuestsDatabase")->quests;
    }
    Shared<Building> Named(const std::string& name) const { return game->Locations()->GetBuildingByName(name); }
    // The pictures that lie directly on it.
    std::string Shown(const std::string& name) const {
        // Follows the order of the children and puts a space after each name, which is why the
        // expected texts end in one. A building without pictures gives an empty text.
        std::string names;
        for (const SceneObject* part : Named(name)->buildingView->Object().Children())
            if (part->Get<engine::SpriteRenderer>()) names += part->Name() + " ";
        return names;
    }
    // As a new start of the game does.
    void Reload() {
        // Taken before Initialize, so that the very same block can be loaded into the fresh state
        // afterwards.
        const Shared<LocationBlock> saved = game->Locations()->saveData;
        game->Locations()->Initialize();
        game->Locations()->LoadLocation(saved, Action<>([] {}));
        Frame(2);
    }
};

struct LooksTest : BuildingsTest {
    LooksTest() {
        // The story is skipped first and the coins and stars are set after it, so whatever the
        // quests may have paid doesn't enter the sums of the tests.
        game->Locations()->CheatsProgress(Quests().back().id);
        game->Locations()->LoadLocation();
        progress->SetCoins(1000);
        progress->SetStars(0);
        Save()->SaveAll(false);
    }
    // Opens its looks and tries on the one at that place of its list.
    Ref<CustomizeBuildingDialog> Try(const std::string& name, int look) {
        Named(name)->OpenCustomizationWindow();
        // The window needs some frames to appear before it can be found.
        Frame(40);
        const auto window = world.FindFirst<CustomizeBuildingDialog>();
        window->SelectBuildingSkin(look);
        return window;
    }
    void Buy(const std::string& name, int look) {
        Try(name, look)->OnAcceptButtonClick();
        Frame(150);
    }
    template <class T> Ref<T> ButtonOf(const std::string& name) const {
        // Found by the building's saveId and not by its name. After a Reload the button has to be
        // asked for again.
        return UIBuildingElementsController::Current()->GetUIElement<T>(Named(name)->saveId);
    }
};

} // namespace

TEST_F(BuildingsTest, EverySkinHasItsPicturesAndEveryQuestItsSkins) {
    for (const QuestsDatabase::QuestInfo& quest : Quests()) {
        EXPECT_TRUE(QuestSystem::Instance()->GetQuestByName(quest.id)) << quest.id;
        for (const QuestsDatabase::QuestBuilding& entry : quest.buildings) {
            const Shared<Building> building = Named(entry.name);
            ASSERT_TRUE(building) << entry.name;
            // A quest that builds must name a step the building knows. One that opens it for looks
            // needs at least two of them, or there would be nothing to choose.
            EXPECT_TRUE(entry.state == "Built" ? building->skinProgress.contains(entry.progressSkin)
                                               : building->skinOptions.size() > 1)
                << quest.id << ": " << entry.name;
        }
    }
    for (const auto& [name, building] : game->Locations()->GetBuildings()) {
        if (name.starts_with("pim_")) continue; // they stand in his own valley
        const auto view = building->buildingView.As<DrawnBuilding>();
        ASSERT_TRUE(view) << name;
        for (const auto& [index, skin] : building->skinsMapper) {
            // A piece may be a single sprite or a whole layout, so either will do.
            for (const std::string& piece : view->PiecesOf(*skin))
                EXPECT_TRUE(engine::AssetStore::Get<engine::Sprite>("gardenscene", piece) ||
                            engine::AssetStore::Get<engine::Layout>("gardenscene", piece))
                    << name << ": " << piece;
            // Steps of the story that can't be chosen as a look need no picture for the window.
            if (building->GetBuildingSkinOptionById(skin->name) != skin) continue;
            EXPECT_TRUE(UICustomizeElement::PictureOf(*skin)) << name << ": " << skin->name;
        }
    }
}

TEST_F(BuildingsTest, PlayingAllChangesEndsAsSkippingThemDoes) {
    // The clock is held still, so that the two gardens compared don't differ by the time that
    // passed between them.
    Clock::SetByHand(0.25);
    // Describes each picture by its path, drawing order and height in rounded tenths, so a scale
    // of 0.98 and one of 1 both give 10 and the last bit of an animation isn't taken for a
    // difference. A multiset keeps pictures that share one description.
    const auto pictures = [&] {
        std::multiset<std::string> all;
        for (const auto& [name, building] : game->Locations()->GetBuildings())
            if (building->buildingView)
                for (const auto& picture : building->buildingView->Object().GetAllInChildren<engine::SpriteRenderer>())
                    all.insert(picture->Object().Path() + " " + std::to_string(picture->SortingOrder()) + " " +
                               std::to_string(std::lround(10 * picture->Object().LocalScale().y)));
        return all;
    };
    for (const QuestsDatabase::QuestInfo& quest : Quests()) {
        for (const QuestsDatabase::QuestBuilding& entry : quest.buildings) {
            const Shared<Building> building = Named(entry.name);
            if (entry.state == "Built") {
                building->StepProgress(entry.progressSkin);
            } else {
                // Opening a building for looks in the story comes with its default look for free,
                // so nothing is paid here.
                building->MakeCustomizeable();
                building->GetFreeCustomization(building->GetDefaultCustomizeSkin());
            }
        }
        Frame(); // the next one comes in the middle of it
    }
    Frame(40);
    const auto played = pictures();
    LocationAssetManager::Instance()->UnloadLocation();
    // The second garden gets to the same quest without playing any change.
    game->Locations()->CheatsProgress(Quests().back().id);
    game->Locations()->LoadLocation();
    Frame(2);
    std::vector<std::string> different;
    // Needs both sides sorted, which a multiset is. What is left are the pictures found in just
    // one garden, and comparing them with an empty list prints them when the test fails.
    std::ranges::set_symmetric_difference(played, pictures(), std::back_inserter(different));
    EXPECT_EQ(different, std::vector<std::string>());
}

TEST_F(BuildingsTest, AViewMaySayWhereItsButtonsStand) {
    const auto view = Read<BuildingScenelet>(
        R"(<BuildingScenelet position="2,3" with="BuildingRewardPointContainer" spawPoint="above">
        <Object name="above" position="0,1.5"/></BuildingScenelet>)");
    // The named point lies 1.5 above the view, which stands at height 3, so the button is at 4.5.
    // Without the container the view's own position is used.
    EXPECT_EQ(view->TimedBuildButtonPosition(), Vector3(2, 4.5f, 0));
    view->Get<BuildingRewardPointContainer>()->Destroy();
    Frame();
    EXPECT_EQ(view->TimedBuildButtonPosition(), Vector3(2, 3, 0));
}

TEST_F(BuildingsTest, ALocationMayKeepItsSkinsInOnePlace) {
    const std::string skin = Named("bench_1")->GetCurrentBuildingSkin()->name;
    const auto drawn = engine::Layout::Read("<layout><Object name='" + skin + "'/></layout>", "test");
    LocationSkinContainer skins;
    // The view below names its skin by id alone and the drawing is listed here under the
    // building's name. The empty entry for another building must not get in the way.
    skins.buildingsData = {{"fountain", {}}, {"bench_1", {drawn.get()}}};
    const auto location =
        Read<LocationStateController>("<LocationStateController><BuildingScenelet name='bench_1'><skins><skin id='" +
                                      skin + "'/></skins></BuildingScenelet></LocationStateController>");
    location->locationSkinContainer.bundlePath = "skins";
    location->locationSkinContainer.asset = &skins;
    // The location must be in the list before Reload, as that is when the building is joined to
    // its view.
    LocationAssetManager::Instance()->locations.push_back(location);
    Reload();
    const Ref<BuildingScenelet> view = location->GetBuildingScenelet("bench_1");
    ASSERT_EQ(Named("bench_1")->buildingView, view);
    EXPECT_TRUE(view->IsReady() && view->GetSkin(skin) && view->GetSkin(skin)->IsActive());
}

TEST_F(BuildingsTest, KeepTheirStepAndIgnoreUnknownOnes) {
    EXPECT_EQ(Shown("well"), "well_ruined ");
    game->Locations()->ProgressBuilding("well", "plain");
    EXPECT_EQ(Shown("well"), "well_ruined well_plain ") << "the old one goes behind the cloth";
    // Comes while the last change is still playing, and must neither stop it nor replace its
    // result.
    game->Locations()->ProgressBuilding("well", "no such step");
    Frame(180);
    EXPECT_EQ(Shown("well"), "well_plain ");
    Named("well")->StartTimedBuild(Shared<Quest>()); // which takes an hour
    Save()->SaveAll(false);
    LocationAssetManager::Instance()->UnloadLocation();
    Reload();
    // A timed build that was begun but not finished must not change the picture after loading.
    EXPECT_EQ(Shown("well"), "well_plain ");
}

TEST_F(LooksTest, ABuildingStaysWholeOnAScreenThatIsTurned) {
    Named("fountain")->OpenCustomizationWindow();
    Frame(90);
    // The window is open and the camera already set for a wide screen when it becomes narrow and
    // tall. Both sides of the building must then lie within the 720 pixels.
    engine::Screen::Resize(720, 1600);
    Frame(90);
    const Rect building = Named("fountain")->buildingView.As<DrawnBuilding>()->Bounds();
    const Ref<engine::Camera> camera = Game()->GetMainCamera()->MainCamera();
    EXPECT_GT(camera->WorldToScreen({building.x, building.y}).x, 0);
    EXPECT_LT(camera->WorldToScreen({building.Right(), building.y}).x, 720);
    // The size isn't part of the fixture, so it is put back for the tests that follow.
    engine::Screen::Resize(1280, 720);
}

TEST_F(LooksTest, OneThatWasOnlyTriedIsTakenOffAgain) {
    const auto window = Try("fountain", 1);
    Frame(30);
    EXPECT_EQ(Shown("fountain"), "fountain_frogs ");
    window->TryCloseWindowByEscapeButton();
    Frame(30);
    // Closing the window brings back the look that was there before, and trying one on costs
    // nothing.
    EXPECT_EQ(Shown("fountain"), "fountain_finished ");
    EXPECT_EQ(progress->Coins(), 1000);
}

TEST_F(LooksTest, GrowsToItsFullSizeThoughItIsChosenAtOnce) {
    const auto window = Try("flowers", 1);
    Frame(3);
    // Chosen after 3 frames, while the flowers are still growing. The beds must go on to full
    // height and not stay at the size they had at that moment.
    window->OnAcceptButtonClick();
    Frame(240);
    const auto beds = Named("flowers")->buildingView->Object().GetAllInChildren<engine::SpriteRenderer>();
    EXPECT_EQ(beds.size(), 4u);
    for (const auto& bed : beds) EXPECT_NEAR(bed->Object().LocalScale().y, 1, 0.01);
}

TEST_F(LooksTest, IsPaidOnceHoweverOftenYesIsTapped) {
    const auto window = Try("fountain", 1);
    window->OnAcceptButtonClick();
    window->OnAcceptButtonClick();
    Frame(150);
    Buy("fountain", 0);
    Buy("fountain", 1);
    Reload();
    EXPECT_EQ(Named("fountain")->CurrentSkin(), "frogs");
    // The 600 coins spent are for everything together: the second tap, going back to the first
    // look and choosing the frogs again must add nothing.
    EXPECT_EQ(progress->Coins(), 400);
}

TEST_F(LooksTest, IsNotBuiltWithoutItsPrice) {
    // One coin less than the 1800 the tower costs.
    progress->SetCoins(1799);
    Buy("house", 1);
    EXPECT_FALSE(Named("house")->buildInProgress);
    EXPECT_EQ(progress->Coins(), 1799);
}

TEST_F(LooksTest, IsHurriedByTheMinuteAndPaysItsStarsOnce) {
    game->FUE()->AddShowedFUE("TimedBuild"); // the first one costs nothing
    progress->SetCoins(2000);
    Buy("house", 1);
    Reload();
    const auto skip = ButtonOf<UIBuildingSkipTimeElement>("house");
    ASSERT_TRUE(skip);
    EXPECT_EQ(Shown("house"), "house_finished ");
    const int price = skip->CurrentSkipPrice();
    // About 29 minutes are left at 5 coins each, which makes 145; the tolerance is the price of
    // one minute.
    EXPECT_NEAR(price, 5 * 29, 5);
    skip->ButtonClick();
    skip->ButtonClick();
    // 2000 less 1800 for the tower leaves 200, and the two taps take the price once: at 145, 55
    // remain.
    EXPECT_EQ(progress->Coins(), 200 - price);

    Reload(); // before the coins have landed
    EXPECT_FALSE(ButtonOf<UIBuildingSkipTimeElement>("house"));
    const auto reward = ButtonOf<UIBuildingRewardElement>("house");
    ASSERT_TRUE(reward);
    // Hurrying finishes the house but doesn't pay its stars; they wait for a tap on the reward.
    EXPECT_EQ(game->GetStars(), 0);
    reward->ButtonClick();
    reward->ButtonClick();
    // Loads right after the taps, so the 3 stars must be kept from the tap on and not depend on an
    // animation reaching its end.
    Reload();
    Frame(200);
    EXPECT_FALSE(ButtonOf<UIBuildingRewardElement>("house"));
    EXPECT_EQ(game->GetStars(), 3);
    EXPECT_EQ(Shown("house"), "house_tower ");
}

TEST_F(LooksTest, StandsAtOnceIfItTakesNoTimeAndItsStarWaits) {
    progress->SetCoins(2000);
    Buy("cottage", 1);
    const std::string chosen = Shown("cottage");
    // Searched for within the text, because the building may show other pictures beside this one.
    EXPECT_NE(chosen.find("cottage_bun"), std::string::npos) << chosen;
    // The look stands at once, yet its star must be collected by hand, and the offer to do so has
    // to outlast the Reload.
    EXPECT_EQ(game->GetStars(), 0);
    Reload();
    EXPECT_EQ(Shown("cottage"), chosen);
    const auto reward = ButtonOf<UIBuildingRewardElement>("cottage");
    ASSERT_TRUE(reward);
    reward->ButtonClick();
    Frame(200);
    EXPECT_EQ(game->GetStars(), 1);
    EXPECT_EQ(Named("cottage")->CurrentSkin(), "bun");
    EXPECT_EQ(Shown("cottage"), chosen);
}

// ---- Looks that are won

static std::set<std::string> ToGet(Way way) {
    std::set<std::string> names;
    // Written as the building's name, a space and the look's name, as in "house tower".
    for (const auto& [house, skin] : LooksToGet(way)) names.insert(house->buildingName + " " + skin->name);
    return names;
}

TEST_F(BuildingsTest, ALookIsKeptThatWasWonBeforeItsBuildingStands) {
    Win(LookNamed("gazebo", "carousel"));
    Win(LookNamed("bench_1", "boat"));
    // The won look has to outlast two steps of the story, with a full save and load after each,
    // without showing or opening the building early.
    for (const char* step : {"untouched", "posts"}) {
        SCOPED_TRACE(step);
        game->Locations()->ProgressBuilding("gazebo", step);
        Save()->SaveAll(false);
        LocationAssetManager::Instance()->UnloadLocation();
        Reload();
        EXPECT_FALSE(Named("gazebo")->IsCustomizable()) << "the story hasn't finished it";
        EXPECT_FALSE(LookNamed("gazebo", "carousel").IsToGet());
    }
    EXPECT_EQ(Shown("bench_1"), "");
    game->Locations()->ProgressBuilding("bench_1", "there");
    Frame(180);
    // The step that finishes the bench puts the won look on it directly and opens it for choosing.
    EXPECT_EQ(Shown("bench_1"), "bench_boat ") << "nobody else opens it for looks";
    EXPECT_TRUE(Named("bench_1")->IsCustomizable());
}

// Whatever is won, the story finishes its houses itself.
TEST_F(BuildingsTest, NothingStandsBeforeTheStoryOpensIt) {
    for (auto quest = Quests().begin(); quest != Quests().end(); ++quest) {
        game->Locations()->CheatsProgress(quest->id);
        // With the story skipped to one quest, the buildings that later quests open must not stand
        // yet.
        for (auto later = quest + 1; later != Quests().end(); ++later)
            for (const QuestsDatabase::QuestBuilding& entry : later->buildings) {
                const bool isOpened = entry.state == "Customizeable";
                EXPECT_FALSE(isOpened && Named(entry.name)->Stands()) << quest->id << ": " << entry.name;
            }
        // What can be won at this point must belong to a building that is already open.
        for (const auto& [house, skin] : LooksToGet(Way::Win)) EXPECT_TRUE(house->IsCustomizable());
    }
}

TEST_F(LooksTest, OneThatIsWonWhileItIsBeingBuiltPaysItsStarsAllTheSame) {
    EXPECT_TRUE(ToGet(Way::Buy).contains("house tower"));
    progress->SetCoins(2000);
    Buy("house", 1);
    EXPECT_FALSE(ToGet(Way::Buy).contains("house stars")) << "one at a time";
    Win(LookNamed("house", "tower")); // drawn before
    // Winning the look completes the build that was under way and pays its 3 stars at once,
    // without a tap on a reward.
    EXPECT_EQ(game->GetStars(), 3);
    EXPECT_FALSE(Named("house")->buildInProgress);
    Frame(200);
    EXPECT_EQ(Shown("house"), "house_tower ");
}

TEST_F(LooksTest, WhatCanOnlyBeWonIsntForSale) {
    for (const char* prize : {"gazebo carousel", "flowers sunflowers"}) {
        // A look with its own event is in neither list, a free one is only in the list to buy, and
        // among those with a price some can be won and others not.
        EXPECT_FALSE(ToGet(Way::Buy).contains(prize));
        EXPECT_FALSE(ToGet(Way::Win).contains(prize)) << "it has its own event";
    }
    EXPECT_TRUE(ToGet(Way::Buy).contains("gate roses"));
    EXPECT_FALSE(ToGet(Way::Win).contains("gate roses")) << "it costs nothing";
    EXPECT_TRUE(ToGet(Way::Win).contains("flowers roses"));
    EXPECT_FALSE(ToGet(Way::Win).contains("house tower")) << "one saves for it";
}

// Content has none yet.
TEST_F(LooksTest, OneFromElsewhereSaysSoAndIsNotForSale) {
    LookNamed("house", "tower").skin->source = "a_feast";
    // Far more than the 1800 the tower costs, so it can't be the price that prevents the sale.
    progress->SetCoins(9000);
    const Ref<CustomizeBuildingDialog> window = Try("house", 1);
    const Ref<UICustomizeElementWithSource> look = window->Object().GetInChildren<UICustomizeElementWithSource>();
    ASSERT_TRUE(look);
    EXPECT_EQ(look->SkinOption()->name, "tower");
    EXPECT_TRUE(look->Object().FindBelow("source")->IsActiveSelf());
    window->OnAcceptButtonClick();
    Frame(150);
    EXPECT_EQ(progress->Coins(), 9000);
    EXPECT_EQ(Named("house")->CurrentSkin(), "finished");
}

TEST_F(LooksTest, TheJournalsCardLeadsToTheCheapest) {
    const Ref<BaseDialog>& window = Windows()->GetWindow("TheEndDialog");
    window->Open();
    Frame(60);
    for (const auto& card : window->Object().GetAllInChildren<StillToDo>())
        if (card->Object().Name() == "looks") card->Go();
    Frame(60);
    // Among the looks to get, the free one must be where the card leads, so the window that opens
    // is the gate's.
    EXPECT_TRUE(world.FindFirst<CustomizeBuildingDialog>()->Object().FindBelow("moon")) << "the gate's, for nothing";
}

// Saved before looks that wait for their building were kept.
TEST(OlderSave, HasItsHalfBuiltLookAndThoseThatWereWon) {
    // The saved game is needed as an object inside the test and not as its fixture. TestBody is
    // there because a test class can't be created without one.
    struct Garden : StartedGame {
        Garden() : StartedGame("renovating") {}
        void TestBody() override {}
    } garden;
    const auto named = [&](const char* name) { return garden.game->Locations()->GetBuildingByName(name); };
    EXPECT_EQ(named("gazebo")->CurrentSkin(), "carousel");
    EXPECT_EQ(named("bench_1")->CurrentSkin(), "boat");
    EXPECT_EQ(named("house")->CurrentSkin(), "finished");
    // The house was saved with its build done but not collected, so it still shows its old look.
    // Completing it pays the stars and puts the tower in place.
    ASSERT_TRUE(named("house")->IsWaitForGetReward());
    named("house")->BuildCompleteForce("tower");
    EXPECT_EQ(garden.game->GetStars(), 23);
    EXPECT_EQ(named("house")->CurrentSkin(), "tower");
}

TEST_F(LooksTest, LampsBurnInTheEveningOnly) {
    DayController& day = *LocationAssetManager::Instance()->dayController;
    // Gives the change of light 200 frames to finish before counting.
    const auto lamps = [&] {
        Frame(200);
        return world.FindAll<LightElement>().size();
    };
    EXPECT_EQ(lamps(), 0u);
    day.SetEvening();
    EXPECT_GT(lamps(), 8u);
    day.SetNight({});
    // Morning is called without a frame after night. The lamps must go out all the same and the
    // garden's tint must return to the default, with nothing left of the night.
    day.SetMorning("Orvina"); // in the middle of it
    EXPECT_EQ(lamps(), 0u);
    EXPECT_EQ(LocationAssetManager::Instance()->locations[0]->Get<engine::FadeGroup>()->Tint(), Color());
}
