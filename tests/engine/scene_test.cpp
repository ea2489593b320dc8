/*
 * Checks how scene objects and their components live: which hooks run and when, what cloning,
 * reparenting and destroying leave behind, how scenes load, and how routines wait. The components
 * write a word about what happens to them into one shared string, and most tests of hooks and
 * routines compare it with the expected order. The fixture sets the clock by hand; its Frame steps
 * the clock, then the world, and hands over what was written since the string was last emptied.
 * The last test needs no world: it searches the program's own sources for a risky way to write
 * lambdas.
 */
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/files/files.h"
#include "engine/scene/world.h"
#include "engine/text/regex.h"

#include <filesystem>
#include <gtest/gtest.h>

using namespace engine;

namespace {

// Components write here without knowing the fixture, which empties it as each test begins, so that
// nothing from an earlier test is left in it.
std::string told;

// Tells which of its hooks run.
struct Teller : Component {
    // Both references are listed in Describe. Clone treats them by where they point: a target
    // within the cloned tree is swapped for its copy, one outside stays as it is.
    Ref<Teller> friendOf;
    Ref<SceneObject> thing;
    bool fails = false;
    static void Describe(ClassInfo<Teller>& c) {
        c.Base<Component>();
        FIELDS(c, friendOf, thing, fails);
    }
    // The name is read at the moment of the call, so a rename between two hooks shows:
    // "a.created", then "b.started".
    void Tell(const char* what) { told += Object().Name() + "." + what + " "; }
    void OnCreated() override { Tell("created"); }
    void OnEnabled() override { Tell("enabled"); }
    void OnStarted() override { Tell("started"); }
    void OnFrame() override {
        Tell("frame");
        // Thrown after the telling, so a failing frame still leaves its word in the string.
        if (fails) throw std::runtime_error("broken");
    }
    void OnLateFrame() override { Tell("late"); }
    void OnDisabled() override { Tell("disabled"); }
    void OnDestroyed() override { Tell("destroyed"); }
};
struct Early : Component {
    static void Describe(ClassInfo<Early>& c) {
        c.Base<Component>();
        // Teller asks for no order, and -5 puts this class before it even when the Teller is
        // older.
        c.Order(-5);
    }
    void OnFrame() override { told += "early "; }
};

struct SceneTest : testing::Test {
    SceneTest() {
        // A frame then lasts 0.1 seconds on any machine, so waits can be counted in frames.
        Clock::SetByHand(0.1);
        told.clear();
    }
    ~SceneTest() override { Clock::Reset(); }
    // The clock goes first, so that the world's frame sees the new time. The result also holds
    // what hooks told between the last emptying and this call, not just what the frames themselves
    // caused.
    std::string Frame(int count = 1) {
        for (; count > 0; --count) {
            Clock::NextFrame();
            world.Frame();
        }
        return std::exchange(told, {});
    }
    World world;
};

} // namespace

TEST_F(SceneTest, HooksRunInTheirOrder) {
    auto a = SceneObject::Create("a");
    a->Add<Teller>();
    a->SetName("b"); // the start hook comes after whoever made it has filled it
    EXPECT_EQ(std::exchange(told, {}), "a.created a.enabled ");
    EXPECT_EQ(Frame(), "b.started b.frame b.late ");
    a->SetActive(false);
    EXPECT_EQ(Frame(), "b.disabled ");
    a->SetActive(true);
    // No second "started": that hook runs once in a component's life, while enabling repeats.
    EXPECT_EQ(Frame(), "b.enabled b.frame b.late ");
    a->Destroy();
    // The reference is empty at once, though the destroyed hook waits for the next frame.
    EXPECT_FALSE(a);
    EXPECT_EQ(std::exchange(told, {}), "b.disabled ");
    EXPECT_EQ(Frame(), "b.destroyed ");
}

TEST_F(SceneTest, AnInactiveObjectIsCreatedAtItsFirstActivation) {
    auto parent = SceneObject::Create("parent");
    parent->SetActive(false);
    auto child = SceneObject::Create("child", parent.Get());
    child->Add<Teller>();
    // Below an inactive parent not even the created hook runs. Activating the parent then makes up
    // for it at once, without waiting for a frame.
    EXPECT_EQ(Frame(), "");
    parent->SetActive(true);
    EXPECT_EQ(std::exchange(told, {}), "child.created child.enabled ");
}

