#pragma once
#include "engine/base/math.h"

#include <functional>
#include <string>

struct SDL_Window;

// The one screen of the process. Everything that draws works with each kind; with None it just costs nothing.
// Pixels count from the bottom left, as everywhere.
namespace engine::Screen {

enum class Kind {
    None,      // no picture at all: tests and journeys without pictures
    Offscreen, // drawn without a window, display or graphics card, for pictures of the game
    Window,
};

// Opens the wanted kind or the next best that this machine has, and says which it became.
Kind Open(Kind wanted, int width, int height, const char* title = "");
void Close();
void SetTitle(const std::string& title); // of its window, if it has one

Kind Current();
int Width();
int Height();
// Another size for an offscreen screen or a window.
void Resize(int width, int height);
// On a desktop: the window fills the whole screen, or is a window again.
void SwitchFullScreen();
// The part that no notch, rounded corner or gesture bar covers, in pixels.
Rect SafeArea();
void SetSafeArea(Rect pixels); // an empty one means the whole screen
// How the device is held; None where nobody holds it.
enum class Orientation { None, Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight };
Orientation Held();
void SetHeld(Orientation how); // from now on, whatever the device says
float Dpi();                   // never 0

// Shows what was drawn since the last call.
void Present();
// For events and the clipboard; none without a window.
SDL_Window* Window();
// For whoever reads its events: it has another size, or what it showed is lost.
void WindowChanged();

// For the drawing code: whether textures and buffers can be made, and which frame buffer stands for the screen.
bool HasCard();
unsigned FrameBuffer();
std::string CardName(); // empty without one
// There is no real card: the processor does its work.
bool IsDrawnByProcessor();
// The card for one other thread: what `work` makes there can be drawn with once it has returned. It isn't called if the
// driver can't do that, or if the screen has closed since this was asked for.
using SideDoor = std::function<void(const std::function<void()>& work)>;
SideDoor Beside();
// Counts up whenever a screen closes; names on the card from before mean nothing then.
int Closings();

} // namespace engine::Screen
