/*
 * Lets the people of a simulated garden walk, talk, sit, be saved and be tapped, and checks what
 * is left after a number of frames. LifeTest supplies the heroine and a first frame; others are
 * made by name through the characters controller, and minds, movement and bubbles then act as
 * Frame is called. Some tests set quests, scenes or the clock directly, which brings about a state
 * without playing up to it. The scene is reached through Instance, so the test that starts it by
 * hand also ends it. The last test works on a settled garden with the whole story done.
 */
#include "support/garden_test.h"

#include "core/game/game_events_queue.h"
#include "engine/animation/clip_player.h"
#include "engine/draw/renderer.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/text.h"
#include "location/buildings/building_interact.h"
#include "location/characters/character_animator_controller.h"
#include "location/characters/main_character_ai.h"
#include "location/characters/movement_controller.h"
#include "location/characters/remarks.h"
#include "location/characters/transfer_forward_speed.h"
#include "location/decorations/decorations.h"
#include "location/environment/env_interaction_controller.h"
#include "location/ground.h"
#include "location/icons/dialogue_bubble.h"
#include "location/passers/passers_controller.h"
#include "persistence/bundles/location/location_asset.h"
#include "persistence/bundles/location/location_assets_holder.h"
#include "story/scenarios/action_manager.h"

namespace {

// Takes the heroine from the controller and lets one frame pass before the test begins. The Ref
// does not keep her alive: it turns empty once her object is gone, which the first test relies on.
struct LifeTest : GardenTest {
    LifeTest() {
        heroine = game->Characters()->mainCharacter;
        Frame();
    }
    Vector2 Place(const Ref<BaseCharacter>& who) const { return who->GetPosition().XY(); }
    Ref<BaseCharacter> heroine;
};

} // namespace

TEST_F(LifeTest, ANewGardenHasItsHeroineAndRemembersHer) {
    ASSERT_TRUE(heroine);
    EXPECT_EQ(heroine->GetPosition(), Vector3(9.1f, 70, 0));
    heroine->Object().SetPosition({12, 71});
    // Writes her place into the save. It has to come before Dispose, as afterwards there is nobody
    // left to read it from.
    game->Characters()->UpdateCharactersData();

    const Shared<CharactersBlock> save = game->Characters()->save;
    game->Characters()->Dispose();
    // The frame lets the disposed objects really go; after it the old Ref is empty.
    Frame();
    EXPECT_FALSE(heroine);
    game->Characters()->Initialize(save);
    // Belongs to the usual start and must neither put her back to (9.1, 70) nor make a second
    // heroine beside the loaded one.
    game->Characters()->LoadStartCharactersIdles();
    EXPECT_EQ(Place(game->Characters()->mainCharacter), (Vector2{12, 71}));
    EXPECT_EQ(game->Characters()->GetAllCharacters().size(), 1u);
}

TEST_F(LifeTest, WhoIsThereIsMovedInsteadOfMadeAgain) {
    // Gives her a walk to break off. If it went on after she was placed, she would not stand at
    // exactly (10, 71) 30 frames later.
    heroine->MovementController()->MoveToTarget({15, 71}, 1);
    const Ref<BaseCharacter> same = game->Characters()->CreateCharacterInScene("Orvina", {10, 71}, {}, false, {});
    EXPECT_EQ(same, heroine);
    Frame(30);
    EXPECT_EQ(Place(heroine), (Vector2{10, 71}));
    // A name nobody has yields an empty Ref, not a nameless character.
    EXPECT_FALSE(game->Characters()->CreateCharacterInScene("Nobody", {10, 71}, {}, false, {}));
    EXPECT_FALSE(game->Characters()->GetCharacterByName(""));
}

