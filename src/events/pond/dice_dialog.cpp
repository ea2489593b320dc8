/*
 * Shows a dice race on its ring and, once the race is over, pays out what it still brings. The
 * event settles a throw before Walk starts: prizes, points and laps are in LastThrow, and Walk
 * only replays them field by field, so the shown position and lap lag behind the event until the
 * walk ends. With rewardPart set, the numbers come from the saved block instead, and Settle leads
 * through the owed windows before the race is forgotten. The alpaca's dialog hangs its shelf, its
 * row parcels and the dimming of far fields on the virtual steps of this flow.
 */
#include "events/pond/dice_dialog.h"

#include "analytics/builders/tournaments.h"
#include "core/audio/audio_manager.h"
#include "core/game/game_controller.h"
#include "core/timing/invoke_helper.h"
#include "data/language/language.h"
#include "economy/flights/flight_space.h"
#include "economy/flights/main_screen_effects.h"
#include "economy/products/product_sources.h"
#include "economy/windows/reward_dialog.h"
#include "engine/animation/particles.h"
#include "engine/text/amount.h"
#include "engine/text/format.h"
#include "events/fair/tournament_reward_event.h"
#include "events/fair/tournament_server.h"
#include "events/pond/alpaca_shelf.h"
#include "events/pond/left_tickets.h"
#include "location/buildings/building.h"
#include "location/buildings/building_scenelet.h"
#include "location/buildings/looks.h"
#include "location/camera/camera_controller.h"
#include "network/server/game_server.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "persistence/tournaments/tournament_block.h"
#include "shop/offers/server_offer_controllers.h"
#include "tutorial/fue_controller.h"
#include "ui/windows/ui_main_controller.h"

using engine::Tween;

void DiceDialog::Describe(ClassInfo<DiceDialog>& c) {
    c.Base<BoardEventDialog>();
    FIELDS(c, ring, lapRewardsPanel, lapRewardsParents, lapRewardsText, getRewardBlock, bet, betText, flyingPoints,
           leaderBoardScrollView, fueTickets, prizeDialog, roundDialog);
    METHODS(c, NextBet, GetRewardButtonClick);
}

Shared<DiceTournamentBlock> DiceDialog::Block() const { return LeftTickets::BoardOf(*rewardPart); }

void DiceDialog::OnOpen(const Params& param) {
    // Parameter 2 holds the part of a race that is over; without one, or with one of another kind,
    // rewardPart is null and the window works as for a running race. It is set before the base
    // opens, as overrides such as Contest and TicketBalance choose by it.
    rewardPart = Ref<TournamentPart>(param.Object<TournamentPart>(2)).As<TournamentRewardPart>();
    customLeaderboard = rewardPart ? param.SharedObject<M3TournamentLeaderboard>(1) : nullptr;
    isSettling = false;
    posted = 0;
    // Gathered once. The order matters, since a cell and its stage are matched by index alone: the
    // names have to sort in walking order as text, where "10" comes before "2".
    if (stages.empty()) {
        for (const auto& stage : ring->GetAllInChildren<DiceTournamentStageView>(true)) stages.push_back(stage);
        std::ranges::sort(stages, {}, [](const auto& stage) { return stage->Object().Name(); });
    }
    BoardEventDialog::OnOpen(param);
    timerTextElement->Object().SetActive(true);
    StartTimer();
    if (const Ref<DiceEventPart> part = Ring()) {
        part->PrepareRewards();
        // A bet changed during a walk isn't drawn: UpdateView takes the lap from the roll
        // controller, which already stands where the throw ends.
        betListener.On(part->BetsController()->OnBetChanged, [this](Bets::BetsController::Bet) {
            if (!IsWalking()) UpdateView();
        });
    }
    UpdateView();
    UpdateLeaderboard();
    // Whoever gets nothing finds a way on, too: the keeper waits behind it.
    getRewardBlock->SetActive(bool(rewardPart));
    // Nothing owed is tested first, because Block needs rewardPart. Then tickets without a prize
    // are called leftovers; whatever else is owed, a prize or the alpaca's full rows, goes by the
    // last text.
    const char* const way = !IsAnythingOwed()                                         ? "Boards.UntilNextTime"
                            : !HasUnpaidPrize() && LeftTickets::CanExchange(*Block()) ? "Boards.Leftovers"
                                                                                      : "Boards.MyPrize";
    getRewardBlock->GetInChildren<engine::Text>(true)->SetText(Language::Get(way, "Events"));
    flyingPoints->Object().SetActive(false);
    if (Ring() && Race().RollCount() > 0) {
        player->LastMoveDirrection = Stage(position).Dirrection();
        player->SetIdle();
    } else {
        player->SetDefaultIdle();
    }
}

