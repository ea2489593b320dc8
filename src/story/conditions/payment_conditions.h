/*
 * Declares the condition kinds that look at payments, offers and ads. Their public fields are
 * parameters filled from content through Describe, and Answer holds the game's current value
 * against them. The defaults apply when content leaves a field out, and for the ranges such a
 * default can mean that the condition never holds. The nodes keep no copy of the amounts they
 * read.
 */
#pragma once
#include "analytics/ads/ads_controller.h"
#include "story/conditions/condition_node.h"

// Conditions on what the player has paid, and on offers and ads. Money is in US dollars.

struct DepositorConditionNode : ConditionNode {
    // Left at false, the condition holds for players who are not depositors.
    bool isDepositor = false;
    static void Describe(ClassInfo<DepositorConditionNode>& c);
    bool Answer() override;
};

// An amount between the two, and neither of them.
struct DepositRangeCondition : ConditionNode {
    // Both bounds are strict: with min 0 and max 10, an amount of 0 fails, 0.99 holds and 10
    // fails. The ranges 0 to 5 and 5 to 10 therefore both miss exactly 5.
    bool IsBetween(float amount) const { return min < amount && amount < max; }
    // While both are 0 no amount fits, so content has to set at least max for positive amounts.
    float min = 0, max = 0;
    static void Describe(ClassInfo<DepositRangeCondition>& c);
};

struct AverageDepositCondition : DepositRangeCondition {
    bool Answer() override;
};

struct LastDepositCondition : DepositRangeCondition {
    bool Answer() override;
};

struct MaxDepositCondition : DepositRangeCondition {
    bool Answer() override;
};

struct MaxPaymentCondition : DepositRangeCondition {
    bool Answer() override;
};

struct WastedMoneyNode : ConditionNode {
    // A whole number, since Compare works on int; fractions can't be asked for.
    int money = 0;
    CompareType compareType = CompareType::GreaterOrEqual;
    static void Describe(ClassInfo<WastedMoneyNode>& c);
    bool Answer() override;
};

struct RegistrationDaysNode : ConditionNode {
    int days = 0;
    CompareType compareType = CompareType::GreaterOrEqual;
    static void Describe(ClassInfo<RegistrationDaysNode>& c);
    bool Answer() override;
};

struct DaysWithoutPurchaseNode : ConditionNode {
    int days = 0;
    CompareType compareType = CompareType::GreaterOrEqual;
    static void Describe(ClassInfo<DaysWithoutPurchaseNode>& c);
    bool Answer() override;
};

// From the first start to the first purchase.
struct DaysFromIntallPurchaseConditionNode : ConditionNode {
    int daysFromInstall = 0;
    // Uses ComparerType, unlike the other day counts here, so content writes GreaterEqual and may
    // also use LessEqual. With both defaults, only a purchase less than a day away from the first
    // launch fits.
    ComparerType comparer = ComparerType::Equal;
    static void Describe(ClassInfo<DaysFromIntallPurchaseConditionNode>& c);
    bool Answer() override;
};

struct OfferViewedConditionNode : ConditionNode {
    std::string offerId;
    static void Describe(ClassInfo<OfferViewedConditionNode>& c);
    bool Answer() override;
};

// This is the current offer of the progression.
struct ProgressionOfferConditionNode : ConditionNode {
    std::string offerId;
    // Set this to require that the offer is running now, and not just that it is the current one.
    bool checkAvailable = false;
    static void Describe(ClassInfo<ProgressionOfferConditionNode>& c);
    bool Answer() override;
};

// That offer costs at least `min`, and less than `max`.
struct ProgressionOfferPriceConditionNode : ConditionNode {
    // With both at 0 no price fits, because it would have to be at least 0 and below 0.
    float min = 0, max = 0;
    bool checkAvailable = false;
    static void Describe(ClassInfo<ProgressionOfferPriceConditionNode>& c);
    bool Answer() override;
};

struct AdsAbGroupConditionNode : ConditionNode {
    std::string group;
    static void Describe(ClassInfo<AdsAbGroupConditionNode>& c);
    bool Answer() override;
};

struct ValuableUserConditionNode : ConditionNode {
    // Has to equal the flag in the ads history, so false selects the players without it and
    // doesn't mean any player.
    bool valuableUser = false;
    static void Describe(ClassInfo<ValuableUserConditionNode>& c);
    bool Answer() override;
};

struct HasAvailableAdsConditionNode : ConditionNode {
    bool checkAllBroadcasters = false;
    // Ignored when checkAllBroadcasters is set.
    AdsController::AdsType adsType = {};
    static void Describe(ClassInfo<HasAvailableAdsConditionNode>& c);
    bool Answer() override;
};
