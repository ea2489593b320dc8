#pragma once
#include <functional>
#include <string>

// What the game may ask of the machine that it runs on.
namespace engine::Device {

// "en_US", "zh_TW", "de"; empty when the device doesn't say.
std::string Language();
// The same at each start, as long as the system isn't installed anew; empty when there is none.
std::string UniqueId();
void SetUniqueId(std::string id); // for several devices on one machine, and tests that are the same on all
std::string Model();
std::string OperatingSystem();

// Hands an address to whatever opens such addresses, if a finger was just lifted: nothing opens by itself, whatever
// content may call. Journeys and tests put their own operation here.
bool OpenAddress(const std::string& address);
extern std::function<bool(const std::string& address)> openAddress;

// Tells the player what the game itself can't show: in a window of the system, and where it was called from.
void Tell(const std::string& title, const std::string& text);

// Whether another app is installed, by its package name. Only phones tell.
bool HasApp(const std::string& package);

// Whether a phone may go dark while nobody touches it. A desktop stays awake as long as somebody plays, as it waits
// minutes for the next key or move of the mouse. Some would never sleep again once they were asked not to.
void AllowScreenSleep(bool allow);

// Whether one writes on the screen itself, so that the keyboard covers a part of it.
bool HasScreenKeyboard();
void SetScreenKeyboard(bool has); // for journeys

// Which ways the game turns with the device.
struct Turns {
    bool portrait = true, portraitUpsideDown = true, landscapeLeft = true, landscapeRight = true;
    friend bool operator==(const Turns&, const Turns&) = default;
};
Turns AllowedTurns();
void AllowTurns(Turns turns);

// How many frames a second the loop aims at.
void SetTargetFrameRate(int framesPerSecond);
int TargetFrameRate();

} // namespace engine::Device
