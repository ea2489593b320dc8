/*
 * Puts a question to the player and brings back the answer. Ask stores the callbacks in an event
 * before it opens the window; a button, or the window being hidden, then raises that event once.
 */
#include "sdk/overlays/account/service_windows.h"

#include "engine/text/format.h"
#include "sdk/overlays/localization_manager.h"

namespace QuillonSDK {

void ErrorWindow::Describe(ClassInfo<ErrorWindow>& c) {
    c.Base<Window>();
    FIELDS(c, closeButton, errorCodeTextElement, errorCodeDescriptionTextElement);
}

void ErrorWindow::OnCreated() {
    closeButton->onClick.Add([this] {
        Close();
        closed.RaiseOnce();
    });
}

void ErrorWindow::OnDisabled() {
    Window::OnDisabled();
    if (Object().IsPresent()) closed.RaiseOnce();
}

void ErrorWindow::Ask(Action<> callback) {
    closed.Add(std::move(callback));
    Open();
}

// Code 7 as "Title" looks for "ErrorWindow.Title.ErrorCode7"; without that key, the text of
// "ErrorWindow.Title.Unknown" is used with 7 put in.
static std::string WordsFor(const char* part, int errorCode) {
    const std::string key = engine::Format("ErrorWindow.{0}.ErrorCode{1}", part, errorCode);
    if (LocalizationManager::HasKey(key)) return LocalizationManager::GetText(key);
    return engine::Format(LocalizationManager::GetText(engine::Format("ErrorWindow.{0}.Unknown", part)), errorCode);
}

void ErrorWindow::UpdateText(int errorCode, const std::string& message) {
    errorCodeTextElement->SetText(WordsFor("Title", errorCode));
    // Code 0 shows the message as it came, though the title still goes by the code.
    errorCodeDescriptionTextElement->SetText(errorCode ? WordsFor("Description", errorCode) : message);
}

void NoConnectionWindow::Describe(ClassInfo<NoConnectionWindow>& c) {
    c.Base<Window>();
    FIELDS(c, retryButton, closeButton);
}

void NoConnectionWindow::OnCreated() {
    retryButton->onClick.Add([this] { Answer(WindowCallbackType::Retry); });
    closeButton->onClick.Add([this] { Answer(WindowCallbackType::Close); });
}

void NoConnectionWindow::OnDisabled() {
    Window::OnDisabled();
    // Answer closes before it raises, so Retry depends on this condition: raised during that
    // Close, the event would report Close instead.
    if (Object().IsPresent()) answered.RaiseOnce(WindowCallbackType::Close);
}

void NoConnectionWindow::Ask(Action<> retry, Action<> close) {
    // Set at each Ask, since an earlier one may have left the button the other way.
    closeButton->Object().SetActive(close.IsSet());
    answered.Add([retry, close](WindowCallbackType type) {
        if (type == WindowCallbackType::Retry)
            retry();
        else
            close();
    });
    Open();
}

void NoConnectionWindow::Answer(WindowCallbackType type) {
    // Closing comes first because a retry may fail and ask again; closing afterwards would shut
    // the new question.
    Close();
    answered.RaiseOnce(type);
}

} // namespace QuillonSDK
