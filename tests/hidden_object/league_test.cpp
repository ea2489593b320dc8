// The older game's speed league and its lessons, on this device.
#include "core/composition/dependency_injector.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "data/older_game/data_hanler.h"
#include "data/older_game/game_values.h"
#include "engine/text/base64.h"
#include "hidden_object/classic/league/league_events.h"
#include "hidden_object/classic/league/speed_event_controller.h"
#include "hidden_object/classic/lessons/tutorial_manager.h"
#include "network/api/game_server_api.h"
#include "support/game_test.h"
#include "support/local_server.h"

using namespace SpeedEvents;
using Step = SpeedEventTutorialStep;

namespace {

// Runs the league against a server inside the test, with the connection declared reachable. The
// address has to be set before the API instance is made. The destructor shuts the controller down
// before it clears what the controller was given, and puts the global settings back for other
// tests.
struct League : GameTest {
    League() {
        Restart();
        GeneralSettings::givenServer = web.Url();
        engine::Web::SetReachable(true);
        GameServerAPI::CreateInstance(true);
        engine::AssetStore::Open("oldergame");
    }
    ~League() override {
        controller.DeInit();
        DependencyInjector::ClearCache();
        DataHanler::Forget();
        GeneralSettings::givenServer.clear();
        engine::Web::SetReachable({});
    }
    // Stands for the end and new start of the game: injected objects and loaded data are dropped,
    // so whatever is asked for next has to come from the files.
    static void Restart() {
        DependencyInjector::ClearCache();
        DataHanler::Forget();
    }
    static SpeedEventRepository& Memory() { return DataHanler::Data().speedEventRepository; }
    static SpeedEventModel& Model() { return DataHanler::Data().speedEventModel; }
    static int Coins() { return GameValues::GetValueCount(GameValueType::coins); }

    // Plays the service. The method is recognised by its name anywhere in the request, and
    // anything unknown is answered with null. Tests steer it through runs, rewards and league, and
    // read what arrived from rewardsSet and inserted.
    std::string Answer(const std::string& request) {
        const auto asks = [&](const char* method) { return request.find(method) != request.npos; };
        std::string data = "null";
        if (asks("progress/get")) data = runs ? R"({"r":[{"id":17,"ext":3600}]})" : R"({"r":[]})";
        if (asks("rewards/get")) data = rewards;
        if (asks("league/get")) data = league;
        if (asks("rewards/set")) ++rewardsSet;
        // The body begins after the empty line that ends the headers, and the 4 skips that line's
        // own characters.
        if (asks("progress/insert")) inserted = request.substr(request.find("\r\n\r\n") + 4);
        return LocalServer::Reply(R"({"status":"ok","data":)" + data + "}");
    }
    // Lowers the flag first, so that the wait can't be met by an earlier round, and allows the
    // service to be asked again. True only says that the start came to an end, which it also does
    // without a connection or an event.
    bool Initialize() {
        Model().IsEventInitialized.SetValue(false);
        Memory().SetAllowNextRemoteInit();
        EventBus::Raise(InitSpeedEventEvent());
        return FramesUntil([] { return Model().IsEventInitialized.Value(); });
    }

    std::atomic<bool> runs = true;
    std::string rewards = R"({"r":{}})";
    // Names travel as base64. The first one holds markup, and the second isn't base64 at all. The
    // player's own score is negative, so a score known to the device has to win over it.
    std::string league = R"({"r":{"tp":0,"gid":1,"plr":[
        {"fid":"5","n":")" +
                         engine::ToBase64("<b>Anna</b>") + R"(","pos":1,"tck":70,"rmp":{"1":70},"pt":0,"me":false},
        {"fid":"6","n":"?","pos":2,"tck":-7,"rmp":{"1":-7},"pt":0,"me":true}]}})";
    std::atomic<int> rewardsSet = 0;
    std::string inserted;
    // Declared after the values that Answer uses and before the controller. Members are destroyed
    // in reverse, so the controller goes first, then the server, then the values.
    LocalServer web{[this](const std::string& request) { return Answer(request); }};
    SpeedEventController controller;
};

} // namespace

