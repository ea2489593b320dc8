#pragma once
#include "prelude.h"

// Told a place in the world.
using InputControllerDelegate = Action<Vector3>;

// Clicks into a scene, made of presses and releases. Of each there are two: one where the press began, and one where it
// was released, if it stayed close to there and no control of the interface is selected.
class IInput {
public:
    virtual ~IInput() = default;
    virtual void AddEndClick(InputControllerDelegate handler) = 0;
    virtual void RemoveEndClick(const InputControllerDelegate& handler) = 0;
    virtual void AddBeginClick(InputControllerDelegate handler) = 0;
    virtual void RemoveBeginClick(const InputControllerDelegate& handler) = 0;
    virtual Vector3 BeginClickScreenPosition() const = 0; // pixels
    virtual Vector3 EndClickScreenPosition() const = 0;   // of the last release that counted
    virtual void CheckInput() = 0;                        // once a frame
    virtual void SimulateInput(Vector3 position) = 0;     // a click at a place of the world
};

// What touches and the mouse have in common.
class ClickInput : public IInput {
public:
    void AddEndClick(InputControllerDelegate handler) override { endClickEvent.Add(std::move(handler)); }
    void RemoveEndClick(const InputControllerDelegate& handler) override { endClickEvent.Remove(handler); }
    void AddBeginClick(InputControllerDelegate handler) override { beginClickEvent.Add(std::move(handler)); }
    void RemoveBeginClick(const InputControllerDelegate& handler) override { beginClickEvent.Remove(handler); }
    Vector3 BeginClickScreenPosition() const override { return beginClickScreenPosition; }
    Vector3 EndClickScreenPosition() const override { return endClickScreenPosition; }
    void SimulateInput(Vector3 position) override;

protected:
    ClickInput();
    void Press(Vector2 pixels);
    bool IsNearPress(Vector2 pixels) const { return (pixels - beginPixelClick).Length() <= maxOffsetDistance; }
    void Release(Vector2 pixels); // only a valid one counts
    bool isValid = true;          // the press may still become a click

private:
    Event<Vector3> endClickEvent, beginClickEvent;
    Vector3 beginClickScreenPosition, endClickScreenPosition, beginClickPosition, endClickPosition;
    Vector2 beginPixelClick;
    float maxOffsetDistance; // pixels
};

// Only the first finger counts. One that strays and comes back still clicks.
class TouchInput : public ClickInput {
public:
    void CheckInput() override;
};

// The left button. Once it has strayed, a press isn't a click any more.
class MouseInput : public ClickInput {
public:
    void CheckInput() override;
};

namespace InputUtility {
// Whether a control of the interface is selected.
bool CheckInterface();
} // namespace InputUtility

// Reads the player's clicks for the scene that it stands in; whoever wants them asks `input`.
class InputController : public Component {
public:
    static void Describe(ClassInfo<InputController>& c) { c.Base<Component>(); }
    static inline Shared<IInput> input;
    void OnCreated() override { input = MakeShared<TouchInput>(); }
    void OnFrame() override { input->CheckInput(); }
};
