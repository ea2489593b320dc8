/*
 * Checks what the parts of the saved game remember, working on objects in memory. Blocks that
 * mirror live content, such as locations, journal and quests, need their controllers or systems
 * created and filled first; saving or updating then copies content into the block, and for
 * locations Load carries it back. In locations and journal, entries that the content doesn't know
 * must survive this copy, so missing content can't wipe a player's progress. Waits are played by
 * moving Clock on, so the order of Advance calls and checks matters in the timed tests.
 */
#include "analytics/records/level_records.h"
#include "core/game/game_controller.h"
#include "journal/journal_controller.h"
#include "location/characters/base_character.h"
#include "location/location_controller.h"
#include "network/server/game_server.h"
#include "persistence/analytics/analytics_tutorial_data.h"
#include "persistence/bundles/asset_bundles_loader.h"
#include "persistence/location/scene_save_data.h"
#include "persistence/match3/match3_block.h"
#include "persistence/player/strings_block.h"
#include "persistence/progress/ho_last_session_data.h"
#include "persistence/progress/progress_data.h"
#include "persistence/purchases/iap_history.h"
#include "persistence/purchases/offers_block.h"
#include "persistence/resources/game_resources_block.h"
#include "persistence/rewards/bet_data.h"
#include "persistence/rewards/daily_bonus_block.h"
#include "persistence/rewards/fortune_wheel_data.h"
#include "persistence/rewards/roulette_block.h"
#include "persistence/saves_data.h"
#include "persistence/story/journal_block.h"
#include "persistence/story/quest_block.h"
#include "persistence/teams/team_data.h"
#include "sdk/core/level_attempt_info.h"
#include "shop/purchases/max_payment_settings.h"
#include "story/quests/quest_system.h"
#include "support/save_test.h"

using Blocks = SaveTest;

TEST_F(Blocks, ANewSaveHasEverythingAtItsStart) {
    SavesData save;
    save.Fix();
    ProgressData& progress = *save.progress;
    EXPECT_EQ(progress.Coins(), 500);
    EXPECT_EQ(progress.Keys(), 3);
    EXPECT_EQ(progress.hearts, 50);
    EXPECT_EQ(progress.livesLimit, 50);
    for (int one : {progress.match3Level, progress.signInCount, progress.hiddenObjectId, progress.attempt})
        EXPECT_EQ(one, 1);
    EXPECT_EQ(progress.pinkLivesSaveData->count, 50);
    EXPECT_EQ(progress.sceneName, "GardenScene");
    EXPECT_EQ(save.GetBoosterCount(BoosterType::Magnet), 3);
    EXPECT_TRUE(save.BoosterLocked(BoosterType::Magnet));
    EXPECT_EQ(save.betData->energyBetValue, -1);
    EXPECT_EQ(save.dailyBonusBlock->lastRewardDay, -1);
    EXPECT_EQ(save.analyticsTutorialData->hoModeData.size(), 9u);
    EXPECT_TRUE(save.sb->IsFixApplied("OffersFIX 0.9.23"));
    ASSERT_EQ(save.sceneSaveDatas->size(), 1u);
    EXPECT_EQ(save.sceneSaveDatas->at(0)->cb, save.cb) << "one block, seen from two places";
    EXPECT_EQ(save.sceneSaveDatas->at(0)->lb, save.lb);
}

TEST_F(Blocks, ARepairDoesNothingTwice) {
    SavesData save;
    save.Fix();
    // Between the two repairs the save is changed in ways that Fix could take for damage: a
    // booster is spent, a currency loses its entry and a second scene appears. The second Fix must
    // not hand out the starting amounts again.
    save.UseBooster(BoosterType::Magnet);
    save.progress->currency->erase(SoftCurrencyType::Keys);
    save.iapHistoryBlock->activeOffer = MakeShared<IAPOfferHistory>();
    const auto offer = save.iapHistoryBlock->activeOffer; // one record, seen from two places
    const auto scene = save.GetSceneSave("MysteryHotelScene");
    save.Fix();
    EXPECT_EQ(save.GetBoosterCount(BoosterType::Magnet), 2) << "what was used isn't filled up";
    EXPECT_FALSE(save.progress->HasCurrency(SoftCurrencyType::Keys));
    // The offer was put into iapHistoryBlock; after Fix, offersBlock holds the very same record
    // and not a copy.
    EXPECT_EQ(save.offersBlock->progressionOffer, offer);
    EXPECT_EQ(save.GetSceneSave("MysteryHotelScene"), scene);
    EXPECT_EQ(save.sceneSaveDatas->size(), 2u);
}