void DiceDialog::OnDisabled() {
    betListener.Stop();
    BoardEventDialog::OnDisabled();
}

void DiceDialog::Close() {
    if (isSettling) return; // it closes by itself
    // What is owed turns closing into settling. Settle ends with the base class's Close, since
    // this one returns while isSettling is set.
    if (IsAnythingOwed()) return GetRewardButtonClick();
    BoardEventDialog::Close();
    leaderBoardScrollView->ForceStopScroll();
    AudioManager::Instance()->PlayUISound("dice_close", 1);
}

void DiceDialog::TryCloseWindowByEscapeButton() {
    if (!IsAnythingOwed() && !isSettling) BoardEventDialog::TryCloseWindowByEscapeButton();
}

void DiceDialog::StartTimer() {
    if (!rewardPart) return BoardEventDialog::StartTimer();
    if (timerUpdater) timerUpdater->StopUpdater();
    if (timerTextElement) timerTextElement->SetText("00:00");
}

void DiceDialog::OnInfoClick() {
    if (Ring()) Race().ShowInfoPopup();
}

void DiceDialog::NextBet() {
    if (Ring() && !IsWalking()) Ring()->BetsController()->SetupNext();
}

Ref<TournamentPart> DiceDialog::Contest() const {
    return rewardPart ? Ref<TournamentPart>(rewardPart) : BoardEventDialog::Contest();
}

void DiceDialog::TrackSimpleWindowOpen() {
    const Ref<TournamentPart> part = Contest();
    AnalyticsUtils::TrackTournamentWindow(part.Get(), {}, nameId, part ? part->PositionForReward() : 0);
}

// ---- What it shows

int DiceDialog::TicketBalance() const { return rewardPart ? Block()->tickets : Ring() ? Race().Tickets() : 0; }

bool DiceDialog::CanPressRoll() const { return BoardEventDialog::CanPressRoll() && !Race().IsEventEndByTime(); }

DiceTournamentStageView& DiceDialog::Stage(int index) const {
    // Wraps around the ring: with 24 stages, index 25 gives stage 1. The index mustn't be negative
    // and the stages mustn't be empty, as there is no remainder by zero.
    return *stages[size_t(index) % stages.size()].As<DiceTournamentStageView>();
}

void DiceDialog::UpdateView() {
    BoardEventDialog::UpdateView();
    if (rewardPart) {
        position = Block()->position;
        lap = Block()->lap;
    }
    if (const Ref<DiceEventPart> part = Ring()) {
        lap = part->RollController()->Lap;
        UpdateStages();
        const size_t bets = part->BetsController()->GetAllBetDatas().size();
        bet->SetActive(bets > 1);
        betText->SetText("x" + std::to_string(part->Multiplier()));
    } else {
        bet->SetActive(false);
    }
    UpdateRound();
    player->Object().SetPosition(Stage(position).PlayerTarget());
}

void DiceDialog::UpdateStages() {
    const Ref<DiceEventPart> part = Ring();
    const RollSystem::Way& cells = part->RollController()->Cells();
    // Cells and stages may differ in number; the surplus of either is left alone. A cell worth 5
    // reads 15 at a bet of x3, the same product that OnRollHandler adds for a stake of 3.
    for (size_t i = 0; i < std::min(cells.size(), stages.size()); ++i) {
        stages[i]->SetData(*cells[i], part->Multiplier(), false);
        stages[i]->HideReward(int(i) == position);
        Stage(int(i)).SetPointsPassText(cells[i]->score * part->Multiplier());
    }
}

