/*
 * Declares the controller of an offer whose packs are sold together, along with its settings,
 * window, icon and rows. The controller passes the offer and packs on by value in Data and
 * MultiOfferIconData.
 */
#pragma once
#include "core/conditions/condition.h"
#include "economy/views/pack_cells.h"
#include "shop/offers/i_offer.h"
#include "shop/offers/i_offer_controller.h"
#include "shop/offers/offer_icons.h"
#include "ui/windows/base_dialog.h"

class UIElementBaseAnimation;
struct IAPMultiOfferHistory;

class MultiOfferSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<MultiOfferSettings>& c);
    std::string offerName;               // a piece of the offers' names
    std::vector<std::string> placements; // HUDs with its icon
    // These count in addition to the offer's own placements; a match in either list is enough for
    // CanShow.
    std::vector<std::string> predefinedTriggers;
    // Checked at each Update; while it isn't met, no choice is kept.
    Ref<Condition> condition;
    UISpecialEventIconAnchor anchor{};
    int iconPriority = 0;
};

// All packs of one offer side by side, as long as it runs.
class MultiOfferController : public Watched, public IOfferController {
public:
    explicit MultiOfferController(Ref<IIconController> icons) : iconController(std::move(icons)) {}
    std::string Name() const override { return "MultiOffer"; }
    bool CanShow(const std::string& trigger) override;
    using IOfferController::ShowOffer;
    void ShowOffer(const std::string& trigger) override;
    void Update() override;

private:
    // Refers straight into the save, so writing to it changes the saved data. Ask HasSave first.
    static IAPMultiOfferHistory& Saved();
    Ref<MultiOfferSettings> Settings() const;
    // False means that the saved choice no longer holds and that packs may contain nulls.
    bool Recall();
    // False means that no pack can be sold now and nothing was saved.
    bool Choose();
    void Forget();
    void ShowNotification();
    Ref<IIconController> iconController;
    // Only a nonempty saved offerId makes this a choice; the pointer alone doesn't.
    Shared<IOffer> offer;
    OfferPacks packs;
};

class MultiOfferDialog : public BaseDialog {
public:
    struct Data {
        Shared<IOffer> offer;
        OfferPacks offerPacks;
        // Empty when the window was opened from the icon.
        std::string trigger;
    };
    static void Describe(ClassInfo<MultiOfferDialog>& c);
    void OnOpen(const Params& param) override;
    void OnFrame() override;
    void Close() override;

private:
    Ref<engine::Text> timer;
    Ref<SceneObject> packsRoot;
    Ref<UIElementBaseAnimation> buddyAnimation;
    Shared<Data> data;
    // A number that the countdown, held at 0 or above, never yields.
    int shownSeconds = -1;
};

struct MultiOfferIconData {
    Shared<IOffer> offer;
    OfferPacks packs;
    int iconPriority = 0;
};
class MultiOfferIcon : public Icon<MultiOfferIconData> {
public:
    static void Describe(ClassInfo<MultiOfferIcon>& c);
    void Initialize(const MultiOfferIconData& value) override;
    void OnFrame() override;
    void OnButtonClick();

private:
    FormatTextSetter saleTextSetter;
    Ref<engine::Text> timeText;
    int shownSeconds = -1;
};

// One of them: a main thing, and small ones beside it.
class UIMultiOfferPackItem : public UiPackElement {
public:
    static void Describe(ClassInfo<UIMultiOfferPackItem>& c);

protected:
    void SpawnRewardElements(const RewardsList& rewardsList) override;

private:
    Ref<SceneObject> mainRewardRoot, additionalRewardRoot;
};
