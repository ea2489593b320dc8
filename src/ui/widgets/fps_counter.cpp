/*
 * Counts frames and shows their average rate once per interval, with a button that opens the
 * cheats window. OnStarted makes that button if the layout gave none and then switches text and
 * button on, which takes effect only if the settings have debug or cheat mode set.
 */
#include "ui/widgets/fps_counter.h"

#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/text/format.h"
#include "engine/ui/theme.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

void FpsCounterC::Describe(ClassInfo<FpsCounterC>& c) {
    c.Base<Component>();
    FIELDS(c, text, buttonActiveUI, updateInterval);
}

bool FpsCounterC::IsCheatsEnable() {
    const auto settings = ResourceManager::GetGeneralSettings();
    return settings && (settings->DebugMode || settings->CheatMode);
}

void FpsCounterC::OnStarted() {
    if (!buttonActiveUI && ResourceManager::GetGeneralSettings()->IsCheatMode()) AddButton();
    SetTextActive(true);
    SetButtonActive(true);
}

// Over the text, and over all windows.
void FpsCounterC::AddButton() {
    // The part goes under this object's parent; the text's anchors, pivot, position and size are
    // copied one by one to lay it out the same way.
    engine::RectTransform& place = engine::Theme::AddPart(*Object().Parent(), "testers");
    const engine::RectTransform& like = text->Transform();
    place.SetAnchors(like.AnchorMin(), like.AnchorMax());
    place.SetPivot(like.Pivot());
    place.SetAnchoredPosition(like.AnchoredPosition());
    place.SetSizeDelta(like.SizeDelta());
    place.Object().Add<engine::TouchCatcher>();
    buttonActiveUI = place.Object().Add<engine::Button>();
    buttonActiveUI->onClick.Add(Action<>(this, [] { Windows()->GetWindow(UIConstants::DIALOG_CHEATS)->Open(); }));
}

void FpsCounterC::SetTextActive(bool active) { text->Object().SetActive(active && IsCheatsEnable()); }

void FpsCounterC::SetButtonActive(bool active) {
    if (!buttonActiveUI) return;
    buttonActiveUI->SetInteractable(active && IsCheatsEnable());
    // The graphic follows the button, so that a button switched off doesn't catch taps either.
    if (const auto image = buttonActiveUI->Get<engine::Graphic>())
        image->raycastTarget = buttonActiveUI->Interactable();
}

void FpsCounterC::OnFrame() {
    if (!text->Object().IsActive()) return;
    ++frames;
    timeleft += Clock::UnscaledDelta();
    if (timeleft < updateInterval) return;
    // timeleft counts up from 0, in time that the game's speed doesn't change. It is the divisor
    // instead of updateInterval because the last frame may overshoot: 30 frames in 0.6 seconds are
    // 50.00, not 60.00.
    text->SetText(engine::Format("FPS - {0:F2}", float(frames) / timeleft));
    frames = 0;
    timeleft = 0;
}
