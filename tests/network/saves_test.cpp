/*
 * Checks which of two saves goes on when a device and its server each hold one, how saves travel
 * to the server, and how far its clock is believed. A local server stands in for the real one: a
 * test puts a save into its reply, lets the resolver, an upload or a whole game start run frame by
 * frame, and then looks at the coins, dates and names that remain. Storage, account and resolver
 * are shared by everything in the process, so the tests that resolve a table of cases reset them
 * for each one and wait for its upload to end.
 */
#include "core/settings/game_settings.h"
#include "core/settings/general_settings.h"
#include "core/settings/resource_manager.h"
#include "engine/app/renewal.h"
#include "engine/text/format.h"
#include "network/api/game_server_api.h"
#include "network/server/game_server_account.h"
#include "network/server/garden_exchange.h"
#include "network/server/left_gardens.h"
#include "network/server/which_garden.h"
#include "persistence/bundles/additional_bundle_data.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/local_storage.h"
#include "persistence/progress/ho_enter_data.h"
#include "persistence/progress/progress_data.h"
#include "persistence/progress/save_name.h"
#include "persistence/storage_controller.h"
#include "support/local_server.h"
#include "support/started_game.h"
#include "support/zip.h"
#include "ui/ui_constants.h"
#include "ui/windows/ui_main_controller.h"

#include <mutex>

namespace {

// The envelope around a reply's data. Describe names the fields for ToMessagePack, so the client
// reads status and data as it would from the server.
template <class T> struct OkReply {
    std::string status = "ok";
    T data;
    static void Describe(ClassInfo<OkReply>& c) { FIELDS(c, status, data); }
};

// A device whose player the server knows; the test says which save lies there.
struct SavesOfTwoPlaces : GameTest {
    // The members are initialised before this body runs, so the web server has its address by now.
    // Id, token and session are set by hand, which spares the tests a login.
    SavesOfTwoPlaces() {
        ResourceManager::GetGeneralSettings()->GetCurrentEnvironmentSettings()->serverUrl = web.Url();
        GlobalStorageController::Storage() = {};
        GameServerAPI::CreateInstance(true);
        UIMainController::CreateInstance(true);
        StorageController::CreateInstance(true);
        account->Id = "7";
        account->Token = "t";
        account->SetLinked("s");
    }
    // One key earned makes it the save of somebody who has played. With 0 keys it is a first start
    // that was cut short, and such a save gives way to the server's without a question.
    static Shared<SavesData> SaveOf(const std::string& name, int keys = 1) { // see SaveName
        const auto save = MakeShared<SavesData>();
        save->Fix();
        save->progress->GetHOEnterData(1)->keysEarnedCount = keys;
        save->progress->sync = name;
        return save;
    }
    // Of a version that didn't count them.
    static Shared<SavesData> OlderSave(const std::string& sync, int saveTime) {
        // The name comes without a count here, as in "a" instead of "a 5", so saveTime has to
        // decide: 60 against 50 keeps the device's save, 60 against 70 takes the server's.
        const auto save = SaveOf(sync);
        save->progress->saveTime = saveTime;
        return save;
    }
    // Whatever doesn't ask for state.load is taken for an upload. The lock is needed because the
    // test changes the reply and the server reads it while frames go by.
    std::string Answer(const std::string& request) {
        std::lock_guard guard(lock);
        if (request.find("state.load") != request.npos) return LocalServer::Reply(loadReply);
        // In MessagePack \xa8 announces a string of eight bytes, so the key takes nine with its
        // head. The nine after it are enough for the longest integer, a head and eight bytes; a
        // shorter one is followed by other data, which is why the tests compare with starts_with.
        const size_t previous = request.find("\xa8previous");
        uploads.push_back(request.substr(previous + 9, 9));
        return LocalServer::Reply(saveReply);
    }
    void ServerHas(const SaveLoadRespDTO& data) {
        std::lock_guard guard(lock);
        loadReply = engine::ToMessagePack(OkReply<SaveLoadRespDTO>{.data = data});
    }

