/*
 * Answers taps that miss, with a marker or with a loss of time. Both public reactions lead to
 * Miss, which first asks CheckPenalty: if the miss is paid for, ShowPenalty puts up the lost
 * seconds and takes them from the timer, otherwise a plain marker appears. The counters and
 * sinceLastMiss carry the history from one miss to the next, so Init must start them before the
 * first tap.
 */
#include "hidden_object/classic/hud/click_react.h"

#include "core/audio/sound_controller.h"
#include "engine/scene/layout.h"
#include "engine/text/format.h"
#include "engine/ui/text.h"
#include "hidden_object/classic/hud/score_panel.h"
#include "hidden_object/classic/hud/timer_panel.h"

void ClickReact::Describe(ClassInfo<ClickReact>& c) {
    c.Base<Component>();
    FIELDS(c, _invalidItemPrefab, _invalidPlacePrefab, _timePenaltyPrefab);
    c.Field("fastClickPenaltyData", &ClickReact::_fastClickPenaltyData);
    c.Field("invalidClickPenaltyData", &ClickReact::_invalidClickPenaltyData);
}

void ClickReact::Init(float itsViewSeconds, const Ref<TimerPanel>& itsGameTimer,
                      const Ref<SpeedBonusBar>& itsBonusPanel) {
    viewSeconds = itsViewSeconds;
    gameTimer = itsGameTimer;
    bonusPanel = itsBonusPanel;
    sinceLastMiss.CountUp();
    sinceLastMiss.Run(true);
    fastClickCounter = invalidClickCounter = invalidPenaltyIterationCounter = 0;
    allPenaltyTime = 0;
}

void ClickReact::InvalidPlaceReact(Vector3 screenPosition) {
    if (sinceLastMiss.IsSet()) Miss(_invalidPlacePrefab, screenPosition);
}
void ClickReact::InvalidItemReact(Vector3 screenPosition) { Miss(_invalidItemPrefab, screenPosition); }

void ClickReact::Miss(const Ref<engine::Layout>& marker, Vector3 screenPosition) {
    // Without a marker the miss isn't even counted. A paid miss gets no marker, since the
    // penalty's label stands in the same place.
    if (!marker || CheckPenalty(screenPosition)) return;
    SoundController::PlaySound(SoundsSFXName::Wrong_ho_tap);
    Put(marker, screenPosition, viewSeconds);
}

Ref<SceneObject> ClickReact::Put(const Ref<engine::Layout>& marker, Vector3 screenPosition, float seconds) {
    const Ref<SceneObject> shown = marker->Make(&Object());
    shown->SetPosition(screenPosition);
    shown->SetActive(true);
    shown->DestroyLater(seconds);
    return shown;
}

// The highest that fits; the lists rise.
static const ClickPenaltyData* GetPenaltyDataForClick(const std::vector<ClickPenaltyData>& tiers, int clickNumber,
                                                      float timeFromLastClick) {
    // Goes from the last tier to the first and takes the first that fits in both number and time.
    // With tiers of 3 clicks within 2 seconds and 5 clicks within 1 second, a sixth click after
    // 1.5 seconds is too slow for the second tier and gets the first.
    for (auto tier = tiers.rbegin(); tier != tiers.rend(); ++tier)
        if (tier->clickNumber <= clickNumber && tier->timeBetweenClick >= timeFromLastClick) return &*tier;
    return nullptr;
}

bool ClickReact::CheckPenalty(Vector3 screenPosition) {
    // A level without a time limit has no seconds to lose, so its misses leave the counters alone.
    if (!gameTimer || gameTimer->GetType() == TimerType::infinity) return false;
    ++fastClickCounter;
    ++invalidClickCounter;
    const float passed = sinceLastMiss.Time();
    const ClickPenaltyData* paid = GetPenaltyDataForClick(_fastClickPenaltyData, fastClickCounter, passed);
    if (!paid) {
        // Slow misses pay as well, but only on every fourth since the last collected item. The
        // iteration counter picks the tier and isn't reset by a find, so later rounds can cost
        // more.
        if (invalidClickCounter % 4 == 0)
            paid = GetPenaltyDataForClick(_invalidClickPenaltyData, ++invalidPenaltyIterationCounter, passed);
        // A paid miss skips this and lets the series grow. With fast tiers at 2 and 3 clicks, a
        // second quick miss reaches the first, a third the next, and a slow one falls back to 1.
        fastClickCounter = 1; // a new series begins with this one
    }
    // Every counted miss restarts the clock, paid or not, so passed had to be read before.
    sinceLastMiss.Set(0);
    if (paid) ShowPenalty(screenPosition, paid->penaltyTime);
    return paid;
}

void ClickReact::ShowPenalty(Vector3 screenPosition, float penaltyTime) {
    SoundController::PlaySound(SoundsSFXName::Time_penalty);
    // A label that is still up gives way, so that two numbers never lie over each other.
    if (penalty) penalty->Destroy();
    penalty = Put(_timePenaltyPrefab, screenPosition, 1);
    penalty->GetInChildren<engine::Text>(true)->SetText(engine::Format("-{0}s", penaltyTime));
    gameTimer->AddTime(-penaltyTime);
    if (bonusPanel) bonusPanel->Penalty();
    allPenaltyTime += penaltyTime;
}
