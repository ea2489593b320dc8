#pragma once
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "ui/windows/base_dialog.h"
#include "ui/windows/type_message.h"

// A window with a title and one button.
class SimplePopupDialog : public BaseDialog {
public:
    static void Describe(ClassInfo<SimplePopupDialog>& c);
    void OnOpen(const Params& param) override {}
    // Fills it; an empty text changes nothing.
    void OpenPopup(const std::string& titleText, const std::string& buttonText);

protected:
    Ref<engine::Text> titleTextElement, buttonTextElement;
    Ref<engine::Image> SkinImage;
};

// Tells what went wrong with the connection, a purchase or the device, or that a purchase went well. Open it with the
// TypeMessage; while it is on the screen, further messages are ignored.
class SuccessDialog : public SimplePopupDialog {
public:
    static void Describe(ClassInfo<SuccessDialog>& c);
    using SimplePopupDialog::Open;
    void Open(PopupCallback onClose, Params param) override;
    void OnOpen(const Params& param) override;

private:
    std::string TextOf(const char* key, const char* fallbackKey) const;
    Routine CloseAfter(float seconds);
    RoutineHandle passing;
    Ref<engine::Text> descriptionTextElement;
};