    std::mutex lock;
    // A map of two: status is "ok", and data is a map with the date alone, where \xcd announces 16
    // bits and 0x1770 is 6000. The literal is split after \xa4 because a hex escape takes every
    // hex digit that follows, and the d and a of "data" would be swallowed.
    std::string loadReply, saveReply = "\x82\xa6status\xa2ok\xa4"
                                       "data\x81\xa4"
                                       "date\xcd\x17\x70"; // 6000
    std::vector<std::string> uploads;                      // which save each replaces
    // Declared after the lock, the replies and the uploads: they exist before the first request
    // can reach Answer, and are destroyed after the server.
    LocalServer web{[this](const std::string& request) { return Answer(request); }};
    const Shared<GameServerAccount> account = GameServer::Instance().CurrentAccount();
    SavesConflictResolver& resolver = GameServer::Instance().conflictResolver;
};

} // namespace

// The device's save gets 1 coin and the server's 2, so the coins in storage tell afterwards which
// one went on. Where both sides hold play that the other lacks, a window has to ask.
TEST_F(SavesOfTwoPlaces, NobodysPlayIsReplacedUnasked) {
    enum Expected { Device, Server, Asked };
    // Sixty stretches, from "d 900" down to "d59 841", and none of them is this device's "a". Even
    // the oldest count is far above the device's 5, unlike "c 4 b 3", where the player has to be
    // asked.
    std::string longMemory = "d 900";
    for (int i = 1; i < 60; ++i) longMemory += " d" + std::to_string(i) + " " + std::to_string(900 - i);
    // A name lists stretches of play, the newest first, each with the count it reached. With "c 9
    // b 8 a 6" here and "b 7 a 6" there, the server's b 7 lies within this device's own b 8, so
    // the device's save goes on although "a 5" was the last one known to have been sent. With "b 7
    // a 5" against "a 8" each has something the other lacks.
    const struct {
        const char* name;
        // Null means that there is no save in that place.
        Shared<SavesData> device, server;
        Expected expected;
        const char* shared = "a 5"; // what the device last sent
        // With "k2id" the server's save is taken where an empty reason would ask: two cases with
        // "b 2" against "a 5" differ in nothing else.
        const char* reason = "";
        // The two cases that set this have the same saves, yet the first ends with the server's
        // and the second with the device's. The second relies on what the first left behind, so
        // they must stay neighbours in this order.
        bool uss = false;
    } cases[] = {
        {"nothing lies there", SaveOf("a 5"), nullptr, Device},
        {"the device has lost its own", nullptr, SaveOf("a 5"), Server},
        {"nobody else has played", SaveOf("a 6"), SaveOf("a 5"), Device},
        {"nor since the last start", SaveOf("b 7 a 6"), SaveOf("a 5"), Device},
        {"an answer was lost, two starts ago", SaveOf("c 9 b 8 a 6"), SaveOf("b 7 a 6"), Device},
        {"only somebody else has played", SaveOf("a 5"), SaveOf("c 9 a 5"), Server},
        {"and others before him", SaveOf("a 5"), SaveOf("d 12 c 9 a 5"), Server},
        {"so long that it has forgotten this device", SaveOf("a 5"), SaveOf(longMemory), Server},
        {"on from a copy that was older than this device's", SaveOf("a 5"), SaveOf("c 4 b 3"), Asked},
        {"both have", SaveOf("a 6"), SaveOf("c 9 a 5"), Asked},
        {"both have, after this one took over", SaveOf("b 7 a 5"), SaveOf("a 8"), Asked},
        {"the server went back to an older save", SaveOf("a 5"), SaveOf("c 5 a 4"), Asked},
        {"a power cut has cost the last save", SaveOf("a 4"), SaveOf("a 5"), Server},
        {"the server insists", SaveOf("a 6"), SaveOf("a 5"), Server, "", "", true},
        {"and again, or the game would never end loading", SaveOf("a 6"), SaveOf("a 5"), Device, "", "", true},
        {"a first start that was cut short", SaveOf("b 1", 0), SaveOf("a 5"), Server, ""},
        {"a new device that has played already", SaveOf("b 2"), SaveOf("a 5"), Asked, ""},
        {"and was found by the account", SaveOf("b 2"), SaveOf("a 5"), Server, "", "k2id"},
        {"an older version has gone on from here", SaveOf("a 5"), SaveOf("c 9 a"), Server},
        {"and from a part of it", SaveOf("a 6"), SaveOf("c 9 a"), Asked},
        {"this one has, from an older version's", SaveOf("c 9 a"), SaveOf("a 5"), Device},
        {"an older save, and nobody has played since", OlderSave("a", 60), OlderSave("b", 50), Device, ""},
        {"an older save, and somebody has", OlderSave("a", 60), OlderSave("b", 70), Server, ""},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.name);
        // Both the storage in memory and its file have to go, or the save of the case before could
        // turn up in one where the device has none.
        GlobalStorageController::Storage() = {};
        std::filesystem::remove(folder + "/datamp.json");
        if (one.device) {
            one.device->progress->SetCoins(1);
            GlobalStorageController::Storage().SaveUserProgress(one.device);
        }
        if (one.server) one.server->progress->SetCoins(2);
        SharedSave::SetName(one.shared);
        ServerHas({.state = one.server, .date = one.server ? 5000 : 0, .ts = 5500, .uss = one.uss});
        // No date yet, as before the first comparison. The check for a date above 0 at the end of
        // the loop shows that resolving has set it.
        account->SaveDate = -1;
        // Stays empty while a question is open, since the callback comes with the decision.
        std::optional<ResolveResult> result;
        resolver.ResolveSaveConflictOnStart(
            account, [&](ResolveResult r) { result = r; }, one.reason);
        const auto window = Windows()->GetWindow<BaseDialog>(UIConstants::DIALOG_SAVES_RESOLVER);
        // Either the decision or the window ends the wait, so a case with the wrong outcome fails
        // at the next check and not by running out of frames.
        ASSERT_TRUE(FramesUntil([&] { return result || window->IsOpened(); }));
        EXPECT_EQ(window->IsOpened(), one.expected == Asked);
        // Nobody answers the question here. Window and status are put back by hand, or an open
        // question would reach into the next case.
        window->CloseImmediately();
        resolver.CurrentResolveStatus = ResolveStatus::Resolved;
        // Where the player is asked, no save has been chosen, and there is nothing further to
        // compare.
        if (!result) continue;
        EXPECT_EQ(*result, one.expected == Device ? ResolveResult::KeepLocalSaves : ResolveResult::GetServerSaves);
        const auto& stored = GlobalStorageController::Storage().GetLocalSaves();
        EXPECT_EQ(stored->progress->Coins(), one.expected == Device ? 1 : 2);
        EXPECT_GT(account->SaveDate, 0);
        // A device's save that goes on may still be on its way up. Its answer would change the
        // account's date during the next case.
        FramesUntil([&] { return !account->PendingSaveUpload; });
    }
}

