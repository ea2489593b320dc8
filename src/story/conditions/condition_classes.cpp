/*
 * Makes the condition kinds known to the class registry, so that content can name them by string.
 * Each row ties one C++ type to the name that stands under "class" in content, and here that
 * string repeats the type's own name. The function only fills the registry and asks no condition,
 * so it has to run before content that names these kinds is read. A kind without a row can't be
 * picked by name, however complete its class is.
 */
#include "story/conditions/condition_classes.h"

#include "story/conditions/chest_unlocker_node.h"
#include "story/conditions/event_conditions.h"
#include "story/conditions/level_conditions.h"
#include "story/conditions/payment_conditions.h"
#include "story/conditions/scene_conditions.h"
#include "story/conditions/stage_conditions.h"

// To add a kind, write its class in one of the headers included above, then put its row here, in
// alphabetical order within its group. The string is a contract with content: a C++ type may be
// renamed as long as its string stays, while a changed string cuts off the content that uses the
// old one.
void AddConditionClasses() {
    Classes::Add<AbGroupConditionNode>("AbGroupConditionNode");
    Classes::Add<ActiveSceneChangedConditionNode>("ActiveSceneChangedConditionNode");
    Classes::Add<ActiveSpecialEventConditionNode>("ActiveSpecialEventConditionNode");
    // Adds neither fields nor an Answer to ActiveSpecialEventConditionNode, but needs a row
    // because content picks a kind by its exact name.
    Classes::Add<ActiveTournamentEventConditionNode>("ActiveTournamentEventConditionNode");
    Classes::Add<AdsAbGroupConditionNode>("AdsAbGroupConditionNode");
    Classes::Add<AttemptConditionNode>("AttemptConditionNode");
    // The deposit and payment ranges get their fields from DepositRangeCondition. That base has no
    // row: it brings no Answer of its own and would just give back its stored state, which starts
    // as false.
    Classes::Add<AverageDepositCondition>("AverageDepositCondition");
    Classes::Add<BuildingCompleteConditionNode>("BuildingCompleteConditionNode");
    Classes::Add<BuildingInProgressConditionNode>("BuildingInProgressConditionNode");
    Classes::Add<BundlesLoadedConditionNode>("BundlesLoadedConditionNode");
    Classes::Add<ChestUnlockerNode>("ChestUnlockerNode");
    Classes::Add<CompleteHOConditionNode>("CompleteHOConditionNode");
    Classes::Add<CompleteQuestConditionNode>("CompleteQuestConditionNode");
    Classes::Add<ConditionNodeWithCondition>("ConditionNodeWithCondition");
    // Content has to spell Intall this way too, and likewise Enterence and Complite further down.
    Classes::Add<DaysFromIntallPurchaseConditionNode>("DaysFromIntallPurchaseConditionNode");
    Classes::Add<DaysWithoutPurchaseNode>("DaysWithoutPurchaseNode");
    Classes::Add<DepositorConditionNode>("DepositorConditionNode");
    Classes::Add<DialogConditionNode>("DialogConditionNode");
    Classes::Add<EnergyConditionNode>("EnergyConditionNode");
    Classes::Add<EventJoinTimeLimitNode>("EventJoinTimeLimitNode");
    Classes::Add<GlobalDayConditionNode>("GlobalDayConditionNode");
    Classes::Add<GlobalSuccessfulEnterenceCountConditionNode>("GlobalSuccessfulEnterenceCountConditionNode");
    Classes::Add<HasAvailableAdsConditionNode>("HasAvailableAdsConditionNode");
    Classes::Add<HasAvailableQuestConditionNode>("HasAvailableQuestConditionNode");
    // Extends HasAvailableQuestConditionNode, which keeps its own row. The plain and the event
    // form can both be named, and they can answer differently once the event has started.
    Classes::Add<HasQuestsEventConditionNode>("HasQuestsEventConditionNode");
    Classes::Add<HiddenObjectAvailableConditionNode>("HiddenObjectAvailableConditionNode");
    Classes::Add<HiddenObjectSelectedConditionNode>("HiddenObjectSelectedConditionNode");
    Classes::Add<HiddenObjectUnlockedConditionNode>("HiddenObjectUnlockedConditionNode");
    Classes::Add<IncreaseStreakConditionNode>("IncreaseStreakConditionNode");
    Classes::Add<KeysCountConditionNode>("KeysCountConditionNode");
    Classes::Add<KeysCountEventConditionNode>("KeysCountEventConditionNode");
    Classes::Add<KeysEarnedConditionNode>("KeysEarnedConditionNode");
    Classes::Add<LastDepositCondition>("LastDepositCondition");
    Classes::Add<LastQuestsConditionNode>("LastQuestsConditionNode");
    Classes::Add<LastQuestsDayConditionNode>("LastQuestsDayConditionNode");
    Classes::Add<LoadingSceneConditionNode>("LoadingSceneConditionNode");
    Classes::Add<LocationConditionNode>("LocationConditionNode");
    Classes::Add<Match3LevelConditionNode>("Match3LevelConditionNode");
    Classes::Add<MaxDepositCondition>("MaxDepositCondition");
    Classes::Add<MaxPaymentCondition>("MaxPaymentCondition");
    Classes::Add<OfferViewedConditionNode>("OfferViewedConditionNode");
    Classes::Add<ProgressionOfferConditionNode>("ProgressionOfferConditionNode");
    Classes::Add<ProgressionOfferPriceConditionNode>("ProgressionOfferPriceConditionNode");
    Classes::Add<QuestsAvailableConditionNode>("QuestsAvailableConditionNode");
    Classes::Add<ReachedGameDayConditionNode>("ReachedGameDayConditionNode");
    Classes::Add<RegistrationDaysNode>("RegistrationDaysNode");
    Classes::Add<SceneConditionNode>("SceneConditionNode");
    Classes::Add<StandardLivesLimitCondition>("StandardLivesLimitCondition");
    Classes::Add<ValuableUserConditionNode>("ValuableUserConditionNode");
    Classes::Add<WaitEventJoinFlowConditionNode>("WaitEventJoinFlowConditionNode");
    Classes::Add<WastedMoneyNode>("WastedMoneyNode");

    // The second group is sorted by itself. Its names begin with Condition, which keeps pairs such
    // as ConditionMatch3LevelAction and Match3LevelConditionNode apart as separate kinds.
    Classes::Add<ConditionAbsenceTimeAction>("ConditionAbsenceTimeAction");
    Classes::Add<ConditionBuddyEventStreak>("ConditionBuddyEventStreak");
    Classes::Add<ConditionBuildingCompliteAction>("ConditionBuildingCompliteAction");
    Classes::Add<ConditionBuildingCurrentSkinAction>("ConditionBuildingCurrentSkinAction");
    Classes::Add<ConditionCompleteQuestAction>("ConditionCompleteQuestAction");
    Classes::Add<ConditionCurrentChapterAction>("ConditionCurrentChapterAction");
    Classes::Add<ConditionDatesAction>("ConditionDatesAction");
    Classes::Add<ConditionLosingStreakAction>("ConditionLosingStreakAction");
    Classes::Add<ConditionMatch3LevelAction>("ConditionMatch3LevelAction");
    Classes::Add<ConditionMinQuestsProgressAction>("ConditionMinQuestsProgressAction");
    Classes::Add<ConditionNextQuestAction>("ConditionNextQuestAction");
    Classes::Add<ConditionTimeOfDayAction>("ConditionTimeOfDayAction");
    Classes::Add<ConditionWinningStreakAction>("ConditionWinningStreakAction");
}
