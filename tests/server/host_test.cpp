// What whoever runs a valley may meet: a database that was damaged or taken away, a copy of it, letters, several
// processes.
#include "valley_test.h"

#include "server/database/rescue.h"
#include "server/people/mail.h"

#include <arpa/inet.h>
#include <filesystem>
#include <fstream>
#include <ifaddrs.h>
#include <net/if.h>
#include <netinet/in.h>
#include <poll.h>
#include <sqlite3.h>
#include <sys/resource.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

namespace {

namespace fs = std::filesystem;

// With its tables in a file beside it, as the program has them.
struct HostTest : testing::Test {
    HostTest() {
        char name[] = "/tmp/valley_XXXXXX";
        folder = mkdtemp(name);
        options.data = folder;
        options.requestKey = "key";
        options.log = [this](const std::string& line) {
            const std::lock_guard lock(mutex);
            log += line + "\n";
        };
        file = folder + "/valley.db";
    }
    ~HostTest() override {
        valley.reset();
        fs::remove_all(folder);
    }
    void Start() {
        valley.emplace(options);
        ASSERT_TRUE(valley->IsReady());
    }
    // Answers the first number that the database has for it.
    static int64_t Number(const std::string& path, const std::string& question) {
        sqlite3* db = nullptr;
        sqlite3_open_v2(path.c_str(), &db, SQLITE_OPEN_READONLY, nullptr);
        sqlite3_stmt* statement = nullptr;
        sqlite3_prepare_v2(db, question.c_str(), -1, &statement, nullptr);
        const int64_t number = sqlite3_step(statement) == SQLITE_ROW ? sqlite3_column_int64(statement, 0) : -1;
        sqlite3_finalize(statement);
        sqlite3_close(db);
        return number;
    }
    // Writes nonsense over the page at which a table or an index begins, or the page of another one.
    void Damage(const std::string& what, const std::string& other = {}) {
        const auto pageOf = [this](const std::string& name) {
            return Number(file, "select rootpage from sqlite_master where name = '" + name + "'") - 1;
        };
        const int64_t size = Number(file, "pragma page_size");
        ASSERT_GT(pageOf(what), 0);
        std::string page(size_t(size), 'x');
        std::fstream bytes(file, std::ios::in | std::ios::out | std::ios::binary);
        if (!other.empty()) bytes.seekg(pageOf(other) * size).read(page.data(), size);
        bytes.seekp(pageOf(what) * size) << page;
    }

    int Connect(in_addr_t to = htonl(INADDR_LOOPBACK)) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = to;
        address.sin_port = htons(uint16_t(std::atoi(valley->Url().c_str() + std::strlen("http://127.0.0.1:"))));
        const int line = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
        EXPECT_EQ(::connect(line, reinterpret_cast<sockaddr*>(&address), sizeof address), 0);
        return line;
    }
    // Where others would reach this machine; 0: nowhere.
    static in_addr_t AddressHere() {
        ifaddrs* all = nullptr;
        in_addr_t found = 0;
        if (::getifaddrs(&all) != 0) return 0;
        for (const ifaddrs* one = all; one && !found; one = one->ifa_next)
            if (one->ifa_addr && one->ifa_addr->sa_family == AF_INET && !(one->ifa_flags & IFF_LOOPBACK))
                found = reinterpret_cast<const sockaddr_in*>(one->ifa_addr)->sin_addr.s_addr;
        ::freeifaddrs(all);
        return found;
    }

    std::string folder, file, log;
    std::mutex mutex;
    server::Options options;
    std::optional<server::Valley> valley;
};

} // namespace

