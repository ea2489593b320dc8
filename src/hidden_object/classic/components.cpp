/*
 * Holds the HUD parts of a level and switches them on, runs the boosters' working state, and times
 * repeated hints. For an ordinary level Init picks the task panel by mode, and ShowComponents then
 * activates it with the rest, so Init comes first. HOAutohint stands apart from the panels: it
 * talks to its owner through two callbacks and an event.
 */
#include "hidden_object/classic/components.h"

#include "engine/ui/control.h"
#include "hidden_object/classic/hud/boosters_panel.h"
#include "hidden_object/classic/hud/click_react.h"
#include "hidden_object/classic/hud/menu_button.h"
#include "hidden_object/classic/hud/score_panel.h"
#include "hidden_object/classic/hud/task_panel.h"
#include "hidden_object/classic/hud/timer_panel.h"
#include "hidden_object/classic/hud/tooltips.h"
#include "hidden_object/room/hidden_object.h"

void AbstractHiddenObjectComponents::Show(const std::vector<Ref<Component>>& parts) {
    for (const Ref<Component>& part : parts) part->Object().SetActive(true);
}

void HiddenObjectComponents::Describe(ClassInfo<HiddenObjectComponents>& c) {
    c.Base<Component>();
    FIELDS(c, speedBonusBar, clickReact, timerPanel, hintButton, boosterPanel, scorePanel, menuButton,
           itemsCounterPanel);
    FIELDS(c, taskPanel, collectionItemsPanel, radar, keyBooster, timerBooster);
    FIELDS(c, _taskPanelWords, _taskPanelSilhouette, _taskPanelGarbage);
}

void HiddenObjectComponents::Init(HOModeType mode) {
    // Relies on the order of HOModeType: modes after reverse leave the task panels as they are.
    if (mode > HOModeType::reverse) return;
    taskPanel = mode == HOModeType::garbage      ? _taskPanelGarbage
                : mode == HOModeType::silhouette ? _taskPanelSilhouette
                                                 : _taskPanelWords;
    // The chosen panel is only spared here; ShowComponents is what activates it.
    for (const auto& panel : {_taskPanelWords, _taskPanelSilhouette, _taskPanelGarbage})
        if (panel != taskPanel) panel->Hide();
}

void HiddenObjectComponents::ShowComponents() {
    // radar, keyBooster and timerBooster are left out, as they don't belong to every level.
    Show({speedBonusBar, clickReact, timerPanel, hintButton, boosterPanel, scorePanel, menuButton, itemsCounterPanel,
          taskPanel, collectionItemsPanel});
}

void HiddenObjectComponentsSpeedEvent::Describe(ClassInfo<HiddenObjectComponentsSpeedEvent>& c) {
    c.Base<Component>();
    FIELDS(c, clickReact, timerPanel, timerProgressView, menuButton, itemsCounterPanel, taskPanel, _tooltipSpeedEvent,
           startGamePanel);
}

void HiddenObjectComponentsSpeedEvent::ShowComponents() {
    Show({clickReact, timerPanel, timerProgressView, menuButton, itemsCounterPanel, taskPanel, _tooltipSpeedEvent,
          startGamePanel});
}

void HiddenObjectKey::Describe(ClassInfo<HiddenObjectKey>& c) {
    c.Base<Component>();
    FIELDS(c, _boosterUseButton, _boosterWorkEffect);
}

// Flag, button and effect change together here, so IsWorking always matches what was last set on
// screen.
void HiddenObjectKey::SetWorking(bool value) {
    working = value;
    _boosterUseButton->SetInteractable(!value);
    _boosterWorkEffect->SetActive(value);
}

void HiddenObjectTimer::Describe(ClassInfo<HiddenObjectTimer>& c) {
    c.Base<HiddenObjectKey>();
    FIELDS(c, _boosterEffectLifetime);
}

void HiddenObjectTimer::StartWork() {
    // The qualified call runs the base version; a plain StartWork() would call this override again
    // without end.
    HiddenObjectKey::StartWork();
    CallLater(_boosterEffectLifetime, [this] { EndWork(); });
}

void HOAutohint::Start() {
    // Drops a countdown still running, so calling Start after a find begins the wait anew.
    Stop();
    if (checkHintActive()) return;
    if (const Shared<IHiddenObject> item = getRandomHiddenObject()) hintObject = item->GetScenelet();
    if (hintObject) Wait(startDelay);
}

void HOAutohint::Wait(float seconds) {
    timer.CountDown(seconds, [this] { EndDelay(); });
    timer.Run(true);
}

void HOAutohint::EndDelay() {
    if (!hintObject || checkHintActive()) return Stop();
    // The first hint comes after 5, later ones after 4 + 1 = 5, with the same object until Start
    // chooses again. The wait is set before the event is raised, so a handler that calls Stop
    // really ends it.
    Wait(delay + hintShowTime);
    OnShowHint.Raise(hintObject);
}
