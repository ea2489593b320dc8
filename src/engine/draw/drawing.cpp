#include "engine/draw/drawing.h"

#include "engine/draw/camera.h"
#include "engine/draw/renderer.h"
#include "engine/scene/world.h"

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
}

static bool hasDrawn = false;
bool HasDrawn() { return hasDrawn; }

void DrawEachFrame(World& world) {
    world.Each(Phase::Draw, [] {
        static std::vector<View> views;
        Renderer::UpdateAll();
        views.clear();
        for (Camera* camera : Camera::All()) views.push_back(camera->GetView());
        views.push_back(View::Overlay());
        hasDrawn = Painter::Draw(views);
    });
}

} // namespace engine
