/*
 * Cooks one table of modes, rooms and steps into three JSON texts, which differ in the line of
 * wins they pay from. The reader first takes in the whole table, then compares the rooms' debris
 * with their lists, then builds a record for each room and its steps. Modes and settings may stand
 * anywhere in the table, so Write must wait until the last line is read. `where` follows the line
 * being worked on, so that a bad number is reported at its own place.
 */
#include "steps.h"

#include "json.h"
#include "record.h"
#include "rooms/room_source.h"

#include <cmath>

namespace pack {
namespace {

using WordList = std::vector<std::string>;

class StepsReader {
public:
    // `combo` is the table of what a find scores by the length of the chain.
    explicit StepsReader(const Json& combo) {
        // Rows without a level above 0 are skipped. The others keep their order, so the first is
        // what the first find of a chain scores.
        for (const Json& row : combo["configurations"].items)
            if (row["level"].number > 0) pointsInChain.push_back(row["points"].number.value_or(0));
    }

    void Read(const WordList& words, const std::string& line) {
        where = line;
        // Needs at least one word. A step joins the last room read, so one that comes before any
        // room is complained of. The known settings are in their map from the start, which is how
        // an unknown word is told; a setting given twice keeps the later line, with its own name
        // still as word 0.
        const std::string& kind = words[0];
        if (kind == "mode" && words.size() == 4)
            modes[words[1]] = {Number(words[2], where), Number(words[3], where)};
        else if (kind == "room" && words.size() >= 3)
            rooms.push_back({words, {}, where});
        else if (kind == "step" && words.size() >= 7 && !rooms.empty())
            rooms.back().steps.push_back({words, where});
        else if (settings.contains(kind) && words.size() > 1)
            settings[kind] = words;
        else
            Complain(where, "isn't a line that this table knows");
    }

    // The task asks for the debris by that word.
    void CheckDebris(const std::map<int, RoomLists>& lists) const {
        // A room without lists is passed over here; Write then gives it a placement of 1.
        for (const Room& room : rooms)
            if (const auto its = lists.find(int(Number(room.head[1], room.where))); its != lists.end())
                for (const std::string& debris : its->second.debris)
                    if (const std::string word = DebrisKind(debris); word != room.head[2])
                        Complain(room.where, "room " + room.head[1] + " has " + debris +
                                                 " for its debris, which is asked for as " + word + ", not " +
                                                 room.head[2]);
    }

    // What a win `pays` is one of the settings; all but the usual one need only a room's last step. `lists` are those
    // of each room, by its number.
    std::string Write(const std::string& pays, const std::map<int, RoomLists>& lists) {
        std::vector<Record> all;
        for (const Room& room : rooms) {
            const int number = int(Number(room.head[1], where));
            std::vector<Record> steps;
            // The index goes along even where one step is written, so the last of three still says
            // progressValue 3.
            for (size_t i = 0; i < room.steps.size(); ++i)
                if (pays == "pays" || i + 1 == room.steps.size()) {
                    steps.push_back(WriteStep(room, i, settings[pays]));
                    steps.back().Whole("placement", lists.contains(number) ? lists.at(number).layouts : 1);
                }
            all.push_back(Record().Whole("hoId", number).List("configurations", steps));
        }
        return Record("HOConfigurationNoTimeScriptableObject")
            .Part("config", Record().List("hoConfigurations", all))
            .Written();
    }

private:
    struct Mode {
        double things, seconds;
    };
    struct Step {
        WordList words;
        std::string where;
    };
    struct Room {
        WordList head;
        std::vector<Step> steps;
        std::string where;
    };

    // "words:60"
    std::pair<std::string, double> Pair(const std::string& word) const {
        // "words:60" gives "words" and 60. Without a colon the word serves as both, so "5" gives
        // "5" and 5.
        const WordList halves = Split(word, ':');
        return {halves.at(0), Number(halves.size() == 2 ? halves[1] : word, where)};
    }

    // Found one right after the other.
    double MostPoints(long finds) const {
        // Past the end of the table a chain goes on scoring its last value: with 10, 20, 30 five
        // finds make 10 + 20 + 30 + 30 + 30 = 120. The table mustn't be empty, or size() - 1 wraps
        // round; WriteStep asks that first.
        double sum = 0;
        for (size_t i = 0; i < size_t(finds); ++i) sum += pointsInChain[std::min(i, pointsInChain.size() - 1)];
        return sum;
    }

