#include "engine/draw/painter.h"

#include "engine/base/log.h"
#include "engine/draw/draw_item.h"
#include "engine/draw/screen.h"
#include "engine/draw/shaders.h"
#include "engine/draw/shading.h"
#include "engine/draw/surface.h"

#include <GLES3/gl3.h>

namespace engine {
namespace {

constexpr int ShadingUnit = DrawItem::MaxTextures; // texture units of a shading's own pictures follow the items'
constexpr int ClipUnit = 15;
constexpr float MixedArea = 0.25f; // how much of the picture may be drawn with several textures at once

struct Program {
    GLuint name = 0;
    GLint rows = -1, viewport = -1, region = -1, flip = -1;
    GLint clipRows = -1, clipRect = -1, clipRounding = -1, clipShaped = -1, clipShapeUv = -1;
    std::vector<GLint> parameters; // in the order of the look's own
    uint64_t pass = 0;             // for which the view's uniforms were set last
};

bool Shaped(const Clip& clip) { return clip.rounding > 0 || clip.shape; }

double Since(std::chrono::steady_clock::time_point& from) {
    const auto now = std::chrono::steady_clock::now();
    const double ms = std::chrono::duration<double, std::milli>(now - from).count();
    from = now;
    return ms;
}

GLuint Compile(GLenum kind, const std::string& source) {
    const GLuint shader = glCreateShader(kind);
    const char* text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    GLint fine = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &fine);
    if (!fine) {
        char message[1000] = "";
        glGetShaderInfoLog(shader, sizeof message, nullptr, message);
        Log::Error(std::string("A shader doesn't compile: ") + message);
    }
    return shader;
}

} // namespace

// What one view drew last: its items in order, their vertices and the draw calls made of them.
struct Painter::Pass {
    struct Entry {
        DrawItem* item;
        const Shading* shading;
        uint32_t version, first, capacity, batch;
        uint8_t slots[DrawItem::MaxTextures];
        uint8_t flags, grey, flash;
    };
    struct Batch {
        const Shading* shading; // none if the vertices tell the look
        const Clip* clip;
        const DrawItem* item; // the only one, if the look needs to know its region
        Surface* textures[DrawItem::MaxTextures];
        int textureCount;
        uint32_t firstIndex, indexCount;
        float area;     // drawn with it, as a part of the picture
        bool anyVertex; // some need more than tinted pictures do
    };
    uint64_t layers = 0, arrangement = 0, changes = 0;
    float viewArea = 1; // in world units
    std::vector<Entry> entries;
    std::vector<Batch> batches;
    std::vector<Vertex> vertices;
    std::vector<uint32_t> indices;

    // While the card still reads the vertices of the last frames, the next ones go into another buffer.
    struct Buffer {
        GLuint arrays = 0, vertices = 0;
        size_t size = 0, dirtyFrom = 0, dirtyTo = 0;
    };
    Buffer buffers[3];
    int buffer = 0;
    GLuint indexBuffer = 0;

    void Arrange(const std::vector<DrawItem*>& sorted);
    void AddIndices(const DrawItem& item, uint32_t first, uint32_t capacity);
    static int Slot(Batch& batch, Surface* texture);
    static float Area(const DrawItem& item);
    void Write(Entry& entry);
    void Update(DrawFigures& figures);
    void Upload(bool arranged, size_t from, size_t to);
};

struct Painter::Impl {
    std::vector<std::unique_ptr<Pass>> passes;
    std::vector<View> views;
    uint64_t changes = 0, frame = 0, passCount = 0;
    std::unordered_map<uint32_t, Program> programs;
    GLuint nothing = 0; // a transparent pixel for pictures that couldn't be loaded
    GLuint boundProgram = 0;
    GLuint bound[16] = {};
    DrawFigures figures;

    static Impl& Get() {
        static Impl impl;
        return impl;
    }

    void Sort();
    void DrawView(const View& view, Pass& pass);
    Program& ProgramFor(int shader, int textures, int features);
    void Bind(int unit, Surface* texture);
    void SetClip(const Clip* clip, const Program& program, const float (&rows)[8], const int (&area)[4], int height,
                 bool flipped);
};

// ---------------------------------------------------------------------------------------------------- arranging

