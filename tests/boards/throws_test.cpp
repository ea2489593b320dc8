/*
 * Plays the board events with random throws and compares the game with sums that the tests keep on
 * their own. BoardsGame carries it all: Run starts an event with fixed prices, Throw pays and
 * rolls as the button would, and WhatIsSaved with GoOnWith closes the game and opens it again from
 * a save. After such a new start the tests go on with the event that GoOnWith returns, since the
 * one held before is of the former game. Some tests check single rules of payment, and the last
 * one plays many runs for averages.
 */
#include "data/events/event_listener.h"
#include "data/time/date_time_utils.h"
#include "economy/currency/cross_currency_manager.h"
#include "economy/currency/spend_currency_part.h"
#include "events/boards/board_events.h"
#include "events/cache/cached_events.h"
#include "events/pond/left_tickets.h"
#include "network/server/server_records.h"
#include "persistence/storage_controller.h"
#include "persistence/tournaments/tournament_block.h"
#include "support/started_game.h"

#include <gtest/gtest.h>

namespace {

using RollSystem::ICell;

// The boards of the game as it comes, with the prices of the calendar.
struct BoardsGame : StartedGame {
    // Starts a run of one week from now. The server's clock counts seconds and the event
    // milliseconds, hence the factor 1000. The order is one above the event's last, so that
    // calling this again in the same test gives a new run.
    template <class Item> Shared<Item> Run(std::string_view id = Item::ID) {
        const Shared<Item> event = game->SpecialEvents()->template GetSpecialItemById<Item>(id);
        constexpr int64_t Week = 7 * 86400;
        const int64_t now = DateTimeUtils::GetServerTime();
        SpecialEventDTO run;
        run.id = id;
        run.start = now * 1000;
        run.end = (now + Week) * 1000;
        run.order = event->Order() + 1;
        // A throw costs one ticket on the ponds and 3 fireflies on the roofs, or 30 coins. The
        // second entry for coins, with its cost of -5, must not be taken: the race below reckons
        // with 30 for each throw paid in coins.
        run.customData =
            R"({"rollCountToRecalculate": 5, "startPointsCount": 6, "pointsLimitToRoll": 3, "bonusLimitTime": 86400,
            "currencyDatas": [{"rewardType": "DiceTickets", "cost": 1, "isDefault": true}, {"rewardType": "DiceAlpacasTicket", "cost": 1, "isDefault": true},
            {"rewardType": "VorudUruzadeFirefly", "cost": 3, "isDefault": true}, {"rewardType": "Coins", "cost": 30}, {"rewardType": "Coins", "cost": -5}]})";
        event->SetServerSettings(run);
        event->SaveDataAdvanced(); // a start reads what the list has just written
        event->StartEvent();
        // Kept in the cache as well, where the test of the next round picks it up to move it on by
        // eight weeks.
        CachedEvents().Save({run});
        return event;
    }
    static std::string WhatIsSaved() {
        // Saves first, so that the bytes hold what so far was only in memory. The caller gets a
        // copy, which later saves don't change.
        Save()->SaveAll(false);
        return *GlobalStorageController::Storage().BytesOf(Save()->SavesData());
    }
    // A new start of the game, with this save.
    template <class Item> Shared<Item> GoOnWith(const std::string& save) {
        const auto saved = MakeShared<SavesData>();
        engine::FromMessagePack(save, *saved);
        // The save has to be in the storage before Reset, since the new game starts from what it
        // finds there. The event is then looked up again in the new game.
        GlobalStorageController::Storage().SaveUserProgress(saved);
        game->Reset();
        return game->SpecialEvents()->template GetSpecialItemById<Item>(Item::ID);
    }
    // The result of a run is shown, and buys back what is left.
    static int SellLeftovers(const TournamentEventItemDice& race, int order) {
        // Only type and order of the finished run are filled in. The order decides whose tickets
        // are sold: with that of an earlier run nothing is paid.
        const auto over = MakeShared<TournamentPart>();
        over->type = race.MainTournamentPart()->type;
        over->Order = order;
        return LeftTickets::Exchange(*over);
    }
    int Coins() { return game->CurrencyGetter()->GetCurrency(CrossCurrency::Coins); }
    static int In(const std::vector<Products::Product>& products, RewardType type) {
        int count = 0;
        for (const Products::Product& product : products) count += product.Type() == type ? product.Count() : 0;
        return count;
    }
    // As the board's button does.
    template <class Item> bool Throw(Item& event) {
        // Set from within the callback and returned right after TrySpend, so the tests rely on an
        // answer that comes before TrySpend returns. Without one the throw counts as not paid.
        bool wasPaid = false;
        const auto presenter = event.SpendCurrencyPart()->SpendCurrencyPresenter();
        presenter->TrySpend([&](bool isPaid, RewardType) {
            wasPaid = isPaid;
            // The choice is made at compile time, because Roll takes no argument on the roofs and
            // the number of paid throws on the ponds; each Item compiles just its own branch.
            if constexpr (std::is_same_v<Item, VorudUruzadeEventItem>) {
                if (isPaid) event.Roll();
            } else if (isPaid) {
                event.Roll(presenter->PaidThrows);
            }
        });
        return wasPaid;
    }
};

} // namespace

