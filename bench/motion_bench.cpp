/*
 * Measures what a frame costs while tweens, clip players, particles or colliders are at work. Each
 * benchmark fills a Stage, whose constructor sets the clock to be stepped by hand and starts
 * animation in its world, then gives Measure a limit and the work to do before each frame. Measure
 * runs 200 frames before it notes the allocation count, so that only what the later ones allocate
 * is reported. Tweens and clock are static and would outlive the world, so the Stage's destructor
 * clears them.
 */
#include "engine/animation/animation.h"
#include "engine/animation/clip_player.h"
#include "engine/animation/particles.h"
#include "engine/animation/tween.h"
#include "engine/base/clock.h"
#include "engine/physics/physics.h"
#include "engine/scene/world.h"

#include "bench/figure.h"

using namespace engine;

namespace {

struct Stage {
    // Declared before the objects, hence destroyed after the refs to them.
    World world;
    std::vector<Ref<SceneObject>> objects;
    explicit Stage(int count) {
        Clock::SetByHand(1 / 60.0);
        StartAnimation(world);
        for (int i = 0; i < count; ++i) objects.push_back(SceneObject::Create("thing"));
    }
    // This body runs before the members are destroyed, so the tweens go while the objects they
    // move still exist.
    ~Stage() {
        Tween::Clear();
        Clock::Reset();
    }
    void Frame() {
        // The clock goes first, so that the world's frame works with the new time.
        Clock::NextFrame();
        world.Frame();
    }
    // Frames in a row; each must cost less than `most` milliseconds, and nothing may be allocated.
    template <class F> void Measure(benchmark::State& state, double most, F&& before) {
        // 200 frames of 1/60 s make 3.3 s. The longest tween here takes 3 s and the clip 1 s, so
        // each has come to its end once before anything is counted.
        for (int i = 0; i < 200; ++i) {
            before();
            Frame();
        }
        const size_t allocations = Allocations();
        for (auto _ : state) {
            // Whatever `before` does is inside the timed loop and belongs to the frame's cost.
            before();
            Frame();
        }
        Report(state, most, Allocations() - allocations);
    }
};

// Tweens of every kind.
void Tweens300(benchmark::State& state) {
    Stage stage(300);
    for (int i = 0; i < 300; ++i) {
        const Ref<SceneObject>& object = stage.objects[size_t(i)];
        // 300 objects over five cases give 60 of each kind.
        switch (i % 5) {
        case 0:
            Tween::Move(object, {5, 5}, 2).Loops(-1, Loop::BackAndForth);
            break;
        case 1:
            Tween::Scale(object, 2, 1).Ease(Ease::OutElastic).Loops(-1);
            break;
        case 2:
            // The empty callback is there to be called: its cost belongs to the figure.
            Tween::RotateLocal(object, {0, 0, 360}, 3, Turn::Full).Loops(-1).OnUpdate([] {});
            break;
        case 3:
            Tween::Path(object, {{1, 2}, {3, 1}, {5, 5}}, 2).Loops(-1);
            break;
        default:
            Tween::Sequence()
                .Append(Tween::MoveLocal(object, {1, 1}, 0.3f))
                .Join(Tween::Scale(object, 2, 0.2f))
                .Wait(0.1f)
                .Append(Tween::MoveLocal(object, {0, 0}, 0.3f))
                .Loops(-1);
        }
    }
    stage.Measure(state, 0.05, [] {});
}
BENCHMARK(Tweens300)->Unit(benchmark::kMillisecond);

// Players with five tracks each.
void Clips100(benchmark::State& state) {
    Stage stage(100);
    const auto clip = AnimationClip::Read(R"(<clip name="idle" loops="true">
        <track field="scale" keys="0: 1; 0.5: 1.1; 1: 1"/><track field="angle" keys="0: 0; 0.5: 9; 1: 0"/>
        <track field="position" keys="0: 0,0; 0.5: 1,2; 1: 0,0"/><track field="position.z" keys="0: 0; 1: 3"/>
        <track field="active" keys="0: true"/></clip>)",
                                          "idle");
    // One clip serves all hundred players, and each keeps its own place in it.
    for (const Ref<SceneObject>& object : stage.objects) {
        const Ref<ClipPlayer> player = object->Add<ClipPlayer>();
        player->Add("idle", clip.get());
        player->Play("idle");
    }
    stage.Measure(state, 0.05, [] {});
}
BENCHMARK(Clips100)->Unit(benchmark::kMillisecond);

// Moved and written for the card.
void Particles1000(benchmark::State& state) {
    Stage stage(1);
    const Ref<ParticleSystem> some = stage.objects[0]->Add<ParticleSystem>();
    some->most = 1000;
    // Lives of 1e6 seconds: none of the 1,000 particles dies while it is measured, so each frame
    // has the same work.
    some->lifetime = {1e6f, 1e6f};
    some->gravity = 0.1f;
    some->tumble = 1;
    some->sizeOverLife = Curve::Smooth({{0, 0}, {0.3f, 1}, {1, 0}});
    some->fade = {Color(), Color().WithAlpha(0)};
    some->Emit(1000);
    // UpdateAll stands in `before`, so its cost is added to that of moving the particles.
    stage.Measure(state, 0.15, [] { Renderer::UpdateAll(); });
}
BENCHMARK(Particles1000)->Unit(benchmark::kMillisecond);

// Ten trigger areas among 200 colliders that all turn.
void Triggers(benchmark::State& state) {
    Stage stage(200);
    StartPhysics(stage.world);
    for (size_t i = 0; i < 200; ++i) {
        // A grid of 20 by 10, one unit apart. The triggers are those with i % 20 == 0, the column
        // at x = 0: numbers 0, 20, 40 up to 180.
        stage.objects[i]->SetLocalPosition({float(i % 20), float(i / 20)});
        stage.objects[i]->Add<BoxCollider2D>()->isTrigger = i % 20 == 0;
    }
    float x = 0;
    stage.Measure(state, 0.1, [&] {
        // x runs on through all objects and frames. Neighbours differ by 0.1 degrees, and each
        // object turns by 200 * 0.1 = 20 degrees from one frame to the next.
        for (const Ref<SceneObject>& object : stage.objects) object->SetLocalAngles({0, 0, x += 0.1f});
    });
}
BENCHMARK(Triggers)->Unit(benchmark::kMillisecond);

} // namespace