TEST_F(HostTest, ItEndsAsOneWholeFileAndCanBeCopiedBefore) {
    Start();
    Player anna(valley->Url());
    EXPECT_GT(anna.Save({{"number", 1}}), 0);
    EXPECT_EQ(server::BackUp(file, folder + "/copy.db"), "");
    EXPECT_EQ(Number(folder + "/copy.db", "select count(*) from saves"), 1);
    EXPECT_EQ(fs::status(folder + "/copy.db").permissions(), fs::perms::owner_read | fs::perms::owner_write);
    Player ben(valley->Url());
    EXPECT_GT(ben.Save({{"number", 2}}), 0);
    EXPECT_EQ(server::BackUp(file, folder + "/copy.db"), folder + "/copy.db.older");
    EXPECT_EQ(Number(folder + "/copy.db", "select count(*) from saves"), 2);
    EXPECT_EQ(Number(folder + "/copy.db.older", "select count(*) from saves"), 1);
    valley.reset();
    EXPECT_FALSE(fs::exists(file + "-wal"));
    fs::copy_file(file, folder + "/whole.db");
    EXPECT_EQ(Number(folder + "/whole.db", "select count(*) from saves"), 2);
}

// Not every disk can share memory between processes, and a full one may end whoever writes there.
TEST_F(HostTest, InsideTheGameItSharesNoMemory) {
    options.insideGame = true;
    Start();
    Player anna(valley->Url());
    EXPECT_GT(anna.Save({{"number", 1}}), 0);
    EXPECT_FALSE(fs::exists(file + "-shm"));
    const std::string copying = "timeout 20 '" VALLEY "' --data " + folder + " --backup " + folder + "/copy.db 2>&1";
    EXPECT_EQ(WEXITSTATUS(std::system(copying.c_str())), 1) << "who wants a copy hears that it is in use";
    valley.reset();
    EXPECT_EQ(Number(file, "select count(*) from saves"), 1) << "others may look once it has ended";
}

TEST_F(HostTest, AMistypedFolderStaysAsItIs) {
    for (const char* question : {"--ask rooms", "--mark 1234567"}) {
        const std::string there = folder + "/mistyped";
        const int answer = std::system(("'" VALLEY "' --data " + there + " " + question + " 2>/dev/null").c_str());
        EXPECT_EQ(WEXITSTATUS(answer), 2);
        EXPECT_FALSE(fs::exists(there));
    }
}

TEST_F(HostTest, ACopyIsPutInThePlaceOfAValleyThatCrashed) {
    Start();
    Player anna(valley->Url());
    EXPECT_GT(anna.Save({{"number", 1}}), 0);
    server::BackUp(file, folder + "/copy.db");
    Player ben(valley->Url());
    EXPECT_GT(ben.Save({{"number", 2}}), 0);
    fs::copy_file(file + "-wal", folder + "/log"); // as a crash leaves it
    valley.reset();
    fs::copy_file(folder + "/copy.db", file, fs::copy_options::overwrite_existing);
    fs::rename(folder + "/log", file + "-wal");
    Start();
    valley.reset();
    EXPECT_EQ(Number(file, "select count(*) from saves"), 1);
}

TEST_F(HostTest, ADatabaseThatWasTakenAwayGetsNoSaves) {
    Start();
    Player anna(valley->Url());
    const int64_t date = anna.Save({{"number", 1}});
    EXPECT_GT(date, 0);
    fs::rename(file, folder + "/elsewhere.db");
    EXPECT_LE(anna.Save({{"number", 2}}, date), 0) << "it would be lost";
    std::ofstream(file) << "another one";
    EXPECT_LE(anna.Save({{"number", 2}}, date), 0);
    fs::rename(folder + "/elsewhere.db", file);
    EXPECT_GT(anna.Save({{"number", 2}}, date), date);
}