void DiceDialog::UpdateRound() {
    lapRewardsText->SetText(engine::Format(Language::Get("Boards.Round", "Events"), lap + 1));
    // Laps count from 0: in lap 0 the title says round 1, and the prize is LapReward(0), the one
    // OnLapHandler pays when lap 1 is reported.
    const std::vector<Products::Product> prize = Ring() ? Ring()->LapReward(lap) : std::vector<Products::Product>();
    lapRewardsPanel->SetActive(!prize.empty());
    for (size_t i = 0; i < lapRewardsParents->ChildCount(); ++i) {
        SceneObject& place = lapRewardsParents->Child(i);
        place.SetActive(i < prize.size());
        if (i >= prize.size()) continue;
        place.Get<engine::Image>()->SetSprite(BoardThings::PictureOf(prize[i]));
        place.GetInChildren<engine::Text>()->SetText(engine::AmountText(prize[i].Count()));
    }
}

void DiceDialog::UpdateLeaderboard() {
    if (rewardPart) return leaderBoardScrollView->SetData(customLeaderboard, rewardPart);
    if (!GameServer::Instance().ReachableAndOnline()) return leaderBoardScrollView->SetNoLeaderboardView(false);
    const Ref<TournamentPart> part = Race().MainTournamentPart();
    if (!part) return;
    // The answer may come late. It is dropped when the window is closed or a walk goes on, because
    // clearing posted then would lose points that have just flown to the slate.
    part->UpdateLeaderboard({this, [this, part](TournamentPart::Leaderboard leaderboard) {
                                 if (!IsOpened() || IsWalking()) return;
                                 posted = 0;
                                 if (leaderboard && !leaderboard->list.empty())
                                     leaderBoardScrollView->SetData(leaderboard, part);
                                 else
                                     leaderBoardScrollView->UpdateView();
                             }});
}

// ---- A throw

std::vector<Products::Product> DiceDialog::LastGains() const {
    const DiceThrow& thrown = Ring()->LastThrow();
    std::vector<Products::Product> gains = thrown.prizes;
    for (const std::vector<Products::Product>& round : thrown.rounds)
        gains.insert(gains.end(), round.begin(), round.end());
    return gains;
}

Routine DiceDialog::Walk(RollSystem::RollData roll) {
    // A copy, as the walk waits many times and a reference would follow the event's next throw.
    const DiceThrow thrown = Ring()->LastThrow();
    ThrowDice(int(roll.path.size()));
    co_await Seconds(Pace(playerMoveDelay));
    Stage(position).HideReward(false);
    size_t round = 0;
    for (size_t i = 0; i < roll.path.size(); ++i) {
        const RollSystem::ICell& cell = *roll.path[i];
        const bool isLast = i + 1 == roll.path.size();
        DiceTournamentStageView& stage = Stage(cell.index);
        co_await Step(stage, stage.Dirrection(), isLast);
        position = cell.index;
        stage.SpendPassRewards();
        if (isLast) player->SetIdle();
        // The start may lie in the middle of the path. For a walk over 22, 23, 0 and 1, with 0 as
        // the start, the lap's points and its prize come at 0, before lap goes up, and then the
        // walk goes on to 1.
        if (!cell.isStart) continue;
        co_await PostPoints(Ring() ? Ring()->Config().scorePerLap : 0);
        if (round < thrown.rounds.size()) co_await ShowPrize(roundDialog, thrown.rounds[round++]);
        ++lap;
        UpdateRound();
    }
    Stage(position).HideReward(true);
    co_await ShowGains(thrown);
    // Without the lap points, which flew at the start field already. With 30 for the fields and 50
    // for one lap, 50 and 30 fly apart, and OnRollHandler has credited 80.
    co_await PostPoints(thrown.points);
    co_await While([this] { return OnPostRoutineCompleted.Any(); });
    // Drawn only after the gains are shown, since the draw for the new roll count replaces the
    // products on the fields.
    if (Ring()) Ring()->PrepareRewards();
    Tournaments::Network::TournamentGameServer::Instance().SetDirtyTournaments();
    for (const Products::Product& product : thrown.prizes)
        if (const auto look = product.Source().As<Products::BuildingSkinSource>()) {
            const Shared<Building> building = look->GetBuilding();
            EndWalk();
            if (building) ShowInGarden(building);
            co_return;
        }
    EndWalk();
    UpdateLeaderboard();
}