TEST_F(BoardsGame, EveryWayOnTheRoofsLeadsWhereItIsPainted) {
    // In rows of six that turn at each end, every way runs straight up or down, and none follows another.
    const auto column = [](int cell) { return cell / 6 % 2 ? 5 - cell % 6 : cell % 6; };
    // Cell 2 lies in the first row at column 2. Its way of 7 leads to 9, in the second row, which
    // runs backwards: 5 - 9 % 6 = 2, the same column.
    const auto roofs = game->SpecialEvents()->GetSpecialItemById<VorudUruzadeEventItem>(VorudUruzadeEventItem::ID);
    const std::vector<std::map<int, int>> painted = {{{2, 7}, {8, -5}, {16, 3}, {20, -5}},
                                                     {{1, 9}, {9, -7}, {15, 5}, {22, -9}},
                                                     {{3, 5}, {9, -7}, {13, 9}, {17, -11}, {19, -3}}};
    for (size_t board = 0; board < painted.size(); ++board) {
        std::map<int, int> ways;
        for (const auto& cell : roofs->VorudUruzadeEventPart()->GetKingdomConfig(int(board)).rewardCellDatas)
            if (cell.offset) ways[cell.index] = cell.offset;
        EXPECT_EQ(ways, painted[board]);
        for (const auto& [from, offset] : ways) {
            EXPECT_EQ(column(from), column(from + offset)) << board << ": " << from;
            EXPECT_FALSE(ways.contains(from + offset));
        }
    }
}

namespace {

// What lies on the ring, and whoever throws gathers.
std::map<RewardType, int> Purse() {
    // Holds all the types that liesOnTheRing names, boosters with a count of 0 too, so that two
    // purses can be compared as whole maps.
    std::map<RewardType, int> purse = {{RewardType::Coins, Save()->Progress()->Coins()}};
    for (const auto& [reward, booster] : {std::pair(RewardType::BoosterMagnet, BoosterType::Magnet),
                                          std::pair(RewardType::BoosterRadar, BoosterType::Radar),
                                          std::pair(RewardType::BoosterFlashlight, BoosterType::FlashLight),
                                          std::pair(RewardType::BoosterClock, BoosterType::Clock)})
        purse[reward] = Save()->SavesData()->GetBoosterCount(booster);
    return purse;
}

// From the position on the ring of 24 cells to what a throw with a single stake finds there; a
// higher stake multiplies the counts.
const std::map<int, std::map<RewardType, int>> liesOnTheRing = {
    {3, {{RewardType::Coins, 20}}},
    {6, {{RewardType::BoosterMagnet, 1}}},
    {9, {{RewardType::Coins, 40}, {RewardType::BoosterClock, 1}}},
    {14, {{RewardType::BoosterFlashlight, 1}}},
    {17, {{RewardType::Coins, 20}}},
    {20, {{RewardType::BoosterRadar, 1}}},
};
// What lies here is drawn anew and so has no entry in the map above; the race reads it from the
// throw itself.
constexpr int Box = 22;

// So many throws, or as many as THROWS says.
int Throws(int usual) {
    // THROWS replaces the usual number for a longer or shorter play. A text that doesn't begin
    // with a number counts as 0.
    const char* told = std::getenv("THROWS");
    return told ? std::atoi(told) : usual;
}

} // namespace

