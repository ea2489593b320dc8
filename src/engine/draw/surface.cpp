/*
 * Keeps pictures on the graphics card within a shared budget and swaps them between levels of
 * sharpness. A surface with sources starts without a texture: Show notes how densely it is drawn,
 * LoadShown reads what is missing, and Sharpen, once a frame, sends for better or smaller levels.
 * Reader makes the texture, on a worker through Fetch or directly in LoadShown, and Take puts it
 * in place. The list of surfaces, the byte counts and the tick counter have no lock, so only the
 * reading itself may run on the worker.
 */
#include "engine/draw/surface.h"

#include "engine/base/background.h"
#include "engine/base/clock.h"
#include "engine/draw/draw_item.h"
#include "engine/draw/levels.h"
#include "engine/draw/screen.h"
#include "engine/draw/shaders.h"

#include <bit>
#include <GLES3/gl3.h>

namespace engine {
namespace {

constexpr GLenum ScratchUnit = GL_TEXTURE0 + 14; // the painter binds nothing there

// Level n is the picture halved n times, so a side of 2048 ends at 128.
constexpr int SmallestLevel = 4;
constexpr size_t QuickPixels = 100'000; // as many as a frame may read: they take a millisecond or two
constexpr double Patience = 0.05;       // seconds for which one that is larger may be missing
constexpr int Settled =
    45; // frames for which something must stay small, or a pulsing one would be read again and again
constexpr int Overshoot = 12;     // frames for which something may swell without being worth a sharper picture
constexpr uint64_t Expected = 60; // frames for which what was prepared waits to be shown

// The first counts textures that exist, the second those still being read, so that KeepToBudget
// can make room before they arrive.
size_t usedBytes = 0, comingBytes = 0;
size_t budget = Surface::UsualBudget;
// lastNeeded is measured against this, while lastShown and lastFrame hold the frame numbers that
// Show is given.
uint64_t ticks = 1; // frames, whether drawn or not
// Never destroyed, as surfaces in static objects go late.
std::vector<Surface*>& All() {
    static auto& all = *new std::vector<Surface*>;
    return all;
}

// Rounds down as mipmaps do, but stops at 1: a side of 5 gives 2, then 1, then 1 again.
int SideAt(int side, int level) { return std::max(side >> level, 1); }

// The level that the card takes for so many of a picture's pixels on one of the screen's.
int LevelFor(float density) { return std::clamp(int(std::log2(std::max(density, 1.f)) + LevelBias + 0.5f), 0, 2); }

float ScreenScale() { return std::max(float(Screen::Height()) / 720, 1.f); }

// An eighth of the budget is left for the picture that is being read.
size_t Room() { return size_t(double(budget - budget / 8) * std::min(ScreenScale(), 2.f)); }

// Leaves the new texture bound on the scratch unit, which PutStrip and PutLevels rely on. Its
// storage can't change size, so another level needs another texture.
GLuint NewTexture(int width, int height, GLenum format, int levels) {
    GLuint name = 0;
    glGenTextures(1, &name);
    glActiveTexture(ScratchUnit);
    glBindTexture(GL_TEXTURE_2D, name);
    // Rows of single bytes needn't fill multiples of four; by default a row of 5 would be taken
    // for 8 bytes.
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexStorage2D(GL_TEXTURE_2D, levels, format, width, height);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, levels > 1 ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    return name;
}

// The smallest level of a picture that the card gets.
int LastLevel(int width, int height) {
    // The last term is the number of halvings that bring the longer side to 1: 10 gives 3 (10, 5,
    // 2, 1), and 2048 gives 11, which is cut to 4.
    return std::min(SmallestLevel, int(std::bit_width(unsigned(std::max(width, height)))) - 1);
}

// Into the texture that was made last.
void PutStrip(int level, int top, const Pixels& strip) {
    glTexSubImage2D(GL_TEXTURE_2D, level, 0, top, strip.width, strip.height, GL_RGBA, GL_UNSIGNED_BYTE,
                    strip.rgba.data());
}

// And so many smaller ones that are made of it. Levels below 0 are left out.
void PutLevels(int level, const Pixels& picture, int smaller) {
    // The level is negative when the texture starts smaller than the picture. With -2 and four
    // smaller ones, the picture and its half are skipped and the quarter becomes level 0.
    if (level >= 0) PutStrip(level, 0, picture);
    for (const Pixels& half : SmallerLevels(picture, smaller))
        if (++level >= 0) PutStrip(level, 0, half);
}

} // namespace

Surface::Surface(int width, int height, Format format)
    : width(std::max(width, 1)), height(std::max(height, 1)), format(format) {
    // The list holds bare pointers and owns nothing, so the destructor has to take each one out
    // again.
    All().push_back(this);
}

Surface::~Surface() {
    Release();
    std::erase(All(), this);
}

void Surface::ReleaseAll() {
    for (Surface* s : All()) {
        s->Release();
        // IsShown is then false until the next Show, so LoadShown passes over it.
        s->lastShown = 0;
    }
}

std::shared_ptr<Surface> Surface::FromSource(int width, int height, Source source, std::vector<Source> smaller,
                                             float pixelsPerUnit) {
    std::shared_ptr<Surface> s(new Surface(width, height, Format::Color));
    s->sources = std::move(smaller);
    // The index of a source is its level: 0 whole, 1 half, 2 a quarter. Nothing is read yet.
    s->sources.insert(s->sources.begin(), std::move(source));
    s->pixelsPerUnit = pixelsPerUnit;
    return s;
}

std::shared_ptr<Surface> Surface::FromPixels(const Pixels& pixels) {
    std::shared_ptr<Surface> s(new Surface(pixels.width, pixels.height, Format::Color));
    if (pixels.rgba.empty() || !Screen::HasCard()) return s;
    const int last = LastLevel(pixels.width, pixels.height);
    // Take has no old texture to release here, so the new one stays bound for PutLevels.
    s->Take({NewTexture(pixels.width, pixels.height, GL_RGBA8, last + 1)}, 0);
    PutLevels(0, pixels, last);
    glBindTexture(GL_TEXTURE_2D, 0);
    return s;
}

std::shared_ptr<Surface> Surface::Blank(int width, int height) {
    return FromPixels({width, height, std::vector<uint8_t>(size_t(width) * height * 4)});
}

std::shared_ptr<Surface> Surface::Bytes(int width, int height, Action<Surface&> refill) {
    std::shared_ptr<Surface> s(new Surface(width, height, Format::Byte));
    s->refill = std::move(refill);
    s->Create();
    return s;
}

std::shared_ptr<Surface> Surface::Canvas(int width, int height) {
    std::shared_ptr<Surface> s(new Surface(width, height, Format::Canvas));
    s->Create();
    return s;
}

// A colour picture counts four bytes a pixel and a third more for its smaller levels: 1024 by 1024
// makes about 5.6 million bytes.
size_t Surface::Size(int atLevel) const {
    const size_t pixels = size_t(SideAt(width, atLevel)) * SideAt(height, atLevel);
    return IsBytes() ? pixels : IsCanvas() ? pixels * 4 : pixels * 16 / 3;
}

void Surface::Create() {
    // LoadShown calls this for every surface of bytes that is shown, so it does nothing while
    // there is a texture.
    if (!Screen::HasCard() || name) return;
    name = NewTexture(width, height, IsBytes() ? GL_R8 : GL_RGBA8, 1);
    if (IsCanvas()) {
        glGenFramebuffers(1, &frameBuffer);
        glBindFramebuffer(GL_FRAMEBUFFER, frameBuffer);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, name, 0);
        // A scissor rectangle left by earlier drawing would limit the clearing too.
        glDisable(GL_SCISSOR_TEST);
        glClearColor(0, 0, 0, 0);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    usedBytes += Size(0);
    // Comes after the texture has its name, as Update drops whatever it is given before that.
    refill(*this);
}

void Surface::Release() {
    if (!name) return;
    // Must be the level that was counted when the texture came, so nobody may change `level`
    // before releasing.
    usedBytes -= Size(level);
    // The count drops even when the card is gone; then there is nothing to delete and the names
    // are just forgotten.
    if (Screen::HasCard()) {
        glDeleteTextures(1, &name);
        if (frameBuffer) glDeleteFramebuffers(1, &frameBuffer);
        glFlush(); // or the driver keeps the memory until the next frame is shown
    }
    name = frameBuffer = 0;
}

void Surface::ReleaseIfUnused() {
    // Shown in frame 41, it stays through 42 and may go from 43 on.
    if (!sources.empty() && lastShown + 1 < lastFrame) Release();
}

// The first call reads the smallest useful source on the spot and keeps its alpha at a quarter of
// the size; later calls only look it up, even after the texture was released. If the reading
// fails, the next call tries again.
float Surface::AlphaAt(Vector2 uv) {
    if (opacity.empty() && !sources.empty()) {
        const int stored = std::min(int(sources.size()) - 1, 2);
        if (auto small = JoinStrips(SideAt(width, stored), SideAt(height, stored), sources[size_t(stored)])) {
            for (Pixels& half : SmallerLevels(*small, 2 - stored)) small = std::move(half);
            for (size_t i = 3; i < small->rgba.size(); i += 4) opacity.push_back(small->rgba[i]);
        }
    }
    if (opacity.empty()) return 1;
    // A width of 1000 has 250 columns, so 0.5 falls on column 125, and 1 would fall on 250 and is
    // held at 249.
    const int columns = std::max(width / 4, 1), rows = int(opacity.size()) / columns;
    const int x = std::clamp(int(uv.x * float(columns)), 0, columns - 1);
    const int y = std::clamp(int(uv.y * float(rows)), 0, rows - 1);
    return float(opacity[size_t(y) * columns + x]) / 255;
}

void Surface::Update(int x, int y, int w, int h, const uint8_t* data) {
    // A part that sticks out is dropped whole, not cut to fit.
    if (x < 0 || y < 0 || w <= 0 || h <= 0 || x + w > width || y + h > height) return;
    if (!name) return;
    glActiveTexture(ScratchUnit);
    glBindTexture(GL_TEXTURE_2D, name);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, w, h, IsBytes() ? GL_RED : GL_RGBA, GL_UNSIGNED_BYTE, data);
    // Only colour surfaces have smaller levels. Name makes them anew, so several updates before a
    // drawing cost that once.
    staleMipmaps = format == Format::Color;
    DrawItem::AnythingChanged();
}

