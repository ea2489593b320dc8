#include "engine/web/web.h"

#include "engine/base/background.h"
#include "engine/base/clock.h"
#include "engine/text/unicode.h"
#include "engine/web/door.h"
#include "engine/web/last_requests.h"

#include <arpa/inet.h>
#include <condition_variable>
#include <cstring>
#include <curl/curl.h>
#include <deque>
#include <ifaddrs.h>
#include <mutex>
#include <net/if.h>
#include <thread>

namespace engine {
namespace {

constexpr size_t LargestBody = 512u << 20, LargestAnswer = 32u << 20; // a file; and what a server says to the game
std::optional<bool> reachable;
std::string home;

// What may befall a request on its way home, in turn.
enum class Mishap { Lost, Late, Cut, Twice, None };

// How far away an address is. Names of other machines count as outside, whoever they stand for.
enum class Where { Here, AtHome, Outside };
Where WhereIs(std::string_view url) {
    const std::unique_ptr<CURLU, void (*)(CURLU*)> parsed(curl_url(), curl_url_cleanup);
    char* name = nullptr;
    if (curl_url_set(parsed.get(), CURLUPART_URL, std::string(url).c_str(), CURLU_GUESS_SCHEME) != CURLUE_OK ||
        curl_url_get(parsed.get(), CURLUPART_HOST, &name, 0) != CURLUE_OK)
        return Where::Outside;
    std::string host = name;
    curl_free(name);
    if (host == "localhost" || host == "[::1]") return Where::Here;
    if (host.starts_with('[')) host = host.substr(1, host.size() - 2);
    in6_addr newer{};
    uint8_t a[4] = {};
    if (inet_pton(AF_INET6, host.c_str(), &newer) == 1) {
        if (IN6_IS_ADDR_UNSPECIFIED(&newer)) return Where::Here;
        const uint8_t* const bytes = newer.s6_addr;
        if ((bytes[0] & 0xfe) == 0xfc || IN6_IS_ADDR_LINKLOCAL(&newer)) return Where::AtHome;
        if (!IN6_IS_ADDR_V4MAPPED(&newer)) return Where::Outside;
        std::copy_n(bytes + 12, 4, a);
    } else if (inet_pton(AF_INET, host.c_str(), a) != 1) {
        return Where::Outside;
    }
    if (a[0] == 127 || a[0] == 0) return Where::Here;
    if (a[0] == 10 || (a[0] == 172 && a[1] >> 4 == 1) || (a[0] == 192 && a[1] == 168) || (a[0] == 169 && a[1] == 254))
        return Where::AtHome;
    return Where::Outside;
}

// Whether nobody on the way can read along: enciphered, or to this machine or another of the home, which have no
// certificates.
bool IsPrivate(const std::string& url) {
    return EqualsIgnoreCase(url.substr(0, 6), "https:") || WhereIs(url) != Where::Outside;
}

} // namespace

struct WebCall::State {
    WebRequest request;
    Web::Done done;
    WebAnswer answer;
    bool onlyConnect = false, delivered = false;
    bool isHome = false;  // a request to the game's own server
    bool isTold = false;  // an address elsewhere that the game's server has told
    bool inOrder = false; // waits for all such requests before it, and the next frame waits for it
    Mishap mishap = Mishap::None;
    int door = 0; // the door's `opened` when it went through; 0: it needs no door
    std::atomic<bool> cancelled = false;
    std::atomic<float> progress = 0;

    // Of the worker.
    CURL* handle = nullptr;
    curl_slist* headers = nullptr;
    std::string statusLine, machine; // the machine is the first one that was asked, before any redirection
    char error[CURL_ERROR_SIZE] = "";
};

// The one thread on which all requests run.
class WebWorker {
public:
    using State = std::shared_ptr<WebCall::State>;

    static WebCall Watch(State call) { return WebCall(std::move(call)); }
    static WebWorker& Get() {
        static WebWorker worker;
        isRunning = true;
        return worker;
    }
    static inline bool isRunning = false; // it starts with the first request

    void Send(State call) {
        {
            std::lock_guard lock(mutex);
            awaited += call->inOrder;
            fresh.push_back(std::move(call));
        }
        Wake();
    }

