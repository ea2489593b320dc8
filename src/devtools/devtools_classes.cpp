#include "devtools/devtools_classes.h"

#include "devtools/audit.h"
#include "devtools/cheats/cheats_ho_progress_window.h"
#include "devtools/cheats/iap_values_cheat_controll.h"
#include "devtools/frame_meter.h"
#include "devtools/garden_steps.h"
#include "devtools/journey_steps.h"
#include "devtools/level_steps.h"
#include "devtools/match3/bare_board.h"
#include "devtools/match3/stall_steps.h"
#include "devtools/proofreader.h"
#include "devtools/reward_steps.h"
#include "devtools/round_steps.h"
#include "devtools/story_steps.h"
#include "devtools/tutorial_steps.h"
#include "devtools/whole_game.h"

void AddDevtoolsClasses() {
    AddJourneySteps();
    AddStorySteps();
    AddGardenSteps();
    AddRoundSteps();
    LevelSteps::Add();
    AddProofreaderSteps();
    AddRewardSteps();
    AddTutorialSteps();
    Match3Engine::BareBoard::AddJourneySteps();
    AddStallSteps();
    AddWholeGameSteps();
    AddAuditSteps();
    AddFrameMeterSteps();
    Classes::Add<IapValuesCheatControll>("IapValuesCheatControll");
    Classes::Add<CheatsHOProgressWindow>("CheatsHOProgressWindow");
}
