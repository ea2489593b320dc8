/*
 * Checks how events of a level become combos, penalties, bonuses, stars and rewards, and then the
 * pickers of steps and layouts, the arcs and the parsing of modes. Where a rule listens to a
 * level, the test raises the events by hand and lets frames pass, so the expected numbers follow
 * from the small tables and gaps beside them. Combo and bonus stand still while the level is
 * disabled, so the place of Enable among the passes matters.
 */
#include "data/collections/enum_extensions.h"
#include "hidden_object/context/initializer.h"
#include "hidden_object/data/game_data_helper.h"
#include "hidden_object/rules/combo.h"
#include "hidden_object/rules/hidden_object_controller.h"
#include "hidden_object/rules/level_rewards.h"
#include "hidden_object/rules/miss_click.h"
#include "hidden_object/rules/score.h"
#include "hidden_object/rules/time_restriction.h"
#include "persistence/progress/ho_enter_data.h"
#include "support/game_test.h"
#include "ui/animation/path_point_array.h"

#include <gmock/gmock.h>
#include <set>

using testing::ElementsAre;

namespace {

// Rules that only listen to a level: its events are raised by hand.
struct Rules : GameTest {
    Rules() { level->Enable(false); }
    // Ten frames make a second. Rounding keeps float error from dropping a frame, so 61.1f gives
    // 611.
    void Pass(float seconds) { Frame(int(std::lround(seconds * 10))); }
    Shared<HiddenObjectController> level =
        MakeShared<HiddenObjectController>(MakeShared<HiddenObjectProgressData>(), nullptr);
};

// The score is fixed, and a test raises the inherited OnScoreChange itself. RewardValues returns a
// reference, so the empty list must live in the object.
struct GivenScore : IScoreController {
    explicit GivenScore(int points) : points(points) {}
    int Score() const override { return points; }
    int TimeBonusScore() const override { return 0; }
    const std::vector<int>& RewardValues() const override { return none; }
    void Dispose() override {}
    int points;
    std::vector<int> none;
};

} // namespace

TEST_F(Rules, AComboRisesWithQuickFindsWaitsBehindWindowsAndBreaks) {
    ComboConfiguration table;
    // Five finds a second apart climb to 20, 30 and 40, then stay on the last row without raising
    // another change.
    table.configurations = {{0, 10, 0}, {1, 20, 3}, {2, 30, 3}, {3, 40, 3}};
    ComboController combo(*level, &table);
    std::vector<int> points;
    combo.OnComboChange.Add([&](const ComboData& data) { points.push_back(data.Points); });
    level->Enable(true);
    for (int find = 0; find < 5; ++find) {
        level->OnItemFound.Raise("thing");
        Pass(1);
    }
    // The window of 3 seconds holds still while disabled. One second ran before and 2.2 follow, so
    // the combo breaks to 10 and the next find gives 20.
    level->Enable(false);
    Pass(10);
    EXPECT_EQ(combo.Combo(), 3);
    level->Enable(true);
    Pass(2.2f);
    level->OnItemFound.Raise("thing");
    EXPECT_THAT(points, ElementsAre(20, 30, 40, 10, 20));
}

TEST_F(Rules, AComboLevelWithoutAWindowEndsTheWindowBeforeIt) {
    ComboConfiguration table;
    // A window of 0 sets no limit. Had the one second of the row before gone on running, the combo
    // would be lost within these 5.
    table.configurations = {{0, 10, 0}, {1, 20, 1}, {2, 30, 0}};
    ComboController combo(*level, &table);
    level->Enable(true);
    level->OnItemFound.Raise("one");
    level->OnItemFound.Raise("two");
    Pass(5);
    EXPECT_EQ(combo.Combo(), 2);
}

TEST_F(Rules, MissesCostByTheirPaceAndAFindForgives) {
    MissClickConfiguration tables;
    // A miss is fast within 0.3 seconds of the last one: after gaps of 1, 0.2 and 0.2 the costs
    // are 0, 0.5 and, from the row for 3, 2.
    tables._fastClickPenaltyConfigurations = {{1, 0.5f, 0.3f}, {3, 2, 0.3f}};
    tables._clickPenaltyConfigurations = {{1, 7, 99}};
    MissClickController misses(*level, &tables);
    std::vector<float> costs;
    misses.OnMissClicked.Add([&](const MissClickedData& miss) { costs.push_back(miss.Penalty); });
    const auto missAfter = [&](std::initializer_list<float> gaps) {
        costs.clear();
        for (const float gap : gaps) {
            Pass(gap);
            level->OnMissClicked.Raise({});
        }
        return costs;
    };
    EXPECT_THAT(missAfter({1, 0.2f, 0.2f}), ElementsAre(0, 0.5f, 2));
    // This clears the count between the runs. Slow misses then use the other table: the fourth
    // costs 7 and the fifth nothing.
    level->OnItemCollectFinish.Raise("thing");
    EXPECT_THAT(missAfter({1, 1, 1, 1, 1}), ElementsAre(0, 0, 0, 7, 0));
}

