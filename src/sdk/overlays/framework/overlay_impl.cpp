/*
 * Loads a canvas and its windows from built-in layouts and keeps the promises, so that repeated
 * requests share one result. ResourceLoader reads a layout and prepares its pictures; OverlayImpl
 * makes the canvas from one such layout and has the canvas copy the windows from others. The
 * canvas must exist by the time a window's layout arrives, so wait for LoadCanvas before calling
 * LoadWindow.
 */
#include "sdk/overlays/framework/overlay_impl.h"

#include "engine/assets/asset_store.h"
#include "engine/assets/pictures.h"
#include "engine/text/format.h"

namespace QuillonSDK {

using engine::Layout;

Shared<Promise<Ref<Layout>>> ResourceLoader::LoadAsync(const std::string& windowName) {
    Shared<Promise<Ref<Layout>>>& known = viewLoadPromises[windowName];
    if (known) return known;
    // Stored in the map before the reading starts, so a second call in the meantime gets the same
    // promise.
    const auto promise = known = MakeShared<Promise<Ref<Layout>>>();
    const auto onRead = [promise](const Ref<Layout>& layout) {
        // This result is remembered too: a missing layout isn't looked for again.
        if (!layout || !layout->Template()) return promise->Resolve({});
        engine::Pictures pictures;
        pictures.AddShownBy(layout->Content());
        pictures.Prepare([promise, layout] { promise->Resolve(layout); });
    };
    engine::AssetStore::GetLater<Layout>("builtin", getResourcePath(windowName), Action<Ref<Layout>>(onRead));
    return promise;
}

OverlayImpl::~OverlayImpl() {
    // Kept across scenes, the canvas wouldn't go away with a change of scene.
    if (canvas) canvas->Object().Destroy();
}

Shared<Promise<Ref<CanvasWindow>>> OverlayImpl::LoadCanvas() {
    if (canvasPromise) return canvasPromise;
    canvasPromise = MakeShared<Promise<Ref<CanvasWindow>>>();
    resourceLoader.LoadAsync("Canvas")->Done({this, [this](const Ref<Layout>& layout) {
                                                  if (const Ref<SceneObject> object =
                                                          layout ? layout->Make() : nullptr) {
                                                      object->KeepAcrossScenes();
                                                      canvas = object->Get<CanvasWindow>();
                                                      // Nothing here switches it on again; that is left to
                                                      // whoever shows the overlay.
                                                      object->SetActive(false);
                                                  }
                                                  canvasPromise->Resolve(canvas);
                                              }});
    return canvasPromise;
}

Shared<Promise<Ref<Window>>> OverlayImpl::LoadWindow(const std::string& windowName) {
    Shared<Promise<Ref<Window>>>& known = windowPromises[windowName];
    if (known) return known;
    const auto promise = known = MakeShared<Promise<Ref<Window>>>();
    const auto onLoaded = [this, windowName, promise](const Ref<Layout>& layout) {
        const Ref<Window> itsTemplate = layout ? layout->Template()->Get<Window>() : nullptr;
        // The promise stays pending and in the map, so later requests for this name wait on it as
        // well.
        if (!itsTemplate) return Log::Error(engine::Format("Window didn`t loaded! Name: {0}", windowName));
        promise->Resolve(canvas->AddChildWindow(*itsTemplate));
    };
    resourceLoader.LoadAsync(windowName)->Done({this, onLoaded});
    return promise;
}

} // namespace QuillonSDK
