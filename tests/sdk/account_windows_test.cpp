/*
 * Goes through the account windows as a player does: it waits until a window is open, taps buttons
 * by their names and reads the texts shown. The first test takes OverlayNavigation alone, with
 * states whose leaving is finished by hand. AccountWindows then runs the SDK in a scene with
 * prepared replies, and the last test taps at random inside the whole game. Windows open and close
 * over several frames, so Comes() has to be awaited before a button is tapped.
 */
#include "engine/input/input.h"
#include "engine/text/format.h"
#include "game_with_server.h"
#include "sdk/account/switch_account_operation.h"
#include "sdk/overlays/account/login_windows.h"
#include "sdk/overlays/account/overlay_controller.h"
#include "sdk/overlays/account/quillon_id_overlay_manager.h"
#include "sdk/overlays/account/service_windows.h"
#include "sdk/overlays/framework/overlay_texts.h"
#include "sdk/overlays/localization_manager.h"
#include "sdk_test.h"

#include <random>

namespace {

// ---- One state at a time

struct Trip {
    // Collects the letter of a state when it is entered and a '-' when it is told to leave.
    std::string heard;
};
// Leaving takes until the test resolves the exit promise, so a test can ask for other states in
// the meantime.
struct Place : IOverlayState<Trip> {
    explicit Place(char name) : name(name) {}
    void OnEnterState(Trip& trip) override {
        (now = &trip)->heard += name;
        // Made anew on each entry, because a promise that was resolved at the last leaving would
        // let the state go at once.
        exit = MakeShared<Promise<>>();
    }
    void OnExitState() override { now->heard += '-'; }
    const Shared<Promise<>>& GetExitPromise() const override { return exit; }
    const char name;
    Trip* now = nullptr;
    Shared<Promise<>> exit;
};

} // namespace

TEST(OverlayNavigation, CantBeLedAstray) {
    Trip trip;
    OverlayNavigation<Trip> navigation(trip);
    const auto a = MakeShared<Place>('a'), b = MakeShared<Place>('b'), c = MakeShared<Place>('c');
    navigation.Start(a);
    navigation.Transition(b); // a leaves
    // While a is leaving, the latest wish counts. Once a has gone c is entered, and b is left out
    // without ever being started.
    navigation.Transition(c); // another tap, before b was there
    EXPECT_EQ(trip.heard, "a-");
    a->exit->Resolve();
    EXPECT_EQ(trip.heard, "a-c");
    navigation.Transition(a);
    // Stopping drops the change that was waiting: c has been told to leave, but a isn't entered
    // when c's promise is resolved.
    navigation.Stop();
    c->exit->Resolve();
    EXPECT_EQ(trip.heard, "a-c-");
    // After the stop this has no effect; it takes Start() to go on. The text therefore gains one
    // 'b' from the start, then '-' and 'b' from the change to itself, which leaves and enters like
    // any other.
    navigation.Transition(b);
    navigation.Start(b);
    navigation.Transition(b); // back to itself
    b->exit->Resolve();
    EXPECT_EQ(trip.heard, "a-c-b-b");
}

// ---- Windows

namespace {

// Starts the engine with the scene world, clears input left by other tests and sets the language
// to English, since the tests compare whole sentences.
struct AccountWindows : SdkTest {
    AccountWindows() {
        engine::StartEngine(world);
        engine::Input::Reset();
        LocalizationManager::UpdateLanguage("EN");
        Reply("account/v1/init", R"({"id": 5, "uid": 6, "tk": "t1", "cdate": 100, "on": false})");
    }
    // The player reads what is written, and answers.
    template <class T> Ref<T> Comes() {
        // Searches again in each frame, because the overlay and its window appear some time after
        // they were asked for. An open window isn't enough: its opening animation must have ended
        // too.
        Ref<T> window;
        EXPECT_TRUE(FramesUntil([&] {
            window = world.Find("AccountOverlay") ? world.Find("AccountOverlay")->GetInChildren<T>() : Ref<T>();
            return window && window->IsOpen() && window->GetOpenAnimationPromise()->State() == PromiseState::Resolved;
        }));
        return window;
    }
    // Finds the button by its name in the window's scene, so renaming it there breaks the tests
    // that tap it.
    void Tap(const Component& window, const char* button) {
        window.Object().FindBelow(button)->Get<engine::Button>()->Click();
    }
    OverlayController& overlay() { return *QuillonId::Service()->Overlay(); }
};

// Stands for a game that describes its own progress, here with a single property. Without a
// connection it reports an error instead, and the account can't be compared.
struct TwoSteps : ITwoStepRegistrationListener {
    void OnUserProgressRequired(const std::string&, Shared<ICustomUserProgressCallback> callback) override {
        if (isOnline)
            callback->SendProgress({"Ann", false, {{"Day", "31"}}});
        else
            callback->SendNetworkError();
    }
    bool isOnline = true;
};

} // namespace

