#include "engine/draw/drawing.h"

#include "engine/base/clock.h"
#include "engine/draw/camera.h"
#include "engine/draw/renderer.h"
#include "engine/draw/screen.h"
#include "engine/scene/world.h"

#include <GLES3/gl3.h>

namespace engine {

void AddDrawClasses() {
    Classes::Add<Texture>("Texture");
    Classes::Add<Sprite>("Sprite");
    Classes::Add<Atlas>("Atlas");
    Classes::Add<Material>("Material");
    Classes::Add<Camera>("Camera");
    Classes::Add<SpriteRenderer>("SpriteRenderer");
    Classes::Add<MeshRenderer>("MeshRenderer");
    Classes::Add<LineRenderer>("LineRenderer");
    Classes::Add<SortingGroup>("SortingGroup");
    Classes::Add<FadeGroup>("FadeGroup");
}

static std::vector<View> views;
static bool hasDrawn = false;
bool HasDrawn() { return hasDrawn; }
static int64_t copiedIn = -1; // the frame in which the screen's buffer holds just what was copied

void DrawEachFrame(World& world) {
    world.Each(Phase::Draw, [] {
        Renderer::UpdateAll();
        // What no camera fills is black, not what was there before.
        views.assign(1, View{.layers = 0});
        for (Camera* camera : Camera::All()) {
            views.push_back(camera->GetView());
            const View& view = views.back();
            if (view.clear && !view.target && view.viewport == Rect{0, 0, 1, 1}) views[0].clear = false;
        }
        views.push_back(View::Overlay());
        hasDrawn = copiedIn == Clock::Frame() || Painter::Draw(views); // a copy stands over all else
    });
}

// Two are kept and take turns, since the last one may be seen in this one. Where the processor draws, new memory takes
// longer than the picture.
static std::array<std::shared_ptr<Surface>, 2> copies;

// Tells whether it had to. A processor that draws two pictures at a time takes 60 MB more, and keeps them; so here and
// below each one ends before the next.
static bool MakeReady(std::shared_ptr<Surface>& copy) {
    const bool isOfThisScreen = copy && copy->FrameBuffer(); // a screen that was closed took its frame buffer with it
    if (isOfThisScreen && copy->Width() == Screen::Width() && copy->Height() == Screen::Height()) return false;
    glFinish();
    copy = Surface::Canvas(Screen::Width(), Screen::Height());
    glFinish();
    return true;
}

bool PrepareCopies() { return Screen::HasCard() && (MakeReady(copies[0]) || MakeReady(copies[1])); }

std::shared_ptr<Surface> CopyOfScreen() {
    if (!Screen::HasCard()) return {};
    std::swap(copies[0], copies[1]);
    std::shared_ptr<Surface>& copy = copies[0];
    MakeReady(copy);
    const bool onlyForPictures = std::exchange(Painter::onlyForPictures, false);
    glFinish();
    DrawItem::AnythingChanged(); // what the screen showed last is gone from its buffer
    Painter::Draw(views);
    copy->CopyScreen();
    glFinish();
    Painter::onlyForPictures = onlyForPictures;
    copy->SetOpaque();
    if (!onlyForPictures) copiedIn = Clock::Frame();
    return copy;
}

} // namespace engine
