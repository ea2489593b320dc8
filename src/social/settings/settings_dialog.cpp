/*
 * Runs the settings window and the small notices window that opens from it. Opening reads the
 * present state into the version line and the switches, builds the language list if it isn't there
 * yet, lets ShowTexts write what depends on language or account, and hides the buttons that have
 * nothing to offer. Taps go to handlers that call the service concerned and then redraw what may
 * have changed; the answers to a login arrive later, through callbacks that end in ShowWhoPlays.
 * After a language switch OnLanguageSwitch runs ShowTexts again. The link buttons and OpenPage
 * look up their addresses in one shared table.
 */
#include "social/settings/settings_dialog.h"

#include "analytics/privacy/analytics_consent.h"
#include "core/audio/audio_manager.h"
#include "core/game/game_controller.h"
#include "core/settings/general_settings.h"
#include "core/settings/outside_addresses.h"
#include "core/settings/resource_manager.h"
#include "data/device/app_utils.h"
#include "data/language/language.h"
#include "data/language/localization_utils.h"
#include "data/language/spoken_languages.h"
#include "engine/assets/asset_store.h"
#include "engine/assets/text_asset.h"
#include "engine/input/input.h"
#include "engine/text/format.h"
#include "events/reminders/more_games.h"
#include "events/reminders/reminders.h"
#include "events/special_events/special_events_controller.h"
#include "network/push/remote_notifications.h"
#include "network/server/game_server.h"
#include "network/valleys.h"
#include "persistence/storage_controller.h"
#include "sdk/core/core_sdk.h"
#include "sdk/overlays/account/quillon_id_overlay_manager.h"
#include "sdk/support/support.h"
#include "services/notifications/local_notifications.h"
#include "social/account/quillon_id_connection_dialog.h"
#include "social/achievements/games_platforms.h"
#include "social/achievements/social_services.h"
#include "social/friends/friends_platform.h"
#include "social/friends/player_picture.h"
#include "ui/hud/hud_window.h"
#include "ui/ui_constants.h"
#include "ui/widgets/buttons.h"
#include "ui/windows/ui_main_controller.h"

namespace {

// Pairs a link's name with a member of OutsideAddresses, not with its value, so the address is
// read at the moment of the lookup. A new link needs an entry here, else OnOpen hides its button.
constexpr std::pair<std::string_view, std::string OutsideAddresses::*> Pages[] = {
    {"privacyPolicy", &OutsideAddresses::privacyPolicy},
    {"termsOfUse", &OutsideAddresses::termsOfUse},
    {"website", &OutsideAddresses::website},
    {"socialAppPage", &OutsideAddresses::socialAppPage},
    {"videoPage", &OutsideAddresses::videoPage},
    {"photoPage", &OutsideAddresses::photoPage},
    {"newsPage", &OutsideAddresses::newsPage}};

// An unknown name gives an empty string, which OnOpen takes to mean that the link has no page.
std::string PageNamed(const std::string& name) {
    for (const auto& [known, page] : Pages)
        if (known == name) return OutsideAddresses::PageOf(page);
    return {};
}

} // namespace

void SettingsDialog::Describe(ClassInfo<SettingsDialog>& c) {
    c.Base<BaseDialog>();
    // Nothing in this class assigns these references, and OnOpen uses them unchecked, so they have
    // to be filled before the window opens.
    FIELDS(c, avatarView, playerName, quillonIdRewardCount, versionTextElement, userIdTextElement, quillonIdRewardIcon,
           helpButton, reportButton, musicToggle, soundToggle, pushesToggle, languageButtons, settingsButtons,
           languagesGrid, languageButton, languageCodeTextElement, fbButtonText, fenceHint, fbSetOnIconItem, gpButton,
           cheats, moreGames, MoreGamesController, links, friendsButton, valleyRow, valleyName);
    METHODS(c, OnChangeNameButtonClick, OnQuillonIdButtonClick, ShowFAQ, OnReportIssueButtonClick, OnGetFbIdButtonClick,
            OnSwitchMusic, OnSwitchSound, OnPushesButtonClick, EnableButtonLanguage, ClickFbButtonAction,
            ClickGpButtonAction, OnFriendsButtonClick, OnRateUsButtonClick, OnMoreGamesClick, OnCheatsClick,
            OnPrivacyPolicyLinkClick, OnNoticesLinkClick, OpenPage);
}

void SettingsDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    const auto settings = ResourceManager::GetGeneralSettings();
    versionTextElement->SetText(engine::Format("{0} ({1}) bv={2}", AppUtils::GetAppVersion(),
                                               settings->GetBuildNumber(), settings->MajorBundleVersionInt()));
    // OnPushesButtonClick flips the stored setting whatever the toggle shows, so if setting the
    // toggle here were to call it, opening the window would undo the player's choice.
    pushesToggle->SetOnQuietly(RemoteNotifications::IsPushesEnabled());
    // Hides the parent, so that the whole row goes and not just the toggle in it.
    pushesToggle->Object().Parent()->SetActive(LocalNotifications::AreShown());
    // Once the copies exist the count is above 1, and opening the window again adds no second set.
    // This has to come before ShowTexts, which marks the button of the current language.
    if (languagesGrid->ChildCount() == 1) CreateLanguageButtons(); // a single child is the template
    // The audio manager may be absent; then the toggles stay as they are, and the two switch
    // handlers do nothing either.
    if (const auto& audio = AudioManager::Instance()) {
        musicToggle->SetOnQuietly(audio->IsMusicOn());
        soundToggle->SetOnQuietly(audio->IsSoundOn());
    }
    // The window may have been closed with the language list open; it starts from the main buttons
    // again.
    EnableButtonLanguage(false);
    ShowTexts();

    // What leads nowhere isn't there.
    for (const Ref<SceneObject>& help : {helpButton, reportButton}) help->SetActive(CoreSDK::IsInitialized());
    ShowPrizeShelfButton();
    for (const Ref<SceneObject>& row : {friendsButton, valleyRow}) row->SetActive(Valleys::IsShared());
    cheats->SetActive(settings->IsCheatMode());
    const auto isOffered = [](const Ref<MoreGamesPart>& part) { return part->IsVisible(); };
    // The event controller can be null and is tested before its parts are asked for. One visible
    // part is enough to show the button.
    moreGames->SetActive(Game()->SpecialEvents() &&
                         std::ranges::any_of(Game()->SpecialEvents()->GetParts<MoreGamesPart>(), isOffered));
    // "licences" has no entry in the table and would be hidden like an unknown name, hence the
    // exception.
    for (SceneObject* link : links->Children())
        if (link->Name() != "licences") link->SetActive(!PageNamed(link->Name()).empty());
    HudRoom::Of(*this) = HUDWindow::Away(TopHUDConstraints::ALL);
}

// Holds what must be written anew when the language changes while the window is open; OnOpen calls
// it for the first filling.
void SettingsDialog::ShowTexts() {
    SetAvatarView();
    userIdTextElement->SetText(engine::Format(Language::Get("Settings.Number", "Common"), AppUtils::GetActualUserId()));
    UpdateQuillonIdButton();
    UpdateFacebookButton();
    UpdateLanguageCodeText(NameOf(Language::CurrentLanguage()));
    // When the server can't be reached, the name is set into a sentence that says so instead of
    // standing alone.
    const bool isAwake = GameServer::Instance().ReachableAndOnline();
    valleyName->SetText(isAwake ? Valleys::Name()
                                : engine::Format(Language::Get("Settings.ValleyAsleep", "Common"), Valleys::Name()));
}

// ---- The player

void SettingsDialog::SetAvatarView() {
    PlayerPicture::ShowMine(avatarView);
    playerName->SetText(Game()->GetUserInput("name"));
}

// The common end of a login, a logout and the account overlay. It redraws whatever the outcome
// was, since it reads the present state and not the result.
void SettingsDialog::ShowWhoPlays() {
    SetAvatarView(); // whoever leaves the social network takes his picture along
    UpdateQuillonIdButton();
    UpdateFacebookButton();
}

