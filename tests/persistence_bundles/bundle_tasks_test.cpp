/*
 * Checks the way from load conditions to loaded bundles. Load infos decide by conditions or by a
 * bundle's name whether it is loaded, preloaded or unloaded; the task creator turns this and the
 * list into tasks; the executor, the initial loader and the task controller carry them out, over
 * several frames where something has to load; and a dialog shows the progress. The fixtures build
 * on one another: one ships the bundles that the game needs anyway and puts the game server
 * online, the next adds the dialog and the controllers around it.
 */
#include "core/game/game_controller.h"
#include "support/bundles_test.h"

#include "engine/ui/slider.h"
#include "network/server/game_server.h"
#include "persistence/bundles/additional_bundle_data.h"
#include "persistence/bundles/content_update_dialog.h"
#include "persistence/bundles/initial_bundles_loader.h"
#include "persistence/bundles/load_infos/bundles_load_settings.h"
#include "persistence/bundles/tasks/asset_bundle_task_creator.h"
#include "persistence/bundles/tasks/asset_bundles_task_controller.h"
#include "ui/windows/ui_main_controller.h"

// ---- What is wanted now

struct SetNode : ConditionNode {
    explicit SetNode(bool value) : value(value) {}
    // GetState reports what the last Update saw. A node with the value true thus says false until
    // it has been updated, which shows whether the load info updates its conditions before asking
    // them.
    void Update() override { seen = value; }
    bool GetState() const override { return seen; }
    bool value, seen = false;
};

TEST(BundleLoadInfoTest, AsksItsConditionsInTheirOrder) {
    SetNode yes(true), no(false);
    // A met unload condition goes before everything else. Without load conditions the bundle is
    // loaded; with them, one that is met is enough, as in the row with no and yes. After that one
    // met preload condition gives Preload, and what is left is unloaded.
    const struct {
        Conditions unload, load, preload;
        LoadType expected;
    } cases[] = {
        {{}, {}, {}, LoadType::Load},
        {{&yes}, {&yes}, {&yes}, LoadType::Unload},
        {{&no}, {&no, &yes}, {}, LoadType::Load},
        {{}, {}, {&yes}, LoadType::Load}, // nothing to wait for
        {{}, {&no}, {&no, &yes}, LoadType::Preload},
        {{}, {&no}, {}, LoadType::Unload},
    };
    for (const auto& each : cases) {
        BundleLoadInfo info;
        info.unloadConditions = each.unload;
        info.conditions = each.load;
        info.preloadConditions = each.preload;
        EXPECT_EQ(info.GetLoadType(), each.expected) << &each - cases;
    }
    HOBundleLoadInfo scene;
    EXPECT_EQ(scene.GetLoadType(), LoadType::Load);
    scene.conditions = {&no};
    EXPECT_EQ(scene.GetLoadType(), LoadType::Unload);
}

TEST(BundleLoadInfoTest, LocationsComeAndGoWithTheStory) {
    // With the story in location 1, its def and rep are loaded, and so is the def of location 2,
    // while the rep of 2 is preloaded and that of 3 is left out. What ships doesn't follow from
    // this: loc0def ships though it is unloaded.
    const struct {
        const char* name;
        LoadType expected;
        bool isShipped;
    } cases[] = {
        {"loc0def", LoadType::Unload, true}, // the story is in the first location
        {"loc1def", LoadType::Load, true},     {"loc2def", LoadType::Load, true},    {"loc1rep", LoadType::Load, true},
        {"loc2rep", LoadType::Preload, false}, {"loc3rep", LoadType::Unload, false},
    };
    GeneralLocationBundleLoadInfo info;
    info.copyToStreamingAssets = true;
    for (const auto& each : cases) {
        // GetLoadType takes no name, so Match has to come first: the info answers for the name
        // matched last.
        ASSERT_TRUE(info.Match(each.name));
        EXPECT_EQ(info.GetLoadType(), each.expected) << each.name;
        EXPECT_EQ(info.ShouldCopyToStreamingAssets(), each.isShipped) << each.name;
    }
    EXPECT_FALSE(info.Match("ho_1_gates"));
}

