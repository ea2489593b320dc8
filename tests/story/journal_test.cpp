/*
 * Drives the journal window with simulated touches and frames, and checks what they change in the
 * save, the quests and on the screen. Most tests call OpenBefore, which moves the story to a
 * quest, opens the journal and keeps its dialog in the fixture, and then press buttons by name
 * through Tap. The journal field is empty until OpenBefore has run. Frames are run between a tap
 * and its check, since the effects may take several of them. The last test puts the story's texts
 * into their real places in two languages and four screen sizes.
 */
#include "data/language/localization_utils.h"
#include "engine/ui/canvas.h"
#include "engine/ui/text.h"
#include "journal/journal_controller.h"
#include "journal/journal_dialog.h"
#include "journal/quests/quest_card.h"
#include "journal/quests/quest_list.h"
#include "persistence/story/journal_block.h"
#include "story/dialogues/character_dialog.h"
#include "story/quests/quest_system.h"
#include "story/story_steps.h"
#include "support/started_game.h"
#include "ui/hud/hud_manager.h"

#include <gmock/gmock.h>
#include <regex>

namespace {

struct Journal : StartedGame {
    Journal() : StartedGame("settled") {}
    // The story has to stand at the quest before the journal opens. The dialog is fetched only
    // after 25 frames, so that the tests work with a window that had time to open.
    void OpenBefore(const std::string& quest) {
        GoToQuest(quest);
        Windows()->HUDManager->OpenJournal();
        Frame(25);
        journal = Windows()->GetWindow<JournalDialog>(UIConstants::DIALOG_JOURNAL);
    }
    // Returns false, without touching anything, when there is no such object. Tests use this both
    // to demand a button and to show that it is gone.
    bool Tap(const char* name) {
        const Ref<SceneObject> button = world.Find(name);
        if (!button) return false;
        // Touches come in screen coordinates, so the middle of the button's world rectangle is
        // converted by the canvas it stands on.
        const Vector2 at = engine::Canvas::RootOf(*button)->WorldToScreen(
            Vector3(engine::RectTransform::Of(button.Get())->WorldRect().Center()));
        // Both phases are fed without a frame between them, which makes the shortest possible tap.
        // The frames afterwards let the game handle it before the caller looks.
        for (const auto phase : {engine::Touch::Phase::Began, engine::Touch::Phase::Ended})
            engine::Input::FeedTouch(1, phase, at);
        Frame(3);
        return true;
    }
    Ref<JournalDialog> journal;
};

} // namespace

TEST_F(Journal, TwoQuickTapsPayOnce) {
    OpenBefore("training_1_hello");
    const int keys = game->GetKeys();
    ASSERT_TRUE(Tap("pay"));
    // The result doesn't matter here, as the button may already be gone. Either way only one key
    // may be missing: of 5 keys, 4 remain.
    Tap("pay");
    Frame(30);
    EXPECT_EQ(game->GetKeys(), keys - 1);
    EXPECT_TRUE(QuestSystem::Instance()->IsQuestCompleted("training_1_hello"));
}

TEST_F(Journal, WithoutKeysItSaysSoAndOpensAgain) {
    OpenBefore("training_1_lamp");
    // The keys go after the journal has opened, so it is the tap that has to notice the lack of
    // them.
    progress->SetKeys(0);
    ASSERT_TRUE(Tap("pay"));
    Frame(10);
    EXPECT_TRUE(Windows()->GetWindow(UIConstants::DIALOG_NOT_ENOUGH_KEYS)->IsOpened());
    EXPECT_FALSE(QuestSystem::Instance()->IsQuestCompleted("training_1_lamp"));
    EXPECT_FALSE(journal->IsInputBlocked());
}

