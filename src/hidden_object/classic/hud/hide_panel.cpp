/*
 * Slides the panels of the classic screens behind their edges and back. UIScenarioHandler turns an
 * action from content into a call on HidePanel, whose Move starts one tween per panel and reports
 * its beginning and end through MovePanelEvent. HideMainScreenHO sets its panel in place at once
 * and holds the time until Hide. RenovationHidePanel moves two buttons and a row of choices, and
 * locks the screen while they leave.
 */
#include "hidden_object/classic/hud/hide_panel.h"

#include "engine/animation/tween.h"
#include "hidden_object/classic/held_timer.h"
#include "ui/windows/lock_window.h"

using engine::RectTransform;
using engine::Tween;

void Describe(EnumNames<TopPanelType>& names) {
    using enum TopPanelType;
    names.Add("None", None).Add("CoinsPanel", CoinsPanel).Add("PinkEnergyPanel", PinkEnergyPanel);
    names.Add("EnergyPanel", EnergyPanel).Add("StarsPanel", StarsPanel).Add("SettingsPanel", SettingsPanel);
}

void TopPanelView::EnableAllPanels() const {
    for (const TopPanelComponent& part : _topPanelComponents) part.Panel->SetActive(true);
}
// The piece stays off until EnableAllPanels, which ShowTop calls too. A type that isn't in the
// list changes nothing.
void TopPanelView::HidePanelInstantly(TopPanelType type) const {
    const auto part = std::ranges::find(_topPanelComponents, type, &TopPanelComponent::Type);
    if (part != _topPanelComponents.end()) part->Panel->SetActive(false);
}

void UIScenarioHandler::ProcessData(const UIDataPackage& dataPackage) const {
    using enum UIDataPackage::UIActType;
    switch (dataPackage.actType) {
    case hideAll:
        return _uiPanel->HideAll();
    case show:
        // Switches the pieces of the upper panel on but slides nothing, so it doesn't undo
        // hideAll; that takes showTop and showBottom.
        return _uiPanel->topPanelView.EnableAllPanels();
    case hideTop:
        return _uiPanel->HideTop();
    case hideBottom:
        return _uiPanel->HideBottom(false);
    case showTop:
        return _uiPanel->ShowTop();
    case showBottom:
        return _uiPanel->ShowBottom(true);
    }
}

// ---- The four edges

static constexpr float ShownPlace = 1, HiddenPlace = 1.5f;

void HidePanel::Describe(ClassInfo<HidePanel>& c) {
    c.Base<Component>();
    FIELDS(c, topPanelView, _topPanel, _bottomPanel, _leftPanel, _rightPanel, _energyBar, _pinkEnergyBar, _duration,
           _delayBeforeShow);
}

// A place of 1 is half the panel's size. An upper panel 200 high is shown at -100, just inside its
// edge, and hidden at 150, which leaves 50 between them. A side panel 400 wide is shown at 0 and
// hidden at 300, so only its empty inner quarter stays in view.
void HidePanel::Move(const Ref<RectTransform>& panel, Vector2 place, bool useDelay) {
    if (!panel) return Log::Warning("Panel reference is NULL");
    Tween::Kill(&panel->Object(), "edge"); // whoever waits for that movement hears of its end
    // Raised for each panel, so HideTop can raise it three times and HideAll four. The first false
    // doesn't mean that all panels have arrived.
    MovePanelEvent.Raise(true);
    Tween::MoveAnchored(panel, panel->Size() * place / 2, _duration)
        .Delay(useDelay ? _delayBeforeShow : 0)
        .Ease(engine::Ease::Linear)
        .Id("edge")
        .Finally(Action<>([] { MovePanelEvent.Raise(false); }));
}

