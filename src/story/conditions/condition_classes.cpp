#include "story/conditions/condition_classes.h"

#include "story/conditions/chest_unlocker_node.h"
#include "story/conditions/payment_conditions.h"

void AddConditionClasses() {
    Classes::Add<AdsAbGroupConditionNode>("AdsAbGroupConditionNode");
    Classes::Add<AverageDepositCondition>("AverageDepositCondition");
    Classes::Add<ChestUnlockerNode>("ChestUnlockerNode");
    Classes::Add<ConditionNodeWithCondition>("ConditionNodeWithCondition");
    Classes::Add<DaysFromIntallPurchaseConditionNode>("DaysFromIntallPurchaseConditionNode");
    Classes::Add<DaysWithoutPurchaseNode>("DaysWithoutPurchaseNode");
    Classes::Add<DepositorConditionNode>("DepositorConditionNode");
    Classes::Add<HasAvailableAdsConditionNode>("HasAvailableAdsConditionNode");
    Classes::Add<LastDepositCondition>("LastDepositCondition");
    Classes::Add<MaxDepositCondition>("MaxDepositCondition");
    Classes::Add<MaxPaymentCondition>("MaxPaymentCondition");
    Classes::Add<OfferViewedConditionNode>("OfferViewedConditionNode");
    Classes::Add<ProgressionOfferConditionNode>("ProgressionOfferConditionNode");
    Classes::Add<ProgressionOfferPriceConditionNode>("ProgressionOfferPriceConditionNode");
    Classes::Add<RegistrationDaysNode>("RegistrationDaysNode");
    Classes::Add<ValuableUserConditionNode>("ValuableUserConditionNode");
    Classes::Add<WastedMoneyNode>("WastedMoneyNode");
}
