#include "social/settings/settings_dialog.h"

#include "analytics/privacy/analytics_consent.h"
#include "core/audio/audio_manager.h"
#include "core/settings/general_settings.h"
#include "core/settings/outside_addresses.h"
#include "core/settings/resource_manager.h"
#include "data/device/app_utils.h"
#include "data/language/language.h"
#include "data/language/localization_utils.h"
#include "engine/assets/asset_store.h"
#include "engine/assets/text_asset.h"
#include "engine/text/format.h"
#include "network/push/remote_notifications.h"
#include "sdk/overlays/account/quillon_id_overlay_manager.h"
#include "social/account/quillon_id_connection_dialog.h"
#include "ui/hud/hud_manager.h"
#include "ui/widgets/buttons.h"
#include "ui/windows/ui_main_controller.h"

namespace {

// The languages that have texts, each by its own name.
constexpr std::pair<const char*, const char*> Languages[] = {{"EN", "English"}, {"DE", "Deutsch"}};

const OutsideAddresses& Addresses() { return *ResourceManager::GetResource<OutsideAddresses>("OutsideAddresses"); }

} // namespace

void SettingsDialog::Describe(ClassInfo<SettingsDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, musicToggle, soundToggle, pushesToggle, languageButtons, settingsButtons, languagesGrid, languageButton,
           versionTextElement, userIdTextElement, languageCodeTextElement);
    FIELDS(c, quillonIdButtonText, quillonIdRewardCount, quillonIdRewardIcon);
    METHODS(c, OnSwitchMusic, OnSwitchSound, OnPushesButtonClick, OnPrivacyPolicyLinkClick, OnTermsLinkClick,
            OnWebsiteLinkClick, OnNoticesLinkClick, OnQuillonIdButtonClick, EnableButtonLanguage);
}

void SettingsDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    const auto settings = ResourceManager::GetGeneralSettings();
    versionTextElement->SetText(engine::Format("{0} ({1}) bv={2}", AppUtils::GetAppVersion(),
                                               settings->GetBuildNumber(), settings->MajorBundleVersionInt()));
    userIdTextElement->SetText(AppUtils::GetActualUserId());
    pushesToggle->SetOnQuietly(RemoteNotifications::IsPushesEnabled());
    if (languagesGrid->ChildCount() == 1) CreateLanguageButtons(); // only the template is there
    if (const auto& audio = AudioManager::Instance()) {
        musicToggle->SetOnQuietly(audio->IsMusicOn());
        soundToggle->SetOnQuietly(audio->IsSoundOn());
    }
    EnableButtonLanguage(false);
    UpdateQuillonIdButton();
    UpdateLanguageCodeText(NameOf(Language::CurrentLanguage()));
    if (const auto& hud = Windows()->HUDManager)
        hud->HideBottomElements(UIAnimationMode::Default, BotHUDConstrains::NONE, HUDSortingLayer::Default);
}

void SettingsDialog::Close() {
    if (const auto& hud = Windows()->HUDManager)
        hud->ShowBottomElements(UIAnimationMode::Default, BotHUDConstrains::ALL, HUDSortingLayer::Default);
    BaseDialog::Close();
}

void SettingsDialog::OnSwitchMusic(bool on) {
    if (const auto& audio = AudioManager::Instance()) audio->SwitchMusic(on, false);
}

void SettingsDialog::OnSwitchSound(bool on) {
    if (const auto& audio = AudioManager::Instance()) audio->SwitchSound(on, false);
}

void SettingsDialog::OnPushesButtonClick() {
    RemoteNotifications::SetPushesEnabled(!RemoteNotifications::IsPushesEnabled());
}

void SettingsDialog::OnPrivacyPolicyLinkClick() {
    if (AnalyticsConsent::IsNeeded()) return AnalyticsConsent::Ask({}); // it links to the page
    AppUtils::OpenLinkInNewTab(Addresses().privacyPolicy);
}
void SettingsDialog::OnTermsLinkClick() { AppUtils::OpenLinkInNewTab(Addresses().termsOfUse); }
void SettingsDialog::OnWebsiteLinkClick() { AppUtils::OpenLinkInNewTab(Addresses().website); }
void SettingsDialog::OnNoticesLinkClick() { Windows()->GetWindow("NoticesDialog")->Open(); }

void SettingsDialog::OnQuillonIdButtonClick() {
    QuillonIdOverlayManager::ShowOverlay(Action<bool>(this, [this](bool) { UpdateQuillonIdButton(); }));
}

void SettingsDialog::UpdateQuillonIdButton() {
    quillonIdButtonText->SetText(Language::Get(QuillonIdButton::CaptionKey(), "Common"));
    const int coins = QuillonIdButton::RewardCoins();
    quillonIdRewardIcon->SetActive(coins > 0);
    quillonIdRewardCount->SetText(engine::Format("+{0}", coins));
}

void SettingsDialog::EnableButtonLanguage(bool show) {
    languageButtons->SetActive(show);
    settingsButtons->SetActive(!show);
}

void SettingsDialog::CreateLanguageButtons() {
    for (const auto& [code, name] : Languages) {
        const Ref<UILanguageButton> button = Clone(*languageButton, languagesGrid.Get());
        button->Object().SetName(code);
        button->Object().SetActive(true);
        button->SettingsWindow = this;
        for (const auto& text : button->Object().GetAllInChildren<engine::Text>(true)) text->SetText(name);
    }
}

void SettingsDialog::OnSwitchLanguage(const std::string& languageCode) {
    const std::string code = languageCode.empty() ? "EN" : languageCode;
    // The font of the new language may have to come first.
    if (code != CurrentLanguage)
        LocalizationUtils::SwitchLanguage(std::string_view(code), Action<>(this, [this, code] {
                                              CurrentLanguage = code;
                                              UpdateLanguageCodeText(code);
                                          }));
    EnableButtonLanguage(false);
}

void SettingsDialog::UpdateLanguageCodeText(const std::string& code) {
    const auto* shown = Languages; // which lends its texts to languages without any
    for (const auto& language : Languages)
        if (code == language.first) shown = &language;
    languageCodeTextElement->SetText(shown->second);
    for (const auto& button : languagesGrid->GetAllInChildren<UILanguageButton>(true))
        button->ShowActive(button->Object().Name() == shown->first);
}

void NoticesDialog::Describe(ClassInfo<NoticesDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, notices);
}

void NoticesDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    notices->SetText(engine::AssetStore::GetBuiltIn<engine::TextAsset>("notices")->Text());
}
