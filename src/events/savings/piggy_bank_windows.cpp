/*
 * Fills the windows of the savings from the bank's state and passes the player's taps back to it.
 * PiggyBankWindow draws the cat and the progress bar, PiggyBankDialog adds buying, and the single,
 * multi and info dialogs build their own texts and buttons on top of that. The progress count
 * dialog belongs to a level's windows: it compares PrewBalance with the balance and flies the won
 * coins into the cat. Apart from SaveReward and the purchase it starts, the windows only read the
 * bank. Most updates stop early when there is no bank or no part to buy.
 */
#include "events/savings/piggy_bank_windows.h"

#include "analytics/analytics_controller.h"
#include "analytics/records/player_records.h"
#include "core/game/game_controller.h"
#include "data/language/language.h"
#include "economy/flights/main_screen_effects.h"
#include "economy/rewards/rewards_list.h"
#include "economy/views/reward_views.h"
#include "engine/scene/layout.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "engine/text/number.h"
#include "events/savings/piggy_bank_parts.h"
#include "events/savings/piggy_bank_views.h"
#include "events/special_events/special_events_controller.h"
#include "events/special_events/windows/ui_animated_item.h"
#include "hidden_object/results/end_level_dialog.h"
#include "ui/hud/counters.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

static std::string SavingsWords(std::string_view key) {
    // Callers give only the end of the key: "Full" is looked up as Savings.Full.
    return Language::Get("Savings." + std::string(key), "SpecialOffers");
}
static std::string CoinCount(int coins) { return engine::AmountText(coins); }

// Whose windows they are is told too.
static void TrackSavingsWindow(const BaseDialog& window, const PiggyBankCoreEventItem* bank) {
    DTOWindowOpen record = AnalyticsUtils::GetWindowOpen();
    record.name = window.GetAnalyticsWindowName();
    record.previousLocation = window.GetPreviuosLocation();
    record.pcEventId = window.GetPCEventId();
    // 0 stands for no bank or no segment, so real ids are sent one higher: id 0 goes out as 1.
    record.segmentId = bank && bank->CurrentSegment ? bank->CurrentSegment->id + 1 : 0;
    AnalyticsController::Call(&IGeneralAnalyticsHandler::WindowOpen, record);
}

// ---- The cat

void SavingsCat::Describe(ClassInfo<SavingsCat>& c) {
    c.Base<Component>();
    FIELDS(c, cat, coins, asleep, awake, full);
}

void SavingsCat::Show(const PiggyBankCoreEventItem& bank) {
    // Full is asked first because a full bank is usually ready to buy as well, and would otherwise
    // be drawn merely awake.
    cat->SetSprite(bank.IsFull() ? full : bank.IsReadyToBuy() ? awake : asleep);
    // With 250 of 1000 the fill is 0.25. A limit of 0 would mean dividing by zero, so it shows an
    // empty cat.
    coins->SetFillAmount(bank.MaxBalance > 0 ? float(bank.Balance()) / float(bank.MaxBalance) : 0);
}

// ---- All windows

void PiggyBankWindow::Describe(ClassInfo<PiggyBankWindow>& c) {
    c.Base<SpecialEventDialog>();
    FIELDS(c, progressBar, cat, maxText);
    METHODS(c, InfoButtonClick);
}

void PiggyBankWindow::UpdateElements() {
    const auto bank = Bank();
    if (!bank) return;
    if (cat) cat->Show(*bank);
    if (maxText) maxText->SetText(CoinCount(bank->MaxBalance));
    if (!progressBar) return;
    // The order matters: the range comes first, then the marks placed within it, then the values,
    // and last the look of the marks, which UpdateProgressBar can only fetch once they have been
    // created.
    progressBar->Init(0, float(bank->MaxBalance));
    SetupProgressBar();
    SetProgressBarStartValues();
    UpdateProgressBar();
}

