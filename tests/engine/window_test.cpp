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
    Screen::Close();
}

// If it doesn't, all still looks right, but frames wait for each picture that goes onto the card.
TEST(Window, AnotherThreadGetsAtTheCardOfADesktop) {
    FILE* const desktop = popen("echo $$; exec Xvfb -displayfd 1 -noreset -screen 0 640x360x24 2>/dev/null", "r");
    int process = 0, display = 0;
    ASSERT_EQ(std::fscanf(desktop, "%d %d", &process, &display), 2);
    setenv("DISPLAY", (":" + std::to_string(display)).c_str(), 1);
    setenv("SDL_VIDEODRIVER", "x11", 1);
    EXPECT_EQ(Screen::Open(Screen::Kind::Window, 640, 360), Screen::Kind::Window);
    bool worked = false;
    std::thread([&, onCard = Screen::Beside()] { onCard([&] { worked = true; }); }).join();
    EXPECT_TRUE(worked);
    Screen::Close();
    kill(process, SIGTERM);
    pclose(desktop);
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
