/*
 * Drives the start of the game through its failures and checks that the player can get on from
 * each of them. The usual path is to prepare files in the test's folder, call Start, run frames
 * until a dialog appears, answer it with TryAgain and wait for the garden. What is put on disk has
 * to be there before Start. Other cases quit a running game and read what it left behind, or start
 * with a newer garden already in the cache.
 */
#include "core/logs/log_manager.h"
#include "core/scenes/scene_facade.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "core/startup/game_load_operation.h"
#include "core/timing/invoke_helper.h"
#include "engine/device/device.h"
#include "engine/text/format.h"
#include "location/camera/camera_controller.h"
#include "location/characters/characters_controller.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/bundles/bundle_cache.h"
#include "story/quests/quest_system.h"
#include "support/started_game.h"

namespace {

// The player is asked whether to try again, and does.
bool TryAgain(engine::World& world) {
    const Ref<NativeDialog> dialog = world.FindFirst<NativeDialog>();
    if (!dialog) return false;
    dialog->OnFirst();
    return true;
}

// A step of the start that fails before it succeeds: at once, some frames later or when a service has answered.
enum class Moment { AtOnce, Later, AtAnAnswer };
// The same object is used for every try, so the count goes on: the first two tries throw and the
// third resolves.
struct Stumbling : GameLoadOperation {
    explicit Stumbling(Moment moment) : moment(moment) {}
    std::string LogName() const override { return "Stumbling"; }
    void Do() override {
        if (moment == Moment::AtOnce) Now();
        if (moment == Moment::Later) Run([this] { return Later(); });
        // The exception leaves from a timer's callback, long after Do has returned. Being wrapped
        // in an Answer, it still has to end up as a failure of this step.
        if (moment == Moment::AtAnAnswer) InvokeHelper::Invoke(Answer<>([this] { Now(); }), 0.1f);
    }
    void Now() {
        if (++tries < 3) throw std::runtime_error("not yet");
        Resolve();
    }
    Routine Later() {
        co_await NextFrame();
        Now();
    }
    Moment moment;
    int tries = 0;
};

} // namespace

TEST_F(GameStart, AStepThatFailsCanBeTriedAgain) {
    for (const Moment moment : {Moment::AtOnce, Moment::Later, Moment::AtAnAnswer}) {
        engine::ExpectedErrors errors;
        const auto before = engine::Promise::Make();
        const auto step = MakeShared<Stumbling>(moment);
        // The step is tied to the promise and begins once that is settled.
        NextOp(before, step);
        before->Settle();
        for (int tries = 1; tries < 3; ++tries) {
            // Three frames are enough for the slowest moment, which waits 0.1 seconds.
            Frame(3);
            EXPECT_EQ(step->tries, tries);
            // A failed step stays pending, so that what follows it in the start doesn't begin
            // while the player is being asked.
            EXPECT_TRUE(step->IsPending());
            EXPECT_TRUE(errors.Contains("Stumbling\nnot yet"));
            ASSERT_TRUE(TryAgain(world));
        }
        Frame(3);
        EXPECT_FALSE(step->IsPending());
        EXPECT_FALSE(world.FindFirst<NativeDialog>());
    }
}

TEST_F(GameStart, ASaveThatCantBeReadIsWaitedFor) {
    const std::string files[] = {folder + "/datamp.json", folder + "/preferences.json"};
    {
        const auto save = MakeShared<SavesData>();
        save->Fix();
        save->progress->SetCoins(4711);
        LocalStorage().SaveUserProgress(save);
        engine::Preferences::SetInt("known", 1);
        engine::Preferences::Save();
    }
    for (const std::string& file : files) {
        std::filesystem::rename(file, file + ".away");
        std::filesystem::create_symlink(file, file); // a disk that doesn't answer: it leads to itself
    }
    // The values set above are still in memory. Without reading again, "known" would be found
    // there and the blocked file would go unnoticed.
    engine::Preferences::Reload();
    Start();
    for (int tries = 0; tries < 3; ++tries) {
        ASSERT_TRUE(FramesUntil([&] { return bool(world.FindFirst<NativeDialog>()); }));
        Frame(20);
        EXPECT_FALSE(engine::Preferences::Has("known")); // somebody always asks for one
        for (const std::string& file : files) {
            EXPECT_TRUE(std::filesystem::is_symlink(file)) << "nothing is written over it";
            // Two tries meet the blocked files. In the third the real ones are moved back over the
            // links, after the check that the links are untouched, so the next answer succeeds.
            if (tries == 2) std::filesystem::rename(file + ".away", file);
        }
        TryAgain(world);
        Frame();
    }
    ASSERT_TRUE(ComesInto("GardenScene"));
    EXPECT_EQ(Save()->Progress()->Coins(), 4711);
    EXPECT_EQ(engine::Preferences::GetInt("known"), 1);
}

