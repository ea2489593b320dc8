#include "core/audio/ambient_sound_player.h"
#include "core/audio/animation_sounds.h"
#include "core/audio/audio_emitter.h"
#include "core/audio/audio_manager.h"
#include "core/audio/ho_audio_player_assistant.h"
#include "core/audio/place_music.h"
#include "core/scenes/scene_loader.h"
#include "engine/animation/animator.h"
#include "engine/sound/mixer.h"
#include "engine/sound/sound_card.h"
#include "engine/ui/toggle.h"
#include "location/environment/day_controller.h"
#include "match3/sound/audio_assistant.h"
#include "match3/sound/tile_audio_fx_data.h"
#include "support/game_test.h"

#include <numeric>

using engine::SoundSource;
using engine::Preferences::GetInt;

namespace {

// The game's first scene with its sounds. Each is a stand-in of half a second, the music and the birds last longer.
struct AudioTest : GameTest {
    // The two lists decide which sounds exist. Tests count on the gaps as well: a sound left out
    // here has no file and must stay silent without harm.
    AudioTest() {
        const std::string sounds = SOURCE_DIR "/tests/engine/sounds/", content = folder + "/content";
        for (const char* name :
             {"builtin/sounds/ui_button_click", "builtin/sounds/ui_click", "builtin/sounds/ui_window_open",
              "builtin/sounds/ui_window_out", "audioresources/appear_roads", "audioresources/GetCoin",
              "audioresources/level_won", "audioresources/tile_nut", "audioresources/ITEM_FOUND_5"})
            Put(sounds + "beep.ogg", content + "/" + name);
        for (const char* name :
             {"audioresources/garden_music", "audioresources/garden_music_2", "audioresources/garden_evening",
              "audioresources/search_1", "audioresources/garden_birds_2", "audioresources/garden_night_1"})
            Put(sounds + "long.ogg", content + "/" + name);
        engine::AssetStore::SetFolders({SOURCE_DIR "/content", content});
    }
    ~AudioTest() override {
        // The card and the mixer outlive a test, so an open card or a changed volume would reach
        // the next one.
        engine::SoundCard::Close();
        engine::Mixer::Reset();
    }
    static void Put(const std::string& from, const std::string& to) {
        std::filesystem::create_directories(std::filesystem::path(to).parent_path());
        // copy_file throws if the target exists, so a name may be put just once per test.
        std::filesystem::copy_file(from, to + ".ogg");
    }
    // The order matters: the scene loader is there before the manager is cloned, and the listeners
    // are added before the first frames, so that what the manager announces on starting ends up in
    // told.
    void Start(bool withBundle = true) {
        scenes = SceneLoader::CreateInstance(true);
        const auto scene = engine::AssetStore::GetBuiltIn<engine::Layout>("scenes/GameStart");
        // Takes the one object it needs out of the scene and leaves the rest unmade.
        for (size_t i = 0; i < scene->Content().ChildCount(); ++i)
            if (scene->Content().Child(i).Name() == "AudioManager") Clone(scene->Content().Child(i));
        AssetBundlesLoader::CreateInstance(true);
        audio = AudioManager::Instance();
        audio->OnSwitchMusic.Add(Action<bool>([this](bool on) { told += on ? "music " : "no music "; }));
        audio->OnSwitchSound.Add(Action<bool>([this](bool on) { told += on ? "sound " : "no sound "; }));
        Frame(2);
        if (withBundle) LoadBundle();
    }
    // With a sky, which tells day from night.
    Ref<DayController> EnterGarden() {
        const Ref<SceneObject> camera = SceneObject::Create("camera");
        camera->tag = "MainCamera";
        camera->Add<engine::Camera>();
        const Ref<DayController> day = camera->Add<DayController>();
        // The name changes last, so that whoever hears of the new scene already finds the camera
        // and its sky.
        scenes->SetCurrentSceneName("GardenScene");
        return day;
    }
    void LoadBundle() {
        // The assets must be open before the event is raised, since its listeners may fetch their
        // clips at once.
        ASSERT_TRUE(engine::AssetStore::Open("audioresources"));
        AssetBundlesLoader::Instance()->OnAssetBundleLoad.Raise("audioresources");
        Frame(2);
    }
    // The path starts below the manager's object, as in "ambience/two".
    Ref<SoundSource> Source(const std::string& path) { return audio->Object().Find(path)->Get<SoundSource>(); }
    bool IsPlaying(const std::string& path) { return Source(path)->IsPlaying(); }
    // Called before Start, it plays the part of a choice kept from an earlier run.
    void Set(const std::string& key, int value) {
        engine::Preferences::SetInt("PlayerPrefs." + key, value);
        engine::Preferences::Save();
    }

