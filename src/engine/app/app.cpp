#include "engine/app/app.h"

#include "engine/animation/animation.h"
#include "engine/app/journey.h"
#include "engine/app/renewal.h"
#include "engine/assets/asset_store.h"
#include "engine/assets/pictures.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/base/random.h"
#include "engine/device/device.h"
#include "engine/draw/drawing.h"
#include "engine/draw/motion.h"
#include "engine/draw/painter.h"
#include "engine/draw/screen.h"
#include "engine/files/files.h"
#include "engine/files/preferences.h"
#include "engine/fonts/font.h"
#include "engine/gallery/gallery.h"
#include "engine/input/input.h"
#include "engine/input/pointer_events.h"
#include "engine/physics/physics.h"
#include "engine/scene/layout.h"
#include "engine/sound/sound.h"
#include "engine/sound/sound_card.h"
#include "engine/text/unicode.h"
#include "engine/ui/interface.h"
#include "engine/web/web.h"

#include <cstdio>
#include <filesystem>
#include <malloc.h>
#include <random>
#include <SDL.h>
#include <thread>
#include <unistd.h>

namespace engine {
namespace {

constexpr double SleepSeconds = 30; // without a frame
constexpr int UnseenFrameRate = 10; // of a minimised window

std::optional<int> exitCode;
bool tellTimings = false;

double ProcessSeconds() {
    using Clock = std::chrono::steady_clock;
    static const auto start = Clock::now();
    return std::chrono::duration<double>(Clock::now() - start).count();
}

bool IsMinimised() {
    SDL_Window* const window = Screen::Window();
    // The library forgets that a window is minimised if it was maximised before, but not that it is hidden.
    return window && SDL_GetWindowFlags(window) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN);
}

// Half the frames are enough where no eye can tell: nobody touches anything, and no picture goes fast.
bool IsCalm() {
    constexpr double CalmAfter = 0.3;     // seconds
    constexpr float Noticeable = 1 / 6.f; // of the screen's height in a second
    static double lively = 0;
    const double now = ProcessSeconds();
    const float moved = HasDrawn() ? LastMotion() / float(Screen::Height()) : 0;
    if (!Input::Touches().empty() || moved > Noticeable * Clock::UnscaledDelta()) lively = now;
    return now - lively > CalmAfter;
}

std::string BundleOf(const std::string& scene) { return ToLower(scene); }

// The screen before it stays alive while its pictures are read.
void PrepareScene(const std::string& name, const SceneObject& content, Action<> ready) {
    if (World::Get().ActiveScene().Roots().empty()) return ready(); // there is no screen before it yet
    Pictures soon;
    soon.AddBundle(BundleOf(name));
    soon.AddShownBy(content);
    soon.Prepare(std::move(ready));
}

// Without these not even a message could be seen.
std::string WhatIsMissing(bool isForPlayer) {
    // Or it would go on where nobody sees it, and keep the next one from starting.
    if (isForPlayer && Screen::Current() != Screen::Kind::Window)
        return "No window opens here. The game needs a desktop, and a driver for OpenGL ES 3.";
    if (AssetStore::Files("builtin").empty()) return "Its own files are missing. Please install it again.";
    if (!Font::Named("").Holds("A")) return "This device has no fonts. Please install some, such as Noto.";
    return {};
}

} // namespace

std::vector<std::string> ContentFolders() {
    std::error_code error;
    const auto program = std::filesystem::read_symlink("/proc/self/exe", error).parent_path();
    std::vector<std::string> folders;
    for (const char* place : {"../../content", "bundles"})
        if (std::filesystem::is_directory(program / place, error))
            folders.push_back((program / place).lexically_normal());
    return folders;
}

std::unique_ptr<SceneObject> MakeScene(const std::string& name) {
    const std::string bundle = BundleOf(name);
    AssetStore::Open(bundle);
    Ref<Layout> scene = AssetStore::Get<Layout>(bundle, name);
    if (!scene) scene = AssetStore::GetBuiltIn<Layout>("scenes/" + name);
    return scene ? scene->Copy() : nullptr;
}

