#pragma once
#include "data/language/localize.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "ui/windows/base_dialog.h"

class MoreGamesController;
class UILanguageButton;

// Who one is, and everything that can be switched off.
class SettingsDialog : public BaseDialog, public ILocalize {
public:
    static void Describe(ClassInfo<SettingsDialog>& c);

    // ---- The player
    void OnChangeNameButtonClick();
    void OnQuillonIdButtonClick();
    void ShowFAQ();
    void OnReportIssueButtonClick(); // the log goes along
    void OnGetFbIdButtonClick();     // copies his number

    // ---- Switches
    void OnSwitchMusic(bool on);
    void OnSwitchSound(bool on);
    void OnPushesButtonClick();
    // The list of languages takes the place of the main buttons.
    void EnableButtonLanguage(bool show);
    void OnSwitchLanguage(const std::string& languageCode);
    std::string CurrentLanguage; // the one last switched to from here
    void ClickFbButtonAction();
    void ClickGpButtonAction();
    void OnFriendsButtonClick();

    // ---- Ways out
    void OnRateUsButtonClick();
    void OnMoreGamesClick();
    void OnCheatsClick();
    void OnPrivacyPolicyLinkClick();
    void OnNoticesLinkClick();
    void OpenPage(const std::string& name); // "termsOfUse": one of OutsideAddresses

    void OnOpen(const Params& param) override;
    void OnLanguageSwitch() override { ShowTexts(); }
    void TryCloseWindowByEscapeButton() override; // from the languages it leads back to the rest

private:
    void SetAvatarView();
    void ShowWhoPlays();
    void CreateLanguageButtons();
    void UpdateLanguageCodeText(const std::string& code);
    void ShowTexts();
    void UpdateQuillonIdButton();
    void UpdateFacebookButton();
    void ShowPrizeShelfButton();

    Ref<engine::Image> avatarView;
    Ref<engine::Text> playerName, quillonIdRewardCount, versionTextElement, userIdTextElement;
    Ref<SceneObject> quillonIdRewardIcon, helpButton, reportButton;

    Ref<engine::Toggle> musicToggle, soundToggle, pushesToggle;
    Ref<SceneObject> languageButtons, settingsButtons, languagesGrid;
    Ref<UILanguageButton> languageButton; // the template
    Ref<engine::Text> languageCodeTextElement, fbButtonText;
    Ref<SceneObject> fenceHint, fbSetOnIconItem, gpButton, cheats, moreGames;
    Ref<SceneObject> friendsButton, valleyRow; // where others play, too
    Ref<engine::Text> valleyName;
    Ref<::MoreGamesController> MoreGamesController;
    Ref<SceneObject> links; // each button is named like its address
};

// Whose drawings and letters the game uses, and on what terms.
class NoticesDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<NoticesDialog>& c);
    void OnOpen(const Params& param) override;

private:
    Ref<engine::Text> notices;
};
