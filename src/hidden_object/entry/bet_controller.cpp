/*
 * Works out which energy multiples the player may choose and keeps the choice in the save. Init
 * picks a table, takes its multiples for the present energy and restores the saved choice. Later
 * changes of the value pass through SetMultiplierValue, which saves the index, not the value, and
 * raises the event. The list of multiples is never empty, and the indexing relies on that.
 */
#include "hidden_object/entry/bet_controller.h"

#include "core/game/game_controller.h"
#include "economy/lives/lives_controller.h"
#include "hidden_object/entry/difficulty.h"
#include "persistence/rewards/bet_data.h"
#include "persistence/storage_controller.h"

void BetController::Describe(ClassInfo<BetController>& c) {
    c.Base<Asset>();
    FIELDS(c, conditions, inOn, betPairData);
}

void BetController::Init() {
    UpdateCurrentPairData();
    SetMultiplyLimit();
    // A saved index may be negative or beyond a list that has since become shorter; with {1, 2}, a
    // saved 4 becomes 1.
    multiplierIndex = std::clamp(Save()->SavesData()->betData->energyBetValue, 0, int(limits.size()) - 1);
    multiplierValue = limits[size_t(multiplierIndex)];
}

bool BetController::IsAvailable() {
    LivesController& lives = *LivesController::Instance();
    if (!inOn || lives.IsInfiniteLivesActive<StandardLives>()) return false;
    // Without conditions, neither the energy nor the difficulty is asked.
    if (conditions.empty()) return true;
    const bool isMet = std::ranges::all_of(conditions, [](const auto& condition) { return condition->Ask(); });
    // A saved 0 counts as a bet. Only a negative index means none, and then the energy must be
    // full.
    const bool hasBet = Save()->SavesData()->betData->energyBetValue >= 0;
    const bool isFull = lives.GetLivesAmount<StandardLives>() >= lives.GetLivesLimit<StandardLives>();
    const auto& difficulty = Game()->HODifficultyController();
    return isMet && (hasBet || isFull) && !(difficulty && difficulty->IsAvailableRightNow());
}

void BetController::UpdateCurrentPairData() {
    const auto fits =
        std::find_if(betPairData.rbegin(), betPairData.rend(), [](const auto& data) { return data->IsAvailable(); });
    // If no table's conditions are met, the first one serves all the same.
    currentPairData = fits != betPairData.rend() ? *fits : betPairData.empty() ? nullptr : betPairData.front();
}

void BetController::SetMultiplyLimit() {
    if (!currentPairData || currentPairData->BetPairs().empty()) return;
    LivesController& lives = *LivesController::Instance();
    const std::vector<SuperBetPair>& rows = currentPairData->BetPairs();
    // Energy of 0 is 0 percent and fits no row that starts at 0, as the lower bound is excluded;
    // the first row steps in.
    const auto fits = std::find_if(rows.rbegin(), rows.rend(), [&](const SuperBetPair& row) {
        return row.IsPairAvailable(lives.GetLivesAmount<StandardLives>(), lives.GetLivesLimit<StandardLives>());
    });
    const std::vector<int>& offered = (fits != rows.rend() ? *fits : rows.front()).AvailableMultipliers();
    if (offered.empty()) return;
    limits = offered;
    multiplierLimit = limits.back();
}

void BetController::SetMultiplierValue(int value) {
    if (value == multiplierValue) return;
    multiplierValue = std::max(value, 1);
    Save()->SavesData()->betData->energyBetValue = multiplierIndex;
    OnMultiplierValueChanged.Raise(multiplierValue);
}

bool BetController::CanIncreaseMultiplier() const {
    return multiplierIndex + 1 < int(limits.size()) && limits[size_t(multiplierIndex)] < multiplierLimit;
}
void BetController::IncreaseMultiplier() {
    // The index moves first, because SetMultiplierValue saves it.
    if (CanIncreaseMultiplier()) SetMultiplierValue(limits[size_t(++multiplierIndex)]);
}
void BetController::ResetMultiplier() {
    multiplierIndex = 0;
    SetMultiplierValue(1);
}

void BetController::UpdateBetMultiplier(int preferedMultiplyLimit) {
    // The list is taken from the table before it is clamped, so an earlier, tighter clamp doesn't
    // linger.
    SetMultiplyLimit();
    if (preferedMultiplyLimit > 0) ClampMultiplyLimit(preferedMultiplyLimit);
    SetMultiplierValue(std::min(multiplierValue, multiplierLimit));
}

// The least on offer always stays.
void BetController::ClampMultiplyLimit(int preferedValue) {
    // This needs a rising list: {1, 2, 5} with 3 preferred becomes {1, 2}, and the limit 2.
    const auto tooHigh = std::ranges::find_if(limits, [=](int multiple) { return multiple > preferedValue; });
    if (tooHigh == limits.end()) return;
    limits.erase(std::max(tooHigh, limits.begin() + 1), limits.end());
    multiplierLimit = limits.back();
}
