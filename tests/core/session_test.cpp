/*
 * Follows a session through its life: built anew by a reset, saving, counting days and visits,
 * rewarding an update, settling a level that was cut short and completing quests. Listener writes
 * down what units are told and Outlet what analytics hears, both as strings that are emptied on
 * reading. Many tests write a state into the save, call Reset and look at what the new session
 * made of it, which stands for ending the game and starting it again. Tables hold the border
 * cases, and their rows run one after the other on the same session, so each row sets again the
 * fields it depends on.
 */
#include "core/settings/game_settings.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "economy/claims/saved_claim.h"
#include "economy/mail/return_bonus.h"
#include "economy/products/products_pack.h"
#include "events/bus/event_manager.h"
#include "events/special_events/special_events_controller.h"
#include "network/backend/server.h"
#include "persistence/progress/coin_mode_data.h"
#include "persistence/progress/ho_last_session_data.h"
#include "persistence/saves_data.h"
#include "persistence/story/quest_block.h"
#include "story/quests/quest_system.h"
#include "story/scenarios/action_manager.h"
#include "support/started_game.h"

using Assets::Scripts::Cutscene::ActionManager;
using Assets::Scripts::Quests::QuestSystem;

namespace {

// Writes down what a unit is told, and what the session looks like meanwhile.
struct Listener : BaseGameUnit {
    void OnGameReset() override { story += "reset "; }
    void OnGameStart() override { story += "start "; }
    void OnGameEvent(const GameEventArgs& args) override {
        story += std::to_string(int(args.eventType)) + " ";
        // At this event the new session hasn't started and uploading is still off. The check runs
        // in each test that adds the unit and resets the game.
        if (args.eventType != GameEventType::ProgressLoaded) return;
        EXPECT_FALSE(Game()->GameStarted());
        EXPECT_FALSE(Save()->uploadSave);
    }
    std::string Story() { return std::exchange(story, {}); }
    std::string story;
};

// What analytics hears.
struct Outlet : Component, IGeneralAnalyticsHandler, IHOAnalyticsHandler, QuillonBackOfficeController {
    static void Describe(ClassInfo<Outlet>& c) { c.Base<Component>(); }
    void RewardCollect(const DTOReward& record) override { heard += record.source + " "; }
    void HOCompleteNew(const DTOCompleteHO&) override { heard += "level "; }
    void CMHOComplete(const DTOCompleteHO&) override { heard += "coins "; }
    void VXHOComplete(const DTOCompleteHOVX&) override { heard += "buddy "; }
    void EventLevelAttempts(const LevelAttemptInfo&) override { heard += "attempt "; }
    std::string heard;
};

struct Session : StartedGame {
    Session() {
        outlet = SceneObject::Create("outlet")->Add<Outlet>();
        AnalyticsController::Instance()->AddHandler(outlet);
    }
    std::string Heard() { return std::exchange(outlet->heard, {}); }
    Ref<Outlet> outlet;
    Listener unit;
};

} // namespace

TEST_F(Session, AResetBuildsItAnew) {
    game->AddGameMonoUnit(&unit);
    // Adding a unit tells it of a reset at once. The second time it is already known and hears
    // nothing.
    game->AddGameMonoUnit(&unit);
    EXPECT_EQ(unit.Story(), "reset "); // once
    // These three are kept through a reset, while the characters are made anew. Code that holds on
    // to the characters' controller would be left with the old one.
    const auto wayPoints = game->WayPoints();
    const auto teams = game->TeamsController();
    const auto schedule = game->ScheduleController();
    const auto characters = game->Characters();
    int resets = 0;
    game->OnReset.Add([&] { ++resets; });

    for (int i = 1; i <= 2; ++i) {
        game->Reset();
        const std::string story = unit.Story();
        // After a reset a unit first hears "reset ", then event 2, and "start " only at the very
        // end.
        EXPECT_TRUE(story.starts_with("reset 2 ")) << story;
        EXPECT_TRUE(story.ends_with("start ")) << story;
        // A handler of OnReset stays attached and is called once for each reset.
        EXPECT_EQ(resets, i);
    }
    EXPECT_TRUE(game->GameStarted());
    EXPECT_TRUE(Save()->uploadSave);
    EXPECT_EQ(game->WayPoints(), wayPoints);
    EXPECT_EQ(game->TeamsController(), teams);
    EXPECT_EQ(game->ScheduleController(), schedule);
    EXPECT_NE(game->Characters(), characters);
    EXPECT_FALSE(game->DailyChallenges() || game->Plantation() || game->Roulette() || game->MyPets());
}

