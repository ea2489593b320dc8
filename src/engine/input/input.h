#pragma once
#include "engine/base/event.h"
#include "engine/base/hold.h"
#include "engine/base/math.h"

#include <span>
#include <string>

namespace engine {

class World;

// Keys by the character on them ('u'), others by name.
enum class Key : uint16_t {
    Enter = 13,
    Back = 27, // Escape, and the phone's back button
    Space = 32,
    Backspace = 8,
    Tab = 9,
    Delete = 127,
    Left = 256,
    Right,
    Up,
    Down,
    Home,
    End,
    PageUp,
    PageDown,
    Shift,
    Control,
    F1 = 300, // to F12
};

struct Touch {
    enum class Phase : uint8_t { Began, Moved, Stationary, Ended, Cancelled };
    int finger = 0;
    Phase phase = Phase::Stationary;
    Vector2 position; // pixels from the screen's bottom left
    Vector2 delta;    // since the last frame
};

// What the player's fingers and keys do, as one steady picture for each frame. The mouse is a finger too (MouseFinger,
// while its left button is down), so whoever reads the touches needs nothing else. Journeys feed it as the window does.
namespace Input {
inline constexpr int MouseFinger = 0;

// Once for the app's world: from then on each frame begins with what came since the last one.
void Start(World& world);
void NextFrame(); // what it does then; for tests without a world

std::span<const Touch> Touches();
// Some finger went down in this frame, or was lifted, anywhere.
bool Pressed();
bool Lifted();
// Where the mouse is, or the finger that moved last.
Vector2 Pointer();
Vector2 Wheel(); // since the last frame, in notches; up and right are positive
bool KeyDown(Key key);
bool KeyHeld(Key key);
// Whether the back key leaves what is open: one of the system's own sheets over the whole game, while somebody who
// shows one holds `sheets`, or else a window. While somebody writes, it only ends that.
bool LeavesSheet();
bool LeavesWindow();
extern Holds sheets;
// What was typed in this frame.
const std::string& Typed();

// The on-screen keyboard, and text input altogether, while somebody needs them.
void ShowKeyboard(Rect around);
void HideKeyboard();
bool IsKeyboardShown();
std::string Clipboard();
void SetClipboard(const std::string& text); // only as a finger is lifted or a key is held: it belongs to the player

// ---- What comes in. A press, the way after it and the release are told in separate frames, however fast they were.
void FeedTouch(int finger, Touch::Phase phase, Vector2 position);
void FeedMove(Vector2 mouse); // without a button
void FeedWheel(Vector2 notches);
void FeedKey(Key key, bool down);
void FeedText(std::string_view text);
// Everything that the window has to tell. The app reads it in each frame.
void ReadWindow();
// The player closes the window; it comes to the front or leaves it; the app goes to the background or comes back.
extern Event<> closed;
extern Event<bool> focused, paused;
extern Event<> lowMemory; // the device runs short of it

// Everybody lets go of everything: between tests, or when the window lost the focus.
void Reset();
} // namespace Input

} // namespace engine
