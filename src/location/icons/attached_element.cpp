/*
 * Keeps interface elements over points of the location and moves them aside where icons already
 * lie. In each late frame an element asks its target for a world position, turns it through the
 * camera into a place on its own canvas, then sets its scale and its position. Place corrects the
 * wanted position in a fixed order: into the border, out of the death zone, clear of the icon
 * groups. Those groups enter themselves in a shared list while they are enabled. World rectangles
 * are in canvas units, while Beside works in screen pixels.
 */
#include "location/icons/attached_element.h"

#include "core/game/game_controller.h"
#include "engine/base/clock.h"
#include "engine/draw/screen.h"
#include "engine/ui/canvas.h"
#include "location/camera/camera_controller.h"
#include "location/characters/base_character.h"
#include "location/characters/characters_controller.h"

// The union is measured once for each clock reading and then shared by all elements that ask.
// Inactive icons don't count; with none left the width stays 0 and Beside passes the group over.
Rect OverTheLocation::Taken() {
    const engine::Canvas* sheet = engine::Canvas::RootOf(Object());
    if (!sheet || std::exchange(seenAt, Clock::UnscaledNow()) == Clock::UnscaledNow()) return taken;
    taken = {};
    for (size_t i = 0; i < Object().ChildCount(); ++i) {
        const engine::RectTransform* icon = engine::RectTransform::Of(&Object().Child(i));
        if (!icon || !icon->Object().IsActiveSelf()) continue;
        const Rect world = icon->WorldRect();
        const Vector2 low = sheet->WorldToScreen({world.x, world.y, 0}),
                      high = sheet->WorldToScreen({world.Right(), world.Top(), 0});
        // The first icon starts the union at its own corner, or the union would reach to 0, 0. The
        // copy keeps the old right edge while x changes: 100..180 joined with 200..260 gives x 100
        // and width 260 - 100 = 160.
        const Rect before = taken.width > 0 ? taken : Rect{low.x, low.y, 0, 0};
        taken.x = std::min(before.x, low.x);
        taken.y = std::min(before.y, low.y);
        taken.width = std::max(before.Right(), high.x) - taken.x;
        taken.height = std::max(before.Top(), high.y) - taken.y;
    }
    return taken;
}

Vector2 OverTheLocation::Beside(Rect element) {
    const Rect screen{0, 0, float(engine::Screen::Width()), float(engine::Screen::Height())};
    Vector2 way;
    if (!screen.Overlaps(element)) return way; // the icon's place isn't in sight
    for (OverTheLocation* icons : all) {
        const Rect taken = icons->Taken(), now{element.x + way.x, element.y + way.y, element.width, element.height};
        if (taken.width <= 0 || !taken.Overlaps(now)) continue;
        Vector2 nearest;
        // Ways out to the left, right, bottom and top. With icons over 100..200 and an element
        // over 180..240, left is -140 and right is 20. A step counts only if the element's middle
        // stays on the screen; if none does, this group moves nothing.
        for (const Vector2 step : {Vector2{taken.x - now.Right(), 0}, Vector2{taken.Right() - now.x, 0},
                                   Vector2{0, taken.y - now.Top()}, Vector2{0, taken.Top() - now.y}}) {
            const Vector2 middle = now.Center() + step;
            if (screen.Contains(middle) && (nearest == Vector2() || step.Length() < nearest.Length())) nearest = step;
        }
        way = way + nearest;
    }
    return way;
}

std::optional<Vector3> UIAttachedElement::Target::Position() const {
    if (!follows) return place;
    return transform ? std::optional(transform->Position() + place) : std::nullopt;
}

void UIAttachedElement::Describe(ClassInfo<UIAttachedElement>& c) {
    c.Base<Component>();
    c.Needs<engine::RectTransform>();
    FIELDS(c, borderRectTransform, deathZoneRectTransform, elementRectTransform, targetOffset);
    FIELDS(c, useScaleUpdate, minScale, maxScale);
}

void UIAttachedElement::SetTarget(Target value) {
    target = std::move(value);
    // Placing it here lets a caller measure the element in its new place straight away, as
    // UIDialogueBubble::Show does.
    UIAttachedElement::OnLateFrame();
}

void UIAttachedElement::OnLateFrame() {
    const std::optional<Vector3> world = target ? target->Position() : std::nullopt;
    if (!world) return;
    if (!cachedCameraController && GameController::HasInstance()) cachedCameraController = Game()->GetMainCamera();
    // OnCanvas and the scale methods use the camera without a test, so UpdatePosition may run only
    // behind this check.
    if (cachedCameraController && engine::Canvas::RootOf(Object())) UpdatePosition(*world + targetOffset);
}

Vector3 UIAttachedElement::OnCanvas(Vector3 world) const {
    const Vector2 pixels = cachedCameraController->MainCamera()->WorldToScreen(world).XY();
    return {engine::Canvas::RootOf(Object())->ScreenToWorld(pixels).XY(), Object().Position().z};
}

