/*
 * Keeps the draw items of a scene's renderers in step with their objects and tells components when
 * they come into view or leave it. Setters and groups only mark renderers as stale; UpdateAll,
 * once a frame, rebuilds those that are marked or whose object moved, then tests their boxes
 * against the cameras. A rebuild sets layers and sorting, lets the subclass write vertices, fades
 * them and measures their box. Groups are found by climbing from an object through its parents and
 * looking each one up in a map. The lists and maps are plain statics without locks, so this
 * belongs on one thread.
 */
#include "engine/draw/renderer.h"

#include "engine/draw/camera.h"
#include "engine/draw/sorting.h"

namespace engine {
namespace {

// In no lasting order: OnDisabled fills a gap with the last entry. Each renderer's index is its
// slot in here.
std::vector<Renderer*>& Active() {
    static std::vector<Renderer*> renderers;
    return renderers;
}

std::vector<Renderer*>& Staged() {
    static std::vector<Renderer*> renderers;
    return renderers;
}

std::unordered_map<const SceneObject*, SortingGroup*>& Groups() {
    static std::unordered_map<const SceneObject*, SortingGroup*> groups;
    return groups;
}

// Only of the groups that change anything.
std::unordered_map<const SceneObject*, const FadeGroup*>& Fades() {
    static std::unordered_map<const SceneObject*, const FadeGroup*> fades;
    return fades;
}

// Sorting holds 16 bits. An order of 40000 becomes 32767 and stays in front, where a bare cast
// would wrap it to -25536.
int16_t Clamped(int order) { return int16_t(std::clamp(order, -32768, 32767)); }

std::vector<std::string>& LayerNames() {
    static std::vector<std::string> names{"Default"};
    return names;
}
// Where "Default" stands in the list of names. Layer values count from there, so 0 means the
// default layer whatever is listed before it.
int defaultLayer = 0;

// What a camera sees, ready for many questions.
struct CameraView {
    // Axes of length one, with x and y as the camera's place measured along them, so that Sees
    // needs only dot products.
    Vector3 right, up;
    float x, y, halfWidth, halfHeight;
    uint32_t layers;

