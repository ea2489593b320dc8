/*
 * Plays the story on behalf of journeys and reports what it has led to. The quest step either
 * jumps with GoToQuest or runs a StoryPlayer, which looks at the screen, answers with step texts
 * and has them carried out by Journey::Play, round after round. Both ways work on the live save,
 * windows and QuestSystem, so each step begins with what the one before has left. StoryAtDay
 * stands apart: it computes a block from the chapters and leaves the save alone.
 */
#include "story/story_steps.h"

#include "core/game/game_controller.h"
#include "data/experiments/ab_helper.h"
#include "engine/app/journey.h"
#include "engine/formats/records.h"
#include "engine/scene/world.h"
#include "engine/text/pieces.h"
#include "engine/ui/control.h"
#include "hidden_object/data/ho_configuration.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "journal/journal_dialog.h"
#include "journal/quests/quest_card.h"
#include "journal/quests/quest_list.h"
#include "location/characters/characters_controller.h"
#include "location/customization/customization_dialogs.h"
#include "location/location_controller.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "persistence/story/journal_block.h"
#include "persistence/story/quest_block.h"
#include "story/dialogues/character_dialog.h"
#include "story/quests/quest_system.h"
#include "story/scenarios/action_manager.h"
#include "tutorial/fue_controller.h"
#include "ui/hud/hud_manager.h"
#include "ui/loading/blackout_screen.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

#include <cstdio>

namespace {

// Throws on an unknown id, so callers use the result without a test.
Shared<Quest> QuestNamed(const std::string& id) {
    const Shared<Quest> quest = QuestSystem::Instance()->GetQuestByName(id);
    if (!quest) throw std::runtime_error("there is no quest " + id);
    return quest;
}

// Lifts a balance to the price but doesn't add to it or lower it: with 3 keys and a price of 5 the
// player has 5, with 8 he keeps 8. Nothing is written to storage here; GoToQuest does that
// afterwards.
void Afford(const Quest& quest) {
    ProgressData& progress = *Save()->Progress();
    progress.SetKeys(std::max(progress.Keys(), quest.priceKeys));
    progress.SetStars(std::max(progress.Stars(), quest.priceStars));
    Windows()->NotifyActiveWindows(UIEventsValueChangedArgs(UIEventType::KeysUpdated, progress.Keys()));
    Windows()->NotifyActiveWindows(UIEventsValueChangedArgs(UIEventType::StarsUpdated, progress.Stars()));
}

// Each key was won in the room that was the newest then.
void WinKeysFor(const Quest& quest) {
    // The loop has no break, so the last match wins and the conditions must be listed from the
    // oldest room to the newest. If room 2 opens after quest 10 and room 3 after quest 20, a quest
    // with saveId 15 gets room 2, and quest 10 itself still gets room 1.
    int room = 1;
    for (const auto& one :
         AbHelper::GetAbConfigByName<GameConfiguration::HOConditionDataScriptableObject>("ho_configs", "ho_unlock")
             ->config.hoConditions)
        if (one.OpenHoAfterQuestId < quest.saveId) room = one.HOId;
    HOEnterData& record = *HOEnter().GetStandardHOEnterData(room);
    // A key stands for one attempt that was won: a price of 3 adds 3 to all four counters, as if
    // no attempt had failed.
    for (int* count :
         {&record.successfulEnterenceCount, &record.attempt, &record.totalAttempt, &record.keysEarnedCount})
        *count += quest.priceKeys;
}

// By the quest after which a player has seen them.
const struct {
    // Compared as a whole string with the quest's id in CatchUpWith. The ids go to the list of
    // viewed tutorials, the names to the separate list of showed ones.
    const char* after;
    std::vector<FUEId> ids;
    std::vector<const char*> names;
} tutorialsSeen[] = {
    {"training_1_gate", {FUEId::OPEN_JOURNAL}, {}},
    {"training_1_hello", {FUEId::CUSTOMIZATION}, {"Play"}},
    {"training_2_signpost", {FUEId::ENTER_DIALOG_ARROW_HO}, {"Energy"}},
    {"training_2_kite", {FUEId::RENOVATION}, {}},
    {"training_2_fountain", {FUEId::STARS_FIRST_EARN, FUEId::JOURNAL_UNLOCK_STAR_QUEST}, {}},
    {"spring_2_sticks", {}, {"Stall"}},
};

// StoryPlayer compares this whole text to notice that a building has changed, so whatever is added
// to a line also counts as a change.
std::string Buildings() {
    std::string all;
    for (const auto& [name, building] : Game()->Locations()->GetBuildings())
        all += name + " " + std::to_string(int(building->CurrentState())) + " " + building->CurrentSkin() + "\n";
    return all;
}

// Somebody who does nothing but the story, and is given the keys and stars for it.
class StoryPlayer {
public:
    StoryPlayer(const std::string& lastQuest, std::string_view how)
        : last(QuestNamed(lastQuest)), skips(how == "skipped"), takesPictures(how.ends_with("pictures")) {}

