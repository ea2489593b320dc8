#include "location/characters/gait.h"

#include "engine/animation/figure.h"
#include "engine/animation/tween.h"
#include "location/characters/movement_controller.h"
#include "location/ground.h"

void Gait::Describe(ClassInfo<Gait>& c) {
    c.Base<Component>();
    FIELDS(c, body, looksLeft, stride, hop, tilt);
}

void Gait::OnCreated() {
    last = Object().LocalPosition();
    TakeFigure();
    EndTurn();
}

void Gait::TakeFigure() {
    const Ref<engine::Figure> before = std::exchange(figure, body->GetInChildren<engine::Figure>());
    if (!figure) figure = body->Get<engine::Figure>();
    if (figure && before && figure != before) figure->SetAnimation(pose, true);
}

void Gait::SetPose(const std::string& name) {
    if (std::exchange(pose, name) != name && figure && !walking) figure->SetAnimation(pose, true);
}

float Gait::Act(const std::string& name) {
    if (!figure) {
        engine::Tween::Complete(Ref<SceneObject>(&body->Child(0)));
        return float(engine::Tween::PunchScale(&body->Child(0), {0.12f, 0.2f}, 0.4f, 5).Duration());
    }
    walking = false;
    figure->SetAnimation(name, false);
    figure->AddAnimation(pose, true);
    return figure->Duration(name);
}

void Gait::OnLateFrame() {
    const Vector3 step = Object().LocalPosition() - last;
    const float length = Ground::Distance({}, step);
    last += step;
    // One that was put somewhere else doesn't walk there, and the step that ends a way doesn't undo its last turn.
    const auto walker = Get<MovementController>();
    if (length > 1e-5f && (walker ? walker->IsMoving() : length < 0.5f))
        Walk(step, length);
    else if (walking)
        Rest();
    if (turned != side) Turn(Clock::Delta() * 10);
}

void Gait::Walk(Vector3 step, float length) {
    const auto walker = Get<MovementController>();
    if (walker && walker->BackwardMovingOn) step = -step;
    const bool sideways = std::abs(step.x) > std::abs(step.y) * 0.8f;
    if (sideways) Face(step.x < 0);
    if (figure) {
        const bool carries = pose == "carry" && figure->data->Find("carry_side");
        const char* walk = carries ? "carry_side" : sideways ? "walk_side" : step.y > 0 ? "walk_back" : "walk_front";
        if (figure->Current() != walk) figure->SetAnimation(walk, true);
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
        figure->SetAnimation(pose, true);
        walking = false;
        return;
    }
    const float left = body->LocalPosition().y - Clock::Delta() * 0.5f;
    walking = left > 0;
    body->SetLocalPosition({0, std::max(left, 0.f)});
    body->SetLocalAngles(walking ? body->LocalAngles() * 0.8f : Vector3());
}

void Gait::EndTurn() { Turn(2); }

void Gait::Turn(float by) {
    turned = turned < side ? std::min(turned + by, side) : std::max(turned - by, side);
    // Never quite flat: a picture without any width would blink.
    const float width = std::abs(turned) < 0.1f ? std::copysign(0.1f, side) : turned;
    Vector3 scale = body->LocalScale();
    scale.x = std::abs(scale.y) * width * (looksLeft ? -1.f : 1.f);
    body->SetLocalScale(scale);
}
