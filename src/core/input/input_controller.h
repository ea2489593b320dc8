#pragma once
#include "engine/input/input.h"
#include "prelude.h"

// The first finger as the levels see it: where in the scene it came down, and where it was lifted after a tap.
// Dragging, zooming and further fingers are others' business.
struct IInput {
    virtual ~IInput() = default;
    Event<Vector3> beginClickEvent, endClickEvent; // places in the scene
    virtual Vector2 BeginClickScreenPosition() const = 0;
    virtual Vector2 EndClickScreenPosition() const = 0;
    virtual void CheckInput() = 0;
    // A tap at this place of the scene.
    void SimulateInput(Vector3 position) {
        beginClickEvent.Raise(position);
        endClickEvent.Raise(position);
    }
};

// A press that is lifted near to where it came down, while no control is selected.
class ClickInput : public IInput {
public:
    Vector2 BeginClickScreenPosition() const override { return begin; }
    Vector2 EndClickScreenPosition() const override { return end; }

protected:
    void Press(Vector2 screen);
    bool IsNearPress(Vector2 screen) const;
    void Release(Vector2 screen);
    bool isValid = true; // the press may still become a tap

private:
    Vector2 begin, end;
};

// A finger that strays is no tap, unless it comes back before it is lifted.
class TouchInput : public ClickInput {
public:
    void CheckInput() override;
};

// The left button. Once it has strayed, its press is no tap any more.
class MouseInput : public ClickInput {
public:
    void CheckInput() override;
};

class InputController : public Component {
public:
    static inline Shared<IInput> input; // of the whole game
    void OnCreated() override { input = MakeShared<TouchInput>(); }
    void OnFrame() override { input->CheckInput(); }
};

// Whether keys for developers work now: in debug mode, and while nobody types.
bool DeveloperKeysWork();
