/*
 * Turns draw items into GL calls, one view after another, and skips the drawing when neither items
 * nor views have changed since the last call. Draw first prepares the views: each has a Pass that
 * arranges batches and uploads the vertices that changed. Then pictures are loaded, and DrawView
 * fills the targets, choosing a program for each batch by its look, textures and features. One
 * Impl keeps passes, programs and what is bound, so all of this belongs on the thread with the GL
 * context, and ReleaseDrawing has to run while that context still exists.
 */
#include "engine/draw/painter.h"

#include "engine/base/log.h"
#include "engine/draw/batches.h"
#include "engine/draw/motion.h"
#include "engine/draw/screen.h"
#include "engine/draw/shaders.h"
#include "engine/draw/shading.h"
#include "engine/draw/surface.h"

#include <GLES3/gl3.h>

namespace engine {
namespace {

// Draw sets it anew when there is something to draw, and Prepare raises it to the largest motion
// found in a view. A call that finds nothing changed leaves the old value.
float motion = 0;

constexpr int ShadingUnit = DrawItem::MaxTextures; // texture units of a shading's own pictures follow the items'
// The last of the 16 places in Impl::bound; the pictures of a shading must end below it.
constexpr int ClipUnit = 15;

// A place stays -1 if the program has no such uniform. GL ignores values sent to -1, so callers
// needn't ask which uniforms a look uses.
struct Program {
    GLuint name = 0;
    GLint rows = -1, viewport = -1, region = -1, flip = -1;
    GLint clipRows = -1, clipRect = -1, clipRounding = -1, clipShaped = -1, clipShapeUv = -1;
    std::vector<GLint> parameters; // places of the look's own parameters, in their order
    uint64_t pass = 0;             // for which the view's uniforms were set last
};

// Making a program takes longer than a frame may. Those that every game comes to need are made early, one in a frame,
// while the first scene waits for its pictures.
struct EarlyProgram {
    const char* look;
    int textures, features;
    bool showsCopy = false; // a copy of the screen's picture
};
constexpr int AllTextures = DrawItem::MaxTextures;
constexpr EarlyProgram EarlyPrograms[] = {{"plain", AllTextures, 0},
                                          {"plain", AllTextures, AnyVertex | Clipped},
                                          {"plain", 0, AnyVertex},
                                          {"plain", 1, AnyVertex},
                                          {"plain", 1, 0},
                                          {"plain", 1, 0, true},
                                          {"rect_hole", 0, AnyVertex},
                                          {"screen_tint", 0, AnyVertex},
                                          {"screen_tint", 1, AnyVertex},
                                          {"filled", 1, AnyVertex}};
constexpr size_t FramesBeforeEarlyPrograms = 36; // before that a start works more than it waits

// A plain rectangle can be cut by the scissor alone. Rounded corners or a shape need a program
// with the Clipped feature.
bool Shaped(const Clip& clip) { return clip.rounding > 0 || clip.shape; }

// Also moves `from` to now, so that calls in a row time one step after another without gaps.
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
    // A failure is only logged, and the shader's name is returned all the same.
    if (!fine) {
        char message[1000] = "";
        glGetShaderInfoLog(shader, sizeof message, nullptr, message);
        Log::Error(std::string("A shader doesn't compile: ") + message);
    }
    return shader;
}

} // namespace

// One view's batches, and where the card has their vertices.
struct Painter::Pass {
    Batches batches;
    // While the card still reads the vertices of the last frames, the next ones go into another buffer.
    struct Buffer {
        GLuint arrays = 0, vertices = 0;
        // All three count vertices, not bytes. The range from dirtyFrom up to dirtyTo is what this
        // buffer still lacks; a dirtyTo of 0 means that it lacks nothing.
        size_t size = 0, dirtyFrom = 0, dirtyTo = 0;
    };
    Buffer buffers[3];
    int buffer = 0;
    // One for all three buffers, as the indices change only when the batches are arranged anew. 0
    // until the first Update.
    GLuint indexBuffer = 0;