// However it is staked and paid, however often the game is closed, and whichever save is played on: where the duck is
// and what the player has is what plain arithmetic says.
TEST_F(BoardsGame, ARaceEndsWhereArithmeticSays) {
    // What the game should show, kept by plain adding. Steps count on over all rounds: 53 steps
    // mean lap 2 and position 5. A run starts with 3 tickets.
    struct Sums {
        int steps = 0, throws = 0, tickets = 3;
        std::map<RewardType, int> purse;
    };
    auto race = Run<TournamentEventItemDice>();
    // The second sums belong to othersSave; the two have to be stored and swapped together, or a
    // garden is measured by the sums of the other.
    Sums sums{.purse = Purse()}, others;
    std::string othersSave; // a garden that was left, and is played on later
    Hold quick = Save()->SaveTogether();
    for (int i = 0; i < Throws(20000); ++i) {
        // About once in 2000 throws the game is closed and started again, some ten times in a
        // usual play.
        if (Random::Range(0, 2000) == 0) {
            // Fills the box, so that its count can be compared after the new start.
            race->DiceEventPart()->PrepareRewards();
            const int inTheBox = race->DiceEventPart()->RollController()->Cells()[Box]->products.at(0).Count();
            // The hold is let go before the save is written and read, and taken again only when
            // the next game has been loaded.
            quick.Release();
            std::string save = WhatIsSaved();
            const bool isOther = !othersSave.empty() && Random::Range(0, 2) == 0;
            // The first closing leaves a copy of the garden behind, and this one is played on.
            // From then on about every second start changes to the garden that was left, and
            // leaves the present one in its place.
            if (isOther) {
                std::swap(sums, others);
                save.swap(othersSave);
            } else if (othersSave.empty()) {
                others = sums;
                othersSave = save;
            }
            race = GoOnWith<TournamentEventItemDice>(save);
            quick = Save()->SaveTogether();
            race->DiceEventPart()->PrepareRewards();
            const RollSystem::IRollController& ring = *race->DiceEventPart()->RollController();
            ASSERT_EQ(ring.Position, sums.steps % 24) << i;
            ASSERT_EQ(ring.Lap, sums.steps / 24);
            ASSERT_EQ(race->Tickets(), sums.tickets);
            ASSERT_EQ(race->RollCount(), sums.throws);
            ASSERT_EQ(Purse(), sums.purse);
            // Only the same garden has to show the same box; the other one has its own.
            if (!isOther) {
                EXPECT_EQ(ring.Cells()[Box]->products.at(0).Count(), inTheBox);
            }
        }
        DiceEventPart& ring = *race->DiceEventPart();
        // One ticket in about every third turn is less than the throws use up, so that throws by
        // ticket, throws for coins and turns without either all occur.
        if (Random::Range(0, 3) == 0) {
            race->AddTickets(1);
            ++sums.tickets;
        }
        if (Random::Range(0, 4) == 0) ring.BetsController()->SetupNext();
        // Read after the stake may have changed and before the throw, since this is the stake that
        // the throw pays for.
        const int staked = ring.Multiplier();
        const bool byTicket = sums.tickets >= staked;
        // With too few tickets for it, a stake has to fall back to 1. That is why a throw for
        // coins costs 30 once, and why the prizes below may be multiplied by staked in either
        // case.
        if (!byTicket) {
            EXPECT_EQ(staked, 1);
        }
        // Taken anew in every turn, because sums may have been swapped since. Other entries of the
        // map may change while it is in use.
        int& coins = sums.purse[RewardType::Coins];
        const bool canPay = byTicket || coins >= 30;
        ASSERT_EQ(Throw(*race), canPay) << i;
        // Nothing was thrown, so neither throws nor steps may grow. The coins go to the game and
        // to the sums alike, and pay for three more throws.
        if (!canPay) {
            game->CurrencyGetter()->AddCurrency(CrossCurrency::Coins, 100);
            coins += 100;
            continue;
        }
        ++sums.throws;
        if (byTicket)
            sums.tickets -= staked;
        else
            coins -= 30;
        const int before = sums.steps, position = ring.RollController()->Position;
        // The way over the start is counted right by adding 24: from step 46, which is position
        // 22, to position 5 it is (5 - 22 + 24) % 24 = 7. This is clear only because a throw goes
        // less than a whole round.
        const int moves = (position - before % 24 + 24) % 24; // 12 at most
        sums.steps += moves;
        ASSERT_TRUE(moves >= 2 && moves <= 12);
        ASSERT_EQ(ring.RollController()->Lap, sums.steps / 24);
        // From step 46 to 53 the lap goes from 1 to 2, which is one round.
        const int rounds = sums.steps / 24 - before / 24;
        EXPECT_EQ(ring.LastThrow().rounds.size(), size_t(rounds));
        // Seven steps bring 35 points, and 70 with two tickets staked; the stake doesn't change
        // the 40 coins for a round.
        EXPECT_EQ(ring.LastThrow().points, moves * 5 * (byTicket ? staked : 1));
        coins += 40 * rounds;
        if (position == Box) coins += In(ring.LastThrow().prizes, RewardType::Coins); // nobody knows before
        if (const auto lies = liesOnTheRing.find(position); lies != liesOnTheRing.end())
            for (const auto& [type, count] : lies->second) sums.purse[type] += count * staked;
        ASSERT_EQ(Purse(), sums.purse) << i;
        ASSERT_EQ(race->Tickets(), sums.tickets) << i;
        ASSERT_EQ(race->RollCount(), sums.throws);
    }
}

