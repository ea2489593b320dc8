#pragma once
#include "engine/animation/tween.h"
#include "hidden_object/classic/windows/level_windows.h"

namespace engine {
class ClipPlayer;
class RectTransform;
class Sprite;
} // namespace engine

// What was earned, as it counts up: two sums that run together into one. The way out appears at its end; until then the
// back key does nothing.
class FinishPanel : public Component {
public:
    Event<> EffectCompleted, CollectionItemsAnimation;
    void OnDisabled() override { lock.Release(); } // somebody may close the window early

protected:
    void Begin(); // a fresh start, however the last one ended
    Routine CountTogether(Ref<engine::Text> first, int value, Ref<engine::Text> second, int otherValue, int step);
    Routine Merge(Ref<engine::RectTransform> first, Ref<engine::RectTransform> second, Ref<engine::RectTransform> into);
    void ShowWayOut(std::vector<Ref<engine::Button>> buttons);

private:
    struct Start {
        Ref<engine::RectTransform> panel;
        Vector2 place;
    };
    std::vector<Start> starts; // where the sums stood before they ran together
    Hold lock;
};

class FinishStarPanel : public FinishPanel {
public:
    static void Describe(ClassInfo<FinishStarPanel>& c);
    void Open(const FinishStarData& data);

private:
    Routine Reveal(FinishStarData data);
    Routine FillStars(FinishStarData data);
    void SetFill(float fill);
    void ShowButtons();
    static bool IsLastStarLevel();

    Ref<SceneObject> _starProgress, _particles;
    Ref<engine::Text> _scoreLabel, _timeBonusLabel, _finalScoreLabel, _rewardLabel, _starProgressLabel;
    Ref<engine::RectTransform> _scorePanel, _bonusPanel, _finalPanel;
    Ref<engine::Image> _starProgressImage;
    Ref<engine::Button> _okButton, _replayButton;
};

class FinishCoinPanel : public FinishPanel {
public:
    static void Describe(ClassInfo<FinishCoinPanel>& c);
    void Open(const FinishCoinData& data);

private:
    Routine Reveal(FinishCoinData data);
    Ref<engine::Text> _rewardLabel, _timeBonusLabel, _finalRewardLabel;
    Ref<engine::RectTransform> _rewardPanel, _timeBonusPanel, _finalPanel;
    Ref<engine::Button> _okButton;
};

// A level of the older game was won.
class FinishWindow : public ClassicWindow {
public:
    static void Describe(ClassInfo<FinishWindow>& c);
    void SetData(const Shared<FinishData>& data);
    void OnOkClick() { LeaveLevel(); }
    void OnReplayClick() { PlayAgain(); }
    void TryCloseWindowByEscapeButton() override { OnOkClick(); }

private:
    void CreateCollectionItems(const std::vector<Ref<engine::Sprite>>& sprites);
    void StartCollectionItemsAnimation();
    void MoveItemToContainer(const SceneObject& item, float delay, Vector3 to, bool isLast);

    Ref<FinishStarPanel> _finishStarPanel;
    Ref<FinishCoinPanel> _finishCoinPanel;
    Ref<SceneObject> _collectionItemsPanel, _collectionItemsContainer, _collectionIconOnMainScreen;
    Ref<engine::Image> _collectionItem; // copied for each
    float delayBetweenCollectionItemsMove = 0.2f;
};
