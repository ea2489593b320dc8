/*
 * Arranges the children of a rectangle in rows, columns or grids, and fits rectangles to their
 * content. A change to an element marks the group around it, and through SetDirty the groups
 * further out. RebuildAll then rebuilds what is marked or has changed size: Measure says how much
 * room the content needs, Arrange hands each element to Put. Enabled groups stand in one shared
 * list. Measure and Arrange must follow the same rules for sizes and gaps, or the alignment goes
 * wrong.
 */
#include "engine/ui/layout_group.h"

#include "engine/text/number.h"
#include "engine/ui/canvas.h"
#include "engine/ui/upright.h"

#include <span>

namespace engine {

void Describe(ClassInfo<Border>& c) {
    FIELDS(c, left, bottom, right, top);
    c.Text(
        [](Border& b, std::string_view text) {
            // One number serves all four sides, and four are left, bottom, right, top, the order
            // in which they are written out below. Any other count is refused and leaves the
            // border as it was.
            float v[4];
            const size_t count = ParseNumbers(text, v);
            if (count == 1) b = {v[0], v[0], v[0], v[0]};
            if (count == 4) b = {v[0], v[1], v[2], v[3]};
            return count == 1 || count == 4;
        },
        [](const Border& b) {
            std::string text;
            for (const float v : {b.left, b.bottom, b.right, b.top}) text += (text.empty() ? "" : ",") + NumberText(v);
            return text;
        });
}

// Holds bare pointers to the enabled groups, so OnDisabled has to take each one out before it goes
// away.
static std::vector<LayoutGroup*>& Groups() {
    static std::vector<LayoutGroup*> all;
    return all;
}

// ---- LayoutElement

void LayoutElement::Describe(ClassInfo<LayoutElement>& c) {
    c.Base<Component>();
    c.Needs<RectTransform>();
    FIELDS(c, ignore, preferred, flexible);
}

void LayoutElement::SetIgnored(bool value) {
    ignore = value;
    LayoutGroup::ElementChanged(Object());
}

void LayoutElement::SetPreferred(Vector2 size) {
    preferred = size;
    LayoutGroup::ElementChanged(Object());
}

// ---- LayoutGroup

void LayoutGroup::Describe(ClassInfo<LayoutGroup>& c) {
    c.Base<Component>();
    c.Needs<RectTransform>();
    FIELDS(c, padding, spacing, fitsContent);
    c.Property("align", &LayoutGroup::Align, &LayoutGroup::SetAlign);
    METHODS(c, Rebuild);
}

void LayoutGroup::OnEnabled() {
    // Through this pointer on the rectangle ElementChanged finds the group from one of its
    // children.
    RectTransform::Of(&Object())->layout = this;
    Groups().push_back(this);
    SetDirty();
}

void LayoutGroup::OnDisabled() {
    if (RectTransform* rect = RectTransform::Of(&Object())) rect->layout = nullptr;
    std::erase(Groups(), this);
}

void LayoutGroup::SetDirty() {
    // A group that is already marked has told those around it. One that was never arranged still
    // has a last size of zero and passes the news on even if marked.
    if (dirty && lastSize != Vector2()) return;
    dirty = true;
    ElementChanged(Object());
}

void LayoutGroup::ElementChanged(const SceneObject& element) {
    const RectTransform* around = RectTransform::Of(element.Parent());
    // Only the direct parent is asked, so the news stops at the first one without a group.
    if (around && around->layout) around->layout->SetDirty();
}

void LayoutGroup::RebuildAll() {
    // Outer ones first, since they decide how large the inner ones are; those may change what the outer ones need.
    for (int round = 0; round < 4; ++round) {
        bool any = false;
        // Goes by index and reads the size anew each time, because rebuilding may enable or
        // disable groups and so change the list.
        for (size_t i = 0; i < Groups().size(); ++i) {
            LayoutGroup* group = Groups()[i];
            // A group is also due when its size differs from the one it was last arranged for,
            // though nobody marked it. What is still due after the fourth round waits for the next
            // call.
            if (!group->dirty && RectTransform::Of(&group->Object())->Size() == group->lastSize) continue;
            Guard(group, [=] { group->Rebuild(); });
            any = true;
        }
        if (!any) return;
    }
}

void LayoutGroup::Rebuild() {
    // Cleared before the work, since SetDirty returns early on a marked group and a change made
    // meanwhile would not reach the group around it.
    dirty = false;
    RectTransform& rect = *RectTransform::Of(&Object());
    if (fitsContent) {
        // A side that its parent stretches stays as it is.
        const bool wide = rect.AnchorMin().x == rect.AnchorMax().x, tall = rect.AnchorMin().y == rect.AnchorMax().y;
        // A width of 0 asks for the size without any limit; a stretched width is passed on, so
        // that the height suits it.
        const Vector2 liked = Measure(wide ? 0 : rect.Width());
        rect.SetByLayout({wide ? liked.x : rect.SizeDelta().x, tall ? liked.y : rect.SizeDelta().y});
    }
    // Taken after fitting, or RebuildAll would see the group's own new size as a change.
    lastSize = rect.Size();
    Arrange(lastSize);
    dirty = false; // arranging its children has marked it again
}

std::vector<LayoutGroup::Element> LayoutGroup::Elements() const {
    std::vector<Element> elements;
    for (SceneObject* child : Object().Children()) {
        if (!child->IsPresent() || !child->IsActiveSelf()) continue;
        RectTransform* rect = RectTransform::Of(child);
        const LayoutElement* wishes = child->Get<LayoutElement>().Get();
        if (rect && !(wishes && wishes->ignore)) elements.push_back({rect, wishes});
    }
    return elements;
}

Vector2 LayoutGroup::SizeOf(const Element& element, float width) {
    Vector2 size = element.rect->Size();
    // A side with a size of its own keeps it; only the others follow what the content likes.
    if (!element.rect->HasOwnWidth() || !element.rect->HasOwnHeight()) {
        if (const auto liking = element.rect->Get<ILayoutSize>()) {
            const bool own = element.rect->HasOwnWidth();
            const Vector2 liked = liking->PreferredSize(own ? size.x : width);
            // The limit counts only above 0: content that likes 300 gets 200 in a width of 200,
            // and 300 in a width of 0.
            if (!own) size.x = width > 0 ? std::min(liked.x, width) : liked.x;
            if (!element.rect->HasOwnHeight()) size.y = liked.y;
        }
    }
    // Negative means no wish, while 0 is a real one. A wish comes last and is not cut to the
    // available width.
    if (element.wishes && element.wishes->preferred.x >= 0) size.x = element.wishes->preferred.x;
    if (element.wishes && element.wishes->preferred.y >= 0) size.y = element.wishes->preferred.y;
    return size;
}

void LayoutGroup::Put(const Element& element, Vector2 topLeft, Vector2 size) {
    RectTransform& rect = *element.rect;
    rect.SetAnchors({0, 1}, {0, 1});
    rect.SetByLayout(size);
    const Vector2 pivot = rect.Pivot();
    // The top left is counted downwards, but positions run upwards from the parent's top left
    // corner. For (10, 20), size 100x40 and a pivot in the middle this gives (60, -40).
    rect.SetAnchoredPosition({topLeft.x + size.x * pivot.x, -topLeft.y - size.y * (1 - pivot.y)});
}

// ---- Rows and columns. What runs along the line is called main, the other direction cross.

void LineLayout::Describe(ClassInfo<LineLayout>& c) {
    c.Base<LayoutGroup>();
    FIELDS(c, fill, reverse);
}

// One line whose elements have these sizes. What takes no room needs no gap either.
static Vector2 SizeOfLine(std::span<const Vector2> sizes, bool column, Vector2 spacing) {
    Vector2 total;
    int count = 0;
    for (const Vector2 size : sizes) {
        // Only elements with some length count for gaps: a row of 50, 0 and 30 with spacing 10 is
        // 90 long, not 100.
        count += (column ? size.y : size.x) > 0;
        if (column)
            total = {std::max(total.x, size.x), total.y + size.y};
        else
            total = {total.x + size.x, std::max(total.y, size.y)};
    }
    (column ? total.y : total.x) += float(std::max(count - 1, 0)) * (column ? spacing.y : spacing.x);
    return total;
}

Vector2 LineLayout::Measure(float width) const {
    // At least 1, because SizeOf would take 0 for no limit.
    const float inner = width > 0 ? std::max(width - padding.left - padding.right, 1.f) : 0;
    std::vector<Vector2> sizes;
    for (const Element& e : Elements()) sizes.push_back(SizeOf(e, column ? inner : 0));
    const size_t most = Upright::MostInLine(Object());
    Vector2 total;
    // Five elements with three to a line make lines of three and two. The lines of a column stand
    // side by side, those of a row one below the other.
    for (size_t i = 0; i < sizes.size(); i += most) {
        const Vector2 line = SizeOfLine(std::span(sizes).subspan(i, std::min(most, sizes.size() - i)), column, spacing);
        const Vector2 gap = i > 0 ? spacing : Vector2();
        if (column)
            total = {total.x + gap.x + line.x, std::max(total.y, line.y)};
        else
            total = {std::max(total.x, line.x), total.y + gap.y + line.y};
    }
    return total + Vector2{padding.left + padding.right, padding.bottom + padding.top};
}

void LineLayout::Arrange(Vector2 size) {
    std::vector<Element> elements = Elements();
    if (reverse) std::reverse(elements.begin(), elements.end());
    // What a line has for itself, and where that begins. From the top left corner; align counts from the bottom left.
    Vector2 inner{size.x - padding.left - padding.right, size.y - padding.bottom - padding.top};
    Vector2 corner{padding.left, padding.top};
    std::vector<Vector2> sizes;
    for (const Element& e : elements) sizes.push_back(SizeOf(e, column ? inner.x : 0));
    const size_t most = Upright::MostInLine(Object());
    const bool goesOn = elements.size() > most;
    if (goesOn) { // both lines together stand where one alone would
        // The room that all lines leave free, of which only the part across them is used here.
        // Each line then gets just its own thickness as inner, so elements align within their
        // line.
        const Vector2 rest = size - Measure(size.x);
        (column ? corner.x : corner.y) += column ? rest.x * align.x : rest.y * (1 - align.y);
    }
    const float gap = column ? spacing.y : spacing.x;
    for (size_t first = 0; first < elements.size(); first += most) {
        const size_t end = std::min(first + most, elements.size());
        const Vector2 line = SizeOfLine(std::span(sizes).subspan(first, end - first), column, spacing);
        if (goesOn) (column ? inner.x : inner.y) = column ? line.x : line.y;
        float flexible = 0;
        for (size_t i = first; i < end; ++i) flexible += elements[i].wishes ? elements[i].wishes->Flexible() : 0;
        const float left = column ? inner.y - line.y : inner.x - line.x;
        float at = column ? corner.y : corner.x;
        // Without flexible elements the free length goes before the first one: 60 left in a column
        // with align.y 0.5 moves it down by 30. With flexible ones the line begins at the corner,
        // as they use up the rest.
        if (flexible <= 0) at += left * (column ? 1 - align.y : align.x);
        for (size_t i = first; i < end; ++i) {
            Vector2 s = sizes[i];
            // The rest is shared by weight: of 100 left, weights 1 and 3 get 25 and 75. If the
            // line is too long already, nothing shrinks.
            if (flexible > 0 && left > 0 && elements[i].wishes)
                (column ? s.y : s.x) += left * elements[i].wishes->Flexible() / flexible;
            if (fill) (column ? s.x : s.y) = column ? inner.x : inner.y;
            if (column)
                Put(elements[i], {corner.x + (inner.x - s.x) * align.x, at}, s);
            else
                Put(elements[i], {at, corner.y + (inner.y - s.y) * (1 - align.y)}, s);
            // Follows SizeOfLine, where an element without length takes no gap.
            if (const float along = column ? s.y : s.x; along > 0) at += along + gap;
        }
        (column ? corner.x : corner.y) += column ? inner.x + spacing.x : inner.y + spacing.y;
    }
}

// ---- Grid

void GridLayout::Describe(ClassInfo<GridLayout>& c) {
    c.Base<LayoutGroup>();
    FIELDS(c, cell, columns);
}

int GridLayout::Columns(float width, size_t count) const {
    if (columns > 0) return columns;
    // Without a limit all stand in one row. The result is at least 1 for an empty grid too, as the
    // callers divide by it.
    if (width <= 0) return std::max(int(count), 1);
    // The last column needs no gap, so one is added to the width: 320 with cells of 100 and
    // spacing 10 gives 330 / 110 = 3 columns. The small extra keeps rounding from turning that
    // into 2.
    const float inner = width - padding.left - padding.right + spacing.x + 0.001f;
    return std::max(int(inner / std::max(cell.x + spacing.x, 1.f)), 1);
}

Vector2 GridLayout::Measure(float width) const {
    const size_t count = Elements().size();
    // Rows are rounded up: 7 elements with 3 across need (7 + 2) / 3 = 3. An empty grid has none,
    // and the limit at 0 below keeps its missing gap from eating into the padding.
    const int across = Columns(width, count), rows = (int(count) + across - 1) / across;
    const float wide = float(std::min<int>(across, int(count)));
    return {padding.left + padding.right + std::max(wide * (cell.x + spacing.x) - spacing.x, 0.f),
            padding.top + padding.bottom + std::max(float(rows) * (cell.y + spacing.y) - spacing.y, 0.f)};
}

void GridLayout::Arrange(Vector2 size) {
    const std::vector<Element> elements = Elements();
    const int across = Columns(size.x, elements.size());
    const Vector2 rest = size - Measure(size.x);
    const Vector2 start{padding.left + rest.x * align.x, padding.top + rest.y * (1 - align.y)};
    for (size_t i = 0; i < elements.size(); ++i) {
        // Element 4 with 3 across stands in column 1 of row 1, both counted from 0. Each element
        // gets the cell's size, whatever it likes itself.
        const Vector2 place{float(int(i) % across), float(int(i) / across)};
        Put(elements[i], start + place * (cell + spacing), cell);
    }
}

// ---- SizeFitter

void SizeFitter::Describe(ClassInfo<SizeFitter>& c) {
    c.Base<Component>();
    c.Needs<RectTransform>();
    FIELDS(c, width, height);
    METHODS(c, Fit);
}

void SizeFitter::Fit() {
    const Ref<ILayoutSize> liking = Get<ILayoutSize>();
    RectTransform& rect = *RectTransform::Of(&Object());
    if (!liking) return;
    // If the width is fitted too, the content is asked without a limit; otherwise it says how high
    // it wants to be at the present width.
    const Vector2 now = rect.Size(), liked = liking->PreferredSize(width ? 0 : now.x);
    const Vector2 size{width ? liked.x : now.x, height ? liked.y : now.y};
    if (size != now) rect.SetSize(size);
}

} // namespace engine