void HidePanel::HideTop() {
    Move(_topPanel, {0, HiddenPlace}, false);
    Move(_rightPanel, {HiddenPlace, 0}, false);
    Move(_leftPanel, {-HiddenPlace, 0}, false);
}
void HidePanel::ShowTop() {
    // Pieces that HidePanelInstantly switched off would otherwise be missing when the panel slides
    // in.
    topPanelView.EnableAllPanels();
    Move(_topPanel, {0, -ShownPlace}, true);
    Move(_rightPanel, {}, false);
    Move(_leftPanel, {}, false);
}
void HidePanel::HideBottom(bool useDelay) {
    Move(_bottomPanel, {0, -HiddenPlace}, useDelay);
    // Changes when the slide begins, so BottomPanelIsVisible tells where the panel is heading, not
    // where it is.
    isBottomVisible = false;
    OnChangeBottomPanelState.Raise();
}
void HidePanel::ShowBottom(bool useDelay) {
    Move(_bottomPanel, {0, ShownPlace}, useDelay);
    isBottomVisible = true;
    OnChangeBottomPanelState.Raise();
}
void HidePanel::HideAll() {
    Move(_topPanel, {0, HiddenPlace}, true);
    Move(_rightPanel, {HiddenPlace, 0}, true);
    Move(_leftPanel, {-HiddenPlace, 0}, true);
    HideBottom(true);
}

void HidePanel::CheckToShowHidePinkEnergyBar(WindowType windowType) {
    const bool isPink = std::ranges::count(speedEventWindows, windowType) > 0;
    _pinkEnergyBar->SetActive(isPink);
    _energyBar->SetActive(!isPink);
}

// ---- The others

void HideMainScreenHO::Describe(ClassInfo<HideMainScreenHO>& c) {
    c.Base<Component>();
    FIELDS(c, _topPanel);
}
void HideMainScreenHO::Show() {
    // A running slide would carry the panel away from the place set next.
    Tween::Kill(&_topPanel->Object());
    // Rounded to a whole unit: a height of 101 gives -50.5 and so -51.
    _topPanel->SetAnchoredPosition({_topPanel->AnchoredPosition().x, std::round(-_topPanel->Height() / 2)});
    pause = ClassicTime::Stop();
}

void RenovationHidePanel::Describe(ClassInfo<RenovationHidePanel>& c) {
    c.Base<Component>();
    FIELDS(c, _optionPanel, _leftButton, _rightButton, _tooltip, _duration, _delayBeforeShow);
}

void RenovationHidePanel::Open(bool showTooltip, Action<> complete) {
    // Hide calls this action when it is done, so one left by an earlier Close has to be dropped
    // first.
    OnCompleteHide = {};
    Hide(true);
    Show(showTooltip, std::move(complete));
}
void RenovationHidePanel::Close(Action<> onComplete) {
    OnCompleteHide = std::move(onComplete);
    Hide(false);
}

// Half a width to either side of the anchor: a button 80 wide goes to -40 or 40 and keeps its
// height on the screen.
void RenovationHidePanel::Move(const Ref<RectTransform>& button, float place, float seconds, bool useDelay,
                               Action<> complete) {
    Tween::Kill(&button->Object());
    Tween::MoveAnchored(button, {button->Width() * place / 2, button->AnchoredPosition().y}, seconds)
        .Delay(useDelay ? _delayBeforeShow : 0)
        .Then(std::move(complete));
}

void RenovationHidePanel::LockScreen(bool locked) const {
    if (const auto& lock = LockWindow::Instance()) lock->SwitchLockScreen(locked, *this);
}

// The buttons take as long as the row of choices, so the end of the row's tween stands for all
// three.
void RenovationHidePanel::Hide(bool immediately) {
    const float seconds = immediately ? 0 : _duration;
    _tooltip->SetActive(false);
    Move(_leftButton, -1, seconds, false);
    Move(_rightButton, 1, seconds, false);
    LockScreen(true);
    Tween::Kill(&_optionPanel->Object());
    Tween::MoveAnchored(_optionPanel, {_optionPanel->AnchoredPosition().x, -_optionPanel->Height() / 2}, seconds)
        .Then(this, [this] {
            // Called while the screen is still locked, so no tap gets in before the caller has
            // acted.
            OnCompleteHide();
            LockScreen(false);
        });
}

void RenovationHidePanel::Show(bool showTooltip, Action<> complete) {
    _tooltip->SetActive(false);
    // Unlocks at the start, so that a Hide cut short by this Show doesn't leave the screen locked.
    LockScreen(false);
    Move(_leftButton, 1, _duration, true, complete);
    Move(_rightButton, -1, _duration, true, complete);
    Tween::Kill(&_optionPanel->Object());
    Tween::MoveAnchored(_optionPanel, {_optionPanel->AnchoredPosition().x, _optionPanel->Height() / 2}, _duration)
        .Delay(_delayBeforeShow)
        .Then(this, [this, showTooltip] { _tooltip->SetActive(showTooltip); });
}
