/*
 * Plays a round of everyday calls against a valley whose connections are wrapped in a Spy, then
 * asks the database how it would run what was heard, and fails where a listed table would be read
 * through. The wrapped connections share one map of statement texts under one mutex; both belong
 * to the test and have to outlive the valley. Hence the order: calls first, then the valley ends,
 * then the map is read and the plans are asked for on a connection without a Spy.
 */
#include "valley_test.h"

#include <list>
#include <map>

namespace {

// Notes what the valley asks its database.
struct Spy : server::Connection {
    using Heard = std::map<std::string, size_t>; // statements, and how many values each needs
    Spy(std::unique_ptr<server::Connection> real, Heard& heard, std::mutex& mutex)
        : real(std::move(real)), heard(heard), mutex(mutex) {}
    void Begin(bool changes) override { real->Begin(changes); }
    void Commit() override { real->Commit(); }
    void Rollback() noexcept override { real->Rollback(); }
    void Lock(std::string_view what, int64_t id) override { real->Lock(what, id); }
    // Notes the text before the statement runs, so one that fails is heard as well. A text that
    // comes again changes nothing, as emplace keeps the first entry. The mutex is let go before
    // the real call, or connections would wait for each other's statements.
    server::Rows Run(server::Statement statement, const std::vector<server::Value>& values) override {
        {
            const std::lock_guard lock(mutex);
            heard.emplace(statement.text, values.size());
        }
        return real->Run(statement, values);
    }
    std::unique_ptr<server::Connection> real;
    Heard& heard;
    std::mutex& mutex;
};

} // namespace

// With 100,000 players, each table that is read through costs everybody a moment. So whatever everyday calls ask is
// found by an index: this looks at how the database would do it, however few rows there are.
TEST_F(ValleyTest, NoEverydayCallReadsATableThrough) {
    Spy::Heard heard;
    std::mutex mutex;
    // A copy, taken before the option is replaced: if the lambda below went through
    // options.database, it would call itself without end.
    const server::Connect real = options.database;
    options.database = [&] { return std::make_unique<Spy>(real(), heard, mutex); };
    options.limited = options.shared = true;
    Restart();
    heard.clear(); // what a start does
    {
        Client client(valley->Url());
        const auto account = [&](const char* method, Json body) {
            body["app"] = 71;
            return client.Send(std::string("account/v1/") + method, body.dump()).Data();
        };
        const std::string token = account("init", {})["tk"];
        const Json asked = account("auth", {{"email", "ann@home"}, {"tk", token}});
        account("code", {{"req", asked["req"]}, {"code", 1}});
        account("code", {{"req", asked["req"]}, {"code", std::atoi(Ask("select digits from codes").Text().c_str())}});
        Player anna(*this, {{"quillon", token}}), ben(*this), again(*this, {{"token", anna.token}, {"uid", anna.id}});
        const int64_t date = anna.Save({{"QB", {{"dg", 12}}}, {"Progress", {{"rt", 5}}}});
        // The first save found nothing to replace, while this one names the date of the one
        // before. The statements of both cases are wanted.
        anna.Save({{"QB", {{"dg", 12}}}}, date);
        anna.Load();
        for (const char* method :
             {"state.check_v2", "events.list.authorize", "tournament.list_v2", "gifts_v2.all", "ifriends.list",
              "team.my", "team.inbox", "users.top_rating", "team.chat.have-a-new-message"})
            anna(method);
        anna("team.find", {{"teamName", ""}});
        anna("team.find", {{"teamName", "kettle"}});
        anna("team.create", {{"name", "Soupers"}, {"d", "Soup"}, {"aid", 305}, {"tt", 0}});
        ben("team.join", {{"teamId", anna("team.my")["tid"]}});
        ben("team.chat.send", {{"subject", "message"}, {"text", "Hello"}});
        ben("team.chat.messages");
        ben("team.chat.have-a-new-message", {{"lastMessageTime", 1}});
        anna("tournament.score_v2",
             {{"scores", {{{"type", "_day3"}, {"value", 9}}, {{"type", "_team"}, {"value", 9}}}}});
        anna("tournament.lb", {{"type", "_day3"}});
        anna("gifts_v2.send",
             {{"to", {std::to_string(ben.id), "1"}}, {"typeId", 28}, {"amount", 1}, {"requests", false}});
        anna("users.info", {{"ids", {ben.id}}, {"fb_ids", {"x"}}});
        const Client::Headers fence{"X-Fence-Token: a token that nobody guesses: 1",
                                    "Authorization: Session " + anna.session};
        client.Send("fence/hello", R"({"token": "a token that nobody guesses: 1", "name": "Anna", "found": true})",
                    fence);
        client.Send("fence/me/friends", "", fence);
        client.Send("promo/code", R"({"code": "LANTERN", "use": true})", {"Authorization: Token " + token});
        client.Send("events/", R"({"evn": "Found"})",
                    {"Authorization: Token " + token, "Content-MD5: 6b1e1e2ecc0e1ea0b4bd3f7c5d2ee9a5"});
        ben("team.exit");
        account("logout", {{"tk", token}, {"all", true}});
    }
    // Ends whatever may still write to the map, which is read without the mutex from here on.
    valley.reset();
    heard.erase("select digits from codes"); // that was this test
    // An empty map would pass the loop below without a look at one plan.
    ASSERT_GT(heard.size(), 80u);

    const bool isPostgres = std::getenv("VALLEY_DATABASE");
    const auto connection = real();
    // What "set local" changes holds until the transaction ends, so the rollback below undoes it.
    // A plain explain plans a statement without running it, so one that writes changes nothing.
    connection->Begin(true);
    if (isPostgres) connection->Run("set local enable_seqscan = off", {}); // it is what small tables are best read by
    std::list<std::string> asked; // a connection knows a statement again by the place where its text stands
    for (const auto& [text, values] : heard) {
        // A list leaves its elements where they are as it grows. If one string were used again, a
        // new text could stand at an old one's address and be taken for it.
        const std::string& explain = asked.emplace_back((isPostgres ? "explain " : "explain query plan ") + text);
        server::Statement statement("");
        statement.text = explain.c_str();
        std::string plan;
        for (const server::Row& row : connection->Run(statement, std::vector<server::Value>(values, "1")))
            plan += row.back().Text() + "\n";
        for (const char* table :
             {"players", "keys",    "saves",   "accounts", "tokens", "links",       "codes",   "tickets",
              "posted",  "promo",   "reports", "seats",    "heard",  "teams",       "members", "requests",
              "notes",   "parcels", "friends", "parted",   "fence",  "team_points", "busy"}) {
            // SQLite writes "SCAN tokens", which may end the line, and PostgreSQL "Seq Scan on
            // tokens " with the cost behind it. The space there keeps a name from matching a
            // longer one that begins with it.
            const size_t at =
                plan.find((isPostgres ? "Seq Scan on " : "SCAN ") + std::string(table) + (isPostgres ? " " : ""));
            if (at == plan.npos) continue;
            const std::string line = plan.substr(at, plan.find('\n', at) - at);
            // The first ones of an order are read in that order.
            if (line.find(" USING ") != line.npos && text.find(" limit ") != text.npos) continue;
            ADD_FAILURE() << text << "\n" << plan;
            break;
        }
    }
    connection->Rollback();
}
