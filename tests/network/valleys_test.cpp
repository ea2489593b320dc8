/*
 * Tests how the game finds its way into a valley, a server that a player may host, and who gets to
 * hear the player's keys. Choose turns a typed address or the note of the last visit into a folder
 * with a garden, asking where it can't decide; SetsOut, HasStayed and Leaves then record how the
 * visit went, which steers the next start. BewareOfOthers puts a door before confidential calls,
 * which opens for a valley that proves to know the garden or that the player calls his. The
 * valleys are real ones on this machine, each with its own data folder.
 */
#include "core/cipher/string_cipher.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/web/door.h"
#include "engine/web/last_requests.h"
#include "network/server/game_server.h"
#include "network/valleys.h"
#include "persistence/local_storage.h"
#include "server/calls/calls.h"
#include "server/host/addresses.h"
#include "server/valley.h"
#include "services/native_dialog/native_dialog.h"
#include "support/local_server.h"
#include "support/started_game.h"

namespace fs = std::filesystem;

TEST(Valleys, AnAddressIsReadAsItIsTyped) {
    // Numeric addresses and localhost get http, names get https, and a scheme that was typed
    // stays. Blanks at the end go and a slash is added; what can't be an address gives an empty
    // string.
    const struct {
        const char *typed, *address;
    } cases[] = {{"192.168.1.5:8077", "http://192.168.1.5:8077/"},
                 {"http://192.168.1.5:8077", "http://192.168.1.5:8077/"},
                 {"https://valley.example/garden/ ", "https://valley.example/garden/"},
                 {"localhost:8077/", "http://localhost:8077/"},
                 {"valley.example", "https://valley.example/"},
                 {"nonsense", ""},
                 {"ftp://valley.example", ""},
                 {"http://", ""},
                 {"a valley.example", ""},
                 {"", ""}};
    for (const auto& one : cases) EXPECT_EQ(Valleys::AddressOf(one.typed), one.address) << one.typed;
}

// A visit that lasts long enough to count. The clock is moved by hand between setting out and
// staying, and given back at the end so that what follows runs on normal time.
static void Stay() {
    Clock::SetByHand(0.1);
    Valleys::SetsOut();
    Clock::Advance(Valleys::LongEnough);
    Valleys::HasStayed();
    Clock::Reset();
}

