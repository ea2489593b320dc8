/*
 * Holds the rules of a dice race: tickets and bets, the prizes drawn onto the ring, what a throw
 * pays, and the alpaca's toys on top. A throw goes from the event's Roll to the part, which draws
 * the fields and lets the roll controller move; its lap and roll handlers pay at once and fill
 * lastThrow. The event then raises its count, copies its state to the save's tournament block and
 * saves. That block outlives the event, so a race that ended unseen can still be paid from it,
 * which has to happen before a new start overwrites it.
 */
#include "events/pond/dice_event.h"

#include "analytics/analytics_controller.h"
#include "analytics/builders/rewards.h"
#include "analytics/builders/toys.h"
#include "core/game/game_controller.h"
#include "economy/amounts.h"
#include "economy/currency/spend_currency_part.h"
#include "economy/products/product_sources.h"
#include "events/clinic/item_shop_rewards.h"
#include "events/pond/dice_event_save_item.h"
#include "events/pond/left_tickets.h"
#include "events/special_events/event_record.h"
#include "location/buildings/building.h"
#include "network/server/game_server.h"
#include "network/server/server_records.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "persistence/tournaments/tournament_block.h"
#include "tutorial/fue_controller.h"
#include "ui/hud/hud_manager.h"
#include "ui/windows/ui_main_controller.h"

#include <set>

void TournamentEventItemDice::Describe(ClassInfo<TournamentEventItemDice>& c) {
    c.Base<TournamentEventItem>();
    FIELDS(c, startTickets, fue);
}

Ref<DiceEventPart> TournamentEventItemDice::DiceEventPart() const { return GetPart<::DiceEventPart>(); }
Ref<SpendCurrencyPart> TournamentEventItemDice::SpendCurrencyPart() const { return GetPart<::SpendCurrencyPart>(); }

DiceTournamentBlock& TournamentEventItemDice::Block() const {
    const Ref<TournamentPart> part = MainTournamentPart();
    return *Save()->SavesData()->tb->GetDiceTournamentBlock(part ? part->type : M3TournamentType::_dice);
}

// Follows a change of tickets, throws or place during the race, since the block is what remains
// when ProcessEnd has zeroed the event. Without the ring part, place and lap are left as they
// were.
void TournamentEventItemDice::CopyToBlock() {
    DiceTournamentBlock& block = Block();
    block.tickets = tickets;
    block.rollCount = rollCount;
    block.rollCountToRecalculate = rollCountToRecalculate;
    if (!DiceEventPart()) return;
    block.position = DiceEventPart()->RollController()->Position;
    block.lap = DiceEventPart()->RollController()->Lap;
}

// ---- Tickets and throws

int TournamentEventItemDice::PointsLimitToRoll() const {
    return DiceEventPart() ? std::max(DiceEventPart()->Config().rollCost, 1) : 1;
}

int TournamentEventItemDice::ThrowsAtOnce() const { return DiceEventPart() ? DiceEventPart()->Multiplier() : 1; }

bool TournamentEventItemDice::CanRoll() const {
    return SpendCurrencyPart() && SpendCurrencyPart()->SpendCurrencyPresenter()->IsAvailable();
}

void TournamentEventItemDice::AddTickets(int count) {
    // The sum stops at the type's limits and at 0: with 3 tickets, taking 5 leaves 0. The block is
    // written before the listeners are told, so they find both in step.
    tickets = std::max(SaturatedSum(tickets, count), 0);
    CopyToBlock();
    // A higher bet may have gone with them.
    if (DiceEventPart()) DiceEventPart()->BetsController()->GetActiveBetData();
    TellWhetherCanRoll();
}

void TournamentEventItemDice::SubstractTickets(int count) { AddTickets(-count); }

bool TournamentEventItemDice::TrySpend(int count) {
    // Refuses a negative count, which would add tickets, and more than there are; nothing changes
    // then. Bets and listeners aren't touched here, as Roll sees to them after the throw.
    if (count < 0 || tickets < count) return false;
    tickets -= count;
    CopyToBlock();
    return true;
}