    void Update(DrawFigures& figures);
    void MakeBuffers();
    void Upload(bool arranged, Batches::Changed changed);
};

// Where a view's picture lies, and how the world comes there.
struct Painter::Frame {
    int x, y, width, height; // pixels from the bottom left
    int targetHeight;
    bool toCanvas; // canvases have their first row on top, as all textures do
    // Two rows of four: the first gives x across the view, the second y upwards. The fourth number
    // of each is the shift.
    float rows[8]; // world -> -1 to 1

    Frame(const View& view);
    // With a canvas 100 high, a part 30 high that starts 10 above the bottom begins at row 100 -
    // 10 - 30 = 60. On the screen it stays 10.
    int FromFirstRow(int bottom, int itsHeight) const { return toCanvas ? targetHeight - bottom - itsHeight : bottom; }
    Vector2 Pixel(Vector3 p) const {
        const float across = rows[0] * p.x + rows[1] * p.y + rows[2] * p.z + rows[3];
        const float up = rows[4] * p.x + rows[5] * p.y + rows[6] * p.z + rows[7];
        return {float(x) + (across * 0.5f + 0.5f) * float(width), float(y) + (up * 0.5f + 0.5f) * float(height)};
    }
};

struct Painter::Impl {
    // Matched to the views by their position in the list, and kept between frames so that
    // unchanged vertices needn't be uploaded again.
    std::vector<std::unique_ptr<Pass>> passes;
    std::vector<View> views;
    // `changes` is the item count of changes at the last Draw. `passCount` goes up with each view
    // drawn and is compared with Program::pass, to send a view's uniforms once per program.
    uint64_t changes = 0, frame = 0, passCount = 0;
    size_t framesDrawn = 0;
    bool takingPicture = false;
    std::unordered_map<uint32_t, Program> programs;
    // For empty places and pictures that couldn't be loaded; to the driver they are like any others.
    std::shared_ptr<Surface> noPicture, noGlyphs;
    GLuint boundProgram = 0;
    // The texture name in each unit, which lets Bind skip needless calls. It must be cleared
    // whenever other code may have bound textures.
    GLuint bound[16] = {};
    DrawFigures figures;

    static Impl& Get() {
        static Impl impl;
        return impl;
    }

    void Prepare(const View& view, Pass& pass);
    void DrawView(const View& view, const Pass& pass, size_t from);
    void DrawBatches(const Pass& pass, const Frame& frame, size_t from);
    void MakeEarly(const EarlyProgram& early);
    Program& ProgramFor(int shader, int textures, int features);
    void Bind(int unit, Surface* texture);
    void SetClip(const Clip* clip, const Program& program, const Frame& frame);
    void SetShading(const Batches::Batch& batch, const Program& program);
};

// ---------------------------------------------------------------------------------------------------- vertices

void Painter::Pass::Update(DrawFigures& figures) {
    // The order matters: the vertices are written for the batches as arranged, and only then
    // uploaded. The clock is read between the steps, so each figure holds its own part.
    auto clock = std::chrono::steady_clock::now();
    const bool arranged = batches.Arrange();
    figures.arrange += Since(clock);
    const Batches::Changed changed = batches.Write();
    figures.write += Since(clock);
    if (!indexBuffer) MakeBuffers();
    Upload(arranged, changed);
    figures.upload += Since(clock);
    figures.items += int(batches.ItemCount());
    figures.vertices += int(batches.Vertices().size());
}

void Painter::Pass::MakeBuffers() {
    glGenBuffers(1, &indexBuffer);
    for (Buffer& b : buffers) {
        glGenVertexArrays(1, &b.arrays);
        glGenBuffers(1, &b.vertices);
        glBindVertexArray(b.arrays);
        glBindBuffer(GL_ARRAY_BUFFER, b.vertices);
        // The binding of an index buffer is stored in the vertex array, so each of the three has
        // to be given the shared one.
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
        auto at = [](size_t offset) { return reinterpret_cast<const void*>(offset); };
        glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, position)));
        glVertexAttribPointer(1, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, uv)));
        glVertexAttribPointer(2, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), at(offsetof(Vertex, color)));
        glVertexAttribIPointer(3, 4, GL_UNSIGNED_BYTE, sizeof(Vertex), at(offsetof(Vertex, texture)));
        for (GLuint i = 0; i < 4; i++) glEnableVertexAttribArray(i);
    }
}

