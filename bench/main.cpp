/*
 * Runs each benchmark in a child process of its own and prints the results as one table. The
 * program first starts itself again with --list to learn the names that match the filter, then
 * forks once for each name and waits for that child before the next. It returns 0 only if there
 * was at least one name and none failed. The global operator new is replaced by one that counts,
 * so that benchmarks can compare Allocations() before and after.
 */
#include "engine/files/files.h"

#include "bench/figure.h"

#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <new>
#include <sys/wait.h>
#include <unistd.h>

// One count per thread: what workers allocate meanwhile doesn't show in the measuring thread's
// figure.
static thread_local size_t allocations;

size_t Allocations() { return allocations; }

void* operator new(size_t size) {
    ++allocations;
    // malloc(0) may return null, which would be taken for a lack of memory here.
    if (void* memory = std::malloc(size ? size : 1)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }

namespace {

// The benchmark library has renamed it.
bool HasFailed(const auto& run) {
    if constexpr (requires { run.skipped; })
        return run.skipped;
    else
        return run.error_occurred;
}

// Only the lines of the figures, so that those of many processes make one table.
struct Lines : benchmark::ConsoleReporter {
    // With printed_header_ set, the base class prints no heading; main prints one for all
    // processes, whose %-52s must match the width here.
    Lines() : ConsoleReporter(OO_None) {
        printed_header_ = true;
        name_field_width_ = 52;
    }
    // The library runs the benchmarks only if this returns true.
    bool ReportContext(const Context&) override { return true; }
    void PrintRunData(const Run& run) override {
        failed |= HasFailed(run);
        ConsoleReporter::PrintRunData(run);
    }
    bool failed = false;
};

std::vector<std::string> WantedNames() {
    // The second process gets no argument but --list; the library takes the filter's default from
    // this variable.
    setenv("BENCHMARK_FILTER", benchmark::GetBenchmarkFilter().c_str(), 1);
    // The number rather than "self", which would mean the shell that popen starts.
    FILE* list = popen(("/proc/" + std::to_string(getpid()) + "/exe --list").c_str(), "r");
    std::vector<std::string> names;
    for (char name[200]; list && std::fscanf(list, "%199s", name) == 1;) names.push_back(name);
    if (list) pclose(list);
    return names;
}

// In a process and a data folder of its own: none finds what another has read, made or saved.
bool RunAlone(const std::string& name) {
    // Named before the fork, so parent and child agree on the folder; the children come one at a
    // time and can share the name.
    const auto data = std::filesystem::temp_directory_path() / ("brookhollow-bench-" + std::to_string(getpid()));
    if (fork() == 0) {
        engine::Files::SetDataFolder(data);
        Lines lines;
        benchmark::RunSpecifiedBenchmarks(&lines, "^" + name + "$");
        std::exit(lines.failed);
    }
    // Not zero after a failed benchmark, and also when a signal ended the child.
    int status = 0;
    wait(&status);
    std::filesystem::remove_all(data);
    if (status) std::printf("%s failed\n", name.c_str());
    std::fflush(stdout);
    return status == 0;
}

} // namespace

int main(int argc, char** argv) {
    const bool lists = argc == 2 && argv[1] == std::string_view("--list");
    // A writable array, as argv holds char* and not const char*.
    char listTests[] = "--benchmark_list_tests";
    if (lists) argv[1] = listTests;
    benchmark::Initialize(&argc, argv);
    if (benchmark::ReportUnrecognizedArguments(argc, argv)) return 1;
    if (lists) return benchmark::RunSpecifiedBenchmarks() == 0;

    const std::vector<std::string> names = WantedNames();
    std::printf("%-52s %13s %15s %12s\n", "", "time", "this thread", "iterations");
    // Text left in the buffer would be copied by fork and printed by the child as well.
    std::fflush(stdout);
    bool fine = !names.empty();
    // &= doesn't stop at a failure, so the remaining benchmarks still run.
    for (const std::string& name : names) fine &= RunAlone(name);
    return !fine;
}