    void Wake() { curl_multi_wakeup(multi); }

    std::vector<State> TakeFinished() {
        std::unique_lock lock(mutex);
        answered.wait(lock, [this] { return awaited == 0; });
        return std::exchange(finished, {});
    }

private:
    WebWorker() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        multi = curl_multi_init();
        thread = std::thread([this] { Run(); });
    }

    ~WebWorker() {
        stop = true;
        Wake();
        thread.join();
        for (const State& call : running) Release(*call);
        curl_multi_cleanup(multi);
    }

    void Run() {
        while (!stop) {
            Begin();
            int active = 0;
            curl_multi_perform(multi, &active);
            int left = 0;
            while (CURLMsg* message = curl_multi_info_read(multi, &left))
                if (message->msg == CURLMSG_DONE) End(message->easy_handle, message->data.result);
            curl_multi_poll(multi, nullptr, 0, 1000, nullptr);
        }
    }

    void Begin() {
        std::vector<State> begin;
        {
            std::lock_guard lock(mutex);
            begin.swap(fresh);
        }
        for (State& call : begin) {
            if (call->inOrder)
                line.push_back(std::move(call));
            else
                Start(std::move(call));
        }
        std::erase_if(running, [this](const State& call) {
            const bool cancelled = call->cancelled;
            if (cancelled) {
                Release(*call);
                Finish(call);
            }
            return cancelled;
        });
        if (!line.empty() && std::none_of(running.begin(), running.end(), [](const State& c) { return c->inOrder; })) {
            Start(std::move(line.front()));
            line.pop_front();
        }
    }

    void Start(State call) {
        if (call->cancelled) return Finish(call);
        if (call->request.prepare) call->request.prepare(call->request);
        SetUp(*call);
        curl_multi_add_handle(multi, call->handle);
        running.push_back(std::move(call));
    }

    void Finish(const State& call) {
        {
            std::lock_guard lock(mutex);
            finished.push_back(call);
            awaited -= call->inOrder;
        }
        answered.notify_one();
        if (!line.empty()) Wake(); // for the next request in line
    }

    // Whether this device has another address than after the door had opened.
    static bool HasMoved(int door, std::string_view own) {
        static int last = 0;
        static std::string address;
        if (!door) return false;
        if (std::exchange(last, door) != door) address = own;
        return address != own;
    }

    static void SetUp(WebCall::State& call) {
        const WebRequest& request = call.request;
        CURL* h = call.handle = curl_easy_init();
        const auto set = [h](CURLoption option, auto value) { curl_easy_setopt(h, option, value); };
        set(CURLOPT_URL, request.url.c_str());
        set(CURLOPT_PROTOCOLS_STR, "http,https");
        set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
        set(CURLOPT_FOLLOWLOCATION, long(!request.confidential));
        set(CURLOPT_MAXREDIRS, 5L);
        set(CURLOPT_NOSIGNAL, 1L);
        set(CURLOPT_ACCEPT_ENCODING, "");
        set(CURLOPT_TIMEOUT_MS, long(request.timeout * 1000));
        set(CURLOPT_CONNECTTIMEOUT_MS, 30'000L);
        // Or other requests, and the end of the game, would wait as long as a silent name server is asked.
        set(CURLOPT_QUICK_EXIT, 1L);
        set(CURLOPT_ERRORBUFFER, call.error);
        // A server may send the game on, or name an address, but not that of a machine that only this house reaches.
        set(CURLOPT_PREREQDATA, &call);
        set(
            CURLOPT_PREREQFUNCTION, +[](void* c, char* ip, char* own, int, int) -> int {
                auto& call = *static_cast<WebCall::State*>(c);
                std::string& first = call.machine;
                if (HasMoved(call.door, own)) return CURL_PREREQFUNC_ABORT;
                if (first.empty() && !call.isTold) first = ip;
                const std::string host = std::strchr(ip, ':') ? "[" + std::string(ip) + "]" : ip;
                return first == ip || WhereIs("http://" + host) == Where::Outside ? CURL_PREREQFUNC_OK
                                                                                  : CURL_PREREQFUNC_ABORT;
            });
        if (call.onlyConnect) set(CURLOPT_CONNECT_ONLY, 1L);
        // A proxy that the environment names can't reach this machine.
        if (Web::IsThisMachine(request.url)) set(CURLOPT_PROXY, "");

        if (request.method != "GET") {
            set(CURLOPT_CUSTOMREQUEST, request.method.c_str());
            set(CURLOPT_POSTFIELDS, request.body.data());
            set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.body.size()));
        }
        // Only the headers that were asked for; these two would otherwise come by themselves.
        const auto add = [&call](std::string line) {
            // A line break would begin another header, or the body.
            std::erase_if(line, [](char c) { return c == '\r' || c == '\n' || c == '\0'; });
            call.headers = curl_slist_append(call.headers, line.c_str());
        };
        add("Expect:");
        if (std::none_of(request.headers.begin(), request.headers.end(),
                         [](const auto& h) { return EqualsIgnoreCase(h.first, "Content-Type"); }))
            add("Content-Type:");
        // A semicolon is how an empty header is written.
        for (const auto& [name, value] : request.headers) add(value.empty() ? name + ";" : name + ": " + value);
        set(CURLOPT_HTTPHEADER, call.headers);

