#pragma once
#include "hidden_object/results/rows/event_reward_element.h"

class UIBaseProduct;
class UIEndLevelScoreTextView;
class UIStreakRewardChest;
struct EndLevelData;
struct HiddenObjectFinishData;
struct StarProgressData;
namespace Products {
class Product;
}

// One part of the result window. The window sets all rows up when it opens; its queue of animations then plays them
// one by one, and each step calls back once when it is over. Numbers begin at their share before the level's
// multiplier, and the stamp counts them up.
class UIBaseEarnedHOItem : public Component {
public:
    static void Describe(ClassInfo<UIBaseEarnedHOItem>& c) { c.Base<Component>(); }
    void SetData(Shared<EndLevelData> data);
    // From now on nothing of it takes time.
    void Hurry() { isHurried = true; }

    virtual void InitElement() {} // once
    virtual void SetupItem() {}   // for each result
    virtual std::vector<Ref<IAnimatedNumericTextItem>> GetAnimatedNumericTextItems() { return {}; }

protected:
    const HiddenObjectFinishData& FinishData() const;
    int Multiplier() const;
    // Tells how far it is, from 0 to 1, in each frame; at once when hurried.
    Routine Glide(float seconds, std::function<void(float)> step = {});
    void Run(Routine steps, Action<> onComplete);

    Shared<EndLevelData> endLevelData;
    bool isHurried = false;
};

// All rows below it.
class UIEarnedItemsHOController : public Component {
public:
    void InitElements();
    void SetData(const Shared<EndLevelData>& data);
    void SetupElements();
    void Hurry();
    template <class T> Ref<T> GetItem() const { return GetInChildren<T>(true); }

private:
    std::vector<Ref<UIBaseEarnedHOItem>> Rows() const { return Object().GetAllInChildren<UIBaseEarnedHOItem>(true); }
};

class UIScoresEarnedHOItem : public UIBaseEarnedHOItem {
public:
    static void Describe(ClassInfo<UIScoresEarnedHOItem>& c);
    void ProcessBonusScores(Action<> onComplete);
    void ProcessBonusScoresSkip(Action<> onComplete);

    void InitElement() override;
    void SetupItem() override;
    std::vector<Ref<IAnimatedNumericTextItem>> GetAnimatedNumericTextItems() override;

private:
    Ref<UIEndLevelScoreTextView> scoreTextView;
};

// The star that fills; each full one flies to its counter.
class UIStarEarnedHOItem : public UIBaseEarnedHOItem {
public:
    static void Describe(ClassInfo<UIStarEarnedHOItem>& c);
    void ProcessStarReward(Action<> onComplete);
    void ProcessStarRewardSkip(Action<> onComplete);
    void SetupItem() override;

private:
    const StarProgressData* Stars() const;
    Routine Fill();
    Routine FillTo(float from, float to, float seconds);
    Routine Finish();
    void ShowProgress(float progress);
    void StarsCollected(bool collected);

    Ref<engine::Image> starRewardFill;
    Ref<engine::Text> starPercentText;
    Ref<SceneObject> soFar; // what it has is kept for the next win
    std::vector<Ref<SceneObject>> masteredStarEffectGOList;
    float starFillBaseTime = 1.2f; // from empty to full
    RoutineHandle filling;
};

// Rewards that lie somewhere until they fly to their counters.
class UIProductsShelf : public UIBaseEarnedHOItem {
public:
    static void Describe(ClassInfo<UIProductsShelf>& c);
    const std::vector<Ref<UIBaseProduct>>& UIProductRewards() const { return views; }
    virtual Routine Send();

protected:
    void Spawn(const std::vector<Products::Product>& products, int multiplier);
    Ref<SceneObject> layoutContainer;
    Ref<SceneObject> slot; // a template, one for each
    std::vector<Ref<UIBaseProduct>> views;
};

class UIProductsEarnedHOItem : public UIProductsShelf {
public:
    static void Describe(ClassInfo<UIProductsEarnedHOItem>& c);
    void SendRewards(Action<> onSendComplete); // also what the chest gave
    void SetupItem() override;
    std::vector<Ref<IAnimatedNumericTextItem>> GetAnimatedNumericTextItems() override;
    void OnEnabled() override;

private:
    Routine SendAll();
    Ref<UIProductsShelf> chest;
    float waitSendProducts = 1.9f; // at most
};

