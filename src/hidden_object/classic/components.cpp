#include "hidden_object/classic/components.h"

#include "engine/ui/control.h"
#include "hidden_object/room/hidden_object.h"

void HiddenObjectComponents::Describe(ClassInfo<HiddenObjectComponents>& c) {
    c.Base<Component>();
    FIELDS(c, speedBonusBar, clickReact, timerPanel, hintButton, boosterPanel, scorePanel, menuButton,
           itemsCounterPanel);
    FIELDS(c, taskPanel, collectionItemsPanel, radar, keyBooster, timerBooster);
    FIELDS(c, _taskPanelWords, _taskPanelSilhouette, _taskPanelGarbage);
}

void HiddenObjectComponents::ShowComponents() {
    for (const Ref<SceneObject>& part : {speedBonusBar, clickReact, timerPanel, hintButton, boosterPanel, scorePanel,
                                         menuButton, itemsCounterPanel, taskPanel, collectionItemsPanel})
        part->SetActive(true);
}

void HiddenObjectKey::Describe(ClassInfo<HiddenObjectKey>& c) {
    c.Base<Component>();
    FIELDS(c, _boosterUseButton, _boosterWorkEffect);
}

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
    HiddenObjectKey::StartWork();
    CallLater(_boosterEffectLifetime, [this] { EndWork(); });
}

void HOAutohint::Start() {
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
    Wait(delay + hintShowTime);
    OnShowHint.Raise(hintObject);
}
