/*
 * Checks random picks by their frequency and object pools by the identity of what they hand out.
 * The weighted pickers run through Count, which seeds the generator and tallies ten thousand
 * picks, and the tallies are compared with each weight's share of the sum. The collection tests
 * also pin down when weights are read, and the pool test follows one Leaf through resting,
 * renaming and clearing.
 */
#include "core/chance/fast_sample.h"
#include "core/chance/weighted_collection.h"
#include "core/pools/orbis_pool.h"
#include "data/collections/enumerable.h"
#include "data/collections/math_utils.h"
#include "support/game_test.h"

namespace {

// The converting constructor lets a test fill a collection with plain floats.
struct Prize : IWeightObject {
    Prize() = default;
    Prize(float weight) : weight(weight) {}
    float Weight() const override { return weight; }
    float weight = 0;
    static void Describe(ClassInfo<Prize>& c) { FIELDS(c, weight); }
};

// How often each index comes in ten thousand picks.
std::vector<int> Count(size_t size, const std::function<int()>& pick) {
    // A fixed seed makes each tally repeatable, so a near miss of the tolerance can't come and go
    // between runs.
    Random::Seed(7);
    std::vector<int> counts(size);
    // at() throws on a bad index; a pick of -1 turns into a huge size_t and is caught here too.
    for (int i = 0; i < 10'000; ++i) ++counts.at(size_t(pick()));
    return counts;
}

} // namespace

TEST(ChanceTest, PicksAsOftenAsTheWeightsSay) {
    // Weights 1 and 3 sum to 4, so index 0 is due 10,000 * 1 / 4 = 2500 picks. When all weights
    // are zero, the last index is expected every time.
    const struct {
        std::vector<float> weights;
        std::vector<int> expected;
    } cases[] = {{{1, 3}, {2500, 7500}}, {{0, 0, 0}, {0, 0, 10'000}}, {{1, 0, 3}, {2500, 0, 7500}}};
    for (const auto& c : cases) {
        const auto sampled = Count(c.weights.size(), [&] { return RandFuncs::Sample(c.weights); });
        const auto drawn = Count(c.weights.size(), [&] { return Utils::MathUtils::GetRandomValue(c.weights); });
        for (size_t i = 0; i < c.weights.size(); ++i) {
            // The widest spread here is about 43 picks (the root of 10,000 * 0.25 * 0.75), so 200
            // leaves ample room.
            EXPECT_NEAR(sampled[i], c.expected[i], 200);
            EXPECT_NEAR(drawn[i], c.expected[i], 200);
        }
    }
    // With nothing to pick from, the answer is -1, which callers must check before using it as an
    // index.
    EXPECT_EQ(RandFuncs::Sample({}), -1);
    EXPECT_EQ(Utils::MathUtils::GetRandomValue({}), -1);
}

TEST(ChanceTest, CollectionsRememberTheirWeights) {
    WeightedCollection<Prize> prizes;
    EXPECT_EQ(prizes.GetRandomWeightedItem(), nullptr);
    EXPECT_EQ(prizes.GetRandomItem(), nullptr);
    prizes.Collection() = {0.f, 5.f};
    int index;
    EXPECT_EQ(prizes.GetRandomWeightedItem(&index), &prizes.Collection()[1]);
    EXPECT_EQ(index, 1);
    // The weights were taken at the first weighted pick, so new contents alone change nothing:
    // item 1 still wins though its weight is now 0. Init reads them again, and then item 0 wins.
    prizes.Collection() = {5.f, 0.f};
    EXPECT_EQ(prizes.GetRandomWeightedItem(), &prizes.Collection()[1]);
    prizes.Init();
    EXPECT_EQ(prizes.GetRandomWeightedItem(), &prizes.Collection()[0]);
    // The unweighted pick ignores weights 5 and 0 and gives each item half of the picks.
    for (const int count : Count(2, [&] { return int(prizes.GetRandomItem() - prizes.Collection().data()); }))
        EXPECT_NEAR(count, 5000, 200);
}

TEST(ChanceTest, ShufflingKeepsEveryItem) {
    const std::vector<int> items{1, 2, 3, 4, 5};
    std::vector<int> some = IEnumerableExtentions::PickRandom(items, 3);
    std::sort(some.begin(), some.end());
    EXPECT_EQ(some.size(), 3u);
    EXPECT_TRUE(std::includes(items.begin(), items.end(), some.begin(), some.end()));
    // Asking for 9 of 5 items yields the 5 there are, without repeats to fill up.
    EXPECT_EQ(IEnumerableExtentions::PickRandom(items, 9).size(), 5u);
    EXPECT_THROW(IEnumerableExtentions::PickRandom(std::vector<int>()), std::exception);
    EXPECT_EQ(RandFuncs::Dump(std::vector<int>{1, 2, 3}), "1, 2, 3");
    EXPECT_EQ(RandFuncs::Dump(std::vector<float>()), "<Empty>");
}

namespace {

struct Leaf : Component, IOrbisPoolable {
    static void Describe(ClassInfo<Leaf>& c) { c.Base<Component>(); }
    void OnPoolEnter() override { ++rests; }
    void OnPoolExit() override {}
    SceneObject& PooledObject() override { return Object(); }
    int rests = 0;
};

} // namespace

TEST_F(GameTest, PooledObjectsAreUsedAgain) {
    auto pool = PoolManager::GetInstance()->InitPool<Leaf>(
        "leaves", [](const std::string&) { return SceneObject::Create("new")->Add<Leaf>(); }, true);
    // The name is the key to the pool: an object rests under its own name and is handed out again
    // for that name.
    const Ref<Leaf> oak = pool->GetObject("oak");
    EXPECT_TRUE(oak->IsActive());
    oak->DespawnAction();
    EXPECT_FALSE(oak->IsActive());
    EXPECT_EQ(oak->Object().Path(), "PoolManager/leaves/[Pool]oak/oak");
    EXPECT_NE(pool->GetObject("elm"), oak);
    EXPECT_EQ(pool->GetObject("oak"), oak);

    // PutObject goes by the present name, so the renamed leaf rests among the elms and is found
    // there, not among the oaks.
    oak->Object().SetName("elm"); // it now belongs to those
    pool->PutObject(oak);
    EXPECT_EQ(pool->GetObject("elm"), oak);
    const Ref<Leaf> resting = pool->GetObject("ash");
    pool->PutObject(resting);
    // Clear destroys what is resting, here the ash, but leaves objects in use alone. The oak is
    // out at this moment, survives, and can still be returned afterwards.
    pool->Clear();
    EXPECT_TRUE(oak);
    EXPECT_FALSE(resting);
    pool->PutObject(oak);
    EXPECT_EQ(pool->GetObject("elm"), oak);
}

TEST(ChanceTest, FastSamplesKeepTheWeights) {
    for (const std::vector<float>& weights : {std::vector<float>{1, 3}, {5, 0, 1, 1, 3}, {2, 2, 2}, {7}}) {
        const FastSample sample(weights);
        // For weights 5, 0, 1, 1, 3 the sum is 10, so about 5000, 0, 1000, 1000 and 3000 picks are
        // due. A single weight must give index 0 each time.
        const std::vector<int> counts = Count(weights.size(), [&] { return sample.Next(); });
        for (size_t i = 0; i < weights.size(); ++i)
            EXPECT_NEAR(counts[i], 10'000 * weights[i] / RandFuncs::Sum(weights), 200) << i;
    }
}
