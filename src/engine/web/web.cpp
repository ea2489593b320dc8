#include "engine/web/web.h"

#include "engine/text/unicode.h"

#include <arpa/inet.h>
#include <curl/curl.h>
#include <ifaddrs.h>
#include <mutex>
#include <net/if.h>
#include <thread>

namespace engine {
namespace {

constexpr size_t LargestBody = 512u << 20;
std::optional<bool> reachable;

// Whether nobody on the way can read along: enciphered, or to this machine or another of the home, which have no
// certificates.
bool IsPrivate(const std::string& url) {
    const std::unique_ptr<CURLU, void (*)(CURLU*)> parsed(curl_url(), curl_url_cleanup);
    if (curl_url_set(parsed.get(), CURLUPART_URL, url.c_str(), 0) != CURLUE_OK) return false;
    const auto part = [&parsed](CURLUPart which) {
        char* text = nullptr;
        curl_url_get(parsed.get(), which, &text, 0);
        const std::string copy = text ? text : "";
        curl_free(text);
        return copy;
    };
    std::string host = part(CURLUPART_HOST);
    if (part(CURLUPART_SCHEME) == "https" || host == "localhost") return true;
    if (host.starts_with('[')) host = host.substr(1, host.size() - 2);
    uint8_t a[16];
    if (inet_pton(AF_INET, host.c_str(), a) == 1)
        return a[0] == 127 || a[0] == 10 || (a[0] == 172 && a[1] >> 4 == 1) || (a[0] == 192 && a[1] == 168) ||
               (a[0] == 169 && a[1] == 254);
    static constexpr uint8_t itself[16] = {0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 1};
    return inet_pton(AF_INET6, host.c_str(), a) == 1 &&
           (std::equal(a, a + 16, itself) || (a[0] & 0xfe) == 0xfc || (a[0] == 0xfe && (a[1] & 0xc0) == 0x80));
}

} // namespace

struct WebCall::State {
    WebRequest request;
    Web::Done done;
    WebAnswer answer;
    bool onlyConnect = false, delivered = false;
    std::atomic<bool> cancelled = false;
    std::atomic<float> progress = 0;

    // Of the worker.
    CURL* handle = nullptr;
    curl_slist* headers = nullptr;
    std::string statusLine;
    char error[CURL_ERROR_SIZE] = "";
};

// The one thread on which all requests run.
class WebWorker {
public:
    using State = std::shared_ptr<WebCall::State>;

    static WebWorker& Get() {
        static WebWorker worker;
        isRunning = true;
        return worker;
    }
    static inline bool isRunning = false; // it starts with the first request

    WebCall Send(State call) {
        {
            std::lock_guard lock(mutex);
            fresh.push_back(call);
        }
        Wake();
        return WebCall(std::move(call));
    }

    // Answers it without asking anybody.
    WebCall Refuse(State call, std::string why) {
        call->answer.networkError = true;
        call->answer.error = std::move(why);
        const std::lock_guard lock(mutex);
        finished.push_back(call);
        return WebCall(std::move(call));
    }

    void Wake() { curl_multi_wakeup(multi); }

    std::vector<State> TakeFinished() {
        std::lock_guard lock(mutex);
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
            SetUp(*call);
            curl_multi_add_handle(multi, call->handle);
            running.push_back(std::move(call));
        }
        std::erase_if(running, [this](const State& call) {
            const bool cancelled = call->cancelled;
            if (cancelled) Release(*call);
            return cancelled;
        });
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
        set(CURLOPT_ERRORBUFFER, call.error);
        if (call.onlyConnect) set(CURLOPT_CONNECT_ONLY, 1L);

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
                std::string& body = static_cast<WebCall::State*>(c)->answer.body;
                if (body.size() + size * count > LargestBody) return 0;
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
        std::lock_guard lock(mutex);
        finished.push_back(call);
    }

    CURLM* multi = nullptr;
    std::vector<State> running; // only the worker touches these
    std::mutex mutex;
    std::vector<State> fresh, finished;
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

WebCall Web::Send(WebRequest request, Done done) {
    auto call = std::make_shared<WebCall::State>();
    call->request = std::move(request);
    call->done = std::move(done);
    if (call->request.confidential && !IsPrivate(call->request.url))
        return WebWorker::Get().Refuse(std::move(call), "not a private way");
    return WebWorker::Get().Send(std::move(call));
}

WebCall Web::Ping(std::string_view address, double timeout, Done done) {
    auto call = std::make_shared<WebCall::State>();
    call->request.url = "http://" + std::string(address);
    call->request.timeout = timeout;
    call->onlyConnect = true;
    call->done = std::move(done);
    return WebWorker::Get().Send(std::move(call));
}

void Web::Deliver() {
    if (!WebWorker::isRunning) return;
    for (const WebWorker::State& call : WebWorker::Get().TakeFinished()) {
        if (call->cancelled) continue;
        call->delivered = true;
        const Done done = std::exchange(call->done, nullptr);
        Guard(nullptr, [&] { done(call->answer); });
    }
}

bool Web::Reachable() {
    if (reachable) return *reachable;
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
