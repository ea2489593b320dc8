/*
 * Turns each parser of outside data into a plain function from bytes to nothing, and lists these
 * functions with good inputs to start from. A call goes through Try, which swallows the errors
 * that mean a refusal, and then to the reader itself. Archives and assets are read from files, so
 * their bytes are first put into a folder that lives in memory. The first call of FuzzedReaders
 * also sets up the engine that the readers need.
 */
#include "readers.h"

#include "engine/app/app.h"
#include "engine/assets/asset_store.h"
#include "engine/assets/bundle_files.h"
#include "engine/base/log.h"
#include "engine/draw/png.h"
#include "engine/draw/texture_file.h"
#include "engine/files/files.h"
#include "engine/formats/records.h"
#include "game_classes.h"
#include "persistence/bundles/bundle_list.h"
#include "persistence/progress/progress_data.h"
#include "persistence/saves_data.h"
#include "support/zip.h"

#include <filesystem>

using engine::AssetStore;
using engine::Files::Write;

namespace {

// Files go through memory, not through the disk.
const std::string& Folder() {
    // Made on first use and removed with all its files when the process exits normally. The
    // process id in the name keeps fuzzers that run side by side apart. The path is initialised
    // before the constructor's body uses it, although it is declared below.
    static const struct Made {
        Made() { std::filesystem::create_directories(path); }
        ~Made() { std::filesystem::remove_all(path); }
        const std::string path = "/dev/shm/fuzz_" + std::to_string(getpid());
    } made;
    return made.path;
}

// Returns the full path. A later call with the same name writes over the file, so the inputs don't
// pile up.
std::string Put(const std::string& name, const std::string& bytes) {
    Write(Folder() + "/" + name, bytes, {.flush = false});
    return Folder() + "/" + name;
}

void ReadArchive(const std::string& bytes) {
    // Listing the names isn't enough, since each entry's own data is only tried by reading it.
    if (const auto files = engine::BundleFiles::Open({Put("x.zip", bytes)}))
        for (const std::string& name : files->Names()) files->Read(name);
}

void ReadBundleList(const std::string& bytes) { BundleList::Read(bytes); }

void ReadSave(const std::string& bytes) {
    SavesData save;
    engine::FromMessagePack(bytes, save);
    // Bytes can be well formed and still hold no progress, and then there is nothing to repair.
    if (!save.progress) return;
    save.Fix();
    save.Update();
    // The result is dropped. What matters is that a save made from odd input can still be written
    // after its repair.
    engine::ToMessagePack(save);
}

// The first byte says which kind of file it is.
constexpr const char* Kinds[] = {".json", ".xml",     ".clip", ".animator", ".figure",
                                 ".ogg",  ".texture", ".png",  ".atlas",    ".txt"};

void ReadAsset(const std::string& bytes) {
    if (bytes.empty()) return;
    // The remainder keeps any byte within the ten kinds: 13 gives 3, which is ".animator". The
    // cast comes first because char may be signed.
    const std::string kind = Kinds[uint8_t(bytes[0]) % std::size(Kinds)];
    const std::string file = Put("bundle/x" + (kind == ".texture" ? ".tex" : kind), bytes.substr(1));
    AssetStore::Open("fuzzed", Folder() + "/bundle");
    AssetStore::Get<engine::Asset>("fuzzed", "x");
    AssetStore::Close("fuzzed", AssetStore::Taken::Goes);
    // The name is x for all kinds, so a file left here would lie beside the next input of another
    // kind.
    engine::Files::Delete(file);
}

std::vector<std::string> AssetSeeds() {
    const auto source = [](const char* file) { return engine::Files::Read(SOURCE_DIR + std::string(file)).value(); };
    const auto text = [](const std::vector<uint8_t>& bytes) { return std::string(bytes.begin(), bytes.end()); };
    // 4 by 3 pixels of four bytes each make the 48 bytes.
    const engine::Pixels picture{4, 3, std::vector<uint8_t>(48, 200)};
    // Has to keep the order of Kinds, because the place in this list becomes the byte that picks
    // the kind.
    const std::string inOrder[] = {
        source("/content/settings/Products/EnergyDrink_1.json"),
        source("/content/builtin/system/NativeDialog.xml"),
        source("/content/base_ui/level/HudIn.clip"),
        source("/content/base_ui/level/booster.animator"),
        R"({"bones":[{"name":"root"}]})",
        source("/tests/engine/sounds/beep.ogg"),
        text(engine::WriteTexture(picture)),
        text(engine::WritePng(picture)),
        R"({"pages":["x.0.tex"],"sizes":[[16,8]],"sprites":{"a":{"page":0,"rect":[0,0,8,8],"size":[8,8],"offset":[0,0]}}})",
        "a note",
    };
    std::vector<std::string> seeds;
    // The size is taken before the seed is added, so the first one gets byte 0 and the last byte
    // 9.
    for (const std::string& bytes : inOrder) seeds.push_back(char(seeds.size()) + bytes);
    return seeds;
}

std::vector<std::string> SaveSeeds() {
    SavesData save;
    save.Fix();
    return {engine::ToMessagePack(save)};
}

// A reader refuses what it can't use by these errors; any other leaves the process.
template <void (*Read)(const std::string&)> void Try(const std::string& bytes) {
    engine::ExpectedErrors errors;
    try {
        Read(bytes);
    } catch (const engine::FormatError&) {
    } catch (const engine::NoneError&) {
    }
}

} // namespace

// The lambda runs once, on the first call, and registers the classes before any reader can be
// reached. The ones without captures turn into the plain function pointers that FuzzedReader
// holds.
const std::vector<FuzzedReader>& FuzzedReaders() {
    static const std::vector<FuzzedReader> readers = [] {
        engine::AddEngineClasses();
        AddGameClasses();
        engine::Log::PrintFrom(engine::LogLevel::Error);
        AssetStore::SetFolders({SOURCE_DIR "/content"});
        return std::vector<FuzzedReader>{
            {"archives", Try<ReadArchive>, [] { return std::vector{ZipOf("notes/a.txt", "a note")}; }},
            {"lists", Try<ReadBundleList>,
             [] {
                 return std::vector<std::string>{
                     R"({"data":{"main":{"base_ui":{"v":57,"fs":12,"crc":"00112233445566778899aabbccddeeff","isExist":true,)"
                     R"("qa":0},"old":12},"extra":{"old":{"s":"True","sn":"GardenScene"}}}})"};
             }},
            {"saves", Try<ReadSave>, SaveSeeds},
            {"assets", Try<ReadAsset>, AssetSeeds},
        };
    }();
    return readers;
}
