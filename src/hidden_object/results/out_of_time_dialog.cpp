/*
 * Stops a level whose time is up and offers more of it for a clock, coins or an ad. ShowOffers
 * decides which offers appear, and the buttons check again when they are pressed. All three ways
 * meet in AddTime; when the booster has done its work, its callback brings back the HUD and closes
 * the window. Giving up fails the level and opens the entry window. An ad's progress is kept in
 * flags between its events.
 */
#include "hidden_object/results/out_of_time_dialog.h"

#include "analytics/analytics_constants.h"
#include "analytics/analytics_controller.h"
#include "core/audio/audio_manager.h"
#include "core/game/game_controller.h"
#include "core/settings/feature_settings.h"
#include "data/connection/connection_controller.h"
#include "data/experiments/ab_helper.h"
#include "data/language/language.h"
#include "economy/currency/cross_currency_manager.h"
#include "engine/animation/tween.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "hidden_object/boosters/booster_controller.h"
#include "hidden_object/data/level_data.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "hidden_object/entry/ho_reward_controller.h"
#include "hidden_object/hud/game_hud_view.h"
#include "hidden_object/results/remark.h"
#include "hidden_object/results/rows/lose_rows.h"
#include "hidden_object/results/streak_reward_chest.h"
#include "hidden_object/rules/hidden_object_controller.h"
#include "hidden_object/rules/time_restriction.h"
#include "match3/session/session_assistant.h"
#include "match3/sound/audio_assistant.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

void OutOfTimeDialog::Describe(ClassInfo<OutOfTimeDialog>& c) {
    c.Base<LevelDialog>();
    FIELDS(c, buyTimeButton, watchAdsBtn, looseRewardsBubble, FUELooseItemsRect, uiLoseItemsHOController, progressBar);
    FIELDS(c, priceText, itemsProgressText, boosterDescriptionText, clockTimeText, adLocation, bubbleDelayShow, remark);
    FIELDS(c, exitButton, againButton, offer, noOffer, chestTail, coinPrice, clockPrice);
    METHODS(c, BuyTimeButtonClick, ShowAd, ExitButtonClick);
}

std::optional<int> OutOfTimeDialog::ClockPrefailPrice() {
    const auto settings = AbHelper::GetAbConfigByName<ClockPrefailSettings>("settings", "ClockPrefailSettings");
    // No settings means that time can't be bought for coins at all, which is not the same as a
    // price of 0. Callers must keep the two apart.
    return settings ? std::optional(settings->clockPrefailPrice) : std::nullopt;
}

bool OutOfTimeDialog::HasClock() {
    // A clock that is owned but still locked counts as none, so the coin price is shown instead.
    return Game()->GetBoosterCount(BoosterType::Clock) > 0 && !Game()->BoosterLocked(BoosterType::Clock);
}

void OutOfTimeDialog::OnOpen(const Params& param) {
    HOEnterController& level = HOEnter();
    LevelHud().HideHOHUD();
    LevelDialog::OnOpen(param);
    boosterUsed = false;
    // OpenBank reopens the window without parameters; the finish data of the first opening then
    // stays in place.
    if (const auto given = param.SharedObject<HiddenObjectFinishData>(0)) finishData = given;
    // Something may have been fetched since the clock stopped.
    const Shared<HiddenObjectFinishData> now = level.GetFinishData();
    progressBar->SetRange(0, float(now->TotalItemsCount));
    progressBar->SetValue(float(now->CollectedItemsCount));
    itemsProgressText->SetText(FoundText(now->CollectedItemsCount, now->TotalItemsCount));
    // Has to come before the remark and ShowLosses, as both go by whether the offer is showing.
    ShowOffers();
    remark->OnLost(!offer->IsActiveSelf());
    ShowCounters(TopHUDConstraints::ENERGY | TopHUDConstraints::COINS);
    ShowLosses();

    DuckMusic();
    ShotSound("StepsOver");
    if (const auto& audio = AudioManager::Instance()) audio->PlayDefaultUISound(AudioClipType::GirlLose);
}

void OutOfTimeDialog::ShowLosses() {
    const int streak = HOEnter().Streak();
    FUELooseItemsRect->SetActive(HORewardController::IsStreakOpen());
    chestTail->SetActive(FUELooseItemsRect->IsActiveSelf());
    UIStreakRewardChest::Spawn(streak, FUELooseItemsRect)->PlayIdleWithoutEffectAnim();
    looseRewardsBubble->SetActive(false);
    // The bubble warns of losses that more time could still prevent, so without an offer the rows
    // aren't even updated.
    if (offer->IsActiveSelf() && uiLoseItemsHOController->UpdateElements()) StartRoutine(ShowBubble());
    if (streak > 0 && Match3Engine::SessionAssistant::HasInstance()) Match3Engine::Session()->StartCustom("StreakLost");
}

