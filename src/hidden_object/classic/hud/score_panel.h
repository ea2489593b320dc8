#pragma once
#include "hidden_object/classic/components.h"
#include "hidden_object/classic/held_timer.h"

namespace engine {
class Animator;
class Image;
class Layout;
class Text;
} // namespace engine

// How fast one finds: each find raises it by a section, time drains it section by section. Its level says how often the
// next find counts.
class SpeedBonusBar : public HiddenObjectKinetor {
public:
    static void Describe(ClassInfo<SpeedBonusBar>& c);
    void Init(std::vector<float> sectionTimeArray); // seconds; at least two sections
    void SetStartData(bool boosterIsSelected);      // full, which takes one from the purse, or empty
    void Fill() { Begin(true); }                    // for nothing
    void AddBonus(bool playMusic);
    void Penalty() { Reset(); }
    void Reset();
    int GetCurrentBonus() const; // from 1
    float FillAmount() const { return fill; }
    void SaveTutorialState();

    void OnFrame() override;

private:
    void Begin(bool isFull);
    int Sections() const { return int(sectionTimes.size()); }
    float GetTopSectionValue(int section) const { return float(section - 1) / float(Sections() - 1); }
    float GetBottomSectionValue(int section) const { return section > 1 ? GetTopSectionValue(section - 1) : 0; }
    // By the timer, which runs from the fullest section on.
    float GetSectionMinTime(int section) const;
    float GetSectionMaxTime(int section) const {
        return GetSectionMinTime(section) + sectionTimes[size_t(section - 1)];
    }
    float GetCurrentBarFillAmount(float time) const;
    void Show();

    Ref<engine::Image> _speedBonusBarImage;
    Ref<engine::Animator> _boosterAnimator, _animator;
    std::vector<float> sectionTimes;
    float decreaseTime = 0, fill = 0;
    ClassicTimer timer;
};

// What the finds were worth.
class ScorePanel : public Component {
public:
    static void Describe(ClassInfo<ScorePanel>& c);
    // `rewardValues` by the bar's level.
    void Init(const Ref<SpeedBonusBar>& speedBonusBar, ProgressType rewardType, std::vector<int> rewardValues,
              bool showPanel);
    void InitScoreShowData(float showTime, float fadeTime) {
        showSeconds = showTime;
        fadeSeconds = fadeTime;
    }
    void UpdateScoreItemCollected(const SceneObject& item); // it was found there
    void AddRewardForCollectionItem() { rewardForCollectionItem += _collectionItemRewardCost; }
    int GetReward() const { return rewardCounter; }
    int GetCollectionItemReward() const { return rewardForCollectionItem; }
    std::string GetRewardString(int count) const;

private:
    Routine CountUp(int from, int to, int step);
    Ref<SceneObject> _panelBackground;
    Ref<engine::Text> _titleLabel, _rewardLabel;
    Ref<engine::Layout> _scoreShowPrefab;
    int _collectionItemRewardCost = 5;
    Ref<SpeedBonusBar> speedBonus;
    std::vector<int> rewards;
    int rewardCounter = 0, rewardForCollectionItem = 0;
    float showSeconds = 1, fadeSeconds = 0.3f;
    bool showCoin = false, showPanel = false;
};
