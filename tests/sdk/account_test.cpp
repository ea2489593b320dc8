/*
 * Plays the account SDK against prepared server replies and checks the request bodies, the current
 * account and the results handed to callbacks. A test sets the reply for a path, calls Start() and
 * runs frames until the answer is there; Sent() then reads back what went out. AccountTest
 * prepares a guest for the init request, and OverlayTest adds a service whose windows stay open
 * because their canvas doesn't load. Replies must be set before the call that asks for them, and
 * StartAnew() drops the SDK from memory so that the next start depends on what was stored.
 */
#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "sdk/account/account_operations.h"
#include "sdk/account/auth_controller.h"
#include "sdk/account/session_saver.h"
#include "sdk/account/sign_in/login_service_controllers.h"
#include "sdk/account/switch_account_operation.h"
#include "sdk/account/user_apps_service.h"
#include "sdk/events/event_sender.h"
#include "sdk_test.h"
#include "services/sign_in/sign_in_services.h"

namespace {

// The guest has "on" false and no links, the registered account has "on" true. In the link "id" is
// 3 and "iid" is 77 on purpose: the two must differ for a test to tell which of them is compared.
constexpr const char* Guest = R"({"id": 5, "uid": 6, "tk": "t1", "cdate": 100, "on": false, "geo": "DE"})";
constexpr const char* Registered =
    R"({"id": 8, "uid": 9, "tk": "t8", "on": true, "email": "ann@home", "links": [{"id": "3", "type": "facebook", "iid": "77"}]})";

std::string Path(const char* method) { return std::string("account/v1/") + method; }

// As after the end of the process.
void StartAnew() {
    // What was stored outlives this, which is why the next init request can carry the token of the
    // account from before.
    CoreSDK::Forget();
    NativeCore::SetNative({});
}

// The constructor sets the reply to init before a test body runs, so a plain Start() ends with
// account 5. A test that wants another beginning replaces the reply first.
struct AccountTest : SdkTest {
    AccountTest() { Reply(Path("init"), Guest); }
    // Gives the body of the latest request to this path, or an empty string when there was none.
    // Earlier requests are overlooked here; their number comes from Asked().
    std::string Sent(const char* method) {
        const auto requests = Asked(Path(method));
        return requests.empty() ? "" : BodyOf(requests.back());
    }
    const Shared<Account>& account() { return QuillonId::CurrentAccount(); }
    // Runs one operation to its end and returns the type of its answer. The callback refers to
    // local variables, so the operation has to answer before this returns; the checks on the count
    // and on blocked events hold for each operation passed through here.
    QuillonIdResultType ResultOf(const std::function<void(Action<QuillonIdResult>)>& start) {
        std::optional<QuillonIdResult> result;
        int answers = 0;
        start(Action<QuillonIdResult>([&](const QuillonIdResult& r) { result = r, ++answers; }));
        EXPECT_TRUE(FramesUntil([&] {
            QuillonId::Close(); // the player makes no account where a window offers one
            return result.has_value();
        }));
        // A second answer would come late, so three more frames pass before the count is compared
        // with 1.
        Frame(3);
        EXPECT_EQ(answers, 1);
        EXPECT_FALSE(CoreInteractor::IsEventsBlocked());
        return result->type;
    }
};

} // namespace

TEST_F(AccountTest, AGuestIsKnownAgain) {
    int changes = 0;
    // The token of the SDK has to be in step with the account already when the event is raised,
    // not some frames later, so it is compared inside the handler.
    QuillonId::Service()->AccountChanged.Add([&] {
        ++changes;
        if (account()) {
            EXPECT_EQ(CoreSDK::GetCurrentToken(), account()->Token());
        }
    });
    ASSERT_TRUE(Start());
    EXPECT_EQ(Sent("init"), R"({"app":71,"p":0,"id":"device-77","f":true})");
    EXPECT_EQ(account()->Id(), 5);
    EXPECT_EQ(QuillonId::CountryCode(), "DE");
    EXPECT_EQ(changes, 2); // none at first, then the guest
    // The second start succeeds without asking the server again: the number of init requests stays
    // at 1.
    ASSERT_TRUE(Start());
    EXPECT_EQ(Asked(Path("init")).size(), 1u);

    StartAnew();
    Reply(Path("init"), "503 No"); // without a connection
    ASSERT_TRUE(Start());
    // The refused request doesn't fail the start, because an account was stored before. It is
    // marked as cached and keeps its token t1.
    EXPECT_TRUE(CoreSDK::IsInitialized() && account()->IsCached());
    EXPECT_EQ(account()->Token(), "t1");
    // The stored token now goes along as "tk", which the very first request didn't have.
    EXPECT_EQ(Sent("init"), R"({"app":71,"p":0,"id":"device-77","tk":"t1","f":true})");
}

