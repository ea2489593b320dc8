#pragma once
#include "engine/ui/layout_group.h"
#include "prelude.h"

// Layouts that work only when their owner asks, for lists that are filled and emptied at once.
namespace ControlledLayout {

class UIControlledLayout : public Component {
public:
    static void Describe(ClassInfo<UIControlledLayout>& c);
    virtual void CalculateLayout() { dirty = false; }

    void AddChild(const Ref<engine::RectTransform>& child) {
        rectChildren.push_back(child);
        dirty = true;
    }
    void RemoveChild(const Ref<engine::RectTransform>& child) {
        std::erase(rectChildren, child);
        dirty = true;
    }
    void Clear() {
        rectChildren.clear();
        dirty = true;
    }
    // All active children as they are now.
    void GetChilds();
    Vector2 GetTotalSize() const { return totalSize; }

    void OnEnabled() override {
        if (dirty) CalculateLayout();
    }

protected:
    // Where a block of this size begins: from the left, and from the top.
    Vector2 GetStartOffset(Vector2 required) const;

    std::vector<Ref<engine::RectTransform>> rectChildren;
    engine::Border padding;
    Vector2 align{0, 0}; // 0,0: at the upper left; 1,1: at the lower right
    Vector2 totalSize;   // with the padding

private:
    bool dirty = false;
};

// Equal cells.
class UIControlledGrid : public UIControlledLayout {
public:
    enum class Corner { UpperLeft, UpperRight, LowerLeft, LowerRight };
    enum class Axis { Horizontal, Vertical }; // fills rows first, or columns
    enum class Constraint { Flexible, FixedColumnCount, FixedRowCount };
    static void Describe(ClassInfo<UIControlledGrid>& c);
    void CalculateLayout() override;

private:
    Vector2 cellSize{100, 100}, spacing;
    Corner startCorner = Corner::UpperLeft;
    Axis startAxis = Axis::Horizontal;
    Constraint constraint = Constraint::Flexible;
    int constraintCount = 2;
    bool resizeContainer = true; // in the direction that isn't fixed
};
void Describe(EnumNames<UIControlledGrid::Corner>& names);
void Describe(EnumNames<UIControlledGrid::Axis>& names);
void Describe(EnumNames<UIControlledGrid::Constraint>& names);

} // namespace ControlledLayout