TEST_F(League, TheBestPlayOfEachRoomCounts) {
    Memory().Init();
    Model().EventId.SetValue(17);
    ASSERT_EQ(Memory().GetRoomProgresses().size(), 3u);
    const int room = Memory().GetRoomProgresses().begin()->first;
    // Plays of 7, 5 and 9 items in the same room give a score of 9, the best one, and not their
    // sum of 21.
    Memory().AccumulateItems(7, room);
    EXPECT_TRUE(Memory().IsLastBestResult());
    Memory().AccumulateItems(5, room);
    EXPECT_FALSE(Memory().IsLastBestResult());
    Memory().AccumulateItems(9, room);
    Model().EventId.SetValue(17); // the same again changes nothing
    EXPECT_EQ(Memory().GetLocalPlayerScore(), 9);
    DataHanler::InvokeSaveData();

    Restart();
    // Saving right after a restart, with nothing loaded yet, mustn't put an empty state in place
    // of the saved 9.
    DataHanler::InvokeSaveData(); // before it was read, nothing is written over it
    Memory().Init();
    EXPECT_EQ(Memory().GetLocalPlayerScore(), 9);
    EXPECT_EQ(Memory().GetEventId(), 17);
    // Another event id begins a new count, whereas setting the same id above left the score alone.
    Model().EventId.SetValue(18);
    EXPECT_EQ(Memory().GetLocalPlayerScore(), 0);
}

TEST_F(League, AGroupIsFilledUpAndRanked) {
    controller.Init();
    Model().Tutorial.SetValue(Step::Done);
    ASSERT_TRUE(Initialize());
    ASSERT_TRUE(Model().IsEventAvailable.Value());
    ASSERT_TRUE(FramesUntil([] { return !Memory().IsPutingItems(); })); // only one is on its way at a time
    Memory().AccumulateItems(35, Memory().GetRoomProgresses().begin()->first);
    // Without this the second start could go by what the first one fetched, and the 35 wouldn't be
    // sent.
    Memory().ResetCache();
    ASSERT_TRUE(Initialize());
    ASSERT_TRUE(FramesUntil([this] { return inserted.find("\"tck\":35") != inserted.npos; })) << inserted;
    ASSERT_TRUE(Model().Player.Value());
    // The service still answers with -7 for this player.
    EXPECT_EQ(Model().Player.Value()->Items.Value(), 35) << "what this device knows is never shown lower";

    const PlayerList& players = Model().League.Value()->Players.Collection();
    // The service names two players, so eighteen are made up to fill the group.
    EXPECT_EQ(players.size(), 20u);
    // The highest int makes the first player differ from it, which starts the places at 1. The
    // place then grows only where the score changes: 70, 35, 35, 20 have to be placed 1, 2, 2, 3.
    int place = 0, items = INT_MAX;
    for (const auto& player : players) {
        EXPECT_LE(player->Items.Value(), items);
        place += player->Items.Value() != items;
        EXPECT_EQ(player->Position.Value(), place) << "places have no gaps";
        items = player->Items.Value();
    }
    // After the loop this holds the score of the last player.
    EXPECT_EQ(items, 2) << "the weakest are made up to hold 5, 4, 3 and 2";
}

TEST_F(League, ARewardIsPaidOnceThoughNobodyHearsOfIt) {
    controller.Init();
    Model().Tutorial.SetValue(Step::Done);
    // No event runs any more, but the service lists a reward for 17 that wasn't paid. The league
    // answer puts the player first in it.
    runs = false;
    rewards = R"({"r":{"17":false,"9":true}})";
    league = R"({"r":{"tp":0,"gid":1,"plr":[{"fid":"6","n":"","pos":1,"tck":500,"rmp":{},"pt":0,"me":true}]}})";
    ASSERT_TRUE(Initialize());
    ASSERT_TRUE(Model().IsRewardsAvailable.Value());
    ASSERT_EQ(Model().Player.Value()->Position.Value(), 1);
    const int before = Coins();
    EventBus::Raise(SubmitEventRewardStateEvent());
    // The first place is worth 1000 coins.
    EXPECT_EQ(Coins(), before + 1000);
    DependencyInjector::ClearCache(); // the game ends before the service has answered

    Restart();
    EXPECT_EQ(Coins(), before + 1000);
    // Set back so that only a report made after the restart can satisfy the wait below.
    rewardsSet = 0;
    Memory().Init();
    Model().Tutorial.SetValue(Step::Done);
    ASSERT_TRUE(Initialize());
    // The service still answers false for 17, so what the device has saved has to decide. Going by
    // the answer would pay the 1000 a second time.
    EXPECT_FALSE(Model().IsRewardsAvailable.Value()) << "paid, though the service says otherwise";
    EXPECT_TRUE(FramesUntil([this] { return rewardsSet > 0; })) << "and now it hears of it";
    EventBus::Raise(SubmitEventRewardStateEvent());
    EXPECT_EQ(Coins(), before + 1000);
}