TEST_F(Rules, WithoutAClockTheSeventhQuickMissAsksForABreak) {
    MissClickConfiguration tables;
    MissClickNoTimeController misses(*level, &tables);
    std::vector<int> breaks;
    misses.OnMissClicked.Add([&](const MissClickedData& miss) {
        // Eight misses are made, so the list also shows that the eighth does not ask again.
        if (miss.IsShowCoolDown) breaks.push_back(miss.Number);
    });
    for (int miss = 0; miss < 8; ++miss) {
        Pass(miss == 0 ? 2 : 0.5f);
        level->OnMissClicked.Raise({});
    }
    EXPECT_THAT(breaks, ElementsAre(7));
}

TEST_F(Rules, TheClockEndsOnceAndGoesOnOnlyWithAddedTime) {
    TimeRestrictionController clock;
    int ends = 0;
    clock.OnEndEvent.Add([&](const TimeRestrictionData&) {
        ++ends;
        clock.Enable(false);
    });
    clock.Initialize(TimeRestrictionData(135));
    Pass(2);
    EXPECT_EQ(clock.LeftTime(), 135);
    clock.AddTime(45);
    clock.RemoveTime(160);
    // The 2 seconds before Enable took nothing. RemoveTime alone makes the 160, and less the 45
    // added that is 115.
    EXPECT_THAT((std::array{clock.TimeObtained(), clock.TimeSpended(), clock.TimeSpendedWithBooster()}),
                ElementsAre(119, 160, 115));

    clock.Enable(true);
    // 135 + 45 - 160 leaves 20 seconds, so 21 are enough to reach the end.
    Pass(21);
    clock.Enable(true);
    clock.RemoveTime(5);
    Pass(1);
    EXPECT_EQ(ends, 1);

    clock.AddTime(5);
    clock.Enable(true);
    Pass(2);
    // The 5 taken at zero left no debt, so 5 added less 2 passed is 3. Taking 5 from these stops
    // at 0.
    EXPECT_EQ(clock.LeftTime(), 3);
    clock.RemoveTime(5);
    Pass(1);
    EXPECT_EQ(ends, 2);
    EXPECT_EQ(clock.LeftTime(), 0);
}

TEST_F(Rules, TheTimeBonusCountsWholeSecondsUpToItsCap) {
    // 74 seconds at 10 points make 740, cut to 500. Time before Enable does not count: 74 - 61.1
    // leaves 12 whole seconds, or 120.
    TimeBonusLogic bonus(*level, {{{HOModeType::words, 74}}, 10, 500}, HOModeType::words);
    Pass(5);
    level->Enable(true);
    EXPECT_EQ(bonus.GetTimeBonusScore(), 500);
    Pass(61.1f);
    EXPECT_EQ(bonus.GetTimeBonusScore(), 120);
    bonus.Dispose();
    Pass(5);
    EXPECT_EQ(bonus.GetTimeBonusScore(), 120); // for the result window
}

TEST_F(Rules, StarsAreEarnedOnTopOfWhatWasLeftOver) {
    struct Case {
        int owned, score, multiply, stars, reached; // a room that has none left goes on counting
        float progress;
    };
    // The list holds the price of each star, not running totals. Half of the first is already
    // paid, so 260 covers 50 and 200 and leaves 10 of 300. Owning 9 of 10 leaves room for one. A
    // score of 20 doubled makes 90 of 100, and 900 buys all three and drops the rest.
    for (const Case& each : {Case{0, 260, 1, 2, 2, 10 / 300.f},
                             {9, 260, 1, 1, 2, 10 / 300.f},
                             {10, 260, 1, 0, 2, 10 / 300.f},
                             {0, 20, 2, 0, 0, 0.9f},
                             {0, 900, 1, 3, 3, 0}}) {
        const auto room = MakeShared<HOEnterData>();
        room->starsEarned = each.owned;
        room->starProgress = 0.5f;
        StarRewardLogic logic(MakeShared<GivenScore>(each.score), room, 10);
        logic.SetNewPointsList({100, 200, 300});
        logic.ProcessPoints(each.multiply);
        EXPECT_EQ(logic.StarsEarned, each.stars) << each.score;
        EXPECT_EQ(logic.StarsReached, each.reached) << each.score;
        EXPECT_FLOAT_EQ(logic.NormalizedStarProgress, each.progress) << each.score;
    }
}