TEST_F(AccountWindows, TellWhatWentWrong) {
    ASSERT_TRUE(Start());
    QuillonId::Show({});
    Comes<EmailOrFacebookWindow>();
    std::string heard;
    // Sends one request and notes in which order its promises are resolved. The error comes first,
    // and the result follows when the window that tells of it has been closed.
    const auto ask = [&] {
        heard.clear();
        const auto request =
            overlay().CreateServerRequestController(QuillonId::Service()->Server()->ResendCode("r"), "resendCode");
        request.ErrorPromise->Done([&] { heard += "error "; });
        request.ResultPromise->Done([&] { heard += "done "; });
    };
    const auto hears = [&](const std::string& what) { return FramesUntil([&] { return heard == what; }); };
    const std::string path = "account/v1/resend";

    // Code 30 opens no window, so both promises are resolved without a tap. Code 3 shows a text of
    // its own and waits for the player.
    Reply(path, "400 No\n{\"code\": 30}");
    ask();
    EXPECT_TRUE(hears("error done ")); // without a word
    Reply(path, "400 No\n{\"code\": 3}");
    ask();
    const auto error = Comes<ErrorWindow>();
    EXPECT_EQ(error->Object().FindBelow("title")->Get<engine::Text>()->GetText(), "Not these digits");
    EXPECT_EQ(heard, "error ");
    Tap(*error, "closeButton");
    EXPECT_TRUE(hears("error done "));
    Reply(path, "400 No\n{\"code\": 77}");
    ask();
    Comes<ErrorWindow>();
    // The window from before is used again, so the earlier reference shows the new text. A code
    // without a text of its own gets the general sentence with its number, 77.
    EXPECT_EQ(error->Object().FindBelow("sentence")->Get<engine::Text>()->GetText(),
              "Nobody at the counter knows why. On the envelope it says 77.");
    engine::Input::FeedKey(engine::Key::Back, true); // only this window
    EXPECT_TRUE(hears("error done "));
    engine::Input::FeedKey(engine::Key::Back, false);
    EXPECT_TRUE(overlay().IsShown());

    Reply(path, "503 Later");
    ask();
    const auto offline = Comes<NoConnectionWindow>();
    // The new reply must be in place before the tap, because retry sends the request at once. As
    // it succeeds, no error is heard from the first attempt.
    Reply(path, "{}");
    Tap(*offline, "retryButton");
    EXPECT_TRUE(hears("done "));
    Reply(path, "503 Later");
    ask();
    Comes<NoConnectionWindow>();
    // Closing everything while the offline window waits still resolves both promises, so the
    // caller isn't left hanging.
    QuillonId::Close(); // whoever waits isn't forgotten
    EXPECT_TRUE(hears("error done "));
}

TEST_F(AccountWindows, LetThePlayerCompareWhereAGameWantsThat) {
    ASSERT_TRUE(Start());
    const auto steps = MakeShared<TwoSteps>();
    QuillonId::Show({}, steps);
    Comes<EmailOrFacebookWindow>();
    UserResponseData reply;
    // With a continue token the change of account isn't finished yet: the player has to approve it
    // first. The email appears in the title of the window.
    reply.internalUserId = 9;
    reply.continueToken = "c1";
    reply.email = "ann@home";
    std::string what;
    // The operation ends in one of three ways, and each writes its own word, so the text also
    // shows if a wrong one was taken.
    const auto start = [&] {
        what.clear();
        const auto operation = SwitchAccountOperation::Start(overlay(), reply);
        operation->ErrorPromise->Done([&] { what = "error"; });
        operation->ApprovePromise->Done([&] { what = "approved"; });
        operation->RejectPromise->Done([&] { what = "rejected"; });
    };
    const auto becomes = [&](const char* wanted) { return FramesUntil([&] { return what == wanted; }); };
    steps->isOnline = false;
    start();
    Tap(*Comes<NoConnectionWindow>(), "closeButton");
    EXPECT_TRUE(becomes("error"));
    steps->isOnline = true;
    start();
    const auto sync = Comes<SyncAccountWindow>();
    EXPECT_EQ(sync->Object().FindBelow("titleText")->Get<engine::Text>()->GetText(),
              "Keep this garden under ann@home?");
    // The game gave one property, so the second row of the window stays hidden.
    EXPECT_FALSE(sync->Object().FindBelow("property2")->IsActive());
    Tap(*sync, "rejectButton");
    EXPECT_TRUE(becomes("rejected"));
    // Approving sends a further request, and the account with id 8 comes from its reply. Rejecting
    // needed none.
    Reply("account/v1/continue", R"({"id": 8, "uid": 9, "tk": "t8", "on": true, "email": "ann@home"})");
    start();
    // Gives the rejected window time to go, since Comes() takes any SyncAccountWindow it finds
    // open.
    Frame(20);
    Tap(*Comes<SyncAccountWindow>(), "aproveButton");
    EXPECT_TRUE(becomes("approved"));
    EXPECT_EQ(QuillonId::CurrentAccount()->Id(), 8);
    QuillonId::Close();
}

