#pragma once
#include "engine/base/event.h"
#include "engine/base/math.h"
#include "engine/draw/texture_file.h"

#include <functional>
#include <memory>

namespace engine {

// A picture on the graphics card: an atlas page, a background, the glyphs of the fonts, or something drawn by a camera.
// Texture coordinates run from 0 to 1, from the top left as the picture's rows do. Whatever draws it shares it, so it
// can't vanish under a draw item. Without a card a surface has its size but no memory.
class Surface {
public:
    // A surface that can be loaded again. Its pixels are asked for when it is first drawn, and when the budget needs
    // the room of something not drawn lately, it gives its memory back until it is drawn once more.
    // Called on any thread.
    using Source = std::function<std::optional<Pixels>()>;
    static std::shared_ptr<Surface> FromSource(int width, int height, Source source);

    static std::shared_ptr<Surface> FromPixels(const Pixels& pixels);
    // Transparent, to be filled with Update.
    static std::shared_ptr<Surface> Blank(int width, int height);
    // One byte a pixel: distance fields and masks. Keeps a copy in memory, so it outlives the screen.
    static std::shared_ptr<Surface> Bytes(int width, int height);
    // What a camera may draw on.
    static std::shared_ptr<Surface> Canvas(int width, int height);

    ~Surface();
    Surface(const Surface&) = delete;

    int Width() const { return width; }
    int Height() const { return height; }
    // Replaces a part, given from its top left corner, in the surface's own format.
    void Update(int x, int y, int w, int h, const uint8_t* data);
    // How opaque a picture with a source is about a place (0 to 1 from its top left); 1 where nobody can tell.
    float AlphaAt(Vector2 uv);
    // What a canvas shows now; empty for other surfaces.
    Pixels Read() const;

    // Card memory in use, and how much surfaces with a source may fill (default 256 MB).
    static size_t UsedBytes();
    static void SetBudget(size_t bytes);

    // The screen closes: all memory on the card goes. Only surfaces with a source or a copy come back.
    static void ReleaseAll();
    // One with a source that wasn't drawn in the last frames doesn't wait for the budget.
    void ReleaseIfUnused();

    // Whether it still has to be read, and doing so for several of them, side by side.
    bool IsMissing() const { return !name && (source || !copy.empty()); }
    static void Load(std::span<Surface* const> surfaces);
    // The same beside the game, so that no frame has to wait for them when they are first drawn. Each goes to the card
    // in the frame in which it is done; `ready` follows the last, or comes at once when there is nothing to read. Those
    // for which the budget has no room stay as they are.
    static void Prepare(std::vector<std::shared_ptr<Surface>> surfaces, Action<> ready);
    // For the painter: the texture's name on the card (0: there is nothing to see), and its frame buffer.
    unsigned Name(uint64_t frame);
    unsigned FrameBuffer() const { return frameBuffer; }

private:
    friend class Pictures;
    enum class Format { Color, Byte, Canvas };
    Surface(int width, int height, Format format);
    // What a source gave, with its smaller levels; made on any thread.
    struct Loaded {
        std::optional<Pixels> pixels;
        std::vector<Pixels> smaller;
    };
    static Loaded ReadSource(const Source& source);
    void Take(const Loaded& loaded);
    void Create(const uint8_t* pixels, std::span<const Pixels> smaller = {});
    void Release();
    size_t Size() const;
    void KeepOpacity(std::span<const Pixels> smaller);
    static void KeepToBudget(uint64_t frame);

    int width, height;
    Format format;
    Source source;
    std::vector<uint8_t> copy;
    std::vector<uint8_t> opacity; // at a quarter of the size
    unsigned name = 0, frameBuffer = 0;
    uint64_t lastDrawn = 0;
    static inline uint64_t lastFrame = 0; // in which any was drawn
    bool staleMipmaps = false, isBeingRead = false;
};

} // namespace engine
