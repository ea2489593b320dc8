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

// Options, then the frame loop. What happens in it begins with the first scene.
int main(int argc, char** argv) {
    if (argc >= 3 && argv[1] == std::string_view("--random-games"))
        return Match3Engine::RandomGames::Command(std::atoi(argv[2]), argc > 3 ? std::atoi(argv[3]) : 1);
    if (argc >= 3 && argv[1] == std::string_view("--level-table"))
        return Match3Engine::LevelTable::Command(std::atoi(argv[2]), argc > 3 ? std::atoi(argv[3]) : 1,
                                                 argc > 3 ? std::atoi(argv[std::min(argc - 1, 4)]) : INT_MAX);
    if (argc >= 3 && argv[1] == QuestionWindow::Option) {
        engine::AddEngineClasses();
        Classes::Add<QuestionWindow>("QuestionWindow");
        return QuestionWindow::Run({argv + 2, argv + argc});
    }
    engine::AppOptions options;
    options.title = "Brookhollow";
    options.gameValues = {{"--server", ""}, {"--link", ""}, {"--device", ""}, {"--assets", ""}};
    options.gameOptions = {"--testers", "--calendar"};
    const int taken = Workshop::TakeArguments(argc, argv);
    if (taken) Workshop::Open(options);
    if (const std::string unknown = options.Parse(argc - taken, argv + taken); !unknown.empty()) {
        if (unknown != "--help") std::printf("Brookhollow doesn't know %s.\n", unknown.c_str());
        TellOptions();
        return unknown == "--help" ? 0 : 2;
    }
    const bool isForTesters = Asleep::isListed = taken || options.Has("--testers");
    if (isForTesters) options.data = options.DataFolder() + "/testers"; // a player's save is safe
    std::string server = options.gameValues["--server"];
    if (options.journey.empty() && !taken) { // a journey finds all in the folder that it names
        const std::optional<Valleys::Way> way = Valleys::Choose(options.DataFolder(), server, AskPlayer);
        if (!way) return 1;
        options.data = way->folder;
        if (way->address.starts_with("http:")) Valleys::BewareOfOthers(*way);
        server = way->address;
    } else if (!server.empty()) {
        server = Valleys::AddressOf(server);
    }
    const std::string house = options.DataFolder(), device = options.gameValues["--device"];
    if (!device.empty()) {
        options.data = house + "/device_" + device;
        engine::Device::SetUniqueId(device);
    }
    // Two games on one save would take turns in undoing what the other has saved. One that ends may take 5 seconds.
    if (!engine::Files::Claim(house, 6) || (!device.empty() && !engine::Files::Claim(options.data, 6))) {
        const Valleys::Question running = Valleys::IsRunning();
        options.journey.empty() ? void(AskPlayer(running)) : void(std::puts(running.text.c_str()));
        return 1;
    }
    Valleys::SetsOut();
    Project::assets = options.gameValues["--assets"];
    OwnRuns::areKept = isForTesters || !options.journey.empty();
    if (options.journey.empty()) // whose pictures are the same at any hour
        DayController::hourOfPlayer = [] {
            const std::time_t now = std::time(nullptr);
            return std::localtime(&now)->tm_hour;
        };
    engine::AddEngineClasses();
    AddGameClasses();
    if (taken) AddWorkshop();
    GeneralSettings::givenServer = server;
    DynamicLinksService::LaunchLink() = options.gameValues["--link"];
    engine::App app(options);
    if (!app.IsWhole()) return 1; // its settings, too
    Language::OnSuccessSwitch().Add([] { engine::Screen::SetTitle(Language::Get("Game.Name", "Predefined")); });
    BeginAnew::prepare = [isForTesters, events = options.DataFolder() + "/events"] {
        if (isForTesters)
            ResourceManager::GetGeneralSettings()->CheatMode = ResourceManager::GetGeneralSettings()->QACheatMode =
                true;
        QuillonSDK::CoreSDK::SetNative(MakeShared<LocalNativeInteractor>(events));
    };
    BeginAnew::prepare();
    std::optional<HomeValley> valley(std::in_place, house, options.journey.empty() || options.Has("--calendar"));
    engine::App::ends.Add([&valley] {
        Valleys::Leaves();
        valley.reset();
    });
    return app.Run("GameStart");
}