// The round ended while the game was closed, and so did its slate's time; the next one pays what is owed.
TEST_F(BoardsGame, WhatNobodyCameToTakeIsPaidWithTheNextRound) {
    const auto round = Run<TournamentEventItemDiceAlpacas>();
    // Toys 0, 1 and 2 fill the first row, while 4 stands alone in the next.
    for (int toy : {0, 1, 2, 4}) round->CollectItem(toy);
    // Five throws, for with fewer the tickets that are left are not bought back.
    for (int i = 0; i < 5; ++i) round->Roll();
    // Emptied first, so that exactly 30 are left, whatever the run began with and the throws
    // brought.
    round->SubstractTickets(round->Tickets());
    round->AddTickets(30);
    const std::string save = WhatIsSaved();

    constexpr int64_t EightWeeks = 8 * 7 * 86400;
    SpecialEventDTO next = CachedEvents().Load()->front();
    // Round and calendar move on by the same eight weeks, so the next round has just begun, and
    // the first, one week long, is long over. Cache and clock have to be set before the new start,
    // which reads them.
    next.start += EightWeeks * 1000;
    next.end += EightWeeks * 1000;
    ++next.order;
    CachedEvents().Save({next});
    Clock::SetCalendar(Clock::CalendarNow() + EightWeeks);
    const auto nextRound = GoOnWith<TournamentEventItemDiceAlpacas>(save);
    nextRound->conditions.clear();             // this player is new
    // Counted after the new start but before Start(), which pays what is owed.
    std::map<RewardType, int> purse = Purse(); // with a present for having come back
    game->SpecialEvents()->Start();
    // The 30 tickets bring 5 coins each, and the full row of toys its 100, as in the test of the
    // knitted ones. With the other sums that makes 770.
    purse[RewardType::Coins] += 30 * 5 + 100 + 120 + 200 + 200; // with a look that cannot be won here
    for (const RewardType helper : {RewardType::BoosterClock, RewardType::BoosterRadar}) ++purse[helper];
    EXPECT_EQ(Purse(), purse);
    // Neither the 30 tickets nor the toys come over into the new round.
    EXPECT_EQ(nextRound->Tickets(), 3);
    EXPECT_TRUE(nextRound->ReceivedItems().empty());

    // Its result may be shown only now, and sells nothing of this round's.
    for (int i = 0; i < 5; ++i) nextRound->Roll();
    const int tickets = nextRound->Tickets();
    EXPECT_EQ(SellLeftovers(*nextRound, nextRound->Order() - 1), 0);
    EXPECT_EQ(nextRound->Tickets(), tickets);
}

