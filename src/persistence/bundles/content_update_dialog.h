#pragma once
#include "ui/widgets/ui_updater.h"
#include "ui/windows/base_dialog.h"

namespace engine {
class Button;
class Slider;
class Text;
} // namespace engine

// Tells how much a feature still has to download, and shows how it comes in. It closes itself when everything is there.
class ContentUpdateDialog : public BaseDialog {
public:
    struct Data {
        Action<> onStartLoadButtonClick;
        double downloadSizeMB = 0;
        bool startDownloadOnOpen = false;
    };
    static void Describe(ClassInfo<ContentUpdateDialog>& c);

    using BaseDialog::Open;
    void Open(PopupCallback onClose, Params param) override;
    void ActionCloseDialog() override;
    void ActionCloseDialogImmediately() override;
    void OnLoadButtonClick();

private:
    void InitWindow();
    void StartLoad();
    void UpdateProgress();
    void ShowProgressBar(bool show);
    void ShowProgress(float progress);
    void StopUpdating();

    Ref<engine::Slider> progressBar;
    Ref<UIUpdater> progressBarUpdater;
    Ref<engine::Text> progressText, loadInfoText;
    std::string loadInfoTextKey = "ContentUpdate.Size";
    Ref<SceneObject> loadingText, closeBtn;
    Ref<engine::Button> loadButton;
    Data data;
};