    bool IsDone() const {
        // The end dialog stays open, so it has to count as rest; otherwise the last quest would
        // leave the player waiting for it to close.
        return last->IsComplete() && !ActionManager::IsPlaying() &&
               (!Windows()->HasOpenedWindows() || IsThere("TheEndDialog"));
    }

    // What to do about that which is on the screen.
    std::vector<std::string> NextSteps() {
        // An empty answer means to wait a frame and look again. The seconds run from the moment
        // the journal showed a new quest, so a long quest has to fit into them as a whole.
        constexpr double patience = 150;
        if (Clock::Now() - questBegan > patience) throw std::runtime_error("the story is stuck in " + quest);
        const Ref<BaseDialog> top = Windows()->GetActiveWindows().back();
        // The comic is looked for before the state of the top window is asked, so it is answered
        // even while that window is still opening.
        if (IsThere("comic/paper")) return Look(takesPictures ? 5 : 1, "comic/paper");
        if (top->State() != DialogState::Open) return {};
        // The buildings are compared just while a dialogue is on top, so a change made in between
        // is noticed at the next one. The exchange stores the new state at once, and one change
        // gives one picture.
        if (takesPictures && top.As<CharacterDialog>() && std::exchange(garden, Buildings()) != Buildings())
            return {"advance 1", NextPicture()};
        if (const auto journal = top.As<JournalDialog>()) return InJournal(*journal);
        if (const auto dialogue = top.As<CharacterDialog>()) return InDialogue(*dialogue);
        // Nothing can be accepted until a look is chosen. Once the tap on the first look has
        // enabled the button, this branch is passed over and the search below finds "accept".
        if (top.As<CustomizeBuildingDialog>() &&
            !top->Object().FindBelow("accept")->Get<engine::Control>()->Interactable())
            return Look(0.5, FirstLook(top->Object()));
        if (const std::string yes =
                ButtonOf(top->Object(), {"accept", "ok", "buttonOpenGift", "collect", "acceptButton"});
            !yes.empty())
            return Look(1.5, yes);
        // From here on the garden is quiet. A complete last quest has to stop here, or the journal
        // would be opened again and IsDone would not hold.
        if (Windows()->HasOpenedWindows() || ActionManager::IsPlaying() || last->IsComplete()) return {};
        if (const Shared<Quest> next = QuestSystem::Instance()->GetAnyAvailableQuest()) Afford(*next);
        return {"advance 0.5", "tap leftBottom/journal"};
    }

private:
    static bool IsThere(std::string_view path) { return bool(engine::World::Get().Find(path)); }

    static std::string FirstLook(const SceneObject& dialog) {
        for (const SceneObject* look : dialog.FindBelow("list")->Children())
            if (look->IsActive()) return PathOf(*look);
        return {};
    }