TEST_F(AccountWindows, OfferAnAccountToALoginThatHasNone) {
    ASSERT_TRUE(Start());
    Reply("account/v1/facebook", R"({"ltk": "l1"})");
    std::optional<QuillonIdResultType> answer;
    QuillonId::FastFacebookAuth("fb", [&](const QuillonIdResult& result) { answer = result.type; });
    Comes<LoginWithEmailWindow>();
    // The server has replied already, but the caller hears nothing until the player has left the
    // window. Leaving it counts as an answer, not as an error.
    EXPECT_FALSE(answer);
    Tap(*overlay().CurrentOverlay->Canvas(), "quitButton");
    EXPECT_TRUE(FramesUntil([&] { return answer.has_value(); }));
    EXPECT_EQ(answer, QuillonIdResultType::ServiceNotLinkedToAnyAccount);
    EXPECT_FALSE(CoreInteractor::IsEventsBlocked());
}

TEST_F(AccountWindows, SendWhatIsWrittenAlsoByEnter) {
    ASSERT_TRUE(Start());
    Reply("account/v1/facebook", R"({"ltk": "l1"})");
    Reply("account/v1/auth", R"({"req": "r1", "resend": 1})");
    Reply("account/v1/code", "400 No\n{\"code\": 3}");
    QuillonId::FastFacebookAuth("fb", [](const QuillonIdResult&) {});
    // The key goes to the field that has the focus, so it is focused first. Down and up are both
    // fed, as for a real key press.
    const auto enter = [&](const Component& window) {
        window.Object().GetInChildren<engine::InputField>()->Focus();
        for (const bool down : {true, false}) engine::Input::FeedKey(engine::Key::Enter, down);
    };
    const auto email = Comes<LoginWithEmailWindow>();
    email->UpdateEmail("ann@home.example");
    enter(*email);
    const auto code = Comes<CodeEnteringWindow>();
    // An empty field mustn't be sent. Together with the full code below, the count of 1 shows that
    // this press caused no request.
    enter(*code); // without digits
    code->Object().GetInChildren<CodeInputField>()->SetCode("123456");
    enter(*code);
    Tap(*Comes<ErrorWindow>(), "closeButton");
    EXPECT_EQ(Asked("account/v1/code").size(), 1);
    QuillonId::Close();
}

TEST_F(AccountWindows, HaveTheirTexts) {
    EXPECT_TRUE(CoreSDK::IsLanguageAvailable("DE"));
    EXPECT_FALSE(CoreSDK::IsLanguageAvailable("pl"));
    CoreSDK::SetLanguage("DE");
    EXPECT_EQ(LocalizationManager::GetText("Cancel"), "Abbrechen");
    // A text missing from the named section comes back as its key between # signs, even though the
    // same key exists in the default one.
    EXPECT_EQ(LocalizationManager::GetText("Cancel", "support"), "#Cancel#");
    struct Links : ActionText {};
    const Ref<SceneObject> object = SceneObject::Create("text");
    const auto text = object->Add<engine::Text>();
    const auto links = object->Add<ActionText>();
    // Two actions make links of the first two words in brackets, numbered 0 and 1. The third has
    // no action and the last has no closing bracket, so both stay as they are written.
    links->SetActions({Action<>(), Action<>()});
    const char* const link = "<color=#2a78ab><link={0}>{1}</link></color>";
    links->SetText("Our [terms], [rules] and [more]. [Odd");
    EXPECT_EQ(text->GetText(), "Our " + engine::Format(link, 0, "terms") + ", " + engine::Format(link, 1, "rules") +
                                   " and [more]. [Odd");
}

// ---- In the game