// One that fails costs neither the others nor the save that they are asked for.
TEST_F(Session, UnitsHearInTheirOrder) {
    struct Other : Listener {
        void OnGameEvent(const GameEventArgs& args) override {
            // Counts the call before it throws, so the test can tell that the unit was really
            // asked.
            if (first) {
                ++*first;
                throw std::runtime_error("broken");
            }
        }
        int* first = nullptr;
    } broken;
    int failures = 0;
    broken.first = &failures;
    // Added before the listener, so that its exception comes before the listener's turn.
    game->AddGameMonoUnit(&broken);
    game->AddGameMonoUnit(&unit);
    unit.Story();
    engine::ExpectedErrors errors;
    progress->SetCoins(33);
    Save()->SaveAll(false);
    EXPECT_EQ(failures, 1);
    EXPECT_EQ(unit.Story(), "4 ");
    EXPECT_EQ(LocalStorage().GetLocalSaves()->progress->Coins(), 33);
    // The unit lives only in this test, so it is taken out before it goes.
    game->RemoveGameMonoUnit(&broken);
}

// A day counts for retention only when more than its 86400 seconds have passed: ten days and one
// second give 10, exactly ten days leave 9. A visit is new after more than 900 seconds, or when
// there was no last time. Coins spent today go back to 0 when the date changes, even after one
// second, but not when there was no last time.
TEST_F(Session, CountsDaysAndVisits) {
    // Midnight is a whole multiple of Day, 20255 times 86400, so one second less falls on the day
    // before.
    constexpr int Day = 86400, Midnight = 1'750'032'000;
    const struct {
        const char* what;
        int created, retention, last, now;         // before
        int newRetention, visits, coinsSpentToday; // after
    } cases[] = {
        {"ten days later", Midnight - 10 * Day, 3, Midnight, Midnight + 1, 10, 0, 7},
        {"not quite a day later", Midnight - 10 * Day, 9, Midnight - 1, Midnight, 9, 0, 0},
        {"back after 900 seconds", Midnight, 0, Midnight, Midnight + 900, 0, 0, 7},
        {"back after 901", Midnight, 0, Midnight, Midnight + 901, 0, 1, 7},
        {"for the first time", Midnight, 0, 0, Midnight, 0, 1, 7},
        {"over midnight", Midnight, 0, Midnight + Day - 1, Midnight + Day, 0, 0, 0},
    };
    for (const auto& c : cases) {
        Clock::SetCalendar(c.now);
        progress->createTime = c.created;
        progress->retention = c.retention;
        progress->lastUpdateTime = c.last;
        progress->signInCount = 0;
        progress->coinsSpendCurrentDay = 7;
        // Called directly, so that exactly one step of the session sees the prepared times.
        game->OnFrame();
        EXPECT_EQ(progress->retention, c.newRetention) << c.what;
        EXPECT_EQ(progress->signInCount, c.visits) << c.what;
        EXPECT_EQ(progress->coinsSpendCurrentDay, c.coinsSpentToday) << c.what;
        EXPECT_EQ(progress->lastUpdateTime, c.now) << c.what;
    }
}

TEST_F(Session, APauseSavesAndUsesOneClock) {
    progress->SetCoins(99);
    world.Pause(true);
    EXPECT_EQ(LocalStorage().GetLocalSaves()->progress->Coins(), 99);
    // At half speed the pause must still measure 60 seconds, so both times come from a clock that
    // ignores the scale.
    Clock::SetScale(0.5f);
    Clock::Advance(60);
    world.Pause(false);
    EXPECT_NEAR(game->LastApplicationReleaseTime - game->LastApplicationPauseTime, 60, 0.1);
}

// ---- What a session finds of the last one

