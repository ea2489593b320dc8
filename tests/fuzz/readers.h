#pragma once
#include <string>
#include <vector>

// The readers of what comes from outside: a damaged disk, a server, another player. Whatever they are given, they may
// refuse it, but neither crash nor hang nor take all memory.
struct FuzzedReader {
    const char* name;
    void (*read)(const std::string& bytes);
    std::vector<std::string> (*seeds)(); // good inputs, to begin with
};
const std::vector<FuzzedReader>& FuzzedReaders();
