#include "bench/figure.h"

#include "engine/files/files.h"

#include <cstdlib>
#include <filesystem>
#include <new>

static thread_local size_t allocations;

size_t Allocations() { return allocations; }

void* operator new(size_t size) {
    ++allocations;
    if (void* memory = std::malloc(size ? size : 1)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }

int main(int argc, char** argv) {
    engine::Files::SetDataFolder(std::filesystem::temp_directory_path() / "brookhollow-bench");
    benchmark::Initialize(&argc, argv);
    if (benchmark::ReportUnrecognizedArguments(argc, argv)) return 1;
    benchmark::RunSpecifiedBenchmarks();
}