TEST_F(BoardsGame, ABoxIsTheSameHoweverOftenOneLooks) {
    const auto race = Run<TournamentEventItemDice>();
    const ICell& box = *race->DiceEventPart()->RollController()->Cells()[22];
    race->DiceEventPart()->PrepareRewards();
    // A copy, because box refers to the live cell, whose products PrepareRewards may fill again.
    const auto shown = box.products;
    ASSERT_EQ(shown.size(), 1u);
    for (int i = 0; i < 20; ++i) {
        race->DiceEventPart()->PrepareRewards();
        EXPECT_EQ(box.products[0].Type(), shown[0].Type());
        EXPECT_EQ(box.products[0].Count(), shown[0].Count());
    }
}

TEST_F(BoardsGame, WhoHasThrownFiveTimesIsPaidForWhatIsLeft) {
    struct Case {
        int throws, left, coins;
    };
    // Each ticket brings 5 coins, but the sum is at least 100 if there is any: 1 and 20 both give
    // 100, 21 gives 105. None left gives nothing, and neither do 30 after only four throws.
    for (const Case& each : {Case{4, 30, 0}, {5, 0, 0}, {5, 1, 100}, {5, 20, 100}, {5, 21, 105}}) {
        const auto race = Run<TournamentEventItemDice>();
        for (int i = 0; i < each.throws; ++i) race->Roll();
        race->SubstractTickets(race->Tickets());
        race->AddTickets(each.left);
        const int before = Coins();
        EXPECT_EQ(SellLeftovers(*race, race->Order()), each.coins);
        EXPECT_EQ(SellLeftovers(*race, race->Order()), 0) << "paid twice";
        EXPECT_EQ(Coins(), before + each.coins);
        // Clears the run's data before the next case, so that its throws can't count towards the
        // next five.
        Save()->SavesData()->tb->ResetDiceTournamentData();
    }
}