// Items that came, went or changed places since the last frame; the order of all others stays.
void Painter::Impl::Sort() {
    if (!DrawItem::unsorted) return;
    DrawItem::unsorted = false;
    std::vector<DrawItem*>& all = DrawItem::All();
    std::erase(all, nullptr);
    auto key = [](const DrawItem* i) {
        const Sorting& s = i->sorting;
        return std::tuple(s.layer, s.order, -s.depth, s.group, s.innerLayer, s.innerOrder, s.sequence);
    };
    auto before = [&](const DrawItem* a, const DrawItem* b) { return key(a) < key(b); };
    if (!std::is_sorted(all.begin(), all.end(), before)) std::sort(all.begin(), all.end(), before);
    for (size_t i = 0; i < all.size(); i++) all[i]->place = uint32_t(i);
}

int Painter::Pass::Slot(Batch& batch, Surface* texture) {
    for (int i = 0; i < batch.textureCount; i++)
        if (batch.textures[i] == texture) return i;
    if (batch.textureCount == DrawItem::MaxTextures) return -1;
    batch.textures[batch.textureCount] = texture;
    return batch.textureCount++;
}

// The size of what is drawn, from some of its quads.
float Painter::Pass::Area(const DrawItem& item) {
    const std::vector<Vertex>& v = item.vertices;
    const size_t quads = v.size() / 4, step = std::max<size_t>(quads / 8, 1);
    float sum = 0;
    for (size_t q = 0; q < quads; q += step) {
        const Vector3 a = v[q * 4 + 2].position - v[q * 4].position, b = v[q * 4 + 3].position - v[q * 4 + 1].position;
        sum += std::abs(a.x * b.y - a.y * b.x) / 2;
    }
    return sum * float(step);
}

void Painter::Pass::Arrange(const std::vector<DrawItem*>& sorted) {
    entries.clear();
    batches.clear();
    indices.clear();
    uint32_t count = 0;
    for (DrawItem* item : sorted) {
        if (!item->visible || item->vertices.empty() || !(item->layers & layers)) continue;
        const Shading* own = item->shading && item->shading->shader ? item->shading.get() : nullptr;
        Entry entry{item, item->shading.get(), item->version - 1, count};
        const float area = Area(*item) / viewArea;

        auto take = [&](Batch& batch) {
            const int before = batch.textureCount;
            for (int i = 0; i < item->textureCount; i++) {
                const int slot = item->textures[i] ? Slot(batch, item->textures[i].get()) : Vertex::NoTexture;
                // Each texture of a batch costs time at every pixel of it, so large pictures stay among themselves.
                if (slot < 0 || (before > 0 && batch.textureCount > before && batch.area + area > MixedArea)) {
                    batch.textureCount = before;
                    return false;
                }
                entry.slots[i] = uint8_t(slot);
            }
            batch.area += area;
            for (int i = item->textureCount; i < DrawItem::MaxTextures; i++) entry.slots[i] = Vertex::NoTexture;
            return true;
        };
        if (own || batches.empty() || batches.back().shading || batches.back().clip != item->clip.get() ||
            !take(batches.back())) {
            batches.push_back(
                {own, item->clip.get(), own ? item : nullptr, {}, 0, uint32_t(indices.size()), 0, 0, false});
            take(batches.back());
        }

        // Texts and particles get room to grow, so that not every letter more needs a new arrangement.
        const uint32_t size = uint32_t(item->vertices.size());
        entry.capacity = item->indices.empty() && size > 4 ? (size * 5 / 4 + 8 + 15) / 16 * 16 : size;
        item->capacity = entry.capacity;
        AddIndices(*item, count, entry.capacity);
        batches.back().indexCount = uint32_t(indices.size()) - batches.back().firstIndex;
        entry.batch = uint32_t(batches.size() - 1);
        count += entry.capacity;
        entries.push_back(entry);
    }
    vertices.resize(count);
}

void Painter::Pass::AddIndices(const DrawItem& item, uint32_t first, uint32_t capacity) {
    size_t at = indices.size();
    if (!item.indices.empty()) {
        indices.resize(at + item.indices.size());
        for (const uint16_t i : item.indices) indices[at++] = first + std::min<uint32_t>(i, capacity - 1);
        return;
    }
    indices.resize(at + capacity / 4 * 6);
    for (uint32_t v = first; at < indices.size(); v += 4)
        for (const int corner : {0, 1, 2, 0, 2, 3}) indices[at++] = v + corner;
}

