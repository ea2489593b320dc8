#pragma once
#include "work.h"

#include <map>

namespace pack {

// Turns the help desk's answers in each language (localization/EN/answers.txt explains them) into what it hands out:
// texts by their file names. Numbers, prices and the game's own names come from where help.answers says.
std::map<std::string, std::string> CookAnswers(const fs::path& file, const fs::path& content, const fs::path& icons);

// Pictures that are fetched one by one, a line each: "finch = pictures/finch.svg 160", a drawing beside the list or an
// icon of the set, and how many pixels wide.
struct SinglePicture {
    std::string name, icon, svg;
    float scale = 1; // pixels for each unit of the drawing
};
std::vector<SinglePicture> ReadPictureList(const fs::path& file, const fs::path& content);

} // namespace pack
