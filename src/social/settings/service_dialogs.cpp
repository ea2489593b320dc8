/*
 * Holds three small dialogs: a question with up to two buttons, the entry of name and avatar, and
 * a notice that closes itself. For the name, each typed character passes a filter, and OnApply
 * checks the whole name before it is saved. A refused name swaps the apply button for a locked one
 * until the text changes.
 */
#include "social/settings/service_dialogs.h"

#include "core/game/game_controller.h"
#include "core/timing/invoke_helper.h"
#include "data/language/language.h"
#include "engine/text/pieces.h"
#include "engine/text/regex.h"
#include "engine/text/unicode.h"
#include "persistence/player/input_block.h"
#include "persistence/storage_controller.h"
#include "server/words.h"
#include "social/censor/censor.h"
#include "social/friends/avatar_container.h"
#include "ui/popups/tooltips.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

// ---- A question

void ServiceDialog::Describe(ClassInfo<ServiceDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, titleText, mainText, plate, acceptButton, denyButton);
}

void ServiceDialog::OpenServiceDialog(PopupCallback callback, const std::string& title, const std::string& acceptText,
                                      const std::string& denyText, const std::string& text) {
    Open(std::move(callback), {});
    titleText->SetText(title);
    // With a plate but no text, the main text repeats the title and the plate is hidden. Both
    // elements are optional; the title and the two buttons are not.
    if (mainText) mainText->SetText(plate && text.empty() ? title : text);
    if (plate) plate->SetActive(!text.empty());
    Show(acceptButton, acceptText);
    Show(denyButton, denyText);
}

void ServiceDialog::Show(const Ref<engine::Button>& button, const std::string& text) {
    // An empty caption hides the button, so an empty denyText leaves a question with one answer.
    button->Object().SetActive(!text.empty());
    button->GetInChildren<engine::Text>(true)->SetText(text);
}

// ---- Name and face

void UserInputDialog::Describe(ClassInfo<UserInputDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, inputField, applyButton, applyLockedButton, AvatarsContainer, CharacterLimit);
    METHODS(c, OnApply, OnApplyLocked);
}

void UserInputDialog::WithName(Action<> then) {
    // Whoever has told a name goes on at once. Otherwise `then` runs only if the dialog is
    // accepted; closing it in another way drops the action.
    if (Save()->SavesData()->ib->isUserInputName) return then();
    Windows()->GetWindow(UIConstants::DIALOG_USER_INPUT)->Open([then](const PopupCallbackParameters& result) {
        // What it leads to is often a large window: not in the frame that saves the name.
        if (result.CallbackType == PopupCallbackType::Accepted) InvokeHelper::Invoke(then, NextFrame());
    });
}

void UserInputDialog::OnCreateDialog() {
    inputField->characterLimit = CharacterLimit;
    inputField->validate = &UserInputDialog::OnValidateInput;
    // Any change of the text brings the apply button back, as the refusal was for the former text.
    inputField->onChange.Add(this, [this](const std::string&) { SwitchCreateButtons(false); });
}

void UserInputDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    AvatarsContainer->UpdateContainer();
    const std::string name = Game()->GetUserInput("name");
    const bool hasToldName =
        Save()->SavesData()->ib->isUserInputName; // else it was made up: nobody wants to erase it first
    // A made-up name shows only as the placeholder, over an empty field; one the player has told
    // is put there for editing.
    inputField->SetPlaceholder(name.empty() ? Language::Get("PlayerNameDefault", "Common") : name);
    inputField->SetTextQuietly(hasToldName ? name : "");
    SwitchCreateButtons(false);
}

char32_t UserInputDialog::OnlyLetters(const std::string& text, int index, char32_t character) {
    std::string typed;
    engine::AppendUtf8(typed, character);
    // Tests the new character alone first, then the whole text with it. As in OnValidateInput, 0
    // refuses the character.
    return server::IsName(typed) ? OnValidateInput(text, index, character) : 0;
}

char32_t UserInputDialog::OnValidateInput(const std::string& text, int index, char32_t character) {
    static const engine::Regex twoBlanks("^ |  ");
    std::string typed;
    std::string_view rest = text;
    // Rebuilds the text as it would be after the insertion. The index counts characters, not
    // bytes, hence the walk through the UTF-8. A blank typed at index 4 of "Ann Lee" gives "Ann
    // Lee", which has two blanks in a row and is refused.
    for (int i = 0; i < index && !rest.empty(); ++i) engine::AppendUtf8(typed, engine::TakeCharacter(rest));
    engine::AppendUtf8(typed, character);
    typed += rest;
    const bool isLatin = Language::Get("input_filter", "Common") == "latin";
    // The name rule holds only where the language asks for Latin input, the blank rule everywhere.
    // A blank at the end passes here and is trimmed in OnApply.
    return (isLatin && !server::IsName(typed)) || twoBlanks.Matches(typed) ? 0 : character;
}

void UserInputDialog::SwitchCreateButtons(bool locked) {
    applyButton->Object().SetActive(!locked);
    applyLockedButton->Object().SetActive(locked);
}

void UserInputDialog::OnApplyLocked() {
    TextTooltipDialog::Explain(applyLockedButton->Object(), "Club.CantCreateBadWordsDescription", "Journal");
}

void UserInputDialog::OnApply() {
    std::string name(engine::Trim(inputField->GetText()));
    const std::string former = Game()->GetUserInput("name");
    // An empty field keeps the former name, so a player can accept the one that was made up.
    if (name.empty()) name = former;
    // Who was called like one of the village's people before that was minded, still is.
    const bool isTaken = name != former && server::IsVillagers(name);
    // The former name skips the villagers' check but not the one for bad words, which is left out
    // if there is no controller.
    if (const auto& words = BadWordController::Instance(); isTaken || (words && words->HasBadWord(name))) {
        SwitchCreateButtons(true);
        return OnApplyLocked();
    }
    // Taken before the first change and held to the end of the method, so it spans the name, the
    // avatar and SaveAll.
    const Hold together = Save()->SaveTogether();
    if (!name.empty()) {
        Game()->SetUserInput("name", name);
        // From now on WithName no longer asks.
        Save()->SavesData()->ib->isUserInputName = true;
    }
    AvatarsContainer->ApplyChanges();
    Save()->SaveAll(false);
    CloseWindow({PopupCallbackType::Accepted, name});
}

void FbIdIsCopyDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    const Action<> close(this, &FbIdIsCopyDialog::Close);
    // Needs no button: the dialog closes itself after the delay.
    CallLater(2, [close] { close(); });
}
