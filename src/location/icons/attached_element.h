#pragma once
#include "engine/ui/rect_transform.h"
#include "prelude.h"

class BaseCharacter;
class CameraController;

// Icons that lie over the location: nothing that belongs to a point of it comes below them.
class OverTheLocation : public Component {
public:
    static void Describe(ClassInfo<OverTheLocation>& c) { c.Base<Component>(); }
    // The nearest place beside all of them for what takes this much of the screen now, in pixels.
    static Vector2 Beside(Rect element);
    void OnEnabled() override { all.push_back(this); }
    void OnDisabled() override { std::erase(all, this); }

private:
    Rect Taken(); // of the screen, by those that are there
    static inline std::vector<OverTheLocation*> all;
    Rect taken;
    double seenAt = -1;
};

// An element of the interface that belongs to a point of the location. It follows the camera in the same frame; it may
// shrink as the view widens, stay inside one rectangle and keep out of another.
class UIAttachedElement : public Component {
public:
    // A place of the world, or an object that may move; one that is gone leaves the element where it was.
    struct Target {
        Target(Vector3 position) : place(position) {}
        Target(const Ref<SceneObject>& object, Vector3 offset = {}) : transform(object), place(offset), follows(true) {}
        std::optional<Vector3> Position() const;

    private:
        Ref<SceneObject> transform;
        Vector3 place;
        bool follows = false;
    };
    static void Describe(ClassInfo<UIAttachedElement>& c);

    void SetTarget(Target value); // and it is there at once
    void OnLateFrame() override;

    Ref<engine::RectTransform> borderRectTransform, deathZoneRectTransform; // either may be none
    Ref<engine::RectTransform> elementRectTransform; // what has to stay inside the border; none: its own
    Vector3 targetOffset;

protected:
    virtual void UpdatePosition(Vector3 world);
    virtual void UpdateScale();
    virtual float GetCalculatedScale(float currentOrthographicSize) const;
    virtual Vector3 DeathZone(Vector3 at) const { return OutOf(deathZoneRectTransform, at); }
    static Vector3 OutOf(const Ref<engine::RectTransform>& area, Vector3 at); // by the nearest edge
    // Where a point of the location is seen on this element's canvas.
    Vector3 OnCanvas(Vector3 world) const;
    void Place(Vector3 at, bool insideBorder);
    Vector3 ClearOfIcons(Vector3 at) const;
    // The face of somebody whom an element in this place of its canvas would cover, as a place there.
    std::optional<Rect> CoveredFace(Rect element, const BaseCharacter* besides = nullptr) const;

    Ref<CameraController> cachedCameraController;
    std::optional<Target> target;
    bool useBorder = true;

private:
    bool useScaleUpdate = false;
    float minScale = 0.5f, maxScale = 1;
};

// The plain kind, for icons and bubbles.
class UIMapAttachedElement : public UIAttachedElement {
public:
    using UIAttachedElement::SetTarget;
    void SetTarget(const Ref<SceneObject>& targetTransform, Vector3 offset) {
        if (targetTransform)
            SetTarget(Target(targetTransform, offset));
        else
            SetTarget(Target(offset));
    }
    void EnableBordedsRect(bool value) { useBorder = value; }
};
