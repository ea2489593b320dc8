/*
 * Takes one place of the tray from free to taken and back. Show gives it an id, MarkFound notes
 * the tap, ItemFound plays it out and then frees it, and Clear empties it at once. Play starts the
 * state and sets the callback for its end, while itemId and found tell the panel whether the place
 * is free, taken or may be given away.
 */
#include "hidden_object/hud/tray/item_views.h"

#include "data/language/language.h"
#include "engine/animation/animator.h"
#include "engine/scene/world.h"
#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "match3/sound/audio_assistant.h"

void IItemView::Describe(ClassInfo<IItemView>& c) {
    c.Base<Component>();
    FIELDS(c, _animator, _additionalRoot);
}

void IItemView::Play(std::string_view state, Action<> then) {
    if (_animator) _animator->Play(state);
    if (!then) return;
    // Without an animator the wait is 0 seconds, but the callback is still scheduled.
    const float seconds = _animator ? _animator->ClipLength(state) : 0;
    engine::World::Get().CallLater(seconds, waiting.Bind([then] { then(); }));
}

void IItemView::Show(std::string id, Action<> finishCallback) {
    itemId = std::move(id);
    found = false;
    Play("Show", std::move(finishCallback));
}

void IItemView::MarkFound() {
    found = true;
    Play("Found");
}

void IItemView::ItemFound(Action<> finishCallback) {
    found = true;
    ShotSound(Match3Engine::Constants::HO_TASK_CROSSOUT);
    Play("Hide", [this, id = itemId, finishCallback] {
        // Another thing may have moved in while Hide was playing: if "cup" was leaving and "key"
        // has been set since, itemId is "key" and must stay. finishCallback is called either way.
        if (itemId == id) itemId.clear();
        finishCallback();
    });
}

void IItemView::Hint() {
    // A thing already tapped keeps its Found or Hide animation; a hint would play over it.
    if (!found) Play("Hint");
}

void IItemView::SetIdle() {
    if (!found) Play("Idle");
}

void IItemView::Clear() {
    // Stopped first, so that a callback still waiting on Show or Hide doesn't act on the emptied
    // place.
    waiting.Stop();
    itemId.clear();
    Play("Empty");
}

void WordItemView::Describe(ClassInfo<WordItemView>& c) {
    c.Base<IItemView>();
    FIELDS(c, _itemText);
}

void WordItemView::SetItem(const std::string& id, int hoId, Action<> finishCallback) {
    _itemText->SetText(Language::Get(engine::Format("Hidden_object.{0}_item_{1}", hoId, id), "HiddenObject"));
    Show(id, std::move(finishCallback));
}

void SilhouetteItemView::Describe(ClassInfo<SilhouetteItemView>& c) {
    c.Base<IItemView>();
    FIELDS(c, _iconImage);
}

void SilhouetteItemView::SetItem(const std::string& id, const Ref<engine::Sprite>& sprite) {
    _iconImage->SetPreserveAspect(true);
    _iconImage->SetSprite(sprite);
    Show(id, {});
}
