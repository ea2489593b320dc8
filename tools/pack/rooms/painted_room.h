#pragma once
#include "patch.h"
#include "room_source.h"
#include "sight.h"

namespace pack {

// Pixels for a unit of a room's drawing: sharp at twice the zoom, and narrow enough for any graphics card.
constexpr int RoomScale = 2;
constexpr float LyingHeight = 0.74f; // of what lies flat
constexpr Area WholeRoom{0, 0, RoomWidth* RoomScale, RoomHeight* RoomScale};

// A thing or a piece of debris at one of its places, in the light that is there.
struct PaintedPlace {
    const Place* place = nullptr;
    Patch image;
    float middleX = 0, middleY = 0; // of its drawing, which is so large, and turned and flipped as the place says
    float width = 0, height = 0;
    Patch shadow;        // leaves out what stands in front
    Patch overlay;       // what stands in front, as far as it covers the image; often empty
    bool isHeld = false; // its layer is there where it stands or hangs
    Sight sight;
    bool isLookAlike = false; // it shows something that is never asked for

    Area TapArea() const; // what a finger may hit
};

struct Openable {
    size_t layer = 0;
    Patch shut, open;
};

struct Moving {
    const Move* move = nullptr;
    Patch image;
};

// All pictures of a room, each where it belongs. Laid over each other they show a layout as the game will.
struct PaintedRoom {
    // `icons` are the drawings of RoomSource::Icons. The source must outlive the result.
    // With `look`, each place is shown to it (by several threads) and forgotten, so that thousands can be tried.
    using Look = std::function<void(const PaintedRoom&, const PaintedPlace&)>;
    static PaintedRoom Paint(const RoomSource& source, const std::map<std::string, std::string>& icons,
                             const fs::path& cache, const Look& look = {});

    // From back to front.
    std::vector<const PaintedPlace*> In(int layout, Place::Role role) const;
    // `everything` adds the debris, and opens what can be opened.
    Patch Picture(int layout, bool everything) const;

    Patch background;           // with the clutter
    std::vector<Moving> moving; // from back to front
    std::vector<Openable> openables;
    std::vector<PaintedPlace> places; // from back to front
    std::map<std::string, Patch> silhouettes;
};

} // namespace pack
