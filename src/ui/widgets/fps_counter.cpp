#include "ui/widgets/fps_counter.h"

#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/text/format.h"

void FpsCounterC::Describe(ClassInfo<FpsCounterC>& c) {
    c.Base<Component>();
    FIELDS(c, text, buttonActiveUI, updateInterval);
}

bool FpsCounterC::IsCheatsEnable() {
    const auto settings = ResourceManager::GetGeneralSettings();
    return settings && (settings->DebugMode || settings->CheatMode);
}

void FpsCounterC::OnStarted() {
    SetTextActive(true);
    SetButtonActive(true);
}

void FpsCounterC::SetTextActive(bool active) { text->Object().SetActive(active && IsCheatsEnable()); }

void FpsCounterC::SetButtonActive(bool active) {
    if (!buttonActiveUI) return;
    buttonActiveUI->SetInteractable(active && IsCheatsEnable());
    if (const auto image = buttonActiveUI->Get<engine::Image>()) image->raycastTarget = buttonActiveUI->Interactable();
}

void FpsCounterC::OnFrame() {
    if (!text->Object().IsActive()) return;
    ++frames;
    timeleft += Clock::UnscaledDelta();
    if (timeleft < updateInterval) return;
    text->SetText(engine::Format("FPS - {0:F2}", float(frames) / timeleft));
    frames = 0;
    timeleft = 0;
}
