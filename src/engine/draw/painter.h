#pragma once
#include "engine/base/math.h"
#include "engine/draw/texture_file.h"

#include <memory>
#include <span>

namespace engine {

class Surface;

// What one camera sees, and where it goes.
struct View {
    Matrix camera;             // stands there, looks along its forward
    float halfHeight = 5;      // world units from the middle of the picture to its top
    Rect viewport{0, 0, 1, 1}; // part of the target, from the bottom left; what reaches outside is cut
    uint64_t layers = ~uint64_t(0) >> 32;
    bool clear = true;
    Color background{0, 0, 0, 1};
    std::shared_ptr<Surface> target; // a Surface::Canvas; none = the screen

    // The view for DrawItem::OverlayLayer.
    static View Overlay();
    bool SameAs(const View& other) const;
};

// The pixels of a target that a viewport covers, from the bottom left.
Rect PixelsOf(Rect viewport, int targetWidth, int targetHeight);

struct DrawFigures {
    int drawCalls = 0, items = 0, vertices = 0;
    double arrange = 0, write = 0, upload = 0, submit = 0; // milliseconds of this thread
};

// Draws all DrawItems as seen by the given views, one after another.
class Painter {
public:
    // False if nothing changed since the last call: then nothing was drawn, the picture on the screen still holds, and
    // Screen::Present isn't needed.
    static bool Draw(std::span<const View> views);
    // The last frame as the player sees it; empty without a card.
    static Pixels Picture();
    // Nobody watches the frames in between, as in journeys: only those are drawn that somebody wants a picture of.
    static inline bool onlyForPictures = false;
    // Of the last call that drew.
    static const DrawFigures& Figures();

private:
    struct Frame;
    struct Pass;
    struct Impl;
    friend void ReleaseDrawing();
};

} // namespace engine
