#pragma once
#include <cstdint>
#include <initializer_list>
#include <string>
#include <utility>
#include <vector>

namespace server {

// Somebody from the valley whom the game plays, as content/villagers.txt tells. Villagers keep a lonely player company
// and make way for real ones. Nothing ticks: what one does follows from who he is, the time and the valley's seed, so
// that it is the same however often somebody looks.
struct Villager {
    int64_t id = 0;                         // below 1,000; players have those above
    std::string name, picture;              // as it is written in Latin letters
    int face = 0;                           // the same as players number theirs
    int firstDay = 0;                       // of the story, from which on one may meet him
    std::vector<std::pair<int, int>> hours; // of his days, UTC: from, to
    unsigned days = 0x7f;                   // on which he plays; bit 0 is Monday
    double rooms = 0;                       // that he wins on such a day, on average

    std::string NameIn(const std::string& language) const;
    std::string TraitIn(const std::string& language) const; // a line about him

    // When he won a room between two moments (Unix milliseconds), in order. Asked for at most some weeks. With more
    // zeal he wins so many times as many.
    std::vector<int64_t> WonRooms(uint64_t seed, int64_t since, int64_t until, double zeal = 1) const;
};

const std::vector<Villager>& Villagers();
// What nobody else is called: their names here and in the story, in all languages, but for given ones.
const std::vector<std::string>& NamesOfVillagers();
const Villager* FindVillager(int64_t id);

// A number that is always the same for the same reasons, and looks like chance: Fate(call.Seed(), {villager.id, note}).
uint64_t Fate(uint64_t seed, std::initializer_list<int64_t> reasons);
// The same between 0 and 1.
double Luck(uint64_t seed, std::initializer_list<int64_t> reasons);

} // namespace server
