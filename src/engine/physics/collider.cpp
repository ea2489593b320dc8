/*
 * Gives each collider its geometry and answers whether two of a kind touch. Flat shapes supply an
 * outline, which Collider2D moves into the world and keeps until the shape or its object's
 * placement changes; all flat tests work on those corners. Solid shapes supply a core and a
 * rounding, worked out anew at each question, and Collider3D measures everything from the nearest
 * point of that core. Being enabled or disabled enters a collider in the list of Physics or takes
 * it out.
 */
#include "engine/physics/collider.h"

#include "engine/base/polygon.h"
#include "engine/draw/renderer.h"
#include "engine/physics/physics.h"

namespace engine {
namespace {

// The rectangle of an object's sprite round its place; empty without one.
Rect SpriteOf(const SceneObject& object) {
    const Ref<SpriteRenderer> picture = object.Get<SpriteRenderer>();
    if (!picture || !picture->Sprite()) return {};
    Rect area = picture->Sprite()->Bounds();
    // Mirrors the rectangle round the object's place: one from -1 to 2 then goes from -2 to 1, so
    // its new left side is the old right one, negated.
    if (picture->FlipX()) area.x = -area.Right();
    if (picture->FlipY()) area.y = -area.Top();
    return area;
}

// What is drawn of a sprite, round its object's place: up along the left side of the picture, down along the right.
std::vector<Vector2> OutlineOf(const SpriteRenderer& picture) {
    constexpr int rows = 16, columns = 32;
    const Sprite& sprite = *picture.Sprite();
    const Rect ink = sprite.Art().inked;
    const Vector2 pivot = sprite.Size() * sprite.Art().pivot, cell{ink.width / columns, ink.height / rows};
    std::vector<Vector2> left, right;
    for (int row = 0; row < rows; ++row) {
        const auto isDrawn = [&](int column) {
            return sprite.OpacityAt({ink.x + (float(column) + 0.5f) * cell.x, ink.y + (float(row) + 0.5f) * cell.y}) >
                   0.1f;
        };
        int first = 0, last = columns - 1;
        while (first <= last && !isDrawn(first)) ++first;
        while (last > first && !isDrawn(last)) --last;
        if (first > last) continue;
        // Both the lower and the upper edge of the row get a corner, which makes steps. With cells
        // 2 pixels wide, a row drawn from column 3 to 10 reaches from 6 to 22 pixels past the left
        // of the ink.
        for (const int edge : {row, row + 1}) {
            left.push_back({ink.x + float(first) * cell.x, ink.y + float(edge) * cell.y});
            right.push_back({ink.x + float(last + 1) * cell.x, ink.y + float(edge) * cell.y});
        }
    }
    // The right side is added backwards, so that the corners run once round the shape and
    // neighbours in the list form its edges.
    left.insert(left.end(), right.rbegin(), right.rend());
    for (Vector2& corner : left) {
        corner = (corner - pivot) / Sprite::PixelsPerUnit;
        if (picture.FlipX()) corner.x = -corner.x;
        if (picture.FlipY()) corner.y = -corner.y;
    }
    return left;
}

// Each line must have the ends of the other on different sides. A product of 0 counts too, so an
// end that just touches the other line is a crossing.
bool LinesCross(Vector2 a, Vector2 b, Vector2 c, Vector2 d) {
    return Cross(b - a, c - a) * Cross(b - a, d - a) <= 0 && Cross(d - c, a - c) * Cross(d - c, b - c) <= 0;
}

} // namespace

void Collider::Describe(ClassInfo<Collider>& c) {
    c.Base<Component>();
    FIELDS(c, isTrigger, onlyTag, onlyLayers, receiver);
}

void Collider::OnEnabled() {
    // Counts over all colliders from 1, so one that is switched off and on again gets a higher
    // number than before.
    static uint32_t last = 0;
    number = ++last;
    Physics::colliders.push_back(this);
}
void Collider::OnDisabled() { Physics::Forget(*this); }

// ---- Flat

void Collider2D::Describe(ClassInfo<Collider2D>& c) {
    c.Base<Collider>();
    c.Property("offset", &Collider2D::Offset, &Collider2D::SetOffset);
}

void Collider2D::SetOffset(Vector2 value) {
    offset = value;
    Changed();
}

const std::vector<Vector2>& Collider2D::Corners() const {
    // Version() adds the shape's own count to that of the object's placement. A setter that
    // forgets Changed() would therefore leave the old corners in use.
    if (seen == Version()) return corners;
    seen = Version();
    corners.clear();
    Outline(corners);
    // Starts inside out, so that the first corner sets both. An empty outline leaves it that way,
    // and Contains is false for it.
    low = {1e9f, 1e9f};
    high = {-1e9f, -1e9f};
    for (Vector2& corner : corners) {
        // The offset is added before the placement, so it turns and scales with the object.
        corner = Object().WorldPlacement().Point(corner + offset).XY();
        low = {std::min(low.x, corner.x), std::min(low.y, corner.y)};
        high = {std::max(high.x, corner.x), std::max(high.y, corner.y)};
    }
    return corners;
}

Rect Collider2D::Bounds() const {
    Corners();
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

bool Collider2D::Contains(Vector2 p) const {
    Corners();
    return p.x >= low.x && p.y >= low.y && p.x <= high.x && p.y <= high.y && IsInside(corners, p);
}

bool Collider2D::Touches(const Collider& collider) const {
    // Holds only if the other one is flat too; Physics::WatchTriggers compares isFlat before it
    // asks.
    const auto* other = static_cast<const Collider2D*>(&collider);
    const std::vector<Vector2>&mine = Corners(), &theirs = other->Corners();
    if (mine.empty() || theirs.empty() || low.x > other->high.x || other->low.x > high.x || low.y > other->high.y ||
        other->low.y > high.y)
        return false;
    // A shape that lies wholly within the other crosses none of its edges, so one corner of each
    // is tested first.
    if (IsInside(mine, theirs[0]) || IsInside(theirs, mine[0])) return true;
    // `last` begins at the final corner, so the closing edge is tested as well: for four corners
    // 3-0, 0-1, 1-2, 2-3.
    for (size_t i = 0, last = mine.size() - 1; i < mine.size(); last = i++)
        for (size_t j = 0, before = theirs.size() - 1; j < theirs.size(); before = j++)
            if (LinesCross(mine[last], mine[i], theirs[before], theirs[j])) return true;
    return false;
}

void BoxCollider2D::Describe(ClassInfo<BoxCollider2D>& c) {
    c.Base<Collider2D>();
    c.Property("size", &BoxCollider2D::Size, &BoxCollider2D::SetSize);
}

void BoxCollider2D::SetSize(Vector2 value) {
    size = value;
    Changed();
}

void BoxCollider2D::OnCreated() {
    // A size that was already given is kept, and the offset with it.
    if (!(size == Vector2())) return;
    const Rect area = SpriteOf(Object());
    SetSize(area.width > 0 ? area.Size() : Vector2{1, 1});
    if (area.width > 0) SetOffset(area.Center());
}

void BoxCollider2D::Outline(std::vector<Vector2>& corners) const {
    const Vector2 half = size / 2;
    corners.assign({-half, {-half.x, half.y}, half, {half.x, -half.y}});
}

void CircleCollider2D::Describe(ClassInfo<CircleCollider2D>& c) {
    c.Base<Collider2D>();
    c.Property("radius", &CircleCollider2D::Radius, &CircleCollider2D::SetRadius);
}

void CircleCollider2D::SetRadius(float value) {
    radius = value;
    Changed();
}

void CircleCollider2D::Outline(std::vector<Vector2>& corners) const {
    constexpr int count = 24; // corners that stand for the circle: no finger feels the difference
    // Adds to the list, which Corners() has emptied before. The corners lie 15 degrees apart, so
    // the middle of an edge is less than 1% of the radius inside the true circle.
    for (int i = 0; i < count; ++i) {
        const float angle = float(i) * 2 * Pi / count;
        corners.push_back(Vector2{std::cos(angle), std::sin(angle)} * radius);
    }
}

void PolygonCollider2D::Describe(ClassInfo<PolygonCollider2D>& c) {
    c.Base<Collider2D>();
    c.Property("points", &PolygonCollider2D::Points, &PolygonCollider2D::SetPoints);
}

void PolygonCollider2D::SetPoints(const std::vector<Vector2>& value) {
    points = value;
    Changed();
}

void PolygonCollider2D::OnCreated() {
    const Ref<SpriteRenderer> picture = Get<SpriteRenderer>();
    if (points.empty() && picture && picture->Sprite()) SetPoints(OutlineOf(*picture));
}

void PolygonCollider2D::Outline(std::vector<Vector2>& corners) const { corners = points; }

// ---- Solid

void Collider3D::Describe(ClassInfo<Collider3D>& c) {
    c.Base<Collider>();
    FIELDS(c, center);
}

// The farthest corner of the core plus the rounding: a box with halves (2, 2, 1) reaches 3. Rays
// and Touches use this ball to dismiss what is too far away.
float Collider3D::Reach() const {
    const Core core = GetCore(Object().WorldScale());
    return core.half.Length() + core.rounding;
}

Vector3 Collider3D::Nearest(const Core& core, Vector3 point) const {
    const Matrix& place = Object().WorldPlacement();
    const Vector3 middle = Middle(), way = point - middle;
    Vector3 nearest = middle;
    const auto along = [&](Vector3 axis, float half) {
        const float length = axis.Length();
        if (length == 0 || half == 0) return;
        // The core's halves have the scale in them already, so the axis is brought to length 1, or
        // the scale would count twice.
        axis = axis / length;
        // With a half of 1, a point 3 along the axis is held at 1, and one at 0.4 stays at 0.4.
        nearest += axis * std::clamp(Dot(way, axis), -half, half);
    };
    along(place.right, core.half.x);
    along(place.up, core.half.y);
    along(place.forward, core.half.z);
    return nearest;
}

float Collider3D::Distance(Vector3 point) const {
    const Core core = GetCore(Object().WorldScale());
    return std::max((Nearest(core, point) - point).Length() - core.rounding, 0.f);
}

bool Collider3D::Touches(const Collider& collider) const {
    const auto* other = static_cast<const Collider3D*>(&collider);
    if ((Middle() - other->Middle()).Length() > Reach() + other->Reach()) return false;
    // Going to and fro between the nearest points ends where the two come closest.
    const Core mine = GetCore(Object().WorldScale()), theirs = other->GetCore(other->Object().WorldScale());
    // The cores may stay apart by both roundings; the extra thousandth lets shapes that barely
    // meet count, since the steps only draw near the closest points.
    const float enough = mine.rounding + theirs.rounding + 1e-3f;
    Vector3 here = Middle();
    for (int i = 0; i < 20; ++i) {
        const Vector3 there = other->Nearest(theirs, here);
        here = Nearest(mine, there);
        if ((here - there).Length() <= enough) return true;
    }
    return false;
}

void BoxCollider::Describe(ClassInfo<BoxCollider>& c) {
    c.Base<Collider3D>();
    FIELDS(c, size);
}

void BoxCollider::OnCreated() {
    if (!(size == Vector3())) return;
    const Rect area = SpriteOf(Object());
    size = area.width > 0 ? Vector3(area.Size()) : Vector3(1, 1, 1);
    if (area.width > 0) center = area.Center();
}

Collider3D::Core BoxCollider::GetCore(Vector3 scale) const { return {size * scale / 2}; }

void SphereCollider::Describe(ClassInfo<SphereCollider>& c) {
    c.Base<Collider3D>();
    FIELDS(c, radius);
}

Collider3D::Core SphereCollider::GetCore(Vector3 scale) const {
    // A ball can't be stretched, so the largest scale counts for all directions.
    return {{}, radius * std::max({scale.x, scale.y, scale.z})};
}

void CapsuleCollider::Describe(ClassInfo<CapsuleCollider>& c) {
    c.Base<Collider3D>();
    FIELDS(c, radius, height);
}

// The core is a line along y. Radius 0.5 and height 2 at scale 1 give a half of 0.5, and with the
// rounding the ends are 1 from the middle. If the height is less than the round ends need, the
// line shrinks to a point and a ball remains.
Collider3D::Core CapsuleCollider::GetCore(Vector3 scale) const {
    const float round = radius * std::max(scale.x, scale.z);
    return {{0, std::max(height * scale.y / 2 - round, 0.f), 0}, round};
}

} // namespace engine
