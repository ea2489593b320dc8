#pragma once
#include "hidden_object/results/rows/event_reward_element.h"

// One thing that leaving a level would cost. A row with nothing to show is hidden.
class UIBaseLoseHOItem : public Component {
public:
    virtual bool CanShow() = 0;
    virtual void UpdateElement() = 0;
    virtual void ClearElement() {}
};

// All rows below it.
class UILoseItemsHOController : public Component {
public:
    bool UpdateElements(); // false when nothing would be lost

private:
    void FitIntoPanel();
    float usualScale = 1, fittedScale = -1;
};

// The streak's chest, and the first one that it falls back to.
class UIChestLoseHOItem : public UIBaseLoseHOItem {
public:
    static void Describe(ClassInfo<UIChestLoseHOItem>& c);
    bool CanShow() override;
    void UpdateElement() override;

private:
    Ref<SceneObject> giftChestRect, giftFirstChestRect; // the second may be none
};

// What the level would pay as it stands.
class UIProductsLoseHOItem : public UIBaseLoseHOItem {
public:
    static void Describe(ClassInfo<UIProductsLoseHOItem>& c);
    bool CanShow() override;
    void UpdateElement() override;
    void ClearElement() override;

private:
    Ref<SceneObject> layoutContainer;
};

class UIEventPointsLoseHOItem : public UIBaseLoseHOItem {
public:
    static void Describe(ClassInfo<UIEventPointsLoseHOItem>& c);
    bool CanShow() override;
    void UpdateElement() override;
    void ClearElement() override { eventPointsLayout.Clear(); }

private:
    RewardLayout eventPointsLayout;
    std::string eventItemsLoseKey;
};

// The tasks of the day that the level would have helped.
class UIDailyTaskLoseHOItem : public UIBaseLoseHOItem {
public:
    static void Describe(ClassInfo<UIDailyTaskLoseHOItem>& c);
    bool CanShow() override;
    void UpdateElement() override;
    void ClearElement() override { layout.Clear(); }

private:
    RewardLayout layout;
};
