/*
 * Registers reward and product view classes with Classes, each under a string that matches its C++
 * name exactly. One call to AddRewardViewClasses makes all the registrations, and the function
 * keeps no state of its own. The compiler checks the template argument, but the string is plain
 * text, so a renamed class would still be registered under its old string until that is changed
 * too. Case matters as well: some names begin with UI and others with Ui.
 */
#include "economy/economy_classes.h"
#include "economy/views/pack_cells.h"
#include "economy/views/product_view.h"
#include "economy/views/product_view_kinds.h"
#include "economy/views/reward_strip.h"
#include "economy/views/reward_views.h"

// Near-identical names are separate entries, not repeats: UIBaseProduct and UIProductBase, or
// UIRewardProduct and UiReward. A class added here needs both its type and its string.
void AddRewardViewClasses() {
    Classes::Add<DailyBonusRewardItem>("DailyBonusRewardItem");
    Classes::Add<UIAdsRewardProduct>("UIAdsRewardProduct");
    Classes::Add<UIAlpacaToyProduct>("UIAlpacaToyProduct");
    Classes::Add<UIAnimRewardElement>("UIAnimRewardElement");
    Classes::Add<UIAnimatedCard>("UIAnimatedCard");
    Classes::Add<UIAnimatedProduct>("UIAnimatedProduct");
    Classes::Add<UIBaseProduct>("UIBaseProduct");
    Classes::Add<UIChapterRewardProduct>("UIChapterRewardProduct");
    Classes::Add<UIChestProduct>("UIChestProduct");
    Classes::Add<UICoinsProduct>("UICoinsProduct");
    Classes::Add<UIDailyProduct>("UIDailyProduct");
    Classes::Add<UIDayRewardProduct>("UIDayRewardProduct");
    Classes::Add<UIImageStateProduct>("UIImageStateProduct");
    Classes::Add<UILivesLimitProduct>("UILivesLimitProduct");
    Classes::Add<UIMatch3RewardProduct>("UIMatch3RewardProduct");
    Classes::Add<UIProductPrefabGetter>("UIProductPrefabGetter");
    Classes::Add<UIRewardProduct>("UIRewardProduct");
    Classes::Add<UIRewardWithAdditionalElement>("UIRewardWithAdditionalElement");
    Classes::Add<UIRouletteReward>("UIRouletteReward");
    Classes::Add<UIRouletteRewardElement>("UIRouletteRewardElement");
    Classes::Add<UIShopAnimRewardElement>("UIShopAnimRewardElement");
    Classes::Add<UIShopRewardElement>("UIShopRewardElement");
    Classes::Add<UISpecialOfferReward>("UISpecialOfferReward");
    Classes::Add<UITooltipProduct>("UITooltipProduct");
    Classes::Add<UITournamentReward>("UITournamentReward");
    Classes::Add<UIUnlimitedLivesProduct>("UIUnlimitedLivesProduct");
    Classes::Add<UiBankPackElement>("UiBankPackElement");
    Classes::Add<UiBoosterRewardPrefabGetter>("UiBoosterRewardPrefabGetter");
    Classes::Add<UiPackElement>("UiPackElement");
    Classes::Add<UIProductBase>("UIProductBase");
    Classes::Add<UIProductsContainer>("UIProductsContainer");
    Classes::Add<UiReward>("UiReward");
    Classes::Add<UiRewardPrefabGetter>("UiRewardPrefabGetter");
}