TEST_F(Rules, AWinPaysOneProductOfEachKindAndTheStampMultipliesAllButStars) {
    engine::AssetStore::Open("settings");
    GameConfiguration::Configuration step;
    // A score of 149 reaches the rows at 100 and at exactly 149, each paid once although the score
    // changes twice.
    step.dependentRewards = {{RewardType::Coins, 5, 100}, {RewardType::Coins, 10, 149}, {RewardType::Coins, 20, 400}};
    step.independentRewards = {{RewardType::Keys, 2}};
    step.extraCoinsCoefficient = 50;
    step.starPoints = 400;
    step.maxStarAvailableCount = 10;
    const auto score = MakeShared<GivenScore>(149);
    const HiddenObjectRewardsCreator creator(step, {});
    HiddenObjectRewardControllerNoTime rewards(
        MakeShared<ProgressRewardsController>(*score, creator.GetDependentRewards()), creator,
        MakeShared<GameDataHelper>(GameConfiguration::HOConfigurations{1, {step}}, 0), score);
    rewards.InitStarRewardLogic(MakeShared<HOEnterData>());
    rewards.Multiply = 3;
    score->OnScoreChange.Raise(100);
    score->OnScoreChange.Raise(149);
    // 149 * 3 = 447 pays for one star at 400, so the multiplier is already in it and must not be
    // applied to the count again.
    rewards.StarRewardLogic->ProcessPoints(3);

    std::vector<std::pair<RewardType, int>> paid;
    for (const Products::Product& product : rewards.GetAllRewards()) paid.emplace_back(product.Type(), product.Count());
    EXPECT_THAT(paid, ElementsAre(std::pair(RewardType::Coins, (5 + 10 + 2) * 3), std::pair(RewardType::Keys, 6),
                                  std::pair(RewardType::Star, 1)));
}

TEST(Steps, OnePickerGoesByPositionAndTheOtherByThreshold) {
    GameConfiguration::HOConfigurationNoTime rules{{{4, {}}}};
    for (const int threshold : {3, 6, 10}) {
        auto& step = rules.hoConfigurations[0].configurations.emplace_back();
        step.progressValue = step.starPoints = threshold;
    }
    // The first step with a value above the progress is taken, so 3 already moves on to 6; past
    // the last step it stays on 10.
    for (const auto& [progress, threshold] : {std::pair(2, 3), {3, 6}, {9, 10}, {99, 10}})
        EXPECT_EQ(rules.GetConfiguration(4, progress)->progressValue, threshold);
    EXPECT_EQ(rules.GetConfiguration(5, 0), nullptr);

    // Here the number is a position. Position 7 is past the end, which still gives the last step
    // but no star points.
    const GameDataHelper oneStar(rules.hoConfigurations[0], 1), allStars(rules.hoConfigurations[0], 7);
    EXPECT_EQ(oneStar.Configuration().progressValue, 6);
    EXPECT_THAT(oneStar.StarPoints(), ElementsAre(6, 10));
    EXPECT_EQ(allStars.Configuration().progressValue, 10);
    EXPECT_THAT(allStars.StarPoints(), ElementsAre());
}

TEST(Layouts, NeverRepeatWhereThereIsAChoice) {
    const auto drawn = [](int previous, int layouts) {
        std::set<int> all;
        // A hundred draws make it practically certain that each allowed index turns up. A previous
        // index of -1 excludes nothing.
        for (int i = 0; i < 100; ++i) all.insert(HiddenObjectInitializer::GetPositionIndex(previous, layouts));
        return all;
    };
    EXPECT_THAT(drawn(1, 3), ElementsAre(0, 2));
    EXPECT_THAT(drawn(-1, 3), ElementsAre(0, 1, 2));
    EXPECT_THAT(drawn(0, 1), ElementsAre(0));
    EXPECT_THAT(drawn(0, 0), ElementsAre(0));
}

TEST(Arcs, SwingToTheirSide) {
    const auto expectMiddle = [](const PathPointArray& path, Vector2 middle) {
        EXPECT_NEAR((path.GetPoints()[1].XY() - middle).Length(), 0, 1e-4);
    };
    // The middle point is pushed off the straight line: from (5, 5) by 1.25 on both axes at first,
    // and by 2.5 the other way from the bottom.
    PathPointArray slanted({0, 0}, {10, 10}), level({0, 0}, {10, 0});
    expectMiddle(slanted, {3.75f, 6.25f});
    slanted.RecalculateFromBottom();
    expectMiddle(slanted, {7.5f, 2.5f});
    expectMiddle(level, {5, -1.25f});
    level.RecalculateFromSide();
    expectMiddle(level, {5, 1.25f});
}

TEST(Modes, AreKnownOnlyByTheirExactNames) {
    EXPECT_EQ(EnumExtensions::ToEnum<HOModeType>("threeItems"), HOModeType::threeItems);
    for (const char* wrong : {"ThreeItems", "8", ""})
        EXPECT_THROW(EnumExtensions::ToEnum<HOModeType>(wrong), std::invalid_argument);
}