void PiggyBankWindow::SetProgressBarStartValues() {
    const auto bank = Bank();
    // The bar gets the balance and the earlier PrewBalance side by side. Neither may go below 0,
    // where the bar begins.
    progressBar->SetData(float(bank->MaxBalance), float(std::max(bank->Balance(), 0)),
                         float(std::max(bank->PrewBalance, 0)), false);
}

// One at 0, and one from which on each part can be bought.
void PiggyBankWindow::SetupProgressBar() {
    const auto mark = [this](size_t index, int value) {
        progressBar->CreatePart(index, float(value))->SetTextValue(CoinCount(value));
    };
    mark(0, 0);
    const auto parts = Bank()->BuyIapParts();
    // Shifted by one because the mark at 0 holds index 0. Parts that open at 500 and 2000 give
    // marks 0, 1 and 2 at 0, 500 and 2000.
    for (size_t i = 0; i < parts.size(); ++i) mark(i + 1, parts[i]->CurrentBalance().m_Min);
}

void PiggyBankWindow::UpdateProgressBar() {
    // The extra mark at 0 makes the number of parts the index of the last mark, hence the <=
    // below. Two parts give few, some and many coins; a single part gives only few and many.
    const size_t last = Bank()->BuyIapParts().size();
    for (size_t i = 0; i <= last; ++i) {
        const auto mark = progressBar->GetPart<UIPiggyBankProgressBarPart>(i);
        // A mark of another kind, or none at this index, has no coin views to switch.
        if (!mark) continue;
        if (i == 0)
            mark->SetMinAdditionalImage();
        else if (i == last)
            mark->SetMaxAdditionalImage();
        else
            mark->SetMediumAdditionalImage();
    }
}

void PiggyBankWindow::InfoButtonClick() {
    if (const auto bank = Bank()) bank->ShowInfoPopup();
}

void PiggyBankWindow::TrackSimpleWindowOpen() { TrackSavingsWindow(*this, Bank().Get()); }

// ---- Opening her

void PiggyBankDialog::Describe(ClassInfo<PiggyBankDialog>& c) {
    c.Base<PiggyBankWindow>();
    FIELDS(c, analyticsWindowName);
    METHODS(c, BuyButtonClick);
}

std::string PiggyBankDialog::GetAnalyticsWindowName() const {
    // Windows without a name of their own for analytics are reported under their nameId.
    return analyticsWindowName.empty() ? nameId : analyticsWindowName;
}

void PiggyBankDialog::BuyButtonClick() {
    const auto bank = Bank();
    const auto part = bank ? bank->CurrentIapPart() : nullptr;
    // Nothing may be saved or started unless there is a part to sell and the store can take a
    // purchase now.
    if (!part || !IapController::CanBuyNow()) return;
    // The reward has to be saved before the purchase starts, so that it is the sum seen at the
    // tap; coins won while the payment is under way are not part of it.
    bank->SaveReward();
    part->BuyIapProduct({this, &PiggyBankDialog::OnBuyIapCallback});
}

void PiggyBankDialog::OnBuyIapCallback(Shared<IIapProduct>, TXN_RESULT result) {
    // The payment can finish after the player has closed the window, so it is closed only if it is
    // still open.
    if (result == TXN_RESULT::Completed && IsOpened()) Close();
}

static std::string PriceOfPart(const PiggyBankBuyIapEventPart& part) {
    const auto product = part.IapProduct();
    // Without a product, as when there is no store controller, the price is left blank.
    return product ? PriceText(*product) : std::string();
}

// ---- One sum

void PiggyBankSingleDialog::Describe(ClassInfo<PiggyBankSingleDialog>& c) {
    c.Base<PiggyBankDialog>();
    FIELDS(c, priceText, priceTextInactive, toGoText, hint, buyButton, buyButtonInactive, uiCoinsBalance);
}

