/*
 * Runs the game's services against a real valley in the same process, once in an orderly way and
 * once with thousands of random calls over a connection that loses things. Each callback gets a
 * counter from Asked, and the valley reports the secrets it sees into a set that a mutex guards.
 * At the end the counters must all stand at one, and no word of the log may be in that set.
 */
#include "sdk/account/account_operations.h"
#include "sdk/configs/remote_configs.h"
#include "sdk/events/custom_params.h"
#include "sdk/promo/promo.h"
#include "sdk_test.h"
#include "server/host/told.h"
#include "server/valley.h"
#include "services/native_core/local_native_interactor.h"

#include <set>

// The maker's services against the game's own server.
struct SdkAndValley : GameTest {
    SdkAndValley() {
        server::Options options;
        options.data = folder;
        options.seed = 1;
        options.clock = [] { return Clock::CalendarNow(); };
        // The valley's log is for trouble, so a single line in it fails the test.
        options.log = [](const std::string& line) { ADD_FAILURE() << line; };
        options.mail = [this](const std::string&, const std::string& digits, const auto&...) { lastDigits = digits; };
        // Tokens that begin with "real" are vouched for, and the whole token serves as the
        // person's id: "real3" and "real4" are two people.
        options.vouch = [](const std::string& token) -> std::optional<server::Options::Person> {
            if (!token.starts_with("real")) return {};
            return server::Options::Person{token, "Ann"};
        };
        options.hearsSecret = [this](const std::string& secret) {
            const std::lock_guard lock(mutex);
            secrets.insert(secret);
        };
        valley = std::make_unique<server::Valley>(options);
        ResourceManager::GetGeneralSettings()->GetCurrentEnvironmentSettings()->serverUrl = valley->Url();
        engine::Web::SetHome(valley->Url());
        engine::Web::SetReachable(true);
        engine::Device::SetUniqueId("device-77-secret");
        // The device's id is a secret from the start. This also keeps the set from being empty,
        // which SomeToken relies on when it takes one out.
        secrets.insert("device-77-secret");
        engine::Preferences::SetInt("QuillonLogs", 1);
        NativeCore::SetNative(MakeShared<LocalNativeInteractor>(folder + "/events"));
    }
    ~SdkAndValley() override {
        // These settings outlive the test, so they are put back for whichever comes next.
        QuillonDefaultLogger::SetEnabled(false);
        engine::Web::trouble = {};
        engine::Web::SetHome({});
        engine::Web::SetReachable({});
    }

    // One more who must be called exactly once.
    template <class... Args> Action<Args...> Asked() {
        // The callback keeps a position and not a pointer, since the vector moves its numbers as
        // it grows. A count rather than a flag shows a second answer, too.
        const size_t who = answers.size();
        answers.push_back(0);
        return Action<Args...>([this, who](Args...) { ++answers[who]; });
    }
    template <class T> void Send(const Shared<IServerRequest<T>>& request) { request->Send()->Done(Asked<>()); }
    std::string SomeToken() {
        const std::lock_guard lock(mutex);
        auto any = secrets.begin();
        // At most the first fifty in the set's order are drawn from, so calls keep meeting on the
        // same tokens however many there are by then.
        std::advance(any, Random::Range(0, int(std::min<size_t>(secrets.size(), 50))));
        return *any;
    }

    void CallSomething() {
        const auto& server = QuillonId::Service()->Server();
        const std::string person = "real" + std::to_string(Random::Range(0, 20)),
                          email = "ann" + std::to_string(Random::Range(0, 50)) + "@home.example";
        switch (Random::Range(0, 16)) {
        case 0:
            return BackofficeInitializer().Init(Asked<bool>());
        case 1:
            return QuillonId::RestoreAccount(SomeToken(), Asked<QuillonIdResult>());
        case 2:
            return QuillonId::LinkFacebook(person, Asked<QuillonIdResult>());
        case 3:
            return QuillonId::FastFacebookAuth(person, Asked<QuillonIdResult>());
        case 4:
            return QuillonId::LinkGooglePlay("code", Asked<QuillonIdResult>());
        case 5:
            return Promo::UsePromoCode(Random::Range(0, 2) ? "FROG" : "?", Asked<PromoResult>());
        case 6:
            // Fetches are counted only once the configs are set up. Each of those must bring one
            // FetchCompleted, which the test counts on the other side.
            if (!RemoteConfigs::IsInitialized()) return RemoteConfigs::Init();
            ++fetches;
            return RemoteConfigs::FetchConfigs({});
        case 7:
            return Send(server->Auth(email, "", SomeToken(), Random::Range(0, 2)));
        case 8:
            // Before the first letter the digits are "0", so the code sent is simply a wrong one.
            return Send(server->SubmitCode(SomeToken(), std::atoi(lastDigits.c_str()), Random::Range(0, 2)));
        case 9:
            return Send(server->GetMyUser(SomeToken(), Random::Range(0, 2)));
        case 10:
            return Send(server->LogOut(false));
        case 11:
            return Send(server->SaveSession(SomeToken(), 100, 1));
        case 12:
            return Send(server->ResendCode(SomeToken()));
        case 13:
            return QuillonId::Service()->RemoveAccount();
        default:
            return CoreSDK::SendEvent("Found", CustomParams());
        }
    }

