#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "core/startup/begin_anew.h"
#include "data/language/language.h"
#include "devtools/authoring/project.h"
#include "devtools/authoring/workshop.h"
#include "devtools/cheats/asleep.h"
#include "devtools/match3/level_table.h"
#include "devtools/match3/random_games.h"
#include "engine/app/app.h"
#include "engine/device/device.h"
#include "engine/draw/screen.h"
#include "engine/files/files.h"
#include "events/special_events/own_runs.h"
#include "game_classes.h"
#include "location/environment/day_controller.h"
#include "network/home_valley.h"
#include "network/question_window.h"
#include "network/valleys.h"
#include "sdk/core/core_sdk.h"
#include "services/dynamic_links/dynamic_links_service.h"
#include "services/native_core/local_native_interactor.h"

#include <algorithm>
#include <climits>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <SDL_messagebox.h>

// Before the game has begun.
static int AskPlayer(const Valleys::Question& question) {
    std::puts(question.text.c_str());
    if (const std::optional<int> answer = QuestionWindow::Ask(question)) return *answer;
    // Not even a window of its own can be opened: some of its files may be missing.
    std::vector<SDL_MessageBoxButtonData> buttons;
    for (const std::string& answer : question.buttons) {
        const auto number = int(buttons.size());
        buttons.push_back({number ? 0u : uint32_t(SDL_MESSAGEBOX_BUTTON_RETURNKEY_DEFAULT), number, answer.c_str()});
    }
    const SDL_MessageBoxData box{SDL_MESSAGEBOX_INFORMATION, nullptr,        "Brookhollow", question.text.c_str(),
                                 int(buttons.size()),        buttons.data(), nullptr};
    int answer = -1;
    return SDL_ShowMessageBox(&box, &answer) == 0 ? answer : -1;
}

static void TellOptions() {
    std::printf("Options:\n"
                "  --size 1280x720   how large the window is\n"
                "  --gallery         show what the engine can do instead of the game\n"
                "  --data DIR        where the player's save lies\n"
                "  --server ADDRESS  play in a valley that others share, such as 192.168.1.5:8077. From then on the\n"
                "                    game goes there by itself; --server home leads back\n"
                "  --link ADDRESS    the link that opens the game, such as an invitation\n"
                "  --device NAME     play as if on another device of the same house, with a save of its own\n"
                "  --journey FILE    play a journey instead of a player, as fast as it can\n"
                "  --pictures DIR    where its pictures go\n"
                "  --window          play it in a real window\n"
                "  --calendar        events run on its date, not only when it names them\n"
                "  --testers         with the testers' panel, on a save of its own\n"
                "  --timings         tell how long the start takes\n"
                "  --workshop ROOM [LAYOUT]  move what lies in a room, such as ho_3_greenhouse, or what stands\n"
                "                    in a scene: gardenscene/GardenScene\n"
                "  --assets DIR      where painters' layouts and pictures lie, for the workshop\n"
                "  --random-games COUNT [FIRST]  try the match-3 board with random levels and moves, and end\n"
                "  --level-table GAMES [FIRST [LAST]]  tell how often a machine wins the match-3 levels, and end\n");
}

// Commands that need no game. Their exit code; nothing if none was given.
static std::optional<int> RunCommand(int argc, char** argv) {
    if (argc < 3) return {};
    const std::string_view command = argv[1];
    const auto number = [&](int place, int usual) { return argc > place ? std::atoi(argv[place]) : usual; };
    const int count = std::atoi(argv[2]), first = number(3, 1);
    if (command == "--random-games") return Match3Engine::RandomGames::Command(count, first);
    if (command == "--level-table")
        return Match3Engine::LevelTable::Command(count, first, number(4, argc > 3 ? first : INT_MAX));
    if (command != QuestionWindow::Option) return {};
    engine::AddEngineClasses();
    Classes::Add<QuestionWindow>("QuestionWindow");
    return QuestionWindow::Run({argv + 2, argv + argc});
}

// What this run was asked for, and where it plays.
struct Start {
    engine::AppOptions options;
    bool isWorkshop = false, isForTesters = false;
    std::string server; // the valley's address; none: the game's own
    std::string house;  // the folder of that valley's data, from which each further device has one of its own
    bool HasPlayer() const { return options.journey.empty(); }
};

