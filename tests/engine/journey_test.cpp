#include "engine/app/journey.h"
#include "engine/base/clock.h"
#include "engine/files/files.h"
#include "engine/scene/world.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Journey, HoldsOnlyWithTheErrorsThatItExpects) {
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
        Journey::AddStep("complain", [&](const std::string& text) { journey.OnError(text); });
        ASSERT_TRUE(journey.Read(file));
        while (journey.Step()) Clock::NextFrame();
        EXPECT_EQ(journey.Failure().empty(), holds) << steps;
    }
    Clock::Reset();
}