void Painter::Pass::Upload(bool arranged, Batches::Changed changed) {
    // Each buffer remembers what it missed while the others were in use.
    for (Buffer& b : buffers) {
        // A clean buffer takes the new range; another one widens its own. With 10-20 missed before
        // and 40-50 changed now, it becomes 10-50, sending some vertices needlessly but in one
        // call.
        b.dirtyFrom = b.dirtyTo ? std::min(b.dirtyFrom, changed.first) : changed.first;
        b.dirtyTo = std::max(b.dirtyTo, changed.last);
    }
    // Without a change the current buffer is already complete, so turning to the next would only
    // cost an upload.
    if (changed.last > changed.first) buffer = (buffer + 1) % int(std::size(buffers));
    Buffer& b = buffers[buffer];
    const std::vector<Vertex>& vertices = batches.Vertices();
    const std::vector<uint32_t>& indices = batches.Indices();
    glBindVertexArray(b.arrays);
    glBindBuffer(GL_ARRAY_BUFFER, b.vertices);
    // This goes to the index buffer that came with the vertex array bound above. As it is shared,
    // one upload serves all three buffers.
    if (arranged)
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, GLsizeiptr(indices.size() * 4), indices.data(), GL_DYNAMIC_DRAW);
    // A quarter is added to spare the next growths: 1000 vertices get room for 1250. The new
    // memory is empty, so everything has to be sent, whatever was noted as missing.
    if (b.size < vertices.size()) {
        b.size = vertices.size() * 5 / 4;
        glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(b.size * sizeof(Vertex)), nullptr, GL_DYNAMIC_DRAW);
        b.dirtyFrom = 0;
        b.dirtyTo = vertices.size();
    }
    // There may be fewer vertices now than when the range was noted; without this the copy would
    // read past their end.
    b.dirtyTo = std::min(b.dirtyTo, vertices.size());
    if (b.dirtyTo > b.dirtyFrom)
        glBufferSubData(GL_ARRAY_BUFFER, GLintptr(b.dirtyFrom * sizeof(Vertex)),
                        GLsizeiptr((b.dirtyTo - b.dirtyFrom) * sizeof(Vertex)), vertices.data() + b.dirtyFrom);
    b.dirtyFrom = b.dirtyTo = 0;
}

// ---------------------------------------------------------------------------------------------------- drawing

Program& Painter::Impl::ProgramFor(int shader, int textures, int features) {
    if (textures > 1 && Screen::IsDrawnByProcessor()) features |= Indexed;
    // The key packs the shader above bit 8, the texture count into bits 4-7 and the features
    // below: shader 2 with 1 texture and features 1 is 529. Textures and features must each stay
    // under 16, or two programs would share a key. A new entry has the name 0, which means not
    // made yet.
    Program& p = programs[uint32_t(shader << 8 | textures << 4 | features)];
    if (p.name) return p;
    const Look& look = Looks()[shader];
    const GLuint vertex = Compile(GL_VERTEX_SHADER, VertexSource(features));
    const GLuint fragment = Compile(GL_FRAGMENT_SHADER, FragmentSource(look, textures, features));
    p.name = glCreateProgram();
    glAttachShader(p.name, vertex);
    glAttachShader(p.name, fragment);
    glLinkProgram(p.name);
    // GL keeps a shader that is attached to a program until the program goes, so both can be given
    // up here.
    glDeleteShader(vertex);
    glDeleteShader(fragment);
    // glUniform calls go to the program in use, so it must be this one before the units below are
    // set. boundProgram is kept in step for DrawBatches.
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
    for (int i = 0; i < textures; i++) glUniform1i(find(("textures[" + std::to_string(i) + "]").c_str()), i);
    // Pictures of the look take the units from here on in the order of its parameters. SetShading
    // counts in the same way, and the two must agree.
    int unit = ShadingUnit;
    for (const LookParameter& parameter : look.parameters) {
        p.parameters.push_back(find(parameter.name));
        if (parameter.texture) glUniform1i(p.parameters.back(), unit++);
    }
    return p;
}

