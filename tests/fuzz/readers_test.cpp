#include "readers.h"

#include "engine/files/files.h"

#include <gtest/gtest.h>
#include <random>

// Good inputs, those that once did harm (tests/fuzz/found/READER/), and some changed ones of each. `tests/fuzz/run`
// looks for new ones for as long as one likes.
TEST(Fuzz, ReadersBearWhatTheyAreGiven) {
    const unsigned seed = std::random_device{}();
    SCOPED_TRACE(seed);
    std::mt19937 random(seed);
    for (const FuzzedReader& reader : FuzzedReaders()) {
        std::vector<std::string> inputs = reader.seeds();
        const std::string found = SOURCE_DIR "/tests/fuzz/found/" + std::string(reader.name) + "/";
        for (const std::string& name : engine::Files::List(found)) inputs.push_back(*engine::Files::Read(found + name));
        for (const std::string& input : inputs) {
            reader.read(input);
            for (int round = 0; round < 100; ++round) {
                std::string changed = input;
                for (int hits = 1 + int(random() % 3); hits > 0 && !changed.empty(); --hits)
                    changed[random() % changed.size()] = char(random());
                if (round % 4 == 0) changed.resize(random() % (changed.size() + 1));
                reader.read(changed);
            }
        }
    }
}