TEST_F(GameStart, APlayerHearsOfADamagedSaveBeforeAnythingBegins) {
    // The save and its ".last" neighbour are both damaged, so neither can take the other's place.
    for (const char* ending : {"", ".last"}) engine::Files::Write(folder + "/datamp.json" + ending, "damaged");
    engine::ExpectedErrors errors;
    Start();
    ASSERT_TRUE(FramesUntil([&] { return bool(world.FindFirst<NativeDialog>()); }));
    EXPECT_FALSE(HasSave());
    EXPECT_FALSE(engine::Files::Exists(folder + "/datamp.json"));
    // The damaged file is moved aside under another name, so its content isn't lost when a new
    // save is written.
    EXPECT_TRUE(engine::Files::Exists(folder + "/datamp.json.unreadable"));
    TryAgain(world);
    EXPECT_TRUE(ComesInto("GardenScene"));
}

TEST_F(GameStart, ALocationThatCantBeLoadedIsNoDeadEnd) {
    world.makeScene = [](const std::string& name) {
        return name == "MysteryHotelScene" ? nullptr : engine::MakeScene(name);
    };
    {
        const auto save = MakeShared<SavesData>();
        save->Fix();
        save->progress->sceneName = "MysteryHotelScene"; // from a version that had it
        GlobalStorageController::Storage().SaveUserProgress(save);
    }
    engine::ExpectedErrors errors;
    Start();
    ASSERT_TRUE(FramesUntil([&] { return bool(world.FindFirst<NativeDialog>()); }));
    EXPECT_TRUE(errors.Contains("there is no location in MysteryHotelScene"));
    TryAgain(world);
    EXPECT_TRUE(ComesInto("GardenScene"));
}

TEST_F(GameStart, ASessionThatCantBeSetUpIsNoDeadEnd) {
    using Assets::Scripts::Quests::QuestSystem;
    Start();
    // This catches the start when the quest system exists but the session isn't set up yet. Taking
    // the system away makes the setup fail, and it has to be back before the player tries again.
    ASSERT_TRUE(FramesUntil([&] { return QuestSystem::HasInstance(); }));
    QuestSystem::Instance()->Object().Destroy();
    engine::ExpectedErrors errors;
    ASSERT_TRUE(FramesUntil([&] { return bool(world.FindFirst<NativeDialog>()); }));
    EXPECT_FALSE(Game()->GameStarted());
    QuestSystem::CreateInstance(true);
    TryAgain(world);
    ASSERT_TRUE(ComesInto("GardenScene"));
    // A try that failed halfway must not leave its camera behind for the next one to double.
    EXPECT_EQ(world.FindAll<CameraController>().size(), 1u);
    EXPECT_TRUE(Game()->Characters()->mainCharacter);
}

