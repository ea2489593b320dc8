/*
 * Keeps the player's answer about analytics in the preferences and switches the analytics
 * accordingly. The dialog's two buttons call Answer, which stores the choice and then runs Apply.
 * Apply sets the store of events first, then the controller, and catches up on the start if
 * analytics have just come on.
 */
#include "analytics/privacy/analytics_consent.h"

#include "analytics/analytics_controller.h"
#include "analytics/analytics_settings.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/files/preferences.h"
#include "persistence/analytics/tracker_data.h"
#include "persistence/saves_data.h"
#include "persistence/storage_controller.h"
#include "sdk/account/quillon_id.h"
#include "sdk/account/quillon_id_initializer.h"
#include "services/native_core/local_native_interactor.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

namespace AnalyticsConsent {

static constexpr const char* MayTellKey = "AnalyticsConsent"; // 1 is yes, 2 no

bool IsNeeded() {
    const std::string& server = ResourceManager::GetGeneralSettings()->GetBaseURL();
    return !server.empty() && !server.starts_with("http://127.0.0.1") && !server.starts_with("http://localhost");
}

bool IsAnswered() { return engine::Preferences::Has(MayTellKey); }
// Where no answer is needed the stored one is not looked at; otherwise anything but 1 counts as
// no.
bool MayTell() { return !IsNeeded() || engine::Preferences::GetInt(MayTellKey) == 1; }

void Answer(bool yes) {
    engine::Preferences::SetInt(MayTellKey, yes ? 1 : 2);
    engine::Preferences::Save();
    // Comes after the new value is set, since Apply reads it back through MayTell.
    Apply();
}

void Ask(Action<> done) {
    Windows()->GetWindow(UIConstants::DIALOG_IDFA_REQUEST)->Open([done](PopupCallbackParameters) { done(); });
}

void Apply() {
    LocalNativeInteractor::keepsEvents = MayTell();
    if (!AnalyticsController::HasInstance()) return;
    const auto settings = ResourceManager::GetAnalyticsSettings();
    // The exchange stores the new state and yields the old one, so what follows the check below
    // runs only on the step from off to on. Settings that disable analytics win over a yes.
    const bool wasOff =
        std::exchange(AnalyticsController::Instance()->DisableStatus, !MayTell() || (settings && settings->Disable()));
    if (!wasOff || AnalyticsController::Instance()->DisableStatus) return;
    // The outlets heard nothing when the game began.
    AnalyticsController::Instance()->OnStarted();
    if (HasSave()) Save()->SavesData()->adjustData->Apply();
    // An account may have signed in while analytics were off, so its id is passed on now.
    if (const auto account = QuillonId::CurrentAccount()) QuillonIdTracker().UpdateUserId(account->Id());
}

} // namespace AnalyticsConsent

void IDFARequestDialog::Describe(ClassInfo<IDFARequestDialog>& c) {
    c.Base<BaseDialog>();
    METHODS(c, OpenNativeIdfaWindow, OnDeny);
}

void IDFARequestDialog::OpenNativeIdfaWindow() {
    // The answer is stored before the window closes, so whoever waits in Ask finds it there.
    AnalyticsConsent::Answer(true);
    Close();
}

void IDFARequestDialog::OnDeny() {
    AnalyticsConsent::Answer(false);
    Close();
}
