/*
 * Checks the table in docs/map.md against the source tree, one row per line. Cells are cut off the
 * front of a single string_view, so the order of the cuts must follow the order of the columns:
 * players' words, classes, folders, content, server, journeys. The classes are cut out early but
 * looked up last, because the headers to search come from the folders cell.
 */
#include "engine/files/files.h"
#include "engine/text/pieces.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <regex>

// docs/map.md leads to what is there: each row's folders, files and journeys, and its classes in one of those folders.
namespace fs = std::filesystem;
using engine::TakeUntil, engine::Trim;

static std::string HeadersBelow(const fs::path& folder) {
    std::string all;
    for (const auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.path().extension() == ".h") all += engine::Files::Read(entry.path()).value_or("");
    return all;
}

TEST(Map, LeadsToWhatIsThere) {
    const fs::path root = SOURCE_DIR;
    std::istringstream page(engine::Files::Read(root / "docs/map.md").value());
    int rows = 0;
    for (std::string line; std::getline(page, line);) {
        if (!line.starts_with("| ") || line.starts_with("| players say")) continue;
        ++rows;
        std::string_view row = line;
        // Drops the empty piece before the row's first bar.
        TakeUntil(row, '|');
        const auto players = Trim(TakeUntil(row, '|'));
        std::string_view classes = TakeUntil(row, '|');

        const auto each = [&](auto visit) { // what the row's next cell lists
            std::string_view cell = TakeUntil(row, '|');
            while (!Trim(cell).empty()) visit(std::string(Trim(TakeUntil(cell, ','))));
        };
        std::string headers;
        each([&](const std::string& folder) {
            EXPECT_TRUE(fs::is_directory(root / "src" / folder)) << players << ": src/" << folder;
            // The iterator would throw on a missing folder and end the test before the remaining
            // rows are checked.
            if (fs::is_directory(root / "src" / folder)) headers += HeadersBelow(root / "src" / folder);
        });
        for (const char* place : {"content", "server"})
            each([&](const std::string& path) {
                EXPECT_TRUE(fs::exists(root / place / path)) << players << ": " << place << "/" << path;
            });
        each([&](const std::string& journey) {
            EXPECT_TRUE(fs::exists(root / "tests/journeys" / (journey + ".journey")) ||
                        fs::exists(root / "tests/journeys" / journey))
                << players << ": the journey " << journey;
        });
        while (TakeUntil(classes, '`'), !classes.empty()) {
            const std::string name(TakeUntil(classes, '`'));
            // No semicolon may stand between the name and the brace, so a forward declaration such
            // as "class Map;" doesn't count.
            EXPECT_TRUE(std::regex_search(headers, std::regex("(class|struct) " + name + "\\b[^;]*\\{")))
                << players << ": " << name;
        }
    }
    EXPECT_GT(rows, 40);
}