void PiggyBankSingleDialog::UpdateElements() {
    PiggyBankDialog::UpdateElements();
    const auto bank = Bank();
    const auto part = bank ? bank->CurrentIapPart() : nullptr;
    if (!part) return;
    // Everything below follows from these two numbers and the two flags. With an m_Min of 500 and
    // 320 saved, 180 are still to go; from 500 on the difference is held at 0 instead of turning
    // negative.
    const int least = part->CurrentBalance().m_Min, saved = bank->Balance();
    const bool isFull = bank->IsFull(), isReady = bank->IsReadyToBuy();
    if (descriptionText) descriptionText->SetText(bank->GetDescription());
    if (hint)
        hint->SetText(isFull ? SavingsWords("ToTheWhiskers") : engine::Format(SavingsWords("From"), CoinCount(least)));
    if (toGoText) toGoText->SetText(engine::Format(SavingsWords("ToGo"), CoinCount(std::max(least - saved, 0))));
    uiCoinsBalance->SetCoinsBalance(saved);
    // The number is set first and the full look after it, so that the full look is what remains.
    if (isFull) uiCoinsBalance->SetCoinsBalanceFull();
    // Only one of the two buttons is visible, but both get the price, whichever it turns out to
    // be.
    for (const Ref<engine::Text>& price : {priceText, priceTextInactive}) price->SetText(PriceOfPart(*part));
    buyButton->SetActive(isReady);
    buyButtonInactive->SetActive(!isReady);
}

// ---- Several

void PiggyBankMultiDialog::Describe(ClassInfo<PiggyBankMultiDialog>& c) {
    c.Base<PiggyBankDialog>();
    FIELDS(c, titleText, uiPiggyBankParts, giftSprites, rewardPrefabGetter);
}

void PiggyBankMultiDialog::UpdateElements() {
    PiggyBankDialog::UpdateElements();
    // A bank without stages gives null here, and then only the common parts of the dialog are
    // filled in.
    const auto bank = m_SpecialEvent.As<PiggyBankMultiEventItem>();
    const auto current = bank ? bank->CurrentIapPart() : nullptr;
    if (!current) return;
    if (titleText) titleText->SetText(current->LocalizationInfo().TitleDescription());
    // Stops at the shorter of the two, so spare views stay untouched and stages without a view are
    // skipped. At Stage 1 of three, view 0 is collected, view 1 is on sale or being earned, and
    // view 2 is grey.
    for (int i = 0; i < std::min(int(uiPiggyBankParts.size()), bank->StagesCount()); ++i) {
        UIPiggyBankPart& view = *uiPiggyBankParts[size_t(i)];
        if (i > bank->Stage) {
            view.SetNotAvailable();
        } else if (i < bank->Stage) {
            view.SetCollected();
        } else {
            view.SetPriceText(PriceOfPart(*current));
            if (current->IsReadyToBuy())
                view.SetAvailableToBuy();
            else
                view.SetAvailableToEarn();
            // The count runs against the limit of this stage, not against MaxBalance, which is the
            // limit of the whole event.
            view.SetProgressText(bank->Balance(), bank->MaxStageBalance());
        }
    }
}

void PiggyBankMultiDialog::SetupProgressBar() {
    const auto parts = Bank()->BuyIapParts();
    // There is no mark at 0 here, so mark i belongs to part i, and UpdateProgressBar relies on
    // that. Each stands at its part's m_Max, the end of the stage, where the common window uses
    // m_Min.
    for (size_t i = 0; i < parts.size(); ++i) progressBar->CreatePart(i, float(parts[i]->CurrentBalance().m_Max));
}

// Presents that are still to be had.
void PiggyBankMultiDialog::UpdateProgressBar() {
    const auto parts = Bank()->BuyIapParts();
    for (size_t i = 0; i < parts.size(); ++i) {
        const auto mark = progressBar->GetPart<UIPiggyBankProgressBarGiftPart>(i);
        if (!mark) continue;
        // The present holds only what comes besides the saved coins, and it is set up anew at each
        // update, ready for a tap.
        mark->SetupPart(MakeShared<::RewardsList>(parts[i]->BonusRewards()), rewardPrefabGetter);
        // The last sprite serves all further presents: with two sprites, the fourth present uses
        // index 1.
        if (!giftSprites.empty()) mark->Image()->SetSprite(giftSprites[std::min(i, giftSprites.size() - 1)]);
        // Stages before the current one have been bought, so their presents disappear: at Stage 1
        // the present at index 0 is hidden and the one at index 1 is still shown.
        mark->SetActiveGiftView(int(i) >= Bank()->Stage);
    }
}

