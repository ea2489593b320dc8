/*
 * Ends a level: books the win, saves it, and opens the window for a win or for a lack of moves.
 * OnLevelWasFinished notes the old state, lets Pay book everything and then shows the result.
 * PromiseWin instead writes the coins and the row into the save without paying, and PayPromisedWin
 * later rebuilds that row's state and sends it through the same Pay. The link between the two is
 * promisedCoins, where anything below 1 means that nothing is owed.
 */
#include "match3/managers/task_logic.h"

#include "core/game/game_controller.h"
#include "economy/currency/cross_currency_manager.h"
#include "events/special_events/special_event_item.h"
#include "events/special_events/special_events_controller.h"
#include "match3/hud/hud_controller.h"
#include "match3/levels/collect_level_logic.h"
#include "match3/levels/level_load_controller.h"
#include "match3/managers/type_manager.h"
#include "match3/sound/audio_assistant.h"
#include "match3/statistics/level_analytics.h"
#include "persistence/match3/match3_block.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "ui/windows/ui_main_controller.h"

namespace Match3Engine {

void LevelFinishHandler::Init(const Ref<LevelLogic>& logic) {
    levelLogic = logic;
    logic->ConvertLeftMovesToPowerups = logic->CheckLevelWasStarted = logic->RewardForLevelComplete = true;
    logic->NonSpentEnergyOnFinish = false;
}

void LevelFinishHandler::OnLevelWasFinished(LevelFinishData& data) {
    // Asked now: the manager is about to move on to the next level.
    const int complexity = LevelLoadController::Instance()->GetLevelComplexity(data.levelNum);
    // Read before Pay, which moves the ladder on. It is the ladder's number even when the level
    // belongs to an event.
    finishedLevel = Game()->GetCurrentMatch3TypeByType(Match3Type::Default)->GetMatch3Level();
    // The sums from before the payment travel in `data` to the window, which could not get them
    // from the save afterwards.
    data.oldCoins = Save()->Progress()->Coins();
    data.oldStars = Game()->GetKeys();
    Pay(data);

    ShotSound("YouWin");
    LevelLoadController::Instance()->OnLevelEnd(true);
    OpenLevelCompleteWindow(data, complexity >= 1);
    LevelLoadController::Instance()->Analytics()->OnLevelComplete(data);
}

// Coins, key and the next level reach the disk in one write.
void LevelFinishHandler::Pay(LevelFinishData& data) {
    const Ref<IMatch3Manager> manager = Game()->CurrentMatch3Getter();
    // Cleared in the same save that brings the coins, so a promised win can't be paid a second
    // time.
    Save()->SavesData()->match3Block->promisedCoins = 0;
    manager->CompleteMatch3Level(data);
    Game()->CurrencyGetter()->AddCurrency(CrossCurrency::Coins, data.eventCoins);
    manager->Match3LevelStarted(false);
    Save()->SaveAll(true);
}

void LevelFinishHandler::PromiseWin(int coins) {
    int added = 0;
    // Each handler may add its own share: for 100 coins, answers of 20 and 5 make a promise of
    // 125.
    EventManager::Call<IMatch3TaskLogicHandler>([&](auto& logic) { added += logic.EventCoins(coins); });
    const Match3LevelType row = LevelLoadController::GetMatch3LevelType();
    if (row.match3Type != Match3Type::FUE) { // a single level has to be won again
        Match3Block& levels = *Save()->SavesData()->match3Block;
        // At least 1, because 0 stands for no promise: a win without coins would otherwise lose
        // its key and its step to the next level too.
        levels.promisedCoins = std::max(coins + added, 1);
        levels.currentMatch3Type = row.match3Type;
        levels.currentMatch3Key = row.key;
    }
    Game()->CurrentMatch3Getter()->Match3LevelStarted(false); // or the next start would take the level for given up
    Save()->SaveAll(true);
}

void LevelFinishHandler::PayPromisedWin() {
    const Match3Block& levels = *Save()->SavesData()->match3Block;
    LevelFinishData data{.coins = levels.promisedCoins};
    if (data.coins < 1) return;
    // Held until the function returns, so it spans the save inside Pay as well as what the events
    // change after it.
    const Hold together = Save()->SaveTogether();
    const Match3LevelType row{levels.currentMatch3Type, levels.currentMatch3Key};
    // Type and key are set before the manager is asked for, since the current manager and the
    // event's row name depend on them.
    LevelLoadController::SetMatch3Type(row.match3Type);
    LevelLoadController::PromoType = row.key;
    const Ref<IMatch3Manager> manager = Game()->CurrentMatch3Getter();
    if (row.match3Type == Match3Type::Event)
        LevelLoadController::CurrentLevel = manager->GetMatch3Data(row.match3Type, row.key)->level;
    // Taken before Pay, which raises the number; the events below must hear of the level that was
    // won.
    const int level = manager->GetMatch3Level();
    LevelLoadController::Instance()->GetLevelTasks(level); // the level's reward is read with its goals
    Pay(data);
    const LevelCompletedEventArgs won(row, level, true);
    for (const Shared<SpecialEventItem>& event :
         Game()->SpecialEvents()->events) // all of them, as no list has told yet which run today
        if (event->Started()) event->OnGameEvent(won);
    LevelLoadController::DisableEvent();
}

void LevelFinishHandler::OpenLevelCompleteWindow(const LevelFinishData& data, bool isHard) {
    Hud()->BackGround->SetActive(true);
    Windows()->GetWindow("CompleteLevelDialog")->Open({}, {data, finishedLevel, isHard});
}

void LevelFinishHandler::OnLevelWasFailed() {
    // For any other kind of level logic the cast gives null and no window opens.
    if (const auto logic = levelLogic.As<CollectLevelLogic>())
        Windows()->GetWindow("OutOfMovesDialog")->Open({}, {logic->Collecting(), logic->FailsCount()});
}

} // namespace Match3Engine