// A garden of 31 December takes another one for its own if that ends with the stretch from which it has gone on.
TEST(SaveNames, WhatIsDoneAfterSomebodyElseBelongsToANewStretch) {
    SaveName phone;
    // A deed of this very program, which "later" has no trace of when it is read from its text
    // below.
    phone.AddDeed();
    SaveName later("tablet 2 other 1"); // which doesn't remember the phone
    later.AddDeed();
    EXPECT_NE(later.stretches.front().play, phone.stretches.front().play);
    // A copy of the state between the two deeds. The second deed follows the first with nobody in
    // between, so it has to stay in the same stretch.
    const SaveName before = later;
    later.AddDeed();
    EXPECT_EQ(later.stretches.front().play, before.stretches.front().play);
    // Taking another save's place ends the stretch: the result follows both "before" and "phone",
    // and a name of its own keeps it apart from a save that has gone on from "before" alone.
    later.TakePlaceOf(phone);
    EXPECT_NE(later.stretches.front().play, before.stretches.front().play);
    EXPECT_TRUE(later.HasGoneOnFrom(before) && later.HasGoneOnFrom(phone));
}

TEST(SaveNames, WhatAnOlderGameMayHaveGoneOnFromBelongsToAStretchOfItsOwn) {
    // The last stretch has no count in the first name and a count of 1 in the second, which is all
    // that differs.
    for (const auto& [before, isNew] : {std::pair{"tablet 2 phone", true}, {"tablet 2 phone 1", false}}) {
        SaveName here(before);
        here.AddDeed();
        const std::string shared = here.stretches.front().play;
        // From here on the name counts as sent, so another device may go on from it. With "tablet
        // 2 phone" the next deed must open a new stretch; with "tablet 2 phone 1" it stays in the
        // one that was shared.
        SharedSave::SetName(here.Text());
        here.AddDeed();
        EXPECT_EQ(here.stretches.front().play != shared, isNew) << before;
    }
}

