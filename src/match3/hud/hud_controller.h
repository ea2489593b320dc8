#pragma once
#include "economy/rewards/reward_type.h"
#include "ui/windows/ui_main_controller.h"

namespace engine {
class Button;
class CanvasGroup;
class ParticleSystem;
class Text;
class Toggle;
} // namespace engine
class BoosterButton;
class CrossCurrencyUpdater;
class EnergyBar;
class FueAnimationHelper;
class HalfFigure;
class UICollectTaskInfo;
class UIExplosionChainPopupTween;
class UILevelProgressPanel;
class UIMatch3SettingsPanel;
class UITweenMoveAnimation;
class UIUpdater;
struct SpaunSettings;

// What frames the board: Maud's stall with her order, the vase of energy, the pause button, and the player's counters,
// which come while a window is open. It lies on the board's own canvas, so that its places are those of the board and
// what is collected flies over it; only the counters lie above the windows. Closing destroys it: ask for it each time.
class HUDController : public BaseDialog, public IUIDisableAutoClose {
public:
    static void Describe(ClassInfo<HUDController>& c);
    // None outside a level.
    static Ref<HUDController> Current();

    void OpenWindow();
    void Close() override;
    void ResetToInitialState();
    void ReceiveUIEvents(const UIEventsArgs& args) override;
    void TryCloseWindowByEscapeButton() override;

    // ---- Panels slide in and out. The "inventory" are the player's counters.
    void ShowHUD() override;
    void HideHUD() override;
    void ShowEnergyBar();
    void HideEnergyBar();
    void ShowBoosterPanel();
    void HideBoosterPanel(bool dontRefresh);
    void ShowInventory(); // in the place of the settings
    void HideInventory();
    void ShowOnlyInventory();
    void HideOnlyInventory();
    bool hiddenEnergyBar = false; // the level has none

    // ---- Buttons
    void EnableButtons() {
        EnablePauseButton();
        EnableBoosterPanel();
    }
    void DisableButtons() {
        DisableBoosterPanel();
        DisablePauseButton();
    }
    void EnableBoosterPanel() { SetBoostersWork(true); }
    void DisableBoosterPanel() { SetBoostersWork(false); }
    void EnablePauseButton() { SetPauseWorks(true); }
    void DisablePauseButton() { SetPauseWorks(false); }
    void RefreshBoosterButtons() {} // they show nothing that could change
    void EnableInfoFueAnimButton(bool status);
    void ButInfoPress();
    void OnVaseClick();
    void OnSettingsPressed(bool status);
    bool IsBoosterButtonsShown() const { return isBoosterButtonsShown; }
    void UpdateSelectedBoosterPanel(bool cancel) { cancelDisabled = cancel; }

    // ---- The counters
    void UpdateHeartsCount();
    void UpdateCoinsCount(int newCoinsValue);
    void UpdateCoinsCountFromEvent(); // also while they are locked
    void UpdateKeysCount();
    void UpdateStarsCount();
    void UpdateCurrency();
    void LockUpdateProgress(bool locked) { lockUpdateProgress = locked; }
    Ref<engine::RectTransform> GetEndRectForAnim(RewardType rewardType) const;
    // One picture flies to a counter, which is then brought up to date.
    void FlyToCounter(const SpaunSettings& what, const Ref<engine::RectTransform>& counter, float delay,
                      void (HUDController::*update)());

    // ---- The order
    void SetLevelNum(int levelNum);
    void SetMovesCount(int count);
    void AddSlotToCollectPanel(int chipId, int needChips);
    void AddSlotToCollectPanel(int chipId); // one that only counts
    Ref<UICollectTaskInfo> GetCollectPanelSlot(int id) const;
    Vector3 GetCollectPanelSlotPos(int id) const;
    void SetCollectPanelSlotData(int id, int count, int need, bool noPartEffect);
    void SetCollectPanelSlotData(int id, int count);
    void ResetProgress();
    // How full the vase is, 0 to 1. It rises gently and falls at once.
    void SetScore(float factor);
    const Ref<EnergyBar>& GetEnergyBar() const { return EnergyBarSlider; }

    // ---- What comes for a moment
    Ref<SceneObject> ContainerForPopups() const;
    void ShowTaskPanel(const OrderedMap<int, int>& data);
    void OnTaskPanelClosed();
    void ShowShufflePopup();
    void HideShufflePopup();
    void ShowExplosionChainPopup(int length);
    Routine ShowWinText(float showTime);
    void BlurSlots() { Blur(true); }
    void UnblurSlots() { Blur(false); }

    Ref<UILevelProgressPanel> ProgressPanel;
    Ref<BoosterButton> HammerBoosterButton, SwapBoosterButton; // where a layout has them
    Ref<engine::Text> coinsCountTextElement, keysCounterTextElement;
    Ref<engine::RectTransform> CoinsDestPoint, KeysDestPoint, CurrencyDestPoint, boostersDestPoint, livesDestPoint;
    Ref<SceneObject> BackGround;           // behind the window of a won level
    Ref<engine::RectTransform> boardPlace; // what is left for the board

    void OnFrame() override;

private:
    void SetBoostersWork(bool work);
    void SetPauseWorks(bool works);
    void ShowCount(const Ref<engine::Text>& counter, int count) const;
    void Blur(bool blurred);
    void GiveWayToTheGardens();
    void Arrange(bool upright);
    void Cheer(std::string_view mood, float seconds);
    Routine FillEnergy(float factor);
    Routine CalmDown(float seconds);

    Ref<UITweenMoveAnimation> ProgressPanelTrans, EnergyPanelTrans, SettingsPanelTrans, UserPanelTrans,
        BoosterPanelTrans;
    Ref<engine::RectTransform> stall;
    Ref<HalfFigure> maud;
    Ref<EnergyBar> EnergyBarSlider;
    Ref<UIMatch3SettingsPanel> settingsPanel;
    Ref<engine::Toggle> PauseButton;
    Ref<engine::Button> QuitButton, fueAnimInfoButton;
    Ref<::FueAnimationHelper> FueAnimationHelper;

    Ref<SceneObject> userPanel, infinityHeartImg;
    Ref<engine::Text> heartsCountTextElement, heartsTimerTextElement, starsCounterTextElement,
        currencyCounterTextElement;
    Ref<UIUpdater> timerUpdater;
    Ref<CrossCurrencyUpdater> CCUpdater;

    Ref<SceneObject> ShufflePopup, BlackCarpet;
    Ref<UIExplosionChainPopupTween> ExplosionChainPopup;
    Ref<engine::CanvasGroup> winText;
    Ref<engine::ParticleSystem> winTextParticle;
    float animDuration = 1.5f; // of the win text's fades

    int moves = 0;
    bool lockUpdateProgress = false, isBoosterButtonsShown = false, cancelDisabled = false;
    std::optional<bool> isUpright;
    float heightUpright = 800; // that the stall keeps to itself there
    RoutineHandle energyFill, cheering;
};

// Made if it isn't there.
Ref<HUDController> Hud();
