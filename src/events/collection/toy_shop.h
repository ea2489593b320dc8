#pragma once
#include "engine/assets/asset.h"
#include "engine/ui/image.h"
#include "ui/windows/base_dialog.h"

// Toys that are collected level by level. So far there are none.

class UIToyShopItem : public Component {
public:
    int ItemId = 0;
    Ref<engine::Image> MainView;
};

class ToyShopMainEventDialog : public BaseDialog {
public:
    Ref<UIToyShopItem> GetUIToyShopItemByID(int id) const { return {}; }
    void SetCollectedToyViewById(int id) {}
};

// Beside the result of a level. Each operation calls back when it has been shown.
class ToyShopProgressDialog : public BaseDialog {
public:
    Ref<UIToyShopItem> CurrentItem() const { return {}; }
    void UseSkipAnimationSpeed() {}
    void ProcessProgressBarAnimation(Action<> onComplete) { onComplete(); }
    void ProcessShowToy(Action<> onComplete) { onComplete(); }
    void ProcessRewardFlyAnimanion(Action<> onComplete) { onComplete(); }
};

class AlpacaToysResources : public engine::Asset {
public:
    void MakeCollectedView(int toyId, SceneObject& parent) const {}
};
