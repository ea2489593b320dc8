/*
 * Manages the player's boosters and stored endless energy. The amounts live in the save's resource
 * block, reached through Stock(), while the selection for the next level is kept in the
 * controller. Methods that change the stock tell the HUD counters or pass the change on to the
 * lives controller.
 */
#include "economy/resources/game_resources_controller.h"

#include "core/game/game_controller.h"
#include "core/settings/game_settings.h"
#include "core/settings/resource_manager.h"
#include "economy/amounts.h"
#include "economy/currency/cross_currency_manager.h"
#include "economy/hud_counters.h"
#include "economy/lives/lives_controller.h"
#include "match3/managers/type_manager.h"
#include "persistence/progress/progress_data.h"
#include "persistence/resources/game_resources_block.h"
#include "persistence/storage_controller.h"

static GameResourcesBlock& Stock() { return *Save()->SavesData()->gr; }

// Calls no save itself; TryBuyBoosters does so after it.
void GameResourcesController::AddBooster(BoosterType type, int amount) {
    Stock().AddBooster(type, amount);
    HudCounters::Tell(UIEventType::BoostersUpdated);
}

int GameResourcesController::GetBoosterCount(BoosterType type) const { return Stock().GetBoosterCount(type); }
bool GameResourcesController::BoosterLocked(BoosterType type) const { return Stock().BoosterLocked(type); }
bool GameResourcesController::IsAnyBoosterExists() const { return Stock().IsAnyBoosterExists(); }

bool GameResourcesController::UseBooster(BoosterType type) {
    // If the stock has none to use, nothing is saved or announced.
    if (!Stock().UseBooster(type)) return false;
    Save()->SaveAll(true);
    HudCounters::Tell(UIEventType::BoostersUpdated);
    return true;
}

bool GameResourcesController::TryBuyBoosters(BoosterType type, int amount) {
    // Multiplied in 64 bits, because 100000 boosters at 30000 coins make 3000000000, more than an
    // int holds. The next line refuses such a price, so int(price) below loses nothing.
    const int64_t price = int64_t(amount) * ResourceManager::GetGameSettings()->GetBoosterPrice(type);
    if (amount < 0 || price != Saturated(price)) return false;
    if (!Game()->CurrencyGetter()->FindForCoins()->TrySpendCoins(int(price), true, true)) return false;
    AddBooster(type, amount);
    boughtBoosters[type] += amount;
    Save()->SaveAll(); // at once, so that no save has the price without what it paid for
    return true;
}

void GameResourcesController::UnlockBooster(BoosterType type) {
    Stock().UnlockBooster(type, true);
    Save()->SaveAll(true);
    HudCounters::Tell(UIEventType::BoostersUpdated);
}

// Goes by the level reached, while BoosterLocked reads the stock's own lock. With a minimum level
// of 8, level 7 is locked and level 8 isn't. Without a default match-3 manager, the level comes
// from the saved progress.
bool GameResourcesController::IsBoosterLocked(BoosterType type) const {
    const Ref<IMatch3Manager> levels = Game()->GetCurrentMatch3TypeByType(Match3Type::Default);
    const int level = levels ? levels->GetMatch3Level() : Save()->Progress()->match3Level;
    return level < ResourceManager::GetGameSettings()->GetBoosterMinMatch3Level(type);
}

// ---- For the next level

void GameResourcesController::SelectBooster(BoosterType type) {
    if (!IsBoosterSelected(type)) selectedBoosters.push_back(type);
}

void GameResourcesController::DeselectBooster(BoosterType type) {
    // If KeepsSelection answers true, the booster stays selected.
    if (!KeepsSelection.Ask(false)) std::erase(selectedBoosters, type);
}

bool GameResourcesController::IsBoosterSelected(BoosterType type) const {
    return std::ranges::find(selectedBoosters, type) != selectedBoosters.end();
}

void GameResourcesController::SkipFreeHammer() {
    // exchange clears the selection and returns its old value, so a second call leaves the flags
    // alone.
    if (std::exchange(freeHammerSelected, false)) Save()->Progress()->RemoveFUEFlags(FUEFlags::FreeHammerReceived);
}

void GameResourcesController::SkipFreeSwap() {
    if (std::exchange(freeSwapSelected, false)) Save()->Progress()->RemoveFUEFlags(FUEFlags::FreeSwapReceived);
}

// ---- Endless energy

void GameResourcesController::OnGameStart() {
    // Held until the method ends, so it spans every UseInfLives in the loop.
    const Hold together = Save()->SaveTogether();
    // GetInfinityLives returns a copy, so the loop doesn't walk the stock's own list while
    // UseInfLives works on that stock.
    for (const int seconds : GetInfinityLives()) UseInfLives(seconds);
}

std::vector<int> GameResourcesController::GetInfinityLives() const {
    return Stock().GetInfinityLives() ? *Stock().GetInfinityLives() : std::vector<int>();
}

int GameResourcesController::GetInfLivesCount() const { return Stock().GetInfLivesCount(); }

void GameResourcesController::AddInfLives(int seconds) {
    Stock().AddInfLives(seconds);
    HudCounters::Show(UIEventType::MessagesCounterUpdated, GetInfLivesCount());
}

void GameResourcesController::UseInfLives(int seconds) {
    if (seconds <= 0) return;
    Stock().UseInfLives(seconds);
    LivesController::Instance()->UseInfinityLives<StandardLives>(seconds);
}