// Drivers finish a program when it first draws, also where nothing can be seen of it. Clearing a part of the screen, as
// a camera with half of it does, takes one of their own; a pixel is enough.
void Painter::Impl::MakeEarly(const EarlyProgram& early) {
    // Any pass will do, if it has one triangle to draw with. If none has, nothing is made now, and
    // the program comes when a batch first needs it.
    const auto pass = std::ranges::find_if(passes, [](const auto& p) { return p->batches.Indices().size() >= 3; });
    if (pass == passes.end()) return;
    glUseProgram(boundProgram = ProgramFor(LookIndex(early.look), early.textures, early.features).name);
    const auto copy = early.showsCopy ? Surface::Canvas(noPicture->Width(), noPicture->Height()) : nullptr;
    if (copy) copy->CopyScreen();
    for (int i = 0; i < early.textures; i++) Bind(i, copy.get());
    Bind(ClipUnit, nullptr);
    glEnable(GL_SCISSOR_TEST);
    glScissor(0, 0, 1, 1);
    if (copy) glClear(GL_COLOR_BUFFER_BIT);
    // An empty scissor lets the draw call run through the driver without touching a pixel.
    glScissor(0, 0, 0, 0);
    glBindVertexArray((*pass)->buffers[(*pass)->buffer].arrays);
    glDrawElements(GL_TRIANGLES, 3, GL_UNSIGNED_INT, nullptr);
}

void Painter::Impl::Bind(int unit, Surface* texture) {
    GLuint name = texture ? texture->Name() : 0;
    const bool isForGlyphs = unit >= Batches::PicturePlaces && unit < DrawItem::MaxTextures;
    // A missing surface and one without a texture are treated alike: the unit gets a blank
    // picture, or blank glyphs if it is one of the places for them.
    if (!name) name = (isForGlyphs ? noGlyphs : noPicture)->Name();
    if (bound[unit] == name) return;
    glActiveTexture(GL_TEXTURE0 + GLenum(unit));
    glBindTexture(GL_TEXTURE_2D, name);
    bound[unit] = name;
}

Painter::Frame::Frame(const View& view) : toCanvas(view.target != nullptr) {
    const int targetWidth = toCanvas ? view.target->Width() : Screen::Width();
    targetHeight = toCanvas ? view.target->Height() : Screen::Height();
    // The picture keeps the proportions of what's left of the viewport within the target.
    const Rect area = PixelsOf(view.viewport, targetWidth, targetHeight);
    x = int(area.x);
    y = int(area.y);
    width = int(area.width);
    height = int(area.height);

    // A camera's scale doesn't count.
    const Vector3 scale = view.camera.Scale(), &o = view.camera.origin;
    // Dividing by the scale leaves directions of length 1. A scale of 0 would divide by zero, so
    // the plain axes stand in.
    const Vector3 right = scale.x > 0 ? view.camera.right / scale.x : Vector3{1, 0, 0};
    const Vector3 up = scale.y > 0 ? view.camera.up / scale.y : Vector3{0, 1, 0};
    // Only the height is given; the width follows from the pixels. With a halfHeight of 5 and 1000
    // x 500 pixels, ky is 0.2 and kx 0.1, so 20 by 10 units are seen. The floors keep both
    // divisions from zero.
    const float ky = 1 / std::max(view.halfHeight, 1e-6f), kx = ky * float(height) / float(std::max(width, 1));
    const float to[8] = {right.x * kx, right.y * kx, right.z * kx, -Dot(right, o) * kx,
                         up.x * ky,    up.y * ky,    up.z * ky,    -Dot(up, o) * ky};
    std::copy(std::begin(to), std::end(to), rows);
}

