/*
 * Runs the window of a dice board, from the pressed button to the last counted prize. A paid press
 * goes to Throw, the roll controller answers through OnRoll, and OnRolled starts the Present
 * routine, which waits, lets Walk play the show and closes it with EndWalk. As the gains are
 * already in the balance by then, unseen holds them back from the counters until their window has
 * closed or the walk is over. The isWalking flag ties this together: it bars a second throw, the
 * escape key and a second finish event.
 */
#include "events/boards/windows/board_dialog.h"

#include "analytics/ads/ads_helper.h"
#include "analytics/analytics_controller.h"
#include "analytics/analytics_utils.h"
#include "core/audio/audio_manager.h"
#include "core/game/game_controller.h"
#include "economy/currency/cross_currency_manager.h"
#include "economy/currency/spend_currency_part.h"
#include "economy/gifts.h"
#include "engine/text/amount.h"
#include "events/fair/tournament_part.h"
#include "shop/offers/server_offer_controllers.h"
#include "tutorial/fue_controller.h"
#include "ui/windows/ui_main_controller.h"

static void BoardSound(const char* name) { AudioManager::Instance()->PlayUISound(name, 1); }

void BoardEventDialog::Describe(ClassInfo<BoardEventDialog>& c) {
    c.Base<SpecialEventDialog>();
    FIELDS(c, player, dice, raycastBlock, playerMoveDelay, playerMoveDuration, playerAfterMoveDelay, currencyButton,
           coinsHUDText, ticketHUDText, fueRollButton);
    METHODS(c, Hurry, OnInfoClick);
}

void BoardEventDialog::OnCreateDialog() {
    SpecialEventDialog::OnCreateDialog();
    CurrencyButton = currencyButton->Get<engine::Button>();
    currencyButton->OnButtonClick.Add(this, &BoardEventDialog::OnRollClick);
    // The button asks here before it spends, so a press during a walk or without a board costs
    // nothing and only makes a sound.
    currencyButton->OnCanSpendCurrency.Add(this, [this] {
        if (!CanPressRoll()) BoardSound("dice_press_unavailable");
        return CanPressRoll();
    });
    currencyButton->OnCurrencyViewChange.Add(this, [this](RewardType) { TellOfCoins(); });
}

void BoardEventDialog::OnOpen(const Params& param) {
    SpecialEventDialog::OnOpen(param);
    wasOffered = false;
    unseen.clear();
    raycastBlock->SetActive(false);
    currencyButton->Object().SetActive(bool(Presenter()));
    if (Presenter()) currencyButton->Initialize(Presenter());
    BoardSound("dice_open");
}

// Its time may end while the player looks at it.
void BoardEventDialog::OnFrame() {
    // UpdateView ends in OfferThrow(false) here, which clears isThrowOffered, so the refresh
    // happens once and not on each frame.
    if (isThrowOffered && !CanPressRoll()) UpdateView();
}

void BoardEventDialog::OnDisabled() {
    boardListener.Stop();
    const bool isGameEnding = !UIMainController::HasInstance();
    // Clearing the flag before the event is raised makes a later EndWalk return at once, so a
    // throw cut short still has just one finish.
    if (std::exchange(isWalking, false) && !isGameEnding) OnFinishRollEvent.Raise();
}

void BoardEventDialog::TryCloseWindowByEscapeButton() {
    if (!isWalking) SpecialEventDialog::TryCloseWindowByEscapeButton();
}

Shared<Currency::ISpendCurrencyPresenter> BoardEventDialog::Presenter() const {
    const Ref<SpendCurrencyPart> spending =
        m_SpecialEvent && Board() ? m_SpecialEvent->GetPart<SpendCurrencyPart>() : nullptr;
    return spending ? spending->SpendCurrencyPresenter() : nullptr;
}

// ---- What the player has

int BoardEventDialog::Unseen(RewardType type) const {
    int count = 0;
    for (const Products::Product& product : unseen)
        if (product.Type() == type) count += product.Count();
    return count;
}

