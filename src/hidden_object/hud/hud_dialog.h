/*
 * Declares one window that plays three roles: a dialog that opens and closes, the view a presenter
 * writes to, and the place where flights of found things start. Most overrides here only hand out
 * a part or pass a call on; the state that changes from level to level is the group of fields at
 * the end. Several parts may be absent in a given layout, and callers of the getters must reckon
 * with null.
 */
#pragma once
#include "hidden_object/hud/flights.h"
#include "hidden_object/hud/game_hud_view.h"
#include "ui/windows/base_dialog.h"

namespace engine {
class Button;
class Layout;
class Text;
} // namespace engine
class DifferencePanelView;
class GarbagePanelView;
class SilhouettePanelView;
class UIProgressBarSimple;
class WordsPanelView;

// The HUD as a window. It serves one level after the other, and begins each as if it were new.
class HiddenObjectHudDialog : public BaseDialog, public IGameHudView, public IHiddenObjectFlights {
public:
    static void Describe(ClassInfo<HiddenObjectHudDialog>& c);

    Ref<TimerView> TimeRestrictionView() const override { return _timeRestrictionView; }
    Ref<::ScoreView> ScoreView() const override { return _scoreView; }
    Ref<::ProgressRewardsView> ProgressRewardsView() const override { return _progressRewardsView; }
    Ref<::ComboView> ComboView() const override { return _comboView; }
    Ref<IItemsPanelView> PanelView() const override { return activePanelView; }
    Ref<SceneObject> ItemsPanelPoint() const override { return itemsPanelPoint; }
    Ref<::PreLevelBoosterPreview> PreLevelBoosterPreview() const override { return _preLevelBoosterPreview; }
    Ref<BoosterView> GetBoosterView(BoosterType type) const override;
    const Ref<engine::Text>& ItemCountText() const { return _itemCountText; }

    void SetMode(HOModeType mode, GarbageType garbageType) override;
    void SetSilhouetteSettings(const SilhouetteSettings& settings) override;
    void SetPresenter(Shared<GameHudPresenter> presenter) override;

    Ref<SceneObject> SetItem(const std::string& itemId, int hoId, Action<> finishCallback) override;
    void ItemFound(const std::string& itemId, Action<> finishCallback) override;
    void SetItemCount(int current, int total) override;
    void SetHOView(const Shared<IHiddenObjectView>& view) override;
    void SetHintTaskPanel(const std::string& itemId) override;
    void SetIdleTaskPanel(const std::string& itemId) override;

    void SetBooster(BoosterType type, int count, bool locked) override;
    void SetFreeBooster(BoosterType type, bool value) override;
    void SetHintBoosterAnimation(BoosterType type) override;
    void SetIdleBoosterAnimation(BoosterType type) override;
    void OnUseBooster(BoosterType type) override;

    void LockInput() override { SetInputLocked(true); }
    void UnlockInput() override { SetInputLocked(false); }
    void ShowHOHUD() override { Slide(true); }
    void HideHOHUD() override { Slide(false); }
    // Named with its class on purpose: a plain Close() would call this override again without end.
    void Close() override { BaseDialog::Close(); }
    void CloseImmediately() override { BaseDialog::CloseImmediately(); }
    using BaseDialog::CloseImmediately;
    void Dispose() override;

    void OnCreateDialog() override;
    void OnOpen(const Params& param) override;
    void ActionCloseDialog() override;
    void ActionCloseDialogImmediately() override;
    // The arguments aren't looked at: any event that arrives here makes the presenter read its
    // counts anew.
    void ReceiveUIEvents(const UIEventsArgs& args) override { OnRefresh.Raise(); }
    void TrackSimpleWindowOpen() override {}
    void OnPause(bool paused) override;
    void OnFocus(bool focused) override { OnPause(!focused); } // another window of a computer takes the clicks

private:
    // Takes or gives back the back key and switches the settings button with it, so the two can't
    // get out of step.
    void SetInputLocked(bool locked);
    // Does nothing while the window is closed or already on the side asked for.
    void Slide(bool in);
    void LeaveLevel();
    void OnHOHUDShowed();
    void FindAllItems(); // for developers

    // Only _cheats is checked before use; the separator and the container must be there in every
    // layout.
    Ref<SceneObject> _separator, _itemsContainer, itemsPanelPoint, _cheats;
    // This and the next three are optional, and Dispose skips those that are missing.
    Ref<TimerView> _timeRestrictionView;
    Ref<::ScoreView> _scoreView;
    Ref<::ProgressRewardsView> _progressRewardsView;
    Ref<::ComboView> _comboView;
    // Paired by index with _otherPlaces, so the order of both lists matters.
    std::vector<Ref<BoosterView>> _boosterViews;
    std::vector<Ref<SceneObject>> _otherPlaces; // of these views: beside the tray, while two pictures are compared
    Ref<engine::Button> _settingsButton;
    // Both may be missing; a HUD without them simply shows no count or no amount on the clock.
    Ref<engine::Text> _itemCountText, clockAmount;
    Ref<UIProgressBarSimple> _itemProgressBar;
    // All six panels, here and below, have to be present, because SetMode switches every one on or
    // off unchecked.
    Ref<WordsPanelView> _wordsPanelView, _singleItemPanelView, _threeItemsPanelView;
    Ref<GarbagePanelView> _garbagePanelView;
    Ref<DifferencePanelView> _differencePanelView;
    Ref<SilhouettePanelView> _silhouettePanelView;
    // The second is used in mirror mode, the first in all others.
    Ref<engine::Layout> _itemDefaultPrefab, _itemMirrorPrefab;
    Ref<::PreLevelBoosterPreview> _preLevelBoosterPreview;

    // Empty between levels; LeaveLevel disposes of it.
    Shared<GameHudPresenter> presenter;
    // Null until the first SetMode, though SetItem, ItemFound and the hints use it without asking.
    Ref<IItemsPanelView> activePanelView;
    HOModeType mode = HOModeType::words;
    // Serves as the flag too: while it holds something, the HUD counts as locked.
    Hold inputLocked; // with the back key
    // The first tells which way the last slide went, the second whether the buttons stand in their
    // other places.
    bool shown = false, compares = false;
};

// That of the levels with a score, whether they have a clock or not.
class HiddenObjectHudNoTimeDialog : public HiddenObjectHudDialog {};
