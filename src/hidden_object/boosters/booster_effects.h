#pragma once
#include "data/events/event_listener.h"

namespace engine {
class Animator;
class Collider2D;
class RectTransform;
} // namespace engine

// A beam that turns round the middle of the view; each named thing that it passes shines for a moment. It lasts as long
// as its animation, which stands still while the level does.
class HiddenObjectRadar : public Component {
public:
    static void Describe(ClassInfo<HiddenObjectRadar>& c);
    void StartWork(std::function<bool(const std::string& id)> isNamed, Action<> finishCallback);
    void Run(bool run);
    void EndWork();

    void OnFrame() override;
    void OnTriggerEnter(Component& other) override;

private:
    static constexpr float WAVE = 360;
    bool Wawe(); // whether a turn has just been completed

    Ref<engine::Collider2D> beam;
    std::function<bool(const std::string& id)> isNamed;
    Action<> finishCallback;
    float lastAngle = 0, rotateLeft = WAVE;
};

// The ring round a thing that the radar names. It waits at the edge of the view while the thing lies beyond it.
class RadarRing : public Component {
public:
    static void Describe(ClassInfo<RadarRing>& c) { c.Base<Component>(); }
    void OnLateFrame() override;
};

// A trembling bolt between two things on the screen, on the sheet above the room. Each of its bones reaches from one
// joint to the next.
class LightningEffect : public Component {
public:
    static void Describe(ClassInfo<LightningEffect>& c);
    void StartWork();
    void OnLateFrame() override;

    Event<> OnEndWork;
    Ref<SceneObject> startPos, endPos;

private:
    float timeAnim = 0.25f; // seconds
    float powerAnim = 50;   // how far a joint strays, in units of the sheet
    std::vector<Ref<engine::RectTransform>> bones;
    Ref<SceneObject> tip;
    double endTime = 0;
};

// Throws a bolt at each thing that it draws in.
class HiddenObjectMagnet : public Component {
public:
    struct EffectParam {
        Ref<SceneObject> StartPoint, EndPoint;
    };
    static void Describe(ClassInfo<HiddenObjectMagnet>& c);
    // Calls back when the last bolt is gone.
    void StartWork(const std::vector<EffectParam>& effectParams, Action<> finishCallback);

private:
    Ref<LightningEffect> TakeBolt();
    void OnBoltEnded();

    Ref<LightningEffect> lightningEffect;    // to copy
    std::vector<Ref<LightningEffect>> bolts; // the idle ones are inactive
    Action<> finishCallback;
};

// The light that a hint puts on a thing: small while it flies there, then a circle that breathes.
class HintEffect : public Component {
public:
    static void Describe(ClassInfo<HintEffect>& c);
    // One of builtin/Prefabs flies from a point of the screen to that thing, and shows itself there.
    static void Send(const std::string& prefab, Vector2 from, const Ref<SceneObject>& item);
    static void HideAt(const Ref<SceneObject>& item); // all that are there
    void Show();
    void Hide(); // for good

    void OnEnabled() override;
    void OnDisabled() override { timers.Stop(); }

private:
    Ref<engine::Animator> _animation;
    Ref<SceneObject> _circle;
    EventListener timers;
    bool hiding = false;
};