// Without a stored account there is nothing to fall back on, so the start fails and leaves the SDK
// uninitialized. That failure isn't final: the same process can start again once the server
// answers.
TEST_F(AccountTest, AFirstStartWithoutAConnectionHasNoAccount) {
    Reply(Path("init"), "503 No");
    EXPECT_FALSE(Start());
    EXPECT_FALSE(CoreSDK::IsInitialized());
    EXPECT_FALSE(account());
    Reply(Path("init"), Guest);
    EXPECT_TRUE(Start());
    EXPECT_EQ(account()->Id(), 5);
}

TEST_F(AccountTest, TheStartWaitsThreeSecondsAtMost) {
    Reply(Path("init"), ""); // accepted, and never answered
    // Holds its reply back for 300 milliseconds of real time, so that the request can still be
    // under way while the frames below are run.
    LocalServer silent([](const std::string&) {
        std::this_thread::sleep_for(std::chrono::milliseconds(300));
        return LocalServer::Reply(Guest);
    });
    // Has to be set before Init, which sends its request to this address.
    ResourceManager::GetGeneralSettings()->GetCurrentEnvironmentSettings()->serverUrl = silent.Url();
    int goneOn = 0;
    std::optional<bool> answer;
    // Can be called from two sides, by the time running out and by the answer to Init. It passes
    // on just the first call, which is why goneOn rises by one and not by two.
    const Action<> once = BackofficeInitializer::NoLongerThanThat([&] { ++goneOn; });
    BackofficeInitializer().Init(Action<bool>([&](bool success) { answer = success, once(); }));
    // The limit lies between these two checks: after 29 frames nobody has gone on, after 32 the
    // wait is over.
    Frame(29);
    EXPECT_EQ(goneOn, 0);
    Frame(3);
    EXPECT_EQ(goneOn, 1);
    // The next step waits for the same request, whose time is over.
    const Action<> next = BackofficeInitializer::NoLongerThanThat([&] { ++goneOn; });
    // Two frames are enough here, since the waiting time is counted from the request and doesn't
    // begin anew for each step.
    Frame(2);
    EXPECT_EQ(goneOn, 2);
    ASSERT_TRUE(FramesUntil([&] { return answer.has_value(); }));
    EXPECT_TRUE(*answer && account());
    // The late answer has called once() again by now, and the count is still 2. The answer itself
    // isn't lost: the account is there.
    EXPECT_EQ(goneOn, 2);
}

TEST_F(AccountTest, ARegisteredAccountIsOnlyConfirmed) {
    Reply(Path("init"), Registered);
    ASSERT_TRUE(Start());
    // A login is recognized by the "iid" of its link, 77, and not by the link's own "id", 3.
    EXPECT_TRUE(account()->IsFacebookLinked("77"));
    EXPECT_FALSE(account()->IsFacebookLinked("3"));
    StartAnew();
    // This reply brings a new token and nothing else about the account. The email checked below
    // must therefore come from what was stored by the first start.
    Reply(Path("init"), R"({"c": true, "tk": "t9"})");
    int tokens = 0;
    QuillonId::Service()->TokenChanged.Add([&] { ++tokens; });
    ASSERT_TRUE(Start());
    // A registered account sends "f" as false, where the guest sent true.
    EXPECT_NE(Sent("init").find(R"("f":false)"), std::string::npos);
    EXPECT_EQ(tokens, 1);
    EXPECT_EQ(account()->Token(), "t9");
    EXPECT_EQ(account()->internalAccount.email, "ann@home");

    // The list starts with facebook 77. Adding the same link changes nothing, 78 with the same id
    // and type replaces it, and google is appended, which makes two links and not four.
    account()->AddSerice({"3", "facebook", "", "77"}); // there already
    account()->AddSerice({"3", "facebook", "", "78"}); // in its place
    account()->AddSerice({"4", "google", "", "1"});
    EXPECT_EQ(account()->internalAccount.links->size(), 2u);
    EXPECT_TRUE(account()->IsFacebookLinked("78") && account()->IsAnyGoogleSignInLinked());
}

