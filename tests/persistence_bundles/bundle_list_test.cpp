/*
 * Checks how the list of bundles is read, validated, stored and chosen. The first half feeds JSON
 * straight to a storage and looks at the resulting versions, addresses and flags through the
 * loader or the storage itself. The second half runs GetBundleList, partly against a small local
 * server, and finds out which list won: the server's, the last one saved or the shipped one.
 * BundleVersion, the sum of the listed versions, mostly serves there as the mark of the winner, so
 * competing lists are given different sums.
 */
#include "support/bundles_test.h"

#include "engine/base/log.h"
#include "network/backend/server.h"
#include "persistence/bundles/bundle_cache.h"
#include "persistence/bundles/bundles_storage.h"
#include "ui/windows/ui_main_controller.h"

#include <future>

// The crc of a list entry is written as 32 hex digits; a shorter one makes the whole list
// unreadable.
struct BundleListTest : BundlesTest {
    const std::string hash = "00112233445566778899aabbccddeeff";
};

TEST_F(BundleListTest, ReadsBothFormsOfEntries) {
    SetServer("https://garden.example/");
    // An entry is an object or, as for "old", a bare version number. Surplus fields such as "qa"
    // and "new" don't spoil the list.
    EXPECT_TRUE(
        storage->ReadBundlesJson(R"({"time":1,"data":{"more":[{}],"main":{"base_ui":{"v":57,"fs":1234,"crc":")" + hash +
                                 R"(","isExist":true,"qa":4,"new":{}},"old":12}}})"));
    const BundleParams& ui = loader->GetServerBundleParams("base_ui");
    EXPECT_EQ(ui.url, "https://garden.example/v2-bundles/android/gv3/v57/base_ui.bundle");
    // The 3 of gv3 stands in front of the version: 3 * 10000 + 57.
    EXPECT_EQ(ui.fullVersion, 30057);
    EXPECT_EQ(ui.filesize, 1234);
    EXPECT_EQ(ui.hash.Text(), hash);
    EXPECT_TRUE(ui.isExist);
    EXPECT_EQ(loader->GetBundleFullVersion("old"), 30012);
    // A bare number carries no hash, so the default one is reported.
    EXPECT_EQ(loader->GetBundleCrc("old"), BundleHash());
    EXPECT_EQ(loader->BundleVersion(), 57 + 12);
}

TEST_F(BundleListTest, AListThatCantBeReadChangesNothing) {
    const std::string good = List(R"("base_ui":5)");
    ASSERT_TRUE(storage->SaveBundlesList(good));
    const std::string file = folder + "/data/bundles_gv3.json";
    // In turn: no JSON, no main, main as an array, a version of 0, two versions that fit an int
    // but whose sum doesn't, a version that would turn into 1 if cut to 32 bits, an object without
    // its crc, a crc that is too short, and a text broken off after 20 characters. Where "a" is
    // fine by itself, the faulty "b" still spoils the whole list.
    for (const std::string& bad : {
             std::string("<html>gateway</html>"),
             std::string(R"({"data":{}})"),
             std::string(R"({"data":{"main":[]}})"),
             List(R"("a":1,"b":0)"),
             List(R"("a":2147483647,"b":2147483647)"),
             List(R"("a":-4294967295)"),
             List(R"("a":1,"b":{"v":2})"),
             List(R"("a":1,"b":{"v":2,"crc":"12"})"),
             List(R"("a":1)").substr(0, 20),
         }) {
        engine::ExpectedErrors errors;
        EXPECT_FALSE(storage->SaveBundlesList(bad)) << bad;
        EXPECT_TRUE(errors.Contains("Exception reading bundles json ")) << bad;
        // Neither the stored file nor the list in memory may change, or one bad answer would cost
        // the game its last good list.
        EXPECT_EQ(engine::Files::Read(file), good);
        EXPECT_EQ(loader->GetServerBundlesNames(), std::vector<std::string>{"base_ui"});
    }
    // An empty text and a list without bundles are refused as well, and the stored file stays.
    EXPECT_FALSE(storage->SaveBundlesList(""));
    EXPECT_FALSE(storage->SaveBundlesList(List("")));
    EXPECT_EQ(engine::Files::Read(file), good);
}