TEST_F(Blocks, CurrenciesTellOfTheirChanges) {
    ProgressData progress;
    std::vector<int> told;
    progress.OnCurrencyChange.Add([&](SoftCurrencyType, int balance) { told.push_back(balance); });
    EXPECT_EQ(progress.Keys(), 0);
    progress.SetStars(4); // the first value of a currency tells nobody
    progress.SetStars(5);
    progress.AddCurrency(-2, SoftCurrencyType::Stars);
    EXPECT_EQ(told, (std::vector{5, 3}));
}

TEST_F(Blocks, ResourcesAreNeverOverspent) {
    GameResourcesBlock block;
    block.AddResources(CrossCurrency::Frendies, 5);
    EXPECT_FALSE(block.UseResource(CrossCurrency::Frendies, 6));
    EXPECT_EQ(block.GetResourceAmount(CrossCurrency::Frendies), 5);
    EXPECT_TRUE(block.UseResource(CrossCurrency::Frendies, 5));
    EXPECT_FALSE(block.UseResource(CrossCurrency::Frendies, 0)) << "its entry is gone";

    block.AddBooster(BoosterType::Stamp, -2);
    EXPECT_FALSE(block.UseBooster(BoosterType::Stamp));

    // Equal times stay separate entries and 0 leaves none, so the list is 1800, 3600, 3600.
    // UseInfLives takes out one match and not both.
    for (int seconds : {1800, 3600, 3600, 0}) block.AddInfLives(seconds);
    block.UseInfLives(3600);
    EXPECT_EQ(*block.GetInfinityLives(), (std::vector{1800, 3600}));
}