// It was saved an hour ago, while the clock of that device stood a year behind. Nobody was away for long.
TEST_F(SavesOfTwoPlaces, AWrongClockMakesNobodyAbsent) {
    // In seconds, like saveTime; 31,536,000 of them are 365 days.
    const int64_t now = int64_t(Clock::CalendarNow()), yearAgo = now - 31'536'000;
    const struct {
        const char* name;
        Shared<SavesData> device;
        int64_t expected;
    } cases[] = {{"on another device", nullptr, now - 3600},
                 {"on this one", SaveOf("a 5"), now - 3600},
                 {"and the server hasn't got it yet", SaveOf("a 6"), yearAgo}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.name);
        GlobalStorageController::Storage() = {};
        std::filesystem::remove(folder + "/datamp.json");
        const auto server = SaveOf("a 5");
        server->progress->saveTime = yearAgo;
        if (one.device) {
            one.device->progress->saveTime = yearAgo;
            GlobalStorageController::Storage().SaveUserProgress(one.device);
        }
        // These are milliseconds. The server's own two times lie 3600 seconds apart, so the save
        // is an hour old whatever the device's clock says, and its time becomes now - 3600. In the
        // last case the device's "a 6" is ahead of the server's "a 5" and keeps its own time of a
        // year ago.
        ServerHas({.state = server, .date = now * 1000, .ts = (now + 3600) * 1000});
        account->SaveDate = -1;
        bool isResolved = false;
        resolver.ResolveSaveConflictOnStart(
            account, [&](ResolveResult) { isResolved = true; }, "");
        ASSERT_TRUE(FramesUntil([&] { return isResolved; }));
        // A minute's tolerance for the time that the test itself takes.
        EXPECT_NEAR(double(GlobalStorageController::Storage().GetLocalSaves()->progress->saveTime),
                    double(one.expected), 60);
        FramesUntil([&] { return !account->PendingSaveUpload; });
    }
}