TEST_F(AccountTest, TheFileKeepsWhoPlayedAndIsNobodyElsesBusiness) {
    // Puts an account and a broken list of emails under the preference keys. The storage takes the
    // account over and reports the broken text, and one unreadable entry doesn't cost the player
    // the other.
    engine::Preferences::SetText("quillon_id_current_account", R"({"id": 4, "uid": 4, "tk": "old"})");
    engine::Preferences::SetText("quillon_id_saved_emails", "{broken");
    {
        // Has to exist before the storage is made, because the constructor already logs the error.
        engine::ExpectedErrors errors;
        QuillonIdLocalStorage storage(true);
        EXPECT_TRUE(errors.Contains("Key:quillon_id_saved_emails"));
        EXPECT_EQ(storage.GetAccount()->Token(), "old");
        storage.AddSavedEmail("ann@home", "a");
        storage.AddSavedEmail("ben@home", "b");
        // An address is kept once, with its latest token: ann gets "a" and then "c", ben is
        // removed, and one entry with "c" is left.
        storage.AddSavedEmail("ann@home", "c");
        storage.RemoveSavedEmail("ben@home");
        storage.SaveCodeRequest(
            AuthCodeRequest("ann@home", "r1", AuthLinkToken{"facebook", "l1"}, 60).ToSavedCodeRequest());
    }
    // Once taken over, the account is removed from the preferences, so the file is the one place
    // that holds it.
    EXPECT_FALSE(engine::Preferences::Has("quillon_id_current_account"));
    const std::string path = folder + "/quillon/quillonid.data";
    // The address can't be read in the file as plain text, and the folder is open to its owner
    // alone.
    EXPECT_EQ(engine::Files::Read(path)->find("ann"), std::string::npos);
    EXPECT_EQ(std::filesystem::status(folder + "/quillon").permissions(), std::filesystem::perms::owner_all);
    {
        // A fresh object sees what the first one left in the file, including the link token inside
        // the code request.
        QuillonIdLocalStorage storage(true);
        EXPECT_EQ(storage.GetSavedEmailsCount(), 1);
        EXPECT_EQ(storage.GetSavedEmailToken("ann@home"), "c");
        EXPECT_EQ(AuthCodeRequest(*storage.GetCodeRequest()).linkToken->value, "l1");
        storage.RemoveAccount();
    }
    // Damaged: the last good copy is played on.
    Frame(2);
    // Overwrites the stored file behind the storage's back. The next constructor can't use it and
    // still finds the one saved email.
    engine::Files::Write(path, "damaged");
    QuillonIdLocalStorage storage(true);
    EXPECT_EQ(storage.GetSavedEmailsCount(), 1);
    EXPECT_EQ(QuillonIdLocalStorage(false).GetSavedEmailsCount(), 0); // the test environment's is another one
}

