/*
 * Takes the storage controller through whole save cycles and judges them by what a fresh
 * LocalStorage then reads from the disk. The fixture creates the singletons that saving relies on,
 * starts the session and reads the saves, so a test begins with a new game in memory and nothing
 * written. Tests change the progress, ask for a save with SaveAll and run frames where a held-back
 * save has to be made up for. Others overwrite the files by hand to see which state is taken
 * instead.
 */
#include "analytics/ads/ads_controller.h"
#include "core/game/game_controller.h"
#include "core/game/game_events_queue.h"
#include "core/notifications/notifications_controller.h"
#include "core/scenes/scene_loader.h"
#include "hidden_object/entry/ho_enter_controller.h"
#include "persistence/persistence_classes.h"
#include "persistence/progress/progress_data.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/saved_value.h"
#include "persistence/storage_controller.h"
#include "story/scenarios/action_manager.h"
#include "support/save_test.h"

using Assets::Scripts::Cutscene::ActionManager;
using engine::Files::Exists;
using engine::Files::Read;
using engine::Files::Write;

struct Storage : SaveTest {
    Storage() {
        ActionManager::CreateInstance(true)->Pause(true); // else it would find that it has nothing to play
        StorageController::CreateInstance(true);
        GameController::CreateInstance(true)->GardenSceneGameEventsQueue = MakeShared<GameEventsQueue>();
        session().Ads = MakeShared<AdsController>();
        session().Notifications = MakeShared<Notifications::NotificationsController>();
        SceneLoader::CreateInstance(true);
        // A session that has not started holds back saves, so this has to be set before a test can
        // expect one on the disk.
        session().SetGameStarted(true);
        controller().ReadAll();
    }
    ~Storage() override {
        SceneLoader::Instance()->SetCurrentSceneName("GardenScene"); // this session has no level that could be paused
    }

    GameController& session() { return *Game(); }
    StorageController& controller() { return *Save(); }
    ProgressData& progress() { return *controller().Progress(); }
    // What the next start would find; -1 when there is no save.
    int CoinsOnDisk() {
        // A new LocalStorage shares no state with the controller's one, so only the files count.
        // Reading can leave traces: a file that can't be read is kept under another name.
        const Shared<SavesData> save = LocalStorage().GetLocalSaves();
        return save ? save->progress->Coins() : -1;
    }
    const std::string file = folder + "/datamp.json";
};

TEST_F(Storage, TheFirstStartBeginsAGameAndWritesIt) {
    EXPECT_TRUE(controller().isReady);
    EXPECT_EQ(progress().Coins(), 500);
    EXPECT_EQ(CoinsOnDisk(), -1);
    // ReadAll has made the new game with the 500 coins of the currency settings, but only in
    // memory. This call is the first to write it.
    GlobalStorageController::Storage().SaveUserProgress(controller().SavesData());
    EXPECT_EQ(CoinsOnDisk(), 500);
    EXPECT_EQ(std::filesystem::status(file).permissions(), std::filesystem::perms(0600)) << "nobody else may read it";
}