int BoardEventDialog::Coins() const {
    // With 120 coins in the balance and 20 of them still in unseen, the counter shows 100.
    return Game()->CurrencyGetter()->GetCurrency(CrossCurrency::Coins) - Unseen(RewardType::Coins);
}
int BoardEventDialog::Tickets() const { return TicketBalance() - Unseen(TicketType()); }

void BoardEventDialog::UpdateHUD() {
    ShowCoins(Coins());
    ticketHUDText->SetText(engine::AmountText(Tickets()));
}

void BoardEventDialog::ConfigFireflyHUDCounters(int itemsCount, float delay) {
    // Has to be set up while the tickets are still in unseen. With a balance of 15 and 5 unseen it
    // runs from 10 to 15; once ShowPrize has struck them off, it would run from 15 to 20.
    ticketCounter = MakeShared<CounterEffect>(Tickets(), Tickets() + itemsCount, delay, 0.f);
    ticketCounter->OnUpdate.Add(this, [this](int count) { ticketHUDText->SetText(engine::AmountText(count)); });
}

void BoardEventDialog::StartFireflyHUDCounting() {
    // The member is emptied as the counting starts, so a second call does nothing until another
    // counter is configured.
    if (ticketCounter) std::exchange(ticketCounter, nullptr)->StartCounting();
}

void BoardEventDialog::UpdateView() {
    // Stopped first, since this runs many times while the window is open: a listener left on would
    // report a roll twice, or hang on to a former board.
    boardListener.Stop();
    UpdateHUD();
    if (!Board()) return OfferThrow(false);
    boardListener.On(Board()->RollController()->OnRoll, [this](const RollSystem::RollData& roll) { OnRolled(roll); });
    position = Board()->RollController()->Position;
    if (CanPressRoll()) currencyButton->UpdateView(); // else it would offer what no longer pays
    // Whoever has nothing else may still press it, and is told what he lacks.
    const auto now = Presenter()->GetCurrent();
    // Only a default price that can't be met greys the button. With no current price, or one that
    // isn't the default, it stays active even if payment would fail, and OnRollClick deals with
    // that.
    OfferThrow(CanPressRoll() && (!now || !now->isDefault || Presenter()->IsAvailable()));
}

void BoardEventDialog::OfferThrow(bool isOffered) {
    // Flag and button change together, as OnFrame relies on the flag to know what the button looks
    // like.
    isThrowOffered = isOffered;
    currencyButton->SetButtonActive(isOffered);
}

// ---- A press

void BoardEventDialog::OnRollClick(bool isPaid, RewardType paidWith) {
    if (isPaid) {
        if (paidWith == RewardType::Coins) TrackCoins();
        if (IsOpened()) UpdateHUD();
        BoardSound("dice_press_available");
        return Throw(Presenter()->PaidThrows);
    }
    BoardSound("dice_press_unavailable");
    // A video that didn't pay leads to neither an offer nor the info window, just a fresh view.
    if (paidWith == RewardType::RewardedVideo) return UpdateView();
    // Only the first unpaid press since opening tries an offer. The flag is set even if none can
    // be shown, and that press then falls through to the info, as later ones do.
    if (!std::exchange(wasOffered, true) && TryShowOffer()) return;
    OnInfoClick();
}

bool BoardEventDialog::TryShowOffer() {
    const Shared<BoardOfferController> offers = Offers();
    if (!offers || !offers->CanShow(OfferTrigger())) return false;
    offers->ShowOffer(OfferTrigger(), {this, &BoardEventDialog::UpdateView});
    return true;
}

void BoardEventDialog::TellOfCoins() {
    const std::optional<FUEId> lesson = CoinLesson();
    if (!IsOpened() || isWalking || !lesson || !Game()->FUE()->CanShowFUE(*lesson)) return;
    if (currencyButton->GetCurrentCurrencyType() == RewardType::Coins) Game()->FUE()->ShowFue(*lesson);
}

void BoardEventDialog::TrackCoins() const {
    auto record = AnalyticsUtils::Common<DTOCoinsSpend>();
    record.name = SpendingName();
    record.amount = 1;
    if (const auto price = Presenter()->GetCurrent()) record.coinsSpend = price->cost;
    record.previousLocation = "None";
    AnalyticsController::Call(&IIngameSpendingsAnalyticsHandler::CoinsSpend, record);
}

