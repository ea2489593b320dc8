/*
 * Runs a dice event on boards: VorudUruzadeEventItem holds the tickets and the number of throws,
 * and VorudUruzadeEventPart holds the board, its dice and the cells whose prizes were taken. A
 * throw is paid first, through TrySpend or another currency; then Roll passes it to the part,
 * whose controller calls OnRollHandler, and that grants the prizes and may lay out the next board.
 * When the event ends, LetGo turns leftover tickets into coins and Farewell later tells the
 * player. Both classes keep their state in one VorudUruzadeSaveData, so their Keep methods have to
 * agree on it.
 */
#include "events/roofs/roofs_event.h"

#include "analytics/builders/boards.h"
#include "analytics/builders/rewards.h"
#include "core/game/game_controller.h"
#include "data/time/date_time_utils.h"
#include "economy/amounts.h"
#include "economy/currency/spend_currency_part.h"
#include "economy/products/product_sources.h"
#include "events/roofs/vorud_uruzade_save_data.h"
#include "events/special_events/event_record.h"
#include "events/special_events/parts/window_parts.h"
#include "events/special_events/special_events_controller.h"
#include "hidden_object/tasks/event_part_ho_task_logic.h"
#include "network/server/server_records.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "tutorial/fue_controller.h"
#include "ui/hud/hud_manager.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

void VorudUruzadeFireflyData::Describe(ClassInfo<VorudUruzadeFireflyData>& c) {
    FIELDS(c, fireflyHOLimit, timeSpawnNewFirefly, timeMoveToNextItem, timeMoveOutField, timeStartBlinkInterval);
}

void VorudUruzadeEventItem::VorudUruzadeCustomData::Describe(ClassInfo<VorudUruzadeCustomData>& c) {
    FIELDS(c, bonusLimitTime, pointsLimitToRoll, rollCountToRecalculate, startPointsCount, fireflyData, currencyDatas);
}

void VorudUruzadeEventItem::Describe(ClassInfo<VorudUruzadeEventItem>& c) {
    c.Base<SpecialEventItem>();
    FIELDS(c, popupStartName, popupInfoName);
}

Ref<VorudUruzadeEventPart> VorudUruzadeEventItem::VorudUruzadeEventPart() const {
    // The method has the name of its type and hides it here, hence the leading colons. Callers
    // test the answer, as an item may have no such part.
    return GetPart<::VorudUruzadeEventPart>();
}
Ref<SpendCurrencyPart> VorudUruzadeEventItem::SpendCurrencyPart() const { return GetPart<::SpendCurrencyPart>(); }

// Counts to the start of the last part, not to the end of the event. With 100000 seconds to the
// end and a bonusLimitTime of 86400 it answers 13600. Once the last part has begun the number is
// zero or negative, which IsAvailableWithTimeLimit relies on; whoever displays it has to cut it
// off at zero.
int VorudUruzadeEventItem::GetSecondsLimitedLeft() const {
    return Saturated(EndDate() - customData.bonusLimitTime - DateTimeUtils::GetServerTime());
}

// On the last day no room has any, and what the last one had is over.
std::vector<Shared<EventPartHOTaskLogic>> VorudUruzadeEventItem::GetAdditionalHOTaskLogics() const {
    // Fetched even when the answer will be empty, since the scores of these same logics have to be
    // cleared below.
    const std::vector<Shared<EventPartHOTaskLogic>> logics = SpecialEventItem::GetAdditionalHOTaskLogics();
    if (MainFlowAvailable()) return logics;
    for (const Shared<EventPartHOTaskLogic>& logic : logics) logic->LastEarnedScores = 0;
    return {};
}

// ---- Fireflies and throws

bool VorudUruzadeEventItem::CanRoll() const {
    // The presenter decides, not the number of points. So a change of coins can change the answer
    // too, and OnGameEvent listens for that.
    return SpendCurrencyPart() && SpendCurrencyPart()->SpendCurrencyPresenter()->IsAvailable();
}

// SubstractPoints comes here with a negative count. The sum stops at zero: 3 tickets less 5 leave
// 0, and nobody learns that 2 were lacking. A price therefore goes through TrySpend, which can
// refuse.
void VorudUruzadeEventItem::AddPoints(int count) {
    points = std::max(SaturatedSum(points, count), 0);
    TellWhetherCanRoll();
}

// All or nothing: with 4 tickets a price of 5 is refused and the 4 stay. A negative count is
// refused as well, because subtracting it would add tickets. OnCanRollNotyfy isn't raised here;
// Roll does that once the throw is done.
bool VorudUruzadeEventItem::TrySpend(int count) {
    if (count < 0 || points < count) return false;
    points -= count;
    return true;
}