TEST_F(AccountTest, PlayedTimeIsToldUnderItsToken) {
    SessionSaver saver;
    // Builds the event of a finished session as the saver gets it, with the length in seconds
    // inside the nested JSON and the token it was played under.
    const auto finish = [&](const char* token, int seconds) {
        EventData event;
        event.currentToken = token;
        event.eventJson.eventName = "SessionFinished";
        event.eventJson.eventData.json = R"({"i": {"Duration": )" + std::to_string(seconds) + "}}";
        saver.OnEventDeleted(event);
    };
    // The sessions are added up per request: 200 + 100 + 0 gives a time of 300, and the count is 2
    // because a session of zero seconds isn't counted.
    finish("t1", 200); // before there is an account
    finish("t1", 100);
    finish("t1", 0);
    ASSERT_TRUE(Start());
    Reply(Path("session"), "503 No");
    // An empty event adds no time, but it gives the saver the occasion to send what has been
    // collected.
    saver.OnEventDeleted({});
    ASSERT_TRUE(FramesUntil([&] { return Asked(Path("session")).size() == 1; }));
    EXPECT_EQ(Sent("session"), R"({"tk":"t1","time":300,"count":2})");
    Reply(Path("session"), R"({"uid": 6, "ses": 150})");
    ASSERT_TRUE(FramesUntil([&] {
        saver.OnEventDeleted({}); // as soon as the first round is over
        return Asked(Path("session")).size() == 2;
    }));
    // Comes while the second request is on its way. The last body has 50 seconds and one session,
    // so new time isn't lost and the 300 from before aren't told again.
    finish("t1", 50);
    // The average is taken from "ses" in the reply, so this also waits until that reply has been
    // worked through.
    ASSERT_TRUE(FramesUntil([&] { return account()->internalAccount.averageSessionTime == 150; }));
    EXPECT_EQ(Sent("session"), R"({"tk":"t1","time":50,"count":1})");
}

TEST_F(AccountTest, OperationsAnswerOnce) {
    const auto link = [](Action<QuillonIdResult> done) { QuillonId::LinkFacebook("fb", done); };
    const auto restore = [](Action<QuillonIdResult> done) { QuillonId::RestoreAccount("shared", done); };
    const auto fast = [](Action<QuillonIdResult> done) { QuillonId::FastFacebookAuth("fb", done); };
    using enum QuillonIdResultType;
    // Even before the start an operation answers through its callback, with a result that names
    // the reason, so callers need no separate check.
    EXPECT_EQ(ResultOf(link), QuillonIdInitRequired);
    ASSERT_TRUE(Start());

    // A guest changes to the account that has the login, or stays.
    Reply(Path("facebook"), R"({"ltk": "l1"})");
    EXPECT_EQ(ResultOf(link), ServiceNotLinkedToAnyAccount);
    EXPECT_EQ(ResultOf(fast), ServiceNotLinkedToAnyAccount);
    EXPECT_EQ(account()->Id(), 5);
    EXPECT_EQ(Sent("facebook"), R"({"fb":"fb","app":71,"p":0,"tk":"t1"})");
    // The login belongs to an account now, so linking makes the guest 5 change over to account 8
    // instead of adding a link to the guest.
    Reply(Path("facebook"), Registered);
    EXPECT_EQ(ResultOf(link), Success);
    EXPECT_EQ(account()->Id(), 8);

    // A refusal is told by the code in its body: 6, 7 and 9 have results of their own, while 8
    // ends as InternalServerError. A reply without a readable body counts as NetworkError, even
    // when its status is 200.
    const struct {
        const char* reply;
        QuillonIdResultType result;
    } cases[] = {{"400 No\n{\"code\": 9}", ServiceAlreadyLinkedToAnotherUser},
                 {"400 No\n{\"code\": 6}", FacebookTokenIsNotValid},
                 {"401 No\n{\"code\": 7}", QuillonIdTokenExpired},
                 {"400 No\n{\"code\": 8}", InternalServerError},
                 {"500 No", NetworkError},
                 {"200 OK\n<html>", NetworkError}};
    for (const auto& [reply, result] : cases) {
        // The path is another one than before: the current account is registered, so the login is
        // linked to it and no longer used to look for an account.
        Reply(Path("facebook-link"), reply);
        EXPECT_EQ(ResultOf(link), result) << reply;
    }
    Reply(Path("facebook-link"), R"({"id": "3", "type": "facebook", "iid": "99"})");
    EXPECT_EQ(ResultOf(link), Success);
    EXPECT_TRUE(account()->IsFacebookLinked("99"));

    Reply(Path("shared"), Registered);
    EXPECT_EQ(ResultOf(restore), Success);
}

// ---- With windows that stay open