TEST_F(HostTest, ADamagedIndexIsMadeAnewAndADamagedTableLosesOnlyThat) {
    Json login{{"quillon", ""}};
    for (const char* what : {"sqlite_autoindex_keys_1", "players_by_found", "heard", "players", "accounts", "teams",
                             "settings", "sqlite_autoindex_players_1"}) {
        const auto askWhoPlays = [&] {
            const Json body{{"app", 71}, {"f", true}, {"tk", login["quillon"]}};
            const Json user = Client(valley->Url()).Send("account/v1/init", body.dump()).Data();
            EXPECT_EQ(login.value("account", user["id"]), user["id"]);
            login["quillon"] = user["tk"], login["account"] = user["id"];
        };
        Start();
        if (!login.contains("uid")) {
            askWhoPlays();
            Player anna(valley->Url(), login);
            EXPECT_GT(anna.Save({{"number", 7}}), 0);
            anna("team.create", {{"name", "Halfabun"}});
            login.update({{"token", anna.token}, {"uid", anna.id}});
        }
        valley.reset();
        Damage(what);
        log.clear();
        Start();
        askWhoPlays();
        Player again(valley->Url(), login);
        EXPECT_EQ(again.id, login["uid"]) << what;
        EXPECT_EQ(again.Load().state["number"], 7) << what;
        EXPECT_GT(again.Save({{"number", 7}}, again.Load().data["date"]), 0);
        again("gifts_v2.all");
        again("team.my");
        again("tournament.score_v2", Json{{"scores", Json::array()}});
        valley.reset();
    }
    EXPECT_EQ(Number(file, "select count(*) from players"), 1);
}

// As when a disk has written a page to the wrong place: it is whole in itself.
TEST_F(HostTest, AnIndexThatLiesUnderATablesPageIsMadeAnew) {
    Start();
    valley.reset();
    Damage("sqlite_autoindex_requests_1", "teams");
    Start();
    Player anna(valley->Url());
    anna("team.create", {{"name", "Halfabun"}});
    anna("team.my");
}

// Nor are the tables made or filled again if only their number is wrong.
TEST_F(HostTest, AWrongNumberOfTablesIsPutRight) {
    Start();
    Player anna(valley->Url());
    EXPECT_GT(anna.Save({{"number", 7}}), 0);
    valley.reset();
    const auto tables = [&] {
        return std::pair(Number(file, "select value from settings where name = 'tables'"),
                         Number(file, "select sum(length(sql)) from sqlite_master"));
    };
    const auto right = tables();
    for (const char* wrong : {"", "9", "1000"}) {
        server::Database(server::Sqlite(file)).Change([&](server::Sql& sql) {
            sql("update settings set value = $1 where name = 'tables'", wrong);
        });
        Start();
        valley.reset();
        EXPECT_EQ(tables(), right) << wrong;
    }
    EXPECT_EQ(Number(file, "select days from players"), 1);
}

// One page leads back to its first row, and the next one can't be read.
TEST_F(HostTest, ADamagedTableLeadsItsRescueNotRoundInACircle) {
    server::Database(server::Sqlite(file)).Change([](server::Sql& sql) {
        for (int i = 0; i < 2000; ++i) sql("insert into heard (player, request, time) values ($1, 'a request', 0)", i);
    });
    const int64_t size = Number(file, "pragma page_size");
    std::fstream bytes(file, std::ios::in | std::ios::out | std::ios::binary);
    const auto numberAt = [&](int64_t place, int length) {
        int64_t number = 0;
        for (bytes.seekg(place); length > 0; --length) number = number << 8 | bytes.get();
        return number;
    };
    const int64_t root = (Number(file, "select rootpage from sqlite_master where name = 'heard'") - 1) * size;
    const auto pageBelow = [&](int64_t i) { return (numberAt(root + numberAt(root + 12 + 2 * i, 2), 4) - 1) * size; };
    const int64_t first = pageBelow(0), second = pageBelow(1), rows = numberAt(first + 3, 2),
                  row = numberAt(first + 8, 2);
    bytes.seekp(first + 8 + 2 * (rows - 1)) << char(row >> 8) << char(row);
    bytes.seekp(second) << std::string(size_t(size), 'x');
    bytes.close();
    sqlite3* db = nullptr;
    sqlite3_open(file.c_str(), &db);
    EXPECT_NE(server::Rescue(db, file).find("was kept"), std::string::npos);
    sqlite3_close(db);
    EXPECT_GE(Number(file, "select count(*) from heard"), rows - 1);
}