    explicit CameraView(const Camera& camera) : layers(uint32_t(camera.layers)) {
        const Matrix& m = camera.Object().WorldPlacement();
        // The lower bound keeps an object scaled to nothing from causing a division by zero.
        right = m.right / std::max(m.right.Length(), 1e-6f);
        up = m.up / std::max(m.up.Length(), 1e-6f);
        x = Dot(m.origin, right);
        y = Dot(m.origin, up);
        halfWidth = camera.ViewSize().x / 2;
        halfHeight = camera.size;
    }
    // Whether any of the box may be in the picture.
    bool Sees(Vector3 low, Vector3 high) const {
        // Projects the box onto the camera's two axes: its reach is the sum of its half sides,
        // each weighted by how far it runs along the axis. With a half width of 5 and an unturned
        // camera at 0, a box 2 wide centred on 6 has reach 1 and just counts, as 6 <= 5 + 1. Depth
        // isn't tested, so what lies behind the camera counts as well.
        const Vector3 middle = (low + high) * 0.5f, half = (high - low) * 0.5f;
        const float reachX = std::abs(right.x) * half.x + std::abs(right.y) * half.y + std::abs(right.z) * half.z;
        const float reachY = std::abs(up.x) * half.x + std::abs(up.y) * half.y + std::abs(up.z) * half.z;
        return std::abs(Dot(middle, right) - x) <= halfWidth + reachX &&
               std::abs(Dot(middle, up) - y) <= halfHeight + reachY;
    }
};

} // namespace

// ---------------------------------------------------------------------------------------------------- layers

void SortingLayers::Set(std::vector<std::string> names) {
    // The order of the names is the order of the layers: {"Back", "Default", "Front"} gives -1, 0
    // and 1. Renderers and groups store the number and not the name, so the names should be set
    // before they are given layers.
    const auto found = std::find(names.begin(), names.end(), "Default");
    if (found == names.end()) {
        names.insert(names.begin(), "Default");
        defaultLayer = 0;
    } else
        defaultLayer = int(found - names.begin());
    LayerNames() = std::move(names);
}

// An unknown name gives 0, the same as "Default".
int16_t SortingLayers::ValueOf(std::string_view name) {
    const std::vector<std::string>& names = LayerNames();
    for (size_t i = 0; i < names.size(); i++)
        if (names[i] == name) return int16_t(int(i) - defaultLayer);
    return 0;
}

const std::string& SortingLayers::NameOf(int16_t value) {
    // A value below the first layer turns into a huge unsigned index, so the single comparison
    // catches both ends. Such values get the default layer's name.
    const size_t index = size_t(value + defaultLayer);
    return LayerNames()[index < LayerNames().size() ? index : size_t(defaultLayer)];
}

// ---------------------------------------------------------------------------------------------------- all renderers

void Renderer::Describe(ClassInfo<Renderer>& c) {
    c.Base<Component>();
    c.Property("sortingLayer", &Renderer::SortingLayer, &Renderer::SetSortingLayer);
    c.Property("sortingOrder", &Renderer::SortingOrder, &Renderer::SetSortingOrder);
    c.Property("material", &Renderer::Material, &Renderer::SetMaterial);
}

const std::string& Renderer::SortingLayer() const { return SortingLayers::NameOf(layer); }

void Renderer::SetSortingLayer(const std::string& name) {
    layer = SortingLayers::ValueOf(name);
    Changed();
}

// Vertices don't depend on the material, so the item gets its new shading at once and nothing is
// marked stale.
void Renderer::SetMaterial(const Ref<engine::Material>& value) {
    material.Set(value);
    item.SetShading(material.InUse());
}

Ref<Material> Renderer::OwnMaterial() {
    const Ref<engine::Material> own = material.Own();
    // The slot may use another material after Own, so the item has to be told again.
    item.SetShading(material.InUse());
    return own;
}

void Renderer::OnEnabled() {
    // Remembering the slot lets OnDisabled take the renderer out without a search.
    index = uint32_t(Active().size());
    Active().push_back(this);
    item.SetVisible(true);
    stale = true;
    // Only elements of the interface have something that places them.
    for (const SceneObject* o = &Object(); o && !onCanvas; o = o->Parent()) onCanvas = o->Placer() != nullptr;
    if (!onCanvas) return;
    Staged().push_back(this);
    ++canvasChanges;
}

std::span<Renderer* const> Renderer::OnCanvases() { return Staged(); }

// The clip goes to the item right away; layers, sorting and alpha wait for the next Update, which
// is why the renderer is marked stale.
void Renderer::SetStage(const Stage& value) {
    stage = value;
    item.SetClip(value.clip);
    stale = true;
}

void Renderer::OnDisabled() {
    // The last renderer moves into the free slot and learns its new index before the list shrinks.
    // If this one is the last, it is merely assigned to itself.
    Active()[index] = Active().back();
    Active()[index]->index = index;
    Active().pop_back();
    item.SetVisible(false);
    // No OnInvisible is sent for this. After coming back, the renderer counts as unseen until
    // UpdateAll finds it in a view.
    seen = false;
    // Reset so that OnEnabled looks for a canvas afresh, as the object may hang elsewhere by then.
    // The empty stage at the end takes away the canvas's clip, sorting and alpha, which would
    // otherwise follow it into the scene.
    if (!std::exchange(onCanvas, false)) return;
    std::erase(Staged(), this);
    ++canvasChanges;
    SetStage({});
}

void Renderer::Sort() {
    // Starts from the item's present sorting, as only some of its fields are decided here. The
    // group fields are cleared first, or those of a group it has left would remain.
    Sorting s = item.GetSorting();
    s.group = 0;
    s.innerLayer = s.innerOrder = 0;
    s.layer = layer;
    s.order = Clamped(order);
    s.depth = Object().Position().z;
    if (!Groups().empty()) {
        // Climbs to the root without stopping at the first group, so the outermost one decides. A
        // renderer of order 3 in a group of order 5, itself in a group of order 2, ends with order
        // 2 and inner order 5. Layer, depth and number come from the outer group too.
        for (const SceneObject* o = &Object(); o; o = o->Parent()) {
            const auto found = Groups().find(o);
            if (found == Groups().end()) continue;
            const SortingGroup& group = *found->second;
            s.innerLayer = s.layer; // within the outermost group, an inner group's own place counts
            s.innerOrder = s.order;
            s.layer = group.layer;
            s.order = Clamped(group.order);
            s.depth = o->Position().z;
            s.group = group.number;
        }
    }
    item.SetSorting(s);
}

// Multiplies the finished vertex colours by the stage's alpha and the tints of the groups above.
// It changes them in place, so it may run only once after each Build; a second run would fade them
// twice.
void Renderer::Fade() {
    Color tint = Color().WithAlpha(stage.alpha);
    for (const SceneObject* o = &Object(); o && !Fades().empty(); o = o->Parent())
        if (const auto found = Fades().find(o); found != Fades().end()) {
            tint = tint * found->second->Tint();
            // The group's own tint is already in, only those above it are left out. The stage's
            // alpha stays in any case.
            if (found->second->IgnoresParents()) break;
        }
    if (tint == Color()) return;
    for (Vertex& v : item.Edit()) {
        // Takes one channel out of the packed colour as 0 to 1, red in the lowest byte and alpha
        // in the highest.
        const auto part = [&](int shift) { return float(v.color >> shift & 255) / 255; };
        v.color = (Color{part(0), part(8), part(16), part(24)} * tint).Packed();
    }
}

// Those that are switched off bring themselves up to date when they come back.
void Renderer::ChangedBelow(const SceneObject& object) {
    // Only sets marks, so several changes to a group within a frame cost each renderer one
    // rebuild.
    for (Component* c : object.Components())
        if (auto* renderer = dynamic_cast<Renderer*>(c)) renderer->stale = true;
    for (const SceneObject* child : object.Children()) ChangedBelow(*child);
}

void Renderer::Update() {
    // Cleared before the work, so that a change made during Build isn't lost but leads to another
    // update.
    stale = false;
    placement = Object().PlacementVersion();
    // On a canvas the stage replaces both the object's layer and the groups' sorting. In the
    // scene, the object's layer number becomes one bit of 32, matching the cameras' masks.
    if (stage.layers) {
        item.SetLayers(stage.layers);
        item.SetSorting(stage.sorting);
    } else {
        item.SetLayers(uint64_t(1) << (Object().layer & 31));
        Sort();
    }
    Build(item, Object().WorldPlacement());
    Fade();
    const std::span<const Vertex> vertices = item.Vertices();
    // Starts at the first vertex, since starting at zero would stretch the box to the scene's
    // origin. Without vertices it shrinks to the object's position.
    low = high = vertices.empty() ? Object().Position() : vertices[0].position;
    for (const Vertex& v : vertices) {
        low = {std::min(low.x, v.position.x), std::min(low.y, v.position.y), std::min(low.z, v.position.z)};
        high = {std::max(high.x, v.position.x), std::max(high.y, v.position.y), std::max(high.z, v.position.z)};
    }
}

Rect Renderer::Bounds() {
    // Asked between frames, it rebuilds on the spot, so the answer fits what has just been changed
    // or moved.
    if (stale || placement != Object().PlacementVersion()) Update();
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void Renderer::UpdateAll() {
    // By index and with the size read each time, as the list may change while a renderer updates.
    for (size_t i = 0; i < Active().size(); i++) {
        Renderer* r = Active()[i];
        if (r->stale || r->placement != r->Object().PlacementVersion()) Guard(r, [&] { r->Update(); });
    }

    // Who came into a camera's view or left it, when something moved at all.
    static uint64_t lastChanges = 0;
    static std::vector<View> views, lastViews;
    views.clear();
    for (Camera* camera : Camera::All()) views.push_back(camera->GetView());
    const bool same = std::ranges::equal(views, lastViews, &View::SameAs);
    // Boxes and views decide who is seen, so with neither changed the whole test can be skipped.
    if (same && lastChanges == DrawItem::Changes()) return;
    lastChanges = DrawItem::Changes();
    // Keeps these views for the next frame and hands the older vector back for reuse, with its
    // memory.
    std::swap(views, lastViews);
    static std::vector<Ref<Renderer>> turned; // collected first, as hooks may switch renderers off
    static std::vector<CameraView> cameras;
    turned.clear();
    cameras.clear();
    for (Camera* camera : Camera::All()) cameras.emplace_back(*camera);
    for (Renderer* r : Active()) {
        bool seen = false;
        // One camera is enough: it has to show the object's layer and have the box in its picture.
        for (const CameraView& camera : cameras)
            seen = seen || ((camera.layers >> (r->Object().layer & 31) & 1) && camera.Sees(r->low, r->high));
        if (seen != r->seen) turned.push_back(r);
        r->seen = seen;
    }
    for (const Ref<Renderer>& r : turned) {
        // A hook called earlier in this loop may have removed the renderer or its object, hence
        // the checks here and on each round below.
        if (!r) continue;
        // Copied, because a hook that switches the renderer off clears the field, and the
        // remaining components should hear the same news.
        const bool seen = r->seen;
        const Ref<SceneObject> object = &r->Object();
        for (size_t i = 0; object && i < object->Components().size(); i++) {
            Component* c = object->Components()[i];
            if (c->IsPresent())
                Guard(c, [&] {
                    if (seen)
                        c->OnVisible();
                    else
                        c->OnInvisible();
                });
        }
    }
}

// ---------------------------------------------------------------------------------------------------- sprites

void SpriteRenderer::Describe(ClassInfo<SpriteRenderer>& c) {
    c.Base<Renderer>();
    c.Property("sprite", &SpriteRenderer::Sprite, &SpriteRenderer::SetSprite);
    c.Property("color", &SpriteRenderer::Color, &SpriteRenderer::SetColor);
    c.Property("flipX", &SpriteRenderer::FlipX, &SpriteRenderer::SetFlipX);
    c.Property("flipY", &SpriteRenderer::FlipY, &SpriteRenderer::SetFlipY);
    c.Property("drawing", &SpriteRenderer::Drawing, &SpriteRenderer::SetDrawing);
    c.Property("size", &SpriteRenderer::Size, &SpriteRenderer::SetSize);
}

// The picture's rectangle in layout units with the pivot at the origin: 64 by 32 with pivot (0.5,
// 0.5) gives {-32, -16, 64, 32}. A size counts only if the sprite is sliced or tiled and both
// sides are above zero. Needs a sprite; callers check for it.
Rect SpriteRenderer::Area() const {
    const SpriteArt& art = sprite->Art();
    const bool sized = drawing != SpriteDrawing::Simple && size.x > 0 && size.y > 0;
    const Vector2 whole = sized ? size * engine::Sprite::PixelsPerUnit : art.size;
    return {-art.pivot.x * whole.x, -art.pivot.y * whole.y, whole.x, whole.y};
}

// Scales layout units down to scene units. Flipping negates an axis but leaves the origin alone,
// so the picture turns over about its pivot.
Matrix SpriteRenderer::Placed(const Matrix& placement) const {
    constexpr float k = 1 / engine::Sprite::PixelsPerUnit;
    Matrix m = placement;
    m.right = m.right * (flipX ? -k : k);
    m.up = m.up * (flipY ? -k : k);
    return m;
}

Rect SpriteRenderer::Bounds() {
    if (!sprite) return Renderer::Bounds();
    const Rect area = Area();
    const Matrix m = Placed(Object().WorldPlacement());
    const Vector3 middle = m.Point(area.Center());
    // Each side of the upright box adds up what both turned sides cover along it. Turned by 90
    // degrees, right has no x and up no y, so a picture of 100 by 50 covers 50 by 100.
    const float width = std::abs(m.right.x) * area.width + std::abs(m.up.x) * area.height;
    const float height = std::abs(m.right.y) * area.width + std::abs(m.up.y) * area.height;
    return {middle.x - width / 2, middle.y - height / 2, width, height};
}

void SpriteRenderer::Build(DrawItem& item, const Matrix& placement) {
    // Clearing takes away the vertices of the sprite it had before.
    if (!sprite) return item.Clear();
    const SpriteArt& art = sprite->Art();
    const Rect area = Area();
    const Matrix m = Placed(placement);
    if (drawing == SpriteDrawing::Sliced)
        DrawSliced(item, art, area, m, color);
    else if (drawing == SpriteDrawing::Tiled)
        DrawTiled(item, art, area, m, color);
    else
        DrawSimple(item, art, area, m, color);
}

// ---------------------------------------------------------------------------------------------------- meshes

void MeshRenderer::Describe(ClassInfo<MeshRenderer>& c) {
    c.Base<Renderer>();
    c.Property("sprite", &MeshRenderer::Sprite, &MeshRenderer::SetSprite);
    c.Property("color", &MeshRenderer::Color, &MeshRenderer::SetColor);
    c.Property("size", &MeshRenderer::Size, &MeshRenderer::SetSize);
    c.Property("facesCamera", &MeshRenderer::FacesCamera, &MeshRenderer::SetFacesCamera);
}

void MeshRenderer::SetMesh(std::vector<Corner> newCorners, std::vector<uint16_t> newTriangles) {
    corners = std::move(newCorners);
    triangles = std::move(newTriangles);
    // Afterwards each index points at a corner and their number is a multiple of three, so 7
    // remaining indices become 6. The corners must be stored first, as the filter compares with
    // them.
    std::erase_if(triangles, [&](uint16_t i) { return i >= corners.size(); });
    triangles.resize(triangles.size() / 3 * 3);
    Changed();
}

void MeshRenderer::Build(DrawItem& item, const Matrix& placement) {
    Matrix m = placement;
    // Takes over the camera's right and up but keeps the object's own scale and origin. If the
    // object's right points against the camera's, x is negated, which mirrors the figure instead
    // of turning it away.
    if (facesCamera) {
        const Vector3 scale = placement.Scale();
        const Ref<Camera> camera = Camera::Main();
        const Matrix view = camera ? camera->Object().WorldPlacement() : Matrix{};
        const Vector3 side = view.right / std::max(view.right.Length(), 1e-6f);
        const bool mirrored = Dot(placement.right, side) < 0;
        m.right = side * (mirrored ? -scale.x : scale.x);
        m.up = view.up / std::max(view.up.Length(), 1e-6f) * scale.y;
    }
    static const SpriteArt plain;
    const SpriteArt& art = sprite ? sprite->Art() : plain;
    // Without triangles it draws a rectangle: the sprite's bounds, or its size centred on the
    // object, so (1, 1) runs from -0.5 to 0.5.
    if (triangles.empty()) {
        const Rect area = sprite ? sprite->Bounds() : Rect{-size.x / 2, -size.y / 2, size.x, size.y};
        return DrawSimple(item, art, area, m, color);
    }
    item.SetTexture(art.page);
    std::span<Vertex> v = item.Mesh(corners.size(), triangles);
    for (size_t i = 0; i < corners.size(); i++) {
        const Corner& c = corners[i];
        // Corners count v from the bottom, the page from the top, so v is turned over within the
        // sprite's part. With a part from 0.25 and 0.5 high, corner v 0 lands on 0.75 and 1 on
        // 0.25.
        v[i] = {m.Point(c.position),
                {art.uv.x + c.uv.x * art.uv.width, art.uv.y + (1 - c.uv.y) * art.uv.height},
                (c.color * color).Packed()};
    }
}

// ---------------------------------------------------------------------------------------------------- lines

void LineRenderer::Describe(ClassInfo<LineRenderer>& c) {
    c.Base<Renderer>();
    c.Property("points", &LineRenderer::Points, &LineRenderer::SetPoints);
    c.Property("startColor", &LineRenderer::StartColor, &LineRenderer::SetStartColor);
    c.Property("endColor", &LineRenderer::EndColor, &LineRenderer::SetEndColor);
    c.Property("startWidth", &LineRenderer::StartWidth, &LineRenderer::SetStartWidth);
    c.Property("endWidth", &LineRenderer::EndWidth, &LineRenderer::SetEndWidth);
    c.Property("closed", &LineRenderer::IsClosed, &LineRenderer::SetClosed);
    c.Property("inWorld", &LineRenderer::InWorld, &LineRenderer::SetInWorld);
}

// Marks the renderer stale without comparing, as SetColors and SetWidths do, so setting equal
// values still costs a rebuild.
void LineRenderer::SetPoints(const std::vector<Vector3>& value) {
    points = value;
    Changed();
}
void LineRenderer::SetColors(Color start, Color end) {
    startColor = start;
    endColor = end;
    Changed();
}
void LineRenderer::SetWidths(float start, float end) {
    startWidth = start;
    endWidth = end;
    Changed();
}

void LineRenderer::Build(DrawItem& item, const Matrix& placement) {
    // Shared by all line renderers to reuse its memory; it holds places only until DrawLine
    // returns.
    static std::vector<Vector3> places;
    places.clear();
    for (const Vector3 p : points) places.push_back(inWorld ? p : placement.Point(p));
    DrawLine(item, places, closed, startWidth, endWidth, startColor, endColor);
}

// ---------------------------------------------------------------------------------------------------- groups

void SortingGroup::Describe(ClassInfo<SortingGroup>& c) {
    c.Base<Component>();
    c.Property("sortingLayer", &SortingGroup::SortingLayer, &SortingGroup::SetSortingLayer);
    c.Property("sortingOrder", &SortingGroup::SortingOrder, &SortingGroup::SetSortingOrder);
}

const std::string& SortingGroup::SortingLayer() const { return SortingLayers::NameOf(layer); }
void SortingGroup::SetSortingLayer(const std::string& name) {
    const int16_t value = SortingLayers::ValueOf(name);
    // Only a real change marks the renderers below, so setting the same layer each frame costs no
    // rebuilds.
    if (std::exchange(layer, value) != value) Renderer::ChangedBelow(Object());
}
void SortingGroup::SetSortingOrder(int value) {
    if (std::exchange(order, value) != value) Renderer::ChangedBelow(Object());
}
void SortingGroup::OnEnabled() {
    static uint32_t created = 1 << 24; // canvases have numbers of their own
    // Given once and kept when the group is switched off and on. It is never 0, which Sort uses
    // for "no group".
    if (!number) number = ++created;
    Groups()[&Object()] = this;
    Renderer::ChangedBelow(Object());
}
void SortingGroup::OnDisabled() {
    Groups().erase(&Object());
    Renderer::ChangedBelow(Object());
}

void FadeGroup::Describe(ClassInfo<FadeGroup>& c) {
    c.Base<Component>();
    c.Property("color", &FadeGroup::Tint, &FadeGroup::SetTint);
    c.Property("alpha", &FadeGroup::Alpha, &FadeGroup::SetAlpha);
    c.Property("ignoresParents", &FadeGroup::IgnoresParents, &FadeGroup::SetIgnoresParents);
}

void FadeGroup::SetIgnoresParents(bool value) {
    // While the group is off, Note finds nothing to erase and returns, so the new value just waits
    // for OnEnabled.
    if (std::exchange(ignoresParents, value) != value) Note(IsActive());
}

void FadeGroup::SetTint(Color value) {
    if (std::exchange(tint, value) != value) Note(IsActive());
}
void FadeGroup::OnEnabled() { Note(true); }
void FadeGroup::OnDisabled() { Note(false); }

// Keeps the map to groups that matter, so Fade can skip its climb when there are none. Going from
// alpha 1 to 0.5 enters the group, and back to 1 removes it; both mark the renderers below. A
// neutral group that stays neutral marks nothing, but one that ignores its parents counts even
// when neutral, as it ends the climb.
void FadeGroup::Note(bool counts) {
    if (counts && (tint != Color() || ignoresParents))
        Fades()[&Object()] = this;
    else if (!Fades().erase(&Object()))
        return;
    Renderer::ChangedBelow(Object());
}

// Pairs with the extern template in the header, so that files including it use this one instance
// instead of making their own.
template const Class& ClassOf<SpriteRenderer>();

} // namespace engine
