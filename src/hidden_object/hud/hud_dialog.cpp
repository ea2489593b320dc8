/*
 * Drives the HUD's window: presses on its buttons leave as events, and calls from the presenter go
 * to the task panel, counter or booster button concerned. OnOpen first clears away the level
 * before, and both ways of closing end in the same LeaveLevel. SetMode chooses activePanelView,
 * through which all work on the task passes, so it must run before SetPresenter, whose Initialize
 * already asks for the first words. Flights started by SetHOView live as copies in _itemsContainer
 * and go with it when the level is left.
 */
#include "hidden_object/hud/hud_dialog.h"

#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/animation/clip_player.h"
#include "engine/text/format.h"
#include "engine/ui/control.h"
#include "hidden_object/boosters/booster_controller.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/hud/booster_previews.h"
#include "hidden_object/hud/hud_presenter.h"
#include "hidden_object/hud/tray/task_panels.h"
#include "hidden_object/hud/widgets/booster_view.h"
#include "hidden_object/hud/widgets/clock_views.h"
#include "hidden_object/hud/widgets/combo_view.h"
#include "hidden_object/hud/widgets/score_view.h"
#include "hidden_object/rules/hidden_object_controller.h"
#include "ui/progress/progress_bars.h"
#include "ui/windows/escape_button.h"

void HiddenObjectHudDialog::Describe(ClassInfo<HiddenObjectHudDialog>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, _separator, _itemsContainer, itemsPanelPoint, _cheats, _timeRestrictionView, _scoreView);
    FIELDS(c, _progressRewardsView, _comboView, _boosterViews, _otherPlaces, _settingsButton, _itemCountText);
    FIELDS(c, _wordsPanelView, _singleItemPanelView, _threeItemsPanelView, _garbagePanelView, _differencePanelView);
    FIELDS(c, _itemProgressBar, _silhouettePanelView, _itemDefaultPrefab, _itemMirrorPrefab, _preLevelBoosterPreview,
           clockAmount);
    METHODS(c, OnHOHUDShowed, FindAllItems);
}

// ---- Coming and going

void HiddenObjectHudDialog::OnCreateDialog() {
    // Hooked up at creation and not at opening, so that a window used for several levels doesn't
    // answer one press several times.
    for (const Ref<BoosterView>& view : _boosterViews)
        view->OnUseButtonClick.Add(this, [this](BoosterType type) { UseBoosterClick(type); });
    _settingsButton->onClick.Add(this, [this] { OnSettingsClick.Raise(); });
}

void HiddenObjectHudDialog::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    LeaveLevel(); // it is still open where a level is begun anew
    IGameHudView::current = this;
    IHiddenObjectFlights::current = this;
    // Must follow LeaveLevel, which puts the default processor back.
    Windows()->ProcessEscapeButton = MakeShared<EscapeButtonProcessor::HOProcessEscapeButton>();
    const auto settings = ResourceManager::GetGeneralSettings();
    if (_cheats) _cheats->SetActive(settings && settings->IsCheatMode());
    for (const Ref<BoosterView>& view : _boosterViews) view->Initialize();
    // LeaveLevel has cleared shown, so this slides in even if the HUD was on the screen before.
    ShowHOHUD();
}

void HiddenObjectHudDialog::ActionCloseDialog() {
    BaseDialog::ActionCloseDialog();
    LeaveLevel();
}

void HiddenObjectHudDialog::ActionCloseDialogImmediately() {
    BaseDialog::ActionCloseDialogImmediately();
    LeaveLevel();
}

// Runs on opening as well as on closing, so it has to bear being called twice in a row and without
// any level before it.
void HiddenObjectHudDialog::LeaveLevel() {
    Windows()->ProcessEscapeButton = MakeShared<EscapeButtonProcessor::DefaultProcessEscapeButton>();
    // The field is emptied before Dispose runs, so a repeated call finds nothing left to dispose
    // of.
    if (const auto old = std::exchange(presenter, {})) old->Dispose();
    if (_preLevelBoosterPreview) _preLevelBoosterPreview->Dispose();
    // Copies still hanging or flying belong to the old level and would otherwise arrive in the new
    // one.
    for (SceneObject* copy : _itemsContainer->Children()) copy->Destroy();
    if (inputLocked) UnlockInput();
    shown = false;
}

