#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// In which valley somebody plays: the game's own, or one that others share. Each has a data folder, with all that it
// knows the player by: id, keys, account and save. So nothing that one valley hears or answers touches what belongs to
// another.
namespace Valleys {

struct Way {
    std::string address; // "http://192.168.1.5:8077/"; none: the game's own valley
    std::string folder;  // of the player's data
    bool isHis = false;  // he says so himself, though it may not know him (yet)
};

// What somebody typed, as an address: "http://" and the last slash may lack. Empty if it is none.
std::string AddressOf(std::string_view typed);

// What a player reads and answers before the game has begun. The first button is the one that most will want.
struct Question {
    std::string text;
    std::vector<std::string> buttons;
};
Question IsRunning();                            // another game is
using Ask = std::function<int(const Question&)>; // answers the button; -1: none of them

// `house` is the folder of the game's own valley, `typed` what the game was started with: "home" leads back there, and
// nothing leads to where one played last. Whoever comes to a valley for the first time chooses between a copy of the
// garden that he has played last, a new one, and the one that this valley knows of him. Nothing if there is no such
// valley, or he'd rather not.
std::optional<Way> Choose(const std::string& house, std::string_view typed, const Ask& ask);

// A visit shorter than that may have been one to a valley that lets nobody play, and that each start would lead back to.
// So the next start asks whether he'd rather play at home; if he only looked in, and knows that valley, then not.
constexpr double LongEnough = 180;
void SetsOut();   // this is the one game that plays there
bool HasStayed(); // asked while his garden is open; he has for good once it was true
void Leaves();    // the game ends as it should

// Another machine may get a valley's address, and a valley may have to begin anew. So nothing by which one could open a
// garden goes there before the valley has shown that it knows this one. Where it doesn't, the player is asked, also in
// the middle of the game, and plays on without it until he says that it is his.
void BewareOfOthers(const Way& way);
bool HasProvedItself(); // since it was heard last

// The valley that this game plays in, as it is shown: "192.168.1.5:8077"; empty at home.
std::string Name();
std::string AddressForOthers();   // whose host plays at 127.0.0.1
bool IsShared();                  // others play there, too
inline bool isHomeShared = false; // a journey lets neighbours into the game's own

// What it said of itself at the login.
struct Manners {
    bool isOpen = true;  // to other machines
    bool hasMail = true; // that brings the digits; else whoever runs it has them
};
inline Manners manners;

} // namespace Valleys
