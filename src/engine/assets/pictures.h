#pragma once
#include "engine/draw/sprite.h"

namespace engine {

class SceneObject;

// Pictures that will soon be drawn. Reading them while something else is on the screen keeps the first frame that shows
// them from waiting:
//     Pictures soon;
//     soon.AddBundle("ho_1_gates");
//     soon.Prepare(Action<>(this, &Entrance::Open));
// Loading a scene does so for the scene's own bundle and for all that its layout names.
class Pictures {
public:
    void Add(const Ref<Atlas>& atlas);
    void Add(const Ref<Sprite>& sprite);
    // All atlases of an open bundle, but for those in its folder "on_demand".
    void AddBundle(std::string_view bundle);
    // What the fields of an object's components refer to, and of those below it.
    void AddShownBy(const SceneObject& object);

    // Reads them on the worker thread and tells when they are ready: at once if they all were.
    void Prepare(Action<> ready);
    // For what may be drawn at any moment: their smallest sizes stay on the card, so that they are never missing.
    void KeepStandIns();
    // Gives their memory on the card back. Whatever is drawn after all is read again.
    void Release();
    // Those that nothing has drawn in the last frames give their memory back.
    void ReleaseUnused();

private:
    std::vector<std::shared_ptr<Surface>> pages;
};

} // namespace engine
