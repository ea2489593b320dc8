/*
 * Counts the finds of a chain and looks up the level, points and time limit for each count. A find
 * raises the count and restarts the countdown; when that runs out, EndChain goes back to level 0.
 * The countdown runs only while the controller is enabled.
 */
#include "hidden_object/rules/combo.h"

#include "hidden_object/rules/hidden_object_controller.h"

void ComboConfiguration::Describe(ClassInfo<ComboConfiguration>& c) {
    c.Base<Asset>();
    FIELDS(c, configurations);
}

const ComboConfiguration::Configuration* ComboConfiguration::GetConfiguration(int level) const {
    const auto row = std::ranges::find(configurations, level, &Configuration::level);
    return row == configurations.end() ? nullptr : &*row;
}

// A count beyond the table gets the last row, so a long chain stays at the top level. An empty
// table gives a row of zeros.
ComboConfiguration::Configuration ComboConfiguration::GetConfigurationSafe(int level) const {
    const Configuration* row = GetConfiguration(level);
    return row ? *row : GetLast();
}

ComboController::ComboController(IHiddenObjectController& controller, Ref<ComboConfiguration> configuration)
    : comboConfiguration(std::move(configuration)), combo(comboConfiguration->GetConfigurationSafe(0).level) {
    listener.On(controller.OnEnable, [this](bool enabled) { timer.Run(hoEnabled = enabled); });
    listener.On(controller.OnItemFound, [this](std::string) { OnItemFoundHanler(); });
}

void ComboController::Dispose() {
    listener.Stop();
    timer.Cancel();
}

// An unchanged level is reported again only if its row has no time limit. Listeners run before
// `combo` is updated, so they must take the new level from the event's data.
void ComboController::SetCombo(int level) {
    const auto row = comboConfiguration->GetConfigurationSafe(level);
    if (level != combo || row.timer == 0) OnComboChange.Raise({level, row.points, row.timer});
    combo = level;
}

void ComboController::OnItemFoundHanler() {
    const auto row = comboConfiguration->GetConfigurationSafe(++comboItemsFound);
    // Set before SetCombo, so that listeners of OnComboChange already read the new limit from
    // MaxTime().
    maxTime = row.timer;
    SetCombo(row.level);
    timer.Cancel();
    if (maxTime == 0) return;
    timer.CountDown(
        maxTime, [this] { EndChain(); }, [this](float left) { OnTimeComboChange.Raise(left); });
    // A find can come while the room is held still, so the new countdown has to be given the
    // current state.
    timer.Run(hoEnabled);
}

void ComboController::EndChain() {
    maxTime = 0;
    SetCombo(0);
    comboItemsFound = 0;
    OnTimeComboChange.Raise(0);
}
