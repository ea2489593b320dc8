/*
 * Scores finds by how quickly they follow each other. SpeedBonusBar keeps a fill and a timer that
 * must agree: the timer runs from 0 at a full bar up to decreaseTime, and OnFrame turns its time
 * into the fill. ScorePanel reads the bar's level at each find, picks the reward for it, adds it
 * to the sum and lets a label rise over the thing. Init has to come first in both classes, and the
 * panel needs its bar by then.
 */
#include "hidden_object/classic/hud/score_panel.h"

#include "core/audio/sound_controller.h"
#include "core/logs/color_debug.h"
#include "data/older_game/data_hanler.h"
#include "data/older_game/game_values.h"
#include "engine/animation/animator.h"
#include "engine/animation/tween.h"
#include "engine/physics/collider.h"
#include "engine/scene/layout.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "hidden_object/camera/camera_manager.h"
#include "hidden_object/classic/hud/labels.h"
#include "hidden_object/room/level_scene.h"

#include <numeric>

// ---- The bar

void SpeedBonusBar::Describe(ClassInfo<SpeedBonusBar>& c) {
    c.Base<HiddenObjectKinetor>();
    FIELDS(c, _speedBonusBarImage, _boosterAnimator, _animator);
}

void SpeedBonusBar::Init(std::vector<float> sectionTimeArray) {
    sectionTimes = std::move(sectionTimeArray);
    // One section would make the fill formulas divide by Sections() - 1 = 0. Missing sections get
    // 5 seconds, so {8} becomes {8, 5}.
    if (sectionTimes.size() < 2) {
        Log::Error("The bar of bonuses needs two sections at least.");
        sectionTimes.resize(2, 5);
    }
    decreaseTime = std::accumulate(sectionTimes.begin(), sectionTimes.end(), 0.f);
    SetStartData(level && level->gameData.initialInfo.SpeedBonusBooster);
}

void SpeedBonusBar::SetStartData(bool boosterIsSelected) {
    Begin(boosterIsSelected);
    // The booster is taken from the purse and saved here and not in Begin, which is why Fill costs
    // nothing.
    if (!boosterIsSelected) return;
    GameValues::RemoveHOBooster(HOBoosterType::fullSpeedBonusBar);
    SaveTutorialState();
    DataHanler::InvokeSaveData();
}

void SpeedBonusBar::Begin(bool isFull) {
    timer.Cancel();
    timer.Run(false);
    // An empty bar starts at the end of the time, a full one at its beginning, so decreaseTime
    // must be summed up before.
    timer.CountUp(isFull ? 0 : decreaseTime);
    fill = isFull;
    Show();
    if (isFull) _boosterAnimator->Play("UseBooster");
    // A full bar stands still for 1.5 seconds after the booster's animation starts. The wait is
    // unscaled, so it does not depend on the game's time scale.
    engine::Tween::Sequence().Wait(isFull ? 1.5f : 0).Unscaled().Then(this, [this] { timer.Run(true); });
}

void SpeedBonusBar::SaveTutorialState() {
    TutorialData& lessons = DataHanler::Data().tutorial.data();
    // Nothing is written once the lesson is both completed and used; until then each use marks the
    // data as changed.
    if (lessons.boosterFastStartCompleted && lessons.boosterFastStartUsed) return;
    lessons.boosterFastStartUsed = true;
    lessons.DataChanged();
}

float SpeedBonusBar::GetSectionMinTime(int section) const {
    // With times {5, 5, 5} section 3 begins at 0, section 2 at 5 and section 1 at 10: the highest
    // section is the first to drain.
    return decreaseTime - std::accumulate(sectionTimes.begin(), sectionTimes.begin() + section, 0.f);
}

int SpeedBonusBar::GetCurrentBonus() const {
    // Goes from the top down. With three sections a fill above 0.5 gives 3, one above 0 gives 2,
    // and an empty bar gives 1. A fill exactly on a border belongs to the lower section.
    for (int section = Sections(); section > 1; --section)
        if (fill > GetBottomSectionValue(section)) return section;
    return 1;
}

float SpeedBonusBar::GetCurrentBarFillAmount(float time) const {
    // The section comes from the fill of the frame before, the place within it from the time. With
    // {5, 5, 5}, a fill above 0.5 and time 2.5 this gives 0.5 + 0.5 / 2 = 0.75.
    const int section = GetCurrentBonus();
    const float from = GetSectionMinTime(section), to = GetSectionMaxTime(section);
    return GetBottomSectionValue(section) + (to - time) / (to - from) / float(Sections() - 1);
}

