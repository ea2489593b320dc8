/*
 * Opens the port, then brings up the database, the methods and the web server on a thread of its
 * own. The constructor already knows the address when it returns, and connections made before the
 * rest is up wait in the socket's queue. IsReady joins that thread, and only then is `web` looked
 * at; if it is still null, the start has failed.
 */
#include "server/valley.h"

#include "server/calls/web.h"
#include "server/methods.h"

#include <arpa/inet.h>
#include <cerrno>
#include <cstring>
#include <filesystem>
#include <sys/socket.h>
#include <unistd.h>

namespace server {
namespace {

int Listen(const Options& options, sockaddr_in& address) {
    const int socket = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0);
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(options.open ? INADDR_ANY : INADDR_LOOPBACK);
    address.sin_port = htons(uint16_t(options.port));
    socklen_t size = sizeof address;
    const int yes = 1; // also if the last one on this port has only just ended
    ::setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    auto* const any = reinterpret_cast<sockaddr*>(&address);
    // For port 0 the system picks a free one, and getsockname writes it into `address`, from which
    // the constructor makes the url.
    if (::bind(socket, any, size) == 0 && ::listen(socket, 1024) == 0 && ::getsockname(socket, any, &size) == 0)
        return socket;
    ::close(socket);
    return -1;
}

// SQLite's file, without a damaged one: that is set aside, and the games bring their players' saves again.
std::unique_ptr<Database> OpenFile(const Options& options) {
    const std::string file = options.data + "/valley.db";
    std::filesystem::create_directories(options.data);
    const auto open = [&] { return Sqlite(file, options.insideGame, options.log); };
    try {
        return std::make_unique<Database>(open());
    } catch (const Damaged& damaged) {
        options.log("valley.db can't be read (" + std::string(damaged.what()) + "), so a new one is begun");
    }
    // The log and its index belong to the old file, and SQLite must not find them beside a new
    // one. Those that don't exist are passed over.
    for (const char* part : {"", "-wal", "-shm"}) {
        std::error_code missing;
        std::filesystem::rename(file + part, file + ".unreadable" + part, missing);
    }
    return std::make_unique<Database>(open());
}

} // namespace

Valley::Valley(Options o) : options(std::move(o)) {
    sockaddr_in address{};
    socket = Listen(options, address);
    if (socket < 0) {
        options.log(std::string("The valley finds no port: ") + std::strerror(errno));
        return;
    }
    url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/";
    starting = std::thread([this] { Start(); });
}

void Valley::Start() {
    try {
        database = options.database ? std::make_unique<Database>(options.database) : OpenFile(options);
        if (options.insideGame) // the letters with the last ones were gone with the game
            database->Change([](Sql& sql) { sql("delete from codes"); });
        calls = std::make_unique<Calls>(*database, options);
        AddMethods(*calls);
        // Comes last, since requests are answered from this moment on and need the methods in
        // place.
        web = std::make_unique<Web>(*calls, socket, options);
    } catch (const std::exception& error) {
        ::close(socket); // so that nobody waits for an answer
        options.log(std::string("The valley can't start: ") + error.what());
    }
}

bool Valley::IsReady() {
    if (starting.joinable()) starting.join();
    return web != nullptr;
}

// A thread that is still joinable would end the program when destroyed. After the join the members
// go in reverse order: web, calls, database.
Valley::~Valley() { IsReady(); }

} // namespace server