Pixels Surface::Read() const {
    if (!frameBuffer) return {};
    Pixels result{width, height, std::vector<uint8_t>(size_t(width) * height * 4)};
    glBindFramebuffer(GL_FRAMEBUFFER, frameBuffer);
    // Row 0 of a canvas is its top, so the rows already come in the order of Pixels.
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, result.rgba.data());
    return result;
}

void Surface::CopyScreen() {
    glBindFramebuffer(GL_READ_FRAMEBUFFER, Screen::FrameBuffer());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, frameBuffer);
    glDisable(GL_SCISSOR_TEST);
    // The target runs from `height` to 0 because the screen's rows start at the bottom and those
    // of a canvas at the top.
    glBlitFramebuffer(0, 0, width, height, 0, height, width, 0, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    glBindFramebuffer(GL_FRAMEBUFFER, Screen::FrameBuffer());
}

// Call it before choosing a texture unit, as renewing the smaller levels leaves the scratch unit
// active.
unsigned Surface::Name() {
    if (std::exchange(staleMipmaps, false) && name) {
        glActiveTexture(ScratchUnit);
        glBindTexture(GL_TEXTURE_2D, name);
        glGenerateMipmap(GL_TEXTURE_2D);
    }
    return name || !standIn ? name : standIn->name;
}

