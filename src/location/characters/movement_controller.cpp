/*
 * Turns a request to go somewhere into a list of points and walks the character along it, frame by
 * frame. Every MoveToTarget ends in the overload with a task and a pace, where the waypoint system
 * is told to hand its result to SetList; StepTo gives SetList a single point itself. The front of
 * path is the next point and its back the goal, and points are erased as they are reached. An
 * empty path while isMoving is set means arrival, which AgentStop winds up.
 */
#include "location/characters/movement_controller.h"

#include "core/game/game_controller.h"
#include "core/logs/debug_log.h"
#include "engine/draw/camera.h"
#include "location/characters/characters_controller.h"
#include "location/characters/gait.h"
#include "location/characters/main_character_ai.h"
#include "location/ground.h"
#include "location/story_state.h"
#include "location/waypoints/wp_controller.h"

void MovementController::Describe(ClassInfo<MovementController>& c) {
    c.Base<Component>();
    FIELDS(c, Zone, Speed, CheckObstacle, moveSpeedBehindCamera, maxDistance, radius, smoothPathIterations);
}

// ---- Setting out

void MovementController::MoveToTarget(Vector3 target, float speed, int directionAfter, bool thenDelete) {
    MoveToTarget(target, MakeShared<ConstantSpeedCharacterMovement>(speed), directionAfter, thenDelete);
}

void MovementController::MoveToTarget(Vector3 target, float startSpeed, float endSpeed, int directionAfter,
                                      bool thenDelete) {
    // One who brakes to nothing would never arrive.
    MoveToTarget(
        target,
        MakeShared<SlowDownCharacterMovement>(std::max(startSpeed, 0.1f), std::max(endSpeed, 0.1f), &Object(), target),
        directionAfter, thenDelete);
}

void MovementController::MoveToTarget(Vector3 target, Shared<ICharacterMovement> pace, int directionAfter,
                                      bool thenDelete) {
    MoveToTarget(PathFindingTask{.endPosition = target}, std::move(pace), directionAfter, thenDelete);
}

void MovementController::MoveToTarget(PathFindingTask task, float speed, int directionAfter, bool thenDelete) {
    MoveToTarget(std::move(task), MakeShared<ConstantSpeedCharacterMovement>(speed), directionAfter, thenDelete);
}

// Pace, direction and deleteAfter are stored before the search, since SetList reads deleteAfter
// and, when the way is empty, AgentStop needs the direction at once. Any start that the task
// carries is replaced by the character's own position.
void MovementController::MoveToTarget(PathFindingTask task, Shared<ICharacterMovement> pace, int directionAfter,
                                      bool thenDelete) {
    deleteAfter = thenDelete;
    characterMovement = std::move(pace);
    agentDirection = directionAfter;
    task.startPosition = Object().Position();
    task.storeRef = {this, &MovementController::SetList};
    if (const Ref<IWaypointSystem>& ways = Game()->WayPoints()->WaypointSystem()) ways->FindPath(Zone, task);
}

void MovementController::StepTo(Vector3 target, float speed, int directionAfter) {
    deleteAfter = false;
    characterMovement = MakeShared<ConstantSpeedCharacterMovement>(speed);
    agentDirection = directionAfter;
    SetList(WayPath{{target}});
}

// A null result leaves the current path alone, while an empty one counts as an arrival.
// MakePathSmooth relies on at least one point being left after that.
void MovementController::SetList(FoundPath found) {
    if (!found) return;
    path = std::move(*found);
    if (path.empty()) return AgentStop();
    if (!deleteAfter) path.back().position = FreePlaceNear(path.back().position);
    isMoving = true;
    obstacle = nullptr;
    // Smoothing keeps the last point, so the free place chosen above survives it. The detours come
    // afterwards, as cutting corners would pull their half circles in towards the people.
    MakePathSmooth();
    if (StoryState::IsScenarioRunning()) LeadRoundPeople();
}

// Cuts the corners, but not those at which it is teleported.
void MovementController::MakePathSmooth() {
    // The bound is included, so the default of 1 gives two rounds. Each replaces the corners by
    // points at a quarter and three quarters of every leg: three points become five, then nine.
    for (int round = 0; round <= smoothPathIterations; ++round) {
        WayPath smooth;
        for (size_t i = 0; i + 1 < path.size(); ++i) {
            // The point stays exact and the leg after it undivided, because MoveMethod knows a
            // jump by two teleport points in a row.
            if (path[i].waypointType == WaypointType::Teleport) {
                smooth.push_back(path[i]);
                continue;
            }
            for (const float part : {0.25f, 0.75f})
                smooth.push_back({engine::Lerp(path[i].position, path[i + 1].position, part)});
        }
        smooth.push_back(path.back());
        path = std::move(smooth);
    }
}

