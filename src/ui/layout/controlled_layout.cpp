/*
 * Places children in a grid of equal cells when CalculateLayout is called. The children come from
 * GetChilds or AddChild and stay listed between calls, so a changed hierarchy has to be collected
 * again. The grid works out its columns and rows, may resize its own container, and then sets each
 * child by its insets from the left and top edges.
 */
#include "ui/layout/controlled_layout.h"

namespace ControlledLayout {

void UIControlledLayout::Describe(ClassInfo<UIControlledLayout>& c) {
    c.Base<Component>();
    FIELDS(c, rectChildren, padding, align);
}

void UIControlledLayout::GetChilds() {
    Clear();
    for (SceneObject* child : Object().Children()) {
        const auto wishes = child->Get<engine::LayoutElement>();
        if (child->IsPresent() && child->IsActiveSelf() && !(wishes && wishes->Ignored()))
            AddChild(engine::RectTransform::Of(child));
    }
}

Vector2 UIControlledLayout::GetStartOffset(Vector2 required) const {
    const Vector2 size = engine::RectTransform::Of(&Object())->Size();
    // What the block and the padding leave free, shared out by align. With a width of 500, a block
    // of 320 and padding of 10 on each side, 160 is left; align.x of 0.5 starts the block at 10 +
    // 80 = 90.
    const Vector2 left = size - required - Vector2{padding.left + padding.right, padding.top + padding.bottom};
    return Vector2{padding.left, padding.top} + left * align;
}

void Describe(EnumNames<UIControlledGrid::Corner>& names) {
    using Corner = UIControlledGrid::Corner;
    names.Add("UpperLeft", Corner::UpperLeft).Add("UpperRight", Corner::UpperRight);
    names.Add("LowerLeft", Corner::LowerLeft).Add("LowerRight", Corner::LowerRight);
}
void Describe(EnumNames<UIControlledGrid::Axis>& names) {
    names.Add("Horizontal", UIControlledGrid::Axis::Horizontal).Add("Vertical", UIControlledGrid::Axis::Vertical);
}
void Describe(EnumNames<UIControlledGrid::Constraint>& names) {
    using Constraint = UIControlledGrid::Constraint;
    names.Add("Flexible", Constraint::Flexible).Add("FixedColumnCount", Constraint::FixedColumnCount);
    names.Add("FixedRowCount", Constraint::FixedRowCount);
}

void UIControlledGrid::Describe(ClassInfo<UIControlledGrid>& c) {
    c.Base<UIControlledLayout>();
    FIELDS(c, cellSize, spacing, startCorner, startAxis, constraint, constraintCount, resizeContainer);
}

void UIControlledGrid::CalculateLayout() {
    UIControlledLayout::CalculateLayout();
    std::erase_if(rectChildren, [](const auto& child) { return !child; });
    engine::RectTransform& own = *engine::RectTransform::Of(&Object());
    const int count = int(rectChildren.size());
    const Vector2 step = cellSize + spacing, around{padding.left + padding.right, padding.top + padding.bottom};
    const auto fit = [](float room, float each) {
        // The small addition keeps a rounding error from costing a cell that fits exactly. One
        // cell is the least, however narrow the room.
        return each <= 0 ? std::numeric_limits<int>::max() : std::max(1, int(std::floor((room + 0.001f) / each)));
    };
    // Rounds up: 7 things with 3 in each need 3 rows.
    const auto rowsOf = [](int things, int inEach) { return (things + inEach - 1) / std::max(inEach, 1); };

    // Which of these is given decides which one follows.
    const int fixed = std::max(constraintCount, 1);
    int columns = fixed, rows = fixed;
    if (constraint == Constraint::FixedColumnCount)
        rows = rowsOf(count, columns);
    else if (constraint == Constraint::FixedRowCount)
        columns = rowsOf(count, rows);
    else {
        // The last cell has no spacing behind it, so one spacing is added to the room: 320 wide
        // with cells of 100 and spacing of 10 gives 330 / 110 = 3 columns.
        columns = fit(own.Width() - around.x + spacing.x, step.x);
        rows = rowsOf(count, columns);
    }
    const int tellColumns = constraint == Constraint::Flexible ? 1 : columns;
    totalSize = around + step * Vector2{float(tellColumns), float(rows)} - spacing;
    // Has to come before GetStartOffset, which reads the container's size.
    if (resizeContainer && constraint == Constraint::FixedRowCount) own.SetWidth(totalSize.x);
    if (resizeContainer && constraint == Constraint::FixedColumnCount) own.SetHeight(totalSize.y);
    // Without children a fixed row count gives zero columns, and the clamp to at least 1 below
    // would have crossed bounds.
    if (count == 0) return;
    // Until here rows was the number needed; from here it is the number that fits the height,
    // which is the length of a line when columns are filled first.
    if (constraint == Constraint::Flexible) rows = fit(own.Height() - around.y + spacing.y, step.y);

    const bool across = startAxis == Axis::Horizontal;
    const int inLine = across ? columns : rows, lines = rowsOf(count, inLine);
    // Only cells in use count for the alignment: 2 children in a grid of 5 columns, filled by
    // rows, are aligned as a block 2 wide.
    const int usedColumns = across ? std::min(columns, count) : std::clamp(lines, 1, columns);
    const int usedRows = across ? std::clamp(lines, 1, std::max(rows, 1)) : std::min(rows, count);
    const Vector2 start = GetStartOffset(step * Vector2{float(usedColumns), float(usedRows)} - spacing);
    for (int i = 0; i < count; ++i) {
        int x = across ? i % inLine : i / inLine, y = across ? i / inLine : i % inLine;
        // Mirrors within the used block: with 3 used columns, child 3 has x = 0 and moves to x =
        // 2.
        if (startCorner == Corner::UpperRight || startCorner == Corner::LowerRight) x = usedColumns - 1 - x;
        if (startCorner == Corner::LowerLeft || startCorner == Corner::LowerRight) y = usedRows - 1 - y;
        engine::RectTransform& child = *rectChildren[size_t(i)];
        using Edge = engine::RectTransform::Edge;
        child.SetInsetAndSize(Edge::Left, start.x + step.x * float(x), cellSize.x);
        child.SetInsetAndSize(Edge::Top, start.y + step.y * float(y), cellSize.y);
    }
}

} // namespace ControlledLayout
