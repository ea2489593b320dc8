/*
 * Fits canvases to the screen or to a camera, and settles the order, opacity and clipping of what
 * stands on them. Canvas, CanvasGroup and Mask enter themselves in their object's RectTransform
 * while enabled, where the walk through the tree finds them. Changes of sorting, opacity or
 * masking call Canvas::Rearrange; ArrangeAll starts at the root canvases, and Arrange passes
 * Surroundings down from parent to child, giving graphics and scene renderers their place. Fit and
 * Mask::Update work apart from that walk: one sets a canvas's size and placement, the other
 * refills a mask's clip.
 */
#include "engine/ui/canvas.h"

#include "engine/base/log.h"
#include "engine/draw/renderer.h"
#include "engine/draw/screen.h"
#include "engine/draw/sorting.h"
#include "engine/scene/world.h"
#include "engine/ui/graphic.h"
#include "engine/ui/image.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/mirroring.h"

namespace engine {
namespace {

// One list for each type, holding its enabled instances. As a static inside a function it exists
// from the first use on.
template <class T> std::vector<T*>& Active() {
    static std::vector<T*> all;
    return all;
}

// The element that a picture of the scene stands on, or none.
RectTransform* ElementUnder(const Renderer& picture) {
    for (const SceneObject* o = &picture.Object(); o; o = o->Parent())
        if (RectTransform* rect = RectTransform::Of(o)) return rect;
    return nullptr;
}

// At least 1 each way, since Fit divides by the scale and takes logarithms of the ratios.
Vector2 ScreenSize() { return {float(std::max(Screen::Width(), 1)), float(std::max(Screen::Height(), 1))}; }

} // namespace

// ---- Canvas

void Canvas::Describe(ClassInfo<Canvas>& c) {
    c.Base<Component>();
    c.Needs<RectTransform>();
    FIELDS(c, inWorld); // first, since the others fit it to the screen
    c.Property("sortingLayer", &Canvas::SortingLayer, &Canvas::SetSortingLayer);
    c.Property("sortingOrder", &Canvas::SortingOrder, &Canvas::SetSortingOrder);
    c.Property("overrideSorting", &Canvas::OverrideSorting, &Canvas::SetOverrideSorting);
    c.Property("design", &Canvas::Design, &Canvas::SetDesign);
    c.Property("match", &Canvas::Match, &Canvas::SetMatch);
    FIELDS(c, camera, distance);
}

void Canvas::SetSortingLayer(const std::string& name) {
    sortingLayer = name;
    Rearrange();
}
void Canvas::SetSortingOrder(int order) {
    sortingOrder = order;
    Rearrange();
}
void Canvas::SetOverrideSorting(bool value) {
    overrideSorting = value;
    Rearrange();
}
void Canvas::SetDesign(Vector2 size) {
    design = size;
    Fit();
}
void Canvas::SetMatch(float value) {
    match = value;
    Fit();
}

bool Canvas::IsRoot() const {
    for (const SceneObject* o = Object().Parent(); o; o = o->Parent())
        if (o->Get<Canvas>()) return false;
    return true;
}

// The loop doesn't stop at the first canvas it meets, so the outermost enabled one wins, the
// object's own included. Null when there is none.
Canvas* Canvas::RootOf(const SceneObject& object) {
    Canvas* root = nullptr;
    for (const SceneObject* o = &object; o; o = o->Parent())
        if (const RectTransform* rect = RectTransform::Of(o); rect && rect->canvas) root = rect->canvas;
    return root;
}

void Canvas::OnCreated() { Fit(); }

void Canvas::OnEnabled() {
    RectTransform::Of(&Object())->canvas = this;
    Active<Canvas>().push_back(this);
    Fit();
    Rearrange();
}

void Canvas::OnDisabled() {
    if (RectTransform* rect = RectTransform::Of(&Object())) rect->canvas = nullptr;
    std::erase(Active<Canvas>(), this);
    Rearrange();
}

void Canvas::FitAll() {
    for (Canvas* canvas : Active<Canvas>()) canvas->Fit();
}

void Canvas::Fit() {
    RectTransform* rect = RectTransform::Of(&Object());
    if (!rect || inWorld || !IsActive() || !IsRoot()) return; // a copy that is being made has no parents yet
    // Over the whole screen one unit of the world is a pixel; a camera's canvas hangs before it and fills its view.
    Vector2 pixels = ScreenSize();
    Matrix middle;
    middle.origin = pixels / 2;
    float unit = 1;
    if (camera) {
        const Rect area = camera->PixelArea();
        pixels = {std::max(area.width, 1.f), std::max(area.height, 1.f)};
        // World units for one pixel: a view 10 high over 1000 pixels gives 0.01.
        unit = camera->ViewSize().y / pixels.y;
        middle = camera->Object().WorldPlacement();
        middle.origin += middle.forward * distance;
    }
    // Both sides of `design` have to be above zero.
    const Vector2 ratio{pixels.x / design.x, pixels.y / design.y};
    // Match 0 goes by the width and 1 by the height; between them the ratios mix by their
    // logarithms. A design of 1000 x 500 on 2000 x 2000 pixels has ratios 2 and 4: match 0.5 gives
    // about 2.83. A negative match takes the smaller, 2, so the canvas is 1000 x 1000 units and
    // the whole design fits.
    const float scale =
        match < 0 ? std::min(ratio.x, ratio.y) : std::exp(Lerp(std::log(ratio.x), std::log(ratio.y), match));
    rect->SetPivot({0.5f, 0.5f});
    rect->SetSizeDelta(pixels / scale);
    Object().SetPosition(middle.origin);
    if (camera) Object().SetAngles(middle.Angles());
    const bool over = Mirroring::IsOn() && !AsDrawn::Holds(Object());
    Object().SetLocalScale(Vector3(over ? -1.f : 1.f, 1, 1) * (scale * unit));
}

Vector3 Canvas::ScreenToWorld(Vector2 pixels) const {
    const Ref<Camera> eye = inWorld && !camera ? Camera::Main() : camera;
    // A canvas over the whole screen has no eye; one unit of its world is a pixel, so the position
    // passes unchanged.
    if (!eye) return pixels;
    // Where the line of sight meets the sheet.
    const Ray ray = eye->ScreenRay(pixels);
    const Matrix& sheet = Object().WorldPlacement();
    const float slant = Dot(ray.direction, sheet.forward);
    // A line of sight along the sheet has no single meeting point, and the division below would be
    // by nearly zero.
    if (std::abs(slant) < 1e-6f) return ray.origin;
    // The distance straight to the sheet, stretched by the slant: 10 away at a slant of 0.5 is met
    // after 20.
    return ray.At(Dot(sheet.origin - ray.origin, sheet.forward) / slant);
}

Vector2 Canvas::WorldToScreen(Vector3 world) const {
    const Ref<Camera> eye = inWorld && !camera ? Camera::Main() : camera;
    return eye ? eye->WorldToScreen(world).XY() : world.XY();
}

// ---- What is drawn, in which order, how opaque and cut by what

struct Canvas::Surroundings {
    Sorting sorting;
    uint64_t layers;
    float alpha;
    bool greyed;
    std::shared_ptr<Clip> clip;
    // A pointer, so that the copies made on the way down all go on counting in the same number.
    uint32_t* sequence;
};

void Canvas::ArrangeAll() {
    static uint32_t sceneryChanges = 0;
    if (std::exchange(sceneryChanges, Renderer::CanvasChanges()) == sceneryChanges && !rearrange) return;
    rearrange = false;
    // Each walk has its own number. Elements that carry scene renderers are stamped with it, so
    // old stamps lapse without being cleared, and Arrange calls ArrangeScenery, which searches the
    // whole list, just where there is something to find.
    ++arrangement;
    for (const Renderer* r : Renderer::OnCanvases())
        if (RectTransform* element = ElementUnder(*r)) element->scenery = arrangement;
    for (Canvas* canvas : Active<Canvas>()) {
        // Canvases inside others are reached by Arrange on its way down.
        if (!canvas->IsRoot()) continue;
        uint32_t sequence = 0;
        const bool overAll = !canvas->inWorld && !canvas->camera;
        const uint64_t layers = overAll ? DrawItem::OverlayLayer : uint64_t(1) << (canvas->Object().layer & 31);
        Surroundings around{{}, layers, 1, false, nullptr, &sequence};
        around.sorting.layer = SortingLayers::ValueOf(canvas->sortingLayer);
        // The order is kept in 16 bits, so values from -32768 to 32767 come through unchanged.
        around.sorting.order = int16_t(canvas->sortingOrder);
        around.sorting.depth = canvas->distance;
        around.sorting.group = canvas->group;
        Arrange(canvas->Object(), around);
    }
    Graphic::Arranged(arrangement);
}

void Canvas::Arrange(const SceneObject& object, const Surroundings& around) {
    if (!object.IsActive()) return;
    const RectTransform* rect = RectTransform::Of(&object);
    // An element that changes nothing for its children passes the Surroundings on without a copy.
    if (!rect || (!rect->canvas && !rect->group && !rect->mask && !rect->greyed)) {
        if (rect && rect->graphic) {
            const uint32_t sequence = ++*around.sequence;
            rect->graphic->Arrange(around.sorting, sequence, around.layers, around.alpha, around.greyed, around.clip);
        }
        if (rect && rect->scenery == arrangement) ArrangeScenery(object, around);
        for (const SceneObject* child : object.Children()) Arrange(*child, around);
        return;
    }
    Surroundings own = around;
    // Without overrideSorting an inner canvas stays in the sorting of the one around it.
    if (const Canvas* canvas = rect->canvas; canvas && canvas->overrideSorting) {
        own.sorting.layer = SortingLayers::ValueOf(canvas->sortingLayer);
        own.sorting.order = int16_t(canvas->sortingOrder);
        own.sorting.group = canvas->group;
    }
    // Opacities multiply: 0.5 inside 0.5 gives 0.25, or 0.5 with ignoreParents. Greying and
    // clipping are inherited either way.
    if (const CanvasGroup* group = rect->group) own.alpha = (group->ignoreParents ? 1 : own.alpha) * group->Alpha();
    own.greyed = own.greyed || rect->greyed;
    if (rect->graphic) {
        // Hides the mask's own picture alone; the children still get own.alpha.
        const float alpha = rect->mask && !rect->mask->showPicture ? 0 : own.alpha;
        rect->graphic->Arrange(own.sorting, ++*own.sequence, own.layers, alpha, own.greyed, own.clip);
    }
    if (rect->scenery == arrangement) ArrangeScenery(object, own);
    // Comes after the element's own picture and scenery, so the mask cuts its children but not
    // these. `outer` ties the clip to the one that holds around it.
    if (Mask* mask = rect->mask) {
        if (mask->clip->outer != own.clip) {
            mask->clip->outer = own.clip;
            DrawItem::AnythingChanged();
        }
        own.clip = mask->clip;
    }
    for (const SceneObject* child : object.Children()) Arrange(*child, own);
}

// What stands on one element is drawn after its picture, in the order that it has among itself.
void Canvas::ArrangeScenery(const SceneObject& object, const Surroundings& around) {
    std::vector<Renderer*> here;
    for (Renderer* r : Renderer::OnCanvases())
        if (ElementUnder(*r) == RectTransform::Of(&object)) here.push_back(r);
    const auto place = [](const Renderer* r) {
        return std::pair(SortingLayers::ValueOf(r->SortingLayer()), r->SortingOrder());
    };
    // Renderers with equal layer and order stay as Renderer::OnCanvases lists them.
    std::stable_sort(here.begin(), here.end(),
                     [&](const Renderer* a, const Renderer* b) { return place(a) < place(b); });
    for (Renderer* r : here) {
        // At zero opacity the stage gets bit 63 in place of the canvas's layers, a bit that the
        // shift by 0 to 31 in ArrangeAll can't yield.
        Renderer::Stage stage{around.alpha > 0 ? around.layers : uint64_t(1) << 63, around.sorting, around.clip,
                              around.alpha};
        stage.sorting.sequence = ++*around.sequence;
        r->SetStage(stage);
    }
}

// ---- CanvasGroup

void CanvasGroup::Describe(ClassInfo<CanvasGroup>& c) {
    c.Base<Component>();
    c.Needs<RectTransform>();
    c.Property("alpha", &CanvasGroup::Alpha, &CanvasGroup::SetAlpha);
    c.Property("interactable", &CanvasGroup::Interactable, &CanvasGroup::SetInteractable);
    FIELDS(c, blocksTouches, ignoreParents);
}

void CanvasGroup::SetAlpha(float value) {
    if (alpha == value) return;
    alpha = value;
    Canvas::Rearrange();
}

// Needs no Rearrange: Arrange doesn't read it, and Works asks the groups anew at each call.
void CanvasGroup::SetInteractable(bool value) { interactable = value; }

void CanvasGroup::OnEnabled() {
    RectTransform::Of(&Object())->group = this;
    Canvas::Rearrange();
}

void CanvasGroup::OnDisabled() {
    if (RectTransform* rect = RectTransform::Of(&Object())) rect->group = nullptr;
    Canvas::Rearrange();
}

// Asks the enabled groups from the object upwards and ends at the first that says no. A group with
// ignoreParents still answers for itself, but those above it aren't asked. Without any group the
// answer is true.
static bool AllGroups(const SceneObject& object, bool (CanvasGroup::*say)() const) {
    for (const SceneObject* o = &object; o; o = o->Parent())
        if (const Ref<CanvasGroup> group = o->Get<CanvasGroup>(); group && group->IsEnabled()) {
            if (!(group.Get()->*say)()) return false;
            if (group->ignoreParents) break;
        }
    return true;
}

bool CanvasGroup::Works(const SceneObject& object) { return AllGroups(object, &CanvasGroup::Interactable); }
bool CanvasGroup::CatchesTouches(const SceneObject& object) { return AllGroups(object, &CanvasGroup::BlocksTouches); }

// ---- Mask

void Mask::Describe(ClassInfo<Mask>& c) {
    c.Base<Component>();
    c.Needs<RectTransform>();
    FIELDS(c, rounding, byPicture);
    c.Property("showPicture", &Mask::ShowsPicture, &Mask::SetShowPicture);
}

void Mask::SetShowPicture(bool value) {
    showPicture = value;
    Canvas::Rearrange();
}

void Mask::OnEnabled() {
    clip = std::make_shared<Clip>();
    // The new clip is empty; with `seen` at 0, the next Update fills it for any PlacementVersion
    // other than 0.
    seen = 0;
    RectTransform::Of(&Object())->mask = this;
    Active<Mask>().push_back(this);
    Canvas::Rearrange();
}

void Mask::OnDisabled() {
    if (RectTransform* rect = RectTransform::Of(&Object())) rect->mask = nullptr;
    std::erase(Active<Mask>(), this);
    Canvas::Rearrange();
}

void Mask::UpdateAll() {
    for (Mask* mask : Active<Mask>()) mask->Update();
}

void Mask::Update() {
    const uint32_t now = Object().PlacementVersion();
    if (now == seen) return;
    seen = now;
    // The clip is changed in place, so whatever shares it sees the new values without another walk
    // through the tree.
    clip->placement = Object().WorldPlacement();
    clip->rect = RectTransform::Of(&Object())->LocalRect();
    clip->rounding = rounding;
    if (byPicture)
        if (const Ref<Image> image = Get<Image>(); image && image->GetSprite()) {
            const SpriteArt& art = image->GetSprite()->Art();
            clip->shape = art.page;
            clip->shapeUv = art.uv;
        }
    DrawItem::AnythingChanged();
}

// Goes by the plain rectangle; rounding, the picture's shape and outer masks don't count.
bool Mask::Contains(Vector3 world) const {
    const RectTransform& rect = *RectTransform::Of(&Object());
    return rect.LocalRect().Contains(rect.ToLocal(world));
}

// Instantiates the template here, so that other sources can link to it without seeing its
// definition.
template const Class& ClassOf<CanvasGroup>();

} // namespace engine
