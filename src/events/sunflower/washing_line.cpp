/*
 * Shows an event's progress as platforms on several lines, one line a stage. OpenWindow takes over
 * the stage ends and the level, UpdateAll sets everything in place without motion, and Animate
 * then plays the one level just won. If that level brings a present, its animation calls
 * CloseReward when it is done, and that sends the passenger off the line. The jump is a list of
 * delayed events from the window's data, which call back into PlaySequence, HidePlatform and
 * Jump(float). currentLevel and currentLineIndex tie these steps together, so UpdateAll must run
 * before Animate.
 */
#include "events/sunflower/washing_line.h"

#include "economy/flights/flight_space.h"
#include "economy/streams/reward_anim_controller.h"
#include "economy/views/reward_strip.h"
#include "engine/animation/tween.h"
#include "events/sunflower/line_event.h"

using engine::Tween;
using WayOfPassenger = LineEventCharacterAnimationType;

void Describe(EnumNames<LineEventCharacterAnimationType>& names) {
    names.Add("Left", WayOfPassenger::Left).Add("Right", WayOfPassenger::Right).Add("Stay", WayOfPassenger::Stay);
}

// ---- A line

void UILineProgress::Describe(ClassInfo<UILineProgress>& c) {
    c.Base<Component>();
    FIELDS(c, target, characterRoot, jumpPosition, goCurrentLevelLabel, currentLevelText, fromPosition, toPosition,
           hidePosition, sag, characterAnimationType, characterJumpType);
}

// Lowers the straight way by a parabola that is 0 at both ends and exactly sag in the middle. With
// sag 30, a value of 0.25 hangs 4 * 30 * 0.25 * 0.75 = 22.5 below the straight line.
void UILineProgress::Place(float value) {
    const Vector2 straight = fromPosition + (toPosition - fromPosition) * value;
    target->SetLocalPosition({straight.x, straight.y - 4 * sag * value * (1 - value), 0});
}

void UILineProgress::SetPosition(float value) {
    // A Hide that still runs would pull the platform away from the place set here.
    Tween::Kill(target.Get());
    Object().SetActive(value < 1);
    if (value < 1) Place(value);
}

// Animates the share of the way and not the position, so that each step goes through Place and
// follows the sag.
void UILineProgress::AnimatePosition(float from, float to, float duration) {
    Place(from);
    // Shared by both lambdas, because the tween calls them long after this method has returned.
    const auto where = MakeShared<float>(from);
    Tween::Make<float>(
        this, [where] { return *where; },
        [this, where](float value) {
            *where = value;
            Place(value);
        },
        to, duration)
        .Ease(engine::Ease::InOutSine);
}

void UILineProgress::Hide(float duration) {
    Tween::MoveLocal(target, {hidePosition.x, hidePosition.y, 0}, duration).Ease(engine::Ease::InSine);
}

void UILineProgress::UpdateCurrentLevelLabel(int currentLevel) {
    goCurrentLevelLabel->SetActive(true);
    currentLevelText->SetText(std::to_string(currentLevel));
}

// ---- What hangs there

void UILineReward::Describe(ClassInfo<UILineReward>& c) {
    c.Base<Component>();
    FIELDS(c, textElement, tooltipPoint, particles);
}

// Remembers the pose from the layout for ResetTransform, so it has to run before anything moves
// the present.
void UILineReward::OnCreated() {
    parent = Object().Parent();
    position = Object().LocalPosition();
    angles = Object().LocalAngles();
    scale = Object().LocalScale();
    if (!tooltipPoint) tooltipPoint = &Object();
}

void UILineReward::ResetTransform() {
    if (parent) {
        // The parent comes first, as the pose was stored relative to it.
        Object().SetParent(parent.Get());
        Object().SetLocalPosition(position);
        Object().SetLocalAngles(angles);
        Object().SetLocalScale(scale);
    }
    Object().SetFirstSibling();
    particles->SetActive(false);
}

void UILineEventReward::Describe(ClassInfo<UILineEventReward>& c) {
    c.Base<Component>();
    FIELDS(c, reward, chestRoot, animationDelay);
    METHODS(c, PlayRewardAnimation);
}