TEST_F(Blocks, BuildingsComeBackAsTheyWere) {
    GameController::CreateInstance(true)->Locations = MakeShared<LocationController>();
    // Each call builds a new object from the same content, so calling it again later with the same
    // id stands for a restarted game. A skin is one object, shared between the lookup by name and
    // the one by index.
    const auto options = [](int id, Building::State state) {
        const auto building = MakeShared<Building>();
        building->buildingName = "house" + std::to_string(id);
        building->saveId = id;
        building->defaultSkin = MakeShared<BuildingSkinOption>("", 9, "ruin");
        for (int index : {0, 1, 2, 33}) {
            const std::string name = "skin" + std::to_string(index);
            building->skinOptions[name] = building->skinsMapper[index] =
                MakeShared<BuildingSkinOption>("", index, name);
        }
        const auto step = MakeShared<BuildingSkinOption>("", 20, "walls");
        building->skinProgress["walls"] = building->skinsMapper[20] = step;
        building->SetInitialState(state);
        return building;
    };
    using enum Building::State;
    const Shared<LocationController>& locations = Game()->Locations();
    LocationBlock older{MakeShared<std::vector<LocationSubBlock>>(1), {}};
    older.subBlocks->at(0) = {Built, MakeShared<std::vector<LocationSaveItem2>>(1)};
    older.Save();
    EXPECT_EQ(older.subBlocks->at(0).buildings->size(), 1u) << "missing content takes nothing away";

    const auto built = options(1, Built), customized = options(2, Customizeable), bare = options(3, Built);
    for (const auto& building : {built, customized, bare, options(4, WaitingForButton)})
        locations->AddBuilding(building);
    built->SetInitialSkin("walls");
    built->skinOptions["skin0"]->buildStarted = true;
    built->skinOptions["skin0"]->endTime = 777;
    customized->SetInitialSkin("skin2");
    customized->skinOptions["skin2"]->purchased = customized->skinOptions["skin33"]->purchased = true;
    customized->skinOptions["skin2"]->buildStarted = true; // bought counts for more

    LocationBlock block;
    block.Load(); // never saved: changes nothing
    EXPECT_FALSE(block.buildingsInProcess);
    engine::ExpectedErrors errors;
    block.Save();
    EXPECT_TRUE(errors.Contains("Building with id house3 has null skin, ignore save"));
    // Both skin0 of house1 and skin2 of house2 were started, but skin2 is already purchased, so
    // just skin0 counts as in process.
    EXPECT_EQ(block.buildingsInProcess->size(), 1u);
    // A purchased skin sets the bit of its index, counted round at 32: skin2 sets bit 2 and skin33
    // sets bit 33 - 32 = 1, which gives 0b110.
    EXPECT_EQ(block.FindSubBlock(Customizeable)->buildings->at(0).boughtSkins, 0b110);
    EXPECT_TRUE(block.IsBuildingSaved(1, Built));
    EXPECT_FALSE(block.IsBuildingSaved(1, Customizeable));
    EXPECT_FALSE(block.IsBuildingSaved(3, Built));
    // Entries are planted that this content can't produce: one for house3, which has no skin to
    // save, and two for id 99, which no building has.
    block.FindSubBlock(Built)->buildings->push_back({3, 5, 0b10});
    block.FindSubBlock(Customizeable)->buildings->push_back({99, 5, 0b10});
    block.buildingsInProcess->push_back({99, 777, 1});
    block.FindSubBlock(Customizeable)->buildings->at(0).boughtSkins = 0b1001; // the last one is unknown here
    for (int i : {1, 2}) {
        SCOPED_TRACE(i);
        block.Save();
        EXPECT_TRUE(block.IsBuildingSaved(3, Built)) << "what was saved of it stays";
        EXPECT_TRUE(block.IsBuildingSaved(99, Customizeable)) << "also when the content knows no such building";
        EXPECT_EQ(block.FindSubBlock(Customizeable)->buildings->size(), 2u);
        // Worked out from 0b1001: bit 0 belongs to skin0, which is known and not bought, so it
        // goes; bit 3 belongs to no skin here, so it stays; bits 1 and 2 come from skin33 and
        // skin2. Together that is 0b1110.
        EXPECT_EQ(block.FindSubBlock(Customizeable)->buildings->at(0).boughtSkins, 0b1110);
        EXPECT_EQ(block.buildingsInProcess->size(), 2u);
    }

    const auto builtAgain = options(1, Default), customizedAgain = options(2, Default);
    locations->AddBuilding(builtAgain);
    locations->AddBuilding(customizedAgain);
    block.Load();
    EXPECT_EQ(builtAgain->CurrentState(), Built);
    EXPECT_EQ(builtAgain->CurrentSkin(), "walls");
    EXPECT_EQ(builtAgain->skinOptions["skin0"]->endTime, 777);
    EXPECT_EQ(builtAgain->ExecutableBuilds(), std::vector<std::string>{"skin0"});
    EXPECT_EQ(customizedAgain->CurrentState(), Customizeable);
    EXPECT_EQ(customizedAgain->CurrentSkin(), "skin2");
    EXPECT_TRUE(customizedAgain->skinOptions["skin2"]->purchased);
    EXPECT_FALSE(customizedAgain->skinOptions["skin0"]->purchased);
}

TEST_F(Blocks, CharactersAreSavedOnceTheyWereAdded) {
    const auto add = [](const char* name) {
        const auto character = SceneObject::Create(name)->Add<BaseCharacter>();
        character->characterName = name;
        return character;
    };
    // The passer is in the scene but was never added to the block, and gone is an empty reference
    // that the update has to step over.
    const OrderedMap<std::string, Ref<BaseCharacter>> characters = {
        {"Orvina", add("Orvina")}, {"Rowan", add("Rowan")}, {"passer", add("passer")}, {"gone", {}}};
    CharactersBlock block;
    block.AddCharactersData(*characters.at("Orvina"));
    block.AddCharactersData(*characters.at("Rowan"));
    characters.at("Orvina")->Object().SetPosition({3, 4, 5});
    characters.at("Rowan")->ignoreSave = true;
    block.UpdateCharactersData(characters);
    // Rowan was added too, but ignoreSave takes that entry out, which leaves Orvina alone.
    ASSERT_EQ(block.charactersData->size(), 1u);
    EXPECT_EQ(block.charactersData->at(0).GetPosition(), Vector3(3, 4, 5));
}

