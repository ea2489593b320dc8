#pragma once
#include "engine/assets/asset.h"
#include "events/collection/toy_shop_views.h"
#include "ui/windows/base_dialog.h"

// Toys that are collected level by level. So far there are none.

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
