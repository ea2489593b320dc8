#pragma once
#include "server/people/teams.h"

namespace server {

struct Talk;

// A note on a team's felt wall.
struct Note {
    int64_t time, writer, number; // the number keeps notes of one moment apart
    std::string subject, text;
};
// The text of one that tells of somebody.
std::string Personal(const std::string& name, int64_t found, const std::string& fence = {}, int64_t face = 0);

// How long notes hang there, as texts say, and what villagers write when they ask for energy: long enough for whoever
// looks in once a day.
constexpr int64_t NotesStay = 3 * 86'400'000, VillagersWait = 12 * 3'600'000;
// As the games' settings say: how many help somebody, how long he waits for them, and when he may ask again.
constexpr int64_t HelpsWanted = 5, RequestsStay = 12 * 3'600'000, AskAgain = 4 * 3'600'000;

// The teams that villagers have in a language.
const std::vector<Team>& TeamsIn(const std::string& language);

// What the villagers of a team write, and whom they help. It follows from the time, and so is the same whenever
// somebody looks.
class Chatter {
public:
    Chatter(Call& call, const Team& team);
    std::vector<Note> All() const; // in the last days, until now
    // Who helps with a note that asks for energy, and when: the first within minutes, five within the hour, at night by
    // breakfast. Among themselves they leave the last place to a player.
    std::vector<std::pair<int64_t, int64_t>> Helpers(int64_t note, int64_t time, int64_t writer) const;
    int64_t MembersAt(int64_t time) const; // who have joined by then, and are still there

private:
    bool IsAbout(size_t line, int64_t villager) const;
    const Member* Somebody(int64_t time, std::initializer_list<int64_t> lot, std::initializer_list<size_t> lines) const;
    void Add(std::vector<Note>& notes, int64_t time, const Member& who, int64_t number, const char* subject,
             std::string text) const;
    const std::string& Words(size_t line) const;
    std::vector<size_t> Marked(std::string_view mark) const;
    size_t Turn(std::string_view mark, int64_t number) const; // lines with that mark are said one after the other
    void AddTalk(std::vector<Note>& notes, int64_t day) const;
    void AddTurns(std::vector<Note>& notes, int64_t day, std::string_view mark, int64_t from, int64_t until,
                  int64_t weekday) const;
    void AddAnswers(std::vector<Note>& notes) const;

    Call& call;
    const Team& team;
    const Talk &words, &english;
    const std::vector<Member> members;
    const uint64_t seed;
    std::vector<const Member*> villagers;
    int64_t storyDay = INT32_MAX;
};

} // namespace server
