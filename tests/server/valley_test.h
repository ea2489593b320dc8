#pragma once
#include "client.h"
#include "server/database/database.h"
#include "server/valley.h"

#include <atomic>
#include <gtest/gtest.h>
#include <optional>

// A valley of its own, with an empty database: SQLite, or what VALLEY_DATABASE names.
struct ValleyTest : testing::Test {
    // With a seed nothing in it comes from chance.
    explicit ValleyTest(uint64_t seed = 0);
    ~ValleyTest() override;
    // Begins anew with what it has kept, as after the end of its process.
    void Restart();
    // Looks at the tables, or changes them, past the valley.
    server::Rows Ask(server::Statement statement, const std::vector<server::Value>& values = {});

    std::string folder;
    std::atomic<double> now = 1'750'000'000; // its clock, in seconds
    server::Options options;
    std::optional<server::Valley> valley;
};

// Somebody's game that has logged in; `id` is 0 if nobody answered.
class Player {
public:
    explicit Player(ValleyTest& test, const Json& login = Json::object()) : Player(test.valley->Url(), login) {}
    Player(const std::string& url, const Json& login = Json::object(), const std::string& key = "key");

    // Asks a method of the game; answers its "data". A refusal fails the test.
    Json operator()(const std::string& method, const Json& body = nullptr);
    // The code with which it is refused; 0 if it isn't.
    int Refusal(const std::string& method, const Json& body = nullptr);
    // Uploads a save; answers its date, or the code with which it is refused, below 0.
    int64_t Save(const Json& state, int64_t previous = 0);
    struct Loaded {
        Json data; // without the save
        Json state;
    };
    Loaded Load();

    Client client;
    Json login; // what it answered
    int64_t id = 0;
    std::string token, session;

private:
    Client::Answer Post(const std::string& method, const std::string& body, bool isPacked = false);
};
