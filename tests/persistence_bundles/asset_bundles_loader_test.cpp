/*
 * Runs the asset bundle loader against a local server and checks what is downloaded, kept, refused
 * and asked for again. A test lists bundles, offers files for them, calls Load and runs frames
 * until the result is there. The callbacks of Load end up in answers, the loader's own event in
 * loaded, and the server counts its requests, which tells a download from a cached or shipped
 * copy. The server's handler shares offered and requests with the test, hence the mutex.
 */
#include "support/bundles_test.h"

#include "data/language/font_textures_loader.h"
#include "data/language/localization_utils.h"
#include "engine/base/log.h"
#include "persistence/bundles/bundle_cache.h"
#include "support/damage.h"
#include "support/zip.h"
#include "ui/windows/type_message.h"
#include "ui/windows/ui_main_controller.h"

#include <fstream>
#include <future>
#include <gmock/gmock.h>
#include <mutex>

// Bundles with one text each, on a server that counts what is asked of it.
struct LoaderTest : BundlesTest {
    LoaderTest() {
        SetServer(server.Url("/"));
        loader->OnAssetBundleLoad.Add([this](std::string name) { loaded.push_back(name); });
    }
    static std::string File(const std::string& text) { return ZipOf("note.txt", text); }
    // Lists each bundle with an entry made from the very file that is offered, so that it passes
    // the check. A test that wants a mismatch calls Offer again afterwards. The text in each file
    // is the bundle's name, so Note("a") gives "a".
    void ListBundles(const std::vector<std::string>& names) {
        std::string entries;
        for (const std::string& name : names) {
            if (!entries.empty()) entries += ",";
            entries += Entry(name, 1, File(name));
            Offer(name, File(name));
        }
        ASSERT_TRUE(storage->ReadBundlesJson(List(entries)));
    }
    void Offer(const std::string& name, const std::string& file) {
        const std::lock_guard lock(mutex);
        offered["/v2-bundles/android/gv3/v1/" + name + ".bundle"] = file;
    }
    void Load(const std::string& name, bool necessary = false) {
        // Each callback leaves one mark: "a+" when bundle a was loaded, "a-" when it failed.
        loader->LoadAssetBundle(
            name, necessary, [this, name](bool isLoaded) { answers.push_back(name + (isLoaded ? "+" : "-")); },
            BundleLoadType::Resources);
    }
    // Gives "none" both for a bundle that isn't loaded and for one without the note.
    std::string Note(const std::string& bundle) {
        const auto note = loader->GetBundleAssetByName<engine::TextAsset>(bundle, "note", false);
        return note ? note->Text() : "none";
    }
    int Requests() {
        const std::lock_guard lock(mutex);
        return requests;
    }

    std::mutex mutex;
    std::map<std::string, std::string> offered;
    int requests = 0;
    std::vector<std::string> answers, loaded;
    // Stands last among the members, so it is destroyed first, while the mutex and the maps that
    // its handler uses still exist.
    LocalServer server{[this](const std::string& request) {
        const std::lock_guard lock(mutex);
        ++requests;
        // Cuts the path out of the request line: it begins after the four characters of "GET " and
        // ends before " HTTP". For a.bundle the find gives 39, so 35 characters are taken.
        const auto found = offered.find(request.substr(4, request.find(" HTTP") - 4));
        return found == offered.end() ? LocalServer::Reply("", "404 Not Found") : LocalServer::Reply(found->second);
    }};
};