        set(CURLOPT_WRITEDATA, &call);
        set(
            CURLOPT_WRITEFUNCTION, +[](char* data, size_t size, size_t count, void* c) -> size_t {
                auto& call = *static_cast<WebCall::State*>(c);
                std::string& body = call.answer.body;
                if (body.size() + size * count > (call.request.confidential ? LargestAnswer : LargestBody)) return 0;
                body.append(data, size * count);
                return size * count;
            });
        set(CURLOPT_HEADERDATA, &call);
        set(
            CURLOPT_HEADERFUNCTION, +[](char* data, size_t size, size_t count, void* c) -> size_t {
                auto* call = static_cast<WebCall::State*>(c);
                const std::string_view line(data, size * count);
                if (line.starts_with("HTTP/")) {
                    call->statusLine = line.substr(0, line.find_last_not_of("\r\n ") + 1);
                    call->answer.body.clear(); // of a redirection
                }
                return size * count;
            });
        set(CURLOPT_NOPROGRESS, 0L);
        set(CURLOPT_XFERINFODATA, &call);
        set(
            CURLOPT_XFERINFOFUNCTION, +[](void* c, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t) -> int {
                if (total > 0) static_cast<WebCall::State*>(c)->progress = float(double(now) / double(total));
                return 0;
            });
    }

    void Release(WebCall::State& call) {
        curl_multi_remove_handle(multi, call.handle);
        curl_easy_cleanup(std::exchange(call.handle, nullptr));
        curl_slist_free_all(std::exchange(call.headers, nullptr));
    }

    void End(CURL* handle, CURLcode result) {
        const auto found = std::find_if(running.begin(), running.end(),
                                        [handle](const State& call) { return call->handle == handle; });
        if (found == running.end()) return;
        const State call = *found;
        running.erase(found);

        WebAnswer& answer = call->answer;
        long status = 0;
        curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
        answer.status = int(status);
        if (result != CURLE_OK) {
            answer.networkError = true;
            answer.error = *call->error ? call->error : curl_easy_strerror(result);
        } else {
            if (status >= (call->request.confidential ? 300 : 400)) answer.error = call->statusLine;
            call->progress = 1;
        }
        Release(*call);
        Finish(call);
    }

    CURLM* multi = nullptr;
    std::vector<State> running; // only the worker touches these
    std::deque<State> line;
    std::mutex mutex;
    std::condition_variable answered;
    std::vector<State> fresh, finished;
    int awaited = 0; // requests whose answers the next frame waits for
    std::atomic<bool> stop = false;
    std::thread thread;
};

void WebRequest::SetHeader(std::string_view name, std::string_view value) {
    for (auto& header : headers)
        if (EqualsIgnoreCase(header.first, name)) {
            header.second = value;
            return;
        }
    headers.emplace_back(name, value);
}

bool WebCall::Done() const { return state && state->delivered; }