void AddEngineClasses() {
    AddDrawClasses();
    AddInterfaceClasses();
    AddPhysicsClasses();
    AddAnimationClasses();
    AddSoundClasses();
    AddGalleryClasses();
}

void StartEngine(World& world) {
    AssetStore::SetFolders(ContentFolders());
    AssetStore::Open("builtin");
    world.makeScene = MakeScene;

    // What a frame does, besides the components' own hooks.
    world.Each(Phase::Answers, Action<>([] { Web::Deliver(); }));
    Input::Start(world);
    Pointers::Start(world);
    StartPhysics(world);
    StartAnimation(world);
    StartInterface(world);
}

std::string AppOptions::Parse(int argc, char** argv) {
    ProcessSeconds(); // the first call starts the clock
    arguments.assign(argv, argv + argc);
    for (int i = 1; i < argc; ++i) {
        const std::string_view option = argv[i];
        const bool hasValue = i + 1 < argc;
        if (std::ranges::count(gameOptions, option))
            continue;
        else if (option == "--timings")
            timings = true;
        else if (option == "--window")
            window = true;
        else if (option == "--gallery")
            scene = "Gallery";
        else if (option == "--journey" && hasValue)
            journey = argv[++i];
        else if (option == "--restarted" && hasValue)
            std::sscanf(argv[++i], "%d,%lf", &journeyLine, &calendar);
        else if (option == "--data" && hasValue)
            data = argv[++i];
        else if (option == "--pictures" && hasValue)
            pictures = argv[++i];
        else if (const auto value = gameValues.find(option); value != gameValues.end() && hasValue)
            value->second = argv[++i];
        else if (option != "--size" || !hasValue || std::sscanf(argv[++i], "%dx%d", &width, &height) != 2 ||
                 width < 1 || height < 1)
            return std::string(option);
    }
    return {};
}

bool AppOptions::Has(std::string_view option) const { return std::ranges::count(arguments, option); }

std::string AppOptions::DataFolder() const { return data.empty() ? Files::UsualDataFolder(title) : data; }

App::App(AppOptions o) : options(std::move(o)) {
    tellTimings = options.timings;
    exitCode.reset();
    // Large pictures give their memory back to the system. That of small ones is kept, as a frame waits long for new.
    mallopt(M_MMAP_THRESHOLD, 512 << 10);
    mallopt(M_TRIM_THRESHOLD, 12 << 20);
    Files::SetDataFolder(options.DataFolder());
    Screen::Kind kind = Screen::Kind::Window;
    if (!options.journey.empty()) {
        if (!options.window) kind = options.pictures.empty() ? Screen::Kind::None : Screen::Kind::Offscreen;
        Clock::SetByHand(1 / 60.0);
        if (options.calendar > 0) Clock::SetCalendar(options.calendar);
        Random::Seed(1);
        Device::openAddress = [](const std::string&) { return true; };
        journey = std::make_unique<Journey>();
        journey->picturesFolder = options.pictures;
        std::error_code ignored; // a picture that can't be written ends the journey
        if (!options.pictures.empty()) std::filesystem::create_directories(options.pictures, ignored);
        if (!journey->Read(options.journey, options.journeyLine)) exitCode = 1;
    } else {
        Random::Seed(std::random_device()());
    }
    Painter::onlyForPictures = journey && !options.window;
    Screen::Open(kind, options.width, options.height, options.title.c_str());
    Timing("screen");
    if (!journey || options.window) SoundCard::Open();

    StartEngine(world);
    world.prepareScene = PrepareScene;
    DrawEachFrame(world);
    Input::closed.Add([] { Quit(); });
    Input::focused.Add([this](bool focused) { world.Focus(focused); });
    Input::paused.Add([this](bool paused) {
        world.Pause(paused);
        if (paused) Preferences::Save(); // a phone may end a paused game without another word
    });
}