TEST_F(LifeTest, NobodyLeavesWhatHeDoesForAHouseOfWhichHeHasNothingToSay) {
    const Ref<MainCharacterAI>& mind = heroine->CharacterAI();
    QuestSystem::Instance()->GetQuestByName("training_1_gate")->status = QuestState::Complete; // now she strolls
    ASSERT_TRUE(FramesUntil([&] { return mind->GetCurrentAction() != nullptr; }));
    const Shared<ActionStage> before = mind->GetCurrentAction();
    // She has no remark about the well, so the tap must not interrupt her. The stage itself is
    // compared, so starting the same thing anew would fail as well.
    game->EnvironmentInterection()->InteractWithObj(*game->Locations()->GetBuildingByName("well")->buildingView);
    EXPECT_EQ(mind->GetCurrentAction(), before);
}

TEST_F(LifeTest, TheHeroineWalksWhereThePathIsTapped) {
    const Vector3 goal{9.6f, 73.6f}; // before the house, behind the fountain
    Tap(goal);
    EXPECT_FALSE(heroine->MovementController()->IsMoving()) << "the gate is closed";
    QuestSystem::Instance()->GetQuestByName("training_1_gate")->status = QuestState::Complete;
    Tap(goal);
    EXPECT_TRUE(heroine->MovementController()->IsMoving());
    // Counts the frames she spends inside a box 2 wide and 0.8 high about the basin. One such
    // frame is enough to fail.
    int behind = 0;
    // Ends after 900 frames even if she never arrives; the check of her distance to the goal then
    // fails instead of the test hanging.
    for (int i = 0; i < 900 && heroine->MovementController()->IsMoving(); ++i) {
        Frame();
        const Vector2 way = Place(heroine) - Vector2{9.72f, 71.2f}; // the fountain's basin
        behind += std::abs(way.x) < 1 && std::abs(way.y) < 0.4f;
    }
    EXPECT_EQ(behind, 0) << "she walked through the water";
    EXPECT_LT((Place(heroine) - goal.XY()).Length(), 0.1f);
    // What stands farther away is drawn before what is nearer.
    const auto fountain = world.Find("fountain/fountain_ruined")->Get<engine::SpriteRenderer>();
    // She stands at y 73.6, farther up than the fountain at about 71.2, so her order must be the
    // lower one to be drawn first.
    EXPECT_LT(heroine->Get<engine::SortingGroup>()->SortingOrder(), fountain->SortingOrder());
}

// Who carries or leads somebody gives him his pace, until he lets go.
TEST_F(LifeTest, WhoIsLedKeepsPace) {
    const auto finch = game->Characters()->CreateCharacterInScene("Finch", {12, 71}, {}, false, {});
    const auto led = finch->MovementController(), leads = heroine->MovementController();
    // Sits on the one who leads and passes her speed on to the target in each frame.
    const auto hand = heroine->Object().Add<TransferForwardSpeed>();
    hand->SetTransferTarget(led);
    leads->SetCurrentSpeed(3);
    Frame();
    EXPECT_EQ(led->GetCurrentSpeed(), 3);
    // Letting go only ends the passing on. Finch keeps the 3 he had last; he neither stops nor
    // follows her down to 1.
    hand->SetTransferTarget({});
    leads->SetCurrentSpeed(1);
    Frame();
    EXPECT_EQ(led->GetCurrentSpeed(), 3);
}

TEST_F(LifeTest, NobodyWalksThroughAnotherInAScene) {
    const Ref<BaseCharacter> finch = game->Characters()->CreateCharacterInScene("Finch", {12, 71}, {}, false, {});
    heroine->Object().SetPosition({10, 71});
    Frame(60); // until he stands
    ASSERT_FALSE(finch->MovementController()->IsMoving());
    const auto& scene = Assets::Scripts::Cutscene::ActionManager::Instance();
    scene->isRunning = true;
    scene->Pause(true); // or it would end at once, as nothing plays
    // Finch stands at (12, 71), right on the way from 10 to 14 and again on the way back, so both
    // walks need a detour.
    for (const Vector3 goal : {Vector3(14, 71), Vector3(10, 71.05f)}) {
        heroine->MovementController()->StepTo(goal, 2, -1);
        float nearest = 9;
        // Frame is called in the step of the loop, so the distance is measured before each frame,
        // the starting one included. The 9 is just larger than the first distance, 2.
        for (int i = 0; i < 600 && heroine->MovementController()->IsMoving(); ++i, Frame())
            nearest = std::min(nearest, Ground::Distance(heroine->GetPosition(), finch->GetPosition()));
        EXPECT_GT(nearest, 0.5f);
        // A detour must not cost accuracy: in a scene she has to end on the spot itself, within a
        // hundredth.
        EXPECT_LT((Place(heroine) - goal.XY()).Length(), 0.01f);
    }
    // The manager is not made by this test, so both settings are put back before it ends.
    scene->Pause(false);
    scene->isRunning = false;
}