void TournamentEventItemDice::Roll(int throws) {
    // The hold gathers the saves asked for on the way, so that prizes, position and throw count
    // get into one save; otherwise a break between them could keep the prize and lose the throw.
    const Hold together = Save()->SaveTogether();
    DiceEventPart()->Roll(throws);
    // Raised after the throw, because PrepareRewards seeds its draw with this count. Raised
    // earlier, the throw would pay other prizes than those the board has shown.
    ++rollCount;
    CopyToBlock();
    DiceEventPart()->BetsController()->GetActiveBetData();
    Save()->SaveAll(false);
    TellWhetherCanRoll();
}

// ---- The fair

void TournamentEventItemDice::OnUploadScore(const List& list) {
    TournamentEventItem::OnUploadScore(list);
    // The flag takes the new state and gives back the old: an upload made offline leaves it set,
    // and the next upload then forces an update of the tournaments.
    if (std::exchange(needForceUpdateTournaments, !GameServer::Instance().ReachableAndOnline()))
        UpdateTournaments(true);
}

// ---- Its windows

void TournamentEventItemDice::TryShowPopup() {
    ShowPopup();
    if (CanShowPopup()) UpdateTournaments(false);
}

void TournamentEventItemDice::ShowPopup() {
    DiceEventPart()->PrepareRewards();
    TournamentEventItem::ShowPopup();
}

void TournamentEventItemDice::ForceShowMainPopup() {
    if (!popupName.empty()) Windows()->GetWindow(popupName)->Open({}, {Ref<SpecialEventItem>(this)});
}

void TournamentEventItemDice::ShowNotJoinedPopupInQueue() {
    FUEController& lessons = *Game()->FUE();
    if (fue && lessons.CanShowFUE(*fue)) {
        const Shared<EventFUEConfig> config = lessons.CreateEventFUEConfig(*fue, this);
        config->QueueFUE = true;
        config->OnFUESeen.Add(this, [this](const Ref<FUEConfig>&) { joined = true; });
        return lessons.ShowFue(config);
    }
    TournamentEventItem::ShowNotJoinedPopupInQueue();
    Windows()->GetWindow(notJoinedPopupName)->OnDialogCompletelyClose.Add(this, [this] { joined = true; });
}

void TournamentEventItemDice::OnIconClick() {
    if (IsEventEnd())
        TournamentEventItem::OnIconClick();
    else
        TryShowPopup();
}

void TournamentEventItemDice::SetDefaultRank() const {
    TournamentBlock& block = *Save()->SavesData()->tb;
    (GetTournamentPartByType(M3TournamentType::_diceAlpacas) ? block.alpacasDicePlayerRank : block.dicePlayerRank) = 50;
}

// ---- Its life

void TournamentEventItemDice::SetServerSettings(const SpecialEventDTO& dto) {
    TournamentEventItem::SetServerSettings(dto);
    // Without custom data the earlier values stay. A sent count is held between 0 and 1000, so
    // 5000 becomes 1000 and -1 becomes 0.
    if (dto.customData.empty()) return;
    const auto data = dto.GetCustomData<DiceCustomData>();
    rollCountToRecalculate = std::clamp(data.rollCountToRecalculate, 0, 1000);
    if (SpendCurrencyPart()) SpendCurrencyPart()->SpendCurrencyPresenter()->Initialize(data.currencyDatas);
}

void TournamentEventItemDice::StartEvent() {
    // Of an earlier race, whose end nobody came to see.
    if (const Ref<TournamentPart> part = MainTournamentPart()) LeftTickets::Exchange(*part);
    TournamentEventItem::StartEvent();
    tickets = startTickets;
    rollCount = 0;
    CopyToBlock();
}

void TournamentEventItemDice::UpdatedPrepared() {
    TournamentEventItem::UpdatedPrepared();
    TellWhetherCanRoll();
}

void TournamentEventItemDice::OnGameEvent(const GameEventArgs& args) {
    TournamentEventItem::OnGameEvent(args);
    if (args.eventType != GameEventType::ProgressLoaded) return;
    Save()->Progress()->OnCurrencyChange.Add(this, [this](SoftCurrencyType type, int) {
        if (type == SoftCurrencyType::Coins && IsAvailable()) TellWhetherCanRoll();
    });
}

