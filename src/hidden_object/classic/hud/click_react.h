#pragma once
#include "hidden_object/classic/held_timer.h"

namespace engine {
class Layout;
}
class SpeedBonusBar;
class TimerPanel;

// From so many misses on one costs time, if it follows the last within some seconds.
struct ClickPenaltyData {
    static void Describe(ClassInfo<ClickPenaltyData>& c) { FIELDS(c, clickNumber, penaltyTime, timeBetweenClick); }
    int clickNumber = 0;
    float penaltyTime = 0, timeBetweenClick = 0;
};

// Answers taps that find nothing. Who taps wildly pays for it in seconds, and with the bar of bonuses.
class ClickReact : public Component {
public:
    static void Describe(ClassInfo<ClickReact>& c);
    void Init(float viewSeconds, const Ref<TimerPanel>& gameTimer, const Ref<SpeedBonusBar>& bonusPanel);
    // Places on the screen.
    void InvalidPlaceReact(Vector3 screenPosition);
    void InvalidItemReact(Vector3 screenPosition);
    void CollectItemReact() { fastClickCounter = invalidClickCounter = 0; }
    float AllPenaltyTime() const { return allPenaltyTime; }
    bool CheckPenalty(Vector3 screenPosition); // whether the miss was paid for

private:
    void Miss(const Ref<engine::Layout>& marker, Vector3 screenPosition);
    Ref<SceneObject> Put(const Ref<engine::Layout>& marker, Vector3 screenPosition, float seconds);
    void ShowPenalty(Vector3 screenPosition, float penaltyTime);

    Ref<engine::Layout> _invalidItemPrefab, _invalidPlacePrefab, _timePenaltyPrefab;
    std::vector<ClickPenaltyData> _fastClickPenaltyData, _invalidClickPenaltyData;
    float viewSeconds = 1, allPenaltyTime = 0;
    int fastClickCounter = 0, invalidClickCounter = 0, invalidPenaltyIterationCounter = 0;
    ClassicTimer sinceLastMiss;
    Ref<TimerPanel> gameTimer;
    Ref<SpeedBonusBar> bonusPanel;
    Ref<SceneObject> penalty; // the one that is still seen
};
