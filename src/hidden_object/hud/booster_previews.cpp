/*
 * Plays, for a booster taken along, a flight of its picture to the HUD and then changes the HUD
 * there. Initialize first sets the view as it is without the booster; Animate runs the flight,
 * whose end calls OnLanded and then the callback. PreLevelBoosterPreview picks the preview by
 * booster type and passes these calls on.
 */
#include "hidden_object/hud/booster_previews.h"

#include "engine/animation/animator.h"
#include "engine/animation/particles.h"
#include "engine/animation/tween.h"
#include "hidden_object/hud/widgets/clock_views.h"
#include "hidden_object/hud/widgets/combo_view.h"
#include "hidden_object/rules/time_restriction.h"
#include "match3/sound/audio_assistant.h"

void BoosterPreview::Describe(ClassInfo<BoosterPreview>& c) {
    c.Base<Component>();
    FIELDS(c, boosterType, icon, targetPointTr, showItemAnimName, flyItemAnimName, delayBeforeShowItem);
}

void BoosterPreview::Animate(Action<> callback) {
    // Ends a flight still under way, whose callback is then not called.
    Dispose();
    StartRoutine(Fly(std::move(callback)));
}

Routine BoosterPreview::Fly(Action<> callback) {
    co_await Seconds(delayBeforeShowItem);
    // A copy flies, so the icon itself stays where it is for another time.
    flyItem = Clone(*icon, &Object());
    flyItem->SetActive(true);
    const Ref<engine::Animator> animator = flyItem->GetOrAdd<engine::Animator>();
    animator->Play(showItemAnimName);
    // The length belongs to the current clip, so it is read after Play, here and again for the
    // flight, which the movement has to match.
    const float showing = animator->CurrentClipLength();
    co_await Seconds(showing);
    animator->Play(flyItemAnimName);
    const float flying = animator->CurrentClipLength();
    engine::Tween::Move(flyItem, targetPointTr->Position(), flying).Ease(engine::Ease::InQuad);
    co_await Seconds(flying);
    flyItem->DestroyLater(1); // once its last sparks have gone out
    OnLanded();
    callback();
}

void BoosterPreview::Dispose() {
    // The routine stops first, because it would go on using the item destroyed next.
    StopRoutines();
    if (flyItem) flyItem->Destroy();
}

// ---- Clock

void ClockBoosterPreview::Describe(ClassInfo<ClockBoosterPreview>& c) {
    c.Base<BoosterPreview>();
    FIELDS(c, clockView, clockAnimator, clockAnimationName);
}

void ClockBoosterPreview::Initialize(const Shared<IHiddenObjectSceneContextReadyData>& level) {
    const auto timed = level.As<IHiddenObjectSceneContextRestrictionReadyData>();
    // A level without a time restriction leaves this null, and ShowTime then does nothing.
    restrictionController = timed ? timed->RestrictionController.get() : nullptr;
    // The active time already holds the bonus. With 90 seconds of which 30 are bonus, the clock
    // shows 60 now and 90 when the picture lands.
    ShowTime(level->BonusTime);
}

void ClockBoosterPreview::OnLanded() {
    ShowTime(0);
    if (clockAnimator) clockAnimator->SetTrigger(clockAnimationName);
    ShotSound(Match3Engine::Constants::HO_USE_BOOSTER_CLOCK);
}

void ClockBoosterPreview::ShowTime(int less) const {
    // An unlimited level has no time to show either.
    if (!restrictionController || restrictionController->IsInfinity) return;
    const int seconds = int(restrictionController->ActiveTime()) - less;
    clockView->SetTime(seconds);
    clockView->SetTimeProgress(float(seconds) / restrictionController->TotalTime());
}

// ---- Combo

void MaxComboBoosterPreview::Describe(ClassInfo<MaxComboBoosterPreview>& c) {
    c.Base<BoosterPreview>();
    FIELDS(c, particle, comboView);
}

void MaxComboBoosterPreview::Initialize(const Shared<IHiddenObjectSceneContextReadyData>&) {
    // Begins the preview that OnLanded completes, so Initialize has to come before Animate.
    comboView->ShowMaxComboPreview();
}

void MaxComboBoosterPreview::OnLanded() {
    if (particle) particle->Play();
    comboView->CompleteMaxComboPreview();
    ShotSound(Match3Engine::Constants::HO_UNLOCKED);
}

// ---- All of them

void PreLevelBoosterPreview::Describe(ClassInfo<PreLevelBoosterPreview>& c) {
    c.Base<Component>();
    FIELDS(c, boosterPreviews);
}

Ref<BoosterPreview> PreLevelBoosterPreview::Find(BoosterType type) const {
    const auto preview = std::ranges::find(boosterPreviews, type, [](const auto& each) { return each->Type(); });
    // Null if the HUD has no preview for this booster; callers must check.
    return preview == boosterPreviews.end() ? nullptr : *preview;
}

void PreLevelBoosterPreview::Initialize(BoosterType type, const Shared<IHiddenObjectSceneContextReadyData>& level) {
    if (const auto preview = Find(type)) preview->Initialize(level);
}

void PreLevelBoosterPreview::PlayAnimation(BoosterType type, Action<> callback) {
    const auto preview = Find(type);
    if (preview)
        preview->Animate(std::move(callback));
    else
        callback();
}

void PreLevelBoosterPreview::Dispose() {
    // Stops them all, whichever is flying; pending callbacks are dropped.
    for (const Ref<BoosterPreview>& preview : boosterPreviews) preview->Dispose();
}
