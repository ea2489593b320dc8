#include "server/database/postgres.h"
#include "server/database/rescue.h"
#include "server/host/addresses.h"
#include "server/host/marks.h"
#include "server/host/questions.h"
#include "server/people/mail.h"
#include "server/valley.h"

#include <algorithm>
#include <charconv>
#include <csignal>
#include <cstring>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <malloc.h>
#include <sys/resource.h>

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

struct Wishes {
    std::string question, backup, mark, mail;
};

// What others could read in the list of processes.
std::string TakeSecret(char* argument) {
    std::string copy = argument;
    std::fill(argument, argument + copy.size(), '*');
    return copy;
}

bool Parse(int argc, char** argv, server::Options& options, Wishes& wishes) {
    for (int i = 1; i < argc; ++i) {
        const std::string_view option = argv[i];
        if (option == "--open")
            options.open = true;
        else if (option == "--log-calls")
            options.tellsCalls = true;
        else if (i + 1 == argc)
            return false;
        else if (option == "--data")
            options.data = argv[++i];
        else if (option == "--port") {
            const char *const text = argv[++i], *const end = text + std::strlen(text);
            if (std::from_chars(text, end, options.port) != std::from_chars_result{end, std::errc()} ||
                options.port < 0 || options.port > 65535)
                return false;
        } else if (option == "--oldest-game")
            options.oldestBuild = std::atoi(argv[++i]);
        else if (option == "--ask")
            wishes.question = argv[++i];
        else if (option == "--mark")
            wishes.mark = argv[++i];
        else if (option == "--backup")
            wishes.backup = argv[++i];
        else if (option == "--mail")
            wishes.mail = TakeSecret(argv[++i]);
        else if (option == "--database") {
            options.database = server::Postgres(TakeSecret(argv[++i]));
            options.shared = true;
        } else
            return false;
    }
    return !options.data.empty();
}

// With the time, for whoever reads it the next morning.
void Log(const std::string& line) {
    char time[32];
    const std::time_t now = std::time(nullptr);
    std::tm local{};
    std::strftime(time, sizeof time, "%F %T", localtime_r(&now, &local));
    std::fprintf(stderr, "%s %s\n", time, line.c_str());
}

constexpr char Help[] =
    "Options:\n"
    "  --data DIR              where it keeps everything\n"
    "  --port 8077             where it listens\n"
    "  --open                  to other machines, too\n"
    "  --mail smtp://NAME:PASSWORD@SERVER:587   sends letters with digits; without it they lie in DIR/letters.\n"
    "                          NAME is the sender's address, with %40 for its @. If it is none, letters come from\n"
    "                          valley@SERVER, and with /home.example behind the port from valley@home.example\n"
    "  --log-calls             tells each call, not only who comes and what waits for you\n"
    "  --oldest-game 12        older ones have to be renewed (docs/valley.md)\n"
    "  --database postgresql:  keeps the tables there, in place of DIR; several processes may share them\n"
    "  --mark \"1234567 tester\"  only says something of a player (docs/valley.md), also while it runs, and ends\n"
    "  --backup FILE           only copies all gardens into FILE, also while the valley runs, and ends\n"
    "  --ask stops|rooms|coins|all  only tells where players stop in their first hour, which rooms they lose,\n"
    "                          where their coins come from and go, or all that the games told, and ends\n";

int Answer(const server::Options& options, const Wishes& wishes) {
    const std::string file = options.data + "/valley.db";
    if (!wishes.backup.empty() && options.database) {
        std::fputs("PostgreSQL's tables are copied by its own pg_dump.\n", stderr);
        return 2;
    }
    if (!options.database && !std::filesystem::exists(file)) {
        std::fprintf(stderr, "There is no valley in %s\n", options.data.c_str());
        return 2;
    }
    if (!wishes.backup.empty()) {
        const std::string older = server::BackUp(file, wishes.backup);
        std::printf("All gardens are in %s now%s\n", wishes.backup.c_str(),
                    older.empty() ? "" : (", and the copy before is in " + older).c_str());
        return 0;
    }
    server::Database database(options.database ? options.database : server::Sqlite(file));
    if (!wishes.mark.empty()) {
        const std::string answer = server::Mark(database, wishes.mark);
        std::cout << (answer.empty()
                          ? "Say: 1234567 tester, debug, restore, group 12_B or nothing; or: everybody group "
                            "12_A,B.\n"
                          : answer);
        return answer.empty() ? 2 : 0;
    }
    if (server::AnswerQuestion(database, wishes.question, std::cout)) return 0;
    std::cout << "Ask for stops, rooms, coins or all.\n";
    return 2;
}

void Run(server::Options& options, const std::string& smtp) {
    const std::string missing =
        options.bundles + " is missing. `cmake --build --preset release --target valley` makes it";
    if (options.requestKey.empty()) throw std::runtime_error("No game could speak to this valley: " + missing);
    // Saves come and go all the time: giving their memory back each time costs a third of all calls.
    mallopt(M_MMAP_THRESHOLD, 16 << 20);
    mallopt(M_TRIM_THRESHOLD, 64 << 20);
    rlimit files{}; // a connection is one
    ::getrlimit(RLIMIT_NOFILE, &files);
    files.rlim_cur = files.rlim_max;
    ::setrlimit(RLIMIT_NOFILE, &files);

    sigset_t ends;
    sigemptyset(&ends);
    sigaddset(&ends, SIGINT);
    sigaddset(&ends, SIGTERM);
    pthread_sigmask(SIG_BLOCK, &ends, nullptr); // for all threads that follow
    std::signal(SIGPIPE, SIG_IGN);

    std::optional<server::Mail> mail;
    if (!smtp.empty()) {
        mail.emplace(smtp, Log);
        options.mail = [&mail](const auto&... letter) { mail->Send(letter...); };
    }
    // A host who has mistyped the folder would else learn it from his players.
    if (!options.database && !std::filesystem::exists(options.data + "/valley.db"))
        Log("A new valley begins in " + std::filesystem::absolute(options.data).lexically_normal().string());
    {
        server::Valley valley(options);
        if (!valley.IsReady()) throw std::runtime_error("The valley doesn't start");
        std::printf("The valley answers at %s\n", valley.Url().c_str());
        const std::string port = valley.Url().substr(valley.Url().rfind(':'));
        if (options.open)
            for (const std::string& address : server::AddressesHere())
                std::printf("Others play here with: ./play --server http://%s%s\n", address.c_str(), port.c_str());
        std::fflush(stdout);
        if (!std::filesystem::is_directory(options.bundles + "/help")) Log("Finch has no answers here: " + missing);
        int signal = 0;
        sigwait(&ends, &signal);
    }
    Log("The valley sleeps");
}

} // namespace

int main(int argc, char** argv) {
    server::Options options;
    Wishes wishes;
    options.port = 8077;
    options.threads =
        2 * std::max(1, int(std::thread::hardware_concurrency())); // a call that waits holds up its thread
    options.limited = options.tellsHost = true;
    options.spareRoom = 500 << 20;
    options.log = Log;
    ReadSettings(options);
    if (!Parse(argc, argv, options, wishes)) {
        std::fputs(Help, argc == 2 && argv[1] == std::string_view("--help") ? stdout : stderr);
        return argc == 2 && argv[1] == std::string_view("--help") ? 0 : 2;
    }
    try {
        if (!wishes.question.empty() || !wishes.backup.empty() || !wishes.mark.empty()) return Answer(options, wishes);
        Run(options, wishes.mail);
        return 0;
    } catch (const std::exception& error) {
        Log(error.what());
        return 1;
    }
}