// ---------------------------------------------------------------------------------------------------- reading

int Surface::UsualLevel() const { return LevelFor(pixelsPerUnit / ScreenScale()); }

// Looks for the first stored level that a frame may read. With three sources, 1024 by 512 has
// 524,288 pixels, then 131,072, then 32,768, so it gives 2. Without a small enough source it gives
// the smallest there is.
int Surface::QuickLevel() const {
    int quick = UsualLevel();
    while (quick + 1 < int(sources.size()) && size_t(SideAt(width, quick)) * SideAt(height, quick) > QuickPixels)
        quick++;
    return quick;
}

// The large levels go from their files to the card strip by strip; only the smallest that is stored is read whole, and
// the rest made of it.
std::function<Surface::Texture()> Surface::Reader(int from) const {
    // With three sources, a picture of 2048 has `last` 4 and `stored` 2: levels 0 and 1 come in
    // strips, 2 is read whole, 3 and 4 are made of it.
    const int last = LastLevel(width, height), stored = std::min(int(sources.size()) - 1, last);
    // Copies all that it needs, so it never touches the surface while a worker runs it.
    return [sources = sources, w = width, h = height, from = std::min(from, last), last, stored] {
        const std::optional<Pixels> small = JoinStrips(SideAt(w, stored), SideAt(h, stored), sources[size_t(stored)]);
        if (!small) return Texture{};
        bool isOpaque = true;
        for (size_t i = 3; i < small->rgba.size(); i += 4) isOpaque &= small->rgba[i] == 255;
        GLuint name = NewTexture(SideAt(w, from), SideAt(h, from), GL_RGBA8, last - from + 1);
        PutLevels(stored - from, *small, last - stored);
        for (int level = from; level < stored && name; level++) {
            const auto put = [&](int top, const Pixels& strip) { PutStrip(level - from, top, strip); };
            // Some strips may have arrived before the failure, so the half-filled texture goes.
            // The name 0 ends the loop and tells Take that the picture can't be read.
            if (!sources[size_t(level)](SideAt(w, level), SideAt(h, level), put)) {
                glDeleteTextures(1, &name);
                name = 0;
            }
        }
        glBindTexture(GL_TEXTURE_2D, 0);
        return Texture{name, isOpaque};
    };
}

