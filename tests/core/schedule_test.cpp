/*
 * Checks in which order, and when, queued items are started, and how the conditions that hold them
 * back are evaluated. The fixture's items append their id to one string as they start, so a
 * comparison shows both order and number. The scheduler works from settings that the tests change
 * while it runs, and the preset in force decides which ids may start at all.
 */
#include "core/startup/schedule_controller.h"
#include "support/game_test.h"

namespace {

// A condition that tells how often it was asked.
struct Switch : ConditionNode {
    explicit Switch(bool on) : on(on) {}
    void Update() override { ++updates; }
    bool GetState() const override { return on; }
    bool on;
    int updates = 0;
};
// Adds nothing but a type of its own, so that a search by exact type can tell it from Switch.
struct SpecialSwitch : Switch {
    using Switch::Switch;
};

struct ScheduleTest : GameTest {
    ScheduleTest() {
        preset.schedulePriorities = {{"second", {}}, {"first", {}}, {"held", &never}};
        // After the swap the order is first, second, held. Only held has a condition, and that one
        // fails until no is switched on.
        std::swap(preset.schedulePriorities[0], preset.schedulePriorities[1]);
        never.conditions = {&no};
        settings.defaultPreset = &preset;
    }
    // Without a pointer the item gets an empty function and needs no readiness. With one, the flag
    // is read anew at each question, so it has to outlive the item.
    void Add(const char* id, bool* ready = nullptr) {
        scheduler->Add(Shared<ISchedule>(MakeShared<CustomSchedule>(
            id, [this, id] { started += std::string(id) + " "; },
            ready ? [ready] { return *ready; } : std::function<bool()>())));
    }
    std::string Started() { return std::exchange(started, {}); }

    std::string started;
    Switch no{false};
    Condition never;
    SchedulePriorityPreset preset;
    ScheduleSettings settings;
    Shared<ScheduleController> scheduler = MakeShared<ScheduleController>(&settings);
};

} // namespace

TEST_F(ScheduleTest, StartsInTheOrderOfThePreset) {
    // Added out of order on purpose. "unlisted" isn't in the preset and hasn't started even after
    // 200 more frames.
    for (const char* id : {"unlisted", "second", "held", "first"}) Add(id);
    Frame();
    EXPECT_EQ(Started(), ""); // others may still come
    Frame();
    EXPECT_EQ(Started(), "first second ");
    no.on = true; // the preset is looked at anew each time
    Frame();
    EXPECT_EQ(Started(), "held ");
    Frame(200);
    EXPECT_EQ(Started(), "");
}

TEST_F(ScheduleTest, ASlowItemHoldsTheOthersBackForTenSeconds) {
    bool ready = false;
    Add("first", &ready);
    Add("second");
    // After 99 frames the unready item still blocks the other; three frames later its time is up.
    // It loses its turn but not its place, and starts once it is ready.
    Frame(99);
    EXPECT_EQ(Started(), "");
    Frame(3);
    EXPECT_EQ(Started(), "second ");
    Frame(50);
    ready = true;
    Frame();
    EXPECT_EQ(Started(), "first ");
}

TEST_F(ScheduleTest, FailuresCostOneItem) {
    engine::ExpectedErrors errors;
    // Using an empty Ref throws inside the item's start. The error is reported under the item's
    // id, and the next one still starts.
    scheduler->Add(Shared<ISchedule>(MakeShared<CustomSchedule>("first", [] { Ref<SceneObject>()->SetActive(true); })));
    Add("second");
    Frame(5);
    EXPECT_EQ(Started(), "second ");
    EXPECT_TRUE(errors.Contains("ScheduleController.first: "));
}

TEST_F(ScheduleTest, ForgetsWhatWaitsAtAReset) {
    Add("first");
    // Dispose drops what waits, but the scheduler goes on taking new items.
    scheduler->Dispose();
    Frame(5);
    EXPECT_EQ(Started(), "");
    Add("second");
    Frame(3);
    EXPECT_EQ(Started(), "second ");
}

TEST_F(ScheduleTest, TheFirstPresetThatAppliesDecides) {
    SchedulePriorityPreset held, other;
    held.condition = &never;
    other.schedulePriorities = {{"only", {}}};
    // The first preset's condition fails, so the second, which has none, is used. "first" is
    // listed only in the default preset, which no longer counts, so it doesn't start.
    settings.schedulePriorityPresets = {&held, &other};
    Add("only");
    Add("first");
    Frame(3);
    EXPECT_EQ(Started(), "only ");
}

// All stops at the first node that fails, Any at the first that holds; the nodes after it aren't
// updated. With {yes, no, special} under All, special is asked 0 times. An empty list holds under
// both types.
TEST(ConditionTest, AsksOnlyUntilItIsDecided) {
    Switch yes(true), no(false);
    SpecialSwitch special(true);
    const struct {
        Condition::ConditionType type;
        std::vector<Ref<ConditionNode>> nodes;
        bool holds;
        int asked; // of the last node
    } cases[] = {
        {Condition::ConditionType::All, {&yes, &no, &special}, false, 0},
        {Condition::ConditionType::All, {&yes, &special}, true, 1},
        {Condition::ConditionType::Any, {&no, &yes, &special}, true, 0},
        {Condition::ConditionType::Any, {&no}, false, 0},
        {Condition::ConditionType::All, {}, true, 0},
        {Condition::ConditionType::Any, {}, true, 0},
    };
    for (const auto& c : cases) {
        Condition condition;
        condition.conditionType = c.type;
        condition.conditions = c.nodes;
        special.updates = 0;
        EXPECT_EQ(condition.GetCondition(), c.holds);
        EXPECT_EQ(special.updates, c.asked);
    }
    Condition condition;
    condition.conditions = {&special};
    // The template finds a node of a derived type too, while the search by typeid wants the exact
    // type.
    EXPECT_EQ(condition.GetConditionNode<Switch>(), &special);
    EXPECT_FALSE(condition.GetConditionNode(typeid(Switch)));
    EXPECT_TRUE(condition.GetConditionNode(typeid(SpecialSwitch)));
}
