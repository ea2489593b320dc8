#pragma once
#include "engine/draw/camera.h"
#include "engine/draw/draw_item.h"
#include "engine/ui/rect_transform.h"

namespace engine {

class World;

// The sheet that widgets are drawn on, in the order of its children. A canvas at the top is as large as its camera's
// view (or the screen, where it has none) and measures it in units of the design: a screen of another shape shows more,
// never less. A canvas below another one only orders its part anew.
class Canvas : public Component {
public:
    static void Describe(ClassInfo<Canvas>& c);

    RectTransform& Transform() const { return *RectTransform::Of(&Object()); }

    // ---- Drawing order: by layer, then order. Below another canvas they count only with overrideSorting.
    const std::string& SortingLayer() const { return sortingLayer; }
    void SetSortingLayer(const std::string& name);
    int SortingOrder() const { return sortingOrder; }
    void SetSortingOrder(int order);
    bool OverrideSorting() const { return overrideSorting; }
    void SetOverrideSorting(bool value);

    // ---- Size. `match` 0 fits the design's width to the screen, 1 its height, in between a mean; below 0 (the usual
    // way) all of the design always fits.
    Vector2 Design() const { return design; }
    void SetDesign(Vector2 size);
    float Match() const { return match; }
    void SetMatch(float value);

    // ---- Places. Screen pixels count from the bottom left.
    const Ref<Camera>& GetCamera() const { return camera; }
    Vector3 ScreenToWorld(Vector2 pixels) const;
    Vector2 WorldToScreen(Vector3 world) const;

    // The topmost canvas above an object, or none.
    static Canvas* RootOf(const SceneObject& object);
    // The order, clips or opacity of things changed: they are worked out anew before the next picture.
    static void Rearrange() { rearrange = true; }

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Graphic;
    friend void StartInterface(World&);
    struct Surroundings;
    static void FitAll();
    static void ArrangeAll();
    static void Arrange(const SceneObject& object, const Surroundings& around);
    static void ArrangeScenery(const SceneObject& object, const Surroundings& around);
    bool IsRoot() const;
    void Fit();

    static inline bool rearrange = false;
    static inline uint32_t lastGroup = 0, arrangement = 0;

    std::string sortingLayer;
    int sortingOrder = 0;
    bool overrideSorting = false, inWorld = false;
    Vector2 design{1280, 720};
    float match = -1, distance = 1;
    Ref<Camera> camera;
    uint32_t group = ++lastGroup;
};

// Fades everything below its object, or keeps fingers off it.
class CanvasGroup : public Component {
public:
    static void Describe(ClassInfo<CanvasGroup>& c);

    float Alpha() const { return alpha; }
    void SetAlpha(float value);
    // Whether the controls below it work.
    bool Interactable() const { return interactable; }
    void SetInteractable(bool value);
    // Whether fingers touch what is below it, or pass through.
    bool BlocksTouches() const { return blocksTouches; }
    void SetBlocksTouches(bool value) { blocksTouches = value; }
    // Groups above it don't count.
    bool ignoreParents = false;

    // Both as all groups from the object upwards say.
    static bool Works(const SceneObject& object);
    static bool CatchesTouches(const SceneObject& object);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    float alpha = 1;
    bool interactable = true, blocksTouches = true;
};
extern template const Class& ClassOf<CanvasGroup>();

// Shows what is below its object only inside its rectangle, or in the shape of the picture on the same object.
class Mask : public Component {
public:
    static void Describe(ClassInfo<Mask>& c);

    // Whether the object's own picture is seen too.
    bool ShowsPicture() const { return showPicture; }
    void SetShowPicture(bool value);
    bool Contains(Vector3 world) const;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Canvas;
    friend void StartInterface(World&);
    static void UpdateAll();
    void Update();

    float rounding = 0;
    bool byPicture = false, showPicture = true;
    std::shared_ptr<Clip> clip;
    uint32_t seen = 0;
};

} // namespace engine
