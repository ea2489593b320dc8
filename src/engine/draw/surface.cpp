#include "engine/draw/surface.h"

#include "engine/base/background.h"
#include "engine/draw/draw_item.h"
#include "engine/draw/levels.h"
#include "engine/draw/screen.h"

#include <future>
#include <GLES3/gl3.h>

namespace engine {
namespace {

constexpr GLenum ScratchUnit = GL_TEXTURE0 + 14; // the painter binds nothing there

size_t usedBytes = 0;
size_t budget = size_t(256) << 20;
// Never destroyed, as surfaces in static objects go late.
std::vector<Surface*>& All() {
    static auto& all = *new std::vector<Surface*>;
    return all;
}

} // namespace

Surface::Surface(int width, int height, Format format)
    : width(std::max(width, 1)), height(std::max(height, 1)), format(format) {
    All().push_back(this);
}

Surface::~Surface() {
    Release();
    std::erase(All(), this);
}

void Surface::ReleaseAll() {
    for (Surface* s : All()) s->Release();
}

std::shared_ptr<Surface> Surface::FromSource(int width, int height, Source source) {
    std::shared_ptr<Surface> s(new Surface(width, height, Format::Color));
    s->source = std::move(source);
    return s;
}

std::shared_ptr<Surface> Surface::FromPixels(const Pixels& pixels) {
    std::shared_ptr<Surface> s(new Surface(pixels.width, pixels.height, Format::Color));
    if (!pixels.rgba.empty() && Screen::HasCard()) s->Create(pixels.rgba.data(), SmallerLevels(pixels));
    return s;
}

std::shared_ptr<Surface> Surface::Blank(int width, int height) {
    return FromPixels({width, height, std::vector<uint8_t>(size_t(width) * height * 4)});
}

std::shared_ptr<Surface> Surface::Bytes(int width, int height) {
    std::shared_ptr<Surface> s(new Surface(width, height, Format::Byte));
    s->copy.resize(size_t(s->width) * s->height);
    return s;
}

std::shared_ptr<Surface> Surface::Canvas(int width, int height) {
    std::shared_ptr<Surface> s(new Surface(width, height, Format::Canvas));
    s->Create(nullptr);
    return s;
}

size_t Surface::Size() const {
    const size_t pixels = size_t(width) * height;
    return format == Format::Byte ? pixels : format == Format::Canvas ? pixels * 4 : pixels * 16 / 3;
}

void Surface::Create(const uint8_t* pixels, std::span<const Pixels> smaller) {
    if (!Screen::HasCard() || name) return;
    glGenTextures(1, &name);
    glActiveTexture(ScratchUnit);
    glBindTexture(GL_TEXTURE_2D, name);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    if (format == Format::Byte)
        glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, width, height, 0, GL_RED, GL_UNSIGNED_BYTE, pixels);
    else
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
    GLint level = 0;
    for (const Pixels& p : smaller)
        glTexImage2D(GL_TEXTURE_2D, ++level, GL_RGBA8, p.width, p.height, 0, GL_RGBA, GL_UNSIGNED_BYTE, p.rgba.data());
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, level);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, level ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    if (format == Format::Canvas) {
        glGenFramebuffers(1, &frameBuffer);
        glBindFramebuffer(GL_FRAMEBUFFER, frameBuffer);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, name, 0);
        glClearColor(0, 0, 0, 0);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    usedBytes += Size();
}

void Surface::Release() {
    if (!name) return;
    usedBytes -= Size();
    if (Screen::HasCard()) {
        glDeleteTextures(1, &name);
        if (frameBuffer) glDeleteFramebuffers(1, &frameBuffer);
    }
    name = frameBuffer = 0;
}

void Surface::ReleaseIfUnused() {
    if (source && lastDrawn + 1 < lastFrame) Release();
}

float Surface::AlphaAt(Vector2 uv) {
    if (opacity.empty() && source)
        if (const std::optional<Pixels> pixels = source()) KeepOpacity(SmallerLevels(*pixels));
    if (opacity.empty()) return 1;
    const int columns = std::max(width / 4, 1), rows = int(opacity.size()) / columns;
    const int x = std::clamp(int(uv.x * float(columns)), 0, columns - 1);
    const int y = std::clamp(int(uv.y * float(rows)), 0, rows - 1);
    return float(opacity[size_t(y) * columns + x]) / 255;
}

void Surface::KeepOpacity(std::span<const Pixels> smaller) {
    if (smaller.size() < 2) return;
    const std::vector<uint8_t>& quarter = smaller[1].rgba;
    opacity.resize(quarter.size() / 4);
    for (size_t i = 0; i < opacity.size(); i++) opacity[i] = quarter[i * 4 + 3];
}

