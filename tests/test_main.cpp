/*
 * Runs all the tests with a listener that hooks into the log for the length of each test, so that
 * an error logged meanwhile fails that test.
 */
#include "engine/base/log.h"

#include <gtest/gtest.h>

// A test fails on any error line that it didn't expect.
class NoErrors : public testing::EmptyTestEventListener {
    // What AddListener gave back, kept so that the same hook comes off when the test ends.
    int listener = 0;
    void OnTestStart(const testing::TestInfo&) override {
        listener = engine::Log::AddListener([](const engine::LogLine& line) {
            if (line.level == engine::LogLevel::Error) ADD_FAILURE() << "unexpected error: " << line.text;
        });
    }
    void OnTestEnd(const testing::TestInfo&) override { engine::Log::RemoveListener(listener); }
};

int main(int argc, char** argv) {
    testing::InitGoogleTest(&argc, argv);
    // GoogleTest owns the listener from here on and deletes it.
    testing::UnitTest::GetInstance()->listeners().Append(new NoErrors);
    engine::Log::PrintFrom(engine::LogLevel::Error);
    return RUN_ALL_TESTS();
}