void OutOfTimeDialog::ShowOffers() {
    const auto timed = HOEnter().SceneContextReadyData.As<IHiddenObjectSceneContextRestrictionReadyData>();
    const bool fillsUp = HOEnter().CurrentMode == HOModeType::threeItems;
    // In threeItems mode the clock is announced with the whole time of the level, elsewhere with
    // the booster's fixed seconds. The restriction data is read in the first case alone.
    const int seconds = int(fillsUp ? timed->RestrictionController->TotalTime() : BoosterFactory::ClockSeconds);
    clockTimeText->SetText(engine::Format("+{0}", seconds));

    const std::optional<int> price = ClockPrefailPrice();
    const bool hasClock = HasClock();
    const bool isOfUse = IsMoreTimeOfUse();
    // Coins may be short as long as the shop sells some, because the button then leads to the
    // bank. At a price of 100 with 60 coins and no clock, it shows only if coins are on offer.
    // With neither a clock nor a price it stays hidden, however rich the player is.
    const bool isWithinReach =
        isOfUse && (hasClock || (price && (Save()->Progress()->Coins() >= *price || Shop::OffersCoins())));
    buyTimeButton->SetActive(isWithinReach);
    clockPrice->SetActive(hasClock);
    coinPrice->SetActive(!hasClock);
    // A clock is paid with one clock, so the label says 1.
    priceText->SetText(engine::AmountText(hasClock ? 1 : price.value_or(0)));
    // Kept for ShowAd, which shows this very unit. It is null when more time would be no help,
    // even if an ad is ready.
    adUnit = isOfUse ? Game()->Ads()->GetAvailableUnit(adLocation) : nullptr;
    watchAdsBtn->SetActive(bool(adUnit));
    if (adUnit) Game()->Ads()->TrackAdAvailable(adUnit);

    // Where no time is to be had, the next attempt takes its place under the thumb.
    const bool isOffered = isWithinReach || adUnit;
    // One of the two buttons shows, never both: exit beside an offer or where time wouldn't help,
    // again where time would help but can't be had.
    exitButton->SetActive(isOffered || !isOfUse);
    againButton->SetActive(!isOffered && isOfUse);
    // "TooDear" needs a price and a use for the time; without either, the text says that there is
    // no more.
    const char* words = isOffered ? "OutOfTime.Clock" : price && isOfUse ? "OutOfTime.TooDear" : "OutOfTime.NoMore";
    boosterDescriptionText->SetText(engine::Format(Language::Get(words, "Common"), seconds, price.value_or(0)));
    offer->SetActive(isOffered);
    noOffer->SetActive(!isOffered);
}

Routine OutOfTimeDialog::ShowBubble() {
    co_await Seconds(bubbleDelayShow);
    looseRewardsBubble->SetActive(true);
    // Grows from nothing in width and height, while the depth stays 1.
    engine::Tween::Scale(looseRewardsBubble, 1, 0.25f).From(Vector3(0, 0, 1)).Ease(engine::Ease::OutBack);
}

// ---- More time

void OutOfTimeDialog::BuyTimeButtonClick() {
    if (IsBusy()) return;
    // An owned clock goes before coins, so nobody pays while having one.
    if (HasClock()) {
        // The clock is taken only after the time was really added; a refusal costs nothing.
        if (AddTime()) Game()->UseBooster(BoosterType::Clock); // which tells the HUD, too
        return Save()->SaveAll(true);
    }
    const std::optional<int> price = ClockPrefailPrice();
    if (!price) return;
    // Nothing has been spent at this point; the bank brings the player back here afterwards.
    if (Save()->Progress()->Coins() < *price) return OpenBank();
    // Time first, payment second: if the booster is refused, the coins stay.
    if (!AddTime()) return;
    TellOfMoreTime();
    Game()->CurrencyGetter()->TrySpentCurrency(CrossCurrency::Coins, *price, true);
    Save()->SaveAll(true);
    TrackCoinsSpend(*price);
}

void OutOfTimeDialog::OpenBank() {
    // Opens the window anew when the bank closes, so OnOpen works out the offers again with the
    // new coins.
    const PopupCallback comeBack(this, [this](PopupCallbackParameters) { OpenInQueue(); });
    Windows()
        ->GetWindow(UIConstants::DIALOG_BANK)
        ->OpenInQueue(comeBack, {SourceParameters{"default", GetPreviousLocation()}, false});
    CloseImmediately();
}

void OutOfTimeDialog::ShowAd() {
    // Another press during an ad, a missing unit or a lost connection ends here, before any
    // listener is added.
    if (IsBusy() || !adUnit || !ConnectionController::HasInetConnection(true)) return;
    AdsController& ads = *Game()->Ads();
    // Viewing is merely noted here. The time is given in OnAdEnded, once the ad has closed or
    // failed, so the level doesn't run on behind it.
    ads.OnAdsViewed.Add(this, [this] { isNeedRewarded = true; });
    ads.OnAdsClosed.Add(this, &OutOfTimeDialog::OnAdEnded);
    ads.OnAdsFailed.Add(this, &OutOfTimeDialog::OnAdEnded);
    isAdShowing = true;
    watchAdsBtn->SetActive(false);
    ads.ShowAd(adUnit);
}

