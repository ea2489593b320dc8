#pragma once
#include "engine/scene/component.h"

namespace engine {

// A shape that taps, rays and trigger areas find while it is active. There is no weight and no bumping. Shapes follow
// their object, mirrored ones too.
class Collider : public Component {
public:
    static void Describe(ClassInfo<Collider>& c);

    // A trigger area tells `receiver` (none: its own object) which colliders come in and go: OnTriggerEnter and
    // OnTriggerLeave. Switched off and on again, it tells of everything inside anew.
    bool isTrigger = false;
    std::string onlyTag; // empty: any
    int onlyLayers = -1; // bits of object layers
    Ref<SceneObject> receiver;

    const bool isFlat;
    bool IsIn(int layers) const { return layers >> (Object().layer & 31) & 1; }

    void OnEnabled() override;
    void OnDisabled() override;

protected:
    friend class Physics;
    explicit Collider(bool flat) : isFlat(flat) {}
    virtual bool Touches(const Collider& other) const = 0; // `other` is as flat as this one
    // Its own shape changed.
    void Changed() { ++version; }
    uint32_t Version() const { return version + Object().PlacementVersion(); }

private:
    uint32_t version = 1;
    uint32_t number = 0; // new each time that it becomes active
};

// ---- Flat shapes, as seen along z

class Collider2D : public Collider {
public:
    Collider2D() : Collider(true) {}
    static void Describe(ClassInfo<Collider2D>& c);

    Vector2 Offset() const { return offset; }
    void SetOffset(Vector2 value);

    bool Contains(Vector2 worldPoint) const;
    Rect Bounds() const; // in the world

protected:
    bool Touches(const Collider& other) const override;
    // Its corners round the object's place.
    virtual void Outline(std::vector<Vector2>& corners) const = 0;

private:
    const std::vector<Vector2>& Corners() const;

    Vector2 offset;
    mutable std::vector<Vector2> corners; // in the world
    mutable Vector2 low, high;
    mutable uint32_t seen = 0;
};

// Without a size it takes that of the object's sprite when it is made.
class BoxCollider2D : public Collider2D {
public:
    static void Describe(ClassInfo<BoxCollider2D>& c);
    Vector2 Size() const { return size; }
    void SetSize(Vector2 value);
    void OnCreated() override;

protected:
    void Outline(std::vector<Vector2>& corners) const override;

private:
    Vector2 size;
};

class CircleCollider2D : public Collider2D {
public:
    static void Describe(ClassInfo<CircleCollider2D>& c);
    float Radius() const { return radius; }
    void SetRadius(float value);

protected:
    void Outline(std::vector<Vector2>& corners) const override;

private:
    float radius = 0.5f;
};

// Any outline, also with dents. Without points it goes round what is drawn of the object's sprite.
class PolygonCollider2D : public Collider2D {
public:
    static void Describe(ClassInfo<PolygonCollider2D>& c);
    const std::vector<Vector2>& Points() const { return points; }
    void SetPoints(const std::vector<Vector2>& value);
    void OnCreated() override;

protected:
    void Outline(std::vector<Vector2>& corners) const override;

private:
    std::vector<Vector2> points;
};

// ---- Solid shapes: a box, a line or a point, and everything within `rounding` of it

class Collider3D : public Collider {
public:
    Collider3D() : Collider(false) {}
    static void Describe(ClassInfo<Collider3D>& c);

    Vector3 center;

    // The middle in the world, and how far anything of it is from there.
    Vector3 Middle() const { return Object().WorldPlacement().Point(center); }
    virtual float Reach() const;
    // 0 inside.
    float Distance(Vector3 worldPoint) const;

protected:
    struct Core {
        Vector3 half; // to its sides, along the object's axes
        float rounding = 0;
    };
    virtual Core GetCore(Vector3 scale) const = 0;
    bool Touches(const Collider& other) const override;
    Vector3 Nearest(const Core& core, Vector3 worldPoint) const;
};

// Without a size it takes that of the object's sprite when it is made.
class BoxCollider : public Collider3D {
public:
    static void Describe(ClassInfo<BoxCollider>& c);
    Vector3 size;
    void OnCreated() override;

protected:
    Core GetCore(Vector3 scale) const override;
};

class SphereCollider : public Collider3D {
public:
    static void Describe(ClassInfo<SphereCollider>& c);
    float radius = 0.5f;

protected:
    Core GetCore(Vector3 scale) const override;
};

// Stands upright; its height counts the round ends.
class CapsuleCollider : public Collider3D {
public:
    static void Describe(ClassInfo<CapsuleCollider>& c);
    float radius = 0.5f, height = 2;

protected:
    Core GetCore(Vector3 scale) const override;
};

} // namespace engine
