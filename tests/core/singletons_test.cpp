/*
 * Checks the life of the two singleton kinds: when an instance appears, what happens to a second
 * one, and whether it outlives a change of scenes. Keeper counts its Init calls, so a test can
 * tell a new instance from one that was merely found again.
 */
#include "core/singletons/mono_singleton.h"
#include "support/game_test.h"

namespace {

struct Keeper : MonoSingleton<Keeper> {
    static void Describe(ClassInfo<Keeper>& c) { c.Base<Component>(); }
    void Init() override {
        // By the time Init runs, Instance() must already lead to this object, so that Init may
        // call code that asks for it.
        sawItself = Instance() == this;
        ++inits;
    }
    bool sawItself = false;
    static inline int inits = 0;
};
struct Inbox : SimpleMonoSingleton<Inbox> {
    static void Describe(ClassInfo<Inbox>& c) { c.Base<Component>(); }
};
// Asks for the keeper before its own hook has run.
struct Early : Component {
    void OnCreated() override { found = Keeper::Instance(); }
    Ref<Keeper> found;
};

struct SingletonTest : GameTest {
    SingletonTest() {
        Classes::Add<Keeper>("Garden.Keeper");
        Classes::Add<Inbox>("Inbox");
        // The count is static and would otherwise carry over from the test before.
        Keeper::inits = 0;
    }
    // A scene that is read from a file brings its components one after the other.
    static std::unique_ptr<SceneObject> WithKeeper(const std::string& name) {
        auto object = SceneObject::CreateTemplate(name);
        object->Add<Keeper>();
        return object;
    }
};

} // namespace

TEST_F(SingletonTest, IsNoneUntilItIsCreated) {
    EXPECT_FALSE(Keeper::Instance());
    EXPECT_FALSE(Keeper::HasInstance());
    const Ref<Keeper> keeper = Keeper::CreateInstance(false);
    EXPECT_TRUE(keeper->sawItself);
    EXPECT_EQ(keeper->Object().Name(), "Keeper");
    EXPECT_EQ(Keeper::CreateInstance(true), keeper);
    EXPECT_EQ(Keeper::inits, 1);
    keeper->Object().Destroy();
    EXPECT_FALSE(Keeper::HasInstance());
}

TEST_F(SingletonTest, ASecondCopyRemovesItself) {
    // The second object is already gone when BringIn returns, and its Init has not run.
    const Ref<SceneObject> first = BringIn(WithKeeper("first")), second = BringIn(WithKeeper("second"));
    EXPECT_FALSE(second);
    EXPECT_EQ(Keeper::inits, 1);
    Frame();
    EXPECT_EQ(&Keeper::Instance()->Object(), first.Get());
}

TEST_F(SingletonTest, MayBeAskedForBeforeItsHookHasRun) {
    auto scene = SceneObject::CreateTemplate("scene");
    for (const char* name : {"early", "first", "second"}) BringIn(SceneObject::CreateTemplate(name), scene.get());
    scene->Child(0).Add<Early>();
    scene->Child(1).Add<Keeper>();
    scene->Child(2).Add<Keeper>();
    // Early asks while two keepers are there and neither hook has run. That is reported, the first
    // in the scene is taken and set up once, and the second object is removed.
    engine::ExpectedErrors errors;
    const Ref<SceneObject> here = BringIn(std::move(scene));
    EXPECT_EQ(errors.Take(), "[MonoSingleton] Something went really wrong - there should never be more than 1 "
                             "Garden.Keeper! Reopening the scene might fix it. \n");
    EXPECT_EQ(Keeper::inits, 1);
    EXPECT_EQ(here->Child(0).Get<Early>()->found, Keeper::Instance());
    EXPECT_EQ(&Keeper::Instance()->Object(), &here->Child(1));
    EXPECT_FALSE(here->Find("second"));
}

TEST_F(SingletonTest, SurvivesAChangeOfScenesOnlyWhenKept) {
    // The order matters: the instance that isn't kept is gone before the next round, whereas a
    // kept one would be found again by CreateInstance.
    for (const bool kept : {false, true}) {
        Keeper::CreateInstance(kept);
        world.LoadScene("Garden");
        Frame(3);
        EXPECT_EQ(Keeper::HasInstance(), kept);
    }
}

TEST_F(SingletonTest, TheSimpleKindCreatesItself) {
    const Ref<Inbox> inbox = Inbox::Instance();
    EXPECT_EQ(Inbox::Instance(), inbox);
    world.LoadScene("Garden");
    Frame(3);
    // The simple kind stays through a change of scenes without being told to.
    ASSERT_TRUE(inbox);
    inbox->Object().Destroy();
    EXPECT_TRUE(Inbox::Instance());
}
