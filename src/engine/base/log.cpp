/*
 * Sends each line to stderr and then to the listeners, all under one mutex, so lines from several
 * threads don't mix. Errors take another way while an ExpectedErrors lives: they are added to its
 * text and go no further.
 */
#include "engine/base/log.h"

#include <algorithm>
#include <cstdio>
#include <mutex>
#include <vector>

namespace engine {
namespace {

struct Listener {
    int id;
    std::function<void(const LogLine&)> call;
};

// Recursive, because Write calls listeners with the lock held, and one that logs in turn would
// otherwise block on its own thread.
std::recursive_mutex mutex;
std::vector<Listener> listeners;
int lastId = 0;
LogLevel printFrom = LogLevel::Info;
// The innermost collector, or null; it is shared by all threads, so a worker's errors land there
// too.
ExpectedErrors* expected = nullptr;

void Write(LogLevel level, std::string_view text, std::string_view stack = {}) {
    static const char* const marks[] = {"", "warning: ", "error: "};
    if (level >= printFrom) {
        // The length is passed along because a string_view needn't end in a zero byte.
        std::fprintf(stderr, "%s%.*s\n", marks[int(level)], int(text.size()), text.data());
        if (!stack.empty()) std::fprintf(stderr, "    %.*s\n", int(stack.size()), stack.data());
    }
    const LogLine line{level, text, stack};
    for (size_t i = 0; i < listeners.size(); ++i) listeners[i].call(line);
}

} // namespace

void Log::Info(std::string_view text) {
    std::lock_guard lock(mutex);
    Write(LogLevel::Info, text);
}

void Log::Warning(std::string_view text) {
    std::lock_guard lock(mutex);
    Write(LogLevel::Warning, text);
}

void Log::Error(std::string_view text, std::string_view stack) {
    std::lock_guard lock(mutex);
    if (expected) {
        expected->text.append(text).append("\n");
        return;
    }
    Write(LogLevel::Error, text, stack);
}

int Log::AddListener(std::function<void(const LogLine&)> listener) {
    std::lock_guard lock(mutex);
    listeners.push_back({++lastId, std::move(listener)});
    return lastId;
}

void Log::RemoveListener(int id) {
    std::lock_guard lock(mutex);
    std::erase_if(listeners, [id](const Listener& l) { return l.id == id; });
}

void Log::PrintFrom(LogLevel level) { printFrom = level; }

ExpectedErrors::ExpectedErrors() {
    std::lock_guard lock(mutex);
    // Collectors nest like a stack: each remembers the one before it and puts it back when it
    // ends, so they must end in reverse order.
    outer = std::exchange(expected, this);
}

ExpectedErrors::~ExpectedErrors() {
    std::lock_guard lock(mutex);
    expected = outer;
}

std::string ExpectedErrors::Take() {
    std::lock_guard lock(mutex);
    return std::exchange(text, {});
}

bool ExpectedErrors::Contains(std::string_view part) const {
    std::lock_guard lock(mutex);
    return text.find(part) != std::string::npos;
}

} // namespace engine
