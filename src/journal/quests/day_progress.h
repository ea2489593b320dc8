#pragma once
#include "economy/products/product.h"
#include "engine/base/hold.h"
#include "story/quests/chapter.h"

namespace engine {
class Image;
class Slider;
class Text;
} // namespace engine

// The mark of one quest on the day's bar: a dot, or the present that waits there.
class JournalProgressBarPart : public Component {
public:
    static void Describe(ClassInfo<JournalProgressBarPart>& c);
    void Show(bool isPassed, const Ref<Products::ProductsPack>& present);

private:
    void OnPresentClick();

    Ref<engine::Image> defaultObj, reward;
    Color passedColor, aheadColor;
};

// How much a pack holds, all counted together.
class JournalBoosterController : public Component {
public:
    static void Describe(ClassInfo<JournalBoosterController>& c);
    void SetBooster(const Products::ProductsPack& productsPack);

private:
    Ref<engine::Text> countText;
};

// The journal's bar: which day it is and how far. A present that the player has reached comes forward when the journal
// opens, and is granted, whole, by a tap.
class DayProgress : public Component {
public:
    static void Describe(ClassInfo<DayProgress>& c);
    // Calls back once no present is left in the way.
    void Show(Action<> onFree);
    void OnDisabled() override;

private:
    void UpdateParts();
    const ProgressReward* DueReward() const;
    void GetDayProgressReward();
    void CollecDayProgresstReward();
    void OnDayCompleteRewardClick();

    Ref<engine::Text> currentDayNumber;
    Ref<engine::Slider> dayProgressBar;
    Ref<JournalProgressBarPart> partTemplate;
    Ref<SceneObject> giftButton, getRewardBlock, getRewardCenter, tapToCollectButton;

    Shared<Day> day;
    int questCount = 0, completedCount = 0; // without those that start by themselves
    std::vector<Ref<JournalProgressBarPart>> parts;
    std::vector<Ref<UIBaseProduct>> rewardViews;
    Action<> whenFree;
    Hold busy; // the journal waits for it
};
