/*
 * Steps particle systems through frames of 0.1 seconds and checks how many particles live and
 * where they are drawn. The fixture sets the clock by hand, and Frames moves the clock before the
 * world, so the counts can be worked out ahead. The clock outlives the fixture, which is why the
 * destructor resets it.
 */
#include "engine/animation/particles.h"
#include "engine/base/clock.h"
#include "engine/scene/world.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct ParticlesTest : testing::Test {
    ParticlesTest() {
        Clock::SetByHand(0.1);
        Classes::Add<ParticleSystem>("ParticleSystem");
        object = SceneObject::Create("effect");
    }
    ~ParticlesTest() override { Clock::Reset(); }
    void Frames(int count = 1) {
        for (; count > 0; --count) {
            Clock::NextFrame();
            world.Frame();
        }
    }
    World world;
    Ref<SceneObject> object;
};

} // namespace

TEST_F(ParticlesTest, ComeInBurstsAndAtTheirRateAndEndOnce) {
    const Ref<ParticleSystem> some = object->Add<ParticleSystem>();
    some->Clear();
    some->duration = 0.4f;
    some->rate = 10;
    some->bursts = {{0, 5, 5}, {0.3f, 3, 3}};
    some->lifetime = {0.5f, 0.5f};
    int stopped = 0;
    some->OnStopped.Add([&] { ++stopped; });
    const auto counts = [&] {
        std::vector<int> seen;
        for (int i = 0; i < 10; ++i) {
            Frames();
            seen.push_back(some->Count());
        }
        return seen;
    };
    some->Play();
    // A particle lives 0.5 seconds. Frame 1 brings the burst of 5 and one by rate, frame 3 the
    // burst of 3 and one more; with frame 4 the duration is over and 12 were made. Frame 5 loses
    // the 6 of frame 1, frame 7 the 4 of frame 3.
    EXPECT_EQ(counts(), (std::vector{6, 7, 11, 12, 6, 5, 1, 0, 0, 0}));
    EXPECT_EQ(stopped, 1);

    some->loops = true;
    some->Play();
    Frames(6);
    EXPECT_GT(some->Count(), 8);
    some->Stop(); // those that live go on
    // A stopped system counts as playing until its last particle is gone.
    EXPECT_TRUE(some->IsPlaying());
    Frames(6);
    EXPECT_FALSE(some->IsPlaying());
    EXPECT_EQ(stopped, 2);
    some->Play();
    Frames(2);
    ParticleEmitter::StopAll(*object, true);
    EXPECT_EQ(some->Count(), 0);
    some->Play();
    Frames(2);
    object->SetActive(false);
    EXPECT_EQ(some->Count(), 0);
    object->SetActive(true);
    some->Clear();
    some->most = 20;
    some->Emit(50);
    EXPECT_EQ(some->Count(), 20);
}

TEST_F(ParticlesTest, AreDrawnWhereTheyWereEmitted) {
    const Ref<ParticleSystem> some = object->Add<ParticleSystem>();
    some->Clear();
    some->speed = {};
    some->size = {0.5f, 0.5f};
    some->Emit(1, {.position = Vector3(10, 3)});
    Frames();
    // Size 0.5 centred on (10, 3) puts the corner at 9.75 and 2.75.
    EXPECT_EQ(some->Bounds(), Rect(9.75f, 2.75f, 0.5f, 0.5f));
    object->SetLocalPosition({100, 0});
    Frames();
    EXPECT_FLOAT_EQ(some->Bounds().x, 9.75f); // left behind
    some->Clear();
    // Now particles go with the object: emitted at 100, this one is found at 50 after the move.
    some->inWorld = false;
    some->Emit(1);
    object->SetLocalPosition({50, 0});
    Frames();
    EXPECT_FLOAT_EQ(some->Bounds().Center().x, 50);
}

TEST_F(ParticlesTest, RunAlongTheirPathAndEndWithIt) {
    const Ref<ParticleSystem> brook = object->Add<ParticleSystem>();
    brook->Clear();
    brook->path = {{0, 0}, {1, 0}, {1, 2}};
    brook->lifetime = {9, 9};
    object->SetPosition({10, 0});
    brook->Emit(1);
    const auto place = [&] { return brook->Bounds().Center(); };
    Frames(5);
    // The path is 3 long and is run at 1 a second: 0.5 after 5 frames, 2 after 20, which is 1 past
    // the bend. After 31 frames the end is passed and the particle gone, although its lifetime is
    // 9.
    EXPECT_LT((place() - Vector2{10.5f, 0}).Length(), 0.01f);
    Frames(15);
    EXPECT_LT((place() - Vector2{11, 1}).Length(), 0.01f);
    Frames(11);
    EXPECT_EQ(brook->Count(), 0);
}
