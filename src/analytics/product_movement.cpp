/*
 * Reports each gain or loss of a currency or booster together with the player's state at that
 * moment. The two public kinds of movement supply a name and a balance and meet in
 * TrackProductMovement, which adds the source, the level, the build and the worth of the player's
 * stock. The finished record goes to the SDK in one call.
 */
#include "analytics/product_movement.h"

#include "core/game/game_controller.h"
#include "core/settings/game_settings.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "economy/currency/cross_currency_manager.h"
#include "engine/text/unicode.h"
#include "match3/managers/type_manager.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/storage_controller.h"
#include "sdk/core/core_sdk.h"
#include "sdk/events/event_records.h"

template <class E> static std::string LowerNameOf(E value) {
    return engine::ToLower(engine::PrintValue(engine::TypeOf<E>(), &value));
}

void ProductMovementAnalyticsImpl::TrackCurrencyMovement(CrossCurrency crossCurrency, int amount,
                                                         const ProductMovementSource& source) {
    // Currencies outside the enabled list are dropped without a word; boosters have no such
    // filter.
    if (std::ranges::find(crossCurrenciesEnabled, crossCurrency) == crossCurrenciesEnabled.end()) return;
    // The balance is read now, so it includes `amount` only if the caller has already made the
    // change.
    TrackProductMovement(LowerNameOf(crossCurrency), amount, Game()->CurrencyGetter()->GetCurrency(crossCurrency),
                         source);
}

void ProductMovementAnalyticsImpl::TrackBoosterMovement(BoosterType type, int amount,
                                                        const ProductMovementSource& source) {
    TrackProductMovement(LowerNameOf(type), amount, Game()->GetBoosterCount(type), source);
}

int ProductMovementAnalyticsImpl::UserCost() {
    int cost = Game()->CurrencyGetter()->GetCurrency(CrossCurrency::Coins);
    // Worth is counted in coins, and only boosters listed in the settings take part: 500 coins and
    // 3 boosters at 100 make 800. Other currencies are left out.
    for (const auto& booster : ResourceManager::GetGameSettings()->boosterSettings)
        cost += Game()->GetBoosterCount(booster.type) * booster.coins;
    return cost;
}

void ProductMovementAnalyticsImpl::TrackProductMovement(const std::string& type, int amount, int balance,
                                                        const ProductMovementSource& source) {
    QuillonSDK::ProductMovementInfo movement;
    movement.ProductType = type;
    movement.ProductAmount = amount;
    movement.ProductBalance = balance;
    // Indexed by the number of source.action, so the order must follow that enum. A new action
    // needs its word here, or the lookup reads past the end.
    static constexpr const char* actions[] = {"none", "spend", "transaction", "received", "rewarded"};
    movement.Action = actions[int(source.action)];
    movement.TriggerId = source.triggerId;
    movement.TriggerSourceId = source.triggerSourceId;
    movement.UserCost = UserCost();
    movement.LevelId = Game()->GetCurrentMatch3TypeByType(Match3Type::Default)->GetMatch3Level();
    movement.BundleVersion = ResourceManager::GetGeneralSettings()->MajorBundleVersionInt();
    movement.IsDepositorClient = Save()->IAPHistory()->IsDepositor();
    CoreSDK::SendProductMovementEvent(movement);
}