// The bench stays where it is.
TEST_F(LifeTest, WhoWasDisturbedWhileSittingDoesNothingElseSeated) {
    CharactersController& people = *game->Characters();
    // Looks him up at each use, because the last case disposes of everybody and loads a new Finch.
    // A Ref kept from before would be empty by then.
    const auto finch = [&] { return people.GetCharacterByName("Finch"); };
    // Takes him into the cache, so that the last case can bring him back from the save.
    people.AddCharactersInCache(*people.CreateCharacterInScene("Finch", {12, 71}, {}, true, {}));
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"a tap", [&] { finch()->CharacterAI()->Interrupt(1); }},
        {"a scene",
         [&] {
             finch()->CharacterAI()->Pause(true);
             finch()->CharacterAI()->Pause(false);
         }},
        {"the game's end",
         [&] {
             people.UpdateCharactersData();
             const Shared<CharactersBlock> save = people.save;
             people.Dispose();
             Frame();
             people.Initialize(save);
         }},
    };
    // Each round waits until he is busy, sets him to sit, disturbs him and waits for his next
    // occupation. By then GetAnimBoolParam must no longer name the sitting, or he would do the
    // next thing seated.
    for (const auto& [what, disturb] : cases) {
        ASSERT_TRUE(FramesUntil([&] { return finch()->CharacterAI()->GetCurrentAction() != nullptr; }));
        finch()->AnimController()->PlayBoolAnimation("sit", true);
        disturb();
        ASSERT_TRUE(FramesUntil([&] { return finch()->CharacterAI()->GetCurrentAction() != nullptr; }));
        EXPECT_EQ(finch()->GetAnimBoolParam(), "") << what;
    }
}

TEST_F(LifeTest, TheCatSitsInAPictureOfItsOwn) {
    const Ref<BaseCharacter> cat = game->Characters()->CreateCharacterInScene("Marmalade", {12, 71}, {}, false, {});
    // Stops the cat's own mind, which could otherwise start another animation in between.
    cat->CharacterAI()->Pause(true);
    const auto isSeen = [&](const char* picture) { return cat->Object().FindBelow(picture)->IsActive(); };
    cat->AnimController()->PlayBoolAnimation("sit", true);
    EXPECT_TRUE(isSeen("sit") && !isSeen("art"));
    // The sitting stays switched on during the walk. It is only hidden while she moves, so nobody
    // has to set it again when she arrives.
    cat->MovementController()->StepTo({12.5f, 71}, 1, -1);
    // Five frames are too few for the way, so she is seen in the middle of it.
    Frame(5);
    EXPECT_TRUE(isSeen("art") && !isSeen("sit")) << "she walks";
    ASSERT_TRUE(FramesUntil([&] { return isSeen("sit"); })) << "and sits down again";
    cat->AnimController()->PlayBoolAnimation("sit", false);
    EXPECT_TRUE(isSeen("art") && !isSeen("sit"));
}