    std::mutex mutex;
    std::set<std::string> secrets; // that the valley has seen
    std::string lastDigits = "0";
    std::vector<int> answers;
    int fetches = 0, fetched = 0;
    std::unique_ptr<server::Valley> valley;
};

TEST_F(SdkAndValley, HearWhatIsPlayed) {
    bool isReady = false;
    BackofficeInitializer().Init(Action<bool>([&](bool) { isReady = true; }));
    ASSERT_TRUE(FramesUntil([&] { return isReady; }));
    CoreInteractor::StartSession();
    CustomParams where;
    where.PutString("Room", "Attic");
    CoreSDK::SendEvent("Found", where);
    // The clock jumps instead of the test waiting; the 40 seconds come back below as the time
    // played, give or take two.
    Clock::Advance(40);
    CoreInteractor::FinishSession(true);

    // A second connection to the file that the valley writes. Reports and playing time arrive some
    // frames after the calls, so the test looks again each frame until the time is there.
    server::Database database(server::Sqlite(folder + "/valley.db"));
    std::string found;
    int64_t played = 0;
    const auto look = [&](server::Sql& sql) {
        found = server::Unfold(sql("select told from reports where name = 'Found'").Text()).dump();
        played = sql("select played from accounts").Int();
    };
    EXPECT_TRUE(FramesUntil([&] {
        database.Read(look);
        return played > 0;
    }));
    EXPECT_NE(found.find("Attic"), found.npos) << found;
    EXPECT_NEAR(double(played), 40, 2);
}

// Whatever the way there does to requests and answers, everybody who asked is answered once, and the log tells nobody's
// secrets.
TEST_F(SdkAndValley, AnswerOnceAndKeepSecrets) {
    engine::ExpectedErrors errors; // the log tells of each failure
    std::string log;
    const int listener = engine::Log::AddListener([&](const engine::LogLine& line) { log.append(line.text) += '\n'; });
    // A fixed seed draws the same calls in each run, so that a failure can be met again.
    Random::Seed(4711);
    engine::Web::trouble.lossy = 10;
    BackofficeInitializer().Init(Asked<bool>());
    RemoteConfigs::Service()->FetchCompleted.Add([this](ConfigResponse) { ++fetched; });
    for (int i = 0; i < 10'000; ++i) {
        CallSomething();
        // Four calls go out between frames, which leaves several requests on their way at once.
        if (i % 4 == 0) Frame();
        if (i % 500 == 0) log += errors.Take();
    }
    for (int i = 0; i < 400; ++i) { // longer than any request may take
        QuillonId::Close();         // the player makes no account where a window offers one
        Frame();
    }
    EXPECT_GT(answers.size(), 5000u);
    // A 0 is somebody who was forgotten and a 2 somebody who was told twice; either makes the
    // count of ones fall short.
    EXPECT_EQ(std::ranges::count(answers, 1), std::ssize(answers));
    EXPECT_EQ(fetched, fetches);
    EXPECT_FALSE(CoreInteractor::IsEventsBlocked());
    engine::Log::RemoveListener(listener);
    log += errors.Take();

    // All words of the log, as it writes values.
    const std::lock_guard lock(mutex);
    // The search below would also pass with no secrets or an empty log, so both must have come to
    // a good size first.
    EXPECT_GT(secrets.size(), 1000u);
    EXPECT_GT(log.size(), 100'000u);
    std::set<std::string> told;
    // Cuts the log at the signs that stand around values: "tk":"abc" gives the words tk and abc.
    // At the end find_first_of gives npos, which min turns into the log's size, and two signs in a
    // row give an empty word, which is passed over.
    for (size_t from = 0; from < log.size();) {
        const size_t to = std::min(log.find_first_of(" \"'\n,;(){}[]=:/", from), log.size());
        if (to > from && secrets.contains(log.substr(from, to - from))) told.insert(log.substr(from, to - from));
        from = to + 1;
    }
    EXPECT_EQ(told, std::set<std::string>());
}
