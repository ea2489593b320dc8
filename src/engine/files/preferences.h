#pragma once
#include <string>
#include <string_view>

namespace engine {

// Small values that the game remembers about this device, by key. Read from the data folder at the first use; changes
// reach the disk with Save, in a file that only its user can read.
namespace Preferences {
int GetInt(std::string_view key, int otherwise = 0);
std::string GetText(std::string_view key, std::string_view otherwise = {});
void SetInt(std::string_view key, int value);
void SetText(std::string_view key, std::string_view value);
bool Has(std::string_view key);
void Delete(std::string_view key);
// Writes when something changed. False when the device refuses; the changes then stay owed to the next Save.
bool Save();
// Forgets what wasn't saved and reads the file again, as a new start does.
void Reload();
// Why their file can't be read now, though it is there; empty when all is well. Nothing is written over it meanwhile.
std::string Problem();
} // namespace Preferences

} // namespace engine
