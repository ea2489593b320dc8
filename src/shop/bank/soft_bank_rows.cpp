/*
 * Shows goods for coins as rows, sells them on a tap and then presents or uses what was bought.
 * Init fills a row from its item; ButtonClick leads to TryToBuy, which pays at once and starts the
 * flight of coins, and the end of that flight leads to OnCoinsLanded. Subclasses replace single
 * steps of this path: a drink waits in the row for a second tap, and a row in a level takes its
 * lock from the dialog around it. The steps share the lock, the running flight and `_products`,
 * which changes its content between buying and using.
 */
#include "shop/bank/soft_bank_rows.h"

#include "analytics/analytics_utils.h"
#include "core/game/game_controller.h"
#include "core/game_constants.h"
#include "core/scenes/scene_loader.h"
#include "data/language/language.h"
#include "data/time/date_time_utils.h"
#include "economy/flights/main_screen_effects.h"
#include "economy/gifts.h"
#include "economy/lives/lives_controller.h"
#include "engine/animation/clip_player.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "shop/bank/coin_purchase.h"
#include "shop/bank/hidden_object_bank_dialog.h"
#include "shop/bank/soft_bank_dialog.h"
#include "story/conditions/story_conditions.h"
#include "story/quests/quest_system.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

// ---- All rows

void UISoftBankItem::Describe(ClassInfo<UISoftBankItem>& c) {
    c.Base<Component>();
    FIELDS(c, _flyPosition, _animator, _labelText, _saleCountText, _buttonText, _image, _sale, _rewardContainer);
    FIELDS(c, _useAnimationOnRewardDialog);
    METHODS(c, ButtonClick);
}

// ShowBought dereferences the window with this name, so it has to be the one that the row lies in.
std::string UISoftBankItem::WindowId() const {
    return SceneLoader::IsInBuddyScene() ? UIConstants::DIALOG_SOFT_BANK_PINK_ENERGY : UIConstants::DIALOG_SOFT_BANK;
}

void UISoftBankItem::Init(const Shared<ISoftBankData>& data) {
    // Data of another kind leaves `_item` null and the row unfilled; ButtonClick then does
    // nothing.
    _item = data.As<SoftBankItem>();
    if (_item) InitComponents();
}

void UISoftBankItem::InitComponents() {
    InitLabelText();
    InitSale();
    InitButton();
    InitImage();
    SpawnProducts();
    // A copy, so that a row can put something else here later without changing the item.
    _products = _item->Products();
    InitCondition();
    UpdateElements();
}

void UISoftBankItem::InitLabelText() { _labelText->SetText(_item->Title()); }
void UISoftBankItem::InitButton() { _buttonText->SetText(engine::AmountText(_item->Price())); }

void UISoftBankItem::InitSale() {
    if (_sale) _sale->SetActive(_item->sale > 0);
    if (_saleCountText) _saleCountText->SetText("-" + engine::PercentText(_item->sale));
}

void UISoftBankItem::InitImage() {
    const Products::Product* first = _item->First();
    // The item's own sprite wins. With neither a sprite nor a product, the empty sprite is set.
    _image->SetSprite(_item->sprite || !first ? _item->sprite : RewardPicture(first->Type(), first->Count(), false));
}

void UISoftBankItem::SpawnProducts() {
    if (!_rewardContainer) return; // the picture shows it
    // A product without a view is only missing from the picture; it is still sold with the others.
    for (const Products::Product& product : _item->Products())
        if (const Ref<UIBaseProduct> view = product.MakeView(_rewardContainer.Get())) {
            _spawnedProducts.push_back(view);
            OnSpawnProduct(*view);
        }
}

void UISoftBankItem::OnEnabled() {
    if (_animator) _animator->Play("Appear");
}