void TournamentEventItemDice::ProcessEnd() {
    TournamentEventItem::ProcessEnd();
    tickets = rollCount = 0; // what is left of both stands in the save's block
}

DiceEventSaveItem& TournamentEventItemDice::Record(EventRecord& record) const {
    return record.Universal<DiceEventSaveItem>();
}

void TournamentEventItemDice::Keep(EventRecord& record) {
    DiceEventSaveItem& saved = Record(record); // first, or the base would make a record of a lesser kind
    TournamentEventItem::Keep(record);
    record.Value(saved.currency, tickets);
    if (record.Reads())
        rollCount = Block().rollCount;
    else if (Started()) // before the race starts, an earlier one may still owe what the block says
        CopyToBlock();
}

// ---- The alpaca

void TournamentEventItemDiceAlpacas::Describe(ClassInfo<TournamentEventItemDiceAlpacas>& c) {
    c.Base<TournamentEventItemDice>();
    FIELDS(c, itemsCount);
}

Ref<ItemShop::ItemShopRewardPart> TournamentEventItemDiceAlpacas::AlpacasRewardPart() const {
    return GetPart<ItemShop::ItemShopRewardPart>();
}

// Toys are numbered from 0 to itemsCount - 1. With nine of them and 0 and 4 collected, seven are
// returned.
std::vector<int> TournamentEventItemDiceAlpacas::AvailableItems() const {
    std::vector<int> available;
    for (int id = 0; id < itemsCount; ++id)
        if (!IsCollected(id)) available.push_back(id);
    return available;
}

bool TournamentEventItemDiceAlpacas::ItemsRowCompeted(int toyId) const {
    const auto* row = AlpacasRewardPart() ? AlpacasRewardPart()->GetRewardData(toyId) : nullptr;
    return row && std::ranges::all_of(row->relatedItemIds, [this](int id) { return IsCollected(id); });
}

void TournamentEventItemDiceAlpacas::CollectItem(int toyId) {
    if (!IsCollected(toyId)) {
        // Added before the row is checked, as the row is full only with this toy in it. The flag
        // is or-ed so that a row waiting from before isn't forgotten, and a toy found twice
        // changes neither list nor flag.
        receivedItems.push_back(toyId);
        IsNewRewardAvailable |= ItemsRowCompeted(toyId);
        AnalyticsController::Call(&IGeneralAnalyticsHandler::AlpacaGet,
                                  AnalyticsUtils::GetAlpacaToyShopData(*this, toyId));
    }
    CopyToBlock();
}

void TournamentEventItemDiceAlpacas::ReceiveToyLineReward(const std::vector<int>& relatedItems) {
    const Hold together = Save()->SaveTogether();
    AlpacasRewardPart()->ReceiveReward(relatedItems, "AlpacaGet");
    CopyToBlock();
    Save()->SaveAll(false);
}

void TournamentEventItemDiceAlpacas::RewardReceiveCompleted() { Windows()->HUDManager->UpdateElements(); }

void TournamentEventItemDiceAlpacas::StartEvent() {
    const Hold together = Save()->SaveTogether();
    // Pays full rows of an earlier race from its block while that still holds the old toys; the
    // block is overwritten further down.
    if (auto* earlier = dynamic_cast<DiceTournamentBlockAlpacas*>(&Block()); earlier && AlpacasRewardPart())
        AlpacasRewardPart()->PayOwed(*earlier, "AlpacaGet");
    // Has to happen before the base starts: it calls CopyToBlock, which is overridden here and
    // would write the old toys into the new race's block.
    receivedItems.clear();
    IsNewRewardAvailable = false;
    TournamentEventItemDice::StartEvent();
}

void TournamentEventItemDiceAlpacas::ProcessEnd() {
    TournamentEventItemDice::ProcessEnd();
    receivedItems.clear();
}

DiceEventSaveItem& TournamentEventItemDiceAlpacas::Record(EventRecord& record) const {
    return record.Universal<DiceAlpacasEventSaveItem>();
}