App::~App() {
    SoundCard::Close();
    Screen::Close();
    Input::closed.Clear();
    Input::focused.Clear();
    Input::paused.Clear();
}

bool App::IsWhole() const {
    const std::string missing = WhatIsMissing(!journey);
    if (!missing.empty()) Device::Tell(options.title, missing);
    return missing.empty();
}

int App::Run(const std::string& firstScene) {
    if (journey && options.scene.empty()) options.scene = journey->FirstScene();
    const Shared<SceneLoad> opening = world.LoadScene(options.scene.empty() ? firstScene : options.scene);
    double lastFrame = Clock::RealNow();
    while (!exitCode) {
        const auto start = std::chrono::steady_clock::now();
        Input::ReadWindow();
        // Not every machine says that it goes to sleep. The level's clock mustn't have run meanwhile. A minimised game
        // rests already, and goes on doing so.
        if (const double now = Clock::RealNow();
            now - std::exchange(lastFrame, now) > SleepSeconds && !journey && !IsMinimised())
            for (const bool paused : {true, false}) world.Pause(paused);
        Clock::NextFrame();
        if (journey && !journey->Step()) Quit(journey->Failure().empty() ? 0 : 1);
        const double begun = ProcessSeconds();
        frameBegins.Raise();
        world.Frame();
        if (Renewal::Do(world)) DrawEachFrame(world);
        if (HasDrawn()) {
            Screen::Present(); // waits until the screen takes it
            frameShown.Raise(ProcessSeconds() - begun);
        } else if (!journey) {
            std::this_thread::sleep_for(std::chrono::milliseconds(8));
        }
        // A screen may be faster than the game wants to be; the rest of the wait is the screen's.
        const int frameRate = IsMinimised() ? UnseenFrameRate : Device::TargetFrameRate();
        if (!journey) {
            std::this_thread::sleep_until(start + std::chrono::milliseconds(1000 / frameRate - 4));
            // One picture of the screen's is left out, unless somebody touches it.
            if (Screen::Window() && IsCalm()) SDL_WaitEventTimeout(nullptr, 1000 / frameRate + 4);
        }
        if (opening->WasMissing()) {
            Device::Tell(options.title, "Some of its own files are missing. Please install it again.");
            Quit(1);
        }
        static bool first = true;
        if (std::exchange(first, false)) Timing("first frame");
    }
    if (SDL_Window* window = Screen::Window())
        SDL_HideWindow(window); // the player is done, and the rest may take its time
    if (SoundCard* const card = SoundCard::Get()) card->PauseAll(true);
    world.Quit();
    ends.Raise();
    Preferences::Save();
    // While a game that can't end is there, nobody can start another.
    if (!SoundCard::CloseWithin(std::chrono::seconds(5))) std::_Exit(*exitCode);
    if (journey && journey->SawError()) return 1;
    if (journey && journey->RestartLine()) StartAnew();
    return *exitCode;
}

// In a process of its own, as for the player.
void App::StartAnew() {
    std::vector<std::string> arguments = options.arguments;
    if (options.journeyLine) arguments.resize(arguments.size() - 2);
    for (const auto& [option, value] : nextOptions) {
        const auto known = std::ranges::find(arguments, option);
        if (known == arguments.end())
            arguments.insert(arguments.begin() + 1, {option, value});
        else
            known[1] = value;
    }
    arguments.push_back("--restarted");
    arguments.push_back(std::to_string(journey->RestartLine()) + "," +
                        std::to_string(Clock::CalendarNow() + journey->RestartDelay()));
    std::vector<char*> pointers;
    for (std::string& argument : arguments) pointers.push_back(argument.data());
    pointers.push_back(nullptr);
    std::fflush(nullptr);
    execv("/proc/self/exe", pointers.data());
    exitCode = 1;
}

void App::Quit(int code) {
    if (!exitCode) exitCode = code;
}

void App::Timing(std::string_view what) {
    if (tellTimings) std::printf("%7.1f ms  %.*s\n", ProcessSeconds() * 1000, int(what.size()), what.data());
}

} // namespace engine