void UISoftBankItem::OnDisabled() {
    _lockedButton = false;
    // A row that is hidden during the flight finishes the purchase right here, or its reward would
    // never be presented. `_coinEffect` is emptied before Kill, so if that raises OnEndAction, the
    // handler finds nothing and OnCoinsLanded still runs once.
    const auto effect = std::exchange(_coinEffect, {});
    if (!effect || effect->IsComplete()) return;
    effect->Kill();
    OnCoinsLanded();
}

void UISoftBankItem::ForgetClosingAd() {
    // Both names are tried whatever the scene, and each shop found drops its wish to show an ad.
    for (const char* id : {UIConstants::DIALOG_SOFT_BANK, UIConstants::DIALOG_SOFT_BANK_PINK_ENERGY})
        if (Windows()->HasWindow(id))
            if (const auto shop = Windows()->GetWindow<SoftBankDialog>(id)) shop->OnBankOpened();
}

// ---- Buying

void UISoftBankItem::ButtonClick() {
    // Tests and locks in one step, so a second tap during a purchase does nothing. OnCoinsLanded
    // opens the lock again, and so does OnDisabled.
    if (!_item || std::exchange(_lockedButton, true)) return;
    TryToBuy({"default", GetPreviousLocation()});
    OnButtonClicked.Raise();
}

bool UISoftBankItem::TryToBuy(const SourceParameters& source) {
    // The balance has to be read before the purchase, as the flight counts down from it: with 500
    // coins and a price of 120 it runs from 500 to 380.
    const int price = _item->Price(), before = Save()->Progress()->Coins();
    if (!Shop::BuyForCoins(price, _item->Products())) {
        ForgetClosingAd();
        Shop::GoToBank(WindowId(), source);
        return false;
    }
    _coinEffect = MainScreenEffects::Instance()->DecreaseCoin(
        (_flyPosition ? *_flyPosition : _image->Object()).Position(), before, before - price);
    // Emptying `_coinEffect` first means that OnDisabled has nothing left to finish once the coins
    // have landed.
    _coinEffect->OnEndAction.Add(this, [this] {
        if (std::exchange(_coinEffect, {})) OnCoinsLanded();
    });
    Shop::TrackCoinsSpend(*_item, GetProductAmount(), source.sourceId);
    ForgetClosingAd();
    return true;
}

void UISoftBankItem::OnCoinsLanded() {
    UpdateElements();
    _lockedButton = false;
    SendRewards();
}

void UISoftBankItem::ShowBought(const char* window) {
    const auto data = MakeShared<RewardDialogData>();
    data->useFlightAnimation = _useAnimationOnRewardDialog;
    // The callback made from the shop's window is handed on as `closed`, so that the shop gets its
    // turn after the reward window.
    const PopupCallback opener = Shop::CloseInFavour(*Windows()->GetWindow(WindowId()));
    Gifts::Present(_products, {.window = window, .data = data, .closed = opener});
}

// ---- Helpers

void UISoftBankBoosterItem::Describe(ClassInfo<UISoftBankBoosterItem>& c) {
    c.Base<UISoftBankItem>();
    FIELDS(c, _productCount, _productCountKey, _rewardProductCount);
}

void UISoftBankBoosterItem::UpdateElements() {
    const Products::Product* first = _item->First();
    // Without a first product or its source there is no balance to ask for, and the texts stay as
    // they are.
    if (!first || !first->Source()) return;
    const int owned = first->Source()->GetProductBalance();
    if (_rewardProductCount) _rewardProductCount->SetText(engine::AmountText(first->Count()));
    if (_productCount)
        _productCount->SetText(_productCountKey.empty()
                                   ? engine::AmountText(owned)
                                   : engine::Format(Language::Get(_productCountKey, "Common"), owned));
}

std::string UISoftBankBoosterItem::GetPreviousLocation() const {
    return SceneLoader::IsInBuddyScene() ? "VX_BoosterShop" : "BoosterShop";
}

// ---- Drinks