    Ref<SceneLoader> scenes;
    Ref<AudioManager> audio;
    // The switch events as words, in the order they came. Emptying it with std::exchange leaves
    // just what follows.
    std::string told;
};

} // namespace

TEST_F(AudioTest, AFirstStartSwitchesEverythingOn) {
    Start();
    EXPECT_EQ(told, "music sound ");
    EXPECT_TRUE(engine::Preferences::Has("PlayerPrefs.MuteMusic") && engine::Preferences::Has("PlayerPrefs.MuteSound"));
    // The keys hold 1 for muted and 0 for on. Both must have been written, not merely be missing
    // and read as 0.
    EXPECT_EQ(GetInt("PlayerPrefs.MuteMusic") + GetInt("PlayerPrefs.MuteSound"), 0);
    EXPECT_TRUE(IsPlaying("music"));
    EXPECT_TRUE(Source("music")->loops);
}

// Music and sound are switched apart: with the music muted, the garden's ambience still plays.
TEST_F(AudioTest, SwitchesAreKeptAndObeyedAtOnce) {
    Set("MuteMusic", 1);
    Start();
    EXPECT_EQ(std::exchange(told, {}), "sound ");
    EXPECT_FALSE(audio->IsMusicOn());
    EXPECT_FALSE(IsPlaying("music"));
    scenes->SetCurrentSceneName("GardenScene");
    EXPECT_FALSE(IsPlaying("music"));
    EXPECT_TRUE(IsPlaying("ambience/two"));

    audio->SwitchMusic(true, false);
    EXPECT_TRUE(IsPlaying("music"));
    audio->PlayUISound("ui_click", 1);
    EXPECT_TRUE(IsPlaying("interface"));
    // Switching to the state it already has isn't announced, which is why told has a single "no
    // sound" and no second "sound" below.
    audio->SwitchSound(true, false); // as it is
    audio->SwitchSound(false, false);
    EXPECT_FALSE(IsPlaying("interface") || IsPlaying("ambience/two"));
    audio->PlayUISound("ui_click", 1);
    EXPECT_FALSE(IsPlaying("interface"));
    EXPECT_EQ(told, "music no sound ");
    // Reads the stored values again, so the checks below fail if a switch changed them in memory
    // alone.
    engine::Preferences::Reload(); // as the next start reads it
    EXPECT_EQ(GetInt("PlayerPrefs.MuteMusic"), 0);
    EXPECT_EQ(GetInt("PlayerPrefs.MuteSound"), 1);

    audio->SwitchMusic(false, true); // from a level, which has music of its own
    // With true as the second argument the garden's music isn't stopped at once. The switch is
    // obeyed at the next change of scene.
    EXPECT_TRUE(IsPlaying("music"));
    scenes->SetCurrentSceneName("MenuScene");
    EXPECT_FALSE(IsPlaying("music"));
}

// The music keeps its position through a level. No frame passes in the level, so the three frames
// afterwards must add exactly 0.3 seconds, and entering the garden twice must not start it again.
TEST_F(AudioTest, LevelsHaveTheirOwnMusic) {
    Start();
    const float left = Source("music")->Time();
    scenes->SetCurrentSceneName("HiddenObject");
    EXPECT_FALSE(IsPlaying("music"));
    scenes->SetCurrentSceneName("GardenScene");
    EXPECT_TRUE(IsPlaying("music"));
    Frame(3);
    scenes->SetCurrentSceneName("GardenScene");
    EXPECT_NEAR(Source("music")->Time(), left + 0.3, 1e-4) << "it goes on, also after a level";
}

