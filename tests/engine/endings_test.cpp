/*
 * Checks that hooks may make, move and end other objects while a scene, the world or a template is
 * going. A global counter goes up with a Doer's constructor and down with its destructor, so the
 * number left at the end shows what stayed alive. Tests arm a Doer's callbacks, start an ending
 * and then advance the clock and the world together, because much of the removal is put off until
 * a frame runs.
 */
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/scene/world.h"

#include <gtest/gtest.h>

using namespace engine;

// What happens while things end: hooks that make, move and end others in the middle of it.
namespace {

// Not set back between tests, so a Doer that outlived its test would spoil the counts of the next.
int living = 0;

// Does something when its turn comes, as a game's components do.
struct Doer : Component {
    static void Describe(ClassInfo<Doer>& c) { c.Base<Component>(); }
    Doer() { ++living; }
    ~Doer() override { --living; }
    void OnDisabled() override { Do(onDisabled); }
    void OnDestroyed() override { Do(onDestroyed); }
    void OnFrame() override { ++frames; }
    static void Do(std::function<void()>& what) {
        // Emptied before the call: a hook runs once, and the function stays alive as a temporary
        // even if it ends its own Doer.
        if (what) std::exchange(what, {})();
    }
    std::function<void()> onDisabled, onDestroyed;
    int frames = 0;

    int held = 0;
    Routine Hold() {
        struct Holding {
            int& count;
            ~Holding() { --count; }
        } holding{++held};
        // 1000 frames of 0.1 seconds, so the routine is still suspended at any ending here, and
        // only the removal of its frame runs ~Holding, which writes into the host.
        co_await Seconds(100);
    }
    Routine Fail() {
        co_await NextFrame();
        throw std::runtime_error("late");
    }
};

struct EndingsTest : testing::Test {
    EndingsTest() {
        Clock::SetByHand(0.1);
        // Any scene name gives an empty template, so loading needs no file.
        world->makeScene = [](const std::string& name) { return SceneObject::CreateTemplate(name); };
    }
    ~EndingsTest() override { Clock::Reset(); }
    void Frame(int count = 1) {
        for (; count > 0; --count) {
            Clock::NextFrame();
            world->Frame();
        }
    }
    static Ref<Doer> Make(SceneObject* parent = nullptr) { return SceneObject::Create("doer", parent)->Add<Doer>(); }
    std::unique_ptr<World> world = std::make_unique<World>();
};

} // namespace

TEST_F(EndingsTest, WhatASceneMakesWhileItGoesGoesWithIt) {
    const Ref<Doer> doer = Make();
    Ref<Doer> late, later;
    doer->onDisabled = [&] { late = Make(); };
    doer->onDestroyed = [&] {
        later = Make();
        // One level deeper: an object made during the destruction makes another when it is
        // destroyed in turn. That third one has no hook, which ends the chain.
        later->onDestroyed = [] { Make(); };
    };
    world->LoadScene("Next");
    Frame(3);
    EXPECT_FALSE(late);
    EXPECT_FALSE(later);
    EXPECT_EQ(living, 0);
}

TEST_F(EndingsTest, TheWorldMayEndWithEverythingRunning) {
    world->LoadScene("Level", true);
    Frame(2);
    const Ref<Doer> kept = Make();
    kept->Object().KeepAcrossScenes();
    kept->onDestroyed = [] { Make(); };
    const Ref<Doer> doer = Make();
    // Asks World::Get(), as the fixture's pointer is already null while reset() runs the world's
    // destructor.
    doer->onDestroyed = [&] { World::Get().UnloadScene("Level"); };
    doer->StartRoutine(doer->Hold());
    world->SetActiveScene("Level");
    Make();
    world->UnloadScene("Level");
    world.reset();
    EXPECT_EQ(living, 0);
}

TEST_F(EndingsTest, ARoutineGoesBeforeItsHost) {
    // What it holds gives itself back to the host, also when a whole scene goes at the end of the frame.
    world->LoadScene("Level", true);
    Frame(2);
    world->SetActiveScene("Level");
    const Ref<Doer> doer = Make();
    doer->StartRoutine(doer->Hold());
    world->UnloadScene("Level");
    Frame(2);
    EXPECT_EQ(living, 0);
}

TEST_F(EndingsTest, ADestroyedComponentStartsNothingMore) {
    const Ref<Doer> doer = Make();
    // Taken before Destroy, as the object stays in memory until a frame removes it, and the next
    // call still goes into it.
    Doer* remains = doer.Get();
    doer->Destroy();
    remains->StartRoutine(remains->Fail());
    Frame(2);
    EXPECT_EQ(world->routines.Count(), 0u);
}

TEST_F(EndingsTest, ATemplateMayLosePartsAndGoInOneFrame) {
    auto whole = SceneObject::CreateTemplate("whole");
    SceneObject::Create("part", whole.get())->Destroy();
    whole->Add<Doer>()->Destroy();
    // The whole goes before the frame that would have removed its two destroyed parts.
    whole.reset();
    Frame();
    EXPECT_EQ(living, 0);
}

TEST_F(EndingsTest, ATemplateOfAnotherWorldHasAPlaceOfItsOwn) {
    auto old = SceneObject::CreateTemplate("old");
    const Ref<Doer> first = old->Add<Doer>();
    world.reset();
    world = std::make_unique<World>();
    // Made before the old template comes in, so a place in the new world is already taken. One
    // frame for both shows that neither was skipped or called twice.
    const Ref<Doer> second = Make();
    BringIn(std::move(old));
    Frame();
    EXPECT_EQ(first->frames, 1);
    EXPECT_EQ(second->frames, 1);
}

TEST_F(EndingsTest, AChildTakenOutOfSomethingDestroyedGoesToo) {
    const Ref<Doer> parent = Make(), other = Make(), child = Make(&parent->Object());
    SceneObject& childObject = child->Object();
    parent->Object().Destroy();
    childObject.SetParent(&other->Object());
    Frame();
    EXPECT_EQ(other->Object().ChildCount(), 0u);
    EXPECT_EQ(living, 1);
}
