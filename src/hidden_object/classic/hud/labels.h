#pragma once
#include "hidden_object/rules/level_timer.h"

namespace engine {
class ClipPlayer;
class Image;
class Text;
} // namespace engine

// Shows a sum as it grows.
Routine CountUp(Ref<engine::Text> label, int sum, int step);

// One line of the classic list of words. It shows another thing's name only after its clip "ItemName".
class TaskItemLabel : public Component {
public:
    void UpdateName(std::string_view name, const std::string& id, bool init);
    void SetName();
    const std::string& ID() const { return id; }

private:
    std::string name, id;
};

// The factor and the points over a found thing.
class ScoreForItem : public Component {
public:
    static void Describe(ClassInfo<ScoreForItem>& c);
    void Init(bool showCoin, int bonus, int reward);

private:
    Ref<engine::Text> _rewardLabel;
};

// The same as a pop-up that rises, fades and is gone.
class ScoreShow : public Component {
public:
    static void Describe(ClassInfo<ScoreShow>& c);
    void Init(float showTime, float fadeTime, bool showCoin);
    void StartShow(int bonus, int reward);

private:
    void Fade();
    Ref<engine::Text> _bonusLabel, _scoreLabel;
    Ref<engine::Image> _coinImage;
    float showTime = 0, fadeTime = 0, heightUp = 1;
    LevelTimer timer;
};
