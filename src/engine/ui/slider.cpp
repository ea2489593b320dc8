/*
 * Lets a finger choose a value along a bar, either in a range of its own or as the place of a
 * scrollbar's handle. Along turns the pointer's position into a fraction, SetValue limits the
 * value and raises onChange, and Span shows the outcome by moving the anchors of the parts. The
 * quiet setters skip the event, for values that come from code or a layout.
 */
#include "engine/ui/slider.h"

#include "engine/ui/theme.h"

namespace engine {
namespace {

bool IsUpright(Direction d) { return d == Direction::BottomToTop || d == Direction::TopToBottom; }
bool IsReversed(Direction d) { return d == Direction::RightToLeft || d == Direction::TopToBottom; }

// Stretches or places a part between two fractions of its parent, in the bar's direction.
void Span(const Ref<RectTransform>& part, Direction direction, float from, float to) {
    if (!part) return;
    // Mirrors the stretch within 0 to 1: 0 to 0.3 becomes 0.7 to 1.
    if (IsReversed(direction)) std::tie(from, to) = std::pair(1 - to, 1 - from);
    Vector2 low = part->AnchorMin(), high = part->AnchorMax();
    (IsUpright(direction) ? low.y : low.x) = from;
    (IsUpright(direction) ? high.y : high.x) = to;
    part->SetAnchors(low, high);
}

// Where along a rectangle the finger is, 0 to 1 or beyond.
float Along(const RectTransform& bar, Direction direction, const PointerEvent& e) {
    const Canvas* canvas = Canvas::RootOf(bar.Object());
    if (!canvas) return 0;
    const Rect area = bar.LocalRect();
    const Vector2 at = bar.ToLocal(canvas->ScreenToWorld(e.position));
    const float fraction = IsUpright(direction) ? (at.y - area.y) / std::max(area.height, 1.f)
                                                : (at.x - area.x) / std::max(area.width, 1.f);
    return IsReversed(direction) ? 1 - fraction : fraction;
}

} // namespace

void Describe(EnumNames<Direction>& e) {
    e.Add("leftToRight", Direction::LeftToRight).Add("rightToLeft", Direction::RightToLeft);
    e.Add("bottomToTop", Direction::BottomToTop).Add("topToBottom", Direction::TopToBottom);
}

// ---- Slider

void Slider::Describe(ClassInfo<Slider>& c) {
    c.Base<Control>();
    FIELDS(c, min, max, whole);
    c.Property("value", &Slider::Value, &Slider::SetValueQuietly);
    FIELDS(c, direction, fill, handle, handleless, onChange);
    METHODS(c, SetValue);
}

void Slider::MakeParts() {
    sinks = 0;
    const Ref<Image> image = Get<Image>();
    // Default parts are made only for a bare image; a sprite, fill or handle that is already there
    // is left as it is.
    if (fill || handle || !image || image->GetSprite()) return;
    const bool upright = IsUpright(direction);
    image->SetSprite(Theme::Picture(handleless ? "progress_bar" : "slider_bar"));
    const float thick = image->NativeSize().y;
    if (Transform().IsUnsized()) Transform().SetSizeDelta(upright ? Vector2{thick, 320} : Vector2{320, thick});

    RectTransform& track = Theme::AddPart(Object(), "track");
    const Ref<Image> filling = Theme::AddImage(track.Object(), "fill", handleless ? "progress_fill" : "slider_fill");
    // Centres the fill in the thickness of the bar: 40 against 24 leaves 8 on each side.
    const float margin = std::max(0.f, (thick - filling->NativeSize().y) / 2);
    track.Stretch(margin, margin, margin, margin);
    filling->Transform().Stretch();
    fill = &filling->Transform();
    if (handleless) return;
    const Ref<Image> knob = Theme::AddImage(track.Object(), "handle", "slider_handle");
    knob->SetNativeSize();
    handle = &knob->Transform();
}

void Slider::OnEnabled() {
    Control::OnEnabled();
    // A value set before this was stored as it came, so it is brought into the range here.
    value = Clamped(value);
    ShowValue();
}

float Slider::Clamped(float v) const {
    // The inner max keeps the bounds in order, as std::clamp requires; if max is below min, min is
    // the result.
    v = std::clamp(v, min, std::max(min, max));
    return whole ? std::round(v) : v;
}

void Slider::SetRange(float newMin, float newMax) {
    min = newMin;
    max = newMax;
    SetValue(value);
    // SetValue does nothing if the value still fits, yet the same value may stand elsewhere in the
    // new range.
    ShowValue();
}

void Slider::SetValueQuietly(float v) {
    value = IsActive() ? Clamped(v) : v; // before it is active, its range may not be known yet
    ShowValue();
}

void Slider::SetValue(float v) {
    v = Clamped(v);
    // Compared after clamping, so dragging on beyond an end raises no more events. The value is
    // stored and shown before listeners hear of it.
    if (v == value) return;
    SetValueQuietly(v);
    onChange.Raise(*this, v, v);
}

void Slider::ShowValue() {
    const float at = Fraction();
    // The fill reaches from 0 to the value and is switched off at 0. The handle gets both anchors
    // at one point, so it moves without being stretched along the bar.
    Span(fill, direction, 0, at);
    if (fill) fill->Object().SetActive(at > 0);
    Span(handle, direction, at, at);
}

void Slider::Follow(const PointerEvent& e) {
    // The fraction may lie beyond 0 to 1, which SetValue takes care of. A quarter of the way from
    // 10 to 30 gives 15.
    if (Works()) SetValue(min + (max - min) * Along(Transform(), direction, e));
}

void Slider::OnPointerDown(PointerEvent& e) {
    Control::OnPointerDown(e);
    Follow(e);
}

void Slider::OnDrag(PointerEvent& e) { Follow(e); }

// ---- Scrollbar

void Scrollbar::Describe(ClassInfo<Scrollbar>& c) {
    c.Base<Control>();
    c.Property("value", &Scrollbar::Value, &Scrollbar::SetValueQuietly);
    c.Property("handleSize", &Scrollbar::Size, &Scrollbar::SetSize);
    FIELDS(c, direction, handle, onChange);
}

void Scrollbar::MakeParts() {
    sinks = 0;
    const Ref<Image> image = Get<Image>();
    if (handle || !image || image->GetSprite()) return;
    image->SetSprite(Theme::Picture("scrollbar"));
    const Ref<Image> knob = Theme::AddImage(Object(), "handle", "scrollbar_handle");
    knob->Transform().Stretch();
    handle = &knob->Transform();
}

void Scrollbar::OnEnabled() {
    Control::OnEnabled();
    ShowValue();
}

void Scrollbar::SetValueQuietly(float v) {
    v = std::clamp(v, 0.f, 1.f);
    if (v == value) return;
    value = v;
    ShowValue();
}

void Scrollbar::SetValue(float v) {
    v = std::clamp(v, 0.f, 1.f);
    if (v == value) return;
    SetValueQuietly(v);
    onChange.Raise(*this, v, v);
}

void Scrollbar::SetSize(float v) {
    v = std::clamp(v, 0.f, 1.f);
    if (v == size) return;
    size = v;
    ShowValue();
}

// Unlike a slider's handle, this one is stretched between two anchors, so its length shows the
// size.
void Scrollbar::ShowValue() { Span(handle, direction, HandleStart(), HandleStart() + HandleLength()); }

float Scrollbar::At(const PointerEvent& e) const { return Along(Transform(), direction, e); }

void Scrollbar::OnPointerDown(PointerEvent& e) {
    Control::OnPointerDown(e);
    const float held = At(e) - HandleStart();
    // Pressed on the handle, it is held where it was touched and doesn't jump. With a handle from
    // 0.4 to 0.6, a press at 0.45 gives a grip of 0.05. A press beside it gives 0.1, so the
    // handle's middle comes to the finger.
    grip = held >= 0 && held <= HandleLength() ? held : HandleLength() / 2;
    OnDrag(e);
}

void Scrollbar::OnDrag(PointerEvent& e) {
    // The value is the handle's start as a part of the way it can travel. With length 0.2, grip
    // 0.1 and the finger at 0.5, that is 0.4 / 0.8 = 0.5. At size 1 there is nothing to scroll,
    // and the drag is ignored.
    if (Works() && size < 1) SetValue((At(e) - grip) / (1 - HandleLength()));
}

} // namespace engine
