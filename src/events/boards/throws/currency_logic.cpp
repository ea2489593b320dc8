/*
 * Chooses what a throw is paid with and carries the payment out. Initialize pairs the configured
 * currencies with the logics that can charge them, keeping the configured order, and FindCurrent
 * walks this list anew for each question, so the answer follows what the player owns. TrySpend
 * hands the cost to the chosen logic and passes its answer on. That answer may come at once or
 * much later, and until then no second payment starts.
 */
#include "events/boards/throws/currency_logic.h"

#include "core/game/game_controller.h"
#include "economy/amounts.h"
#include "economy/currency/cross_currency_manager.h"
#include "network/server/game_server.h"

namespace Currency {

void CrossCurrency::Describe(ClassInfo<CrossCurrency>& c) {
    c.Base<ICurrencyLogic>();
    FIELDS(c, rewardType, currencyType);
}
int CrossCurrency::Amount() const { return Game()->CurrencyGetter()->GetCurrency(currencyType); }
void CrossCurrency::TrySpend(int cost, Action<bool> callback) {
    callback(Game()->CurrencyGetter()->TrySpentCurrency(currencyType, cost, true));
}

// ---- A card

void RewardedVideoCurrency::Describe(ClassInfo<RewardedVideoCurrency>& c) {
    c.Base<ICurrencyLogic>();
    FIELDS(c, adLocation);
}

AdsHelper& RewardedVideoCurrency::Ad() {
    if (!ad) ad = MakeShared<AdsHelper>(adLocation);
    return *ad;
}

// The cost plays no part: Amount is 0 here, so the usual comparison would refuse any price from 1
// up.
bool RewardedVideoCurrency::IsAvailable(int) {
    return GameServer::Instance().ReachableAndOnline() && Ad().IsAvailable();
}

void RewardedVideoCurrency::TrySpend(int, Action<bool> callback) {
    Ad().Dispose();
    const auto answer = [this, callback](bool wasRead) {
        Ad().Dispose();
        callback(wasRead);
    };
    Ad().OnCounted.Add(this, [answer] { answer(true); });
    Ad().OnAdsFailed.Add(this, [answer] { answer(false); });
    Ad().StartAds();
}

// ---- What pays

int SpendCurrencyPresenter::Payable::Cost() const { return SaturatedProduct(data.cost, logic->Throws()); }

void SpendCurrencyPresenter::Initialize(const std::vector<CurrencyData>& currencyDatas) {
    list.clear();
    for (const CurrencyData& data : currencyDatas) {
        // Who asks for nothing, or for less, would hand out tickets.
        if (data.cost < 1 || data.cost > CurrencyData::HighestCost) continue;
        // A currency that no logic stands for is left out of the list.
        const auto logic = std::ranges::find_if(
            currencyLogics, [&](const auto& one) { return one && one->RewardType() == data.rewardType; });
        if (logic != currencyLogics.end()) list.push_back({data, *logic});
    }
}

// The first that can be paid wins, even over the default. With tickets as the default and coins
// after them, a player without tickets but with enough coins gets coins; with neither he gets
// tickets. Null when nothing can be paid and no default is listed.
const SpendCurrencyPresenter::Payable* SpendCurrencyPresenter::FindCurrent() const {
    const Payable* otherwise = nullptr;
    for (const Payable& one : list) {
        if (one.CanPay()) return &one;
        if (one.data.isDefault) otherwise = &one;
    }
    return otherwise;
}

ISpendCurrencyPresenter::Current SpendCurrencyPresenter::GetCurrent() {
    const Payable* current = FindCurrent();
    if (!current) return {};
    CurrencyData data = current->data;
    data.cost = current->Cost();
    return data;
}

bool SpendCurrencyPresenter::IsAvailable() {
    const Payable* current = FindCurrent();
    return current && current->CanPay();
}

void SpendCurrencyPresenter::TrySpend(Action<bool, RewardType> callback) {
    const Payable* found = waitForSpend ? nullptr : FindCurrent();
    // Nothing is started here, so the callback is not called either.
    if (!found) return;
    const Payable current = *found; // the list may be a new one when the answer comes
    // Set before the call, as a logic may answer within it; set afterwards, it would stay true for
    // good.
    waitForSpend = true;
    current.logic->TrySpend(current.Cost(),
                            {this, [this, callback, current, throws = current.logic->Throws()](bool isPaid) {
                                 // Cleared before the callback, which may thus start the next
                                 // payment. The throws were read before paying, since spending
                                 // tickets can lower the stake.
                                 waitForSpend = false;
                                 PaidThrows = throws;
                                 callback(isPaid, current.data.rewardType);
                             }});
}

} // namespace Currency
