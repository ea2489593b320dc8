#pragma once
#include "engine/web/web.h"
#include "prelude.h"

// The social network, as the valley plays it: "Over the Fence" knows everybody who said hello there on the same server,
// and nobody else. Whoever sits at this machine is one person on it, with a key of his own; from that key come his id,
// which all may know, and the token by which a server can ask the fence who he is.
namespace SocialNetwork {

struct Person {
    std::string id, name;
};

// Set by the game: where the fence is, and as whom the one who speaks there plays (a header's value, or empty).
inline std::function<std::string()> address, visitor;
// Where it is written down who has said hello; all devices of a house share it. Without it that is the data folder.
void SetFolder(const std::string& folder);

bool IsLoggedIn();          // he said hello some day, and didn't take it back
const std::string& Token(); // empty while he isn't
const Person& Me();

// A sheet asks him by which name the others shall know him, and whether they may find him.
struct Question {
    std::string title, hint, name, found, yes, no; // `name` is what he may change
};
enum class Answer { Yes, No, Silence }; // the last one if he said yes, and nobody heard it
void LogIn(const Question& question, Action<Answer> done);
void LogOut();
// At each start: until the fence has heard his goodbye, the others still find him.
void SayGoodbye();

// Asks the fence: "/me/friends". The answer is JSON.
void Graph(const std::string& query, const std::string& method, engine::Web::Done done, const std::string& body = {});

} // namespace SocialNetwork