void UISoftBankEnergyItem::Describe(ClassInfo<UISoftBankEnergyItem>& c) {
    c.Base<UISoftBankItem>();
    FIELDS(c, _rewardProductCount, _buttonCoinGO, _useTextKey, _productCount, _productCountGO, _buyButtonObject);
    FIELDS(c, _useButtonObject, _conditionGO, _conditionText, _conditionTextSheet, _conditionTextKey);
}

void UISoftBankEnergyItem::InitComponents() {
    // Null if the first product comes from another kind of source. The balance then counts as 0
    // and the row only ever offers to buy, which keeps TakeOne from being reached without a
    // source.
    _productSource = _item->First() ? _item->First()->Source().As<Products::CollectedSource>() : nullptr;
    InitLabelText();
    InitRewardProductCount();
    InitImage();
    SpawnProducts();
    _products = _item->Products();
    // InitSale and InitButton are left to UpdateElements, because here they depend on whether the
    // player has a drink, and that changes while the row is shown.
    InitCondition();
    UpdateElements();
}

void UISoftBankEnergyItem::InitRewardProductCount() {
    // This is what one drink gives, not how many drinks are in the pack.
    if (_rewardProductCount && _productSource)
        _rewardProductCount->SetText(engine::Format("+{0:,}", _productSource->aditionalProductCount));
}

void UISoftBankEnergyItem::InitProductBalance() {
    const int balance = _productSource ? _productSource->GetProductBalance() : 0;
    _purchased = balance > 0;
    if (_productCountGO) _productCountGO->SetActive(_purchased);
    if (_productCount) _productCount->SetText(engine::AmountText(balance));
}

void UISoftBankEnergyItem::UpdateElements() {
    // Has to come first: the steps below read `_purchased`. The coin is switched before
    // InitButton, since the special offer's version may hide it again.
    InitProductBalance();
    if (_buttonCoinGO) _buttonCoinGO->SetActive(!_purchased);
    InitButton();
    InitInteractiveButton();
    InitSale();
}

void UISoftBankEnergyItem::InitButton() {
    _buyButtonObject->SetActive(!_purchased);
    _useButtonObject->SetActive(_purchased);
    UISoftBankItem::InitButton();
    if (const auto label = _useButtonObject->GetInChildren<engine::Text>(true))
        label->SetText(Language::Get(_useTextKey, "SpecialOffers"));
}

void UISoftBankEnergyItem::InitInteractiveButton() {
    // While energy is endless a drink can still be bought, but one already owned can't be used.
    const bool enabled = GetCondition() && !(IsEndless() && _purchased);
    for (const Ref<SceneObject>& button : {_buyButtonObject, _useButtonObject})
        button->Get<engine::Button>()->SetInteractable(enabled);
}

void UISoftBankEnergyItem::InitSale() {
    UISoftBankItem::InitSale();
    // Runs after the base step, which may just have switched the tag on. A reduced price means
    // nothing on a row that is locked or offers a drink already owned.
    if (_sale && (_purchased || !GetCondition())) _sale->SetActive(false);
}

void UISoftBankEnergyItem::InitCondition() {
    if (_conditionGO) _conditionGO->SetActive(!GetCondition());
    if (_conditionText) _conditionText->SetText(GetConditionText());
}

std::string UISoftBankEnergyItem::GetConditionText() const {
    if (!_item->condition) return {};
    // 0 means that no day is known, and the text stays empty. A quest's day number is raised by
    // one, the other condition's day is taken as it is: 4 is shown as 5 for a quest and as 4 for a
    // day. If the condition holds both, the quest wins.
    int day = 0;
    if (const auto quest = _item->condition->GetConditionNode<CompleteQuestConditionNode>())
        day = QuestSystem::Instance()->GetDayNumberByQuestName(quest->questName) + 1;
    else if (const auto reached = _item->condition->GetConditionNode<ReachedGameDayConditionNode>())
        day = reached->day;
    return day ? engine::Format(Language::Get(_conditionTextKey, _conditionTextSheet), day) : std::string();
}

