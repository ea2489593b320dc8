// The real story, in the real garden.
#include "data/language/localization_utils.h"
#include "data/time/date_time_utils.h"
#include "engine/app/journey.h"
#include "engine/draw/screen.h"
#include "engine/ui/text.h"
#include "location/camera/camera_controller.h"
#include "location/characters/characters_controller.h"
#include "story/actions/catalogue.h"
#include "story/dialogues/character_dialog.h"
#include "story/quests/quest_system.h"
#include "story/scenarios/action_manager.h"
#include "story/story_steps.h"
#include "support/started_game.h"

namespace {

struct Scenes : StartedGame {
    Scenes() : StartedGame("settled") {}
    // A test class can't be built without a body. The empty one lets the plain tests below make a
    // Scenes of their own for each run, with a fresh game.
    void TestBody() override {}

    void Start(const std::string& id) {
        GoToQuest(id);
        QuestSystem::Instance()->GetQuestByName(id)->Start(false, true, false, false,
                                                           Quest::QuestType::JOURNAL_DEFAULT);
    }
    Ref<CharacterDialog> Dialogue() const {
        return Windows()->GetWindow<CharacterDialog>(UIConstants::DIALOG_CHARACTER_DIALOGUE);
    }
    // Where everybody stands in the frame in which the scene ends.
    std::string PlayToTheEnd(const std::function<void()>& eachFrame) {
        // The end is checked before eachFrame is called, so nothing is tapped after the scene. If
        // it doesn't end, FramesUntil gives up and the expectation fails.
        EXPECT_TRUE(FramesUntil([&] {
            if (!ActionManager::IsPlaying()) return true;
            eachFrame();
            return false;
        }));
        // Positions are compared in half units: an x of 3.1 is doubled and rounded to 6, one of
        // 3.3 to 7. Tiny differences between runs mostly vanish that way, and characters that
        // aren't in the cache are left out.
        std::string places;
        for (const Ref<BaseCharacter>& person : Game()->Characters()->GetAllCharactersSafe())
            if (Game()->Characters()->IsCharacterInCacheByName(person->characterName))
                places += person->characterName + std::to_string(std::lround(person->GetPosition().x * 2)) + "," +
                          std::to_string(std::lround(person->GetPosition().y * 2)) + " ";
        return places;
    }
    // Asks first, because a tap at another moment would be a click that a watching player has no
    // reason for.
    void Watch() {
        if (Dialogue()->WaitsForTap()) Dialogue()->OnAcceptedButtonClick();
    }
};

} // namespace

TEST(HowItIsPlayed, MakesNoDifference) {
    enum How { Watched, Hurried, Skipped };
    // All five scenes run in one game, so each begins with what the earlier ones left. Places and
    // results are gathered in one string, and a difference in any scene makes the strings unequal.
    const auto play = [](How how) {
        Scenes game;
        std::string all;
        for (const char* id :
             {"training_1_lamp", "training_1_post", "training_2_kite", "spring_1_frog", "bakery_2_bed"}) {
            game.Start(id);
            all += game.PlayToTheEnd([&] {
                // The hurried run also taps its way through the lines. Only the skipping one goes
                // on to the skip button, and only while the dialogue is open.
                if (how == Hurried) ActionManager::SetSpeedupEnabled(true);
                if (how != Skipped) return game.Watch();
                if (game.Dialogue()->IsOpened()) game.Dialogue()->OnSkipButtonClick();
            });
            game.Frame(30);
            all += StoryResults();
            // What stood about for the scene alone is gone.
            for (const SceneObject* below : engine::World::Get().FindTagged("CharTag")->Children())
                EXPECT_TRUE(below->Get<BaseCharacter>()) << id << ": " << below->Name();
        }
        // A speedup that outlasts its scene would make the rest of the game run too fast.
        EXPECT_EQ(Clock::Scale(), 1);
        return all;
    };
    const std::string watched = play(Watched);
    EXPECT_EQ(play(Hurried), watched);
    EXPECT_EQ(play(Skipped), watched);
}

TEST(ADeviceTurnedInAScene, ShowsItAsIfItHadBegunSo) {
    const std::pair<int, int> wide{1280, 720}, upright{720, 1280};
    // Where the camera and the speaker are, before and after.
    const auto play = [](std::pair<int, int> before, std::pair<int, int> after) {
        // Each run has a new game, and the size is set before the scene starts, so the first look
        // shows a scene that began that way.
        Scenes game;
        engine::Screen::Resize(before.first, before.second);
        game.Start("spring_3_card");
        EXPECT_TRUE(game.FramesUntil([&] { return game.Dialogue()->WaitsForTap(); }));
        // The camera and the speaker get time to come to rest, else the looks would catch them on
        // their way.
        game.Frame(90);
        std::vector<std::array<float, 4>> seen;
        const auto look = [&] {
            const Ref<CameraController> camera = Game()->GetMainCamera();
            const Vector3 middle = camera->Object().Position();
            const Vector3 speaker = game.Dialogue()->Object().FindBelow("Right")->LocalPosition();
            seen.push_back({middle.x, middle.y, camera->MainCamera()->size, speaker.x});
        };
        look();
        engine::Screen::Resize(after.first, after.second);
        game.Frame(3);
        look();
        return seen;
    };
    const auto fromWide = play(wide, upright), fromUpright = play(upright, wide);
    // The screen's size doesn't belong to the game of a run, so it is put back for the tests that
    // follow.
    engine::Screen::Resize(wide.first, wide.second);
    for (int i = 0; i < 4; ++i) {
        // The scene begun wide and turned upright must match the one begun upright, and the other
        // way round. The four values are the camera's x, y and size and the speaker's x.
        EXPECT_NEAR(fromWide[1][i], fromUpright[0][i], 0.01f) << i;
        EXPECT_NEAR(fromUpright[1][i], fromWide[0][i], 0.01f) << i;
    }
    // If both sizes gave the same picture, the comparison would hold even when turning did
    // nothing.
    EXPECT_GT(std::abs(fromWide[0][1] - fromUpright[0][1]), 0.5f) << "both look the same";
}