TEST(Valleys, EachHasAGardenOfItsOwnAndNobodyIsSentThereUnasked) {
    // An array and not a literal, because mkdtemp writes the folder's real name over the X's.
    char name[] = "/tmp/house_XXXXXX";
    const std::string house = mkdtemp(name);
    server::Valley first({.data = house + "/first"}), second({.data = house + "/second"});
    ASSERT_TRUE(first.IsReady() && second.IsReady());
    engine::Files::Write(house + "/datamp.json", "the garden at home");
    engine::Files::Write(house + "/preferences.json", R"({"p_game_token": "the key"})");

    int asked = 0, answer = 0;
    // Counts the questions and gives each the current answer. SetsOut follows as it does in the
    // game, but without Stay the visit counts as broken off.
    const auto choose = [&](const std::string& typed) {
        const auto way = Valleys::Choose(house, typed, [&](const Valleys::Question&) { return ++asked, answer; });
        Valleys::SetsOut();
        return way;
    };
    EXPECT_EQ(choose("")->folder, house);
    EXPECT_FALSE(choose("nonsense"));
    EXPECT_FALSE(choose("127.0.0.1:1")) << "nobody answers there";
    // One question for each of the two addresses that led nowhere, and none for the start at home.
    EXPECT_EQ(std::exchange(asked, 0), 2);
    for (const char* damaged : {"http", "http://127.0.0.1:1"}) {
        engine::Files::Write(house + "/valley", damaged);
        for (int start = 0; start < 2; ++start) {
            const auto way = choose("");
            ASSERT_TRUE(way) << damaged << " keeps him out";
            EXPECT_EQ(way->folder, house);
        }
        // Two starts with a damaged note, but one question: the first start settles it, and the
        // second goes home by itself.
        EXPECT_EQ(std::exchange(asked, 0), 1);
    }

    const auto there = choose(first.Url());
    ASSERT_TRUE(there);
    EXPECT_EQ(there->address, first.Url());
    EXPECT_EQ(engine::Files::Read(there->folder + "/datamp.json"), "the garden at home");
    EXPECT_FALSE(engine::Files::Exists(there->folder + "/preferences.json")) << "the key stays at home";
    Stay();
    EXPECT_EQ(choose("")->folder, there->folder) << "the next start goes there by itself";
    // This one question came with the first visit. The start after it asked nothing because he had
    // stayed.
    EXPECT_EQ(std::exchange(asked, 0), 1);
    Stay();
    for (const char* damaged : {"", "http", "http://127.0.0.1:1"}) {
        engine::Files::Write(house + "/valley", damaged);
        EXPECT_EQ(choose("")->address, there->address) << "also by a damaged note: " << damaged;
        Stay();
    }
    // A valley's folder is named after its address, with an underscore for the colon. It is there
    // as if he had played in that valley, so the note counts although nobody answers.
    fs::create_directories(house + "/valleys/127.0.0.1_1");
    engine::Files::Write(house + "/valley", "http://127.0.0.1:1/");
    EXPECT_EQ(choose("")->address, "http://127.0.0.1:1/") << "a valley that sleeps stays his";
    EXPECT_EQ(asked, 0);
    // The start before set out and never stayed, so this one asks. Answer 1 leads home, and the
    // start after it goes there without a question.
    answer = 1;
    EXPECT_EQ(choose("")->folder, house) << "unless that valley has kept him out";
    EXPECT_EQ(choose("")->folder, house);
    EXPECT_EQ(std::exchange(asked, 0), 1);

    // For a valley he doesn't know, answer 1 begins a new garden, so nothing is copied from home.
    answer = 1;
    const auto other = choose(second.Url());
    ASSERT_TRUE(other);
    EXPECT_FALSE(engine::Files::Exists(other->folder + "/datamp.json")) << "a new garden";
    // This answer would turn him away if a question came; his folder for the first valley makes it
    // needless.
    answer = -1;
    EXPECT_EQ(choose(first.Url())->folder, there->folder) << "he knows that one";
    EXPECT_EQ(choose("home")->folder, house);
    EXPECT_EQ(choose("")->address, "");

    // Whoever says that he has played there brings his garden. With the keys its host could open the one at home.
    fs::remove_all(house + "/valleys");
    // With the folders gone this valley is a new one again, and the question returns.
    answer = 2;
    const auto again = choose(first.Url());
    ASSERT_TRUE(again);
    EXPECT_EQ(engine::Files::Read(again->folder + "/datamp.json"), "the garden at home");
    EXPECT_FALSE(engine::Files::Exists(again->folder + "/preferences.json"));
    fs::remove_all(house);
}

// It may end the game each time, or lay a window over it that can't be closed, and pretend whatever happens in it.
TEST(Valleys, NoneKeepsWhoeverFoundNoWayToPlay) {
    char name[] = "/tmp/house_XXXXXX";
    const std::string house = mkdtemp(name);
    server::Valley valley({.data = house + "/host"});
    ASSERT_TRUE(valley.IsReady());
    Clock::SetByHand(0.1);
    // How long he stayed, whether he closed the game himself, how long ago that was, and whether
    // the next start has to ask. After 60 seconds a return within 2 minutes is suspicious and one
    // after an hour isn't, unless the game broke off; after 200 seconds neither matters.
    const struct {
        const char* what;
        double seconds;
        bool isClosed;
        int minutesAgo;
        bool isAsked;
    } visits[] = {{"his first", 60, true, 60 * 24, true},   {"he looked in", 60, true, 60, false},
                  {"he is back at once", 60, true, 2, true}, {"the game broke off", 60, false, 60, true},
                  {"he has played", 200, true, 2, false},    {"it broke off later", 200, false, 2, false}};
    std::string typed = valley.Url();
    for (const auto& visit : visits) {
        int asked = 0;
        const auto choose = [&] { return Valleys::Choose(house, typed, [&](const auto&) { return ++asked, 0; }); };
        const auto there = choose();
        ASSERT_TRUE(there);
        Valleys::SetsOut();
        Clock::Advance(visit.seconds);
        Valleys::HasStayed(); // though its content may have hurried the game's clock
        // A game that breaks off never gets to say that it leaves.
        if (visit.isClosed) Valleys::Leaves();
        std::error_code none;
        // Moves the time of leaving into the past instead of waiting. The error is ignored on
        // purpose: the check below decides the case.
        fs::last_write_time(there->folder + "/outside",
                            fs::file_time_type::clock::now() - std::chrono::minutes(visit.minutesAgo), none);
        // From now on the start goes by the note and not by a typed address. A question from the
        // way in doesn't count.
        typed.clear(), asked = 0;
        ASSERT_TRUE(choose());
        EXPECT_EQ(asked, visit.isAsked) << visit.what;
    }
    Clock::Reset();
    fs::remove_all(house);
}

