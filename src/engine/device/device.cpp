#include "engine/device/device.h"

#include "engine/crypto/crypto.h"
#include "engine/files/files.h"
#include "engine/input/input.h"

#include <cstdio>
#include <cstdlib>
#include <optional>
#include <SDL.h>
#include <sstream>
#include <sys/utsname.h>
#include <unistd.h>

namespace engine::Device {
namespace {

int targetFrameRate = 60;
std::optional<std::string> uniqueId;

std::string FirstLine(const char* file) {
    const std::string content = Files::Read(file).value_or("");
    return content.substr(0, content.find('\n'));
}

} // namespace

std::string Language() {
    SDL_Locale* const locales = SDL_GetPreferredLocales();
    if (!locales) return {};
    std::string name = locales[0].language ? locales[0].language : "";
    if (!name.empty() && locales[0].country) name += std::string("_") + locales[0].country;
    SDL_free(locales);
    return name == "C" || name == "POSIX" ? "" : name;
}

std::string UniqueId() {
    if (uniqueId) return *uniqueId;
    // The machine's own number may be used by others too, so it isn't given away.
    const std::string machine = FirstLine("/etc/machine-id");
    return machine.empty() ? "" : ToHex(Md5("device " + machine));
}

void SetUniqueId(std::string id) { uniqueId = std::move(id); }

std::string Model() { return FirstLine("/sys/class/dmi/id/product_name"); }

std::string OperatingSystem() {
    utsname system{};
    uname(&system);
    return std::string(system.sysname) + " " + system.release;
}

// SDL starts this program, and doesn't say when it isn't there.
static bool CanOpenAddresses() {
    const char* const path = std::getenv("PATH");
    std::istringstream folders(path ? path : "");
    for (std::string folder; std::getline(folders, folder, ':');)
        if (access((folder + "/xdg-open").c_str(), X_OK) == 0) return true;
    return false;
}

bool OpenAddress(const std::string& address) { return Input::Lifted() && openAddress(address); }

std::function<bool(const std::string&)> openAddress = [](const std::string& address) {
    return CanOpenAddresses() && SDL_OpenURL(address.c_str()) == 0;
};

void Tell(const std::string& title, const std::string& text) {
    std::fprintf(stderr, "%s: %s\n", title.c_str(), text.c_str());
    if (SDL_WasInit(SDL_INIT_VIDEO))
        SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), text.c_str(), nullptr);
}

bool HasApp(const std::string& package) { return false; }

static std::optional<bool> screenKeyboard;
bool HasScreenKeyboard() { return screenKeyboard.value_or(SDL_HasScreenKeyboardSupport()); }
void SetScreenKeyboard(bool has) { screenKeyboard = has; }

static Turns allowedTurns;
Turns AllowedTurns() { return allowedTurns; }

void AllowTurns(Turns turns) {
    allowedTurns = turns;
    std::string names;
    if (turns.portrait) names += "Portrait ";
    if (turns.portraitUpsideDown) names += "PortraitUpsideDown ";
    if (turns.landscapeLeft) names += "LandscapeLeft ";
    if (turns.landscapeRight) names += "LandscapeRight ";
    SDL_SetHint(SDL_HINT_ORIENTATIONS, names.c_str());
}

void AllowScreenSleep(bool allow) {
    if (!HasScreenKeyboard()) return;
    if (allow)
        SDL_EnableScreenSaver();
    else
        SDL_DisableScreenSaver();
}

void SetTargetFrameRate(int framesPerSecond) { targetFrameRate = framesPerSecond > 0 ? framesPerSecond : 60; }
int TargetFrameRate() { return targetFrameRate; }

} // namespace engine::Device