TEST_F(BoardsGame, TheRoofsFollowEachOtherAndKeepTheirRules) {
    auto roofs = Run<VorudUruzadeEventItem>();
    // The 6 is startPointsCount from the settings in Run.
    EXPECT_EQ(roofs->Points(), 6);
    // Counted for the present board only and set back when it is finished, like the cells in
    // taken.
    int boards = 0, gutters = 0, ladders = 0;
    std::set<int> taken;
    for (int i = 0; i < Throws(3000); ++i) {
        if (Random::Range(0, 500) == 0) { // the game is closed
            const VorudUruzadeEventPart& before = *roofs->VorudUruzadeEventPart();
            // The tuple holds values, not references, because the part they are read from belongs
            // to the game that GoOnWith ends.
            const auto left = std::tuple(roofs->Points(), roofs->RollCount(), before.Board(), before.DiceCount(),
                                         before.RollController()->Position, before.EarnedCells());
            roofs = GoOnWith<VorudUruzadeEventItem>(WhatIsSaved());
            const VorudUruzadeEventPart& after = *roofs->VorudUruzadeEventPart();
            ASSERT_EQ(left, std::tuple(roofs->Points(), roofs->RollCount(), after.Board(), after.DiceCount(),
                                       after.RollController()->Position, after.EarnedCells()));
        }
        VorudUruzadeEventPart& part = *roofs->VorudUruzadeEventPart();
        // What one throw costs, so that each turn can pay for its own.
        roofs->AddPoints(3);
        const int points = roofs->Points(), board = part.Board();
        EventListener listener;
        // Runs while Throw is at work, and reads the prizes of this very throw, so they have to be
        // set before OnRoll is told.
        listener.On(part.RollController()->OnRoll, [&](const RollSystem::RollData& roll) {
            gutters += roll.WayTaken() < 0;
            ladders += roll.WayTaken() > 0;
            const ICell& end = *roll.path.back();
            // A prize is there once a board.
            EXPECT_EQ(!part.LastThrow().prizes.empty(), !end.products.empty() && taken.insert(end.index).second);
        });
        ASSERT_TRUE(Throw(*roofs));
        // Fireflies that were won are points at once, so they have to be added to what the throw
        // left.
        ASSERT_EQ(roofs->Points(), points - 3 + In(part.LastThrow().prizes, RewardType::VorudUruzadeFirefly));
        // Each board has two gutters or more painted, yet a player slides down at most once before
        // it is finished, and climbs at most twice.
        EXPECT_TRUE(gutters <= 1 && ladders <= 2);
        // A treasure comes only with the end of a board. Then the next one begins at cell 0, and
        // after board 2 comes board 0 again.
        if (part.LastThrow().treasure.empty()) continue;
        EXPECT_EQ(part.Board(), (board + 1) % 3);
        EXPECT_EQ(part.RollController()->Position, 0);
        ++boards;
        gutters = ladders = 0;
        taken.clear();
    }
    // The usual 3000 throws have to finish a board in fewer than ten throws on average.
    EXPECT_GT(boards, 300);
    EXPECT_EQ(roofs->VorudUruzadeEventPart()->DiceCount(), 2);
}

// What pays for it was the last that could be thrown.
TEST_F(BoardsGame, TheLastThrowOfTheLastDayBringsWhatItWins) {
    const auto roofs = Run<VorudUruzadeEventItem>();
    VorudUruzadeEventPart& part = *roofs->VorudUruzadeEventPart();
    // Six days and an hour into a run of seven days: the last day.
    Clock::Advance(6 * 86400 + 3600);
    // Leaves exactly the price of one throw, whatever the run started with; from 6 points this
    // adds -3.
    roofs->AddPoints(3 - roofs->Points());
    ASSERT_TRUE(roofs->IsAvailable() && roofs->TrySpend(3));
    // On the last day, without points for a throw, the event is over for this player, though the
    // paid throw is still to come.
    EXPECT_FALSE(roofs->IsAvailable());
    // Two steps from 12 lead to cell 14.
    part.RollController()->Position = 12;
    part.CheatRoll(2); // a die lies there
    // Fireflies count even while the event is closed, and with 3 points it opens again.
    Products::Of(RewardType::VorudUruzadeFirefly, 3).Use();
    EXPECT_EQ(roofs->Points(), 3);
    EXPECT_TRUE(roofs->IsAvailable());
    EXPECT_EQ(part.DiceCount(), 2);
}