void TournamentEventItemDiceAlpacas::Keep(EventRecord& record) {
    TournamentEventItemDice::Keep(record);
    auto& saved = record.Universal<DiceAlpacasEventSaveItem>();
    // A list missing from the save is read as no toys. Writing stores a copy, so later finds don't
    // change a record already made.
    if (!record.Reads())
        saved.receivedAlpacas = MakeShared<std::vector<int>>(receivedItems);
    else
        receivedItems = saved.receivedAlpacas ? *saved.receivedAlpacas : std::vector<int>();
    record.Value(saved.isNewToysPresent, IsNewRewardAvailable);
}

void TournamentEventItemDiceAlpacas::CopyToBlock() {
    TournamentEventItemDice::CopyToBlock();
    auto* block = dynamic_cast<DiceTournamentBlockAlpacas*>(&Block());
    if (!block) return;
    // A new list each time: the block shares nothing with receivedItems, and clearing that in
    // ProcessEnd leaves the block whole.
    block->receivedAlpacas = MakeShared<std::vector<int>>(receivedItems);
    if (AlpacasRewardPart())
        block->receivedRewards = MakeShared<std::vector<int>>(AlpacasRewardPart()->ReceivedRewards());
}

// ---- The ring

void DiceTournament::DiceConfig::Describe(ClassInfo<DiceConfig>& c) {
    FIELDS(c, rollCost, stepsInLap, diceCount, scorePerCell, scorePerLap, withRewardWeight, withoutRewardWeight,
           lapRewards, rewardCellDatas, bets);
}

void DiceEventPart::Describe(ClassInfo<DiceEventPart>& c) {
    c.Base<BoardEventPart>();
    FIELDS(c, diceConfig);
}

namespace {

// The bets that the player's tickets pay.
struct DiceBetsModel : Bets::IBetsModel {
    DiceBetsModel(const DiceTournament::DiceConfig& config, const Ref<TournamentEventItemDice>& event)
        : allBets(config.bets), diceEvent(event) {}
    std::vector<Bets::BetData> GetBetData() const override {
        std::vector<Bets::BetData> paid;
        // A throw at 2 tickets with 9 in hand allows x1 and x3, which cost 2 and 6, but not x5 at
        // 10. The saturated product keeps a huge multiplier from wrapping round to a small price.
        for (const Bets::BetData& bet : allBets)
            if (diceEvent && SaturatedProduct(bet.Multiplier, diceEvent->PointsLimitToRoll()) <= diceEvent->Tickets())
                paid.push_back(bet);
        return paid;
    }
    const std::vector<Bets::BetData> allBets;
    const Ref<TournamentEventItemDice> diceEvent;
};

// While it lives, chance runs as it did the last time with this number.
class KnownChance {
public:
    // The next seed is drawn from the running generator before that is set to the known number.
    // The destructor plants it, so chance outside this scope doesn't follow from the number;
    // without this, what comes after a draw would be the same each time.
    explicit KnownChance(uint64_t number) : later(uint64_t(Random::Bits()) << 32 | Random::Bits()) {
        Random::Seed(number);
    }
    ~KnownChance() { Random::Seed(later); }
    KnownChance(const KnownChance&) = delete;

private:
    const uint64_t later;
};

constexpr int MostDraws = 6; // tries to find a toy that doesn't lie on another field

// There is only one of each.
bool IsUnique(const Products::Product& product) {
    return product.Source().As<Products::BuildingSkinSource>() || product.Source().As<Products::AlpacaToySource>();
}

} // namespace

void DiceEventPart::OnInit() {
    points = EventItem->GetPart<TournamentGlobalTaskLogicDice>();
    betsController = MakeShared<Bets::BetsController>(
        MakeShared<DiceBetsModel>(diceConfig, EventItem.As<TournamentEventItemDice>()));
    multiplier = 1;
    betsController->OnBetChanged.Add(
        this, [this](Bets::BetsController::Bet bet) { multiplier = bet ? std::max(bet->Multiplier, 1) : 1; });
    CreateRollController();
}

void DiceEventPart::CreateRollController() {
    rollController =
        MakeShared<RollSystem::RollController>(diceConfig.rewardCellDatas, diceConfig.stepsInLap, diceConfig.diceCount,
                                               diceConfig.scorePerCell, *betsController);
    // Both handlers work on lastThrow while Roll runs. The roll handler counts the rounds that the
    // lap handler has added, so laps must be reported before the throw's end.
    rollController->OnLap.Add(this, &DiceEventPart::OnLapHandler);
    rollController->OnRoll.Add(this, &DiceEventPart::OnRollHandler);
    SetMoveLogic();
}

