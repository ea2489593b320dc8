#include "engine/files/files.h"
#include "network/valleys.h"
#include "server/valley.h"

#include <filesystem>
#include <gtest/gtest.h>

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
