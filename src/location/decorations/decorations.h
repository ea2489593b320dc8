#pragma once
#include "engine/scene/layout.h"
#include "prelude.h"

namespace engine {
class Animator;
class Material;
class Renderer;
} // namespace engine

// Small things that move by themselves. Scenes put them on their objects; the game's code doesn't know of them.

// Groups of lights that glow one after another.
class GarlandAnimation : public Component {
public:
    struct GarlandData {
        static void Describe(ClassInfo<GarlandData>& c) {
            FIELDS(c, garlandObjects, lifeTimeSeconds, colorFadeSeconds, colorShowSeconds);
        }
        std::vector<Ref<SceneObject>> garlandObjects;
        float lifeTimeSeconds = 1, colorFadeSeconds = 1, colorShowSeconds = 1;
    };
    static void Describe(ClassInfo<GarlandAnimation>& c);
    void OnEnabled() override;
    void OnDisabled() override { StopRoutines(); }

private:
    static void Fade(const GarlandData& group, float alpha, float seconds);
    Routine Cycle();
    std::vector<GarlandData> garlandData;
};

// Plays its tweens when somebody walks in, and backwards after a while.
class DoorController : public Component {
public:
    static void Describe(ClassInfo<DoorController>& c);
    void OnTriggerEnter(Component& other) override;
    void BackwardsAnim();

private:
    float closeDelay = 2;
    bool isOpened = false;
};

// Sets a parameter of animators when something of some layers comes in.
class AnimatedTriggeredObject : public Component {
public:
    static void Describe(ClassInfo<AnimatedTriggeredObject>& c);
    void OnTriggerEnter(Component& other) override;

private:
    std::vector<Ref<engine::Animator>> animators;
    std::string boolValue;
    int mask = -1;
};

// Plays a clip of its ClipPlayer when the first one comes in, and another when the last one has left.
class OnTriggerAnimatedObjectControll : public Component {
public:
    static void Describe(ClassInfo<OnTriggerAnimatedObjectControll>& c);
    void OnTriggerEnter(Component& other) override;
    void OnTriggerLeave(Component& other) override;

private:
    void PlayAnimation(const std::string& clip);
    std::string clipDataOnEnter, clipDataOnExit;
    int inside = 0;
};

// Swings to one side and back, less and less, round the origin.
class OscillatingMove : public Component {
public:
    enum class Side { None, Top, Bottom, Right, Left };
    static void Describe(ClassInfo<OscillatingMove>& c);
    void StartMove(Side side); // or stops, if it is swinging
    void OnFrame() override;

private:
    float amplitude = 1, decay = 0.4f, frequence = 1.5f, minVelocity = 0.2f;
    int maxMVTimes = 60; // frames in which it may be slower than that

    Side moveSide = Side::None;
    float t = 0, value = 0;
    int mvt = 0;
    bool canMove = false;
};

// Stays under somebody's hips.
class ShadowController : public Component {
public:
    static void Describe(ClassInfo<ShadowController>& c);
    void OnFrame() override;

private:
    Ref<SceneObject> hips;
};

// Lets the endless tweens below it rest on small devices.
class TweenDisabler : public Component {
public:
    void OnEnabled() override { Run(true); }
    void OnStarted() override;
    void OnDisabled() override { Run(false); }

private:
    void Run(bool on);
};

// Leads a number of its picture's material from one value to another, rests, and does it again. The picture may be in a
// scene or on a canvas.
class AnimatedMaterial : public Component {
public:
    static void Describe(ClassInfo<AnimatedMaterial>& c);
    void OnStarted() override;
    void OnFrame() override;

private:
    std::string paramName;
    float from = 0, to = 1, duration = 1, delay = 0;
    OrderedMap<std::string, float> setParams; // once
    Ref<engine::Material> material;
};

// Darkens another picture by one amount while its object is active, and by another while it isn't.
class SetMaterialState : public Component {
public:
    static void Describe(ClassInfo<SetMaterialState>& c);
    void OnEnabled() override { Darken(materialAlphaValue); }
    void OnDisabled() override { Darken(materialAlphaDisableValue); }

private:
    void Darken(float alpha);
    Ref<engine::Renderer> targetObj;
    float materialAlphaValue = 0, materialAlphaDisableValue = 0;
};

// Calls something once, when its object starts.
class OnStartEvent : public Component {
public:
    static void Describe(ClassInfo<OnStartEvent>& c);
    void OnStarted() override { onStart.Call(*this); }

private:
    engine::Wire onStart;
};

// Makes the picture on its object cover the whole canvas, in its own proportions.
class BGSizeFix : public Component {
public:
    static void Describe(ClassInfo<BGSizeFix>& c);
    void FixSize();
    void OnStarted() override {
        if (!dontFixOnAwake) FixSize();
    }

private:
    bool dontFixOnAwake = false;
};
