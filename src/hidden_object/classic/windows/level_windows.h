#pragma once
#include "hidden_object/classic/windows/classic_windows.h"
#include "ui/windows/base_dialog.h"

namespace engine {
class Button;
class Image;
class Text;
class Toggle;
} // namespace engine
class TimerPanel;

// A window over a level of the older game, whose time stands still meanwhile.
class ClassicWindow : public BaseDialog {
public:
    void OnOpen(const Params& param) override;
    void OnDialogStateChanged(DialogState newState) override;
    void Resume(); // closes it, with the sound of a tap

protected:
    static void TapButton(); // its sound
    // Out of the level, or once more into it; at the first tap only.
    void LeaveLevel();
    void PlayAgain();

private:
    Hold pause;
};

class LoseWindow : public ClassicWindow {
public:
    static void Describe(ClassInfo<LoseWindow>& c);
    void SetData(const LoseWindowData& data);
    void SetDataForAR();
    void Restart() { PlayAgain(); }
    void Quit() { LeaveLevel(); }
    void TryCloseWindowByEscapeButton() override { Quit(); }

private:
    Ref<SceneObject> _starImage, _starBackImage;
    Ref<engine::Image> _starProgressImage;
    Ref<engine::Button> _restartButton, _okButton, _quitButton;
};

// The time has run out: more of it can be bought, or taken out of the purse.
class TimeIsUpWindow : public ClassicWindow {
public:
    static constexpr int BoosterCost = 950, ExtraSeconds = 45;
    static void Describe(ClassInfo<TimeIsUpWindow>& c);
    void UpdateView(const TimeIsUpWindowData& data);
    void Buy();
    void Use();
    void Fail(); // gives up
    void TryCloseWindowByEscapeButton() override { Fail(); }

private:
    void ResumeHO();
    void UpdateCoinsView();
    Ref<engine::Text> _progressLabel, _priceLabel, _coinLabel;
    Ref<engine::Button> _buyButton, _useButton, _leaveButton;
    Ref<SceneObject> coinImage, _coinPanel;
    TimeIsUpWindowData data;
};

// ---- Of the speed league

// Whether a league's event still runs for the player, and whether the way to its service is there.
class LeagueLevelWindow : public ClassicWindow {
protected:
    static bool EventAvailable();
    static bool IsConnectionAvailable();
    // Back, to the places if they can be shown.
    void TryToOpenResultWindow();
};

class TimeIsUpSpeedEventWindow : public LeagueLevelWindow {
public:
    static void Describe(ClassInfo<TimeIsUpSpeedEventWindow>& c);
    void SetItems(int itemsCollected);
    void OnReplayClick();
    void OnLeaveClick();
    void TryCloseWindowByEscapeButton() override { OnLeaveClick(); }

private:
    Ref<engine::Text> _collectedItemsCountLabel;
    Ref<SceneObject> _newRecordObject;
};

class LeaveLevelSpeedEventWindow : public LeagueLevelWindow {
public:
    static void Describe(ClassInfo<LeaveLevelSpeedEventWindow>& c);
    void OnOpen(const Params& param) override;
    void OnLeaveClick();

private:
    Ref<engine::Text> _collectedItemsCount;
};

// ---- A break

class MenuWindow : public ClassicWindow {
public:
    static void Describe(ClassInfo<MenuWindow>& c);
    void SetData(int foundItems);
    void Settings();
    void Quit();

private:
    Ref<engine::Text> _topScoreLabel;
};

class HOSettingsWindow : public ClassicWindow {
public:
    static void Describe(ClassInfo<HOSettingsWindow>& c);
    void OnOpen(const Params& param) override;
    void Quit();
    void OnSoundValueChange(bool soundOn);
    void OnMusicValueChange(bool musicOn);

private:
    Ref<engine::Toggle> _soundToggle, _musicToggle;
};

// How a level was left, for the log of those who tune the levels.
struct HoQuitData {
    static void Describe(ClassInfo<HoQuitData>& c);
    HoQuitData(const QZ::HO::HOProgress& progress, int closeness, int timeLeft, int missTap, int itemsFound);
    std::string hoName;
    int dayId = 0;
    std::string hoMode;
    int timeLeft = 0, extraTime = 0, attempt = 0, stars = 0, closeness = 0, missTap = 0, itemsFound = 0;
};
