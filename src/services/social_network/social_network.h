#pragma once
#include "prelude.h"

// The social network, as this machine plays it: "Over the Fence" knows whoever sits here by the name that he has on this
// machine, and hands out tokens by which others can ask who that is. They are good until the game ends.
namespace SocialNetwork {

struct Person {
    std::string id, name;
};

// What it asks him with: its name, a hint, yes and no.
struct Question {
    std::string title, hint, yes, no;
};
void LogIn(const Question& question, Action<bool> done);
void LogOut();
const std::string& Token(); // empty while nobody is logged in
const Person& Me();
std::optional<Person> WhoIs(const std::string& token); // from any thread

} // namespace SocialNetwork
