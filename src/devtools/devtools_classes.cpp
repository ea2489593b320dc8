/*
 * Makes the developer tools known to the engine. Components are registered under the names by
 * which they can be found, and journey steps under the words that call them. Steps with a larger
 * job are added by their own modules, while the short ones that move the clock or open a sleeping
 * row are written out here.
 */
#include "devtools/devtools_classes.h"

#include "devtools/audit.h"
#include "devtools/cheats/asleep.h"
#include "devtools/cheats/cheat_rows.h"
#include "devtools/cheats/cheats_ads_window.h"
#include "devtools/cheats/cheats_ho_progress_window.h"
#include "devtools/cheats/game_speed_control.h"
#include "devtools/cheats/iap_values_cheat_controll.h"
#include "devtools/event_diary.h"
#include "devtools/fps_counter.h"
#include "devtools/frame_meter.h"
#include "devtools/match3/bare_board.h"
#include "devtools/match3/m3_screenshot_maker.h"
#include "devtools/players.h"
#include "devtools/proofreader.h"
#include "devtools/samples.h"
#include "devtools/sights.h"
#include "devtools/test_tools.h"
#include "devtools/whole_game.h"
#include "engine/app/journey.h"

// The steps of journeys that play or watch the whole game. A feature's own stand beside it.
void AddDevtoolsClasses() {
    engine::Journey::AddStep("player", BecomePlayer);
    AddProofreaderSteps();
    Match3Engine::BareBoard::AddJourneySteps();
    AddWholeGameSteps();
    AddAuditSteps();
    AddEventDiarySteps();
    AddFrameMeterSteps();
    AddSightsSteps();
    Classes::Add<CheatsDialog>("CheatsDialog");
    Classes::Add<GameSpeedControl>("GameSpeedControl");
    AddSamples();
    Classes::Add<TestSave>("TestSave");
    Classes::Add<M3ScreenshotMaker>("M3ScreenshotMaker");
    Classes::Add<CheatTool>("CheatTool");
    Asleep::Add("Is that a level's number?", "CheatTool");
    // "calendar -3600": somebody sets the device's clock back by an hour while the game runs
    engine::Journey::AddStep("calendar", [](const std::string& seconds) {
        // Shifts the calendar from where it stands now, so several steps add up. Text without a
        // number counts as 0 and changes nothing.
        Clock::SetCalendar(Clock::CalendarNow() + std::strtod(seconds.c_str(), nullptr));
    });
    // "away 28800": the game stays open, and nobody is there for so long
    engine::Journey::AddStep("away",
                             [](const std::string& seconds) { Clock::Advance(std::strtod(seconds.c_str(), nullptr)); });
    engine::Journey::AddStep("asleep", [](const std::string& name) {
        // The names are turned into std::string so that their text is compared and not their
        // addresses.
        const auto row = std::ranges::find(Asleep::Rows(), name, [](const auto& one) { return std::string(one.name); });
        // An unknown name throws, so a misspelt step can't pass unnoticed.
        if (row == Asleep::Rows().end()) throw std::runtime_error("nothing sleeps under the name " + name);
        row->Open();
    });
    engine::Journey::AddStep("testers", UseCheat);
    Classes::Add<IapValuesCheatControll>("IapValuesCheatControll");
    Classes::Add<CheatsHOProgressWindow>("CheatsHOProgressWindow");
    Classes::Add<CheatsAdsWindow>("CheatsAdsWindow");
    // The registered name leaves out the namespace, so it is "FPSCounter" that has to be asked
    // for.
    Classes::Add<QZ::FPSCounter>("FPSCounter");
}
