/*
 * Checks the log files of the game: their rotation at each start, the filter by kind, the masking
 * of secrets and the upload. Start replaces the LogManager as a restart would, Log writes through
 * it, and Session reads a file back by number. Number 0 is the running session, and higher numbers
 * are older ones.
 */
#include "core/logs/log_manager.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "network/server/game_server_account.h"
#include "support/game_test.h"
#include "support/local_server.h"

#include <sys/stat.h>

using LogSystem::LogManager;

namespace {

struct LogsTest : GameTest {
    LogsTest() { settings = ResourceManager::GetResource<LogSystem::LogSettings>("LogSettings"); }
    std::string Session(int number) {
        // "(none)" tells a missing file from an empty one, which reads as "".
        return engine::Files::Read(folder + "/Logs/log" + std::to_string(number) + ".txt").value_or("(none)");
    }
    // As at the next start of the game.
    void Start() {
        // The old manager has to be gone first, since rotation happens when a new one is created.
        if (LogManager::HasInstance()) LogManager::Instance()->Object().DestroyNow();
        LogManager::CreateInstance(false);
    }
    Ref<LogSystem::LogSettings> settings;
};

} // namespace

TEST_F(LogsTest, KeepsTheLastSessions) {
    // The count covers past sessions, not the running one. After five starts, log0 is the new one,
    // log1 holds "four", log2 holds "three", and older ones are deleted.
    settings->sessionsCount = 2;
    for (const char* text : {"one", "two", "three", "four"}) {
        Start();
        Log::Info(text);
    }
    Start();
    EXPECT_EQ(Session(0), "");
    EXPECT_NE(Session(1).find("\tLog four\n"), std::string::npos);
    EXPECT_NE(Session(2).find("\tLog three\n"), std::string::npos);
    EXPECT_EQ(Session(3), "(none)");
}

TEST_F(LogsTest, RecordsOnlyTheWantedKinds) {
    // With this value warnings are written and infos are left out.
    settings->supportLogTypes = 4;
    Start();
    Log::Info("info");
    Log::Warning("warned");
    EXPECT_NE(Session(0).find("Warning warned"), std::string::npos);
    EXPECT_EQ(Session(0).find("info"), std::string::npos);
}

TEST_F(LogsTest, HoldsNoSecretsAndIsPrivate) {
    Start();
    Log::Info(R"(login {"session_token":"abc123","level":7} Authorization: Bearer xyz9 for rowan@example.org)");
    Log::Info("Authorization: Session pqr5, sessionId=stu6");
    // JSON inside a JSON string has its quotes escaped, so the masking must recognise \" around
    // names and values too.
    Log::Info(R"(answer "{\"token\":\"vwx7\"}")");
    // The quoted password contains escaped quotes and must be hidden up to its real end. The
    // unquoted one contains a space and ends at the &, so next=1 stays readable.
    Log::Info(R"({"password":"open \"dear\" sesame","day":3} password=two halves&next=1)");
    const std::string text = Session(0);
    EXPECT_NE(text.find(R"("day":3} password=***&next=1)"), std::string::npos) << text;
    for (const char* secret : {"dear", "sesame", "halves", "abc123", "xyz9", "rowan", "pqr5", "stu6", "vwx7"})
        EXPECT_EQ(text.find(secret), std::string::npos) << text;
    // Masking must spare the harmless neighbours, or the log would be useless for finding errors.
    EXPECT_NE(text.find("\"level\":7"), std::string::npos);
    struct stat file {};
    ASSERT_EQ(stat((folder + "/Logs/log0.txt").c_str(), &file), 0);
    // The mask leaves just the permission bits; 0600 lets the owner read and write and nobody
    // else.
    EXPECT_EQ(file.st_mode & 0777, 0600u);
}

TEST_F(LogsTest, LongLinesCostNoTime) {
    Start();
    std::string text;
    while (text.size() < 100'000) text += "a.";
    const auto start = std::chrono::steady_clock::now();
    Log::Info(text + " token=yz8");
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(5)); // it once took minutes
    EXPECT_EQ(Session(0).find("yz8"), std::string::npos);
}

TEST_F(LogsTest, SendsWhatIsThere) {
    std::vector<std::string> requests;
    LocalServer server([&](const std::string& request) {
        requests.push_back(request);
        return LocalServer::Reply("thanks");
    });
    ResourceManager::GetGeneralSettings()->GetCurrentEnvironmentSettings()->serverUrl = server.Url();
    GameServer::Instance().CurrentAccount()->Id = "42";
    GameServer::Instance().CurrentAccount()->SetLinked("signed");
    Start();
    Log::Info("help");
    // An empty file is skipped, so a single request is expected although two logs exist.
    engine::Files::Write(folder + "/Logs/log1.txt", "");
    std::optional<std::vector<std::string>> answers;
    engine::ExpectedErrors errors;
    LogManager::Instance()->UploadToServer([&](std::vector<std::string> all) {
        answers = all;
        // The listener's error has to be caught and reported by the manager. Logging goes on
        // afterwards, as "later" shows.
        throw std::runtime_error("nobody listens");
    });
    // Written between the start of the upload and its answer, this line doesn't remain in the log
    // once the upload is done.
    Log::Info("lost");
    ASSERT_TRUE(FramesUntil([&] { return answers.has_value(); }));
    EXPECT_EQ(answers, std::vector<std::string>{"thanks"});
    ASSERT_EQ(requests.size(), 1u);
    // rfind with position 0 tests only the beginning. The name sent is made of the account's Id
    // and the file's own name.
    EXPECT_EQ(requests[0].rfind("PUT /v2/send/log/42_log0.txt ", 0), 0u);
    EXPECT_NE(requests[0].find("help"), std::string::npos);
    EXPECT_NE(requests[0].find("Authorization: Session signed"), std::string::npos);
    Log::Info("later");
    EXPECT_EQ(Session(0).find("lost"), std::string::npos);
    EXPECT_NE(Session(0).find("later"), std::string::npos);
    EXPECT_TRUE(errors.Contains("nobody listens"));
}