// The streak's chest: it lands on the desk, gives what it holds, and becomes the next one.
class UIGiftBoxEarnedHOItem : public UIProductsShelf {
public:
    static void Describe(ClassInfo<UIGiftBoxEarnedHOItem>& c);
    void MoveGiftBox(Action<> onComplete) { Run(Land(), onComplete); }
    void OpenChest(Action<> onComplete) { Run(Open(), onComplete); }
    void UpgradeGiftBox(Action<> onComplete) { Run(Upgrade(), onComplete); }
    void SetupItem() override;
    Routine Send() override;

private:
    Routine Land();
    Routine Open();
    Routine Upgrade();
    Routine PartOfClip(float part);

    Ref<SceneObject> giftBoxRect, rewardBubble;
    float moveBoxDuration = 0.25f;
    Ref<UIStreakRewardChest> currentBox; // none before the streak counts
};

// Multiplies the numbers of the other rows, once for each result.
class UIStampBoosterEarnedHOItem : public UIBaseEarnedHOItem {
public:
    static void Describe(ClassInfo<UIStampBoosterEarnedHOItem>& c);
    void ProcessStampBoosterAnimation(Action<> onComplete);
    void ProcessStampBoosterAnimationSkip(Action<> onComplete);
    void SetupItem() override;

private:
    Routine Stamp();

    std::vector<Ref<UIBaseEarnedHOItem>> dependentItems;
    Ref<SceneObject> stampGo, stampMarkGo;
    Ref<UIEndLevelScoreTextView> scoreTextView;
    float delayFirstStampAnimated = 0.3f, durationCountingScoreX3 = 1, delayAfterCountingScoreX3 = 1;
    bool started = false;
};

// ---- Of events

class UIEventPointsEarnedHOItem : public UIBaseEarnedHOItem {
public:
    static void Describe(ClassInfo<UIEventPointsEarnedHOItem>& c);
    const std::vector<Ref<HOEventRewardElement>>& UIEventProgressRewards() const { return eventRewardLayout.elements; }
    void SetActiveTournamentPointsRoot(Action<> onComplete);
    void SetupItem() override;
    std::vector<Ref<IAnimatedNumericTextItem>> GetAnimatedNumericTextItems() override;

private:
    RewardLayout eventRewardLayout;
    Ref<SceneObject> root; // hidden while there is nothing to show
    std::string eventCollectedItemKey;
    std::vector<Ref<EventUIPoints>> eventUIPoints; // that it shows; none: all
};

class UIDailyTaskPointsEarnedHOItem : public UIBaseEarnedHOItem {
public:
    static void Describe(ClassInfo<UIDailyTaskPointsEarnedHOItem>& c);
    const std::vector<Ref<HOEventRewardElement>>& UIDailyTaskProgressRewards() const { return layout.elements; }
    void SpawnDailyTaskItems(Action<> onComplete);
    void SendDailyTaskPoints(Action<> onComplete);
    void SetupItem() override;
    std::vector<Ref<IAnimatedNumericTextItem>> GetAnimatedNumericTextItems() override;

private:
    RewardLayout layout;
    Ref<SceneObject> root, targetFlyRect;
    float dailyTaskItemFlyTime = 0.4f, dailyTaskItemFlyDelayTime = 0.1f;
};

class UIRoyalRushCrownEarnedHOItem : public UIBaseEarnedHOItem, public IAnimatedNumericTextItem {
public:
    static void Describe(ClassInfo<UIRoyalRushCrownEarnedHOItem>& c);
    void InitElement() override { InitAnimatedNumericText(); }
    void SetupItem() override;
    std::vector<Ref<IAnimatedNumericTextItem>> GetAnimatedNumericTextItems() override { return {this}; }
    const Shared<IAnimatedNumericText>& AnimatedNumericText() const override { return number; }
    void InitAnimatedNumericText() override;

private:
    Ref<engine::Text> crownMainText;
    std::string scoreLocalizedText = "{0}";
    Shared<IAnimatedNumericText> number;
};
