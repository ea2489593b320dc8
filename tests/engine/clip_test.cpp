/*
 * Plays animations on a small scene and checks what they change and call, from a single player up
 * to an animator's states, figures with a body of their own and authored tweens. The clock is set
 * by hand to 0.1 seconds a frame, so key times turn into known frames. Clips are written as XML
 * and reach the Puppet through the fields, properties and operations it describes. Its operations
 * write into one shared string, which Frames returns and empties, so a comparison covers what was
 * called since the last one.
 */
#include "engine/animation/animation.h"
#include "engine/animation/animator.h"
#include "engine/animation/clip_player.h"
#include "engine/animation/figure.h"
#include "engine/animation/tweens.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/scene/world.h"

#include <gtest/gtest.h>
#include <set>

using namespace engine;

namespace {

// Global because a Puppet doesn't know the fixture, whose constructor empties it for the next
// test.
std::string played;

// What animations change and call.
struct Puppet : Component {
    Color color;
    float fill = 0;
    std::string text;
    // Tells how often the text was written, not just what it is.
    int sets = 0;
    void SetText(std::string t) {
        text = std::move(t);
        ++sets;
    }
    std::string GetText() const { return text; }
    void Say(std::string what) { played += what + " "; }
    void OnShown() { played += "shown "; }
    static void Describe(ClassInfo<Puppet>& c) {
        c.Base<Component>();
        FIELDS(c, color, fill);
        c.Property("text", &Puppet::GetText, &Puppet::SetText);
        METHODS(c, Say, OnShown);
    }
};

struct ClipTest : testing::Test {
    ClipTest() {
        Clock::SetByHand(0.1);
        Classes::Add<Puppet>("Puppet");
        AddAnimationClasses();
        StartAnimation(world);
        played.clear();
        thing = SceneObject::Create("thing");
        puppet = thing->Add<Puppet>();
    }
    // Tweens and the clock are shared by the whole process and would otherwise go on into the next
    // test.
    ~ClipTest() override {
        Tween::Clear();
        Clock::Reset();
    }
    std::string Frames(int count = 1) {
        for (; count > 0; --count) {
            // The clock moves before the world does, so the first frame after a Play already shows
            // the clip at 0.1 seconds.
            Clock::NextFrame();
            world.Frame();
        }
        return std::exchange(played, {});
    }
    World world;
    Ref<SceneObject> thing;
    Ref<Puppet> puppet;
};

// Null if the text is broken. The players are given the bare pointer, so the caller has to keep
// the clip while frames still run.
std::unique_ptr<AnimationClip> MakeClip(std::string_view xml) { return AnimationClip::Read(xml, "test"); }

} // namespace

TEST_F(ClipTest, MovesFieldsByTimeAndCallsOnTheWay) {
    SceneObject::Create("art", SceneObject::Create("body", thing.Get()).Get());
    const auto clip = MakeClip(R"xml(<clip name="wave" length="0.5">
        <track field="scale" keys="0: 1; 0.2: 3"/>
        <track of="body/art" field="position.y" keys="0.1: 5; 0.3: 7"/>
        <track field="color" keys="0: #ffffff00; 0.4: #ffffff"/>
        <track field="text" keys="0: one; 0.3: two"/>
        <event time="0" call="Say(start)"/>
        <event time="0.5" call="OnShown"/></clip>)xml");
    ASSERT_TRUE(clip);
    const Ref<ClipPlayer> player = thing->Add<ClipPlayer>();
    player->Add("wave", clip.get());
    EXPECT_TRUE(player->Play("wave"));
    EXPECT_EQ(played, ""); // never inside the call
    EXPECT_EQ(Frames(), "start ");
    // At 0.1 the scale is halfway between its keys, from 1 to 3. The alpha has gone a quarter of
    // its way to the key at 0.4.
    EXPECT_EQ(thing->LocalScale(), Vector3(2, 2, 2));
    EXPECT_EQ(thing->Find("body/art")->LocalPosition(), Vector3(0, 5));
    EXPECT_FLOAT_EQ(puppet->color.a, 0.25f);
    EXPECT_EQ(Frames(3), "");
    EXPECT_EQ(puppet->text, "two");
    // Four frames, but two writes: the text is set when it changes, not in every frame.
    EXPECT_EQ(puppet->sets, 2);
    EXPECT_TRUE(player->IsPlaying("wave"));
    EXPECT_EQ(Frames(), "shown ");
    EXPECT_FALSE(player->IsPlaying());
    // The last picture stays when the clip is over.
    EXPECT_EQ(thing->Find("body/art")->LocalPosition(), Vector3(0, 7));
}

