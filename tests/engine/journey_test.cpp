/*
 * Runs short journey scripts and checks whether Failure stays empty. Each script is written to the
 * data folder, read back and stepped until Step returns false, with the clock moved on by hand
 * between steps. Steps, numbers and the clock are set through static calls, so they outlast a
 * single Journey.
 */
#include "engine/app/journey.h"
#include "engine/base/clock.h"
#include "engine/files/files.h"
#include "engine/scene/world.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Journey, HoldsOnlyWithTheErrorsThatItExpects) {
    // One expectation settles one error: two complaints with a single expect leave one over and
    // the journey fails, as it does when an expected error never came.
    const struct {
        const char* steps;
        bool holds;
    } cases[] = {
        {"advance 0.1", true},
        {"complain lost key\nadvance 0.1", false},
        {"complain lost key\nexpect error key", true},
        {"complain lost key\nexpect error door", false},
        {"complain lost key\ncomplain lost key\nexpect error key", false},
        {"expect error key", false},
    };
    for (const auto& [steps, holds] : cases) {
        World world;
        Clock::SetByHand(0.1);
        const std::string file = Files::DataFolder() + "/errors.journey";
        ASSERT_TRUE(Files::Write(file, steps));
        Journey journey;
        // Registered again each turn, since the lambda holds this turn's journey by reference.
        Journey::AddStep("complain", [&](const std::string& text) { journey.OnError(text); });
        ASSERT_TRUE(journey.Read(file));
        while (journey.Step()) Clock::NextFrame();
        EXPECT_EQ(journey.Failure().empty(), holds) << steps;
    }
    Clock::Reset();
}

TEST(Journey, AsksForNumbersAndSetsThem) {
    int64_t tickets = 3;
    int saves = 0;
    Journey::AddNumber(
        "tickets", [&] { return tickets; }, [&](int64_t n) { tickets = n; });
    Journey::onNumberChange = [&] { ++saves; };
    const struct {
        const char* steps;
        bool holds;
    } cases[] = {{"expect tickets 3\ntickets +2\nexpect tickets 5\ntickets 1", true},
                 {"expect tickets 1\ntickets -1\nexpect tickets 1", false}};
    for (const auto& [steps, holds] : cases) {
        World world;
        Clock::SetByHand(0.1);
        const std::string file = Files::DataFolder() + "/numbers.journey";
        ASSERT_TRUE(Files::Write(file, steps));
        Journey journey;
        ASSERT_TRUE(journey.Read(file));
        while (journey.Step()) Clock::NextFrame();
        EXPECT_EQ(journey.Failure().empty(), holds) << steps;
    }
    // A signed number changes the value and a bare one sets it. Tickets carry over between the
    // cases: 3, then 5, 1 and 0, which makes three changes.
    EXPECT_EQ(std::pair(tickets, saves), std::pair(int64_t(0), 3));
    // Replaces the lambdas that refer to this test's locals.
    Journey::AddNumber("tickets", [] { return 0; });
    Journey::onNumberChange = {};
    Clock::Reset();
}
