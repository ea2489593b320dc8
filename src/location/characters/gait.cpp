#include "location/characters/gait.h"

#include "location/ground.h"

void Gait::Describe(ClassInfo<Gait>& c) {
    c.Base<Component>();
    FIELDS(c, body, looksLeft, stride, hop, tilt);
}

void Gait::OnStarted() {
    figure = body->Get<engine::Figure>();
    last = Object().LocalPosition();
    Turn();
}

void Gait::OnLateFrame() {
    const Vector3 step = Object().LocalPosition() - last;
    last += step;
    const float length = Ground::Distance({}, step);
    // One that was put somewhere else doesn't walk there.
    if (length > 1e-5f && length < 0.5f)
        Walk(step, length);
    else if (walking)
        Rest();
    if (turned != side) Turn();
}

void Gait::Walk(Vector3 step, float length) {
    const bool sideways = std::abs(step.x) > std::abs(step.y) * 0.8f;
    if (sideways) Face(step.x < 0);
    if (figure) {
        const char* now = sideways ? "walk_side" : step.y > 0 ? "walk_back" : "walk_front";
        if (!walking || now != walk) figure->SetAnimation(walk = now, true);
    } else {
        phase = std::fmod(phase + length / stride, 2.f);
        const float swing = std::sin(phase * engine::Pi);
        body->SetLocalPosition({0, std::abs(swing) * hop});
        body->SetLocalAngles({0, 0, swing * tilt});
    }
    walking = true;
}

// A picture first comes down from its last hop.
void Gait::Rest() {
    if (figure) {
        figure->SetAnimation("idle", true);
        walking = false;
        return;
    }
    const float left = body->LocalPosition().y - Clock::Delta() * 0.5f;
    walking = left > 0;
    body->SetLocalPosition({0, std::max(left, 0.f)});
    body->SetLocalAngles(walking ? body->LocalAngles() * 0.8f : Vector3());
}

void Gait::Turn() {
    const float step = Clock::Delta() * 10;
    turned = turned < side ? std::min(turned + step, side) : std::max(turned - step, side);
    // Never quite flat: a picture without any width would blink.
    const float width = std::abs(turned) < 0.1f ? std::copysign(0.1f, side) : turned;
    Vector3 scale = body->LocalScale();
    scale.x = std::abs(scale.y) * width * (looksLeft ? -1.f : 1.f);
    body->SetLocalScale(scale);
}
