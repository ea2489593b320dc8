/*
 * Shows the things of a level in one of two ways: slot panels give each its own place, counting
 * panels keep just two numbers. SetItem answers with the object to fly to, and ItemFound settles
 * the thing once it has landed. Slot panels also listen to MarkFound, because from the tap on a
 * slot may go to the next thing. Subclasses decide only how a thing or a count looks, through Fill
 * and ShowCount.
 */
#include "hidden_object/hud/tray/task_panels.h"

#include "data/language/language.h"
#include "engine/animation/tween.h"
#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "match3/sound/audio_assistant.h"

// ---- A place for each

void SlotsPanelView::Describe(ClassInfo<SlotsPanelView>& c) {
    c.Base<IItemsPanelView>();
    FIELDS(c, _items);
}

// Takes the first match in the order of _items. A cleared slot has no id, so the same search also
// finds a free place.
Ref<IItemView> SlotsPanelView::SlotOf(const std::string& itemId) const {
    const auto slot = std::ranges::find(_items, itemId, [](const auto& each) { return each->ItemId(); });
    return slot == _items.end() ? nullptr : *slot;
}

Ref<SceneObject> SlotsPanelView::SetItem(const std::string& itemId, int hoId, Action<> finishCallback) {
    Ref<IItemView> free = SlotOf("");
    // With three slots all taken and "cup" tapped but still flying, "key" gets the slot of "cup".
    // A thing that hasn't been tapped is never pushed out.
    if (!free) {
        const auto found = std::ranges::find_if(_items, [](const auto& each) { return each->IsFound(); });
        if (found != _items.end()) free = *found;
    }
    if (!free) {
        Log::Error(LogName() + " has no room for " + itemId);
        // The caller may be waiting for this, so it is called even though nothing is shown, and
        // the panel itself serves as the target.
        finishCallback();
        return &Object();
    }
    Fill(free, itemId, hoId, std::move(finishCallback));
    return free->AdditionalRoot();
}

void SlotsPanelView::MarkFound(const std::string& itemId) {
    if (const auto slot = SlotOf(itemId)) slot->MarkFound();
}

void SlotsPanelView::ItemFound(const std::string& itemId, Action<> finishCallback) {
    if (const auto slot = SlotOf(itemId)) return slot->ItemFound(std::move(finishCallback));
    ShotSound(Match3Engine::Constants::HO_TASK_CROSSOUT); // the next word has its slot already
    finishCallback();
}

void SlotsPanelView::Reset() {
    for (const Ref<IItemView>& slot : _items) slot->Clear();
}

Ref<SceneObject> SlotsPanelView::GetItemPosition(const std::string& itemId) const {
    const auto slot = SlotOf(itemId);
    return slot ? slot->AdditionalRoot() : nullptr;
}

void WordsPanelView::Initialize(HOModeType mode) {
    for (const Ref<IItemView>& slot : _items) {
        Vector3 scale = slot->Object().LocalScale();
        // std::abs makes this repeatable on slots that are used again: -1 stays -1 in a second
        // reverse level and goes back to 1 in any other mode. Flipping the sign alone would undo
        // the mirroring every second time.
        scale.x = std::abs(scale.x) * (mode == HOModeType::reverse ? -1.f : 1.f);
        slot->Object().SetLocalScale(scale);
    }
}

void WordsPanelView::Fill(const Ref<IItemView>& slot, const std::string& itemId, int hoId, Action<> finishCallback) {
    // The slots of this panel have to be WordItemView, as the result of the cast is used
    // unchecked.
    slot.As<WordItemView>()->SetItem(itemId, hoId, std::move(finishCallback));
}

void WordsPanelView::Hint(const std::string& itemId) {
    if (const auto slot = SlotOf(itemId)) slot->Hint();
}

void WordsPanelView::SetIdle(const std::string& itemId) {
    if (const auto slot = SlotOf(itemId)) slot->SetIdle();
}

void SilhouettePanelView::Fill(const Ref<IItemView>& slot, const std::string& itemId, int, Action<> finishCallback) {
    slot.As<SilhouetteItemView>()->SetItem(itemId, settings.SpriteOf(itemId));
    // Called at once, not after the Show animation as with words. The settings come from
    // Initialize, which has to run before the first thing is set.
    finishCallback();
}

// ---- Counting

void CountingPanelView::Describe(ClassInfo<CountingPanelView>& c) {
    c.Base<IItemsPanelView>();
    FIELDS(c, _mainText, _flyContainer);
}

Ref<SceneObject> CountingPanelView::SetItem(const std::string&, int, Action<> finishCallback) {
    // The total isn't known beforehand; it grows by one with each thing that is given. Reset only
    // zeroes the numbers, so the text changes here, with the next thing.
    ShowCount(foundCount, ++totalCount);
    finishCallback();
    return _flyContainer;
}

void CountingPanelView::ItemFound(const std::string&, Action<> finishCallback) {
    ShowCount(++foundCount, totalCount);
    ShotSound(Match3Engine::Constants::HO_TASK_CROSSOUT);
    // Ends a punch that is still running, so that quick finds each start from the proper scale
    // instead of adding up.
    engine::Tween::Complete(_flyContainer);
    engine::Tween::PunchScale(_flyContainer, {0.25f, 0.25f}, 0.3f, 6, 0);
    finishCallback();
}

void GarbagePanelView::Describe(ClassInfo<GarbagePanelView>& c) {
    c.Base<CountingPanelView>();
    FIELDS(c, _websCountText, _iconImage, _icons);
}

void GarbagePanelView::Initialize(GarbageType type) {
    constexpr const char* keys[] = {"HO.GarbageButterfly", "HO.GarbageParrot", "HO.GarbageCrabs", "HO.GarbageDefault"};
    // Types past the end of keys share the last text: a value of 7 becomes index 3. _icons is
    // checked by itself, since it may be shorter than keys.
    const size_t index = std::min(size_t(type), std::size(keys) - 1);
    _mainText->SetText(Language::Get(keys[index], "Common"));
    _iconImage->SetSprite(index < _icons.size() ? _icons[index] : nullptr);
}

void GarbagePanelView::ShowCount(int found, int total) {
    _websCountText->SetText(engine::Format("{0}/{1}", found, total));
}

void DifferencePanelView::ShowCount(int found, int total) {
    // Counts down what is left: 5 given and 2 found shows 3. The translated text holds the place
    // for the number.
    _mainText->SetText(engine::Format(Language::Get("HO.DifferenceDefault", "Common"), total - found));
}
