#include "economy/windows/raised_counters.h"

#include "core/game/game_controller.h"
#include "economy/hud_counters.h"
#include "ui/hud/hud_manager.h"
#include "ui/hud/hud_window.h"
#include "ui/windows/ui_main_controller.h"

static Ref<HUDWindow> CurrentHud() {
    return Windows()->HUDManager ? Windows()->HUDManager->HUDItem().As<HUDWindow>() : nullptr;
}

void RaisedCounters::Raise(const std::vector<Products::Product>& gains, bool alreadyGranted) {
    using enum TopHUDConstraints;
    heldBack.clear();
    if (gains.empty()) return;
    heldBack.push_back(HUDWindow::Away(ENERGY | COINS | KEYS | STARS, BotHUDConstrains::ALL));

    for (const auto& [type, counter] :
         {std::pair(RewardType::Coins, HudCounters::Coins), std::pair(RewardType::Keys, HudCounters::Keys),
          std::pair(RewardType::Star, HudCounters::Stars), std::pair(RewardType::Energy, HudCounters::Energy)}) {
        int64_t gain = 0, balance = 0;
        for (const Products::Product& product : gains)
            if (product.Source() && product.Type() == type)
                gain += product.Count(), balance = product.Source()->GetProductBalance();
        if (gain <= 0) continue;
        heldBack.push_back(HudCounters::HoldBack(counter));
        if (alreadyGranted) HudCounters::Show(counter, int(std::max<int64_t>(balance - gain, 0)));
    }
}

void RaisedCounters::ShowButtons(bool show) {
    const Ref<HUDWindow> hud = CurrentHud();
    if (hud && !show)
        hud->HideBottomElements(UIAnimationMode::Default, BotHUDConstrains::NONE, HUDSortingLayer::Default);
    if (hud && show && !Game()->isHOMode)
        hud->ShowBottomElements(UIAnimationMode::Default, BotHUDConstrains::ALL, HUDSortingLayer::Default);
}