TEST_F(SceneTest, AFailingHookCostsOnlyItself) {
    auto a = SceneObject::Create("a")->Add<Teller>();
    SceneObject::Create("b")->Add<Teller>();
    Frame();
    a->fails = true;
    ExpectedErrors errors;
    // The throw in a's frame hook keeps neither b from its frame nor a from its own late hook.
    EXPECT_EQ(Frame(), "a.frame b.frame a.late b.late ");
    EXPECT_TRUE(errors.Contains("broken"));
}

TEST_F(SceneTest, ClassOrderComesBeforeAge) {
    SceneObject::Create("a")->Add<Teller>();
    SceneObject::Create("b")->Add<Early>();
    Frame();
    EXPECT_EQ(Frame(), "early a.frame a.late ");
}

TEST_F(SceneTest, ACloneRefersToItsOwnParts) {
    auto original = SceneObject::Create("original");
    auto child = SceneObject::Create("child", original.Get());
    auto outside = SceneObject::Create("outside");
    auto top = original->Add<Teller>();
    top->friendOf = child->Add<Teller>();
    top->thing = outside;
    original->SetLocalPosition({5, 0});
    told.clear();
    auto copy = Clone(*top);
    // The whole object is cloned with its children, although a component was passed. Both copies
    // are created before either is enabled, so an enabled hook can count on its neighbours.
    EXPECT_EQ(told, "original.created child.created original.enabled child.enabled ");
    EXPECT_NE(copy->friendOf, top->friendOf);
    EXPECT_EQ(copy->friendOf, copy->Object().Child(0).Get<Teller>());
    EXPECT_EQ(copy->thing, outside);
    EXPECT_EQ(copy->Object().Position(), (Vector3{5, 0}));
}

TEST_F(SceneTest, DestroyTakesTwoSteps) {
    auto parent = SceneObject::Create("parent");
    auto a = SceneObject::Create("a", parent.Get());
    auto b = SceneObject::Create("b", parent.Get());
    auto teller = a->Add<Teller>();
    a->Destroy();
    EXPECT_FALSE(teller);
    EXPECT_EQ(teller.Remains()->Object().Name(), "a"); // who holds it may finish
    EXPECT_FALSE(parent->Find("a"));
    // Here a is only marked: Find passes over it, but it still counts until the next frame.
    // DestroyNow takes b out at once, which leaves 1.
    EXPECT_EQ(parent->ChildCount(), 2u);
    b->DestroyNow();
    EXPECT_EQ(parent->ChildCount(), 1u);
    parent->Destroy();
    Frame();
    EXPECT_EQ(teller.Remains(), nullptr);
}

TEST_F(SceneTest, ReparentingKeepsTheWorldOrTheLocalPlacement) {
    auto parent = SceneObject::Create("parent");
    parent->SetLocalPosition({10, 0});
    parent->SetLocalAngles({0, 0, 90});
    parent->SetLocalScale({2, 2, 1});
    auto child = SceneObject::Create("child");
    child->SetLocalPosition({10, 4});
    // The world placement is kept by default. From the parent, the child lies at (0, 4); turned
    // back by 90 degrees that is (4, 0), and halved by the scale of 2 it is (2, 0).
    child->SetParent(parent.Get());
    EXPECT_NEAR(child->LocalPosition().x, 2, 1e-5);
    EXPECT_NEAR(child->LocalPosition().y, 0, 1e-5);
    EXPECT_NEAR(child->Position().y, 4, 1e-5);
    // The local numbers stay and now count from the world: x is 2, and the scale of 0.5, which had
    // made up for the parent's 2, remains.
    child->SetParent(nullptr, Keep::Local);
    EXPECT_NEAR(child->Position().x, 2, 1e-5);
    EXPECT_NEAR(child->LocalScale().x, 0.5, 1e-5);
    parent->SetParent(child.Get());
    ExpectedErrors errors;
    // The parent already hangs below the child, so this would close a circle. It is refused with
    // an error.
    child->SetParent(parent.Get());
    EXPECT_TRUE(errors.Contains("below itself"));
}

