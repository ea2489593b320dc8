/*
 * Registers the older game's windows, league and second camera: types go into Classes under a
 * name, while the league and the lessons get steps, a question and a number in Journey.
 * AddOlderGameWindows is the single way in and calls both static helpers. The lambdas run only
 * when a journey uses their word, so they touch the player's data then and not while registering.
 */
#include "hidden_object/classic/windows/window_classes.h"

#include "data/local/data_hanler.h"
#include "engine/app/journey.h"
#include "engine/files/files.h"
#include "hidden_object/classic/league/league_window.h"
#include "hidden_object/classic/league/speed_event.h"
#include "hidden_object/classic/league/speed_event_data.h"
#include "hidden_object/classic/lessons/tutorial_act.h"
#include "hidden_object/classic/second_camera/ar_level.h"
#include "hidden_object/classic/second_camera/ar_windows.h"
#include "hidden_object/classic/windows/booster_window.h"
#include "hidden_object/classic/windows/finish_window.h"

// Nobody's game reads the league's file who never opened it.
static int64_t LeagueFinds() {
    // Zero needs both conditions: data not yet open and no league file in the data folder. It is
    // answered before Data() and Init are reached; with the data already open, the file isn't even
    // looked for.
    if (!DataHanler::IsOpen() && !engine::Files::Exists(engine::Files::DataFolder() + "/SpeedEventEventMemory.json")) return 0;
    DataHanler::Data().speedEventRepository.Init();
    return DataHanler::Data().speedEventRepository.GetLocalPlayerScore();
}

static void AddLeague() {
    using namespace SpeedEvents;
    Classes::Add<SpeedEventData>("SpeedEventData");
    Classes::Add<SpeedEventLeaguePacksSO>("SpeedEventLeaguePacksSO");
    Classes::Add<QZ::QZEvent::SpeedEventConfigurationSO>("SpeedEventConfigurationSO");
    Classes::Add<LeagueWindow>(LeagueWindow::Id);
    Classes::Add<LeaguePlayerRow>("LeaguePlayerRow");
    Classes::Add<LeagueRoomView>("LeagueRoomView");

    engine::Journey::AddStep("league", [](const std::string&) { OpenLeague(); });
    // The current tutorial value is printed as text and compared with the word asked for, so the
    // word must be spelled just as the enumerator prints, like Done.
    engine::Journey::AddQuestion("league", [](const std::string& step) {
        const SpeedEventTutorialStep now = DataHanler::Data().speedEventModel.Tutorial.Value();
        return step == engine::PrintValue(engine::TypeOf<SpeedEventTutorialStep>(), &now);
    });
    engine::Journey::AddNumber("finds", LeagueFinds, [](int64_t count) {
        ReportLeagueLevel(DataHanler::Data().speedEventRepository.GetRoomProgresses().begin()->first, int(count));
    });
}

static void AddSecondCamera() {
    Classes::Add<HiddenObjectMBAR>("HiddenObjectMBAR");
    Classes::Add<HiddenObjectMaskMBAR>("HiddenObjectMaskMBAR");
    Classes::Add<HiddenObjectComponentsAR>("HiddenObjectComponentsAR");
    Classes::Add<ARTutorialWindow>("ARTutorialWindow");
    Classes::Add<AR_FinishWindow>("AR_FinishWindow");
    Classes::Add<SecondCameraWindow>("SecondCameraWindow");
}

void AddOlderGameWindows() {
    AddLessonClasses();
    AddLeague();
    AddSecondCamera();
    Classes::Add<FinishWindow>("FinishWindow");
    Classes::Add<FinishStarPanel>("FinishStarPanel");
    Classes::Add<FinishCoinPanel>("FinishCoinPanel");
    Classes::Add<LoseWindow>("LoseWindow");
    Classes::Add<TimeIsUpWindow>("TimeIsUpWindow");
    Classes::Add<TimeIsUpSpeedEventWindow>("TimeIsUpSpeedEventWindow");
    Classes::Add<LeaveLevelSpeedEventWindow>("LeaveLevelSpeedEventWindow");
    Classes::Add<MenuWindow>("MenuWindow");
    Classes::Add<HOSettingsWindow>("HOSettingsWindow");
    Classes::Add<BoosterWindow>("BoosterWindow");
    Classes::Add<BoosterShopItem>("BoosterShopItem");
    // What the next level of the older game teaches.
    engine::Journey::AddStep("lesson", [](const std::string& name) {
        // An unknown name throws before BeginLesson is reached, so a misspelt lesson ends the step
        // and begins nothing.
        TutorialType lesson{};
        if (!engine::ParseValue(engine::TypeOf<TutorialType>(), &lesson, name))
            throw std::runtime_error("there is no lesson " + name);
        DataHanler::Data().hoTempData.BeginLesson(lesson);
    });
}