TEST_F(LoaderTest, DownloadsOnceAndKeepsIt) {
    ListBundles({"a"});
    EXPECT_FALSE(loader->IsBundleCached("a"));
    EXPECT_EQ(Note("a"), "none");
    Load("a");
    Load("a"); // on its way: nobody hears of this one
    EXPECT_TRUE(loader->IsAssetBundleLoading("a"));
    ASSERT_TRUE(FramesUntil([&] { return loader->IsAssetBundleLoaded("a"); }));
    EXPECT_EQ(Note("a"), "a");
    EXPECT_EQ(answers, std::vector<std::string>{"a+"});
    EXPECT_EQ(loaded, std::vector<std::string>{"a"});
    EXPECT_EQ(loader->GeBundleLoadingProgress("a"), 1);

    // Unloading drops the bundle from memory but leaves its file. The next Load is served from
    // that file, so the count of requests stays at 1.
    loader->UnloadAssetBundle("a", true);
    EXPECT_EQ(Note("a"), "none");
    EXPECT_TRUE(loader->IsBundleCached("a"));
    Load("a");
    ASSERT_TRUE(FramesUntil([&] { return loader->IsAssetBundleLoaded("a"); }));
    EXPECT_EQ(Requests(), 1);
}

// What any valley hands out may name all classes of a player's game: none of them writes into the project.
TEST_F(LoaderTest, NoBundleBringsTheAuthorsTools) {
    // Tries three ways to a component: as an element, by the attribute with, and through like,
    // which takes in a shipped part that has a Workshop.
    const std::string file = ZipOf("Trap.xml", R"(<layout><HOConfigCreator levelId="2"/><Image with="Renamer"/>
        <Object like="builtin/parts/bench"/></layout>)");
    Offer("a", file);
    ASSERT_TRUE(storage->ReadBundlesJson(List(Entry("a", 1, file))));
    Load("a");
    ASSERT_TRUE(FramesUntil([&] { return loader->IsAssetBundleLoaded("a"); }));
    engine::ExpectedErrors errors;
    // The unknown components are reported, but the layout itself still has to load.
    ASSERT_TRUE(loader->GetBundleAssetByName<engine::Layout>("a", "Trap"));
    EXPECT_TRUE(errors.Contains("a/Trap.xml:1: there is no component HOConfigCreator"));
    EXPECT_TRUE(errors.Contains("a/Trap.xml:1: there is no component Renamer"));
    EXPECT_TRUE(errors.Contains("there is no component Workshop")) << "nor by way of what was shipped";
}

TEST_F(LoaderTest, ANewerVersionTakesTheOldOnesPlace) {
    ListBundles({"a"});
    Load("a");
    ASSERT_TRUE(FramesUntil([&] { return loader->IsAssetBundleLoaded("a"); }));
    loader->UnloadAssetBundle("a", true);
    Offer("a", File("new"));
    // The version number stays 1 and only the content differs, so the loader has to notice the
    // change by what the entry says of the content.
    storage->ReadBundlesJson(List(Entry("a", 1, File("new"))));
    Load("a");
    ASSERT_TRUE(FramesUntil([&] { return loader->IsAssetBundleLoaded("a"); }));
    EXPECT_EQ(Note("a"), "new");
    // Two files are those of a single version, so the old one must have been removed.
    EXPECT_EQ(engine::Files::List(folder + "/data/bundles/a").size(), 2u) << "the file, and when it was found whole";
}

TEST_F(LoaderTest, ADamagedFileIsLoadedAnew) {
    ListBundles({"a"});
    Load("a");
    ASSERT_TRUE(FramesUntil([&] { return loader->IsAssetBundleLoaded("a"); }));
    loader->UnloadAssetBundle("a", true);
    const std::string file = BundleCache::PathOf("a", loader->GetBundleParams("a"));
    std::string damaged = File("a");
    // One flipped bit leaves the size as it was, so only a check of the content can find it.
    damaged[40] ^= 1;
    std::ofstream(file) << damaged;
    EXPECT_FALSE(loader->IsBundleCached("a"));
    Load("a");
    ASSERT_TRUE(FramesUntil([&] { return loader->IsAssetBundleLoaded("a"); }));
    EXPECT_EQ(Note("a"), "a");
    // One request for the first download and one for the replacement.
    EXPECT_EQ(Requests(), 2);
}

