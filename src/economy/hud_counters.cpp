/*
 * Passes values and changes of the counters to the active windows and keeps the holds on five of
 * them. HoldBack sets a wait, Settle runs it down once no hold is left, and ShowBalance then
 * brings the counter back to the truth. The table is shared by these functions, so Reset clears
 * both holds and waits.
 */
#include "economy/hud_counters.h"

#include "core/game/game_controller.h"
#include "economy/currency/cross_currency_manager.h"
#include "ui/windows/ui_main_controller.h"

namespace {

// Long enough for the next of several gains to set off.
constexpr float SettleSeconds = 1.2f;

struct HeldCounter {
    UIEventType counter;
    CrossCurrency currency;
    Holds holds;
    // Negative means that no wait is running.
    float settlesIn = -1;
};

HeldCounter heldCounters[] = {{HudCounters::Coins, CrossCurrency::Coins},
                              {HudCounters::Keys, CrossCurrency::Keys},
                              {HudCounters::Stars, CrossCurrency::Stars},
                              {HudCounters::Frendies, CrossCurrency::Frendies},
                              {HudCounters::Energy, CrossCurrency::Unknown}};

HeldCounter* FindCounter(UIEventType counter) {
    const auto found = std::ranges::find(heldCounters, counter, &HeldCounter::counter);
    return found == std::end(heldCounters) ? nullptr : found;
}

} // namespace

void HudCounters::Show(UIEventType counter, int value) {
    if (UIMainController::HasInstance()) Windows()->NotifyActiveWindows(UIEventsValueChangedArgs(counter, value));
}

void HudCounters::Tell(UIEventType change) {
    if (UIMainController::HasInstance()) Windows()->NotifyActiveWindows(UIEventsArgs(change));
}

void HudCounters::ShowBalance(UIEventType counter) {
    // Energy is listed without a currency, so windows are told of a change but given no value.
    const HeldCounter* known = FindCounter(counter);
    if (known && known->currency != CrossCurrency::Unknown)
        Show(counter, Game()->CurrencyGetter()->GetCurrency(known->currency));
    else
        Tell(counter);
}

Hold HudCounters::HoldBack(UIEventType counter) {
    HeldCounter* known = FindCounter(counter);
    if (!known) return {};
    // A new hold starts the wait afresh, so several gains in a row settle once, after the last.
    known->settlesIn = SettleSeconds;
    return known->holds.Take();
}

bool HudCounters::IsHeldBack(UIEventType counter) {
    const HeldCounter* known = FindCounter(counter);
    return known && known->holds.Any();
}

void HudCounters::Settle() {
    for (HeldCounter& each : heldCounters) {
        // Time stands still while something is held, so the full 1.2 seconds follow the last
        // release.
        if (each.settlesIn < 0 || each.holds.Any()) continue;
        each.settlesIn -= Clock::UnscaledDelta();
        if (each.settlesIn < 0 && GameController::HasInstance()) ShowBalance(each.counter);
    }
}

void HudCounters::Reset() {
    for (HeldCounter& each : heldCounters) {
        each.holds.Reset();
        each.settlesIn = -1;
    }
}