namespace {

// Stands for a window that is still loading: the promise of its canvas isn't resolved, so the
// overlay stays up until it is closed. When the connection is missing it answers for the player,
// with retry the first time and close from the second time on.
struct OpenOverlay : QuillonIdOverlay {
    OpenOverlay() : QuillonIdOverlay(false) {}
    Shared<Promise<Ref<CanvasWindow>>> LoadCanvas() override { return never; }
    void OpenNoConnectionWindow(Action<> retry, Action<> close) override { ++offline < 2 ? retry() : close(); }
    const Shared<Promise<Ref<CanvasWindow>>> never = MakeShared<Promise<Ref<CanvasWindow>>>();
    int offline = 0;
};

// Hands out the same overlay each time, so a test can read its offline count afterwards.
struct OpenFactory : QuillonIdOverlayFactory {
    Shared<QuillonIdOverlay> GetCurrentOverlay() override { return overlay; }
    Shared<OpenOverlay> overlay = MakeShared<OpenOverlay>();
};

struct ServiceFactory : QuillonIdFactory {
    Shared<QuillonIdOverlayFactory> CreateOverlayFactory() override { return windows; }
    Shared<OpenFactory> windows = MakeShared<OpenFactory>();
};

// Writes down what it is told as words in one string, so a test compares the order of the calls as
// well as their number. Take() empties the string, and the next comparison starts from nothing.
struct Listener : Watched, IQuillonIdOverlayListener, IAuthControllerListener {
    void OnOverlayClosed(bool isAccountSwitched) override { heard += isAccountSwitched ? "switched " : "closed "; }
    void OnOverlayError(const std::string& reason) override { heard += "error "; }
    void OnFacebookLoginRequired(Shared<IFacebookTokenCallback> callback) override { login(callback); }
    void OnFacebookUnlinked() override { heard += "unlinked "; }
    void OnGooglePlayGamesUnlinked() override {}
    void StartAuthLoading() override { heard += "loading "; }
    void FinishAuthLoading() override { heard += "loaded "; }
    void AuthSuccess() override { heard += "success "; }
    void SwitchRejected() override { heard += "rejected "; }
    void ServiceNotLinked(const AuthLinkToken& link) override { heard += "nobody's:" + link.value + " "; }
    std::string Take() { return std::exchange(heard, {}); }
    std::string heard;
    // Answers at once with the token "fb". A test replaces it to play a login that fails.
    std::function<void(Shared<IFacebookTokenCallback>)> login = [](const auto& callback) { callback->SendToken("fb"); };
};

struct View : Watched, IAuthView {
    void UpdateVisibility(bool) override {}
    void UpdateServiceButtonVisibility(const std::vector<std::string>& types) override { services = types; }
    void StartServiceAuthLoading(const std::string&) override {}
    void FinishServiceAuthLoading(const std::string&) override {}
    std::vector<std::string> services;
};

// The base constructor has set the guest's reply by now. The service is replaced here, before
// Start(), so that the SDK works with these windows from the beginning.
struct OverlayTest : AccountTest {
    OverlayTest() { QuillonId::OverrideService(MakeShared<QuillonIdService>(factory)); }
    OverlayController& overlay() { return *QuillonId::Service()->Overlay(); }
    const Shared<ServiceFactory> factory = MakeShared<ServiceFactory>();
    const Shared<Listener> listener = MakeShared<Listener>();
};

} // namespace