void SpeedBonusBar::Show() { _speedBonusBarImage->SetFillAmount(fill); }

void SpeedBonusBar::OnFrame() {
    // Taken before the fill changes, since the animation below is named after the level that is
    // lost.
    const int before = sectionTimes.empty() ? 1 : GetCurrentBonus();
    if (fill <= 0 || !timer.IsSet()) return;
    fill = std::max(GetCurrentBarFillAmount(timer.Time()), 0.f);
    Show();
    if (GetCurrentBonus() == before) return;
    ColorDebug::Orange(engine::Format("CHANGE BONUS x{0}", before));
    _animator->Play(engine::Format("x{0}_Lose", before));
}

void SpeedBonusBar::AddBonus(bool playMusic) {
    // At the highest level a find just refills the bar.
    const int bonus = std::min(GetCurrentBonus() + 1, Sections());
    fill = GetTopSectionValue(bonus);
    // The timer moves along with the fill, or the next frame would undo the raise. From an empty
    // bar with {5, 5, 5} the fill becomes 0.5 and the time 5.
    timer.Set(GetSectionMinTime(bonus));
    Show();
    if (playMusic)
        SoundController::PlaySound(engine::Format("Item_found_x{0}", std::min(bonus, 6)), TypeSounds::sfx, false);
    _animator->Play(engine::Format("x{0}_Win", bonus));
}

void SpeedBonusBar::Reset() {
    // Before Init the formula would read past the end of an empty list.
    if (sectionTimes.empty()) return;
    timer.Set(decreaseTime);
    fill = std::clamp(GetCurrentBarFillAmount(decreaseTime), 0.f, 1.f);
    Show();
    _animator->Play("x2_Lose");
}

// ---- The score

void ScorePanel::Describe(ClassInfo<ScorePanel>& c) {
    c.Base<Component>();
    FIELDS(c, _panelBackground, _titleLabel, _rewardLabel, _scoreShowPrefab, _collectionItemRewardCost);
}

void ScorePanel::Init(const Ref<SpeedBonusBar>& speedBonusBar, ProgressType rewardType, std::vector<int> rewardValues,
                      bool itsShowPanel) {
    speedBonus = speedBonusBar;
    rewards = std::move(rewardValues);
    showPanel = itsShowPanel;
    showCoin = rewardType == ProgressType::coin;
    rewardCounter = rewardForCollectionItem = 0;
    // Needs showCoin, which decides whether the sprite tag stands before the number.
    _rewardLabel->SetText(GetRewardString(0));
    _panelBackground->SetActive(showPanel);
}

std::string ScorePanel::GetRewardString(int count) const {
    return (showCoin ? "<sprite=0> " : "") + engine::AmountText(count);
}

// In pixels, from its middle upwards.
static float HeightOnScreen(const SceneObject& item) {
    float height = 0.5f;
    if (const auto collider = item.GetInChildren<engine::BoxCollider2D>(true)) height = collider->Size().y / 2;
    const Ref<engine::Camera> camera = CameraManager::Instance()->MainCamera();
    // The difference of two projected points leaves the camera's own position out.
    return camera->WorldToScreen({0, height}).y - camera->WorldToScreen({}).y;
}

void ScorePanel::UpdateScoreItemCollected(const SceneObject& item) {
    const int bonus = speedBonus->GetCurrentBonus();
    // Levels beyond the list take its last value: with rewards {10, 20} a level of 3 brings 20. An
    // empty list brings 0.
    const int added = rewards.empty() ? 0 : rewards[std::min(size_t(bonus), rewards.size()) - 1];
    // The sum is complete at once, so GetReward does not wait for the label that counts up.
    const int before = std::exchange(rewardCounter, rewardCounter + added);
    if (showPanel) StartRoutine(CountUp(before, rewardCounter, showCoin ? 3 : 333));
    const Ref<SceneObject> shown = _scoreShowPrefab->Make(&Object());
    shown->SetPosition(LevelScene::OnScreen(item) + Vector2{0, HeightOnScreen(item)});
    shown->Get<ScoreForItem>()->Init(showCoin, bonus, added);
    shown->DestroyLater(showSeconds + fadeSeconds);
}

Routine ScorePanel::CountUp(int from, int to, int step) {
    // From 0 to 10 by 3 it shows 0, 3 and 6, and then the sum itself.
    for (int shown = from; shown + step <= to; shown += step) {
        _rewardLabel->SetText(GetRewardString(shown));
        co_await Seconds(0.03);
    }
    // Ends on the member and not on `to`, as another find may have raised the sum meanwhile.
    _rewardLabel->SetText(GetRewardString(rewardCounter));
}
