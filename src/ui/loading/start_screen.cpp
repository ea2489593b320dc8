/*
 * Shows the button that clears the key chain only in cheat mode, decided at each opening, and
 * passes the clearing itself on to LocalStorage.
 */
#include "ui/loading/start_screen.h"

#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "persistence/local_storage.h"

void UIStartScreenWindow::Describe(ClassInfo<UIStartScreenWindow>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, clearKeyChainButton);
    METHODS(c, OnStartButtonClick, ClearKeyChain);
}

void UIStartScreenWindow::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    // The general settings must be loaded by now.
    clearKeyChainButton->SetActive(ResourceManager::GetGeneralSettings()->IsCheatMode());
}

void UIStartScreenWindow::ClearKeyChain() { LocalStorage::ClearKeyChain(); }