// Quiets the widgets only. The presenter, the copies and the lock stay until LeaveLevel, so the
// HUD can still be seen after the level's end.
void HiddenObjectHudDialog::Dispose() {
    if (_timeRestrictionView) _timeRestrictionView->Dispose();
    if (_scoreView) _scoreView->Dispose();
    if (_progressRewardsView) _progressRewardsView->Dispose();
    if (_comboView) _comboView->Dispose();
    for (const Ref<BoosterView>& view : _boosterViews) view->Dispose();
}

void HiddenObjectHudDialog::Slide(bool in) {
    // A closed window leaves shown as it was. On an open one, a second call in the same direction
    // returns here, so the clip isn't started again halfway.
    if (!IsOpened() || std::exchange(shown, in) == in) return;
    Object().GetOrAdd<engine::CanvasGroup>()->SetBlocksTouches(in);
    // Without a clip player there is no slide to wait for, so the buttons take their places as
    // origin at once.
    if (const auto clips = Get<engine::ClipPlayer>())
        clips->Play(in ? openAnimationName : closeAnimationName);
    else if (in)
        OnHOHUDShowed();
}

void HiddenObjectHudDialog::OnHOHUDShowed() {
    for (const Ref<BoosterView>& view : _boosterViews) view->UpdateOriginPosition();
}

void HiddenObjectHudDialog::SetInputLocked(bool locked) {
    // Locks don't add up: the field keeps one hold, so a single UnlockInput ends it however often
    // LockInput was called. Assigning an empty Hold gives the back key free.
    inputLocked = locked ? Windows()->BlockEscapeButton.Take() : Hold();
    _settingsButton->SetInteractable(!locked);
}

void HiddenObjectHudDialog::OnPause(bool paused) {
    // A locked HUD or a window above it means the player isn't in the middle of the search, so
    // there is nothing to pause.
    if (paused && IsOpened() && !inputLocked && !Windows()->HasOpenedWindows()) OnAppLeft.Raise();
}

// ---- The task

void HiddenObjectHudDialog::SetMode(HOModeType newMode, GarbageType garbageType) {
    mode = newMode;
    const std::pair<HOModeType, Ref<IItemsPanelView>> panels[] = {
        {HOModeType::words, _wordsPanelView},           {HOModeType::garbage, _garbagePanelView},
        {HOModeType::silhouette, _silhouettePanelView}, {HOModeType::difference, _differencePanelView},
        {HOModeType::singleItem, _singleItemPanelView}, {HOModeType::threeItems, _threeItemsPanelView},
    };
    // Modes without a row in the table, such as mirror, use the words panel.
    activePanelView = _wordsPanelView;
    for (const auto& [itsMode, panel] : panels)
        if (itsMode == mode) activePanelView = panel;
    // Panels are compared and not modes: for mirror no row matches, yet the words panel has to
    // stay on.
    for (const auto& [itsMode, panel] : panels) panel->Object().SetActive(panel == activePanelView);
    _separator->SetActive(mode == HOModeType::difference);
    // A button over one of two pictures would hide there what the other shows.
    if (std::exchange(compares, mode == HOModeType::difference) != compares)
        for (size_t i = 0; i < std::min(_boosterViews.size(), _otherPlaces.size()); ++i) {
            // Button and spare place swap parents: the old parent is kept in _otherPlaces, so
            // running the loop again brings the button home. Keep::Local leaves its offset as it
            // was, now measured from the new parent. Buttons beyond the shorter list stay where
            // they are.
            const Ref<SceneObject> old = _boosterViews[i]->Object().Parent();
            _boosterViews[i]->Object().SetParent(_otherPlaces[i].Get(), engine::Keep::Local);
            _otherPlaces[i] = old;
        }
    if (clockAmount) // in a search for three things a clock only fills the time up
        clockAmount->SetText(
            mode == HOModeType::threeItems ? "+" : engine::Format("+{0}", int(BoosterFactory::ClockSeconds)));
    if (const auto words = activePanelView.As<WordsPanelView>()) words->Initialize(mode);
    if (mode == HOModeType::garbage) _garbagePanelView->Initialize(garbageType);
    // Comes last, when the panel has been told its mode or kind of garbage.
    activePanelView->Reset();
}