TEST_F(Storage, ASaveThatMayNotBeWrittenIsWrittenAsSoonAsItMay) {
    // A reason to hold back saves, switched on and off by set. With stopsTheLevelToo it holds back
    // even SaveAll(true), the save that a level asks for itself.
    struct Block {
        const char* name;
        std::function<void(bool on)> set;
        bool stopsTheLevelToo;
    };
    // Declared outside the lambda, which captures it by reference: the block lasts until
    // set(false) puts an empty Hold in its place.
    Hold together; // as the account's windows take one
    const Block blocks[] = {
        {"a level", [&](bool on) { SceneLoader::Instance()->SetCurrentSceneName(on ? "HiddenObject" : "GardenScene"); },
         false},
        {"a scenario", [&](bool on) { ActionManager::Instance()->isRunning = on; }, true},
        {"changes that belong together", [&](bool on) { together = on ? Save()->SaveTogether() : Hold(); }, true},
        {"the session's set-up", [&](bool on) { session().SetGameStarted(!on); }, true},
    };
    int coins = 1000;
    for (const Block& block : blocks) {
        SCOPED_TRACE(block.name);
        // This is -1 in the first round. Later it is the last value written, for instance 1002 in
        // the second round, while the progress already stands at 1003.
        const int before = CoinsOnDisk();
        block.set(true);
        progress().SetCoins(++coins);
        controller().SaveAll(false);
        Frame(3);
        EXPECT_EQ(CoinsOnDisk(), before);
        // In the level, 1001 gets written here. The other three blocks still leave the old value
        // on the disk.
        controller().SaveAll(true);
        EXPECT_EQ(CoinsOnDisk(), block.stopsTheLevelToo ? before : coins);

        // Asked for while the block is on and made up for in the first frame after it ends: 1002
        // in the first round.
        progress().SetCoins(++coins);
        controller().SaveAll(false);
        block.set(false);
        Frame();
        EXPECT_EQ(CoinsOnDisk(), coins);

        // Changed without asking for a save. If the owed save were not crossed off after it was
        // written, these frames would write it again with the new coins.
        progress().SetCoins(++coins);
        Frame(3);
        EXPECT_EQ(CoinsOnDisk(), coins - 1) << "nothing is owed any more";
    }
}

TEST_F(Storage, ALevelsOwnSaveDoesNotWaitForItsEnd) {
    SceneLoader::Instance()->SetCurrentSceneName("HiddenObject");
    ActionManager::Instance()->isRunning = true;
    // The scenario holds back even this save. When it ends, the scene is still a level, so the
    // owed save must remember that the level asked for it, or it would go on waiting.
    controller().SaveAll(true);
    ActionManager::Instance()->isRunning = false;
    Frame();
    EXPECT_EQ(CoinsOnDisk(), 500);
}

TEST_F(Storage, APurchaseIsSafeAtOnceAlsoInALevel) {
    SceneLoader::Instance()->SetCurrentSceneName("HiddenObject");
    // Neither SaveAll nor a frame comes between the purchase and the check, so adding it has to
    // write the save at once, though a level holds back ordinary ones.
    controller().IAPHistory()->AddNewPurchase(Product(4.99f, 1));
    EXPECT_EQ(LocalStorage().GetLocalSaves()->iapHistoryBlock->GetPurchaseCount("pack"), 1);
}

TEST_F(Storage, EveryUnitPutsItsStateIntoTheSaveAndAFailureCostsNobodyElse) {
    struct Unit : IGameUnit, Watched {
        std::function<void()> save;
        void OnGameStart() override {}
        void OnGameReset() override {}
        void OnGameEvent(const GameEventArgs& args) override {
            if (args.eventType == GameEventType::SaveProgress) save();
        }
    } broken, rich;
    broken.save = [] { throw std::runtime_error("broken"); };
    // One coin for each call, so the coins on the disk count how often the event has reached this
    // unit.
    rich.save = [&] {
        progress().SetCoins(progress().Coins() + 1);
        controller().SaveAll(false); // gets into the save that is being written
    };
    session().AddGameUnit(Ref<IGameUnit>(&broken));
    session().AddGameUnit(Ref<IGameUnit>(&rich));
    engine::ExpectedErrors errors;
    // Each SaveAll must add exactly one coin. If the nested call began another round, or left a
    // save owed to the next frames, the first check would find more than 501.
    for (int coins : {501, 502}) {
        controller().SaveAll(false);
        Frame(2);
        EXPECT_EQ(CoinsOnDisk(), coins);
    }
    EXPECT_TRUE(errors.Contains("broken"));
}

TEST_F(Storage, AFailureWhileSavingDoesNotStopLaterSaves) {
    // Kept to be put back, so that the second save has something whole to write.
    const Shared<SavesData> whole = controller().SavesData();
    controller().SetSavesData(MakeShared<SavesData>()); // nothing in it: updating it fails
    engine::ExpectedErrors errors;
    controller().SaveAll(false);
    EXPECT_TRUE(errors.Contains("none"));
    controller().SetSavesData(whole);
    // The failure must not leave the controller in a state where it takes a save to be still under
    // way, or this call would write nothing.
    controller().SaveAll(false);
    EXPECT_EQ(CoinsOnDisk(), 500);
}