void UIAttachedElement::UpdatePosition(Vector3 world) {
    // The scale comes first, because Place measures rectangles that change with it.
    UpdateScale();
    Place(OnCanvas(world), useBorder);
}

void UIAttachedElement::Place(Vector3 at, bool insideBorder) {
    if (insideBorder && borderRectTransform) {
        const Rect border = borderRectTransform->WorldRect();
        const Rect own = (elementRectTransform ? elementRectTransform : Get<engine::RectTransform>())->WorldRect();
        const Vector3 now = Object().Position();
        // The rectangle is measured where the element stands now, so its edges less that position
        // are its reach. At 500, with edges 450..550 and a border 0..1000, x may run from 50 to
        // 950. The lower limit is applied last, so an element too large for the border keeps its
        // left and bottom edges inside.
        at.x = std::max(std::min(at.x, border.Right() - own.Right() + now.x), border.x - own.x + now.x);
        at.y = std::max(std::min(at.y, border.Top() - own.Top() + now.y), border.y - own.y + now.y);
    }
    at = ClearOfIcons(DeathZone(at));
    // While the view stands still, nothing has to be drawn anew.
    if ((at - Object().Position()).Length() > 0.01f) Object().SetPosition(at);
}

Vector3 UIAttachedElement::ClearOfIcons(Vector3 at) const {
    const engine::Canvas* sheet = engine::Canvas::RootOf(Object());
    if (!sheet) return at;
    const Rect own = (elementRectTransform ? elementRectTransform : Get<engine::RectTransform>())->WorldRect();
    const Vector3 move = at - Object().Position();
    // The element isn't at the wanted place yet, so its present rectangle is shifted by the move
    // still to come.
    const Vector2 low = sheet->WorldToScreen(Vector3(own.x, own.y) + move),
                  high = sheet->WorldToScreen(Vector3(own.Right(), own.Top()) + move);
    const Vector2 aside = OverTheLocation::Beside({low.x, low.y, high.x - low.x, high.y - low.y});
    if (aside == Vector2()) return at;
    // Taking the difference of two converted points turns a distance in pixels into one on the
    // canvas, without the canvas's own offset.
    const Vector3 step = sheet->ScreenToWorld(low + aside) - sheet->ScreenToWorld(low);
    return at + Vector3(step.x, step.y);
}

std::optional<Rect> UIAttachedElement::CoveredFace(Rect element, const BaseCharacter* besides) const {
    constexpr float Chin = 0.9f; // so far below the place of somebody's bubble his chin is
    if (!cachedCameraController) return {};
    // Two conversions give the canvas place of the world's origin and the length of one world
    // unit; each face is then plain arithmetic.
    const Vector3 origin = OnCanvas({});
    const float unit = OnCanvas({0, 1}).y - origin.y;
    for (const auto& [name, person] : Game()->Characters()->GetAllCharacters()) {
        if (!person || person == besides || !person->Object().IsActive()) continue;
        const Vector3 top = person->GetPosition() + person->DialogueOffset();
        // With the origin at 0, a unit of 100 and a top at (2, 3), the face covers x 177.5..222.5
        // and y 210..300.
        const Rect face{origin.x + (top.x - Chin / 4) * unit, origin.y + (top.y - Chin) * unit, Chin / 2 * unit,
                        Chin * unit};
        if (face.Overlaps(element)) return face;
    }
    return {};
}

float UIAttachedElement::GetCalculatedScale(float currentOrthographicSize) const {
    // This is 1 in the nearest view and falls as the view widens: 4 / 8 gives 0.5.
    return cachedCameraController->minOrthographicSize / currentOrthographicSize;
}

void UIAttachedElement::UpdateScale() {
    if (!useScaleUpdate) return;
    const float scale = std::clamp(GetCalculatedScale(cachedCameraController->MainCamera()->size), minScale, maxScale);
    if (Object().LocalScale().x != scale) Object().SetLocalScale({scale, scale, scale});
}

Vector3 UIAttachedElement::OutOf(const Ref<engine::RectTransform>& area, Vector3 at) {
    const Rect zone = area ? area->WorldRect() : Rect();
    if (!zone.Contains(at.XY())) return at;
    const float left = at.x - zone.x, right = zone.Right() - at.x, down = at.y - zone.y, up = zone.Top() - at.y;
    // The point leaves by the closest edge. In a zone of 100 by 50, the point (10, 20) is 10 from
    // the left and 20 from the bottom, so x becomes the left edge. A tie between the axes goes
    // sideways.
    if (std::min(left, right) <= std::min(down, up))
        at.x = left < right ? zone.x : zone.Right();
    else
        at.y = down < up ? zone.y : zone.Top();
    return at;
}