Routine DiceDialog::ShowGains(const DiceThrow& thrown) { co_await ShowPrize(prizeDialog, thrown.prizes); }

// They fly to those in the player's own row, if there is one.
Routine DiceDialog::PostPoints(int points) {
    const Ref<UILeaderboardItem> mine = leaderBoardScrollView->SnapItem();
    // Only the flight depends on a visible row; OnPostPointsFinish is raised in either case, even
    // for 0 points, so whoever waits for it isn't left hanging.
    if (points > 0 && mine && mine->Object().IsActive() && leaderBoardScrollView->LeaderboardData()) {
        const Ref<SceneObject> label = &flyingPoints->Object();
        flyingPoints->SetText("+" + engine::AmountText(points));
        label->SetActive(true);
        label->SetPosition(player->Object().Position());
        FlightSpace::Sound("whoosh");
        const Vector3 to = FlightSpace::PlaceOf(mine->ScorePlace());
        const Tween flight = Tween::Path(label, FlightSpace::Arc(label->Position(), to), Pace(0.6f));
        flight.Ease(engine::Ease::InOutSine);
        co_await Ended(flight);
        label->SetActive(false);
        FlightSpace::Bump(mine->ScorePlace());
        FlightSpace::Sound("tag_gains");
        // The slate gets the sum since its last table: after 50 and 30 it is given 50, then 80.
        leaderBoardScrollView->ForceAddMyItemScoreText(posted += points);
    }
    OnPostPointsFinish.Raise(points);
}

// One glides over to what was won, and there it changes.
void DiceDialog::ShowInGarden(const Shared<Building>& building) {
    // Registered before Close, so it is there when the window is gone; the handler holds the
    // building by shared pointer until then.
    OnDialogCompletelyClose.Add([building] { ::ShowInGarden(building); });
    Close();
}

// ---- Who can't pay

Shared<BoardOfferController> DiceDialog::Offers() const { return Game()->DiceOfferController(); }
std::optional<FUEId> DiceDialog::CoinLesson() const {
    return Ring() && Race().RollCount() > 1 ? std::optional(FUEId::DICE_COIN_ROLL) : std::nullopt;
}

// ---- A race that is over

bool DiceDialog::HasUnpaidPrize() const { return rewardPart && rewardPart->HasReward(); }
bool DiceDialog::IsAnythingOwed() const {
    return rewardPart && !isSettling && (HasUnpaidPrize() || LeftTickets::CanExchange(*Block()));
}

const char* DiceDialog::RecalculateDialog() const {
    return rewardPart->type == M3TournamentType::_diceChristmas ? "DiceChristmasRecalculateTicketsDialog"
                                                                : "DiceRecalculateTicketsDialog";
}

void DiceDialog::ForgetRace() { Save()->SavesData()->tb->ResetDiceTournamentData(); }

void DiceDialog::GetRewardButtonClick() {
    if (IsAnythingOwed())
        StartRoutine(Settle());
    else
        Close();
}

