/*
 * Gathers what people do and say outside the scenes into lists of stages, kept by the path they
 * are written to. AddIdle makes one weighted stage of a block of verbs; AddLines makes a stage of
 * each line of text. In both, the conditions come before the other actions of a stage. Blocks for
 * the same path add to one list, so Write belongs after the last block. A wrong word fails at its
 * line, and the rest is still read.
 */
#include "everyday.h"

#include "scene.h"

namespace pack::story {
namespace {

constexpr double Strolling = 1.1;

// "Pim" gives "PimIdles/PimDefaultIdle", which is also the path of the output without .json.
std::string IdlesOf(const std::string& person) { return person + "Idles/" + person + "DefaultIdle"; }
// Slowly, and in any language.
double SecondsToRead(const std::string& words) { return 1.5 + double(words.size()) / 11; }
Record Pause(double seconds) { return Record("PauseAction").Number("duration", seconds); }

} // namespace

std::vector<Record> Everyday::Conditions(const Line& line) const {
    std::vector<Record> conditions;
    // What is named here is looked up for the quest that has to be complete by then; a chapter's
    // name isn't itself a condition. An unknown one ends with no conditions, as at() would throw.
    if (const std::string from = line.Setting("from"); !from.empty()) {
        if (!beginnings.contains(from)) {
            line.Fail("there is no quest or later chapter '" + from + "'");
            return std::vector<Record>();
        }
        conditions.push_back(
            Record("ConditionCompleteQuestAction").Text("questName", beginnings.at(from)).Flag("isComplete"));
    }
    if (const std::string dates = line.Setting("dates"); !dates.empty()) {
        const auto ends = Split(dates, '-');
        if (ends.size() != 2) {
            line.Fail("dates=1230-102 are those from 30 December to 2 January");
            return conditions;
        }
        // Month and day make one number, so over New Year first is greater than last: 1230 and
        // 102. Both are passed on as they are.
        conditions.push_back(Record("ConditionDatesAction")
                                 .Number("first", Number(ends[0], line.where))
                                 .Number("last", Number(ends[1], line.where)));
    }
    return conditions;
}

void Everyday::AddIdle(const Block& block) {
    const Line& head = block.head;
    head.Allow({"weight", "from"});
    const std::string person = head.Word(1);
    if (!names.IsPerson(person)) head.Fail("there is no person '" + person + "'");
    std::vector<Record> actions = Conditions(head);
    actions.push_back(Pause(2)); // nobody dashes off when a scene ends
    for (const Line& line : block.body) {
        const std::string verb = line.Word(0);
        // The record returned lies in the vector and is good until the next action is added, so
        // its fields are filled in at once.
        const auto own = [&](const char* itsClass) -> Record& {
            return actions.emplace_back(itsClass).Text("characterName", person);
        };
        if (verb == "goes") {
            const std::vector<std::string> points(line.words.begin() + 1, line.words.end());
            for (const std::string& point : points)
                if (!names.waypoints.contains(point)) line.Fail("there is no waypoint '" + point + "'");
            own("GoToRandomAction").Texts("points", points).Number("speed", Strolling);
        } else if (verb == "waits") {
            actions.push_back(Pause(Number(line.Word(1), line.where)));
        } else if (verb == "sits" || verb == "stands") {
            // Both verbs switch the same clip, on to sit and off to stand; -1 leaves the direction
            // as it is.
            own("BoolAnimationAction")
                .Text("animation", "sit")
                .Flag("isPlayAnimation", verb == "sits")
                .Number("directionToLook", -1);
        } else if (const auto clip = GestureOf(verb)) {
            own("AnimationAction").Text("animation", *clip).Number("directionToLook", -1);
        } else {
            line.Fail("an idle goes, waits, sits, stands or makes a gesture");
        }
    }
    // The usual weight is also the greatest, so a weight can only make an idle rarer than the
    // rest.
    const double weight = Number(head.Setting("weight", "10"), head.where);
    if (weight > 10) head.Fail("no weight counts for more than 10");
    stages[IdlesOf(person)].push_back(
        Record().Text("stageName", head.Word(2)).Number("weight", weight).List("actions", actions));
}

// What is said by itself, or when the player taps a building. Those of a few days come before the others.
void Everyday::AddLines(const Block& block) {
    const std::string person = block.head.Word(1), building = block.head.Setting("tap");
    block.head.Allow({"tap"});
    for (const Line& line : block.body) {
        line.Allow({"from", "dates"});
        std::string words;
        for (const std::string& word : line.words) words += (words.empty() ? "" : " ") + word;
        const std::string key = names.TextKey(line, "Idles", person + ".", words);
        std::vector<Record> actions = Conditions(line);
        std::vector<Record>& list = stages[building.empty() ? "Remarks" : "EnvInt" + building];
        // An answer to a tap carries its own text and a pause. A remark holds no more than its
        // conditions, and its text is known by the stage's name.
        if (!building.empty()) {
            // 33 letters stay for 1.5 + 33 / 11 = 4.5 seconds.
            actions.push_back(Record("ShowIdleTextAction")
                                  .Text("characterName", person)
                                  .Text("textKey", key)
                                  .Number("duration", SecondsToRead(words)));
            actions.push_back(Pause(3));
        }
        // Dated lines go to the very front, so among themselves they end up reversed: dated A,
        // plain B, dated C become C, A, B.
        list.insert(line.Setting("dates").empty() ? list.end() : list.begin(),
                    Record().Text("stageName", key).List("actions", actions));
    }
}

void Everyday::Write(std::map<std::string, std::string>& files) const {
    for (const auto& [path, list] : stages) files[path + ".json"] = Record("StageNode").List("stages", list).Written();
}

} // namespace pack::story