// Owns the texture from here on: it either becomes the surface's or is deleted.
void Surface::Take(Texture texture, int itsLevel) {
    if (!texture.name) return sources.clear(); // the file can't be read, and won't be any better next time
    // LoadShown may have read the picture while the worker was still at it; the newcomer stays
    // only if it is sharper. To get a smaller one in, release the old one first, as Fetch does.
    if (name && level <= itsLevel) return glDeleteTextures(1, &texture.name);
    Release();
    name = texture.name;
    isOpaque = texture.isOpaque;
    // These were measured against the old level.
    missingSince = framesSoft = framesSharp = 0;
    level = itsLevel;
    usedBytes += Size(level);
}

void Surface::Fetch(int itsLevel) {
    // Stays none if the worker couldn't get at the card.
    const auto texture = std::make_shared<std::optional<Texture>>();
    // Callers check this first, so that a picture isn't read twice at once.
    isBeingRead = true;
    const bool shrinks = name && itsLevel > level;
    comingBytes += Size(itsLevel);
    Background::Run(
        [texture, read = Reader(itsLevel), onCard = Screen::Beside()] { onCard([&] { *texture = read(); }); },
        Action<>([self = shared_from_this(), texture, itsLevel, shrinks, screen = Screen::Closings()] {
            // The bookkeeping comes before the early return, or these bytes would count as coming
            // forever.
            self->isBeingRead = false;
            comingBytes -= self->Size(itsLevel);
            // The screen closed in the meantime, and the texture's name belonged to it.
            if (screen != Screen::Closings()) return;
            // Otherwise Take would find the sharper one still there and delete the smaller.
            if (shrinks) self->Release();
            // None means that the worker never tried, so it is read here; a texture named 0 means
            // that it tried and failed.
            if (*texture || !self->sources.empty())
                self->Take(*texture ? **texture : self->Reader(itsLevel)(), itsLevel);
            // One that isn't shown yet gets a time in the future, which keeps KeepToBudget off it
            // for about 60 frames.
            self->lastNeeded = self->IsShown() ? ticks : ticks + Expected;
            if (self->IsShown()) DrawItem::AnythingChanged();
        }),
        Background::Lane::Pictures);
}

void Surface::KeepStandIn() {
    if (standIn || sources.size() < 2 || !Screen::HasCard()) return;
    const int smallest = int(sources.size()) - 1;
    standIn = FromSource(SideAt(width, smallest), SideAt(height, smallest), sources.back());
    standIn->isStandIn = true;
    standIn->Fetch(0);
}

void Surface::Prepare(std::vector<std::shared_ptr<Surface>> surfaces, Action<> ready) {
    std::erase_if(surfaces, [](const auto& s) { return !Screen::HasCard() || !s || s->sources.empty(); });
    // All are marked before any is fetched, or making room for the first could release a later
    // one.
    for (const std::shared_ptr<Surface>& s : surfaces) s->lastNeeded = ticks + Expected;
    bool waits = false;
    for (const std::shared_ptr<Surface>& s : surfaces) {
        int level = s->UsualLevel();
        if (s->name && (s->level <= level || (s->IsShown() && s->level <= s->shownLevel))) continue;
        if (!s->isBeingRead) {
            // Counted for a moment as if it were coming, so that room is made for it; Fetch counts
            // it again for itself.
            comingBytes += s->Size(level);
            KeepToBudget();
            const bool fits = usedBytes + comingBytes <= Room();
            comingBytes -= s->Size(level);
            // Else it gets sharp when it is shown; by then something else may have gone.
            if (!fits && level + 1 < int(s->sources.size())) level++;
            if (s->name && s->level <= level) continue;
            s->Fetch(level);
        }
        waits = true;
    }
    if (!waits) return ready();
    // An empty job behind the readings: this counts on the lane to finish its jobs in order.
    Background::Run([] {}, std::move(ready), Background::Lane::Pictures);
}

// ---------------------------------------------------------------------------------------------------- what is shown

