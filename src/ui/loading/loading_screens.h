#pragma once
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "ui/widgets/ui_updater.h"
#include "ui/windows/ui_main_controller.h"

// Covers the game while it loads. Only whoever loads closes it, and the game hears of that.
class UILoadingScreen : public BaseDialog, public IUIDisableAutoClose {
public:
    void Close() override;
    void OnDialogStateChanged(DialogState newState) override;
    void TryCloseWindowByEscapeButton() override {}
    Event<> OnDialogClosed;
};

// From the game's start until the location is there; tells how far that has come.
class UISceneLoadingScreen : public UILoadingScreen {
public:
    enum class LoadingMode { Default, Resources, Locations };
    static void Describe(ClassInfo<UISceneLoadingScreen>& c);

    void OnOpen(const Params& param) override;
    void OnFrame() override;
    void Close() override;
    void ChangeLoadingMode(LoadingMode mode);
    bool IsWindowPlayAnim() const;
    void ShowRandomHintText();
    void HideRandomHintText();
    void ShowFAQ();

private:
    void StartProgress();
    void ShowProgress();
    void HideHints();

    Ref<engine::Text> buildVerText, loadingTextElement;
    Ref<engine::Slider> progressBar;
    Ref<UIUpdater> progressBarUpdater;
    float updateProgressbarInterval = 0.1f;
    Ref<engine::Text> hintTextElement;
    Ref<SceneObject> hintTextBackImage, water, supportButton;
    std::vector<std::string> hintTextKeys; // of the sheet "Predefined"
    std::vector<Ref<SceneObject>> Hints;   // pictures
    LoadingMode currentMode = LoadingMode::Default, reachedMode = LoadingMode::Default;
    float reached = 0; // the bar glides there
};
void Describe(EnumNames<UISceneLoadingScreen::LoadingMode>& names);

// During every later change of scenes.
class UIHOLoadingScreen : public UILoadingScreen {
public:
    void TrackWindowOpen() override {}
    bool IsWindowPlayAnim() const { return State() == DialogState::OpenAnimation; }
};

// Tells how a location's content comes in.
class UIBundlesLoadingScreen : public BaseDialog {
public:
    static void Describe(ClassInfo<UIBundlesLoadingScreen>& c);
    void OnOpen(const Params& param) override;
    void Close() override;

private:
    void ShowProgress();
    Ref<engine::Text> progressTextElement;
    Ref<UIUpdater> progressTextUpdater;
};
