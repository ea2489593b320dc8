/*
 * Shows the size of a download, starts it and follows its progress. Open takes the data and resets
 * the window; OnLoadButtonClick, pressed or called by Open, checks the connection, calls the given
 * action and switches to the progress view. From then on the updater calls UpdateProgress, which
 * asks the task controller of the game until it is complete and then accepts the dialog.
 */
#include "persistence/bundles/content_update_dialog.h"

#include "core/game/game_controller.h"
#include "data/connection/connection_controller.h"
#include "data/language/language.h"
#include "engine/text/format.h"
#include "engine/ui/slider.h"
#include "persistence/bundles/tasks/asset_bundles_task_controller.h"

using engine::Format;

void ContentUpdateDialog::Describe(ClassInfo<ContentUpdateDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, progressBar, progressBarUpdater, progressText, loadInfoText, loadInfoTextKey, loadingText, loadButton,
           closeBtn);
    METHODS(c, OnLoadButtonClick);
}

void ContentUpdateDialog::Open(PopupCallback onClose, Params param) {
    BaseDialog::Open(std::move(onClose), param);
    if (const Data* given = param.Get<Data>(0)) data = *given;
    InitWindow();
    // With nothing to download there is nothing to ask the player, so loading starts at once.
    if (data.startDownloadOnOpen || data.downloadSizeMB == 0) OnLoadButtonClick();
}

void ContentUpdateDialog::InitWindow() {
    // Undoes what StartLoad changed, so that a dialog opened again starts with its button and size
    // text.
    blockWindowEscape = false;
    if (closeBtn) closeBtn->SetActive(true);
    loadInfoText->Object().SetActive(true);
    loadButton->Object().SetActive(true);
    ShowProgressBar(false);
    loadingText->SetActive(false);
    ShowProgress(0);
    // The size is formatted on its own first, with two decimals, and then put into the translated
    // text.
    loadInfoText->SetText(Format(Language::Get(loadInfoTextKey, "Predefined"), Format("{0:F2}", data.downloadSizeMB)));
}

void ContentUpdateDialog::OnLoadButtonClick() {
    // What is on the device already needs no network.
    if (data.downloadSizeMB > 0 && !ConnectionController::HasInetConnection(true)) return;
    data.onStartLoadButtonClick();
    StartLoad();
}

void ContentUpdateDialog::StartLoad() {
    blockWindowEscape = true; // what the player wanted opens when it ends
    loadButton->Object().SetActive(false);
    loadInfoText->Object().SetActive(false);
    if (closeBtn) closeBtn->SetActive(false);
    ShowProgressBar(true);
    loadingText->SetActive(true);
    progressBarUpdater->StartUpdater({this, &ContentUpdateDialog::UpdateProgress}, 1);
}

void ContentUpdateDialog::UpdateProgress() {
    const Shared<AssetBundlesTaskController>& controller = Game()->AssetBundlesTaskController();
    ShowProgress(controller->GetProgressValue());
    if (controller->IsComplete()) OnAcceptButtonClick();
}

// Switches the parent of the slider, so whatever else sits under that parent appears and goes with
// it.
void ContentUpdateDialog::ShowProgressBar(bool show) { progressBar->Object().Parent()->SetActive(show); }

void ContentUpdateDialog::ShowProgress(float progress) {
    progressBar->SetValue(progress);
    // The cast cuts off: 0.999 shows 99, and 100 appears only at 1.
    progressText->SetText(Format(Language::Get("ContentUpdate.Progress", "Predefined"), int(progress * 100)));
}

// Both ways of closing call this first, so that UpdateProgress isn't called for a dialog that is
// closing.
void ContentUpdateDialog::StopUpdating() {
    if (progressBarUpdater) progressBarUpdater->StopUpdater();
}

void ContentUpdateDialog::ActionCloseDialog() {
    StopUpdating();
    BaseDialog::ActionCloseDialog();
}

void ContentUpdateDialog::ActionCloseDialogImmediately() {
    StopUpdating();
    BaseDialog::ActionCloseDialogImmediately();
}
