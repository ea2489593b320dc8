/*
 * Checks sound sources, clips, the mixer and the sound card in two ways: by the time a source
 * reports while the clock is stepped by hand, and by the loudness of what a recording card gives
 * out. The two run apart: Frames moves the clock and the world but records nothing, while Listen
 * takes the next tenth of a second from the card and leaves the clock alone. So a test that
 * changes something audible mostly calls Frames to pass it on, then Listen to hear it, and needs
 * an open card. Others fetch their clips from the asset store to follow tunes that go on where
 * they were left.
 */
#include "engine/assets/asset_store.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/files/files.h"
#include "engine/scene/world.h"
#include "engine/sound/mixer.h"
#include "engine/sound/sound_card.h"
#include "engine/sound/sound_source.h"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <sys/stat.h>
#include <thread>

using namespace engine;

namespace {

// A file that can't be opened gives an empty text, for which Read returns null.
std::unique_ptr<SoundClip> Load(const std::string& name) {
    std::ifstream file(std::string(SOURCE_DIR) + "/tests/engine/sounds/" + name, std::ios::binary);
    return SoundClip::Read({std::istreambuf_iterator<char>(file), {}}, name);
}

struct SoundTest : testing::Test {
    SoundTest() : beep(Load("beep.ogg")), music(Load("long.ogg")) {
        Clock::SetByHand(0.1);
        source = SceneObject::Create("radio")->Add<SoundSource>();
    }
    // Card, mixer and clock are shared by the whole program, so the next test would inherit them.
    // This body runs before the members go, so the card is closed while the clips still exist.
    ~SoundTest() override {
        SoundCard::Close();
        Mixer::Reset();
        Clock::Reset();
    }
    void Frames(int count = 1) {
        for (; count > 0; --count) {
            Clock::NextFrame();
            world.Frame();
        }
    }
    // How loud the next tenth of a second is.
    static float Listen() {
        // 4410 for a tenth of a second means a rate of 44100.
        std::vector<int16_t> heard(4410 * 2);
        SoundCard::Record(heard);
        double sum = 0;
        // Summed as double: the square of a full sample is about 1.07 billion, and an int would
        // overflow within three of them.
        for (int16_t sample : heard) sum += double(sample) * sample;
        // The root of the mean square, so loudness doubles when the samples do.
        return float(std::sqrt(sum / double(heard.size())) / 12000);
    }
    // Members are destroyed in reverse order: the world with its source goes before the clips that
    // the source plays.
    std::unique_ptr<SoundClip> beep, music;
    World world;
    Ref<SoundSource> source;
};

} // namespace

TEST_F(SoundTest, KeepsTimeWithoutACard) {
    EXPECT_FLOAT_EQ(beep->Length(), 0.5f);
    source->Play(beep.get());
    Frames(3);
    EXPECT_NEAR(source->Time(), 0.3, 1e-4);
    // Paused at 0.3, the nine frames don't count. After Resume two more frames reach 0.5, the
    // clip's end, and the source stops by itself.
    source->Pause();
    Frames(9);
    EXPECT_FALSE(source->IsPlaying());
    source->Resume();
    EXPECT_NEAR(source->Time(), 0.3, 1e-4);
    EXPECT_TRUE(source->IsPlaying());
    Frames(2);
    EXPECT_FALSE(source->IsPlaying());

    source->loops = true;
    source->pitch = 2;
    // Without a clip it plays the one from before. Three frames at double pitch make 0.6 seconds,
    // and past the end at 0.5 the loop leaves 0.1.
    source->Play();
    Frames(3);
    EXPECT_NEAR(source->Time(), 0.1, 1e-4);
    // After one of two tenths the volume is half way down. The last argument stops the source at
    // the end of the fade, since a loop wouldn't end by itself.
    source->FadeTo(0, 0.2f, true);
    Frames();
    EXPECT_FLOAT_EQ(source->volume, 0.5f);
    Frames();
    EXPECT_FALSE(source->IsPlaying());
}

