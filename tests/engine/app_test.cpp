#include "engine/app/app.h"

#include "engine/assets/asset_store.h"
#include "engine/files/files.h"

#include <filesystem>
#include <gtest/gtest.h>

using namespace engine;

// A window that stays black tells nobody what is wrong.
TEST(App, EndsWithAWordWhenItsOwnFilesAreMissing) {
    const std::string folder = std::filesystem::temp_directory_path() / ("app_test_" + std::to_string(getpid()));
    AppOptions options;
    options.data = folder;
    options.journey = folder + "/wait.journey";
    Files::Write(options.journey, "advance 5");
    const auto start = [&options] {
        App app(options);
        AssetStore::Clear(); // and no folders to take any from
        std::_Exit(app.Run("GameStart"));
    };
    EXPECT_EXIT(start(), testing::ExitedWithCode(1), "install it again");
    std::filesystem::remove_all(folder);
}
