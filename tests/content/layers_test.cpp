/*
 * Walks three source folders and matches each quoted include in their headers and .cpp files
 * against the pattern for that folder, so a forbidden one fails with the file and the path it
 * names.
 */
#include "engine/files/files.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <regex>

// Includes point one way: game → services → engine. The server, too, knows nothing of the game.
namespace fs = std::filesystem;

TEST(Layers, IncludeOnlyWhatLiesBelowThem) {
    const fs::path root = SOURCE_DIR;
    const std::regex include("#include \"([^\"]+)\"");
    for (const auto& [folder, allowed] : {std::pair("src/engine", std::regex("engine/.*")),
                                          std::pair("src/services", std::regex("(services|engine)/.*|prelude\\.h")),
                                          std::pair("server", std::regex("server/.*"))}) {
        int includes = 0;
        for (const auto& file : fs::recursive_directory_iterator(root / folder)) {
            if (file.path().extension() != ".h" && file.path().extension() != ".cpp") continue;
            const std::string text = engine::Files::Read(file.path()).value();
            for (std::sregex_iterator i(text.begin(), text.end(), include), end; i != end; ++i, ++includes)
                EXPECT_TRUE(std::regex_match((*i)[1].str(), allowed)) << file.path() << " includes " << (*i)[1];
        }
        // If the expression stopped matching, the loop above would check nothing and pass; the
        // lower bound turns that into a failure.
        EXPECT_GT(includes, 20) << folder;
    }
}