TEST_F(BundleListTest, AListApartHasItsOwnFile) {
    SetServer("https://garden.example/");
    // The second argument, 4, shows up in the file name and in the gv4 part of the addresses.
    BundlesStorage list(folder + "/lists", 4);
    {
        engine::ExpectedErrors errors;
        EXPECT_FALSE(list.LoadFromFile());
        EXPECT_TRUE(errors.Contains("Bundles 4 file not exists, at path " + folder + "/lists/bundles_4.json"));
    }
    // Numbers and flags may come as strings. Of the two extra scenes just the pond has an entry in
    // main.
    EXPECT_TRUE(list.SaveToFile(R"({"data":{"extra":{"pond":{"s":true,"sn":"Pond"},"sea":{"s":true,"sn":"Sea"}},
        "main":{"ui":12,"pond":{"v":"3","fs":"250","crc":")" +
                                hash + R"(","isExist":"False"}}}})"));
    EXPECT_TRUE(list.LoadFromFile());
    // The flag set here goes over the "False" from the file, and adding "ui" again must leave its
    // version at 12.
    list.ExistBundleParams("pond", true);
    list.AddBundleParams({"ui"}); // is listed already
    ASSERT_EQ(list.AdditionalBundles.size(), 1u) << "the sea isn't listed";
    EXPECT_EQ(list.AdditionalBundles[0].sceneName, "Pond");

    BundlesStorage copy("", 4);
    // The round trip has to keep hashes, sizes and the flag changed above; the address of "ui"
    // shows that version 12 came through.
    EXPECT_TRUE(copy.Deserialize(list.Serialize()));
    EXPECT_EQ(copy.GetBundleParams("ui").url, "https://garden.example/v2-bundles/android/gv4/v12/ui.bundle");
    EXPECT_EQ(copy.GetBundleParams("ui").fullVersion, 400'012);
    EXPECT_TRUE(copy.EqualCRC("pond", *BundleHash::Parse(hash)) && copy.GetBundleParams("pond").isExist);
    EXPECT_EQ(copy.GetBundleParams("pond").filesize, 250);

    engine::ExpectedErrors errors;
    // A failed read leaves what the copy held before.
    EXPECT_FALSE(copy.Deserialize(R"({"status":"ok"})"));
    EXPECT_TRUE(errors.Contains("Exception reading bundles json ") && copy.IsContainsBundle("ui"));
}

TEST_F(BundleListTest, KeysThatLeadElsewhereAreRefused) {
    // Bad keys are dropped one by one and the list is still accepted, unlike a bad version, which
    // spoils it. Path separators, parent folders, control characters and empty names go; ~ and ^
    // stay, since they mark the variants of a name.
    EXPECT_TRUE(storage->ReadBundlesJson(List(R"("../save":1,"a/b":1,"..":1,"a\\b":1,"a\u0001":1,"":1,"ok~hd^1":1)")));
    EXPECT_EQ(loader->GetServerBundlesNames(), std::vector<std::string>{"ok~hd^1"});
}

TEST_F(BundleListTest, AShippedCopyCountsWhenItIsTheListedVersion) {
    const std::string other(32, '1');
    const auto list = [](const std::string& itsHash, const char* newer) {
        // Doubled braces are literal ones for Format; {0} becomes the hash and {1} the source of
        // "newer".
        return List(engine::Format(R"("same":{{"v":1,"fs":10,"crc":"00112233445566778899aabbccddeeff"}},
            "drawn_elsewhere":{{"v":1,"fs":10,"crc":"{0}","source":"roses"}},
            "newer":{{"v":2,"fs":10,"crc":"{0}","source":"{1}"}})",
                                   itsHash, newer));
    };
    // The shipped files are at version 1. For "same" the listed hash matches. For
    // "drawn_elsewhere" it differs, but the source, roses, is the same in both lists, and that is
    // enough. For "newer" the listed version is 2 and the source has changed to tulips, so its
    // shipped copy doesn't count.
    ShipList({{"same", 1, hash}, {"drawn_elsewhere", 1, other}, {"newer", 1, other}}, list(other, "roses"));
    storage->ReadBundlesJson(list(hash, "tulips"));
    EXPECT_TRUE(loader->GetBundleParams("same").isStreamingAssets);
    EXPECT_TRUE(loader->GetBundleParams("drawn_elsewhere").isStreamingAssets);
    // A shipped bundle is addressed by its bare file name instead of an address on the server.
    EXPECT_EQ(loader->GetBundleParams("same").url, "same.bundle");
    EXPECT_FALSE(loader->GetBundleParams("newer").isStreamingAssets);
    EXPECT_FALSE(loader->IsServerBundlesOutdated());
}

TEST_F(BundleListTest, KnowsAnOutdatedList) {
    // The list is outdated when it names a lower version than the shipped one, 57 against 60, or
    // when it lacks a shipped bundle, as in the row that lists "b" while "a" is shipped. A list
    // that is ahead, 57 against 56, is fine.
    const struct {
        const char* shippedHash;
        int shippedVersion;
        const char* list;
        bool isOutdated;
    } cases[] = {
        {"", 57, R"("a":57)", false},
        {"", 60, R"("a":57)", true},
        {"", 56, R"("a":57)", false},
        {"", 1, R"("b":57)", true},
        {"22222222222222222222222222222222", 57, R"("a":57)", true}, // another build under the same number
    };
    for (const auto& each : cases) {
        ShipList({{"a", each.shippedVersion, each.shippedHash}});
        storage->ReadBundlesJson(List(each.list));
        EXPECT_EQ(loader->IsServerBundlesOutdated(), each.isOutdated) << each.list << " " << each.shippedVersion;
    }
}