TEST_F(Journal, ADuePresentIsGivenOnceAndOneWithoutAPackBlocksNothing) {
    // The second present is added before the journal opens, so that it is already in the day's
    // list when the journal looks for what is due.
    QuestSystem::Instance()->GetCurrentDay()->progressRewards.push_back({999, 1, "no_such_pack"});
    OpenBefore("training_1_post");
    const int torches = Save()->SavesData()->GetBoosterCount(BoosterType::FlashLight);
    EXPECT_TRUE(journal->IsInputBlocked());
    ASSERT_TRUE(Tap("collect"));
    Frame(30);
    // Here false is wanted: the button must have disappeared with the present, and a second torch
    // can't be fetched.
    EXPECT_FALSE(Tap("collect"));
    EXPECT_EQ(Save()->SavesData()->GetBoosterCount(BoosterType::FlashLight), torches + 1);
    EXPECT_FALSE(journal->IsInputBlocked());
}

TEST_F(Journal, EntriesThatTheContentDoesNotKnowStayInTheSave) {
    Save()->SavesData()->jb->friends->push_back("Stranger");
    game->Journal()->ApplyProgress();
    // Unlocking a friend changes the saved list after the journal has read it, which is where an
    // unknown name could get lost.
    game->Journal()->UnlockJournalFriend("Maud");
    // The "settled" save may hold more friends, so the list only has to contain these two.
    EXPECT_THAT(*Save()->SavesData()->jb->friends, testing::IsSupersetOf({"Stranger", "Maud"}));
}

// Whole, on the screen, and not shrunk to less than can be read.
TEST_F(Journal, EveryTextOfTheStoryFits) {
    OpenBefore("training_1_lamp");
    Windows()->OpenCutScene(false);
    const auto dialogue = Windows()->GetWindow<CharacterDialog>(UIConstants::DIALOG_CHARACTER_DIALOGUE);
    dialogue->ShowDialoguePanel();
    // Each row joins a sheet with a pattern for its keys and the object that shows them. The group
    // in the pattern takes the key without its quotes. "Quests" comes twice because titles and
    // texts stand in different places.
    const struct {
        std::string sheet;
        std::regex keys;
        Ref<SceneObject> place;
    } places[] = {
        {"Dialogues", std::regex(R"re("([a-z][a-z0-9_]*\.[a-z0-9]+)":)re"), dialogue->Object().FindBelow("line")},
        {"Quests", std::regex(R"re("([a-z0-9_]+\.Title)":)re"),
         journal->questsContainer->GetFirstQuestElement()->Object().FindBelow("name")},
        {"Quests", std::regex(R"re("([a-z0-9_]+\.Text)":)re"), journal->Object().FindBelow("about")},
    };
    for (const char* language : {"EN", "DE"}) {
        LocalizationUtils::SwitchLanguage(language, {});
        for (const auto& [width, height] : {std::pair{1280, 720}, {1024, 768}, {1280, 800}, {2400, 1080}}) {
            engine::Screen::Resize(width, height);
            Frame(5);
            for (const auto& [sheet, keys, place] : places) {
                const Rect area = engine::RectTransform::Of(place.Get())->WorldRect();
                const engine::Canvas& canvas = *engine::Canvas::RootOf(*place);
                EXPECT_GE(canvas.WorldToScreen(Vector3(area.x, area.y)).x, 0);
                EXPECT_LE(canvas.WorldToScreen(Vector3(area.x + area.width, area.y)).x, width);
                const Ref<engine::Text> text = place->Get<engine::Text>();
                // The keys come from the English file for German too, so a key that only the
                // German file lacks is still tried.
                const std::string english =
                    *engine::Files::Read(SOURCE_DIR "/content/localization/EN/" + sheet + ".json");
                int count = 0;
                // The iterator keeps pointers to the string and the pattern, so both must outlive
                // the loop.
                for (std::sregex_iterator key(english.begin(), english.end(), keys), end; key != end; ++key, ++count) {
                    text->SetText(Language::Get((*key)[1].str(), sheet));
                    const engine::TextLayout& layout = text->GetLayout();
                    // One unit of height is tolerated. A text that shrinks to 17 fails even if it
                    // then fits.
                    EXPECT_TRUE(!layout.Truncated() && layout.Size() >= 18 &&
                                layout.Extent().y <= text->Transform().Height() + 1)
                        << text->GetText() << " at " << layout.Size();
                }
                // A pattern that matches nothing would skip the loop and pass, so enough keys must
                // have been found.
                EXPECT_GE(count, 100);
            }
        }
    }
}