TEST_F(HostTest, WhoeverHoldsConnectionsLosesThemBeforeOthersMissTheirs) {
    options.limited = true;
    options.threads = 4;
    rlimit files{};
    ::getrlimit(RLIMIT_NOFILE, &files);
    rlimit few = files;
    few.rlim_cur = 400;
    ::setrlimit(RLIMIT_NOFILE, &few); // it takes 200 connections then
    Start();
    ::setrlimit(RLIMIT_NOFILE, &files);

    std::vector<int> held;
    for (int i = 0; i < 300; ++i) held.push_back(Connect());
    std::atomic<bool> stop = false;
    std::thread slow([&] { // a letter a second, so that none of them is silent
        for (int i = 0; !stop; ++i, std::this_thread::sleep_for(std::chrono::milliseconds(500)))
            for (const int socket : held) ::send(socket, i ? "a" : "G", 1, MSG_NOSIGNAL);
    });
    const auto begun = std::chrono::steady_clock::now();
    EXPECT_EQ(Client(valley->Url()).Send("v2/versions").status, 200);
    EXPECT_LT(std::chrono::steady_clock::now() - begun, std::chrono::seconds(20));
    stop = true;
    slow.join();
    for (const int socket : held) ::close(socket);
}

// Bodies that never end.
TEST_F(HostTest, WhoeverSendsMuchAtOnceIsCutOffBeforeThereIsNoMemory) {
    options.limited = true;
    options.threads = 4;
    Start();
    const auto send = [&](const std::string& address, size_t announced, size_t sent) {
        const int line = Connect();
        const std::string head =
            "PUT /" + address + " HTTP/1.1\r\nHost: here\r\nContent-Length: " + std::to_string(announced) + "\r\n\r\n";
        ::send(line, head.data(), head.size(), MSG_NOSIGNAL);
        const std::string piece(64 << 10, 'x');
        for (size_t i = 0; i < sent && ::send(line, piece.data(), piece.size(), MSG_NOSIGNAL) > 0; i += piece.size()) {
        }
        return line;
    };
    const auto isCut = [](int line) { // within a moment
        pollfd wait{line, POLLIN, 0};
        char byte = 0;
        return ::poll(&wait, 1, 500) > 0 && ::recv(line, &byte, 1, MSG_DONTWAIT) <= 0;
    };
    std::vector<int> lines;
    for (int i = 0; i < 10; ++i) lines.push_back(send("v2/send/log/5_log", 4 << 20, 3 << 20));
    std::ptrdiff_t cut = 0;
    for (int look = 0; look < 10 && cut < 4; ++look) // a busy machine reads later
        cut = std::count_if(lines.begin(), lines.end(), isCut);
    EXPECT_GE(cut, 4) << "16 MB are enough for one sender";
    EXPECT_LE(cut, 6);
    Player anna(valley->Url());
    EXPECT_GT(anna.Save({{"much", std::string(1 << 20, 'x')}}), 0) << "nobody else loses his";
    lines.push_back(send("v2/versions", 1 << 20, 1 << 20));
    EXPECT_TRUE(isCut(lines.back())) << "longer than any such request";
    for (const int line : lines) ::close(line);
    int status = 0;
    for (int look = 0; look < 100 && status != 200; ++look) { // a busy machine notices later who has gone
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        status = Client(valley->Url()).Send("v2/send/log/5_log", std::string(3 << 20, 'x'), {}, "PUT").status;
    }
    EXPECT_EQ(status, 200) << "what has gone makes room again";
}

TEST_F(HostTest, OneMachineHoldsOnlySomeConnections) {
    options.limited = options.open = true;
    Start();
    const in_addr_t here = AddressHere();
    if (!here) GTEST_SKIP() << "this machine is alone";
    std::vector<int> lines;
    for (int i = 0; i < 270; ++i) lines.push_back(Connect(here));
    const std::string ask = "GET /v2/versions HTTP/1.1\r\nHost: here\r\n\r\n";
    int answered = 0;
    for (const int line : lines) {
        pollfd wait{line, POLLIN, 0};
        char byte = 0;
        ::send(line, ask.data(), ask.size(), MSG_NOSIGNAL);
        answered += ::poll(&wait, 1, 2000) > 0 && ::recv(line, &byte, 1, MSG_DONTWAIT) == 1;
    }
    EXPECT_GE(answered, 50); // of strangers at one address, as many as may ask at once
    EXPECT_LE(answered, 250);
    EXPECT_EQ(Client(valley->Url()).Send("v2/versions").status, 200) << "others come in";
    for (const int line : lines) ::close(line);
}

