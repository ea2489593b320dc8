#pragma once
#include "analytics/builders/rewards.h"
#include "economy/windows/reward_dialog.h"

// Something for the player. Who gives it pays, and the verb says when; windows only show it.
namespace Gifts {

struct Show {
    std::string window = "RewardDialog"; // or another one of its kind
    Shared<RewardDialogData> data;       // for a window that tells more; the verb puts the products in
    PopupCallback closed;
    Action<> done;       // when all has landed, too
    bool inTurn = false; // when the windows before it have closed; else at once
};

// His from now on, in one save with all that the caller has just changed for it; told to the makers, then shown.
void Give(const std::vector<Products::Product>& products, const RewardSource& source);
void Give(const std::vector<Products::Product>& products, const RewardSource& source, Show how);
// His already: bought, claimed, thrown for. Gives back the window.
Ref<BaseDialog> Present(const std::vector<Products::Product>& products, Show how = {});
// His when the window has gone, and `pay` sees to it: Pim and the tombola want to be heard first.
Ref<BaseDialog> Owe(const std::vector<Products::Product>& products, Action<> pay, Show how = {});

} // namespace Gifts
