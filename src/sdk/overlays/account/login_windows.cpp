/*
 * The windows of the sign-in and the parts they are made of: buttons with loaders, the field for
 * the address, the stamps for the digits, the resend button with its countdown and the letter that
 * lies beside the window. They choose texts, show and hide things and check what is typed, but
 * send nothing to a server; what the player does goes out as events to which the states listen. A
 * submit button and the Enter key take the same path, which checks the input again before its
 * event is raised. The Start and Finish methods of a loading come in pairs and lock the window in
 * between.
 */
#include "sdk/overlays/account/login_windows.h"

#include "engine/device/device.h"
#include "engine/text/format.h"
#include "engine/text/regex.h"
#include "network/home_valley.h"
#include "network/valleys.h"
#include "sdk/overlays/account/service_windows.h"
#include "sdk/overlays/localization_manager.h"
#include "services/mail/letters.h"

#include <cmath>

namespace QuillonSDK {

// ---- Buttons

void ButtonView::Describe(ClassInfo<ButtonView>& c) {
    c.Base<Component>();
    c.Window(); // its parts have the names of its fields
    FIELDS(c, loader);
}

// The buttons are looked up and listened to on the first call only, so later calls add no second
// listener. The search includes hidden ones, since a button that is hidden now may be supported
// later.
void AuthView::UpdateServiceButtonVisibility(const std::vector<std::string>& supportedServices) {
    if (authButtons.empty()) { // it may never have been seen yet
        authButtons = Object().GetAllInChildren<AuthButtonView>(true);
        for (const Ref<AuthButtonView>& button : authButtons)
            button->OnClick().Add(
                this, [this, type = button->serviceType] { ConnectViaServiceButtonClickEvent.Raise(type); });
    }
    for (const Ref<AuthButtonView>& button : authButtons)
        button->Object().SetActive(std::ranges::count(supportedServices, button->serviceType) > 0);
    // Moving each button to the end in turn leaves them in the order of the list. With "a" and "b"
    // supported, "a" goes last, then "b" behind it, and the hidden ones stay in front.
    for (const std::string& type : supportedServices)
        for (const Ref<AuthButtonView>& button : authButtons)
            if (button->serviceType == type) button->Object().SetLastSibling();
}

// All buttons are locked while one service is busy, but only that one shows its loader.
void AuthView::ShowLoading(const std::string& serviceType, bool isLoading) {
    for (const Ref<AuthButtonView>& button : authButtons) {
        button->SetInteractable(!isLoading);
        if (button->serviceType == serviceType) {
            if (isLoading)
                button->StartLoading();
            else
                button->FinishLoading();
        }
    }
}

void ButtonWithCooldown::Describe(ClassInfo<ButtonWithCooldown>& c) {
    c.Base<Component>();
    c.Window();
    FIELDS(c, available, cooling, coolingTextFmt);
}

void ButtonWithCooldown::SetCooldown(int64_t seconds) {
    end = Clock::RealNow() + double(seconds);
    // The time left is never negative, so -1 differs from it and the next frame draws the button
    // anew, even if the same number was there before.
    shown = -1;
}

void ButtonWithCooldown::OnFrame() {
    // Rounded up, so that with 0.2 seconds left it still says 1 and the button only comes when the
    // time is really over. Below zero it stays at 0.
    const auto left = int64_t(std::max(0.0, std::ceil(end - Clock::RealNow())));
    // Puts the new number in place and compares the old one, so the texts are only made when the
    // second changes.
    if (std::exchange(shown, left) == left) return;
    available->Object().SetActive(left == 0);
    cooling->Object().SetActive(left > 0);
    // 75 seconds become "1:15" and 5 become "0:05"; that is then set into the translated sentence.
    cooling->SetText(engine::Format(LocalizationManager::GetText(coolingTextFmt),
                                    engine::Format("{0}:{1:D2}", left / 60, left % 60)));
}

// ---- Address or social login

void EmailOrFacebookWindow::Describe(ClassInfo<EmailOrFacebookWindow>& c) {
    c.Base<Window>();
    FIELDS(c, connectViaEmailButton, authView, title, hint, known);
}

// With the valley in the game there is no other device from which one could come back, and who loses this one has lost
// the garden, too.
const char* HowGardenIsKept(const char* elsewhere) { return HomeValley::IsRunning() ? "Connect.Home.Hint" : elsewhere; }

// Three cases: a kept garden on a valley elsewhere gets the ordinary title and hint, a kept garden
// on the game's own valley gets the title for new ones with the home hint, and a garden that isn't
// kept gets both texts for new ones. What happens to a known address is only told in the first
// case, and only to a guest with a garden.
void EmailOrFacebookWindow::SayWhatHappens(bool keepsGarden, bool guestHasGarden) {
    const bool isSafe = keepsGarden && !HomeValley::IsRunning();
    title->SetText(LocalizationManager::GetText(isSafe ? "Connect.Title" : "Connect.New.Title"));
    hint->SetText(LocalizationManager::GetText(keepsGarden ? HowGardenIsKept("Connect.Hint") : "Connect.New.Hint"));
    known->SetActive(isSafe && guestHasGarden);
}

// ---- The address

void EmailInputField::Describe(ClassInfo<EmailInputField>& c) {
    c.Base<Component>();
    FIELDS(c, valid, invalid);
}

void EmailInputField::OnCreated() {
    inputField()->onChange.Add(this, [this](const std::string&) {
        UpdateMarks();
        ValueChangedEvent.Raise();
    });
    inputField()->onSubmit.Add(this, [this](const std::string&) { SubmittedEvent.Raise(); });
}

std::string EmailInputField::GetText() const {
    std::string text = inputField()->GetText();
    text.erase(text.find_last_not_of(' ') + 1);
    return text.erase(0, text.find_first_not_of(' '));
}

void EmailInputField::SetText(const std::string& text) { inputField()->SetText(text); }

bool EmailInputField::IsTextValid() const {
    static const engine::Regex address("^[a-zA-Z0-9._%+-]+@[a-zA-Z0-9.-]+\\.[a-zA-Z]{2,}$");
    return address.Matches(GetText());
}

void EmailInputField::OnFrame() {
    if (std::exchange(isInputFocused, inputField()->IsFocused()) != isInputFocused) UpdateMarks();
}

// While the player writes, or when the field is empty, neither mark is seen; otherwise exactly one
// is.
void EmailInputField::UpdateMarks() {
    const bool isWritten = !GetText().empty() && !inputField()->IsFocused();
    valid->SetActive(isWritten && IsTextValid());
    invalid->SetActive(isWritten && !IsTextValid());
}

void LoginWithEmailWindow::Describe(ClassInfo<LoginWithEmailWindow>& c) {
    c.Base<Window>();
    FIELDS(c, emailInputField, cancelButton, submitEmailButton, defaultTitle, hint, linkTokenErrorTitle, promise,
           linkTokenErrorTextElement, linkTokenErrorTextKeyFmt, authView);
}

void LoginWithEmailWindow::OnCreated() {
    for (Event<>* sent : {&submitEmailButton->OnClick(), &emailInputField->SubmittedEvent})
        sent->Add(this, [this] {
            // Enter gets here even when the button is locked, so the address is checked again.
            // What goes out is the trimmed text.
            if (emailInputField->IsTextValid()) SubmitEmailButtonClickEvent.Raise(emailInputField->GetText());
        });
    emailInputField->ValueChangedEvent.Add(
        this, [this] { submitEmailButton->SetInteractable(emailInputField->IsTextValid()); });
}

// Clears what an earlier visit left behind. A state that has an address or a better hint must set
// it after this, or it would be lost.
void LoginWithEmailWindow::Open() {
    Window::Open();
    emailInputField->SetText("");
    submitEmailButton->SetInteractable(false);
    hint->SetText(LocalizationManager::GetText(Valleys::manners.hasMail ? "Email.Hint" : "Email.HostHint"));
}

void LoginWithEmailWindow::SayWhatHappens(bool keepsGarden) {
    hint->SetText(LocalizationManager::GetText(keepsGarden ? HowGardenIsKept("Connect.Known") : "Connect.New.Hint"));
}

// The service type is first put into the key and only then is the key translated, so each social
// login needs a text of its own. Without a token the ordinary title comes back.
void LoginWithEmailWindow::UpdateLinkTokenErrorStatus(const std::optional<AuthLinkToken>& linkToken) {
    defaultTitle->SetActive(!linkToken);
    linkTokenErrorTitle->SetActive(bool(linkToken));
    if (linkToken)
        linkTokenErrorTextElement->SetText(
            LocalizationManager::GetText(engine::Format(linkTokenErrorTextKeyFmt, linkToken->serviceType)));
}

void LoginWithEmailWindow::UpdateBackButtonVisibility(bool value) {
    // Beside the social logins; alone it would say what the header's button says.
    cancelButton->Object().SetActive(value && authView->Object().IsActiveSelf());
    // Needs the social logins hidden, while the cancel button needs them shown, so the two never
    // stand in their common place together.
    promise->SetActive(Valleys::manners.hasMail && !authView->Object().IsActiveSelf());
}

void LoginWithEmailWindow::EnableButtons(bool value) {
    emailInputField->SetInteractable(value);
    cancelButton->SetInteractable(value);
    // When the loading ends, the button only comes back if the address is still a valid one.
    submitEmailButton->SetInteractable(value && emailInputField->IsTextValid());
}

void LoginWithEmailWindow::StartEmailSubmitLoading() {
    EnableButtons(false);
    submitEmailButton->StartLoading();
}

void LoginWithEmailWindow::FinishEmailSubmitLoading() {
    submitEmailButton->FinishLoading();
    EnableButtons(true);
}

// ---- The digits

void CodeInputField::Describe(ClassInfo<CodeInputField>& c) {
    c.Base<Component>();
    c.Window();
    FIELDS(c, inputField, stamps, digit, next, hole);
}

void CodeInputField::OnCreated() {
    inputField->onChange.Add(this, &CodeInputField::ShowCode);
    inputField->onSubmit.Add(this, [this](const std::string&) { SubmittedEvent.Raise(); });
}

// The text is set quietly, so the stamps are redrawn by hand. That also raises ValueChangedEvent,
// which locks the submit button again.
void CodeInputField::ClearCode() {
    inputField->SetTextQuietly("");
    ShowCode("");
    if (!engine::Device::HasScreenKeyboard()) inputField->Focus(); // a keyboard that covers things comes when asked for
}

void CodeInputField::SetLength(size_t digits) {
    // GetCode returns the digits as an int64_t, and 18 is the greatest length at which every
    // number fits.
    digits = std::clamp<size_t>(digits, 6, 18); // whatever the server says
    // The same length leaves everything alone, also what has been typed.
    if (digits == stamps.size()) return;
    // The row is found through the first stamp, which is also the pattern for new ones, so the
    // scene must bring at least one. At least six remain, so it is never destroyed.
    SceneObject* const row = stamps.front()->Object().Parent();
    for (; stamps.size() > digits; stamps.pop_back()) stamps.back()->Object().Destroy();
    while (stamps.size() < digits) {
        stamps.push_back(Clone(*stamps.front(), row));
        stamps.back()->Object().SetName("stamp" + std::to_string(stamps.size()));
    }
    // Each stamp gets its share of the row less a gap of 10, but is at most 82 wide and keeps its
    // shape of 82 to 102. In a row of 600, six digits have 100 each and the stamps are 82 by 102;
    // twelve have 50 each and the stamps are 40 wide and about 50 high.
    const float room = engine::RectTransform::Of(row)->Width() / float(digits), width = std::min(82.0f, room - 10);
    for (const Ref<engine::Image>& stamp : stamps)
        engine::RectTransform::Of(&stamp->Object())->SetSize({width, width * 102 / 82});
    inputField->characterLimit = int(digits);
    // Digits typed for the old length make no sense in the new one, and new stamps have to be
    // drawn.
    ClearCode();
}

// With "12" in six stamps the first two show their digits, the third is marked as next and three
// are holes. When all are filled, none is marked. The event comes last, when the stamps are up to
// date.
void CodeInputField::ShowCode(std::string code) {
    for (size_t i = 0; i < stamps.size(); ++i) {
        stamps[i]->SetSprite(i < code.size() ? digit : i == code.size() ? next : hole);
        stamps[i]->GetInChildren<engine::Text>(true)->SetText(i < code.size() ? code.substr(i, 1) : "");
    }
    ValueChangedEvent.Raise();
}

void CodeEnteringWindow::Describe(ClassInfo<CodeEnteringWindow>& c) {
    c.Base<Window>();
    FIELDS(c, cancelButton, submitCodeButton, codeInputField, emailTextField, resendCodeButton, title, moreDigits,
           sentTo, askHost);
}

void CodeEnteringWindow::OnCreated() {
    for (Event<>* sent : {&submitCodeButton->OnClick(), &codeInputField->SubmittedEvent})
        sent->Add(this, [this] {
            // Enter also comes with too few digits, so the length is checked here and not only by
            // the button's lock.
            if (codeInputField->IsCodeValid()) SubmitCodeButtonClickEvent.Raise(codeInputField->GetCode());
        });
    codeInputField->ValueChangedEvent.Add(this, &CodeEnteringWindow::UpdateSubmitButtonInteractibity);
}

// Searches from the root, since the letter isn't a part of the window, and among hidden objects
// too, since WaitFor hides it when there is no address. Where there is none, callers get null and
// must check.
static Ref<CodeLetter> LetterBeside(const Window& window) {
    return window.Object().Root().GetInChildren<CodeLetter>(true);
}

void CodeEnteringWindow::Open() {
    Window::Open();
    codeInputField->ClearCode();
}

// An empty address puts the letter away, so it doesn't lie about once the digits are no longer
// asked for.
void CodeEnteringWindow::OnDisabled() {
    Window::OnDisabled();
    if (const Ref<CodeLetter> letter = LetterBeside(*this)) letter->WaitFor("", codeInputField);
}

void CodeEnteringWindow::UpdateEmail(const std::string& email, bool byHost) {
    sentTo->SetActive(!byHost);
    askHost->SetActive(byHost);
    emailTextField->SetText(email);
    // The letter must wait for the very address to which this request belongs; from here on it
    // looks for its digits.
    if (const Ref<CodeLetter> letter = LetterBeside(*this)) letter->WaitFor(email, codeInputField);
}

void CodeEnteringWindow::SetLength(size_t digits) {
    title->SetActive(digits == 6);
    moreDigits->SetActive(digits != 6);
    codeInputField->SetLength(digits);
}

void CodeEnteringWindow::SetLoading(bool value) {
    // Kept in a field because a change of the digits also updates the submit button; without it,
    // clearing or filling the field could unlock the button in the middle of a request.
    isLoading = value;
    cancelButton->SetInteractable(!value);
    codeInputField->SetInteractable(!value);
    UpdateSubmitButtonInteractibity();
}

void CodeEnteringWindow::UpdateSubmitButtonInteractibity() {
    submitCodeButton->SetInteractable(!isLoading && codeInputField->IsCodeValid());
}

// Sending again and submitting lock the same things through SetLoading; they differ only in the
// button that shows the loader.
void CodeEnteringWindow::StartCodeResendLoading() {
    SetLoading(true);
    resendCodeButton->ShowLoader();
}

void CodeEnteringWindow::FinishCodeResendLoading() {
    SetLoading(false);
    resendCodeButton->HideLoader();
}

void CodeEnteringWindow::StartCodeSubmitLoading() {
    SetLoading(true);
    submitCodeButton->StartLoading();
}

void CodeEnteringWindow::FinishCodeSubmitLoading() {
    SetLoading(false);
    submitCodeButton->FinishLoading();
}

void CodeLetter::Describe(ClassInfo<CodeLetter>& c) {
    c.Base<Component>();
    c.Window();
    FIELDS(c, letter, code);
    METHODS(c, TypeCode);
}

// Forgets the digits seen last, so that a letter shows up again even if it has the same ones. The
// letter itself stays hidden until OnFrame finds some, and without an address the whole object is
// off.
void CodeLetter::WaitFor(const std::string& address, const Ref<CodeInputField>& field) {
    email = address;
    codeInputField = field;
    digits.clear();
    letter->SetActive(false);
    Object().SetActive(!address.empty());
}

void CodeLetter::OnFrame() {
    const std::optional<std::string> newest = Letters::DigitsFor(email);
    // Does nothing until there is a letter, and nothing again while its digits are the ones
    // already shown.
    if (!newest || *newest == digits) return;
    digits = *newest;
    // A space after the third digit makes them easier to read: "123456" is shown as "123 456". The
    // digits that are typed in have no space.
    code->SetText(digits.substr(0, 3) + " " + digits.substr(3));
    letter->SetActive(false); // off and on, so that a newer letter comes in as the first did
    letter->SetActive(true);
}

void CodeLetter::TypeCode() {
    // Whoever has read that other digits were wrong is sent to look at it again.
    if (const Ref<ErrorWindow> error = Object().Root().GetInChildren<ErrorWindow>()) error->OnEscape();
    // Only fills the field, as if the player had typed; he still submits the digits himself.
    if (codeInputField) codeInputField->SetCode(digits);
}

// ---- The end of a sign-in

void SuccessfulConnectionWindow::Describe(ClassInfo<SuccessfulConnectionWindow>& c) {
    c.Base<Window>();
    FIELDS(c, acceptButton, title, waits);
}

std::string WhereGuestWaits() {
    return engine::Format(LocalizationManager::GetText("Success.Waits"),
                          LocalizationManager::GetText("Accounts.Guest"));
}

// The line about the waiting garden needs both: the player has left the guest, and the guest had a
// garden.
void SuccessfulConnectionWindow::SayWhereOneIs(bool isElsewhere, bool guestHasGarden) {
    title->SetText(LocalizationManager::GetText(isElsewhere ? "Success.Here" : "Success.Title"));
    waits->SetText(WhereGuestWaits());
    waits->Object().SetActive(isElsewhere && guestHasGarden);
}

void SuccessfulConnectionWindow::SayWhoIsOut() {
    title->SetText(LocalizationManager::GetText("Success.LockedOut"));
    // The window may have told of a waiting guest before, so the line is hidden here explicitly.
    waits->Object().SetActive(false);
}

void SyncAccountWindow::Describe(ClassInfo<SyncAccountWindow>& c) {
    c.Base<Window>();
    FIELDS(c, aproveButton, rejectButton, titleText, userNameText, userProperiesTexts, switchLocalizationKey,
           upgradeLocalizationKey, switchIcon, upgradeIcon);
}

void SyncAccountWindow::SetSyncAccountData(const SyncAccountData& data) {
    const std::string title =
        LocalizationManager::GetText(data.isUpgrade ? upgradeLocalizationKey : switchLocalizationKey);
    // The brackets are escaped, since otherwise they would mean any one of the letters between
    // them. A title without "[email]" stays as it is.
    static const engine::Regex email("\\[email\\]");
    titleText->SetText(email.Replace(title, [&](const engine::Regex::Match&) { return data.email; }));
    // Without progress an empty one stands in, so the lines below need no check of their own and
    // hide what has nothing to say.
    const CustomUserProgress progress = data.progress ? *data.progress : CustomUserProgress();
    userNameText->Object().SetActive(!progress.userName.empty());
    userNameText->SetText(progress.userName);
    // The window has a fixed number of lines: with three lines and two properties the third is
    // hidden, and with four properties the fourth isn't shown.
    for (size_t i = 0; i < userProperiesTexts.size(); ++i) {
        const bool isThere = i < progress.properties.size();
        userProperiesTexts[i]->Object().SetActive(isThere);
        if (isThere)
            userProperiesTexts[i]->SetText(progress.properties[i].localizedName + ": " + progress.properties[i].value);
    }
    switchIcon->SetActive(!data.isUpgrade);
    upgradeIcon->SetActive(data.isUpgrade);
}

} // namespace QuillonSDK
