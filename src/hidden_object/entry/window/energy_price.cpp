#include "hidden_object/entry/window/energy_price.h"

#include "economy/lives/lives_controller.h"
#include "engine/ui/text.h"

void UIEnergyPrice::Describe(ClassInfo<UIEnergyPrice>& c) {
    c.Base<Component>();
    FIELDS(c, energyPriceText, energyImage, unlimEnergyImage);
}

void UIEnergyPrice::Show(int cost) {
    const bool isEndless = LivesController::Instance()->IsInfiniteLives();
    Object().SetActive(cost > 0);
    unlimEnergyImage->SetActive(isEndless);
    energyImage->SetActive(!isEndless);
    energyPriceText->SetText(isEndless ? "" : std::to_string(cost));
}