TEST_F(BundleListTest, NamesCarryTheVariantsThatTheirInfoAsksFor) {
    // The settings are shared, and AppendBundleVariants goes by their present values, so the
    // changes below take effect at once.
    const Ref<GeneralSettings> settings = ResourceManager::GetGeneralSettings();
    settings->graphicsQuality = GeneralSettings::GraphicsQuality::ForceHD;
    EXPECT_EQ(loader->AppendBundleVariants("sharp"), "sharp~hd");
    settings->graphicsQuality = GeneralSettings::GraphicsQuality::ForceSD;
    settings->compressionVariant = CompressionVariant::ASTC;
    // Quality comes first, marked by ~, then compression, marked by ^. A bundle gets just the
    // parts its info asks for: "packed" has no quality part, and "plain" has neither.
    EXPECT_EQ(loader->AppendBundleVariants("sharp"), "sharp~sd^1");
    EXPECT_EQ(loader->AppendBundleVariants("packed"), "packed^1");
    EXPECT_EQ(loader->AppendBundleVariants("sea"), "sea^1");
    EXPECT_EQ(loader->AppendBundleVariants("plain"), "plain");
    EXPECT_EQ(loader->AppendBundleVariants("unknown"), "unknown");
}

// ---- Where the list comes from

struct BundleListFetchTest : BundleListTest {
    BundleListFetchTest() {
        server = Server::CreateInstance(true);
        Clock::SetScale(0.01); // no faster than real time, as the server is real
    }
    // True when a list is in place.
    bool Fetch() {
        // Shared, as the answer may come after FramesUntil has given up and this function has
        // returned; a reference to a local would then dangle.
        auto done = std::make_shared<bool>(false);
        server->GetBundleList([done] { *done = true; });
        return FramesUntil([&] { return *done; });
    }
    Ref<Server> server;
};

TEST_F(BundleListFetchTest, TakesTheServersAndKeepsIt) {
    std::string asked;
    LocalServer local([&](const std::string& request) {
        // Keeps the method and the path of the request line.
        asked = request.substr(0, request.find(" HTTP"));
        return LocalServer::Reply(List(R"("fresh":9)"));
    });
    SetServer(local.Url("/"));
    ASSERT_TRUE(Fetch());
    EXPECT_EQ(asked, "GET /v2/bundles_v3//android/3");
    EXPECT_EQ(loader->GetServerBundlesNames(), std::vector<std::string>{"fresh"});
    // The answer is stored as it came, ready for a start without the server.
    EXPECT_EQ(engine::Files::Read(folder + "/data/bundles_gv3.json"), List(R"("fresh":9)"));
}

TEST_F(BundleListFetchTest, ContentIsNeverOlderThanTheGame) {
    std::string answer;
    LocalServer local([&](const std::string&) { return LocalServer::Reply(answer); });
    SetServer(local.Url("/"));
    const std::string shipped = List(R"("a":4,"b":4)");
    ShipList({{"a", 4, ""}, {"b", 4, ""}}, shipped);
    // The shipped list sums up to 8. The first answer gives 5 + 4 = 9 and is taken. The second has
    // a larger sum, 3 + 9 = 12, but its "a" is older than the shipped 4; the third lacks "b". Both
    // give way to the shipped list, so the comparison goes bundle by bundle and not by the sum.
    for (const auto& [handedOut, sum] :
         {std::pair(R"("a":5,"b":4)", 9), std::pair(R"("a":3,"b":9)", 8), std::pair(R"("a":9)", 8)}) {
        answer = List(handedOut);
        ASSERT_TRUE(Fetch());
        EXPECT_EQ(loader->BundleVersion(), sum) << handedOut;
    }
    // Puts a program field in front by cutting the opening brace off the list. Its versions, 5 and
    // 5, would win otherwise.
    answer = R"({"program":"another",)" + List(R"("a":5,"b":5)").substr(1);
    ASSERT_TRUE(Fetch());
    EXPECT_EQ(loader->BundleVersion(), 8) << "it may name what this game doesn't know";
}

TEST_F(BundleListFetchTest, StartsWithoutAnyServer) {
    ShipList({{"a", 2, ""}}, List(R"("a":2)"));
    // Nothing has been saved yet, so the shipped list is the one left.
    ASSERT_TRUE(Fetch());
    EXPECT_EQ(loader->BundleVersion(), 2);

    // The last list of the server goes before the shipped one, unless that is newer.
    ASSERT_TRUE(storage->SaveBundlesList(List(R"("a":3)")));
    ASSERT_TRUE(Fetch());
    EXPECT_EQ(loader->BundleVersion(), 3);
    ASSERT_TRUE(storage->SaveBundlesList(List(R"("a":1)")));
    ASSERT_TRUE(Fetch());
    EXPECT_EQ(loader->BundleVersion(), 2);
}

