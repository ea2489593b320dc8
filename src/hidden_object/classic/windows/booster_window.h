#pragma once
#include "hidden_object/boosters/booster_controller.h"
#include "hidden_object/classic/windows/level_windows.h"

struct HOBoosterConfig;
struct ShopItemData;
namespace engine {
class Sprite;
}

// A pack of one helper.
class BoosterShopItem : public Component {
public:
    static void Describe(ClassInfo<BoosterShopItem>& c);
    void Init(const ShopItemData& data, const Ref<engine::Sprite>& sprite, Action<int, int> buy); // count, cost
    void SetLockButton(bool isLocked);

private:
    Ref<engine::Image> _image;
    Ref<engine::Button> _buyButton;
    Ref<engine::Text> _countText, _costText, _saleText;
    Ref<SceneObject> _sale;
};

// Sells one kind of helper in a level, for the older game's coins.
class BoosterWindow : public ClassicWindow {
public:
    static void Describe(ClassInfo<BoosterWindow>& c);
    void SetData(const HOBoosterShopData& data);
    void BuyItem(int count, int cost);

private:
    static const HOBoosterConfig* GetConfig(HOBoosterType type);
    void UpdateView();
    void LockButtons(bool setLock);
    Ref<engine::Text> _boosterName, _boosterDescription, coins;
    std::vector<Ref<BoosterShopItem>> _itemArray;
    std::vector<Ref<engine::Sprite>> _boosterSprites; // by the helpers' numbers
    HOBoosterShopData data;
};
