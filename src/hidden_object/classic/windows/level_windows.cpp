/*
 * The windows that interrupt or end a level: lost, time is up, the break menu, settings, and the
 * two of the speed league. Their common base stops the level's time on opening and lets it go on
 * once the dialog is closed. Ways out of a level check that the window is still open, close it,
 * and then tell the level, if one is being played. The quit data at the end gathers the state of a
 * level into one record.
 */
#include "hidden_object/classic/windows/level_windows.h"

#include "core/audio/sound_controller.h"
#include "data/language/language.h"
#include "data/older_game/data_hanler.h"
#include "data/older_game/game_values.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "hidden_object/classic/held_timer.h"
#include "hidden_object/classic/hud/boosters_panel.h"
#include "hidden_object/classic/hud/timer_panel.h"
#include "hidden_object/classic/league/league_events.h"
#include "hidden_object/classic/level/collector.h"
#include "hidden_object/classic/level/ho_manager.h"
#include "hidden_object/room/hidden_object.h"
#include "ui/windows/ui_main_controller.h"

static HOTempData& RunningLevel() { return DataHanler::Data().hoTempData; }

void ClassicWindow::OnOpen(const Params& param) {
    BaseDialog::OnOpen(param);
    pause = ClassicTime::Stop();
}

void ClassicWindow::OnDialogStateChanged(DialogState newState) {
    BaseDialog::OnDialogStateChanged(newState);
    // Let go on the change of state and not in Close, so that whatever closes the window also
    // frees the time.
    if (newState == DialogState::Closed) pause.Release();
}

void ClassicWindow::TapButton() { SoundController::PlaySound(SoundsUIName::Tap_button); }

void ClassicWindow::Resume() {
    TapButton();
    Close();
}

void ClassicWindow::LeaveLevel() {
    // Once the window is no longer open, a second tap does nothing, so the level isn't left twice.
    if (!IsOpened()) return;
    Resume();
    // The window can also be open with no level running; then closing it is all that happens.
    if (HOManagerMB::IsPlaying()) HOManagerMB::Leave();
}

void ClassicWindow::PlayAgain() {
    if (!IsOpened()) return;
    Resume();
    if (HOManagerMB::IsPlaying()) HOManagerMB::PlayAgain();
}

// ---- Lost

void LoseWindow::Describe(ClassInfo<LoseWindow>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, _starImage, _starProgressImage, _starBackImage, _restartButton, _okButton, _quitButton);
    METHODS(c, Restart, Quit);
}

void LoseWindow::SetData(const LoseWindowData& data) {
    // A level played for stars offers another try; any other kind shows only the OK button.
    const bool isForStars = data.progressType == ProgressType::star;
    _restartButton->Object().SetActive(isForStars);
    _starImage->SetActive(isForStars);
    _okButton->Object().SetActive(!isForStars);
    _starProgressImage->SetFillAmount(data.currentStarInPercent);
}

void LoseWindow::SetDataForAR() {
    // The default data means stars with an empty bar, which brings up the restart button; the star
    // pictures are then hidden again.
    SetData({});
    _starImage->SetActive(false);
    _starBackImage->SetActive(false);
}

// ---- The time is up

void TimeIsUpWindow::Describe(ClassInfo<TimeIsUpWindow>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, _progressLabel, _priceLabel, _coinLabel, _buyButton, _useButton, _leaveButton, coinImage, _coinPanel);
    METHODS(c, Buy, Use, Fail);
}

void TimeIsUpWindow::UpdateView(const TimeIsUpWindowData& itsData) {
    data = itsData;
    // The stock decides between two layouts. With three time helpers the label reads x 3 beside
    // the use button; with none it shows the price, and the buy button and the coins appear.
    const int stock = GameValues::GetHOBooster(HOBoosterType::time);
    _buyButton->Object().SetActive(stock == 0);
    _coinPanel->SetActive(stock == 0);
    coinImage->SetActive(stock == 0);
    _useButton->Object().SetActive(stock > 0);
    _priceLabel->SetText(stock ? engine::Format("x {0}", stock) : engine::AmountText(BoosterCost));
    _progressLabel->SetText(data.itemsFoundText);
    UpdateCoinsView();
}

