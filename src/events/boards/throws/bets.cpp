/*
 * Remembers which stake is chosen as an index into the list that the model gives. IsBetsEnabled
 * reads that list anew, and both the button and the getters go through it, so a shrunken list is
 * noticed there. ChangeBet then moves the index and tells the listeners.
 */
#include "events/boards/throws/bets.h"

namespace Bets {

BetsController::BetsController(Shared<IBetsModel> model) : betsModel(std::move(model)) { IsBetsEnabled(); }

bool BetsController::IsBetsEnabled() {
    currentBets = betsModel->GetBetData();
    const bool isAny = !currentBets.empty();
    if (isAny != std::exchange(isBetAvailable, isAny)) OnEnable.Raise(isAny);
    return isAny;
}

bool BetsController::SetActiveBet(int index) {
    if (index < 0 || size_t(index) >= currentBets.size()) return false;
    activeBetIndex = index;
    return true;
}

bool BetsController::SetupNext() {
    if (!IsBetsEnabled()) return false;
    const int next = size_t(activeBetIndex) + 1 < currentBets.size() ? activeBetIndex + 1 : 0;
    if (next == activeBetIndex) return false;
    ChangeBet(next);
    return true;
}

void BetsController::ChangeBet(int index) {
    activeBetIndex = index;
    OnBetChanged.Raise(size_t(index) < currentBets.size() ? Bet(currentBets[size_t(index)]) : Bet());
}

BetsController::Bet BetsController::GetActiveBetData() {
    if (IsBetsEnabled() && SetActiveBet(activeBetIndex)) return currentBets[size_t(activeBetIndex)];
    // At index 0 there is nothing lower to fall back to, so nobody is told again.
    if (activeBetIndex != 0) SetClosestBet();
    return {};
}

// Index 2 with one stake left becomes 0; an empty list gives -1, which is raised to 0.
void BetsController::SetClosestBet() { ChangeBet(std::max(0, std::min(activeBetIndex, int(currentBets.size()) - 1))); }

int BetsController::GetMultiplier() {
    const Bet bet = GetActiveBetData();
    return bet ? bet->Multiplier : 1;
}

void BetsController::Reset() {
    currentBets.clear();
    ChangeBet(0);
}

} // namespace Bets
