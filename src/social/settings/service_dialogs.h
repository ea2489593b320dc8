#pragma once
#include "engine/ui/control.h"
#include "engine/ui/input_field.h"
#include "ui/windows/base_dialog.h"

class AvatarContainer;

// A question with a title, a few words and up to two buttons.
class ServiceDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<ServiceDialog>& c);
    // What is left out isn't there.
    void OpenServiceDialog(PopupCallback callback, const std::string& title, const std::string& acceptText,
                           const std::string& denyText = {}, const std::string& mainText = {});

private:
    static void Show(const Ref<engine::Button>& button, const std::string& text);
    Ref<engine::Text> titleText, mainText;
    Ref<SceneObject> plate; // for the title: without more words that stands on the board itself
    Ref<engine::Button> acceptButton, denyButton;
};

// Name and face of the player. Closes with Accepted and the name.
class UserInputDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<UserInputDialog>& c);
    // For what others see: at once if he has told his name, else when he has; never if he won't.
    static void WithName(Action<> then);
    void OnApply();
    void OnApplyLocked(); // says what is wrong with the name
    void OnOpen(const Params& param) override;
    void OnCreateDialog() override;

    // Asked about each character before it goes in: answers it, or 0. Who reads Latin letters gets letters and digits
    // only.
    static char32_t OnValidateInput(const std::string& text, int index, char32_t character);
    static char32_t OnlyLetters(const std::string& text, int index, char32_t character);

private:
    void SwitchCreateButtons(bool locked);
    Ref<engine::InputField> inputField;
    Ref<engine::Button> applyButton, applyLockedButton;
    Ref<::AvatarContainer> AvatarsContainer;
    int CharacterLimit = 15;
};

// "Copied." It goes by itself and disturbs nobody.
class FbIdIsCopyDialog : public BaseDialog {
public:
    void OnOpen(const Params& param) override;
    void TrackWindowOpen() override {}
};