void TimeIsUpWindow::UpdateCoinsView() {
    const int coins = GameValues::GetValueCount(GameValueType::coins);
    // From 100,000 on the number is shortened, and the division drops the rest: 99,999 is written
    // in full, 123,456 becomes 123 K.
    _coinLabel->SetText(coins < 100'000 ? engine::AmountText(coins) : engine::Format("{0} K", coins / 1000));
}

// The coins pay for the extra time directly, and the stock of helpers isn't touched. The location
// is noted before the check, so it is set whether or not there are enough coins.
void TimeIsUpWindow::Buy() {
    if (!IsOpened()) return;
    TapButton();
    RunningLevel().previousLocation = HOTempData::Location::TimeIsUp;
    if (!GameValues::IsEnough(GameValueType::coins, BoosterCost)) {
        _buyButton->SetInteractable(false);
        // The button rests for one second after a failed try; unscaled, so that slowed or stopped
        // game time can't keep it off.
        engine::Tween::Sequence().Wait(1).Unscaled().Then(this, [this] { _buyButton->SetInteractable(true); });
        return;
    }
    GameValues::RemoveCoins(BoosterCost, true);
    ResumeHO();
}

void TimeIsUpWindow::Use() {
    if (!IsOpened()) return;
    TapButton();
    GameValues::RemoveHOBooster(HOBoosterType::time);
    ResumeHO();
}

// Both ways of paying end here, after coins or helper have been taken, so the save includes the
// payment. The window closes before the time is added, and either panel may be missing.
void TimeIsUpWindow::ResumeHO() {
    DataHanler::InvokeSaveData();
    Close();
    if (data.timerPanel) data.timerPanel->AddTime(ExtraSeconds);
    if (data.boostersPanel) data.boostersPanel->UpdateBoostersCount();
}

void TimeIsUpWindow::Fail() {
    if (!IsOpened()) return;
    Resume();
    if (HOManagerMB::IsPlaying()) HiddenObjectActionsHandler::Instance()->Fail();
}

// ---- The speed league's levels

bool LeagueLevelWindow::EventAvailable() {
    const SpeedEvents::SpeedEventModel& league = DataHanler::Data().speedEventModel;
    const int64_t left = league.EventExpirationTime.Value().milliseconds -
                         SpeedEvents::SpeedEventRepository::GetDateTimeNow().milliseconds;
    // The league must be running, its rewards not yet out, and at least a full second must remain:
    // 1000 milliseconds are enough, 999 are not.
    return league.IsEventAvailable.Value() && !league.IsRewardsAvailable.Value() && left >= 1000;
}
bool LeagueLevelWindow::IsConnectionAvailable() { return SpeedEvents::SpeedEventRepository::IsConnectionAvailable(); }

void LeagueLevelWindow::TryToOpenResultWindow() {
    const bool isDone =
        DataHanler::Data().speedEventModel.Tutorial.Value() == SpeedEvents::SpeedEventTutorialStep::Done;
    // The results are asked for only while the league is available, the connection is there and
    // its tutorial is done. The level is left in any case.
    if (EventAvailable() && IsConnectionAvailable() && isDone) EventBus::Raise(SpeedEvents::ShowSpeedEventEvent());
    LeaveLevel();
}

void TimeIsUpSpeedEventWindow::Describe(ClassInfo<TimeIsUpSpeedEventWindow>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, _collectedItemsCountLabel, _newRecordObject);
    METHODS(c, OnReplayClick, OnLeaveClick);
}

void TimeIsUpSpeedEventWindow::SetItems(int itemsCollected) {
    _collectedItemsCountLabel->SetText(engine::AmountText(itemsCollected));
    _newRecordObject->SetActive(DataHanler::Data().speedEventRepository.IsLastBestResult());
}

void TimeIsUpSpeedEventWindow::OnLeaveClick() {
    // Noted before leaving, for a league that ended during the level; the call below then raises
    // no result window.
    if (!EventAvailable()) DataHanler::Data().speedEventRepository.IsBackFromHoEventEnd = true;
    TryToOpenResultWindow();
}

void TimeIsUpSpeedEventWindow::OnReplayClick() {
    // PlayAgain has this check too, but it would come too late: a second tap would already have
    // counted another try.
    if (!IsOpened()) return;
    // Without a running league or a connection, a replay turns into leaving.
    if (!EventAvailable() || !IsConnectionAvailable()) return OnLeaveClick();
    SpeedEvents::SpeedEventRepository::CountTry();
    if (!GameValues::IsPinkUnlimitedEnergy()) DataHanler::InvokeSaveData();
    PlayAgain();
}