// ---- Starting

void PiggyBankStartDialog::OnAcceptButtonClick() {
    PiggyBankWindow::OnAcceptButtonClick();
    // After the usual handling of the button, the player is led straight to entering a level,
    // where the savings are earned.
    Game()->ShowHOEnterWindow();
}

void PiggyBankHamsterTripleStartDialog::Describe(ClassInfo<PiggyBankHamsterTripleStartDialog>& c) {
    c.Base<PiggyBankStartDialog>();
    METHODS(c, OnInfoButtonClick);
}

// ---- Her rules

void PiggyBankInfoDialog::Describe(ClassInfo<PiggyBankInfoDialog>& c) {
    c.Base<PiggyBankDialog>();
    FIELDS(c, opensFrom, fitsIn);
}

void PiggyBankInfoDialog::UpdateElements() {
    PiggyBankDialog::UpdateElements();
    const auto part = Bank() ? Bank()->CurrentIapPart() : nullptr;
    if (!part) return;
    // Both rules quote the row of the part that is current now, so the numbers can change with the
    // segment and the stage.
    opensFrom->SetText(engine::Format(SavingsWords("Rule2"), CoinCount(part->CurrentBalance().m_Min)));
    fitsIn->SetText(engine::Format(SavingsWords("Rule3"), CoinCount(part->CurrentBalance().m_Max)));
}

// ---- Beside a level's windows

void PiggyBankProgressCountDialog::Describe(ClassInfo<PiggyBankProgressCountDialog>& c) {
    c.Base<ProgressCountDialog>();
    FIELDS(c, mainViewRoot, piggyBankAnimatedTemplates, multiplier, multiplierText);
}

void PiggyBankProgressCountDialog::OnInit(const Ref<SpecialEventItem>& event) {
    ProgressCountDialog::OnInit(event);
    // A purchase can arrive while this dialog is open, and without this the count would go on
    // showing the old sum.
    if (IapController::HasInstance())
        IapController::Instance()->OnProductPurchase.Add(this, &PiggyBankProgressCountDialog::OnBought);
}

void PiggyBankProgressCountDialog::OnBought(Shared<IIapProduct>) {
    // The product is not looked at: after any purchase the text is simply written again from the
    // balance.
    if (IsOpened()) UpdateCoinsText(Bank().Balance());
}

void PiggyBankProgressCountDialog::UpdateElements() {
    ProgressCountDialog::UpdateElements();
    SetupMainViewItem();
    // Hidden at first; StartFlyCoins shows it only while coins are flying.
    if (multiplier) multiplier->SetActive(false);
}

void PiggyBankProgressCountDialog::SetupMainViewItem() {
    while (mainViewRoot->ChildCount()) mainViewRoot->Child(0).DestroyNow();
    if (piggyBankAnimatedTemplates.empty()) return;
    // A stage beyond the templates takes the last one: with three templates, stage 4 uses index 2.
    // The check above keeps the upper bound from being -1.
    const auto stage = size_t(std::clamp(Bank().Stage, 0, int(piggyBankAnimatedTemplates.size()) - 1));
    piggyBankAnimatedItem =
        Clone(*piggyBankAnimatedTemplates[stage]->Template(), mainViewRoot.Get())->Get<UIPiggyBankAnimatedItem>();
}

std::string PiggyBankProgressCountDialog::CoinsText(int coins) const {
    // Reaching MaxBalance replaces the number with words, both in the resting text and while the
    // coins count up.
    return coins >= Bank().MaxBalance ? SavingsWords("Full") : CoinCount(coins);
}
void PiggyBankProgressCountDialog::UpdateCoinsText(int coinsCount) { count->SetText(CoinsText(coinsCount)); }