void UISoftBankEnergyItem::TakeOne() {
    // From here on `_products` holds the one thing that the drink gives, no longer the drink
    // itself. Call this only while `_purchased` is true, since `_productSource` may be null
    // otherwise.
    _products = {{_productSource->aditionalProductCount, _productSource->aditionalProductSource}};
    // Held to the end of the method, so that the drink used up and the energy gained go into one
    // save.
    const Hold together = Save()->SaveTogether();
    _productSource->Use();
    Products::UseAll(_products);
}

void UISoftBankEnergyItem::ButtonClick() {
    if (!_item || std::exchange(_lockedButton, true)) return;
    if (_purchased) {
        SendRewards();
        Shop::TrackBoosterUse(_productSource->ProductName());
        OnItemUse();
        ForgetClosingAd();
    } else {
        // An earlier drink has left its energy in `_products`, so the goods for sale are put back
        // before buying.
        _products = _item->Products();
        TryToBuy({"default", GetPreviousLocation()});
    }
    OnButtonClicked.Raise();
}

// It stands on the counter, to be drunk.
void UISoftBankEnergyItem::OnCoinsLanded() {
    UpdateElements();
    if (_animator) _animator->Play("BuyEnergy");
    _lockedButton = false;
}

void UISoftBankEnergyItem::SendRewards() {
    // Read before TakeOne, because the flight needs the energy from both before and after the
    // drink.
    const int before = Energy();
    TakeOne();
    UpdateElements();
    // After the last one the next one's price lies below the finger, until its energy has landed and the shop closes.
    _lockedButton = !_purchased;
    const Ref<BaseDialog> shop = Windows()->GetWindow(WindowId());
    // The handler belongs to the shop and holds nothing of the row. The player may close the shop
    // during the flight, hence the question whether it is still open.
    FlyEnergy(before, Energy())->OnEndAction.Add(shop.Get(), [shop] {
        if (shop->IsOpened()) shop->Close();
    });
}

int UISoftBankEnergyItem::Energy() const { return LivesController::Instance()->GetLivesAmount<StandardLives>(); }
bool UISoftBankEnergyItem::IsEndless() const {
    return LivesController::Instance()->IsInfiniteLivesActive<StandardLives>();
}
Shared<IFlyEffectPresenter> UISoftBankEnergyItem::FlyEnergy(int before, int after) {
    return MainScreenEffects::Instance()->IncreaseEnergy(_image->Object().Position(), before, after);
}

// ---- Not counting for a while

void UISoftBankEnergySpecialOfferItem::Describe(ClassInfo<UISoftBankEnergySpecialOfferItem>& c) {
    c.Base<UISoftBankEnergyItem>();
}

void UISoftBankEnergySpecialOfferItem::OnFrame() {
    if (!_item) return;
    const int left = LivesController::Instance()->GetInfinityLivesTimeLeft<StandardLives>();
    // Redraws once per change of the seconds, not per frame: from 1800 to 1799 is one update. The
    // start at -1 makes a row with 0 left draw once too.
    if (std::exchange(shownSeconds, left) != left) UpdateElements();
}

void UISoftBankEnergySpecialOfferItem::InitRewardProductCount() {
    if (_rewardProductCount && _productSource)
        _rewardProductCount->SetText(RewardAmountText(_productSource->aditionalProductSource->RewardType(),
                                                      _productSource->aditionalProductCount, "{0}"));
}

void UISoftBankEnergySpecialOfferItem::InitButton() {
    UISoftBankEnergyItem::InitButton();
    // The base step has just written the price. It stays unless energy is endless and no drink is
    // owned; then the time left takes its place and the coin goes, with a negative time shown as
    // 0.
    if (_purchased || !IsEndless()) return;
    if (_buttonCoinGO) _buttonCoinGO->SetActive(false);
    _buttonText->SetText(DateTimeUtils::GetFormattedString(
        std::max(LivesController::Instance()->GetInfinityLivesTimeLeft<StandardLives>(), 0)));
}