void Surface::Update(int x, int y, int w, int h, const uint8_t* data) {
    if (x < 0 || y < 0 || w <= 0 || h <= 0 || x + w > width || y + h > height) return;
    if (!copy.empty())
        for (int row = 0; row < h; row++)
            std::copy_n(data + size_t(row) * w, w, copy.begin() + size_t(y + row) * width + x);
    if (!name) return;
    glActiveTexture(ScratchUnit);
    glBindTexture(GL_TEXTURE_2D, name);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, w, h, format == Format::Byte ? GL_RED : GL_RGBA, GL_UNSIGNED_BYTE, data);
    staleMipmaps = format == Format::Color;
    DrawItem::AnythingChanged();
}

Pixels Surface::Read() const {
    if (!frameBuffer) return {};
    Pixels result{width, height, std::vector<uint8_t>(size_t(width) * height * 4)};
    glBindFramebuffer(GL_FRAMEBUFFER, frameBuffer);
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, result.rgba.data());
    return result;
}

unsigned Surface::Name(uint64_t frame) {
    lastFrame = lastDrawn = frame;
    if (IsMissing()) {
        Surface* const self = this;
        Load({&self, 1});
    }
    if (usedBytes > budget) KeepToBudget(frame);
    if (staleMipmaps && name) {
        glActiveTexture(ScratchUnit);
        glBindTexture(GL_TEXTURE_2D, name);
        glGenerateMipmap(GL_TEXTURE_2D);
        staleMipmaps = false;
    }
    return name;
}

Surface::Loaded Surface::ReadSource(const Source& source) {
    Loaded l{source(), {}};
    if (l.pixels) l.smaller = SmallerLevels(*l.pixels);
    return l;
}

void Surface::Take(const Loaded& l) {
    if (opacity.empty()) KeepOpacity(l.smaller);
    if (l.pixels && l.pixels->width == width && l.pixels->height == height)
        Create(l.pixels->rgba.data(), l.smaller);
    else
        source = {}; // it won't be any better next time
}

void Surface::Load(std::span<Surface* const> surfaces) {
    std::vector<std::pair<Surface*, std::future<Loaded>>> reading;
    for (Surface* s : surfaces) {
        if (!s->IsMissing()) continue;
        if (!s->copy.empty())
            s->Create(s->copy.data());
        else
            reading.emplace_back(s, std::async(surfaces.size() > 1 ? std::launch::async : std::launch::deferred,
                                               &ReadSource, std::cref(s->source)));
    }
    for (auto& [surface, loaded] : reading) surface->Take(loaded.get());
}

void Surface::Prepare(std::vector<std::shared_ptr<Surface>> surfaces, Action<> ready) {
    std::sort(surfaces.begin(), surfaces.end());
    surfaces.erase(std::unique(surfaces.begin(), surfaces.end()), surfaces.end());
    size_t room = budget - std::min(usedBytes, budget);
    std::erase_if(surfaces, [&room](const std::shared_ptr<Surface>& s) {
        if (!Screen::HasCard() || !s || s->name || !s->source || s->Size() > room) return true;
        room -= s->Size();
        return false;
    });
    if (surfaces.empty()) return ready();
    for (const std::shared_ptr<Surface>& s : surfaces) {
        const auto loaded = std::make_shared<Loaded>();
        const bool last = &s == &surfaces.back();
        // One that was asked for before is there when this turn comes.
        const bool reads = !std::exchange(s->isBeingRead, true);
        Background::Run(
            [loaded, source = reads ? s->source : Source()] {
                if (source) *loaded = ReadSource(source);
            },
            Action<>([s, loaded, reads, after = last ? ready : Action<>()] {
                if (reads) s->isBeingRead = false;
                if (reads && s->IsMissing()) s->Take(*loaded); // else it was drawn meanwhile
                after();
            }));
    }
}

void Surface::KeepToBudget(uint64_t frame) {
    while (usedBytes > budget) {
        Surface* oldest = nullptr;
        for (Surface* s : All())
            if (s->name && s->source && s->lastDrawn + 1 < frame && (!oldest || s->lastDrawn < oldest->lastDrawn))
                oldest = s;
        if (!oldest) return; // all of it is on the screen, or was a moment ago
        oldest->Release();
    }
}

size_t Surface::UsedBytes() { return usedBytes; }
void Surface::SetBudget(size_t bytes) { budget = bytes; }

} // namespace engine