// A place's tune takes over after a short stay: not yet after three frames, but after six. Windows
// with the same tune hand it on, and the garden's own comes back when the last one goes.
TEST_F(AudioTest, APlaceHasATuneAndTheGardensGoesOnAfterwards) {
    Start();
    const auto plays = [&] { return std::string(Source("music")->clip->AssetPath()); };
    const auto enter = [] { return Read<PlaceMusic>(R"(<PlaceMusic tune="audioresources/search_1"/>)"); };
    const Ref<PlaceMusic> booth = enter();
    Frame(3);
    EXPECT_EQ(plays(), "audioresources/garden_music"); // who only looks in hears no change
    Frame(3);
    EXPECT_EQ(plays(), "audioresources/search_1");
    const float left = Source("music")->Time();
    booth->Object().SetActive(false); // one window follows another
    const Ref<PlaceMusic> slate = enter();
    Frame(10);
    EXPECT_EQ(plays(), "audioresources/search_1");
    // Ten frames make one second. Had the tune stopped or begun again between the two windows, the
    // time would fall short.
    EXPECT_NEAR(Source("music")->Time(), left + 1, 1e-3);

    slate->Object().Destroy();
    Frame(7);
    EXPECT_EQ(plays(), "audioresources/garden_music");
    EXPECT_NEAR(Source("music")->Time(), 0.8, 0.21); // where it was, and not from the start

    // A level within a place: silence, and then its tune again.
    booth->Object().SetActive(true);
    Frame(7);
    scenes->SetCurrentSceneName("HiddenObject");
    // The place is still active, so these frames would show its tune creeping back into the level.
    Frame(10);
    EXPECT_FALSE(IsPlaying("music"));
    scenes->SetCurrentSceneName("GardenScene");
    // No frame has passed since the change of scene, so the tune must be back at once.
    EXPECT_EQ(plays(), "audioresources/search_1");
}

TEST_F(AudioTest, WhoeverStartsAfterDuskHearsTheEvening) {
    Start();
    EnterGarden()->isNight = true; // known only while the music plays
    // Naming the same scene again makes the manager choose anew, this time knowing that it is
    // night.
    scenes->SetCurrentSceneName("GardenScene");
    EXPECT_EQ(Source("music")->clip->AssetPath(), "audioresources/garden_evening");
}

// Night falls while a place's tune plays. What comes back is then not the tune that was
// interrupted, and the position kept for that one must not be used for the evening's.
TEST_F(AudioTest, WhoeverComesBackAfterDuskHearsTheEvening) {
    Start();
    const Ref<DayController> day = EnterGarden();
    const auto booth = Read<PlaceMusic>(R"(<PlaceMusic tune="audioresources/search_1"/>)");
    Frame(7);
    day->isNight = true;
    booth->Object().Destroy();
    Frame(7);
    EXPECT_EQ(Source("music")->clip->AssetPath(), "audioresources/garden_evening");
    EXPECT_LT(Source("music")->Time(), 0.5) << "from its start";
}

TEST_F(AudioTest, TheGardensMusicMakesRoomForAJingle) {
    Start();
    // A jingle that can't be found must not turn the music down, as nothing would be heard in its
    // stead.
    MusicFader::PlayJingle("nothing of that name");
    Frame(8);
    EXPECT_EQ(Source("music")->volume, 1);
    MusicFader::PlayJingle("search_1");
    Frame(8);
    EXPECT_TRUE(IsPlaying("interface"));
    EXPECT_EQ(Source("music")->volume, 0);
    // Ten frames for each second of the jingle and 16 more for the fades: three seconds would make
    // 46 frames. The music's clip can be measured for it because both are copies of the same file.
    Frame(int(Source("music")->clip->Length() * 10) + 16); // as long as the jingle's stand-in
    EXPECT_EQ(Source("music")->volume, 1);
    EXPECT_TRUE(IsPlaying("music"));
}

