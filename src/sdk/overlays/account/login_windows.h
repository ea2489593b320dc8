#pragma once
#include "engine/ui/input_field.h"
#include "sdk/account/auth_controller.h"
#include "sdk/overlays/framework/window.h"

// How somebody signs in: by an address and the digits that are sent there, or by a social login.
namespace QuillonSDK {

// A button on which something turns while one waits for what it has begun.
class ButtonView : public Component {
public:
    static void Describe(ClassInfo<ButtonView>& c);
    Event<>& OnClick() const { return Get<engine::Button>()->onClick; }
    void SetInteractable(bool value) { Get<engine::Button>()->SetInteractable(value); }
    void StartLoading() { loader->SetActive(true); }
    void FinishLoading() { loader->SetActive(false); }

private:
    Ref<SceneObject> loader;
};

class AuthButtonView : public ButtonView {
public:
    static void Describe(ClassInfo<AuthButtonView>& c) {
        c.Base<ButtonView>();
        FIELDS(c, serviceType);
    }
    std::string serviceType;
};

// One button for each social login that the game knows.
class AuthView : public Component, public IAuthView {
public:
    static void Describe(ClassInfo<AuthView>& c) { c.Base<Component>(); }
    void UpdateVisibility(bool visible) override { Object().SetActive(visible); }
    void UpdateServiceButtonVisibility(const std::vector<std::string>& supportedServices) override;
    void StartServiceAuthLoading(const std::string& serviceType) override { ShowLoading(serviceType, true); }
    void FinishServiceAuthLoading(const std::string& serviceType) override { ShowLoading(serviceType, false); }

private:
    void ShowLoading(const std::string& serviceType, bool isLoading);
    std::vector<Ref<AuthButtonView>> authButtons;
};

// Address or social login?
class EmailOrFacebookWindow : public Window {
public:
    static void Describe(ClassInfo<EmailOrFacebookWindow>& c);
    Event<>& ConnectViaEmailButtonClickEvent() const { return connectViaEmailButton->onClick; }
    void EnableButtons(bool value) { connectViaEmailButton->SetInteractable(value); }
    const Ref<QuillonSDK::AuthView>& AuthView() const { return authView; }
    void SayWhatHappens(bool keepsGarden, bool guestHasGarden); // to the garden of the guest who plays

private:
    Ref<engine::Button> connectViaEmailButton;
    Ref<QuillonSDK::AuthView> authView;
    Ref<engine::Text> title, hint;
    Ref<SceneObject> known; // what happens if the address has a garden already
};

// Beside the field for the address: says whether it can be one, once nobody writes any more.
class EmailInputField : public Component {
public:
    static void Describe(ClassInfo<EmailInputField>& c);
    std::string GetText() const; // without the spaces that keyboards leave around it
    void SetText(const std::string& text);
    bool IsTextValid() const;
    void SetInteractable(bool value) { inputField()->SetInteractable(value); }
    Event<> ValueChangedEvent, SubmittedEvent; // the second by Enter

    void OnCreated() override;
    void OnEnabled() override { UpdateMarks(); }
    void OnFrame() override;

private:
    Ref<engine::InputField> inputField() const { return Get<engine::InputField>(); }
    void UpdateMarks();
    Ref<SceneObject> valid, invalid;
    bool isInputFocused = false;
};

class LoginWithEmailWindow : public Window {
public:
    static void Describe(ClassInfo<LoginWithEmailWindow>& c);
    Event<>& CancelButtonClickEvent() const { return cancelButton->onClick; }
    Event<std::string> SubmitEmailButtonClickEvent; // with what can be an address
    void UpdateEmail(const std::string& email) { emailInputField->SetText(email); }
    // A social login that belongs to nobody yet: then it is asked whose it is.
    void UpdateLinkTokenErrorStatus(const std::optional<AuthLinkToken>& linkToken);
    void UpdateBackButtonVisibility(bool value);
    void SayWhatHappens(bool keepsGarden);
    void StartEmailSubmitLoading();
    void FinishEmailSubmitLoading();
    void EnableButtons(bool value);
    const Ref<QuillonSDK::AuthView>& AuthView() const { return authView; }

