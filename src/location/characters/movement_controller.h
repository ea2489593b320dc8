#pragma once
#include "location/characters/character_movement.h"
#include "location/waypoints/waypoints.h"

class BaseCharacter;

// Walks a character along the ways of the location, round corners and round whoever stands in its way, and never onto
// a place where somebody else stands or is going. A way that is taken anew replaces the old one from where the
// character is.
class MovementController : public Component {
public:
    static void Describe(ClassInfo<MovementController>& c);

    // Speeds are in units a second, at the middle of the location. `directionAfter` is what it turns to there, -1 for
    // none. With `deleteAfter` it leaves the scene then.
    void MoveToTarget(Vector3 target, float speed, int directionAfter = -1, bool deleteAfter = false);
    void MoveToTarget(Vector3 target, float startSpeed, float endSpeed, int directionAfter, bool deleteAfter);
    void MoveToTarget(Vector3 target, Shared<ICharacterMovement> pace, int directionAfter, bool deleteAfter);
    void MoveToTarget(PathFindingTask task, float speed, int directionAfter, bool deleteAfter);
    void MoveToTarget(PathFindingTask task, Shared<ICharacterMovement> pace, int directionAfter, bool deleteAfter);
    // Straight there, whatever ways there are.
    void StepTo(Vector3 target, float speed, int directionAfter);
    void Stop();                           // where it is, as if it had arrived
    void ResetMovement() { path.clear(); } // the same, but only in the next frame
    void FinishMovement();                 // it is at the end of its way at once
    bool IsMoving() const { return isMoving; }
    Vector3 Destination() const { return path.empty() ? Object().Position() : path.back().position; }
    const WayPath& Path() const { return path; } // what is left of it
    bool IsDeleteAfterMove() const { return deleteAfter; }
    void DoNotDeleteAfter() { deleteAfter = false; }

    // ---- Eight directions: 0 looks at the player, 2 to the left, 4 away, 6 to the right; -1 leaves it as it is.
    void SetDirection(int direction);
    void SetDirectionImmediately(int direction);
    static float GetAngleFromDirection(int direction);

    // ---- Speed
    const Shared<ICharacterMovement>& GetCharacterMovement() const { return characterMovement; }
    void SetCharacterMovement(Shared<ICharacterMovement> pace) { characterMovement = std::move(pace); }
    float GetCurrentSpeed() const { return characterMovement ? characterMovement->GetCurrentSpeed() : 0; }
    void SetCurrentSpeed(float speed) { characterMovement = MakeShared<ConstantSpeedCharacterMovement>(speed); }
    // While a scene plays, one whom nobody sees hurries to its mark.
    float GetCurrentSpeedFromCamera() const;
    void ChangeSpeed(bool quick) { changeSpeed = quick; }

    // Whether the other one is in the way, within `length`.
    bool IsAhead(const BaseCharacter& other, float length) const;
    // The place nearest to `target` on which nobody else stands or will stand.
    Vector3 FreePlaceNear(Vector3 target) const;
    // Whether one could stand there at leisure, with nobody behind one's back or before one's face.
    bool HasElbowRoomAt(Vector3 place) const;

    bool CanMove = true, CheckObstacle = true, BackwardMovingOn = false;
    WaypointsZone Zone = WaypointsZone::Quests;
    float Speed = 1.1f; // for those who don't say another

    void OnFrame() override;

private:
    void SetList(FoundPath found);
    void MakePathSmooth();
    void LeadRoundPeople();
    void MoveMethod();
    void CheckForObstacle();
    void AgentStop();
    void Turn(float angle);

    float moveSpeedBehindCamera = 100;
    float maxDistance = 1.5f; // how far it looks ahead
    float radius = 0.3f;      // of the ground that it needs for itself
    int smoothPathIterations = 1;

    WayPath path;
    Shared<ICharacterMovement> characterMovement;
    Ref<BaseCharacter> obstacle; // that it is walking round
    int agentDirection = -1;
    bool deleteAfter = false, isMoving = false, changeSpeed = false;
};
