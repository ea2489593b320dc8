#pragma once
#include <functional>
#include <string>
#include <string_view>

namespace engine {

enum class LogLevel { Info, Warning, Error };

struct LogLine {
    LogLevel level;
    std::string_view text;
    std::string_view stack; // where an error came from, or empty
};

// The engine's log. Safe to call from worker threads; listeners are called one at a time, on the thread that logs.
namespace Log {
void Info(std::string_view text);
void Warning(std::string_view text);
void Error(std::string_view text, std::string_view stack = {});

// A listener sees every line after it was printed. Returns an id for RemoveListener.
int AddListener(std::function<void(const LogLine&)> listener);
void RemoveListener(int id);
// Lines below this level aren't printed (listeners still see them).
void PrintFrom(LogLevel level);
} // namespace Log

// While one of these lives, errors are kept instead of printed: for tests that expect them.
class ExpectedErrors {
public:
    ExpectedErrors();
    ~ExpectedErrors();
    ExpectedErrors(const ExpectedErrors&) = delete;

    // All errors so far, one a line; asking forgets them.
    std::string Take();
    bool Contains(std::string_view part) const;

private:
    friend void Log::Error(std::string_view, std::string_view);
    ExpectedErrors* outer;
    std::string text;
};

} // namespace engine