TEST_F(ClipTest, APlayerQueuesReplacesAndForgivesMissingClips) {
    const auto idle = MakeClip(R"(<clip name="Idle" loops="true"><track field="fill" keys="0: 0; 0.2: 2"/></clip>)");
    const auto hit = MakeClip(R"xml(<clip name="Hit"><track field="fill" keys="0: 5; 0.2: 7"/>
        <event time="0.15" call="Say(hit)"/></clip>)xml");
    const Ref<ClipPlayer> player = thing->Add<ClipPlayer>();
    player->Add("Idle", idle.get());
    player->Add("Hit", hit.get());
    // 9 lies beyond the 0.2 seconds of Hit, so this call comes at the clip's end. Gone has no
    // clip, and its call comes all the same when it is played.
    player->events = {{"Hit", 9, Wire("Say(late)")}, {"Gone", 1, Wire("Say(gone)")}};

    player->Play("Hit");
    player->Queue("Idle");
    EXPECT_EQ(Frames(3), "hit late ");
    EXPECT_EQ(player->Current(), "Idle");
    EXPECT_TRUE(player->IsPlaying());
    player->Queue("Hit"); // waits for the loop's round only
    Frames(3);
    EXPECT_EQ(player->Current(), "Hit");
    player->Queue("Idle");
    player->Play("Hit"); // goes on, and forgets the queue
    EXPECT_EQ(Frames(3), "hit late ");
    // With Idle still in the queue, its loop would be playing now.
    EXPECT_FALSE(player->IsPlaying());

    EXPECT_FALSE(player->Play("Gone"));
    EXPECT_EQ(player->Length("Gone"), 0);
    EXPECT_EQ(Frames(), "gone ");
    player->Play("Hit");
    // Takes the last picture at once, fill 7, but the calls still wait for the next frame.
    player->Finish();
    EXPECT_EQ(puppet->fill, 7);
    EXPECT_EQ(Frames(), "hit late ");
    // Sets a single picture without playing: 0.1 is halfway through Idle's way from 0 to 2, which
    // gives 1.
    player->Show("Idle", 0.1f);
    EXPECT_EQ(puppet->fill, 1);
    player->Show("Gone", 1);
    player->Play("Hit");
    thing->SetActive(false);
    EXPECT_FALSE(player->IsPlaying());
    player->Play("Hit"); // what waits for it doesn't wait for ever
    EXPECT_EQ(Frames(), "hit late ");
}

TEST_F(ClipTest, AClipThatAFrameStartsBeginsWithItsFirstPicture) {
    const auto comes = MakeClip(R"(<clip name="comes"><track field="fill" keys="0: 0; 0.2: 2"/></clip>)");
    const Ref<ClipPlayer> player = thing->Add<ClipPlayer>();
    player->Add("comes", comes.get());
    puppet->fill = 2;
    Clock::NextFrame();
    // Started between the clock's step and the world's frame. This frame has to show the picture
    // at 0, and the next one that at 0.1, halfway to 2.
    player->Play("comes");
    world.Frame();
    EXPECT_EQ(puppet->fill, 0);
    Frames();
    EXPECT_EQ(puppet->fill, 1);
}