void VorudUruzadeEventItem::AddDie() {
    if (VorudUruzadeEventPart()) VorudUruzadeEventPart()->AddDice();
}

void VorudUruzadeEventItem::Roll() {
    // Lives until the method returns, so the price, the throw count and the prizes granted on the
    // way are saved as one. Without it a save from the middle could have the price taken and no
    // prize.
    const Hold together = Save()->SaveTogether();
    ++rollCount;
    VorudUruzadeEventPart()->Roll();
    Save()->SaveAll(false);
    // Comes last, since the throw itself may have brought tickets or coins that pay for the next
    // one.
    TellWhetherCanRoll();
}

// ---- Its windows

void VorudUruzadeEventItem::TryShowPopup() {
    // Once the start was shown, or if it has no window, the usual popup of the base class takes
    // over. Otherwise there is either a lesson or a plain start window, never both.
    if (isStartPopupShowed || popupStartName.empty()) return SpecialEventItem::TryShowPopup();
    FUEController& lessons = *Game()->FUE();
    if (!lessons.CanShowFUE(FUEId::CANDY_KINGDOM_START)) {
        // Set as soon as the window is queued, unlike the lesson below.
        isStartPopupShowed = true;
        return Windows()->GetWindow(popupStartName)->OpenInQueue({}, {Ref<SpecialEventItem>(this), {}, false});
    }
    const Shared<EventFUEConfig> config = lessons.CreateEventFUEConfig(FUEId::CANDY_KINGDOM_START, this);
    config->QueueFUE = true;
    // The flag waits until the lesson was seen. If the game is closed before that, the saved flag
    // is still false and the lesson can be offered again.
    config->OnFUESeen.Add(this, [this](const Ref<FUEConfig>&) { isStartPopupShowed = true; });
    lessons.ShowFue(config);
}

void VorudUruzadeEventItem::ForceShowMainPopup() {
    if (!popupName.empty()) Windows()->GetWindow(popupName)->Open({}, {Ref<SpecialEventItem>(this)});
}

void VorudUruzadeEventItem::ShowInfoPopup() {
    if (!popupInfoName.empty()) Windows()->GetWindow(popupInfoName)->Open({}, {Ref<SpecialEventItem>(this)});
}

// ---- Its end

int VorudUruzadeEventItem::LetGo() {
    // The tickets are taken before anything is checked, so they are gone even when nothing is
    // paid, and a second call finds 0 and pays nothing. With RollCountToRecalculate at 10, a
    // player with 7 tickets gets 35 coins after 12 throws, but none after 9.
    const int left = std::exchange(points, 0);
    // The test for less than one throw isn't covered by the last one: RollCountToRecalculate may
    // be 0, and then somebody who never threw would be paid.
    if (left < 1 || rollCount < 1 || rollCount < RollCountToRecalculate()) return 0;
    const Products::Product pay = Products::Of(RewardType::Coins, SaturatedProduct(left, COINS_PER_TICKET));
    pay.Use();
    // The coins are already granted by now. These two numbers are just what Farewell will show.
    letGo = left;
    letGoCoins = pay.Count();
    AnalyticsUtils::TrackRewards({pay}, "VorudUruzadeExchange");
    return letGoCoins;
}

// Behind its last scene there is room for one window.
void VorudUruzadeEventItem::Farewell() {
    // Both notes are taken and cleared before a window is chosen, so a repeated call opens neither
    // window again. The coins go first: if there are some, their window takes the place of the
    // goodbye, which counts as said too.
    if (const auto scene = GetPart<EndCutscenePart>()) scene->GameEventInvoke();
    const bool saysGoodbye = std::exchange(needShowEndPopup, false);
    if (const int coins = std::exchange(letGoCoins, 0))
        Windows()
            ->GetWindow(UIConstants::DIALOG_CANDY_KINGDOM_RECALCULATE_TICKETS)
            ->OpenInQueue({}, {Ref<SpecialEventItem>(this), letGo, coins});
    else if (saysGoodbye)
        Windows()
            ->GetWindow(UIConstants::DIALOG_CANDY_KINGDOM_END_EVENT)
            ->OpenInQueue({}, {Ref<SpecialEventItem>(this)});
}