void DiceEventPart::SetMoveLogic() {
    rollController->SetMoveLogic(
        MakeShared<RollSystem::MoveLogic>(diceConfig.withRewardWeight, diceConfig.withoutRewardWeight));
}

int DiceEventPart::OrderOfRun() const { return Race().MainTournamentPart() ? Race().MainTournamentPart()->Order : 0; }

void DiceEventPart::PrepareRewards() {
    // With a limit of 3, three boxes in a row without a look bring the counter to 3 and make the
    // next draw ask for one.
    const bool isNextRewardDecor = notDecorRewardCounter >= maxNotDecorRewardLimit;
    std::set<int> toys; // that lie on the board already
    for (const Shared<RollSystem::ICell>& cell : rollController->Cells()) {
        const RollSystem::CellData* data = RollSystem::CellAt(diceConfig.rewardCellDatas, cell->index);
        cell->products.clear();
        for (int attempt = 0; data && attempt < MostDraws; ++attempt) {
            // The same order, throw count, field and attempt give the same seed, so preparing the
            // board again starts each draw alike. For throw count 2, field 5 and the second
            // attempt, the lower part is 512 + 32 + 5 = 549. Six attempts add at most 160, so the
            // numbers of different throws stay apart while field indexes are below 32.
            const KnownChance known((uint64_t(EventItem->Order()) << 32) + uint64_t(Race().RollCount()) * 256 +
                                    uint64_t(attempt * 32 + cell->index));
            cell->products = data->Draw(isNextRewardDecor);
            const auto toy = cell->products.empty() ? Ref<Products::AlpacaToySource>()
                                                    : cell->products.front().Source().As<Products::AlpacaToySource>();
            // Anything but a toy ends the tries at once, as does a toy not yet on the board. After
            // the last try a double stays where it is.
            if (!toy || toys.insert(toy->AlpacaId()).second) break;
        }
    }
}

void DiceEventPart::Roll(int throws) {
    PrepareRewards(); // the board shows them before the first throw
    // Record and stake are set before the controller rolls, because the handlers run inside that
    // call and use both.
    lastThrow = {};
    stake = std::max(throws, 1);
    rollController->Roll();
    stake = 1;
}

void DiceEventPart::OnLapHandler(int lap) {
    // The lap prize isn't multiplied by the stake. An empty one is kept in rounds as well, since
    // the number of entries is the number of laps that scorePerLap is paid for and that the dialog
    // walks through.
    const std::vector<Products::Product>& prize = lastThrow.rounds.emplace_back(LapReward(lap - 1));
    if (prize.empty()) return;
    Products::UseAll(prize);
    TrackReward(prize, SourceOf(true));
}

void DiceEventPart::OnRollHandler(const RollSystem::RollData& roll) {
    const RollSystem::ICell& cell = *roll.path.back();
    // At a stake of 5, ten coins become fifty, while a look or a toy stays single.
    for (const Products::Product& product : cell.products)
        lastThrow.prizes.push_back(IsUnique(product) ? product
                                                     : product.Clone(SaturatedProduct(product.Count(), stake)));
    if (!lastThrow.prizes.empty()) {
        Products::UseAll(lastThrow.prizes);
        TrackReward(lastThrow.prizes, SourceOf(false));
        const bool hasLook = std::ranges::any_of(lastThrow.prizes, [](const auto& product) {
            return bool(product.Source().template As<Products::BuildingSkinSource>());
        });
        if (cell.isBox) notDecorRewardCounter = hasLook ? 0 : notDecorRewardCounter + 1;
    }
    // Each field passed scores, not just the last: four fields worth 2 at a stake of 5 bring 40.
    // Lap points are kept out of lastThrow.points, as the dialog posts them apart.
    for (const Shared<RollSystem::ICell>& passed : roll.path) lastThrow.points += passed->score * stake;
    if (points) {
        points->AddScores(lastThrow.points + diceConfig.scorePerLap * int(lastThrow.rounds.size()));
        points->ApplyScores();
    }
    TrackRoll(cell, int(roll.path.size()));
}

