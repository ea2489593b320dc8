#include "valley_test.h"

namespace {

constexpr double Day = 86400;

struct PostTest : ValleyTest {
    PostTest() : ValleyTest(5) {}
    // As a save on that day of the story tells it.
    void Reach(Player& player, int day) { Ask("update players set day = $1 where id = $2", {day, player.id}); }
    static Json Parcel(Player& to, bool asks = false) {
        return {{"to", {std::to_string(to.id)}}, {"typeId", 28}, {"amount", 1}, {"requests", asks}};
    }
};

} // namespace

TEST_F(PostTest, AParcelArrivesOnceADayAndIsTakenOnce) {
    Player anna(*this), ben(*this);
    anna("gifts_v2.send", Parcel(ben));
    anna("gifts_v2.send", Parcel(ben));
    anna("gifts_v2.send", Parcel(ben, true));
    anna("gifts_v2.send", Parcel(anna));
    EXPECT_EQ(ben("state.check_v2")["gifts"], 1);
    EXPECT_EQ(ben("state.check_v2")["requests"], 1);
    const Json all = ben("gifts_v2.all");
    ASSERT_EQ(all.size(), 2u);
    EXPECT_EQ(all[0]["user"], anna.id);
    const Json accept{{"from", {std::to_string(anna.id)}}, {"typeId", 28}, {"message", ""}, {"requests", false}};
    ben("gifts_v2.accept", accept);
    ben("gifts_v2.accept", accept);
    EXPECT_EQ(ben("gifts_v2.all").size(), 1u);
    EXPECT_EQ(anna.Refusal("gifts_v2.send", {{"to", {std::to_string(ben.id)}}, {"amount", 1'000'000}}), 1);
    now = now + Day + 1;
    anna("gifts_v2.send", Parcel(ben));
    EXPECT_EQ(ben("state.check_v2")["gifts"], 1);
    EXPECT_TRUE(anna("gifts_v2.all").empty());
}

TEST_F(PostTest, NeighboursBecomeFriendsWithTheStoryAndSendALittleEnergy) {
    Player anna(*this);
    EXPECT_TRUE(anna("ifriends.list")["friends"].empty());
    EXPECT_TRUE(anna("gifts_v2.all").empty());
    Reach(anna, 9);
    EXPECT_EQ(anna("ifriends.list")["friends"].size(), 3u);
    size_t parcels = 0;
    for (int day = 0; day < 20; ++day) {
        now = now + Day;
        const Json waiting = anna("state.check_v2")["gifts"], all = anna("gifts_v2.all");
        EXPECT_EQ(waiting, all.size());
        EXPECT_EQ(anna("gifts_v2.all"), all);
        for (const Json& parcel : all)
            anna("gifts_v2.accept", {{"from", {parcel["user"].dump()}}, {"typeId", parcel["typeId"]}, {"message", ""}});
        parcels += all.size();
        EXPECT_TRUE(anna("gifts_v2.all").empty());
    }
    EXPECT_GT(parcels, 12u);
    EXPECT_LT(parcels, 40u);
}

TEST_F(PostTest, WhoComesByALinkIsAFriendBothWays) {
    Player anna(*this), ben(*this);
    EXPECT_EQ(ben("ifriends.connect", {{"friendsId", anna.id}})["friends"][0]["id"], anna.id);
    EXPECT_TRUE(ben("ifriends.connect", {{"friendsId", ben.id}})["newIds"].size() == 1u);
    EXPECT_EQ(anna("ifriends.list")["newIds"], Json::array({ben.id}));
    EXPECT_TRUE(anna("ifriends.accept", {{"ids", {ben.id}}})["newIds"].empty());
    EXPECT_EQ(anna("ifriends.list")["friends"].size(), 1u);
    Player(*this)("ifriends.debug.remove_all_friends", {{"ids", {std::to_string(anna.id)}}});
    EXPECT_EQ(anna("ifriends.list")["friends"].size(), 1u);
}