TEST_F(LifeTest, WhatLiesOnTopAnswersToATap) {
    camera->MoveCameraByTargetPositionImmediately({9.5f, 71.5f}, CommandPriority::Default);
    Frame(2);
    // Clears the nettles away so that they cannot catch the taps, and gives them 90 frames to go.
    game->Locations()->ProgressBuilding("nettles", "gone");
    Frame(90);
    int fountainTaps = 0;
    game->Locations()->GetBuildingByName("fountain")->buildingView->Get<BuildingInteract>()->OnTapped.Add(Action<>([&] {
        ++fountainTaps;
    }));
    Tap({9.1f, 71.2f}); // her face, before the fountain
    EXPECT_TRUE(world.FindFirst<UIDialogueBubble>());
    EXPECT_EQ(fountainTaps, 0);
    // At y 71.3 she is behind the fountain. The same pair of objects now lies the other way round,
    // and the tap has to go to the other one.
    heroine->Object().SetPosition({9.7f, 71.3f}); // behind it
    Frame(2);
    // The drawing order is brought up to date here. The tap goes by that order and would otherwise
    // judge by her old place.
    engine::Renderer::UpdateAll(); // as when it is drawn
    Tap({9.7f, 71.4f});
    EXPECT_EQ(fountainTaps, 1);
    // One tap has one receiver: what the fountain takes must not also send her walking.
    EXPECT_FALSE(heroine->MovementController()->IsMoving());
}

TEST_F(LifeTest, WhatTheHeroineSaysIsNeverCutOffAndPointsAtHer) {
    heroine->Object().SetPosition({9.7f, 74});
    // The first view has her near the middle, the second far to the right, where a bubble placed
    // without regard to the edge would stick out.
    for (const Vector2 view : {Vector2{9.5f, 71.5f}, Vector2{3, 74}}) {
        camera->MoveCameraByTargetPositionImmediately(view, CommandPriority::Default);
        Frame(2);
        Tap({9.7f, 74.6f});
        Frame(180);
        const Rect shown = world.FindFirst<UIDialogueBubble>()->elementRectTransform->WorldRect();
        const Vector2 corner{shown.Right(), shown.Top()};
        // Checks the right and the top edge of a 1280x720 screen, the two she is close to. The top
        // 60 pixels are kept free besides.
        EXPECT_LT(corner.x, 1280);
        EXPECT_LT(corner.y, 720 - 60) << "the counters are there";
        // Her position is at her feet; her face is about 0.9 above it.
        const Vector2 face = camera->MainCamera()->WorldToScreen(heroine->GetPosition() + Vector3(0, 0.9f)).XY();
        const Vector2 tail = world.Find("spokenTail")->Get<engine::RectTransform>()->WorldRect().Center();
        // Being nearer to her face than the middle of the bubble is what counts as pointing,
        // wherever the bubble was pushed to.
        EXPECT_LT((tail - face).Length(), (shown.Center() - face).Length()) << "it points at her";
    }
}

TEST_F(LifeTest, ADraggedViewIsNoTap) {
    Touch(1, Phase::Began, {640, 100});
    Frame();
    // Sixty pixels between touch and lift make this a drag, though it ends with a lifted finger
    // just as a tap does.
    Touch(1, Phase::Moved, {640, 160});
    Frame();
    Touch(1, Phase::Ended, {640, 160});
    Frame(2);
    EXPECT_FALSE(heroine->MovementController()->IsMoving());
}

TEST_F(LifeTest, PassersComeCrossTheGardenAndComeAgain) {
    const Ref<PassersController>& passers = PassersController::Instance();
    game->GardenSceneGameEventsQueue()->SetActive(false); // nobody calls the player over
    game->GoToProgress("music_3_thursday", false);
    passers->Initialize();
    // Each frame now counts for a tenth of a second, so the 6000 frames below make ten minutes.
    Clock::SetByHand(0.1);
    std::map<std::string, int> visits;
    std::set<std::string> there;
    for (int i = 0; i < 10 * 600; ++i) {
        Frame();
        std::set<std::string> now;
        for (const auto& [name, character] : game->Characters()->GetAllCharacters())
            if (character && character->ignoreSave) now.insert(name);
        // Counts arrivals, not frames: a name adds one only if it was missing in the frame before.
        // Somebody there in frames 1 to 50 and again from 90 has two visits.
        for (const std::string& name : now) visits[name] += !there.contains(name);
        there = now;
    }
    EXPECT_EQ(visits.size(), 12u);
    for (const auto& [name, count] : visits) EXPECT_GE(count, 2) << name;
    game->Characters()->UpdateCharactersData();
    // Passers are marked with ignoreSave, so even those in the garden at this moment must stay out
    // of the save.
    for (const auto& [name, count] : visits) EXPECT_FALSE(game->Characters()->IsCharacterInCacheByName(name));

    // While they are held, everybody leaves and nobody comes.
    passers->PauseSystem(true);
    // A minute of garden time, for those still on their way to walk out.
    Frame(10 * 60);
    for (const auto& [name, count] : visits) EXPECT_FALSE(game->Characters()->HasCharacterWithName(name));
}

