#pragma once
#include <string>
#include <string_view>

// What the game asks of the device that it runs on.
namespace AppUtils {
// The id that the game server, the save and the check for save conflicts know this device by; never changes.
std::string GetDeviceId();
// Reports a text as an exception, so that it reaches whoever collects those.
void LogToOrbisServer(std::string_view text);
} // namespace AppUtils
