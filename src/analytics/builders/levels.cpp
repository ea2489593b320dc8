/*
 * Flattens the end of a hidden-object level into the SDK's general level record, whose goal, tile
 * and step fields carry this game's own figures. Besides the arguments it reads the current
 * HOEnter state, the purchase history and shared variables of AnalyticsUtils, so it has to run
 * while those still describe the level that ended.
 */
#include "analytics/builders/levels.h"

#include "analytics/analytics_constants.h"
#include "analytics/analytics_utils.h"
#include "core/game/game_controller.h"
#include "data/experiments/ab_controller.h"
#include "hidden_object/data/game_data_helper.h"
#include "hidden_object/data/level_data.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/storage_controller.h"

LevelAttemptInfo AnalyticsUtils::GetLevelAttemptData(const DTOCompleteHO& data,
                                                     const HiddenObjectFinishData& finishData, int levelId,
                                                     int attempt) {
    const IAPHistory& purchases = *Save()->IAPHistory();
    const HOEnterController& level = HOEnter();
    LevelAttemptInfo info;
    info.bundleVersion = data.bundleVersion;
    info.abGroup = Game()->AbController()->GetAbGroup();
    info.isTutorial = IsTutorialLevel;
    info.levelId = levelId;
    info.levelVer = 0;
    info.goal1 = finishData.TotalItemsCount;
    info.goal2 = data.HOSceneId;
    info.goal3 = StarsBeforeAttempt;
    info.goal4 = attempt;
    info.tilesRec1 = finishData.CollectedItemsCount;
    // Modes are sent from 1, so the mode with the enum value 0 arrives as 1.
    info.tilesRec2 = int(level.CurrentMode) + 1;
    info.stepsLim = level.HoInitializationData->helper->GetTime(level.CurrentMode);
    info.addSteps = OutOfTimeAddSteps();
    info.unusedSteps = finishData.TimeSpent;
    info.completed = data.result == AnalyticsConstants::HO_RESULT_COMPLETE;
    info.completedType = GetCompleteType(data.result);
    info.crown = data.chestId;
    info.goldValue = GoldValue;
    info.coinsSpent = HOCoinsSpent;
    // Both per-level figures are taken as they stand in the history, so they must not be reset
    // before this call.
    info.newDepositor = purchases.newDepositOnLevel;
    info.gross = purchases.grossOnLevel;
    info.SetIsDepositorClient(purchases.IsDepositor());
    info.boostsOnLvl = data.magnet + data.radar;
    info.boostsBeforeLvl = int(std::nearbyint(data.maxComboUsed + data.stampUsed));
    // These arrays are positional: stamp is slot 0 and max combo slot 1, and a new order would
    // change what each slot means. The copy does not check the destination, so the three fields
    // need room for at least 2, 4 and 4 elements.
    std::ranges::copy(std::array{int(data.stampUsed), int(data.maxComboUsed)}, info.beforeLvlBooster);
    std::ranges::copy(std::array{data.flashlight, data.magnet, data.clock, data.radar}, info.onLvlBooster);
    std::ranges::copy(std::array{data.topScore, data.bonusTime, data.topTeam, data.lineEvent}, info.eventAvailable);
    return info;
}