TEST_F(OverlayTest, SignsInWithTheSocialNetwork) {
    // Before the start there is nothing to show, and the listener hears an error instead of being
    // left without an answer.
    QuillonId::Show(listener);
    EXPECT_EQ(listener->Take(), "error ");
    ASSERT_TRUE(Start());
    QuillonId::Show(listener);
    EXPECT_TRUE(CoreInteractor::IsEventsBlocked());
    View view;
    AuthController controller(overlay(), &view, listener.get());
    controller.Enable();
    EXPECT_EQ(view.services, std::vector<std::string>{"facebook"});
    // Raises the click twice in a row by default. The expected texts have one "loading" each, so
    // the second click is ignored while the first is being worked on.
    const auto click = [&](int times = 2) {
        for (int i = 0; i < times; ++i) view.ConnectViaServiceButtonClickEvent.Raise("facebook");
        EXPECT_TRUE(FramesUntil([&] { return !controller.IsBusy(); }));
        return listener->Take();
    };
    // The four replies lead to four endings: a link token reports a login that is nobody's, an
    // empty object ends quietly, code 6 unlinks the login, and an account signs in.
    Reply(Path("facebook"), R"({"ltk": "l1"})");
    EXPECT_EQ(click(), "loading loaded nobody's:l1 ");
    Reply(Path("facebook"), "{}");
    EXPECT_EQ(click(), "loading loaded ");
    Reply(Path("facebook"), "400 No\n{\"code\": 6}");
    EXPECT_EQ(click(), "loading unlinked loaded ");
    Reply(Path("facebook"), Registered);
    EXPECT_EQ(click(), "loading loaded success ");
    EXPECT_EQ(account()->Id(), 8);

    // Offline the player may try again, and give up.
    listener->login = [](const auto& callback) { callback->SendError(); };
    EXPECT_EQ(click(1), "loading loaded ");
    // The window for a missing connection came twice: the first was answered with retry, which
    // failed again, and the second with close, which ended the loading.
    EXPECT_EQ(factory->windows->overlay->offline, 2);

    QuillonId::Show(listener); // it is open
    EXPECT_EQ(listener->Take(), "error ");
    // Closing twice is told once. It says "switched" because the account changed from 5 to 8 while
    // the overlay was open.
    QuillonId::Close();
    QuillonId::Close();
    EXPECT_EQ(listener->Take(), "switched ");
    EXPECT_FALSE(CoreInteractor::IsEventsBlocked());
    EXPECT_EQ(NativeCore::GetPreviousToken(), "t1");
}

TEST_F(OverlayTest, AFastLoginNeedsItsWindow) {
    ASSERT_TRUE(Start());
    Reply(Path("facebook"), R"({"ltk": "l1"})");
    const auto fast = [](Action<QuillonIdResult> done) { QuillonId::FastFacebookAuth("fb", done); };
    std::optional<QuillonIdResult> result;
    fast(Action<QuillonIdResult>([&](const QuillonIdResult& r) { result = r; }));
    // The first login has no answer yet: it waits for its window, whose canvas doesn't load.
    ASSERT_TRUE(FramesUntil([&] { return overlay().IsShown(); }));
    // Another one is answered all the same.
    std::optional<QuillonIdResult> second;
    fast(Action<QuillonIdResult>([&](const QuillonIdResult& r) { second = r; }));
    ASSERT_TRUE(FramesUntil([&] { return second.has_value(); }));
    EXPECT_EQ(second->type, QuillonIdResultType::ServiceNotLinkedToAnyAccount);
    EXPECT_TRUE(CoreInteractor::IsEventsBlocked()); // the first still goes on

    UserResponseData reply;
    reply.internalUserId = 9, reply.token = "t8";
    // Changes the account while the first login is still waiting. After Close() that login
    // succeeds with the new token t8, and events are let through again.
    overlay().SwitchAccount(reply);
    QuillonId::Close();
    ASSERT_TRUE(result);
    EXPECT_TRUE(result->IsSuccessful());
    EXPECT_EQ(result->account->Token(), "t8");
    EXPECT_FALSE(CoreInteractor::IsEventsBlocked());
}

