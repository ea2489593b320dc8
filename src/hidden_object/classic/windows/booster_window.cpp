/*
 * Sells packs of one helper for coins inside a level, and holds the functions that open several of
 * a level's windows. SetData keeps the request and UpdateView redraws the shop from the config. A
 * tap on a pack comes back to BuyItem, which takes the coins, adds the helpers, saves, tells the
 * caller's panel and redraws. The Show functions fetch a window by its id, open it, and only then
 * hand it its data.
 */
#include "hidden_object/classic/windows/booster_window.h"

#include "core/audio/sound_controller.h"
#include "data/language/language.h"
#include "data/older_game/data_hanler.h"
#include "data/older_game/game_values.h"
#include "engine/draw/sprite.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "ui/windows/ui_main_controller.h"

// ---- A pack

void BoosterShopItem::Describe(ClassInfo<BoosterShopItem>& c) {
    c.Base<Component>();
    FIELDS(c, _image, _buyButton, _countText, _costText, _sale, _saleText);
}

void BoosterShopItem::Init(const ShopItemData& data, const Ref<engine::Sprite>& sprite, Action<int, int> buy) {
    _image->SetSprite(sprite);
    _costText->SetText(engine::AmountText(data.cost));
    _countText->SetText(engine::Format("x {0}", data.count));
    // The sale badge may be missing; its label is then left alone.
    if (_sale) {
        _sale->SetActive(data.salePercent > 0);
        _saleText->SetText("-" + engine::PercentText(data.salePercent));
    }
    // Init runs again after a purchase, so the old handler has to go; with two of them one tap
    // would buy twice.
    _buyButton->onClick.Clear();
    // Count and cost are copied into the handler, which outlives the reference to data.
    _buyButton->onClick.Add(Action<>(this, [buy, count = data.count, cost = data.cost] {
        SoundController::PlaySound(SoundsUIName::Tap_button);
        buy(count, cost);
    }));
}

void BoosterShopItem::SetLockButton(bool isLocked) { _buyButton->SetInteractable(!isLocked); }

// ---- The shop

void BoosterWindow::Describe(ClassInfo<BoosterWindow>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, _boosterName, _boosterDescription, coins, _itemArray, _boosterSprites);
}

// Gives null when the config has no entry for this helper. The pointer leads into the config's own
// list, so it is used at once and not kept.
const HOBoosterConfig* BoosterWindow::GetConfig(HOBoosterType type) {
    const std::vector<HOBoosterConfig>& all = DataHanler::gameConfigs.boosters.hoBoosters;
    const auto found = std::ranges::find(all, type, &HOBoosterConfig::type);
    return found == all.end() ? nullptr : &*found;
}

void BoosterWindow::SetData(const HOBoosterShopData& itsData) {
    data = itsData;
    UpdateView();
}

void BoosterWindow::UpdateView() {
    const HOBoosterConfig* const config = GetConfig(data.type);
    const std::string sheet = "HiddenObject";
    _boosterName->SetText(config ? Language::Get(config->boosterName, sheet) : "");
    _boosterDescription->SetText(config ? Language::Get(config->description, sheet) : "");
    coins->SetText(engine::AmountText(GameValues::GetValueCount(GameValueType::coins)));
    // The helper's number is the index; a number past the end gives no picture instead of a bad
    // read.
    const auto sprite = size_t(data.type) < _boosterSprites.size() ? _boosterSprites[size_t(data.type)] : nullptr;
    for (size_t i = 0; i < _itemArray.size(); ++i) {
        // With three packs in the window and two in the config, the third is hidden. Without a
        // config none is sold.
        const bool isSold = config && i < config->shopItemData.size();
        _itemArray[i]->Object().SetActive(isSold);
        if (isSold) _itemArray[i]->Init(config->shopItemData[i], sprite, {this, &BoosterWindow::BuyItem});
    }
    LockButtons(false);
}

void BoosterWindow::LockButtons(bool setLock) {
    for (const Ref<BoosterShopItem>& item : _itemArray) item->SetLockButton(setLock);
}

// Too few coins change neither coins nor helpers. Otherwise the buttons stay locked until
// UpdateView unlocks them at the end.
void BoosterWindow::BuyItem(int count, int cost) {
    if (!IsOpened()) return;
    if (!GameValues::IsEnough(GameValueType::coins, cost)) {
        DataHanler::Data().hoTempData.previousLocation = HOTempData::Location::InGameBoosterShop;
        engine::Tween::PunchScale(&coins->Object(), {0.3f, 0.3f, 0}, 0.4f, 4, 0.3f); // shows what is missing: coins
        return;
    }
    LockButtons(true);
    GameValues::RemoveCoins(cost, false);
    GameValues::AddHOBooster(data.type, count, true);
    // Saved after both changes, so that this save holds the payment together with the goods.
    DataHanler::InvokeSaveData();
    data.updateBoosterPanel();
    UpdateView();
}

// ---- How they are opened

template <class T> static Ref<T> OpenOver(const char* id) {
    // Open comes before the data, so a window's OnOpen must not count on its SetData.
    const Ref<T> window = Windows()->GetWindow<T>(id);
    window->Open();
    return window;
}

void ClassicWindows::ShowLose(const LoseWindowData& data) { OpenOver<LoseWindow>("LoseWindow")->SetData(data); }
void ClassicWindows::ShowTimeIsUp(const TimeIsUpWindowData& data) {
    OpenOver<TimeIsUpWindow>("TimeIsUpWindow")->UpdateView(data);
}
void ClassicWindows::ShowMenu(int foundItems) { OpenOver<MenuWindow>("MenuWindow")->SetData(foundItems); }
void ClassicWindows::ShowSettings() { OpenOver<HOSettingsWindow>("HOSettingsWindow"); }
void ClassicWindows::ShowBoosterShop(const HOBoosterShopData& data) {
    OpenOver<BoosterWindow>("BoosterWindow")->SetData(data);
}
void ClassicWindows::ShowTimeIsUpInLeague(int foundItems) {
    OpenOver<TimeIsUpSpeedEventWindow>("TimeIsUpSpeedEventWindow")->SetItems(foundItems);
}
void ClassicWindows::ShowLeaveLeague() { OpenOver<LeaveLevelSpeedEventWindow>("LeaveLevelSpeedEventWindow"); }