// Starts without the bundle: a sound from it, no sound and an unknown one must all pass in
// silence, while a built-in one is heard.
TEST_F(AudioTest, UsualSounds) {
    Start(false);
    audio->PlayDefaultUISound(AudioClipType::AppearRoads); // its bundle isn't there yet
    audio->PlayDefaultUISound(AudioClipType::None);
    audio->PlayUISound("nothing of that name", 1);
    EXPECT_FALSE(IsPlaying("interface"));
    audio->PlayDefaultUISound(AudioClipType::DefaultButton);
    EXPECT_TRUE(IsPlaying("interface"));
    LoadBundle();
    Frame(6);
    audio->PlayDefaultUISound(AudioClipType::AppearRoads);
    EXPECT_TRUE(IsPlaying("interface"));
    Frame(6);

    audio->PlayDefaultUISound(AudioClipType::LoadingWindowClose);
    // This sound comes with a delay: after 1.2 seconds it is still silent, after 1.4 it plays.
    Frame(12);
    EXPECT_FALSE(IsPlaying("interface"));
    Frame(2);
    EXPECT_TRUE(IsPlaying("interface"));
    Frame(6);
    audio->PlayDefaultUISound(AudioClipType::LoadingWindowClose);
    // Switched off while the sound is still waiting. The 14 frames go past the moment at which it
    // was heard above, so it must have been dropped.
    audio->SwitchSound(false, false);
    Frame(14);
    EXPECT_FALSE(IsPlaying("interface"));
}

TEST_F(AudioTest, ControlsSoundOnce) {
    Start();
    std::vector<std::string> played;
    // Takes the place of the function that plays the controls' sounds, so that clicks are noted
    // instead of heard.
    engine::Control::playSound = [&](const std::string& sound) { played.push_back(sound); };
    const auto button = [](const char* name) {
        const Ref<engine::Button> made = SceneObject::Create(name)->Add<engine::Button>();
        return made;
    };
    button("plain")->Click();
    const auto own = button("own");
    own->Object().Add<AudioTrigger>()->clipType = AudioClipType::AppearRoads;
    Frame();
    own->Click();
    // Two buttons were clicked but one click is noted: a button with an AudioTrigger leaves the
    // usual sound out, or two would be heard together.
    EXPECT_EQ(played, std::vector<std::string>{"click"});
    engine::PointerEvent tap;
    own->Get<AudioTrigger>()->IsDisabled = true;
    // Called directly, because Click() doesn't reach the trigger. Otherwise the interface would
    // already be playing here.
    own->Get<AudioTrigger>()->OnPointerClick(tap);
    EXPECT_FALSE(IsPlaying("interface"));
    own->Get<AudioTrigger>()->IsDisabled = false;
    own->Get<AudioTrigger>()->OnPointerClick(tap);
    EXPECT_TRUE(IsPlaying("interface"));
}

// Two sources take turns, so that one clip can die away while the next begins. The string tells
// which of them play: "12" is the moment of change.
TEST_F(AudioTest, TheGardenGoesOnWithOtherBirds) {
    Start();
    const auto playing = [&] {
        return std::string(IsPlaying("ambience/one") ? "1" : "") + (IsPlaying("ambience/two") ? "2" : "");
    };
    EXPECT_EQ(playing(), "");
    const Ref<DayController> day = EnterGarden();
    EXPECT_EQ(playing(), "2");
    const float length = Source("ambience/two")->clip->Length();
    // Stops one frame short of the clip's end, and the two frames after it pass the end. With
    // three seconds that is 2.9 and then 3.1.
    Frame(int(length * 10) - 1);
    EXPECT_EQ(playing(), "2");
    Frame(2);
    EXPECT_EQ(playing(), "1");
    // Long enough for the change to be over, so that nightfall starts from one source alone.
    Frame(25);

    day->isNight = true;
    Frame();
    EXPECT_EQ(Source("ambience/two")->clip->AssetPath(), "audioresources/garden_night_1");
    EXPECT_EQ(playing(), "12"); // the day dies away
    EXPECT_EQ(engine::Mixer::Volume("one"), 1);
    Frame(25);
    // The source that died away is at 0 and the new one at full volume after 2.5 seconds.
    EXPECT_EQ(engine::Mixer::Volume("one"), 0);
    EXPECT_EQ(engine::Mixer::Volume("two"), 1);
    day->isNight = false;
    Frame();
    EXPECT_EQ(Source("ambience/one")->clip->AssetPath(), "audioresources/garden_birds_2");

    scenes->SetCurrentSceneName("HiddenObject");
    // Leaving silences both sources at once, even in the middle of a change. The frames that
    // follow show that neither starts again.
    EXPECT_EQ(playing(), "");
    Frame(20);
    EXPECT_EQ(playing(), "");
    audio->SwitchSound(false, false);
    scenes->SetCurrentSceneName("GardenScene");
    Frame(20);
    EXPECT_EQ(playing(), "");
}