    void Open() override;
    void OnCreated() override;

private:
    Ref<EmailInputField> emailInputField;
    Ref<engine::Button> cancelButton;
    Ref<ButtonView> submitEmailButton;
    Ref<SceneObject> defaultTitle, linkTokenErrorTitle, promise; // the promise has the cancel button's place
    Ref<engine::Text> hint, linkTokenErrorTextElement;
    std::string linkTokenErrorTextKeyFmt; // {0}: the social login
    Ref<QuillonSDK::AuthView> authView;
};

// Stamps to fill, each with a digit. What is typed goes into a field that nobody sees.
class CodeInputField : public Component {
public:
    static void Describe(ClassInfo<CodeInputField>& c);
    void SetLength(size_t digits); // six, unless somebody has guessed a lot
    int64_t GetCode() const { return std::atoll(inputField->GetText().c_str()); }
    bool IsCodeValid() const { return inputField->GetText().size() == stamps.size(); }
    void SetCode(const std::string& code) { inputField->SetText(code); }
    void ClearCode();
    void SetInteractable(bool value) { inputField->SetInteractable(value); }
    Event<> ValueChangedEvent, SubmittedEvent;
    void OnCreated() override;

private:
    void ShowCode(std::string code);
    Ref<engine::InputField> inputField;
    std::vector<Ref<engine::Image>> stamps; // their texts are on them
    Ref<engine::Sprite> digit, next, hole;
};

// May be pressed again only after a while, and says how long that lasts.
class ButtonWithCooldown : public Component {
public:
    static void Describe(ClassInfo<ButtonWithCooldown>& c);
    Event<>& OnClick() const { return available->OnClick(); }
    void SetCooldown(int64_t seconds);
    void ShowLoader() { available->StartLoading(); }
    void HideLoader() { available->FinishLoading(); }
    void OnFrame() override;

private:
    Ref<ButtonView> available;
    Ref<engine::Text> cooling;
    std::string coolingTextFmt; // the key of "Again in {0}"
    double end = 0;             // on the clock that also runs while the player reads his mail
    int64_t shown = -1;
};

class CodeEnteringWindow : public Window {
public:
    static void Describe(ClassInfo<CodeEnteringWindow>& c);
    Event<>& CancelButtonClickEvent() const { return cancelButton->onClick; }
    Event<int64_t> SubmitCodeButtonClickEvent;
    Event<>& ResendCodeButtonClickEvent() const { return resendCodeButton->OnClick(); }
    void UpdateEmail(const std::string& email, bool byHost);
    void SetLength(size_t digits);
    void ClearCode() { codeInputField->ClearCode(); }
    void SetCodeResendCooldown(int64_t seconds) { resendCodeButton->SetCooldown(seconds); }
    void StartCodeResendLoading();
    void FinishCodeResendLoading();
    void StartCodeSubmitLoading();
    void FinishCodeSubmitLoading();

    void Open() override;
    void OnCreated() override;
    void OnDisabled() override;

private:
    void SetLoading(bool value);
    void UpdateSubmitButtonInteractibity();
    Ref<engine::Button> cancelButton;
    Ref<ButtonView> submitCodeButton;
    Ref<CodeInputField> codeInputField;
    Ref<engine::Text> emailTextField;
    Ref<SceneObject> title, moreDigits;
    Ref<SceneObject> sentTo, askHost; // where the digits are
    Ref<ButtonWithCooldown> resendCodeButton;
    bool isLoading = false;
};

// A letter with digits that couldn't leave the house, since the valley lives in the game: it lies beside the window,
// and a tap types them in.
class CodeLetter : public Component {
public:
    static void Describe(ClassInfo<CodeLetter>& c);
    void WaitFor(const std::string& address, const Ref<CodeInputField>& field);
    void TypeCode();
    void OnFrame() override;

private:
    Ref<SceneObject> letter;
    Ref<engine::Text> code;
    Ref<CodeInputField> codeInputField;
    std::string email, digits;
};

std::string WhereGuestWaits(); // whose garden was left for this one
// The key that says what an address is good for: `elsewhere` but for the game's own valley.
const char* HowGardenIsKept(const char* elsewhere);

// The postmark comes down on the card.
class SuccessfulConnectionWindow : public Window {
public:
    static void Describe(ClassInfo<SuccessfulConnectionWindow>& c);
    Event<>& AcceptButtonClickEvent() const { return acceptButton->onClick; }
    // Than in the garden of the guest who has signed in, and which waits if he had one.
    void SayWhereOneIs(bool isElsewhere, bool guestHasGarden);
    void SayWhoIsOut(); // all other devices

private:
    Ref<engine::Button> acceptButton;
    Ref<engine::Text> title, waits;
};

// Whose garden is taken over, for games that ask first.
class SyncAccountWindow : public Window {
public:
    static void Describe(ClassInfo<SyncAccountWindow>& c);
    Event<>& ApproveButtonClickEvent() const { return aproveButton->onClick; }
    Event<>& RejectButtonClickEvent() const { return rejectButton->onClick; }
    void SetSyncAccountData(const SyncAccountData& syncAccountData);

private:
    Ref<engine::Button> aproveButton, rejectButton;
    Ref<engine::Text> titleText, userNameText;
    std::vector<Ref<engine::Text>> userProperiesTexts;
    std::string switchLocalizationKey, upgradeLocalizationKey;
    Ref<SceneObject> switchIcon, upgradeIcon;
};

} // namespace QuillonSDK