void VorudUruzadeEventItem::ProcessCompleteFromMainDialog() {
    if (!IsEventEnd()) return; // the last day: it ends when its time is over
    // The event has to end before Farewell, which reads what LetGo and EndEvent leave behind. The
    // icons are refreshed last, when the event's new state is settled.
    Game()->SpecialEvents()->EndEventDirectly(id, false);
    Save()->SaveAll(false);
    Farewell();
    Windows()->HUDManager->UpdateIcons();
}

// ---- Its life

void VorudUruzadeEventItem::SetServerSettings(const SpecialEventDTO& dto) {
    SpecialEventItem::SetServerSettings(dto);
    // No custom data means no change: what was read from the save or came earlier stays in force.
    if (dto.customData.empty()) return;
    // Limits for numbers that come from outside; waits and bonus are in seconds, so the longest
    // bonus is 30 days. A value beyond them is moved to the nearest limit, for instance 5000
    // throws to 1000. pointsLimitToRoll isn't among them, as its getter raises it to at least 1.
    constexpr int LongestWait = 3600, MostFireflies = 100, LongestBonus = 30 * 86400;
    customData = dto.GetCustomData<VorudUruzadeCustomData>();
    customData.bonusLimitTime = std::clamp(customData.bonusLimitTime, 0, LongestBonus);
    customData.rollCountToRecalculate = std::clamp(customData.rollCountToRecalculate, 0, 1000);
    customData.startPointsCount = std::clamp(customData.startPointsCount, 0, 1000);
    customData.fireflyData.fireflyHOLimit = std::clamp(customData.fireflyData.fireflyHOLimit, 0, MostFireflies);
    // These waits start at 1 instead of 0, so a missing or negative number becomes one second.
    for (int* wait : {&customData.fireflyData.timeSpawnNewFirefly, &customData.fireflyData.timeMoveToNextItem})
        *wait = std::clamp(*wait, 1, LongestWait);
    if (SpendCurrencyPart()) SpendCurrencyPart()->SpendCurrencyPresenter()->Initialize(customData.currencyDatas);
}

// Tickets of an earlier run are dropped before the starting ones are given. These come from
// customData, so the settings must have arrived by now. An event that starts in its last part
// gives none.
void VorudUruzadeEventItem::StartEvent() {
    SpecialEventItem::StartEvent();
    rollCount = 0;
    points = 0;
    isStartPopupShowed = false;
    needShowEndPopup = true;
    if (MainFlowAvailable()) AddPoints(customData.startPointsCount);
}

// Who hasn't made a throw isn't told goodbye.
void VorudUruzadeEventItem::EndEvent() {
    // The order matters. LetGo and needShowEndPopup both read rollCount, so it is cleared at the
    // very end, and the flag is set before the base class ends the event. With no throws nothing
    // is paid, no goodbye is due, and SaidGoodbye is called at once.
    const Hold together = Save()->SaveTogether();
    LetGo();
    needShowEndPopup = rollCount > 0;
    SpecialEventItem::EndEvent();
    if (!needShowEndPopup) SaidGoodbye();
    rollCount = 0;
}

// Unlike EndEvent this pays nothing for leftover tickets and leaves no goodbye to be shown.
void VorudUruzadeEventItem::ResetEvent() {
    SpecialEventItem::ResetEvent();
    points = rollCount = 0;
    isStartPopupShowed = needShowEndPopup = false;
}

void VorudUruzadeEventItem::UpdatedPrepared() {
    SpecialEventItem::UpdatedPrepared();
    TellWhetherCanRoll();
}

void VorudUruzadeEventItem::OnGameEvent(const GameEventArgs& args) {
    SpecialEventItem::OnGameEvent(args);
    // Another chance to tell of an event that is over, for example when its time ran out with no
    // board open. Farewell clears its notes, so later updates stay silent.
    if (args.eventType == GameEventType::SpecialEventsUpdated && !Started()) Farewell();
    if (args.eventType != GameEventType::ProgressLoaded) return;
    // Added when the progress has been loaded, as the event belongs to that progress. Other
    // currencies than coins are ignored here.
    Save()->Progress()->OnCurrencyChange.Add(this, [this](SoftCurrencyType type, int) {
        if (type == SoftCurrencyType::Coins && IsAvailable()) TellWhetherCanRoll();
    });
}