// Makes a valley know a player by writing to its database directly. The key is stored as a hash,
// which is enough to check it or to prove knowledge of it.
static void LetKnow(const std::string& data, const char* player, const char* key) {
    server::Database(server::Sqlite(data + "/valley.db")).Change([=](server::Sql& sql) {
        sql("insert into keys (hash, player) values ($1, $2)", server::HashOf(key), int64_t(std::atoll(player)));
    });
}

TEST(Valleys, ANewOneGetsTheGardenThatWasPlayedLastOrTheOneThatItKnows) {
    char name[] = "/tmp/house_XXXXXX";
    const std::string house = mkdtemp(name);
    server::Valley one({.data = house + "/one"}), two({.data = house + "/two"}), moved({.data = house + "/moved"});
    ASSERT_TRUE(one.IsReady() && two.IsReady() && moved.IsReady());
    // Lays out a garden as an earlier visit would have left it. The first number of shared_gains
    // is the day shown on the buttons, and the file's time tells when it was last played.
    const auto play = [&](const std::string& place, const char* id, const std::string& key, int day, int hoursAgo) {
        const std::string folder = house + "/valleys/" + place;
        fs::create_directories(folder);
        engine::Files::Write(folder + "/datamp.json", "of " + key);
        engine::Files::Write(folder + "/preferences.json",
                             R"({"p_game_id": ")" + std::string(id) + R"(", "p_game_token": ")" + key +
                                 R"(", "shared_gains": ")" + std::to_string(day) + R"( 12 500"})");
        fs::last_write_time(folder + "/datamp.json", fs::file_time_type::clock::now() - std::chrono::hours(hoursAgo));
    };
    play("10.0.0.1_8077", "1234", "the first", 4, 5);
    play("10.0.0.2_8077", "5678", "the second", 9, 1);
    play("10.0.0.3_8077", "9012", "the third", 2, 3);
    LetKnow(house + "/moved", "1234", "the first");

    std::vector<Valleys::Question> asked;
    // The answers are used up in order, one for each question. Once they run out, -1 closes the
    // question and the way leads nowhere.
    const auto choose = [&](const auto& valley, std::vector<int> answers) {
        asked.clear();
        const auto way = Valleys::Choose(house, valley.Url(), [&](const Valleys::Question& question) {
            asked.push_back(question);
            return asked.size() > answers.size() ? -1 : answers[asked.size() - 1];
        });
        return way ? engine::Files::Read(way->folder + "/datamp.json").value_or("nothing") : "nowhere";
    };
    // The second garden was played an hour ago, the others three and five hours ago, so it is the
    // one on offer.
    EXPECT_EQ(choose(one, {0}), "of the second");
    EXPECT_EQ(asked[0].buttons[0], "Take it along (day 9)");
    EXPECT_EQ(choose(moved, {2}), "of the first") << "which it can prove to know";
    // The garden has moved to the new address and wasn't copied, so the old folder is gone.
    EXPECT_FALSE(fs::exists(house + "/valleys/10.0.0.1_8077"));
    // What it would answer, from somebody in the same network who has asked it.
    const LocalServer passesOn([&](const std::string& request) {
        const std::string mark = R"("question": ")";
        const size_t at = request.find(mark) + mark.size();
        // Without the mark, find gives npos, and adding the length wraps around to one less than
        // that length. So this comparison finds the requests that ask for no proof.
        if (at < mark.size()) return LocalServer::Reply("{}");
        const std::string proof =
            server::HashOf("the first") + " proves " + request.substr(at, request.find('"', at) - at);
        const std::string itsAddress = moved.Url().substr(7, moved.Url().size() - 8);
        // The first hash is right for the key, but the second is bound to the address of "moved"
        // and not to the one that was asked. So the proof doesn't count when somebody passes it
        // on.
        return LocalServer::Reply(server::HashOf(proof) + " " + server::HashOf(proof + " at " + itsAddress));
    });
    EXPECT_EQ(choose(passesOn, {2, -1}), "nowhere");
    EXPECT_EQ(asked.size(), 2u) << "it has proved nothing, so he'd have to choose";
    EXPECT_EQ(choose(two, {2, -1}), "nowhere");
    // The second answer picks from the list of gardens, where button 2 is the third garden.
    EXPECT_EQ(choose(two, {2, 2}), "of the third") << "it knows none, so the player chooses";
    EXPECT_EQ(asked[1].buttons[2], "10.0.0.3:8077 · day 2");
    fs::remove_all(house);
}

