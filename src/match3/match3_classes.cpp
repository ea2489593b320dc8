/*
 * Enters the match-3 classes into the engine's class registry, each as a pair of a type and the
 * name it goes by. One call of AddMatch3Classes does it all: the board, piece and stall groups add
 * their own through helper functions, then managers, HUD, windows and looks follow one by one. The
 * includes above serve only this list, since each template argument needs its class declared. It
 * keeps no state of its own and reports nothing back.
 */
#include "match3/match3_classes.h"

#include "match3/board/board_classes.h"
#include "match3/hud/booster_buttons.h"
#include "match3/hud/cheats_logic.h"
#include "match3/hud/energy_bar.h"
#include "match3/hud/hud_controller.h"
#include "match3/hud/progress_panel.h"
#include "match3/hud/settings_panel.h"
#include "match3/levels/level_load_controller.h"
#include "match3/levels/mechanics_compability.h"
#include "match3/levels/stall_entrance.h"
#include "match3/looks/painters.h"
#include "match3/looks/sprite_grid.h"
#include "match3/managers/managers.h"
#include "match3/managers/type_manager.h"
#include "match3/pieces/piece_classes.h"
#include "match3/sound/audio_assistant.h"
#include "match3/sound/tile_audio_fx_data.h"
#include "match3/stall_steps.h"
#include "match3/statistics/level_stat.h"
#include "match3/windows/booster_dialogs.h"
#include "match3/windows/complete_level_dialog.h"
#include "match3/windows/complexity.h"
#include "match3/windows/level_dialog.h"
#include "match3/windows/losing_dialogs.h"
#include "match3/windows/mechanics_overview.h"
#include "match3/windows/small_windows.h"

// A new class of these groups needs two things here: the include of its header and a line with its
// name. Board, piece and stall classes belong in the three functions called first instead.
void AddMatch3Classes() {
    Match3Engine::AddBoardClasses();
    Match3Engine::AddPieceClasses();
    AddStallSteps();

    // The name is a plain string that the compiler does not compare with the type. A line copied
    // for a new class and changed in only one of its two halves still compiles, so change both
    // together; in this list the two are spelled alike throughout.
    Classes::Add<LevelLoadController>("LevelLoadController");
    Classes::Add<StallEntrance>("StallEntrance");
    Classes::Add<M3MechanicsCompability>("M3MechanicsCompability");
    Classes::Add<AdditionalMatch3Manager>("AdditionalMatch3Manager");
    Classes::Add<FueMatch3ManagerImpl>("FueMatch3ManagerImpl");
    Classes::Add<Match3ManagerImpl>("Match3ManagerImpl");
    // TypeManagerImpl::Row describes its fields too but has no line here: rows live by value
    // inside the manager's GetType vector.
    Classes::Add<TypeManagerImpl>("TypeManagerImpl");

    // Parts of the HUD. Small elements that sit inside a larger panel have a line of their own as
    // well.
    Classes::Add<BoostersButton>("BoostersButton");
    Classes::Add<HammerBoosterButton>("HammerBoosterButton");
    Classes::Add<SwapBoosterButton>("SwapBoosterButton");
    Classes::Add<UIBoosterButton>("UIBoosterButton");
    Classes::Add<CheatsLogic>("CheatsLogic");
    Classes::Add<EnergyBar>("EnergyBar");
    Classes::Add<UIExplosionChainPopupTween>("UIExplosionChainPopupTween");
    Classes::Add<HUDController>("HUDController");
    Classes::Add<UICollectTaskInfo>("UICollectTaskInfo");
    Classes::Add<UILevelProgressPanel>("UILevelProgressPanel");
    Classes::Add<UIMatch3SettingsPanel>("UIMatch3SettingsPanel");

    // Windows and the elements inside them. A renamed class keeps its old string until that is
    // edited by hand.
    Classes::Add<BoosterInfoDialog>("BoosterInfoDialog");
    Classes::Add<BoosterUnlockedDialog>("BoosterUnlockedDialog");
    Classes::Add<BuyBoosterDialog>("BuyBoosterDialog");
    Classes::Add<UIBoosterElement>("UIBoosterElement");
    Classes::Add<UIBuyBoostersPanel>("UIBuyBoostersPanel");
    Classes::Add<CompleteLevelDialog>("CompleteLevelDialog");
    Classes::Add<ComplexityReskin>("ComplexityReskin");
    Classes::Add<Match3LevelDialog>("Match3LevelDialog");
    Classes::Add<TaskPanelDialog>("TaskPanelDialog");
    Classes::Add<LizardRunAwayDialog>("LizardRunAwayDialog");
    Classes::Add<OutOfMovesDialog>("OutOfMovesDialog");
    Classes::Add<QuitMatch3Dialog>("QuitMatch3Dialog");
    Classes::Add<TryLevelAgainDialog>("TryLevelAgainDialog");
    Classes::Add<UIBoosterInFail>("UIBoosterInFail");
    Classes::Add<FueAnimationHelper>("FueAnimationHelper");
    Classes::Add<Match3FUEAnimElement>("Match3FUEAnimElement");
    Classes::Add<Match3FUEAnimationDialog>("Match3FUEAnimationDialog");
    Classes::Add<UIOverviewElement>("UIOverviewElement");
    Classes::Add<UIMatch3FUEAnimElement>("UIMatch3FUEAnimElement");
    Classes::Add<GameInfoDialog>("GameInfoDialog");
    Classes::Add<UIReceiveKeysPopup>("UIReceiveKeysPopup");
    Classes::Add<LevelFeedbackDialog>("LevelFeedbackDialog");
    Classes::Add<Match3PopupsRootWindow>("Match3PopupsRootWindow");
    Classes::Add<UIMatch3OrvinaWindow>("UIMatch3OrvinaWindow");
    Classes::Add<UIMatch3StartWindow>("UIMatch3StartWindow");
    Classes::Add<UIMatch3TaskElement>("UIMatch3TaskElement");
    Classes::Add<UIPreLevelWindow>("UIPreLevelWindow");
    Classes::Add<UISelectLevelWindow>("UISelectLevelWindow");

    // Painters, sprites, statistics and sound, which belong to no window.
    Classes::Add<CornPainter>("CornPainter");
    Classes::Add<EffectPainter>("EffectPainter");
    Classes::Add<SpriteCollection>("SpriteCollection");
    Classes::Add<SpriteGridMask>("SpriteGridMask");
    Classes::Add<SpriteGridMesh>("SpriteGridMesh");
    Classes::Add<LevelStat>("LevelStat");
    Classes::Add<AudioAssistant>("AudioAssistant");
    Classes::Add<TileAudioFXData>("TileAudioFXData");
}
