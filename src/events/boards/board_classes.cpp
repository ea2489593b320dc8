/*
 * Registers the events, views and windows of the boards under their text names, then gives
 * journeys and testers a handle on whichever board is running. AddBoardClasses is the way in and
 * calls the four groups in turn. The steps and cheats registered last run much later, so their
 * helpers look up the event, its board and the open window anew each time instead of holding on to
 * them. A race takes precedence over the roofs throughout.
 */
#include "events/boards/board_classes.h"

#include "devtools/cheats/asleep.h"
#include "economy/currency/spend_currency_part.h"
#include "engine/app/journey.h"
#include "events/boards/board_events.h"
#include "events/boards/windows/board_icons.h"
#include "events/boards/windows/board_windows.h"
#include "events/boards/windows/throws_tags.h"
#include "events/boards/windows/ticket_offers.h"
#include "events/clinic/item_shop_rewards.h"
#include "events/pond/alpaca_shelf.h"
#include "events/pond/dice_dialog.h"
#include "events/pond/dice_ticket_ho_task_logic.h"
#include "events/roofs/firefly_ho_task_logic.h"
#include "events/roofs/roofs_dialog.h"
#include "persistence/storage_controller.h"
#include "ui/windows/ui_main_controller.h"

static void AddBoardEvents() {
    Classes::Add<CandyKindomAnalyticsPart>("CandyKindomAnalyticsPart");
    Classes::Add<DiceAlpacasEventPart>("DiceAlpacasEventPart");
    Classes::Add<DiceEventPart>("DiceEventPart");
    Classes::Add<DiceTicketHOTaskLogic>("DiceTicketHOTaskLogic");
    Classes::Add<ItemShop::ItemShopRewardPart>("ItemShop.ItemShopRewardPart");
    Classes::Add<ItemShop::ItemShopRewards>("ItemShop.ItemShopRewards");
    Classes::Add<ItemShop::UIItemShopResources>("ItemShop.UIItemShopResources");
    Classes::Add<SpendCurrencyPart>("SpendCurrencyPart");
    Classes::Add<TournamentEventItemDice>("TournamentEventItemDice");
    Classes::Add<TournamentEventItemDiceAlpacas>("TournamentEventItemDiceAlpacas");
    Classes::Add<VorudUruzadeEventItem>("VorudUruzadeEventItem");
    Classes::Add<VorudUruzadeEventPart>("VorudUruzadeEventPart");
    Classes::Add<VorudUruzadeHOTaskLogic>("VorudUruzadeHOTaskLogic");

    Classes::Add<Currency::CrossCurrency>("Currency.CrossCurrency");
    Classes::Add<Currency::DiceAlpacasTicketsCurrency>("Currency.DiceAlpacasTicketsCurrency");
    Classes::Add<Currency::DiceTicketsCurrency>("Currency.DiceTicketsCurrency");
    Classes::Add<Currency::RewardedVideoCurrency>("Currency.RewardedVideoCurrency");
    Classes::Add<Currency::VorudUruzadeCurrency>("Currency.VorudUruzadeCurrency");
}

static void AddBoardViews() {
    Classes::Add<BoardPrizeView>("BoardPrizeView");
    // Registered without its namespace, unlike the currencies, so it is known by the bare name.
    Classes::Add<Currency::CurrencyButton>("CurrencyButton");
    Classes::Add<Currency::CurrencyButtonView>("CurrencyButtonView");
    Classes::Add<DiceAlpacaToysSubDialog>("DiceAlpacaToysSubDialog");
    Classes::Add<DicePlayerView>("DicePlayerView");
    Classes::Add<DicePlayerViewAlpaca>("DicePlayerViewAlpaca");
    Classes::Add<DiceTournamentStageView>("DiceTournamentStageView");
    Classes::Add<DiceView>("DiceView");
    Classes::Add<UIDiceAlpacaItem>("UIDiceAlpacaItem");
    Classes::Add<UIDiceTournamentEventIcon>("UIDiceTournamentEventIcon");
    Classes::Add<UIItemShopAnimatedGift>("UIItemShopAnimatedGift");
    Classes::Add<UIVorudUruzadeEventIcon>("UIVorudUruzadeEventIcon");
    Classes::Add<VorudUruzadeStageView>("VorudUruzadeStageView");
}