// Somebody else plays on this device meanwhile, and the valley may be another one when he comes back.
TEST_F(SavesOfTwoPlaces, WhatWasLeftOnADeviceIsNeverLess) {
    const struct {
        const char* name;
        // What the server holds when he comes back. If it contains all that he left, it goes on:
        // "c 9 a 5" covers "a 5", but "c 9 a 4" lacks the last deed, so his own is brought out
        // again.
        Shared<SavesData> there;
        bool isHis;               // what goes on
        const char* sent = "a 5"; // of what he left
        const char* who = "";
    } cases[] = {
        {"all is as he left it", SaveOf("a 5"), false},
        {"the valley has begun anew", SaveOf(""), true},
        {"it was put back from a copy", SaveOf("a 3"), true},
        {"he has played on elsewhere", SaveOf("c 9 a 5"), false},
        {"not all that he won here had arrived", SaveOf("a 4"), true, "a 4"},
        {"nor when he played on elsewhere", SaveOf("c 9 a 4"), true, "a 4"},
        {"somebody else comes", SaveOf(""), false, "a 5", "ann@home"},
    };
    LocalStorage& storage = GlobalStorageController::Storage();
    for (const auto& one : cases) {
        SCOPED_TRACE(one.name);
        const auto left = SaveOf("a 5");
        left->progress->SetCoins(77);
        // The order matters: the save, the name last sent and the owner must all be in place
        // before Leave puts the garden aside.
        storage.SaveUserProgress(left);
        SharedSave::SetName(one.sent);
        LeftGardens::SetOwner();
        LeftGardens::Leave();
        ConflictCase fetched;
        fetched.serverSave.response = {.state = one.there, .date = 5000, .ts = 9500};
        // Enter tells whether the garden that was left goes on. The 77 coins, which no fetched
        // save has, show that storage agrees with it.
        EXPECT_EQ(LeftGardens::Enter(one.who, fetched), one.isHis);
        EXPECT_EQ(storage.GetLocalSaves()->progress->Coins() == 77, one.isHis);
        if (!*one.who) continue;
        // Ann goes and the first player returns, to a server save without a name or a time. His
        // garden must have outlasted her visit.
        LeftGardens::Leave();
        fetched.serverSave.response.state = OlderSave("", 0);
        EXPECT_TRUE(LeftGardens::Enter("", fetched)) << "and he is still there afterwards";
    }
}

TEST_F(SavesOfTwoPlaces, OneSaveIsOnItsWayAndTheNewestWaits) {
    GlobalStorageController::Storage().SaveUserProgress(SaveOf("a 6"));
    // A date from the server means that the save was compared before, so the uploads can start at
    // once.
    account->SaveDate = 5000;
    for (int i = 0; i < 3; ++i) GameServer::Instance().UploadSave(GlobalStorageController::Storage().GetLocalSaves());
    ASSERT_TRUE(FramesUntil([&] { return !account->PendingSaveUpload; }));
    // Three calls make two uploads: the first is on its way, the second waits, and the third takes
    // the second's place.
    ASSERT_EQ(uploads.size(), 2u);
    EXPECT_TRUE(uploads[0].starts_with("\xcd\x13\x88")); // 5000
    EXPECT_TRUE(uploads[1].starts_with("\xcd\x17\x70")); // the date that the first was given
    EXPECT_EQ(account->SaveDate, 6000);
    EXPECT_EQ(LocalStorage::GetLastSaveDate(), 6000);
    EXPECT_EQ(SharedSave::Name(), "a 6");
}

TEST_F(SavesOfTwoPlaces, ARefusedSaveIsCompared) {
    GlobalStorageController::Storage().SaveUserProgress(SaveOf("a 9"));
    account->SaveDate = 5000;
    // The literals are split before "error" and "code" because e and c are hex digits and would be
    // drawn into the escape.
    saveReply = "\x82\xa6status\xa5"
                "error\xa4"
                "code\x64"; // 100
    ServerHas({.state = SaveOf("a 8"), .date = 5900, .ts = 6000});
    GameServer::Instance().UploadSave(GlobalStorageController::Storage().GetLocalSaves());
    ASSERT_TRUE(
        FramesUntil([&] { return account->SaveDate == 5900; })); // it is this device's own, and the newer one follows
    FramesUntil([&] { return !account->PendingSaveUpload; });
    // The server goes on refusing, so the number of attempts isn't fixed. Two show that the save
    // was sent again after the comparison.
    EXPECT_GE(uploads.size(), 2u);
}

// While the account's windows are open nothing is saved, so nobody else compares it.
TEST_F(SavesOfTwoPlaces, WhoLeavesForAnotherAccountSendsHomeWhatWasNeverComparedToo) {
    GlobalStorageController::Storage().SaveUserProgress(SaveOf("a 6"));
    account->SaveDate = -1;
    GardenExchange exchange;
    bool isAnswered = false;
    exchange.Fetch("other", "ben@home", {&exchange, [&](bool) { isAnswered = true; }});
    ASSERT_TRUE(FramesUntil([&] { return isAnswered; }));
    // 6000 is the date in the reply to an upload, so the player's own save went up before the
    // other account's answer was reported.
    EXPECT_EQ(account->SaveDate, 6000);
}