// The bundle that was downloaded, the note that it was found whole, and the list of all: whatever happens to one of
// them, nothing damaged is opened, and the game starts with what is shipped.
TEST_F(LoaderTest, NoDamageIsEverOpened) {
    ListBundles({"a"});
    Ship("a/note.txt", "shipped");
    const std::string list = List(Entry("a", 1, File("a")));
    // The shipped list names an older version, 0. It is what the game can fall back on when the
    // stored list or the downloaded bundle is no good.
    ShipList({{"a", 0, BundleHash::Of("older").Text()}}, List(Entry("a", 0, "older")));
    ASSERT_TRUE(storage->SaveBundlesList(list));
    Load("a");
    ASSERT_TRUE(FramesUntil([&] { return loader->IsAssetBundleLoaded("a"); }));
    loader->UnloadAssetBundle("a", true);

    const std::string bundle = BundleCache::PathOf("a", loader->GetBundleParams("a"));
    const std::string files[] = {bundle, bundle + ".whole", folder + "/data/" + storage->GetBundlesFileName()};
    std::map<std::string, std::string> good;
    for (const std::string& file : files) good[file] = *engine::Files::Read(file);
    // The time that belongs to the note of the bundle having been found whole. It is needed below,
    // since rewriting a file gives it a new time.
    const auto written = std::filesystem::last_write_time(bundle);
    Damage damage;
    SCOPED_TRACE(damage.seed);
    for (int round = 0; round < 3 * Damage::Rounds(); ++round) {
        // Three rounds in a row hit the same file: 0 to 2 the bundle, 3 to 5 the note, 6 to 8 the
        // list, and round 9 begins with the bundle again. The threefold number of rounds makes up
        // for the three files.
        const std::string& damaged = files[round / 3 % 3];
        SCOPED_TRACE(damaged);
        for (const auto& [file, content] : good)
            std::ofstream(file) << (file == damaged ? damage.To(content) : content);
        // An intact bundle gets its old time back, so that it fits the note again. A damaged one
        // gets a later time, different in each round: 10 seconds later in round 9, for instance.
        // So no earlier finding can be taken to hold for it.
        std::filesystem::last_write_time(bundle, written + std::chrono::seconds(damaged == bundle ? 1 + round : 0));
        engine::ExpectedErrors errors;
        ASSERT_TRUE(storage->ReadStoredBundlesList());
        ASSERT_TRUE(loader->IsListedContentHere());
        // Either the shipped copy is chosen, or the downloaded file must be cached and equal to
        // the good one byte for byte.
        if (!loader->GetBundleParams("a").isStreamingAssets) {
            ASSERT_TRUE(loader->IsBundleCached("a"));
            ASSERT_EQ(engine::Files::Read(bundle), good[bundle]);
        }
    }
}

TEST_F(LoaderTest, AShippedCopyNeedsNoNetwork) {
    // The shipped text differs from the one the server offers, so the note tells which copy was
    // opened.
    Ship("a/note.txt", "shipped");
    ListBundles({"a"});
    // Version and hash equal those of the listed bundle. That match lets the shipped copy stand in
    // for the download.
    ShipList({{"a", 1, BundleHash::Of(File("a")).Text()}});
    EXPECT_TRUE(loader->IsBundleCached("a"));
    Load("a");
    ASSERT_TRUE(FramesUntil([&] { return loader->IsAssetBundleLoaded("a"); }));
    EXPECT_EQ(Note("a"), "shipped");
    EXPECT_EQ(Requests(), 0);
}

