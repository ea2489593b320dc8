/*
 * Checks what the kinds of rewards grant, how they are named, read and counted, and how packs draw
 * them. There are two models: a product, made by Of and granted by Use, and a reward, granted by
 * ReceiveReward; both must end in the same balances. Many of the expected numbers build on the
 * fixture's start of 1000 coins, 10 keys, 5 stars and 20 energy, so a change there changes them
 * here.
 */
#include "analytics/builders/rewards.h"
#include "economy/mail/mail.h"
#include "economy/products/nested_packs.h"
#include "economy/products/product_sources.h"
#include "economy/resources/game_resources_controller.h"
#include "economy/rewards/reward_kinds.h"
#include "economy/rewards/reward_packs.h"
#include "economy_test.h"
#include "engine/formats/xml.h"
#include "events/boards/board_events.h"

#include <map>

using Products::Of;

TEST_F(Economy, EveryTypeHasAPictureAndAName) {
    // Goes through the whole list, so a type that is added to it fails here until it has its
    // pictures, its text in the Common table and a name that can be parsed back.
    for (const RewardType type : AllRewardTypes()) {
        SCOPED_TRACE(ToString(type));
        EXPECT_TRUE(RewardPicture(type) && RewardPicture(type, 100'000, true));
        EXPECT_TRUE(Language::Has("Reward." + ToString(type), "Common"));
        EXPECT_EQ(ParseRewardType(ToString(type)), type);
    }
}

TEST_F(Economy, BothModelsGrantWhatTheySay) {
    using enum RewardType;
    for (const RewardType type :
         {Coins, Keys, Frendies, Energy, EnergyLimit, EnergyDrink_2, PinkEnergyDrink_3, BoosterRadar, BoosterFlashlight,
          BoosterClock, BoosterMagnet, BoosterStamp, BoosterMaxCombo}) {
        SCOPED_TRACE(ToString(type));
        // Measures the difference, whatever the player starts with: 3 as a product and 4 as a
        // reward make 7.
        const int before = Balance(type);
        Of(type, 3).Use();
        RewardsList(std::vector<RewardData>{{type, 4}}).ReceiveAllRewards();
        EXPECT_EQ(Balance(type), before + 7);
    }
}

TEST_F(Economy, EnergyRewardsMindTheLimitOrNot) {
    const Products::Product refill = Of(RewardType::LivesRefill, 5);
    // Adds one, whatever the 9 says, and 20 becomes 21. The refill then goes up to the limit of 50
    // and not by its own 5, which makes 29. Bars ignore the limit: two of them add 100, and at 150
    // a refill has nothing left to give.
    BaseReward::CreateRewardByType(RewardType::OneLiveRefill, 9)->ReceiveReward({});
    refill.Use();
    EXPECT_EQ(refill.Source()->GetCount(), 29);
    BarsOfEnergyReward bars(2);
    bars.ReceiveReward({});
    EXPECT_EQ(bars.ReceivedCount(), 100);
    refill.Use();
    EXPECT_EQ(refill.Source()->GetCount(), 0);
    EXPECT_EQ(Lives().LivesAmount(), 150);
}

TEST_F(Economy, NobodyIsGivenWhatHeHasPlentyOf) {
    struct Case {
        int torches, energy;
        std::string given;
    };
    // Ten torches are plenty and nine aren't; energy is plenty at its limit of 50, while at 49 all
    // ten are still given. What is held back is paid in coins: 50 for the two torches, 30 for the
    // energy, so both together turn 100 into 180.
    for (const auto& [torches, energy, given] : {Case{9, 49, "100 Coins 2 BoosterFlashlight 10 Energy "},
                                                 {9, 50, "130 Coins 2 BoosterFlashlight "},
                                                 {10, 49, "150 Coins 10 Energy "},
                                                 {10, 50, "180 Coins "}}) {
        // Grants the difference to the present balance, so that a case doesn't depend on what the
        // one before it left.
        Of(RewardType::BoosterFlashlight, torches - Balance(RewardType::BoosterFlashlight)).Use();
        Lives().SetLivesAmount(energy);
        std::vector<Products::Product> gift = {Of(RewardType::Coins, 100), Of(RewardType::BoosterFlashlight, 2),
                                               Of(RewardType::Energy, 10)};
        gift = Products::PayForPlenty(gift);
        std::string text;
        for (const Products::Product& product : gift)
            text += std::to_string(product.Count()) + " " + ToString(product.Type()) + " ";
        EXPECT_EQ(text, given);
    }
}

TEST_F(Economy, EndlessEnergyBeginsAtOnceWhereverItComesFrom) {
    // The reward counts minutes, the product below counts seconds. The times add up: 5400 + 5400 +
    // 1800 = 12600. They can be compared exactly because no frame passes in between.
    UnlimEnergyReward reward(90);
    reward.ReceiveReward({RewardSourceType::Tournament});
    EXPECT_TRUE(Lives().IsInfiniteLivesActive());
    EXPECT_EQ(Lives().InfiniteLivesTimeLeft(), 5400);
    reward.ReceiveReward({RewardSourceType::Purchase});
    EXPECT_EQ(Lives().InfiniteLivesTimeLeft(), 10800);
    Of(RewardType::UnlimEnergy, 1800).Use();
    EXPECT_EQ(Lives().InfiniteLivesTimeLeft(), 12600);
    EXPECT_EQ(reward.GetFullAnalyticsName(), "infinite_lives_90m");
    // Three forms: whole hours, less than an hour, and a clock for what lies between.
    EXPECT_EQ(reward.GetUIText() + "|" + UnlimEnergyReward(120).GetUIText() + "|" + UnlimEnergyReward(45).GetUIText(),
              "1:30:00|2 h|45 min");
}

TEST_F(Economy, ProductsBecomeRewardsOfTheSameWorth) {
    ProductSourceRewardPack pack;
    pack.productSources = {Of(RewardType::UnlimEnergy, 1800), Of(RewardType::UnlimEnergyPink, 3600),
                           Of(RewardType::Keys, 3)};
    // Seconds become minutes on the way: 1800 / 60 = 30 and 3600 / 60 = 60. Keys keep their count.
    EXPECT_EQ(RewardsList(pack.GetRewards()).GetFullAnalyticsName(),
              "infinite_lives_30m,infinite_lives_pink_60m,keys_3");
}

TEST_F(Economy, PinkEnergyIsKeptUntilPimComes) {
    const LivesController& lives = *LivesController::Instance();
    ASSERT_FALSE(lives.GetLivesFromCollection<PinkLives>());
    Of(RewardType::EnergyPink, 3).Use();
    BaseReward::CreateRewardByType(RewardType::EnergyPink, 4)->ReceiveReward({});
    // 3 + 4 have to be there although the collection had no pink lives when they were given. More
    // is allowed.
    EXPECT_GE(lives.GetLivesAmount<PinkLives>(), 7);
}

TEST_F(Economy, APackIsSavedAsOneWithWhatTheCallerChangesNext) {
    Products::UseAll({Of(RewardType::Keys, 2), Of(RewardType::Energy, 5), Of(RewardType::Coins, 50)});
    // UseAll changes the running game at once but leaves the save to a later frame. Until then the
    // caller can add changes of its own, here the streak, and the disk never holds half of them.
    EXPECT_EQ(OnDisk()->progress->Keys(), 10);
    progress->streak = 7;
    Frame();
    ProgressData saved = *OnDisk()->progress;
    EXPECT_EQ((std::vector{saved.Keys(), saved.hearts, saved.Coins(), saved.streak}), (std::vector{12, 25, 1050, 7}));
}

TEST_F(Economy, ABuildingThatIsWonShowsItselfInAScene) {
    const auto won = MakeShared<Products::BuildingSource>();
    won->buildingNameId = "mailbox";
    won->processCutSceneName = "look_mailbox";
    won->forceProcess = true;
    // A probe: coins set here reach the disk only if something saves. Without a skin there is
    // neither a scene nor a save, so the disk keeps 1000; with one there are both.
    progress->SetCoins(777);
    won->DoAction(1);
    const Ref<BaseDialog> scene = Windows()->GetWindow("CutSceneDialog");
    EXPECT_TRUE(scene->IsClosed()) << "it has no look";
    EXPECT_EQ(OnDisk()->progress->Coins(), 1000);
    won->skinNameId = "cat";
    won->DoAction(1);
    EXPECT_FALSE(scene->IsClosed());
    EXPECT_EQ(OnDisk()->progress->Coins(), 777);
}

TEST_F(Economy, RewardsOfEventsCountOnlyWhileTheyRun) {
    const auto event = MakeShared<TournamentEventItemDiceAlpacas>();
    event->id = TournamentEventItemDiceAlpacas::ID;
    auto& events = game->SpecialEvents()->events;
    events.insert(events.begin(), event); // before the valley's own
    const int before = Balance(RewardType::Coins);
    Of(RewardType::DiceAlpacasTicket, 100).Use();
    // Tickets for an event that isn't running turn into coins, five for each.
    EXPECT_EQ(Balance(RewardType::Coins), before + 500) << "a payment that came too late";
    event->SetStarted(true);
    Of(RewardType::DiceAlpacasTicket, 2).Use();
    DiceAlpacasTicketReward(3).ReceiveReward({});
    DiceTicketsReward(100).ReceiveReward({}); // another event's
    Of(RewardType::DiceAlpacaToy, 1).Use();
    // 2 + 3, both from after the start. The first hundred were paid out in coins, and the other
    // event's hundred must not count here.
    EXPECT_EQ(Balance(RewardType::DiceAlpacasTicket), 5);
    EXPECT_TRUE(Products::SourceOf(RewardType::DiceAlpacaToy).As<Products::AlpacaToySource>()->Collected());
}

TEST_F(Economy, WhatAServerSendsIsChecked) {
    const RewardsList list(R"([{"kind": "coins", "amount": 100}, {"kind": "Gold", "amount": 5}, 17,
        {"kind": "Keys", "amount": -3}, {"more": {"a": [1]}, "kind": "KEYS", "amount": 99999999999},
        {"kind": "Star", "amount": "50"}])",
                           "kind");
    // Three of the six entries remain. An unknown kind, a bare number and a negative amount are
    // dropped without spoiling the rest. Case doesn't matter in a kind, too large an amount is cut
    // to a million, and an amount may be text: the Star entry comes out as coins_50.
    EXPECT_EQ(list.GetFullAnalyticsName(), "coins_100,keys_1000000,coins_50");
    EXPECT_EQ(list.GetCoinsValue(), 100);
    EXPECT_EQ(list.GetTotalCoinsValue(), 150);
    EXPECT_EQ(list.GetCount<CoinsReward>([](const CoinsReward&) { return true; }), 50);
    // Text that can't be parsed at all throws, where a single bad entry is merely left out.
    EXPECT_THROW(RewardsList("[{", "kind"), engine::FormatError);
}