TEST_F(BundleListFetchTest, AListWhoseBundlesNeverCameGivesWayToTheShippedOne) {
    // Without the first bundle no game starts; the other may come when its room is opened.
    const auto list = [](int version, const std::string& content) {
        return List(Entry("settings", version, content) + "," + Entry("room", version, content));
    };
    const std::string old = BundleHash::Of("old").Text();
    ShipList({{"settings", 2, old}, {"room", 2, old}}, list(2, "old"));
    // The saved list sums up to 6 and the shipped one to 4. The saved one is newer, but its
    // "settings" bundle is neither in the cache nor shipped in that version, and no server can
    // send it.
    ASSERT_TRUE(storage->SaveBundlesList(list(3, "new")));
    ASSERT_TRUE(Fetch());
    EXPECT_EQ(loader->BundleVersion(), 4);

    // The player's save says that a list with the sum 6 was in use, so falling back to 4 is a step
    // back that the dialog has to announce.
    storage->SavesData()->bundleVersion = 6;
    engine::ExpectedErrors errors; // the other bundles that each start needs aren't listed
    const Ref<UIMainController> windows = UIMainController::CreateInstance(true);
    const Ref<BaseDialog> message = SceneObject::Create("LostConnectionDialog")->Add<BaseDialog>();
    message->nameId = "LostConnectionDialog";
    windows->AddWindow(message);
    // Port 1 of this machine stands for a server that can't be reached.
    for (const char* address : {"", "http://127.0.0.1:1/"}) {
        SCOPED_TRACE(address);
        SetServer(address);
        // Saved anew in each round, so that there is a newer list to be turned down.
        ASSERT_TRUE(storage->SaveBundlesList(list(3, "new")));
        bool done = false;
        server->GetBundleList([&] { done = true; });
        // The dialog opens after the choice is made: the shipped list is in place by then. Closing
        // it has to let the start go on, or done would stay false.
        ASSERT_TRUE(FramesUntil([&] { return message->IsOpened(); })) << "who has played with them is told";
        EXPECT_EQ(loader->BundleVersion(), 4);
        message->Close();
        EXPECT_TRUE(FramesUntil([&] { return done; }));
    }

    ASSERT_TRUE(storage->SaveBundlesList(list(3, "new")));
    // Needs the list saved first, as the params have to be those of version 3. "room" is still
    // absent, but a start can do without it.
    ASSERT_TRUE(BundleCache::Keep("settings", loader->GetBundleParams("settings"), "new"));
    ASSERT_TRUE(Fetch());
    EXPECT_EQ(loader->BundleVersion(), 6) << "what a start needs is here";
}

TEST_F(BundleListFetchTest, AnAnswerThatIsNoListFallsBackToo) {
    ShipList({{"a", 2, ""}}, List(R"("a":2)"));
    // Made by the same Reply as a good list, so just the reading of the body can tell that this is
    // none.
    LocalServer local([](const std::string&) { return LocalServer::Reply("<html>Please log in</html>"); });
    SetServer(local.Url("/"));
    engine::ExpectedErrors errors;
    ASSERT_TRUE(Fetch());
    EXPECT_EQ(loader->BundleVersion(), 2);
    EXPECT_TRUE(errors.Contains("Exception reading bundles json "));
}

TEST_F(BundleListFetchTest, DoesntWaitForASilentServer) {
    ShipList({{"a", 2, ""}}, List(R"("a":2)"));
    std::promise<void> over;
    LocalServer local([&](const std::string&) {
        // Holds the reply back until the test sets the promise. A promise hands out its future
        // once, so this handler can serve a single request.
        over.get_future().wait();
        return LocalServer::Reply(List(R"("a":3)"));
    });
    SetServer(local.Url("/"));
    const double start = Clock::Now();
    // EXPECT and not ASSERT: leaving the test here would skip set_value, and the handler would go
    // on waiting.
    EXPECT_TRUE(Fetch());
    // The wait is given up after about one second, between 0.7 and 1.3.
    EXPECT_NEAR(Clock::Now() - start, 1, 0.3);
    EXPECT_EQ(loader->BundleVersion(), 2);

    // What it says at last counts from the next start on.
    over.set_value();
    const std::string file = folder + "/data/bundles_gv3.json";
    // The late list reaches the file while the one in memory stays, so the versions don't change
    // under a running game.
    EXPECT_TRUE(FramesUntil([&] { return engine::Files::Read(file) == List(R"("a":3)"); }));
    EXPECT_EQ(loader->BundleVersion(), 2);
}
