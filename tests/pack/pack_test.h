/*
 * Gives the pack tests a scratch folder of their own and runs the cooking tool on it as a child
 * process. Tests write sources with Write, call Cook and look into `out` with Read, while `said`
 * keeps what the last run printed.
 */
#pragma once
#include "engine/files/files.h"

#include <cstdlib>
#include <filesystem>
#include <gtest/gtest.h>

namespace fs = std::filesystem;

// Cooks a small content folder with the real tool.
struct PackTest : testing::Test {
    // The process id keeps test processes that run at the same time out of each other's folders.
    fs::path root = fs::temp_directory_path() / ("cook_test_" + std::to_string(getpid()));
    fs::path tool = fs::read_symlink("/proc/self/exe").parent_path() / "tools/pack";
    fs::path out = root / "out";
    fs::path icons = root / "none.json";
    std::string said;

    // A missing file reads as an empty text.
    static std::string Read(const fs::path& path) { return engine::Files::Read(path).value_or(""); }
    void Write(const std::string& path, const std::string& text) {
        engine::Files::Write(root / "content" / path, text);
    }
    bool Cook(const std::string& option = {}) {
        const std::string command = "'" + tool.string() + "' " + (root / "content").string() + " " + out.string() + " " +
                                    (root / "cache").string() + " '" + icons.string() + "' " + option + " >" +
                                    (root / "said").string() + " 2>&1";
        const bool good = std::system(command.c_str()) == 0;
        said = Read(root / "said");
        return good;
    }
    void TearDown() override { fs::remove_all(root); }
};