void Painter::Impl::SetClip(const Clip* clip, const Program& program, const Frame& frame) {
    // Starts with the whole view and is narrowed by each clip on the way outwards, so the result
    // lies within them all. With no clip it stays the view.
    Vector2 low{float(frame.x), float(frame.y)}, high = low + Vector2{float(frame.width), float(frame.height)};
    const Clip* shaped = nullptr;
    for (const Clip* c = clip; c; c = c->outer.get()) {
        // A clip may be turned, so all four corners are placed and the upright box around them is
        // taken.
        Vector2 itsLow{1e9f, 1e9f}, itsHigh{-1e9f, -1e9f};
        const Rect& r = c->rect;
        for (const Vector2 corner :
             {Vector2{r.x, r.y}, Vector2{r.Right(), r.y}, Vector2{r.x, r.Top()}, Vector2{r.Right(), r.Top()}}) {
            const Vector2 p = frame.Pixel(c->placement.Point(corner));
            itsLow = {std::min(itsLow.x, p.x), std::min(itsLow.y, p.y)};
            itsHigh = {std::max(itsHigh.x, p.x), std::max(itsHigh.y, p.y)};
        }
        low = {std::max(low.x, itsLow.x), std::max(low.y, itsLow.y)};
        high = {std::min(high.x, itsHigh.x), std::min(high.y, itsHigh.y)};
        // The innermost shaped clip is the one handed to the program; further ones count with
        // their boxes alone.
        if (!shaped && Shaped(*c)) shaped = c;
    }
    // Edges are rounded, not sizes, so clips that touch share an edge. Clips that don't overlap
    // would give a negative size, which GL rejects; 0 hides everything instead.
    const int x = int(std::lround(low.x)), y = int(std::lround(low.y));
    const int w = std::max(int(std::lround(high.x)) - x, 0), h = std::max(int(std::lround(high.y)) - y, 0);
    glScissor(x, frame.FromFirstRow(y, h), w, h);
    if (!shaped) return;

    // Takes a world position back into the clip's own plane, where its rectangle is upright. Only
    // the rows for x and y are needed.
    const Matrix in = shaped->placement.Inverse();
    const float clipRows[8] = {in.right.x, in.up.x, in.forward.x, in.origin.x,
                               in.right.y, in.up.y, in.forward.y, in.origin.y};
    glUniform4fv(program.clipRows, 2, clipRows);
    glUniform4f(program.clipRect, shaped->rect.x, shaped->rect.y, shaped->rect.width, shaped->rect.height);
    glUniform1f(program.clipRounding, shaped->rounding);
    glUniform1f(program.clipShaped, shaped->shape ? 1 : 0);
    Bind(ClipUnit, shaped->shape.get());
    if (!shaped->shape) return;
    const Rect& uv = shaped->shapeUv;
    glUniform4f(program.clipShapeUv, uv.x, uv.y, uv.width, uv.height);
}

void Painter::Impl::SetShading(const Batches::Batch& batch, const Program& program) {
    const Look& look = Looks()[size_t(batch.shading->shader)];
    int unit = ShadingUnit;
    for (size_t i = 0; i < look.parameters.size(); i++) {
        // Matched by position: the shading's parameters must stand in the same order as those of
        // its look.
        const Shading::Parameter& p = batch.shading->parameters[i];
        if (look.parameters[i].texture)
            Bind(unit++, p.texture.get());
        else
            glUniform4f(program.parameters[i], p.value.r, p.value.g, p.value.b, p.value.a);
    }
    // Finds the part of the texture that the item covers. The item needs at least one vertex,
    // since the first one starts the search.
    Vector2 low = batch.item->Vertices()[0].uv, high = low;
    for (const Vertex& vertex : batch.item->Vertices()) {
        low = {std::min(low.x, vertex.uv.x), std::min(low.y, vertex.uv.y)};
        high = {std::max(high.x, vertex.uv.x), std::max(high.y, vertex.uv.y)};
    }
    // The size has a floor, for an item whose vertices all share one uv.
    glUniform4f(program.region, low.x, low.y, std::max(high.x - low.x, 1e-6f), std::max(high.y - low.y, 1e-6f));
}

