#pragma once
#include "location/min_max_value.h"

#include <deque>

class AnimalData;

enum class AnimalType { Bird, Hedgehog, Bat };
enum class AnimalMovementType { None, Spiral, Sinusoidal, Linear, Waypoints };
void Describe(EnumNames<AnimalType>& names);
void Describe(EnumNames<AnimalMovementType>& names);

struct WayPoint {
    static void Describe(ClassInfo<WayPoint>& c) { FIELDS(c, wayPoint, pauseTime); }
    Vector3 wayPoint;
    float pauseTime = 0; // seconds that it rests there
};

// An animal that follows a route and is gone at its end. It only moves its object; a Gait turns it and lets it walk.
class BaseAnimalAI : public Component {
public:
    void SetWaypointsToMove(const std::vector<WayPoint>& path) { wayPoints.assign(path.begin(), path.end()); }
    void RemoveAnimal();

    bool isAIRunning = true;
    Ref<AnimalData> currentData;
    int currentAnimalWay = 0;

protected:
    // So far towards the next point; true when it is there.
    bool Approach(Vector3& place, float step) const;
    void Pass(); // that point
    std::deque<WayPoint> wayPoints;
};

// From point to point, with a rest at those that have one.
class WaypointsMovementAI : public BaseAnimalAI {
public:
    static void Describe(ClassInfo<WaypointsMovementAI>& c);
    void OnFrame() override;
    float speed = 1;

private:
    double pauseEndTime = 0;
};

// Flies towards each point in stretches that are straight, wavy or a loop, drawn by chance, and circles over every
// point but the last. One that knows no such style flies straight.
class BirdMovementAI : public BaseAnimalAI {
public:
    static void Describe(ClassInfo<BirdMovementAI>& c);
    void OnFrame() override;
    std::vector<AnimalMovementType> behaviourMotion; // each as often as it weighs

private:
    void Begin(AnimalMovementType style);
    Vector3 Swerve() const; // from its line, at this moment of the stretch

    float linearSpeed = 2, sinForwardSpeed = 1.4f;
    float amplitudeMax = 0.35f, spiralRadius = 0.8f, spiralTime = 4;
    MinMaxValue linearTimeOfMovement{1.5f, 3}, sinusoidTimeOfMovement{2, 4};

    AnimalMovementType movementType = AnimalMovementType::None;
    float time = 0, length = 0; // of the stretch
};
