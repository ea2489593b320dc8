/*
 * Compares the object's position with that of the last frame and turns the difference into a walk,
 * or into rest when there is none. A figure changes clips for this, while a single picture is
 * moved, tilted and exchanged for others. The wanted pose is kept apart from what is playing:
 * walking and acting tell what covers it, and Rest brings it back. Turning round is a squash of
 * the scale that runs beside all this.
 */
#include "location/characters/gait.h"

#include "core/audio/audio_manager.h"
#include "engine/animation/figure.h"
#include "engine/animation/tween.h"
#include "engine/draw/camera.h"
#include "location/characters/movement_controller.h"
#include "location/ground.h"
#include "location/story_state.h"

static constexpr float UsualSpeed = 1.1f; // at which feet that move as in the clips don't slide
static constexpr float StepTime = 0.32f;  // seconds in those clips

void Gait::Describe(ClassInfo<Gait>& c) {
    c.Base<Component>();
    FIELDS(c, body, looksLeft, stride, hop, tilt, footsteps);
}

void Gait::OnCreated() {
    // Starting from the present place keeps the first frame from taking it for a step.
    last = Object().LocalPosition();
    TakeFigure();
    EndTurn();
}

void Gait::TakeFigure() {
    const Ref<engine::Figure> before = std::exchange(figure, body->GetInChildren<engine::Figure>());
    if (!figure) figure = body->Get<engine::Figure>();
    // A figure that replaces another takes over the pose. A gesture belonged to the old one, so
    // acting ends.
    if (!figure || !before || figure == before) return;
    acting = false;
    figure->SetAnimation(pose, true);
}

bool Gait::Has(const std::string& animation) const {
    return figure ? figure->data && figure->data->Find(animation) : bool(body->Find(animation));
}

void Gait::SetPose(const std::string& name) {
    // Asking for the same pose again doesn't restart it. During a walk the name is only stored,
    // and Rest plays it later.
    if (std::exchange(pose, name) == name || walking) return;
    if (!figure) return ShowPicture();
    if (!acting || (name != "talk" && name != "idle")) Play(pose);
}

void Gait::ShowPicture() {
    const Ref<SceneObject> now = walking ? nullptr : body->Find(pose), before = std::exchange(posed, now);
    if (now == before) return;
    const Ref<SceneObject> usual(&body->Child(0));
    (before ? before : usual)->SetActive(false);
    (now ? now : usual)->SetActive(true);
}

float Gait::Act(const std::string& name) {
    if (!figure) {
        // A punch still under way is completed first, so the new one doesn't start from a
        // half-squashed scale.
        engine::Tween::Complete(Ref<SceneObject>(&body->Child(0)));
        return float(engine::Tween::PunchScale(&body->Child(0), {0.12f, 0.2f}, 0.4f, 5).Duration());
    }
    // If the object keeps moving, the next late frame finds a clip that is no walk and replaces
    // the gesture.
    walking = false;
    acting = true;
    figure->speed = 1;
    figure->SetAnimation(name, false);
    return figure->Duration(name);
}

void Gait::OnLateFrame() {
    const Vector3 step = Object().LocalPosition() - last;
    const float length = Ground::Distance({}, step);
    // Jumps are taken in here too, so a move that doesn't count as walking isn't seen again in the
    // next frame.
    last += step;
    // One that was put somewhere else doesn't walk there, and the step that ends a way doesn't undo its last turn.
    const auto walker = Get<MovementController>();
    if (length > 1e-5f && (walker ? walker->IsMoving() : length < 0.5f))
        Walk(step, length);
    else if (walking || (acting && !figure->IsPlaying()))
        Rest();
    if (turned != side || duck > 0) Turn(Clock::Delta());
}

