#include "engine/base/log.h"
#include "engine/files/files.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <unistd.h>

// A test fails on any error line that it didn't expect.
class NoErrors : public testing::EmptyTestEventListener {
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
    testing::UnitTest::GetInstance()->listeners().Append(new NoErrors);
    engine::Log::PrintFrom(engine::LogLevel::Error);
    // A player's folder of its own, for tests that care for none.
    const auto data = std::filesystem::temp_directory_path() / ("brookhollow-test-" + std::to_string(getpid()));
    engine::Files::SetDataFolder(data);
    const int result = RUN_ALL_TESTS();
    std::error_code ignored;
    std::filesystem::remove_all(data, ignored);
    return result;
}