    std::vector<std::string> InJournal(JournalDialog& journal) {
        // Rewards come first, then the wait for blocked input, then a new day, and the quest card
        // last.
        if (IsThere("collect")) return Look(0.2, "collect");
        if (journal.IsInputBlocked()) return {};
        if (IsThere("newDay")) return {"advance 1.5", "tap newDay", "advance 0.8"};
        const Ref<UIQuestElement> card = journal.questsContainer->GetFirstQuestElement();
        if (!card) throw std::runtime_error("the journal has no quest");
        // The comparison takes its right side by reference, so it sees the new id there and the
        // returned old one on the left. A new quest restarts both the patience and the letters of
        // the pictures.
        if (std::exchange(quest, card->GetQuest()->id) != quest) {
            questBegan = Clock::Now();
            pictures = 0;
        }
        const std::string button = ButtonOf(card->Object(), {"open", "pay", "free"});
        if (button.empty()) return {};
        return {"tap " + button, "advance 0.6"};
    }

    std::vector<std::string> InDialogue(CharacterDialog& dialogue) {
        if (skips && IsThere("CharacterDialog/corner/skip")) return {"tap CharacterDialog/corner/skip", "advance 0.4"};
        return dialogue.WaitsForTap() && !dialogue.IsWriting() ? Look(0.3, "CharacterDialog/anywhere")
                                                               : std::vector<std::string>();
    }

    // Climbs to the root first, so the path reads downwards, as a tap step wants it:
    // parent/child/button.
    static std::string PathOf(const SceneObject& object) {
        return object.Parent() ? PathOf(*object.Parent()) + "/" + object.Name() : object.Name();
    }

    // The order of the names is the order of preference; one that is found but inactive is passed
    // over.
    static std::string ButtonOf(const SceneObject& object, std::initializer_list<const char*> names) {
        for (const char* name : names)
            if (const Ref<SceneObject> found = object.FindBelow(name); found && found->IsActive())
                return PathOf(*found);
        return {};
    }

    // It is tapped if it is still there then.
    std::vector<std::string> Look(double seconds, const std::string& thenTap) {
        // Works in two rounds. The first call for a target merely waits, say "advance 1.5"; if the
        // next call names the same target, it is tapped. A different target in between starts the
        // wait anew.
        if (std::exchange(lookedAt, thenTap) != thenTap) return {"advance " + std::to_string(seconds)};
        // Forgotten before the tap, so that the next line of the same dialogue, which has the same
        // path, gets its own wait.
        lookedAt.clear();
        std::vector<std::string> steps;
        // Taken before the tap, which may change what is on the screen.
        if (takesPictures) steps.push_back(NextPicture());
        steps.push_back("tap " + thenTap);
        return steps;
    }

    std::string NextPicture() { return "picture " + quest + "." + char('a' + pictures++); }

    const Shared<Quest> last;
    const bool skips, takesPictures;
    // Until the journal shows its first card, pictures are named prologue.a, prologue.b and so on.
    std::string quest = "prologue", lookedAt, garden = Buildings();
    double questBegan = Clock::Now();
    int pictures = 0;
};

// "training_1_post watched"
Routine PutQuest(std::string text) {
    // A view into text, which the coroutine keeps as its own copy, so it stays valid across the
    // waits. "spring_1_beds next" leaves the id spring_1_beds and the rest "next".
    std::string_view how = text;
    const std::string id(engine::TakeUntil(how, ' '));
    if (how == "next") {
        GoToQuest(id);
        co_return;
    }
    StoryPlayer player(id, how);
    // Some frames more, as letters come a moment later.
    for (int calm = 0; calm < 10; calm = player.IsDone() ? calm + 1 : 0) {
        // Asked during the calm frames too. Whatever still opens then makes IsDone false, and the
        // count of ten starts again from zero.
        const std::vector<std::string> steps = player.NextSteps();
        for (const std::string& step : steps) co_await engine::Journey::Play(step);
        co_await NextFrame();
    }
}

} // namespace

