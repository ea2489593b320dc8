// The older game's speed league.
#include "valley_test.h"

namespace {

constexpr int Hour = 3600, Day = 24 * Hour;
constexpr int64_t Monday = 1'767'592'800 + 2 * Hour; // 2026-01-05, 8:00

struct LeagueTest : ValleyTest {
    LeagueTest() : ValleyTest(7) { now = Monday; }

    // Gives the id of the first event listed, or 0 while none runs.
    static int64_t Running(Player& player) {
        const Json events = player("spevent/progress/get")["r"];
        return events.empty() ? 0 : events[0]["id"].get<int64_t>();
    }
    // The total sent is 999 whatever the rooms say. The tests expect the sum of the rooms, so a
    // server that believed the total would fail them.
    static Json Finds(int64_t event, const Json& rooms) { return {{"eid", event}, {"tck", 999}, {"rmp", rooms}}; }
    static Json League(Player& player, int64_t event) {
        return player("spevent/league/get" + std::to_string(event), {{"eid", event}})["r"];
    }
    // Without an entry marked as the player's own this is null, and a comparison of its fields
    // with a number fails.
    static Json Mine(const Json& league) {
        for (const Json& player : league["plr"])
            if (player["me"] == true) return player;
        return {};
    }
};

} // namespace

TEST_F(LeagueTest, AWeekIsPlayedAndRankedAndPaysOnce) {
    Player anna(*this), ben(*this);
    const int64_t event = Running(anna);
    ASSERT_GT(event, 0);
    EXPECT_EQ(anna("spevent/progress/get")["r"][0]["ext"], 6 * Day + 10 * Hour) << "until Sunday at six";
    EXPECT_EQ(League(anna, event)["plr"].size(), 1u) << "alone, before the first finds";

    anna("spevent/progress/insert", Finds(event, {{"1", 20}, {"2", 5}}));
    // Room 1 keeps 20 over 12 and room 2 takes 9 over 5, which makes 29, not the 25 or 21 of
    // either report.
    anna("spevent/progress/insert", Finds(event, {{"1", 12}, {"2", 9}})); // the best of each room counts
    ben("spevent/progress/insert", Finds(event, {{"1", 40}}));
    ben("spevent/name/set", {{"n", "QmVuIPCfkLg="}});
    const Json league = League(anna, event);
    ASSERT_EQ(league["plr"].size(), 2u);
    EXPECT_EQ(league["plr"][0]["n"], "QmVuIPCfkLg=");
    EXPECT_EQ(league["plr"][0]["tck"], 40);
    EXPECT_EQ(Mine(league)["tck"], 29);
    EXPECT_EQ(Mine(league)["rmp"], (Json{{"1", 20}, {"2", 9}}));
    EXPECT_TRUE(anna("spevent/rewards/get")["r"].empty()) << "it still runs";
    // Sent before the end, this must not count: the reward is still false, not yet taken, once the
    // week is over.
    anna("spevent/rewards/set", {{"sprwd", {{std::to_string(event), true}}}});

    // Sunday at seven, an hour after the end and before the next league begins.
    now = Monday + 6 * Day + 11 * Hour;
    EXPECT_EQ(Running(anna), 0);
    EXPECT_EQ(anna.Refusal("spevent/progress/insert", Finds(event, {{"1", 99}})), 1)
        << "too late, whatever her clock says";
    EXPECT_EQ(anna("spevent/rewards/get")["r"], (Json{{std::to_string(event), false}}));
    anna("spevent/rewards/set", {{"sprwd", {{std::to_string(event), true}}}});
    // What was taken stays taken: a later false changes nothing, or the reward could be had twice.
    anna("spevent/rewards/set", {{"sprwd", {{std::to_string(event), false}}}});
    EXPECT_EQ(anna("spevent/rewards/get")["r"], (Json{{std::to_string(event), true}}));
    EXPECT_EQ(ben("spevent/rewards/get")["r"], (Json{{std::to_string(event), false}}));

    now = Monday + 7 * Day;
    EXPECT_EQ(Running(ben), event + 1);
}

TEST_F(LeagueTest, GroupsHoldTwentyAndNobodyFindsWhatCantBe) {
    Player first(*this);
    const int64_t event = Running(first);
    // Their first finds put these twenty into one group, even the one who reports 0. The first
    // player has only asked what runs, which takes no place, and so comes 21st and starts a group
    // alone.
    for (int i = 0; i < 20; ++i) {
        Player other(*this);
        other("spevent/progress/insert", Finds(event, {{"1", i}}));
    }
    first("spevent/progress/insert", Finds(event, {{"1", 3}}));
    EXPECT_EQ(League(first, event)["plr"].size(), 1u) << "the first group was full";

    Json rooms;
    for (int room = 1; room <= 21; ++room) rooms[std::to_string(room)] = 1;
    // In turn: 21 rooms, a negative number, one too large, a room 0, text for a number, and no map
    // of rooms at all.
    for (const Json& wrong :
         {rooms, Json{{"1", -1}}, Json{{"1", 100'000}}, Json{{"0", 1}}, Json{{"1", "many"}}, Json(7)})
        EXPECT_EQ(first.Refusal("spevent/progress/insert", Finds(event, wrong)), 1) << wrong;
    EXPECT_EQ(first.Refusal("spevent/league/gone", {{"eid", 1}}), 1);
    EXPECT_EQ(first.Refusal("spevent/name/set", {{"n", "no Base64!"}}), 1);
    // The refused reports left nothing behind, so the 3 from before still stands.
    EXPECT_EQ(Mine(League(first, event))["tck"], 3);
}
