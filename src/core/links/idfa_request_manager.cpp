/*
 * Reads the configuration of the tracking question from the remote settings and lets the game go
 * on wherever it might be asked. The check answers false on every path, so AskOnPlacement calls
 * back at once whatever was loaded. A mark in the preferences, written by OpenNativeIdfaWindow,
 * stops even the loading.
 */
#include "core/links/idfa_request_manager.h"

#include "data/experiments/remote_config.h"
#include "engine/files/preferences.h"
#include "engine/formats/records.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

static constexpr std::string_view WATCHED = "IdfaNativeWindowWatched";

void IdfaConfig::Describe(ClassInfo<IdfaConfig>& c) { FIELDS(c, type, placements, min, day); }

bool IdfaConfig::IsContainPlacement(std::string_view placement) const {
    return std::find(placements.begin(), placements.end(), placement) != placements.end();
}

bool IdfaRequestManager::IsIdfaPopupRequiredOnPlacement(std::string_view, Shared<IdfaConfig>& idfaConfig) const {
    // Cleared first, so that the early returns hand out nothing left over from the caller.
    idfaConfig = nullptr;
    if (engine::Preferences::Has(WATCHED) || !RemoteConfig::HasInstance()) return false;
    const std::string text = RemoteConfig::Instance()->GetString("IDFA_config");
    if (text.empty()) return false;
    const auto config = MakeShared<IdfaConfig>();
    engine::Guard(this, [&] {
        engine::FromJson(text, *config);
        // Comes after the parse, so that a configuration read halfway is not handed out.
        idfaConfig = config;
    });
    return false;
}

void IdfaRequestManager::AskOnPlacement(std::string_view placement, const Action<>& callback) const {
    Shared<IdfaConfig> config;
    IsIdfaPopupRequiredOnPlacement(placement, config);
    callback();
}

void IdfaRequestManager::OnRegistrationDayPass(int day, const Action<>& callback) const {
    // Day 0 calls back without reading the configuration.
    if (day != 0) return AskOnPlacement("RegDay", callback);
    callback();
}

void IdfaRequestManager::ShowIdfaWindow(const IdfaConfig& idfaConfig, Action<> callback) {
    // The first call sets the flag; each later one on this object opens nothing and calls back at
    // once.
    if (std::exchange(isWindowShown, true)) return callback();
    if (idfaConfig.type == "Native") {
        OpenNativeIdfaWindow();
        callback();
    } else if (idfaConfig.type == "Custom") {
        Windows()
            ->GetWindow(UIConstants::DIALOG_IDFA_REQUEST)
            ->Open(PopupCallback([callback](const PopupCallbackParameters&) { callback(); }), {});
    }
}

void IdfaRequestManager::OpenNativeIdfaWindow() {
    // The value doesn't matter, since the check only asks whether the key is there.
    engine::Preferences::SetInt(WATCHED, 1);
    engine::Preferences::Save();
}
