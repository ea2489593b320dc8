#pragma once
#include "location/waypoints/waypoint_system.h"

// Walks a character along the ways of the location. A way that is taken anew replaces the old one from where the
// character is.
class MovementController : public Component {
public:
    static void Describe(ClassInfo<MovementController>& c);

    // `speed` is in units a second, at the middle of the location. `directionAfter` is what it turns to there, -1 for
    // none. With `deleteAfter` it leaves the scene then.
    void MoveToTarget(Vector3 target, float speed, int directionAfter = -1, bool deleteAfter = false);
    void Stop();          // as if it had arrived
    void ResetMovement(); // the same, but only in the next frame
    bool IsMoving() const { return isMoving; }
    // Where its way ends: as near to the target as the ways lead.
    Vector3 Destination() const { return path.empty() ? Object().Position() : path.front(); }
    bool IsDeleteAfterMove() const { return deleteAfter; }
    void DoNotDeleteAfter() { deleteAfter = false; }

    // Eight directions, clockwise from the player's side; a flat figure knows left and right.
    void SetDirection(int direction);
    void SetDirectionImmediately(int direction) { SetDirection(direction); }

    bool CanMove = true;
    WaypointsZone Zone = WaypointsZone::Quests;
    float Speed = 1.1f; // for those who don't say another

    void OnFrame() override;

private:
    static void MakePathSmooth(std::vector<Vector3>& path);

    std::vector<Vector3> path; // the next point is the last one
    float speed = 0;
    int directionAfter = -1;
    bool deleteAfter = false, isMoving = false;
};
