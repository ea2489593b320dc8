#include "engine/app/app.h"
#include "engine/assets/asset_store.h"
#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "engine/draw/screen.h"
#include "engine/files/files.h"
#include "engine/input/input.h"
#include "engine/scene/world.h"

#include <gtest/gtest.h>
#include <SDL.h>

#include <csignal>
#include <sys/wait.h>
#include <thread>

using namespace engine;

// A real window of the library, on a display that nobody sees.
TEST(Window, TellsItsSizeAndWhatThePlayerDoes) {
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    ASSERT_EQ(Screen::Open(Screen::Kind::Window, 640, 360), Screen::Kind::Window);
    Input::Reset();
    World world;
    Input::Start(world);
    const auto frame = [&] {
        Input::ReadWindow();
        Clock::NextFrame();
        world.Frame();
    };
    SDL_SetWindowSize(Screen::Window(), 800, 400);
    SDL_Event e{};
    e.button = {.type = SDL_MOUSEBUTTONDOWN, .button = SDL_BUTTON_LEFT, .state = SDL_PRESSED, .x = 100, .y = 100};
    SDL_PushEvent(&e);
    frame();
    EXPECT_EQ(Screen::Width(), 800); // though nothing was drawn meanwhile
    ASSERT_EQ(Input::Touches().size(), 1u);
    EXPECT_EQ(Input::Touches()[0].position, Vector2(100, 300));

    e = {};
    e.window = {.type = SDL_WINDOWEVENT, .event = SDL_WINDOWEVENT_FOCUS_LOST};
    SDL_PushEvent(&e);
    frame();
    ASSERT_EQ(Input::Touches().size(), 1u);
    EXPECT_EQ(Input::Touches()[0].phase, Touch::Phase::Cancelled);

    // Ctrl+V on a Russian keyboard, whose letter comes too, and a word that an input method ends just then.
    const auto press = [&](SDL_Scancode place, SDL_Keycode name) {
        e = {};
        e.key = {.type = SDL_KEYDOWN, .state = SDL_PRESSED, .keysym = {.scancode = place, .sym = name}};
        SDL_PushEvent(&e);
    };
    const auto type = [&](const char* letter) {
        e = {};
        e.text = {.type = SDL_TEXTINPUT};
        SDL_strlcpy(e.text.text, letter, sizeof e.text.text);
        SDL_PushEvent(&e);
    };
    type("a");
    press(SDL_SCANCODE_LCTRL, SDLK_LCTRL);
    press(SDL_SCANCODE_V, U'м');
    type("V"); // this machine's keyboard is a Latin one
    type("한");
    frame();
    EXPECT_TRUE(Input::KeyDown(Key('v')));
    EXPECT_EQ(Input::Typed(), "a한");
    Screen::Close();
}

// Windows open on it as long as it is there.
struct Desktop {
    Desktop() {
        int display = 0;
        EXPECT_EQ(std::fscanf(output, "%d %d", &process, &display), 2);
        setenv("DISPLAY", (":" + std::to_string(display)).c_str(), 1);
        setenv("SDL_VIDEODRIVER", "x11", 1);
    }
    ~Desktop() {
        kill(process, SIGTERM);
        pclose(output);
    }
    FILE* const output = popen("echo $$; exec Xvfb -displayfd 1 -noreset -screen 0 640x360x24 2>/dev/null", "r");
    int process = 0;
};

// If it doesn't, all still looks right, but frames wait for each picture that goes onto the card.
TEST(Window, AnotherThreadGetsAtTheCardOfADesktop) {
    const Desktop desktop;
    EXPECT_EQ(Screen::Open(Screen::Kind::Window, 640, 360), Screen::Kind::Window);
    bool worked = false;
    std::thread([&, onCard = Screen::Beside()] { onCard([&] { worked = true; }); }).join();
    EXPECT_TRUE(worked);
    Screen::Close();
}

// A game that goes on without a window keeps the next one from starting.
TEST(Window, TheGameEndsWithItsDesktop) {
    auto desktop = std::make_unique<Desktop>();
    setenv("ALSOFT_DRIVERS", "null", 1);
    const pid_t game = fork();
    if (game == 0) {
        AddEngineClasses();
        AppOptions options;
        options.data = Files::DataFolder();
        options.scene = "Gallery";
        App app(options);
        std::_Exit(app.Run("") + 100);
    }
    std::this_thread::sleep_for(std::chrono::seconds(2));
    desktop.reset();
    int status = 0;
    for (int tries = 0; tries < 100 && waitpid(game, &status, WNOHANG) == 0; ++tries)
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
    EXPECT_EQ(kill(game, SIGKILL), -1) << "it goes on";
    EXPECT_TRUE(WIFEXITED(status) && WEXITSTATUS(status) == 1) << status;
}

TEST(Window, EachStartOfTheGameHasItsOwnChance) {
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    setenv("ALSOFT_DRIVERS", "null", 1);
    const auto pick = [] {
        Random::Seed(1);
        AppOptions options;
        options.data = Files::DataFolder();
        const App app(options);
        return Random::Value();
    };
    EXPECT_NE(pick(), pick());
    AssetStore::Clear();
}
