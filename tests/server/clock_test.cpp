#include "valley_test.h"

#include "server/calls/calls.h"

namespace {
constexpr double Hour = 3600, Day = 24 * Hour, Year = 365 * Day;
}

// Whatever a player did while the valley's clock was a year ahead happened just now once it is right, also if the
// valley runs on.
TEST_F(ValleyTest, NobodyWaitsForAYearBecauseItsClockWasAhead) {
    for (const bool isStartedAnew : {false, true}) {
        constexpr double Wednesday = 1'767'780'000; // at ten
        now = Wednesday + Year;
        Player anna(*this), ben(*this);
        const std::string word = server::HashOf(server::HashOf(anna.token) + " invites").substr(0, 16);
        ben("ifriends.connect", {{"friendsId", anna.id}, {"word", word}});
        const auto send = [&] {
            anna("gifts_v2.send", {{"to", {std::to_string(ben.id)}}, {"typeId", 28}, {"amount", 5}});
            return ben("gifts_v2.all").size();
        };
        const Json energy{{"subject", "request_lives"}}, hello{{"subject", "message"}, {"text", "Hello!"}};
        const int64_t date = anna.Save({{"QB", {{"dg", 12}}}});
        anna("team.create", {{"name", "Soupers"}, {"d", "Soup"}, {"aid", 305}});
        anna("team.chat.send", energy);
        anna("team.chat.send", hello);
        send();
        now = Wednesday;
        if (isStartedAnew) Restart();

        const size_t before = ben("gifts_v2.all").size();
        EXPECT_EQ(send(), before + 1);
        EXPECT_GT(anna.Save({{"QB", {{"dg", 13}}}}, date), date);
        now = now + 5 * Hour;
        anna("team.chat.send", energy);
        const int64_t seen = anna("team.chat.messages")["lastMessageTime"];
        EXPECT_LE(seen, int64_t(now * 1000));
        now = now + 1;
        anna("team.chat.send", hello);
        EXPECT_EQ(anna("team.chat.have-a-new-message", {{"lastMessageTime", seen}}), true);
        now = now + Day;
        EXPECT_GT(anna("team.my")["mc"], 4) << "villagers have come to her team";
        anna("team.exit");
    }
}