void Painter::Pass::Write(Entry& entry) {
    const std::vector<Vertex>& from = entry.item->vertices;
    Vertex* to = vertices.data() + entry.first;
    bool anyVertex = entry.flags || entry.grey || entry.flash;
    for (const Vertex& v : from) {
        *to = v;
        to->texture = v.texture < DrawItem::MaxTextures ? entry.slots[v.texture] : v.texture;
        to->glyph = v.glyph | entry.flags;
        anyVertex |= v.glyph || to->texture == Vertex::NoTexture;
        if (!v.glyph) {
            to->edge = entry.grey;
            to->softness = entry.flash;
        }
        to++;
    }
    std::fill(to, vertices.data() + entry.first + entry.capacity, Vertex{});
    entry.version = entry.item->version;
    batches[entry.batch].anyVertex |= anyVertex;
}

void Painter::Pass::Update(DrawFigures& figures) {
    auto clock = std::chrono::steady_clock::now();
    const bool arranged = arrangement != DrawItem::arrangements;
    if (arranged) {
        arrangement = DrawItem::arrangements;
        Arrange(DrawItem::All());
        figures.arrange += Since(clock);
    } else if (changes == DrawItem::changes) {
        return;
    }
    changes = DrawItem::changes;

    size_t dirtyFrom = vertices.size(), dirtyTo = 0;
    for (Entry& entry : entries) {
        if (const Shading* m = entry.shading) {
            if (entry.flags != m->flags || entry.grey != m->grey || entry.flash != m->flash) {
                entry.flags = m->flags;
                entry.grey = m->grey;
                entry.flash = m->flash;
                entry.version = entry.item->version - 1;
            }
        }
        if (entry.version == entry.item->version) continue;
        Write(entry);
        dirtyFrom = std::min<size_t>(dirtyFrom, entry.first);
        dirtyTo = entry.first + entry.capacity;
    }
    figures.write += Since(clock);

    Upload(arranged, dirtyFrom, dirtyTo);
    figures.upload += Since(clock);
}

void Painter::Pass::Upload(bool arranged, size_t from, size_t to) {
    for (Buffer& b : buffers) {
        b.dirtyFrom = b.dirtyTo ? std::min(b.dirtyFrom, from) : from;
        b.dirtyTo = std::max(b.dirtyTo, to);
    }
    if (to > from) buffer = (buffer + 1) % int(std::size(buffers));
    if (!indexBuffer) {
        glGenBuffers(1, &indexBuffer);
        for (Buffer& b : buffers) {
            glGenVertexArrays(1, &b.arrays);
            glGenBuffers(1, &b.vertices);
            glBindVertexArray(b.arrays);
            glBindBuffer(GL_ARRAY_BUFFER, b.vertices);
            glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
            auto at = [](size_t offset) { return reinterpret_cast<const void*>(offset); };
            glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, position)));
            glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, uv)));
            glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), at(offsetof(Vertex, color)));
            glVertexAttribIPointer(3, 4, GL_UNSIGNED_BYTE, sizeof(Vertex), at(offsetof(Vertex, texture)));
            for (GLuint i = 0; i < 4; i++) glEnableVertexAttribArray(i);
        }
    }
    Buffer& b = buffers[buffer];
    glBindVertexArray(b.arrays);
    glBindBuffer(GL_ARRAY_BUFFER, b.vertices);
    if (arranged) glBufferData(GL_ELEMENT_ARRAY_BUFFER, indices.size() * 4, indices.data(), GL_DYNAMIC_DRAW);
    if (b.size < vertices.size()) {
        b.size = vertices.size() * 5 / 4;
        glBufferData(GL_ARRAY_BUFFER, b.size * sizeof(Vertex), nullptr, GL_DYNAMIC_DRAW);
        b.dirtyFrom = 0;
        b.dirtyTo = vertices.size();
    }
    b.dirtyTo = std::min(b.dirtyTo, vertices.size());
    if (b.dirtyTo > b.dirtyFrom)
        glBufferSubData(GL_ARRAY_BUFFER, b.dirtyFrom * sizeof(Vertex), (b.dirtyTo - b.dirtyFrom) * sizeof(Vertex),
                        vertices.data() + b.dirtyFrom);
    b.dirtyFrom = b.dirtyTo = 0;
}

// ---------------------------------------------------------------------------------------------------- drawing

