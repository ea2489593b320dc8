/*
 * Turns the screen's safe area into anchors, as fractions of the screen, each time it is enabled
 * and in each frame.
 */
#include "engine/ui/safe_area.h"

#include "engine/draw/screen.h"
#include "engine/ui/mirroring.h"

namespace engine {

void SafeArea::Describe(ClassInfo<SafeArea>& c) {
    c.Base<Component>();
    c.Needs<RectTransform>();
    FIELDS(c, left, right, top, bottom);
}

void SafeArea::Fit() {
    const Vector2 screen{float(std::max(Screen::Width(), 1)), float(std::max(Screen::Height(), 1))};
    const Rect safe = Screen::SafeArea();
    Vector2 low{left ? safe.x / screen.x : 0, bottom ? safe.y / screen.y + covered : 0};
    Vector2 high{right ? safe.Right() / screen.x : 1, top ? safe.Top() / screen.y : 1};
    // Swaps the sides: 0.1 to 1 becomes 0 to 0.9.
    if (Mirroring::At(Object())) std::tie(low.x, high.x) = std::pair(1 - high.x, 1 - low.x);
    RectTransform& rect = *RectTransform::Of(&Object());
    if (rect.AnchorMin() == low && rect.AnchorMax() == high) return;
    // Clears the offsets; it must come first, because it also resets the anchors to 0 and 1.
    rect.Stretch();
    rect.SetAnchors(low, high);
}

} // namespace engine
