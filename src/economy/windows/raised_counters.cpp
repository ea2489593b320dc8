/*
 * Keeps HUD counters raised and at their old values by means of holds. Raise replaces the holds of
 * an earlier call, and Lower gives up both these and the separate one for the buttons.
 */
#include "economy/windows/raised_counters.h"

#include "economy/hud_counters.h"
#include "ui/hud/hud_window.h"

static constexpr TopHUDConstraints Raised =
    TopHUDConstraints::ENERGY | TopHUDConstraints::COINS | TopHUDConstraints::KEYS | TopHUDConstraints::STARS;

void RaisedCounters::Raise(const std::vector<Products::Product>& gains, bool alreadyGranted) {
    heldBack.clear();
    if (gains.empty()) return;
    heldBack.push_back(HUDWindow::Away(Raised, BotHUDConstrains::ALL));
    heldBack.push_back(HUDWindow::takesNoTaps.Take());

    for (const auto& [type, counter] :
         {std::pair(RewardType::Coins, HudCounters::Coins), std::pair(RewardType::Keys, HudCounters::Keys),
          std::pair(RewardType::Star, HudCounters::Stars), std::pair(RewardType::Energy, HudCounters::Energy)}) {
        int64_t gain = 0, balance = 0;
        for (const Products::Product& product : gains)
            if (product.Source() && product.Type() == type) {
                gain += product.Count();
                // Gains of one type add up, but the balance is a total, so the last one read
                // stands.
                balance = product.Source()->GetProductBalance();
            }
        if (gain <= 0) continue;
        heldBack.push_back(HudCounters::HoldBack(counter));
        // If 20 and 30 coins were already granted and the balance is 150, the counter shows 100.
        // If some were spent since, it stops at 0.
        if (alreadyGranted) HudCounters::Show(counter, int(std::max<int64_t>(balance - gain, 0)));
    }
}

void RaisedCounters::HideButtons() { buttonsAway = HUDWindow::Away(Raised); }

void RaisedCounters::Lower() {
    heldBack.clear();
    buttonsAway.Release();
}
