/*
 * Decides what the shop shows and carries out a purchase. Buy checks the item and the balance, and
 * whoever can't pay is sent to the bank for coins or to a level for keys. A purchase then pays,
 * gives and saves under one hold, and after that opens the confirmation. The camera or cutscene
 * that presents the item comes last and changes nothing about who owns it.
 */
#include "journal/belongings/my_shop_controller.h"

#include "core/game/game_controller.h"
#include "economy/currency/cross_currency_manager.h"
#include "journal/belongings/pets_controller.h"
#include "location/buildings/building.h"
#include "location/characters/characters_controller.h"
#include "location/construction/payments.h"
#include "match3/levels/level_load_controller.h"
#include "match3/managers/type_manager.h"
#include "persistence/storage_controller.h"
#include "shop/bank/bank_parameters.h"
#include "story/scenarios/action_manager.h"
#include "ui/hud/badges/ui_notifications_controller.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

// ---- What there is to see

bool MyShopController::CanShowInMyShop(const ShopElement& item) {
    // Outfits and looks of pets need their wearer in the location to be shown; objects and skins
    // of buildings don't.
    const bool isWorn = !item.IsObject() && item.data->shopElementType != ShopElementType::BuildingSkin;
    return item.CanShowConditionsSatisfied() &&
           (!isWorn || Game()->Characters()->HasCharacterWithName(item.elementName));
}

void MyShopController::UpdateShopElementsStatus(const Items& items) {
    OrderedMap<std::string, ShopStatus> now;
    showedItemsCount = 0;
    for (const auto& [id, item] : items) {
        now[id] = {item->CanBuy(), CanShowInMyShop(*item)};
        // The flag adds 1 or 0, so three items of which two are visible give 2.
        showedItemsCount += now[id].visibleInMyShop;
    }
    // The exchange stores a copy of the new state and returns the old one, which leaves "now"
    // whole for the comparison. Any difference makes the badge unseen again: a changed flag, a new
    // id or one that is gone.
    if (std::exchange(shopElementsStatus, now) != now)
        Game()->UINotifications()->SetViewedNotifier(UIConstants::UI_NOTIFICATION_KEY_SHOP, false);
}

// ---- Buying

static SourceParameters TheShop(const ShopElement& item) {
    // Tells the bank which item the player was short of coins for.
    SourceParameters source{"default", "shop"};
    source.itemId = item.id;
    return source;
}

void MyShopController::Buy(const Price& price, const Shared<ShopElement>& item) {
    // The button may be older than the item's state, so both conditions are asked again before
    // anything is paid.
    if (!item->locked || !item->CanBuy()) return;
    const bool byCoins = price.currencyType == SoftCurrencyType::Coins;
    const int balance = byCoins ? Payments::Coins() : Game()->GetKeys();
    // A balance equal to the price is enough, and a price of 0 passes. A negative price is never
    // bought; it goes the way of a price that can't be paid.
    if (price.value >= 0 && balance >= price.value) return PurchaseShopElement(item, price);
    if (byCoins) return Payments::OpenBank(TheShop(*item), false, false);
    // Keys aren't sold in the bank here: the journal closes and the start window of a level opens.
    Windows()->GetWindow(UIConstants::DIALOG_JOURNAL)->Close();
    LevelLoadController::DisableEvent();
    Game()->CurrentMatch3Getter()->ShowStartWindow();
}

// Only tells whether the coins suffice; nothing is spent or unlocked here. An item without a price
// in coins also leads to the bank and gives false.
bool MyShopController::TryUnlockElementFromCustomization(const Shared<ShopElement>& item) {
    const auto& prices = item->data->prices;
    const auto coins = std::ranges::find(prices, SoftCurrencyType::Coins, &Price::currencyType);
    if (coins != prices.end() && coins->value >= 0 && Payments::Coins() >= coins->value) return true;
    Payments::OpenBank(TheShop(*item), false, false);
    return false;
}

void MyShopController::PurchaseShopElement(const Shared<ShopElement>& item, const Price& price) {
    const bool byCoins = price.currencyType == SoftCurrencyType::Coins;
    {
        // Holds the save until the end of this block, so that the payment and the item are written
        // together, and before the confirmation opens.
        const Hold together = Save()->SaveTogether();
        const auto& purse = Game()->CurrencyGetter();
        // The purse has the last word: if it refuses, nothing is given and no window opens.
        if (!(byCoins ? purse->FindForCoins()->TrySpendCoins(price.value, true, true)
                      : purse->FindForKeys()->TrySubstractKeys(price.value)))
            return;
        Give(item);
        Save()->SaveAll(false);
    }
    Windows()
        ->GetWindow(UIConstants::DIALOG_CONFIRM_PURCHASE)
        ->Open(
            [item](PopupCallbackParameters result) {
                // The item is already owned and saved, so any other answer only skips the show.
                if (result.CallbackType != PopupCallbackType::Accepted) return;
                Windows()->AutoCloseAllWindow();
                UnlockElement(item);
            },
            {item, byCoins});
}

// The pet is created before its wearer is looked up, because the pet is the wearer of its own
// skin. Buildings leave earlier, having nobody to dress. The wearer can be absent, and then the
// item is simply owned.
void MyShopController::Give(const Shared<ShopElement>& item) {
    item->UnlockElementSilent();
    if (const auto building = item.As<BuildingCollectionElementBase>()) return PurchaseBuilding(*building);
    if (const auto pet = item.As<AnimalCollectionElement>()) Game()->MyPets()->UnlockPetAndCreateCharacter(pet, true);
    if (const Ref<BaseCharacter> wearer = Game()->Characters()->GetCharacterByName(item->elementName))
        wearer->SetCharacterSkin(item->SkinId());
}

void MyShopController::PurchaseBuilding(const BuildingCollectionElementBase& item) {
    const Shared<Building> building = item.Building();
    // Without a building in place or a skin id there is no look to apply, and the unlocking done
    // in Give is all.
    if (!building || item.SkinId().empty()) return;
    const Shared<BuildingSkinOption> look = item.GetBuildingSkinOption();
    if (!look) return Log::Error("there is no skin with this id for building");
    // The look is marked as bought before the building tries to put it on.
    building->MakeCustomizeable();
    building->MakeSkinOptionPurchaised(look);
    building->TryUpdateCustomization(look);
}

// The show.
void MyShopController::UnlockElement(const Shared<ShopElement>& item) {
    // An item with a quest is presented by its cutscene, and its own completion runs after the
    // save that follows the scene. Without a quest the item is just brought into focus.
    if (item->data->questToStartId.empty())
        item->FocusOnTarget();
    else
        ActionManager::CreateInstance(true)->TryPlayCutscene(item->data->questToStartId, [item](Shared<Quest>) {
            Save()->SaveAll(false);
            item->OnCutSceneComplete();
        });
    Windows()->GetWindow("FullscreenEffectDialog")->Open();
}
