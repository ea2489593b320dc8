#include "steps.h"

#include <cmath>

namespace pack {
namespace {

using WordList = std::vector<std::string>;

std::string Quoted(const std::string& word) { return '"' + word + '"'; }
std::string Whole(double number) { return std::to_string(std::lround(number)); }
void Append(std::string& list, const std::string& item) { list += (list.empty() ? "" : ", ") + item; }

std::string Record(std::initializer_list<std::pair<const char*, std::string>> members) {
    std::string text;
    for (const auto& [name, value] : members) Append(text, Quoted(name) + ": " + value);
    return '{' + text + '}';
}
std::string List(const std::string& items) { return '[' + items + ']'; }

class StepsReader {
public:
    void Read(const WordList& words, const std::string& line) {
        where = line;
        const std::string& kind = words[0];
        if (kind == "mode" && words.size() == 4)
            modes[words[1]] = {Number(words[2], where), Number(words[3], where)};
        else if (kind == "room" && words.size() >= 3)
            rooms.push_back({words, {}});
        else if (kind == "step" && words.size() >= 7 && !rooms.empty())
            rooms.back().steps.push_back({words, where});
        else if (settings.contains(kind) && words.size() > 1)
            settings[kind] = words;
        else
            Complain(where, "isn't a line that this table knows");
    }

    // For coins a room has only its last step.
    std::string Write(bool forCoins) {
        std::string all;
        for (const Room& room : rooms) {
            std::string steps;
            for (size_t i = 0; i < room.steps.size(); ++i)
                if (!forCoins || i + 1 == room.steps.size())
                    Append(steps, WriteStep(room, i, settings[forCoins ? "for_coins" : "pays"]));
            Append(all, Record({{"hoId", room.head[1]}, {"configurations", List(steps)}}));
        }
        return Record({{"class", Quoted("HOConfigurationNoTimeScriptableObject")},
                       {"config", Record({{"hoConfigurations", List(all)}})}});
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
    };

    // "words:60"
    std::pair<std::string, double> Pair(const std::string& word) const {
        const WordList halves = Split(word, ':');
        return {halves.at(0), Number(halves.size() == 2 ? halves[1] : word, where)};
    }

    std::string WriteStep(const Room& room, size_t index, const WordList& pays) {
        const WordList& step = room.steps[index].words;
        where = room.steps[index].where;
        const double things = Number(step[2], where), seconds = Number(step[4], where);
        std::string tasks, times, chances, fixed, marks, first;
        double sum = 0;
        for (size_t i = 6; i < step.size(); ++i) {
            const auto [name, chance] = Pair(step[i]);
            if (!modes.contains(name)) Complain(where, "there is no mode " + name);
            Append(tasks, Record({{"ModeType", Quoted(name)}, {"Count", Whole(things * modes[name].things)}}));
            Append(times, Record({{"ModeType", Quoted(name)}, {"Time", Whole(seconds * modes[name].seconds)}}));
            Append(chances, Record({{"ModeType", Quoted(name)}, {"Chance", Whole(chance)}}));
            sum += chance;
        }
        if (sum != 100 || Pair(step[6]).first != "words")
            Complain(where, "the chances begin with words, and come to 100");
        for (size_t i = 1; i + 1 < pays.size(); i += 2)
            Append(fixed, Record({{"rewardType", Quoted(pays[i + 1])}, {"amount", pays[i]}}));
        const WordList& bar = settings["marks"];
        for (size_t i = 2; i < bar.size(); ++i) {
            const auto [points, amount] = Pair(bar[i]);
            Append(marks, Record({{"rewardType", Quoted(bar[1])},
                                  {"amount", Whole(amount)},
                                  {"progressToUnlock", Whole(Number(points, where) * things)}}));
        }
        for (size_t i = 3; i < room.head.size(); ++i) Append(first, Quoted(room.head[i]));
        const WordList& bonus = settings["bonus"];
        return Record(
            {{"progressValue", std::to_string(index + 1)},
             {"maxStarAvailableCount", std::to_string(room.steps.size())},
             {"energyCost", step[1]},
             {"sceneItems", step[3]},
             {"starPoints", step[5]},
             {"tasks", List(tasks)},
             {"modeProbabilities", List(chances)},
             {"timeBonus",
              Record({{"times", List(times)}, {"pointPerEachSecond", bonus[1]}, {"maxTimeBonus", bonus.back()}})},
             {"independentRewards", List(fixed)},
             {"dependentRewards", List(marks)},
             {"extraCoinsCoefficient", settings["extra"][1]},
             {"startItems", List(first)},
             {"garbageType", Quoted(room.head[2])},
             {"newTaskItems", "80"},
             {"placement", "3"}});
    }

    std::map<std::string, Mode> modes;
    std::map<std::string, WordList> settings{
        {"pays", {}}, {"for_coins", {}}, {"marks", {}}, {"extra", {"", "0"}}, {"bonus", {"", "0"}}};
    std::vector<Room> rooms;
    std::string where;
};

} // namespace

std::map<std::string, std::string> CookSteps(const fs::path& file) {
    StepsReader table;
    const std::string text = ReadFile(file);
    int number = 0;
    for (const std::string_view line : Lines(text)) {
        ++number;
        if (const WordList words = Words(line); !words.empty())
            table.Read(words, file.string() + ':' + std::to_string(number));
    }
    return {{"HOConfigurationNoTime.json", table.Write(false)},
            {"HOConfigurationCoinModeNoTime.json", table.Write(true)}};
}

} // namespace pack
