/*
 * Moves chips frame by frame and lets their pictures swing. GravityFeature shifts the object
 * itself until its position in the slot is zero, then tells the chip that the fall is over.
 * ImpulsFeature shifts only a picture transform, set to a resting place plus a swinging offset.
 * The two meet in SetRest: the lag of a new chip becomes the resting place of its picture, so lag
 * and swing add up. ImpulsFeature switches itself off when nothing moves or waits, and a push
 * switches it on again.
 */
#include "match3/kinds/features.h"

#include "engine/draw/renderer.h"
#include "match3/board/slot.h"
#include "match3/looks/pool_manager.h"
#include "match3/session/session_assistant.h"

namespace Match3Engine {

// ---- Falling

void GravityFeature::Describe(ClassInfo<GravityFeature>& c) {
    c.Base<Component>();
    c.Order(2); // after gravity has given out the slots, and before anybody looks for matches
}

// The object must already be placed relative to its new slot, as the sideways distance left
// decides which pair of values holds.
void GravityFeature::Aim() {
    using namespace Constants;
    if (std::abs(Object().LocalPosition().x) > 0.1f)
        ChangeGravitySpeed(SIDE_GRAVITATION_ACCELERATION, SIDE_GRAVITATION_MAX_SPEED);
    else
        ChangeGravitySpeed(VERTICAL_GRAVITATION_ACCELERATION, VERTICAL_GRAVITATION_MAX_SPEED);
}

void GravityFeature::ChangeGravitySpeed(float newAcceleration, float speedLimit) {
    acceleration = newAcceleration;
    velocityLimit = speedLimit;
}

void GravityFeature::ComeFrom(Side side) {
    const Ref<ImpulsFeature> picture = chip->GetFeature<ImpulsFeature>();
    if (PoolManager::unseen || !picture) return;
    behind = Utils::SideVector(side) * (Constants::SLOT_DISTANCE * 0.85f);
    catchUpSpeed = 0.6f;
    picture->SetRest(behind);
    chip->PlayThenIdle(Constants::CHIP_COME_ANIM);
    constexpr float FarSlots = 2.5f;
    if (SlotsLeft() < FarSlots) return;
    fade = Object().GetOrAdd<engine::FadeGroup>();
    fade->SetAlpha(Hinted);
}

float GravityFeature::SlotsLeft() const { return Object().LocalPosition().Length() / Constants::SLOT_DISTANCE; }

void GravityFeature::ComeOut() {
    constexpr float Seconds = 0.2f;
    if (SlotsLeft() > 0.5f) return;
    // Alpha goes from 0.2 to 1 in 0.2 seconds. The min makes it end at exactly 1, which the
    // comparison below needs to end the fading.
    fade->SetAlpha(std::min(fade->Alpha() + (1 - Hinted) * Clock::Delta() / Seconds, 1.f));
    if (fade->Alpha() == 1) fade = {};
}

// Shortens the lag, but not below the way the chip still has to go. With a lag of 0.8 and a step
// of 0.1, a chip 2 away keeps 0.8, one 0.75 away gets 0.75 and one 0.3 away gets 0.7. OnFrame
// calls it only while the lag isn't zero, so the division holds.
void GravityFeature::CatchUp() {
    catchUpSpeed += Constants::VERTICAL_GRAVITATION_ACCELERATION * Clock::Delta();
    const float before = behind.Length(), wayLeft = Object().LocalPosition().Length();
    const float now = std::max(std::min(before, wayLeft), before - catchUpSpeed * Clock::Delta());
    behind = now > 0 ? behind * (now / before) : Vector3();
    chip->GetFeature<ImpulsFeature>()->SetRest(behind);
}

void GravityFeature::OnFrame() {
    if (behind != Vector3()) CatchUp();
    if (fade) ComeOut();
    if (!chip || lockMove || chip->IsAtRest()) return;
    if (!chip->parentSlot) return chip->OnFinishGravity();
    const SessionAssistant& session = *Session();
    if (session.shuffling || !session.CanIGravity()) return;
    // What somebody else is moving isn't taken out of their hands.
    if (!chip->IsFalling() && (session.matching.Any() || chip->matching || chip->parentSlot->waitChip)) return;
    TryMoveChipByGravity();
}

// An axis with less than a step left is set to zero, so nothing overshoots. If both remain, each
// gets the step divided by the root of 2: 0.1 becomes about 0.071, and the diagonal is no faster.
// The next call finds no distance left and reports the landing.
void GravityFeature::TryMoveChipByGravity() {
    Vector3 place = Object().LocalPosition();
    if (place.Length() > 1e-4f) {
        if (!chip->IsFalling()) velocity = 0.6f;
        chip->OnStartGravity();
        velocity = std::min(velocityLimit, velocity + acceleration * Clock::Delta());
        float step = velocity * Clock::Delta();
        if (std::abs(place.x) < step) place.x = 0;
        if (std::abs(place.y) < step) place.y = 0;
        if (place.x != 0 && place.y != 0) step /= std::sqrt(2.f);
        for (float* part : {&place.x, &place.y})
            if (*part != 0) *part -= std::copysign(step, *part);
        return Object().SetLocalPosition(place.XY());
    }
    Object().SetLocalPosition({});
    chip->OnFinishGravity();
}

// ---- Swinging

void ImpulsFeature::Describe(ClassInfo<ImpulsFeature>& c) {
    c.Base<Component>();
    FIELDS(c, impulseTransform);
}

void ImpulsFeature::AddImpulse(Vector3 force, float delay, float itsDamping) {
    if (lockImpulse || !impulseTransform || PoolManager::unseen) return;
    SetEnabled(true);
    if (delay > 0)
        delayedList.push_back({delay, itsDamping, force});
    else
        Push(force, itsDamping);
}

void ImpulsFeature::Push(Vector3 force, float itsDamping) {
    impulse += force;
    damping = itsDamping;
    if (!std::exchange(moving, true)) OnStartImpulse.Raise();
}

void ImpulsFeature::OnFrame() {
    // Backwards, so that erasing an entry doesn't shift those still to be visited.
    for (size_t i = delayedList.size(); i-- > 0;) {
        if ((delayedList[i].delay -= Clock::Delta()) > 0) continue;
        const Delayed due = delayedList[i];
        delayedList.erase(delayedList.begin() + ptrdiff_t(i));
        Push(due.force, due.damping);
    }
    if (moving && Session()->shuffling) return ResetImpulse();
    // In short steps, so that it swings alike at any frame rate.
    for (float rest = Clock::Delta(); moving && rest > 1e-4f; rest -= 1 / 60.f) UpdateImpulse(std::min(rest, 1 / 60.f));
    if (!moving && delayedList.empty()) ResetImpulse();
}

void ImpulsFeature::UpdateImpulse(float seconds) {
    offset = (offset + impulse * seconds) * (1 - seconds);
    impulse = (impulse * (1 - seconds) - offset * (seconds * 60)) * (1 - damping * seconds);
    impulseTransform->SetLocalPosition(rest + offset);
    if (offset.Length() >= 0.005f || impulse.Length() >= 0.2f) return;
    moving = false;
    OnFinishImpulse.Raise();
}

void ImpulsFeature::SetRest(Vector3 place) {
    rest = place;
    if (impulseTransform) impulseTransform->SetLocalPosition(rest + offset);
}

void ImpulsFeature::Hold(Vector3 towards) {
    if (!impulseTransform) return;
    impulseTransform->SetLocalScale({1.08f, 1.08f, 1});
    SetRest(towards);
}

void ImpulsFeature::LetGo() {
    if (!impulseTransform) return;
    impulseTransform->SetLocalScale({1, 1, 1});
    // The lean passes from the resting place to the offset, so their sum stays the same and the
    // picture doesn't jump.
    offset += std::exchange(rest, {});
    SetEnabled(true);
    Push({}, DAMPING); // a push without force lets it swing back
}

void ImpulsFeature::ResetImpulse() {
    damping = DAMPING;
    impulse = offset = {};
    delayedList.clear();
    if (impulseTransform) impulseTransform->SetLocalPosition(rest);
    if (std::exchange(moving, false)) OnFinishImpulse.Raise();
    SetEnabled(false); // until the next push
}

} // namespace Match3Engine