TEST_F(OverlayTest, OtherSignInServicesGiveTheirTokens) {
    // Answers within the call itself, so the token can be read right after asking. The status can
    // be changed from outside to go through the outcomes.
    struct Google : SignIn::Google {
        bool IsConfigured() const override { return false; }
        void Configure(const std::string&) override {}
        void SignOut() override {}
        void Start(Action<Answer> answer) override { answer({status, "Ann", "code"}); }
        void Dispose() override {}
        int status = Success;
    };
    struct Games : SignIn::IGooglePlayGamesCommunicator {
        bool IsAuthenticated() const override { return isIn; }
        void SignOut() override { isIn = false; }
        void Authenticate(Action<SignIn::GooglePlaySignInStatus> callback) override {
            isIn = true;
            callback(SignIn::GooglePlaySignInStatus::Success);
        }
        std::string GetServerAuthCode() const override { return "play"; }
        std::string GetUserId() const override { return "1"; }
        bool isIn = false;
    };
    struct Apple : SignIn::Apple {
        void LoginWithAppleId(Action<Answer> answer) override { answer({"apple"}); }
    };
    struct Center : SignIn::GameCenter {
        bool IsSignedIn() const override { return true; }
        std::string UserName() const override { return "Ann"; }
        // The signature is there just for the kind that isn't deprecated, so the "s" in the
        // credentials below shows which kind was used.
        void GenerateIdentity(bool deprecated, Action<Identity> answer) override {
            Identity identity;
            if (!deprecated) identity.signature = "s";
            answer(identity);
        }
    };
    ASSERT_TRUE(Start());
    const auto google = MakeShared<Google>();
    SignIn::Google::Instance = google;
    SignIn::IGooglePlayGamesCommunicator::Instance = MakeShared<Games>();
    SignIn::Apple::Instance = MakeShared<Apple>();
    SignIn::GameCenter::Instance = MakeShared<Center>();
    // Puts token and status into one text, such as "code/0". It would stay "none" if the promise
    // weren't resolved at once, so these controllers are also checked for answering without a
    // frame.
    const auto tokenOf = [](ILoginServiceController& controller) {
        std::string token = "none";
        controller.GetLinkToken()->Done(
            [&](const SocialTokenResponse& r) { token = r.token + "/" + std::to_string(int(r.status)); });
        return token;
    };
    GoogleLoginServiceController googleLogin(overlay(), "client");
    EXPECT_EQ(tokenOf(googleLogin), "code/0");
    google->status = SignIn::Google::Canceled;
    EXPECT_EQ(tokenOf(googleLogin), "/1");
    // Any number other than success and cancel will do here; 12 ends as status 2, cancel as 1.
    google->status = 12;
    EXPECT_EQ(tokenOf(googleLogin), "/2");
    GooglePlayLoginServiceController play(overlay());
    // The first call signs in and gets the code. The second finds the player signed in already,
    // signs out and ends with status 4 and no token.
    EXPECT_EQ(tokenOf(play), "play/0");
    EXPECT_EQ(tokenOf(play), "/4"); // it signs out first
    AppleLoginServiceController apple(overlay());
    EXPECT_EQ(tokenOf(apple), "apple/0");
    GameCenterLoginServiceController center(overlay());
    const std::string credentials = R"({"name":"Ann","tid":{"id":"","key":"","sign":"s","salt":"","ts":0}})";
    EXPECT_EQ(tokenOf(center), credentials + "/0");
    bool done = false;
    center.LinkService(credentials)->Send()->Done([&] { done = true; });
    ASSERT_TRUE(FramesUntil([&] { return done; }));
    // Cutting off the first character removes the opening brace, so the credentials continue the
    // object that begins with "tk" and aren't nested in it.
    EXPECT_EQ(Sent("gamecenter-link"), R"({"tk":"t1",)" + credentials.substr(1));

    QuillonSettings::Instance()->IsGooglePlayAuthEnabled = true;
    EXPECT_EQ(AndroidSocialLoginService::CreateLoginControllers(overlay()).size(), 2u);
    // These instances are static and would outlast the test, so they are emptied for the tests
    // that follow.
    SignIn::Google::Instance = {};
    SignIn::IGooglePlayGamesCommunicator::Instance = {};
    SignIn::Apple::Instance = {};
    SignIn::GameCenter::Instance = {};
}

TEST_F(SdkTest, OpensOnlyPackages) {
    std::vector<std::string> opened;
    // Keeps the real handler, which is put back at the end; the replacement refers to the local
    // list and mustn't be called after this test.
    const auto before = std::exchange(engine::Device::openAddress, {});
    engine::Device::openAddress = [&](const std::string& address) { return opened.push_back(address), true; };
    LiftFinger();
    UserApplicationData app;
    // Just the first name has the form of a package. The others would bring a further parameter, a
    // space, nothing or a line break into the address, and neither service opens them.
    for (const char* package : {"com.other_game.b2", "x&id=evil", "a b", "", "a\nb"}) {
        app.platformId = package;
        AndroidUserAppsService().OpenApp(app);
        EditorUserAppsService().OpenApp(app);
    }
    EXPECT_EQ(opened,
              (std::vector<std::string>{"market://details?id=com.other_game.b2",
                                        "https://brookhollow.example/store/apps/details?id=com.other_game.b2"}));
    engine::Device::openAddress = before;
}
