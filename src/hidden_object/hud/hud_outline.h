#pragma once
#include <array>

// Where the HUD of a level lies over the room. Cooking keeps a room's things clear of it, and a test holds it to the
// HUD's layout. Lengths are the HUD's units, from the screen's top left.
namespace HudOutline {

struct Screen {
    const char* name;
    int width, height;
};
constexpr Screen Screens[] = {{"4:3", 1100, 825}, {"16:10", 1152, 720}, {"16:9", 1280, 720}, {"20:9", 1600, 720}};

struct Part {
    int x, y, width, height;
};
constexpr std::array<Part, 6> On(const Screen& screen) {
    const int width = screen.width, height = screen.height, tray = width * 22 / 100 - 116;
    return {{{22, 0, 350, 104},                             // score
             {width / 2 - 166, 0, 336, 100},                // clock
             {width - 98, 0, 98, 96},                       // pause
             {0, height - 241, 128, 241},                   // helpers
             {width - 128, height - 241, 128, 241},         //
             {tray, height - 115, width - 2 * tray, 115}}}; // what is looked for
}

// While two pictures are compared, a frame holds all of it.
constexpr std::array<Part, 2> OnFrame(const Screen& screen) {
    return {{{0, 0, screen.width, 98}, {0, screen.height - 114, screen.width, 114}}};
}

// In a room's drawing, which is 1920 wide: the HUD covers what is below.
constexpr int LowestFree = 690;

} // namespace HudOutline