void LeaveLevelSpeedEventWindow::Describe(ClassInfo<LeaveLevelSpeedEventWindow>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, _collectedItemsCount);
    METHODS(c, OnLeaveClick, Resume);
}

void LeaveLevelSpeedEventWindow::OnOpen(const Params& param) {
    ClassicWindow::OnOpen(param);
    // The count is read from the counter on opening, so the caller passes no number.
    _collectedItemsCount->SetText(engine::AmountText(HiddenObjectCounter::DestroyedHOCount));
}

void LeaveLevelSpeedEventWindow::OnLeaveClick() {
    // Needed before the event, because LeaveLevel checks only after Quit would have been raised a
    // second time.
    if (!IsOpened()) return;
    HiddenObjectAcctionsHandlerSpeedEvent::Instance().Quit.Raise();
    TryToOpenResultWindow();
}

// ---- A break

void MenuWindow::Describe(ClassInfo<MenuWindow>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, _topScoreLabel);
    METHODS(c, Resume, Settings, Quit);
}

void MenuWindow::SetData(int foundItems) {
    _topScoreLabel->SetText(engine::Format(Language::Get("Older.Menu.Found", "HiddenObject"), foundItems));
}

void MenuWindow::Settings() {
    TapButton();
    // The menu stays open beneath the settings, and the Quit of the settings relies on that.
    ClassicWindows::ShowSettings();
}

void MenuWindow::Quit() {
    // In the Ar mode this button does nothing at all: the menu stays open and the level goes on.
    if (!IsOpened() || RunningLevel().eventMode == HiddenObjectEventMode::Ar) return;
    Resume();
    if (HOManagerMB::IsPlaying()) HiddenObjectActionsHandler::Instance()->Quit();
}

void HOSettingsWindow::Describe(ClassInfo<HOSettingsWindow>& c) {
    c.Base<BaseDialog>();
    FIELDS(c, _soundToggle, _musicToggle);
    METHODS(c, Resume, Quit, OnSoundValueChange, OnMusicValueChange);
}

void HOSettingsWindow::OnOpen(const Params& param) {
    ClassicWindow::OnOpen(param);
    // Set quietly, so that showing the present state doesn't run the change handlers, which would
    // switch the sound and play a tap.
    _musicToggle->SetOnQuietly(SoundController::IsMusicOn());
    _soundToggle->SetOnQuietly(SoundController::IsSoundOn());
}

void HOSettingsWindow::Quit() {
    if (!IsOpened()) return;
    Resume();
    // The menu's own Quit does the rest, with its checks; it returns at once if the menu isn't
    // open.
    Windows()->GetWindow<MenuWindow>("MenuWindow")->Quit();
}

void HOSettingsWindow::OnSoundValueChange(bool soundOn) {
    // Switched first, so that the tap is played under the new setting.
    SoundController::SwitchSound(soundOn);
    TapButton();
}
void HOSettingsWindow::OnMusicValueChange(bool musicOn) {
    SoundController::SwitchMusic(musicOn);
    TapButton();
}

void HoQuitData::Describe(ClassInfo<HoQuitData>& c) {
    FIELDS(c, hoName, dayId, hoMode, timeLeft, extraTime, attempt, stars, closeness, missTap, itemsFound);
}

// The scene's name and the day are read from the running game and not passed in, so this must be
// built while the level is still the current one.
HoQuitData::HoQuitData(const QZ::HO::HOProgress& progress, int closeness, int timeLeft, int missTap, int itemsFound)
    : hoName(HOSceneName::GetCurrentSceneName()), dayId(DataHanler::Data().renovation.quests.CurrentQuestDayId()),
      timeLeft(timeLeft), attempt(progress.attempts), stars(progress.currentStars), closeness(closeness),
      missTap(missTap), itemsFound(itemsFound) {
    const HOModeType mode = progress.NextMode();
    // The mode is kept as printed text, taken from the progress's next mode.
    hoMode = engine::PrintValue(engine::TypeOf<HOModeType>(), &mode);
}