TEST_F(SoundTest, ADisabledSourceDropsWhatItIsAskedFor) {
    source->SetEnabled(false);
    // What is asked for while disabled is dropped, not put off. The clip must be kept all the
    // same, since the activation below plays without being given one.
    source->Play(beep.get());
    source->PlayOnce(beep.get());
    source->SetEnabled(true);
    EXPECT_FALSE(source->IsPlaying());
    source->plays = true;
    source->Object().SetActive(false);
    source->Object().SetActive(true);
    EXPECT_TRUE(source->IsPlaying());
    source->PlayOnce(nullptr); // a clip that isn't there
}

TEST_F(SoundTest, IsHeardAsLoudAsItShould) {
    ASSERT_TRUE(SoundCard::OpenForRecording());
    source->Play(music.get());
    Listen(); // sounds begin softly
    // The measure for the cases, which give their loudness as a part of it.
    const float once = Listen();
    EXPECT_GT(once, 0.2f);
    // The cases build on each other and must stay in this order. The snapshot, for example, starts
    // from the group's 0.25 and goes to 0.75 in 0.2 seconds, so after one frame it is at 0.5, and
    // the next case finds it at its end.
    const struct {
        const char* what;
        std::function<void()> change;
        float loudness;
    } cases[] = {
        {"half", [&] { source->volume = 0.5f; }, 0.5f},
        {"muted",
         [&] {
             source->volume = 1;
             Mixer::Mute(true);
         },
         0.01f},
        {"group",
         [&] {
             Mixer::Mute(false);
             source->group = "music";
             Mixer::SetVolume("music", 0.25f);
         },
         0.25f},
        {"snapshot", [&] { Mixer::MoveTo({{{"music", 0.75f}}}, 0.2f); }, 0.5f},
        {"its end", [] {}, 0.75f},
        {"paused", [&] { source->Pause(); }, 0},
        {"resumed", [&] { source->Resume(); }, 0.75f},
        {"stopped", [&] { source->Stop(); }, 0},
        {"twice as loud",
         [&] {
             Mixer::Reset();
             // 5 is asked for but 2 is heard, so the volume is limited there. The Reset before it
             // takes the group back from 0.75.
             source->PlayOnce(music.get(), 5);
         },
         2},
    };
    for (const auto& [what, change, loudness] : cases) {
        // The first Listen after the change is thrown away, as the change itself is still under
        // way in it; the second is measured.
        change();
        Frames();
        Listen();
        EXPECT_NEAR(Listen(), once * loudness, 0.03f) << what;
    }
}

TEST_F(SoundTest, StreamsLoopAndCrossFade) {
    ASSERT_TRUE(SoundCard::OpenForRecording());
    source->loops = true;
    source->Play(music.get());
    // Near the end, so that the two seconds of listening below cross the point where the loop
    // begins again.
    source->SetTime(6.5f);
    Listen();
    const float loud = Listen();
    for (int i = 0; i < 20; ++i) EXPECT_NEAR(Listen(), loud, 0.05f) << i; // past its end without a gap
    source->CrossFade(beep.get(), 0.5f);
    // 0.4 of the 0.5 seconds: both sounds are in the fade, and together they must not sink below
    // half. Three more frames end it.
    Frames(4);
    EXPECT_GT(Listen(), loud / 2);
    Frames(3);
    EXPECT_EQ(source->clip, beep.get());
    EXPECT_TRUE(source->IsPlaying());
    Listen();
    EXPECT_NEAR(Listen(), loud, 0.05f); // only the new one is left
}

