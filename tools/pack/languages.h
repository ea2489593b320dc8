#pragma once
#include "work.h"

#include <map>

namespace pack {

// The folders of content/localization/, one a language, by their codes; English first, which says what there is.
std::vector<std::string> LanguagesIn(const fs::path& content);
fs::path SheetOf(const fs::path& content, const std::string& language, const std::string& name);

// Key and text of all that a sheet says. What somebody has yet to translate is in English.
using Texts = std::vector<std::pair<std::string, std::string>>;
Texts TextsOf(const fs::path& content, const std::string& language, const std::string& sheet);

// All texts of all languages as the game looks for them, by file among the built-in resources. Japanese and Chinese ones
// say where their lines may end.
std::map<std::string, std::string> CookLanguages(const fs::path& content, const fs::path& icons);

} // namespace pack
