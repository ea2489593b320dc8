#pragma once
#include "data/language/language.h"
#include "ui/windows/base_dialog.h"

// Sound, language and the player's account. So far it only changes the language.
class SettingsDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<SettingsDialog>& c) { c.Base<BaseDialog>(); }
    void OnSwitchLanguage(const std::string& languageCode) { Language::SwitchLanguage(languageCode); }
};
