#pragma once
#include "engine/animation/clip_player.h"
#include "engine/scene/layout.h"
#include "sdk/requests/promise.h"

// The SDK's own windows, those of the account and of the help desk, lie on a sheet above the game's. They are made once
// and then opened and closed. Each class takes the parts of its layout by the names of its fields.
namespace QuillonSDK {

enum class WindowType { Default, Header, Service }; // where the canvas puts it: service windows lie over the others
void Describe(EnumNames<WindowType>& names);

// How a window comes and goes, by the clips "OpenWindow" and "CloseWindow" of the player beside it. For upright screens
// there may be others, with "Portrait" behind the name.
class WindowAnimatorController : public Component {
public:
    static void Describe(ClassInfo<WindowAnimatorController>& c);
    // Each waits first until the other clip has ended.
    Routine PlayOpenAnimation();
    Routine PlayCloseAnimation();
    static std::string NameOf(const char* clip, const engine::ClipPlayer& player); // on the screen as it is held

private:
    Routine Play(const char* clip, const char* after);
};

class Window : public Component {
public:
    static void Describe(ClassInfo<Window>& c);

    virtual void Open();
    void Close();
    void ForceClose(); // without the animation
    bool IsOpen() const { return isOpen; }
    // Of the last opening, none before the first: resolved when it stands still, and when it is gone. One that is
    // switched off in any other way is gone too.
    const Shared<Promise<>>& GetOpenAnimationPromise() const { return openAnimationPromise; }
    const Shared<Promise<>>& GetDisablePromise() const { return disablePromise; }

    // What the back key does while this service window lies on top.
    virtual void OnEscape() {}

    WindowType windowType = WindowType::Default;
    std::string mood; // how the clerk looks at it; empty: as before

    void OnDisabled() override;

private:
    Routine Appear();
    Routine Disappear();
    void TellCanvas() const;

    bool isOpen = false;
    engine::Wire onOpen;
    Shared<Promise<>> openAnimationPromise, disablePromise;
};

} // namespace QuillonSDK
