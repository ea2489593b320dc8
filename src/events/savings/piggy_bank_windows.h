#pragma once
#include "economy/windows/reward_dialog.h"
#include "events/savings/piggy_bank_event_item.h"
#include "events/special_events/windows/progress_count_dialogs.h"

enum class TXN_RESULT;
class IIapProduct;
class UICoinsBalanceDisplay;
class UIPiggyBankAnimatedItem;
class UIPiggyBankPart;
class UIProgressBarWithParts;
struct IUiRewardPrefabGetter;
namespace engine {
class Layout;
class Sprite;
} // namespace engine

// The cat herself: asleep until she can be opened, with the coins in her belly.
class SavingsCat : public Component {
public:
    static void Describe(ClassInfo<SavingsCat>& c);
    void Show(const PiggyBankCoreEventItem& bank);

private:
    Ref<engine::Image> cat, coins;
    Ref<engine::Sprite> asleep, awake, full;
};

// What the windows about the savings have in common: the cat, and a bar with what is in her. They only read the event.
class PiggyBankWindow : public SpecialEventDialog {
public:
    static void Describe(ClassInfo<PiggyBankWindow>& c);
    void UpdateElements() override;
    void InfoButtonClick();
    void TrackSimpleWindowOpen() override;

protected:
    Ref<PiggyBankCoreEventItem> Bank() const { return m_SpecialEvent.As<PiggyBankCoreEventItem>(); }
    virtual void SetupProgressBar(); // its marks
    virtual void UpdateProgressBar();
    void SetProgressBarStartValues();
    Ref<UIProgressBarWithParts> progressBar; // or none

private:
    Ref<SavingsCat> cat;
    Ref<engine::Text> maxText; // at the bar's end
};

// Where she is opened, for play money.
class PiggyBankDialog : public PiggyBankWindow {
public:
    static void Describe(ClassInfo<PiggyBankDialog>& c);
    void BuyButtonClick();
    void OnBuyIapCallback(Shared<IIapProduct> product, TXN_RESULT result);
    std::string GetAnalyticsWindowName() const override;
    int GetPCEventId() const override { return m_SpecialEvent ? m_SpecialEvent->Order() : 0; }

private:
    std::string analyticsWindowName; // empty: its id
};

// One sum with one price.
class PiggyBankSingleDialog : public PiggyBankDialog {
public:
    static void Describe(ClassInfo<PiggyBankSingleDialog>& c);
    void UpdateElements() override;

private:
    Ref<engine::Text> priceText, priceTextInactive, toGoText, hint;
    Ref<SceneObject> buyButton, buyButtonInactive;
    Ref<UICoinsBalanceDisplay> uiCoinsBalance;
};

// Several stages, each with a price and a present.
class PiggyBankMultiDialog : public PiggyBankDialog {
public:
    static void Describe(ClassInfo<PiggyBankMultiDialog>& c);
    void UpdateElements() override;

protected:
    void SetupProgressBar() override;
    void UpdateProgressBar() override;

private:
    Ref<engine::Text> titleText;
    std::vector<Ref<UIPiggyBankPart>> uiPiggyBankParts; // one a stage
    std::vector<Ref<engine::Sprite>> giftSprites;       // of the marks; the last for all that follow
    Ref<IUiRewardPrefabGetter> rewardPrefabGetter;
};

// She introduces herself, and says at once what opening her costs.
class PiggyBankStartDialog : public PiggyBankWindow {
public:
    void OnAcceptButtonClick() override; // to the rooms
};
class PiggyBankHamsterTripleStartDialog : public PiggyBankStartDialog {
public:
    static void Describe(ClassInfo<PiggyBankHamsterTripleStartDialog>& c);
    void OnInfoButtonClick() { InfoButtonClick(); }
};

// Her rules, with the numbers that hold for her now.
class PiggyBankInfoDialog : public PiggyBankDialog {
public:
    static void Describe(ClassInfo<PiggyBankInfoDialog>& c);
    void UpdateElements() override;

private:
    Ref<engine::Text> opensFrom, fitsIn;
};

// Beside a level's windows: the room's coins fly to her, and she swallows them.
class PiggyBankProgressCountDialog : public ProgressCountDialog {
public:
    static void Describe(ClassInfo<PiggyBankProgressCountDialog>& c);
    void StartAnimateView(Action<> onComplete) override;
    void StartFlyCoins(Action<> onComplete); // at once where the room paid none
    void UpdateCoinsText(int coinsCount);
    void OnInit(const Ref<SpecialEventItem>& event) override;
    void UpdateElements() override;

protected:
    std::string Count(bool beforeLevel) const override;
    int Gained() const override { return Bank().Balance() - Bank().PrewBalance; }

private:
    PiggyBankCoreEventItem& Bank() const { return *m_SpecialEvent.As<PiggyBankCoreEventItem>(); }
    std::string CoinsText(int coins) const;
    void SetupMainViewItem();
    void OnBought(Shared<IIapProduct> product);

    Ref<SceneObject> mainViewRoot;
    std::vector<Ref<engine::Layout>> piggyBankAnimatedTemplates; // one a stage, the last for all that follow
    Ref<UIPiggyBankAnimatedItem> piggyBankAnimatedItem;
    Ref<SceneObject> multiplier; // seen while coins fly, if there is one
    Ref<engine::Text> multiplierText;
};

// She is open, and what she saved lies on the desk. It is the player's already.
class PiggyBankRewardDialog : public RewardDialog {
public:
    static void Describe(ClassInfo<PiggyBankRewardDialog>& c);
    void TrackSimpleWindowOpen() override;

private:
    std::string relatedEventId;
};
