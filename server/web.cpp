/*
 * Takes HTTP requests from libmicrohttpd, gathers each in an Arriving and sends back what `calls`
 * answers. Handle runs several times for one request: for the headers, for pieces of the body, and
 * at its end. Calls that change nothing are answered at once on the library's thread; the others
 * are queued by Web::Answer while their connection is suspended, and a worker in Work answers and
 * resumes them, after which Handle comes once more and sends. `mutex` guards the queue, `ends` and
 * the list of workers.
 */
#include "server/web.h"

#include <algorithm>
#include <arpa/inet.h>
#include <chrono>
#include <fcntl.h>
#include <microhttpd.h>
#include <sys/stat.h>

namespace server {
namespace {

using Clock = std::chrono::steady_clock;
using Arriving = Web::Arriving;

MHD_Result Send(MHD_Connection* connection, Raw raw) {
    MHD_Response* response = nullptr;
    if (const int file = raw.file.empty() ? -1 : ::open(raw.file.c_str(), O_RDONLY | O_CLOEXEC); file >= 0) {
        struct stat about {};
        ::fstat(file, &about);
        // From here on the response owns the file and closes it.
        response = MHD_create_response_from_fd64(uint64_t(about.st_size), file);
    } else {
        if (!raw.file.empty()) raw.status = 404;
        // Lives on the heap because the bytes are sent after this function returns; the callback
        // deletes it with the response.
        auto* const bytes = new std::string(std::move(raw.bytes));
        response = MHD_create_response_from_buffer_with_free_callback_cls(
            bytes->size(), bytes->data(), [](void* b) { delete static_cast<std::string*>(b); }, bytes);
    }
    if (!response) return MHD_NO;
    if (!raw.type.empty()) MHD_add_response_header(response, "Content-Type", raw.type.c_str());
    const MHD_Result result = MHD_queue_response(connection, unsigned(raw.status), response);
    // Drops only our own hold on it; the queued connection keeps another.
    MHD_destroy_response(response);
    return result;
}

MHD_Result AddHeader(void* headers, MHD_ValueKind, const char* name, const char* value) {
    std::string key = name;
    // Headers may come in any case, and CallerOf looks for "x-forwarded-for" in small letters.
    for (char& c : key)
        if (c >= 'A' && c <= 'Z') c = char(c + 32);
    (*static_cast<std::map<std::string, std::string>*>(headers))[key] = value ? value : "";
    return MHD_YES;
}

std::string CallerOf(MHD_Connection* connection, const Request& request) {
    const MHD_ConnectionInfo* const info = MHD_get_connection_info(connection, MHD_CONNECTION_INFO_CLIENT_ADDRESS);
    char text[INET_ADDRSTRLEN] = "";
    if (info && info->client_addr->sa_family == AF_INET)
        inet_ntop(AF_INET, &reinterpret_cast<const sockaddr_in*>(info->client_addr)->sin_addr, text, sizeof text);
    // A proxy on this machine says for whom it asks; what stands further to the left anybody may have written.
    const auto forwarded = request.headers.find("x-forwarded-for");
    if (std::string_view(text) != "127.0.0.1" || forwarded == request.headers.end()) return text;
    const std::string& all = forwarded->second;
    return all.substr(std::min(all.size(), all.find_last_of(", ") + 1));
}

// Called when the headers have come, for each piece of the body, and at its end until there is an answer.
MHD_Result Handle(void* w, MHD_Connection* connection, const char* url, const char*, const char*, const char* data,
                  size_t* size, void** state) {
    Web& web = *static_cast<Web*>(w);
    auto* arriving = static_cast<Arriving*>(*state);
    if (!arriving) {
        *state = arriving = new Arriving;
        arriving->request.address = url;
        const std::optional<Calls::Kind> kind = web.calls.KindOf(url);
        if (!kind) return Send(connection, {.status = 404});
        arriving->kind = *kind;
        MHD_get_connection_values(connection, MHD_HEADER_KIND, AddHeader, &arriving->request.headers);
        arriving->request.from = CallerOf(connection, arriving->request);
        return MHD_YES;
    }
    std::string& body = arriving->request.body;
    // The body is complete, or a worker has resumed the connection. The first time there is no
    // answer yet: Answer either queues the request, and we return without a reply, or fills it in
    // at once. After a resume it is there and is only sent.
    if (*size == 0) {
        if (!arriving->answer && web.Answer(connection, *arriving)) return MHD_YES;
        return Send(connection, std::move(*arriving->answer));
    }
    // The library only ends connections that are silent.
    if (body.size() + *size > arriving->kind.largest || Clock::now() - arriving->begun > std::chrono::seconds(30))
        return MHD_NO;
    // Setting the size to 0 tells the library that all bytes were taken.
    body.append(data, std::exchange(*size, 0));
    return MHD_YES;
}

void End(void*, MHD_Connection*, void** state, MHD_RequestTerminationCode) { delete static_cast<Arriving*>(*state); }

} // namespace

Web::Web(Calls& c, int socket, int threads) : calls(c) {
    // Of 8 threads 4 speak and 4 work. A single one speaks, and without workers Answer does the
    // changes itself.
    const int speaking = std::max(1, threads / 2);
    daemon = MHD_start_daemon(MHD_USE_INTERNAL_POLLING_THREAD | MHD_USE_EPOLL | MHD_USE_ITC | MHD_ALLOW_SUSPEND_RESUME,
                              0, nullptr, nullptr, Handle, this, MHD_OPTION_LISTEN_SOCKET, socket,
                              MHD_OPTION_NOTIFY_COMPLETED, End, nullptr, MHD_OPTION_CONNECTION_TIMEOUT, 30u,
                              speaking > 1 ? MHD_OPTION_THREAD_POOL_SIZE : MHD_OPTION_END, unsigned(speaking),
                              MHD_OPTION_END);
    if (!daemon) throw std::runtime_error("the port can't be served");
    // The daemon already runs, and Answer may look at `workers` while the list still grows.
    std::lock_guard lock(mutex);
    for (int i = speaking; i < threads; ++i) workers.emplace_back([this] { Work(); });
}

Web::~Web() {
    {
        std::lock_guard lock(mutex);
        ends = true;
    }
    wake.notify_all();
    for (std::thread& worker : workers) worker.join();
    // Only after the workers: they empty the queue and resume its connections, which needs a
    // living daemon, and none may still be suspended when it stops.
    MHD_stop_daemon(daemon);
}

bool Web::Answer(MHD_Connection* connection, Arriving& arriving) {
    if (arriving.kind.changes) {
        std::lock_guard lock(mutex);
        if (!workers.empty() && !ends) {
            MHD_suspend_connection(connection); // first: it may be answered at once
            waiting.emplace_back(connection, &arriving);
            wake.notify_one();
            return true;
        }
    }
    arriving.answer = calls.Answer(arriving.request);
    return false;
}

void Web::Work() {
    std::unique_lock lock(mutex);
    while (true) {
        wake.wait(lock, [this] { return ends || !waiting.empty(); });
        // Awake with nothing waiting means the end, so whatever was queued is answered first.
        if (waiting.empty()) return;
        const auto [connection, arriving] = waiting.front();
        waiting.pop_front();
        lock.unlock();
        arriving->answer = calls.Answer(arriving->request);
        // The answer must be in place before this. Afterwards `arriving` may be sent and deleted
        // by another thread, so it isn't touched again.
        MHD_resume_connection(connection);
        lock.lock();
    }
}

} // namespace server
