/*
 * Sends the SDK's messages to the chosen logger, or to a default one that writes them into the
 * engine's log in pieces. QuillonDebug::Log asks the logger for leave before it makes the text and
 * calls Write.
 */
#include "sdk/core/quillon_debug.h"

#include "engine/text/format.h"
#include "sdk/core/quillon_settings.h"

namespace QuillonSDK {

// Calls `write` with each piece, as the engine's log cuts off what is longer.
template <class F> static void InPieces(const std::string& category, std::string_view message, F write) {
    constexpr size_t most = QuillonDefaultLogger::MAX_LOG_LENGTH;
    const char* before = "";
    // A message of 2000 characters gives pieces of 900, 900 and 200, with "..." at each cut; one
    // of exactly 900 stays whole. The limit counts the message only, so the category and the dots
    // come on top.
    for (; message.size() > most; message.remove_prefix(most), before = "... ")
        write(engine::Format("[QUILLON_{0}] {1}{2} ...", category, before, message.substr(0, most)));
    write(engine::Format("[QUILLON_{0}] {1}{2}", category, before, message));
}

bool QuillonDefaultLogger::IsEnabled() { return isEnabled || !QuillonSettings::Instance()->IsProduction; }

void QuillonDefaultLogger::Log(const std::string& category, const std::string& message) {
    if (!IsEnabled()) return;
    // Listeners get the message whole, before it is cut up.
    LogDebugReceived.Raise(category, message);
    InPieces(category, message, [](const std::string& line) { engine::Log::Info(line); });
}

void QuillonDefaultLogger::LogWarning(const std::string& category, const std::string& message) {
    if (!IsEnabled()) return;
    LogWarningReceived.Raise(category, message);
    InPieces(category, message, [](const std::string& line) { engine::Log::Warning(line); });
}

void QuillonDefaultLogger::LogError(const std::string& category, const std::string& message) {
    if (!IsEnabled()) return;
    LogErrorReceived.Raise(category, message);
    InPieces(category, message, [](const std::string& line) { engine::Log::Error(line); });
}

void QuillonDebug::SetCustomLogger(Shared<IQuillonLogger> customLogger) {
    // Thrown before the change, so the logger in use stays.
    if (!customLogger) throw std::invalid_argument("Argument cannot be null");
    logger = std::move(customLogger);
}

const Shared<IQuillonLogger>& QuillonDebug::Logger() {
    if (!logger) SetDefaultLogger();
    return logger;
}

void QuillonDebug::Write(QuillonLogType type, const std::string& category, const std::string& message) {
    // Uses `logger` without a test for null: Log has asked IsLogTypeAllowed before, and that makes
    // the default one if there is none.
    if (type == QuillonLogType::Debug)
        logger->Log(category, message);
    else if (type == QuillonLogType::Warning)
        logger->LogWarning(category, message);
    else
        logger->LogError(category, message);
}

} // namespace QuillonSDK
