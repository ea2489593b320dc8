#pragma once
#include "engine/ui/toggle.h"

namespace engine {

// Shows on a few pages what the interface, texts, tweens, particles and figures can do: ./play --gallery. The pages are
// the layout content/gallery/pages.xml; each object below `pages` is one, its name stands on a tab.
class Gallery : public Component {
public:
    static void Describe(ClassInfo<Gallery>& c);
    void Show(int page);
    void OnStarted() override;

private:
    void Note(const std::string& text);
    void Replay();

    Ref<SceneObject> pages, tabs;
    Ref<Text> title, note;
};

void AddGalleryClasses();

} // namespace engine
