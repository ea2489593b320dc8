#pragma once
#include "engine/ui/scroll_rect.h"
#include "prelude.h"

// Small parts for layouts, of the SDK's windows and the game's.

// Tells whoever lays something out by hand that the screen has another size. It lives while somebody listens; each new
// listener after a pause hears of the size at once.
class ScreenSizeEventManager : public Component {
public:
    static void Describe(ClassInfo<ScreenSizeEventManager>& c) { c.Base<Component>(); }
    static void Subscribe(Action<> handler);
    static void Unsubscribe(const Action<>& handler);
    void OnFrame() override;

private:
    static inline Event<> _screenSizeChaned;
    static inline Ref<ScreenSizeEventManager> instance;
    int width = 0, height = 0;
};

// A list inside another one: at its ends the finger moves the outer one, and gets this one back when it turns.
class ScrollRectNested : public engine::ScrollRect {
public:
    static void Describe(ClassInfo<ScrollRectNested>& c);
    void OnDrag(engine::PointerEvent& e) override;
    void OnEndDrag(engine::PointerEvent& e) override;

private:
    bool IsOver(Vector2 delta) const;
    Ref<engine::ScrollRect> parentScrollRect;
    Vector2 minLimit{0.01f, 0.01f}, maxLimit{0.99f, 0.99f}; // where its ends are, 0 to 1
    bool isParentScrolled = false;
};

namespace QuillonSDK {

// Shows one group of objects or the other.
class GroupSwitcher : public Component {
public:
    static void Describe(ClassInfo<GroupSwitcher>& c);
    void Switch(bool flag);
    bool IsGroupActive() const;
    std::vector<Ref<SceneObject>> GroupActive, GroupDeactive;
};

} // namespace QuillonSDK