std::string PiggyBankProgressCountDialog::Count(bool beforeLevel) const {
    // PrewBalance is the sum before the win and Balance the one after it, so the same dialog can
    // show either side of the level.
    return CoinsText(beforeLevel ? Bank().PrewBalance : Bank().Balance());
}

void PiggyBankProgressCountDialog::StartAnimateView(Action<> onComplete) {
    // With nothing gained, or when the player is in a hurry, the coins don't fly and the usual
    // animation starts at once.
    if (Gained() < 1 || isHurried) return ProgressCountDialog::StartAnimateView(std::move(onComplete));
    // The dialog may be gone by the time the flight ends, so it is held by a reference that is
    // tested first. onComplete has to run in either case, or whatever waits for it would never go
    // on.
    StartFlyCoins([self = Ref<PiggyBankProgressCountDialog>(this), onComplete] {
        if (self)
            self->ProgressCountDialog::StartAnimateView(onComplete);
        else
            onComplete();
    });
}

// Of the room's result; none where it paid no coins.
static Ref<SceneObject> CoinsOfTheRoom() {
    const auto result = Windows()->GetWindowFromActive<EndLevelDialog>();
    // Each step may find nothing: no result window, no shelf in it or no coins on the shelf.
    // StartFlyCoins then goes on without a flight.
    const auto shelf = result ? result->GetUIEarnedHOItem<UIProductsEarnedHOItem>() : nullptr;
    if (shelf)
        for (const Ref<UIBaseProduct>& view : shelf->UIProductRewards())
            if (view && view->Origin().Source() && view->Origin().Type() == RewardType::Coins) return &view->Object();
    return {};
}

void PiggyBankProgressCountDialog::StartFlyCoins(Action<> onComplete) {
    const Ref<SceneObject> from = CoinsOfTheRoom();
    // Without a place to start from or a cat to fly to, the step counts as done at once.
    if (!from || !piggyBankAnimatedItem) return onComplete();
    // A multiplier of 1 changes nothing and is not shown; 3 appears as x3.
    if (multiplier && Bank().Multiplier > 1) {
        multiplier->SetActive(true);
        multiplierText->SetText(engine::Format("x{0}", Bank().Multiplier));
    }
    // The flight gets the sums before and after the win, say 300 and 450, and UpdateCoinsText to
    // write the count with.
    const auto flight = MainScreenEffects::Instance()->IncreaseCoin(
        from->Position(), piggyBankAnimatedItem->CoisFlyPoint()->Position(), Bank().PrewBalance, Bank().Balance(),
        {this, &PiggyBankProgressCountDialog::UpdateCoinsText});
    flight->OnFlyEnd.Add(piggyBankAnimatedItem.Get(),
                         [cat = piggyBankAnimatedItem] { cat->PlayCollectAnimEndLevel(); });
    // The end of the whole action, apart from the cat's own animation above, hides the multiplier
    // and lets the sequence continue. Only the hiding needs the dialog to be there still.
    flight->OnEndAction.Add([self = Ref<PiggyBankProgressCountDialog>(this), onComplete] {
        if (self && self->multiplier) self->multiplier->SetActive(false);
        onComplete();
    });
}

// ---- She is open

void PiggyBankRewardDialog::Describe(ClassInfo<PiggyBankRewardDialog>& c) {
    c.Base<RewardDialog>();
    FIELDS(c, relatedEventId);
}

void PiggyBankRewardDialog::TrackSimpleWindowOpen() {
    // This window is a common reward dialog and not one of the bank's own, so it finds the bank by
    // the configured event id. If there is none, the opening is tracked as for any other reward.
    const auto bank = Game()->SpecialEvents()->GetSpecialItemById<PiggyBankCoreEventItem>(relatedEventId);
    if (bank)
        TrackSavingsWindow(*this, bank.get());
    else
        RewardDialog::TrackSimpleWindowOpen();
}