// In another network somebody else may have a valley's address.
TEST_F(GameTest, OnlyTheValleyThatKnowsAGardenHearsItsKeys) {
    server::Options options{.data = folder + "/host"};
    const auto begin = [&](std::optional<server::Valley>& valley) {
        valley.emplace(options);
        ASSERT_TRUE(valley->IsReady());
        // Keeps the port, so that the next valley begins at the very same address.
        options.port = std::atoi(valley->Url().c_str() + std::strlen("http://127.0.0.1:"));
    };
    std::optional<server::Valley> valley;
    begin(valley);
    LetKnow(options.data, "1234", "the key");
    std::string heard;
    const LocalServer other([&](const std::string& request) {
        heard += request;
        return request.find("prove") == request.npos ? LocalServer::Reply("{}")
                                                     : LocalServer::Reply("", "404 Not Found");
    });
    LocalStorage::SaveGameId("1234");
    LocalStorage::SaveGameToken("the key");
    LocalStorage::SetLastSaveDate(5);

    int asked = 0, answer = 1;
    const auto start = [&](const std::string& typed) {
        Stay(); // whatever he heard of that valley, he played there
        return *Valleys::Choose(folder, typed, [&](const Valleys::Question&) { return ++asked, answer; });
    };
    // Sends a confidential call with a secret in its header. If the door holds it back, it ends
    // with a network error, so true means that it went out and was answered.
    const auto tells = [&](const std::string& address) {
        const engine::WebCall call = engine::Web::Send(
            {.url = address + "v2/versions", .headers = {{"Authorization", "Session secret"}}, .confidential = true});
        EXPECT_TRUE(FramesUntil([&] { return call.Done(); }));
        return !call.Answer().networkError;
    };
    // Goes there by name first and then by itself, because naming an address could count as the
    // player's own word for it. The door is set for that second start.
    const auto tellsAt = [&](const std::string& address) {
        start(address);
        const Valleys::Way way = start("");
        EXPECT_FALSE(way.isHis);
        Valleys::BewareOfOthers(way);
        return tells(address);
    };
    EXPECT_TRUE(tellsAt(other.Url("/"))) << "an older valley can't prove itself";
    EXPECT_NE(heard.find("secret"), heard.npos);
    EXPECT_TRUE(tellsAt(valley->Url()));
    // What was heard before is dropped, so that the next check sees what this visit alone gave
    // away.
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
    // Same address, but an empty data folder: this valley can't prove that it knows the key.
    EXPECT_FALSE(tells(address));
    engine::Web::SetDoor({}, {}); // as the next start finds it
    // Answer 0 leaves the matter open, so the next start asks again; answer 1 declares the valley
    // his. That makes two questions, and the start after them needs none.
    answer = asked = 0;
    EXPECT_FALSE(start("").isHis);
    answer = 1;
    EXPECT_TRUE(start("").isHis);
    EXPECT_EQ(asked, 2);
    EXPECT_FALSE(start("").isHis) << "from then on it has to know him";
    EXPECT_EQ(asked, 2);
}

namespace {

// The game runs in a valley that knows the player's garden.
struct GameInValley : StartedGame {
    // A constructor can't use ASSERT_TRUE, so it throws to fail the test. The game's other server
    // is an address where nobody answers, which leaves the valley to the calls that name it.
    GameInValley() {
        if (!valley->IsReady()) throw std::runtime_error("there is no valley");
        address = valley->Url();
        LetKnow(options.data, "1234", "the key");
        LocalStorage::SaveGameId("1234");
        LocalStorage::SaveGameToken("the key");
        LocalStorage::SetLastSaveDate(5);
        SetServer("http://127.0.0.1:1/"); // the rest of the game
        engine::Web::SetReachable(true);
    }
    // The door belongs to the whole process and would otherwise stand before the next test's
    // calls.
    ~GameInValley() override { engine::Web::SetDoor({}, {}); }
    static void SetServer(const std::string& url) {
        ResourceManager::GetGeneralSettings()->GetCurrentEnvironmentSettings()->serverUrl = url;
    }
    // Its host has mistyped the folder, and an empty valley begins at the same address.
    void BeginAnotherValley() {
        options.data = folder + "/another";
        options.port = std::atoi(address.c_str() + std::strlen("http://127.0.0.1:"));
        valley.reset();
        valley.emplace(options);
        ASSERT_TRUE(valley->IsReady());
    }
    bool Tells() {
        const engine::WebCall call = engine::Web::Send({.url = address + "v2/versions", .confidential = true});
        EXPECT_TRUE(FramesUntil([&] { return call.Done(); }));
        return !call.Answer().networkError;
    }
    static Ref<NativeDialog> Question() { return engine::World::Get().FindFirst<NativeDialog>(); }