void DiceEventPart::Keep(EventRecord& record) {
    auto* saved = dynamic_cast<DiceEventSaveItem*>(record.item.universalSave.get());
    if (!saved) return;
    RollSystem::IRollController& board = *rollController;
    record.Value(saved->position, board.Position);
    record.Value(saved->lap, board.Lap);
    record.Value(saved->notDecorRewardCounter, notDecorRewardCounter);
    // A place saved as 30 becomes 23 on a ring of 24 fields. The ring needs at least one field, as
    // the bounds would cross otherwise.
    board.Position = std::clamp(board.Position, 0, board.StepsInLap() - 1); // of a board that was longer
}

// ---- Analytics

// The first of them that is of this kind, as a record of tickets.
template <class Source>
static std::optional<DTOTicketGet> TicketsAmong(const std::vector<Products::Product>& products) {
    for (const Products::Product& product : products) {
        if (!product.Source().As<Source>()) continue;
        auto record = AnalyticsUtils::Common<DTOTicketGet>();
        record.ticketsCount = product.Count();
        return record;
    }
    return {};
}

void DiceEventPart::TrackReward(const std::vector<Products::Product>& products, const std::string& source) const {
    AnalyticsUtils::TrackRewards(products, {source, [this](DTOReward& record) { record.pcEventId = OrderOfRun(); }});
    for (const Products::Product& product : products)
        if (const auto look = product.Source().As<Products::BuildingSkinSource>(); look && look->GetBuilding()) {
            DTORenovationGet record = AnalyticsUtils::GetRenovationData(look->GetBuilding()->saveId);
            record.pcEventId = OrderOfRun();
            AnalyticsController::Call(&IQuestAnalyticsHandler::RenovationGet, record);
        }
    if (auto record = TicketsAmong<Products::DiceTicketSource>(products)) {
        record->source = source;
        record->pcEventId = OrderOfRun();
        AnalyticsController::Call(&IGeneralAnalyticsHandler::TicketGet, *record);
    }
}

static DTODiceRoll RecordOf(const RollSystem::ICell& cell, int moves, int order) {
    auto record = AnalyticsUtils::Common<DTODiceRoll>();
    record.pcEventId = order;
    // Here points holds the length of the walk in fields, not the score; the field number starts
    // at 1, so index 0 is sent as 1.
    record.points = moves;
    record.cellResult = !cell.products.empty();
    record.cellNumber = cell.index + 1;
    return record;
}

void DiceEventPart::TrackRoll(const RollSystem::ICell& cell, int moves) const {
    AnalyticsController::Call(&IGeneralAnalyticsHandler::DiceRoll, RecordOf(cell, moves, OrderOfRun()));
}

void DiceAlpacasEventPart::TrackRoll(const RollSystem::ICell& cell, int moves) const {
    AnalyticsController::Call(&IGeneralAnalyticsHandler::DiceRollAlpacas, RecordOf(cell, moves, OrderOfRun()));
}

std::vector<Products::Product> DiceAlpacasEventPart::LapReward(int lap) const {
    const std::vector<Products::Product>& all = Config().lapRewards;
    if (all.empty()) return {};
    // Starts over after the last reward: with three, laps 0 and 3 bring the first and lap 4 the
    // second. A negative lap counts as 0.
    return {all[size_t(std::max(lap, 0)) % all.size()]};
}

// A toy is told of when it is gathered.
void DiceAlpacasEventPart::TrackReward(const std::vector<Products::Product>& products,
                                       const std::string& source) const {
    if (auto record = TicketsAmong<Products::DiceAlpacaTicketSource>(products)) {
        record->source = source;
        record->pcEventId = OrderOfRun();
        return AnalyticsController::Call(&IGeneralAnalyticsHandler::TicketGetAlpacas, *record);
    }
    if (std::ranges::any_of(products, [](const auto& product) {
            return bool(product.Source().template As<Products::AlpacaToySource>());
        }))
        return;
    AnalyticsUtils::TrackRewards(products, {source, [this](DTOReward& record) { record.pcEventId = OrderOfRun(); }});
}
