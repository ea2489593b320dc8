/*
 * Feeds the inputs that libFuzzer makes up to one reader, chosen by name when the process starts.
 * The choice has to be made before the first input, which uses it unchecked, so an unknown or
 * absent name ends the process.
 */
#include "readers.h"

#include "engine/files/files.h"

#include <cstdio>
#include <cstdlib>
#include <cstring>

// What clang's libFuzzer calls. READER says which one; the first folder on the command line gets its seeds.
static const FuzzedReader* fuzzed;

extern "C" int LLVMFuzzerInitialize(int* argc, char*** argv) {
    const char* const name = std::getenv("READER");
    for (const FuzzedReader& reader : FuzzedReaders())
        if (name && std::strcmp(reader.name, name) == 0) fuzzed = &reader;
    if (!fuzzed) {
        std::fprintf(stderr, "READER has to be one of:");
        for (const FuzzedReader& reader : FuzzedReaders()) std::fprintf(stderr, " %s", reader.name);
        std::exit(2);
    }
    int number = 0;
    // An argument that begins with a dash is an option and no folder.
    if (*argc > 1 && (*argv)[1][0] != '-')
        for (const std::string& seed : fuzzed->seeds())
            engine::Files::Write((*argv)[1] + ("/seed" + std::to_string(number++)), seed, {.flush = false});
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const unsigned char* bytes, size_t count) {
    // The count is passed along because the bytes may hold zeros.
    fuzzed->read(std::string(reinterpret_cast<const char*>(bytes), count));
    return 0;
}