// Arms the present again: clearing rewardTaken lets the same object play for the next stage.
void UILineEventReward::PlayRewardAnimationWithDelay(Action<> callback) {
    rewardTaken = false;
    callbackFinishAnimation = std::move(callback);
    CallLater(animationDelay, [this] { PlayRewardAnimation(); });
}

void UILineEventReward::PlayRewardAnimation() {
    // The delayed call and a call by name from the window may both arrive. The first sets the flag
    // and plays, a second one returns here, so the callback isn't handed over twice.
    if (std::exchange(rewardTaken, true)) return;
    reward->PlayRewardAnimation(*RewardAnimController::Instance(), callbackFinishAnimation);
}

// ---- The passenger

void UILineEventCharacter::AttachToPlatform(const Ref<UILineProgress>& line) {
    Object().SetParent(line->CharacterRoot().Get());
    Object().SetLocalPosition({});
    Object().SetLocalScale({1, 1, 1});
}

void DelayedOrbisEvent::Describe(ClassInfo<DelayedOrbisEvent>& c) { FIELDS(c, orbisEvent, delay); }

void UILineEventSpineCharater::Describe(ClassInfo<UILineEventSpineCharater>& c) {
    c.Base<UILineEventCharacter>();
    FIELDS(c, spine, leftIdle, rightIdle, leftJumpSequence, rightJumpSequence, leftJumpEvents, rightJumpEvents,
           stayEvents);
    METHODS(c, PlaySequence, HidePlatform);
    // Jump is overloaded; the cast picks the one with a duration, which the events call.
    c.Method("Jump", static_cast<void (UILineEventSpineCharater::*)(float)>(&UILineEventSpineCharater::Jump));
}

void UILineEventSpineCharater::AttachToPlatform(const Ref<UILineProgress>& to) {
    // What is left of an earlier jump ends before the new parent is set. Otherwise its events,
    // clips or movement would go on and carry the passenger off the platform again.
    jumping.Stop();
    playing.Stop();
    Tween::Kill(&Object());
    UILineEventCharacter::AttachToPlatform(to);
    if (to->CharacterAnimationType() == WayOfPassenger::Stay) return;
    PlaySpineAnimation(to->CharacterAnimationType() == WayOfPassenger::Right ? rightIdle : leftIdle);
}

void UILineEventSpineCharater::Jump(const Ref<UILineProgress>& from) {
    // Must be set before the routine starts: PlaySequence, HidePlatform and Jump(float) all read
    // it.
    line = from;
    const WayOfPassenger way = from->CharacterJumpType();
    jumping = StartRoutine(Run(way == WayOfPassenger::Stay    ? stayEvents
                               : way == WayOfPassenger::Right ? rightJumpEvents
                                                              : leftJumpEvents));
}

// Takes the list by value, so the routine keeps its own copy while it waits. Delays add up: with
// 0.2 and 0.5 the second event comes 0.7 seconds after the start.
Routine UILineEventSpineCharater::Run(std::vector<DelayedOrbisEvent> events) {
    for (const DelayedOrbisEvent& next : events) {
        co_await Seconds(next.delay);
        next.orbisEvent.Call(*this);
    }
}

void UILineEventSpineCharater::Jump(float duration) {
    // Moves in world space, since the passenger still hangs under the platform while the goal may
    // lie elsewhere.
    Tween::Move(Ref<SceneObject>(&Object()), line->JumpPosition()->Position(), duration);
}

void UILineEventSpineCharater::PlaySequence() {
    const WayOfPassenger way = line->CharacterJumpType();
    if (way == WayOfPassenger::Stay) return;
    playing = StartRoutine(Play(way == WayOfPassenger::Right ? rightJumpSequence : leftJumpSequence));
}

// The last one is one that loops.
Routine UILineEventSpineCharater::Play(std::vector<std::string> names) {
    for (const std::string& name : names) co_await Seconds(PlaySpineAnimation(name));
}

float UILineEventSpineCharater::PlaySpineAnimation(const std::string& animationName) {
    // A missing clip still counts as one second, so Play pauses there and goes on with the next
    // name.
    if (!spine->Has(animationName)) return 1;
    spine->Play(animationName);
    return spine->Length(animationName);
}

// ---- All lines