Program& Painter::Impl::ProgramFor(int shader, int textures, int features) {
    // A program that does less is faster, above all where there is no card; a few sizes are enough.
    textures = textures <= 2 ? textures : textures <= 4 ? 4 : DrawItem::MaxTextures;
    Program& p = programs[uint32_t(shader << 8 | textures << 4 | features)];
    if (p.name) return p;
    const Look& look = Looks()[shader];
    const GLuint vertex = Compile(GL_VERTEX_SHADER, VertexSource(features));
    const GLuint fragment = Compile(GL_FRAGMENT_SHADER, FragmentSource(look, textures, features));
    p.name = glCreateProgram();
    glAttachShader(p.name, vertex);
    glAttachShader(p.name, fragment);
    glLinkProgram(p.name);
    glDeleteShader(vertex);
    glDeleteShader(fragment);
    glUseProgram(boundProgram = p.name);
    auto find = [&](const char* name) { return glGetUniformLocation(p.name, name); };
    p.rows = find("rows");
    p.viewport = find("viewport");
    p.region = find("region");
    p.flip = find("flip");
    p.clipRows = find("clipRows");
    p.clipRect = find("clipRect");
    p.clipRounding = find("clipRounding");
    p.clipShaped = find("clipShaped");
    p.clipShapeUv = find("clipShapeUv");
    glUniform1i(find("clipShape"), ClipUnit);
    for (int i = 0; i < textures; i++) glUniform1i(find(("texture" + std::to_string(i)).c_str()), i);
    int unit = ShadingUnit;
    for (const LookParameter& parameter : look.parameters) {
        p.parameters.push_back(find(parameter.name));
        if (parameter.texture) glUniform1i(p.parameters.back(), unit++);
    }
    return p;
}

void Painter::Impl::Bind(int unit, Surface* texture) {
    GLuint name = texture ? texture->Name(frame) : 0;
    if (!name) {
        if (!nothing) {
            glGenTextures(1, &nothing);
            glActiveTexture(GL_TEXTURE0 + GLenum(unit));
            glBindTexture(GL_TEXTURE_2D, nothing);
            const uint8_t clear[4] = {};
            glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, 1, 1, 0, GL_RGBA, GL_UNSIGNED_BYTE, clear);
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
        }
        name = nothing;
    }
    if (bound[unit] == name) return;
    glActiveTexture(GL_TEXTURE0 + GLenum(unit));
    glBindTexture(GL_TEXTURE_2D, name);
    bound[unit] = name;
}

void Painter::Impl::SetClip(const Clip* clip, const Program& program, const float (&rows)[8], const int (&area)[4],
                            int height, bool flipped) {
    float left = float(area[0]), bottom = float(area[1]), right = left + area[2], top = bottom + area[3];
    const float viewLeft = left, viewBottom = bottom;
    const Clip* shaped = nullptr;
    for (const Clip* c = clip; c; c = c->outer.get()) {
        float minX = 1e9f, minY = 1e9f, maxX = -1e9f, maxY = -1e9f;
        for (const Vector2 corner : {Vector2{c->rect.x, c->rect.y}, Vector2{c->rect.Right(), c->rect.y},
                                     Vector2{c->rect.x, c->rect.Top()}, Vector2{c->rect.Right(), c->rect.Top()}}) {
            const Vector3 p = c->placement.Point(corner);
            const float x = rows[0] * p.x + rows[1] * p.y + rows[2] * p.z + rows[3];
            const float y = rows[4] * p.x + rows[5] * p.y + rows[6] * p.z + rows[7];
            minX = std::min(minX, x), maxX = std::max(maxX, x);
            minY = std::min(minY, y), maxY = std::max(maxY, y);
        }
        left = std::max(left, viewLeft + (minX * 0.5f + 0.5f) * area[2]);
        right = std::min(right, viewLeft + (maxX * 0.5f + 0.5f) * area[2]);
        bottom = std::max(bottom, viewBottom + (minY * 0.5f + 0.5f) * area[3]);
        top = std::min(top, viewBottom + (maxY * 0.5f + 0.5f) * area[3]);
        if (!shaped && Shaped(*c)) shaped = c;
    }
    const int x = int(std::lround(left)), y = int(std::lround(bottom));
    const int w = std::max(int(std::lround(right)) - x, 0), h = std::max(int(std::lround(top)) - y, 0);
    glScissor(x, flipped ? height - y - h : y, w, h);
    if (!shaped) return;
    const Matrix in = shaped->placement.Inverse();
    const float clipRows[8] = {in.right.x, in.up.x, in.forward.x, in.origin.x,
                               in.right.y, in.up.y, in.forward.y, in.origin.y};
    glUniform4fv(program.clipRows, 2, clipRows);
    glUniform4f(program.clipRect, shaped->rect.x, shaped->rect.y, shaped->rect.width, shaped->rect.height);
    glUniform1f(program.clipRounding, shaped->rounding);
    glUniform1f(program.clipShaped, shaped->shape ? 1 : 0);
    if (!shaped->shape) return;
    glUniform4f(program.clipShapeUv, shaped->shapeUv.x, shaped->shapeUv.y, shaped->shapeUv.width,
                shaped->shapeUv.height);
    Bind(ClipUnit, shaped->shape.get());
}

