/*
 * Writes marks on players into a table and reads them back, with one value for each pair of player
 * and mark. Mark takes a line apart, turns down what doesn't fit before it opens a change, and
 * answers from the rows as they stand after its own writing. MarksOf lays the rows of player 0,
 * who stands for everybody, and the player's own into one Marks. GroupIn serves both: Mark tests a
 * value with it, MarksOf picks the player's group.
 */
#include "server/host/marks.h"

#include <algorithm>
#include <sstream>
#include <stdexcept>

namespace server {
namespace {

// "12_A,B": of a test's groups each player has one, by his number.
std::string GroupIn(const std::string& value, int64_t player) {
    std::istringstream parts(value);
    std::string test;
    std::getline(parts, test, '_');
    std::vector<std::string> groups;
    for (std::string group; std::getline(parts, group, ',');)
        if (!group.empty()) groups.push_back(group);
    if (test.empty() || groups.empty()) return "{}";
    // Player 7 with "12_A,B" gets groups[7 % 2], so {"12":"B"}; he stays in it as long as the
    // value is the same.
    return Json{{test, groups[size_t(player) % groups.size()]}}.dump();
}

bool IsSimple(std::string_view text) {
    return std::ranges::all_of(text, [](unsigned char c) { return std::isalnum(c) || c == '_' || c == ','; });
}

} // namespace

Marks MarksOf(Sql& sql, int64_t player) {
    Marks marks;
    // What holds for everybody comes first.
    for (const Row& row : sql("select mark, value from marks where player in (0, $1) order by player", player)) {
        // As 0 is read first, a group of the player's own replaces the one for everybody.
        const std::string &mark = row[0].Text(), &value = row[1].Text();
        if (mark == "tester") marks.tester = true;
        if (mark == "debug") marks.debug = true;
        if (mark == "group") marks.groups = GroupIn(value, player);
        // Until he has played on from it.
        if (mark == "restore")
            marks.restored =
                value != "0" && value == std::to_string(sql("select date from saves where player = $1", player).Int());
    }
    return marks;
}

std::string Mark(Database& database, std::string_view text) {
    std::istringstream words{std::string(text)};
    std::string who, mark, value, more;
    words >> who >> mark >> value >> more;
    // Words that are no number give 0 here, and 0 is let through below only for "everybody".
    const int64_t player = std::atoll(who.c_str());
    const bool isGroup = mark == "group" && IsSimple(value) && GroupIn(value, 0) != "{}";
    const bool isKnown = mark.empty() || mark == "nothing" || isGroup ||
                         (value.empty() && player && (mark == "tester" || mark == "debug" || mark == "restore"));
    if (!isKnown || !more.empty() || (!player && who != "everybody")) return {};
    std::string now;
    database.Change([&](Sql& sql) {
        if (player && sql("select id from players where id = $1", player).empty())
            throw std::runtime_error("Nobody here has the number " + who);
        if (mark == "nothing") sql("delete from marks where player = $1", player);
        // The date of the save is the value. Once a later save has another date, MarksOf finds the
        // two unequal and the mark no longer counts, though its row stays.
        if (mark == "restore") value = std::to_string(sql("select date from saves where player = $1", player).Int());
        if (!mark.empty() && mark != "nothing")
            sql("insert into marks (player, mark, value) values ($1, $2, $3) on conflict (player, mark) "
                "do update set value = excluded.value",
                player, mark, value);
        now = who + ":";
        for (const Row& row : sql("select mark, value from marks where player = $1 order by mark", player))
            now += " " + row[0].Text() + (row[0].Text() == "group" ? " " + row[1].Text() : "");
    });
    return now + "\n";
}

} // namespace server