TEST_F(SoundTest, ATuneGoesOnWhereItWasLeft) {
    AssetStore::SetFolders({std::string(SOURCE_DIR) + "/tests/engine"});
    ASSERT_TRUE(AssetStore::Open("sounds"));
    const Ref<SoundClip> beep = AssetStore::Get<SoundClip>("sounds", "beep");
    const Ref<SoundClip> music = AssetStore::Get<SoundClip>("sounds", "long");
    // With goesOn a tune that comes back starts from where it was left rather than from 0.
    source->loops = source->goesOn = true;
    source->CrossFade(music, 0.5f);
    Frames(20);
    const float left = source->Time();
    EXPECT_GT(left, 0);
    source->CrossFade(beep, 0.5f);
    EXPECT_EQ(source->Time(), 0);
    Frames(10);
    source->CrossFade(music, 0.5f);
    // The place is the one at which the cross-fade away began, not the one where the fade ended.
    // After the FadeOut below it is the same.
    EXPECT_FLOAT_EQ(source->Time(), left);
    source->FadeOut(0.5f);
    Frames(10);
    source->CrossFade(music, 0.5f);
    EXPECT_FLOAT_EQ(source->Time(), left) << "also after a silence";
    AssetStore::Clear();
}

TEST_F(SoundTest, TunesTakeTurnsAndEachIsHeardToItsEnd) {
    AssetStore::SetFolders({std::string(SOURCE_DIR) + "/tests/engine"});
    ASSERT_TRUE(AssetStore::Open("sounds"));
    const Ref<SoundClip> beep = AssetStore::Get<SoundClip>("sounds", "beep");
    const Ref<SoundClip> music = AssetStore::Get<SoundClip>("sounds", "long");
    const std::vector<Ref<SoundClip>> tunes{music, beep};
    source->loops = source->goesOn = true;
    source->TakeTurns(tunes, 0.5f);
    Frames(20);
    source->FadeOut(0.5f);
    Frames(10);
    source->TakeTurns(tunes, 0.5f);
    EXPECT_NEAR(source->Time(), 2, 1e-3);
    // The tune went on at 2 seconds, so this brings it to about 0.3 seconds before its end. That
    // is within the fade time of 0.5, yet it still plays: the turn comes only at the end, three
    // frames later.
    Frames(int(music->Length() * 10) - 23);
    EXPECT_EQ(source->clip, music);
    Frames(3);
    EXPECT_EQ(source->clip, beep);
    EXPECT_TRUE(source->IsPlaying());
    // Five frames are the beep's whole 0.5 seconds, after which the turn goes back to the first
    // tune.
    Frames(5);
    EXPECT_EQ(source->clip, music);
    EXPECT_LT(source->Time(), 0.5) << "from its start, since it had ended";
}

TEST_F(SoundTest, TheNextTuneBeginsOnTheBeat) {
    AssetStore::SetFolders({std::string(SOURCE_DIR) + "/tests/engine"});
    ASSERT_TRUE(AssetStore::Open("sounds"));
    const Ref<SoundClip> beep = AssetStore::Get<SoundClip>("sounds", "beep");
    const Ref<SoundClip> music = AssetStore::Get<SoundClip>("sounds", "long");
    Clock::SetByHand(1.0 / 60);
    source->loops = source->goesOn = true;
    source->TakeTurns({music, beep}, 0);
    source->SetTime(music->Length() - 1);
    int frames = 0;
    // The limit of 100 ends the loop if the tune never changes. The tolerance of 0.01 seconds is
    // less than a frame, so just 60 frames will do.
    for (; source->clip == music && frames < 100; ++frames) Frames();
    EXPECT_NEAR(frames / 60.0, 1, 0.01);
    AssetStore::Clear();
}

TEST_F(SoundTest, KeepsItsPlaceInTheBackground) {
    source->Play(music.get());
    Frames(5);
    // The 20 frames in the background don't count: 5 before and 1 after make 0.6.
    source->OnPause(true);
    Frames(20);
    source->OnPause(false);
    Frames();
    EXPECT_NEAR(source->Time(), 0.6f, 1e-3f);
}