const WebAnswer& WebCall::Answer() const {
    static const WebAnswer none;
    return Done() ? state->answer : none;
}

float WebCall::Progress() const { return state ? state->progress.load() : 0; }

void WebCall::Cancel() {
    if (!state || state->delivered) return;
    state->cancelled = true;
    state->done = nullptr;
    WebWorker::Get().Wake();
}

// ---- On the main thread

namespace {

struct Held {
    double due; // in game time
    WebWorker::State call;
};
std::vector<Held> held; // answers that come later than the server gave them
// Requests that leave at the start of the next frame, so that the server at home sees that frame's time and nothing
// else moves while it works.
std::vector<WebWorker::State> leaving;
constexpr double LongestWait = 30, Late = 8;
std::vector<WebWorker::State> underWay;
std::string_view last; // an address: at the end of the game only answers from there are waited for

struct Door {
    std::string address;
    std::function<void(Action<bool>)> knock; // none: there is no door
    bool isOpen = false;
    int opened = 0;   // how often
    double heard = 0; // when the last answer came, in real time
    std::vector<WebWorker::State> waiting;
} door;
constexpr double Silence = 60; // seconds after which a device may have slept, and woken elsewhere

void Hand(const WebWorker::State& call) {
    std::erase(underWay, call);
    if (call->cancelled || !call->request.url.ends_with(last)) return;
    call->delivered = true;
    const Web::Done done = std::exchange(call->done, nullptr);
    Guard(nullptr, [&] { done(call->answer); });
}

// What the player's connection makes of an answer.
void Bring(const WebWorker::State& call) {
    if (call->door && call->door == door.opened) {
        door.isOpen = !call->answer.networkError;
        door.heard = Clock::RealNow();
    }
    const bool isLost = call->mishap == Mishap::Lost;
    if (isLost || call->mishap == Mishap::Cut)
        call->answer = {.error = isLost ? "Timeout was reached" : "Transfer closed too early", .networkError = true};
    double delay = call->isHome ? Web::trouble.slow : 0;
    if (isLost)
        delay = call->request.timeout > 0 ? call->request.timeout : LongestWait;
    else if (call->mishap == Mishap::Late)
        delay += Late;
    if (delay > 0)
        held.push_back({Clock::Now() + delay, call});
    else
        Hand(call);
}

// Nobody waits for an answer that can't come: it fails with the next frame.
WebCall Refuse(WebWorker::State call, std::string why) {
    call->answer = {.error = std::move(why), .networkError = true};
    held.push_back({0, call});
    return WebWorker::Watch(std::move(call));
}

WebCall Go(WebWorker::State call) {
    call->isHome = !home.empty() && call->request.url.starts_with(home);
    call->isTold = !home.empty() && !call->isHome;
    if (!call->isHome) {
        WebWorker::Get().Send(call);
        return WebWorker::Watch(std::move(call));
    }
    call->inOrder = Clock::IsByHand() && !Background::takesItsTime;
    if (Web::trouble.off) return Refuse(std::move(call), "Connection refused");
    static int sent = 0;
    if (const int lossy = Web::trouble.lossy; lossy > 0 && ++sent % lossy == 0)
        call->mishap = Mishap(sent / lossy % int(Mishap::None));
    std::vector<WebWorker::State> calls = {call};
    if (call->mishap == Mishap::Twice) {
        calls.insert(calls.begin(), std::make_shared<WebCall::State>());
        calls[0]->request = call->request;
        calls[0]->inOrder = call->inOrder;
    }
    for (WebWorker::State& one : calls) {
        if (call->inOrder)
            leaving.push_back(one);
        else
            WebWorker::Get().Send(one);
    }
    return WebWorker::Watch(std::move(call));
}

WebCall GoThroughDoor(WebWorker::State call) {
    call->door = door.opened;
    return Go(std::move(call));
}

void Knock() {
    door.knock([](bool isTheSame) {
        door.isOpen = isTheSame;
        door.opened += isTheSame;
        door.heard = Clock::RealNow();
        for (WebWorker::State& one : std::exchange(door.waiting, {})) {
            if (isTheSame)
                GoThroughDoor(std::move(one));
            else
                Refuse(std::move(one), "Another server answers there");
        }
    });
}

WebCall WaitAtDoor(WebWorker::State call) {
    door.waiting.push_back(call);
    if (door.waiting.size() == 1) Knock();
    return WebWorker::Watch(std::move(call));
}

WebCall Dispatch(WebWorker::State call, Web::Done done) {
    const std::string& url = call->request.url;
    call->done = std::move(done);
    underWay.push_back(call);
    if (call->request.confidential && !IsPrivate(url)) return Refuse(std::move(call), "not a private way");
    if (url.empty() || !Web::Reachable(url)) return Refuse(std::move(call), "No connection");
    if (!door.knock || !call->request.confidential || !url.starts_with(door.address)) return Go(std::move(call));
    return door.isOpen && Clock::RealNow() - door.heard < Silence ? GoThroughDoor(std::move(call))
                                                                  : WaitAtDoor(std::move(call));
}

} // namespace