void UISoftBankEnergySpecialOfferItem::InitInteractiveButton() {
    // Stricter than the base: while the time runs, buying is blocked as well as using. The item's
    // condition isn't asked.
    for (const Ref<SceneObject>& button : {_buyButtonObject, _useButtonObject})
        button->Get<engine::Button>()->SetInteractable(!IsEndless());
}

void UISoftBankEnergySpecialOfferItem::ButtonClick() {
    if (!_item || std::exchange(_lockedButton, true)) return;
    if (_purchased) {
        // TakeOne leaves exactly one entry, so front() is there. Unlike the ordinary drink, this
        // one neither flies energy nor closes the shop, so the lock is opened at once.
        TakeOne();
        if (const Ref<UIBaseProduct> view = _products.front().Source()->GetUI()) view->ApplyOnUI();
        UpdateElements();
        _lockedButton = false;
    } else {
        _products = _item->Products();
        TryToBuy({"default", "EnergyShop"});
    }
    OnButtonClicked.Raise();
}

// ---- For the buddy's energy

std::string UISoftBankEnergyPinkItem::WindowId() const { return UIConstants::DIALOG_SOFT_BANK_PINK_ENERGY; }
int UISoftBankEnergyPinkItem::Energy() const { return LivesController::Instance()->GetLivesAmount<PinkLives>(); }
bool UISoftBankEnergyPinkItem::IsEndless() const {
    return LivesController::Instance()->IsInfiniteLivesActive<PinkLives>();
}
Shared<IFlyEffectPresenter> UISoftBankEnergyPinkItem::FlyEnergy(int before, int after) {
    return MainScreenEffects::Instance()->IncreaseEnergyPink(_image->Object().Position(), before, after);
}

// ---- In a level

void UIHiddenObjectBoosterItem::Describe(ClassInfo<UIHiddenObjectBoosterItem>& c) {
    c.Base<UISoftBankItem>();
    FIELDS(c, _productCount);
}

std::string UIHiddenObjectBoosterItem::WindowId() const { return UIConstants::DIALOG_HIDDEN_OBJECT_BANK; }

std::string UIHiddenObjectBoosterItem::GetPreviousLocation() const {
    return SceneLoader::Instance()->LastSceneName() == GameConstants::BUDDY_SCENE ? "VX_HiddenObjectShop"
                                                                                  : "HiddenObjectShop";
}

void UIHiddenObjectBoosterItem::UpdateElements() {
    if (_productCount) _productCount->SetText(engine::AmountText(FirstCount()));
    // The dialog's lock is opened here, both when a row is filled and when the coins have landed.
    if (const auto shop = Windows()->GetWindow<HiddenObjectBankDialog>(WindowId())) shop->BuyButtonProcess = false;
}

void UIHiddenObjectBoosterItem::ButtonClick() {
    const auto shop = Windows()->GetWindow<HiddenObjectBankDialog>(WindowId());
    // The lock lies in the dialog, so a purchase in one row blocks the others too. It is set last,
    // so that a tap refused for another reason doesn't leave it shut.
    if (!_item || Windows()->IsOpened("HORewardDialog") || std::exchange(shop->BuyButtonProcess, true)) return;
    // Counted only if the coins were really paid; a player sent to the bank has spent nothing.
    if (TryToBuy({"default", GetPreviousLocation()})) AnalyticsUtils::AddHOCoinsSpent(_item->Price());
    OnButtonClicked.Raise();
}

void UIHiddenObjectBoosterItem::OnCoinsLanded() {
    UpdateElements();
    // While this window is open, ButtonClick refuses further taps.
    ShowBought("HORewardDialog");
}