TEST_F(SoundTest, ACardThatComesLaterGoesOnWithWhatPlays) {
    source->loops = true;
    source->Play(music.get());
    for (int card = 0; card < 2; ++card) { // and after that one another
        Frames(3);
        ASSERT_TRUE(SoundCard::OpenForRecording());
        // Gives the source a frame to take up its sound on the new card.
        Frames();
        Listen();
        EXPECT_GT(Listen(), 0.1) << card;
    }
}

TEST_F(SoundTest, LongSoundsAreReadWhenTheyBegin) {
    ASSERT_TRUE(SoundCard::OpenForRecording());
    int timesRead = 0;
    // Holds its own copy of the file and counts how often it is asked for.
    const auto read = [&, file = music->Data()->file] {
        ++timesRead;
        return std::optional(file);
    };
    const auto lean = SoundClip::Make(SoundClip::Measure(*read()), "lean", read);
    EXPECT_LT(lean->Data()->file.capacity(), 100u);
    EXPECT_EQ(lean->Length(), music->Length());
    source->Play(music.get());
    Listen();
    const float loud = Listen();
    source->Play(lean.get());
    Listen();
    EXPECT_NEAR(Listen(), loud, 0.01f);
    // Once by the test itself for Measure, once when the sound began: making the clip reads
    // nothing.
    EXPECT_EQ(timesRead, 2);
}

TEST_F(SoundTest, SoundsMakeRoomForOthersAndAreHeardAgain) {
    ASSERT_TRUE(SoundCard::OpenForRecording());
    const auto hear = [&](SoundClip& clip) {
        source->PlayOnce(&clip);
        Listen();
        return Listen();
    };
    const float loud = hear(*beep);
    std::vector<std::unique_ptr<SoundClip>> others;
    for (int i = 0; i < 100; ++i) {
        // Loaded anew each time, so that each is a clip of its own and not the same one played
        // again.
        others.push_back(Load("beep.ogg"));
        ASSERT_GT(hear(*others.back()), loud / 2) << i;
    }
    for (int i = 0; i < 5; ++i) Listen(); // until the last has ended
    EXPECT_NEAR(hear(*beep), loud, 0.01f);
}

// A pipe that nobody reads holds up whoever writes into it, like a sound server that hangs.
TEST(SoundCard, IsGivenUpWhenItHangs) {
    const std::string folder = std::filesystem::temp_directory_path() / ("sound_test_" + std::to_string(getpid()));
    // Sends the sound into the pipe. This comes before mkfifo, which needs the folder to be there.
    Files::Write(folder + "/conf", "drivers = wave\n[wave]\nfile = " + folder + "/pipe\n");
    ASSERT_EQ(mkfifo((folder + "/pipe").c_str(), 0600), 0);
    const auto end = [&folder] {
        setenv("ALSOFT_CONF", (folder + "/conf").c_str(), 1);
        unsetenv("ALSOFT_DRIVERS"); // it would count for more than the file
        SoundCard::Open();
        std::this_thread::sleep_for(std::chrono::seconds(1)); // until it writes
        // Leaves at once without any cleaning up, which could wait for the hanging card. Code 0
        // means that CloseWithin gave up, as it should here.
        std::_Exit(SoundCard::CloseWithin(std::chrono::milliseconds(300)) ? 1 : 0);
    };
    GTEST_FLAG_SET(death_test_style, "threadsafe"); // in a process that hasn't opened any card
    EXPECT_EXIT(end(), testing::ExitedWithCode(0), "");
    std::filesystem::remove_all(folder);
}

TEST_F(SoundTest, BrokenFilesAreNoSounds) {
    ExpectedErrors errors;
    EXPECT_FALSE(SoundClip::Read("no sound", "noise"));
    EXPECT_FALSE(SoundClip::Read("", "nothing"));
    EXPECT_TRUE(errors.Contains("noise"));
    // Half a file plays as far as it goes.
    const std::string& whole = music->Data()->file;
    // Passes if reading comes back at all; the result is not looked at.
    SoundClip::Read(whole.substr(0, whole.size() / 2), "half");
}
