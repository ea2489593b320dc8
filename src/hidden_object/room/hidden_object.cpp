/*
 * Carries a thing through being tappable, pointed at, raised to the front and taken away. Normal
 * finds are handed to the HUD as a view, while a booster moves the scene object itself, counts it
 * and destroys it. Whatever raises a thing goes through SetSortOrder, which also cancels a
 * lowering still pending. The shared timers freeze and resume both the animator and the booster
 * flight.
 */
#include "hidden_object/room/hidden_object.h"

#include "core/timing/timer_kinetor.h"
#include "engine/animation/animator.h"
#include "engine/animation/particles.h"
#include "engine/physics/collider.h"
#include "engine/text/pieces.h"
#include "hidden_object/hud/flights.h"

using engine::Tween;

std::string IHiddenObject::HOLocalizeName() const { return std::string(engine::Trim(data.localizedName)); }

HiddenObject::HiddenObject(Ref<SceneObject> object, std::string name, std::string localizedName)
    : scenelet(std::move(object)), icon(scenelet->Find("ItemIcon")->Get<engine::SpriteRenderer>()),
      iconAdd(scenelet->Find("ItemIconAdd")->Get<engine::SpriteRenderer>()),
      animator(scenelet->Get<engine::Animator>()), order(icon->SortingOrder()) {
    // The id and the resting order are read from the scene object, so it must have its name and
    // sorting order before this runs.
    data = {scenelet->Name(), std::move(name), std::move(localizedName)};
    const Ref<TimerKinetor>& all = TimerKinetor::CreateInstance(true);
    timers.On(all->OnStopEvent(), [this] { SetPaused(true); });
    timers.On(all->OnPlayEvent(), [this] { SetPaused(false); });
}

void HiddenObject::SetPaused(bool paused) {
    if (animator) animator->speed = paused ? 0 : 1;
    if (paused)
        flight.Stop();
    else
        flight.Play();
}

Ref<HiddenObjectMB> HiddenObject::GetMB() const { return scenelet ? scenelet->Get<HiddenObjectMB>() : nullptr; }
Ref<engine::Sprite> HiddenObject::GetItemSprite() const { return icon->Sprite(); }
Rect HiddenObject::Bounds() const { return icon->Bounds(); }
int HiddenObject::GetLayer() const { return icon->Object().layer; }

// ---- Being tapped

void HiddenObject::AddCollider() {
    if (!imageCollider) imageCollider = icon->Object().Add<engine::BoxCollider2D>();
    // Small pictures get a bigger tap area: 0.6 by 2 becomes 1.25 by 2, while longer sides stay as
    // they are.
    const Vector2 size = imageCollider->Size();
    imageCollider->SetSize({std::max(size.x, MinColliderSize.x), std::max(size.y, MinColliderSize.y)});
}

void HiddenObject::RemoveCollider() {
    if (imageCollider) imageCollider->Destroy();
}

void HiddenObject::EnableInteract() {
    if (imageCollider) imageCollider->SetEnabled(true);
}

void HiddenObject::DisableInteract() {
    if (imageCollider) imageCollider->SetEnabled(false);
}

// ---- Being found

template <class View>
static void HandToHud(Shared<IHiddenObject> item, Ref<SceneObject> flyTarget, Action<> onComplete) {
    const auto view = MakeShared<View>();
    view->Init(std::move(flyTarget), std::move(onComplete));
    view->SetHO(std::move(item));
    IHiddenObjectFlights::current->SetHOView(view);
}

void HiddenObject::Interact(Ref<SceneObject> flyTarget, Action<> onComplete, bool isLastItem) {
    // From the last find on, a stop of the timers no longer freezes this thing.
    if (isLastItem) timers.Stop();
    SetSortOrder(true);
    HandToHud<DefaultInteractView>(shared_from_this(), std::move(flyTarget), std::move(onComplete));
}

void DifferenceHiddenObject::Interact(Ref<SceneObject> flyTarget, Action<> onComplete, bool) {
    HandToHud<DifferenceInteractView>(shared_from_this(), std::move(flyTarget), std::move(onComplete));
}

void HiddenObject::BoosterInteract(Vector3 position, Action<> onComplete) {
    SetSortOrder(true);
    animator->Play("ItemFoudBooster");
    // The move starts after the delay, so it lands at 1 + 0.5 = 1.5, or at 1.6 for a difference.
    flight = Tween::Move(scenelet, position, 0.5f).Delay(AnimationDelay());
    flight.Then(this, [this, onComplete] {
        // Counted first, so that the callback sees a number that includes this thing.
        HiddenObjectCounter::DestroyHO();
        onComplete();
        scenelet->Destroy();
    });
}

void HiddenObject::ChangeTargetPosition(Vector3 position) {
    // Only the remaining time is passed on, so the landing time stays: 0.2 into a flight of 0.5
    // leaves 0.3.
    if (flight) flight.Retarget(position, float(flight.Duration() - flight.Elapsed()));
}

void HiddenObjectCounter::DestroyHO() {
    ++DestroyedHOCount;
    DestroyHOAction();
}

// Subscribers are dropped along with the count and have to sign up again.
void HiddenObjectCounter::Reset() {
    DestroyedHOCount = 0;
    DestroyHOAction = {};
}

// ---- Being pointed at

void HiddenObject::RadarHint() {
    animator->Play("ItemHint");
    SetSortOrder(true);
    lowering = Tween::Sequence().Wait(animator->ClipLength("ItemHint")).Then(this, [this] { SetSortOrder(false); });
}

void HiddenObject::TutorialHint() { animator->Play("ItemTutorial"); }

void HiddenObject::Hint() {
    const Ref<SceneObject> rings = scenelet->Find("FX_rings");
    rings->SetActive(true);
    engine::ParticleEmitter::PlayAll(*rings);
}

void HiddenObject::SetSortOrder(bool raised) {
    // Without this, a thing found during a radar hint would be lowered again while it is being
    // taken away.
    lowering.Kill();
    if (!scenelet) return;
    // Raised, an order of 40 becomes 502 and one of 610 stays.
    icon->SetSortingOrder(raised ? std::max(order, SORTING_ORDER_MAX) : order); // debris lies above even that
    iconAdd->SetSortingOrder(icon->SortingOrder() + 1);
    for (SceneObject* part : scenelet->Children())
        if (part->Name() == "Shadow" || part->Name() == "Overlay") part->SetActive(!raised);
}