// One method for both directions: record.Value reads or writes depending on the record. The save
// object is asked for before the base call, because VorudUruzadeEventPart::Keep looks for the same
// object in the record and does nothing if it isn't there.
void VorudUruzadeEventItem::Keep(EventRecord& record) {
    auto& saved = record.Universal<VorudUruzadeSaveData>();
    SpecialEventItem::Keep(record);
    record.Value(saved.points, points);
    record.Value(saved.startPopupShowed, isStartPopupShowed);
    record.Value(saved.needShowEndPopup, needShowEndPopup);
    record.Value(saved.rollCount, rollCount);
    // These two are settings, yet they are saved, so that the start of the last part and the
    // exchange for coins are known even before settings arrive.
    record.Value(saved.bonusLimitTime, customData.bonusLimitTime);
    record.Value(saved.rollCountToRecalculate, customData.rollCountToRecalculate);
    // Written but not read back here. The list is replaced each time and holds one entry, for the
    // present run.
    if (!record.Reads()) saved.recalculateData = {{Order(), points}};
}

// ---- The boards

void VorudUruzade::VorudUruzadeConfig::Describe(ClassInfo<VorudUruzadeConfig>& c) {
    FIELDS(c, stepsInLap, withRewardWeight, withoutRewardWeight, snakeWeight, stairWeight, reward, rewardCellDatas);
}

void VorudUruzadeEventPart::Describe(ClassInfo<VorudUruzadeEventPart>& c) {
    c.Base<BoardEventPart>();
    FIELDS(c, startDiceCount, maxDiceCount, maxSnake, maxStair, configs);
}

const VorudUruzade::VorudUruzadeConfig& VorudUruzadeEventPart::GetKingdomConfig(int index) const {
    // An index outside the list gives the nearest board: of three boards, 7 gives the last one.
    // The list must hold at least one.
    return configs.at(size_t(std::clamp(index, 0, BoardCount() - 1)));
}

// Lays out the current board from its config. It reads board and diceCount, so both have to be set
// before the call, and it has to be called again whenever board changes.
void VorudUruzadeEventPart::CreateRollController() {
    rollController = MakeShared<RollSystem::VorudUruzadeRollController>(CurrentConfig().rewardCellDatas,
                                                                        CurrentConfig().stepsInLap, diceCount);
    // Who has all the dice finds fireflies in the place of one.
    constexpr int InsteadOfADie = 3;
    // Decided when the board is laid out. With maxDiceCount at 2 and both dice owned, a cell that
    // would give a die gives 3 fireflies; AddDice doesn't change cells that are already there.
    for (const Shared<RollSystem::ICell>& cell : rollController->Cells())
        for (Products::Product& product : cell->products)
            if (product.Type() == RewardType::VorudUruzadeDice && diceCount >= maxDiceCount)
                product = Products::Of(RewardType::VorudUruzadeFirefly, InsteadOfADie);
    rollController->OnRoll.Add(this, &VorudUruzadeEventPart::OnRollHandler);
    SetMoveLogic();
}

// The move logic gets the number of gutters and ladders still allowed when it is made, so it is
// made anew after each throw. With maxStair at 2 and one ladder climbed, 1 is left.
void VorudUruzadeEventPart::SetMoveLogic() {
    const VorudUruzade::VorudUruzadeConfig& config = CurrentConfig();
    rollController->SetMoveLogic(MakeShared<RollSystem::VorudUruzadeMoveLogic>(
        RollSystem::VorudUruzadeMoveLogic::Weights{config.withRewardWeight, config.withoutRewardWeight,
                                                   config.snakeWeight, config.stairWeight},
        maxSnake - snakeCount, maxStair - stairCount));
}

// Back to the first board, but the dice stay as they are. Reset is the one that takes them back
// too, and it does so first, since the new controller is given their number.
void VorudUruzadeEventPart::Restart() {
    board = snakeCount = stairCount = 0;
    earnedCells.clear();
    CreateRollController();
}

void VorudUruzadeEventPart::Reset() {
    diceCount = startDiceCount;
    Restart();
}

void VorudUruzadeEventPart::NextBoard() {
    // After the last board comes the first: with three boards, index 2 goes to 0. Gutters, ladders
    // and taken prizes count per board and start afresh, while the dice are carried along.
    board = (board + 1) % BoardCount();
    snakeCount = stairCount = 0;
    earnedCells.clear();
    CreateRollController();
}

void VorudUruzadeEventPart::AddDice() {
    diceCount = std::clamp(diceCount + 1, startDiceCount, maxDiceCount);
    // The controller has its own copy of the number, so it must be told, or the next throw would
    // still use the old one.
    rollController->DiceCount = diceCount;
}

void VorudUruzadeEventPart::Roll(int) {
    // Held, as the throw that ends it brings another board.
    const Shared<RollSystem::IRollController> thisBoard = rollController;
    thisBoard->Roll();
    // Acts on the controller that is current now, which may belong to the next board.
    // OnRollHandler has just changed the counts, and the next throw has to respect them.
    SetMoveLogic();
}