// Another device has played on, with a bundle that this one lacks. The server may be there when the game begins anew.
static void TakeGardenWithNewBundle(StartedGame& test, bool isServerThere) {
    const std::string bundle = ZipOf("note.txt", "new");
    std::string load, list;
    // Until the game has begun anew the server gives out the save alone. Login, bundle list and
    // bundle are held back, so the bundle can't arrive any earlier.
    std::atomic<bool> hasBegunAnew = false;
    LocalServer web([&](const std::string& request) {
        const auto asks = [&request](const char* what) { return request.find(what) != request.npos; };
        if (asks("state.load")) return LocalServer::Reply(load);
        if (hasBegunAnew) {
            if (asks("link.login"))
                return LocalServer::Reply(R"({"status":"ok","data":{"id":7,"token":"t","session":"s"}})");
            if (asks("bundles_v3")) return LocalServer::Reply(list);
            if (asks("extra.bundle")) return LocalServer::Reply(bundle);
        }
        return LocalServer::Reply(R"({"status":"ok"})");
    });
    ResourceManager::GetGeneralSettings()->GetCurrentEnvironmentSettings()->serverUrl = web.Url();
    engine::Web::SetReachable(true);
    const Shared<GameServerAccount> account = GameServer::Instance().CurrentAccount();
    account->Id = "7";
    account->Token = "t";
    LocalStorage::SaveGameId("7");
    LocalStorage::SaveGameToken("t");
    list = ResourceManager::GetResource<StreamingAssetsBundlesVersions>("StreamingAssetsBundleList")->bundleListText;
    // The 8 is the length of "main":{ with its quotes, so the entry lands right behind the brace,
    // and its comma parts it from what follows. Doubled braces come out of Format as single ones.
    // Size and hash are taken from the real archive, so that the download matches its entry.
    list.insert(list.find("\"main\":{") + 8, engine::Format(R"("extra":{{"v":1,"fs":{0},"crc":"{1}"}},)", bundle.size(),
                                                            BundleHash::Of(bundle).Text()));
    const auto save = MakeShared<SavesData>();
    save->Fix();
    save->progress->SetCoins(4711);
    save->additionalBundleData->Add({"elsewhere", {"extra"}});
    load = engine::ToMessagePack(OkReply<SaveLoadRespDTO>{.data = {.state = save, .date = 5000, .ts = 5500}});
    account->SetLinked("s");
    GameServer::Instance().SetOnline(true);

    GameServer::Instance().conflictResolver.ResolveSaveConflictOnStart(account, {}, "k2id");
    // The flag is raised in the frame in which the game begins anew, and from then on the server
    // hands out the rest.
    ASSERT_TRUE(test.FramesUntil([&] { return hasBegunAnew = hasBegunAnew || engine::Renewal::Do(test.world); }));
    Clock::SetByHand(0.01); // the game waits a second for the list, and a busy machine needs more than ten frames
    // The settings are new, too, and name no server.
    if (isServerThere) ResourceManager::GetGeneralSettings()->GetCurrentEnvironmentSettings()->serverUrl = web.Url();
    ASSERT_TRUE(test.ComesInto("GardenScene"));
    EXPECT_EQ(Save()->Progress()->Coins(), 4711);
    // The garden opens in both cases and has the server's 4711 coins; the bundle is there if the
    // server was.
    EXPECT_EQ(AssetBundlesLoader::Instance()->IsAssetBundleLoaded("extra"), isServerThere);
}

TEST_F(StartedGame, TheServersGardenOpensOnceItsBundlesAreHere) { TakeGardenWithNewBundle(*this, true); }
TEST_F(StartedGame, TheServersGardenOpensWithoutItsBundles) { TakeGardenWithNewBundle(*this, false); }

