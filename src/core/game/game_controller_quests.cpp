/*
 * Carries the completion of a quest through the session and lets developers jump ahead in the
 * story. A completed quest's own consequences come first, such as the day's end and the save
 * fields, and the general notices to units, windows and subscribers follow. The jump silences
 * analytics, starts the unfinished quests one after another and saves at the end. Both paths share
 * isQuestsPassImmediately, which keeps the completions of a jump from queueing day titles.
 */
#include "analytics/analytics_controller.h"
#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "events/bus/handlers.h"
#include "events/challenge/daily_challenge_system.h"
#include "location/animals/animals_controller.h"
#include "persistence/storage_controller.h"
#include "persistence/story/quest_block.h"
#include "story/quests/quest_system.h"
#include "story/scenarios/action_manager.h"
#include "tutorial/fue_controller.h"
#include "ui/hud/hud_manager.h"
#include "ui/windows/ui_main_controller.h"

using Assets::Scripts::Cutscene::ActionManager;
using Assets::Scripts::Quests::QuestSystem;

// What follows for the whole session when a quest is done.
void GameController::QuestCompleted(const Shared<Quest>& parentQuest) {
    // Without a quest only the general notices at the end go out, and the daily challenges are
    // then handed the empty pointer.
    if (parentQuest) {
        const Shared<QuestBlock> save = Save()->QuestBlock();
        const std::vector<std::string>& next = parentQuest->questsOnFinish;
        if (std::find(next.begin(), next.end(), GameConstants::QUEST_NEXT_DAY_TRIGGER) != next.end()) {
            QuestSystem::Instance()->CheckForNextDay();
            RaiseEvent(GameEventArgs(GameEventType::DayCompleted));
            save->isLastQuestDayOpen = false;
            // The title waits its turn in the window queue, and it is skipped when no quest is
            // available after the day check above.
            if (!isQuestsPassImmediately && QuestSystem::Instance()->GetAnyAvailableQuest())
                Windows()->GetWindow("DayTitleDialog")->OpenInQueue();
        }
        parentQuest->OnQuestCompleted();
        if (parentQuest->id == GameConstants::QUEST_ANIMALS_COME && AnimalsController::Instance())
            AnimalsController::Instance()->SpamAnimals(true);
        const bool isJournal = parentQuest->questType == Quest::QuestType::JOURNAL_DEFAULT;
        if (isJournal)
            EventManager::Call<IQuestCompleteHandler>(
                [&](auto& handler) { handler.JournalQuestCompleted(parentQuest); });
        // Quests of other types leave lastCompletedQuest as it was. It holds the saveId, not the
        // id that the comparisons above use.
        if (isJournal || parentQuest->questType == Quest::QuestType::AUTO_QUEST_STORY)
            save->lastCompletedQuest = parentQuest->saveId;
    }
    // The notices come after the quest block is updated, so a receiver that reads
    // lastCompletedQuest there finds the new value.
    RaiseEvent(GameEventArgs(GameEventType::QuestCompleted));
    if (DailyChallenges()) DailyChallenges()->OnQuestCompleted(parentQuest);
    Windows()->NotifyActiveWindows(UIEventsArgs(UIEventType::QuestCompleted));
    OnQuestCompleted.Raise();
}

void GameController::OpenJournal() {
    if (!FUE()->ShouldShowCompleteQuestFUE() || GetWinningStreakValue() <= 0 ||
        SceneLoader::Instance()->CurrentSceneName() != GameConstants::GARDEN_SCENE)
        return;
    // A running scenario delays the journal until OnQuestFinish. The conditions above are tested
    // now and not again at that moment.
    if (ActionManager::Instance()->isRunning)
        ActionManager::Instance()->OnQuestFinish.Add(this, &GameController::TestOpen);
    else
        TestOpen();
}

// Reached directly or through OnQuestFinish. Dropping the subscription here makes a delayed
// opening happen once instead of after each later scenario.
void GameController::TestOpen() {
    Windows()->HUDManager->OpenJournal();
    ActionManager::Instance()->OnQuestFinish.RemoveAll(this);
}

void GameController::GoToProgress(const std::string& questToGo, bool includeEventQuests) {
    const Shared<Quest> quest = QuestSystem::Instance()->GetQuestByName(questToGo);
    if (!quest || quest->status == QuestState::Complete) return;
    const Ref<AnalyticsController>& analytics = AnalyticsController::Instance();
    // Restores the earlier state on every way out, also when a quest throws. If analytics were
    // already disabled, they stay disabled afterwards.
    const struct Silence {
        Ref<AnalyticsController> analytics;
        const bool before; // whether analytics were silent anyway
        explicit Silence(Ref<AnalyticsController> a) : analytics(a), before(a && a->DisableStatus) {
            if (analytics) analytics->DisableStatus = true;
        }
        ~Silence() {
            if (analytics) analytics->DisableStatus = before;
        }
    } silence(analytics);
    PlayQuests(questToGo, includeEventQuests);
}

void GameController::PlayQuests(const std::string& questID, bool isEventQuests) {
    // Quests that are already complete are not started again, so a jump from the middle of the
    // story touches only the open ones.
    const auto complete = [](const Shared<Quest>& quest) {
        if (quest->status != QuestState::Complete) quest->Start(true, false, false, false, Quest::QuestType::NONE);
    };
    {
        // Both are as before afterwards, also when a quest fails.
        const struct Flags {
            bool &debug, &passing;
            // Must stay declared after debug: members are initialised in order of declaration, and
            // this one reads and clears the setting through that reference.
            const bool debugBefore = std::exchange(debug, false);
            ~Flags() {
                debug = debugBefore;
                passing = false;
            }
        } flags{ResourceManager::GetGeneralSettings()->DebugMode, isQuestsPassImmediately};
        isQuestsPassImmediately = true;
        if (!isEventQuests) {
            // The walk stops in front of the target. With a, b and c in this order and c as the
            // target, a and b are completed and c is left to play.
            for (const auto& [id, quest] : QuestSystem::Instance()->allQuests) {
                if (quest->id == questID) break;
                if (!quest->eventsQuest) complete(quest);
            }
        } else {
            for (const auto& [id, pack] : QuestSystem::Instance()->eventPacks) {
                const auto target = std::find_if(pack->quests.begin(), pack->quests.end(),
                                                 [&](const auto& quest) { return quest->id == questID; });
                if (target == pack->quests.end()) continue;
                // Here the target is included: for b in a pack of a, b and c, the event quests
                // among a and b are completed. Packs without the target are passed over.
                for (auto quest = pack->quests.begin(); quest <= target; ++quest)
                    if ((*quest)->eventsQuest) complete(*quest);
            }
        }
        // Stays inside the block so that the stages still run with the passing flag set and debug
        // mode off.
        ActionManager::Instance()->PassAllStagesImmediately();
    }
    Save()->SaveAll(false);
}