static void AddBoardWindows() {
    Classes::Add<DiceDialog>("DiceDialog");
    Classes::Add<DiceDialogAlpacas>("DiceDialogAlpacas");
    Classes::Add<VorudUruzadeDialog>("VorudUruzadeDialog");
    Classes::Add<FireflyDialog>("FireflyDialog");

    Classes::Add<DiceTournamentStartDialog>("DiceTournamentStartDialog");
    Classes::Add<DiceTournamentEndDescriptionDialog>("DiceTournamentEndDescriptionDialog");
    Classes::Add<VorudUruzadeStartDialog>("VorudUruzadeStartDialog");
    Classes::Add<VorudUruzadeInfoDialog>("VorudUruzadeInfoDialog");
    Classes::Add<VorudUruzadeEndEventDialog>("VorudUruzadeEndEventDialog");

    Classes::Add<DiceBoardRewardDialog>("DiceBoardRewardDialog");
    Classes::Add<DiceAlpacasLineRewardDialog>("DiceAlpacasLineRewardDialog");
    Classes::Add<VorudUruzadeBoardRewardDialog>("VorudUruzadeBoardRewardDialog");
    Classes::Add<DiceRecalculateTicketsDialog>("DiceRecalculateTicketsDialog");
    Classes::Add<VorudUruzadeRecalculateTicketsDialog>("VorudUruzadeRecalculateTicketsDialog");

    Classes::Add<DiceAlpacasOfferDialog>("DiceAlpacasOfferDialog");
    Classes::Add<DiceOfferDialog>("DiceOfferDialog");
    Classes::Add<VorudUruzadeAdditionalOfferDialog>("VorudUruzadeAdditionalOfferDialog");
    Classes::Add<VorudUruzadeOfferDialog>("VorudUruzadeOfferDialog");

    Classes::Add<DiceProgressCountDialog>("DiceProgressCountDialog");
    Classes::Add<DiceAlpacasProgressCountDialog>("DiceAlpacasProgressCountDialog");
    Classes::Add<VorudUruzadeProgressCountDialog>("VorudUruzadeProgressCountDialog");
}

// ---- For journeys and testers

static Shared<TournamentEventItemDice> RunningRace() {
    // When both races are available the plain dice race wins; the result is empty when neither is.
    if (const auto race = AvailableEvent<TournamentEventItemDice>()) return race;
    return AvailableEvent<TournamentEventItemDiceAlpacas>();
}

static Ref<BoardEventPart> RunningBoard() {
    if (const auto race = RunningRace()) return race->DiceEventPart();
    const auto roofs = LoadedEvent<VorudUruzadeEventItem>();
    // The empty Ref has the type of the other branch, so that both convert to the base part
    // together. Callers have to expect an empty result.
    return roofs && roofs->GoesOn() ? roofs->VorudUruzadeEventPart() : Ref<VorudUruzadeEventPart>();
}

static int ThrowsTickets() {
    // The number can be asked for before there is a game or its events; it then reads 0.
    if (!GameController::HasInstance() || !Game()->SpecialEvents()) return 0;
    if (const auto race = RunningRace()) return race->Tickets();
    const auto roofs = LoadedEvent<VorudUruzadeEventItem>();
    return roofs && roofs->GoesOn() ? roofs->Points() : 0;
}

static void SetThrowsTickets(int64_t count) {
    // The events can only add, so the wanted total is turned into a difference: with 30 tickets,
    // setting 100 adds 70 and setting 10 adds -20.
    const int more = int(count) - ThrowsTickets();
    if (const auto race = RunningRace())
        race->AddTickets(more);
    else if (const auto roofs = LoadedEvent<VorudUruzadeEventItem>())
        roofs->AddPoints(more);
}

static Ref<BoardEventDialog> OpenBoard() { return Windows()->GetWindowFromActive<BoardEventDialog>(); }

static bool HasTicketsForAThrow() {
    // Needs a running board whose event has this part; nothing here checks for either.
    const auto& pays = RunningBoard()->EventItem->GetPart<SpendCurrencyPart>()->SpendCurrencyPresenter();
    // Being able to pay isn't enough: the current way to pay must also be the default one, so
    // "throw all" stops once the presenter has moved on to another.
    return pays->IsAvailable() && pays->GetCurrent()->isDefault;
}