TEST_F(HostTest, AFullDiskIsKeptForGardens) {
    options.spareRoom = UINT64_MAX;
    Start();
    Player anna(valley->Url());
    EXPECT_LE(anna.Save({{"number", 1}}), 0) << "whoever has just come plays on alone";
    {
        server::Database database(server::Sqlite(file));
        database.Change([&](server::Sql& sql) { sql("update players set days = 1"); });
    }
    const int64_t date = anna.Save({{"number", 1}});
    EXPECT_GT(date, 0);
    EXPECT_LE(anna.Save({{"much", std::string(1 << 20, 'x')}}, date), 0) << "nobody whom he made up takes what is left";
    anna.client.Send("v2/send/log/5_log", "a line", {}, "PUT");
    EXPECT_FALSE(fs::exists(folder + "/logs"));
    EXPECT_NE(log.find("nearly full"), log.npos);
}

// As a copy of all gardens does.
TEST_F(HostTest, WhoeverReadsForLongKeepsNobodyWaitingWhoSaves) {
    const server::Connect connect = server::Sqlite(file);
    const auto reader = connect(), writer = connect();
    const auto run = [](server::Connection& who, bool changes, server::Statement statement,
                        std::vector<server::Value> values) {
        who.Begin(changes);
        who.Run(statement, values);
        if (changes) who.Commit();
    };
    run(*writer, true, "create table gardens (bytes bytea not null)", {});
    run(*reader, false, "select count(*) from gardens", {});
    const std::string garden(1 << 20, 'x');
    std::chrono::steady_clock::duration longest{};
    for (int i = 0; i < 200; ++i) {
        const auto begun = std::chrono::steady_clock::now();
        run(*writer, true, "insert into gardens (bytes) values ($1)", {server::Bytes{garden}});
        longest = std::max(longest, std::chrono::steady_clock::now() - begun);
    }
    EXPECT_LT(longest, std::chrono::seconds(3));
    reader->Commit();
}

// A post office that refuses one of them.
TEST_F(HostTest, LettersGoByMailAndWaitForNoneThatIsRefused) {
    const int office = ::socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    ASSERT_EQ(::bind(office, reinterpret_cast<sockaddr*>(&address), size), 0);
    ::listen(office, 5);
    ::getsockname(office, reinterpret_cast<sockaddr*>(&address), &size);
    std::string heard;
    const auto serve = [&] {
        const int line = ::accept(office, nullptr, nullptr);
        const auto say = [&](const char* text) { ::send(line, text, std::strlen(text), MSG_NOSIGNAL); };
        say("220 here\r\n");
        std::string command;
        bool isText = false;
        for (char c; ::read(line, &c, 1) == 1;) {
            command += c;
            if (c != '\n') continue;
            heard += command;
            if (isText && command != ".\r\n") {
                command.clear();
                continue;
            }
            isText = command.starts_with("DATA");
            say(isText                                    ? "354 go on\r\n"
                : command.starts_with("QUIT")             ? "221 bye\r\n"
                : command.find("nobody@") != command.npos ? "550 who is that?\r\n"
                                                          : "250 fine\r\n");
            command.clear();
        }
        ::close(line);
    };
    const auto begun = std::chrono::steady_clock::now();
    {
        server::Mail mail("smtp://127.0.0.1:" + std::to_string(ntohs(address.sin_port)) + "/home.example", options.log);
        mail.Send("nobody@home.example", "123456", "DE", "192.168.1.5:8077", 0);
        mail.Send("crowd@home.example", "123456", "DE", "", 150);
        mail.Send("ann@home.example", "123456", "DE", "192.168.1.5:8077", 0);
        for (int letter = 0; letter < 3; ++letter) serve();
        mail.Send("late@home.example", "123456", "DE", "", 0); // finds nobody at the counter when the valley ends
        pollfd comes{.fd = office, .events = POLLIN};
        EXPECT_EQ(::poll(&comes, 1, 5000), 1);
    }
    ::close(office);
    EXPECT_LT(std::chrono::steady_clock::now() - begun, std::chrono::seconds(5));
    EXPECT_NE(heard.find("MAIL FROM:<valley@home.example>"), heard.npos) << heard << log;
    EXPECT_NE(heard.find("RCPT TO:<ann@home.example>"), heard.npos);
    EXPECT_LT(heard.find("ann@"), heard.find("crowd@")) << "nobody keeps all others waiting";
    EXPECT_NE(heard.find("Deine Ziffern: 123456"), heard.npos);
    EXPECT_NE(heard.find("192.168.1.5:8077"), heard.npos) << "a stranger's valley may have asked for them";
    EXPECT_NE(heard.find("\nDate: "), heard.npos);
    EXPECT_TRUE(log.starts_with("The letter to nobody@home.example didn't go")) << log;
    EXPECT_EQ(std::ranges::count(log, '\n'), 2) << log;
    EXPECT_THROW(server::Mail("http://somewhere", options.log), std::runtime_error);
}

