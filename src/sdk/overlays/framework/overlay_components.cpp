/*
 * Three independent parts: an event for changes of the screen's size, a scroll list that shares
 * its drag with an outer one, and a switch between two groups of objects. The event is static and
 * is raised by one object that compares sizes frame by frame; Subscribe makes it when needed. In
 * the nested list OnDrag decides at each move who gets the finger, and isParentScrolled carries
 * that on to the next move and to OnEndDrag.
 */
#include "sdk/overlays/framework/overlay_components.h"

#include "engine/draw/screen.h"

void ScreenSizeEventManager::Subscribe(Action<> handler) {
    if (!instance) {
        const Ref<SceneObject> object = SceneObject::Create("ScreenSizeEventManager");
        object->KeepAcrossScenes();
        instance = object->Add<ScreenSizeEventManager>();
    }
    instance->Object().SetActive(true);
    _screenSizeChaned.Add(std::move(handler));
}

void ScreenSizeEventManager::Unsubscribe(const Action<>& handler) {
    _screenSizeChaned.Remove(handler);
    // The object is only switched off, so that the next Subscribe can wake it instead of making
    // another.
    if (instance && _screenSizeChaned.IsEmpty()) instance->Object().SetActive(false);
}

void ScreenSizeEventManager::OnFrame() {
    if (width == engine::Screen::Width() && height == engine::Screen::Height()) return;
    width = engine::Screen::Width();
    height = engine::Screen::Height();
    _screenSizeChaned.Raise();
}

void ScrollRectNested::Describe(ClassInfo<ScrollRectNested>& c) {
    c.Base<engine::ScrollRect>();
    FIELDS(c, parentScrollRect, minLimit, maxLimit);
}

bool ScrollRectNested::IsOver(Vector2 delta) const {
    const Vector2 at = NormalizedPosition();
    const auto isOver = [](float place, float least, float most, float way) {
        // With the default limits a place of 0.995 and a way of -3 is over the end, while +3 from
        // the same place still moves this list.
        return (place > most && way < 0) || (place < least && way > 0);
    };
    // Without an outer list this is false, so isParentScrolled only becomes true when there is one
    // to call.
    return parentScrollRect && ((vertical && isOver(at.y, minLimit.y, maxLimit.y, delta.y)) ||
                                (horizontal && isOver(at.x, minLimit.x, maxLimit.x, delta.x)));
}

void ScrollRectNested::OnDrag(engine::PointerEvent& e) {
    const bool isOver = IsOver(e.delta);
    // The one that loses the finger gets its end before the other gets its beginning; the move
    // itself then goes to the new one below.
    if (std::exchange(isParentScrolled, isOver) != isOver) { // whoever takes over begins where the finger is
        if (isOver)
            ScrollRect::OnEndDrag(e);
        else
            parentScrollRect->OnEndDrag(e);
        if (isOver)
            parentScrollRect->OnBeginDrag(e);
        else
            ScrollRect::OnBeginDrag(e);
    }
    if (isOver)
        parentScrollRect->OnDrag(e);
    else
        ScrollRect::OnDrag(e);
}

void ScrollRectNested::OnEndDrag(engine::PointerEvent& e) {
    // Clearing the flag lets the next drag start with this list again.
    if (std::exchange(isParentScrolled, false))
        parentScrollRect->OnEndDrag(e);
    else
        ScrollRect::OnEndDrag(e);
}

namespace QuillonSDK {

void GroupSwitcher::Describe(ClassInfo<GroupSwitcher>& c) {
    c.Base<Component>();
    FIELDS(c, GroupActive, GroupDeactive);
    METHODS(c, Switch);
}

void GroupSwitcher::Switch(bool flag) {
    for (const Ref<SceneObject>& object : GroupActive)
        if (object) object->SetActive(flag);
    for (const Ref<SceneObject>& object : GroupDeactive)
        if (object) object->SetActive(!flag);
}

bool GroupSwitcher::IsGroupActive() const {
    // Empty references are skipped, so the first object that exists speaks for the whole group;
    // with none the answer is false.
    const auto first = std::ranges::find_if(GroupActive, [](const auto& object) { return bool(object); });
    return first != GroupActive.end() && (*first)->IsActiveSelf();
}

} // namespace QuillonSDK