    // The words of a step are 1 energy, 2 things, 3 scene items, 4 seconds, 5 stars, and from 6 on
    // the modes with their chances. Read has seen to it that there is at least one mode.
    Record WriteStep(const Room& room, size_t index, const WordList& pays) {
        const WordList& step = room.steps[index].words;
        where = room.steps[index].where;
        const auto number = [&](const std::string& word) { return Number(word, where); };
        const double things = number(step[2]), seconds = number(step[4]);
        const WordList &bar = settings["marks"], &bonus = settings["bonus"];
        // Marks are written per thing, so that they grow with the step: 30:5 with 12 things is
        // reached at 360 points and gives 5. Without marks it is 0, which any count reaches.
        const double firstMark = bar.size() > 2 ? number(Pair(bar[2]).first) * things : 0;
        std::vector<Record> tasks, times, chances, fixed, marks;
        double sum = 0;
        for (size_t i = 6; i < step.size(); ++i) {
            const auto [name, chance] = Pair(step[i]);
            if (!modes.contains(name)) Complain(where, "there is no mode " + name);
            // A mode stretches the step: 12 things at a factor of 1.5 make 18. An unknown mode has
            // just been complained of, and modes[name] adds it with zeros, so its count is 0.
            const long count = std::lround(things * modes[name].things);
            if (!pointsInChain.empty() && MostPoints(count) < firstMark)
                Complain(where, "in the mode " + name + " nobody can reach the first mark of the score bar");
            tasks.push_back(Record().Text("ModeType", name).Whole("Count", double(count)));
            times.push_back(Record().Text("ModeType", name).Whole("Time", seconds * modes[name].seconds));
            chances.push_back(Record().Text("ModeType", name).Whole("Chance", chance));
            sum += chance;
        }
        // The sum is compared exactly, which suits whole percents such as 60 + 25 + 15.
        if (sum != 100 || Pair(step[6]).first != "words")
            Complain(where, "the chances begin with words, and come to 100");
        // Wins come in pairs, amount before type; a last word without a partner is left out, and
        // an empty setting gives no rewards.
        for (size_t i = 1; i + 1 < pays.size(); i += 2)
            fixed.push_back(Record().Text("rewardType", pays[i + 1]).Whole("amount", number(pays[i])));
        for (size_t i = 2; i < bar.size(); ++i) {
            const auto [points, amount] = Pair(bar[i]);
            marks.push_back(Record().Text("rewardType", bar[1]).Whole("amount", amount));
            marks.back().Whole("progressToUnlock", number(points) * things);
        }
        Record timeBonus;
        timeBonus.List("times", times).Whole("pointPerEachSecond", number(bonus[1]));
        // In a room's head, word 1 is the number, word 2 the debris and the rest are start items.
        // Read wants three words at least, so begin() + 3 stays within the list.
        return Record()
            .Whole("progressValue", double(index + 1))
            .Whole("maxStarAvailableCount", double(room.steps.size()))
            .Whole("energyCost", number(step[1]))
            .Whole("sceneItems", number(step[3]))
            .Whole("starPoints", number(step[5]))
            .List("tasks", tasks)
            .List("modeProbabilities", chances)
            .Part("timeBonus", timeBonus.Whole("maxTimeBonus", number(bonus.back())))
            .List("independentRewards", fixed)
            .List("dependentRewards", marks)
            .Whole("extraCoinsCoefficient", number(settings["extra"][1]))
            .Texts("startItems", {room.head.begin() + 3, room.head.end()})
            .Text("garbageType", room.head[2])
            .Whole("newTaskItems", 100);
    }

    std::vector<double> pointsInChain;
    std::map<std::string, Mode> modes;
    // extra and bonus begin with a "0" because WriteStep reads their word 1 without asking. The
    // others are looped over and may stay empty.
    std::map<std::string, WordList> settings{{"pays", {}},  {"for_coins", {}},    {"for_crowns", {}},
                                             {"marks", {}}, {"extra", {"", "0"}}, {"bonus", {"", "0"}}};
    std::vector<Room> rooms;
    std::string where;
};

} // namespace

// Without ComboConfiguration.json no points are known, and the test of the first mark is skipped.
std::map<std::string, std::string> CookSteps(const fs::path& file) {
    const fs::path combo = file.parent_path() / "ComboConfiguration.json";
    StepsReader table(fs::exists(combo) ? ReadJson(combo) : Json());
    for (const WordedLine& line : ReadLines(file)) table.Read(line.words, line.where);
    const std::map<int, RoomLists> lists = ListsOfRooms(file.parent_path().parent_path());
    table.CheckDebris(lists);
    return {{"HOConfigurationNoTime.json", table.Write("pays", lists)},
            {"HOConfigurationCoinModeNoTime.json", table.Write("for_coins", lists)},
            {"HOConfigurationRoyalRushNoTime.json", table.Write("for_crowns", lists)}};
}

} // namespace pack
