#include "location/characters/movement_controller.h"

#include "core/game/game_controller.h"
#include "location/characters/characters_controller.h"
#include "location/ground.h"
#include "location/waypoints/wp_controller.h"

void MovementController::Describe(ClassInfo<MovementController>& c) {
    c.Base<Component>();
    FIELDS(c, Zone, Speed);
}

void MovementController::MoveToTarget(Vector3 target, float newSpeed, int newDirectionAfter, bool newDeleteAfter) {
    speed = newSpeed;
    directionAfter = newDirectionAfter;
    deleteAfter = newDeleteAfter;
    const Ref<IWaypointSystem>& ways = Game()->WayPoints()->WaypointSystem();
    path = ways->FindPath(Zone, Object().Position(), target);
    if (path.empty()) return Stop();
    path.insert(path.begin(), Object().Position());
    MakePathSmooth(path);
    std::reverse(path.begin(), path.end());
    path.pop_back();
    isMoving = true;
}

// Cuts the corners, twice.
void MovementController::MakePathSmooth(std::vector<Vector3>& path) {
    for (int round = 0; round < 2; ++round) {
        std::vector<Vector3> smooth{path.front()};
        for (size_t i = 0; i + 1 < path.size(); ++i) {
            smooth.push_back(engine::Lerp(path[i], path[i + 1], 0.25f));
            smooth.push_back(engine::Lerp(path[i], path[i + 1], 0.75f));
        }
        smooth.push_back(path.back());
        path = std::move(smooth);
    }
}

void MovementController::ResetMovement() { path.clear(); }

void MovementController::Stop() {
    path.clear();
    if (!std::exchange(isMoving, false)) return;
    if (!std::exchange(deleteAfter, false)) return SetDirection(directionAfter);
    Game()->Characters()->RemoveCharacterFromScene(Get<BaseCharacter>()->characterName);
}

void MovementController::SetDirection(int direction) {
    if (direction < 0) return;
    Get<BaseCharacter>()->SetRotation({0, float((180 + 45 * direction) % 360), 0});
}

void MovementController::OnFrame() {
    if (!isMoving || !CanMove) return;
    // As far as the speed allows; the ground counts, not the picture of it.
    float left = speed * Ground::Size(Object().LocalPosition()) * Clock::Delta();
    Vector3 position = Object().Position();
    while (left > 0 && !path.empty()) {
        const float way = Ground::Distance(position, path.back());
        position = way > left ? engine::Lerp(position, path.back(), left / way) : path.back();
        if (way <= left) path.pop_back();
        left -= way;
    }
    Object().SetPosition(position);
    if (path.empty()) Stop();
}
