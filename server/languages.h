#pragma once
#include "server/calls/calls.h"

#include <mutex>

namespace server {

// What the valley can say, by codes: "DE". A folder of texts each.
const std::vector<std::string>& Languages();
// Of whoever calls his "de_AT" or "DE", or has several: the first of "nl,de;q=0.9" that the valley speaks, else "EN".
std::string LanguageOf(std::string_view names);
// In which the one who calls plays.
std::string LanguageOf(Call& call);

const Json& SaidIn(const std::string& language); // all of valley.json

std::vector<std::string> Split(std::string_view text, char by);
// The lines of a list with "|" between the columns, and the heading "[...]" above them.
void ReadList(std::string_view text,
              const std::function<void(const std::string& heading, const std::vector<std::string>& columns)>& take);

// A T(language), made when somebody first needs it.
template <class T> const T& In(const std::string& language) {
    static std::mutex mutex;
    static std::map<std::string, T> known;
    const std::lock_guard lock(mutex);
    return known.try_emplace(language, language).first->second;
}

} // namespace server