// Called by the controller from within Roll. It grants everything at once and notes it in
// lastThrow, from which the windows later show it.
void VorudUruzadeEventPart::OnRollHandler(const RollSystem::RollData& roll) {
    const RollSystem::ICell& cell = *roll.path.back();
    // The board is noted before NextBoard can change it.
    lastThrow = {board, {}, {}};
    // A negative way is a gutter and a positive one a ladder; each comparison adds 1 or 0, and a
    // plain step changes neither count.
    snakeCount += roll.WayTaken() < 0;
    stairCount += roll.WayTaken() > 0;
    // A cell pays once per board. Landing on it again finds its index in earnedCells and grants
    // nothing, until the next board clears the list.
    if (!cell.products.empty() && !std::ranges::count(earnedCells, cell.index)) {
        lastThrow.prizes = cell.products;
        earnedCells.push_back(cell.index);
        UseProducts(lastThrow.prizes, "WinCell");
    }
    if (cell.isFinish) {
        // Has to come before NextBoard, after which CurrentConfig is that of the following board.
        lastThrow.treasure = Products::PayForPlenty(CurrentConfig().reward);
        UseProducts(lastThrow.treasure, "BoardFinished");
        NextBoard();
    }
    // Read after a possible NextBoard, so the number comes from lastThrow and not from board:
    // finishing index 1 is recorded as board 2. Cells are counted from 1 too. cellResult says
    // whether the cell has prizes, also if they were taken earlier.
    auto record = AnalyticsUtils::Common<DTODiceRollCandy>();
    record.pcEventId = EventItem->Order();
    record.cellResult = !cell.products.empty();
    record.cellNumber = cell.index + 1;
    record.boardNumber = lastThrow.board + 1;
    record.points = roll.moves;
    AnalyticsController::Call(&IGeneralAnalyticsHandler::DiceRollCandy, record);
}

// Grants first and records afterwards. Fireflies have a record of their own, one for each product,
// and the rest share a single one, which is left out when there is no rest.
void VorudUruzadeEventPart::UseProducts(const std::vector<Products::Product>& products,
                                        const std::string& source) const {
    Products::UseAll(products);
    const VorudUruzadeEventItem& event = *EventItem.As<VorudUruzadeEventItem>();
    std::vector<Products::Product> others;
    for (const Products::Product& product : products)
        if (product.Source().As<Products::VorudUruzadeFireflySource>())
            AnalyticsUtils::TrackFireflies(event, product.Count(), source);
        else
            others.push_back(product);
    if (others.empty()) return;
    AnalyticsUtils::TrackRewards(others, {source, [&](DTOReward& record) { record.pcEventId = event.Order(); }});
}

void VorudUruzadeEventPart::Keep(EventRecord& record) {
    auto* saved = dynamic_cast<VorudUruzadeSaveData*>(record.item.universalSave.get());
    // With a save of another kind, or none, the part keeps what it has.
    if (!saved) return;
    record.Value(saved->board, board);
    record.Value(saved->diceCount, diceCount);
    record.Value(saved->snakeCount, snakeCount);
    record.Value(saved->stairCount, stairCount);
    if (!record.Reads()) {
        // The position lives in the controller alone. The cells are copied into a new list, so
        // later throws don't alter what was handed to the save.
        saved->position = rollController->Position;
        saved->earnedCells = MakeShared<std::vector<int>>(earnedCells);
        return;
    }
    // The configs may have changed since the save: with three boards left, a saved index 4 becomes
    // 2. Board and dice must be right before the controller is made from them, and the position
    // can be set only on the new controller.
    board = std::clamp(board, 0, BoardCount() - 1);
    diceCount = std::clamp(diceCount, startDiceCount, maxDiceCount);
    earnedCells = saved->earnedCells ? *saved->earnedCells : std::vector<int>();
    CreateRollController();
    // Stops short of the last index: with 24 steps the furthest is 22, so a board isn't resumed on
    // its last cell.
    rollController->Position = std::clamp(saved->position, 0, rollController->StepsInLap() - 2);
}

void CandyKindomAnalyticsPart::StartEvent() {
    auto record = AnalyticsUtils::Common<DTOEventAvailable>();
    record.pcEventId = EventItem->Order();
    record.name = EventItem->id;
    AnalyticsController::Call(&ISpecialAnalyticsEventHandler::EventAvailable, record);
}
