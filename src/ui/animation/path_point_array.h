#pragma once
#include "prelude.h"

// The arc on which things fly across the screen: start, end, and between them a point that is pushed off the straight
// line. For Tween::Path.
class PathPointArray {
public:
    // The arc swings by a quarter, from the higher end.
    PathPointArray(Vector2 startPoint, Vector2 endPoint)
        : points{startPoint, CalculateP1(startPoint, endPoint), endPoint} {}

    const std::vector<Vector3>& GetPoints() const { return points; }
    Vector3 GetStartPoint() const { return points[0]; }
    void RecalculateFromSide();   // over the top
    void RecalculateFromBottom(); // twice as wide, to the right of the way

    static Vector2 CalculateP1(Vector2 p0, Vector2 p2);
    static Vector2 ChangeMagnitude(Vector2 point, Vector2 center, float magnitudeCoef);
    static Vector2 RotatePoint(Vector2 point, Vector2 center, float angle); // radians, counter-clockwise
    void ShowInDebug() const;

private:
    static Vector2 Swung(Vector2 end, Vector2 otherEnd, float share, float angle);
    std::vector<Vector3> points;
};
