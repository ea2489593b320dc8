/*
 * Gathers what the window and others feed in and hands it out frame by frame. ReadWindow turns
 * SDL's events into calls of the Feed functions, which append to one queue; NextFrame, run in the
 * world's input phase, works through it and sets the state that Touches, KeyDown and the others
 * read. So their answers about touches and typing belong to the same frame. What doesn't fit into
 * one frame stays in the queue with everything behind it. Closing, pausing and focus don't wait in
 * the queue but are raised at once.
 */
#include "engine/input/input.h"

#include "engine/draw/screen.h"
#include "engine/input/mouse.h"
#include "engine/scene/world.h"
#include "engine/text/unicode.h"

#include <SDL.h>

namespace engine::Input {

Event<> closed, lowMemory;
Event<bool> focused, paused;
Holds sheets;

namespace {

// `kind` tells which of the other fields count; a Move uses nothing of `touch` but its position.
struct Fed {
    enum Kind : uint8_t { Finger, Move, Notches, KeyChange, Text } kind;
    Touch touch{};
    Vector2 notches;
    Key key{};
    bool down = false;
    std::string text;
};

// `coming` waits for NextFrame, while the rest is what the current frame sees. `held` lasts from
// frame to frame; `down`, `typed`, `wheel` and `pressed` start anew in each.
struct State {
    std::vector<Fed> coming;
    std::vector<Touch> touches;
    std::vector<Key> held, down;
    std::string typed;
    Vector2 pointer, wheel;
    bool pressed = false, keyboard = false, mouse = false;
    bool wasWriting = false; // when this frame began
};

State& Now() {
    static State state;
    return state;
}

// The pointer leads into the vector and is no longer good once a touch is added or removed.
Touch* FindFinger(std::vector<Touch>& touches, int finger) {
    const auto at = std::find_if(touches.begin(), touches.end(), [=](const Touch& t) { return t.finger == finger; });
    return at == touches.end() ? nullptr : &*at;
}

bool IsOver(const Touch& t) { return t.phase == Touch::Phase::Ended || t.phase == Touch::Phase::Cancelled; }

// False if this change has to wait for the next frame, since the finger already began, moved or ended in this one.
bool Apply(State& now, const Touch& fed) {
    Touch* touch = FindFinger(now.touches, fed.finger);
    if (fed.phase == Touch::Phase::Began) {
        // A finger that ended in this frame can begin again only in the next one. If it is still
        // down, the second beginning is dropped.
        if (touch) return !IsOver(*touch);
        now.touches.push_back({fed.finger, fed.phase, fed.position, {}});
        now.pressed = true;
    } else {
        if (!touch || IsOver(*touch)) return true; // this finger was never down
        // A quick tap whose beginning and end arrive together is thus seen as Began for one frame
        // before it ends.
        if (touch->phase == Touch::Phase::Began) return false;
        touch->delta += fed.position - touch->position;
        touch->position = fed.position;
        // A finger lifted elsewhere moves first. Last at (10, 10) and ended at (14, 10), it is
        // Moved by (4, 0) in this frame and the end stays in the queue; applied again in the next,
        // it finds no distance left and becomes Ended.
        if (touch->delta != Vector2())
            touch->phase = Touch::Phase::Moved;
        else if (IsOver(fed))
            touch->phase = fed.phase;
    }
    now.pointer = fed.position;
    return !IsOver(fed) || IsOver(*touch);
}

// Not every desktop leaves out the letter of Ctrl+V where it isn't Latin. Input methods end words by such keys, too.
bool IsOfShortcut(std::string_view text) {
    // The queue is worked through in order, so this is whether Control was down when the text
    // came.
    if (!KeyHeld(Key::Control)) return false;
    const auto letter = SDL_Keycode(ToLower(TakeCharacter(text))); // keys are named by their small ones
    // Only a single character that some key of this keyboard bears is dropped; longer text, as
    // from an input method, stays.
    return text.empty() && SDL_GetScancodeFromKey(letter) != SDL_SCANCODE_UNKNOWN;
}

} // namespace

void NextFrame() {
    State& now = Now();
    // Touches that ended stay for exactly one frame, so that everybody can see the end.
    std::erase_if(now.touches, IsOver);
    for (Touch& t : now.touches) {
        t.phase = Touch::Phase::Stationary;
        t.delta = {};
    }
    now.down.clear();
    now.typed.clear();
    now.wheel = {};
    now.pressed = false;
    // Taken before anybody can hide the keyboard in this frame. A Back that ends the writing would
    // otherwise also leave the sheet, depending on who is asked first.
    now.wasWriting = now.keyboard;

    size_t used = 0;
    for (; used < now.coming.size(); ++used) {
        const Fed& fed = now.coming[used];
        if (fed.kind == Fed::Finger) {
            // Whatever came later waits too, even keys and other fingers, so that the order is
            // kept.
            if (!Apply(now, fed.touch)) break;
        } else if (fed.kind == Fed::Move) {
            now.pointer = fed.touch.position;
            now.mouse = true;
        } else if (fed.kind == Fed::Notches) {
            now.wheel += fed.notches;
            now.mouse = true;
        } else if (fed.kind == Fed::Text) {
            if (!IsOfShortcut(fed.text)) now.typed += fed.text;
        } else if (fed.down) {
            // A repeated key is down anew each time but held only once. One pressed and released
            // within a frame is in `down` and no longer in `held`.
            now.down.push_back(fed.key);
            if (!KeyHeld(fed.key)) now.held.push_back(fed.key);
        } else {
            std::erase(now.held, fed.key);
        }
    }
    now.coming.erase(now.coming.begin(), now.coming.begin() + ptrdiff_t(used));
}

void Start(World& world) { world.Each(Phase::Input, Action<>(&NextFrame)); }

// Good until the next NextFrame, which changes the list.
std::span<const Touch> Touches() { return Now().touches; }
bool Pressed() { return Now().pressed; }
// A cancelled touch doesn't count as lifted.
bool Lifted() {
    return std::ranges::any_of(Now().touches, [](const Touch& t) { return t.phase == Touch::Phase::Ended; });
}
Vector2 Pointer() { return Now().pointer; }
Vector2 Wheel() { return Now().wheel; }
bool HasMouse() { return Now().mouse; }
const std::string& Typed() { return Now().typed; }
bool KeyDown(Key key) { return std::count(Now().down.begin(), Now().down.end(), key) > 0; }
bool LeavesSheet() { return KeyDown(Key::Back) && !Now().wasWriting; }
// An open sheet takes the Back key first, and the window below stays.
bool LeavesWindow() { return LeavesSheet() && !sheets.Any(); }
bool KeyHeld(Key key) { return std::count(Now().held.begin(), Now().held.end(), key) > 0; }

// Joins moves only at the end of the queue. If another finger or a key came in between, the move
// gets an entry of its own and the order stays.
void FeedTouch(int finger, Touch::Phase phase, Vector2 position) {
    std::vector<Fed>& coming = Now().coming;
    // Only the last of many small moves matters.
    if (phase == Touch::Phase::Moved && !coming.empty() && coming.back().kind == Fed::Finger &&
        coming.back().touch.finger == finger && coming.back().touch.phase == phase)
        coming.back().touch.position = position;
    else
        coming.push_back({.kind = Fed::Finger, .touch = {finger, phase, position, {}}});
}
void FeedMove(Vector2 mouse) { Now().coming.push_back({.kind = Fed::Move, .touch = {.position = mouse}}); }
void FeedWheel(Vector2 notches) { Now().coming.push_back({.kind = Fed::Notches, .notches = notches}); }
void FeedKey(Key key, bool down) { Now().coming.push_back({.kind = Fed::KeyChange, .key = key, .down = down}); }
void FeedText(std::string_view text) { Now().coming.push_back({.kind = Fed::Text, .text = std::string(text)}); }

// Drops the waiting input as well and forgets that there is a mouse or a keyboard. `sheets` and
// the clipboard stay.
void Reset() { Now() = {}; }

// ---- The window

namespace {

// Named keys come first, then those with a code below 128, and only then the place on the
// keyboard. So on a Latin layout the letter counts and not where it lies. Keys that fit nothing
// give an empty result and aren't fed.
std::optional<Key> KeyOf(const SDL_Keysym& key) {
    const SDL_Keycode code = key.sym;
    switch (code) {
    case SDLK_AC_BACK:
        return Key::Back;
    case SDLK_KP_ENTER:
        return Key::Enter;
    case SDLK_LEFT:
        return Key::Left;
    case SDLK_RIGHT:
        return Key::Right;
    case SDLK_UP:
        return Key::Up;
    case SDLK_DOWN:
        return Key::Down;
    case SDLK_HOME:
        return Key::Home;
    case SDLK_END:
        return Key::End;
    case SDLK_PAGEUP:
        return Key::PageUp;
    case SDLK_PAGEDOWN:
        return Key::PageDown;
    case SDLK_LSHIFT:
    case SDLK_RSHIFT:
        return Key::Shift;
    case SDLK_LCTRL:
    case SDLK_RCTRL:
        return Key::Control;
    default:
        break;
    }
    if (code >= SDLK_F1 && code <= SDLK_F12) return Key(int(Key::F1) + code - SDLK_F1);
    if (code > 0 && code < 128) return Key(code); // they share their numbers
    // Where letters aren't Latin, the V of Ctrl+V lies where it does elsewhere.
    if (key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z)
        return Key('a' + key.scancode - SDL_SCANCODE_A);
    return {};
}

// Goes by the order of the enum: whatever stands between Left and PageDown repeats.
bool Repeats(Key key) {
    return key == Key::Backspace || key == Key::Delete || (key >= Key::Left && key <= Key::PageDown);
}

// Windows count in points, the screen in pixels, which differ on dense displays.
float PixelsInPoint() {
    int points = 1;
    if (SDL_Window* window = Screen::Window()) SDL_GetWindowSize(window, nullptr, &points);
    // A window 800 points high with 1600 pixels gives 2. Without a window `points` stays 1, and
    // max keeps a height of 0 from dividing.
    return float(Screen::Height()) / float(std::max(points, 1));
}

void Read(const SDL_Event& e) {
    const float height = float(Screen::Height()), dense = PixelsInPoint();
    // SDL counts y from the top, the engine from the bottom: y = 100 with 2 pixels in a point and
    // a height of 1600 becomes 1400.
    const auto mouse = [&](int x, int y) { return Vector2{float(x) * dense, height - float(y) * dense}; };
    const auto finger = [&](Touch::Phase phase) {
        // SDL's ids have 64 bits. The lowest 16 are kept, which gives numbers from 1 to 65536.
        FeedTouch(1 + int(e.tfinger.fingerId & 0xffff), phase,
                  {e.tfinger.x * float(Screen::Width()), (1 - e.tfinger.y) * height});
    };
    switch (e.type) {
    case SDL_QUIT:
        return closed.Raise();
    case SDL_FINGERDOWN:
        return finger(Touch::Phase::Began);
    case SDL_FINGERMOTION:
        return finger(Touch::Phase::Moved);
    case SDL_FINGERUP:
        return finger(Touch::Phase::Ended);
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        // SDL also makes mouse events out of touches. They are left out here and below, or a
        // finger would count twice.
        if (e.button.button == SDL_BUTTON_LEFT && e.button.which != SDL_TOUCH_MOUSEID)
            FeedTouch(MouseFinger, e.button.state == SDL_PRESSED ? Touch::Phase::Began : Touch::Phase::Ended,
                      mouse(e.button.x, e.button.y));
        return;
    case SDL_MOUSEMOTION:
        if (e.motion.which == SDL_TOUCH_MOUSEID) return;
        // With the left button down the mouse is a finger that moves, otherwise just a pointer.
        if (e.motion.state & SDL_BUTTON_LMASK)
            FeedTouch(MouseFinger, Touch::Phase::Moved, mouse(e.motion.x, e.motion.y));
        else
            FeedMove(mouse(e.motion.x, e.motion.y));
        return;
    case SDL_MOUSEWHEEL:
        return FeedWheel({e.wheel.preciseX, e.wheel.preciseY});
    case SDL_KEYDOWN:
    case SDL_KEYUP:
        if (e.key.keysym.sym == SDLK_F11 && e.type == SDL_KEYDOWN && !e.key.repeat) return Screen::SwitchFullScreen();
        // Held keys repeat for editing only: the back key closes one window, not all of them.
        if (const auto key = KeyOf(e.key.keysym); key && (!e.key.repeat || Repeats(*key)))
            FeedKey(*key, e.type == SDL_KEYDOWN);
        return;
    case SDL_TEXTINPUT:
        return FeedText(e.text.text);
    case SDL_APP_LOWMEMORY:
        return lowMemory.Raise();
    case SDL_APP_WILLENTERBACKGROUND:
    case SDL_APP_DIDENTERFOREGROUND:
        return paused.Raise(e.type == SDL_APP_WILLENTERBACKGROUND);
    case SDL_WINDOWEVENT:
        // SDL itself doesn't end the game, as a hidden second window is still open.
        if (e.window.event == SDL_WINDOWEVENT_CLOSE) closed.Raise();
        if (e.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) focused.Raise(true);
        if (e.window.event == SDL_WINDOWEVENT_FOCUS_LOST) {
            // The releases may go to another window, so nothing may stay down. The cancelled
            // touches pass through the queue and show in the next frame, while the held keys are
            // gone at once.
            for (const Touch& t : Now().touches) FeedTouch(t.finger, Touch::Phase::Cancelled, t.position);
            Now().held.clear();
            focused.Raise(false);
        }
        if (e.window.event == SDL_WINDOWEVENT_SIZE_CHANGED || e.window.event == SDL_WINDOWEVENT_EXPOSED)
            Screen::WindowChanged();
        if (e.window.event == SDL_WINDOWEVENT_MINIMIZED) paused.Raise(true);
        if (e.window.event == SDL_WINDOWEVENT_RESTORED) paused.Raise(false);
        return;
    default:
        return;
    }
}

} // namespace

// Has to run before NextFrame if the events are to count in the same frame. Without a window,
// input comes from the Feed functions alone.
void ReadWindow() {
    if (!Screen::Window()) return;
    for (SDL_Event e; SDL_PollEvent(&e);) Read(e);
}

void ShowKeyboard(Rect around) {
    Now().keyboard = true;
    if (!Screen::Window()) return;
    const float dense = PixelsInPoint();
    // Back from pixels to SDL's points, with y from the top: at 2 pixels in a point and a height
    // of 1600, a top edge at 400 becomes 600.
    const SDL_Rect rect{int(around.x / dense), int((float(Screen::Height()) - around.Top()) / dense),
                        int(around.width / dense), int(around.height / dense)};
    SDL_SetTextInputRect(&rect);
    SDL_StartTextInput();
}

void HideKeyboard() {
    Now().keyboard = false;
    if (Screen::Window()) SDL_StopTextInput();
}

bool IsKeyboardShown() { return Now().keyboard; }

// Takes the place of the system's clipboard while there is no window.
static std::string ownClipboard;

std::string Clipboard() {
    if (!Screen::Window()) return ownClipboard;
    char* text = SDL_GetClipboardText();
    const std::string copy = text ? text : "";
    // SDL hands over the text's memory, so it is freed here once copied.
    SDL_free(text);
    return copy;
}

void SetClipboard(const std::string& text) {
    // Does nothing unless a finger was lifted in this frame or a key is held, so call it right
    // from the tap or key that copies, not later.
    if (!Lifted() && Now().held.empty()) return;
    ownClipboard = text;
    if (Screen::Window()) SDL_SetClipboardText(text.c_str());
}

} // namespace engine::Input
