/*
 * Runs a solid thing from its set-up to its end, together with the components on its scene object.
 * A tap leads to Interact, and from there two timed waits carry it through Disappear to Remove,
 * where the caller's callback runs and the scene object is destroyed. Until then the animator
 * follows the timers: it stands still while they are stopped. The scene object is the shared
 * state, and an empty `scenelet` marks a thing that is gone.
 */
#include "hidden_object/classic/second_camera/ar_item.h"

#include "core/timing/timer_kinetor.h"
#include "engine/animation/animator.h"
#include "engine/assets/asset_store.h"
#include "engine/draw/renderer.h"
#include "engine/draw/sprite.h"
#include "engine/physics/collider.h"
#include "engine/scene/layout.h"

// What the log says of operations that nobody has finished.
static void TellUnfinished(const char* operation) {
    Log::Info(std::string("ARHiddenObject ") + operation + " NotImplemented");
}

// ---- A thing

HiddenObjectAR::HiddenObjectAR(Ref<SceneObject> object, std::string name, std::string localizedName)
    : scenelet(std::move(object)), animator(scenelet->Get<engine::Animator>()) {
    data = {scenelet->Name(), std::move(name), std::move(localizedName)};
    const Ref<TimerKinetor>& all = TimerKinetor::CreateInstance(true);
    timers.On(all->OnStopEvent(), [this] { SetPaused(true); });
    timers.On(all->OnPlayEvent(), [this] { SetPaused(false); });
}

void HiddenObjectAR::SetPaused(bool paused) {
    if (animator) animator->speed = paused ? 0 : 1;
    if (paused)
        flight.Stop();
    else
        flight.Play();
}

// Answers null once Remove has emptied `scenelet`. GetItemSprite and Bounds have no such check and
// need a thing that is still there.
Ref<HiddenObjectMB> HiddenObjectAR::GetMB() const { return scenelet ? scenelet->Get<HiddenObjectMB>() : nullptr; }
Ref<engine::Sprite> HiddenObjectAR::GetItemSprite() const { return scenelet->Get<HiddenObjectMBAR>()->Sprite(); }
Rect HiddenObjectAR::Bounds() const { return scenelet->GetInChildren<engine::SpriteRenderer>()->Bounds(); }

// Raises just the letters a to z; a name that begins with a digit or a letter outside ASCII stays
// as it is.
std::string HiddenObjectAR::GetItemPanelName() const {
    std::string name = HOSceneConfigNoSprite::GetItemPanelName(HOName());
    if (!name.empty() && name[0] >= 'a' && name[0] <= 'z') name[0] = char(name[0] - 'a' + 'A');
    return name;
}

void HiddenObjectAR::AddCollider() {
    if (!collider) collider = scenelet->GetInChildren<engine::Collider3D>(true);
}
// Destroys what AddCollider remembered, so without an earlier AddCollider nothing happens.
void HiddenObjectAR::RemoveCollider() {
    if (collider) collider->Destroy();
}

// The last thing stops listening to the timers first, so that their stop at the end can't freeze
// its animation. Each wait lasts as long as the clip that was just started.
void HiddenObjectAR::Interact(Ref<SceneObject>, Action<> onComplete, bool isLastItem) {
    if (isLastItem) timers.Stop();
    OnDisappear = std::move(onComplete);
    animator->Play(FOUND_KEY);
    wait = engine::Tween::Sequence().Wait(animator->ClipLength(FOUND_KEY)).Then(this, &HiddenObjectAR::Disappear);
}

void HiddenObjectAR::Disappear() {
    animator->Play(DISAPPEAR_KEY);
    wait = engine::Tween::Sequence().Wait(animator->ClipLength(DISAPPEAR_KEY)).Then(this, &HiddenObjectAR::Remove);
}

void HiddenObjectAR::Remove() {
    // `scenelet` is emptied before the callback runs, because listeners such as
    // SecondCameraWindow::ShowLeft count the things that still have one. From the callback on only
    // locals are used, so this object may go away meanwhile.
    HiddenObjectCounter::DestroyHO();
    // Kept to the end, as it may own the last hold on this thing.
    const Ref<SceneObject> gone = std::exchange(scenelet, nullptr);
    const Action<> told = std::move(OnDisappear);
    told();
    if (gone) gone->Destroy();
}

void HiddenObjectAR::ChangeTargetPosition(Vector3 position) {
    if (flight) flight.Retarget(position, float(flight.Duration() - flight.Elapsed()));
}
void HiddenObjectAR::BoosterInteract(Vector3, Action<>) { TellUnfinished("BoosterInteract"); }
void HiddenObjectAR::RadarHint() { TellUnfinished("Autohint"); }

// ---- Its scene object

void HiddenObjectMBAR::Describe(ClassInfo<HiddenObjectMBAR>& c) {
    c.Base<HiddenObjectMB>();
    FIELDS(c, _sprite, _root, SubElementPosition);
}

void HiddenObjectMBAR::SetSprite(const Ref<engine::Sprite>& sprite) {
    _sprite = sprite;
    if (const auto picture = GetInChildren<engine::SpriteRenderer>(true)) picture->SetSprite(sprite);
}

void HiddenObjectMBAR::LoadSubElements() {
    areSubSurfacesLoaded = true;
    const std::string& name = GetHiddenObject()->HOName();
    const auto view = engine::AssetStore::Get<engine::Layout>("oldergame", name);
    if (!view) return Log::Warning("Cannot load resource " + name);
    viewInstance = view->Make(_root.Get());
}

void HiddenObjectMBAR::UnLoadSubElements() {
    areSubSurfacesLoaded = false;
    if (viewInstance) viewInstance->Destroy();
}

void HiddenObjectMaskMBAR::Describe(ClassInfo<HiddenObjectMaskMBAR>& c) {
    c.Base<Component>();
    FIELDS(c, _id, _slots);
}

// Keeps the order of `_slots`, on which SecondCameraWindow relies when it gives the first thing
// the first place.
std::vector<Vector3> HiddenObjectMaskMBAR::SlotsPositions() const {
    std::vector<Vector3> places;
    for (const Ref<SceneObject>& slot : _slots) places.push_back(slot->Position());
    return places;
}