void HiddenObjectHudDialog::SetSilhouetteSettings(const SilhouetteSettings& settings) {
    _silhouettePanelView->Initialize(settings);
}

void HiddenObjectHudDialog::SetPresenter(Shared<GameHudPresenter> newPresenter) {
    // Stored first, because Initialize calls straight back into this window with the first words
    // and the count.
    presenter = std::move(newPresenter);
    presenter->Initialize(this);
}

Ref<SceneObject> HiddenObjectHudDialog::SetItem(const std::string& itemId, int hoId, Action<> finishCallback) {
    // The caller's callback runs before OnSetItem, so those who listen find its work done.
    return activePanelView->SetItem(itemId, hoId, {this, [this, finishCallback] {
                                                       finishCallback();
                                                       OnSetItem.Raise();
                                                   }});
}

void HiddenObjectHudDialog::ItemFound(const std::string& itemId, Action<> finishCallback) {
    activePanelView->ItemFound(itemId, std::move(finishCallback));
}

void HiddenObjectHudDialog::SetItemCount(int found, int total) {
    if (_itemCountText) _itemCountText->SetText(engine::Format("{0}/{1}", found, total));
    if (!_itemProgressBar) return;
    // Zero marks a fresh level: the bar is set outright instead of running back from where the
    // last level left it.
    if (found == 0)
        _itemProgressBar->SetData(float(total), 0, 0, false);
    else
        _itemProgressBar->SetDataAnimated(float(total), float(found), 0.5f, 0);
}

void HiddenObjectHudDialog::SetHOView(const Shared<IHiddenObjectView>& view) {
    view->Execute(*(mode == HOModeType::mirror ? _itemMirrorPrefab : _itemDefaultPrefab)->Template(), *_itemsContainer,
                  {});
    // If everything was collected before this flight began, the event below has already passed, so
    // the view is hurried directly. Otherwise the event will reach it on its way.
    if (HOEnter().AllItemsCollected()) view->Hurry();
    HOEnter().HiddenObjectController->Progress()->OnAllItemsCollected.Add(view.get(), &IHiddenObjectView::Hurry);
}

void HiddenObjectHudDialog::SetHintTaskPanel(const std::string& itemId) { activePanelView->Hint(itemId); }
void HiddenObjectHudDialog::SetIdleTaskPanel(const std::string& itemId) { activePanelView->SetIdle(itemId); }

void HiddenObjectHudDialog::FindAllItems() {
    // Between levels there is no presenter, and the object for cheats is active only in cheat
    // mode.
    if (presenter && _cheats && _cheats->IsActive()) presenter->FindAllItems();
}

// ---- Boosters

Ref<BoosterView> HiddenObjectHudDialog::GetBoosterView(BoosterType type) const {
    // Gives null for a type without a button, which the methods below take as nothing to do. If
    // two buttons shared a type, only the first would be reached.
    const auto view = std::ranges::find(_boosterViews, type, [](const auto& each) { return each->Type(); });
    return view == _boosterViews.end() ? nullptr : *view;
}

void HiddenObjectHudDialog::SetBooster(BoosterType type, int count, bool locked) {
    if (const auto view = GetBoosterView(type)) view->ApplyModel(count, locked);
}

void HiddenObjectHudDialog::SetFreeBooster(BoosterType type, bool value) {
    if (const auto view = GetBoosterView(type)) view->SetFree(value);
}

void HiddenObjectHudDialog::SetHintBoosterAnimation(BoosterType type) {
    if (const auto view = GetBoosterView(type)) view->Hint();
}

void HiddenObjectHudDialog::SetIdleBoosterAnimation(BoosterType type) {
    if (const auto view = GetBoosterView(type)) view->Default();
}

void HiddenObjectHudDialog::OnUseBooster(BoosterType type) {
    if (const auto view = GetBoosterView(type)) view->Use();
    // Raised even where no button exists, since the booster works all the same.
    OnBoosterUse.Raise(type);
}