void Painter::Impl::DrawBatches(const Pass& pass, const Frame& frame, size_t from) {
    glBindVertexArray(pass.buffers[pass.buffer].arrays);
    glEnable(GL_BLEND);
    // Colours are expected to be multiplied by their alpha already, which is why the source counts
    // in full.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    passCount++;
    const Clip* clip = nullptr;
    bool firstBatch = true;
    // Batches before `from` are hidden behind that one, as Draw has found out.
    for (const Batches::Batch& batch : std::span(pass.batches.All()).subspan(from)) {
        if (!batch.isNear) continue;
        bool shaped = false;
        // An outer clip can be shaped too, so the whole chain is searched until one is found.
        for (const Clip* c = batch.clip; c && !shaped; c = c->outer.get()) shaped = Shaped(*c);
        // A program that does less is faster, above all where there is no card; but each one takes time to make.
        const int textures = batch.textureCount == 0 && !shaped                        ? 0
                             : batch.textureCount == 1 && batch.textures[0] && !shaped ? 1
                                                                                       : DrawItem::MaxTextures;
        const bool anyVertex = batch.anyVertex || batch.shading || shaped;
        // Batches without a shading use shader 0. The first use of a combination makes its program
        // here, in the middle of the frame.
        Program& program = ProgramFor(batch.shading ? batch.shading->shader : 0, textures,
                                      (anyVertex ? AnyVertex : 0) | (shaped ? Clipped : 0));
        const bool other = boundProgram != program.name;
        if (other) glUseProgram(boundProgram = program.name);
        if (program.pass != passCount) {
            program.pass = passCount;
            glUniform4fv(program.rows, 2, frame.rows);
            glUniform4f(program.viewport, float(frame.x), float(frame.y), float(frame.width), float(frame.height));
            glUniform4f(program.region, 0, 0, 1, 1);
            glUniform1f(program.flip, frame.toCanvas ? -1 : 1);
        }
        if (clip != batch.clip || firstBatch || (shaped && other)) SetClip(batch.clip, program, frame);
        clip = batch.clip;
        firstBatch = false;
        for (int i = 0; i < textures; i++) Bind(i, batch.textures[i]);
        if (batch.shading) SetShading(batch, program);
        // The offset is in bytes and an index has four of them, so the first index 6 lies at 24.
        glDrawElements(GL_TRIANGLES, GLsizei(batch.indexCount), GL_UNSIGNED_INT,
                       reinterpret_cast<const void*>(size_t(batch.firstIndex) * 4));
        figures.drawCalls++;
    }
}

void Painter::Impl::Prepare(const View& view, Pass& pass) {
    const Frame frame(view);
    // DrawView makes the same test, so a view that was skipped here isn't drawn with what its pass
    // held before.
    if (frame.width <= 0 || frame.height <= 0) return;
    // The second value is the visible area in world units: with a halfHeight of 5 and 1000 x 500
    // pixels it is 4 * 25 * 2 = 200, which is 20 by 10.
    pass.batches.SetView(view.layers, 4 * view.halfHeight * view.halfHeight * float(frame.width) / float(frame.height));
    pass.Update(figures);
    // The last value is pixels per world unit, here 500 / 10 = 50 for the same view.
    const float moved = pass.batches.Show(this->frame, frame.rows, float(frame.height) / (2 * view.halfHeight));
    motion = std::max(motion, moved);
}