TEST_F(Session, RewardsAnUpdateOnce) {
    GameSettings& settings = *ResourceManager::GetGameSettings();
    EXPECT_TRUE(settings.getRewardForMinorUpdate && settings.rewardMinorUpdate->products.at(0).Source());
    Products::ProductsPack forced, minor;
    // Two packs of their own tell the forced reward from the minor one, whatever the settings
    // contain.
    settings.rewardForseUpdate = &forced;
    settings.rewardMinorUpdate = &minor;
    settings.getRewardForForseUpdate = settings.getRewardForMinorUpdate = true;
    // The running version in all rows below.
    ResourceManager::GetGeneralSettings()->androidVersionCode = "120";
    const Ref<BaseDialog> window = SceneObject::Create("window")->Add<BaseDialog>();
    window->nameId = UIConstants::DIALOG_GAME_UPDATE_REWARD;
    Windows()->AddWindow(window);
    // A last version below the critical one earns the forced reward, 110 < 115; one from there on
    // the minor one, 116. Nothing is given yet if a version above 120 is out, if there was no last
    // version, if the server's numbers are still 0, or if the last version is already above 120.
    // In these cases the flag stays set for a later start. At attempt 2 the flag is used up but
    // nothing is heard yet: the gift waits as a claim.
    const struct {
        int last, critical, latest, attempt;
        const char* heard;
        bool isStillDue;
    } cases[] = {
        {110, 115, 118, 1, "ForceUpdateReward ", false},
        {116, 115, 118, 1, "SoftUpdateReward ", false},
        {116, 115, 121, 1, "", true},  // there is a newer one
        {0, 115, 118, 1, "", true},    // a new player
        {110, 0, 0, 1, "", true},      // no valley could say so yet
        {121, 115, 121, 1, "", true},  // he has it on another device
        {110, 115, 118, 2, "", false}, // it waits for him
    };
    for (const auto& c : cases) {
        Server::Instance()->LatestVersion = c.latest;
        Server::Instance()->CriticalVersion = c.critical;
        progress->currentAndroidVersion = c.last;
        progress->attempt = c.attempt;
        progress->SetProgressFlags(ProgressFlags::GetRewardForUpdate, true);
        // The reset reads the save, so the prepared state has to be stored first.
        Save()->SaveAll(false);
        game->Reset();
        EXPECT_EQ(Heard(), c.heard) << c.last;
        EXPECT_EQ(progress->CheckProgressFlags(ProgressFlags::GetRewardForUpdate), c.isStillDue) << c.last;
        // The stored version never goes down: 110 becomes 120, but 121 stays. Without the server's
        // numbers it isn't touched at all.
        EXPECT_EQ(progress->currentAndroidVersion, c.latest == 0 ? c.last : std::max(c.last, 120));
        EXPECT_EQ(progress->userHadPreviousVersion, c.last != 0);
    }
    // Whenever the game ends before he has taken it, it is there again, once.
    for (int i = 0; i < 2; ++i) {
        ASSERT_TRUE(LocalStorage().GetLocalSaves()->claims);
        EXPECT_EQ(LocalStorage().GetLocalSaves()->claims->size(), 1);
        game->Reset();
    }
    const Shared<ReturnGift> gift = Claims::First<ReturnGift>();
    ASSERT_TRUE(gift);
    EXPECT_EQ(gift->window, UIConstants::DIALOG_GAME_UPDATE_REWARD);
    // Answered twice but paid once, as the single word heard below shows.
    for (int i = 0; i < 2; ++i) Claims::Settle(*gift, Claim::Answer::Yes);
    EXPECT_EQ(Heard(), "ForceUpdateReward ");
    EXPECT_FALSE(ReturnGift::IsWaiting());
}

TEST_F(Session, ALevelThatWasCutShortCountsAsLeft) {
    // Which streaks are lost depends on the mode. An ordinary level ends both common ones, the
    // royal rush and the buddy event only trueStreak. The coin mode ends streak and its own two
    // but leaves trueStreak at 5.
    const struct {
        int royalRush, buddyEvent, coinMode;
        int streak, trueStreak, coinStreak, coinTrueStreak; // of 5 each
        const char* heard;
    } cases[] = {
        {0, 0, 0, 0, 0, 5, 5, "level attempt "},
        {1, 0, 0, 5, 0, 5, 5, "attempt "},
        {0, 1, 0, 5, 0, 5, 5, "buddy attempt "},
        {0, 0, 1, 0, 5, 0, 0, "coins attempt "},
    };
    for (const auto& c : cases) {
        HOLastSessionData& last = *Save()->SavesData()->lastSessionHOData;
        // Left set in the save, this tells the next session that the level had no proper end.
        last.isHOStarted = true;
        last.hoId = 7;
        last.bundleVersion = 1;
        last.royalRush = c.royalRush;
        last.buddyEvent = c.buddyEvent;
        last.coinMode = c.coinMode;
        progress->streak = progress->trueStreak = progress->coinMode->streak = progress->coinMode->trueStreak = 5;
        // All rows use level 7, so its failures add up; each row compares with the number before
        // it.
        const int failures = progress->GetHOEnterData(7)->failAttempt;
        Save()->SaveAll(false);
        const std::string name = progress->sync;
        for (int i = 0; i < 2; ++i) game->Reset(); // the second finds nothing
        Save()->SaveAll(false);
        EXPECT_EQ(progress->sync, name) << "it may still run on another device";
        EXPECT_EQ(Heard(), c.heard);
        EXPECT_EQ(progress->GetHOEnterData(7)->failAttempt, failures + 1);
        EXPECT_EQ(progress->streak, c.streak) << c.heard;
        EXPECT_EQ(progress->trueStreak, c.trueStreak) << c.heard;
        EXPECT_EQ(progress->coinMode->streak, c.coinStreak) << c.heard;
        EXPECT_EQ(progress->coinMode->trueStreak, c.coinTrueStreak) << c.heard;
    }
}

