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
    item.SetShading(greyed && !material.InUse() ? grey : material.InUse());
}

void Graphic::OnEnabled() {
    Transform().graphic = this;
    Shown().push_back(this);
    dirty = true;
    Canvas::Rearrange();
}

void Graphic::OnDisabled() {
    if (RectTransform* rect = RectTransform::Of(&Object()); rect && rect->graphic == this) rect->graphic = nullptr;
    std::erase(Shown(), this);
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
    Change(opacity, groupAlpha);
    arrangement = Canvas::arrangement;
    if (greyed == nowGreyed) return;
    greyed = nowGreyed;
    UpdateShading();
}

void Graphic::Arranged(uint32_t now) {
    for (Graphic* g : Shown()) g->Change(g->onCanvas, g->arrangement == now);
}

void Graphic::UpdateAll() {
    for (size_t i = 0; i < Shown().size(); ++i) { // effects may show and hide others
        Graphic* g = Shown()[i];
        if (g->dirty || g->Object().PlacementVersion() != g->seen) Guard(g, [g] { g->Update(); });
    }
}

void Graphic::Update() {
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
    Fill(area, {}, tint);
    for (Component* c : Object().Components())
        if (auto* effect = c->IsActive() ? dynamic_cast<IMeshEffect*>(c) : nullptr) effect->ReplaceMesh(item);
    const std::span<Vertex> vertices = item.Edit();
    ApplyEffects(vertices);
    for (Vertex& v : vertices) v.position = world.Point(v.position);
}

static bool IsBehind(const Sorting& a, const Sorting& b) {
    return std::tie(a.layer, a.order, b.depth, a.group, a.sequence) <
           std::tie(b.layer, b.order, a.depth, b.group, b.sequence);
}

Graphic* Graphic::At(Vector2 screen) {
    // What a camera draws lies behind all that stands on the screen itself.
    const auto isBehind = [](const Graphic& a, const Graphic& b) {
        const bool inScene = bool(Canvas::RootOf(a.Object())->GetCamera());
        if (inScene != bool(Canvas::RootOf(b.Object())->GetCamera())) return inScene;
        return IsBehind(a.item.GetSorting(), b.item.GetSorting());
    };
    // The topmost one under the finger, and the topmost small control that it only just misses.
    Graphic *hit = nullptr, *missed = nullptr;
    for (Graphic* g : Shown()) {
        if (!g->raycastTarget || !g->onCanvas) continue;
        const Canvas* canvas = Canvas::RootOf(g->Object());
        if (!canvas || (hit && isBehind(*g, *hit))) continue;
        // Squeezed to a line or a point, it would take every place for its own pivot.
        if (const Vector3 scale = g->Object().WorldScale(); scale.x * scale.y < 1e-12f) continue;
        const Vector3 world = canvas->ScreenToWorld(screen);
        const RectTransform& rect = g->Transform();
        const Vector2 local = rect.ToLocal(world);
        const Rect area = rect.LocalRect();
        const bool exact = area.Contains(local) && g->IsTouchedAt(local);
        if (!exact) {
            if (missed && isBehind(*g, *missed)) continue;
            const Vector2 off = local - area.Center();
            const float width = std::max(area.width, g->smallestTarget),
                        height = std::max(area.height, g->smallestTarget);
            if (g->smallestTarget <= 0 || std::abs(off.x) > width / 2 || std::abs(off.y) > height / 2) continue;
            if (area.Contains(local) && off.Length() > g->smallestTarget / 2) continue; // beside its shape
        }
        bool reachable = CanvasGroup::CatchesTouches(g->Object());
        for (const SceneObject* o = g->Object().Parent(); o && reachable; o = o->Parent())
            if (const RectTransform* above = RectTransform::Of(o); above && above->mask)
                reachable = above->mask->Contains(world);
        if (reachable) (exact ? hit : missed) = g;
    }
    if (!missed) return hit;
    if (hit && (isBehind(*missed, *hit) || hit->smallestTarget > 0)) return hit;
    return missed;
}

} // namespace engine