void Painter::Impl::DrawView(const View& view, const Pass& pass, size_t from) {
    const Frame frame(view);
    if (frame.width <= 0 || frame.height <= 0) return;
    auto clock = std::chrono::steady_clock::now();
    glBindFramebuffer(GL_FRAMEBUFFER, frame.toCanvas ? view.target->FrameBuffer() : Screen::FrameBuffer());
    const int row = frame.FromFirstRow(frame.y, frame.height);
    glViewport(frame.x, row, frame.width, frame.height);
    // glClear ignores the viewport but obeys the scissor, so this keeps it from wiping other views
    // on the same target.
    glScissor(frame.x, row, frame.width, frame.height);
    glEnable(GL_SCISSOR_TEST);
    if (view.clear) {
        const Color& b = view.background;
        // Multiplied by alpha to suit the blending. The screen gets full alpha; a canvas keeps the
        // background's, so it can be see-through.
        glClearColor(b.r * b.a, b.g * b.a, b.b * b.a, frame.toCanvas ? b.a : 1);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    DrawBatches(pass, frame, from);
    figures.submit += Since(clock);
}

// Edges are rounded rather than sizes, so neighbours meet without a gap: on 5 pixels the left half
// gets 0-3 and the right one 3-5. Parts beyond the target are cut off.
Rect PixelsOf(Rect viewport, int targetWidth, int targetHeight) {
    auto pixel = [](float part, int whole) { return std::round(std::clamp(part, 0.f, 1.f) * float(whole)); };
    const float x = pixel(viewport.x, targetWidth), y = pixel(viewport.y, targetHeight);
    return {x, y, pixel(viewport.Right(), targetWidth) - x, pixel(viewport.Top(), targetHeight) - y};
}

// Draw relies on this to skip a frame, so a new field of View has to be compared here too, or a
// change of it alone would go unseen.
bool View::SameAs(const View& o) const {
    return camera.right == o.camera.right && camera.up == o.camera.up && camera.forward == o.camera.forward &&
           camera.origin == o.camera.origin && halfHeight == o.halfHeight && viewport == o.viewport &&
           layers == o.layers && clear == o.clear && background == o.background && target == o.target;
}

View View::Overlay() {
    View view;
    const float width = float(Screen::Width()), height = float(Screen::Height());
    // With the origin in the middle and half the height in view, one unit is one pixel and (0, 0)
    // is the lower left corner.
    view.camera.origin = {width / 2, height / 2};
    view.halfHeight = height / 2;
    view.layers = DrawItem::OverlayLayer;
    view.clear = false;
    return view;
}

bool Painter::Draw(std::span<const View> views) {
    Impl& r = Impl::Get();
    Surface::Sharpen();
    const bool sameViews = std::ranges::equal(views, r.views, &View::SameAs);
    // Both must be unchanged. Callers that need the buffer filled again call
    // DrawItem::AnythingChanged first.
    if (r.changes == DrawItem::Changes() && sameViews) return false;
    r.views.assign(views.begin(), views.end());
    r.figures = {};
    // With other views the whole picture may have jumped, so a full screen height is assumed at
    // once.
    motion = sameViews ? 0 : float(Screen::Height());
    auto clock = std::chrono::steady_clock::now();
    Batches::SortItems();
    r.figures.arrange = Since(clock);
    r.changes = DrawItem::Changes();
    // The views and the count of changes are noted by now, so the same call again ends at the
    // first return, though nothing was drawn.
    if (!Screen::HasCard() || (onlyForPictures && !r.takingPicture)) return false;

    // The blanks need a GL context, so they wait for the first frame that is really drawn, and are
    // made again after ReleaseDrawing.
    const bool isFirst = r.framesDrawn++ == 0;
    if (isFirst) {
        r.noPicture = Surface::Blank(48, 48);
        r.noGlyphs = Surface::Bytes(16, 16, [](Surface& blank) {
            constexpr uint8_t Nothing[16 * 16] = {};
            blank.Update(0, 0, 16, 16, Nothing);
        });
    }
    // Goes on rising after ReleaseDrawing has reset the rest, so a frame number isn't used twice.
    static uint64_t frames = 0; // on all screens
    r.frame = ++frames;
    std::fill(std::begin(r.bound), std::end(r.bound), 0); // surfaces bind too while they load or change
    // First everything that the card needs, then all drawing: in turns, each would wait for the other.
    while (r.passes.size() < views.size()) r.passes.push_back(std::make_unique<Pass>());
    for (size_t i = 0; i < views.size(); i++) r.Prepare(views[i], *r.passes[i]);
    r.noGlyphs->Show(r.frame, 1);
    Surface::LoadShown(isFirst || r.takingPicture ? Surface::Haste::Sharp : Surface::Haste::Quick);
    // What is wholly covered isn't drawn, as the garden behind a board.
    size_t first = 0, firstBatch = 0;
    // Later views lie over earlier ones, so the last full-screen view with a covering batch wins.
    // If there is none, both values stay 0 and everything is drawn.
    for (size_t i = 0; i < views.size(); i++) {
        if (views[i].target || views[i].viewport != Rect{0, 0, 1, 1}) continue;
        if (const auto seen = r.passes[i]->batches.FirstSeen(Frame(views[i]).rows)) {
            first = i;
            firstBatch = *seen;
        }
    }
    // Views with a canvas are drawn even before `first`, since what covers the screen doesn't
    // cover them.
    for (size_t i = 0; i < views.size(); i++)
        if (i >= first || views[i].target) r.DrawView(views[i], *r.passes[i], i == first ? firstBatch : 0);
    // Before frame 36 the subtraction wraps round to a huge number and fails the test. From then
    // on it gives 0, 1, 2 and so on, one program a frame, up to frame 45.
    if (const size_t early = r.framesDrawn - FramesBeforeEarlyPrograms;
        early < std::size(EarlyPrograms) && !r.takingPicture)
        r.MakeEarly(EarlyPrograms[early]);
    return true;
}

Pixels Painter::Picture() {
    if (!Screen::HasCard()) return {};
    // A copy is needed: Draw assigns to Impl::views from the span it gets, which mustn't point
    // into that same vector.
    const std::vector<View> views = Impl::Get().views;
    DrawItem::AnythingChanged(); // what a window showed last is gone from its buffer
    // Makes Draw work even while onlyForPictures is set, load pictures sharply and leave out the
    // early programs.
    Impl::Get().takingPicture = true;
    Draw(views);
    Impl::Get().takingPicture = false;
    const int width = Screen::Width(), height = Screen::Height();
    Pixels result{width, height, std::vector<uint8_t>(size_t(width) * height * 4)};
    // The last view may have drawn to a canvas, so the screen's buffer is bound again before
    // reading.
    glBindFramebuffer(GL_FRAMEBUFFER, Screen::FrameBuffer());
    glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, result.rgba.data());
    const size_t row = size_t(width) * 4;
    // GL returns the bottom row first. Rows are swapped in pairs up to the middle; with an odd
    // height the middle one stays.
    for (int y = 0; y < height / 2; y++)
        std::swap_ranges(result.rgba.begin() + y * row, result.rgba.begin() + (y + 1) * row,
                         result.rgba.begin() + (height - 1 - y) * row);
    // Whatever alpha the blending left in the buffer, the picture is to be opaque.
    for (size_t i = 3; i < result.rgba.size(); i += 4) result.rgba[i] = 255;
    return result;
}

const DrawFigures& Painter::Figures() { return Impl::Get().figures; }

float LastMotion() { return motion; }

void ReleaseDrawing() {
    // Passes and programs hold bare GL names that nothing frees by itself, so they are deleted
    // before the Impl is emptied. Names that are still 0 do no harm, as GL ignores them.
    Painter::Impl& r = Painter::Impl::Get();
    for (auto& pass : r.passes) {
        for (const auto& b : pass->buffers) {
            glDeleteVertexArrays(1, &b.arrays);
            glDeleteBuffers(1, &b.vertices);
        }
        glDeleteBuffers(1, &pass->indexBuffer);
    }
    for (auto& [key, program] : r.programs) glDeleteProgram(program.name);
    // Also forgets bound names, views and the frames drawn, so the next Draw starts as the first
    // one did. It drops the blanks before all surfaces are released.
    r = {};
    Surface::ReleaseAll();
}

} // namespace engine