TEST_F(HostTest, ManyLettersLeaveRoomForWhoeverAsksForOne) {
    {
        server::Mail mail("smtp://127.0.0.1:1", options.log); // nobody takes any
        for (int before = 0; before < 1100; ++before) mail.Send("crowd@home.example", "123456", "DE", "", before);
        mail.Send("ann@home.example", "123456", "DE", "", 0);
    }
    EXPECT_NE(log.find("none goes to crowd@"), log.npos);
    EXPECT_EQ(log.find("none goes to ann@"), log.npos);
}

// By the words that docs/valley.md has for pgloader.
TEST_F(ValleyTest, GardensMoveToPostgresAsTheHostIsTold) {
    if (!std::getenv("VALLEY_DATABASE")) GTEST_SKIP() << "there is none to move to";
    const Json garden{{"name", "Zoë"}, {"number", 7}};
    server::Options before = options;
    before.port = 0;
    before.database = server::Sqlite(folder + "/valley.db");
    std::optional<server::Valley> small(before);
    Player anna(small->Url());
    EXPECT_GT(anna.Save(garden), 0);
    small.reset();
    valley.reset(); // its tables are there

    std::ifstream page(SOURCE_DIR "/docs/valley.md");
    const std::string text{std::istreambuf_iterator(page), {}};
    std::string words = text.substr(text.find("load database from"));
    words.resize(words.find(';') + 1);
    const auto env = [](const char* name) { return std::string(std::getenv(name)); };
    const std::pair<std::string, std::string> places[] = {
        {"/home/me/valley", folder},
        {"postgresql://…", "postgresql://" + env("PGUSER") + ":" + env("PGPASSWORD") + "@" + env("PGHOST") + ":" +
                               env("PGPORT") + "/" + env("PGDATABASE")}};
    for (const auto& [told, here] : places) words.replace(words.find(told), told.size(), here);
    std::ofstream(folder + "/move") << words;
    const int result = std::system(("pgloader " + folder + "/move >" + folder + "/told 2>&1").c_str());
    EXPECT_EQ(result, 0) << std::ifstream(folder + "/told").rdbuf();
    options.port = 0; // meanwhile somebody else may have taken the old one
    Restart();
    Player again(*this, {{"token", anna.token}, {"uid", anna.id}});
    EXPECT_EQ(again.id, anna.id);
    EXPECT_EQ(again.Load().state, garden);
}

