/*
 * Reads, changes and compares lists of stretches, so that one save can be recognised as the
 * continuation of another. The constructor splits the text and Text joins it again. AddDeed keeps
 * this run's stretch in front, and the comparisons rest on the counts it writes. The run's own
 * name is one static string that all objects share.
 */
#include "persistence/progress/save_name.h"

#include <algorithm>
#include <random>
#include <sstream>
#include <utility>

static constexpr size_t MostStretches = 60; // two weeks of play

// Older versions remember a single stretch before their own, "b 7 a", and not how many deeds it had.
SaveName::SaveName(const std::string& sync) {
    std::istringstream words(sync);
    // In "b 7 a" nothing follows the a, so it is kept with 0 deeds.
    for (Stretch one; words >> one.play; stretches.push_back(std::exchange(one, {}))) words >> one.deeds;
}

std::string SaveName::Text() const {
    std::ostringstream text;
    for (const char* gap = ""; const Stretch& one : stretches) {
        text << gap << one.play << ' ' << one.deeds;
        gap = " ";
    }
    return text.str();
}

static std::string thisPlay;

void SaveName::AddDeed() {
    // The count goes on from the front stretch, whoever played it: after "x 7" another run writes
    // "y 8", then "y 9".
    const int deeds = stretches.empty() ? 1 : stretches.front().deeds + 1;
    if (IsOfThisRun())
        stretches.erase(stretches.begin());
    else // not by the game's own chance, which journeys repeat on two devices
        thisPlay = std::to_string(int32_t(std::random_device()()));
    stretches.insert(stretches.begin(), {thisPlay, deeds});
    if (stretches.size() > MostStretches) stretches.pop_back();
}

bool SaveName::IsOfThisRun() const { return !stretches.empty() && stretches.front().play == thisPlay; }

void SaveName::EndStretch() { thisPlay.clear(); }

bool SaveName::HasOldestVersions() const { return std::ranges::count(stretches, 0, &Stretch::deeds) > 0; }

void SaveName::TakePlaceOf(const SaveName& other) {
    for (const Stretch& theirs : other.stretches) {
        const auto mine = std::ranges::find(stretches, theirs.play, &Stretch::play);
        if (mine == stretches.end())
            stretches.push_back(theirs);
        else
            mine->deeds = std::max(mine->deeds, theirs.deeds);
    }
    // The highest count has to be in front before AddDeed: fronts of 5 and 9 give a new stretch
    // with 10, ahead of both gardens.
    std::ranges::stable_sort(stretches, std::greater(), &Stretch::deeds);
    EndStretch();
    AddDeed();
}

bool SaveName::HasGoneOnFrom(const SaveName& other) const {
    return !other.stretches.empty() &&
           std::ranges::any_of(stretches, [&last = other.stretches.front()](const Stretch& one) {
               return one.play == last.play && one.deeds >= last.deeds;
           });
}

bool SaveName::HasForgotten(const std::string& play) const {
    const auto known = std::ranges::find(stretches, play, &Stretch::play);
    // A stretch without a count can't tell which of its deeds are included.
    if (known != stretches.end()) return known->deeds == 0;
    return stretches.size() == MostStretches || (!stretches.empty() && stretches.back().deeds == 0);
}