TEST_F(Blocks, TheJournalKeepsFragmentsAsBits) {
    GameController::CreateInstance(true)->Journal = MakeShared<JournalController>();
    Game()->Journal()->historicalPhotos = {{"mill", {{1, true}, {2, false}, {3, true}, {64, true}}}};
    Game()->Journal()->friends = {{"Rowan", true}, {"Ada", false}};
    JournalBlock block;
    block.UpdateBlock();
    // Fragment n is bit n - 1: 1 gives 1, 3 gives 4 and 64 gives the top bit, together
    // 0x8000000000000005. Fragment 2 is false and leaves its bit clear. The cast compares the bits
    // without regard to a sign.
    EXPECT_EQ(uint64_t(block.historical->at(0).frags), 0x8000000000000005u);
    EXPECT_EQ(*block.friends, std::vector<std::string>{"Rowan"});

    *Game()->Journal() = {};
    block.UpdateBlock();
    EXPECT_EQ(block.friends->size(), 1u) << "missing content takes nothing away";
}

TEST_F(Blocks, EveryGroupOfQuestsGetsTheCompleteOnes) {
    using Assets::Scripts::Quests::QuestSystem;
    QuestSystem& story = *QuestSystem::CreateInstance(false);
    story.chapters["training"] = MakeShared<Chapter>();
    story.chapters["training"]->currentDayId = 2;
    story.currentChapterId = "training";
    for (int id : {1, 2, 3}) {
        const auto quest = story.allQuests[std::to_string(id)] = MakeShared<Quest>();
        quest->saveId = id;
        quest->status = id == 2 ? QuestState::Available : QuestState::Complete;
    }
    const auto block = story.saveData = MakeShared<QuestBlock>();
    story.Save();
    ASSERT_EQ(block->subBlocks->size(), 1u);
    // The new group is marked Locked and comes without quests; Save must still give it the
    // complete ones, 1 and 3, whatever its own state.
    block->subBlocks->push_back({QuestState::Locked, {}});
    story.Save();
    for (const QuestSubBlock& group : *block->subBlocks) EXPECT_EQ(*group.quests, (std::vector{1, 3}));
    EXPECT_EQ(block->currentGlobalDay, 2);
}

TEST_F(Blocks, CoinModeCountsApartFromTheMainGame) {
    ProgressData progress;
    progress.attempt = 30;
    progress.GetHOEnterData(5)->keysEarnedCount = 4;
    progress.GetHOEnterData(6)->keysEarnedCount = 3;
    CoinModeData coinMode;
    coinMode.GetHOEnterData(5)->starsEarned = 2;
    // The question uses itself up: the first call answers true, and the next one false although
    // Reset hasn't run.
    EXPECT_TRUE(coinMode.NeedReset());
    EXPECT_FALSE(coinMode.NeedReset());
    // Reset brings in the levels known to progress: 6 gets an entry, 5 keeps its own. The key
    // total is 4 + 3 = 7, and the main game's attempt 30 goes to globalAttempt while attempt is 1.
    coinMode.Reset(progress);
    EXPECT_EQ(coinMode.hoEnterData->size(), 2u);
    EXPECT_EQ(coinMode.GetHOEnterData(5)->starsEarned, 2) << "what was counted stays";
    EXPECT_EQ(coinMode.totalEarnedKeysCount, 7);
    EXPECT_EQ(coinMode.globalAttempt, 30);
    EXPECT_EQ(coinMode.attempt, 1);
}

