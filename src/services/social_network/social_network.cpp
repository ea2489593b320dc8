#include "services/social_network/social_network.h"

#include "services/native_dialog/native_dialog.h"

#include <cstdlib>
#include <mutex>
#include <random>

namespace SocialNetwork {
namespace {

std::string current;
std::mutex addressBook;
std::vector<std::string> tokens; // all that were handed out

std::string NewToken() {
    std::random_device random; // not the game's, which anybody can repeat
    std::string token = "fence";
    for (int i = 0; i < 4; ++i) token += std::to_string(random());
    const std::lock_guard lock(addressBook);
    return tokens.emplace_back(token);
}

} // namespace

const Person& Me() {
    static const Person me = [] {
        const char* const user = std::getenv("USER");
        const std::string name = user && *user ? user : "neighbour";
        return Person{name, name};
    }();
    return me;
}

const std::string& Token() { return current; }
void LogOut() { current.clear(); }

void LogIn(const Question& question, Action<bool> done) {
    const auto onAnswer = [done](bool isMe) {
        if (isMe) current = NewToken();
        done(isMe);
    };
    NativeDialog::Show(question.title, question.hint, question.yes, question.no, Action<bool>(onAnswer));
}

std::optional<Person> WhoIs(const std::string& token) {
    const std::lock_guard lock(addressBook);
    return std::ranges::count(tokens, token) ? std::optional(Me()) : std::nullopt;
}

} // namespace SocialNetwork
