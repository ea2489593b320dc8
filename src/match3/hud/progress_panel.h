#pragma once
#include "engine/animation/tween.h"
#include "prelude.h"

namespace engine {
class ClipPlayer;
}
namespace Match3Engine {
struct CollectingProgressData;
}

// One goal: a crate with what is wanted, and on its tag how many are missing, or a check mark.
class UICollectTaskInfo : public Component {
public:
    static void Describe(ClassInfo<UICollectTaskInfo>& c);
    // Takes all out of the container and puts one in for each goal. `counted`: which of a goal's two counts to show.
    static void List(const UICollectTaskInfo& like, SceneObject& container,
                     const std::vector<Match3Engine::CollectingProgressData>& goals,
                     int Match3Engine::CollectingProgressData::*counted);

    void SetIcon(int id);
    void SetData(int count, int need);
    // Only a number, as of coins.
    void SetData(int count) { SetData("", count); }
    void SetData(const std::string& task, int count);
    void RefreshData() {
        if (onlyCount)
            SetData(Count);
        else
            SetData(Count, Need);
    }
    Vector3 GetPos() const;

    void PlayPartEffect() const;
    void PlayPulseAnimation() const;
    void DestroyWithAnim();

    int Need = 0, Count = 0;

private:
    Ref<engine::Image> Icon, SecIcon;
    Ref<engine::Text> TaskText, Counter;
    Ref<SceneObject> tag, checkMark;
    std::string partEffect;
    bool onlyCount = false;
};

// Maud's order: the level's number, the moves or the time that is left, and the goals.
class UILevelProgressPanel : public Component {
public:
    static void Describe(ClassInfo<UILevelProgressPanel>& c);

    void SetLevelNum(int levelNum);
    void SetSeqLevelNum(int levelNum, int levelCount);
    void SetInfLevelNum() { SetLevelNum(-1); }
    void SetNoLevelNum() { SetLevelNum(-1); }
    // `up`: they have become more, which is shown off.
    void SetMovesCount(int count, bool up);
    void SetTimeLeft(float time);
    void SetTimeLimitMode(bool enabled);

    // Goals with one id share a slot.
    Ref<UICollectTaskInfo> AddSlot(int chipId);
    Ref<UICollectTaskInfo> GetSlot(int id) const { return slots.contains(id) ? slots.at(id) : nullptr; }
    void ClearSlots();
    void PlayParticle() const;

    Ref<engine::RectTransform> movesCountRoot;

private:
    void ShowMoves(int count);

    Ref<engine::Text> LevelNumLabel, MovesCountLabel, TimeLeftLabel;
    Ref<SceneObject> infinityIcon, CollectSlotsContainer;
    Ref<UICollectTaskInfo> CollectSlotTemplate;
    Color movesColor, fewMovesColor;
    OrderedMap<int, Ref<UICollectTaskInfo>> slots;
    engine::Tween movesTween;
};
