#include "engine/draw/surface.h"

#include "engine/draw/draw_item.h"
#include "engine/draw/screen.h"

#include <GLES3/gl3.h>

namespace engine {
namespace {

size_t usedBytes = 0;
size_t budget = size_t(256) << 20;
// Never destroyed, as surfaces in static objects go late.
std::vector<Surface*>& All() {
    static auto& all = *new std::vector<Surface*>;
    return all;
}

// The same picture at half the size. Made here, since drivers without a card take many times as long.
Pixels Halved(const uint8_t* from, int width, int height) {
    Pixels half{std::max(width / 2, 1), std::max(height / 2, 1), {}};
    half.rgba.resize(size_t(half.width) * half.height * 4);
    uint8_t* to = half.rgba.data();
    if (width % 2 == 0 && height % 2 == 0) {
        constexpr uint32_t Even = 0x00FF00FF, Rounding = 0x00020002; // two channels at a time
        for (int y = 0; y < half.height; y++) {
            const uint8_t *a = from + size_t(y) * 2 * width * 4, *b = a + size_t(width) * 4;
            for (int x = 0; x < half.width; x++, a += 8, b += 8, to += 4) {
                uint32_t p[4];
                std::memcpy(p, a, 8);
                std::memcpy(p + 2, b, 8);
                const uint32_t low = (p[0] & Even) + (p[1] & Even) + (p[2] & Even) + (p[3] & Even) + Rounding;
                const uint32_t high =
                    (p[0] >> 8 & Even) + (p[1] >> 8 & Even) + (p[2] >> 8 & Even) + (p[3] >> 8 & Even) + Rounding;
                const uint32_t mean = (low >> 2 & Even) | (high >> 2 & Even) << 8;
                std::memcpy(to, &mean, 4);
            }
        }
        return half;
    }
    // An odd side: each new pixel covers a little more than two old ones.
    struct Span {
        int first, count;
        int weights[3]; // 256 together
    };
    auto span = [](int i, int size, int halfSize) -> Span {
        if (size == 1) return {0, 1, {256}};
        if (size % 2 == 0) return {2 * i, 2, {128, 128}};
        const int left = 256 * (halfSize - i) / size, middle = 256 * halfSize / size;
        return {2 * i, 3, {left, middle, 256 - left - middle}};
    };
    for (int y = 0; y < half.height; y++) {
        const Span rows = span(y, height, half.height);
        for (int x = 0; x < half.width; x++, to += 4) {
            const Span columns = span(x, width, half.width);
            int sum[4] = {1 << 15, 1 << 15, 1 << 15, 1 << 15};
            for (int j = 0; j < rows.count; j++)
                for (int i = 0; i < columns.count; i++) {
                    const uint8_t* p = from + (size_t(rows.first + j) * width + columns.first + i) * 4;
                    const int weight = rows.weights[j] * columns.weights[i];
                    for (int c = 0; c < 4; c++) sum[c] += p[c] * weight;
                }
            for (int c = 0; c < 4; c++) to[c] = uint8_t(sum[c] >> 16);
        }
    }
    return half;
}

// Down to 1/16: smaller than that nothing is shown.
constexpr int SmallerLevels = 4;

void AddSmallerLevels(const uint8_t* pixels, int width, int height) {
    Pixels level;
    int count = 0;
    while (count < SmallerLevels && (width > 1 || height > 1)) {
        level = Halved(pixels, width, height);
        pixels = level.rgba.data();
        width = level.width;
        height = level.height;
        glTexImage2D(GL_TEXTURE_2D, ++count, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
    }
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, count);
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
    if (!pixels.rgba.empty()) s->Create(pixels.rgba.data());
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

void Surface::Create(const uint8_t* pixels) {
    if (!Screen::HasCard() || name) return;
    glGenTextures(1, &name);
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, name);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    if (format == Format::Byte)
        glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, width, height, 0, GL_RED, GL_UNSIGNED_BYTE, pixels);
    else
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
    const bool mipmaps = format == Format::Color;
    if (mipmaps) AddSmallerLevels(pixels, width, height);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, mipmaps ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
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

float Surface::AlphaAt(Vector2 uv) const {
    constexpr int Step = 4;
    const int columns = (width + Step - 1) / Step, rows = (height + Step - 1) / Step;
    if (opacity.empty()) {
        if (!source) return 1;
        const std::optional<Pixels> pixels = source();
        if (!pixels || pixels->width != width || pixels->height != height) return 1;
        for (int y = 0; y < rows; y++)
            for (int x = 0; x < columns; x++)
                opacity.push_back(pixels->rgba[(size_t(y) * Step * width + size_t(x) * Step) * 4 + 3]);
    }
    const int x = std::clamp(int(uv.x * float(width)) / Step, 0, columns - 1);
    const int y = std::clamp(int(uv.y * float(height)) / Step, 0, rows - 1);
    return float(opacity[size_t(y) * columns + x]) / 255;
}

void Surface::Update(int x, int y, int w, int h, const uint8_t* data) {
    if (x < 0 || y < 0 || w <= 0 || h <= 0 || x + w > width || y + h > height) return;
    if (!copy.empty())
        for (int row = 0; row < h; row++)
            std::copy_n(data + size_t(row) * w, w, copy.begin() + size_t(y + row) * width + x);
    if (!name) return;
    glActiveTexture(GL_TEXTURE0);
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
    lastDrawn = frame;
    if (!name && !copy.empty()) Create(copy.data());
    if (!name && source) {
        if (const std::optional<Pixels> pixels = source(); pixels && pixels->width == width && pixels->height == height)
            Create(pixels->rgba.data());
        else
            source = {};
        KeepToBudget(frame);
    }
    if (staleMipmaps && name) {
        glActiveTexture(GL_TEXTURE0);
        glBindTexture(GL_TEXTURE_2D, name);
        glGenerateMipmap(GL_TEXTURE_2D);
        staleMipmaps = false;
    }
    return name;
}

void Surface::KeepToBudget(uint64_t frame) {
    while (usedBytes > budget) {
        Surface* oldest = nullptr;
        for (Surface* s : All())
            if (s->name && s->source && s->lastDrawn < frame && (!oldest || s->lastDrawn < oldest->lastDrawn))
                oldest = s;
        if (!oldest) return; // all of it is on the screen
        oldest->Release();
    }
}

size_t Surface::UsedBytes() { return usedBytes; }
void Surface::SetBudget(size_t bytes) { budget = bytes; }

} // namespace engine
