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
class Surface : public std::enable_shared_from_this<Surface> {
public:
    // A surface that can be loaded again. It is read beside the game, and only as sharp as this screen shows it, which
    // is at first guessed from `pixelsPerUnit`. `smaller` give it at a half and a quarter of its size: when it is drawn
    // before anybody prepared it, one of those stands in for a few frames. When the budget needs the room of something
    // not drawn lately, it gives its memory back until it is drawn once more. A source is asked on any thread.
    using Source = GiveStrips;
    static std::shared_ptr<Surface> FromSource(int width, int height, Source source, std::vector<Source> smaller = {},
                                               float pixelsPerUnit = 1);

    static std::shared_ptr<Surface> FromPixels(const Pixels& pixels);
    // Transparent, to be filled with Update.
    static std::shared_ptr<Surface> Blank(int width, int height);
    // One byte a pixel, for distance fields. Only the card has it: `refill` updates it at first and when it was lost.
    static std::shared_ptr<Surface> Bytes(int width, int height, Action<Surface&> refill);
    // What a camera may draw on.
    static std::shared_ptr<Surface> Canvas(int width, int height);

    ~Surface();
    Surface(const Surface&) = delete;

    int Width() const { return width; }
    int Height() const { return height; }
    bool IsBytes() const { return format == Format::Byte; }
    bool IsCanvas() const { return format == Format::Canvas; }
    // Replaces a part, given from its top left corner, in the surface's own format.
    void Update(int x, int y, int w, int h, const uint8_t* data);
    // How opaque a picture with a source is about a place (0 to 1 from its top left); 1 where nobody can tell.
    float AlphaAt(Vector2 uv);
    // Whether nothing shines through it. Pictures with a source know it once they are read; others have to be told.
    bool IsOpaque() const { return isOpaque; }
    void SetOpaque() { isOpaque = true; }
    // What a canvas shows now; empty for other surfaces.
    Pixels Read() const;
    // Puts on a canvas of the screen's size what was drawn there last, before it is presented.
    void CopyScreen();

    // Card memory in use, and how much surfaces with a source may fill on a screen of 720 lines; on larger ones up to
    // twice as much.
    static constexpr size_t UsualBudget = size_t(192) << 20;
    static size_t UsedBytes();
    static void SetBudget(size_t bytes);

    // The screen closes: all memory on the card goes. Only surfaces with a source come back, and those of bytes.
    static void ReleaseAll();
    // One with a source that wasn't drawn in the last frames doesn't wait for the budget.
    void ReleaseIfUnused();

    // Reads its smallest source beside the game and keeps that, whatever the budget says, to be drawn while it is
    // missing.
    void KeepStandIn();
    // Whether it still has to be read.
    bool IsMissing() const { return !name && (!sources.empty() || IsBytes()); }
    // How many times what the card has of it is halved.
    int Level() const { return level; }
    // Reads them beside the game, so that they are sharp when they are first drawn. `ready` follows the last, or comes
    // at once when there is nothing to read.
    static void Prepare(std::vector<std::shared_ptr<Surface>> surfaces, Action<> ready);

    // For the painter. The picture that is being made shows it with so many of its pixels on one of the screen's.
    void Show(uint64_t frame, float density);
    // Gives the card something of all that are shown: what is quickly read, or all that can be seen of them.
    enum class Haste { Quick, Sharp };
    static void LoadShown(Haste haste);
    // Once a frame, drawn or not: sends for what is shown less sharp than it should be.
    static void Sharpen();
    // The texture's name on the card (0: there is nothing to see), and its frame buffer.
    unsigned Name();
    unsigned FrameBuffer() const { return frameBuffer; }

private:
    friend class Pictures;
    enum class Format { Color, Byte, Canvas };
    Surface(int width, int height, Format format);
    struct Texture {
        unsigned name = 0; // none if the picture can't be read
        bool isOpaque = false;
    };
    // Makes a texture of the picture from one level on, on any thread that has the card.
    std::function<Texture()> Reader(int from) const;
    void Fetch(int itsLevel);
    void Take(Texture texture, int itsLevel);
    void Create();
    void Release();
    size_t Size(int atLevel) const;
    int UsualLevel() const;
    int QuickLevel() const;
    bool IsShown() const { return lastShown && lastShown == lastFrame; }
    static void KeepToBudget();

    int width, height;
    Format format;
    std::vector<Source> sources; // by level
    std::shared_ptr<Surface> standIn;
    float pixelsPerUnit = 1;
    Action<Surface&> refill;
    std::vector<uint8_t> opacity; // at a quarter of the size
    unsigned name = 0, frameBuffer = 0;
    int level = 0, shownLevel = 0;
    double missingSince = 0;             // though it is shown; 0 = it is there
    int framesSoft = 0, framesSharp = 0; // in a row in which it was too soft, or sharper than needed
    uint64_t lastShown = 0, lastNeeded = 0;
    static inline uint64_t lastFrame = 0; // in which any was shown
    bool staleMipmaps = false, isBeingRead = false, isStandIn = false, isOpaque = false;
};

} // namespace engine
