/*
 * Declares the windows and rows that show who is signed in, which games and social logins belong
 * to the account, how to sign out, and which saved accounts can be picked. Taps leave through
 * events: a getter hands out a button's own event, while rows and windows with rows declare events
 * that carry what was tapped. Progress comes back the other way, through calls that start and
 * finish loading. Rows of varying number come from an ObjectPool that asks its window to create
 * them.
 */
#pragma once
#include "engine/ui/control.h"
#include "sdk/account/account.h"
#include "sdk/overlays/account/login_windows.h"
#include "sdk/overlays/framework/object_pool.h"
#include "sdk/overlays/framework/window.h"

// Whose account it is, what opens it, and who else plays on this device.
namespace QuillonSDK {

// Back, close, and on the brass foot whose post this is; a tap there shows the account's number.
class HeaderLogo : public Component {
public:
    static void Describe(ClassInfo<HeaderLogo>& c);
    void SetEmail(const std::string& email);
    void ResetEmail();
    void SetUid(int64_t uid);
    void ResetUid();
    void ToggleUid();

private:
    void Show();
    Ref<engine::Text> office, emailTextElement, uidTextElement;
    bool showsEmail = false, showsUid = false;
};

// Keeps no state beyond its references: each call goes straight to a button or the logo. The two
// event getters give the button's own onClick, so a listener added there hangs on the button
// itself, and the references must be bound before anything here is called.
class HeaderWindow : public Window {
public:
    static void Describe(ClassInfo<HeaderWindow>& c);
    Event<>& BackButtonClickEvent() const { return backButton->onClick; }
    Event<>& QuitButtonClickEvent() const { return quitButton->onClick; }
    void UpdateEmail(const std::string& email) { logo->SetEmail(email); }
    void HideEmail() { logo->ResetEmail(); }
    void UpdateUid(int64_t uid) { logo->SetUid(uid); }
    void HideUid() { logo->ResetUid(); }
    void ShowBackButton() { backButton->Object().SetActive(true); }
    void HideBackButton() { backButton->Object().SetActive(false); }

private:
    Ref<engine::Button> backButton, quitButton;
    Ref<HeaderLogo> logo;
};

// One of the maker's games.
enum class ApplicationType { Current, Installed, NotInstalled };

// Its picture comes from the maker; until then the layout's own is seen below.
class ApplicationIconView : public Component {
public:
    static void Describe(ClassInfo<ApplicationIconView>& c) { c.Base<Component>(); }
    void SetIconUrl(const std::string& url);

private:
    std::string iconUrl;
};

class ApplicationView : public Component {
public:
    static void Describe(ClassInfo<ApplicationView>& c);
    void SetAppData(const UserApplicationData& data, ApplicationType type);
    void SetHint(const std::string& text) { kept->SetText(text); }
    Event<> SettingsButtonClickEvent, SignOutButtonClickEvent;
    Event<int16_t> OpenAppButtonClickEvent, InstallButtonClickEvent;
    void OnCreated() override;

private:
    Ref<engine::Button> settingsButton, signOutButton, openAppButton, installButton;
    Ref<engine::Text> kept;
    // ApplicationType counts Current as 0, Installed as 1 and NotInstalled as 2, so whoever
    // reorders the enum must reorder this list in the layout too.
    std::vector<Ref<SceneObject>> skins; // by type, each with a text "title" and perhaps an icon
    int16_t id = 0;
};

class MainWindow : public Window {
public:
    static void Describe(ClassInfo<MainWindow>& c);
    void AddToMyApps(const UserApplicationData& app, ApplicationType type);
    void AddToOtherApps(const UserApplicationData& app, ApplicationType type);
    void SayHowItIsKept(bool guestWaits);
    // These four have the same signatures as those of ApplicationView, so a row's events can be
    // passed on unchanged and a listener needs to know just the window.
    Event<> SettingsButtonClickEvent, SignOutButtonClickEvent;
    Event<int16_t> OpenAppButtonClickEvent, InstallButtonClickEvent;
    void Open() override;

private:
    Ref<ApplicationView> CreateView(SceneObject* parent);
    Ref<ApplicationView> viewAppTemplate;
    Ref<SceneObject> myGamesContainer, otherGamesContainer, others; // the last is their title
    // The parent comes with the request, so one pool can serve both containers. The lambda holds
    // `this`: a window copied or moved elsewhere would leave its pool calling the old one.
    ObjectPool<ApplicationView> viewAppPool{[this](SceneObject* parent) { return CreateView(parent); }};
};

// One social login: added, or removed after a second thought.
class ServiceButtonView : public Component {
public:
    static void Describe(ClassInfo<ServiceButtonView>& c);
    // Empty where the button offers to add a login. It is a reference to the member, so copy it if
    // it has to outlast the next UpdateService.
    const std::optional<UserServiceData>& ServiceData() const { return serviceData; }
    void UpdateService(const std::optional<UserServiceData>& service);
    // Switches the loader alone: link, linked and submit stay as they are, and whoever wants them
    // out of the way must hide them as well.
    void ShowLoader() { loader->SetActive(true); }
    void HideLoader() { loader->SetActive(false); }
    void ShowSubmitButtons() { submit->SetActive(true); }
    void HideSubmitButtons() { submit->SetActive(false); }
    void LinkService();
    void UnlinkService();
    // Carries nothing, though the window's own event names the social login; whoever passes it on
    // has to add serviceType.
    Event<> LinkButtonClickEvent;
    Event<UserServiceData> UnlinkButtonClickEvent;
    std::string serviceType;

private:
    std::optional<UserServiceData> serviceData;
    Ref<engine::Text> nameTextElement, unlinkTextElement;
    Ref<SceneObject> link, linked, submit, loader;
    std::string localizationKeyName, localizationKeyUnlink;
};

// Each start of loading needs its finish with the same argument. Linking is addressed by type,
// since there is no service data yet; unlinking is addressed by the service itself.
class SettingsWindow : public Window {
public:
    static void Describe(ClassInfo<SettingsWindow>& c);
    Event<std::string> LinkServiceButtonClickEvent; // which social login
    Event<UserServiceData> UnlinkServiceButtonClickEvent;
    void UpdateServices(const SavedList<UserServiceData>& services, const std::vector<std::string>& supportedTypes);
    void AddService(const UserServiceData& service);
    void RemoveService(const UserServiceData& service);
    void StartLinkLoading(const std::string& type);
    void FinishLinkLoading(const std::string& type);
    void StartUnlinkLoading(const UserServiceData& service);
    void FinishUnlinkLoading(const UserServiceData& service);
    void Open() override;

private:
    // Each social login has a template of its own, and one that has none isn't shown.
    struct ServiceButtonsPool : ObjectPool<ServiceButtonView> {
        ServiceButtonsPool(std::string type, Create create)
            : ObjectPool(std::move(create)), serviceType(std::move(type)) {}
        // Being const, it keeps one pool from being assigned over another, so calls on the vector
        // that assign elements, such as erase or sort, won't compile.
        const std::string serviceType;
    };
    // The pools lie in a vector by value, so don't keep the pointer across anything that adds one.
    // Test it before use, since a type may have no template and so no pool.
    ServiceButtonsPool* PoolOf(std::string_view type);
    Ref<ServiceButtonView> CreateButton(const Ref<ServiceButtonView>& itsTemplate, SceneObject* parent);
    Ref<ServiceButtonView> FindButton(std::string_view type, std::string_view serviceId); // without id: that adds one