void Surface::Show(uint64_t frame, float density) {
    // Each frame starts from a soft level, and each place where the picture is drawn can only make
    // it sharper. Usually at 0 and drawn at densities for 2 and then 0, it goes from 1 to 1 to 0.
    if (lastShown != frame) shownLevel = std::max(UsualLevel(), 1);
    // lastFrame is shared, so the first Show of a new frame makes all other surfaces count as not
    // shown.
    lastFrame = lastShown = frame;
    lastNeeded = ticks;
    if (shownLevel > 0) shownLevel = std::min(shownLevel, density > 0 ? LevelFor(density) : UsualLevel());
}

void Surface::LoadShown(Haste haste) {
    size_t pixels = 0;
    for (Surface* s : All()) {
        if (!s->IsShown()) continue;
        if (s->IsBytes()) s->Create();
        // In haste any texture will do, however soft; otherwise it must be as sharp as it is seen.
        if (s->sources.empty() || (s->name && (haste == Haste::Quick || s->level <= s->shownLevel))) continue;
        if (haste == Haste::Quick && s->standIn && s->standIn->name) {
            if (!s->isBeingRead) s->Fetch(s->UsualLevel());
            continue;
        }
        const int level = haste == Haste::Quick ? s->QuickLevel() : s->shownLevel;
        const size_t its = size_t(SideAt(s->width, level)) * SideAt(s->height, level);
        // A frame reads little itself; a larger picture only when the worker, busy with others, keeps it waiting.
        const bool isOverdue = s->missingSince && Clock::RealNow() > s->missingSince + Patience && pixels == 0;
        // The pictures of one call share the limit: after one of 60,000 pixels, one of 50,000 has
        // to wait, but one of 40,000 still fits.
        if (haste == Haste::Sharp || pixels + its <= QuickPixels || isOverdue) {
            pixels += its;
            s->Take(s->Reader(level)(), level);
        } else if (!s->isBeingRead || s->missingSince) {
            if (!s->isBeingRead) s->Fetch(level);
            // The wait is timed from the first frame that misses it until Take. One that was on
            // its way before it was shown isn't timed.
            if (!s->missingSince) s->missingSince = Clock::RealNow();
            DrawItem::AnythingChanged();
        }
    }
    KeepToBudget();
}

void Surface::Sharpen() {
    ticks++;
    for (Surface* s : All()) {
        if (!s->IsShown() || !s->name || s->sources.empty()) continue;
        // Show runs only when a picture is drawn, so this keeps what stands on an unchanged screen
        // from looking old.
        s->lastNeeded = ticks;
        s->framesSoft = s->shownLevel < s->level ? s->framesSoft + 1 : 0;
        s->framesSharp = s->shownLevel > s->level ? s->framesSharp + 1 : 0;
        if (s->framesSoft == 0 || s->isBeingRead) continue;
        // With level 2 on the card, 1 usual and 0 seen, level 1 is sent for at once. Take restarts
        // the count, and level 0 follows only if it is still too soft after 12 more frames.
        if (s->framesSoft > Overshoot)
            s->Fetch(s->shownLevel);
        else if (s->level > s->UsualLevel())
            s->Fetch(s->UsualLevel());
    }
    KeepToBudget();
    // With the usual budget on 720 lines, Room is 168 MiB and this starts above 126. Waiting for
    // what is coming makes them shrink one at a time.
    if (usedBytes <= Room() / 4 * 3 || comingBytes > 0) return;

    // Before a window needs the room, the largest that is kept sharper than it is seen gives way.
    Surface* largest = nullptr;
    for (Surface* s : All())
        if (s->IsShown() && s->name && s->sources.size() > 1 && s->framesSharp > Settled &&
            (!largest || s->Size(s->level) > largest->Size(largest->level)))
            largest = s;
    if (largest) largest->Fetch(largest->shownLevel);
}

// Releases the longest unneeded first. Surfaces without a source count as used but couldn't be
// read again, so they stay, and the total may remain above Room.
void Surface::KeepToBudget() {
    while (usedBytes + comingBytes > Room()) {
        Surface* oldest = nullptr;
        for (Surface* s : All())
            if (s->name && !s->sources.empty() && !s->isStandIn && s->lastNeeded + 1 < ticks &&
                (!oldest || s->lastNeeded < oldest->lastNeeded))
                oldest = s;
        if (!oldest) return; // each picture is on the screen, was a moment ago, or is about to be
        // Its sources stay, so LoadShown can read it again.
        oldest->Release();
    }
}

size_t Surface::UsedBytes() { return usedBytes; }
// Nothing is released until KeepToBudget runs next.
void Surface::SetBudget(size_t bytes) { budget = bytes; }

} // namespace engine
