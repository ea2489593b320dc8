/*
 * Measures what the account's windows, the help desk, the settings and a start with a server cost
 * in the real garden. All benchmarks but the first stand on PostOffice, a garden that has run
 * frames until there is an account; they tap or open something and then run frames themselves
 * until the wanted window is there. The result is a whole wait, the worst single step or the cost
 * beyond a usual frame, depending on the benchmark. Iteration times are set by hand in seconds,
 * while the limits given to Report are milliseconds.
 */
#include "core/settings/general_settings.h"
#include "engine/app/journey.h"
#include "engine/base/background.h"
#include "engine/ui/control.h"
#include "engine/web/web.h"
#include "persistence/progress/progress_data.h"
#include "persistence/storage_controller.h"
#include "sdk/account/quillon_id.h"
#include "sdk/account/quillon_id_service.h"
#include "sdk/core/core_sdk.h"
#include "sdk/overlays/account/login_windows.h"
#include "sdk/overlays/account/overlay_controller.h"
#include "sdk/overlays/account/quillon_id_overlay_manager.h"
#include "sdk/overlays/support/support_overlay_controller.h"
#include "sdk/overlays/support/support_windows.h"
#include "sdk/support/support.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

#include "bench/garden.h"

using namespace QuillonSDK;

namespace {

// Time on the wall, so waiting and sleeping inside `work` count too.
double MillisecondsOf(const std::function<void()>& work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

// How much longer the start takes than in a game that asks nobody: with the valley in the game 20 ms at most, and 50
// when nobody listens at the server's address.
void StartWithAccount(benchmark::State& state) {
    const bool hasValley = state.range(0);
    const auto start = [](const char* address, bool valley) {
        // The Garden is a temporary: its destruction is timed along with its start. Both starts
        // that are compared contain it, so it largely cancels out in the difference.
        return MillisecondsOf([&] {
            GeneralSettings::givenServer = address;
            Garden(Garden::AsItWasLeft, "", valley);
        });
    };
    { const Garden garden(Garden::Asleep); } // the player has been there
    std::vector<double> more;
    for (auto _ : state) {
        // The start that asks nobody is measured anew in every round, right before the other, so
        // that a machine growing slower or faster in the meantime weighs little on the difference.
        Web::SetReachable(false);
        const double alone = start("", false);
        Web::SetReachable({});
        more.push_back(start(hasValley ? "" : "http://127.0.0.1:1/", hasValley) - alone);
        // The difference of two measurements can fall below zero. The median is taken from the
        // values with their sign, while the iteration's time is held at 0.
        state.SetIterationTime(std::max(0.0, more.back()) / 1000);
    }
    std::ranges::sort(more);
    // With five iterations this is index 2, the middle one; a single slow start doesn't move it.
    state.counters["median_ms"] = more[more.size() / 2];
    // The 0 stands where other benchmarks pass their allocations; none are counted here.
    Report(state, hasValley ? 20 : 50, 0);
}
BENCHMARK(StartWithAccount)
    ->ArgName("valley")
    ->Arg(1)
    ->Arg(0)
    ->UseManualTime()
    ->Iterations(5)
    ->Unit(benchmark::kMillisecond);

// The account's windows over the garden, with the valley in the game.
struct PostOffice : Garden {
    PostOffice() : Garden(Asleep, "settled", true) {
        while (!CoreSDK::IsInitialized() || !QuillonId::CurrentAccount()) Frame();
    }
    // Real milliseconds, frames one after the other.
    double Until(const std::function<bool()>& done, const std::function<void()>& begin) {
        // `begin` is part of the time. `done` is asked before the first frame, so a window that
        // opens at once costs none. Nothing else ends the loop, so `done` has to come true at some
        // point.
        return MillisecondsOf([&] {
            begin();
            while (!done()) Frame();
        });
    }
    // Null unless the overlay is shown, its canvas holds a T and that window is open. So it serves
    // both as the question whether a card is there and as the way to reach it.
    template <class T> static Ref<T> Open() {
        const auto& overlay = QuillonId::Service()->Overlay();
        const Ref<CanvasWindow> canvas = overlay->IsShown() ? overlay->CurrentOverlay->Canvas() : nullptr;
        const Ref<T> window = canvas ? canvas->GetInChildren<T>() : nullptr;
        return window && window->IsOpen() ? window : nullptr;
    }
    // Clicks the button directly, without a touch that would need frames to arrive. A button of
    // that name with a Button component must exist below the window, as neither result is tested.
    static void Tap(const Component& window, const char* button) {
        window.Object().FindBelow(button)->Get<Button>()->Click();
    }
};

// From the tap to the first card: 0.3 s. Pictures and layouts are read for the first time.
void FirstAccountCard(benchmark::State& state) {
    for (auto _ : state) {
        // A new office for each iteration, built before the time starts, so that every round opens
        // the overlay for the first time in its garden.
        PostOffice office;
        const double ms = office.Until([] { return bool(PostOffice::Open<EmailOrFacebookWindow>()); },
                                       [] { QuillonIdOverlayManager::ShowOverlay({}); });
        state.SetIterationTime(ms / 1000);
        QuillonId::Close();
    }
    Report(state, 300, 0);
}
BENCHMARK(FirstAccountCard)->UseManualTime()->Iterations(3)->Unit(benchmark::kMillisecond);

// What a change of cards costs the main thread besides the usual frames: 5 ms. Closed, nothing is left of them.
void NextAccountCard(benchmark::State& state) {
    PostOffice office;
    // Counted before the overlay first opens. The same count after closing is compared with it, so
    // components that stay behind show up as a number above 0.
    const size_t before = office.app->world.FindAll<Component>(true).size();
    office.Until([] { return bool(PostOffice::Open<EmailOrFacebookWindow>()); },
                 [] { QuillonIdOverlayManager::ShowOverlay({}); });
    bool isFirst = true;
    for (auto _ : state) {
        const auto connect = PostOffice::Open<EmailOrFacebookWindow>();
        // The figure is the longest single step and not the sum: a tap of 3 ms followed by frames
        // of 2 and 4 ms gives 4. The frames in which the game only waits for the card therefore
        // don't add up.
        double ms = MillisecondsOf([&] { PostOffice::Tap(*connect, "connectViaEmailButton"); });
        while (!PostOffice::Open<LoginWithEmailWindow>()) ms = std::max(ms, MillisecondsOf([&] { office.Frame(); }));
        // std::exchange gives true just once, so the counter keeps the first change of cards, the
        // one that finds nothing prepared by an earlier round.
        if (std::exchange(isFirst, false)) state.counters["first_ms"] = ms;
        state.SetIterationTime(ms / 1000);
        // Untimed frames for the card to come to rest before "backButton" is tapped; the 60 after
        // the tap bring the first card back, which the next round looks up and uses without a
        // test.
        for (int i = 0; i < 60; ++i) office.Frame();
        PostOffice::Tap(*QuillonId::Service()->Overlay()->CurrentOverlay->Canvas(), "backButton");
        for (int i = 0; i < 60; ++i) office.Frame();
    }
    QuillonId::Close();
    for (int i = 0; i < 60; ++i) office.Frame();
    state.counters["left_when_closed"] =
        double(office.app->world.FindAll<Component>(true).size()) - double(before); // 0
    Report(state, 5, 0);
}
BENCHMARK(NextAccountCard)->UseManualTime()->Iterations(20)->Unit(benchmark::kMillisecond);

// From the account that the right digits open to its own garden, without a loading screen: 2 s, on a screen's time.
void OwnGarden(benchmark::State& state) {
    PostOffice office;
    Journey journey;
    // She registers, a guest plays, she comes back.
    if (!journey.Read(SOURCE_DIR "/bench/own_garden.journey")) return state.SkipWithError("there is no journey");
    Background::takesItsTime = true;
    // Each test guards the next: the account is looked at only when it isn't null.
    const auto isRegistered = [] {
        return CoreSDK::IsInitialized() && QuillonId::CurrentAccount() && QuillonId::CurrentAccount()->IsRegistered();
    };
    // The loading screen has to exist and be closed; a game that has started behind it doesn't
    // count yet. HasInstance comes before Game() and HasWindow before GetWindow, so nothing is
    // asked of what isn't there.
    const auto isPlaying = [] {
        const char* const screen = UIConstants::WINDOW_HO_LOADING_SCREEN;
        return GameController::HasInstance() && Game()->GameStarted() && Windows()->HasWindow(screen) &&
               Windows()->GetWindow(screen)->State() == DialogState::Closed;
    };
    for (auto _ : state) {
        // `changes` counts how often the account has turned from guest to registered or back: 1
        // once she has registered, 2 when the guest plays, 3 when she returns.
        int changes = 0, hers = 0; // her coins
        bool hasLeft = false, isBack = false;
        double seconds = 0;
        while (journey.Step()) {
            // A frame is due 16.667 ms after it began, which makes about 60 a second as on a
            // screen.
            const auto began = std::chrono::steady_clock::now(), due = began + std::chrono::microseconds(16'667);
            office.Frame();
            // An even count waits for a registered account, an odd one for a guest. At 0,
            // registered gives true == true and the count becomes 1; at 1, a guest gives false ==
            // false and it becomes 2. While nothing changes the two sides differ and 0 is added.
            changes += isRegistered() == (changes % 2 == 0);
            std::this_thread::sleep_until(due);
            // Overwritten in each frame while she is registered for the first time, so it ends up
            // as her coins just before the guest takes over.
            if (changes == 1) hers = Save()->Progress()->Coins();
            // Time is added only from the third change until she is back; the other frames of the
            // journey run untimed.
            if (changes != 3 || isBack) continue;
            // The sleep is included, so a quick frame counts as 16.7 ms and 120 of them reach the
            // limit of 2 s.
            seconds += std::chrono::duration<double>(std::chrono::steady_clock::now() - began).count();
            // The garden must have stopped playing once before it can count as hers. Otherwise the
            // guest's garden, still running right after the change, could pass for it.
            hasLeft |= !isPlaying();
            // Playing again isn't enough: the coins must be those she had, as a sign that her own
            // save is in use.
            isBack = hasLeft && isPlaying() && Save()->Progress()->Coins() == hers;
        }
        state.SetIterationTime(seconds);
        if (!isBack) state.SkipWithError("she never came back to her garden");
        if (!journey.Failure().empty()) state.SkipWithError(journey.Failure().c_str());
    }
    Report(state, 2000, 0);
}
BENCHMARK(OwnGarden)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

// The settings stand after 5 ms besides the movement, and at the first time too.
void SettingsOpen(benchmark::State& state) {
    PostOffice office;
    Background::takesItsTime = true;
    for (int i = 0; i < 600; ++i) office.Frame(); // what the start still prepares is done
    for (auto _ : state) {
        Ref<BaseDialog> settings;
        // Finding the window and opening it are timed as one step, since the lookup is part of
        // what the tap costs. The result is the worst of this step and the 60 frames that follow,
        // not their sum.
        double worst = MillisecondsOf([&] { (settings = Windows()->GetWindow("SettingsDialog"))->Open(); });
        for (int i = 0; i < 60; ++i) worst = std::max(worst, MillisecondsOf([&] { office.Frame(); }));
        state.SetIterationTime(worst / 1000);
        settings->CloseImmediately();
        for (int i = 0; i < 30; ++i) office.Frame();
    }
    Report(state, 5, 0);
}
// Each repetition calls the function again and so gets a new PostOffice. Three iterations in one
// garden would open the settings for the first time only once.
BENCHMARK(SettingsOpen)->UseManualTime()->Iterations(1)->Repetitions(3)->Unit(benchmark::kMillisecond);

// ---- The help desk

template <class T> Ref<T> OnDesk() {
    // The counterpart of PostOffice::Open for the help desk. The overlay itself may be null here,
    // which counts as not open.
    const auto& desk = Support::Service()->Overlay();
    const Ref<CanvasWindow> canvas = desk && desk->IsShown() ? desk->CurrentOverlay->Canvas() : nullptr;
    const Ref<T> window = canvas ? canvas->GetInChildren<T>() : nullptr;
    return window && window->IsOpen() ? window : nullptr;
}

// From the tap to the list of topics: 0.3 s.
void FirstHelpTopics(benchmark::State& state) {
    for (auto _ : state) {
        PostOffice office;
        const double ms = office.Until([] { return bool(OnDesk<FaqListWindow>()); }, [] { Support::ShowFaq(); });
        state.SetIterationTime(ms / 1000);
        Support::Service()->Overlay()->Close();
    }
    Report(state, 300, 0);
}
BENCHMARK(FirstHelpTopics)->UseManualTime()->Iterations(3)->Unit(benchmark::kMillisecond);

// A letter typed into the search, with 200 answers of which all fit: 2 ms more than a frame without.
void HelpSearch(benchmark::State& state) {
    PostOffice office;
    office.Until([] { return bool(OnDesk<FaqListWindow>()); }, [] { Support::ShowFaq(); });
    std::vector<Shared<QuillonSDK::Question>> answers;
    // The typed texts are the beginnings of "energy", a word in the keywords of every answer, so
    // the list stays at its full 200 with each letter.
    for (int i = 0; i < 200; ++i) {
        answers.push_back(MakeShared<QuillonSDK::Question>());
        answers.back()->title = "How do I get more of number " + std::to_string(i) + "?";
        answers.back()->keywords =
            "no energy, out of energy, need energy, refill, lives, lightning, flash, wait, tired";
    }
    const Ref<FaqListWindow> page = OnDesk<FaqListWindow>();
    page->SetQuestions(answers);
    for (int i = 0; i < 60; ++i) office.Frame();
    double worst = 0;
    const char* const typed[] = {"e", "en", "ene", "ener", "energ", "energy"};
    int letter = 0;
    for (auto _ : state) {
        // A plain frame is timed in each round, right before the search, and taken off again. With
        // 2.1 ms for it, 1.5 ms for SearchText and 2.4 ms for the frame after, the letter costs
        // 1.5 + 2.4 - 2.1 = 1.8 ms.
        const double usual = MillisecondsOf([&] { office.Frame(); });
        // 24 iterations go through the six texts four times; after "energy" comes "e" again, so
        // the text also gets shorter.
        double ms = MillisecondsOf([&] { page->SearchText(typed[letter++ % 6]); });
        ms += MillisecondsOf([&] { office.Frame(); }) - usual;
        worst = std::max(worst, ms);
        // A frame quicker than the usual one can make the result negative, which is no time to
        // report.
        state.SetIterationTime(std::max(0.0, ms) / 1000);
        for (int i = 0; i < 80; ++i) office.Frame(); // the list has grown
    }
    state.counters["worst_ms"] = worst;
    Support::Service()->Overlay()->Close();
    Report(state, 2, 0);
}
BENCHMARK(HelpSearch)->UseManualTime()->Iterations(24)->Unit(benchmark::kMillisecond);

// A letter of 200 notes opens without a frame over 16 ms.
void LongLetter(benchmark::State& state) {
    PostOffice office;
    Background::takesItsTime = true;
    office.Until([] { return bool(OnDesk<FaqListWindow>()); }, [] { Support::ShowFaq(); });
    const auto& desk = Support::Service()->Overlay();
    Ref<TicketWindow> page;
    // The window comes through a callback that writes to `page` by reference. The loop below runs
    // frames until it has, and is skipped if the callback ran at once.
    desk->CurrentOverlay->LoadWindow<TicketWindow>("Tiket")->Done(
        [&](const Ref<TicketWindow>& window) { page = window; });
    while (!page) office.Frame();
    std::vector<Message> notes;
    // Even numbers are the user's notes and odd ones the bot's, so the role changes with every
    // note. The number at the end makes each text different.
    for (int i = 0; i < 200; ++i)
        notes.push_back(
            {.id = std::to_string(i),
             .name = "Finch",
             .time = 1'750'000'000'000,
             .text = "Then look in the greenhouse. Near the tomato, or behind it. Number " + std::to_string(i),
             .role = i % 2 ? MessageRole::Bot : MessageRole::User});
    for (auto _ : state) {
        // Opening and filling happen without a frame between them, so they are timed as one step,
        // which has to stay below the limit just as each of the 120 frames after it.
        double worst = MillisecondsOf([&] {
            page->Open();
            page->SetData(desk->emojiService, notes, {});
        });
        for (int i = 0; i < 120; ++i) worst = std::max(worst, MillisecondsOf([&] { office.Frame(); }));
        state.SetIterationTime(worst / 1000);
        // The same window is opened again in the next round; the 30 untimed frames let it finish
        // closing first.
        page->Close();
        for (int i = 0; i < 30; ++i) office.Frame();
    }
    desk->Close();
    Report(state, 16, 0);
}
BENCHMARK(LongLetter)->UseManualTime()->Iterations(3)->Unit(benchmark::kMillisecond);

} // namespace
