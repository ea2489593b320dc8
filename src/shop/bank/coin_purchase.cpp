/*
 * Pays for shop goods with coins, reports what was bought or used, and swaps one window for
 * another. BuyForCoins spends first and gives the goods only if that worked. The two Track
 * functions just fill a record and send it, so a caller has to call them itself. GoToBank builds
 * on CloseInFavour, which hands back the callback of the closed window so that it can be passed
 * on.
 */
#include "shop/bank/coin_purchase.h"

#include "analytics/analytics_controller.h"
#include "core/game/game_controller.h"
#include "economy/currency/cross_currency_manager.h"
#include "economy/flights/flight_space.h"
#include "persistence/storage_controller.h"
#include "shop/bank/soft_bank_items.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

bool Shop::BuyForCoins(int price, const std::vector<Products::Product>& products) {
    {
        // The inner block ends this hold before SaveAll runs, and also on the early return.
        const Hold together = Save()->SaveTogether();
        if (!Game()->CurrencyGetter()->FindForCoins()->TrySpendCoins(price, true, false)) return false;
        Products::UseAll(products);
    }
    FlightSpace::Sound("till");
    Save()->SaveAll(true);
    return true;
}

void Shop::TrackCoinsSpend(const SoftBankItem& item, int amount, const std::string& previousLocation) {
    auto record = AnalyticsUtils::Common<DTOCoinsSpend>();
    AnalyticsUtils::SetTournamentFlags(record);
    record.name = item.analyticsProductName;
    record.amount = amount;
    record.coinsSpend = item.Price();
    record.previousLocation = previousLocation;
    AnalyticsController::Call(&IIngameSpendingsAnalyticsHandler::CoinsSpend, record);
}

void Shop::TrackBoosterUse(const std::string& name) {
    auto record = AnalyticsUtils::Common<DTOBoostersSpend>();
    AnalyticsUtils::SetTournamentFlags(record);
    record.name = name;
    AnalyticsController::Call(&IIngameSpendingsAnalyticsHandler::BoostersSpend, record);
}

PopupCallback Shop::CloseInFavour(BaseDialog& window) {
    // Taken out before Close, which then finds nobody to tell; the opener is told only when the
    // returned callback runs.
    const auto opener = MakeShared<Event<PopupCallbackParameters>>(std::exchange(window.OnClose, {}));
    window.Close();
    return [opener](PopupCallbackParameters result) { opener->Raise(result); };
}

void Shop::GoToBank(const std::string& fromWindow, SourceParameters source) {
    const Ref<BaseDialog> shop = Windows()->GetWindow(fromWindow);
    const PopupCallback opener = CloseInFavour(*shop);
    // The reopened window gets its first opener back but empty parameters, so it has to remember
    // what it showed.
    const PopupCallback comeBack(shop.Get(), [shop, opener](PopupCallbackParameters) { shop->Open(opener, {}); });
    Windows()->GetWindow(UIConstants::DIALOG_BANK)->Open(comeBack, {std::move(source), false});
}