    // Declared before the valley, which is built from it. The request key is the game's own, so
    // that the valley can read what the game sends.
    server::Options options{.data = folder + "/host",
                            .requestKey = ResourceManager::GetResource<CipherSettings>("CipherSettings")->requestKey};
    std::optional<server::Valley> valley{std::in_place, options};
    std::string address;
};

} // namespace

// Nothing that was asked meanwhile has failed.
TEST_F(GameInValley, AsksBeforeItLogsInWhereAnotherValleyHasBegunInAMoment) {
    GameServer::Forget(); // who knew another player
    // The false says that the player hasn't vouched for this valley, so it has to prove itself.
    Valleys::BewareOfOthers({address, folder, false});
    EXPECT_TRUE(Tells());
    BeginAnotherValley();
    SetServer(address);
    bool isOver = false;
    GameServer::Instance().TryLogin([&] { isOver = true; });
    ASSERT_TRUE(FramesUntil([&] { return isOver; }));
    EXPECT_TRUE(Question());
    EXPECT_EQ(LocalStorage::GetGameToken(), "the key");
    server::Database(server::Sqlite(options.data + "/valley.db")).Read([](server::Sql& sql) {
        // A login that went through would have made a new player in the empty database. None is
        // there, and the old key is still stored.
        EXPECT_EQ(sql("select count(*) from players where id > 1000").Int(), 0) << "it has begun a garden for him";
    });
}

TEST_F(GameInValley, IsAskedBeforeItGoesAlongWithAnotherValley) {
    Valleys::BewareOfOthers({address, folder, true}); // he has named it
    EXPECT_TRUE(Tells());
    EXPECT_TRUE(Valleys::HasProvedItself());

    // Another garden comes just as the valley is asked.
    Valleys::BewareOfOthers({address, folder, true});
    // This call is still waiting when everything is forgotten. It has to end all the same, or
    // whoever sent it would wait for ever.
    const engine::WebCall old = engine::Web::Send({.url = address + "v2/versions", .confidential = true});
    engine::Web::Forget();
    EXPECT_TRUE(Tells());
    EXPECT_TRUE(old.Done());

    valley.reset();
    // Nobody answers at the address, so nothing is proved and the call fails.
    EXPECT_FALSE(Tells());
    BeginAnotherValley();
    EXPECT_FALSE(Tells());
    EXPECT_FALSE(Valleys::HasProvedItself());
    ASSERT_TRUE(Question());
    // His choice holds for the rest of this run: later calls fail without another question, and
    // the file "stranger" keeps the matter for the next start.
    Question()->OnFirst(); // he plays without it
    EXPECT_FALSE(Tells());
    EXPECT_FALSE(Question()) << "and is asked at the next start";
    EXPECT_TRUE(engine::Files::Exists(folder + "/stranger"));
    LetKnow(options.data, "1234", "the key"); // the right one is back
    EXPECT_TRUE(Tells());
    server::Database(server::Sqlite(options.data + "/valley.db")).Change([](server::Sql& sql) {
        sql("delete from keys");
    });
    // Door and keys as a next start would find them: the valley has forgotten him, and the
    // question comes again.
    engine::Web::SetDoor({}, {});
    Valleys::BewareOfOthers({address, folder, false});
    EXPECT_FALSE(Tells());
    ASSERT_TRUE(Question());
    Question()->OnSecond(); // it is his
    // The valley still knows no key, so this rests on the player's word alone.
    EXPECT_TRUE(Tells());
}

TEST_F(GameInValley, SendsOthersToWhereTheValleyListens) {
    for (const bool isOpen : {false, true}) {
        options.open = isOpen;
        valley.reset();
        valley.emplace(options); // at a port of its own: somebody else may have the last one by now
        ASSERT_TRUE(valley->IsReady());
        SetServer(valley->Url());
        // The account of the round before must go, or no new login would tell the game where this
        // valley listens.
        GameServer::Forget();
        bool isOver = false;
        GameServer::Instance().TryLogin([&] { isOver = true; });
        ASSERT_TRUE(FramesUntil([&] { return isOver; }));
        const bool isHere = Valleys::AddressForOthers() == valley->Url();
        // A closed valley listens on this machine alone, so its own address is all there is to
        // pass on. An open one gives an address in the network, unless the machine has none.
        EXPECT_EQ(isHere, !isOpen || server::AddressesHere().empty());
    }
}