void UILineEventWindow::Describe(ClassInfo<UILineEventWindow>& c) {
    c.Base<UISpecialEventWindow>();
    FIELDS(c, progressLines, lineRewards, lineEventReward, character, finalParticles, animationDelay, moveDuration);
    METHODS(c, CloseReward, PlayFinalParticles, StopFinalParticles);
}

void UILineEventWindow::OpenWindow(const Ref<SpecialEventItem>& event, const UISpecialEventParams& parameters) {
    UISpecialEventWindow::OpenWindow(event, parameters);
    // An Animate from the last opening would otherwise raise the new currentLevel.
    moving.Stop();
    lineEventReward->Object().SetActive(false);
    lineEvent = event.As<LineEventItem>();
    values = lineEvent->GetAllStageValues();
    // Stage(i) reads values.at(i), so each line needs an end; more ends than lines are fine here.
    if (values.size() < progressLines.size()) return Log::Error(event->id + " has more lines than stages");
    // After a win at level 5 the window opens at 4, and Animate makes the step to 5.
    currentLevel = lineEvent->ClampedCurrentLevel() - (parameters.changed ? 1 : 0);
    UpdateAll();
    if (parameters.changed) moving = StartRoutine(Animate());
}

void UILineEventWindow::CloseWindow() {
    moving.Stop();
    UISpecialEventWindow::CloseWindow();
}

void UILineEventWindow::UpdateAll() {
    currentLineIndex = int(progressLines.size()) - 1;
    for (int i = int(progressLines.size()); i-- > 0;) {
        const auto [from, to] = Stage(i);
        // A stage without length would divide by zero, so its platform waits at the start.
        progressLines[size_t(i)]->SetPosition(
            to == from ? 0.f : std::clamp(float(currentLevel - from) / float(to - from), 0.f, 1.f));
        if (currentLevel < to) currentLineIndex = i;
    }
    UpdateLabels();
    for (size_t i = 0; i < lineRewards.size(); ++i) {
        lineRewards[i]->ResetTransform();
        // A present just won still hangs here, because currentLevel is one behind until Animate
        // has run.
        lineRewards[i]->Object().SetActive(currentLevel < values.at(i));
        lineRewards[i]->SetData(values.at(i));
    }
    character->AttachToPlatform(progressLines.at(size_t(currentLineIndex)));
    StopFinalParticles();
}

void UILineEventWindow::UpdateLabels() {
    for (size_t i = 0; i < progressLines.size(); ++i) {
        if (int(i) == currentLineIndex)
            progressLines[i]->UpdateCurrentLevelLabel(currentLevel);
        else
            progressLines[i]->HideCurrentLevelLabel();
    }
}

// Where a stage ends, its present is shown, and the passenger goes on.
Routine UILineEventWindow::Animate() {
    co_await Seconds(animationDelay);
    const auto [from, to] = Stage(currentLineIndex);
    // One level's share of this stage. From 3 to 7 a step is 0.25, so level 5 travels from 0.5 to
    // 0.75.
    const float step = 1 / float(to - from), before = float(currentLevel - from) * step;
    FlightSpace::Sound("line_runs");
    progressLines[size_t(currentLineIndex)]->AnimatePosition(before, before + step, moveDuration);
    co_await Seconds(moveDuration);
    // Raised only on arrival, so the label changes when the platform stops. currentLineIndex stays
    // on this line even if the stage is done: the particles below and CloseReward still need it.
    ++currentLevel;
    UpdateLabels();
    const Ref<Products::ProductsPackWithLevel> present = lineEvent->GetRewardsWithLevel(currentLevel);
    // Most of the work below is for a level with a present; without one the step ends here.
    if (!present) co_return;
    lineRewards[size_t(currentLineIndex)]->PlayParticles();
    lineEventReward->Object().SetActive(true);
    lineEventReward->Reward()->SetData(present);
    lineEventReward->PlayRewardAnimationWithDelay({this, &UILineEventWindow::CloseReward});
    if (lineEvent->IsMaxLevel()) PlayFinalParticles();
}

// Runs when the present's animation has finished, and uses the line that Animate left current.
void UILineEventWindow::CloseReward() {
    lineEventReward->Object().SetActive(false);
    lineRewards[size_t(currentLineIndex)]->Object().SetActive(false);
    character->Jump(progressLines[size_t(currentLineIndex)]);
}