// Seven people are made on one and the same point and later sent to one and the same goal, the two
// situations in which they would end up inside each other.
TEST_F(LifeTest, PeopleNeverStandInsideOneAnother) {
    const Vector3 place = game->WayPoints()->WaypointSystem()->GetPointById("fountain")->Position();
    std::vector<Ref<BaseCharacter>> people;
    for (const char* name : {"Finch", "Maud", "Teodor", "Juniper", "Ysolde", "Rook", "Vesper"})
        people.push_back(game->Characters()->CreateCharacterInScene(name, place, {}, false, {}));
    const auto expectRoom = [&] {
        for (const auto& one : people)
            for (const auto& other : people)
                if (one != other) {
                    EXPECT_GT(Ground::Distance(one->GetPosition(), other->GetPosition()), 0.55f) << one->characterName;
                }
    };
    // No frame has passed yet, so the room has to be made when they are created, not by pushing
    // them apart later.
    expectRoom();
    const Vector3 goal = game->WayPoints()->WaypointSystem()->GetPointById("well")->Position();
    for (const auto& one : people) one->MovementController()->MoveToTarget(goal, 2);
    Frame(60 * 15);
    // They cannot all stand on the goal and keep 0.55 apart, so being within 3 of it is enough.
    for (const auto& one : people) EXPECT_LT(Ground::Distance(one->GetPosition(), goal), 3);
    expectRoom();
}

TEST_F(LifeTest, ALineOfTheStoryIsNotTalkedOver) {
    // The true makes the search include the bubble while it is hidden.
    const auto bubble = world.FindFirst<UIDialogueBubble>(true);
    const auto line = [&] { return bubble->GetInChildren<engine::Text>(true)->GetText(); };
    bubble->Show(heroine, "story", int(ActionPriorityWeight::Quest), false);
    // Its priority is below that of the line on show, so the call changes nothing, and the text is
    // not kept for later either.
    bubble->Show(heroine, "idle", int(ActionPriorityWeight::Default), false);
    EXPECT_EQ(line(), "story");
    // Hiding also gives up the priority of the line. Without that, the idle line would be turned
    // away for good.
    bubble->Hide();
    bubble->Show(heroine, "idle", int(ActionPriorityWeight::Default), false);
    EXPECT_EQ(line(), "idle");
}

TEST_F(LifeTest, WhatSomebodySaysStaysUntilASlowReaderIsThrough) {
    world.FindFirst<Remarks>()->SetEnabled(false); // nobody says anything unasked
    const auto bubble = world.FindFirst<UIDialogueBubble>(true);
    bubble->Show(heroine, std::string(80, 'w'), int(ActionPriorityWeight::SpecialIdle), false);
    // Starts the time that depends on the text. For 80 letters the bubble must outlast 7 seconds,
    // 420 frames, and be gone after 8.
    bubble->HideOnceRead();
    Frame(60 * 7);
    EXPECT_TRUE(bubble->IsActive());
    Frame(60);
    EXPECT_FALSE(bubble->IsActive());
}

// FindAll passes over what is inactive. A sprite placed outside the holder would stay on and be
// found; the first check makes sure that there was something to switch off.
TEST_F(GardenTest, IsSwitchedOffAsAWhole) {
    EXPECT_FALSE(world.FindAll<engine::SpriteRenderer>().empty());
    LocationAssetsHolder::Instance()->Object().SetActive(false);
    EXPECT_TRUE(world.FindAll<engine::SpriteRenderer>().empty());
}

