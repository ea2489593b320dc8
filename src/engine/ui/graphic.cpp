/*
 * Keeps a list of the enabled graphics, refreshes their draw items and finds the one that a finger
 * means. A canvas first hands each graphic it meets its sorting, clip, opacity and greyness
 * through Arrange; Arranged then tells which ones were met, and UpdateAll makes the vertices of
 * those that are dirty or have moved. The order matters, since Update relies on what the other two
 * left. At reads the same sorting and canvas state, so touches follow the drawing order.
 */
#include "engine/ui/graphic.h"

namespace engine {

static std::vector<Graphic*>& Shown() {
    static std::vector<Graphic*> all;
    return all;
}

void Graphic::Describe(ClassInfo<Graphic>& c) {
    c.Base<Component>();
    c.Needs<RectTransform>();
    c.Property("color", &Graphic::GetColor, &Graphic::SetColor);
    c.Property("material", &Graphic::GetMaterial, &Graphic::SetMaterial);
    FIELDS(c, raycastTarget);
}

void Graphic::SetMaterial(const Ref<Material>& value) {
    material.Set(value);
    UpdateShading();
}

bool Graphic::IsGrey() const { return greyed || (material.InUse() && material.InUse()->Look() == "grey"); }

void Graphic::UpdateShading() {
    dirty = true;
    static const auto grey = std::make_shared<Shading>("grey");
    // A material of its own goes before the grey one, which all graphics share.
    item.SetShading(greyed && !material.InUse() ? grey : material.InUse());
}

void Graphic::OnEnabled() {
    Transform().graphic = this;
    Shown().push_back(this);
    dirty = true;
    Canvas::Rearrange();
}

void Graphic::OnDisabled() {
    // Another graphic may have taken the place in the meantime; its entry must stay.
    if (RectTransform* rect = RectTransform::Of(&Object()); rect && rect->graphic == this) rect->graphic = nullptr;
    std::erase(Shown(), this);
    // Once off the list, UpdateAll no longer reaches it, so the item is hidden here.
    item.SetVisible(false);
    Canvas::Rearrange();
}

void Graphic::Arrange(const Sorting& sorting, uint32_t sequence, uint64_t layers, float groupAlpha, bool nowGreyed,
                      const std::shared_ptr<Clip>& clip) {
    Sorting own = sorting;
    own.sequence = sequence;
    item.SetSorting(own);
    item.SetLayers(layers);
    item.SetClip(clip);
    // Opacity goes into the vertex colours and so makes the graphic dirty; sorting, layers and
    // clip are set on the item without new vertices.
    Change(opacity, groupAlpha);
    arrangement = Canvas::arrangement;
    if (greyed == nowGreyed) return;
    greyed = nowGreyed;
    UpdateShading();
}

void Graphic::Arranged(uint32_t now) {
    // A graphic with an older stamp was not met this time. The change makes it dirty, so that the
    // next Update hides it.
    for (Graphic* g : Shown()) g->Change(g->onCanvas, g->arrangement == now);
}

void Graphic::UpdateAll() {
    // An index survives when the list grows and moves in memory; an iterator would not.
    for (size_t i = 0; i < Shown().size(); ++i) { // effects may show and hide others
        Graphic* g = Shown()[i];
        // The vertices are in world space, so a move alone makes them stale, without anyone
        // calling SetDirty.
        if (g->dirty || g->Object().PlacementVersion() != g->seen) Guard(g, [g] { g->Update(); });
    }
}

void Graphic::Update() {
    // Cleared before drawing, so a change made meanwhile still counts for the next time.
    dirty = false;
    seen = Object().PlacementVersion();
    const Color tint = color.WithAlpha(color.a * opacity);
    const bool visible = onCanvas && tint.a > 0;
    item.SetVisible(visible);
    if (visible) Draw(Transform().LocalRect(), tint);
}

bool Graphic::HasEffects() const {
    for (const Component* c : Object().Components())
        if (c->IsActive() && dynamic_cast<const IMeshEffect*>(c)) return true;
    return false;
}

void Graphic::ApplyEffects(std::span<Vertex> vertices) {
    for (Component* c : Object().Components())
        if (auto* effect = c->IsActive() ? dynamic_cast<IMeshEffect*>(c) : nullptr) effect->ModifyMesh(vertices);
}

void Graphic::Draw(const Rect& area, Color tint) {
    const Matrix& world = Object().WorldPlacement();
    if (!HasEffects()) return Fill(area, world, tint);
    // Effects expect the rectangle's own space, so the vertices are filled in without placement
    // and moved into the world at the end.
    Fill(area, {}, tint);
    for (Component* c : Object().Components())
        if (auto* effect = c->IsActive() ? dynamic_cast<IMeshEffect*>(c) : nullptr) effect->ReplaceMesh(item);
    // Taken only after every ReplaceMesh, since those may put other triangles into the item.
    const std::span<Vertex> vertices = item.Edit();
    ApplyEffects(vertices);
    for (Vertex& v : vertices) v.position = world.Point(v.position);
}

static bool IsBehind(const Sorting& a, const Sorting& b) {
    // Depth stands crosswise: with equal layer and order, a depth of 10 is behind one of 5. Group
    // and sequence decide only after that.
    return std::tie(a.layer, a.order, b.depth, a.group, a.sequence) <
           std::tie(b.layer, b.order, a.depth, b.group, b.sequence);
}

static bool BelongsToControl(const Graphic& graphic) {
    for (const SceneObject* o = &graphic.Object(); o; o = o->Parent())
        if (const Ref<Graphic> above = o->Get<Graphic>(); above && above->smallestTarget > 0) return true;
    return false;
}

Graphic* Graphic::At(Vector2 screen) {
    // What a camera draws lies behind all that stands on the screen itself.
    const auto isBehind = [](const Graphic& a, const Graphic& b) {
        // Both must have a root canvas; the loop below skips graphics without one before it
        // compares.
        const bool inScene = bool(Canvas::RootOf(a.Object())->GetCamera());
        if (inScene != bool(Canvas::RootOf(b.Object())->GetCamera())) return inScene;
        return IsBehind(a.item.GetSorting(), b.item.GetSorting());
    };
    const auto isReachable = [](const Graphic& g, Vector3 world) {
        bool reachable = CanvasGroup::CatchesTouches(g.Object());
        // Starts at the parent, so a mask doesn't limit the graphic on its own object.
        for (const SceneObject* o = g.Object().Parent(); o && reachable; o = o->Parent())
            if (const RectTransform* above = RectTransform::Of(o); above && above->mask)
                reachable = above->mask->Contains(world);
        return reachable;
    };
    // First the topmost one under the finger; then, if that is no control, the small one that it misses by least.
    Graphic *hit = nullptr, *missed = nullptr;
    float missedBy = 0;
    for (const bool exactly : {true, false}) {
        // The second pass runs only if the first found nothing or something that is no control,
        // such as a window's background.
        if (hit && BelongsToControl(*hit)) break;
        for (Graphic* g : Shown()) {
            if (!g->raycastTarget || !g->onCanvas || (!exactly && g->smallestTarget <= 0)) continue;
            const Canvas* canvas = Canvas::RootOf(g->Object());
            // This holds in the second pass too: a control hidden behind the window that was hit
            // can't be reached by a near miss.
            if (!canvas || (hit && isBehind(*g, *hit))) continue;
            // Squeezed to a line or a point, it would take every place for its own pivot.
            if (const Vector3 scale = g->Object().WorldScale(); scale.x * scale.y < 1e-12f) continue;
            const Vector3 world = canvas->ScreenToWorld(screen);
            const RectTransform& rect = g->Transform();
            const Vector2 local = rect.ToLocal(world);
            const Rect area = rect.LocalRect();
            if (exactly) {
                if (area.Contains(local) && g->IsTouchedAt(local) && isReachable(*g, world)) hit = g;
                continue;
            }
            const Vector2 off = local - area.Center(), across{std::abs(off.x), std::abs(off.y)};
            // On a phone that is 9 mm where a window lies below, and 7 where something in the scene may be meant.
            const float least = g->smallestTarget * (hit ? 1.6f : 1.25f);
            // For a target of 64 with nothing hit, `least` is 80: a button 40 wide reacts up to 40
            // units from its middle, one 260 wide gains nothing beyond its 130.
            if (across.x > std::max(area.width, least) / 2 || across.y > std::max(area.height, least) / 2) continue;
            // A tap within its rectangle, but beside its shape.
            if (area.Contains(local) && off.Length() > least / 2) continue;
            // The distance to the rectangle's edge, zero inside it. A tap 35 units beside the
            // middle of a button 40 wide misses by 15.
            const float by =
                Vector2{std::max(across.x - area.width / 2, 0.f), std::max(across.y - area.height / 2, 0.f)}.Length();
            if ((!missed || by < missedBy) && isReachable(*g, world)) {
                missed = g;
                missedBy = by;
            }
        }
    }
    // A near miss goes before the hit, which can't be a control here.
    return missed ? missed : hit;
}

} // namespace engine