TEST_F(Economy, AnalyticsCountsEachKind) {
    const DTOReward record =
        AnalyticsUtils::GetDTOReward({Of(RewardType::Coins, 50), Of(RewardType::Coins, 5), Of(RewardType::Star, 1),
                                      Of(RewardType::UnlimEnergy, 1800), Of(RewardType::BoosterStamp, 2)});
    // Equal kinds are added up, 50 + 5 = 55. Endless energy is counted in minutes, 1800 / 60 = 30,
    // and a kind that wasn't given stays 0.
    EXPECT_EQ((std::vector{record.coins, record.stars, record.unlimitedEnergy, record.stamp, record.keys}),
              (std::vector{55, 1, 30, 2, 0}));
}

TEST_F(Economy, AGiftInXmlBecomesItsBooster) {
    BoosterMailReward gift;
    ASSERT_TRUE(gift.ReadXml(engine::XmlElement::Parse("<gift><type>Magnet</type><amount>5</amount></gift>")));
    EXPECT_EQ(gift.ConvertToStandartReward()->GetFullAnalyticsName(), "booster_magnet_5");
    engine::ExpectedErrors errors;
    EXPECT_FALSE(gift.ReadXml(engine::XmlElement::Parse("<gift><amount>five</amount></gift>")));
    EXPECT_TRUE(errors.Contains("amount five"));
}

