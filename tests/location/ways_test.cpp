/*
 * Searches for ways on a small graph built by hand, then on the garden's own maps. The fixture
 * fills the path finder with six points and initializes it before the first search. Path sends one
 * request through the queue and hands back its answer, and Passes looks in that answer for a named
 * point.
 */
#include "support/garden_test.h"

namespace {

// a - b - c round a corner, with a long way round by d; e - f lie apart from them.
struct WaysTest : GameTest {
    WaysTest() {
        // Links are listed at one end only, yet they are walked both ways. From a to c it is 4 + 4
        // = 8 by b, but about 8.5 + 10.2 = 18.7 by d.
        const struct {
            const char* name;
            Vector3 place;
            std::vector<std::string> links;
        } points[] = {{"a", {0, 0}, {"b", "d"}}, {"b", {4, 0}, {"c"}},  {"c", {4, 4}, {}},
                      {"d", {-6, 6}, {"c"}},     {"e", {20, 0}, {"f"}}, {"f", {22, 0}, {}}};
        for (const auto& each : points) {
            WaypointData& point = ways.points.emplace_back();
            point.nodeName = each.name;
            point.position = each.place;
            point.links = each.links;
        }
        ways.Initialize();
    }
    FoundPath Path(Vector3 from, Vector3 to, std::vector<Vector3> by = {}) {
        FoundPath found;
        // The callback writes into a local variable, so the search must be over when this call
        // returns.
        ways.InsertInQueue({from, to, Action<FoundPath>([&](FoundPath path) { found = std::move(path); }), by});
        return found;
    }
    bool Passes(const FoundPath& path, const char* name) const {
        return path && std::ranges::count(*path, ways.Find(name)->position, &PathPoint::position);
    }
    ScriptableWaypointPathFinder ways;
};

} // namespace

TEST_F(WaysTest, TakeTheShortestInBothDirections) {
    for (const FoundPath& path : {Path({0, 0}, {4, 4}), Path({4, 4}, {0, 0})}) {
        EXPECT_TRUE(Passes(path, "b"));
        EXPECT_FALSE(Passes(path, "d"));
    }
    // A point to go by forces the longer way.
    EXPECT_TRUE(Passes(Path({0, 0}, {4, 4}, {{-6, 6}}), "d"));
}

TEST_F(WaysTest, EndOnAPointOrWhereTheyWereAskedTo) {
    EXPECT_EQ(Path({0, 0}, {4.5f, 4})->back().position, Vector3(4, 4));
    ways.searchMethod = WaypointMethod::ExactPosition;
    EXPECT_EQ(Path({0, 0}, {4.5f, 4})->back().position, Vector3(4.5f, 4));
}

// From x = 1 the nearest point is a, but going there would mean turning back before heading for b.
TEST_F(WaysTest, DoNotLeadBackToAPointThatWasPassed) { EXPECT_FALSE(Passes(Path({1, 0}, {4, 4}), "a")); }

TEST_F(WaysTest, AreEmptyWhereNothingLeads) {
    const FoundPath path = Path({0, 0}, {22, 0});
    // A path without points means that nothing leads there, which differs from having no answer.
    ASSERT_TRUE(path);
    EXPECT_TRUE(path->empty());
    EXPECT_TRUE(Passes(Path({0, 0}, {4, 4}), "b")) << "and the next search isn't troubled";
}

TEST_F(GardenTest, EveryPointOfTheGardenCanBeReached) {
    for (auto& map : ResourceManager::GetSceneSettings()->CurrentSceneData().waypointSystem->maps)
        for (const WaypointData& point : map.points) {
            // One start for each map is enough, since links work both ways. The start itself must
            // give a path that isn't empty, too.
            const FoundPath path = AStar().FindPath(map, map.points[0].position, point.position);
            EXPECT_TRUE(path && !path->empty()) << point.nodeName;
        }
}