// No feature tells of another account. Whoever does finds this: the device's finds go to the new account's league,
// and what that account has found elsewhere comes here.
TEST_F(League, AnotherAccountGoesOnWithWhatWasFound) {
    controller.Init();
    Model().Tutorial.SetValue(Step::Done);
    ASSERT_TRUE(Initialize());
    const int room = Memory().GetRoomProgresses().begin()->first;
    Memory().AccumulateItems(35, room);
    Memory().ResetCache();
    ASSERT_TRUE(Initialize());
    ASSERT_TRUE(Model().Player.Value());
    league = "null"; // the other account is in none yet
    // The 35 was sent once already for the first account, so the text is emptied to make sure that
    // it is sent again.
    inserted.clear();
    Memory().ResetCache();
    EventBus::Raise(AccountChangedEvent(true));
    ASSERT_TRUE(FramesUntil([this] { return inserted.find("\"tck\":35") != inserted.npos; })) << inserted;
    // A change to an account that isn't a guest's leaves the finished lessons finished.
    EXPECT_EQ(Model().Tutorial.Value(), Step::Done);

    league = R"({"r":{"tp":0,"gid":1,"plr":[{"fid":"6","n":"","pos":1,"tck":70,"rmp":{")" + std::to_string(room) +
             R"(":70},"pt":0,"me":true}]}})";
    // A changed event id drops the device's own score, so the 70 awaited below can only have come
    // from the service's answer for this room.
    Model().EventId.SetValue(0);
    EventBus::Raise(AccountChangedUpdateLeague());
    EXPECT_TRUE(FramesUntil([] { return Memory().GetLocalPlayerScore() == 70; })) << Memory().GetLocalPlayerScore();

    EventBus::Raise(AccountChangedEvent(false)); // a guest begins with the lessons
    EXPECT_TRUE(FramesUntil([] { return Model().Tutorial.Value() == Step::Initial; }));
}

TEST_F(League, WithoutAConnectionEverythingIsAnsweredAtOnce) {
    engine::Web::SetReachable(false);
    controller.Init();
    // Being initialised and having an event are two things: the start has to end even if nobody
    // can be asked, or whoever waits for it would wait forever.
    EXPECT_TRUE(Initialize());
    EXPECT_FALSE(Model().IsEventAvailable.Value());
    // The name can't reach the service now, so it mustn't be marked as saved there.
    EventBus::Raise(NickNameChangedEvent("Juniper"));
    EXPECT_FALSE(Memory().IsPlayerNameSaved());
    engine::ExpectedErrors errors;
    // Intro isn't the step that the lessons stand at, so reporting it as done is refused and the
    // state stays as it was.
    EventBus::Raise(SpeedEventTutorialDoneEvent(Step::Intro));
    EXPECT_EQ(Model().Tutorial.Value(), Step::Initial) << "nobody has shown it";
    Model().Tutorial.SetValue(Step::Rules);
    // Done follows Rules directly here, because a name was given above.
    EventBus::Raise(SpeedEventTutorialDoneEvent(Step::Rules));
    EXPECT_EQ(Model().Tutorial.Value(), Step::Done) << "who has a name isn't asked for one";
}

// ---- One save of many files