TEST_F(Blocks, ALevelCutShortIsReportedAsItWas) {
    HOLastSessionData session;
    DTOCompleteHO level;
    level.result = "AppClose";
    level.abGroup = "B";
    level.radar = 2;
    level.clock = 1;
    level.notFoundGoals = {"rake"};
    session.UpdateData(level);
    LevelAttemptInfo attempt;
    attempt.abGroup = "12_B";
    attempt.goal1 = 15;
    attempt.levelVer = 4;
    // Both records go into one session and come out separately: each keeps its own abGroup, since
    // the two differ, while levelVer, set only on the attempt, also reaches the level record.
    session.UpdateLevelAttemptData(attempt);

    const DTOCompleteHO levelAgain = session.GetHOLastSessionData();
    EXPECT_EQ(levelAgain.abGroup, "B") << "not the one of the attempt";
    EXPECT_EQ(levelAgain.notFoundGoals, level.notFoundGoals);
    EXPECT_EQ(levelAgain.levelVer, 4);
    const LevelAttemptInfo attemptAgain = session.GetLevelAttemptInfo();
    EXPECT_EQ(attemptAgain.abGroup, "12_B");
    EXPECT_EQ(attemptAgain.goal1, 15);
    EXPECT_EQ(attemptAgain.completedType, 4);
    // The test never set this field: it is the sum of the boosters used, radar 2 + clock 1 = 3.
    EXPECT_EQ(attemptAgain.boostsOnLvl, 3);
}

TEST_F(Blocks, SpinsKnowWhereTheyCameFrom) {
    RouletteBlock block;
    block.AddFreeSpin("a", RewardSourceType::Purchase);
    block.AddFreeSpin("a", RewardSourceType::Tournament);
    RewardSourceType source;
    EXPECT_TRUE(block.UseSpin("a", source));
    EXPECT_EQ(source, RewardSourceType::Tournament);
    EXPECT_TRUE(block.UseSpin("a", source));
    EXPECT_EQ(source, RewardSourceType::Purchase);
    EXPECT_FALSE(block.UseSpin("a", source));
    EXPECT_EQ(block.SpinsUsed("a"), 2);
}

TEST_F(Blocks, TheFortuneWheelIsFreeOnceADay) {
    using FortuneWheel::WheelType;
    FortuneWheelData wheel;
    EXPECT_EQ(wheel.GetWheelType(), WheelType::Free);
    EXPECT_EQ(wheel.GetSpinByType("free"), 1);
    wheel.SetLastSpinedTime(int(Clock::CalendarNow()));
    EXPECT_EQ(wheel.GetWheelType(), WheelType::NotAwailable);
    EXPECT_EQ(wheel.GetEndTime(), 86400);
    // A paid spin outranks the clock: the wheel is Paid while the day's wait runs and still Paid
    // after it, until the flag is taken back.
    wheel.SetFortuneWheelWasPaid(true);
    EXPECT_EQ(wheel.GetWheelType(), WheelType::Paid);
    Clock::Advance(86401);
    EXPECT_EQ(wheel.GetWheelType(), WheelType::Paid) << "a bought spin waits for its player";
    wheel.SetFortuneWheelWasPaid(false);
    EXPECT_EQ(wheel.GetWheelType(), WheelType::Free);
}

TEST_F(Blocks, EachSetOfMatch3LevelsHasItsPlace) {
    // Set before the block is built, since its constructor fills in the levels from this list.
    match3.match3List = {{Match3Type::Event, "spring", 1}, {Match3Type::Event, "summer", 1}};
    Match3Block block;
    ASSERT_EQ(block.additionalMatch3Levels->size(), 1u) << "one of each type";
    block.SaveMatch3Data(Match3Type::Event, "autumn", 5);
    // A second save under the same type and name overwrites the level, and asking for the unknown
    // winter adds an entry at level 1. The first entry, autumn and winter make 3.
    block.SaveMatch3Data(Match3Type::Event, "autumn", 6);
    EXPECT_EQ(block.GetMatch3Data(Match3Type::Event, "autumn")->level, 6);
    EXPECT_EQ(block.GetMatch3Data(Match3Type::Infinity, "winter")->level, 1);
    EXPECT_EQ(block.additionalMatch3Levels->size(), 3u);
}

