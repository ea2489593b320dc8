/*
 * Takes a found thing from the room to the tray by means of copies on the HUD. Execute clones the
 * template once for each picture, hides the original and subscribes to the camera's updates; from
 * then on Follow keeps the copies over the thing's place until the hanging time is up and Fly
 * starts the tweens. Land counts the copies in and raises OnComplete with the last. Each copy owns
 * a share of the view, so the view can outlive whoever made it. SetHO has to come before Execute,
 * which reads the thing at once.
 */
#include "hidden_object/hud/flights.h"

#include "engine/animation/animator.h"
#include "engine/input/input.h"
#include "engine/ui/image.h"
#include "hidden_object/camera/camera_manager.h"
#include "hidden_object/room/hidden_object.h"
#include "hidden_object/room/level_scene.h"
#include "ui/animation/path_point_array.h"
#include "ui/layout/anchors.h"

// ---- The copy

void HiddenObjectViewItem::Describe(ClassInfo<HiddenObjectViewItem>& c) {
    c.Base<Component>();
    FIELDS(c, itemImage, itemImageAdd, animator);
}

static void ShowOnCopy(engine::Image& image, const Ref<engine::Sprite>& sprite, Vector2 size) {
    image.Object().SetActive(true);
    image.SetPreserveAspect(true);
    image.SetSprite(sprite);
    image.Transform().SetSize(size);
}

void HiddenObjectViewItem::ShowItemImage(const Ref<engine::Sprite>& sprite, Vector2 size) {
    ShowOnCopy(*itemImage, sprite, size);
}
void HiddenObjectViewItem::ShowImageAdd(const Ref<engine::Sprite>& sprite, Vector2 size) {
    ShowOnCopy(*itemImageAdd, sprite, size);
}
void HiddenObjectViewItem::HideItemImage() { itemImage->Object().SetActive(false); }

// A large one would hide a narrow screen as it is lifted.
void HiddenObjectViewItem::PlayInteractAnim(std::string_view state) {
    // On a parent 1280 wide, room is 0.45 * 1280 / 1.75, about 329. A copy 400 wide shrinks to
    // 0.82 of its scale; one 800 wide would need 0.41 but stops at 0.6, so a very large thing may
    // still exceed the limit.
    constexpr float Lifted = 1.75f, Most = 0.45f; // of the screen's width
    const float room = Most * engine::RectTransform::Of(Object().Parent())->Width() / Lifted;
    const float wide = itemImage->Transform().Width();
    const Ref<SceneObject> facing = itemImage->Object().Parent();
    if (wide > room) engine::Tween::Scale(facing, facing->LocalScale() * std::max(room / wide, 0.6f), 0.35f);
    animator->Play(state);
}

void HiddenObjectViewItem::SetAnimTrigger(std::string_view trigger) { animator->SetTrigger(trigger); }

// ---- Its way

constexpr float HangSeconds = 1, HurryFactor = 3;

// Both this callback and the one given to Execute go into the same event, so both wait for the
// last landing.
void IHiddenObjectView::Init(Ref<SceneObject> flyTarget, Action<> onComplete) {
    flyPosition = std::move(flyTarget);
    OnComplete.Add(std::move(onComplete));
}

void IHiddenObjectView::Execute(const SceneObject& copyTemplate, SceneObject& parent, Action<> callback) {
    OnComplete.Add(std::move(callback));
    // Position and bounds are read while the thing is still active; it is switched off further
    // down.
    place = hiddenObject->GetScenelet()->Position();
    foundAt = Clock::RealNow();
    const Vector2 size = BoundsExtensions::WorldToCanvasSize(hiddenObject->Bounds());
    for (const int layer : Pictures()) {
        const Ref<HiddenObjectViewItem> copy = Clone(copyTemplate, &parent)->Get<HiddenObjectViewItem>();
        copies.push_back({copy, layer});
        // Needs the view to be held by a Shared already, or shared_from_this fails.
        copy->view = shared_from_this();
        copy->hoId = hiddenObject->ID();
        if (layer == hiddenObject->GetLayer()) {
            copy->ShowItemImage(hiddenObject->GetItemSprite(), size);
            copy->ShowImageAdd(hiddenObject->GetItemSprite(), size);
        } else {
            copy->HideItemImage();
        }
        copy->PlayInteractAnim(FoundState());
    }
    hiddenObject->GetScenelet()->SetActive(false);
    CameraManager::Instance()->OnUpdated.Add(this, &IHiddenObjectView::Follow);
    CameraManager::Instance()->OnUpdated.Add(this, &IHiddenObjectView::HurryByTouch);
    // Places the copies at once, so that they don't wait at the template's position for the next
    // camera update.
    Follow();
}

void IHiddenObjectView::Follow() {
    bool held = false;
    for (const auto& [copy, layer] : copies) {
        // A missing copy ends the step before the time check, so no flight begins for copies that
        // were cleared away.
        if (!copy) return;
        copy->Object().SetPosition(CameraManager::Instance()->CameraFor(layer)->WorldToScreen(place).XY());
        held |= copy->dontFlyToPanel;
    }
    // Unhurried this is one second after the find, hurried a third of one: a touch after half a
    // second lets the copies go at the next update. One held copy holds them all.
    if (Clock::RealNow() >= foundAt + HangSeconds / speed && !held) Fly();
}

void IHiddenObjectView::HurryByTouch() {
    const auto begins = [](const engine::Touch& touch) { return touch.phase == engine::Touch::Phase::Began; };
    if (speed == 1 && std::ranges::any_of(engine::Input::Touches(), begins)) Hurry();
}

void IHiddenObjectView::Hurry() {
    speed = HurryFactor;
    // Covers the tweens already running; those made later take their speed in Fly. The factor is
    // set and not multiplied, so a second call changes nothing.
    for (const engine::Tween& move : moves) move.Speed(speed);
}

void IHiddenObjectView::Fly() {
    using engine::Tween;
    // Otherwise the next update would pull the copies back to their place and start the flight
    // again.
    CameraManager::Instance()->OnUpdated.Remove(this, &IHiddenObjectView::Follow);
    const Vector2 target = flyPosition ? flyPosition->Position().XY() : Vector2();
    for (const Copy& copy : copies) {
        const Ref<SceneObject> object = &copy.item->Object();
        moves.push_back(Tween::Scale(object, 0.4f, FlightSeconds()).Ease(engine::Ease::InQuad).Speed(speed));
        moves.push_back(Tween::Path(object, Way(object->Position().XY(), target), FlightSeconds()));
        // Only the path reports its end, not the scaling, so each copy lands once.
        moves.back().Ease(engine::Ease::InOutSine).Speed(speed).Then(this, [this, item = copy.item] { Land(item); });
    }
}

void IHiddenObjectView::Land(const Ref<HiddenObjectViewItem>& copy) {
    // Destroying the last copy may drop the last share in this view; this one keeps it alive to
    // the end of the method.
    const auto keep = shared_from_this();
    if (++landed == copies.size()) OnComplete.RaiseOnce();
    if (copy) copy->Object().Destroy();
}

std::vector<Vector3> DefaultInteractView::Way(Vector2 from, Vector2 to) const {
    PathPointArray path(from, to);
    path.RecalculateFromSide();
    return path.GetPoints();
}

std::vector<int> DifferenceInteractView::Pictures() const { return {LevelScene::LeftLayer, LevelScene::RightLayer}; }
