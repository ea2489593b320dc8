/*
 * Carries out the taps on three small components: one hands its object's name to the settings
 * window as the chosen language, one closes the dialog it lies in, one opens the information
 * window with an id. Each Describe registers the fields and methods by name, and the handlers work
 * on the references held in those fields.
 */
#include "ui/widgets/buttons.h"

#include "social/settings/settings_dialog.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

void UILanguageButton::Describe(ClassInfo<UILanguageButton>& c) {
    c.Base<Component>();
    c.Field("flagImage", &UILanguageButton::FlagImage);
    c.Field("textAct", &UILanguageButton::TextAct);
    c.Field("textNonAct", &UILanguageButton::TextNonAct);
    c.Field("settingsWindow", &UILanguageButton::SettingsWindow);
    METHODS(c, OnThisButtonClick);
}

void UILanguageButton::OnThisButtonClick() { SettingsWindow->OnSwitchLanguage(Object().Name()); }

void UILanguageButton::ShowActive(bool active) {
    TextAct->Object().SetActive(active);
    TextNonAct->Object().SetActive(!active);
}

void TapBeside::Describe(ClassInfo<TapBeside>& c) {
    c.Base<Component>();
    FIELDS(c, closes);
}

// The second tap of a hasty pair finds the window still coming, and leaves it there.
void TapBeside::OnPointerClick(engine::PointerEvent&) {
    const Ref<BaseDialog> window = GetInParents<BaseDialog>();
    if (closes && window && window->State() == DialogState::Open) window->TryCloseWindowByEscapeButton();
}

void UIInformationButton::Describe(ClassInfo<UIInformationButton>& c) {
    c.Base<Component>();
    FIELDS(c, contentID, informationTarget);
    METHODS(c, Click);
}

void UIInformationButton::Click() {
    // An id told by the target is kept in contentID, so later clicks don't ask again. An empty
    // answer leaves it empty: nothing opens, and the next click asks once more.
    if (contentID.empty() && informationTarget)
        if (const auto informative = informationTarget->Get<IInformative>())
            contentID = informative->GetInformationID();
    if (!contentID.empty()) Windows()->GetWindow(UIConstants::DIALOG_INFORMATION)->Open({}, {contentID});
}
