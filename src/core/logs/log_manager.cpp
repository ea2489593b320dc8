/*
 * Writes the main thread's log lines to log0.txt, keeps earlier ones under higher numbers and
 * uploads the files on request. Init moves the old files up before it opens the stream, and
 * OnEnabled registers Record, which filters, masks and writes each line. The stream pointer is the
 * switch they share: while it is null, as during an upload, Record drops what it gets. Upload
 * opens the stream again after the last file.
 */
#include "core/logs/log_manager.h"

#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/files/files.h"
#include "engine/text/format.h"
#include "engine/text/regex.h"
#include "engine/web/web.h"
#include "network/api/game_server_requests.h"
#include "network/server/game_server.h"

#include <filesystem>
#include <sys/stat.h>

namespace LogSystem {
namespace {

std::string Folder() { return engine::Files::DataFolder() + "/Logs"; }
std::string FileOf(int session) { return engine::Format("{0}/log{1}.txt", Folder(), session); }

// Keeps the name and masks the value: token=abc&x=1 becomes token=***&x=1, and Authorization:
// Bearer abc becomes Authorization: Bearer ***. The patterns are static, so that they are built
// once and not for each line.
std::string WithoutSecrets(std::string_view text) {
    // Quotes may be escaped, where one message tells of another.
    static const engine::Regex secret(
        R"re(((?:token|session|session_?id|secret|signature|authorization|receipt)\\*"?\s*[:=]\s*\\*"?)re"
        R"re((?:(?:bearer|session|facebook)\s+)?)[^\s"&,;}]+)re",
        engine::Regex::Case::Ignored);
    // A password may have blanks: it ends with its quotes, else with the parameter or the line.
    static const engine::Regex password(R"re((password\\*"?\s*[:=]\s*)(?:(\\*")[^\n]*?(?<!\\)(\2)|[^\n&]+))re",
                                        engine::Regex::Case::Ignored);
    // Begins only where a word does, or long texts would take minutes.
    static const engine::Regex mail(R"re((?<![\w.+-])[\w.+-]+@[\w-]+\.[\w.-]+)re");
    return mail.Replace(secret.Replace(password.Replace(text, "$1$2***$3"), "$1***"), "***");
}

} // namespace

void LogManager::Init() {
    Object().KeepAcrossScenes();
    start = Clock::RealNow();
    mainThread = std::this_thread::get_id();
    const auto settings = ResourceManager::GetResource<LogSettings>("LogSettings");
    if (!settings) {
        SetEnabled(false);
        return;
    }
    wantedKinds = settings->supportLogTypes;
    std::error_code ignored;
    std::filesystem::create_directories(Folder(), ignored);
    // Counts down so that each file moves to a number already vacated: with 3 sessions log2
    // becomes log3, log1 becomes log2 and log0 becomes log1, while the old log3 is overwritten.
    // Counting up would carry log0 through all the numbers and lose the others. A file that
    // doesn't exist yet only yields an ignored error.
    for (int session = settings->sessionsCount - 1; session >= 0; --session)
        std::filesystem::rename(FileOf(session), FileOf(session + 1), ignored);
    OpenStream();
    if (!settings->enable) SetEnabled(false);
}

LogManager::~LogManager() { CloseStream(); }

void LogManager::OnEnabled() {
    // Init may have opened it already.
    if (!stream) OpenStream();
    listener = Log::AddListener([this](const engine::LogLine& line) { Record(line); });
}

void LogManager::OnDisabled() {
    Log::RemoveListener(listener);
    CloseStream();
}

void LogManager::OpenStream() {
    CloseStream();
    // Appends, because one session can open the file several times, for instance after an upload,
    // and must keep what it wrote before.
    stream = std::fopen(FileOf(0).c_str(), "a");
    if (!stream) return;
    fchmod(fileno(stream), S_IRUSR | S_IWUSR);
    std::setvbuf(stream, nullptr, _IOLBF, BUFSIZ); // the last lines before a crash tell the most
}

void LogManager::CloseStream() {
    // Clears the pointer as it closes, so that a second call does nothing: OnDisabled and the
    // destructor may both come here.
    if (stream) std::fclose(std::exchange(stream, nullptr));
}

void LogManager::Record(const engine::LogLine& line) {
    struct Kind {
        int bit;
        const char* name;
    };
    constexpr Kind kinds[] = {{8, "Log"}, {4, "Warning"}, {1, "Error"}}; // as LogLevel counts them
    const Kind& kind = kinds[int(line.level)];
    // The thread is tested first, as the stream and wantedKinds are shared without a lock. With
    // wantedKinds 5, that is 4 + 1, warnings and errors pass, while information with its bit 8 is
    // dropped.
    if (std::this_thread::get_id() != mainThread || !stream || !(wantedKinds & kind.bit)) return;
    const std::string text = engine::Format("{3}\t{0} {1}\n{2}\n", kind.name, WithoutSecrets(line.text), line.stack,
                                            float(Clock::RealNow() - start));
    std::fwrite(text.data(), 1, text.size(), stream);
    constexpr long LargestFile = 16 << 20;
    if (std::ftell(stream) < LargestFile) return;
    std::error_code ignored;
    // The stream is still open and follows the renamed file. OpenStream then closes it, which puts
    // any buffered rest into log1, and begins a new log0.
    std::filesystem::rename(FileOf(0), FileOf(1), ignored); // the earlier session makes room
    OpenStream();
}

void LogManager::UploadToServer(Action<std::vector<std::string>> callback) {
    // Closing writes out the buffer, so that Upload reads log0 to its last line.
    CloseStream();
    StartRoutine(Upload(std::move(callback)));
}

Routine LogManager::Upload(Action<std::vector<std::string>> callback) {
    constexpr size_t MostBytes = 4 << 20; // the server takes no more
    constexpr double TimeOut = 60;
    std::vector<std::string> answers;
    for (const std::string& name : engine::Files::List(Folder())) {
        std::string content = engine::Files::Read(Folder() + "/" + name).value_or("");
        if (content.empty()) continue;
        // A file of 16 MiB loses its first 12.
        if (content.size() > MostBytes) content.erase(0, content.size() - MostBytes); // what happened last tells most
        Log::Info("Start loading logs on server " + name);
        engine::WebRequest request{.method = "PUT",
                                   .url = engine::Format("{0}v2/send/log/{1}_{2}",
                                                         ResourceManager::GetGeneralSettings()->GetBaseURL(),
                                                         GameServer::Instance().GetActualId(), name),
                                   .body = std::move(content),
                                   .timeout = TimeOut,
                                   .confidential = true};
        constexpr auto Session = GameServerAuthType::Session;
        // Without a session the file is sent all the same, just without this header.
        if (const auto* who = GameServer::Instance().GetCurrentCredentials(); who->IsAuthorized(Session))
            request.SetHeader("Authorization", who->GetAuthorizationString(Session));
        const engine::WebCall call = engine::Web::Send(std::move(request));
        while (!call.Done()) co_await NextFrame();
        // A file that failed leaves no entry, so there can be fewer answers than files, and their
        // positions don't tell which file is absent.
        if (call.Answer().networkError) continue;
        answers.push_back(call.Answer().body);
        Log::Info("End loading logs on server \n " + answers.back());
    }
    // Still runs with the stream closed, so what the callback logs at once isn't recorded.
    engine::Guard(this, [&] { callback(answers); });
    OpenStream();
    Log::Info("All logs loaded on server");
}

} // namespace LogSystem
