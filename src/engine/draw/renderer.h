#pragma once
#include "engine/draw/draw_item.h"
#include "engine/draw/material.h"
#include "engine/draw/shapes.h"
#include "engine/draw/sprite.h"
#include "engine/scene/component.h"

namespace engine {

// The base of what shows something in a scene. Its vertices are made anew only when it or its object changed.
class Renderer : public Component {
public:
    static void Describe(ClassInfo<Renderer>& c);

    const std::string& SortingLayer() const;
    void SetSortingLayer(const std::string& name);
    int SortingOrder() const { return order; }
    void SetSortingOrder(int value) { Change(order, value); }
    const Sorting& GetSorting() const { return item.GetSorting(); } // with that of its groups

    Ref<engine::Material> Material() const { return material.Get(); }
    void SetMaterial(const Ref<engine::Material>& value);
    // A copy that belongs to this renderer alone, made at the first call.
    Ref<engine::Material> OwnMaterial();

    // Whether any camera saw it in the last frame.
    bool IsVisible() const { return seen; }
    // The rectangle round it in the scene, as it is now.
    virtual Rect Bounds();

    // Brings all active renderers up to date; once a frame, after everything has moved.
    static void UpdateAll();

    // Figures and effects may also stand on a canvas of the interface, below one of its elements. The canvas then
    // decides over their layers, order and clip. (An object there needs scale="100", as a scene's unit is 100 of a
    // layout.)
    struct Stage {
        uint64_t layers = 0; // 0: none, it stands in the scene
        Sorting sorting;
        std::shared_ptr<const Clip> clip;
        float alpha = 1;
    };
    void SetStage(const Stage& value);
    static std::span<Renderer* const> OnCanvases();
    static uint32_t CanvasChanges() { return canvasChanges; } // counts their comings and goings

    void OnEnabled() override;
    void OnDisabled() override;

protected:
    // Writes the item's vertices in the world.
    virtual void Build(DrawItem& item, const Matrix& placement) = 0;
    void Changed() { stale = true; }
    template <class T> void Change(T& field, const T& value) {
        if (field == value) return;
        field = value;
        Changed();
    }

private:
    friend class SortingGroup;
    friend class FadeGroup;
    void Update();
    void Sort();
    void Fade();
    static void ChangedBelow(const SceneObject& object);

    static inline uint32_t canvasChanges = 0;
    DrawItem item;
    MaterialSlot material;
    Stage stage;
    int16_t layer = 0;
    int order = 0;
    uint32_t placement = 0, index = 0;
    Vector3 low, high; // of its vertices
    bool stale = true, seen = false, onCanvas = false;
};

enum class SpriteDrawing : uint8_t { Simple, Sliced, Tiled };
inline void Describe(EnumNames<SpriteDrawing>& e) {
    e.Add("Simple", SpriteDrawing::Simple).Add("Sliced", SpriteDrawing::Sliced).Add("Tiled", SpriteDrawing::Tiled);
}

class SpriteRenderer : public Renderer {
public:
    static void Describe(ClassInfo<SpriteRenderer>& c);

    const Ref<engine::Sprite>& Sprite() const { return sprite; }
    void SetSprite(const Ref<engine::Sprite>& value) { Change(sprite, value); }
    engine::Color Color() const { return color; }
    void SetColor(engine::Color value) { Change(color, value); }
    bool FlipX() const { return flipX; }
    void SetFlipX(bool value) { Change(flipX, value); }
    bool FlipY() const { return flipY; }
    void SetFlipY(bool value) { Change(flipY, value); }
    SpriteDrawing Drawing() const { return drawing; }
    void SetDrawing(SpriteDrawing value) { Change(drawing, value); }
    // Of sliced and tiled sprites, in units; kept when the sprite changes. (0, 0) = the sprite's own.
    Vector2 Size() const { return size; }
    void SetSize(Vector2 value) { Change(size, value); }
    // Round the whole picture with its clear edges: an image of this size shows it just as large.
    Rect Bounds() override;

protected:
    void Build(DrawItem& item, const Matrix& placement) override;

private:
    // Its picture in layout units, and how they are placed.
    Rect Area() const;
    Matrix Placed(const Matrix& placement) const;

