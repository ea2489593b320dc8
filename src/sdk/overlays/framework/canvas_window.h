#pragma once
#include "engine/ui/control.h"
#include "sdk/overlays/framework/window.h"

namespace QuillonSDK {

// The sheet that an overlay's windows lie on, with the clerk who looks after them. It alone reads the back key, which
// goes to the topmost service window, and else to whoever listens.
class CanvasWindow : public Window {
public:
    static void Describe(ClassInfo<CanvasWindow>& c);

    // A copy, where windows of its type lie.
    Ref<Window> AddChildWindow(const Window& itsTemplate);
    // The topmost service window takes the back key, or a tap on the close button beside it; else that ends the wait
    // for another app. False when there is neither.
    bool LeaveServiceWindow();
    void ShowMood(); // of the topmost window that has one

    Event<>& QuitButtonClickEvent() const { return quitButton->onClick; }
    Event<>& OverlayButtonClickEvent() const { return overlayButton->onClick; }
    Event<> EcsapeButtonClickEvent;
    void UpdateOverlayButtonVisibility(bool value) { overlayButton->Object().SetActive(value); }
    void UpdateBlackScreenVisibility(bool value) {
        if (blackScreen) blackScreen->SetActive(value);
    }
    void RebuildByHeader(float headerHeight); // the body begins below it

    void OnFrame() override;

private:
    Ref<Window> Topmost(const Ref<engine::RectTransform>& container, bool withMood) const;

    Ref<engine::RectTransform> headerContainer, bodyContainer, serviceWindowsContainer;
    Ref<engine::Button> quitButton, overlayButton; // the second lies over everything while another app is asked
    Ref<SceneObject> blackScreen;                  // may be missing
    Ref<engine::Image> clerk;                      // shows the pictures "finch_MOOD"
};

} // namespace QuillonSDK