// The prize, what was gathered, and what is left over: one window after the other. Who has a prize gets the rest
// without the scales.
Routine DiceDialog::Settle() {
    // Remembered at the start, since the choice below has to be made after the prize window has
    // closed, and HasUnpaidPrize may answer differently by then.
    const bool hasPrize = HasUnpaidPrize();
    isSettling = true;
    getRewardBlock->SetActive(false);
    if (hasPrize) {
        const Ref<BaseDialog> parcel = rewardPart->ShowOwed("TournamentRewardDialogDiceVariant");
        co_await Until([&] { return parcel->IsClosed(); });
    }
    co_await PayRows();
    if (hasPrize) {
        // Read before the exchange, so the counter can run from the old sum: 200 coins and 30 for
        // the tickets go from 200 to 230. Nothing flies when the exchange brings 0.
        const int before = Save()->Progress()->Coins();
        if (const int coins = LeftTickets::Exchange(*rewardPart))
            MainScreenEffects::Instance()->IncreaseCoin(getRewardBlock->Position(), before, before + coins);
    } else if (LeftTickets::CanExchange(*Block())) {
        const Ref<BaseDialog> scales = Windows()->GetWindow(RecalculateDialog());
        scales->Open({}, {Any(), Ref<TournamentPart>(rewardPart)});
        co_await Until([&] { return scales->IsClosed(); });
    }
    // Comes after the last payment, because it resets the block that holds the tickets and rows;
    // the save right after it keeps the reset.
    ForgetRace();
    Save()->SaveAll(false);
    BoardEventDialog::Close();
}

// ---- The alpaca

void DiceDialogAlpacas::Describe(ClassInfo<DiceDialogAlpacas>& c) {
    c.Base<DiceDialog>();
    FIELDS(c, AlpacaToyShopButton, shelf, newRewardNotificationGO);
    METHODS(c, OpenToysDialog, CloseToysDialog);
}

void DiceDialogAlpacas::OnOpen(const Params& param) {
    inactiveCellsIndex.clear();
    // The rows have to be worked out before DiceDialog opens, because the text on its reward
    // button asks the overridden IsAnythingOwed, which reads AvailableRewards. The block must be
    // of the alpaca kind, or the cast throws.
    if (const auto rows = Ref<TournamentPart>(param.Object<TournamentPart>(2)).As<TournamentItemShopRewardPart>())
        rows->InitializeItemShopRewards(dynamic_cast<DiceTournamentBlockAlpacas&>(*LeftTickets::BoardOf(*rows)));
    DiceDialog::OnOpen(param);
    shelf->Rest();
    AlpacaToyShopButton->SetActive(bool(Board()));
    if (!Board()) return;
    shelf->Initialize(Alpaca());
    UpdateBadge();
    // What has ended meanwhile is paid at once.
    OnDialogCompletelyClose.Add(this, [this] {
        if (m_SpecialEvent && m_SpecialEvent->IsEventEnd()) m_SpecialEvent->OnIconClick();
    });
}

void DiceDialogAlpacas::OnDisabled() {
    // The window may go away in the middle of a walk; the fields are lit again here rather than
    // left dimmed for the next opening.
    Brighten();
    DiceDialog::OnDisabled();
}

void DiceDialogAlpacas::UpdateBadge() {
    Alpaca().IsNewRewardAvailable = shelf->IsReadyToReward();
    newRewardNotificationGO->SetActive(Alpaca().IsNewRewardAvailable);
}

void DiceDialogAlpacas::OpenToysDialog() {
    // Shut during a walk, because the event has the toy of this throw already and the shelf would
    // show it before she gets there.
    if (Board() && !IsWalking()) shelf->Open(Alpaca());
}

void DiceDialogAlpacas::CloseToysDialog() {
    shelf->Close();
    if (!Board()) return;
    UpdateBadge();
    UpdateView();
}

void DiceDialogAlpacas::TryCloseWindowByEscapeButton() {
    if (shelf->IsOpen())
        CloseToysDialog();
    else
        DiceDialog::TryCloseWindowByEscapeButton();
}

Routine DiceDialogAlpacas::Walk(RollSystem::RollData roll) {
    for (size_t i = 0; i < stages.size(); ++i) {
        // Bright are the field she stands on and those of the path: with 24 fields, position 3 and
        // a path of 4, 5 and 6, the other 20 step back.
        const bool isOnHerWay =
            int(i) == position || std::ranges::count(roll.path, int(i), [](const auto& cell) { return cell->index; });
        if (isOnHerWay) continue;
        inactiveCellsIndex.push_back(int(i));
        stages[i]->SetAnimationTrigger("Color_in");
    }
    OnFinishRollEvent.Add(this, &DiceDialogAlpacas::Brighten);
    co_await DiceDialog::Walk(std::move(roll));
}

