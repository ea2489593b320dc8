/*
 * Works out what a team's villagers write and whom they help, from the seed, the members and the
 * time, so that the same moment gives the same notes at each call. Talk holds a language's lines
 * and teams; Chatter picks a line by its mark, a writer by lot and a moment by luck. All gathers
 * this day by day, adds answers to players' questions and greetings to newcomers, and cuts the
 * result to the last three days. Whoever changes a lot, or the order of the lines, also rewrites
 * notes that players have already seen.
 */
#include "server/people/chatter.h"

#include "server/content.h"
#include "server/languages.h"

#include <algorithm>
#include <array>

namespace server {
namespace {
// In milliseconds since 1970: time / Day numbers the day, and time / Hour % 24 is its hour in UTC.
constexpr int64_t Minute = 60'000, Hour = 60 * Minute, Day = 24 * Hour;
}

// What team_talk.txt tells in a language.
struct Talk {
    struct Line {
        std::string mark, text;
        bool onlyInStory;
    };
    std::vector<Line> lines;
    std::vector<Team> teams;

    explicit Talk(const std::string& language) {
        ReadList(Content(language + "/team_talk.txt"),
                 [&](const std::string& heading, const std::vector<std::string>& c) {
                     if (heading == "[lines]") {
                         // The columns stand as mark, "end" or not, and text. A row that is too
                         // short throws, because of at().
                         lines.push_back({c.at(0), c.at(2), c.at(1) == "end"});
                         return;
                     }
                     // Two columns make one badge: 3 and 7 become 307.
                     const int64_t id = std::atoi(c.at(0).c_str()),
                                   badge = std::atoi(c.at(1).c_str()) * 100 + std::atoi(c.at(2).c_str());
                     teams.push_back({id, c.at(3), c.at(4), badge, id % 5 == 0, 0, language, 0,
                                      0}); // each fifth team wants to be asked first
                 });
    }
};

const std::vector<Team>& TeamsIn(const std::string& language) { return In<Talk>(language).teams; }

std::string Personal(const std::string& name, int64_t found, const std::string& fence, int64_t face) {
    return Json{{"n", name}, {"fb", fence}, {"rt", found}, {"aid", face}}.dump();
}

Chatter::Chatter(Call& call, const Team& team)
    : call(call), team(team), words(In<Talk>(team.language)), english(In<Talk>("EN")), members(MembersOf(call, team)),
      seed(call.Seed()) {
    // These pointers lead into members, which is const and so never moves its elements; a copied
    // Chatter would still point into the first one's. storyDay becomes the least day of the
    // players, or stays INT32_MAX without any.
    for (const Member& member : members)
        if (member.id < LeastPlayer)
            villagers.push_back(&member);
        else
            storyDay = std::min(storyDay, member.day);
}

std::vector<Note> Chatter::All() const {
    std::vector<Note> notes;
    if (villagers.empty()) return notes;
    const int64_t since = call.now - NotesStay;
    // The window begins in the middle of a day, so four calendar days are worked out whole and
    // trimmed at the end.
    for (int64_t day = since / Day; day <= call.now / Day; ++day) {
        AddTalk(notes, day);
        // Every second day at most one of them is out of energy.
        if (day % 2 == 0 && Fate(seed, {team.id, day, 99}) % 3 != 0) {
            // A luck of 0.5 gives 13:30. The last numbers, 97 to 99, keep the day's three draws
            // apart.
            const int64_t moment = day * Day + 8 * Hour + int64_t(Luck(seed, {team.id, day, 98}) * double(11 * Hour));
            // Only even days come here, so half the day's number leaves out no line: days 20 and
            // 22 take turns 10 and 11.
            const size_t asks = Turn("asks", day / 2), thanks = Turn("thanks", day / 2);
            if (const Member* who = Somebody(moment, {team.id, day, 97}, {asks, thanks})) {
                // A day has sixteen such numbers: 0 for the asking, 13 for an answer, 14 for the
                // request, 15 for the thanks.
                Add(notes, moment, *who, day * 16, "message", Words(asks));
                // The request comes a millisecond after its message and is left out after twelve
                // hours: one from 19:00 is gone at 7:00, just when the thanks appear.
                if (call.now < moment + VillagersWait)
                    Add(notes, moment + 1, *who, day * 16 + 14, "request_lives",
                        Json{{"n", who->name}, {"fb", ""}, {"th", 0}, {"helps", Json::array()}}.dump());
                const int64_t breakfast = (day + 1) * Day + 7 * Hour; // by then, whoever asked last has his energy
                Add(notes, breakfast, *who, day * 16 + 15, "message", Words(thanks));
            }
        }
    }
    AddAnswers(notes);
    for (const Member& member : members)
        if (member.id >= LeastPlayer && members.size() > 1) {
            const int64_t moment = member.joined + 2 * Minute + int64_t(Luck(seed, {member.id}) * double(8 * Minute));
            const size_t line = Turn("newcomer", member.id);
            if (const Member* who = Somebody(moment, {member.id, team.id}, {line}))
                Add(notes, moment, *who, member.id << 20, "message", Words(line));
        } else if (team.id >= LeastPlayer && member.id < LeastPlayer) {
            Add(notes, member.joined, member, member.id << 21, "joined_group", Personal(member.name, member.found));
        }
    // What is still to come today was worked out too, and is dropped until its time. The rest
    // stands by day and kind, not by time.
    std::erase_if(notes, [&](const Note& note) { return note.time <= since || note.time > call.now; });
    return notes;
}

std::vector<std::pair<int64_t, int64_t>> Chatter::Helpers(int64_t note, int64_t time, int64_t writer) const {
    std::vector<std::pair<int64_t, int64_t>> helpers;
    const int64_t hour = time / Hour % 24;
    const bool isNight = hour >= 22 || hour < 5;
    // Two hours more carry late evenings into the next day: whether asked at 23:00 or at 3:00, it
    // is the next 6:00.
    const int64_t breakfast = (time + 2 * Hour) / Day * Day + 6 * Hour;
    const auto wanted = size_t(HelpsWanted - (writer < LeastPlayer));
    for (size_t i = 0; i < villagers.size() && helpers.size() < wanted; ++i) {
        const Member& who = *villagers[(size_t(note) + i) % villagers.size()];
        // Counts helpers found, not villagers tried, so passing over the writer leaves no gap in
        // the times.
        const auto number = int64_t(helpers.size());
        if (who.id == writer) continue;
        const int64_t soon =
            time + (2 + 11 * number) * Minute + int64_t(Luck(seed, {note, number}) * double(5 * Minute));
        // With a luck of 0 they come after 2, 13, 24, 35 and 46 minutes. At night the first still
        // comes soon, the others at 5:20, 5:30, 5:40 and 5:50.
        helpers.emplace_back(isNight && number ? breakfast - (HelpsWanted - number) * 10 * Minute : soon, who.id);
    }
    return helpers;
}

int64_t Chatter::MembersAt(int64_t time) const {
    return std::ranges::count_if(members, [time](const Member& one) { return one.joined <= time; });
}

// Lines stand in the same order in each language, and in English names have no endings.
bool Chatter::IsAbout(size_t line, int64_t villager) const {
    // Looks for the first and the last word of the name; a name of one word is sought whole both
    // times.
    const std::string &said = english.lines[line].text, &name = FindVillager(villager)->name;
    return said.find(name.substr(0, name.find(' '))) != said.npos ||
           said.find(name.substr(name.rfind(' ') + 1)) != said.npos;
}

// One of those who were there by then, so that whoever comes later changes nothing of what was said. Nobody writes what
// is about himself.
const Member* Chatter::Somebody(int64_t time, std::initializer_list<int64_t> lot,
                                std::initializer_list<size_t> lines) const {
    // The first so many villagers are taken for those who were there, which needs them in the
    // order they joined.
    const auto there =
        std::count_if(villagers.begin(), villagers.end(), [time](const Member* v) { return v->joined <= time; });
    const uint64_t first = Fate(seed, lot);
    for (uint64_t i = 0; i < uint64_t(there); ++i) {
        // Whoever is named in a line passes it to the next: of four villagers, a lot of 10 tries
        // 2, 3, 0 and 1. If all are named, or none was there, the caller gets null and writes no
        // note.
        const Member* who = villagers[(first + i) % uint64_t(there)];
        if (std::ranges::none_of(lines, [&](size_t line) { return IsAbout(line, who->id); })) return who;
    }
    return nullptr;
}

void Chatter::Add(std::vector<Note>& notes, int64_t time, const Member& who, int64_t number, const char* subject,
                  std::string text) const {
    // A line left blank in some language is not said, nor is anything from before the team was
    // founded.
    if (!text.empty() && time >= team.founded) notes.push_back({time, who.id, number, subject, std::move(text)});
}

const std::string& Chatter::Words(size_t line) const { return words.lines[line].text; }

std::vector<size_t> Chatter::Marked(std::string_view mark) const {
    const std::vector<Talk::Line>& lines = words.lines;
    std::vector<size_t> marked;
    // Stops at the shorter list, since IsAbout reads the English line at the same index.
    for (size_t i = 0; i < std::min(lines.size(), english.lines.size()); ++i)
        if (lines[i].mark == mark) marked.push_back(i);
    return marked;
}
size_t Chatter::Turn(std::string_view mark, int64_t number) const {
    const std::vector<size_t> lines = Marked(mark);
    return lines.at(size_t(number + team.id) % lines.size());
}

// Each line has its day in four weeks, and is always the same person's.
void Chatter::AddTalk(std::vector<Note>& notes, int64_t day) const {
    struct Habit {
        const char* mark;
        int64_t from, until;  // hours
        int64_t weekday = -1; // 1970 began on a Thursday
    };
    constexpr Habit habits[] = {{"morning", 5, 11}, {"noon", 11, 15},       {"evening", 17, 22},  {"night", 22, 24},
                                {"any", 8, 20},     {"thursday", 8, 20, 0}, {"sunday", 8, 20, 3}, {"monday", 8, 20, 4}};
    for (const Habit& habit : habits) AddTurns(notes, day, habit.mark, habit.from, habit.until, habit.weekday);
    // Runs from 0 to 12, the last for the few days left over; 11 and 12 count as winter like 0 and
    // 1.
    const int64_t month = day % 365 / 30; // near enough for the weather
    AddTurns(notes, day,
             month < 2 || month > 10 ? "winter"
             : month < 5             ? "spring"
             : month < 8             ? "summer"
                                     : "autumn",
             8, 20, -1);
}

void Chatter::AddTurns(std::vector<Note>& notes, int64_t day, std::string_view mark, int64_t from, int64_t until,
                       int64_t weekday) const {
    constexpr int64_t Round = 28;
    const std::vector<size_t> lines = Marked(mark);
    const auto count = int64_t(lines.size());
    for (int64_t i = 0; i < count; ++i) {
        // Four lines fall 7 days apart, and the team and mark shift them together: by 10, they get
        // days 10, 17, 24 and 3. A mark needs two letters for this. With a weekday there is room
        // for four lines, as a fifth would get a turn past 27.
        const int64_t turn =
            weekday < 0
                ? (i * Round / count + int64_t(Fate(seed, {team.id, int64_t(mark[0]), int64_t(mark[1])}) % Round)) %
                      Round
                : weekday + 7 * i;
        const size_t line = lines[size_t(i)];
        const int64_t number = day * 1024 + int64_t(line);
        // Lines of the story need a player who is at day 17 or earlier. Once all are past it,
        // those of the last days leave the wall too.
        if (day % Round != turn || (words.lines[line].onlyInStory && storyDay > 17)) continue;
        const int64_t time =
            day * Day + from * Hour + int64_t(Luck(seed, {team.id, number}) * double((until - from) * Hour));
        // This lot has the line but not the day, which keeps the person the same, while the hour
        // above changes with the day.
        if (const Member* who = Somebody(time, {team.id, int64_t(line)}, {line}))
            Add(notes, time, *who, number, "message", Words(line));
    }
}

// In any of the game's languages.
static bool Asks(std::string_view text) {
    return std::ranges::any_of(std::array{"?", "？", "؟"},
                               [text](const char* mark) { return text.find(mark) != text.npos; });
}

// Now and then somebody knows what a player has asked: once a day.
void Chatter::AddAnswers(std::vector<Note>& notes) const {
    if (Marked("answers").empty()) return;
    int64_t answered = 0;
    for (const Row& row :
         call.sql("select time, text from notes where team = $1 and writer >= $2 and subject = 'message' order by time",
                  team.id, LeastPlayer)) {
        const int64_t asked = row[0].Int(), day = asked / Day;
        // Rows come by time, so it is the day's first question that gets the answer; later ones
        // are passed over even if nobody could write it.
        if (day == answered || !Asks(row[1].Text())) continue;
        answered = day;
        const int64_t moment = asked + 2 * Minute + int64_t(Luck(seed, {team.id, asked}) * double(10 * Minute));
        const size_t line = Turn("answers", day);
        if (const Member* who = Somebody(moment, {team.id, asked}, {line}))
            Add(notes, moment, *who, day * 16 + 13, "message", Words(line));
    }
}

} // namespace server