TEST_F(ClipTest, AnAnimatorFollowsItsStates) {
    const auto states = AnimatorStates::Read(R"xml(<animator>
        <state name="Idle" clip="idle" onLeave="Say(bye)"/>
        <state name="Show" clip="show" on="show; !locked" then="Shown"/>
        <state name="Shown" onEnter="OnShown"><to state="Idle" when="count>2"/></state>
        <state name="Empty" clip="lost" on="skip" then="Idle"/>
        <bool name="locked"/><int name="count"/>
        <clip name="idle" loops="true"><track field="fill" keys="0: 0; 1: 1"/></clip>
        <clip name="show"><track field="fill" keys="0: 2; 0.2: 4"/></clip>
    </animator>)xml",
                                             "test");
    ASSERT_TRUE(states);
    const Ref<Animator> animator = thing->Add<Animator>();
    animator->events = {
        {"Show", 0.1f, Wire("Say(half)")}, {"Empty", 5, Wire("Say(empty)")}, {"other", 0, Wire("Say(other)")}};
    animator->SetStates(states.get());
    EXPECT_EQ(animator->State(), "Idle");
    EXPECT_EQ(animator->CurrentClip(), "idle");

    // The trigger fits Show, but locked holds it back. It isn't used up: once locked is false, the
    // next frame takes it without another SetTrigger.
    animator->SetBool("locked", true);
    animator->SetTrigger("show");
    Frames();
    EXPECT_EQ(animator->State(), "Idle");
    animator->SetBool("locked", false);
    EXPECT_EQ(Frames(), "bye ");
    EXPECT_EQ(animator->State(), "Show");
    EXPECT_FLOAT_EQ(animator->StateLength(), 0.2f);
    // "half" is due at 0.1. At 0.2 the clip ends, "then" leads on to Shown, and entering that
    // calls OnShown.
    EXPECT_EQ(Frames(2), "half shown ");
    EXPECT_EQ(animator->State(), "Shown");
    animator->SetInt("count", 3);
    Frames();
    EXPECT_EQ(animator->State(), "Idle");

    EXPECT_FALSE(animator->HasParameter("other"));
    animator->SetTrigger("other"); // nobody answers to it, so what it would call is called
    EXPECT_EQ(Frames(), "other ");
    animator->SetTrigger("skip"); // a missing clip takes no time
    // One frame leaves Idle, makes the call that was due 5 seconds into Empty, and comes back to
    // Idle.
    EXPECT_EQ(Frames(), "bye empty ");
    EXPECT_EQ(animator->State(), "Idle");

    animator->Play("Show", 0.5f);
    EXPECT_EQ(animator->StateTime(), 0.5f);
    // Switching off and on starts the animator afresh: in its first state, with count back at 0.
    thing->SetActive(false);
    thing->SetActive(true);
    EXPECT_EQ(animator->State(), "Idle");
    EXPECT_EQ(animator->GetInt("count"), 0);
}

TEST_F(ClipTest, AFigurePlaysOnItsOwnBody) {
    const auto data = FigureData::Read(R"(<figure>
        <body><Puppet name="torso" color="#ff8000"><Object name="arm" angle="10"/></Puppet></body>
        <clip name="wave" length="0.4"><track of="torso/arm" field="angle" keys="0: 20; 0.4: 60"/></clip>
        <clip name="idle"><track of="torso" field="fill" keys="0: 1; 0.2: 2"/></clip>
    </figure>)",
                                       "test");
    ASSERT_TRUE(data);
    const Ref<Figure> figure = thing->Add<Figure>();
    figure->SetData(data.get(), "wave", false);
    const Ref<SceneObject> arm = thing->FindBelow("arm");
    ASSERT_TRUE(arm);
    figure->AddAnimation("idle", true);
    Frames(2);
    // wave turns the arm from 20 to 60 in 0.4 seconds, so after 0.2 it is at 40.
    EXPECT_NEAR(arm->LocalAngles().z, 40, 1e-3);
    Frames(2);
    EXPECT_EQ(figure->Current(), "idle");
    // idle has no track for the arm, so from here it goes back to the 10 degrees of the body, in
    // two frames and not in one jump.
    EXPECT_NEAR(arm->LocalAngles().z, 60, 1e-3);
    Frames(); // nothing jumps, and what the next one leaves alone rests again
    EXPECT_GT(arm->LocalAngles().z, 11);
    Frames();
    EXPECT_NEAR(arm->LocalAngles().z, 10, 1e-3);
    EXPECT_FLOAT_EQ(figure->Duration("wave"), 0.4f);
    // A clip that the figure doesn't have counts as one second.
    EXPECT_EQ(figure->Duration("dance"), 1);
    figure->SetAnimation("dance", true);
    EXPECT_FALSE(figure->IsPlaying());
    // The tint multiplies the part's own color: #ff8000 has red 1 and alpha 1, so both become 0.5.
    figure->SetColor({0.5f, 1, 1, 0.5f});
    const Ref<Puppet> torso = thing->FindBelow("torso")->Get<Puppet>();
    EXPECT_EQ(torso->color.r, 0.5f);
    EXPECT_EQ(torso->color.a, 0.5f);
    figure->SetData(nullptr);
    EXPECT_FALSE(thing->FindBelow("arm"));
}