// "throw" presses the board's own button, "throw all" as long as there are tickets, and takes what lies there
// meanwhile. "throw 7" is one of just so much, which costs nothing.
static Routine Throw(std::string how) {
    if (!RunningBoard()) throw std::runtime_error("there is no board");
    // Anything but an empty text or "all" has to begin with a number, or std::stoi throws. This
    // way needs a running board but no open window.
    if (!how.empty() && how != "all") {
        // Held until the co_return, so it spans everything that CheatRoll does directly.
        const Hold together = Save()->SaveTogether();
        RunningBoard()->CheatRoll(std::stoi(how));
        co_return;
    }
    if (!OpenBoard()) throw std::runtime_error("no board is open");
    // The condition comes last, so even "throw all" without tickets presses the button once.
    do {
        const std::string press = "tap " + OpenBoard()->nameId + "/currencyButton";
        // The text and the routine are both locals of this coroutine and so outlive the wait for
        // them.
        Routine pressing = engine::Journey::Play(press);
        co_await pressing;
        // A single "throw" skips this loop and returns while the board may still be walking; its
        // end is then awaited with the question "over". The window is looked up on every pass,
        // since it may close during any wait.
        while (how == "all" && OpenBoard() && OpenBoard()->IsWalking()) {
            co_await NextFrame();
            const auto prize = Windows()->GetWindowFromActive<DiceBoardRewardDialog>();
            // The prize window may be absent or still on its way in; the next frame looks again.
            if (!prize || !prize->IsOpened()) continue;
            // Time passes before the tap and again after it, so that the window can settle and
            // then leave before the walk is looked at again.
            for (const char* step : {"advance 0.5", "tap collect", "advance 0.5"}) {
                Routine taking = engine::Journey::Play(step);
                co_await taking;
            }
        }
        if (how != "all") co_return;
        Routine telling = engine::Journey::Play("books"); // a kill may come between any two throws
        co_await telling;
    } while (OpenBoard() && HasTicketsForAThrow());
}

// Whoever waits for the end of a throw takes what it has brought.
static bool IsThrowOver() {
    // Kept between calls, as this is asked again and again while somebody waits. It holds the
    // clock of the last asking that found no open prize, not the moment of opening. If that was at
    // 10, an asking at 12.9 leaves the prize alone and one at 13.1 takes it.
    static double seenSince = 0;
    const auto prize = Windows()->GetWindowFromActive<DiceBoardRewardDialog>();
    if (!prize || prize->State() != DialogState::Open)
        seenSince = Clock::Now();
    else if (Clock::Now() > seenSince + 3)
        prize->ProcessReward();
    // Without an open board a throw counts as over too, so a wait doesn't hang when the window
    // closes.
    return !OpenBoard() || !OpenBoard()->IsWalking();
}

static void AddBoardSteps() {
    using engine::Journey;
    Journey::AddNumber("tickets", ThrowsTickets, SetThrowsTickets);
    Journey::AddLongStep("throw", Throw);
    // "over" may take a prize as it is asked, while the others only look. "refused" and the plain
    // question, which asks whether the board is walking, are both false without an open board.
    Journey::AddQuestion("throw", [](const std::string& how) {
        if (how == "over") return IsThrowOver();
        return OpenBoard() && (how == "refused" ? !OpenBoard()->IsThrowOffered() : OpenBoard()->IsWalking());
    });
    // Reading gives 0 when no board runs, which can't be told from field 0. Writing puts the
    // position in directly, without a roll, and needs a running board.
    Journey::AddNumber(
        "field", [] { return RunningBoard() ? RunningBoard()->RollController()->Position : 0; },
        [](int64_t field) { RunningBoard()->RollController()->Position = int(field); });
    // Goes through the same setter as the journeys' number: 30 tickets become 130.
    Asleep::Add("100 tickets for the board", [] { SetThrowsTickets(ThrowsTickets() + 100); });
    Asleep::Add("A throw of 7 on the open board", [] {
        // Without a board this does nothing, whereas the journey step "throw" reports an error.
        if (RunningBoard()) RunningBoard()->CheatRoll(7);
    });
    Asleep::Add("The roofs from the first one on", [] {
        const auto roofs = LoadedEvent<VorudUruzadeEventItem>();
        // Doesn't ask whether the event goes on, so a loaded one that has ended can be reset as
        // well.
        if (roofs && roofs->VorudUruzadeEventPart()) roofs->VorudUruzadeEventPart()->Reset();
    });
}

void AddBoardClasses() {
    AddBoardEvents();
    AddBoardViews();
    AddBoardWindows();
    AddBoardSteps();
}