TEST_F(Storage, AFeatureThatFailsDoesNotCostTheRest) {
    // Takes one block out of an otherwise whole save. Updating it fails and is logged, yet the 600
    // coins must reach the disk in the same save.
    const Shared<JournalBlock> journal = std::exchange(controller().SavesData()->jb, nullptr);
    progress().SetCoins(600);
    engine::ExpectedErrors errors;
    controller().SaveAll(false);
    EXPECT_TRUE(errors.Contains("none"));
    EXPECT_EQ(CoinsOnDisk(), 600);
    controller().SavesData()->jb = journal;
}

TEST_F(Storage, QuittingSavesWhatAPauseWould) {
    progress().SetCoins(600);
    // No save was asked for, so quitting itself has to bring it about.
    world.Quit();
    EXPECT_EQ(CoinsOnDisk(), 600);
}

TEST_F(Storage, APausedGameIsSafeFromAPowerCut) {
    progress().SetCoins(600);
    // The pause has to write the 600 and flush it. Only then does it stay as the last good save
    // when 700 is written, and is found once the main file is garbage.
    world.Pause(true);
    progress().SetCoins(700);
    controller().SaveAll(false);
    Write(file, "what a power cut left of it");
    engine::ExpectedErrors errors;
    EXPECT_EQ(CoinsOnDisk(), 600);
}

TEST_F(Storage, QuittingInAScenarioLeavesTheSaveFromBeforeIt) {
    ActionManager::Instance()->isRunning = true;
    progress().SetCoins(600);
    // The scenario holds back the save on quitting as well. Nothing was written before it, hence
    // the -1.
    world.Quit();
    EXPECT_EQ(CoinsOnDisk(), -1);
}

TEST_F(Storage, AFullDiskKeepsTheSaveForTheNextTry) {
    // No folder can be made below a plain file, so writing has to fail here.
    engine::Files::SetDataFolder(folder + "/taken/by a file");
    Write(folder + "/taken", "");
    controller().SaveAll(false);
    EXPECT_EQ(CoinsOnDisk(), -1);
    engine::Files::SetDataFolder(folder);
    // Nothing has changed since the failed try, so that try must not count as written, or this one
    // could be skipped.
    controller().SaveAll(false);
    EXPECT_EQ(CoinsOnDisk(), 500);
}

TEST_F(Storage, AnUnreadableSaveGivesWayToTheLastGoodOneAndIsKept) {
    progress().SetCoins(700);
    controller().SaveAll(false);
    // Makes the 700 the last good save. The 800 then goes into the main file, whose bytes serve as
    // the material for the damage.
    GlobalStorageController::Storage().Flush();
    progress().SetCoins(800);
    controller().SaveAll(false);
    const std::string good = *Read(file);

    using EncryptStringSample::StringCipher::Encrypt;
    // The first was encrypted with a different phrase. The second has the right phrase but holds
    // only an empty MessagePack map, which must not pass for a save either.
    const std::string foreign = Encrypt("\x80", "another phrase"), empty = Encrypt("\x80", cipher.savePassPhrase);
    int aside = 0;
    for (const std::string& damaged :
         {good.substr(0, good.size() / 2), good.substr(0, 64), std::string(), foreign, empty}) {
        Write(file, damaged);
        engine::Files::Delete(file + ".digests"); // older versions have none
        engine::ExpectedErrors errors;
        const Shared<SavesData> found = LocalStorage().GetLocalSaves();
        ASSERT_TRUE(found);
        EXPECT_EQ(found->progress->Coins(), 700);
        EXPECT_TRUE(errors.Contains("Cant parse json!"));
        // Earlier files are not overwritten: the first damaged one gets the suffix .unreadable,
        // the second .unreadable2, and so on up to .unreadable5.
        EXPECT_EQ(*Read(file + ".unreadable" + (++aside > 1 ? std::to_string(aside) : "")), damaged);
    }
}

