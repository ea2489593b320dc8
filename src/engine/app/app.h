#pragma once
#include "engine/scene/world.h"

#include <map>

namespace engine {

// Makes the engine's own classes known by name, for layouts.
void AddEngineClasses();
// The bundles lie beside the program. While developing, their sources come first, so that what was edited shows at the
// next start.
std::vector<std::string> ContentFolders();
// A scene lies in the bundle of its name, or among the built-in resources. Null when there is none.
std::unique_ptr<SceneObject> MakeScene(const std::string& name);
// Gives a world the content, and all that a frame does but drawing: answers, input, physics, movement, the interface.
void StartEngine(World& world);

struct AppOptions {
    std::string title = "Game";
    int width = 1280, height = 720;
    std::string data;     // folder of the player's files; empty: where the system keeps them
    std::string journey;  // a journey to play instead of a player, on set clocks, as fast as it can
    std::string pictures; // where its pictures go; without it none are drawn
    bool window = false;  // the journey is played in a real window, with sound
    std::string scene;    // another first scene than the usual one
    bool timings = false; // tell how long the start took
    // For a journey that starts the game anew: its last line before, and the calendar's time.
    int journeyLine = 0;
    double calendar = 0;
    std::map<std::string, std::string, std::less<>> gameValues; // options of the game's own that have a value
    std::vector<std::string> gameOptions;                       // and those that have none: asked for by Has
    std::vector<std::string> arguments;                         // all of them
    bool Has(std::string_view option) const;

    // Takes the options of the command line that it knows: --journey FILE, --data DIR, --pictures DIR, --size 1280x720,
    // --window, --gallery, --timings. Answers the first argument that it doesn't, or none.
    std::string Parse(int argc, char** argv);
    std::string DataFolder() const;
};

// The running program: the screen, the world, and the loop that moves them until Quit.
class App {
public:
    explicit App(AppOptions options);
    ~App();
    // False, and the player is told, when it can't run here: without a window, its own files or fonts.
    bool IsWhole() const;
    // Begins with this scene, unless the options or the journey ask for another one. Answers the process's exit code.
    int Run(const std::string& firstScene);
    static void Quit(int code = 0);
    // Prints a line with the time since the process started, when timings were asked for.
    static void Timing(std::string_view what);

    // Before each frame, and after each that was put on the screen: the seconds from its beginning until it was there.
    static inline Event<> frameBegins;
    static inline Event<double> frameShown;
    // After the last one, before the process ends or starts itself anew.
    static inline Event<> ends;
    // Options with which it starts itself anew, besides those it has.
    static inline std::map<std::string, std::string> nextOptions;

    World world;

private:
    void StartAnew();
    AppOptions options;
    std::unique_ptr<class Journey> journey;
};

} // namespace engine
