#pragma once
#include "economy/windows/reward_dialog.h"
#include "events/clinic/item_shop_event.h"
#include "events/clinic/toy_shop_views.h"
#include "events/special_events/hud/special_event_icons.h"
#include "events/special_events/windows/progress_count_dialogs.h"
#include "ui/progress/progress_bars.h"

// The windows of an event that collects toys (item_shop_event.h).

namespace ItemShop {

// Toys that are cured.
class UIToyShopResources : public UIItemShopResources {
public:
    struct Treatment {
        static void Describe(ClassInfo<Treatment>& c) { FIELDS(c, beginning, parts); }
        Ref<engine::Sprite> beginning;          // the toy, once there is a part for it
        std::vector<Ref<engine::Sprite>> parts; // in the order in which rooms bring them
    };
    static void Describe(ClassInfo<UIToyShopResources>& c) {
        c.Base<UIItemShopResources>();
        FIELDS(c, treatments);
    }
    std::vector<Treatment> treatments; // by the toys' ids
};

} // namespace ItemShop

// A toy in its bed.
class UIToyShopBed : public UIToyShopItem {
public:
    static void Describe(ClassInfo<UIToyShopBed>& c);
    void SetCollectedView() override;
    void SetNotCollectedView() override;
    void SetBeginningView();

private:
    void Lie(bool isWell, const Ref<engine::Sprite>& itsChart);
    Ref<SceneObject> blanket, made; // one of them lies on the bed
    Ref<engine::Image> chart;
    Ref<engine::Sprite> chartIll, chartBeginning, chartWell;
    float heightIll = 0, heightWell = 0; // at which it lies and stands
};

// The event over the garden counts down to the end of the collecting, with a mark while a row's thanks wait.
class UIItemShopIcon : public UISpecialEventIcon {
public:
    static void Describe(ClassInfo<UIItemShopIcon>& c);
    void UpdateElement() override;
    int GetSecondsLeft() const override;

private:
    Ref<ItemShop::ItemShopEventItem> Shop() const; // or none
    Ref<SceneObject> thanksNotification;
};

// A cured toy, shown large until the player taps it.
class UIToyReveal : public Component {
public:
    static void Describe(ClassInfo<UIToyReveal>& c);
    Routine Show(Ref<engine::Sprite> toy);
    void Hide() { Object().SetActive(false); }
    const Ref<UIToyShopItem>& Toy() const { return toyItemRoot; }
    void OnCollectToyClick() { isTapped = true; }

private:
    Ref<UIToyShopItem> toyItemRoot;
    Ref<SceneObject> tapToCollectTextContainer;
    float delayBeforeShowToy = 0.3f;
    bool isTapped = false;
};

// The ward. A toy that has been received since the player looked is shown large first; after a tap it goes to its bed.
class ToyShopMainEventDialog : public SpecialEventDialog {
public:
    static void Describe(ClassInfo<ToyShopMainEventDialog>& c);
    Ref<UIToyShopItem> GetUIToyShopItemByID(int id) const; // or none
    void SetCollectedToyViewById(int id);

    // ---- Its buttons
    void ReceiveReward(std::vector<int> relatedItems);
    void ShopRewardInfoTooltip(std::vector<int> relatedItems, Ref<engine::RectTransform> target);
    void OnInfoButtonClick();
    void OnCloseButtonClick();
    void OnPlayButtonClick() override;

    void OnCreateDialog() override;
    void OnOpen(const Params& param) override;
    void Close() override;
    void TryCloseWindowByEscapeButton() override { OnCloseButtonClick(); }
    void UpdateTimerText() override;
    int GetSecondsLeft() const override;
    std::string GetAnalyticsWindowName() const override { return "ToyShopMainDialog"; }
    int GetPCEventId() const override { return m_SpecialEvent ? m_SpecialEvent->Order() : 0; }

private:
    ItemShop::ItemShopEventItem& Shop() const { return *m_SpecialEvent.As<ItemShop::ItemShopEventItem>(); }
    void UpdateItemsViewCondition();
    void UpdateRewardsViewConditions();
    void ShowNextPatient();
    void ShowToy();
    Routine ShowToyRoutine();
    void TryToFly();