// ---- The show

void BoardEventDialog::OnRolled(const RollSystem::RollData& roll) {
    // A roll that comes while the window is closed or another walk is running gets no show and no
    // start event; the throw itself is settled regardless.
    if (!IsOpened() || isWalking) return;
    isWalking = true;
    isHurried = false;
    // Replaces the former list, so anything given to KeepUnseen before this point is lost.
    unseen = LastGains();
    raycastBlock->SetActive(true);
    OfferThrow(false);
    OnStartRollEvent.Raise();
    walking = StartRoutine(Present(roll));
}

// Takes the roll by value: the routine goes on after OnRolled has returned, when a reference to
// the event's argument could be dangling.
Routine BoardEventDialog::Present(RollSystem::RollData roll) {
    co_await NextFrame();                                   // the throw is being settled
    // A card of the notice-board may have paid the throw, and still cover the board.
    co_await Until([] { return !AdsHelper::IsShowing(); });
    co_await Walk(std::move(roll));
    EndWalk();
}

void BoardEventDialog::EndWalk() {
    // Does nothing if OnDisabled has already finished this walk. Otherwise the order matters:
    // CanPressRoll refuses while isWalking is set, and the counters would still lack the gains if
    // unseen were cleared after UpdateView.
    if (!std::exchange(isWalking, false)) return;
    unseen.clear();
    if (IsOpened()) UpdateView();
    if (raycastBlock) raycastBlock->SetActive(false);
    OnFinishRollEvent.Raise();
}

void BoardEventDialog::ThrowDice(int moves) {
    size_t next = 0;
    const int thrown = Board() ? Board()->RollController()->DiceCount : 1;
    // Never asks for more faces than there are dice to show them. With 7 moves, two dice thrown
    // and three in the window, the faces may be 3 and 4, and the third die gets 0, which hides it.
    const std::vector<int> faces = SplitDice(moves, std::min(thrown, int(dice.size())));
    for (const Ref<DiceView>& die : dice) die->PlayRoll(next < faces.size() ? faces[next++] : 0);
    BoardSound("dice_flight");
}

Routine BoardEventDialog::Step(BoardStageView& stage, StageDirrection direction, bool isLast) {
    stage.Step();
    player->Move(stage.PlayerTarget(), Pace(playerMoveDuration), direction, isLast);
    // Waits for the hop and a short rest: 0.25 + 0.1 = 0.35 seconds by default, 0.105 when
    // hurried. A tap in the middle of a step is felt from the next one on.
    co_await Seconds(Pace(playerMoveDuration + playerAfterMoveDelay));
}

Ref<TournamentPart> BoardEventDialog::Contest() const {
    return m_SpecialEvent ? m_SpecialEvent->GetPart<TournamentPart>() : nullptr;
}

void BoardEventDialog::KeepUnseen(const std::vector<Products::Product>& gains) {
    unseen.insert(unseen.end(), gains.begin(), gains.end());
}

Routine BoardEventDialog::ShowPrize(std::string windowId, std::vector<Products::Product> prize) {
    if (prize.empty()) co_return;
    const Ref<BaseDialog> window =
        Gifts::Present(prize, {.window = windowId, .data = MakeShared<TournamentRewardDialogData>(Contest())});
    // It leaves as its things set off, and the counters run as they land.
    co_await Until([&] { return window->IsClosed(); });
    // Strikes off one entry for each product shown, matched by type and count, so of two equal
    // gains one stays hidden until its own window. A gain shown with another count finds no match
    // and waits for EndWalk to clear it.
    for (const Products::Product& product : prize)
        if (const auto shown = std::ranges::find_if(
                unseen,
                [&](const auto& other) { return other.Type() == product.Type() && other.Count() == product.Count(); });
            shown != unseen.end())
            unseen.erase(shown);
    // A tap hurries only as far as the next prize window; after it the walk goes on at its usual
    // pace.
    isHurried = false;
}
