// A save of about 400 KB: written in less than 2 ms, read back in less than 4 ms.
#include "engine/formats/records.h"

#include <benchmark/benchmark.h>

using namespace engine;

namespace {

// Describe ties each member to a name and a key, such as count to "cnt". The writer below gets
// only a type and a bare pointer, so it depends on this description to find the members.
struct Item {
    int id = 0, count = 0, state = 0;
    int64_t time = 0;
    float progress = 0;
    bool seen = false;
    std::string name;
    static void Describe(ClassInfo<Item>& c) {
        c.Field("id", &Item::id).Key("id");
        c.Field("count", &Item::count).Key("cnt");
        c.Field("state", &Item::state).Key("s");
        c.Field("time", &Item::time).Key("t");
        c.Field("progress", &Item::progress).Key("p");
        c.Field("seen", &Item::seen).Key("v");
        c.Field("name", &Item::name).Key("name");
    }
};

struct Save {
    std::vector<Shared<Item>> items;
    OrderedMap<int, int> currency;
    static void Describe(ClassInfo<Save>& c) {
        c.Field("items", &Save::items).Key("i");
        c.Field("currency", &Save::currency).Key("c");
    }
};

// Gives the same save on every call, so that runs can be compared. Item 7999, for example, has
// count 49, state 1 and time 1750007999.
Save Example() {
    Save save;
    for (int i = 0; i < 8000; ++i)
        save.items.push_back(
            MakeShared<Item>(Item{i, i % 50, i % 3, 1'750'000'000 + i, 0.25f, true, "item_" + std::to_string(i)}));
    for (int i = 0; i < 200; ++i) save.currency[i] = i * i;
    return save;
}

void WriteSave(benchmark::State& state) {
    const Save save = Example();
    std::string bytes;
    for (auto _ : state) {
        // Emptied but in practice not released, so later passes write into memory that is already
        // there.
        bytes.clear();
        WriteMessagePack(bytes, TypeOf<Save>(), &save);
    }
    state.SetLabel(std::to_string(bytes.size() / 1000) + " KB, must stay below 2 ms");
}
BENCHMARK(WriteSave)->Unit(benchmark::kMillisecond);

void ReadSave(benchmark::State& state) {
    // Packed once before the loop, so that only the reading is timed.
    const std::string bytes = ToMessagePack(Example());
    for (auto _ : state) {
        // A fresh save in each pass; making and freeing it is part of the time.
        Save save;
        FromMessagePack(bytes, save);
        benchmark::DoNotOptimize(save);
    }
    state.SetLabel("must stay below 4 ms");
}
BENCHMARK(ReadSave)->Unit(benchmark::kMillisecond);

} // namespace