// Two that answer from one database, as behind a proxy: whatever one knows, the other knows too.
TEST_F(ValleyTest, TwoProcessesAreOneValley) {
    options.limited = options.shared = true;
    Restart();
    options.port = 0;
    server::Valley second(options);
    ASSERT_TRUE(second.IsReady());
    Player anna(*this);
    Client other(second.Url());
    const auto ask = [&](Client& client) {
        return client.Send("v2/state.check_v2", "", {"Authorization: Session " + anna.session}).status == 200;
    };
    int answered = 0;
    for (int i = 0; i < 400; ++i) answered += ask(i % 2 ? other : anna.client);
    EXPECT_GE(answered, 100);
    EXPECT_LT(answered, 130) << "twice as many doors are no more calls";

    Player ben(second.Url());
    int presents = 0;
    for (int i = 0; i < 10; ++i) {
        Client& client = i % 2 ? other : anna.client;
        const Json guest = client.Send("account/v1/init", R"({"app": 71, "f": true})").Data();
        presents += client
                        .Send("promo/code", R"({"code": "LANTERN", "use": true})",
                              {"Authorization: Token " + guest["tk"].get<std::string>()})
                        .Data()
                        .contains("reward");
    }
    EXPECT_EQ(presents, 3);
}

// Alone it has neither the key by which games sign nor anything to say.
TEST_F(HostTest, TheProgramSaysWhatItMissesBesideIt) {
    fs::copy_file(VALLEY, folder + "/valley");
    ValleyProcess alone((folder + "/valley").c_str(), folder);
    alone.End(SIGTERM);
    EXPECT_EQ(alone.url, "");
    std::ifstream log(folder + "/valley.log");
    const std::string told((std::istreambuf_iterator<char>(log)), {});
    EXPECT_NE(told.find(folder + "/bundles is missing"), told.npos) << told;
}

TEST_F(ValleyTest, ADatabaseThatWasStartedAnewCostsNobodyAnAnswer) {
    Player anna(*this);
    const auto ask = [&] {
        return anna.client.Send("v2/state.check_v2", "", {"Authorization: Session " + anna.session}).status;
    };
    int64_t date = 0;
    for (int i = 0; i < 3; ++i) {
        EXPECT_EQ(ask(), 200);
        if (std::getenv("VALLEY_DATABASE")) // SQLite is no process of its own
            Ask("select pg_terminate_backend(pid) from pg_stat_activity where pid <> pg_backend_pid() and usename = "
                "current_user");
        EXPECT_GT(date = anna.Save({{"number", i}}, date), 0);
    }
}

TEST_F(ValleyTest, ProcessesThatCantTellEachOtherGoOn) {
    options.shared = options.limited = true;
    options.log = [](const std::string&) {}; // or sixty complaints would hide what fails beside them
    Restart();
    Player anna(*this);
    Ask("alter table busy rename to away");
    Ask("alter table parcels rename to lost");
    for (int i = 0; i < 60; ++i) // each is a line in the log
        EXPECT_EQ(anna.client.Send("v2/gifts_v2.list", "", {"Authorization: Session " + anna.session}).status, 500);
    EXPECT_EQ(anna.Load().data["id"], anna.id);
}

TEST_F(ValleyTest, WhatFailsForAMomentWorksAfterwards) {
    Player anna(*this);
    const auto ask = [&](const char* method) {
        return anna.client.Send(method, "", {"Authorization: Session " + anna.session}).status;
    };
    Ask("alter table parcels rename to away"); // as while a copy is put back
    EXPECT_EQ(ask("v2/gifts_v2.list"), 500);
    EXPECT_EQ(ask("v2/team.inbox"), 200);
    Ask("alter table away rename to parcels");
    for (int i = 0; i < 3; ++i) EXPECT_EQ(ask("v2/gifts_v2.list"), 200);
}

TEST_F(ValleyTest, AProcessThatIsFrozenKeepsOthersWaitingForAMoment) {
    if (!std::getenv("VALLEY_DATABASE")) GTEST_SKIP() << "SQLite has one process";
    Player anna(*this);
    const auto frozen = options.database();
    frozen->Begin(true);
    frozen->Run("update players set seen = 1 where id = $1", {anna.id});
    EXPECT_GT(anna.Save({{"number", 1}}), 0);
    EXPECT_THROW(frozen->Run("select id from players", {}), server::Conflict) << "it begins again";
    frozen->Rollback();
}
