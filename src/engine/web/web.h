#pragma once
#include "engine/base/event.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

struct WebRequest {
    std::string method = "GET"; // or POST, PUT
    std::string url;
    std::vector<std::pair<std::string, std::string>> headers; // sent in this order
    std::string body;                                         // raw bytes
    double timeout = 0;                                       // seconds of real time for the whole request; 0: none
    // It says who the player is: it travels by https, or by plain http to this machine and private addresses, and isn't
    // sent on to wherever the answer points; that counts as an error.
    bool confidential = false;
    // Runs on the thread that sends, just before: for a body that takes its time to be signed. Holds plain values only.
    std::function<void(WebRequest&)> prepare;

    // Replaces a header of the same name.
    void SetHeader(std::string_view name, std::string_view value);
};

struct WebAnswer {
    int status = 0;   // of HTTP; 0 when there was no answer
    std::string body; // raw bytes, also of an answer that reports an error
    std::string error;
    bool networkError = false; // no answer came: no connection, unknown name, time-out, cancelled

    // A status of 400 and above counts as an error too, with its status line as the text.
    bool Failed() const { return !error.empty(); }
};

// A request under way. Copies watch the same one; letting go of all of them cancels nothing.
class WebCall {
public:
    struct State;
    WebCall() = default;
    // From the frame on in which the answer was handed over.
    bool Done() const;
    const WebAnswer& Answer() const;
    // Of the download, 0 to 1; stays 0 while its size isn't known.
    float Progress() const;
    // Nothing more is heard of it.
    void Cancel();

private:
    friend class WebWorker;
    explicit WebCall(std::shared_ptr<State> s) : state(std::move(s)) {}
    std::shared_ptr<State> state;
};

// Requests run beside the game, any number at once. Their answers wait for Deliver, which the frame loop calls at the
// start of each frame; a callback that fails costs only itself.
namespace Web {
using Done = Action<const WebAnswer&>;
WebCall Send(WebRequest request, Done done = {});
// Only sees whether somebody answers at "host", "host:port" or a whole address; that call then doesn't fail.
WebCall Ping(std::string_view address, double timeout, Done done = {});
void Deliver();

// Whether a request to this address has a chance: it goes to this machine, or the device has a connection, mobile or
// local, which may still lead nowhere.
bool Reachable(std::string_view url = {});
bool IsThisMachine(std::string_view url);
// For tests: what Reachable answers from now on.
void SetReachable(std::optional<bool> answer);

// The address of a server that runs in this very process. On clocks set by hand its requests go one after the other,
// and a frame begins when all of them are answered, so that a test sees the same frames each time.
void SetHome(std::string url);
// What goes wrong on the way there, for journeys.
struct Trouble {
    bool off = false; // nobody answers
    double slow = 0;  // seconds of game time that each answer takes
    int lossy = 0;    // of so many requests one gets lost, late, cut off or sent twice
};
inline Trouble trouble;
} // namespace Web

} // namespace engine