void DiceDialogAlpacas::Brighten() {
    // May run twice, from the end of the throw and from OnDisabled. The exchange empties the list,
    // so the second run has nothing to light.
    OnFinishRollEvent.Remove(this, &DiceDialogAlpacas::Brighten);
    for (const int index : std::exchange(inactiveCellsIndex, {}))
        stages[size_t(index)]->SetAnimationTrigger("Color_out");
}

Routine DiceDialogAlpacas::ShowRow(std::vector<int> row, std::vector<Products::Product> parcel) {
    constexpr const char* Window = "DiceAlpacasLineRewardDialog";
    shelf->SeatRow(row, *Windows()->GetWindow(Window)->Object().FindBelow("guests"));
    co_await ShowPrize(Window, std::move(parcel));
}

static bool HasToy(const std::vector<Products::Product>& products) {
    return std::ranges::any_of(
        products, [](const auto& product) { return bool(product.Source().template As<Products::AlpacaToySource>()); });
}

Routine DiceDialogAlpacas::ShowGains(const DiceThrow& thrown) {
    co_await DiceDialog::ShowGains(thrown);
    if (!Board() || !HasToy(thrown.prizes)) co_return;
    UpdateBadge();
    // The toy of this throw is collected already, so an empty list means that it was the last one.
    // The extra window comes only on such a throw, not on later ones without a toy.
    if (!Alpaca().AvailableItems().empty()) co_return;
    const Ref<BaseDialog> all = Windows()->GetWindow("DiceBoardRewardDialogAllAlpacasCollected");
    all->Open({}, {MakeShared<TournamentRewardDialogData>()});
    co_await Until([&] { return all->IsClosed(); });
}

Shared<BoardOfferController> DiceDialogAlpacas::Offers() const { return Game()->DiceAlpacasOfferController(); }
std::optional<FUEId> DiceDialogAlpacas::CoinLesson() const {
    return DiceDialog::CoinLesson() ? std::optional(FUEId::DICE_COIN_ROLL_ALPACA) : std::nullopt;
}

// Full rows count as a debt of their own: someone without a prize or tickets to exchange still
// goes through Settle for them.
bool DiceDialogAlpacas::IsAnythingOwed() const {
    const Ref<TournamentItemShopRewardPart> rows = rewardPart.As<TournamentItemShopRewardPart>();
    return DiceDialog::IsAnythingOwed() || (rows && !rows->AvailableRewards.empty());
}

// They are forgotten in the same save.
Routine DiceDialogAlpacas::PayRows() {
    const Ref<TournamentItemShopRewardPart> rows = rewardPart.As<TournamentItemShopRewardPart>();
    const auto full = rows ? std::exchange(rows->AvailableRewards, {}) : std::vector<ItemShop::ItemShopRewardData>();
    if (full.empty()) co_return;
    // Looked up before he gets them, as some of it depends on what he has.
    std::vector<std::vector<Products::Product>> worth;
    for (const ItemShop::ItemShopRewardData& row : full) KeepUnseen(worth.emplace_back(row.Worth()));
    {
        const Hold together = Save()->SaveTogether();
        rows->ReceiveAvailableRewards();
        dynamic_cast<DiceTournamentBlockAlpacas&>(*Block()).receivedAlpacas->clear();
        Save()->SaveAll(false);
    }
    // Both lists were filled in the same order, so one index fits a row and its worth; the windows
    // come one after the other.
    for (size_t row = 0; row < full.size(); ++row) co_await ShowRow(full[row].relatedItemIds, worth[row]);
}

void DiceDialogAlpacas::ForgetRace() { Save()->SavesData()->tb->ResetDiceTournamentAlpacasData(); }