// Follows the order of allQuests and stops at questId; an unknown id would run through all of
// them, which GoToQuest prevents by looking it up first. Quests already complete are taken as
// counted, so this has to run before the progress is moved.
void CatchUpWith(const std::string& questId) {
    for (const auto& [id, quest] : QuestSystem::Instance()->allQuests) {
        if (id == questId) break;
        if (quest->IsComplete()) continue;
        WinKeysFor(*quest);
        for (const auto& seen : tutorialsSeen) {
            if (id != seen.after) continue;
            // Not saved one by one; the caller saves when all is done.
            for (const FUEId tutorial : seen.ids) Game()->FUE()->SaveFueAsViewed(tutorial, false);
            for (const char* tutorial : seen.names) Game()->FUE()->AddShowedFUE(tutorial);
        }
    }
}

void GoToQuest(const std::string& questId) {
    // Looked up before anything is changed, so a misspelt id throws and leaves the progress as it
    // was.
    const Shared<Quest> target = QuestNamed(questId);
    CatchUpWith(questId);
    Game()->GoToProgress(questId, false);
    if (ActionManager::IsPlaying()) ActionManager::Instance()->Stop(true);
    Windows()->HUDManager->BlackoutScreen()->Hide(); // the black screen may have waited for the first scene
    // Comes after the progress is set and before the save, so that the balances written are enough
    // for the target.
    Afford(*target);
    Save()->SaveAll(false);
}

QuestBlock StoryAtDay(int number) {
    QuestBlock block;
    const auto done = MakeShared<std::vector<int>>();
    CreateIfMissing(block.subBlocks);
    // The block shares this list, so the ids pushed in the loop below appear in it as well.
    block.subBlocks->push_back({QuestState::Complete, done});
    for (const auto& [id, chapter] : QuestSystem::Instance()->chapters)
        for (const Shared<Day>& day : chapter->days) {
            block.currentChapter = id;
            block.locationIndex = chapter->locationIndex;
            block.currentDay = day->id;
            // Returns before the day's own quests are added, since in the morning they are still
            // to be done. With chapters of 3 and 4 days and a count from zero, number 5 is the
            // second day of the second chapter, with the quests of four days complete. A number
            // beyond the end gives the last day with all quests complete.
            if (++block.currentGlobalDay == number) return block;
            for (const Shared<Quest>& quest : day->quests) done->push_back(quest->saveId);
        }
    return block;
}

std::string StoryResults() {
    const SavesData& save = *Save()->SavesData();
    std::string all = Buildings();
    for (const Ref<BaseCharacter>& person : Game()->Characters()->GetAllCharactersSafe())
        if (Game()->Characters()->IsCharacterInCacheByName(person->characterName))
            all += person->characterName + " is there\n";
    all += engine::ToJson(*save.qb, engine::RecordStyle::JsonByName) + "\n";
    all += engine::ToJson(*save.jb, engine::RecordStyle::JsonByName) + "\n";
    return all + "coins " + std::to_string(Save()->Progress()->Coins()) + "\nkeys " +
           std::to_string(Game()->GetKeys()) + "\nstars " + std::to_string(Game()->GetStars()) + "\n";
}

void AddStorySteps() {
    using engine::Journey;
    // Added as a long step because it is a routine that lasts many frames; the others finish
    // within their call.
    Journey::AddLongStep("quest", PutQuest);
    // An unknown id throws here instead of counting as incomplete, so a typing error is not
    // mistaken for an unfinished quest.
    Journey::AddQuestion("quest", [](const std::string& id) { return QuestNamed(id)->IsComplete(); });
    Journey::AddStep("scenario", [](const std::string& name) {
        Windows()->GetWindow("CutSceneDialog")->OpenInQueue({}, {name});
    });
    Journey::AddStep("story", [](const std::string&) { std::fputs(StoryResults().c_str(), stdout); });
}