TEST(AdditionalBundleDataTest, KeepsOneEntryForEachFeature) {
    AdditionalBundleData data;
    data.Add({"buddy", {"a", "b"}});
    data.Add({"hotel", {"b", "c"}});
    // Both features name "b", which is listed once.
    EXPECT_EQ(data.GetBundleList(), (std::vector<std::string>{"a", "b", "c"}));
    // A second Add under the same name replaces the feature's list instead of extending it.
    data.Add({"buddy", {"d"}});
    EXPECT_EQ(data.GetBundleList("buddy"), std::vector<std::string>{"d"});
    data.Remove("buddy");
    // Removing a name that isn't there does nothing.
    data.Remove("nobody");
    EXPECT_EQ(data.GetBundleList(), (std::vector<std::string>{"b", "c"}));
}

// ---- Tasks

struct BundleTasksTest : BundlesTest {
    // The game server is a shared instance, so the destructor has to take it offline again, or
    // later tests would start online.
    BundleTasksTest() { GameServer::Instance().SetOnline(true); }
    ~BundleTasksTest() override { GameServer::Instance().SetOnline(false); }

    // Shipped bundles under these list keys, with everything that the game always needs.
    void ShipBundles(std::vector<std::string> keys) {
        keys.insert(keys.end(), Always.begin(), Always.end());
        std::vector<BundleVersion> versions;
        std::string entries;
        for (const std::string& key : keys) {
            // The file goes under the name without its variant, while the list keeps the full key:
            // "loc3_def~hd" ships loc3_def/note.txt.
            Ship(BundlesUtils::RemoveBundleNameVariant(key) + "/note.txt", key);
            // The key serves as the content here and in Entry, so that the shipped version and the
            // listed one agree and nothing has to be downloaded.
            versions.push_back({key, 1, BundleHash::Of(key).Text()});
            entries += (entries.empty() ? "" : ",") + Entry(key, 1, key);
        }
        ShipList(versions);
        ASSERT_TRUE(storage->ReadBundlesJson(List(entries)));
    }
    // Leaves out the bundles from Always, so that tests compare just what they shipped themselves.
    // The order of the tasks is kept.
    static std::vector<std::string> Names(const BundleTasks& tasks) {
        std::vector<std::string> names;
        for (const auto& [name, task] : tasks)
            if (std::ranges::find(Always, name) == Always.end()) names.push_back(name);
        return names;
    }
    // The info of all "loc..." bundles.
    SimpleBundleLoadInfo& LocationInfo() {
        // Refers to the info inside the shared settings, so a condition set through it counts for
        // the next CreateTasks.
        return *ResourceManager::GetBundlesLoadSettings()->locationLoadInfos[0].As<SimpleBundleLoadInfo>();
    }

    // Tests build on the size of this list: its 10 names and one location bundle make the "0/11"
    // further down.
    static inline const std::vector<std::string> Always{"base_ui",    "commonresources", "settings",     "fue_settings",
                                                        "uibundle",   "audioresources",  "localization", "daily_bonus",
                                                        "ho_1_gates", "ho_configs"};
};

TEST_F(BundleTasksTest, ListsWhatIsNeededOnce) {
    ShipBundles({"loc3_def~hd", "loc3_def~sd", "plain", "buddy_scene", "nobody_knows", "android"});
    storage->SavesData()->additionalBundleData = MakeShared<AdditionalBundleData>();
    storage->SavesData()->additionalBundleData->Add({"buddy", {"plain", "buddy_scene", "no_longer_listed"}});
    AssetBundleTaskCreator creator;
    const BundleTasks tasks = creator.CreateTasks(true);
    // The 10 from Always and three more make 13. The two variants of loc3_def give one task,
    // "no_longer_listed" isn't in the list, and "nobody_knows" and "android" get no task although
    // they are.
    EXPECT_EQ(tasks.size(), Always.size() + 3);
    EXPECT_EQ(Names(tasks), (std::vector<std::string>{"plain", "buddy_scene", "loc3_def"}));
    EXPECT_TRUE(tasks.at("loc3_def").As<LoadLocationAssetsTask>());
    ASSERT_EQ(creator.GetLocationBundles().size(), 1u);
    EXPECT_EQ(creator.GetLocationBundles()[0].bundleName, "loc3_def");
}