TEST_F(Storage, TheSaveOfTheLastTimeIsKeptWhenTheStartWritesItsOwn) {
    progress().SetCoins(700);
    controller().SaveAll(false);
    LocalStorage start;
    const Shared<SavesData> found = start.GetLocalSaves();
    found->progress->SetCoins(0);
    // The first write of a new LocalStorage must keep the file it found as the last good one, even
    // without a Flush. Otherwise the 700 would be lost with the damaged file.
    start.SaveUserProgress(found);
    Write(file, "damaged");
    engine::ExpectedErrors errors;
    EXPECT_EQ(CoinsOnDisk(), 700);
}

TEST_F(Storage, ANewGameNeverOverwritesWhatCouldNotBeRead) {
    Write(file, "not a save");
    Write(file + ".last", "nor this");
    engine::ExpectedErrors errors;
    // With both files unreadable, a new game of 500 coins begins. The saves after it write to the
    // same place, so both files must have been put aside under names of their own.
    controller().ReadAll();
    controller().SaveAll(false);
    controller().SaveAll(false);
    EXPECT_EQ(CoinsOnDisk(), 500);
    EXPECT_EQ(*Read(file + ".unreadable"), "not a save");
    EXPECT_EQ(*Read(file + ".last.unreadable"), "nor this");
}

TEST_F(Storage, JourneysSeeWhatIsOnTheDisk) {
    EXPECT_EQ(SavedValue("Progress.Hearts"), "none") << "nothing was written yet";
    controller().SaveAll(false);
    // Changes only the memory. The table still expects 500, because SavedValue looks at the
    // written save.
    progress().SetCoins(1);
    // A path that ends at a group gives the number of its entries, here Coins and Keys. A name
    // that isn't found comes back in brackets.
    const std::pair<const char*, const char*> expected[] = {
        {"Progress.Hearts", "50"},        {"Progress.Currency.Coins", "500"},
        {"Progress.Currency", "2"},       {"SB.Fixes.1", "MULTISCENE_FIX 0.9.31"},
        {"Progress.Lives", "(no Lives)"},
    };
    for (const auto& [path, value] : expected) EXPECT_EQ(SavedValue(path), value) << path;
}

TEST_F(Storage, AnAdoptedSaveTakesTheOldOnesPlace) {
    const auto fromServer = MakeShared<SavesData>();
    fromServer->Fix();
    GlobalStorageController::Storage().SaveUserProgress(fromServer);
    // Has to take up the save that the storage was given last, not stay with the one the fixture
    // read.
    controller().ReadAll();
    EXPECT_EQ(controller().SavesData(), fromServer);
}

TEST_F(Storage, EachEnvironmentHasItsOwnAccount) {
    using enum GeneralSettings::Environment;
    for (const auto environment : {Test, Staging, Production}) {
        general.environment = environment;
        EXPECT_EQ(LocalStorage::GetGameToken(), "");
        LocalStorage::SaveGameToken("token" + std::to_string(int(environment)));
        LocalStorage::SaveFakeDeviceId("device");
    }
    // The environment is still Production here, so only its token goes. The device id stays, and
    // so does the token of Staging.
    LocalStorage::ClearKeyChain();
    EXPECT_EQ(LocalStorage::GetGameToken(), "");
    EXPECT_EQ(LocalStorage::GetFakeDeviceId(), "device");
    general.environment = Staging;
    EXPECT_EQ(LocalStorage::GetGameToken(), "token2");

    EXPECT_EQ(LocalStorage::GetLastSaveDate(), -1);
    // Too large for 32 bits. Written under Staging and read under Production, it also shows that
    // the environments share this date.
    LocalStorage::SetLastSaveDate(5'000'000'000);
    general.environment = Production;
    EXPECT_EQ(LocalStorage::GetLastSaveDate(), 5'000'000'000);
    // A text that is no number counts as no date, which is -1.
    engine::Preferences::SetText("last_save_date", "yesterday");
    EXPECT_EQ(LocalStorage::GetLastSaveDate(), -1);
}
