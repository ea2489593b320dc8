#pragma once
#include "ui/windows/base_dialog.h"

class SubscriptionSettings;
class SubscriptionViewPurchase;
class SubscriptionPart;

// What is sold by the month. Testers open it; the game has nothing that would be worth one.
class SubscriptionMainDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<SubscriptionMainDialog>& c);
    void OnOpen(const Params& param) override;
    void DrawView();
    void DrawInfo();
    void DrawPurchaseButton();
    void UpdateViewForPurchaseButton() {}

private:
    Ref<SceneObject> _infoTransform, _buttonTransform;
    std::vector<Ref<SubscriptionViewPurchase>> _purchaseButtons;
};

namespace Core::GameSubscription {

struct ISubscriptionReward {
    virtual ~ISubscriptionReward() = default;
    virtual void DoReceive() = 0;
    virtual void UnDoReceive() = 0;
};

// Lets the open windows look anew.
class BoxSubscriptionImp : public ISubscriptionReward {
public:
    explicit BoxSubscriptionImp(const SubscriptionPart&) {}
    void DoReceive() override;
    void UnDoReceive() override { DoReceive(); }
};
class HeartsSubscriptionImp : public ISubscriptionReward {
public:
    explicit HeartsSubscriptionImp(int maxHearts) {}
    void DoReceive() override {}
    void UnDoReceive() override {}
};

} // namespace Core::GameSubscription