TEST_F(ClipTest, WhatIsOnOrOffSwitchesAtItsKey) {
    const Ref<SceneObject> lid = SceneObject::Create("lid", thing.Get());
    const auto blink =
        MakeClip(R"(<clip length="1"><track of="lid" field="active" keys="0: false; 0.75: true; 0.85: false"/>
        <track field="fill" keys="0: 1; 0.75: 5 Switch"/></clip>)");
    const Ref<ClipPlayer> player = thing->Add<ClipPlayer>();
    player->Add("blink", blink.get());
    player->Play("blink");
    // The lid is on from 0.75 to 0.85, and of the frames, 0.1 apart, just the eighth falls in
    // between. The key marked Switch jumps too: 1 up to the seventh frame, then 5, with nothing in
    // between.
    for (int frame = 1; frame < 10; ++frame) {
        Frames();
        EXPECT_EQ(lid->IsActiveSelf(), frame == 8) << frame;
        EXPECT_EQ(puppet->fill, frame < 8 ? 1 : 5) << frame;
    }
}

TEST_F(ClipTest, OneClipPassesIntoTheNextAndWhatItLeavesGoesBackToRest) {
    const auto wide = MakeClip(R"(<clip loops="true" length="1"><track field="scale.x" keys="0: 3"/>
        <track field="fill" keys="0: 8"/></clip>)");
    const auto small = MakeClip(R"(<clip length="1"><track field="scale" keys="0: 0.5"/></clip>)");
    const auto still = MakeClip(R"(<clip length="0.1"/>)");
    const Ref<ClipPlayer> player = thing->Add<ClipPlayer>();
    player->mix = 0.2f;
    player->Add("wide", wide.get());
    player->Add("small", small.get());
    player->Add("still", still.get());
    player->Play("wide");
    Frames(3);
    player->Play("small");
    Frames();
    // Half of the 0.2 seconds of mixing has passed: (3 + 0.5) / 2 = 1.75. small has no track for
    // fill, so 8 is on its way to the resting 0 and has come to 4.
    EXPECT_NEAR(thing->LocalScale().x, 1.75f, 1e-3);
    EXPECT_NEAR(puppet->fill, 4, 1e-3);
    Frames(2);
    EXPECT_EQ(thing->LocalScale().x, 0.5f);
    EXPECT_EQ(puppet->fill, 0);
    player->Play("still"); // shorter than the mix
    Frames(2);
    // The mix runs to its end although the clip itself was over after 0.1 seconds.
    EXPECT_EQ(thing->LocalScale(), Vector3(1, 1, 1));
}

TEST_F(ClipTest, LoopsThatStartAnywhereDontMoveInStep) {
    const auto sway = MakeClip(R"(<clip loops="true" length="10"><event time="0" call="OnShown"/></clip>)");
    std::set<int> places;
    for (int i = 0; i < 5; ++i) {
        const Ref<ClipPlayer> player = SceneObject::Create("fruit", thing.Get())->Add<ClipPlayer>();
        player->startsAnywhere = true;
        player->Add("sway", sway.get());
        player->Play("sway");
        // Whole seconds out of ten. Starts drawn purely by chance would give five different ones
        // in only about 30 of 100 runs, so they have to be spread on purpose.
        places.insert(int(player->Time()));
    }
    EXPECT_EQ(places.size(), 5u);
}

