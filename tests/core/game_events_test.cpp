/*
 * Drives a GameEventsQueue by hand and reads from a shared story which events it started. Scenes
 * write their name to the story in Start and run until a test sets isOver. Updated performs one
 * update and empties the story, so each expectation covers only what happened since the previous
 * one. The tests settle priority, repeated names, pauses, windows and delayed actions.
 */
#include "core/game/game_events_queue.h"
#include "story/scenarios/action_manager.h"
#include "support/started_game.h"

using Assets::Scripts::Cutscene::ActionManager;

namespace {

// Runs until it is told to end.
struct Scene : BaseGameEvent {
    Scene(std::string name, GameEventsPriority priority, std::string& story)
        : BaseGameEvent(priority), name(std::move(name)), story(story) {}
    std::string GetName() const override { return name; }
    void Start() override { story += name + " "; }
    bool IsCompleted() override { return isOver; }
    std::string name;
    // A reference into the fixture, so the fixture's story has to outlive its scenes.
    std::string& story;
    bool isOver = false;
};

struct GameEvents : StartedGame {
    // An inactive queue starts nothing, so each test begins by switching it on.
    GameEvents() { queue.SetActive(true); }
    Shared<Scene> Add(const char* name, GameEventsPriority priority = GameEventsPriority::Normal) {
        const auto scene = MakeShared<Scene>(name, priority, story);
        queue.Enqueue(scene);
        return scene;
    }
    std::string Updated() {
        queue.Update();
        return std::exchange(story, {});
    }
    std::string story;
    GameEventsQueue queue;
};

} // namespace

TEST_F(GameEvents, TheMostUrgentThenTheOldest) {
    using enum GameEventsPriority;
    const Shared<Scene> scenes[] = {Add("normal"), Add("urgent", Highest), Add("urgent too", Highest),
                                    Add("low", Lower)};
    // The two urgent ones come first in the order they were added, then normal, then low. One
    // update both removes a finished scene and starts the next.
    for (const int next : {1, 2, 0, 3}) {
        EXPECT_EQ(Updated(), scenes[next]->name + " ");
        EXPECT_EQ(Updated(), "") << "one at a time";
        scenes[next]->isOver = true;
    }
    EXPECT_EQ(Updated(), "");
}

TEST_F(GameEvents, OneNameWaitsOrRunsOnce) {
    const auto first = Add("a");
    Add("a");
    EXPECT_EQ(Updated(), "a ");
    // A name is taken while its event waits or runs, so this one is dropped, not postponed. Only
    // after an update has removed the finished scene is the name free again.
    Add("a");
    first->isOver = true;
    EXPECT_EQ(Updated(), "");
    Add("a");
    EXPECT_EQ(Updated(), "a ");
}

TEST_F(GameEvents, NothingStartsOrEndsDuringAScenarioOrALevel) {
    const auto first = Add("a");
    Updated();
    Add("b");
    first->isOver = true;
    ActionManager::Instance()->isRunning = true;
    EXPECT_EQ(Updated(), "");
    // The finished scene stays in the queue as well: removal is held up just like starting, until
    // both the scenario is over and the queue is active.
    EXPECT_TRUE(queue.IsExists("a"));
    ActionManager::Instance()->isRunning = false;
    queue.SetActive(false);
    EXPECT_EQ(Updated(), "");
    queue.SetActive(true);
    EXPECT_EQ(Updated(), "b ");
}

TEST_F(GameEvents, AWindowEndsWithItsClosing) {
    queue.Enqueue(MakeShared<ShowPopupGameEvent<BaseDialog>>(
        "SettingsDialog", Action<Ref<BaseDialog>>([](const Ref<BaseDialog>& window) { window->OpenInQueue({}, {}); }),
        GameEventsPriority::Highest, ""));
    Add("after");
    // The window event is running now and takes a few frames to open, so "after" has to wait until
    // it closes.
    EXPECT_EQ(Updated(), "");
    Frame(20);
    const Ref<BaseDialog> window = Windows()->GetWindow("SettingsDialog");
    ASSERT_TRUE(window->IsOpened());
    EXPECT_EQ(Updated(), "");
    window->Close();
    Frame(20);
    EXPECT_EQ(Updated(), "after ");
    EXPECT_TRUE(window) << "it stays for the next time";
}

TEST_F(GameEvents, AnActionWaitsForItsConditionButHoldsUpNobody) {
    bool may = false;
    queue.Enqueue(MakeShared<MakeActionGameEvent>([this] { story += "action "; }, [&] { return may; },
                                                  GameEventsPriority::Highest));
    Add("after");
    // This update goes to the action, which is more urgent but may not run yet. The next update
    // passes on to "after".
    EXPECT_EQ(Updated(), "");
    EXPECT_EQ(Updated(), "after ");
    may = true;
    // The condition is met while "after" is still running, so the action runs beside it instead of
    // waiting for its turn.
    Frame();
    EXPECT_EQ(Updated(), "action ");
}