TEST_F(BundleTasksTest, OfflineLeavesOutWhatCantBeFetched) {
    ShipBundles({"plain"});
    storage->SavesData()->additionalBundleData = MakeShared<AdditionalBundleData>();
    storage->SavesData()->additionalBundleData->Add({"buddy", {"plain"}});
    // ShipBundles has put a copy of "plain" on the device, so its task stays even without a
    // connection.
    GameServer::Instance().SetOnline(false);
    EXPECT_EQ(Names(AssetBundleTaskCreator().CreateTasks(true)), std::vector<std::string>{"plain"});
}

TEST_F(BundleTasksTest, LoadsTheInitialBundlesAndUnloadsWhatIsNoLongerWanted) {
    ShipBundles({"loc1_def", "loc2_def"});
    InitialBundlesLoader initial;
    EXPECT_FALSE(initial.IsNeedDownload());
    int done = 0;
    // Counts the calls that report success. The check at the end shows that the work of another
    // executor doesn't bring a second one.
    initial.LoadInitialBundles([&](bool isLoaded) { done += isLoaded; });
    // Loading spans frames, so right after the call the progress can't be full.
    EXPECT_LT(initial.GetProgressValue(), 1);
    ASSERT_TRUE(FramesUntil([&] { return done > 0; }));
    EXPECT_EQ(initial.GetProgressValue(), 1);
    for (const std::string& name : Always) EXPECT_TRUE(loader->IsAssetBundleLoaded(name)) << name;
    EXPECT_TRUE(loader->IsAssetBundleLoaded("loc2_def"));

    SetNode no(false);
    // Comes before CreateTasks, which decides by it: the load condition of the location bundles is
    // no longer met, so loc1_def turns from Load to Unload.
    LocationInfo().conditions = {&no};
    AssetBundleTaskExecutor executor(AssetBundleTaskCreator().CreateTasks(false));
    EXPECT_EQ(executor.SizeToLoadMB(), 0);
    executor.Do(); // everything is there: nothing to wait for
    EXPECT_TRUE(executor.IsComplete());
    EXPECT_FALSE(loader->IsAssetBundleLoaded("loc1_def"));
    EXPECT_EQ(done, 1);
}

TEST_F(BundleTasksTest, AFeatureHearsWhenItsContentIsThere) {
    ShipBundles({"loc1_def"});
    const auto controller = MakeShared<AssetBundlesTaskController>();
    const AssetBundlesTaskController::LoadParams quiet{.open = false};
    // The answer tells whether a task of the given type is left to do: loc1_def is to be loaded,
    // not preloaded. Once it is there, asking for the load tasks gives false as well.
    EXPECT_FALSE(controller->TryLoadBundles<PreloadLocationAssetTask>(quiet));
    ASSERT_TRUE(controller->TryLoadBundles<LoadLocationAssetsTask>(quiet));
    // The count covers more than the type asked for: the 10 from Always and loc1_def.
    EXPECT_EQ(controller->GetProgressString(), "0/11");
    bool complete = false;
    // Added before the start, so that the completion can't be missed.
    controller->OnCompleteLoadBundles.Add([&] { complete = true; });
    controller->StartDownload();
    ASSERT_TRUE(FramesUntil([&] { return complete; }));
    EXPECT_TRUE(controller->IsComplete());
    EXPECT_FALSE(controller->TryLoadBundles<LoadLocationAssetsTask>(quiet));
}