// In a scene nobody steps aside, so the way itself leads round those who stand there: in a half circle, on the side on
// which its goal lies.
void MovementController::LeadRoundPeople() {
    struct Standing {
        Vector3 place;
        float reach, side = 0;
    };
    std::vector<Standing> standing;
    for (const auto& [name, other] : Game()->Characters()->GetAllCharacters()) {
        const auto walker = other ? other->MovementController() : nullptr;
        if (walker && walker != this && !walker->IsMoving() && other->Object().IsActive())
            standing.push_back({other->GetPosition(), radius + walker->radius});
    }
    WayPath round;
    Vector3 from = Object().Position();
    for (const auto& point : path) {
        const Vector2 way = Ground::Way(from, point.position);
        const float length = way.Length();
        // Steps are shorter than 0.2, so that a bend becomes a row of points: a leg of 0.5 gives
        // 3. A leg to a teleport point stays whole, since its steps would be copies of that point
        // and count as teleports too.
        const int steps = point.waypointType == WaypointType::Teleport ? 1 : 1 + int(length / 0.2f);
        for (int step = 1; step <= steps; ++step) {
            auto next = point;
            next.position = engine::Lerp(from, point.position, float(step) / float(steps));
            const bool isGoal = &point == &path.back() && step == steps;
            for (Standing& other : standing) {
                const Vector2 off = Ground::Way(other.place, next.position);
                if (isGoal || length == 0 || off.Length() >= other.reach) continue;
                const Vector2 left = Vector2{-way.y, way.x} / length;
                // The side is chosen once for each person and kept, so the way can't change sides
                // halfway round.
                if (other.side == 0)
                    other.side = engine::Dot(left, Ground::Way(other.place, path.back().position)) < 0 ? -1.f : 1.f;
                // The offset along the way is kept and the one across it stretched until the point
                // lies on the circle. With a reach of 0.6, a point level with the person moves 0.6
                // aside, and one 0.36 before or past it 0.48.
                const float ahead = engine::Dot(way, off) / length;
                const Vector2 aside =
                    way * (ahead / length) + left * (other.side * std::sqrt(other.reach * other.reach - ahead * ahead));
                next.position = other.place + Vector3(aside.x, aside.y / Ground::Slant);
            }
            round.push_back(next);
        }
        from = point.position;
    }
    path = std::move(round);
}

// ---- On the way

void MovementController::OnFrame() {
    if (!path.empty() && CanMove) MoveMethod();
    // This runs even when CanMove is off, so that a path emptied by ResetMovement still gets its
    // proper end.
    if (path.empty()) Stop();
}

void MovementController::MoveMethod() {
    if (CheckObstacle && !StoryState::IsScenarioRunning()) CheckForObstacle();
    Vector3 position = Object().Position();
    if (const auto character = Get<BaseCharacter>()) {
        const float now = character->GetRotation().y;
        const Vector3 way = path.front().position - position;
        Turn(BackwardMovingOn ? BackwardMovementDirection().GetLookRotation(now, way)
                              : ForwardMovementDirection().GetLookRotation(now, way));
    }
    // As far as the speed allows; the ground counts, not the picture of it.
    float left = GetCurrentSpeedFromCamera() * Ground::Size(Object().LocalPosition()) * Clock::Delta();
    // One frame may pass several points. With 0.5 to go and points 0.2 and then 0.4 farther on,
    // the first is reached and 0.3 is left, which ends three quarters of the way to the second.
    while (left > 0 && !path.empty()) {
        const float way = Ground::Distance(position, path.front().position);
        if (way > left) {
            position = engine::Lerp(position, path.front().position, left / way);
            break;
        }
        left -= way;
        // In a jump the index is 1, so the position becomes that of the second point while only
        // the first is erased. The second is then no distance away and costs nothing.
        const bool jumps = path.size() > 1 && path[0].waypointType == WaypointType::Teleport &&
                           path[1].waypointType == WaypointType::Teleport;
        position = path[jumps].position;
        path.erase(path.begin());
    }
    Object().SetPosition(position);
}

// Hurrying takes a scenario or cut scene and a camera that doesn't see the character. A
// MainCharacterAI with FastGoFromCamera off forbids it; one without that component hurries, and
// without a camera everybody counts as seen.
float MovementController::GetCurrentSpeedFromCamera() const {
    if (!StoryState::IsScenarioRunning() && !StoryState::IsCutSceneOpen()) return GetCurrentSpeed();
    const auto ai = Get<MainCharacterAI>();
    const auto camera = engine::Camera::Main();
    const bool isSeen = !camera || camera->Sees(Object().Position() + Vector3(0, 0.8f), 1.2f);
    return isSeen || (ai && !ai->FastGoFromCamera) ? GetCurrentSpeed() : moveSpeedBehindCamera;
}

// ---- Other people

bool MovementController::IsAhead(const BaseCharacter& other, float length) const {
    if (path.empty() || &other.Object() == &Object() || !other.Object().IsActive()) return false;
    const Vector2 way = Ground::Way(Object().Position(), path.front().position);
    const Vector2 toOther = Ground::Way(Object().Position(), other.GetPosition());
    if (way.Length() == 0) return false;
    // Dividing by the length of the leg gives distances along it and, below, to its side. With the
    // default radius, somebody less than 0.45 off the line is in the way, but not one who is level
    // or behind.
    const float along = engine::Dot(way, toOther) / way.Length();
    return along > 0 && along < length && std::abs(engine::Cross(way, toOther)) / way.Length() < 1.5f * radius;
}