    Ref<engine::Sprite> sprite;
    engine::Color color;
    Vector2 size;
    SpriteDrawing drawing = SpriteDrawing::Simple;
    bool flipX = false, flipY = false;
};
extern template const Class& ClassOf<SpriteRenderer>();

// A flat figure or any triangles, times a colour. A figure that faces the camera keeps upright and turned to it however
// its object is turned; one that looks to the left is mirrored.
class MeshRenderer : public Renderer {
public:
    static void Describe(ClassInfo<MeshRenderer>& c);

    engine::Color Color() const { return color; }
    void SetColor(engine::Color value) { Change(color, value); }
    const Ref<engine::Sprite>& Sprite() const { return sprite; }
    void SetSprite(const Ref<engine::Sprite>& value) { Change(sprite, value); }
    // Without a mesh it is a rectangle: the sprite's own, or of this size.
    Vector2 Size() const { return size; }
    void SetSize(Vector2 value) { Change(size, value); }
    bool FacesCamera() const { return facesCamera; }
    void SetFacesCamera(bool value) { Change(facesCamera, value); }

    struct Corner {
        Vector3 position;
        Vector2 uv; // on the sprite, from its bottom left
        engine::Color color;
    };
    // Three indices for each triangle.
    void SetMesh(std::vector<Corner> corners, std::vector<uint16_t> triangles);

protected:
    void Build(DrawItem& item, const Matrix& placement) override;

private:
    Ref<engine::Sprite> sprite;
    engine::Color color;
    Vector2 size{1, 1};
    bool facesCamera = false;
    std::vector<Corner> corners;
    std::vector<uint16_t> triangles;
};

class LineRenderer : public Renderer {
public:
    static void Describe(ClassInfo<LineRenderer>& c);

    const std::vector<Vector3>& Points() const { return points; }
    void SetPoints(const std::vector<Vector3>& value);
    void SetColors(Color start, Color end);
    void SetWidths(float start, float end);
    Color StartColor() const { return startColor; }
    void SetStartColor(Color value) { SetColors(value, endColor); }
    Color EndColor() const { return endColor; }
    void SetEndColor(Color value) { SetColors(startColor, value); }
    float StartWidth() const { return startWidth; }
    void SetStartWidth(float value) { SetWidths(value, endWidth); }
    float EndWidth() const { return endWidth; }
    void SetEndWidth(float value) { SetWidths(startWidth, value); }
    bool IsClosed() const { return closed; }
    void SetClosed(bool value) { Change(closed, value); }
    // Whether the points are places in the scene rather than round the object.
    bool InWorld() const { return inWorld; }
    void SetInWorld(bool value) { Change(inWorld, value); }

protected:
    void Build(DrawItem& item, const Matrix& placement) override;

private:
    std::vector<Vector3> points;
    Color startColor, endColor;
    float startWidth = 0.1f, endWidth = 0.1f;
    bool closed = false, inWorld = true;
};

// Everything below its object is drawn together, at this layer and order; their own sort them among each other.
class SortingGroup : public Component {
public:
    static void Describe(ClassInfo<SortingGroup>& c);
    const std::string& SortingLayer() const;
    void SetSortingLayer(const std::string& name);
    int SortingOrder() const { return order; }
    void SetSortingOrder(int value);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Renderer;
    int16_t layer = 0;
    int order = 0;
    uint32_t number = 0;
};

// Fades or tints everything that is drawn on its object and below it in a scene, over their own colours. Groups within
// groups multiply, but for one that ignores its parents, as a lamp does the night.
class FadeGroup : public Component {
public:
    static void Describe(ClassInfo<FadeGroup>& c);
    Color Tint() const { return tint; }
    void SetTint(Color value);
    float Alpha() const { return tint.a; }
    void SetAlpha(float value) { SetTint(tint.WithAlpha(value)); }
    bool IgnoresParents() const { return ignoresParents; }
    void SetIgnoresParents(bool value);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Note(bool counts);
    Color tint;
    bool ignoresParents = false;
};

} // namespace engine
