/*
 * Sends typed analytics events, tutorial steps and web page events through their real services and
 * checks what arrives at the other end. For the first two, Told takes the place of the native core
 * and records names and JSON; News() empties that record as it reads, so checks on single events
 * come before it. The step tests hang nodes on a sequence, have them numbered and then ask each
 * node for its steps. The web test uses a local server instead and runs frames until the answers
 * are there.
 */
#include "analytics/analytics_settings.h"
#include "analytics/tutorials/tutorial_steps_sequence.h"
#include "analytics/typed/analytics_handler.h"
#include "analytics/typed/back_office_adapter.h"
#include "analytics/web/analytics_web.h"
#include "engine/assets/asset_store.h"
#include "story/quests/quest.h"
#include "story/scenarios/action_stage.h"
#include "support/local_server.h"
#include "told.h"

#include <mutex>

namespace {

namespace Typed = Quillon::Services::AnalyticsService;

// The order of the members matters: handler is built from service and converters, so both have to
// be declared before it.
struct TypedEventsTest : ToldGame {
    AnalyticsHandlers::ConverterContainer converters;
    Typed::AnalyticsService service;
    AnalyticsHandlers::AnalyticsHandler handler{service, converters};
};

TEST_F(TypedEventsTest, LeadAQuestToTheBackOffice) {
    using Quest = AnalyticsHandlers::Events::GetQuestEvent;
    // The same object comes back for the same type, so this reference stays good over all sends,
    // and its fields are filled again each time round.
    Quest& quest = handler.GetEvent<Quest>();
    EXPECT_EQ(&quest, &handler.GetEvent<Quest>());
    handler.SendEvent(quest); // nobody listens yet
    service.Initialize();
    for (const int id : {7, 8}) {
        quest.QuestId = id;
        quest.GameDay = 3;
        handler.SendEvent(quest);
        EXPECT_TRUE(told->events.back().Says("\"QuestId\":" + std::to_string(id))) << told->events.back().data;
    }
    EXPECT_TRUE(told->events.back().Says(R"("CDN":1)") && told->events.back().Says(R"("GameDay":3)"));
    handler.SendEvent(handler.GetEvent<AnalyticsHandlers::Events::InitializeUserEvent>()); // has no converter
    // Two names for four sends: the one before Initialize and the one without a converter left no
    // trace.
    EXPECT_EQ(News(), "QuestGet QuestGet ");
}

TEST_F(TypedEventsTest, ReachEachSubscriberOfTheirOwnClassOnce) {
    struct Listener : Watched {
        void Fail(const Typed::Events::LevelUpEvent&) { throw std::runtime_error("no"); }
        void Hear(const Typed::Events::LevelUpEvent& event) { heard += event.LevelUps; }
        int heard = 0;
    } listener;
    engine::ExpectedErrors errors;
    // Fail throws on every event, yet Hear must still get it; the exception of one subscriber must
    // not keep the others from hearing.
    service.Subscribe<Typed::Events::LevelUpEvent>({&listener, &Listener::Fail});
    // The second round offers a token that is already there. It is refused with an error, so one
    // event of 4 levels brings heard to 4 and not to 8.
    for (int twice = 0; twice < 2; ++twice)
        service.Subscribe<Typed::Events::LevelUpEvent>({&listener, &Listener::Hear});
    EXPECT_TRUE(errors.Contains("Subscription already contain token."));
    Typed::Events::LevelUpEvent event;
    event.LevelUps = 4;
    // The event goes out by a pointer to its base, so the service has to find the subscribers by
    // what the object is, not by the type of the pointer.
    const Typed::BaseAnalyticsEvent* known = &event;
    service.Send(known);
    // Neither a null pointer nor an event of another class may reach the listener; heard stays at
    // 4.
    service.Send(nullptr);
    const Typed::Events::GetQuestEvent other;
    service.Send(&other);
    EXPECT_EQ(listener.heard, 4);
    service.Unsubscribe<Typed::Events::LevelUpEvent>({&listener, &Listener::Hear});
    service.Send(known);
    EXPECT_EQ(listener.heard, 4);

    event.UserInventory.CoinsCount = 5;
    event.Clear();
    // The sum is -3 when each of the three is -1, the value that empty events also carry further
    // down. Coins left at 5 would make it 3, so this shows that Clear reaches into the inventory
    // too.
    EXPECT_EQ(event.LevelUps + event.UserInventory.CoinsCount + event.Version, -3);
}

TEST_F(TypedEventsTest, AreNotTakenByAnAdapterThatIsOff) {
    for (PlatformSettings& platform : ResourceManager::GetAnalyticsSettings()->platformSettings)
        platform.enabledBackOfficeAnalytics = false;
    // A service of its own, initialized only after the switches are off, so that whatever it reads
    // from the settings then is already false.
    Typed::AnalyticsService silent;
    silent.Initialize();
    const Typed::Events::GetQuestEvent quest;
    silent.Send(&quest);
    EXPECT_EQ(News(), "");
}

// E is deduced from the base class of the handler, so a call names just the handler. The event is
// default-built, which shows what fields that nobody filled look like when they are told.
template <class E> void HandleEmpty(Typed::Adapters::BackOffice::BackOfficeHandler<E>&& handler) {
    handler.Handle(E());
}

TEST_F(TypedEventsTest, HaveNamesOfTheBackOfficesOwn) {
    using namespace Typed::Adapters::BackOffice;
    HandleEmpty(BuyFurnitureHandler());
    HandleEmpty(CollectRewardHandler());
    HandleEmpty(CompleteQuestHandler());
    HandleEmpty(InAppPurchaseHandler());
    HandleEmpty(LevelUpHandler());
    HandleEmpty(OpenClubTournamentWindowHandler());
    HandleEmpty(OpenNewHiddenObjectHandler());
    HandleEmpty(OpenTopScoreWindowHandler());
    HandleEmpty(OpenWindowHandler());
    HandleEmpty(SpendBoosterHandler());
    // The positions follow the calls above: 1 is the collected reward, 2 the completed quest, the
    // last one the spent boosters. A new call has to go where it doesn't shift them.
    EXPECT_TRUE(told->events.at(1).Says(R"("LanternBooster":-1)")) << told->events[1].data;
    EXPECT_TRUE(told->events.back().Says(R"("sequencenumber":-1)")) << told->events.back().data;
    EXPECT_FALSE(told->events.at(2).Says("Cheater")) << told->events[2].data;
    EXPECT_EQ(News(), "FurnitureBuy RewardCollect QuestComplete InAppPurchase LevelUp ClubTournamentWindowOpen HOOpen "
                      "TopScoreWindowOpen WindowOpen BoostersSpend ");
}

// ---- The way that new players take

struct StepsTest : ToldGame {
    // Nodes are numbered in the order in which they are added, so the order of the Add calls in a
    // test decides its numbers.
    template <class Node> Shared<Node> Add() {
        const auto node = MakeShared<Node>();
        way->nodes.push_back(node);
        return node;
    }
    const Shared<TutorialStepsSequence> way = MakeShared<TutorialStepsSequence>();
};

TEST_F(StepsTest, AreNumberedOverTheWholeWay) {
    const auto quest = Add<QuestTutorialStepsNode>();
    quest->stagesCount = 3;
    const auto level = Add<Match3LevelTutorialStepsNode>();
    const auto lesson = Add<Match3FUETutorialStepsNode>();
    lesson->fueSteps = 2;
    way->RecalculateStepsManual();
    std::string ranges;
    for (const auto& node : way->nodes)
        ranges += std::to_string(node->MinStep) + "-" + std::to_string(node->MaxStep) + " ";
    // Each node begins where the one before ended: the quest of 3 stages takes five steps, the
    // level two, the lesson of 2 parts six.
    EXPECT_EQ(ranges, "1-5 6-7 8-13 ");
    EXPECT_EQ(quest->GetStepForStart(), 2);
    // Counted from the lesson's first step, 8: part 0 without the flag is 8 + 1 = 9, part 1 with
    // it is 8 + 1 + 2 + 1 = 12.
    EXPECT_EQ(lesson->TryGetFUEStep(0, false), 9);
    EXPECT_EQ(lesson->TryGetFUEStep(1, true), 12);
    EXPECT_EQ(lesson->GetDebugStrings().size(), 6u);
    engine::ExpectedErrors errors;
    // With two parts only 0 and 1 are valid. An index behind them gives -1 and an error, as does
    // the journal of a quest that starts by itself.
    EXPECT_EQ(lesson->TryGetFUEStep(2, false), -1);
    quest->autoStartQuest = true;
    EXPECT_EQ(quest->GetStepForJournal(), -1);
    EXPECT_TRUE(errors.Contains("NOT VALID STEP") && errors.Contains("Journal is absent"));
}

TEST_F(StepsTest, OfAQuestFollowItsScenes) {
    // The first quest that ends with two actions which count.
    const auto quest = Add<QuestTutorialStepsNode>();
    std::vector<Shared<ScActionBase>> counting;
    for (const auto& [id, each] : QuestSystem::Instance()->allQuests) {
        const auto scenario = engine::AssetStore::Get<StageNode>("settings", each->actionsOnFinish);
        // Emptied for each quest, or the actions of several quests would add up to two.
        counting.clear();
        if (scenario)
            for (const ActionNode& stage : scenario->stages)
                for (const Shared<ScBase>& one : stage.actions)
                    if (const auto action = one.As<ScActionBase>(); action && action->GetStepsCount())
                        counting.push_back(action);
        quest->questId = id;
        if (counting.size() >= 2) break;
    }
    // If no quest had two such actions, counting would hold what the last one left, and the
    // indices below would reach behind its end.
    ASSERT_GE(counting.size(), 2u);
    // So many stages leave enough room below MaxStep for whatever the scenes count.
    quest->stagesCount = 100;
    way->RecalculateStepsManual();
    // Step 2 is the quest's start, so its first counting action has 3, and the second comes after
    // all steps of the first.
    EXPECT_EQ(quest->GetStepForAction(*counting[0], 0), 3);
    EXPECT_EQ(quest->GetStepForAction(*counting[1], 0), 3 + counting[0]->GetStepsCount());
    engine::ExpectedErrors errors;
    // Now step 3 lies beyond the end of the node, which has to give -1 and an error instead of a
    // number that belongs to the next node.
    quest->MaxStep = 2;
    EXPECT_EQ(quest->GetStepForAction(*counting[0], 0), -1);
    EXPECT_TRUE(errors.Contains("bigger than Max Step"));
}

TEST_F(StepsTest, AreReportedWhereTheirNodeWantsIt) {
    const auto quest = Add<QuestTutorialStepsNode>();
    const auto custom = Add<CustomTutorialStepNode>();
    const auto level = Add<Match3LevelTutorialStepsNode>();
    quest->questId = custom->key = "frog";
    quest->sendAnalytics = level->sendAnalytics = true;
    quest->tutorialId = 77;
    level->levelId = 5;
    ResourceManager::GetAnalyticsSettings()->questsSequence = way;
    const TutorialSteps steps;
    steps.OnQuestStarted("frog");
    EXPECT_TRUE(told->events.at(0).Says(R"("TutorialId":77)")) << told->events[0].data;
    steps.OnQuestStarted("toad");
    steps.OnCustomEvent("frog", 1);
    steps.OnLevelStart(5);
    // One event for four calls: no node has the key "toad", the custom node never got
    // sendAnalytics, and the level tells nothing here either.
    EXPECT_EQ(News(), "Tutorial ");
}

// ---- The build for web pages

TEST_F(GameTest, TheWebPagesEventsWaitForTheLogin) {
    // Guards asked, which the server's handler fills while the test looks at its size.
    std::mutex mutex;
    std::vector<std::string> asked;
    std::string reply = R"({"success":false})";
    LocalServer server([&](const std::string& request) {
        const std::lock_guard lock(mutex);
        // Keeps path and body of a request: 5 skips "POST ", the next blank ends the path, and the
        // body begins behind the empty line.
        asked.push_back(request.substr(5, request.find(' ', 5) - 5) + " " +
                        request.substr(request.find("\r\n\r\n") + 4));
        return LocalServer::Reply(reply);
    });
    engine::Web::SetReachable(true);
    AnalyticsWeb::url = server.Url("/method/");
    const Ref<AnalyticsWeb> web = AnalyticsWeb::Init(SNType::FACEBOOK, SNClientType::WEB, 1, 42);
    // A second Init gives back the first object and changes nothing in it: the request below still
    // has game_id=42.
    EXPECT_EQ(AnalyticsWeb::Init(SNType::VK, SNClientType::WEB, 1, 43), web);
    for (const char* name : {"One", "Two", "Three"}) web->TrackEvent(name, {{"who", "a \"frog\""}});

    std::string answers;
    const auto logIn = [&] {
        // Each answer makes the text longer, so its length tells when this login has been
        // answered. It is taken before Login, so that a quick answer isn't missed.
        const size_t before = answers.size();
        web->Login("rowan", Action<bool>([&](bool success) { answers += success ? "yes " : "no "; }));
        EXPECT_TRUE(FramesUntil([&] { return answers.size() > before; }));
    };
    logIn();
    EXPECT_EQ(engine::Preferences::GetInt("EventsInCache"), 3);
    reply = R"({"success":true,"response":{"token":{"user_id":9,"access_token":"secret"}}})";
    logIn();
    EXPECT_EQ(answers, "no yes ");
    EXPECT_TRUE(web->IsLogin());
    // Five requests are two logins and the three events that waited.
    EXPECT_TRUE(FramesUntil([&] {
        const std::lock_guard lock(mutex);
        return asked.size() == 5;
    }));
    EXPECT_EQ(engine::Preferences::GetInt("EventsInCache"), 0);
    EXPECT_FALSE(engine::Preferences::Has("AnalyticsCache0") || engine::Preferences::Has("AnalyticsCache2"));
    std::ranges::sort(asked); // they may overtake one another
    // One is the first of the events by letter, behind the two logins, so it stands at 2. It was
    // tracked before there was a token, so token and user are put in when it is sent.
    EXPECT_EQ(asked[2], R"(/method/One?game_id=42 {"access_token":"secret","userId":9,"who":"a \"frog\""})");
    engine::Web::SetReachable({});
}

// Quote and angle bracket become \x27 and \x3c, so a text can end neither the script's string nor
// the script element around it.
TEST(WebPage, IsOnlyToldTexts) {
    EXPECT_EQ(WebglGoogleAnalytics::TrackEventCall("it's", "</script>"),
              R"(if (typeof ga != 'undefined') { ga('send', 'event', 'it\x27s', '\x3c/script>') })");
}

} // namespace