void MovementController::CheckForObstacle() {
    const Vector3 position = Object().Position();
    // Whoever is being passed is let go only beyond 1.1 times maxDistance, 1.65 by default. Until
    // then no further detour is added, or each frame would insert another.
    if (obstacle && Ground::Distance(position, obstacle->GetPosition()) <= maxDistance * 1.1f) return;
    obstacle = nullptr;
    for (const auto& [name, other] : Game()->Characters()->GetAllCharacters()) {
        if (!other || !IsAhead(*other, maxDistance)) continue;
        const Vector3 there = other->GetPosition();
        const float distance = Ground::Distance(position, there);
        if (Ground::Distance(position, Destination()) < distance) continue; // the way ends before this person
        obstacle = other;
        // Past it on the side where there is more room, leaving out the points of the way up to there.
        const Vector2 toOther = Ground::Way(position, there) / distance;
        const float side = engine::Cross(toOther, Ground::Way(position, path.front().position)) > 0 ? 1.f : -1.f;
        const Vector2 aside = Vector2{-toOther.y, toOther.x / Ground::Slant} * (side * 2 * radius);
        // The last point is kept, so the goal can't get lost, and the skipping ends at a teleport
        // point, as a jump must not be left out.
        while (path.size() > 1 && path.front().waypointType == WaypointType::Default &&
               Ground::Distance(position, path.front().position) < distance + radius)
            path.erase(path.begin());
        path.insert(path.begin(), {there + aside});
        return;
    }
}

// Tries the target, then places beside it in steps of 0.75 radius: by default 0.225 on the near
// side, 0.225 on the far side, 0.45 on the near side and so on. When all 24 are taken, the target
// itself is returned.
Vector3 MovementController::FreePlaceNear(Vector3 target) const {
    const auto isFree = [&](Vector3 place) {
        for (const auto& [name, other] : Game()->Characters()->GetAllCharacters()) {
            if (!other || &other->Object() == &Object() || other->IsDeleteAfterMove()) continue;
            const auto walker = other->MovementController();
            const Vector3 taken = walker ? walker->Destination() : other->GetPosition();
            if (Ground::Distance(place, taken) < radius + (walker ? walker->radius : radius)) return false;
        }
        return true;
    };
    // Side by side, first on the side from which it comes.
    const float side = Object().Position().x < target.x ? -1.f : 1.f;
    for (int step = 0; step < 24; ++step) {
        const Vector3 place = target + Vector3(float((step + 1) / 2) * 0.75f * radius * (step % 2 ? side : -side), 0);
        if (isFree(place)) return place;
    }
    return target;
}

bool MovementController::HasElbowRoomAt(Vector3 place) const {
    constexpr float Width = 1, Depth = 1.3f; // so much of those who stand farther back a person hides
    return std::ranges::none_of(Game()->Characters()->GetAllCharacters(), [&](const auto& each) {
        const Ref<BaseCharacter>& other = each.second;
        if (!other || &other->Object() == &Object() || other->IsDeleteAfterMove()) return false;
        const auto walker = other->MovementController();
        const Vector3 taken = walker ? walker->Destination() : other->GetPosition();
        // This is a box in plain positions, not a distance on the ground: somebody 0.9 to the side
        // is too near at a depth of 1.2, but not at 1.4.
        return std::abs(taken.x - place.x) < Width && std::abs(taken.y - place.y) < Depth;
    });
}

// ---- Arriving

void MovementController::Stop() {
    if (isMoving) AgentStop();
}

void MovementController::FinishMovement() {
    // The goal must be read before Stop, which clears the path.
    Object().SetPosition(Destination());
    Stop();
}

void MovementController::AgentStop() {
    path.clear();
    isMoving = false;
    characterMovement = nullptr;
    // The flag is cleared as it is read, so a removal is asked for once. It comes last, and
    // nothing of the character is touched after it.
    if (!std::exchange(deleteAfter, false)) return SetDirection(agentDirection);
    const std::string name = Get<BaseCharacter>()->characterName;
    DebugLog("RemoveCharacterFromScene From AgentStop " + std::to_string(Clock::Now()) + " " + name);
    Game()->Characters()->RemoveCharacterFromScene(name);
}

float MovementController::GetAngleFromDirection(int direction) {
    if (direction < 0 || direction > 7) return 0;
    // Direction 2 gives 270, 4 gives 360 and 5 wraps round to 45.
    return float(180 + 45 * direction - (direction > 4 ? 360 : 0));
}

void MovementController::Turn(float angle) {
    if (const auto character = Get<BaseCharacter>()) return character->SetRotation({0, angle, 0});
}

void MovementController::SetDirection(int direction) {
    if (direction != -1) Turn(GetAngleFromDirection(direction));
}

void MovementController::SetDirectionImmediately(int direction) {
    // A walk that was reset is wound up first, or the next frame would turn the character to
    // agentDirection after all. That may also take it out of the scene, hence the check below.
    if (path.empty()) Stop();
    if (!IsPresent()) return;
    SetDirection(direction);
    if (const auto gait = Get<Gait>()) gait->EndTurn();
}
