/*
 * Connects the interface to the rest of the engine. AddInterfaceClasses registers the component
 * classes by name; StartInterface adds what finds the thing under a finger and the work done in
 * each Layout phase. Touches are looked up among graphics, then flat and solid colliders have
 * finders of their own, which go through the cameras from last to first.
 */
#include "engine/ui/interface.h"

#include "engine/draw/camera.h"
#include "engine/draw/renderer.h"
#include "engine/input/pointer_events.h"
#include "engine/physics/physics.h"
#include "engine/scene/world.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/input_field.h"
#include "engine/ui/mirroring.h"
#include "engine/ui/plain_window.h"
#include "engine/ui/safe_area.h"
#include "engine/ui/scroll_rect.h"
#include "engine/ui/toggle.h"
#include "engine/ui/upright.h"

namespace engine {

void AddInterfaceClasses() {
    Classes::Add<RectTransform>("RectTransform");
    Classes::Add<Canvas>("Canvas");
    Classes::Add<CanvasGroup>("CanvasGroup");
    Classes::Add<Mask>("Mask");
    Classes::Add<SafeArea>("SafeArea");
    Classes::Add<Upright>("Upright");
    Classes::Add<AsDrawn>("AsDrawn");

    Classes::Add<Image>("Image");
    Classes::Add<RawImage>("RawImage");
    Classes::Add<Text>("Text");
    Classes::Add<TextLooks>("TextLooks");
    Classes::Add<TouchCatcher>("TouchCatcher");
    Classes::Add<CutOut>("CutOut");

    Classes::Add<Button>("Button");
    Classes::Add<Toggle>("Toggle");
    Classes::Add<ToggleGroup>("ToggleGroup");
    Classes::Add<Slider>("Slider");
    Classes::Add<Scrollbar>("Scrollbar");
    Classes::Add<ScrollRect>("ScrollRect");
    Classes::Add<Dropdown>("Dropdown");
    Classes::Add<InputField>("InputField");

    Classes::Add<ColumnLayout>("ColumnLayout");
    Classes::Add<RowLayout>("RowLayout");
    Classes::Add<GridLayout>("GridLayout");
    Classes::Add<LayoutElement>("LayoutElement");
    Classes::Add<SizeFitter>("SizeFitter");
    Classes::Add<PlainPanel>("PlainPanel");

    fillWindow = &FillWindow;
}

// Where a thing lies among all that is drawn. What shows nothing, as bare ground, lies below everything.
static std::pair<int, int> Height(const Ref<Collider2D>& thing) {
    // Pairs compare the layer first and the order only within it, so (2, 0) lies above (1, 99).
    const auto picture = thing->GetInChildren<Renderer>();
    return picture ? std::pair<int, int>{picture->GetSorting().layer, picture->GetSorting().order}
                   : std::pair<int, int>{INT_MIN, 0};
}

// What a finger hits in the scene behind the interface: the topmost thing, as the camera sees it that draws last.
static Pointers::Hit FlatAt(Vector2 screen) {
    const auto cameras = Camera::All();
    for (auto camera = cameras.rbegin(); camera != cameras.rend(); ++camera) {
        const Vector3 point = (*camera)->ScreenToWorld(screen);
        // A camera whose part of the screen does not hold the point finds nothing, and the next
        // one below is asked. The first camera that finds something ends the search, even if a
        // lower one shows a thing of a higher layer.
        const auto found = (*camera)->PixelArea().Contains(screen) ? Physics::At(point.XY(), (*camera)->layers)
                                                                   : std::vector<Ref<Collider2D>>();
        if (!found.empty()) return {&(*std::ranges::max_element(found, {}, &Height))->Object(), point};
    }
    return {};
}

static Pointers::Hit SolidAt(Vector2 screen) {
    const auto cameras = Camera::All();
    for (auto camera = cameras.rbegin(); camera != cameras.rend(); ++camera) {
        if (!(*camera)->PixelArea().Contains(screen)) continue;
        // Solid things have no sorting to compare, so a ray from the camera through the point
        // decides, limited to the layers this camera has.
        const Ray ray = (*camera)->ScreenRay(screen);
        if (const RayHit hit = Physics::Ray(ray.origin, ray.direction, 1e6f, (*camera)->layers))
            return {&hit.collider->Object(), hit.point};
    }
    return {};
}

void StartInterface(World& world) {
    Pointers::AddFinder(0, [](Vector2 screen) {
        Graphic* graphic = Graphic::At(screen);
        // The point of this hit is the screen position, while the two scene finders answer with a
        // point in the world.
        return graphic ? Pointers::Hit{&graphic->Object(), screen} : Pointers::Hit{};
    });
    Pointers::AddFinder(10, &FlatAt);
    Pointers::AddFinder(20, &SolidAt);
    // The order matters. RebuildAll compares the size of each group with the one it last arranged,
    // so canvases must be fitted before it or the groups would follow a frame late. Graphics are
    // updated last, when the rectangles are settled.
    world.Each(Phase::Layout, Action<>([] {
                   Canvas::FitAll();
                   Upright::FitAll();
                   LayoutGroup::RebuildAll();
                   Canvas::ArrangeAll();
                   Mask::UpdateAll();
                   Graphic::UpdateAll();
               }));
}

} // namespace engine
