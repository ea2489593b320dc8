/*
 * Builds the controllers of offers, stores them in the game and connects them. The controllers
 * that show icons share one icon controller, which is emptied before they get it. Ten of the
 * controllers are then registered with the one that shows offers, and a first update follows when
 * its list is complete. Calling this again replaces the controllers of the call before.
 */
#include "shop/offers/offer_controllers.h"

#include "analytics/ads/ads_controller.h"
#include "core/game/game_controller.h"
#include "data/experiments/ab_controller.h"

void MakeOfferControllers(GameController& game) {
    game.ShowOfferController = MakeShared<ShowOfferController>();
    const AbHelper& ab = game.AbController()->Helper;
    game.ProgressionOfferController = MakeShared<ProgressionOfferController>(
        ab.GetAbConfigByName<ProgressionOfferConfiguration>("settings", "ProgressionOfferConfiguration"));
    game.ProgressionOfferController()->Initialize();

    // GetAvailableIcons returns a vector of its own, so removing icons inside the loop does not
    // disturb the iteration. That vector also keeps each icon alive while its id, passed by
    // reference, is being erased.
    const Ref<IIconController> icons = game.IconController();
    // Icons of the controllers before.
    for (const Shared<IIconData>& icon : icons->GetAvailableIcons()) icons->RemoveIcon(icon->Id());
    game.ServerOfferController = MakeShared<ServerOfferController>(icons);
    game.DiceOfferController = MakeShared<DiceOfferController>(icons);
    game.VorudUruzadeOfferController = MakeShared<VorudUruzadeOfferController>(icons);
    game.DiceAlpacasOfferController = MakeShared<DiceAlpacasOfferController>(icons);
    game.VorudUruzadeAdditionalOfferController = MakeShared<VorudUruzadeAdditionalOfferController>(icons);
    game.NoAdsOfferController = MakeShared<NoAdsOfferController>(icons);
    game.MultiOfferController = MakeShared<MultiOfferController>(icons);
    game.SessionOfferController = MakeShared<SessionOfferController>(
        ab.GetAbConfigByName<SessionOfferSettings>("settings", "NoEnergyTriggerPromoSettings"));
    // The same class as the session offer above, so the two differ in their settings alone.
    game.EnergyBarOfferController = MakeShared<SessionOfferController>(
        ab.GetAbConfigByName<SessionOfferSettings>("settings", "EnergyBarOfferSettings"));

    // In the order in which they may show something.
    const std::initializer_list<Ref<IOfferController>> offers = {
        game.ServerOfferController(),       game.DiceOfferController(),
        game.VorudUruzadeOfferController(), game.VorudUruzadeAdditionalOfferController(),
        game.DiceAlpacasOfferController(),  game.NoAdsOfferController(),
        game.MultiOfferController(),        game.ProgressionOfferController(),
        game.SessionOfferController(),      game.EnergyBarOfferController(),
    };
    // All are added before the one Update below, so its first pass already knows the full order.
    for (const Ref<IOfferController>& offer : offers) game.ShowOfferController()->AddController(offer);
    game.ShowOfferController()->Update();

    // Not registered with ShowOfferController, so it needs an Update of its own.
    game.AdsOfferController = MakeShared<AdsOfferController>(game.Ads(), icons);
    game.AdsOfferController()->Update();
}