void SettingsDialog::OnChangeNameButtonClick() {
    // The picture and name are read again only after Accepted; any other way of closing leaves
    // them as they were.
    Windows()->GetWindow(UIConstants::DIALOG_USER_INPUT)->Open({this, [this](PopupCallbackParameters result) {
                                                                    if (result.CallbackType ==
                                                                        PopupCallbackType::Accepted)
                                                                        SetAvatarView();
                                                                }});
}

void SettingsDialog::OnQuillonIdButtonClick() {
    QuillonIdOverlayManager::ShowOverlay(Action<bool>(this, [this](bool) { ShowWhoPlays(); }), true);
}

// The icon needs a reward above 0, while the count is written in either case, so no older number
// is left in it.
void SettingsDialog::UpdateQuillonIdButton() {
    const int coins = QuillonIdButton::RewardCoins();
    quillonIdRewardIcon->SetActive(coins > 0);
    quillonIdRewardCount->SetText(engine::Format("+{0:,}", coins));
}

void SettingsDialog::ShowFAQ() {
    CoreSDK::SpeakLikeTheGame();
    QuillonSDK::Support::ShowFaq();
}

void SettingsDialog::OnReportIssueButtonClick() { ShowFAQ(); }

// Copies the bare number, not the sentence around it that ShowTexts puts on the screen.
void SettingsDialog::OnGetFbIdButtonClick() {
    engine::Input::SetClipboard(AppUtils::GetActualUserId());
    Windows()->GetWindow(UIConstants::DIALOG_COPY_FB_ID)->Open();
}

// ---- Switches

void SettingsDialog::OnSwitchMusic(bool on) {
    if (const auto& audio = AudioManager::Instance()) audio->SwitchMusic(on, false);
}

void SettingsDialog::OnSwitchSound(bool on) {
    if (const auto& audio = AudioManager::Instance()) audio->SwitchSound(on, false);
}

// Takes no value from the toggle: the new state is the opposite of the stored one. Two calls in a
// row therefore cancel out.
void SettingsDialog::OnPushesButtonClick() {
    RemoteNotifications::SetPushesEnabled(!RemoteNotifications::IsPushesEnabled());
}

// Exactly one of the two groups is active after this. TryCloseWindowByEscapeButton reads the state
// of languageButtons to know which.
void SettingsDialog::EnableButtonLanguage(bool show) {
    languageButtons->SetActive(show);
    settingsButtons->SetActive(!show);
}

// The first press with the list open goes back to the main buttons; the next one reaches the base
// class.
void SettingsDialog::TryCloseWindowByEscapeButton() {
    if (languageButtons->IsActive()) return EnableButtonLanguage(false);
    BaseDialog::TryCloseWindowByEscapeButton();
}

void SettingsDialog::CreateLanguageButtons() {
    for (const auto& [name, code, greeting] :
         ResourceManager::GetResource<SpokenLanguages>("Languages/SpokenLanguages")->languages) {
        const Ref<UILanguageButton> button = Clone(*languageButton, languagesGrid.Get());
        // The code becomes the object's name, and UpdateLanguageCodeText later finds the current
        // language by it. Renaming these objects would break the mark.
        button->Object().SetName(code);
        // The template may be inactive, and its copies with it, so each copy is switched on by
        // hand.
        button->Object().SetActive(true);
        button->SettingsWindow = this;
        // Shows the part before the underscore: "PT_BR" becomes "PT". Without an underscore find
        // returns npos, and substr keeps the whole code.
        button->Object().FindBelow("code")->Get<engine::Text>()->SetText(code.substr(0, code.find('_')));
        button->Object().FindBelow("languageName")->Get<engine::Text>()->SetText(name);
        button->Object().FindBelow("greeting")->Get<engine::Text>()->SetText(greeting);
    }
}