TEST_F(GameStart, ThePolicyIsAskedForUntilItIsAccepted) {
    int pages = 0, accepted = 0;
    // Both this hook and the given server are static and outlast the test. The hook also refers to
    // local variables, so it has to be put back before they are gone.
    const auto before = std::exchange(engine::Device::openAddress, [&](const std::string&) { return ++pages > 0; });
    GeneralSettings::givenServer = "http://home.example/"; // which has the page
    const auto ask = [&] { PrivacyPolicyUtils::TryShowPrivacyPolicy(Action<>([&] { ++accepted; }), true); };
    ask();
    EXPECT_EQ(accepted, 1) << "at once, as it was accepted before";
    PrivacyPolicyUtils::SetPrivacyPolicyShown(false);
    ask();
    for (int i = 1; i <= 3; ++i) {
        LiftFinger();
        // Reading the page isn't an answer: the question comes back each time, and only the first
        // button accepts.
        world.FindFirst<NativeDialog>()->OnSecond(); // reads it first
        EXPECT_EQ(pages, i);
        Frame();
    }
    EXPECT_FALSE(PrivacyPolicyUtils::IsPrivacyPolicyShown());
    world.FindFirst<NativeDialog>()->OnFirst();
    Frame();
    EXPECT_EQ(accepted, 2);
    EXPECT_TRUE(PrivacyPolicyUtils::IsPrivacyPolicyShown());
    EXPECT_FALSE(world.FindFirst<NativeDialog>());
    GeneralSettings::givenServer.clear();
    engine::Device::openAddress = before;
}

TEST_F(StartedGame, AnotherStartGoesOnWhereThePlayerLeft) {
    progress->SetCoins(4711);
    game->SetUserInput("name", "Rowan");
    // Nothing is saved by hand here, so quitting has to write the progress.
    world.Quit();
    const Shared<SavesData> kept = LocalStorage().GetLocalSaves(); // read anew
    EXPECT_EQ(kept->progress->Coins(), 4711);
    EXPECT_EQ(kept->progress->sceneName, "GardenScene");
    EXPECT_EQ(kept->GetUserInput("name"), "Rowan");
}

TEST_F(StartedGame, TheSessionLogTellsOfTheGardenToo) {
    Log::Info("a gate creaks");
    world.Quit();
    EXPECT_NE(engine::Files::Read(folder + "/Logs/log0.txt").value_or("").find("a gate creaks"), std::string::npos);
}

TEST_F(GameStart, ShowsTheGardenThatWasDownloadedInsteadOfTheShippedOne) {
    const std::string cooked = engine::ContentFolders().back() + "/gardenscene", newer = folder + "/newer";
    std::filesystem::copy(cooked, newer, std::filesystem::copy_options::recursive);
    std::string scene = *engine::Files::Read(newer + "/GardenScene.xml");
    // Put before the last closing tag, the new object becomes a child of the scene's root. Its
    // name tells this garden from the shipped one.
    engine::Files::Write(newer + "/GardenScene.xml", scene.insert(scene.rfind("</"), R"(<Object name="news"/>)"));
    // Packing from inside the folder keeps the folder's name out of the paths in the archive. This
    // needs a shell and python3.
    ASSERT_EQ(std::system(("cd '" + newer + "' && python3 -m zipfile -c ../newer.zip *").c_str()), 0);
    const std::string archive = *engine::Files::Read(folder + "/newer.zip");

    // The list that an earlier start has kept, and what it has fetched.
    std::string list =
        ResourceManager::GetResource<StreamingAssetsBundlesVersions>("StreamingAssetsBundleList")->bundleListText;
    const size_t entry = list.find('{', list.find("\"gardenscene\""));
    // Only the text between the entry's braces is replaced, which works as long as the entry has
    // no braces within it. Size and hash are taken from the archive, so list and file agree.
    list.replace(entry + 1, list.find('}', entry) - entry - 1,
                 engine::Format(R"("v":999,"fs":{0},"crc":"{1}")", archive.size(), BundleHash::Of(archive).Text()));
    AssetBundlesLoader::CreateInstance(true);
    ASSERT_TRUE(StorageController::CreateInstance(true)->SaveBundlesList(list));
    // The list has to be saved first, as the parameters under which the archive is kept are looked
    // up in it.
    const BundleParams bundle = AssetBundlesLoader::Instance()->GetServerBundleParams("gardenscene");
    ASSERT_TRUE(BundleCache::Keep("gardenscene", bundle, archive));

    Start();
    ASSERT_TRUE(ComesInto("GardenScene"));
    EXPECT_TRUE(world.Find("news"));
}
