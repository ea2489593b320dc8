/*
 * Starts a valley on an empty database for each test and plays the game's part towards it.
 * ValleyTest owns the folder, the clock and the options from which Restart makes the valley;
 * Player logs in when it is made and sends its session with whatever it asks afterwards. Requests
 * go through Post, which signs them, and the other methods differ in how they read the answer.
 */
#include "valley_test.h"

#include "server/database/postgres.h"

#include <filesystem>

ValleyTest::ValleyTest(uint64_t seed) {
    // An array and not a pointer, because mkdtemp writes the name it has chosen into it.
    char name[] = "/tmp/valley_XXXXXX";
    folder = mkdtemp(name);
    if (const char* address = std::getenv("VALLEY_DATABASE")) {
        options.database = server::Postgres(address);
        const auto connection = options.database();
        // Wipes whatever the named database holds, so VALLEY_DATABASE must never point to one that
        // is still needed.
        connection->Run("drop schema public cascade", {});
        connection->Run("create schema public", {});
    } else {
        options.database = server::Sqlite(folder + "/valley.db");
    }
    options.data = folder;
    options.requestKey = "key";
    options.linkSalt = "salt";
    options.seed = seed;
    // Reads `now` at each call, so a test can move the time while the valley runs.
    options.clock = [this] { return now.load(); };
    Restart();
}

ValleyTest::~ValleyTest() {
    // The valley goes first, as it uses the database, and the folder last, as both may have files
    // in it.
    valley.reset();
    options.database = {}; // whose thread may still be at work in the folder
    std::filesystem::remove_all(folder);
}

void ValleyTest::Restart() {
    valley.reset();
    valley.emplace(options);
    if (!valley->IsReady()) throw std::runtime_error("the valley doesn't start");
    // Keeps the port for the next start, so that Players made before a Restart still find the
    // valley.
    options.port = std::atoi(valley->Url().c_str() + std::strlen("http://127.0.0.1:"));
}

server::Rows ValleyTest::Ask(server::Statement statement, const std::vector<server::Value>& values) {
    const auto connection = options.database();
    // Without the Commit, what a statement changes might be lost with the connection.
    connection->Begin(true);
    server::Rows rows = connection->Run(statement, values);
    connection->Commit();
    return rows;
}

Player::Player(const std::string& url, const Json& body, const std::string& key) : client(url, key) {
    Json all{{"uid", ""}, {"platform", "android"}, {"quillon", "ORBIS_EDITOR"}, {"build_version", 1}};
    // What the caller gives replaces the defaults or adds to them.
    all.update(body);
    const Json reply = Post("link.login_v2", all.dump()).Data();
    login = reply.is_object() ? reply.value("data", Json::object()) : Json::object();
    id = login.value("id", int64_t(0));
    token = login.value("token", "");
    session = login.value("session", "");
}

Client::Answer Player::Post(const std::string& method, const std::string& body, bool isPacked) {
    Client::Headers headers{"Authorization: Session " + session};
    // An empty body, `{}` or the single msgpack byte for null, goes without a signature.
    if (body != "{}" && body != "\xc0") headers.push_back(Signature(body, client.key));
    if (isPacked) headers.push_back("Content-Type: application/msgpack");
    return client.Send("v2/" + method, body, headers);
}

Json Player::operator()(const std::string& method, const Json& body) {
    const Client::Answer answer = Post(method, body.is_null() ? "{}" : body.dump());
    const Json reply = answer.Data();
    if (answer.status != 200 || !reply.is_object() || reply.value("status", "") != "ok") {
        ADD_FAILURE() << method << ": " << answer.status << " " << answer.body;
        return Json::object();
    }
    return reply.value("data", Json());
}

int Player::Refusal(const std::string& method, const Json& body) {
    const Json reply = Post(method, body.is_null() ? "{}" : body.dump()).Data();
    // -1 means there was no readable answer, which 0 would pass off as consent.
    return reply.is_object() ? reply.value("code", 0) : -1;
}

int64_t Player::Save(const Json& state, int64_t previous) {
    std::string body;
    Json::to_msgpack({{"state", state}, {"lang", "en"}, {"previous", previous}, {"payments", Json::array()}}, body);
    // The last argument turns off exceptions: bytes that can't be read give a value that is no
    // object.
    const Json reply = Json::from_msgpack(Post("state.save", body, true).body, true, false);
    if (!reply.is_object()) return INT64_MIN;
    // Without a code it is -1000, so a failure can't look like a date.
    return reply.contains("data") ? reply["data"].value("date", int64_t(0)) : -reply.value("code", 1000);
}

Player::Loaded Player::Load() {
    const Json reply = Json::from_msgpack(Post("state.load", "\xc0", true).body, true, false);
    Json data = reply.is_object() ? reply.value("data", Json::object()) : Json::object();
    // Has to be copied before it is erased from `data`.
    Json state = data.value("state", Json());
    data.erase("state");
    return {data, state};
}