TEST_F(Scenes, AQuestIsReportedOnceAndItsSceneCanBePlayedAgain) {
    Start("training_1_lamp");
    int reports = 0;
    // Added only after the quest was started, so the report has to come while the scene plays.
    game->OnQuestCompleted.Add([&] { ++reports; });
    std::vector<std::string> lines;
    const auto listen = [&] {
        // A tap on a line that is still being written only completes it. Without the second
        // condition such a line would be noted half finished, and then once more.
        if (Dialogue()->WaitsForTap() && !Dialogue()->IsWriting())
            lines.push_back(Dialogue()->Object().FindBelow("line")->Get<engine::Text>()->GetText());
        Watch();
    };
    const std::string places = PlayToTheEnd(listen);
    EXPECT_EQ(reports, 1);
    // Takes the lines of the first run and leaves an empty list for the second.
    const auto first = std::exchange(lines, {});
    // Two silent runs would be equal as well, so there must have been something to hear.
    EXPECT_GE(first.size(), 3u);
    Frame(30);
    ActionManager::Instance()->TryPlayCutscene("training_1_lamp");
    EXPECT_EQ(PlayToTheEnd(listen), places);
    EXPECT_EQ(lines, first);
}

TEST_F(Scenes, NoLineGoesBeforeItCanBeRead) {
    Start("spring_1_well"); // its last line is one word
    std::map<std::string, double> shown;
    PlayToTheEnd([&] {
        if (!Dialogue()->WaitsForTap()) return;
        // Unscaled time is what the player lives through, whatever the speed of the game. Equal
        // lines would add up under one key, so the count of 5 below also shows that they differ.
        shown[Dialogue()->Object().FindBelow("line")->Get<engine::Text>()->GetText()] += Clock::UnscaledDelta();
        Watch(); // in every frame
    });
    EXPECT_EQ(shown.size(), 5u);
    for (const auto& [line, seconds] : shown) EXPECT_GT(seconds, 0.2) << line;
}

TEST_F(Scenes, ADoubleClickOnlyFinishesALine) {
    Start("training_1_lamp");
    ASSERT_TRUE(FramesUntil([&] { return Dialogue()->IsWriting(); }));
    Frame(6);
    // The line must still be growing after the six frames, or the clicks would hit a finished one
    // and prove nothing.
    ASSERT_TRUE(Dialogue()->IsWriting());
    const int read = Dialogue()->LinesRead();
    // The first click completes the line. The second comes one frame later and must not take it
    // away, so the number of lines read stays the same.
    for (int click = 0; click < 2; ++click) {
        Dialogue()->OnAcceptedButtonClick();
        Frame();
    }
    EXPECT_EQ(Dialogue()->LinesRead(), read);
}

// On a device that stutters, a line may be written, offered and read away from one frame to the next.
TEST_F(Scenes, AnImpatientFingerStopsNoScene) {
    // Every frame now lasts half a second.
    Clock::SetByHand(0.5);
    Start("spring_3_tea");
    // Clicks in each frame without asking whether a line waits. The check is inside PlayToTheEnd,
    // which fails if the scene hangs.
    PlayToTheEnd([&] { Dialogue()->OnAcceptedButtonClick(); });
}

TEST_F(Scenes, TheWholeStoryCanBeFastForwarded) {
    GoToQuest("music_3_thursday");
    const QuestSystem& story = *QuestSystem::Instance();
    EXPECT_EQ(story.GetCurrentDayNumber(), 17);
    // One quest is open and it is the one asked for, so everything before it was carried out on
    // the way.
    EXPECT_EQ(story.GetNotCompeledQuestCount(), 1);
    EXPECT_EQ(story.GetAnyAvailableQuest()->id, "music_3_thursday");
}

TEST_F(Scenes, WhatThePlayerTypedIsNoMarkup) {
    // Put into a text as it is, the name would change the size of all that follows it. No opening
    // bracket may survive the replacement.
    game->SetUserInput("name", "<size=900>Bo");
    EXPECT_EQ(DateTimeUtils::ReplaceDialogueTextByUserInput("Hello %name%").find('<'), std::string::npos);
}
