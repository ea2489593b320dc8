/*
 * Shows the cost of a level or the sign of endless energy, and hides itself where neither would
 * tell the player anything.
 */
#include "hidden_object/entry/window/energy_price.h"

#include "core/game/game_controller.h"
#include "economy/lives/lives_controller.h"
#include "engine/text/amount.h"
#include "engine/ui/text.h"
#include "tutorial/fue_controller.h"

void UIEnergyPrice::Describe(ClassInfo<UIEnergyPrice>& c) {
    c.Base<Component>();
    FIELDS(c, energyPriceText, energyImage, unlimEnergyImage);
}

void UIEnergyPrice::Show(int cost) {
    const bool isEndless = LivesController::Instance()->IsInfiniteLives();
    // Whoever knows that searches cost energy sees that this one doesn't.
    Object().SetActive(cost > 0 || (!isEndless && Game()->FUE()->IsFUEShowed("Energy")));
    unlimEnergyImage->SetActive(isEndless);
    energyImage->SetActive(!isEndless);
    energyPriceText->SetText(isEndless ? "" : engine::AmountText(cost));
}
