#include "valley_test.h"

#include <filesystem>
#include <fstream>

namespace {

namespace fs = std::filesystem;

// Somebody with an account, and a desk with three answers.
struct HelpTest : ValleyTest {
    HelpTest() {
        options.bundles = folder + "/bundles";
        fs::create_directories(options.bundles + "/help/emoji");
        Write("en_away.json", R"([{"title": "Rooms", "questions": [
            {"id": "keys", "title": "Where do keys come from?", "keywords": "key, no keys",
             "article": [{"type": 0, "text": "From rooms."}]},
            {"id": "door", "title": "Why is the door shut?", "keywords": "door, key",
             "article": [{"type": 0, "text": "It will open."}]}]}])");
        Write("emoji/1f600.png", "png");
        Restart();
        client.emplace(valley->Url());
        ann = Guest();
    }
    void Write(const std::string& name, const std::string& text) {
        std::ofstream(options.bundles + "/help/" + name) << text;
    }
    std::string Guest() {
        const Json body{{"app", 71}, {"id", "device"}, {"f", true}};
        return client->Send("account/v1/init", body.dump()).Data()["tk"];
    }
    Json Ask(const std::string& method, const Json& body, const std::string& who) {
        return client->Send("help/api/v2/" + method + "?app_id=71", body.dump(), {"Authorization: Token " + who})
            .Data();
    }
    Json Ask(const std::string& method, const Json& body = Json::object()) { return Ask(method, body, ann); }
    Json Letter(const std::string& text) { return Ask("ticket.create", {{"message", text}, {"name", "Ann"}}); }
    std::string LastOf(const Json& letter) {
        return Ask("ticket.messages", {{"ticket_id", letter["id"]}}).back()["text"];
    }

    std::optional<Client> client;
    std::string ann;
};

} // namespace

TEST_F(HelpTest, FinchRepliesToWhoeverLooksLater) {
    const Json letter = Letter("I have lost my KEYS.\nAll of them!");
    EXPECT_EQ(letter["subject"], "I have lost my KEYS.");
    EXPECT_EQ(Letter("I have lost my KEYS.\nAll of them!")["id"], letter["id"]); // its answer was lost
    now += 89;
    EXPECT_EQ(Ask("ticket.list")[0]["messages"], 1);
    now += 1;
    const Json solved = Ask("ticket.list")[0];
    EXPECT_EQ(solved["status"], 6);
    EXPECT_EQ(solved["unread"], 1);
    EXPECT_NE(LastOf(letter).find("From rooms."), std::string::npos);
    Ask("ticket.read", {{"ticket_id", letter["id"]}});
    EXPECT_EQ(Ask("ticket.list")[0]["unread"], 0);

    // He says nothing twice, nor what was asked about something else, and doesn't pretend.
    Ask("ticket.post", {{"ticket_id", letter["id"]}, {"message", "Still no keys"}, {"type", 1}});
    EXPECT_EQ(Ask("ticket.list")[0]["status"], 2);
    now += 90;
    EXPECT_EQ(LastOf(letter).find("I asked everywhere"), 0u);
    Ask("ticket.rate", {{"ticket_id", letter["id"]}, {"rating", 4}});
    EXPECT_EQ(Ask("ticket.list")[0]["rating"], 4);
    EXPECT_EQ(LastOf(letter), R"({"rating":4})");
}

TEST_F(HelpTest, AnswersLieWhereTheProxySays) {
    const auto reply =
        client->Send("help/api/v2/support.init?app_id=71", R"({"language": "en"})",
                     {"Authorization: Token " + ann, "Host: valley.example", "X-Forwarded-Proto: https"});
    EXPECT_NE(reply.body.find("https://valley.example/help/answers/en"), std::string::npos) << reply.body;
}

TEST_F(HelpTest, WhoeverSaysTheSameAfterAReplyMeansItAgain) {
    const Json letter = Letter("keys?");
    const auto say = [&] { Ask("ticket.post", {{"ticket_id", letter["id"]}, {"message", "keys?"}, {"type", 1}}); };
    const auto notes = [&] { return Ask("ticket.messages", {{"ticket_id", letter["id"]}}).size(); };
    say();
    EXPECT_EQ(notes(), 1u) << "its answer was lost";
    now += 90;
    say();
    say();
    EXPECT_EQ(notes(), 3u);
    now += 90;
    EXPECT_EQ(notes(), 4u);
}

TEST_F(HelpTest, NoAnswerThatHasFailedThePlayer) {
    Ask("faq.dislike", {{"faq_id", "door"}});
    const Json letter = Letter("The door!");
    now += 90;
    EXPECT_EQ(LastOf(letter).find("I asked everywhere"), 0u);
}

// Others wait while he reads.
TEST_F(HelpTest, FinchTakesThreeLettersAtATime) {
    for (int i = 0; i < 5; ++i) Letter("keys? No. " + std::to_string(i));
    now += 90;
    const auto solved = [&] {
        int count = 0;
        for (const Json& letter : Ask("ticket.list")) count += letter["status"] == 6;
        return count;
    };
    EXPECT_EQ(solved(), 3);
    EXPECT_EQ(solved(), 5);
}