// ---- Chance

TEST_F(Economy, RewardPacksDrawByWeightAndMayDrawNothing) {
    WeightedRewardPack rare, usual, empty;
    // A weight of 0 is never drawn, so keys_1 must not turn up, and the two kinds of coins are all
    // that the map holds.
    rare.elements = {{0, {{RewardType::Keys, 1}}}, {5, {{RewardType::Coins, 1}}}};
    usual.elements = {{1, {{RewardType::Coins, 2}}}};
    usual.chance = 10;
    PercentageRewardPack pack;
    EXPECT_TRUE(pack.GetRewards().empty() && empty.GetRewards().empty());
    pack.weightedRewardPacks = {&rare, &usual};
    std::map<std::string, int> drawn;
    for (int i = 0; i < 2200; ++i) ++drawn[pack.GetRewards().at(0)->GetFullAnalyticsName()];
    EXPECT_EQ(drawn.size(), 2u);
    // One share in eleven of 2200 draws is 200. Chance moves that by about 13, so 70 leaves ample
    // room without hiding a wrong share.
    EXPECT_NEAR(drawn["coins_1"], 200, 70); // the first has one chance more than it says
}

TEST_F(Economy, NestedPacksRepeatADrawAndPassOverWhatIsEmpty) {
    // Makes the count of a product its place in the pack, so that the count tells which one was
    // drawn.
    const auto fill = [](Products::WeightedProductsPack& pack, std::initializer_list<float> weights) {
        for (const float weight : weights) {
            Products::WeightedProduct& product = pack.products.emplace_back();
            // Assigns just the Product part of the entry; the weight is set on its own below.
            static_cast<Products::Product&>(product) = Of(RewardType::Coins, int(pack.products.size()));
            product.weight = weight;
        }
    };
    Products::NestedWeightedProductsPack nested;
    fill(nested.AddChildPack(), {0, 0, 5});
    fill(nested.AddChildPack(), {});
    fill(nested.AddChildPack(), {1, 1, 1, 1});
    std::vector<int> indexes;
    // The first call fills the indexes, and passing them in again repeats the draw. The last pack
    // has four equal weights, so ten matches by luck are next to impossible. The empty pack adds
    // nothing, which leaves two products of three packs.
    const std::vector<Products::Product> first = nested.GetWeightedProducts(indexes);
    ASSERT_EQ(first.size(), 2u);
    EXPECT_EQ(first[0].Count(), 3);
    for (int i = 0; i < 10; ++i) EXPECT_EQ(nested.GetWeightedProducts(indexes).at(1).Count(), first[1].Count());

    Products::DiceConstructedProductsPack dice;
    dice.AddChildPack().weight = 1000;
    EXPECT_TRUE(dice.GetProducts().empty());
    fill(dice.AddChildPack(), {0, 1});
    // The empty pack outweighs the other by far and is still passed over. In the filled one the
    // first weight is 0, so the second product, 2 coins, is certain.
    EXPECT_EQ(dice.GetProducts(true).at(0).Count(), 2);
    dice.Use();
    EXPECT_EQ(progress->Coins(), 1002);
}
