#pragma once
#include "engine/animation/tween.h"
#include "engine/ui/graphic.h"
#include "prelude.h"

// Lets its object, or the first below it, drift from one random place near the origin to the next, for ever.
class TweenBouncer : public Component {
public:
    static void Describe(ClassInfo<TweenBouncer>& c);
    void RestartTweener();
    void OnStarted() override { RestartTweener(); }

private:
    float minDuration = 1, maxDuration = 2; // of one move
    float maxDelta = 10;
    bool useSpeed = false; // instead of the durations
    float minSpeed = 5, maxSpeed = 10;
    bool moveChild = false;
    engine::Tween tween;
};

// Lets the letters of the text beside it drop into their places one after another, each time that it is shown.
class TextRandomDrop : public Component, public engine::IMeshEffect {
public:
    static void Describe(ClassInfo<TextRandomDrop>& c);
    void PlayDrop();
    void OnEnabled() override { PlayDrop(); }
    void ModifyMesh(std::span<engine::Vertex> vertices) override;

private:
    engine::Curve delayCurve = engine::Curve::Line({0, 0}, {1, 0.4f}); // seconds, from the first letter to the last
    float duration = 0.6f;                                             // of each letter
    Vector3 offset{0, -30};                                            // how far it moves
    engine::Curve easeCurve = engine::Curve::Line();
    float time = 0;
    engine::Tween tween;
};
