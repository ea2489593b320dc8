/*
 * Runs the HTTP server on libmicrohttpd, whose threads call the free functions here, and these
 * call Web. A connection passes LetIn and becomes a Guest in ComeOrGo; each request on it becomes
 * an Arriving, which Handle fills and answers and End deletes. Calls that change something are
 * suspended and queued for the worker threads, which resume them once the answer is there. `mutex`
 * guards that queue, `door` the guests and the byte counts, and `ends` is written under both. When
 * limits are on, a watchman shuts down connections that stay too long in one state.
 */
#include "server/calls/web.h"

#include <algorithm>
#include <arpa/inet.h>
#include <chrono>
#include <fcntl.h>
#include <microhttpd.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <sys/stat.h>

namespace server {
namespace {

using Clock = Web::Clock;
using Arriving = Web::Arriving;
using Guest = Web::Guest;

MHD_Result Send(MHD_Connection* connection, Raw raw) {
    MHD_Response* response = nullptr;
    // The response takes over the open file and closes it when it is destroyed itself.
    if (const int file = raw.file.empty() ? -1 : ::open(raw.file.c_str(), O_RDONLY | O_CLOEXEC); file >= 0) {
        struct stat about{};
        ::fstat(file, &about);
        response = MHD_create_response_from_fd64(uint64_t(about.st_size), file);
    } else {
        if (!raw.file.empty()) raw.status = 404;
        // The answer is sent after this function has returned, so the bytes move to the heap, and
        // the response deletes them through the callback.
        auto* const bytes = new std::string(std::move(raw.bytes));
        response = MHD_create_response_from_buffer_with_free_callback_cls(
            bytes->size(), bytes->data(), [](void* b) { delete static_cast<std::string*>(b); }, bytes);
    }
    if (!response) return MHD_NO;
    if (!raw.type.empty()) MHD_add_response_header(response, "Content-Type", raw.type.c_str());
    const MHD_Result result = MHD_queue_response(connection, unsigned(raw.status), response);
    // This gives up only our own hold on the response; the queue keeps another until it is sent.
    MHD_destroy_response(response);
    return result;
}

// Names are put in small letters, so that a search for "x-forwarded-for" finds any spelling. If a
// name comes twice, the later value replaces the earlier.
MHD_Result AddHeader(void* headers, MHD_ValueKind, const char* name, const char* value) {
    std::string key = name;
    for (char& c : key)
        if (c >= 'A' && c <= 'Z') c = char(c + 32);
    (*static_cast<std::map<std::string, std::string>*>(headers))[key] = value ? value : "";
    return MHD_YES;
}

// In network byte order, as the socket has it; 0 stands for anything but IPv4.
uint32_t MachineOf(const sockaddr* address) {
    return address && address->sa_family == AF_INET ? reinterpret_cast<const sockaddr_in*>(address)->sin_addr.s_addr
                                                    : 0;
}
bool IsThisOne(uint32_t machine) { return (ntohl(machine) >> 24) == 127; }

// A home has one address, or a whole network of the newer kind.
std::string HomeOf(const std::string& address) {
    in6_addr parts{};
    char home[INET6_ADDRSTRLEN] = "";
    if (inet_pton(AF_INET6, address.c_str(), &parts) != 1 || IN6_IS_ADDR_V4MAPPED(&parts)) return address;
    // The first 64 bits name the network and stay; the rest, which a device can choose for itself,
    // becomes zero.
    std::fill(std::begin(parts.s6_addr) + 8, std::end(parts.s6_addr), uint8_t(0));
    inet_ntop(AF_INET6, &parts, home, sizeof home);
    return home;
}

std::string CallerOf(uint32_t machine, const Request& request) {
    char text[INET_ADDRSTRLEN] = "";
    inet_ntop(AF_INET, &machine, text, sizeof text);
    // A proxy on this machine says for whom it asks; what stands further to the left anybody may have written.
    const auto forwarded = request.headers.find("x-forwarded-for");
    if (!IsThisOne(machine) || forwarded == request.headers.end()) return text;
    const std::string& all = forwarded->second;
    // What follows the last comma or space: "a, b" gives "b". Without either, npos + 1 is 0 and
    // the whole text is taken.
    return HomeOf(all.substr(std::min(all.size(), all.find_last_of(", ") + 1)));
}

std::string AddressOf(int socket) {
    sockaddr_in here{};
    socklen_t size = sizeof here;
    char text[INET_ADDRSTRLEN] = "";
    if (::getsockname(socket, reinterpret_cast<sockaddr*>(&here), &size) != 0) return {};
    inet_ntop(AF_INET, &here.sin_addr, text, sizeof text);
    return std::string(text) + ":" + std::to_string(ntohs(here.sin_port));
}

Guest* GuestOf(MHD_Connection* connection) {
    const MHD_ConnectionInfo* const info = MHD_get_connection_info(connection, MHD_CONNECTION_INFO_SOCKET_CONTEXT);
    return info ? static_cast<Guest*>(info->socket_context) : nullptr;
}

MHD_Result LetIn(void* web, const sockaddr* address, socklen_t) {
    return static_cast<Web*>(web)->LetsIn(MachineOf(address)) ? MHD_YES : MHD_NO;
}

void ComeOrGo(void* w, MHD_Connection* connection, void** guest, MHD_ConnectionNotificationCode what) {
    Web& web = *static_cast<Web*>(w);
    if (what == MHD_CONNECTION_NOTIFY_CLOSED) return web.Leave(static_cast<Guest*>(std::exchange(*guest, nullptr)));
    // The library may put the second answer in the place of the first.
    const MHD_ConnectionInfo* info = MHD_get_connection_info(connection, MHD_CONNECTION_INFO_CONNECTION_FD);
    // The number is copied out before the next question, as `info` may then point to something
    // else.
    const int socket = info ? info->connect_fd : -1;
    info = MHD_get_connection_info(connection, MHD_CONNECTION_INFO_CLIENT_ADDRESS);
    *guest = web.Enter(socket, info ? MachineOf(info->client_addr) : 0);
}

// Called when the headers have come, for each piece of the body, and at its end until there is an answer.
MHD_Result Handle(void* w, MHD_Connection* connection, const char* url, const char*, const char*, const char* data,
                  size_t* size, void** state) {
    Web& web = *static_cast<Web*>(w);
    auto* arriving = static_cast<Arriving*>(*state);
    // There is no state at a request's first call. From here on End deletes it, even if the answer
    // is a 404 at once.
    if (!arriving) {
        *state = arriving = new Arriving;
        arriving->guest = GuestOf(connection);
        web.Now(arriving->guest, Guest::Sends);
        arriving->request.address = url;
        std::optional<Calls::Kind> kind = web.calls.KindOf(url);
        // Whoever types the host's address into a browser finds a page.
        const char* const wanted = MHD_lookup_connection_value(connection, MHD_HEADER_KIND, "Accept");
        // The address is changed along with the kind: "/" is asked for as "/pages/".
        if (!kind && wanted && std::string_view(wanted).starts_with("text/html"))
            kind = web.calls.KindOf(arriving->request.address = std::string("/pages") + url);
        if (!kind) return Send(connection, {.status = 404});
        arriving->kind = *kind;
        MHD_get_connection_values(connection, MHD_HEADER_KIND, AddHeader, &arriving->request.headers);
        MHD_get_connection_values(connection, MHD_GET_ARGUMENT_KIND, AddHeader, &arriving->request.arguments);
        arriving->request.from = CallerOf(arriving->guest ? arriving->guest->machine : 0, arriving->request);
        arriving->request.to = AddressOf(arriving->guest ? arriving->guest->socket : -1);
        return MHD_YES;
    }
    std::string& body = arriving->request.body;
    if (*size == 0) {
        web.Now(arriving->guest, Guest::Waits);
        // If this is true, a worker has `arriving` now and nothing here may touch it. After the
        // resume Handle is called again, finds the answer in place and sends it.
        if (!arriving->answer && web.Answer(connection, *arriving)) return MHD_YES;
        // Given back before the sending, so that a slow reader of the answer doesn't count against
        // other bodies.
        web.Free(*arriving);
        return Send(connection, std::move(*arriving->answer));
    }
    // Takes must come before the append, as it reckons with the body's size so far. MHD_NO ends
    // the connection.
    if (body.size() + *size > arriving->kind.largest || !web.Takes(*arriving, *size)) return MHD_NO;
    // Setting the size to 0 tells the library that the whole piece was used.
    body.append(data, std::exchange(*size, 0));
    return MHD_YES;
}

void End(void* web, MHD_Connection*, void** state, MHD_RequestTerminationCode) {
    auto* const arriving = static_cast<Arriving*>(*state);
    if (!arriving) return;
    // Handle may have done this already. The second time the body is empty and nothing is counted,
    // so nothing is subtracted twice.
    static_cast<Web*>(web)->Free(*arriving);
    static_cast<Web*>(web)->Now(arriving->guest, Guest::Asks);
    delete arriving;
}

// Files that this process may have open, beside its connections.
constexpr size_t OtherFiles = 200, MostGuests = 16'000;
size_t MostConnections() {
    rlimit files{};
    ::getrlimit(RLIMIT_NOFILE, &files);
    // A limit of 1024 files leaves 824 connections, one of 100 still allows 200, and no limit at
    // all gives 16,000.
    return std::clamp<size_t>(files.rlim_cur, 2 * OtherFiles, MostGuests + OtherFiles) - OtherFiles;
}

// From one machine. Behind a proxy on this one, that is the proxy's task.
constexpr int MostFromOne = 250;
// Of all requests that are still coming; and of one sender, beyond what is usual.
constexpr size_t MostBytes = 512 << 20, MostOfOne = 16 << 20, Usual = 64 << 10;

} // namespace

Web::Web(Calls& c, int socket, const Options& options) : calls(c), isGuarded(options.limited), most(MostConnections()) {
    // Eight threads make four that speak and four workers. A single one speaks and answers
    // everything itself, as no worker is started.
    const int speaking = std::max(1, options.threads / 2);
    // Requests may come in before the constructor has ended, so what the callbacks use has to be
    // set up by now.
    daemon = MHD_start_daemon(MHD_USE_INTERNAL_POLLING_THREAD | MHD_USE_EPOLL | MHD_USE_ITC | MHD_ALLOW_SUSPEND_RESUME,
                              0, LetIn, this, Handle, this, MHD_OPTION_LISTEN_SOCKET, socket,
                              MHD_OPTION_NOTIFY_COMPLETED, End, this, MHD_OPTION_NOTIFY_CONNECTION, ComeOrGo, this,
                              MHD_OPTION_CONNECTION_TIMEOUT, 30u, MHD_OPTION_CONNECTION_LIMIT, unsigned(most),
                              speaking > 1 ? MHD_OPTION_THREAD_POOL_SIZE : MHD_OPTION_END, unsigned(speaking),
                              MHD_OPTION_END);
    if (!daemon) throw std::runtime_error("the port can't be served");
    if (isGuarded) watchman = std::thread([this] { Watch(); });
    // Answer looks at `workers` under this lock, perhaps already while the list is being filled.
    std::lock_guard lock(mutex);
    for (int i = speaking; i < options.threads; ++i) workers.emplace_back([this] { Work(); });
}

Web::~Web() {
    {
        // Work and Answer read `ends` under `mutex`, Watch under `door`, so both are held to
        // change it.
        std::scoped_lock lock(mutex, door);
        ends = true;
    }
    wake.notify_all();
    closing.notify_all();
    // The workers empty the queue before they end. The library must not be stopped while
    // connections are still suspended, so they are joined first.
    for (std::thread& worker : workers) worker.join();
    if (watchman.joinable()) watchman.join();
    MHD_stop_daemon(daemon);
}

// ---- The door

bool Web::LetsIn(uint32_t machine) {
    if (!isGuarded || IsThisOne(machine)) return true;
    std::lock_guard lock(door);
    const auto found = machines.find(machine);
    // Looked up with find, so that asking adds no entry. With 250 connections open, the next one
    // is refused.
    return found == machines.end() || found->second < MostFromOne;
}

Web::Guest* Web::Enter(int socket, uint32_t machine) {
    auto* const guest = new Guest{socket, machine};
    std::lock_guard lock(door);
    guests.insert(guest);
    ++machines[machine];
    return guest;
}

// The socket is closed only after that.
void Web::Leave(Guest* guest) {
    if (!guest) return;
    // Watch holds the same lock while it uses sockets. Once the guest is out of the set, it can't
    // shut down a number that a new connection has been given.
    std::lock_guard lock(door);
    guests.erase(guest);
    if (--machines[guest->machine] == 0) machines.erase(guest->machine);
    delete guest;
}

// Starts the guest's clock anew. Handle calls it at the headers and at the body's end but not for
// each piece, so a body that trickles in gains no time.
void Web::Now(Guest* guest, int state) {
    if (!guest) return;
    std::lock_guard lock(door);
    guest->state = decltype(guest->state)(state);
    guest->since = Clock::now();
}

bool Web::Takes(Arriving& arriving, size_t bytes) {
    if (!isGuarded) return true;
    std::lock_guard lock(door);
    const size_t before = arriving.request.body.size();
    if (allBodies + bytes > MostBytes) return false;
    // Only pieces that pass the usual size count for the sender: with 60 KiB there, a piece of 8
    // KiB adds 8 to his bytes, and the first 60 stay in `allBodies` alone.
    if (before + bytes > Usual) {
        if (arriving.sender.empty()) arriving.sender = calls.SenderOf(arriving.request);
        size_t& his = bodies[arriving.sender];
        if (his + bytes > MostOfOne) return false;
        his += bytes;
        arriving.counted += bytes;
    }
    allBodies += bytes;
    return true;
}

void Web::Free(Arriving& arriving) {
    if (!isGuarded) return;
    std::lock_guard lock(door);
    allBodies -= arriving.request.body.size();
    arriving.request.body = {};
    if (!arriving.counted) return;
    // The entry is there: as long as `counted` isn't 0, the sender's sum includes it.
    const auto his = bodies.find(arriving.sender);
    if ((his->second -= std::exchange(arriving.counted, 0)) == 0) bodies.erase(his);
}

// The library only ends connections that are silent, so a letter now and then would keep one for ever. The more there
// are, the less patience is left for those who don't ask anything.
void Web::Watch() {
    using std::chrono::seconds;
    std::unique_lock lock(door);
    while (!closing.wait_for(lock, seconds(1), [this] { return ends; })) {
        const bool isFull = guests.size() > most / 2, isHeavy = allBodies > MostBytes / 4;
        // In the order of Guest's states, Asks, Sends, Waits, as the state is the index below.
        const seconds patience[] = {seconds(isFull ? 5 : 40), seconds(isHeavy || isFull ? 5 : 30),
                                    seconds(isFull ? 60 : 1800)};
        const Clock::time_point now = Clock::now();
        for (Guest* const guest : guests)
            if (now - guest->since > patience[guest->state]) ::shutdown(guest->socket, SHUT_RDWR);
    }
}

// ---- The answers

bool Web::Answer(MHD_Connection* connection, Arriving& arriving) {
    if (arriving.kind.changes) {
        std::lock_guard lock(mutex);
        // Once `ends` is set nothing more is queued, so the workers can finish; the calling thread
        // then answers itself.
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
        // Awake with nothing waiting means the end. What was still queued has been answered by
        // then.
        if (waiting.empty()) return;
        const auto [connection, arriving] = waiting.front();
        waiting.pop_front();
        // Others can queue and take requests while this one is answered.
        lock.unlock();
        arriving->answer = calls.Answer(arriving->request);
        // The answer must be in place before this. Afterwards `arriving` may be deleted at any
        // moment, so it isn't touched again.
        MHD_resume_connection(connection);
        lock.lock();
    }
}

} // namespace server
