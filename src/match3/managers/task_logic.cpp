#include "match3/managers/task_logic.h"

#include "core/game/game_controller.h"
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
    finishedLevel = Game()->GetCurrentMatch3TypeByType(Match3Type::Default)->GetMatch3Level();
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
    Save()->SavesData()->match3Block->promisedCoins = 0;
    manager->CompleteMatch3Level(data);
    Game()->CurrencyGetter()->AddCurrency(CrossCurrency::Coins, data.eventCoins);
    manager->Match3LevelStarted(false);
    Save()->SaveAll(true);
}

void LevelFinishHandler::PromiseWin(int coins) {
    int added = 0;
    EventManager::Call<IMatch3TaskLogicHandler>([&](auto& logic) { added += logic.EventCoins(coins); });
    if (LevelLoadController::GetMatch3Type() == Match3Type::Default) // one of an event has to be won again
        Save()->SavesData()->match3Block->promisedCoins = std::max(coins + added, 1);
    Game()->CurrentMatch3Getter()->Match3LevelStarted(false); // else the next start takes it for given up
    Save()->SaveAll(true);
}

void LevelFinishHandler::PayPromisedWin() {
    LevelFinishData data{.coins = Save()->SavesData()->match3Block->promisedCoins};
    if (data.coins < 1) return;
    LevelLoadController::DisableEvent();
    Pay(data);
}

void LevelFinishHandler::OpenLevelCompleteWindow(const LevelFinishData& data, bool isHard) {
    Hud()->BackGround->SetActive(true);
    Windows()->GetWindow("CompleteLevelDialog")->Open({}, {data, finishedLevel, isHard});
}

void LevelFinishHandler::OnLevelWasFailed() {
    if (const auto logic = levelLogic.As<CollectLevelLogic>())
        Windows()->GetWindow("OutOfMovesDialog")->Open({}, {logic->Collecting(), logic->FailsCount()});
}

} // namespace Match3Engine