TEST_F(HelpTest, NobodyReadsTheLettersOfOthers) {
    const Json letter = Letter("Psst");
    const std::string ben = Guest();
    for (const char* method : {"ticket.messages", "ticket.post", "ticket.rate", "ticket.read"})
        EXPECT_EQ(Ask(method, {{"ticket_id", letter["id"]}, {"message", "x"}, {"rating", 5}}, ben)["code"], 1)
            << method;
    EXPECT_EQ(Ask("ticket.list", Json::object(), ben).size(), 0u);
    EXPECT_EQ(Ask("ticket.list", Json::object(), "unknown")["code"], 7);
    EXPECT_EQ(Letter("")["code"], 1);
}

TEST_F(HelpTest, LettersStayAsTheyWereTyped) {
    std::string letter;
    for (int i = 0; i < 400; ++i) letter += "שלום ";
    letter.pop_back();
    const std::string text = "<b>[1]</b> 20 °C 🐸\n\n" + letter;
    EXPECT_EQ(LastOf(Letter(text)), text.substr(0, LastOf(Letter(text)).size()));
    EXPECT_GT(LastOf(Letter(text)).size(), 3500u); // 2,000 characters
    for (int i = 0; i < 60; ++i) Letter("No. " + std::to_string(i));
    EXPECT_EQ(Ask("ticket.list").size(), 50u);
    const Json talk = Letter("Hello!");
    for (int i = 0; i < 210; ++i) Ask("ticket.post", {{"ticket_id", talk["id"]}, {"message", std::to_string(i)}});
    EXPECT_EQ(LastOf(talk), "209") << "no letter is ever full";
}

TEST_F(HelpTest, GamesKeepAnswersUntilThereAreNewerOnes) {
    const auto stamp = [&] { return Ask("support.init", {{"language", "en"}})["faq"]["modified"].get<int64_t>(); };
    const int64_t first = stamp();
    EXPECT_GT(first, 0);
    EXPECT_EQ(stamp(), first);
    Write("en_away.json", "[]");
    fs::last_write_time(options.bundles + "/help/en_away.json",
                        fs::file_time_type::clock::now() - std::chrono::hours(99'999));
    EXPECT_GT(stamp(), first); // an older file, and newer all the same
    const std::string url = Ask("support.init", {{"language", "en"}})["faq"]["url"];
    EXPECT_EQ(url, client->url + "help/answers/en");
    EXPECT_EQ(client->Send("help/answers/en", "", {}, "GET").body, "[]");
    Write("de_away.json", "[{}]");
    EXPECT_EQ(client->Send("help/answers/de", "", {}, "GET").body, "[{}]");
    Write("de_away.json", R"([{"images": ["PICTURES/finch.png"]}])");
    EXPECT_EQ(client->Send("help/answers/de", "", {}, "GET").body,
              R"([{"images": [")" + client->url + R"(help/pictures/finch.png"]}])");
    EXPECT_EQ(client->Send("help/emoji/apple/1f600.png", "", {}, "GET").body, "png");
    for (const char* path : {"help/emoji/../../valley.db", "help/pictures/.png", "pages/nothing"})
        EXPECT_EQ(client->Send(path, "", {}, "GET").status, 404) << path;
    EXPECT_NE(client->Send("pages/privacy", "", {"Accept-Language: de"}, "GET").body.find("Tal"), std::string::npos);
}

TEST_F(HelpTest, WhoeverTypesTheHostsAddressReadsWhatThisIs) {
    const struct {
        const char *path, *languages;
        int status;
        const char* said;
    } cases[] = {{"", "nl,de;q=0.9,en;q=0.8", 200, "Ein Tal von Brookhollow"},
                 {"", "nl", 200, "A valley of Brookhollow"},
                 {"garden", "fr-CH, fr;q=0.9", 404, "Une vallée de Chantecombe"},
                 {"v2/nothing", "", 404, "A valley of Brookhollow"},
                 {"privacy", "", 200, "What the valley knows of you"}};
    for (const auto& [path, languages, status, said] : cases) {
        const auto answer = client->Send(
            path, "", {"Accept: text/html,*/*;q=0.8", "Accept-Language: " + std::string(languages)}, "GET");
        EXPECT_EQ(answer.status, status) << path;
        EXPECT_NE(answer.body.find(said), answer.body.npos) << path << answer.body;
    }
    EXPECT_EQ(client->Send("", "", {}, "GET").body, "") << "programs need no page";
}

// Also for whoever reads it without scripts, and in the direction of his language.
TEST_F(HelpTest, AnInvitationSaysHowToComeHere) {
    const std::string page = client->Send("pages/invitation?f=12&s=a1<b>&x='", "", {"Accept-Language: ar"}, "GET").body;
    EXPECT_NE(page.find("<html lang=AR dir=rtl>"), std::string::npos);
    EXPECT_NE(page.find(client->url + "pages/invitation?f=12</span>"), std::string::npos) << "and no more than fits";
    EXPECT_EQ(page.find("<b>"), std::string::npos);
    const std::string whole = client->Send("pages/invitation?f=12&s=a1", "", {}, "GET").body;
    EXPECT_NE(whole.find("--server <span class=server>" + client->url + "</span>"), std::string::npos);
    EXPECT_NE(whole.find("pages/invitation?f=12&#38;s=a1</span>'"), std::string::npos);
}
