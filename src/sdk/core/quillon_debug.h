#pragma once
#include "prelude.h"

namespace QuillonSDK {

enum class QuillonLogType { Debug, Warning, Error };

struct IQuillonLogger {
    virtual ~IQuillonLogger() = default;
    virtual bool IsLogTypeAllowed(QuillonLogType logType) const = 0;
    virtual void Log(const std::string& category, const std::string& message) = 0;
    virtual void LogWarning(const std::string& category, const std::string& message) = 0;
    virtual void LogError(const std::string& category, const std::string& message) = 0;
};

// Writes into the engine's log, in pieces when a line is long. In a production build it is silent until it is switched
// on.
class QuillonDefaultLogger : public IQuillonLogger {
public:
    static constexpr size_t MAX_LOG_LENGTH = 900;
    using LogCallback = Action<std::string, std::string>; // the part of the log, the message
    static inline Event<std::string, std::string> LogDebugReceived, LogWarningReceived, LogErrorReceived;

    static bool IsEnabled();
    static void SetEnabled(bool value) { isEnabled = value; }
    bool IsLogTypeAllowed(QuillonLogType) const override { return IsEnabled(); }
    void Log(const std::string& category, const std::string& message) override;
    void LogWarning(const std::string& category, const std::string& message) override;
    void LogError(const std::string& category, const std::string& message) override;

private:
    static inline bool isEnabled = false;
};

// The log of the maker's services. A message may also be an operation that makes it, and then only runs when somebody
// wants the line. Tokens, codes, addresses of people and ids of devices are never part of one: records go through
// RecordStyle::Log.
class QuillonDebug {
public:
    static void SetCustomLogger(Shared<IQuillonLogger> customLogger);
    static void SetDefaultLogger() { SetCustomLogger(MakeShared<QuillonDefaultLogger>()); }
    static bool IsLogTypeAllowed(QuillonLogType type) { return Logger()->IsLogTypeAllowed(type); }
    static bool IsDebugLogAllowed() { return IsLogTypeAllowed(QuillonLogType::Debug); }
    static bool IsErrorLogAllowed() { return IsLogTypeAllowed(QuillonLogType::Error); }
    static bool IsEnabled() { return IsDebugLogAllowed() || IsErrorLogAllowed(); }

    template <class Message> static void LogDebug(const std::string& category, const Message& message) {
        Log(QuillonLogType::Debug, category, message);
    }
    template <class Message> static void LogWarning(const std::string& category, const Message& message) {
        Log(QuillonLogType::Warning, category, message);
    }
    template <class Message> static void LogError(const std::string& category, const Message& message) {
        Log(QuillonLogType::Error, category, message);
    }
    template <class Message> static void Log(QuillonLogType type, const std::string& category, const Message& message) {
        if (!IsLogTypeAllowed(type)) return;
        if constexpr (std::invocable<Message>)
            Write(type, category, message());
        else
            Write(type, category, message);
    }

private:
    static const Shared<IQuillonLogger>& Logger();
    static void Write(QuillonLogType type, const std::string& category, const std::string& message);
    static inline Shared<IQuillonLogger> logger;
};

} // namespace QuillonSDK