TEST_F(League, AnEndBetweenTwoFilesCostsNothing) {
    GameValues::AddCoins(1, false);
    DataHanler::Data().tutorial.data().hoTutorialCompleted = true;
    DataHanler::Data().tutorial.data().DataChanged();
    DataHanler::InvokeSaveData();
    // The common file is there only while a save is under way, so none may be left after a
    // complete one.
    EXPECT_FALSE(engine::Files::Exists(folder + "/SavedTogether.json"));
    // The game ended when one of two files was written.
    engine::Files::Write(folder + "/SavedTogether.json",
                         R"({"TutorialData":"{\"boosterKeyCompleted\":true}","GameValuesData":"{\"c\":77}"})");
    // The coins' own file still holds the state from the save above, so the 77 can only be read
    // from the common file.
    engine::Files::Write(folder + "/TutorialData.json", R"({"boosterKeyCompleted":true})");
    Restart();
    EXPECT_EQ(Coins(), 77);
    EXPECT_TRUE(DataHanler::Data().tutorial.data().boosterKeyCompleted);
    // Once its contents are taken over, the common file has to go, or a later start would bring
    // these old values back.
    EXPECT_FALSE(engine::Files::Exists(folder + "/SavedTogether.json"));
}

// ---- Lessons

TEST_F(League, LessonsWaitForTheirActionAndAreOverOnce) {
    // Builds the lessons' scene as entering a room would, and gives it two frames to start a
    // lesson by itself.
    const auto enter = [this] {
        const Ref<SceneObject> scene = engine::AssetStore::Get<engine::Layout>("oldergame", "Lessons")->Make();
        Frame(2);
        return scene;
    };
    Ref<SceneObject> scene = enter();
    const Ref<TutorialManager>& lessons = TutorialManager::Instance();
    ASSERT_TRUE(lessons->IsWorking()) << "the first level teaches";
    EXPECT_EQ(lessons->GetWaitedAction(), CompleteActionType::TapAnyArea);
    EXPECT_EQ(DataHanler::Data().hoTempData.currentTutorialAct, 1);
    // An action that isn't awaited has to leave the lesson where it is, or the next one would be
    // taken for the wrong act.
    lessons->SendAction(CompleteActionType::UseKeyBooster, true); // isn't what it waits for
    lessons->SendAction(CompleteActionType::TapAnyArea, true);
    EXPECT_EQ(lessons->GetWaitedAction(), CompleteActionType::TapOnHO);
    EXPECT_TRUE(lessons->CheckHoItem("teapot")) << "any thing will do";
    WaitTapHO only;
    only.index = "spoon";
    // Narrows the awaited tap to one item. Until then any item was accepted, and from now on the
    // teapot is refused.
    lessons->SetWaitHOId(only);
    EXPECT_FALSE(lessons->CheckHoItem("teapot"));
    // The order matters, since each action is only taken by the act that waits for it. Completing
    // the level ends the lesson.
    for (const auto action :
         {CompleteActionType::TapOnHO, CompleteActionType::TapAnyArea, CompleteActionType::TapHintButton,
          CompleteActionType::TapAnyArea, CompleteActionType::CompleteHOLevel})
        lessons->SendAction(action, true);
    EXPECT_FALSE(lessons->IsWorking());
    EXPECT_TRUE(TutorialDataChecker::IsCompleted(TutorialType::HOTutorial));

    scene->Destroy();
    Frame();
    // The first lesson is saved as completed, so the same scene now goes on to the one about the
    // task window.
    scene = enter();
    EXPECT_TRUE(lessons->IsWorking()) << "the next room says where tasks stand";
    EXPECT_EQ(DataHanler::Data().hoTempData.currentTutorial, TutorialType::TaskWindowTutorial);
    lessons->SendAction(CompleteActionType::TapAnyArea, true);
    EXPECT_TRUE(TutorialDataChecker::IsCompleted(TutorialType::TaskWindowTutorial));

    // Each other one has acts, ends by them, and isn't shown twice.
    for (int type = int(TutorialType::RenovateItemTutorial); type <= int(TutorialType::HOBoosterFastStartTutorial);
         ++type) {
        lessons->LaunchTutorial(TutorialType(type));
        ASSERT_TRUE(lessons->IsWorking()) << type;
        Frame();
        // Sends whatever the lesson waits for, and that one action has to end it.
        lessons->SendAction(lessons->GetWaitedAction(), true);
        EXPECT_FALSE(lessons->IsWorking()) << type;
        // Where FlagOf gives nothing after the lesson, no second launch is tried. The others have
        // to refuse it.
        if (!DataHanler::Data().tutorial.data().FlagOf(TutorialType(type))) continue;
        lessons->LaunchTutorial(TutorialType(type));
        EXPECT_FALSE(lessons->IsWorking()) << type;
    }
    scene->Destroy();
}