    Ref<SceneObject> buttonsContainer;
    std::vector<Ref<ServiceButtonView>> serviceButtonTemplates;
    std::vector<ServiceButtonsPool> serviceButtonsPools;
};

class SignOutWindow : public Window {
public:
    static void Describe(ClassInfo<SignOutWindow>& c);
    void Open() override;
    Event<>& CancelButtonClickEvent() const { return cancelButton->onClick; }
    Event<>& SwitchAccountButtonClickEvent() const { return switchAccountButton->onClick; }
    Event<>& LockOutButtonClickEvent() const { return lockOutButton->onClick; }
    // Not const, for it goes by hasAsked: call it once for each tap, or a second call for the same
    // tap could pass for the player's consent.
    bool IsSure(); // the first tap on it only asks
    void UpdateEmail(const std::string& email) { emailTextField->SetText(email); }

private:
    void SayOfLockOut(const char* key);
    Ref<engine::Text> emailTextField;
    Ref<engine::Button> cancelButton, switchAccountButton, lockOutButton;
    bool hasAsked = false;
};

// Somebody who has played here.
class AccountView : public Component {
public:
    static void Describe(ClassInfo<AccountView>& c);
    const std::string& Email() const { return email; }
    void SetEmail(const std::string& value);
    void StartLoading() { ShowLoading(true); }
    void FinishLoading() { ShowLoading(false); }
    void EnableButtons(bool value);
    // Both carry the row's email, so a listener can act without holding the view.
    Event<std::string> AccountSelectButtonClickEvent, AccountRemoveButtonClickEvent;
    void OnCreated() override;

private:
    void ShowLoading(bool value);
    Ref<engine::Button> selectButton, removeButton;
    Ref<engine::Text> initial, emailTextElement;
    Ref<SceneObject> loader;
    std::string email;
};

// The email is the key to a row in every call that adds, removes or marks one, so the same
// spelling must be used throughout.
class AccountSelectionWindow : public Window {
public:
    static void Describe(ClassInfo<AccountSelectionWindow>& c);
    Event<std::string> SelectAccountButtonClickEvent, RemoveAccountButtonClickEvent;
    Event<>& ConnectAccountButtonClickEvent() const { return connectAccountButton->onClick; }
    Event<>& KeepGardenButtonClickEvent() const { return keepGardenButton->onClick; }
    Event<>& PlayGuestButtonClickEvent() const { return playGuestButton->OnClick(); }
    void AddSavedAccount(const std::string& email);
    void RemoveSavedAccount(const std::string& email);
    void StartAccountLoading(const std::string& email);
    void FinishAccountLoading(const std::string& email);
    void SetCurrentAccount(const Shared<Account>& account); // a guest is one already, and may keep his garden
    void SayWhoIsHere(bool hasGuest);                       // while there is no row
    void StartGuestLoading();
    void FinishGuestLoading();
    void Open() override;

private:
    void EnableButtons(bool value);
    // Counts the rows in use at this moment, so it has to be called after a row is added or
    // removed: with 0 rows `nobody` is shown, with 1 it is hidden.
    void ShowNobody() { nobody->SetActive(viewAccountPool.GetActiveObjectsCount() == 0); }
    Ref<AccountView> CreateView(SceneObject* parent);
    Ref<AccountView> ViewOf(const std::string& email) const;
    Ref<engine::Button> connectAccountButton, keepGardenButton;
    Ref<ButtonView> playGuestButton;
    Ref<AccountView> viewAccountTemplate;
    Ref<SceneObject> viewAccountContainer, nobody; // the second while there is no row
    // Declared last and therefore destroyed first, while the template and the container are still
    // held.
    ObjectPool<AccountView> viewAccountPool{[this](SceneObject* parent) { return CreateView(parent); }};
};

} // namespace QuillonSDK