// Whatever is tapped and whatever the server says: the windows can be left in two taps, and then the game saves again.
TEST_F(GameWithServer, TheAccountsWindowsCanAlwaysBeLeft) {
    engine::ExpectedErrors errors; // the log tells of each refusal
    // One reply with the fields for many requests, so whatever is asked, half of the answers let
    // the player get further.
    const std::string user = R"({"id": 8, "uid": 9, "tk": "t8", "rtk": "t7", "ltk": "", "on": true, "email": "ann@home",
        "req": "r1", "resend": 1, "token": "g1", "session": "s1", "apps": [{"id": 71, "title": "Brookhollow", "on": true}]})";
    // Of eight kinds, 0 to 3 give the account, 4 to 6 refuse with a code from 0 to 40, and 7
    // breaks off in the middle of the JSON. The fixed seed keeps the sequence of replies the same
    // on each run.
    answer = [user, random = std::mt19937(7)]() mutable {
        const int kind = int(random() % 8);
        if (kind < 4) return LocalServer::Reply(user);
        if (kind < 7)
            return LocalServer::Reply("{\"code\": " + std::to_string(random() % 41) + ", \"msg\": \"no\"}", "400 No");
        return LocalServer::Reply("{\"id\": ");
    };
    engine::Web::SetReachable(true);
    engine::Web::SetHome(server.Url());
    Random::Seed(7);
    const auto isShown = [] { return CoreSDK::IsInitialized() && QuillonId::Service()->Overlay()->IsShown(); };
    // Asks anew each time, because a tap can close the overlay or exchange its canvas; null means
    // there is nothing to tap.
    const auto canvas = [&] { return isShown() ? QuillonId::Service()->Overlay()->CurrentOverlay->Canvas() : nullptr; };
    int showings = 0;
    for (int tap = 0; tap < 10'000; ++tap) {
        const bool wasShown = isShown();
        if (!wasShown) QuillonIdOverlayManager::ShowOverlay({});
        // Rolled for each tap: in one of 20 cases the network is off, in one of 10 it is slow.
        engine::Web::trouble = {.off = Random::Range(0, 20) == 0, .slow = Random::Range(0, 10) == 0 ? 1.0 : 0.0};
        Frame(Random::Range(1, 4));
        showings += !wasShown && isShown();
        if (!canvas() || !canvas()->IsOpen()) continue;
        if (Random::Range(0, 12) == 0) {
            engine::Input::FeedKey(engine::Key::Back, true);
            engine::Input::FeedKey(engine::Key::Back, false);
        } else if (const auto email = canvas()->GetInChildren<EmailInputField>()) {
            email->SetText("ann@home.example");
        } else if (const auto code = canvas()->GetInChildren<CodeInputField>()) {
            code->SetCode("123456");
        }
        std::vector<Ref<engine::Button>> buttons = canvas()->Object().GetAllInChildren<engine::Button>();
        // Keeps the quit button in about one of 30 taps. With it in the choice each time, the walk
        // would end too early to reach the later windows.
        std::erase_if(buttons,
                      [](const auto& b) { return b->Object().Name() == "quitButton" && Random::Range(0, 30); });
        if (!buttons.empty()) buttons[size_t(Random::Range(0, int(buttons.size())))]->Click();
        // The part below runs for taps 0, 500, 1000 and so on, and there just when a canvas was
        // open.
        if (tap % 500) continue;

        engine::Web::trouble = {};
        Frame(60); // what was asked for has been answered
        // The windows are searched again for the second tap, since the first may have led back to
        // an earlier window with a quit button of its own.
        for (int last = 0; last < 2 && canvas(); ++last) {
            const auto quits = canvas()->Object().GetAllInChildren<engine::Button>();
            for (const auto& button : quits)
                if (button->Object().Name() == "quitButton") {
                    button->Click();
                    break;
                }
            Frame(60);
        }
        EXPECT_FALSE(isShown()) << tap;
        errors.Take();
    }
    // Guards the test itself: if the overlay hardly ever opened, the checks above would pass
    // without having tried anything.
    EXPECT_GT(showings, 100);
    QuillonId::Close();
    engine::Web::trouble = {};
    Frame(100);
    // A block left over from a closed window would keep the Escape button dead in the game.
    EXPECT_FALSE(Windows()->BlockEscapeButton.Any());
    // Compares the number of writes before and after, because a save that was held back would
    // raise no error here.
    const int written = GlobalStorageController::Storage().Written();
    Save()->SaveAll(false);
    Frame(3);
    EXPECT_GT(GlobalStorageController::Storage().Written(), written);
    engine::Web::SetHome({});
    errors.Take();
}
