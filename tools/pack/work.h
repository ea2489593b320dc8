#pragma once
#include <atomic>
#include <cstdint>
#include <filesystem>
#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

// Small things that every part of the content tool needs.
namespace pack {

namespace fs = std::filesystem;

std::string ReadFile(const fs::path& path);
// Written beside and renamed, so that a stopped run leaves no half file.
void WriteFile(const fs::path& path, std::string_view bytes);

// 32 hexadecimal digits over the parts and their borders.
std::string Hash(std::initializer_list<std::string_view> parts);
// Of one file, as the game checks what it downloads: half of its SHA-256.
std::string HashOfFile(std::string_view bytes);

// The words of a line; a '#' at the start of a word opens a comment.
std::vector<std::string> Words(std::string_view line);
std::vector<std::string_view> Lines(std::string_view text);
// The lines of a file that have any words, each with its place: "things.txt:12".
struct WordedLine {
    std::string where;
    std::vector<std::string> words;
    bool isIndented = false;
};
std::vector<WordedLine> ReadLines(const fs::path& file);
std::vector<std::string> Split(const std::string& text, char at);
// Anything else is reported, and counts as 0.
double Number(const std::string& text, const std::string& where);

// Reports a mistake in the content and goes on, so that one run shows them all. Any makes the tool fail.
void Complain(const std::string& where, const std::string& what);
bool AnyComplaint();

// Calls work(0) ... work(count - 1) on all cores.
template <class Work> void Parallel(size_t count, Work work) {
    std::atomic<size_t> next = 0;
    auto run = [&] {
        for (size_t i; (i = next++) < count;) work(i);
    };
    std::vector<std::jthread> helpers;
    for (size_t i = 1; i < std::min<size_t>(count, std::thread::hardware_concurrency()); ++i) helpers.emplace_back(run);
    run();
}

} // namespace pack