// ---- The window that downloads

struct ContentUpdateTest : BundleTasksTest {
    ContentUpdateTest() {
        windows = UIMainController::CreateInstance(true);
        // Game() reaches the task controller through this instance, so the tests below need it in
        // place.
        GameController::CreateInstance(true)->AssetBundlesTaskController = MakeShared<AssetBundlesTaskController>();
        // Attributes such as progressBar name a child by its path, here "bar/slider", so the
        // objects in this text have to keep matching names.
        layout = engine::Layout::Read(R"(
            <layout><ContentUpdateDialog name="ContentUpdateDialog" nameId="ContentUpdateDialog" progressBar="bar/slider"
                progressBarUpdater="updater" progressText="progress" loadInfoText="info" loadingText="loading"
                loadButton="load">
                <Object name="bar"><Slider name="slider" interactable="false"/></Object>
                <UIUpdater name="updater"/>
                <Text name="progress"/><Text name="info"/><Object name="loading"/>
                <Button name="load" onClick="OnLoadButtonClick"/>
            </ContentUpdateDialog></layout>)",
                                      "ContentUpdateDialog");
        window = layout->Make()->Get<ContentUpdateDialog>();
        // TryLoadBundles isn't handed a window; it opens the one that was added here.
        windows->AddWindow(window);
    }
    bool Sees(const char* part) { return window->Object().Find(part)->IsActive(); }
    std::string TextOf(const char* part) { return window->Object().Find(part)->Get<engine::Text>()->GetText(); }

    Ref<UIMainController> windows;
    std::unique_ptr<engine::Layout> layout;
    Ref<ContentUpdateDialog> window;
};

TEST_F(ContentUpdateTest, OffersShowsAndClosesItself) {
    int started = 0;
    // The size is 12.345 MB, shown rounded to two decimals. The dialog offers the download first,
    // so the bar and the loading sign are hidden.
    window->Open({}, {ContentUpdateDialog::Data{[&] { ++started; }, 12.345, false}});
    EXPECT_TRUE(Sees("load") && Sees("info") && !Sees("bar") && !Sees("loading"));
    EXPECT_NE(TextOf("info").find("12.35 MB"), std::string::npos);
    EXPECT_EQ(TextOf("progress"), "Loading 0%");
    // Closing isn't agreeing: the callback given above mustn't run.
    window->Close();
    EXPECT_EQ(started, 0);
}

TEST_F(ContentUpdateTest, WhatIsOnTheDeviceNeedsNoConnection) {
    ShipBundles({"loc1_def"});
    GameServer::Instance().SetOnline(false);
    PopupCallbackType result = PopupCallbackType::None;
    // Not queued, so the dialog is already open when TryLoadBundles returns, as the checks right
    // after it need.
    const AssetBundlesTaskController::LoadParams params{
        .openInQueue = false, .onClose = [&](PopupCallbackParameters p) { result = p.CallbackType; }};
    // The HO bundle here is ho_1_gates, which ShipBundles adds from Always. With nothing to
    // download, the dialog skips the offer and shows the progress at once.
    ASSERT_TRUE(Game()->AssetBundlesTaskController()->TryLoadBundles<LoadHOAssetsTask>(params));
    EXPECT_TRUE(Sees("bar") && Sees("loading") && !Sees("load"));
    // Escape has no effect while the loading runs. The dialog closes by itself afterwards and
    // reports Accepted, so the caller can go on without any click.
    window->TryCloseWindowByEscapeButton();
    EXPECT_TRUE(window->IsOpened()) << "what the player wanted opens when it ends";
    ASSERT_TRUE(FramesUntil([&] { return window->IsClosed(); }));
    EXPECT_EQ(result, PopupCallbackType::Accepted);
    EXPECT_TRUE(loader->IsAssetBundleLoaded("ho_1_gates"));
}
