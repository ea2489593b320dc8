#pragma once
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "ui/windows/base_dialog.h"

class UILanguageButton;

// Music, sounds, reminders, the language, who plays, and our pages. What else belongs here (the player's name, the help
// desk) comes with those features.
class SettingsDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<SettingsDialog>& c);

    void OnSwitchMusic(bool on);
    void OnSwitchSound(bool on);
    void OnPushesButtonClick();
    void OnPrivacyPolicyLinkClick();
    void OnTermsLinkClick();
    void OnWebsiteLinkClick();
    void OnNoticesLinkClick();
    void OnQuillonIdButtonClick();
    // The list of languages takes the place of the main buttons.
    void EnableButtonLanguage(bool show);
    void OnSwitchLanguage(const std::string& languageCode);
    std::string CurrentLanguage; // the one last switched to from here

    void OnOpen(const Params& param) override;
    void Close() override;

private:
    void CreateLanguageButtons();
    void UpdateLanguageCodeText(const std::string& code);
    void UpdateQuillonIdButton();

    Ref<engine::Toggle> musicToggle, soundToggle, pushesToggle;
    Ref<SceneObject> languageButtons, settingsButtons, languagesGrid;
    Ref<UILanguageButton> languageButton; // the template
    Ref<engine::Text> versionTextElement, userIdTextElement, languageCodeTextElement;
    Ref<engine::Text> quillonIdButtonText, quillonIdRewardCount;
    Ref<SceneObject> quillonIdRewardIcon;
};

// Whose drawings and letters the game uses, and on what terms.
class NoticesDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<NoticesDialog>& c);
    void OnOpen(const Params& param) override;

private:
    Ref<engine::Text> notices;
};
