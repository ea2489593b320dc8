#pragma once
#include "engine/scene/layout.h"
#include "sdk/overlays/framework/canvas_window.h"
#include "ui/windows/game_waits.h"

#include <map>

namespace QuillonSDK {

// Reads the layouts of windows beside the game, with the pictures that they show, each once.
class ResourceLoader {
public:
    // Where a window of that name lies among the built-in resources.
    using ResourceMapper = std::string (*)(std::string_view windowName);
    explicit ResourceLoader(ResourceMapper getResourcePath) : getResourcePath(getResourcePath) {}
    // Resolved with none when there is no such layout.
    Shared<Promise<Ref<engine::Layout>>> LoadAsync(const std::string& windowName);

private:
    const ResourceMapper getResourcePath;
    std::map<std::string, Shared<Promise<Ref<engine::Layout>>>> viewLoadPromises;
};

// A canvas with its windows. All are made when they are first asked for, and kept across scenes.
class OverlayImpl : public Watched {
public:
    explicit OverlayImpl(ResourceLoader::ResourceMapper mapper) : resourceLoader(mapper) {}
    ~OverlayImpl() override;

    const Ref<CanvasWindow>& Canvas() const { return canvas; }
    // Resolved with none when there is no layout for it.
    virtual Shared<Promise<Ref<CanvasWindow>>> LoadCanvas();
    // Never resolved when there is no layout, and with none when it isn't a T. Whoever waits says until when:
    //     overlay->LoadWindow<HeaderWindow>("Header")->Done({this, ...});
    Shared<Promise<Ref<Window>>> LoadWindow(const std::string& windowName);
    template <class T> Shared<Promise<Ref<T>>> LoadWindow(const std::string& windowName) {
        const auto result = MakeShared<Promise<Ref<T>>>();
        LoadWindow(windowName)->Done([result](const Ref<Window>& window) { result->Resolve(window.template As<T>()); });
        return result;
    }

private:
    ResourceLoader resourceLoader;
    Ref<CanvasWindow> canvas;
    Shared<Promise<Ref<CanvasWindow>>> canvasPromise;
    std::map<std::string, Shared<Promise<Ref<Window>>>> windowPromises;
};

} // namespace QuillonSDK
