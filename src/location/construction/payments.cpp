/*
 * Gathers the dealings in coins and stars around building: balances, flights, the bank and the
 * analytics records. Most functions stand alone, but two pairs depend on each other. FlyCoins
 * expects that TakeCoins has already been called, and calls given to AfterStarsFlight wait for a
 * flight begun by FlyStars to end.
 */
#include "location/construction/payments.h"

#include "analytics/analytics_controller.h"
#include "core/game/game_controller.h"
#include "economy/currency/cross_currency_manager.h"
#include "economy/flights/flight_space.h"
#include "economy/flights/main_screen_effects.h"
#include "economy/processes/reward_processes.h"
#include "location/buildings/building.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "shop/bank/bank_parameters.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

int Payments::Coins() { return Game()->CurrencyGetter()->GetCurrency(CrossCurrency::Coins); }

bool Payments::TakeCoins(int amount) {
    // Zero counts as paid without asking the currency, so a free skip isn't refused.
    return amount == 0 || Game()->CurrencyGetter()->FindForCoins()->TrySpendCoins(amount, true, false);
}

void Payments::GiveStars(int amount) { Save()->Progress()->SetStars(Game()->GetStars() + amount); }

void Payments::FlyCoins(Vector3 to, int before, Action<> arrived) {
    // Coins() is read now, so the spending must come first: with 500 before and 20 paid, the
    // effect gets 500 and 480.
    MainScreenEffects::Instance()->DecreaseCoin(to, before, Coins())->OnFlyEnd.Add(std::move(arrived));
}

// One event serves all star flights, so with two under way the first to end raises it.
static Event<> starsHaveFlown;

void Payments::FlyStars(const Ref<SceneObject>& from, int count, float seconds) {
    const auto flight = MakeShared<CustomizationStarsAddPointsProcess>();
    flight->startPosition = FlightSpace::PlaceOf(from);
    flight->countStars = count;
    FlyEffectData stars;
    stars.duration = seconds;
    flight->Add(stars);
    // Hooked up before Start, so that even a flight that ends at once is noticed.
    flight->OnComplete.Add(Action<>([] { starsHaveFlown.RaiseOnce(); }));
    flight->Start();
}

void Payments::AfterStarsFlight(Action<> call) { starsHaveFlown.Add(std::move(call)); }

void Payments::OpenBank(const SourceParameters& source, bool showHUDOnClose, bool inQueue, Action<> closed,
                        int lackingCoins) {
    const Ref<BaseDialog> bank = Windows()->GetWindow(UIConstants::DIALOG_BANK);
    // Holds its own copy of closed, since the bank may close long after this call has returned.
    const PopupCallback onClose = [closed](PopupCallbackParameters) { closed(); };
    const Params param{source, showHUDOnClose, lackingCoins};
    if (inQueue)
        bank->OpenInQueue(onClose, param);
    else
        bank->Open(onClose, param);
}

void Payments::TrackCoinsSpend(const std::string& name, int secondsSkipped, int coins, int skinIndex, int saveId) {
    auto record = AnalyticsUtils::Common<DTOCoinsSpend>();
    AnalyticsUtils::SetTournamentFlags(record);
    record.name = name;
    // The amount is the time saved, in seconds; the coins go into the next field.
    record.amount = secondsSkipped;
    record.coinsSpend = coins;
    record.renovationId = skinIndex;
    record.renovationLocation = saveId;
    record.previousLocation = "none";
    AnalyticsController::Call(&IIngameSpendingsAnalyticsHandler::CoinsSpend, record);
}

void Payments::TrackRenovationBuild(const BuildingSkinOption& skin, int saveId, int coins) {
    auto record = AnalyticsUtils::Common<DTORenovationBuild>();
    record.renovationId = skin.index;
    record.renovationLocation = saveId;
    // Taken from the skin's own reward, whatever was paid in coins.
    record.starsGet = skin.starsReward;
    record.coinsSpend = coins;
    record.starTeam = AnalyticsUtils::IsStarTeamActive();
    AnalyticsController::Call(&IQuestAnalyticsHandler::RenovationBuild, record);
}
