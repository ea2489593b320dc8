/*
 * Reads the villagers and their habits from the content files and works out from them what a
 * villager is called in a language and when he won rooms. The list is read at the first call of
 * Villagers and then stays unchanged, so pointers into it remain good. Names and traits come from
 * a list for each language, matched by id, with a fallback where one has no entry. WonRooms stores
 * nothing: it draws the wins anew from seed, id and day, so equal arguments give equal times.
 */
#include "server/people/villagers.h"

#include "server/content.h"
#include "server/languages.h"

#include <algorithm>
#include <array>
#include <cstdlib>

namespace server {
namespace {

// "6-7,12-13" or "Sat,Sun 10-18"
void ReadHabits(const std::string& text, Villager& villager) {
    const std::vector<std::string> words = Split(text, ' ');
    if (words.size() > 1) {
        villager.days = 0;
        // Three letters to a day make the position a bit number, from Monday as bit 0: "Sat" is
        // found at 15, so it sets bit 5. WonRooms counts on this order.
        for (const std::string& day : Split(words[0], ','))
            villager.days |= 1u << std::string_view("MonTueWedThuFriSatSun").find(day) / 3;
    }
    // The first atoi stops at the hyphen and the second starts behind it, so "12-13" becomes 12
    // and 13.
    for (const std::string& hours : Split(words.back(), ','))
        villager.hours.emplace_back(std::atoi(hours.c_str()), std::atoi(hours.c_str() + hours.find('-') + 1));
}

int FirstDay(std::string_view chapter) {
    constexpr std::pair<std::string_view, int> days[] = {{"spring", 3}, {"bakery", 6}, {"glass", 9},
                                                         {"bells", 12}, {"music", 15}, {"end", 18}};
    for (const auto& [name, day] : days)
        if (chapter == name) return day;
    return 0;
}

std::vector<Villager> ReadVillagers() {
    std::vector<Villager> all;
    ReadList(Content("villagers.txt"), [&](const std::string&, const std::vector<std::string>& c) {
        // The columns go by position, and at() throws on a row that is too short.
        Villager& villager = all.emplace_back();
        villager.id = std::atoi(c.at(0).c_str());
        villager.name = c.at(1);
        villager.picture = c.at(2);
        villager.face = std::atoi(c.at(3).c_str());
        villager.firstDay = FirstDay(c.at(4));
        ReadHabits(c.at(5), villager);
        villager.rooms = std::strtod(c.at(6).c_str(), nullptr);
    });
    return all;
}

// What a language says of them.
struct Known {
    explicit Known(const std::string& language) {
        ReadList(Content(language + "/villagers.txt"), [this](const std::string&, const std::vector<std::string>& c) {
            all[std::atoi(c.at(0).c_str())] = {c.at(1), c.size() > 2 ? c.at(2) : ""};
        });
    }
    struct One {
        std::string trait, name; // none: as in Latin letters
    };
    std::map<int64_t, One> all;
};

const Known::One& SaidOf(const Villager& villager, const std::string& language) {
    // Static, as a reference to it is returned for villagers whom the language doesn't list.
    static const Known::One nothing;
    const auto& all = In<Known>(language).all;
    const auto said = all.find(villager.id);
    return said == all.end() ? nothing : said->second;
}

} // namespace

const std::vector<Villager>& Villagers() {
    static const std::vector<Villager> all = ReadVillagers();
    return all;
}

const Villager* FindVillager(int64_t id) {
    const auto found =
        std::find_if(Villagers().begin(), Villagers().end(), [id](const Villager& v) { return v.id == id; });
    return found == Villagers().end() ? nullptr : &*found;
}

const std::vector<std::string>& NamesOfVillagers() {
    static const std::vector<std::string> all = [] {
        std::vector<std::string> names;
        const auto add = [&](const Villager& villager, const std::string& name) {
            // A given name alone is anybody's. These have a title or a surname, which some scripts don't set apart.
            constexpr std::string_view formal[] = {"friend_finch", "friend_teodor", "friend_rook", "friend_vesper"};
            const auto stands = [&](const char* between) { return name.find(between) != name.npos; };
            if (std::ranges::find(formal, villager.picture) != std::end(formal) ||
                std::ranges::any_of(std::array{" ", "·", "・", "‧"}, stands))
                names.push_back(name);
        };
        // A language without a name of its own yields the plain one again, so the result can hold
        // duplicates.
        for (const std::string& language : Languages())
            for (const Villager& villager : Villagers()) add(villager, villager.NameIn(language));
        // "CharacterName.Finch": "Alder Finch",
        for (const std::string& line : Split(Content("people.txt"), '\n')) {
            // Cut at the quotes, the key is piece 1 and the name piece 3. "CharacterName.Finch"
            // then turns into "friend_finch", to be matched with a villager's picture.
            const std::vector<std::string> parts = Split(line, '"');
            if (parts.size() < 4) continue;
            std::string picture = "friend_" + parts[1].substr(parts[1].find('.') + 1);
            for (char& c : picture) c = char(std::tolower(uint8_t(c)));
            // Who isn't a friend of the player's doesn't write to him either.
            if (const auto who = std::ranges::find(Villagers(), picture, &Villager::picture); who != Villagers().end())
                add(*who, parts[3]);
        }
        return names;
    }();
    return all;
}

std::string Villager::NameIn(const std::string& language) const {
    const std::string& own = SaidOf(*this, language).name;
    return own.empty() ? name : own;
}

// English ends the recursion, so the trait is empty if English has none either.
std::string Villager::TraitIn(const std::string& language) const {
    const std::string& own = SaidOf(*this, language).trait;
    return own.empty() && language != "EN" ? TraitIn("EN") : own;
}

// The order of the reasons counts, and without reasons the seed comes back as it is. Overflow is
// harmless, since unsigned numbers wrap.
uint64_t Fate(uint64_t seed, std::initializer_list<int64_t> reasons) {
    // Each reason stirs all bits.
    for (const int64_t reason : reasons) {
        seed += uint64_t(reason) + 0x9e3779b97f4a7c15;
        seed = (seed ^ seed >> 30) * 0xbf58476d1ce4e5b9;
        seed = (seed ^ seed >> 27) * 0x94d049bb133111eb;
        seed ^= seed >> 31;
    }
    return seed;
}

// The upper 53 bits fit a double exactly, so the result is at least 0 and always below 1.
double Luck(uint64_t seed, std::initializer_list<int64_t> reasons) {
    return double(Fate(seed, reasons) >> 11) / double(1ull << 53);
}

// Times are milliseconds since 1970, and days and hours are those of UTC. Adding a second draw
// before cutting to a whole number rounds by chance: 2.3 gives 3 rooms in about three cases of
// ten. Reasons 0 and 1 serve the count and those from 2 on the rooms, so no two draws of a day
// share their reasons.
std::vector<int64_t> Villager::WonRooms(uint64_t seed, int64_t since, int64_t until, double zeal) const {
    constexpr int64_t Day = 86'400'000, Hour = 3'600'000;
    std::vector<int64_t> won;
    int length = 0;
    for (const auto& [first, last] : hours) length += last - first;
    for (int64_t day = since / Day; day <= until / Day && length > 0; ++day) {
        if (!(days >> (day + 3) % 7 & 1)) continue; // 1970 began on a Thursday
        // Half as many as usual, or half as many again.
        const int count = int(rooms * zeal * (0.5 + Luck(seed, {id, day, 0})) + Luck(seed, {id, day, 1}));
        for (int room = 0; room < count; ++room) {
            // A point in all his hours laid end to end. With 6-7 and 12-13, 1.5 is past the first
            // hour, which leaves 0.5 for the second: 12:30.
            auto hour = double(length) * Luck(seed, {id, day, 2 + room});
            for (const auto& [first, last] : hours) {
                if (hour < last - first) {
                    won.push_back(day * Day + int64_t((first + hour) * Hour));
                    break;
                }
                hour -= last - first;
            }
        }
    }
    // Days are drawn whole and trimmed only here, so a win keeps its time whatever span is asked
    // for. As until is excluded, adjoining spans don't count a win twice.
    std::erase_if(won, [&](int64_t time) { return time < since || time >= until; });
    std::sort(won.begin(), won.end());
    return won;
}

} // namespace server
