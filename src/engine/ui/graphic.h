#pragma once
#include "engine/draw/material.h"
#include "engine/ui/canvas.h"

namespace engine {

// A component that rewrites the corners of the picture on its object before they are drawn: positions in the
// rectangle's own space, colours, places on the page.
class IMeshEffect {
public:
    virtual ~IMeshEffect() = default;
    // For another shape than the picture's: puts other triangles in its place. Texts keep theirs.
    virtual void ReplaceMesh(DrawItem& item) {}
    virtual void ModifyMesh(std::span<Vertex> vertices) = 0;
};

// The base of all that is seen on a canvas; one to an object. It keeps its vertices and makes them anew only when
// something that they depend on has changed.
class Graphic : public Component {
public:
    static void Describe(ClassInfo<Graphic>& c);

    RectTransform& Transform() const { return *RectTransform::Of(&Object()); }

    Color GetColor() const { return color; }
    void SetColor(Color value) { Change(color, value); }
    void SetAlpha(float alpha) { SetColor(color.WithAlpha(alpha)); }
    Ref<Material> GetMaterial() const { return material.Get(); }
    void SetMaterial(const Ref<Material>& value);

    // Whether fingers touch it, or pass through.
    bool raycastTarget = true;
    // Fingers hit at least this many units around its middle, where nothing else that works is hit.
    float smallestTarget = 0;
    // Whether a finger at this point of its own space (which lies in its rectangle) touches it.
    virtual bool IsTouchedAt(Vector2 local) const { return true; }

    // It has to be drawn anew.
    void SetDirty() { dirty = true; }

    void OnEnabled() override;
    void OnDisabled() override;

    // What lies under a point of the screen, from the top; only what fingers touch.
    static Graphic* At(Vector2 screen);

protected:
    // Puts the picture into `item`; `area` is the rectangle in its own space, from which `placement` leads on.
    virtual void Fill(const Rect& area, const Matrix& placement, Color tint) = 0;
    // Does that and lets effects change it.
    virtual void Draw(const Rect& area, Color tint);
    template <class T, class V> void Change(T& field, V&& value) {
        if (field == value) return;
        field = std::forward<V>(value);
        dirty = true;
    }
    // Its material, or the control that it lies on, takes its colours away.
    bool IsGrey() const;
    void ApplyEffects(std::span<Vertex> vertices);
    bool HasEffects() const;

    DrawItem item;

private:
    friend class Canvas;
    friend void StartInterface(World&);
    static void UpdateAll();
    static void Arranged(uint32_t arrangement);
    void Arrange(const Sorting& sorting, uint32_t sequence, uint64_t layers, float groupAlpha, bool greyed,
                 const std::shared_ptr<Clip>& clip);
    void UpdateShading();
    void Update();

    Color color;
    MaterialSlot material;
    float opacity = 1; // of the groups above it
    uint32_t seen = 0;
    uint32_t arrangement = 0; // in which a canvas last met it
    bool dirty = true, onCanvas = false, greyed = false;
};

} // namespace engine