TEST_F(LoaderTest, WhatFailsHoldsUpNobody) {
    ListBundles({"a", "missing", "b", "wrong", "cut", "c"});
    // Both are offered after the listing, so the entries no longer fit: one file has another
    // content, the other ends after 20 bytes.
    Offer("wrong", File("right?"));
    Offer("cut", File("cut").substr(0, 20));
    {
        const std::lock_guard lock(mutex);
        offered.erase("/v2-bundles/android/gv3/v1/missing.bundle");
    }
    engine::ExpectedErrors errors;
    // Nine calls but seven answers: the second calls for a and b come while the first are on their
    // way and get none. The failures stand first, so that they would hold up the rest if they
    // could.
    for (const char* name : {"missing", "unlisted", "wrong", "cut", "a", "a", "b", "b", "c"}) Load(name);
    ASSERT_TRUE(FramesUntil([&] { return answers.size() == 7; }));
    EXPECT_THAT(answers, testing::UnorderedElementsAre("missing-", "unlisted-", "wrong-", "cut-", "a+", "b+", "c+"));
    EXPECT_TRUE(errors.Contains("Bundle with name unlisted is absent"));
    EXPECT_TRUE(errors.Contains("missing "));
    for (const char* name : {"missing", "wrong", "cut"}) {
        // A failure has to end the loading state too, else a later Load would count as a repeat
        // and be passed over.
        EXPECT_FALSE(loader->IsAssetBundleLoading(name));
        EXPECT_FALSE(loader->IsBundleCached(name)) << name;
    }
}

TEST_F(LoaderTest, AsksForAConnectionAndTriesNecessaryOnesAgain) {
    const Ref<UIMainController> windows = UIMainController::CreateInstance(true);
    const Ref<BaseDialog> window = SceneObject::Create("LostConnectionDialog")->Add<BaseDialog>();
    window->nameId = "LostConnectionDialog";
    windows->AddWindow(window);

    ListBundles({"a", "b"});
    // Leaves the server with nothing to offer, so that both downloads get a 404.
    const std::map<std::string, std::string> all = std::exchange(offered, {});
    engine::ExpectedErrors errors;
    Load("a", true);
    Load("b", true);
    // Both have failed before anything is offered again, so loaded can only fill up through
    // another try.
    ASSERT_TRUE(FramesUntil([&] { return answers.size() == 2 && window->IsOpened(); }));
    {
        const std::lock_guard lock(mutex);
        offered = all;
    }
    // Closing the window is what sets off the new try. The test itself doesn't call Load again.
    window->Close();
    ASSERT_TRUE(FramesUntil([&] { return loaded.size() == 2; }));
    EXPECT_TRUE(window->IsClosed());
    EXPECT_EQ(Note("a") + Note("b"), "ab");
}

TEST_F(LoaderTest, AsksForRoomWhereTheDeviceIsFull) {
    struct Window : BaseDialog {
        void OnOpen(const Params& param) override { told = param.Or(0, TypeMessage::CheckConnection); }
        // Starts with the other message, so the check below passes only if the loader passed
        // InsufficientMemory to the window.
        TypeMessage told = TypeMessage::CheckConnection;
    };
    const Ref<Window> window = SceneObject::Create("LostConnectionDialog")->Add<Window>();
    window->nameId = "LostConnectionDialog";
    UIMainController::CreateInstance(true)->AddWindow(window);
    ListBundles({"a"});
    const std::string place = engine::Files::DataFolder() + "/bundles/a";
    // A plain file lies where the bundle's folder has to be, so the download can't be stored. The
    // loader treats this as a lack of room.
    engine::Files::Write(place, "no folder can be here");
    engine::ExpectedErrors errors;
    Load("a", true);
    ASSERT_TRUE(FramesUntil([&] { return window->IsOpened(); }));
    EXPECT_EQ(window->told, TypeMessage::InsufficientMemory);
    // The place must be free before the window closes, because closing it starts the next try.
    engine::Files::Delete(place);
    window->Close();
    ASSERT_TRUE(FramesUntil([&] { return loaded.size() == 1; }));
}