TEST_F(BoardsGame, AllNineKnittedOnesAreFoundAndTheFirstRowFirst) {
    const auto round = Run<TournamentEventItemDiceAlpacas>();
    std::vector<int> found;
    // The limit only keeps a fault from running forever. One ticket in each turn pays for the
    // throw.
    for (int i = 0; i < 2000 && found.size() < 9; ++i) {
        round->AddTickets(1);
        ASSERT_TRUE(Throw(*round));
        if (round->ReceivedItems().size() > found.size()) found = round->ReceivedItems();
    }
    ASSERT_EQ(found.size(), 9u);
    // Compared as sets: the first row has to be filled first, its three in whatever order.
    EXPECT_EQ((std::set(found.begin(), found.begin() + 3)), (std::set{0, 1, 2}));
    EXPECT_TRUE(round->ItemsRowCompeted(8));
    const int before = Coins();
    round->ReceiveToyLineReward({0, 1, 2});
    // The second call for the same row must pay nothing.
    round->ReceiveToyLineReward({0, 1, 2});
    EXPECT_EQ(Coins(), before + 100);
}

// What the boards bring to whoever wins so many rooms a day; things count at the stalls' prices. Nobody may make coins
// out of coins.
TEST_F(BoardsGame, AThrowIsWorthLessThanItCosts) {
    const Hold quick = Save()->SaveTogether();
    // A type without a price in the table counts as nothing.
    const auto worth = [](const std::vector<Products::Product>& products) {
        double coins = 0;
        for (const Products::Product& product : products) {
            static const std::map<RewardType, double> price = {{RewardType::Coins, 1},
                                                               {RewardType::Energy, 5},
                                                               {RewardType::BoosterFlashlight, 50},
                                                               {RewardType::BoosterClock, 90},
                                                               {RewardType::BoosterRadar, 90},
                                                               {RewardType::BoosterMagnet, 120},
                                                               {RewardType::VorudUruzadeFirefly, 5}};
            if (const auto each = price.find(product.Type()); each != price.end())
                coins += each->second * product.Count();
        }
        return coins;
    };
    constexpr int Runs = 60;
    std::printf("rooms a day | pond, 3 days: throws, rounds, worth, points | roofs, 6 days: throws, boards, worth\n");
    for (const int rooms : {6, 13, 20, 38}) {
        double throws = 0, rounds = 0, pond = 0, points = 0, steps = 0, boards = 0, roofs = 0;
        for (int run = 0; run < Runs; ++run) {
            const auto race = Run<TournamentEventItemDice>();
            race->AddTickets(3 * rooms);
            // Goes on until the tickets are gone, those won on the way included, so the averages
            // are taken over the throws really made.
            for (; race->Tickets() > 0; ++throws) {
                Throw(*race);
                const DiceThrow& thrown = race->DiceEventPart()->LastThrow();
                pond += worth(thrown.prizes);
                points += thrown.points + 50 * int(thrown.rounds.size());
                for (const auto& round : thrown.rounds) {
                    pond += worth(round);
                    ++rounds;
                }
            }
            const auto cat = Run<VorudUruzadeEventItem>();
            // With 6 rooms this is 6 * 6 * 1.95 = 70.2, cut to 70 points, which alone pay for 23
            // throws.
            cat->AddPoints(int(6 * rooms * 1.95));
            for (; cat->Points() >= 3; ++steps) {
                Throw(*cat);
                const CandyThrow& thrown = cat->VorudUruzadeEventPart()->LastThrow();
                roofs += worth(thrown.prizes) + worth(thrown.treasure);
                boards += !thrown.treasure.empty();
            }
        }
        std::printf("%11d | %.0f, %.0f, %.0f, %.0f | %.0f, %.0f, %.0f\n", rooms, throws / Runs, rounds / Runs,
                    pond / Runs, points / Runs, steps / Runs, boards / Runs, roofs / Runs);
        // 30 is the price of a throw in coins. If the average prize reached it, bought throws
        // would pay for themselves.
        EXPECT_LT(pond / throws, 30);
        EXPECT_LT(roofs / steps, 40);
    }
}