void Gait::Walk(Vector3 step, float length) {
    const auto walker = Get<MovementController>();
    if (walker && walker->BackwardMovingOn) step = -step;
    // Slanting ways lean towards the side view: a step of (0.9, 1) is sideways, since 0.9 exceeds
    // 0.8, but (0.7, 1) is not. Steps that aren't sideways keep the side faced last.
    const bool sideways = std::abs(step.x) > std::abs(step.y) * 0.8f;
    if (sideways) Face(step.x < 0);
    if (figure) {
        const bool carries = pose == "carry" && figure->data->Find("carry_side");
        const char* walk = carries ? "carry_side" : sideways ? "walk_side" : step.y > 0 ? "walk_back" : "walk_front";
        if (figure->Current() != walk) Play(walk);
        // As quick as the feet have to be. One whom nobody sees yet would fly.
        const float speed = walker ? walker->GetCurrentSpeed() : UsualSpeed;
        // A speed of 2.2 doubles the clip's pace, 3.3 is held at 2, and 0.55 is raised from 0.5 to
        // 0.6.
        figure->speed = std::clamp(speed / UsualSpeed, 0.6f, 2.f);
        TakeStep(Clock::Delta() * figure->speed / StepTime);
    } else {
        TakeStep(length / stride);
        // The phase runs from 0 to 2. At 0.5 and 1.5 the hop is equally high, but the tilt goes to
        // opposite sides, like two feet.
        const float swing = std::sin(phase * engine::Pi);
        body->SetLocalPosition({0, std::abs(swing) * hop});
        body->SetLocalAngles({0, 0, swing * tilt});
    }
    // Has to be set before ShowPicture, which puts back the usual picture for walkers.
    walking = true;
    if (!figure) ShowPicture();
}

// It is heard in scenes only, from those who are seen: a garden full of steps would tire.
void Gait::TakeStep(float halfTurns) {
    const float before = std::exchange(phase, std::fmod(phase + halfTurns, 2.f));
    // A step falls where the phase passes a whole number: 0.9 to 1.1 counts, and so does 1.9 to
    // 0.1 after the wrap.
    if (std::floor(before) == std::floor(phase) || footsteps.empty() || !StoryState::IsScenarioRunning()) return;
    const auto camera = engine::Camera::Main();
    if (!camera || !camera->Sees(Object().Position(), 0.5f) || !AudioManager::HasInstance()) return;
    AudioManager::Instance()->PlayUISound(footsteps[steps++ % footsteps.size()], 0.5f, engine::SoundSource::Variety());
}

// A picture first comes down from its last hop.
void Gait::Rest() {
    if (figure) {
        Play(pose);
        walking = false;
        return;
    }
    // Sinks by half a unit a second, so the usual hop of 0.05 takes a tenth. Until then walking
    // stays true, which makes OnLateFrame call this again.
    const float left = body->LocalPosition().y - Clock::Delta() * 0.5f;
    walking = left > 0;
    body->SetLocalPosition({0, std::max(left, 0.f)});
    body->SetLocalAngles(walking ? body->LocalAngles() * 0.8f : Vector3());
    ShowPicture();
}

// Which side of itself an animation shows.
static char View(const std::string& animation) {
    return animation.ends_with("_side") ? 's' : animation == "walk_back" ? 'b' : 'f';
}

void Gait::Play(const std::string& animation) {
    // Must look at the old clip before it is replaced. From walk_front to walk_side it ducks, from
    // walk_front to idle it doesn't.
    if (View(animation) != View(figure->Current())) duck = 1;
    acting = false;
    figure->speed = 1;
    figure->SetAnimation(animation, true);
}

// A whole second is longer than the 0.24 that a turn takes, so the duck is over at once.
void Gait::EndTurn() { Turn(1); }

void Gait::Turn(float seconds) {
    if (std::exchange(turned, side) != side) duck = 1;
    duck = std::max(duck - seconds / 0.24f, 0.f);
    // Begins 15% lower, swings to about 5% taller when a third of the duck is left, and ends at
    // the normal height.
    const float squash = 0.15f * duck * std::cos(1.5f * engine::Pi * (1 - duck));
    Vector3 scale = body->LocalScale();
    // Dividing by the height factor of the last call gives back the plain size, so squashes don't
    // add up and a size set from outside survives.
    const float size = std::abs(scale.y) / std::exchange(tall, 1 - squash);
    scale.x = size * (1 + 0.6f * squash) * side * (looksLeft ? -1.f : 1.f);
    scale.y = size * tall;
    body->SetLocalScale(scale);
}
