#pragma once
#include "engine/draw/sprite_art.h"
#include "engine/ui/rect_transform.h"

namespace engine {

// "10", or "left,bottom,right,top".
void Describe(ClassInfo<Border>& c);

// Tells a layout how large its object would like to be: texts, pictures, other layouts.
struct ILayoutSize {
    // With lines or rows at most this wide; 0 = as wide as it likes.
    virtual Vector2 PreferredSize(float width) const = 0;
};

// What one element asks of the layout that it lies in, where its size alone doesn't tell it.
class LayoutElement : public Component {
public:
    static void Describe(ClassInfo<LayoutElement>& c);
    bool Ignored() const { return ignore; }
    void SetIgnored(bool value);
    Vector2 Preferred() const { return preferred; }
    void SetPreferred(Vector2 size); // below 0: as it likes
    float Flexible() const { return flexible; }

private:
    friend class LayoutGroup;
    bool ignore = false; // stands where it stands
    Vector2 preferred{-1, -1};
    float flexible = 0; // its part of what the others leave over
};

// Places the active elements below its object. Those that were given a size keep it, others get what they like. It
// works once before the next picture whenever something changed, or at once when asked.
class LayoutGroup : public Component, public ILayoutSize {
public:
    static void Describe(ClassInfo<LayoutGroup>& c);

    void SetDirty();
    void Rebuild();
    void RebuildIfDirty() {
        if (dirty) Rebuild();
    }
    // Something about this element changed that the layout around it may care for.
    static void ElementChanged(const SceneObject& element);

    Border padding;
    Vector2 spacing;
    bool fitsContent = false; // takes the size of what it holds
    Vector2 Align() const { return align; }
    void SetAlign(Vector2 value) {
        align = value;
        SetDirty();
    }

    Vector2 PreferredSize(float width) const override { return Measure(width); }
    void OnEnabled() override;
    void OnDisabled() override;
    void OnChildrenChanged() override { SetDirty(); }

protected:
    struct Element {
        RectTransform* rect;
        const LayoutElement* wishes;
    };
    std::vector<Element> Elements() const;
    static Vector2 SizeOf(const Element& element, float width);
    static void Put(const Element& element, Vector2 topLeft, Vector2 size);
    virtual Vector2 Measure(float width) const = 0;
    virtual void Arrange(Vector2 size) = 0;

    Vector2 align{0.5f, 1}; // of the whole in its rectangle, and of elements across the line

private:
    friend void StartInterface(World&);
    static void RebuildAll();
    bool dirty = true;
    Vector2 lastSize;
};

// One after another, from the top or from the left.
class LineLayout : public LayoutGroup {
public:
    static void Describe(ClassInfo<LineLayout>& c);
    bool fill = false;    // elements get the whole width of a column, the whole height of a row
    bool reverse = false; // the last one comes first

protected:
    explicit LineLayout(bool column) : column(column) {}
    Vector2 Measure(float width) const override;
    void Arrange(Vector2 size) override;

private:
    bool column;
};
class ColumnLayout : public LineLayout {
public:
    ColumnLayout() : LineLayout(true) {}
};
class RowLayout : public LineLayout {
public:
    RowLayout() : LineLayout(false) { align.y = 0.5f; }
};

// Equal cells, row by row.
class GridLayout : public LayoutGroup {
public:
    static void Describe(ClassInfo<GridLayout>& c);
    Vector2 cell{100, 100};
    int columns = 0; // 0 = as many as fit

protected:
    Vector2 Measure(float width) const override;
    void Arrange(Vector2 size) override;

private:
    int Columns(float width, size_t count) const;
};

// Gives its object the size that its text, picture or layout likes.
class SizeFitter : public Component {
public:
    static void Describe(ClassInfo<SizeFitter>& c);
    bool width = true, height = true;
    void Fit();
    void OnLateFrame() override { Fit(); }
};

} // namespace engine