    std::vector<Ref<UIToyShopBed>> uiToyShopItems;
    std::vector<Ref<UIItemShopAnimatedGift>> uiToyShopGifts;
    std::vector<Ref<UIToyShopLine>> uiToyShopLine; // by the gifts' indexes
    Ref<ItemShop::UIToyShopResources> itemShopResources;
    Ref<SceneObject> playButtonObj;
    Ref<UIToyReveal> reveal;
    Ref<engine::Image> nextToy;                                // the one that is being earned
    std::vector<Ref<engine::Image>> parts;                     // of the next toy: found, or still secret
    std::vector<Ref<SceneObject>> whileCollecting, afterwards; // what is seen only then
    float startToyScaleMultiply = 2;

    RoutineHandle showing;
    bool flyProcessing = false;
};

// Teodor invites. Opened again from the ward, or from the tag beside a level, it only explains how it goes.
class StartEventDialogToyShop : public SpecialEventDialog {
public:
    static void Describe(ClassInfo<StartEventDialogToyShop>& c);
    void OnOpen(const Params& param) override;
    void OnPlayButtonClick() override {
        if (openedFromDialogIcon)
            Close();
        else
            SpecialEventDialog::OnPlayButtonClick();
    }
    int GetSecondsLeft() const override;
    std::string GetAnalyticsWindowName() const override { return "ToyShopStartDialog"; }

private:
    Ref<SceneObject> playText, okText;
    bool openedFromDialogIcon = false;
};
class ToyShopInfoEventDialog : public StartEventDialogToyShop {
public:
    std::string GetAnalyticsWindowName() const override { return "ToyShopInfoDialog"; }
};

// A row says thank you, and stands beside its present.
class ToyShopRewardDialog : public RewardDialog {
public:
    static void Describe(ClassInfo<ToyShopRewardDialog>& c);
    std::string GetAnalyticsWindowName() const override { return "ToyShopCompletedRewardDialog"; }
    // Shows what is the player's already, and the toys that bring it.
    void Thank(const std::vector<Products::Product>& products, const std::vector<int>& toys,
               const Ref<ItemShop::ItemShopEventItem>& shop, PopupCallback onClose);

private:
    std::vector<Ref<engine::Image>> guests;
    Ref<engine::RectTransform> row; // of what they bring
    float besideGuests = 0;         // how far it moves for them
};

// A mark on the bar of parts.
class UIToyShopProgressBarPart : public UIProgressBarPart {
public:
    static void Describe(ClassInfo<UIToyShopProgressBarPart>& c);
    void SetMainView(bool isInner) { additionalItemView->SetActive(isInner); }
    void SetCurrentProgress(bool isHere) { currentItemView->SetActive(isHere); }

private:
    Ref<SceneObject> currentItemView, additionalItemView;
};

// The clinic's tag beside a level's windows: how many parts of the next toy are found. A toy that is complete is
// unveiled in the ward, or here, where the list of results has the steps for that. It may have a bar with a mark for
// each part.
class ToyShopProgressDialog : public ProgressCountDialog {
public:
    static void Describe(ClassInfo<ToyShopProgressDialog>& c);
    void UpdateElements() override;
    void StartAnimateView(Action<> onComplete) override;
    void OnIconButtonClick() override { Shop().ShowStartPopupForce({}, true); } // which only explains it
    void CheatAddProgress();                                                    // for testers: as if a room were won
    Ref<UIToyShopItem> CurrentItem() const { return reveal ? reveal->Toy() : nullptr; }
    void UseSkipAnimationSpeed() { Hurry(); }
    void ProcessProgressBarAnimation(Action<> onComplete) { StartAnimateView(std::move(onComplete)); }
    void ProcessShowToy(Action<> onComplete); // and lets it fly
    void ProcessRewardFlyAnimanion(Action<> onComplete);

protected:
    bool HasToShow(ShowType type) const override;
    std::string Count(bool beforeLevel) const override;
    int Gained() const override { return Type() == ShowType::Progress ? Shop().LastParts : 0; }
    int ToGain() const override {
        return std::clamp(Shop().WinsForItem() - Shop().CurrentItemProgress, 1, Harvest::PartsOfNext());
    }

private:
    ItemShop::ItemShopEventItem& Shop() const { return *m_SpecialEvent.As<ItemShop::ItemShopEventItem>(); }
    void SetupProgressBar();
    void UpdateProgressBar(int found, bool isNew);
    Routine ShowToyRoutine(Action<> onComplete);
    Ref<UIToyReveal> reveal;                 // or none
    Ref<UIProgressBarWithParts> progressBar; // or none
};
class ToyShopProgressCountDialog : public ToyShopProgressDialog {};