TEST_F(LifeTest, SomebodyFromABundleStandsOnlyWhereHeBelongs) {
    const std::tuple<int, size_t> cases[] = {{0, 1}, {1, 1}, {2, 0}}; // the story is in the first location
    for (const auto& [location, count] : cases) {
        const auto place =
            Read<LocationAsset>(R"(<LocationAsset bundleName="gardenscene" assetName="tap_leaves" locationIndex=")" +
                                std::to_string(location) + R"("/>)");
        // Asked twice on purpose: the second call must not add a second child.
        place->InstantiateObj();
        place->InstantiateObj();
        EXPECT_EQ(place->Object().ChildCount(), count) << location;
        place->Object().SetActive(false);
        Frame();
        // Switching the place off takes the child away altogether instead of only hiding it; one
        // frame is allowed for that.
        EXPECT_EQ(place->Object().ChildCount(), 0u);
    }
}

// Entries and exits are counted: two enter and two leave. The first exit leaves one inside and
// sway goes on; only the second brings the count to nothing and starts float.
TEST_F(LifeTest, ThingsMoveWhileAnybodyIsThere) {
    const auto bush = Read<OnTriggerAnimatedObjectControll>(R"(<OnTriggerAnimatedObjectControll with="ClipPlayer"
        clips="gardenscene/sway;gardenscene/float" clipDataOnEnter="sway" clipDataOnExit="float"/>)");
    const auto player = bush->Get<engine::ClipPlayer>();
    std::string played;
    const auto note = [&] { played += player->Current() + " "; };
    bush->OnTriggerEnter(*heroine);
    note();
    bush->OnTriggerEnter(*heroine);
    note();
    bush->OnTriggerLeave(*heroine);
    note();
    bush->OnTriggerLeave(*heroine);
    note();
    EXPECT_EQ(played, "sway sway sway float ");
}

// Starts from the settled save and marks each quest complete, so that no remark is held back by a
// quest still open.
struct AfterTheStory : StartedGame {
    AfterTheStory() : StartedGame("settled") {
        for (const auto& [id, quest] : QuestSystem::Instance()->allQuests) quest->status = QuestState::Complete;
    }
};

// Asks four times a day for 60 days, moving the calendar only forward, and keeps for each remark
// the day it was last heard.
TEST_F(AfterTheStory, RemarksAreNewOnThreeDaysOfFourAndRestForAWeek) {
    Save()->Progress()->retention = 200;
    const std::vector<std::string> people{"Orvina", "Finch", "Maud"};
    std::map<std::string, int> said;
    std::set<int> daysWithNews;
    for (int day = 0; day < 60; ++day)
        for (int hour = 8; hour < 12; ++hour) {
            Clock::SetCalendar((20'000 + day) * 86'400.0 + hour * 3600);
            const std::string remark = Remarks::Next(people, false);
            if (remark.empty()) continue;
            const auto [last, isNew] = said.try_emplace(remark, day);
            // Reads the day of the last time and stores today's in one step. For a new remark the
            // result is 0, which the check below does not use.
            const int rest = day - std::exchange(last->second, day);
            // A new remark must be the first new one of its day, since a second insert of that day
            // fails. An old one needs seven days: heard on day 3, it may return on day 10 but not
            // on day 9.
            EXPECT_TRUE(isNew ? daysWithNews.insert(day).second : rest >= 7) << remark;
            // Next only proposes; Remember records that the remark was said, and later proposals
            // depend on it.
            Remarks::Remember(remark);
        }
    // Three days of four: 60 * 3 / 4 = 45.
    EXPECT_EQ(daysWithNews.size(), 45u);

    std::string before;
    for (int tap = 0; tap < 40; ++tap) {
        // Forty taps five seconds apart on the day after the loop. Here an answer may come back
        // soon, but not twice in a row.
        Clock::SetCalendar(20'060 * 86'400.0 + tap * 5);
        const std::string remark = Remarks::Next({"Finch"}, true);
        EXPECT_NE(remark, before);
        Remarks::Remember(before = remark);
    }
}