void SettingsDialog::OnSwitchLanguage(const std::string& languageCode) {
    // An empty code counts as "EN". The comparison is with the last switch finished from this
    // window, not with the language in use: CurrentLanguage starts empty, so the first choice goes
    // through even if the game already speaks that language. After a finished switch to "DE",
    // choosing "DE" again merely closes the list. CurrentLanguage changes in the callback, which
    // holds its own copy of the code because it may run after this method has returned.
    const std::string code = languageCode.empty() ? "EN" : languageCode;
    // The font of the new language may have to come first.
    if (code != CurrentLanguage)
        LocalizationUtils::SwitchLanguage(std::string_view(code),
                                          Action<>(this, [this, code] { CurrentLanguage = code; }));
    EnableButtonLanguage(false);
}

// Expects a code spelled exactly as in the list of spoken languages; if none matches, the old name
// stays and no button with another name is marked.
void SettingsDialog::UpdateLanguageCodeText(const std::string& code) {
    for (const auto& language : ResourceManager::GetResource<SpokenLanguages>("Languages/SpokenLanguages")->languages)
        if (code == language.code) languageCodeTextElement->SetText(language.name);
    for (const auto& button : languagesGrid->GetAllInChildren<UILanguageButton>(true))
        button->ShowActive(button->Object().Name() == code);
}

// One login state decides all three: the icon for being connected, the hint for not being so, and
// the words on the button.
void SettingsDialog::UpdateFacebookButton() {
    const bool isLoggedIn = OverTheFence().IsLoggedIn();
    fbSetOnIconItem->SetActive(isLoggedIn);
    fenceHint->SetActive(!isLoggedIn); // what one gets by saying hello
    fbButtonText->SetText(Language::Get(isLoggedIn ? "SettingsWindow.FBLogOut" : "Settings.Fence", "Common"));
}

void SettingsDialog::OnFriendsButtonClick() { Windows()->GetWindow(UIConstants::DIALOG_INVITATION_DIALOG)->Open(); }

void SettingsDialog::ClickFbButtonAction() {
    // The login answers later, so the redraw waits in its callback and runs for success and
    // failure alike. The logout below is followed by the redraw at once.
    if (!OverTheFence().IsLoggedIn()) return OverTheFence().TryLoginToFB({this, [this](bool) { ShowWhoPlays(); }});
    OverTheFence().FacebookLogout();
    ShowWhoPlays();
}

// Works in one direction, to disconnect. The button is then judged again and goes if the platform
// no longer counts the player as signed in.
void SettingsDialog::ClickGpButtonAction() {
    SocialServices::SocialServicesPlatform().Disconnect();
    ShowPrizeShelfButton();
}

void SettingsDialog::ShowPrizeShelfButton() {
    const ISocialServicePlatform& platform = SocialServices::SocialServicesPlatform();
    gpButton->SetActive(platform.IsGooglePlayButtonVisible() && platform.IsAuthenticated());
}

// ---- Ways out

void SettingsDialog::OnRateUsButtonClick() {
    Windows()->GetWindow(UIConstants::DIALOG_RATE_US)->Open({}, {RateUsLocation::FromSettings});
}

void SettingsDialog::OnMoreGamesClick() { MoreGamesController->UpdateIcons(); }
void SettingsDialog::OnCheatsClick() { Windows()->GetWindow(UIConstants::DIALOG_CHEATS)->Open(); }

void SettingsDialog::OnPrivacyPolicyLinkClick() {
    // While consent is still to be asked for, the question takes the place of the page, and the
    // policy isn't opened a second time from here.
    if (AnalyticsConsent::IsNeeded()) return AnalyticsConsent::Ask({}); // that window links to the policy
    OpenPage("privacyPolicy");
}

// Expects a name from the table at the top. OnOpen tests the link buttons against the same table,
// so a name without an address has no visible button there.
void SettingsDialog::OpenPage(const std::string& name) {
    AppUtils::OpenLinkInNewTab(PageNamed(name), name == "socialAppPage");
}
void SettingsDialog::OnNoticesLinkClick() { Windows()->GetWindow("NoticesDialog")->Open(); }

void NoticesDialog::Describe(ClassInfo<NoticesDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, notices);
}

void NoticesDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    // The text comes from the built-in assets and is used unchecked: an asset named "notices" has
    // to be there.
    notices->SetText(engine::AssetStore::GetBuiltIn<engine::TextAsset>("notices")->Text());
}
