#include "server/postgres.h"
#include "server/questions.h"
#include "server/valley.h"

#include <algorithm>
#include <arpa/inet.h>
#include <csignal>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <ifaddrs.h>
#include <malloc.h>
#include <net/if.h>

namespace {

// The game's own settings: the sources while developing, else what lies packed beside this program.
void ReadSettings(server::Options& options) {
    const auto program = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    options.bundles = program / "bundles";
    const auto read = [&](const char* name, const char* member) -> std::string {
        for (const auto& folder : {program / "../../content", program / "bundles"}) {
            std::ifstream file(folder / "builtin" / name);
            const server::Json settings = server::Json::parse(file, nullptr, false);
            if (settings.is_object()) return settings.value(member, "");
        }
        return {};
    };
    options.requestKey = read("CipherSettings.json", "requestKey");
    options.linkSalt = read("CipherSettings.json", "linkSalt");
    options.build = std::atoi(read("GeneralSettings.json", "androidVersionCode").c_str());
}

bool Parse(int argc, char** argv, server::Options& options, std::string& question) {
    for (int i = 1; i < argc; ++i) {
        const std::string_view option = argv[i];
        if (option == "--open")
            options.open = true;
        else if (i + 1 == argc)
            return false;
        else if (option == "--data")
            options.data = argv[++i];
        else if (option == "--port")
            options.port = std::atoi(argv[++i]);
        else if (option == "--ask")
            question = argv[++i];
        else if (option == "--database")
            options.database = server::Postgres(argv[++i]);
        else
            return false;
    }
    return !options.data.empty();
}

// Where others reach this machine.
std::vector<std::string> AddressesHere() {
    std::vector<std::string> found;
    ifaddrs* all = nullptr;
    if (getifaddrs(&all) != 0) return found;
    for (const ifaddrs* one = all; one; one = one->ifa_next) {
        if (!one->ifa_addr || one->ifa_addr->sa_family != AF_INET || (one->ifa_flags & IFF_LOOPBACK)) continue;
        char text[INET_ADDRSTRLEN];
        const auto* const address = reinterpret_cast<const sockaddr_in*>(one->ifa_addr);
        if (inet_ntop(AF_INET, &address->sin_addr, text, sizeof text)) found.push_back(text);
    }
    freeifaddrs(all);
    return found;
}

} // namespace

int main(int argc, char** argv) {
    server::Options options;
    options.port = 8077;
    options.threads =
        2 * std::max(1, int(std::thread::hardware_concurrency())); // a call that waits holds up its thread
    options.limited = options.tellsCalls = true;
    ReadSettings(options);
    std::string question;
    if (!Parse(argc, argv, options, question)) {
        std::printf(
            "Options:\n"
            "  --data DIR              where it keeps everything\n"
            "  --port 8077             where it listens\n"
            "  --open                  to other machines, too\n"
            "  --database postgresql:  keeps the tables there, in place of DIR; several processes may share them\n"
            "  --ask stops|rooms|coins|all  only tells where players stop in their first hour, which rooms they lose,\n"
            "                          where their coins come from and go, or all that the games told, and ends\n");
        return 2;
    }
    if (!question.empty()) {
        server::Database database(options.database ? options.database : server::Sqlite(options.data + "/valley.db"));
        const std::string answer = server::AnswerQuestion(database, question);
        std::fputs(answer.empty() ? "Ask for stops, rooms, coins or all.\n" : answer.c_str(), stdout);
        return answer.empty() ? 2 : 0;
    }
    // Saves come and go all the time: giving their memory back each time costs a third of all calls.
    mallopt(M_MMAP_THRESHOLD, 16 << 20);
    mallopt(M_TRIM_THRESHOLD, 64 << 20);

    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &ends, nullptr); // for all threads that follow
    std::signal(SIGPIPE, SIG_IGN);

    server::Valley valley(options);
    if (!valley.IsReady()) return 1;
    std::printf("The valley answers at %s\n", valley.Url().c_str());
    const std::string port = valley.Url().substr(valley.Url().rfind(':'));
    if (options.open)
        for (const std::string& address : AddressesHere())
            std::printf("Others play here with: ./play --server http://%s%s\n", address.c_str(), port.c_str());
    std::fflush(stdout);
    int signal = 0;
    sigwait(&ends, &signal);
    return 0;
}
