/*
 * Draws a room's stretches as bars over the scene and turns finger gestures into edits of their
 * list. Begin notes where the finger went down and which stretch it touched, Drag lays a preview
 * without changing the list, and End and Tap edit the list and save it. Show rebuilds the bars and
 * `shown` from the list, so a pointer from At() doesn't outlive it.
 */
#include "devtools/authoring/stretches.h"

#include "devtools/authoring/project.h"
#include "engine/draw/renderer.h"
#include "hidden_object/hud/hud_outline.h"

constexpr float DrawingUnit = 50; // of a room, for one of the scene
constexpr Vector2 MiddleOfDrawing{960, 410};
constexpr float DrawingWidth = 1920, LowestFree = HudOutline::LowestFree;

// The drawing's y runs downwards, the scene's upwards: scene (2, 1) becomes (1060, 360).
static Vector2 OnDrawing(Vector2 scene) { return MiddleOfDrawing + scene * Vector2{DrawingUnit, -DrawingUnit}; }

static SpotsList::Stretch DrawnBetween(Vector2 start, Vector2 end) {
    constexpr float Level = 24; // a hand that draws a level line misses by so much
    Vector2 a = OnDrawing(start), b = OnDrawing(end);
    a.x = std::clamp(a.x, 0.f, DrawingWidth);
    b.x = std::clamp(b.x, 0.f, DrawingWidth);
    SpotsList::Stretch drawn{.from = {std::min(a.x, b.x), a.y}, .to = {std::max(a.x, b.x), a.y}};
    // The start gives the level. Drawn from y 300 down to 400, a stretch hangs with a headroom of
    // 100; drawn upwards, it stands.
    if (std::abs(a.y - b.y) > Level) {
        drawn.headroom = std::abs(a.y - b.y);
        drawn.hangs = b.y > a.y;
    }
    // A nearly upright line downwards is a hook: both ends fall together in one point.
    if (drawn.hangs && drawn.to.x - drawn.from.x < Level) drawn.from.x = drawn.to.x = a.x;
    return drawn;
}

// As far as it can be moved.
static Vector2 WayOf(const SpotsList::Stretch& stretch, Vector2 start, Vector2 end) {
    const Vector2 way = OnDrawing(end) - OnDrawing(start), least = stretch.from * -1.f;
    // A stretch from 100 to 1500 across may go 100 to the left or 420 to the right. The inner max
    // keeps the upper bound from falling below the lower one, which std::clamp requires.
    return {std::clamp(way.x, least.x, std::max(least.x, DrawingWidth - stretch.to.x)),
            std::clamp(way.y, least.y, std::max(least.y, LowestFree - stretch.to.y))};
}

Stretches::Stretches(const std::string& bundle, Ref<SceneObject> root, Ref<SceneObject> likeThis)
    : file(bundle + "/room/spots.txt"), list(Project::Read(file).value_or("")), root(std::move(root)),
      likeThis(std::move(likeThis)) {
    Show();
}

void Stretches::Clear() {
    while (root && root->ChildCount()) root->Child(0).DestroyNow();
}

void Stretches::Lay(const SpotsList::Stretch& stretch) {
    constexpr float LeastHigh = 20, LeastWide = 16;
    const float high = std::max(stretch.headroom, LeastHigh), wide = std::max(stretch.to.x - stretch.from.x, LeastWide);
    const float top = stretch.from.y - (stretch.hangs ? 0 : high), bottom = stretch.to.y + (stretch.hangs ? high : 0);
    const Vector2 middle{(stretch.from.x + stretch.to.x) / 2, (top + bottom) / 2}, size{wide, bottom - top};
    SceneObject& bar = *Clone(*likeThis, root.Get());
    bar.SetActive(true);
    bar.SetPosition(Vector3((middle - MiddleOfDrawing) * Vector2{1 / DrawingUnit, -1 / DrawingUnit}));
    bar.Get<engine::SpriteRenderer>()->SetSize(size / DrawingUnit);
    const auto edge = bar.Find("edge")->Get<engine::SpriteRenderer>();
    edge->SetSize({wide / DrawingUnit, edge->Size().y});
    // The edge marks the line itself: at the top of a hanging bar, at the foot of a standing one.
    edge->Object().SetLocalPosition({0, (stretch.hangs ? size.y : -size.y) / DrawingUnit / 2, 0});
}

void Stretches::Show() {
    Clear();
    shown = list.Stretches();
    for (const SpotsList::Stretch& stretch : shown) Lay(stretch);
}

void Stretches::Save() {
    Project::Write(file, list.Text());
    Show();
}

const SpotsList::Stretch* Stretches::At(Vector2 place) const {
    constexpr float Near = 14;
    const Vector2 at = OnDrawing(place);
    // The line and 14 units around it count, not the headroom, so a new stretch can begin in the
    // space above another.
    const auto found = std::ranges::find_if(shown, [&](const SpotsList::Stretch& stretch) {
        return at.x > stretch.from.x - Near && at.x < stretch.to.x + Near && at.y > stretch.from.y - Near &&
               at.y < stretch.to.y + Near;
    });
    return found == shown.end() ? nullptr : &*found;
}

void Stretches::Begin(Vector2 place) {
    start = place;
    const SpotsList::Stretch* touched = At(place);
    // A copy, because Drag rebuilds `shown`.
    held = touched ? std::optional(*touched) : std::nullopt;
}

void Stretches::Drag(Vector2 place) {
    // Takes away the preview that the last Drag laid.
    Show();
    SpotsList::Stretch moved = held ? *held : DrawnBetween(start, place);
    const Vector2 way = held ? WayOf(*held, start, place) : Vector2();
    moved.from += way;
    moved.to += way;
    Lay(moved);
}

bool Stretches::End(Vector2 place) {
    const SpotsList::Stretch drawn = DrawnBetween(start, place);
    // WayOf keeps a held stretch within bounds; a new one is judged by the height at which it was
    // begun.
    const bool isFree = held || (drawn.from.y >= 0 && drawn.from.y <= LowestFree);
    if (held)
        list.Move(*held, WayOf(*held, start, place));
    else if (isFree)
        list.Add(drawn);
    Save();
    return isFree;
}

void Stretches::Tap(Vector2 place) {
    const SpotsList::Stretch* touched = At(place);
    if (!touched) return;
    list.Remove(*touched);
    Save();
}