// The exit code, if there is nothing to play.
static std::optional<int> ReadOptions(int argc, char** argv, Start& start) {
    engine::AppOptions& options = start.options;
    options.title = "Brookhollow";
    options.gameValues = {{"--server", ""}, {"--link", ""}, {"--device", ""}, {"--assets", ""}};
    options.gameOptions = {"--testers", "--calendar"};
    const int taken = Workshop::TakeArguments(argc, argv);
    start.isWorkshop = taken > 0;
    if (start.isWorkshop) Workshop::Open(options);
    if (const std::string unknown = options.Parse(argc - taken, argv + taken); !unknown.empty()) {
        if (unknown != "--help") std::printf("Brookhollow doesn't know %s.\n", unknown.c_str());
        TellOptions();
        return unknown == "--help" ? 0 : 2;
    }
    // A player's save is safe. A journey that names no folder gets an empty one, in which it stays when it starts anew.
    if (!start.HasPlayer() && options.data.empty()) {
        options.data = std::filesystem::temp_directory_path() / "brookhollow_XXXXXX";
        if (!mkdtemp(options.data.data())) {
            std::perror(options.data.c_str());
            return 1;
        }
        engine::App::nextOptions["--data"] = options.data;
    }
    start.isForTesters = start.isWorkshop || options.Has("--testers");
    if (start.isForTesters) options.data = options.DataFolder() + "/testers";
    return {};
}

// False if the player would rather not play there.
static bool ChooseValley(Start& start) {
    engine::AppOptions& options = start.options;
    start.server = options.gameValues["--server"];
    if (start.HasPlayer() && !start.isWorkshop) {
        const std::optional<Valleys::Way> way = Valleys::Choose(options.DataFolder(), start.server, AskPlayer);
        if (!way) return false;
        options.data = way->folder;
        if (way->address.starts_with("http:")) Valleys::BewareOfOthers(*way);
        start.server = way->address;
    } else if (!start.server.empty()) {
        start.server = Valleys::AddressOf(start.server); // a journey finds all else in the folder that it names
    }
    start.house = options.DataFolder();
    if (const std::string& device = options.gameValues["--device"]; !device.empty()) {
        options.data = start.house + "/device_" + device;
        engine::Device::SetUniqueId(device);
    }
    return true;
}

// Two games on one save would take turns in undoing what the other has saved.
static bool ClaimSave(const Start& start) {
    constexpr double Patience = 6; // seconds: a game that ends may take 5
    const std::string save = start.options.DataFolder();
    if (engine::Files::Claim(start.house, Patience) && (save == start.house || engine::Files::Claim(save, Patience)))
        return true;
    const Valleys::Question running = Valleys::IsRunning();
    if (start.HasPlayer())
        AskPlayer(running);
    else
        std::puts(running.text.c_str());
    return false;
}

// All that the game reads of this run, and its classes.
static void SetUp(Start& start) {
    Project::assets = start.options.gameValues["--assets"];
    OwnRuns::areKept = start.isForTesters || !start.HasPlayer();
    if (start.HasPlayer()) // a journey's pictures are the same at any hour
        DayController::hourOfPlayer = [] {
            const std::time_t now = std::time(nullptr);
            return std::localtime(&now)->tm_hour;
        };
    Asleep::isListed = start.isForTesters;
    engine::AddEngineClasses();
    AddGameClasses();
    if (start.isWorkshop) AddWorkshop();
    GeneralSettings::givenServer = start.server;
    DynamicLinksService::LaunchLink() = start.options.gameValues["--link"];
}

// What the running game needs before its first scene, and again whenever another garden comes into it.
static void Prepare(bool isForTesters, const std::string& events) {
    if (isForTesters) {
        const auto settings = ResourceManager::GetGeneralSettings();
        settings->CheatMode = settings->QACheatMode = true;
    }
    QuillonSDK::CoreSDK::SetNative(MakeShared<LocalNativeInteractor>(events));
}

// What happens in the frame loop begins with the first scene.
int main(int argc, char** argv) {
    if (const std::optional<int> result = RunCommand(argc, argv)) return *result;
    Start start;
    if (const std::optional<int> result = ReadOptions(argc, argv, start)) return *result;
    if (!ChooseValley(start) || !ClaimSave(start)) return 1;
    Valleys::SetsOut();
    SetUp(start);
    engine::App app(start.options);
    if (!app.IsWhole()) return 1;
    Language::OnSuccessSwitch().Add([] { engine::Screen::SetTitle(Language::Get("Game.Name", "Predefined")); });
    BeginAnew::prepare = [isForTesters = start.isForTesters, events = start.options.DataFolder() + "/events"] {
        Prepare(isForTesters, events);
    };
    BeginAnew::prepare();
    std::optional<HomeValley> valley(std::in_place, start.house, start.HasPlayer() || start.options.Has("--calendar"));
    engine::App::ends.Add([&valley] {
        Valleys::Leaves();
        valley.reset();
    });
    return app.Run("GameStart");
}