WebCall Web::Send(WebRequest request, Done done) {
    auto call = std::make_shared<WebCall::State>();
    call->request = std::move(request);
    return Dispatch(std::move(call), std::move(done));
}

WebCall Web::Ping(std::string_view address, double timeout, Done done) {
    auto call = std::make_shared<WebCall::State>();
    call->request.url = (address.find("://") == address.npos ? "http://" : "") + std::string(address);
    call->request.timeout = timeout;
    call->onlyConnect = true;
    return Dispatch(std::move(call), std::move(done));
}

void Web::Deliver() {
    std::vector<Held> due;
    const auto comes =
        std::stable_partition(held.begin(), held.end(), [now = Clock::Now()](const Held& h) { return h.due > now; });
    due.assign(std::make_move_iterator(comes), std::make_move_iterator(held.end()));
    held.erase(comes, held.end());
    for (const Held& one : due) Hand(one.call);
    for (WebWorker::State& call : std::exchange(leaving, {})) WebWorker::Get().Send(std::move(call));
    if (!WebWorker::isRunning) return;
    for (const WebWorker::State& call : WebWorker::Get().TakeFinished()) Bring(call);
}

void Web::Finish(std::string_view address, double seconds) {
    last = address;
    const auto isAwaited = [&](const WebWorker::State& call) { return call->request.url.ends_with(address); };
    for (const double end = Clock::RealNow() + seconds;
         std::ranges::any_of(underWay, isAwaited) && Clock::RealNow() < end;) {
        Clock::NextFrame();
        Deliver();
        if (!Clock::IsByHand()) std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
    last = {};
}

void Web::Forget() {
    for (const WebWorker::State& call : underWay) call->done = nullptr;
    if (!door.waiting.empty()) Knock(); // the knock that is under way was just forgotten, too
}

void Web::SetHome(std::string url) { home = std::move(url); }

void Web::SetDoor(std::string address, std::function<void(Action<bool>)> knock) {
    door.address = std::move(address);
    door.knock = std::move(knock);
    door.isOpen = false;
}

void Web::ShutDoor() {
    door.isOpen = false;
    ++door.opened; // answers that are on their way open it no more
}

bool Web::LeadsIntoHouse(std::string_view url) {
    return WhereIs(url) != Where::Outside && (home.empty() || !url.starts_with(home));
}

bool Web::IsThisMachine(std::string_view url) { return WhereIs(url) == Where::Here; }

bool Web::Reachable(std::string_view url) {
    if (reachable) return *reachable;
    if (IsThisMachine(url)) return true;
    ifaddrs* all = nullptr;
    if (::getifaddrs(&all) != 0) return true;
    bool found = false;
    for (const ifaddrs* i = all; i && !found; i = i->ifa_next)
        found = i->ifa_addr && (i->ifa_addr->sa_family == AF_INET || i->ifa_addr->sa_family == AF_INET6) &&
                (i->ifa_flags & IFF_UP) && (i->ifa_flags & IFF_RUNNING) && !(i->ifa_flags & IFF_LOOPBACK);
    ::freeifaddrs(all);
    return found;
}

void Web::SetReachable(std::optional<bool> answer) { reachable = answer; }

} // namespace engine