TEST_F(Session, KnowsHowLongThePlayerWasAwayAndWhoItIs) {
    const std::string name = game->GetUserInput("name");
    EXPECT_TRUE(name.starts_with(Language::Get("PlayerNameDefault", "Common"))) << name;
    Save()->SaveAll(false);
    // 5400 seconds, which the session reports as 90 minutes.
    Clock::Advance(90 * 60);
    game->Reset();
    EXPECT_NEAR(game->AbsenceTimeInMinutes, 90, 0.1);
    EXPECT_EQ(game->GetUserInput("name"), name);

    // What he hasn't chosen is said in his language.
    Language::SwitchLanguage(LanguageCode::DE);
    // The default name is a translated part and an ending after the last space. Only the first
    // part changes with the language; the ending stays the player's own.
    EXPECT_EQ(game->GetUserInput("name"), "Grüner Daumen" + name.substr(name.rfind(' ')));
    // Looks much like a default name, but it was set by the player and so isn't translated back.
    game->SetUserInput("name", "Grüner Daumen 12b");
    Language::SwitchLanguage(LanguageCode::EN);
    EXPECT_EQ(game->GetUserInput("name"), "Grüner Daumen 12b");
}

// ---- Quests

TEST_F(Session, ACompletedQuestIsToldToEverybody) {
    using enum Quest::QuestType;
    // The row with NEXTDAY also sends event 8, before event 1, and closes the quest day. A quest
    // of type EVENT is told like the others but leaves lastCompletedQuest at 3.
    const struct {
        Quest::QuestType type;
        std::vector<std::string> next;
        const char* story;
        int last;
    } cases[] = {
        {JOURNAL_DEFAULT, {"other"}, "1 ", 12},
        {AUTO_QUEST_STORY, {"NEXTDAY"}, "8 1 ", 12},
        {EVENT, {}, "1 ", 3},
    };
    game->AddGameMonoUnit(&unit);
    int told = 0;
    game->OnQuestCompleted.Add([&] { ++told; });
    QuestBlock& save = *Save()->QuestBlock();
    for (const auto& c : cases) {
        unit.Story();
        const auto quest = MakeShared<Quest>();
        quest->saveId = 12;
        quest->questType = c.type;
        quest->questsOnFinish = c.next;
        save.lastCompletedQuest = 3;
        // Opened again for each row, as the one with NEXTDAY closes it.
        save.isLastQuestDayOpen = true;
        game->QuestCompleted(quest);
        EXPECT_EQ(unit.Story(), c.story);
        EXPECT_EQ(save.lastCompletedQuest, c.last);
        EXPECT_EQ(save.isLastQuestDayOpen, c.next != std::vector<std::string>{"NEXTDAY"});
    }
    EXPECT_EQ(told, 3);
}

// Going to "b" completes what comes before it, but neither "b" itself nor the quest marked as an
// event's.
TEST_F(Session, DevelopersCanGoToAnyQuest) {
    auto& quests = QuestSystem::Instance()->allQuests;
    quests.clear();
    for (const char* id : {"a", "event", "b", "c"}) (quests[id] = MakeShared<Quest>())->id = id;
    quests["event"]->eventsQuest = true;
    game->GoToProgress("b", false);
    std::string complete;
    for (const auto& [id, quest] : quests)
        if (quest->status == QuestState::Complete) complete += id;
    EXPECT_EQ(complete, "a");

    // Also when it fails, everything is as before.
    ResourceManager::GetGeneralSettings()->DebugMode = true;
    // Without the action manager the jump throws halfway. The debug mode set above must still be
    // on afterwards, and the two switches for passing quests and silencing analytics must be off
    // again.
    ActionManager::Instance()->Object().Destroy();
    EXPECT_THROW(game->GoToProgress("c", false), engine::NoneError);
    // Reads the mode and turns it off in one step, so that it doesn't stay on in the shared
    // settings.
    EXPECT_TRUE(std::exchange(ResourceManager::GetGeneralSettings()->DebugMode, false));
    EXPECT_FALSE(game->isQuestsPassImmediately);
    EXPECT_FALSE(AnalyticsController::Instance()->DisableStatus);
}
