#pragma once
#include "core/game_constants.h"
#include "events/boards/throws/board_event_part.h"
#include "events/boards/throws/currency_logic.h"
#include "events/fair/tournament_event_item.h"
#include "tutorial/fue_id.h"

class DiceEventPart;
class SpendCurrencyPart;
class TournamentGlobalTaskLogicDice;
struct DiceEventSaveItem;
struct DiceTournamentBlock;
struct SpecialEventDTO;
namespace ItemShop {
class ItemShopRewardPart;
}

// A race round a ring of fields: won rooms bring tickets, tickets pay for throws, and throws bring prizes and the
// points that count on the fair's slate. The event holds the tickets. What its end will need of it stands in the save's
// tournament block, too, which outlives the event.
class TournamentEventItemDice : public TournamentEventItem, public Currency::ITicketHolder {
public:
    struct DiceCustomData {
        static void Describe(ClassInfo<DiceCustomData>& c) { FIELDS(c, rollCountToRecalculate, currencyDatas); }
        int rollCountToRecalculate = 0; // throws after which leftover tickets are bought back
        std::vector<Currency::CurrencyData> currencyDatas;
    };
    static constexpr std::string_view ID = GameConstants::ID_EVENT_DICE;
    static void Describe(ClassInfo<TournamentEventItemDice>& c);
    int startTickets = 0;
    std::optional<FUEId> fue; // the lesson with which it invites the first time

    int Tickets() const { return tickets; }
    int Points() const override { return tickets; }
    int PointsLimitToRoll() const; // the price of one throw in tickets
    int RollCount() const { return rollCount; }
    void AddTickets(int count);
    void SubstractTickets(int count);
    bool TrySpend(int count) override;
    int ThrowsAtOnce() const override;
    // After it was paid, for so many throws at once. What it brings is granted, and saved together with the price.
    void Roll(int throws = 1);
    bool CanRoll() const; // it can be paid
    Event<bool> OnCanRollNotyfy;

    Ref<::DiceEventPart> DiceEventPart() const;
    Ref<::SpendCurrencyPart> SpendCurrencyPart() const;

    void OnUploadScore(const List& list) override;
    void TryShowPopup() override; // also without a connection
    void ShowPopup() override;
    void ForceShowMainPopup();
    void ShowNotJoinedPopupInQueue() override;
    void OnIconClick() override;
    void SetDefaultRank() const override;

    void SetServerSettings(const SpecialEventDTO& dto) override;
    void StartEvent() override;
    void UpdatedPrepared() override;
    void OnGameEvent(const GameEventArgs& args) override;
    void Keep(EventRecord& record) override;

protected:
    void ProcessEnd() override;
    virtual DiceEventSaveItem& Record(EventRecord& record) const;
    DiceTournamentBlock& Block() const;
    virtual void CopyToBlock(); // after each change

private:
    void TellWhetherCanRoll() { OnCanRollNotyfy.Raise(CanRoll()); }
    int tickets = 0, rollCount = 0, rollCountToRecalculate = 0;
    bool needForceUpdateTournaments = false; // the last points were sent without a connection
};

// The alpaca's round, on which small knitted ones are found.
class TournamentEventItemDiceAlpacas : public TournamentEventItemDice {
public:
    static constexpr std::string_view ID = GameConstants::ID_EVENT_DICE_ALPACAS;
    static void Describe(ClassInfo<TournamentEventItemDiceAlpacas>& c);
    int itemsCount = 0;                // their ids are 0 to one less
    bool IsNewRewardAvailable = false; // a full row waits to be taken

    const std::vector<int>& ReceivedItems() const { return receivedItems; }
    std::vector<int> AvailableItems() const; // the others
    bool IsCollected(int toyId) const { return std::ranges::count(receivedItems, toyId) > 0; }
    void CollectItem(int toyId);
    bool ItemsRowCompeted(int toyId) const; // the row that it stands in
    Ref<ItemShop::ItemShopRewardPart> AlpacasRewardPart() const;
    void ReceiveToyLineReward(const std::vector<int>& relatedItems);
    void RewardReceiveCompleted();
    void StartEvent() override;
    void Keep(EventRecord& record) override;

protected:
    void ProcessEnd() override;
    DiceEventSaveItem& Record(EventRecord& record) const override;
    void CopyToBlock() override;

private:
    std::vector<int> receivedItems;
};

namespace DiceTournament {
struct DiceConfig {
    static void Describe(ClassInfo<DiceConfig>& c);
    int rollCost = 1, stepsInLap = 24, diceCount = 2; // at least 6 fields for each die
    int scorePerCell = 0, scorePerLap = 0;
    float withRewardWeight = 1, withoutRewardWeight = 1;
    std::vector<Products::Product> lapRewards;
    std::vector<RollSystem::CellData> rewardCellDatas;
    std::vector<Bets::BetData> bets;
};
} // namespace DiceTournament

// What a throw has brought. All of it is the player's already; windows only show it.
struct DiceThrow {
    std::vector<Products::Product> prizes;              // of the field where it ended
    std::vector<std::vector<Products::Product>> rounds; // of each round that it finished
    int points = 0;                                     // for its fields
};

// The ring.
class DiceEventPart : public BoardEventPart {
public:
    static void Describe(ClassInfo<DiceEventPart>& c);
    const DiceTournament::DiceConfig& Config() const { return diceConfig; }
    const Shared<Bets::BetsController>& BetsController() const { return betsController; }
    int Multiplier() const { return multiplier; } // of the bet that is shown
    const DiceThrow& LastThrow() const { return lastThrow; }
    // What lies on the fields. Boxes are drawn once for each throw: whoever opens the board again finds it as he left
    // it.
    void PrepareRewards();
    void SetMoveLogic() override;
    void Roll(int throws = 1) override;
    virtual std::vector<Products::Product> LapReward(int lap) const { return diceConfig.lapRewards; } // 0: the first

    void OnInit() override;
    void StartEvent() override { CreateRollController(); }
    void EndEvent() override { CreateRollController(); }
    void ResetEvent() override { CreateRollController(); }
    void Keep(EventRecord& record) override;

protected:
    // How analytics hear of it.
    virtual const char* SourceOf(bool isRound) const { return isRound ? "DiceEventLap" : "DiceEventCell"; }
    virtual void TrackReward(const std::vector<Products::Product>& products, const std::string& source) const;
    virtual void TrackRoll(const RollSystem::ICell& cell, int moves) const;
    int OrderOfRun() const;

private:
    static constexpr int maxNotDecorRewardLimit = 2;
    TournamentEventItemDice& Race() const { return *EventItem.As<TournamentEventItemDice>(); }
    void CreateRollController();
    void OnLapHandler(int lap);
    void OnRollHandler(const RollSystem::RollData& roll);

    DiceTournament::DiceConfig diceConfig;
    Shared<Bets::BetsController> betsController;
    Ref<TournamentGlobalTaskLogicDice> points;
    DiceThrow lastThrow;
    int multiplier = 1;            // of the bet that is shown
    int stake = 1;                 // of the throw under way
    int notDecorRewardCounter = 0; // boxes in a row without a look for the garden
};

// One of the rounds' prizes after the other.
class DiceAlpacasEventPart : public DiceEventPart {
public:
    std::vector<Products::Product> LapReward(int lap) const override;

protected:
    const char* SourceOf(bool isRound) const override { return isRound ? "AlpacaEventLap" : "AlpacaEventCell"; }
    void TrackReward(const std::vector<Products::Product>& products, const std::string& source) const override;
    void TrackRoll(const RollSystem::ICell& cell, int moves) const override;
};