void Painter::Impl::DrawView(const View& view, Pass& pass) {
    const bool toCanvas = view.target != nullptr;
    const int width = toCanvas ? view.target->Width() : Screen::Width();
    const int height = toCanvas ? view.target->Height() : Screen::Height();

    // The part of the target that's left of the viewport; the picture keeps the proportions of that part.
    const Rect& v = view.viewport;
    auto pixel = [](float part, int size) { return int(std::lround(std::clamp(part, 0.f, 1.f) * size)); };
    const int x = pixel(v.x, width), y = pixel(v.y, height);
    const int area[4] = {x, y, pixel(v.Right(), width) - x, pixel(v.Top(), height) - y};
    if (area[2] <= 0 || area[3] <= 0) return;
    pass.viewArea = std::max(4 * view.halfHeight * view.halfHeight * float(area[2]) / float(area[3]), 1e-9f);
    pass.Update(figures);
    auto clock = std::chrono::steady_clock::now();

    glBindFramebuffer(GL_FRAMEBUFFER, toCanvas ? view.target->FrameBuffer() : Screen::FrameBuffer());
    const int fromTop = toCanvas ? height - area[1] - area[3] : area[1];
    glViewport(area[0], fromTop, area[2], area[3]);
    glScissor(area[0], fromTop, area[2], area[3]);
    glEnable(GL_SCISSOR_TEST);
    if (view.clear) {
        const Color& b = view.background;
        glClearColor(b.r * b.a, b.g * b.a, b.b * b.a, toCanvas ? b.a : 1);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    if (pass.batches.empty()) return;

    // World to -1..1. A camera's scale doesn't count. Canvases have their first row on top, as all textures do.
    const Vector3 scale = view.camera.Scale();
    const Vector3 right = scale.x ? view.camera.right / scale.x : Vector3{1, 0, 0};
    const Vector3 up = scale.y ? view.camera.up / scale.y : Vector3{0, 1, 0};
    const Vector3& o = view.camera.origin;
    const float ky = 1 / std::max(view.halfHeight, 1e-6f), kx = ky * float(area[3]) / float(area[2]);
    const float rows[8] = {
        right.x * kx, right.y * kx, right.z * kx, -(right.x * o.x + right.y * o.y + right.z * o.z) * kx,
        up.x * ky,    up.y * ky,    up.z * ky,    -(up.x * o.x + up.y * o.y + up.z * o.z) * ky};
    float drawnRows[8];
    for (int i = 0; i < 8; i++) drawnRows[i] = i >= 4 && toCanvas ? -rows[i] : rows[i];

    passCount++;
    glBindVertexArray(pass.buffers[pass.buffer].arrays);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    static std::vector<Surface*> missing;
    missing.clear();
    for (const Pass::Batch& batch : pass.batches)
        for (int i = 0; i < batch.textureCount; i++)
            if (batch.textures[i]->IsMissing() && std::ranges::find(missing, batch.textures[i]) == missing.end())
                missing.push_back(batch.textures[i]);
    if (!missing.empty()) Surface::Load(missing);

    const Clip* clip = nullptr;
    bool firstBatch = true;
    for (const Pass::Batch& batch : pass.batches) {
        bool shaped = false;
        for (const Clip* c = batch.clip; c && !shaped; c = c->outer.get()) shaped = Shaped(*c);
        Program& program = ProgramFor(batch.shading ? batch.shading->shader : 0, batch.textureCount,
                                      (batch.anyVertex ? AnyVertex : 0) | (shaped ? Clipped : 0));
        const bool other = boundProgram != program.name;
        if (other) glUseProgram(boundProgram = program.name);
        if (program.pass != passCount) {
            program.pass = passCount;
            glUniform4fv(program.rows, 2, drawnRows);
            glUniform4f(program.viewport, float(area[0]), float(area[1]), float(area[2]), float(area[3]));
            glUniform4f(program.region, 0, 0, 1, 1);
            glUniform1f(program.flip, toCanvas ? -1 : 1);
        }
        if (clip != batch.clip || firstBatch || (shaped && other))
            SetClip(batch.clip, program, rows, area, height, toCanvas);
        clip = batch.clip;
        firstBatch = false;
        for (int i = 0; i < batch.textureCount; i++) Bind(i, batch.textures[i]);
        if (batch.shading) {
            const Look& look = Looks()[batch.shading->shader];
            int unit = ShadingUnit;
            for (size_t i = 0; i < look.parameters.size(); i++) {
                const Shading::Parameter& p = batch.shading->parameters[i];
                if (look.parameters[i].texture)
                    Bind(unit++, p.texture.get());
                else
                    glUniform4f(program.parameters[i], p.value.r, p.value.g, p.value.b, p.value.a);
            }
            Vector2 low = batch.item->vertices[0].uv, high = low;
            for (const Vertex& vertex : batch.item->vertices) {
                low = {std::min(low.x, vertex.uv.x), std::min(low.y, vertex.uv.y)};
                high = {std::max(high.x, vertex.uv.x), std::max(high.y, vertex.uv.y)};
            }
            glUniform4f(program.region, low.x, low.y, std::max(high.x - low.x, 1e-6f), std::max(high.y - low.y, 1e-6f));
        }
        glDrawElements(GL_TRIANGLES, GLsizei(batch.indexCount), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(size_t(batch.firstIndex) * 4));
        figures.drawCalls++;
    }
    figures.items += int(pass.entries.size());
    figures.vertices += int(pass.vertices.size());
    figures.submit += Since(clock);
}

bool View::SameAs(const View& o) const {
    return camera.right == o.camera.right && camera.up == o.camera.up && camera.forward == o.camera.forward &&
           camera.origin == o.camera.origin && halfHeight == o.halfHeight && viewport == o.viewport &&
           layers == o.layers && clear == o.clear && background == o.background && target == o.target;
}

View View::Overlay() {
    View view;
    const float width = float(Screen::Width()), height = float(Screen::Height());
    view.camera.origin = {width / 2, height / 2};
    view.halfHeight = height / 2;
    view.layers = DrawItem::OverlayLayer;
    view.clear = false;
    return view;
}

bool Painter::Draw(std::span<const View> views) {
    Impl& r = Impl::Get();
    auto same = [](const View& a, const View& b) { return a.SameAs(b); };
    if (r.changes == DrawItem::changes && std::ranges::equal(views, r.views, same)) return false;
    r.views.assign(views.begin(), views.end());
    r.figures = {};
    auto clock = std::chrono::steady_clock::now();
    r.Sort();
    r.figures.arrange = Since(clock);
    r.changes = DrawItem::changes;
    if (!Screen::HasCard()) return false;

    r.frame++;
    std::fill(std::begin(r.bound), std::end(r.bound), 0); // surfaces bind too while they load or change
    for (size_t i = 0; i < views.size(); i++) {
        if (i == r.passes.size()) r.passes.push_back(std::make_unique<Pass>());
        if (r.passes[i]->layers != views[i].layers) {
            r.passes[i]->layers = views[i].layers;
            r.passes[i]->arrangement = 0;
        }
        r.DrawView(views[i], *r.passes[i]);
    }
    return true;
}

Pixels Painter::Picture() {
    if (!Screen::HasCard()) return {};
    const std::vector<View> views = Impl::Get().views;
    DrawItem::AnythingChanged(); // what a window showed last is gone from its buffer
    Draw(views);
    const int width = Screen::Width(), height = Screen::Height();
    Pixels result{width, height, std::vector<uint8_t>(size_t(width) * height * 4)};
    glBindFramebuffer(GL_FRAMEBUFFER, Screen::FrameBuffer());
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, result.rgba.data());
    const size_t row = size_t(width) * 4;
    for (int y = 0; y < height / 2; y++)
        std::swap_ranges(result.rgba.begin() + y * row, result.rgba.begin() + (y + 1) * row,
                         result.rgba.begin() + (height - 1 - y) * row);
    for (size_t i = 3; i < result.rgba.size(); i += 4) result.rgba[i] = 255;
    return result;
}

const DrawFigures& Painter::Figures() { return Impl::Get().figures; }

void ReleaseDrawing() {
    Painter::Impl& r = Painter::Impl::Get();
    for (auto& pass : r.passes) {
        for (const auto& b : pass->buffers) {
            glDeleteVertexArrays(1, &b.arrays);
            glDeleteBuffers(1, &b.vertices);
        }
        glDeleteBuffers(1, &pass->indexBuffer);
    }
    for (auto& [key, program] : r.programs) glDeleteProgram(program.name);
    if (r.nothing) glDeleteTextures(1, &r.nothing);
    r = {};
    Surface::ReleaseAll();
}

} // namespace engine