void OutOfTimeDialog::OnAdEnded() {
    // Takes off the listeners that ShowAd added; they would pile up with each further ad.
    Game()->Ads()->RemoveListener(this);
    isAdShowing = false;
    // The flag is read and cleared in one go, so one viewing pays once. An ad that wasn't viewed
    // stops here, before AddTime is tried.
    if (!std::exchange(isNeedRewarded, false) || !AddTime()) return;
    TellOfMoreTime();
    ++AnalyticsUtils::OutOfTimeWatchAds;
    HOEnter().IsTimesUpAdsWatched = true;
}

bool OutOfTimeDialog::AddTime() {
    // The result says whether the booster was accepted; closing the window is left to the
    // callback. Every caller checks the result before it charges or reports anything.
    boosterUsed = HOEnter().SceneContextReadyData->HiddenObjectBoosterController->UseBooster(
        HOBoosterType::time, {this, &OutOfTimeDialog::OnUseBoosterFinished});
    if (boosterUsed) ShotSound(Match3Engine::Constants::HO_USE_BOOSTER_CLOCK);
    return boosterUsed;
}

// Reports the added time as a booster spent, for the coin and ad ways alike. The price in coins
// has its own record in TrackCoinsSpend.
void OutOfTimeDialog::TellOfMoreTime() const {
    DTOBoostersSpend record = AnalyticsUtils::GetDTOBoostersSpend();
    HOEnter().DescribeLevel(record);
    record.name = AnalyticsConstants::PARAM_CLOCK_PREFAIL;
    record.sequenceNumber = AnalyticsUtils::SequenceNumber;
    AnalyticsController::Call(&IIngameSpendingsAnalyticsHandler::BoostersSpend, record);
}

void OutOfTimeDialog::OnUseBoosterFinished() {
    OnBoosterUsed.Raise();
    // The HUD is back before the window goes, so the level is ready to be played on.
    LevelHud().ShowHOHUD();
    OnAcceptButtonClick();
}

// ---- Giving up

void OutOfTimeDialog::ExitButtonClick() {
    // The busy check belongs to the button; a direct call of ProcessExitFromHO goes ahead without
    // it.
    if (!IsBusy()) ProcessExitFromHO();
}

void OutOfTimeDialog::ProcessExitFromHO() {
    OnDeclineButtonClickImmediately();
    // The fail is settled before the entry window opens, which therefore finds this attempt
    // already over.
    HOEnter().ProcessFailLeave();
    LevelHud().CloseImmediately();
    OpenEnterDialog();
}

// ---- Analytics

void OutOfTimeDialog::TrackCoinsSpend(int price) const {
    auto record = AnalyticsUtils::Common<DTOCoinsSpend>();
    AnalyticsUtils::SetTournamentFlags(record);
    record.bonusTime = AnalyticsUtils::IsBonusTimeActive();
    record.name = AnalyticsConstants::PARAM_CLOCK_PREFAIL;
    // One purchase of time, whatever it cost; the price goes into the next field.
    record.amount = 1;
    record.coinsSpend = price;
    record.previousLocation = GetPreviousLocation();
    AnalyticsController::Call(&IIngameSpendingsAnalyticsHandler::CoinsSpend, record);
    // Besides the single record, the price is added to the running totals.
    AnalyticsUtils::AddHOCoinsSpent(price);
    AnalyticsUtils::AddGoldValue(price);
    ++AnalyticsUtils::ClockPrefail;
}

void OutOfTimeDialog::TrackSimpleWindowOpen() {
    HOEnterController& level = HOEnter();
    const ProgressData& progress = *Save()->Progress();
    auto record = AnalyticsUtils::Common<DTOOutOfTimeWindowOpen>();
    record.HOName = level.CurrentEnterSO()->Name();
    record.difficulty = level.HoInitializationData->presetDifficulty;
    record.mode = engine::PrintValue(engine::TypeOf<HOModeType>(), &level.CurrentMode);
    // The index counts from 0, the report from 1.
    record.chestId = level.ChestIndex() + 1;
    record.sequenceNumber = AnalyticsUtils::SequenceNumber;
    record.attempt = level.CurrentHOEnterData()->failAttempt;
    // Multiplied before dividing, since whole numbers would otherwise give 0 for any unfinished
    // level: 7 of 12 is 700 / 12 = 58. A total of 0 is left out, as it can't be divided by.
    if (finishData && finishData->TotalItemsCount)
        record.closeness = finishData->CollectedItemsCount * 100 / finishData->TotalItemsCount;
    // Coin mode is recognised by the address: the level must use the very streak object of coin
    // mode, and an equal number in another one doesn't count.
    if (level.HoInitializationData->streak.get() == &progress.coinMode->streak) {
        record.totalAttempts = AnalyticsUtils::TotalSuccessfulAttemptsCoinMode();
        record.winStreak = progress.coinMode->trueStreak;
        return AnalyticsController::Call(&IHOAnalyticsHandler::CMOutOfTimeWindowOpen, record);
    }
    // The normal streak, the hard mode and the range are filled in for this record alone; coin
    // mode has returned above.
    record.winStreak = progress.trueStreak;
    record.hardMode = level.GetHardMode();
    record.range = level.GetRange();
    AnalyticsController::Call(&IHOAnalyticsHandler::OutOfTimeWindowOpen, record);
}