TEST_F(LoaderTest, ALanguageWaitsForItsFonts) {
    const Ref<UIMainController> windows = UIMainController::CreateInstance(true);
    for (const char* id : {"WaitingDialog", "LostConnectionDialog"}) {
        const Ref<BaseDialog> window = SceneObject::Create(id)->Add<BaseDialog>();
        window->nameId = id;
        windows->AddWindow(window);
    }
    ListBundles({"fonts_de"});
    using enum LanguageCode;
    ResourceManager::GetFontTextureLoader()->languageFonts = {{DE, "fonts_de"}, {FR, "fonts_fr"}};
    int switched = 0;
    // The loader gives no answer to a second request for a bundle on its way, so the language
    // switch can't rely on its own callback to learn that the fonts are there.
    Load("fonts_de"); // somebody else asked first
    LocalizationUtils::SwitchLanguage(DE, [&] { ++switched; });
    EXPECT_TRUE(windows->GetWindow("WaitingDialog")->IsOpened());
    // The language must not change before its fonts are loaded; until then the waiting window is
    // shown.
    EXPECT_EQ(Language::CurrentLanguage(), EN);
    ASSERT_TRUE(FramesUntil([&] { return switched == 1; }));
    EXPECT_EQ(Language::CurrentLanguage(), DE);

    engine::ExpectedErrors errors;
    // The bundle fonts_fr is not in the list, so this switch fails: the waiting window gives way
    // to the one about the connection, German stays, and the callback isn't called.
    LocalizationUtils::SwitchLanguage(FR, [&] { ++switched; });
    ASSERT_TRUE(FramesUntil([&] { return windows->GetWindow("LostConnectionDialog")->IsOpened(); }));
    EXPECT_FALSE(windows->GetWindow("WaitingDialog")->IsOpened());
    EXPECT_EQ(Language::CurrentLanguage(), DE);
    EXPECT_EQ(switched, 1);
}

TEST_F(LoaderTest, GivesUpADownloadThatStandsStill) {
    // Declared before the server, so that it still exists for as long as the handler may wait on
    // it.
    std::promise<void> over;
    LocalServer silent([&](const std::string&) {
        over.get_future().wait();
        return LocalServer::Reply("");
    });
    SetServer(silent.Url("/"));
    ASSERT_TRUE(storage->ReadBundlesJson(List(R"("a":1)")));
    Load("a");
    const double start = Clock::UnscaledNow();
    engine::ExpectedErrors errors;
    EXPECT_TRUE(FramesUntil([&] { return !answers.empty(); }));
    EXPECT_NEAR(Clock::UnscaledNow() - start, 208, 1);
    EXPECT_EQ(answers, std::vector<std::string>{"a-"});
    EXPECT_TRUE(errors.Contains("Timeout error for bundle a"));
    // Lets the waiting handler return. Without this it would still be blocked when the server is
    // destroyed at the end of the test.
    over.set_value();
}

TEST_F(LoaderTest, FindsAssetsByPathAndClass) {
    // Two files have the same name, so only the folder in the request can tell them apart.
    Ship("settings/Waypoints/Stars.txt", "stars");
    Ship("settings/Stars.txt", "other");
    Ship("settings/buildings.xml", "<buildings/>");
    ListBundles({"settings"});
    ShipList({{"settings", 1, BundleHash::Of(File("settings")).Text()}});
    Load("settings");
    ASSERT_TRUE(FramesUntil([&] { return loader->IsAssetBundleLoaded("settings"); }));
    EXPECT_EQ(loader->GetSettingsAsset<engine::TextAsset>("settings", "Waypoints", "Stars", "asset")->Text(), "stars");
    EXPECT_EQ(loader->GetSettingsAsset<engine::TextAsset>("settings", "", "Stars", "asset")->Text(), "other");
    EXPECT_EQ(loader->GetSettingsXMLAsset("", "buildings")->Text(), "<buildings/>");
    // The name exists, but as a text and not as GeneralSettings, so the result is null. An empty
    // name finds nothing either.
    EXPECT_FALSE(loader->GetBundleAssetByName<GeneralSettings>("settings", "Stars"));
    EXPECT_FALSE(loader->GetBundleAssetByName<engine::TextAsset>("settings", ""));
    // The part from the tilde on is dropped before _map is added.
    EXPECT_EQ(AssetBundlesLoader::GetMapperName("loc1~hd"), "loc1_map");
}
