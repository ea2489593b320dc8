#pragma once
#include <optional>
#include <string>
#include <vector>

// The project's own files, for those who make the game with the game: content/ as its authors keep it. Only a game that
// was started from the project's folder has them; anywhere else every look-up answers none, and nothing is written.
// Names are paths below content/: "ho_3_greenhouse/room/things.txt".
namespace Project {

// Tests have one of their own.
void SetContent(std::string folder);
const std::string& Content(); // empty: there is none
std::optional<std::string> Read(const std::string& file);
// Beside the old one, and renamed. False (with a warning) for a name that leads elsewhere.
bool Write(const std::string& file, const std::string& text);
// "ho_3_greenhouse" for "ho_3_"; empty when no bundle is called so.
std::string BundleNamed(const std::string& start);
// The room of that number, with its lists. One that is only drawn so far isn't there yet.
std::string RoomNumbered(int number);

// Where a painter's layouts and pictures lie: ./play --assets DIR. Empty without it.
inline std::string assets;
inline const std::string& Assets() { return assets; }

} // namespace Project