// A server that answers late: the first garden is still being built when another one comes. It is built to its end, and
// the other one takes its place with the next save.
TEST_F(GameStart, TheServersGardenWaitsUntilTheFirstOneStands) {
    const auto save = MakeShared<SavesData>();
    save->Fix();
    save->progress->SetCoins(4711);
    const std::string load =
        engine::ToMessagePack(OkReply<SaveLoadRespDTO>{.data = {.state = save, .date = 5000, .ts = 5500}});
    std::atomic<int> asked = 0;
    LocalServer web([&](const std::string& request) {
        const bool isLoad = request.find("state.load") != request.npos;
        asked += isLoad;
        return LocalServer::Reply(isLoad ? load : R"({"status":"ok"})");
    });
    Start();
    ASSERT_TRUE(FramesUntil([] { return SceneLoader::HasInstance(); }));
    int started = 0;
    Watched note;
    // Counts finished starts, which shows below whether the first garden was still being built
    // when the answer came.
    SceneLoader::Instance()->OnGameStart.Add(&note, [&] { ++started; });
    ASSERT_TRUE(FramesUntil([] {
        ResourceManager::GetGameSettings()->instantiateSkinsCountPerFrame = 1; // it takes a while, as on a device
        return SceneLoader::Instance()->CurrentSceneName() == "GardenScene";
    }));
    ResourceManager::GetGeneralSettings()->GetCurrentEnvironmentSettings()->serverUrl = web.Url();
    engine::Web::SetReachable(true);
    const Shared<GameServerAccount> account = GameServer::Instance().CurrentAccount();
    account->Id = "7";
    account->Token = "t";
    account->SetLinked("s");
    GameServer::Instance().SetOnline(true);
    GameServer::Instance().conflictResolver.ResolveSaveConflictOnStart(account, {}, "k2id");
    while (!asked) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    // The loop before this line waits for the request, and these 50 milliseconds leave time for
    // the reply.
    std::this_thread::sleep_for(std::chrono::milliseconds(50)); // the answer is here before the next frame

    EXPECT_EQ(started, 0);
    ASSERT_TRUE(FramesUntil([&] { return started > 0; }));
    // This save is the moment at which the waiting garden may take over; the game begins anew
    // after it.
    Save()->SaveAll(true);
    bool isNew = false;
    ASSERT_TRUE(FramesUntil([&] { return isNew |= engine::Renewal::Do(world); }));
    EXPECT_TRUE(ComesInto("GardenScene"));
    EXPECT_EQ(Save()->Progress()->Coins(), 4711);
}

// The clocks: the server's time goes on for 40 seconds without it, and can't be moved by the device's.
TEST_F(GameTest, ServerTimeStandsStillWithoutTheServer) {
    GameServer& server = GameServer::Instance();
    // The server is 5000 seconds ahead, so its time can't be mistaken for the device's.
    const int now = int(Clock::CalendarNow()), there = now + 5000;
    EXPECT_EQ(server.GetServerTime().status, GameServerTimerStatus::NotConnected);
    server.UpdateServerTS(1e18); // no time at all
    EXPECT_EQ(server.GetServerTime().value, now);
    // LL, because the milliseconds don't fit into an int.
    server.UpdateServerTS(there * 1000LL);
    const struct {
        int device, time;
        GameServerTimerStatus status;
    } cases[] = {
        {0, 0, GameServerTimerStatus::Reliable},
        {40, 40, GameServerTimerStatus::Reliable},
        {41, 40, GameServerTimerStatus::NotReliable},
        {-3600, -40, GameServerTimerStatus::NotReliable},
    };
    for (const auto& one : cases) {
        Clock::SetCalendar(now + one.device);
        // All cases count from the one time the server gave. At 41 seconds the value stays at 40
        // and is no longer reliable; a clock put back by an hour moves it by 40 seconds and no
        // more.
        EXPECT_EQ(server.GetServerTime().value, there + one.time);
        EXPECT_EQ(server.GetServerTime().status, one.status);
    }
}