TEST_F(ClipTest, AFigureSharesClipsAndPlaysSomeOverTheOthers) {
    const auto walker = FigureData::Read(R"(<figure><body/>
        <clip name="walk" loops="true" length="1"><track of="arm" field="angle" keys="0: 30"/><track of="leg" field="angle" keys="0: 5"/></clip>
        <clip name="wave" loops="true" length="0.45"><track of="arm" field="angle" keys="0: 80"/></clip></figure>)",
                                         "test");
    // Takes the place of the asset lookup, so that "garden/walker" leads to the figure above. It
    // is put back right after the second figure has been read, which is when the path is looked
    // up.
    const auto before = std::exchange(findAsset, [&](const Class*, std::string_view path) -> Asset* {
        return path == "garden/walker" ? walker.get() : nullptr;
    });
    const auto data = FigureData::Read(
        R"(<figure><body><Object name="arm"/><Object name="leg"/></body><clips of="garden/walker"/></figure>)", "test");
    findAsset = before;
    const Ref<Figure> figure = thing->Add<Figure>();
    figure->SetData(data.get(), "walk");
    const auto angle = [&](const char* part) { return std::lround(thing->FindBelow(part)->LocalAngles().z); };
    figure->PlayOver("wave", false);
    Frames(3);
    // wave turns the arm alone, so the leg keeps the 5 of walk below it. After its 0.45 seconds
    // wave is over, and the arm is back at walk's 30.
    EXPECT_EQ(angle("arm"), 80);
    EXPECT_EQ(angle("leg"), 5);
    Frames(5);
    EXPECT_FALSE(figure->IsPlayingOver("wave"));
    EXPECT_EQ(angle("arm"), 30);
    figure->PlayOver("wave", true);
    // Ends walk but not what plays over it: the leg goes to 0 while the arm stays at 80 until
    // StopOver.
    figure->Rest();
    Frames(9);
    EXPECT_EQ(angle("arm"), 80);
    EXPECT_EQ(angle("leg"), 0);
    figure->StopOver("wave");
    Frames(2);
    EXPECT_EQ(angle("arm"), 0);
}

TEST_F(ClipTest, AuthoredTweensArePlayedById) {
    const auto layout = ReadLayout(R"(<layout><Tweens name="card"><tweens>
        <tween id="open" field="scale" from="0" to="1" seconds="0.2" delay="0.1" ease="Linear" onEnd="OnShown"/>
        <tween field="position" to="8,9" seconds="0.2" ease="Linear" plays="true" loops="-1"/>
    </tweens></Tweens></layout>)",
                                   "test");
    ASSERT_TRUE(layout);
    const Ref<SceneObject> card = Clone(layout->Child(0));
    card->SetParent(thing.Get());
    const Ref<Tweens> tweens = card->Get<Tweens>();
    EXPECT_EQ(card->LocalScale().x, 1); // until it is played
    EXPECT_FALSE(tweens->IsPlaying());
    EXPECT_FLOAT_EQ(tweens->Duration("open"), 0.3f);
    for (int round = 0; round < 2; ++round) {
        EXPECT_EQ(Tween::Restart(card, "open"), 1);
        EXPECT_TRUE(tweens->IsPlaying("open"));
        // Two frames are 0.2 seconds: 0.1 of delay and half of the scaling. The second round has
        // to get the same, so Restart begins with the delay again.
        Frames(2);
        EXPECT_FLOAT_EQ(card->LocalScale().x, 0.5f);
        EXPECT_EQ(Frames(), "shown ");
        EXPECT_FALSE(tweens->IsPlaying());
    }
    EXPECT_EQ(card->LocalPosition(), Vector3(0, 0));
    // The position tween loops without end, so it has to stop together with its object.
    card->Destroy();
    Frames(2);
    EXPECT_EQ(Tween::CountPlaying(), 0);
}

TEST_F(ClipTest, BrokenFilesAreOneErrorEach) {
    ExpectedErrors errors;
    EXPECT_FALSE(MakeClip("<clip><track"));
    EXPECT_FALSE(MakeClip(R"(<clip><track field="scale" keys="a: 1"/></clip>)"));
    EXPECT_FALSE(AnimatorStates::Read(R"(<animator><state name="A" then="B"/></animator>)", "test"));
    EXPECT_FALSE(FigureData::Read("<figure><body><a></body></figure>", "test"));
    const std::string all = errors.Take();
    // One line each for XML that breaks off, a key time that is no number, a "then" that leads to
    // no state, and tags that don't match.
    EXPECT_EQ(std::count(all.begin(), all.end(), '\n'), 4) << all;
}
