/*
 * Enters the economy's classes in the class table under text names, then calls the functions by
 * which the steps and the larger folders add theirs. The name is a string apart from the C++ type,
 * so renaming a class leaves its entry's name alone until the string is changed too. The shared
 * bases CurrencySO, SoftCurrencySO and ResourceCurrencySO have no entry here, only the currencies
 * built on them.
 */
#include "economy/economy_classes.h"

#include "economy/claims/claim_steps.h"
#include "economy/currency/cross_currency_manager.h"
#include "economy/currency/currencies.h"
#include "economy/currency/currency_settings.h"
#include "economy/end_level/end_level_steps.h"
#include "economy/lives/lives_controller.h"
#include "economy/lives/lives_settings.h"
#include "economy/mail/mail.h"
#include "economy/mail/mail_letter.h"
#include "economy/mail/mail_popups.h"
#include "economy/mail/return_bonus.h"
#include "economy/reward_steps.h"
#include "economy/rewards/reward_packs.h"

void AddEconomyClasses() {
    Classes::Add<AnimationQueuedSettings>("AnimationQueuedSettings");
    // A setting like those of AddEndLevelSteps, but with a list of its own to describe, so it is
    // entered by its type.
    Classes::Add<AnimationSettingComposite>("AnimationSettingComposite");
    Classes::Add<AnimationsProcessor>("AnimationsProcessor");
    Classes::Add<CoinCurrencySO>("CoinCurrencySO");
    Classes::Add<CrossCurrencyManagerImpl>("CrossCurrencyManagerImpl");
    Classes::Add<CurrencySettings>("CurrencySettings");
    Classes::Add<CustomCurrencySO>("CustomCurrencySO");
    Classes::Add<FriendyCurrencySO>("FriendyCurrencySO");
    Classes::Add<KeyCurrencySO>("KeyCurrencySO");
    Classes::Add<LivesArtDatabase>("LivesArtDatabase");
    Classes::Add<LivesController>("LivesController");
    Classes::Add<LivesSettings>("LivesSettings");
    Classes::Add<MailLetter>("MailLetter");
    Classes::Add<MailsContainer>("MailsContainer");
    Classes::Add<PercentageRewardPack>("PercentageRewardPack");
    Classes::Add<ReturnBonusRewardDialog>("ReturnBonusRewardDialog");
    Classes::Add<ReturnBonusSettings>("ReturnBonusSettings");
    Classes::Add<ReturnGift>("ReturnGift");
    Classes::Add<SimpleRewardPack>("SimpleRewardPack");
    Classes::Add<ProductSourceRewardPack>("ProductSourceRewardPack");
    Classes::Add<StarCurrencySO>("StarCurrencySO");
    Classes::Add<UIBaseMailPopup>("UIBaseMailPopup");
    Classes::Add<UIBoosterRewardPopup>("UIBoosterRewardPopup");
    Classes::Add<UIChapterCompletedRewardPopup>("UIChapterCompletedRewardPopup");
    Classes::Add<UIDayCompletedRewardPopup>("UIDayCompletedRewardPopup");
    Classes::Add<UIMissingForNDaysPopup>("UIMissingForNDaysPopup");
    Classes::Add<UIMultiRewardPopup>("UIMultiRewardPopup");
    Classes::Add<WeightedRewardPack>("WeightedRewardPack");
    // The end level steps are made from templates that live in their own source file, so they
    // can't be named here and have to be added by a call.
    AddClaimSteps();
    AddEndLevelSteps();
    AddProductClasses();
    AddRewardViewClasses();
    AddFlightClasses();
    AddRewardWindowClasses();
    AddRewardSteps();
}
