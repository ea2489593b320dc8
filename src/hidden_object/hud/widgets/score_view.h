#pragma once
#include "data/events/event_listener.h"
#include "economy/products/product.h"
#include "ui/progress/progress_bars.h"

namespace engine {
class Animator;
}
class IProgressRewardsController;
class IScoreController;
struct ScoreData;

// The points of a find, which count up over its place and float away.
class FlyScoreView : public Component {
public:
    static void Describe(ClassInfo<FlyScoreView>& c);
    void SetOrigin(const ScoreData& data);
    void FUE(bool value) { fue = value; } // it stays, for a tutorial to point at
    void SetAnimTrigger(std::string trigger);
    void StartAnim(std::string state);

private:
    // Its animation calls these.
    void OnFlyUp() { SetAnimTrigger(fue ? "ScoreScale" : "Fade"); }
    void Vanish() { Object().Destroy(); }

    Ref<engine::Text> text;
    Ref<engine::Animator> animator;
    float countingTime = 1, counterDelay = 1;
    bool fue = false;
};

// The score as a bar. Its marks stand at even distances, so it grows at another pace between any two of them.
class ScoreView : public Component {
public:
    static void Describe(ClassInfo<ScoreView>& c);
    void Initialize(const Shared<IScoreController>& controller);
    void Dispose() { listener.Stop(); }
    void SetAnimTrigger(std::string trigger);

private:
    void OnScoreChange(int score);
    void OnItemFound(const ScoreData& data);

    Ref<UIProgressBarWithParts> progressBar;
    Ref<UIProgressBarSimple> progressBarBack; // is there at once
    Ref<engine::Layout> flyPrefab;
    Ref<SceneObject> flyParent;
    Ref<engine::Animator> animator;
    std::vector<int> rewardValues;
    EventListener listener;
};

// A reward on the score bar, grey until it is reached.
class UIProgressRewardPart : public UIProgressBarPart {
public:
    static void Describe(ClassInfo<UIProgressRewardPart>& c);
    void Initialize(const std::vector<Products::Product>& products);
    void SetActiveView(bool value);
    const Products::Product& Reward() const { return reward; }

private:
    Ref<engine::Image> rewardImage;
    engine::Wire onReached;
    Products::Product reward;
};

// Puts the rewards on the score bar, and lights each when the bar passes it.
class ProgressRewardsView : public Component {
public:
    static void Describe(ClassInfo<ProgressRewardsView>& c);
    void Initialize(const IProgressRewardsController& controller);
    void Dispose() { listener.Stop(); }
    const Ref<UIProgressBarWithParts>& ProgressBar() const { return progressBar; }
    const std::vector<Ref<SceneObject>>& GetReachedRewardsView() const { return reachedParts; }

private:
    Ref<UIProgressBarWithParts> progressBar;
    std::vector<Ref<SceneObject>> reachedParts;
    EventListener listener;
};