TEST_F(SceneTest, ReparentingKeepsWhatIsMirrored) {
    for (const Vector3 home : {Vector3{1, 1, 1}, Vector3{-1, 1, 1}})
        for (const Vector3 scale : {Vector3{2, 3, 1}, Vector3{-2, 3, 1}, Vector3{2, -3, 1}, Vector3{-2, -3, 1}}) {
            auto parent = SceneObject::Create("parent"), child = SceneObject::Create("child");
            parent->SetLocalScale(home);
            child->SetLocalScale(scale);
            child->SetLocalAngles({0, 0, 30});
            // The axes are compared rather than scale and angles, since the same placement can be
            // written in several ways: a scale of (-2, -3) equals (2, 3) turned by 180 degrees.
            const Matrix before = child->WorldPlacement();
            child->SetParent(parent.Get());
            const Matrix after = child->WorldPlacement();
            for (const Vector3 change : {after.right - before.right, after.up - before.up})
                EXPECT_NEAR(std::abs(change.x) + std::abs(change.y), 0, 1e-5)
                    << home.x << " " << scale.x << " " << scale.y;
        }
}

TEST_F(SceneTest, ScenesComeAndGo) {
    world.makeScene = [](const std::string& name) {
        auto scene = SceneObject::CreateTemplate(name);
        SceneObject::Create("first in " + name); // hooks of a scene may not run before it is activated
        auto root = SceneObject::CreateTemplate("");
        return scene;
    };
    auto kept = SceneObject::Create("kept");
    kept->KeepAcrossScenes();
    auto lost = SceneObject::Create("lost");
    auto load = world.LoadScene("Garden");
    // Loading stops at 0.9 for as long as this is false, however many frames pass, and the old
    // scene stays alive meanwhile.
    load->mayActivate = false;
    Frame(3);
    EXPECT_FLOAT_EQ(load->Progress(), 0.9f);
    EXPECT_TRUE(lost);
    load->mayActivate = true;
    Frame();
    EXPECT_TRUE(load->IsDone());
    EXPECT_FALSE(lost);
    EXPECT_TRUE(kept);
    EXPECT_EQ(world.ActiveScene().Name(), "Garden");
    // With true the scene is added beside the others, and the active one stays active.
    world.LoadScene("Level", true);
    Frame(2);
    EXPECT_EQ(world.SceneCount(), 2u);
    EXPECT_EQ(world.ActiveScene().Name(), "Garden");
    EXPECT_TRUE(world.SetActiveScene("Level"));
    // The unloaded scene is the active one here, so that role must pass to the one that is left.
    world.UnloadScene("Level");
    Frame();
    EXPECT_FALSE(world.IsLoaded("Level"));
    EXPECT_EQ(world.ActiveScene().Name(), "Garden");
}

TEST_F(SceneTest, ASceneWaitsForWhatItNeeds) {
    world.makeScene = [](const std::string& name) { return SceneObject::CreateTemplate(name); };
    Action<> ready;
    // Keeps the callback for the test to call later. Until then the load stays below 0.9; the call
    // lifts it to 0.9 at once, and the next frame activates the scene.
    world.prepareScene = [&](const std::string& name, const SceneObject&, Action<> whenReady) {
        if (name == "Broken") throw std::runtime_error("no pictures");
        ready = whenReady;
    };
    const auto load = world.LoadScene("Garden");
    Frame(3);
    EXPECT_FALSE(load->IsDone());
    EXPECT_LT(load->Progress(), 0.9f);
    ready();
    EXPECT_FLOAT_EQ(load->Progress(), 0.9f);
    Frame();
    EXPECT_TRUE(load->IsDone());
    ExpectedErrors errors;
    const auto broken = world.LoadScene("Broken");
    Frame(2);
    // A failed preparation is reported, but the load still ends, so nobody waits for it forever.
    EXPECT_TRUE(broken->IsDone());
    EXPECT_TRUE(errors.Contains("no pictures"));
}

// ---- Routines