// What a player hears, as the card plays it.
TEST_F(AudioTest, NothingIsLoudDoubledOrCutOff) {
    // The card is opened before Start, so that the music goes to the recording from its beginning.
    ASSERT_TRUE(engine::SoundCard::OpenForRecording());
    Start();
    // Lets one frame pass and records as much sound as belongs to it, 4410 pairs of samples. The
    // result is the root of their mean square as a share of full scale: a steady 16384 would give
    // 0.5. The squares are added as doubles, since an int would overflow after a few loud samples.
    const auto listen = [&] {
        Frame();
        std::vector<int16_t> heard(4410 * 2);
        engine::SoundCard::Record(heard);
        const double sum =
            std::accumulate(heard.begin(), heard.end(), 0., [](double s, int v) { return s + double(v) * v; });
        return std::sqrt(sum / double(heard.size())) / 32768;
    };
    // The first tenth is thrown away, so that the start of the music doesn't lower the measure
    // that the rest is compared with.
    listen();
    const double music = listen();
    EXPECT_GT(music, 0.05);
    audio->Mute(true);
    listen();
    listen();
    // Muted means a hundredth of the loudness and not nothing; between 0.8 and 1.2 percent is
    // accepted.
    EXPECT_NEAR(listen(), music / 100, music / 500);
    audio->Mute(false);
    listen();
    EXPECT_NEAR(listen(), music, music / 10);

    scenes->SetCurrentSceneName("HiddenObject"); // the music dies away instead of being cut off
    listen();
    const double leaving = listen();
    // In the second tenth after leaving, the music must be quieter but still above a quarter. A
    // hard cut would already give silence.
    EXPECT_GT(leaving, music / 4);
    EXPECT_LT(leaving, music);
    for (int i = 0; i < 6; ++i) listen();
    EXPECT_NEAR(listen(), 0, 1e-3);

    // Asks for the click the given number of times within one frame, each time followed by an
    // unknown name, which must not cut it off. Six more tenths let it end before the next call.
    // The level's silence lets the clicks be measured alone.
    const auto click = [&](int times) {
        for (; times > 0; --times)
            for (const char* name : {"ui_click", "nothing of that name"}) audio->PlayUISound(name, 1);
        listen();
        const double loudness = listen();
        for (int i = 0; i < 6; ++i) listen();
        return loudness;
    };
    const double once = click(1);
    EXPECT_GT(once, 0.05);
    // Two copies on top of each other would be twice as loud, far beyond the five percent allowed.
    EXPECT_NEAR(click(2), once, once / 20);
}

TEST_F(AudioTest, ANameSoundsOnceHoweverManyAskForIt) {
    Start();
    const Ref<AudioAssistant> sounds = AudioAssistant::Instance();
    const Ref<SoundSource> effects = Source("AudioAssistant/effects");
    TileAudioFXData nut;
    nut.crush = "tile_nut";
    sounds->AddTileAudioFXSound(nut);
    sounds->LoadSouds(); // keeps those of the pieces
    for (const char* name : {"tile_nut", "tile_nut", "GetCoin", "YouWin", "CantMove" /* has no file here */})
        ShotSound(name);
    // Five calls make three sounds: the nut counts once, the coin and YouWin once each, and
    // CantMove not at all.
    EXPECT_EQ(effects->CountPlaying(), 3);
    Frame();
    ShotSound("tile_nut", 0.25f);
    ShotSound("tile_nut");
    // The nut is still sounding, so asking again adds nothing, with or without a delay.
    EXPECT_EQ(effects->CountPlaying(), 3);
    Frame(10);
    EXPECT_EQ(effects->CountPlaying(), 0);
    audio->SwitchSound(false, true);
    // Asked for while the sound is off, it stays unheard even though the sound is on again before
    // its tenth of a second is over.
    ShotSound("tile_nut", 0.1f);
    audio->SwitchSound(true, true);
    Frame(2);
    EXPECT_EQ(effects->CountPlaying(), 0);

    HOAudioPlayerAssistant finds; // only the highest step has a file here
    for (int found = 1; found <= 7; ++found, Frame()) {
        finds.PlayItemFoundSound();
        // Each find goes one step up and the highest step then repeats. The first five are silent,
        // the sixth gives 6 - 5 = 1, and the seventh is heard beside the sixth, which still
        // sounds.
        EXPECT_EQ(effects->CountPlaying(), std::max(0, found - 5));
    }
}

