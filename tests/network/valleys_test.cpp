#include "engine/web/door.h"
#include "network/valleys.h"
#include "persistence/local_storage.h"
#include "server/calls.h"
#include "server/valley.h"
#include "support/game_test.h"
#include "support/local_server.h"

namespace fs = std::filesystem;

TEST(Valleys, AnAddressIsReadAsItIsTyped) {
    const struct {
        const char *typed, *address;
    } cases[] = {{"192.168.1.5:8077", "http://192.168.1.5:8077/"},
                 {"http://192.168.1.5:8077", "http://192.168.1.5:8077/"},
                 {"https://valley.example/garden/ ", "https://valley.example/garden/"},
                 {"localhost:8077/", "http://localhost:8077/"},
                 {"nonsense", ""},
                 {"ftp://valley.example", ""},
                 {"http://", ""},
                 {"a valley.example", ""},
                 {"", ""}};
    for (const auto& one : cases) EXPECT_EQ(Valleys::AddressOf(one.typed), one.address) << one.typed;
}

TEST(Valleys, EachHasAGardenOfItsOwnAndNobodyIsSentThereUnasked) {
    char name[] = "/tmp/house_XXXXXX";
    const std::string house = mkdtemp(name);
    server::Valley first({.data = house + "/first"}), second({.data = house + "/second"});
    ASSERT_TRUE(first.IsReady() && second.IsReady());
    engine::Files::Write(house + "/datamp.json", "the garden at home");
    engine::Files::Write(house + "/preferences.json", R"({"p_game_token": "the key"})");

    int asked = 0, answer = 0;
    const auto choose = [&](const std::string& typed) {
        return Valleys::Choose(house, typed, [&](const Valleys::Question&) { return ++asked, answer; });
    };
    EXPECT_EQ(choose("")->folder, house);
    EXPECT_FALSE(choose("nonsense"));
    EXPECT_FALSE(choose("127.0.0.1:1")) << "nobody answers there";
    EXPECT_EQ(std::exchange(asked, 0), 2);

    const auto there = choose(first.Url());
    ASSERT_TRUE(there);
    EXPECT_EQ(there->address, first.Url());
    EXPECT_EQ(engine::Files::Read(there->folder + "/datamp.json"), "the garden at home");
    EXPECT_FALSE(engine::Files::Exists(there->folder + "/preferences.json")) << "the key stays at home";
    EXPECT_EQ(choose("")->folder, there->folder) << "the next start goes there by itself";
    EXPECT_EQ(std::exchange(asked, 0), 1);

    answer = 1;
    const auto other = choose(second.Url());
    ASSERT_TRUE(other);
    EXPECT_FALSE(engine::Files::Exists(other->folder + "/datamp.json")) << "a new garden";
    answer = -1;
    EXPECT_EQ(choose(first.Url())->folder, there->folder) << "he knows that one";
    EXPECT_EQ(choose("home")->folder, house);
    EXPECT_EQ(choose("")->address, "");

    // Who was there before all valleys had folders of their own keeps what he is there.
    fs::remove_all(house + "/valleys");
    answer = 2;
    const auto again = choose(first.Url());
    ASSERT_TRUE(again);
    EXPECT_TRUE(engine::Files::Exists(again->folder + "/preferences.json"));
    fs::remove_all(house);
}

// In another network somebody else may have a valley's address.
TEST_F(GameTest, OnlyTheValleyThatKnowsAGardenHearsItsKeys) {
    server::Options options{.data = folder + "/host"};
    const auto begin = [&](std::optional<server::Valley>& valley) {
        valley.emplace(options);
        ASSERT_TRUE(valley->IsReady());
        options.port = std::atoi(valley->Url().c_str() + std::strlen("http://127.0.0.1:"));
    };
    std::optional<server::Valley> valley;
    begin(valley);
    server::Database(server::Sqlite(options.data + "/valley.db")).Change([](server::Sql& sql) {
        sql("insert into keys (hash, player) values ($1, 1234)", server::HashOf("the key"));
    });
    std::string heard;
    const LocalServer other([&](const std::string& request) {
        heard += request;
        return request.find("prove") == request.npos ? LocalServer::Reply("{}") : LocalServer::Reply("", "404 Not Found");
    });
    LocalStorage::SaveGameId("1234");
    LocalStorage::SaveGameToken("the key");
    LocalStorage::SetLastSaveDate(5);

    int asked = 0, answer = 1;
    const auto start = [&](const std::string& typed) {
        return *Valleys::Choose(folder, typed, [&](const Valleys::Question&) { return ++asked, answer; });
    };
    const auto tells = [&](const std::string& address) {
        const engine::WebCall call = engine::Web::Send(
            {.url = address + "v2/versions", .headers = {{"Authorization", "Session secret"}}, .confidential = true});
        EXPECT_TRUE(FramesUntil([&] { return call.Done(); }));
        return !call.Answer().networkError;
    };
    const auto tellsAt = [&](const std::string& address) {
        EXPECT_TRUE(start(address).isHis) << "who names it knows it";
        const Valleys::Way way = start("");
        EXPECT_FALSE(way.isHis);
        Valleys::BewareOfOthers(way);
        return tells(address);
    };
    EXPECT_TRUE(tellsAt(other.Url("/"))) << "an older valley can't prove itself";
    EXPECT_NE(heard.find("secret"), heard.npos);
    EXPECT_TRUE(tellsAt(valley->Url()));
    heard.clear();
    EXPECT_FALSE(tellsAt(other.Url("/"))) << "but this one isn't older any more";
    EXPECT_EQ(heard.find("secret"), heard.npos);

    // It ends, and another one begins there: a stranger's, or his that has lost all it knew. Only he can tell.
    EXPECT_TRUE(tellsAt(valley->Url()));
    const std::string address = valley->Url();
    valley.reset();
    EXPECT_FALSE(tells(address));
    options.data = folder + "/another";
    begin(valley);
    EXPECT_FALSE(tells(address));
    engine::Web::SetDoor({}, {}); // as the next start finds it
    answer = asked = 0;
    EXPECT_FALSE(start("").isHis);
    answer = 1;
    EXPECT_TRUE(start("").isHis);
    EXPECT_EQ(asked, 2);
    EXPECT_FALSE(start("").isHis) << "from then on it has to know him";
    EXPECT_EQ(asked, 2);
}