namespace {

struct Walker : Component {
    static void Describe(ClassInfo<Walker>& c) { c.Base<Component>(); }
    void Say(const char* what) { told += std::string(what) + " "; }
    Routine Inner() {
        Say("inner");
        // At 0.1 seconds a frame this takes two frames: 0.1 is too early, 0.2 is past it.
        co_await Seconds(0.15);
        Say("inner-end");
    }
    Routine Outer() {
        Say("start");
        co_await NextFrame();
        Say("next");
        co_await Inner();
        Say("end");
    }
    Routine Failing() {
        co_await NextFrame();
        throw std::runtime_error("lost");
    }
    Routine Catching() {
        try {
            // What Failing throws after its wait comes out of this co_await, as from an ordinary
            // call.
            co_await Failing();
        } catch (const std::exception& e) {
            Say(e.what());
        }
    }
    Routine StopsAll() {
        co_await NextFrame();
        // A routine that stops all, itself included, runs on to its next wait and is not resumed
        // from there.
        StopRoutines();
        Say("still-running");
        co_await NextFrame();
        Say("never");
    }
};

} // namespace

TEST_F(SceneTest, RoutinesWaitAndNest) {
    auto walker = SceneObject::Create("walker")->Add<Walker>();
    const RoutineHandle handle = walker->StartRoutine(walker->Outer());
    EXPECT_EQ(std::exchange(told, {}), "start ");
    // Outer's second part and the beginning of Inner share a frame, since awaiting a routine
    // starts it without a wait. In the same way "inner-end" and "end" come together.
    EXPECT_EQ(Frame(), "next inner ");
    EXPECT_EQ(Frame(), "");
    EXPECT_TRUE(handle.IsRunning());
    EXPECT_EQ(Frame(), "inner-end end ");
    EXPECT_FALSE(handle.IsRunning());
    EXPECT_EQ(world.routines.Count(), 0u);
}

TEST_F(SceneTest, RoutinesFailAlone) {
    auto walker = SceneObject::Create("walker")->Add<Walker>();
    walker->StartRoutine(walker->Catching());
    EXPECT_EQ(Frame(), "lost ");
    walker->StartRoutine(walker->Failing());
    // Nobody awaits this second routine, so its exception ends as a reported error. In the first
    // one the awaiting routine caught it.
    ExpectedErrors errors;
    Frame();
    EXPECT_TRUE(errors.Contains("lost"));
}

TEST_F(SceneTest, RoutinesEndWithTheirHost) {
    auto walker = SceneObject::Create("walker")->Add<Walker>();
    walker->StartRoutine(walker->Outer());
    told.clear();
    walker->Object().SetActive(false);
    // Activating the host again does not bring its routines back: deactivating ended them for
    // good.
    walker->Object().SetActive(true);
    EXPECT_EQ(Frame(3), "");
    walker->StartRoutine(walker->StopsAll());
    EXPECT_EQ(Frame(3), "still-running ");
    walker->StartRoutine(walker->Outer());
    walker->Destroy();
    // The word comes from StartRoutine, which runs a routine up to its first wait; after the
    // Destroy nothing follows.
    EXPECT_EQ(Frame(3), "start ");
    EXPECT_EQ(world.routines.Count(), 0u);
}

// GCC 12 destroys what such a lambda holds twice, and nothing tells before a Ref somewhere else goes astray.
TEST(Sources, LambdasWithinAwaitsOnlyHoldReferences) {
    // Stays within one statement, as it crosses no semicolon, and lets pass capture lists that are
    // empty or hold just this and references, like [&a, this]. In [this, icon] the icon is a copy,
    // so it matches. The bracket must be followed by ( or {, which leaves out plain indexing.
    const Regex risky(R"(co_await\b[^;]*?\[(?!(&\w*|this)?(, *&\w+|, *this)*\])[^\]]*\] *[({])");
    // Tried on a known case first, since a pattern that matches nothing would let the search below
    // pass.
    EXPECT_TRUE(risky.Matches("co_await Ended(tween.Then([this, icon] { Hide(icon); }));"));
    for (const auto& file : std::filesystem::recursive_directory_iterator(SOURCE_DIR "/src")) {
        if (file.path().extension() != ".cpp" && file.path().extension() != ".h") continue;
        const std::string text = Files::Read(file.path()).value_or("");
        // ADD_FAILURE doesn't end the test, so one run lists each place found.
        for (const Regex::Match& match : risky.FindAll(text))
            ADD_FAILURE() << file.path() << ": make the lambda before you await:\n" << match.groups[0];
    }
}
