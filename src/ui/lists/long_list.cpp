/*
 * Shows a long list with rows only for the items inside the window. Arrange measures all items
 * into tops and starts afresh; Update compares the span in sight with first and end, frees rows
 * that left it and fills those that entered. Call Arrange after items or heights change, and
 * before the first ScrollTo, which reads tops.
 */
#include "ui/lists/long_list.h"

using engine::RectTransform;

void RowsInSight::Describe(ClassInfo<RowsInSight>& c) {
    c.Base<Component>();
    c.Needs<RectTransform>();
    FIELDS(c, elementsRoot, space);
}

void RowsInSight::OnCreated() {
    if (!elementsRoot) elementsRoot = &Object();
}

void RowsInSight::Arrange() {
    if (!elementsRoot) return; // the window has never been open: its first frame arranges the rows
    width = Width();
    tops.assign(1, space);
    // One entry more than there are items: heights 50 and 80 with space 10 give 10, 70, 160, the
    // last being the full height.
    for (int i = 0; i < Count(); ++i) tops.push_back(tops.back() + HeightAt(i) + space);
    RectTransform::Of(elementsRoot.Get())->SetHeight(Count() > 0 ? tops.back() : 0);
    FreeRows(0, 0);
    first = end = 0;
    Update();
    // Needed here too, as Update returns before its own call when the span is empty.
    HideFreeRows();
}

void RowsInSight::Update() {
    const RectTransform& content = *RectTransform::Of(elementsRoot.Get());
    const RectTransform* window = RectTransform::Of(elementsRoot->Parent());
    if (!window) return;
    if (content.Width() != width) return Arrange(); // the screen was turned
    const Rect area = window->LocalRect();
    const float hidden = content.Object().LocalPosition().y + content.LocalRect().Top() - area.Top();
    // The last row that starts at or above y: with tops 10, 70, 160, y = 100 gives row 1. Above
    // the first top it gives -1, hence the clamp.
    const auto rowAt = [&](float y) { return int(std::ranges::upper_bound(tops, y) - tops.begin()) - 1; };
    const int from = std::clamp(rowAt(hidden), 0, Count());
    const int to = area.height > 0 ? std::clamp(rowAt(hidden + area.height) + 1, from, Count()) : from;
    if (from == first && to == end) return;

    FreeRows(from, to);
    for (int i = from; i < to; ++i) {
        if (i >= first && i < end) continue;
        RectTransform& row = FillRow(i);
        // One without a width of its own fills the list.
        const float left = row.HasOwnWidth() ? 0.5f : 0, right = row.HasOwnWidth() ? 0.5f : 1;
        const float height = tops[size_t(i) + 1] - tops[size_t(i)] - space;
        const float across = row.HasOwnWidth() ? row.Width() : 0;
        row.SetAnchors({left, 1}, {right, 1});
        row.SetByLayout({across, height});
        // Tops count downwards and y upwards; the rest moves from the row's top edge to its pivot.
        row.SetAnchoredPosition({across * (row.Pivot().x - 0.5f), -tops[size_t(i)] - height * (1 - row.Pivot().y)});
    }
    first = from;
    end = to;
    HideFreeRows();
}

void RowsInSight::ScrollTo(int index) {
    const Ref<engine::ScrollRect> scroll = elementsRoot->GetInParents<engine::ScrollRect>();
    const float room = tops.back() - scroll->Transform().Height();
    if (index < 0 || index >= Count() || room <= 0) return;
    // Position 1 is the top. With those tops and a window of 100, room is 60, and row 1 gives 1 -
    // 60 / 60 = 0, the bottom.
    scroll->SetVerticalPosition(1 - std::clamp((tops[size_t(index)] - space) / room, 0.f, 1.f));
    Update();
}
