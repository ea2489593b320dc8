#pragma once
#include "economy/windows/reward_dialog.h"

class UIAnimatedItem;

struct AnimatedItemRewardDialogData : RewardDialogData {
    AnimatedItemRewardDialogData(Ref<SceneObject> place, Ref<UIAnimatedItem> gift);
    explicit AnimatedItemRewardDialogData(const UIAnimatedItem& gift); // which leaves its place
    Ref<SceneObject> element;                                          // where the gift stands now
    Ref<UIAnimatedItem> animatedItem;                                  // the window takes it over, and destroys it
};

// The gift of an event comes from its place to the middle of the screen, grows and opens; then its products are there
// to be collected.
class AnimatedItemRewardDialog : public RewardDialog {
public:
    static void Describe(ClassInfo<AnimatedItemRewardDialog>& c);
    std::string GetAnalyticsWindowName() const override { return analyticsName.empty() ? nameId : analyticsName; }

private:
    void Present() override;
    void ActionSendElements() override { blockScreen->SetActive(true); }
    void OnLeaving() override;
    Routine MoveBoxToCenter();
    float PlayGift(size_t animation) const; // answers its length

    std::vector<std::string> boxAnimationName; // 0 closed, 1 setting off, 4 on its way, 2 opening, 3 open; or empty
    Ref<SceneObject> okButton, productLayoutGroup, rewardBoxContainer, targetRewardContainerRect2, blockScreen;
    float scaleRatio = 2.5f;
    float productsAfter = 1; // seconds of its opening
    std::string analyticsName;
    Ref<UIAnimatedItem> gift;
    RoutineHandle opening;
};
