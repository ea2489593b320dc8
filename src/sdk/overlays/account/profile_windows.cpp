/*
 * Fills the account windows and turns clicks on their parts into events, without any decision
 * about the account itself. Rows and buttons are cloned from templates, kept in pools and wired
 * once, when they are cloned; opening a window frees them, and the states then fill it anew. Since
 * views are reused, their setters overwrite what the previous use left, and their click handlers
 * read the id or email at the moment of the click. Loaders are switched on and off by looking the
 * view up again by its email, type or service id.
 */
#include "sdk/overlays/account/profile_windows.h"

#include "engine/text/format.h"
#include "engine/text/unicode.h"
#include "network/valleys.h"
#include "sdk/overlays/framework/icons_manager.h"
#include "sdk/overlays/framework/overlay_texts.h"
#include "sdk/overlays/localization_manager.h"

namespace QuillonSDK {

// ---- The header

void HeaderLogo::Describe(ClassInfo<HeaderLogo>& c) {
    c.Base<Component>();
    c.Window(); // its parts have the names of its fields
    FIELDS(c, office, emailTextElement, uidTextElement);
    METHODS(c, ToggleUid);
}

void HeaderLogo::SetEmail(const std::string& email) {
    emailTextElement->SetText(email);
    // An empty email counts as none, and the office name shows in its place.
    showsEmail = !email.empty();
    Show();
}

void HeaderLogo::ResetEmail() {
    showsEmail = false;
    Show();
}

// This fills in the number without revealing it; that is left to ToggleUid.
void HeaderLogo::SetUid(int64_t uid) {
    uidTextElement->SetText(engine::Format("UID {0}", uid));
    Show();
}

void HeaderLogo::ResetUid() {
    uidTextElement->SetText("");
    // Has to go back to false with the text, or the header would show an empty line in place of
    // the email.
    showsUid = false;
    Show();
}

void HeaderLogo::ToggleUid() {
    // Without a UID there is nothing to switch to, so the click changes nothing.
    if (!uidTextElement->GetText().empty()) showsUid = !showsUid;
    Show();
}

// Exactly one of the three is visible: the UID if it is asked for, else the email if there is one,
// else the office. With both flags true, the UID shows and the email hides.
void HeaderLogo::Show() {
    uidTextElement->Object().SetActive(showsUid);
    emailTextElement->Object().SetActive(showsEmail && !showsUid);
    office->Object().SetActive(!showsEmail && !showsUid);
}

void HeaderWindow::Describe(ClassInfo<HeaderWindow>& c) {
    c.Base<Window>();
    FIELDS(c, backButton, quitButton, logo);
}

// ---- The maker's games

void ApplicationIconView::SetIconUrl(const std::string& url) {
    const Ref<engine::RawImage> image = Get<engine::RawImage>();
    // A reused row would show the previous game's picture until the new one has loaded, or for
    // good if this game has none.
    image->SetTexture({});
    // Remembered before loading starts, because the answer is compared with it. With an empty URL,
    // a late answer for the earlier picture no longer matches and is dropped.
    iconUrl = url;
    if (!url.empty())
        IconsManager::LoadIcon(url)->Done({this, [this, image](const LoadImageResponse& response) {
                                               // By now the row may show another game.
                                               if (response.url == iconUrl) image->SetTexture(response.texture.get());
                                           }});
}

void ApplicationView::Describe(ClassInfo<ApplicationView>& c) {
    c.Base<Component>();
    c.Window();
    FIELDS(c, settingsButton, signOutButton, openAppButton, installButton, kept, skins);
}

void ApplicationView::OnCreated() {
    settingsButton->onClick.Add(this, [this] { SettingsButtonClickEvent.Raise(); });
    signOutButton->onClick.Add(this, [this] { SignOutButtonClickEvent.Raise(); });
    // The id is read when the button is clicked, so a row that has been reused reports the game it
    // shows now.
    openAppButton->onClick.Add(this, [this] { OpenAppButtonClickEvent.Raise(id); });
    installButton->onClick.Add(this, [this] { InstallButtonClickEvent.Raise(id); });
}

void ApplicationView::SetAppData(const UserApplicationData& data, ApplicationType type) {
    id = data.id;
    // The type's number is the index of its skin, so the skins must stand in the order of the
    // ApplicationType values, with one for each. The others are switched off, as a reused row may
    // come with a different one on.
    for (size_t i = 0; i < skins.size(); ++i) skins[i]->SetActive(i == size_t(type));
    const Ref<SceneObject>& skin = skins.at(size_t(type));
    skin->FindBelow("title")->Get<engine::Text>()->SetText(data.title);
    // A skin without an icon is allowed; it is then left alone.
    if (const auto icon = skin->GetInChildren<ApplicationIconView>(true)) icon->SetIconUrl(data.iconUrl);
    // The row takes the size of the chosen skin, so the container lays it out by what is really
    // visible.
    engine::RectTransform::Of(&Object())->SetSize(engine::RectTransform::Of(skin.Get())->Size());
}

void MainWindow::Describe(ClassInfo<MainWindow>& c) {
    c.Base<Window>();
    FIELDS(c, viewAppTemplate, myGamesContainer, otherGamesContainer, others);
}

void MainWindow::Open() {
    Window::Open();
    // Rows of the last visit are given back before the state adds new ones, or they would pile up.
    // The part for other games stays hidden until AddToOtherApps has something to put there.
    viewAppPool.FreeAll();
    others->SetActive(false);
    otherGamesContainer->SetActive(false);
}

// Passes the row's events on as the window's own. The handlers are attached to the new clone and
// stay with it in the pool; attaching them whenever a row is filled would raise an event several
// times for one click.
Ref<ApplicationView> MainWindow::CreateView(SceneObject* parent) {
    const Ref<ApplicationView> view = Clone(*viewAppTemplate, parent);
    view->SettingsButtonClickEvent.Add(this, [this] { SettingsButtonClickEvent.Raise(); });
    view->SignOutButtonClickEvent.Add(this, [this] { SignOutButtonClickEvent.Raise(); });
    view->OpenAppButtonClickEvent.Add(this, [this](int16_t id) { OpenAppButtonClickEvent.Raise(id); });
    view->InstallButtonClickEvent.Add(this, [this](int16_t id) { InstallButtonClickEvent.Raise(id); });
    return view;
}

void MainWindow::AddToMyApps(const UserApplicationData& app, ApplicationType type) {
    viewAppPool.GetFreeOrCreateNew(myGamesContainer.Get())->SetAppData(app, type);
}

void MainWindow::AddToOtherApps(const UserApplicationData& app, ApplicationType type) {
    others->SetActive(true);
    otherGamesContainer->SetActive(true);
    viewAppPool.GetFreeOrCreateNew(otherGamesContainer.Get())->SetAppData(app, type);
}

// Goes through the views that exist at this moment, so call it after the row that needs the hint
// was added.
void MainWindow::SayHowItIsKept(bool guestWaits) {
    for (const Ref<ApplicationView>& view : viewAppPool.GetAll())
        view->SetHint(guestWaits ? WhereGuestWaits() : LocalizationManager::GetText(HowGardenIsKept("Main.Kept")));
}

// ---- Social logins

void ServiceButtonView::Describe(ClassInfo<ServiceButtonView>& c) {
    c.Base<Component>();
    c.Window();
    FIELDS(c, serviceType, nameTextElement, unlinkTextElement, link, linked, submit, loader);
    FIELDS(c, localizationKeyName, localizationKeyUnlink);
    METHODS(c, LinkService, UnlinkService, ShowSubmitButtons, HideSubmitButtons);
}

// Without a service the button offers linking, with one it shows the linked login. It also closes
// the confirmation and the loader, so a button from the pool starts clean.
void ServiceButtonView::UpdateService(const std::optional<UserServiceData>& service) {
    serviceData = service;
    // A linked login may come without a user name; then the service's own name is shown, as for
    // one that isn't linked.
    nameTextElement->SetText(service && !service->userName.empty() ? service->userName
                                                                   : LocalizationManager::GetText(localizationKeyName));
    if (service)
        unlinkTextElement->SetText(
            engine::Format(LocalizationManager::GetText(localizationKeyUnlink), service->userName));
    link->SetActive(!service);
    linked->SetActive(bool(service));
    HideSubmitButtons();
    HideLoader();
}

void ServiceButtonView::LinkService() {
    // A button that has a service already must not start a second link.
    if (!serviceData) LinkButtonClickEvent.Raise();
}

void ServiceButtonView::UnlinkService() {
    // The confirmation goes first, since handling the event may put the loader on this same
    // button.
    HideSubmitButtons();
    if (serviceData) UnlinkButtonClickEvent.Raise(*serviceData);
}

void SettingsWindow::Describe(ClassInfo<SettingsWindow>& c) {
    c.Base<Window>();
    FIELDS(c, buttonsContainer, serviceButtonTemplates);
}

void SettingsWindow::Open() {
    Window::Open();
    // The pools are made on the first opening and kept, one for each template, because buttons of
    // different services can't stand in for one another. PoolOf hands out pointers into this list,
    // which hold as long as nothing is added to it later.
    if (serviceButtonsPools.empty())
        for (const Ref<ServiceButtonView>& one : serviceButtonTemplates)
            serviceButtonsPools.emplace_back(one->serviceType,
                                             [this, one](SceneObject* parent) { return CreateButton(one, parent); });
    for (ServiceButtonsPool& pool : serviceButtonsPools) pool.FreeAll();
}

Ref<ServiceButtonView> SettingsWindow::CreateButton(const Ref<ServiceButtonView>& itsTemplate, SceneObject* parent) {
    const Ref<ServiceButtonView> button = Clone(*itsTemplate, parent);
    // The type is copied from the template, as the click event of a button that isn't linked
    // carries no service to read it from.
    button->LinkButtonClickEvent.Add(
        this, [this, type = itsTemplate->serviceType] { LinkServiceButtonClickEvent.Raise(type); });
    button->UnlinkButtonClickEvent.Add(
        this, [this](const UserServiceData& service) { UnlinkServiceButtonClickEvent.Raise(service); });
    return button;
}

SettingsWindow::ServiceButtonsPool* SettingsWindow::PoolOf(std::string_view type) {
    const auto found = std::ranges::find(serviceButtonsPools, type, &ServiceButtonsPool::serviceType);
    return found == serviceButtonsPools.end() ? nullptr : &*found;
}

// An empty id means the button of this type that has no service yet; any other id means the button
// with exactly that service. The result is empty if the type has no pool or no active button fits.
Ref<ServiceButtonView> SettingsWindow::FindButton(std::string_view type, std::string_view serviceId) {
    const ServiceButtonsPool* const pool = PoolOf(type);
    if (!pool) return {};
    return pool->FindActiveObject([&](const ServiceButtonView& button) {
        return serviceId.empty() ? !button.ServiceData()
                                 : button.ServiceData() && button.ServiceData()->id == serviceId;
    });
}

// Expects freed pools, as Open leaves them. With two types supported and two links of the first,
// the first type gets two linked buttons and the second gets one that offers linking. Links of a
// type that isn't supported aren't shown.
void SettingsWindow::UpdateServices(const SavedList<UserServiceData>& services,
                                    const std::vector<std::string>& supportedTypes) {
    for (const std::string& type : supportedTypes) {
        ServiceButtonsPool* const pool = PoolOf(type);
        // A supported type without a template has no button to clone and is passed over.
        if (!pool) continue;
        const auto add = [&](const std::optional<UserServiceData>& service) {
            pool->GetFreeOrCreateNew(buttonsContainer.Get())->UpdateService(service);
        };
        if (services)
            for (const UserServiceData& service : *services)
                if (service.type == type) add(service);
        // Added only when no link of the type was found, so each type shown has at least one
        // button.
        if (pool->GetActiveObjectsCount() == 0) add({});
    }
}

// Turns the button that offered linking into the linked one; if the type has no such button,
// nothing changes.
void SettingsWindow::AddService(const UserServiceData& service) {
    if (const Ref<ServiceButtonView> button = FindButton(service.type, "")) button->UpdateService(service);
}

void SettingsWindow::RemoveService(const UserServiceData& service) {
    const Ref<ServiceButtonView> button = FindButton(service.type, service.id);
    if (!button) return;
    ServiceButtonsPool& pool = *PoolOf(service.type);
    // Keeps at least one button for the type. With two links, the removed one's button goes back
    // to the pool; with one, it stays and offers linking again.
    if (pool.GetActiveObjectsCount() > 1)
        pool.FreeObject(button);
    else
        button->UpdateService({});
}

void SettingsWindow::StartLinkLoading(const std::string& type) {
    if (const Ref<ServiceButtonView> button = FindButton(type, "")) button->ShowLoader();
}
void SettingsWindow::FinishLinkLoading(const std::string& type) {
    if (const Ref<ServiceButtonView> button = FindButton(type, "")) button->HideLoader();
}
void SettingsWindow::StartUnlinkLoading(const UserServiceData& service) {
    if (const Ref<ServiceButtonView> button = FindButton(service.type, service.id)) button->ShowLoader();
}
void SettingsWindow::FinishUnlinkLoading(const UserServiceData& service) {
    if (const Ref<ServiceButtonView> button = FindButton(service.type, service.id)) button->HideLoader();
}

// ---- Leaving

void SignOutWindow::Describe(ClassInfo<SignOutWindow>& c) {
    c.Base<Window>();
    FIELDS(c, emailTextField, cancelButton, switchAccountButton, lockOutButton);
}

void SignOutWindow::Open() {
    // Each opening asks anew: a first click from an earlier visit must not count as the
    // confirmation now.
    hasAsked = false;
    SayOfLockOut("SignOut.LockOut");
    lockOutButton->Object().SetActive(Valleys::IsShared()); // at home nobody else comes in
    Window::Open();
}

bool SignOutWindow::IsSure() {
    SayOfLockOut("SignOut.LockOutSure");
    // Returns the old value and sets it to true in one step: the first call after opening gives
    // false, the later ones true.
    return std::exchange(hasAsked, true);
}

void SignOutWindow::SayOfLockOut(const char* key) {
    const auto text = lockOutButton->GetInChildren<UiTextLocalizer>(true);
    // The key comes first, because UpdateText reads it to find the new caption.
    text->localizationKey = key;
    text->UpdateText();
}

// ---- Who plays here

void AccountView::Describe(ClassInfo<AccountView>& c) {
    c.Base<Component>();
    c.Window();
    FIELDS(c, selectButton, removeButton, initial, emailTextElement, loader);
}

void AccountView::OnCreated() {
    // Both handlers read the member at the click, so a row from the pool reports the address it
    // shows now.
    selectButton->onClick.Add(this, [this] { AccountSelectButtonClickEvent.Raise(email); });
    removeButton->onClick.Add(this, [this] { AccountRemoveButtonClickEvent.Raise(email); });
}

void AccountView::SetEmail(const std::string& value) {
    email = value;
    emailTextElement->SetText(value);
    initial->SetText(engine::ToUpper(value.substr(0, 1)));
    // The row may come from the pool with its loader on and its remove button hidden.
    FinishLoading();
}

void AccountView::ShowLoading(bool value) {
    loader->SetActive(value);
    removeButton->Object().SetActive(!value); // the loader turns in its place
}

void AccountView::EnableButtons(bool value) {
    selectButton->SetInteractable(value);
    removeButton->SetInteractable(value);
}

void AccountSelectionWindow::Describe(ClassInfo<AccountSelectionWindow>& c) {
    c.Base<Window>();
    FIELDS(c, connectAccountButton, keepGardenButton, playGuestButton, viewAccountTemplate, viewAccountContainer,
           nobody);
}

void AccountSelectionWindow::Open() {
    Window::Open();
    viewAccountPool.FreeAll();
    // Refreshed after the rows are freed, so that it goes by the empty list; adding or removing a
    // row calls it again.
    ShowNobody();
    EnableButtons(true);
}

Ref<AccountView> AccountSelectionWindow::CreateView(SceneObject* parent) {
    const Ref<AccountView> view = Clone(*viewAccountTemplate, parent);
    const auto select = [this](const std::string& email) { SelectAccountButtonClickEvent.Raise(email); };
    const auto remove = [this](const std::string& email) { RemoveAccountButtonClickEvent.Raise(email); };
    view->AccountSelectButtonClickEvent.Add(this, select);
    view->AccountRemoveButtonClickEvent.Add(this, remove);
    return view;
}

// Compares exactly, capitals included, so callers must pass the address just as it was added. The
// row's own events do that.
Ref<AccountView> AccountSelectionWindow::ViewOf(const std::string& email) const {
    return viewAccountPool.FindActiveObject([&](const AccountView& view) { return view.Email() == email; });
}

void AccountSelectionWindow::AddSavedAccount(const std::string& email) {
    viewAccountPool.GetFreeOrCreateNew(viewAccountContainer.Get())->SetEmail(email);
    ShowNobody();
}

void AccountSelectionWindow::RemoveSavedAccount(const std::string& email) {
    if (const Ref<AccountView> view = ViewOf(email)) viewAccountPool.FreeObject(view);
    ShowNobody();
}

void AccountSelectionWindow::EnableButtons(bool value) {
    // Covers the window's three buttons and all rows, so nothing else looks ready to click while
    // one request runs.
    connectAccountButton->SetInteractable(value);
    keepGardenButton->SetInteractable(value);
    playGuestButton->SetInteractable(value);
    for (const Ref<AccountView>& view : viewAccountPool.GetAll()) view->EnableButtons(value);
}

void AccountSelectionWindow::StartAccountLoading(const std::string& email) {
    // Everything is disabled first and the loading row enabled afterwards; the other way round it
    // would be grey again. Clicks on that row are then left to the state to ignore while its
    // operation runs.
    EnableButtons(false);
    if (const Ref<AccountView> view = ViewOf(email)) {
        view->StartLoading();
        view->EnableButtons(true); // or the row that is loading would look grey, too
    }
}

void AccountSelectionWindow::FinishAccountLoading(const std::string& email) {
    // The row may be gone by now, but the other buttons have to be enabled all the same.
    if (const Ref<AccountView> view = ViewOf(email)) view->FinishLoading();
    EnableButtons(true);
}

// A registered account may go on as a guest, a guest may take the garden along to an account, and
// without an account neither button shows.
void AccountSelectionWindow::SetCurrentAccount(const Shared<Account>& account) {
    playGuestButton->Object().SetActive(account && account->IsRegistered());
    keepGardenButton->Object().SetActive(account && !account->IsRegistered());
}

void AccountSelectionWindow::SayWhoIsHere(bool hasGuest) {
    const auto text = nobody->Get<UiTextLocalizer>();
    text->localizationKey = hasGuest ? "Accounts.Waits" : "Accounts.Nobody";
    text->UpdateText();
}

void AccountSelectionWindow::StartGuestLoading() {
    // Disabling covers the guest button as well, which then shows its own loader;
    // FinishGuestLoading undoes the two in reverse.
    EnableButtons(false);
    playGuestButton->StartLoading();
}

void AccountSelectionWindow::FinishGuestLoading() {
    playGuestButton->FinishLoading();
    EnableButtons(true);
}

} // namespace QuillonSDK
