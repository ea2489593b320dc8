#include "engine/draw/drawing.h"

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
        hasDrawn = Painter::Draw(views);
    });
}

// Two are kept and take turns, since the last one may be seen in this one. Where the processor draws, new memory takes
// longer than the picture.
static std::array<std::shared_ptr<Surface>, 2> copies;

static bool IsReady(const std::shared_ptr<Surface>& copy) { // a screen that closed took its own with it
    return copy && copy->FrameBuffer() && copy->Width() == Screen::Width() && copy->Height() == Screen::Height();
}

bool PrepareCopies() {
    const auto missing = std::ranges::find_if_not(copies, IsReady);
    if (!Screen::HasCard() || missing == copies.end()) return false;
    glFinish(); // see CopyOfScreen
    *missing = Surface::Canvas(Screen::Width(), Screen::Height());
    glFinish();
    return true;
}

std::shared_ptr<Surface> CopyOfScreen() {
    if (!Screen::HasCard()) return {};
    std::swap(copies[0], copies[1]);
    std::shared_ptr<Surface>& copy = copies[0];
    if (!IsReady(copy)) copy = Surface::Canvas(Screen::Width(), Screen::Height());
    std::vector<View> all = views;
    for (View& view : all)
        if (!view.target) view.target = copy;
    const bool onlyForPictures = std::exchange(Painter::onlyForPictures, false);
    glFinish(); // a processor that draws two pictures at a time takes 60 MB more, and keeps them
    Painter::Draw(all);
    glFinish();
    Painter::onlyForPictures = onlyForPictures;
    copy->SetOpaque();
    return copy;
}

} // namespace engine
