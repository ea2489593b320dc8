#pragma once
#include "core/game_constants.h"
#include "events/boards/throws/board_event_part.h"
#include "events/boards/throws/currency_logic.h"
#include "events/special_events/special_event_item.h"

class SpendCurrencyPart;
class VorudUruzadeEventPart;
struct SpecialEventDTO;

// How fireflies behave in a room. In seconds, but for the first.
struct VorudUruzadeFireflyData {
    static void Describe(ClassInfo<VorudUruzadeFireflyData>& c);
    int fireflyHOLimit = 0;         // as many can be caught in a room
    int timeSpawnNewFirefly = 0;    // until the next one, once one was caught
    int timeMoveToNextItem = 0;     // on one word
    int timeMoveOutField = 0;       // nobody reads it
    int timeStartBlinkInterval = 0; // so long before it flies on it blinks
};

// The cat's way over the roofs. Fireflies from the rooms are its tickets; a throw takes a few of them. They come until
// the last day, on which only what is left is thrown away. Whatever is left after that is let go, for coins.
class VorudUruzadeEventItem : public SpecialEventItem, public Currency::ITicketHolder {
public:
    struct VorudUruzadeCustomData {
        static void Describe(ClassInfo<VorudUruzadeCustomData>& c);
        int bonusLimitTime = 0;         // seconds: the last part of the event, in which rooms have no fireflies
        int pointsLimitToRoll = 0;      // fireflies for a throw
        int rollCountToRecalculate = 0; // throws after which what is left brings coins
        int startPointsCount = 0;
        VorudUruzadeFireflyData fireflyData;
        std::vector<Currency::CurrencyData> currencyDatas;
    };
    static constexpr std::string_view ID = GameConstants::ID_EVENT_CANDY_KINGDOM;
    static constexpr int COINS_PER_TICKET = 5;
    static void Describe(ClassInfo<VorudUruzadeEventItem>& c);
    std::string popupStartName, popupInfoName; // windows

    int Points() const override { return points; }
    int PointsLimitToRoll() const { return std::max(customData.pointsLimitToRoll, 1); }
    int RollCount() const { return rollCount; }
    int RollCountToRecalculate() const { return customData.rollCountToRecalculate; }
    const VorudUruzadeFireflyData& FireflyData() const { return customData.fireflyData; }
    void AddPoints(int count);
    void SubstractPoints(int count) { AddPoints(-count); }
    bool TrySpend(int count) override;
    void AddDie();
    // After it was paid. What it brings is granted, and saved together with the price.
    void Roll();
    bool CanRoll() const; // it can be paid
    Event<bool> OnCanRollNotyfy;

    // ---- When
    int GetSecondsLimitedLeft() const; // of the main part
    bool IsAvailableWithTimeLimit() const { return GetSecondsLimitedLeft() > 0; }
    bool MainFlowAvailable() const { return Phase() == EventPhase::Counts; }
    bool BonusFlowAvailable() const {
        return Phase() == EventPhase::Settles;
    } // the last day, while a throw can be paid

    Ref<::VorudUruzadeEventPart> VorudUruzadeEventPart() const;
    Ref<::SpendCurrencyPart> SpendCurrencyPart() const;
    std::vector<Shared<EventPartHOTaskLogic>> GetAdditionalHOTaskLogics() const override;

    // ---- Its windows
    void TryShowPopup() override;
    void ForceShowMainPopup();
    void ShowInfoPopup();
    // Somebody closes the board when nothing can be thrown any more.
    void ProcessCompleteFromMainDialog();

    void SetServerSettings(const SpecialEventDTO& dto) override;
    void StartEvent() override;
    void EndEvent() override;
    void ResetEvent() override;
    void UpdatedPrepared() override;
    void OnGameEvent(const GameEventArgs& args) override;
    void Keep(EventRecord& record) override;

protected:
    bool StillCounts() const override { return IsAvailableWithTimeLimit(); }
    bool OwesPlayer() const override { return points >= PointsLimitToRoll() && Runs(); }

private:
    void TellWhetherCanRoll() { OnCanRollNotyfy.Raise(CanRoll()); }
    int LetGo();     // what is left after the end, for coins: paid and forgotten at once. Answers them
    void Farewell(); // tells of it, once

    VorudUruzadeCustomData customData;
    int points = 0, rollCount = 0;
    int letGo = 0, letGoCoins = 0; // that the player hasn't been told of
    bool isStartPopupShowed = false;
    bool needShowEndPopup = false; // he took part, and hasn't seen the end
};

namespace VorudUruzade {
// One night's board.
struct VorudUruzadeConfig {
    static void Describe(ClassInfo<VorudUruzadeConfig>& c);
    int stepsInLap = 24;
    float withRewardWeight = 1, withoutRewardWeight = 1, snakeWeight = 0, stairWeight = 0;
    std::vector<Products::Product> reward; // at its end
    std::vector<RollSystem::CellData> rewardCellDatas;
};
} // namespace VorudUruzade

// What a throw has brought. All of it is the player's already; windows only show it.
struct CandyThrow {
    int board = 0; // on which it was made
    std::vector<Products::Product> prizes, treasure;
};

// The boards, one after the other, and then from the first again.
class VorudUruzadeEventPart : public BoardEventPart {
public:
    static void Describe(ClassInfo<VorudUruzadeEventPart>& c);
    int startDiceCount = 1, maxDiceCount = 2;
    int maxSnake = 1, maxStair = 2; // gutters and ladders that can be met on a board

    int Board() const { return board; }
    int BoardCount() const { return int(configs.size()); }
    const VorudUruzade::VorudUruzadeConfig& CurrentConfig() const { return GetKingdomConfig(board); }
    const VorudUruzade::VorudUruzadeConfig& GetKingdomConfig(int index) const;
    const std::vector<int>& EarnedCells() const { return earnedCells; } // whose prizes were taken on this board
    const CandyThrow& LastThrow() const { return lastThrow; }
    int DiceCount() const { return diceCount; }
    void AddDice();
    void SetMoveLogic() override;
    void Roll(int throws = 1) override; // one, whatever is staked
    void Reset();                       // for testers: from the very beginning

    void OnInit() override { Restart(); }
    void StartEvent() override { Reset(); }
    void EndEvent() override { Restart(); }
    void ResetEvent() override { Restart(); }
    void Keep(EventRecord& record) override;

private:
    void Restart();
    void NextBoard();
    void CreateRollController();
    void OnRollHandler(const RollSystem::RollData& roll);
    void UseProducts(const std::vector<Products::Product>& products, const std::string& source) const;

    std::vector<VorudUruzade::VorudUruzadeConfig> configs;
    std::vector<int> earnedCells;
    CandyThrow lastThrow;
    int board = 0, diceCount = 1, snakeCount = 0, stairCount = 0;
};

// Tells that there is such an event.
class CandyKindomAnalyticsPart : public EventPart {
public:
    void StartEvent() override;
};