TEST_F(AudioTest, TheMusicOfALevelMakesRoomForJinglesAndAlwaysComesBack) {
    Start();
    const Ref<AudioAssistant> sounds = AudioAssistant::Instance();
    const Ref<SoundSource> music = Source("AudioAssistant/levelMusic");
    audio->SwitchMusic(false, true);
    // The tune is chosen while the music is off, and it must be remembered, as switching on starts
    // it without another PlayMusic.
    sounds->PlayMusic("Menu");
    EXPECT_FALSE(music->IsPlaying());
    sounds->SwitchMusic(true);
    EXPECT_TRUE(music->IsPlaying());
    // The second jingle comes while the volume is 0. If that were taken for the volume to go back
    // to, the music would stay silent for good.
    for (int jingle = 0; jingle < 2; ++jingle) {
        sounds->FadeMusic(3, 0.5f, 3);
        Frame(10);
        EXPECT_EQ(music->volume, 0);
    }
    Frame(60);
    EXPECT_EQ(music->volume, 1);
}

TEST_F(AudioTest, NoTwoSearchesRunningHaveTheSameTune) {
    // Begins at 2 because the constructor has already put search_1 there, and a second copy would
    // throw.
    for (int i = 2; i <= 5; ++i)
        Put(SOURCE_DIR "/tests/engine/sounds/long.ogg", folder + "/content/audioresources/search_" + std::to_string(i));
    Start();
    const Ref<SoundSource> music = Source("AudioAssistant/levelMusic");
    std::map<std::string, float> left; // where each was
    // Repeats 3 and 5 and goes past the five tunes there are. Even then each search must differ
    // from the one just before it.
    for (const int number : {2, 3, 3, 4, 5, 5, 6, 7, 8}) {
        const Ref<engine::SoundClip> last = music->clip;
        AudioAssistant::Instance()->SetMenuMusic(number);
        AudioAssistant::Instance()->PlayMusic("Menu");
        ASSERT_TRUE(music->clip && music->clip != last) << number;
        // A tune not heard before has no entry yet, and the map gives 0 for it, so it must begin
        // at its start.
        EXPECT_NEAR(music->Time(), left[music->clip->AssetPath()], 1e-3) << "it goes on";
        Frame(10);
        left[music->clip->AssetPath()] = music->Time();
    }
    EXPECT_EQ(left.size(), 5);
}

// The clip "open" and the state "Open" differ in one capital, which shows whether a component goes
// by the clip's name or by the state's.
TEST_F(AudioTest, AnimationsAndTheStoryPlayOnlyTheSoundsThatAreTheirs) {
    Start();
    const auto states = engine::AnimatorStates::Read(
        R"(<animator><state name="Open" clip="open"/><clip name="open"/></animator>)", "test");
    const Ref<SceneObject> gate = SceneObject::Create("gate");
    const Ref<engine::Animator> animator = gate->Add<engine::Animator>();
    animator->SetStates(states.get());
    std::vector<AssetBundleAudioClip> clips(3);
    for (size_t i = 0; i < clips.size(); ++i) {
        clips[i].asset = engine::AssetStore::Get<engine::SoundClip>("audioresources", "appear_roads");
        // One sound belongs to "open" and two to "Open". All three share a single asset, so they
        // can be told apart by their number alone.
        clips[i].name = clips[i].animationName = std::array{"open", "Open", "Open"}[i];
    }
    const auto byClip = gate->Add<AudioPlayAnimEvent>();
    const auto byState = gate->Add<AudioGateController>();
    byClip->_audioClip = byState->_audioClip = clips;
    byClip->animator = byState->animator = animator;
    byClip->PlayAnimationEventSound();
    EXPECT_EQ(Source("animations")->CountPlaying(), 1);
    byState->PlaySound();
    // The one from the clip still plays, and the state adds its two.
    EXPECT_EQ(Source("animations")->CountPlaying(), 3);

    const auto byName = gate->Add<PlaySoundFromQuestNode>();
    byName->assetBundleSounds.assign(clips.begin(), clips.end());
    byName->PlaySound("shut");
    byName->PlaySound("Open");
    // Nothing is called "shut", so both sounds come from "Open".
    EXPECT_EQ(Source("interface")->CountPlaying(), 2);
}