TEST_F(Blocks, TeamsAnswerWithinAWeek) {
    TeamData team;
    // The second number is the request's life in hours: 168 is 7 * 24, so the team is still closed
    // after 167 hours and open again after one more.
    team.AddRequest(7, 168);
    team.AddRequest(8, 200);
    team.MakeRequestRejected("8");
    Clock::Advance(167 * 3600);
    EXPECT_FALSE(team.IsTeamAvailableForRequest(7));
    Clock::Advance(3600);
    EXPECT_TRUE(team.IsTeamAvailableForRequest(7));
    // After 168 hours the request to team 7 has run out and is dropped; the one to team 8 has 32
    // of its 200 hours left and keeps its rejection.
    team.UpdateRequestData();
    EXPECT_EQ(team.requestData->size(), 1u);
    EXPECT_TRUE(team.IsRejected(8));
    EXPECT_FALSE(team.IsRejected(9));

    for (int id : {1, 2, 2, 3}) team.AddMessageToHide(id);
    // Only hidden ids that still occur among the given messages stay: 1 and 2 go, and 4 isn't
    // added since nobody hid it.
    team.RefreshMessagesData({3, 4});
    EXPECT_EQ(*team.messagesToHide, std::vector{3});
}

TEST_F(Blocks, ThePaymentTierSinksWhileNothingIsBought) {
    AssetBundlesLoader::CreateInstance(true);
    ASSERT_TRUE(engine::AssetStore::Open("settings"));
    MaxPaymentSettings& settings = *engine::AssetStore::Get<MaxPaymentSettings>("settings", "MaxPaymentSettings");
    settings.configs = {{{10, 50}, 2, 10}};
    settings.reloadTime = "09:00:00";
    // 8 o'clock on day 20000, one hour before reloadTime, so the next update falls on the same
    // day. Each later step of 86,400 seconds crosses 9 o'clock once.
    Clock::SetCalendar(20'000 * 86'400.0 + 8 * 3600);
    EXPECT_EQ(settings.GetNextUpdateTime(), 20'000 * 86'400 + 9 * 3600) << "still today";

    MaxPayment payment;
    payment.value = 20;
    for (const double expected : {20, 20, 10}) {
        payment.Update();
        payment.Update(); // one cycle a day, however often
        EXPECT_EQ(payment.value, expected);
        Clock::Advance(86'400);
    }
    EXPECT_EQ(payment.cycle, 0);
    // The clock went on by a day at the end of the loop, so this Update opens a new cycle, which
    // the purchase of 5 sets back to 0.
    payment.Update();
    payment.OnProductPurchased(5);
    EXPECT_EQ(payment.value, 10) << "a smaller purchase only holds the tier";
    EXPECT_EQ(payment.cycle, 0);
    payment.OnProductPurchased(60);
    payment.Update();
    // 60 lies above the configured 10 to 50, so Update has no rule to lower it.
    EXPECT_EQ(payment.value, 60) << "nobody said how it would sink from there";
}

TEST_F(Blocks, PurchasesAddUp) {
    IAPHistory history;
    history.AddNewPurchase(Product(4.99f, 2));
    EXPECT_TRUE(history.newDepositOnLevel);
    history.AddNewPurchase(Product(4.99f, 1));
    EXPECT_EQ(history.GetItems().size(), 1u);
    EXPECT_EQ(history.GetPurchaseCount("pack"), 2);
    EXPECT_FLOAT_EQ(history.GetAverageDepositValue(), 4.99f);
    const Product newer(1, 3);
    EXPECT_FALSE(history.IsProductPurchased(&newer));

    history.AddNewPurchase(Product(1.99f, 1, true));
    EXPECT_FLOAT_EQ(history.lastDepositValue, 4.99f);
    history.AddNewPurchase(Product(1.99f, 1));
    EXPECT_FLOAT_EQ(history.lastDepositValue, 1.99f);
    // All four purchases count, the one with the third argument too: 2 * 4.99 + 2 * 1.99 = 13.96,
    // rounded up to 14. Without that one the sum would be 11.97 and the result 12.
    EXPECT_EQ(history.GetTotalMoneySpentCeil(), 14);

    Clock::Advance(86'399);
    // Days are whole spans of 86,400 seconds since the last purchase, so one second short is still
    // 0.
    EXPECT_EQ(history.GetDaysWithoutPurchase(), 0);
    Clock::Advance(1);
    EXPECT_EQ(history.GetDaysWithoutPurchase(), 1);
}
