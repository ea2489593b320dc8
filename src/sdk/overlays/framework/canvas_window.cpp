/*
 * Keeps windows in three containers and lets their order decide: of the open ones, the last child
 * counts as topmost. That window gets the key for leaving and sets the clerk's picture, service
 * windows going before the body. A key that no service window or overlay button takes goes out as
 * EcsapeButtonClickEvent.
 */
#include "sdk/overlays/framework/canvas_window.h"

#include "engine/assets/asset_store.h"
#include "engine/input/input.h"

namespace QuillonSDK {

using engine::RectTransform;

void CanvasWindow::Describe(ClassInfo<CanvasWindow>& c) {
    c.Base<Window>();
    FIELDS(c, headerContainer, bodyContainer, serviceWindowsContainer, quitButton, overlayButton, blackScreen, clerk);
}

Ref<Window> CanvasWindow::AddChildWindow(const Window& itsTemplate) {
    // Any type other than Service and Header lands in the body.
    const Ref<RectTransform>& container = itsTemplate.windowType == WindowType::Service  ? serviceWindowsContainer
                                          : itsTemplate.windowType == WindowType::Header ? headerContainer
                                                                                         : bodyContainer;
    const Ref<Window> window = Clone(itsTemplate, &container->Object());
    // A new copy stays hidden until it is opened.
    window->Object().SetActive(false);
    return window;
}

Ref<Window> CanvasWindow::Topmost(const Ref<RectTransform>& container, bool withMood) const {
    // Kept in a local so that both ends of the walk belong to the same list.
    const auto windows = container->Object().Children();
    for (auto at = windows.rbegin(); at != windows.rend(); ++at)
        if (const Ref<Window> window = (*at)->Get<Window>(); window && window->IsOpen())
            if (!withMood || !window->mood.empty()) return window;
    return {};
}

bool CanvasWindow::LeaveServiceWindow() {
    const bool asksAnotherApp = overlayButton && overlayButton->IsActive();
    if (const Ref<Window> window = Topmost(serviceWindowsContainer, false))
        window->OnEscape();
    else if (asksAnotherApp)
        overlayButton->Click();
    else
        return false;
    return true;
}

void CanvasWindow::ShowMood() {
    Ref<Window> window = Topmost(serviceWindowsContainer, true);
    if (!window) window = Topmost(bodyContainer, true);
    // A mood "x" asks for the sprite "finch_x"; if no open window has a mood, the last picture
    // stays.
    if (window && clerk) clerk->SetSprite(engine::AssetStore::GetBuiltIn<engine::Sprite>("finch_" + window->mood));
}

void CanvasWindow::RebuildByHeader(float headerHeight) {
    headerContainer->SetHeight(headerHeight);
    // A header of 120 puts the body's upper offset at -120, and its x stays as it was.
    bodyContainer->SetOffsetMax({bodyContainer->OffsetMax().x, -headerHeight});
}

void CanvasWindow::OnFrame() {
    // The key is tested first, because LeaveServiceWindow acts as well as answers.
    if (engine::Input::LeavesWindow() && !LeaveServiceWindow()) EcsapeButtonClickEvent.Raise();
}

} // namespace QuillonSDK
