/*
 * Runs a seeded random row of actions on the game and keeps a plain model of the balances beside
 * it. Each action that grants or spends changes the map expected by the same amount, and a price
 * must be refused by the game exactly when the model can't pay it. After every 50 steps and after
 * the last one the windows are worked off, the flights get time to land, and counters, save and
 * callbacks are compared with the model. All draws come from one generator, so a new or moved draw
 * changes the run that a seed stands for.
 */
#include "economy/flights/main_screen_effects.h"
#include "economy/gifts.h"
#include "economy/streams/reward_anim_controller.h"
#include "economy_test.h"

#include <map>
#include <random>

// Grants, spends, flights, closed windows, changes of scene and restarts in any order end with the balances that plain
// arithmetic gives, on the counters and in the save. For a long run:
//     ECONOMY_STEPS=20000 ECONOMY_SEED=7 build/release/test_economy --gtest_filter=*AnyOrder
TEST_F(Economy, ThingsMayHappenInAnyOrder) {
    using enum RewardType;
    // A value that isn't a number is read as 0 by atoi, and with 0 steps the loop checks nothing.
    const auto setting = [](const char* name, int usual) { return getenv(name) ? atoi(getenv(name)) : usual; };
    std::mt19937 chance(unsigned(setting("ECONOMY_SEED", 1)));
    // Gives 0 to count - 1. The count must be above 0, or the remainder is a division by zero.
    const auto below = [&](int count) { return int(chance() % unsigned(count)); };

    // Beyond its limit energy doesn't come back by itself.
    constexpr int LeastEnergy = 60;
    Lives().SetLivesAmount(LeastEnergy);
    const RewardType types[] = {Coins, Keys, Star, Energy, BoosterRadar};
    std::map<RewardType, int> expected;
    for (const RewardType type : types) expected[type] = Balance(type);
    // Raises the model at once, so the caller has to use or give the product it gets back.
    const auto gain = [&](RewardType type) {
        const Products::Product product = Products::Of(type, 1 + below(type == Coins ? 400 : 70));
        expected[type] += product.Count();
        return product;
    };
    // Here paid is what the game has decided. A price equal to the balance can be paid; a refused
    // one leaves the model alone.
    const auto pay = [&](RewardType type, int price, bool paid) {
        EXPECT_EQ(paid, expected[type] >= price);
        if (paid) expected[type] -= price;
        return paid;
    };
    int asked = 0, done = 0;
    const auto give = [&](bool inTurn) {
        std::vector<Products::Product> products;
        // Draws none to four products. An empty gift has to call done as well, since asked has
        // been raised for it.
        for (int i = below(5); i > 0; --i) products.push_back(gain(types[below(5)]));
        const auto data = MakeShared<RewardDialogData>();
        data->useFlightAnimation = below(8) > 0;
        ++asked;
        Gifts::Give(products, "Test", {.data = data, .done = [&] { ++done; }, .inTurn = inTurn});
    };
    const auto window = [] { return Windows()->GetWindow<RewardDialog>("RewardDialog"); }; // each start has a new one
    MainScreenEffects& effects = *MainScreenEffects::Instance();
    const Vector3 middle{640, 360};
    const auto comeToRest = [&] {
        // The limit lets a window that never closes show up as a failed comparison instead of a
        // test that hangs.
        for (int i = 0; i < 1000 && Windows()->HasOpenedWindows(); ++i) {
            window()->ProcessReward();
            Frame();
        }
        Pass(5);
    };

    const std::function<void()> happenings[] = {
        [&] { give(false); },
        [&] { give(true); },
        [&] { window()->ProcessReward(); },
        [&] { window()->ProcessReward(); },
        [&] {
            if (below(2))
                window()->Close();
            else
                window()->CloseImmediately();
        },
        [&] { Tap(); },
        [&] {
            // Read before gain, which raises the model: the flight needs the balance from before
            // and the one after.
            const int before = expected[Coins];
            gain(Coins).Use();
            const auto flight = effects.IncreaseCoin(middle, before, expected[Coins]);
            if (below(3) == 0) flight->Kill();
        },
        [&] {
            const Products::Product coins = gain(Coins);
            coins.Use();
            RewardAnimController::Instance()->PlayRewardAnimation(coins, Windows()->GetCanvasRect(), nullptr, {});
        },
        [&] { RewardAnimController::KillRewardAnimation(); },
        [&] {
            // Prices go up to 2999, so that refusals can happen too.
            const int price = below(3000), before = expected[Coins];
            if (pay(Coins, price, Currencies().TrySpentCurrency(CrossCurrency::Coins, price, false)))
                effects.DecreaseCoin(middle, before, before - price);
        },
        [&] {
            const int price = below(90), before = expected[Keys];
            if (pay(Keys, price, Currencies().FindForKeys()->TrySubstractKeys(price)))
                effects.DecreaseKey(middle, before, before - price);
            Save()->SaveAll();
        },
        [&] {
            const int price = below(90);
            pay(Star, price, Currencies().FindForStars()->TrySubstractStars(price));
        },
        [&] {
            // With 75 energy the price is 0 to 15, so the balance stays at 60 or more and no
            // energy comes back that the model doesn't know of.
            const int before = expected[Energy], price = below(before - LeastEnergy + 1);
            pay(Energy, price, LivesController::Instance()->TrySubstractLives(price, false));
            effects.DecreaseEnergy(middle, before, before - price);
        },
        [&] { pay(BoosterRadar, 1, game->UseBooster(BoosterType::Radar)); },
    };

    const int steps = setting("ECONOMY_STEPS", 300);
    for (int step = 1; step <= steps; ++step) {
        SCOPED_TRACE(step);
        happenings[below(int(std::size(happenings)))]();
        Frame(1 + below(4));
        if (below(50) == 0) {
            SceneLoader::Instance()->LoadGardenScene("GardenScene");
            Frame();
            ASSERT_TRUE(ComesInto("GardenScene"));
        } else if (below(40) == 0) {
            Restart(below(3600));
            Pass(3); // what was in the air would have ended with the process
            // The callbacks of the old session are gone, so the count is levelled, after the pause
            // in which a late one could still raise it. The balances get no such help: what was
            // granted must have been in the save.
            done = asked;
        }
        if (step % 50 != 0 && step != steps) continue;

        comeToRest();
        const Shared<SavesData> saved = OnDisk();
        const std::vector want{expected[Coins], expected[Keys], expected[Star], expected[Energy]};
        // A wrong balance would spoil the later comparisons too, so the run stops at the first
        // one.
        ASSERT_EQ((std::vector{Shown("coins"), Shown("keys"), Shown("stars"), Shown("energy")}), want);
        ProgressData& onDisk = *saved->progress;
        ASSERT_EQ((std::vector{onDisk.Coins(), onDisk.Keys(), onDisk.Stars(), onDisk.hearts}), want);
        ASSERT_EQ(saved->GetBoosterCount(BoosterType::Radar), expected[BoosterRadar]);
        ASSERT_EQ(done, asked);
    }
}
