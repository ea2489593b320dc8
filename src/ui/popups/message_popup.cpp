/*
 * Fills a one-button window with the texts of a message chosen by its type. Open lets a message in
 * only while the window is closed; OnOpen then finds the type's row in the table, sets the
 * description and leaves title and button to OpenPopup. TextOf turns each key into text. A row
 * with a time also starts a routine that closes the window.
 */
#include "ui/popups/message_popup.h"

#include "data/language/language.h"

void SimplePopupDialog::Describe(ClassInfo<SimplePopupDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, titleTextElement, buttonTextElement);
    c.Field("skinImage", &SimplePopupDialog::SkinImage);
}

void SimplePopupDialog::OpenPopup(const std::string& titleText, const std::string& buttonText) {
    if (titleTextElement && !titleText.empty()) titleTextElement->SetText(titleText);
    if (buttonTextElement && !buttonText.empty()) buttonTextElement->SetText(buttonText);
}

namespace {

struct Message {
    TypeMessage type;
    const char *description, *title, *button;
    bool mayLackLetters = false; // shown before the fonts of all languages are there
    float passes = 0;            // closes by itself after so many seconds: what was bought is to be seen next
};
// Give a new type its row here: for a type without one, OnOpen leaves the window's texts as they
// are.
constexpr Message messages[] = {
    {TypeMessage::CheckConnection, "LostConnectionPopup.CheckConnection", "LostConnectionPopup.Title.CheckConnection",
     "LostConnectionPopup.TryAgain", true},
    {TypeMessage::FirstLoad, "LostConnectionPopup.FirstLoad", "LostConnectionPopup.Title.InternetRequired",
     "LostConnectionPopup.TryAgain", true},
    {TypeMessage::CheckConnectionFB, "LostConnectionPopup.CheckConnectionFB",
     "LostConnectionPopup.Title.InternetRequired", "LostConnectionPopup.OK"},
    {TypeMessage::WaitForIAPInitialized, "LostConnectionPopup.IAPInitFailed",
     "LostConnectionPopup.Title.CheckConnection", "LostConnectionPopup.OK"},
    {TypeMessage::IAPSuccessful, "CommonPopup.IAPSuccessful", "CommonPopup.IAPSuccessful.Title",
     "LostConnectionPopup.OK", false, 2},
    {TypeMessage::ActionRequireNetwork, "CommonPopup.NeedInternet", "LostConnectionPopup.Title.InternetRequired",
     "LostConnectionPopup.OK"},
    {TypeMessage::InsufficientMemory, "InsufficientMemory.Text", "LostConnectionPopup.Title.Memory",
     "LostConnectionPopup.OK"},
    {TypeMessage::ReadOnlyFolder, "ReadOnlyFolder.Text", "ReadOnlyFolder.Title", "LostConnectionPopup.OK"},
    {TypeMessage::NewerVersionPlayed, "NewerVersionPlayed.Text", "NewerVersionPlayed.Title", "LostConnectionPopup.OK"},
    {TypeMessage::PurchaseIsComing, "PurchaseIsComing.Text", "PurchaseIsComing.Title", "LostConnectionPopup.OK"},
};

} // namespace

void SuccessDialog::Describe(ClassInfo<SuccessDialog>& c) {
    c.Base<SimplePopupDialog>();
    FIELDS(c, descriptionTextElement);
}

void SuccessDialog::Open(PopupCallback onClose, Params param) {
    // A message that is ignored is dropped together with its callback, which is not called.
    if (IsClosed()) SimplePopupDialog::Open(std::move(onClose), std::move(param));
}

void SuccessDialog::OnOpen(const Params& param) {
    const TypeMessage type = param.Or(0, TypeMessage::CheckConnection);
    const auto message =
        std::find_if(std::begin(messages), std::end(messages), [type](const Message& m) { return m.type == type; });
    if (message == std::end(messages)) return;
    // In the order of `place`: description, title, button. They are the same for every type, so
    // FirstLoad too falls back to the words about checking the connection.
    const char* const fallbacks[] = {"LostConnectionPopup.CheckConnection.Default",
                                     "LostConnectionPopup.Title.CheckConnection.Default",
                                     "LostConnectionPopup.TryAgain.Default"};
    const auto text = [&](const char* key, int place) {
        return TextOf(key, message->mayLackLetters ? fallbacks[place] : nullptr);
    };
    descriptionTextElement->SetText(text(message->description, 0));
    OpenPopup(text(message->title, 1), text(message->button, 2));
    // A timer may be left from the opening before. If a purchase message is closed by hand after
    // one of its two seconds, that timer would otherwise close the next message a second later.
    passing.Stop();
    if (message->passes > 0) passing = StartRoutine(CloseAfter(message->passes));
}

Routine SuccessDialog::CloseAfter(float seconds) {
    co_await Seconds(seconds);
    // The player may have closed the window during the wait.
    if (IsOpened()) Close();
}

std::string SuccessDialog::TextOf(const char* key, const char* fallbackKey) const {
    std::string text = Language::Get(key, "Predefined");
    // The description's font is asked for title and button as well. Each text is judged alone, so
    // one may fall back while another stays.
    if (fallbackKey && !descriptionTextElement->HasCharacters(text)) return Language::Get(fallbackKey, "Predefined");
    return text;
}
