/*
 * Checks the older game's save files, purse, collections, star progress and drops against exact
 * expected values. The data behind most of them is static and is read in on first use, so the
 * fixture forgets it around each test, and a test that needs older files writes them before it
 * asks for a value. The star test feeds a collector model of stub things to the progress handler,
 * which books its results in the same records that the purse functions read. The drop tests work
 * on plain values and need no fixture.
 */
#include "data/older_game/data_hanler.h"
#include "data/older_game/game_values.h"
#include "engine/draw/sprite.h"
#include "engine/files/preferences.h"
#include "hidden_object/classic/collector_model.h"
#include "hidden_object/classic/drops/collection_config.h"
#include "hidden_object/classic/drops/drop_choice.h"
#include "hidden_object/classic/progress_handler.h"
#include "support/game_test.h"

namespace {

struct OlderGame : GameTest {
    OlderGame() { DataHanler::Forget(); }
    ~OlderGame() override {
        DataHanler::Forget();
        // The star test appends a level to this static list, and it would still be there for the
        // next test.
        DataHanler::hoConfigs = {};
    }
    std::string FileOf(const std::string& name) const {
        return engine::Files::Read(folder + "/" + name + ".json").value_or("");
    }
    void Write(const std::string& name, const std::string& text) const {
        engine::Files::Write(folder + "/" + name + ".json", text);
    }
    DataHanler::Models& Data() { return DataHanler::Data(); }
};

TEST_F(OlderGame, ANewPlayersFilesLookAsTheyAlwaysDid) {
    EXPECT_TRUE(engine::Files::List(folder).empty() || !engine::Files::Exists(folder + "/GameSettings.json"));
    Data().common.SetProgressNotChosen(false);
    Data().payerStatusDataModel.payerStatusData.SetMaxPayAmount(0);
    DataHanler::InvokeSaveData();
    const std::string values = FileOf("GameValuesData");
    // Start and end are checked apart because the save date stands between them and is left out of
    // the comparison.
    EXPECT_TRUE(values.starts_with(
        R"({"s":0,"c":2000,"ed":{"ead":0,"eed":0},"e":110,"ect":0,"scr":0,"ep":{},"hp":{"fullSpeedBonusBar":1},"lastSaveDate":)"))
        << values;
    EXPECT_TRUE(values.ends_with(
        R"("pie":{"d":{"ead":0,"eed":0},"erg":60,"rt":0,"p":{}},"RemainingTime":0.0,"LastRestoreTime":0})"))
        << values;
    EXPECT_EQ(FileOf("QuestData/QuestDay_1"), R"({"curDqId":1,"qL":[],"irc":[false,false]})");
    EXPECT_EQ(FileOf("QuestData/CurrentDay"), "1");
    EXPECT_EQ(FileOf("Data.DataPayerStatus.PayerStatusData"),
              R"({"sd":{"s":0,"shs":0,"ss":{}},"pd":{"pk":{}},"bd":{"pk":{}},"mpa":0.0,"lpt":0,"lbt":0,"pcht":0})");
    EXPECT_EQ(
        FileOf("GameSettings"),
        R"({"music":true,"sound":true,"notification":true,"language":"English","loginToFB":false,"playerName":"Player","info":{"newTaskCount":0,"newDossierCount":0,"newDiaryNoteCount":0,"newNewsNoteCount":0,"newCollectionInfoCount":0,"newSpecialCollectionInfoCount":0}})");
    EXPECT_EQ(engine::Preferences::GetInt("PlayerEnergy"), 110);
}

TEST_F(OlderGame, ReadsOlderFilesAndTheShadowOfADamagedOne) {
    Write("GameValuesData", R"({"c":7,"hp":{"increaseSpeedHintLoading":3}})");
    Write("QuestData/CurrentDay", "4");
    // Cut off inside a key, so it can't be parsed. The payment count of 2 stands only in the _temp
    // file, which is how the payer check below shows that the copy was read.
    Write("PlayerData", R"({"id":"12","payme)");
    Write("PlayerData_temp", R"({"id":"12","paymentCount":2})");
    engine::ExpectedErrors errors;
    EXPECT_EQ(GameValues::GetValueCount(GameValueType::coins), 7);
    EXPECT_TRUE(errors.Contains("can't be read"));
    // The old name increaseSpeedHintLoading comes back as lantern with its 3, and
    // fullSpeedBonusBar, which the file leaves out, keeps the 1 of a new player.
    EXPECT_EQ(engine::ToJson(Data().common.valuesData.hoBoosterDictionary), R"({"fullSpeedBonusBar":1,"lantern":3})");
    EXPECT_TRUE(Data().common.IsPlayerPayer());
    EXPECT_EQ(Data().renovation.quests.CurrentQuestDayId(), 4);
    EXPECT_TRUE(Data().renovation.quests.CheckQuestState(1));
    // 2 lies before the current day 4 and counts as complete though no file was written for it; 5
    // lies after it and does not.
    EXPECT_TRUE(Data().renovation.quests.CheckComplete(2, 9));
    EXPECT_FALSE(Data().renovation.quests.CheckComplete(5, 1));
}

TEST_F(OlderGame, ThePurseNeverHoldsLessThanNothing) {
    using enum HOBoosterType;
    EXPECT_TRUE(GameValues::IsEnough(GameValueType::coins, 2000) && !GameValues::IsEnough(GameValueType::coins, 2001));
    int told = 0;
    Watched listener;
    GameValues::ChangeValues.Add(&listener, [&told] { ++told; });
    // Two calls but one notice: 2000 less 3000 stops at 0, and the energy stays at 110.
    GameValues::RemoveCoins(3000, true);
    GameValues::RemoveEnergy(50, true); // it is endless
    EXPECT_EQ(GameValues::GetValueCount(GameValueType::coins), 0);
    EXPECT_EQ(GameValues::GetValueCount(GameValueType::energy), 110);
    EXPECT_EQ(told, 1);
    GameValues::AddHOBooster(increaseSpeedHintLoading, 2, false);
    EXPECT_EQ(GameValues::GetHOBooster(lantern), 2);
    GameValues::AddEnergyPack(4, 5, 3600, true);
    GameValues::AddEnergyPack(2, 3, 0, true);
    // Both counts in one number, 4 in the tens and 2 in the ones: 13 stands for one and three. The
    // pack with a duration counts once although 5 was passed, the one without by its 3.
    EXPECT_EQ(GameValues::GetEnergyPackCount(4) * 10 + GameValues::GetEnergyPackCount(2), 13);
    const EnergyData& endless = Data().common.valuesData.energyData;
    GameValues::AddEnergyPack(4, 1, 3600, false);
    // A second 3600 is added to the first and does not start anew, which gives 7200.
    EXPECT_EQ(endless.unlimitedEnergyExpirationDate - endless.unlimitedEnergyAddedDate, 7200);
    Data().common.Reset();
    EXPECT_EQ(GameValues::GetValueCount(GameValueType::coins), 2000); // those of the new record
}

TEST_F(OlderGame, ACollectionComesToLifeForAllOfItsThings) {
    using namespace CollectionValues;
    // Checked before each item, so the collection is full only with the fifth one, item 4.
    for (int item = 0; item < 5; ++item) {
        EXPECT_FALSE(IsEnoughItems(3));
        AddItem(3, item, 1);
    }
    AddItem(1001, 2, 1);
    EXPECT_EQ(Data().gameSettings.GetGameSettings().info.newSpecialCollectionInfoCount, 1);
    EXPECT_EQ(Data().collections.collectionData.eventCollectionList.size(), 1u);
    ActivateCollection(3);
    EXPECT_TRUE(IsActivated(3) && IsActivatedOnce(3));
    EXPECT_EQ(GetItemCount(3, 4), 0);
    {
        engine::ExpectedErrors errors;
        ActivateCollection(3);
        AddItem(3, 5, 1);
        EXPECT_TRUE(errors.Contains("NOT FULL") && errors.Contains("CANNOT ADD ITEM WITH ID 5"));
    }
    AddCharger(ChargerId::Battery, 2);
    // Asking for 3 out of 2 takes none, or the next line could not remove 2. The charger is still
    // contained with a count of 0.
    EXPECT_FALSE(RemoveCharger(ChargerId::Battery, 3));
    EXPECT_TRUE(RemoveCharger(ChargerId::Battery, 2) && ContainsCharger(ChargerId::Battery));
}

TEST_F(OlderGame, ItsResetTouchesNothingElse) {
    Write("datamp", "the garden");
    engine::Preferences::SetInt("QuillonLogs", 1);
    DataHanler::Data();
    DataHanler::InvokeSaveData();
    ProgressReset::ClearProgress();
    EXPECT_EQ(FileOf("datamp"), "the garden");
    EXPECT_EQ(engine::Preferences::GetInt("QuillonLogs"), 1);
    EXPECT_EQ(FileOf("PlayerData") + FileOf("QuestData/CurrentDay"), "");
}

// ---- A level

struct Thing : IHiddenObject {
    explicit Thing(const std::string& name) { data = {name, name, name}; }
    const Ref<SceneObject>& GetScenelet() const override { return none; }
    Ref<HiddenObjectMB> GetMB() const override { return {}; }
    Ref<engine::Sprite> GetItemSprite() const override { return {}; }
    Rect Bounds() const override { return {}; }
    int GetLayer() const override { return 0; }
    void AddCollider() override {}
    void RemoveCollider() override {}
    void EnableInteract() override {}
    void DisableInteract() override {}
    void Interact(Ref<SceneObject>, Action<>, bool) override {}
    void BoosterInteract(Vector3, Action<>) override {}
    void ChangeTargetPosition(Vector3) override {}
    void RadarHint() override {}
    void TutorialHint() override {}
    void Hint() override {}
    Ref<SceneObject> none;
};

HiddenObjectCollectorModel TaskOf(int count, HOModeType mode) {
    HiddenObjectCollectorModel::Items items;
    for (int i = 0; i < count; ++i) {
        const std::string name(1, char('a' + i));
        items[name] = MakeShared<Thing>(name);
    }
    HiddenObjectCollectorModel model;
    model.Init(items, mode);
    return model;
}
// Joins the ids in slot order. An empty slot gives -1, so h-1gdef reads as h, empty, g, d, e, f.
std::string SlotsOfTask(const HiddenObjectCollectorModel& model) {
    std::string slots;
    for (const std::string& id : model.GetCurrentItemsIdArray()) slots += id;
    return slots;
}

TEST_F(OlderGame, TheNextThingTakesTheSlotOfWhatWasFound) {
    HiddenObjectCollectorModel model = TaskOf(8, HOModeType::words);
    EXPECT_EQ(SlotsOfTask(model), "abcdef");
    // Six of the eight are shown while g and h wait. Finding c brings g into its slot, the second
    // c changes nothing, a brings h, and for b none is left.
    for (const char* id : {"c", "c", "a", "b"}) model.RemoveCurrentObject(id);
    EXPECT_EQ(SlotsOfTask(model), "h-1gdef");
    // 3 of 8 found is 37.5 percent, cut to a whole number.
    EXPECT_EQ(model.GetCloseness(), 37);
    EXPECT_EQ(model.GetFirstHO()->ID(), "h");
    const auto shown = model.GetAllActiveObjectsList();
    EXPECT_EQ(shown.size(), 5u);
    EXPECT_LE(model.GetRandomActiveObjectsList(3, shown).size(), 0u);
    // Silhouettes have four slots, so three things leave one empty, while garbage shows all seven
    // at once.
    EXPECT_EQ(SlotsOfTask(TaskOf(3, HOModeType::silhouette)), "abc-1");
    EXPECT_EQ(SlotsOfTask(TaskOf(7, HOModeType::garbage)), "abcdefg");
}

// The reward goes in through the handler's second callback; the other fields are what is expected
// after a start with 40 points and no star.
struct StarCase {
    int reward, stars, points, attempts;
    float start, current;
};

TEST_F(OlderGame, PointsFillTheStepsToTheNextStar) {
    HOLevelConfig& level = DataHanler::hoConfigs.levels.levelConfigs.emplace_back();
    level.SetId(1, 5, "porch");
    // The first numbers are the price of each single step, not running totals. 40 + 100 pays the
    // first 100 and leaves 40 of 200, or 0.2; 40 + 30 is 0.7 of the first; 40 + 600 pays all three
    // and the bar stays at 1.
    level.starArray = {{100, 0, 0, 0, 7}, {200, 0, 0, 0, 7}, {300, 0, 0, 0, 7}};
    level.attemptTimeArray = {{{0, 99}, TimerType::countdown, 120}};
    level.pointForSecond = 3;
    for (const StarCase& c :
         {StarCase{100, 1, 40, 2, 0.4f, 0.2f}, {30, 0, 70, 2, 0.4f, 0.7f}, {600, 3, 40, 0, 0.4f, 1}}) {
        DataHanler::Data().hidenObject.Reset();
        Data().common.Reset();
        HiddenObjectGameData game(1, 5);
        game.Initialize(Data().hidenObject.GetProgress(1, 5));
        Data().hidenObject.SetActiveHORoom(1, 5);
        game.progress->currentPoints = 40;
        HiddenObjectProgressHandler handler(
            game, HOLevelConfigHelper(1, 5), [] { return 0; }, [&c] { return c.reward; });
        const auto shown =
            std::dynamic_pointer_cast<FinishStarData>(handler.CalculateProgress(TaskOf(1, HOModeType::words), 5));
        ASSERT_TRUE(shown);
        EXPECT_EQ(game.progress->currentStars, c.stars);
        EXPECT_EQ(game.progress->currentPoints, c.points);
        EXPECT_EQ(game.progress->attempts, c.attempts);
        EXPECT_FLOAT_EQ(shown->startPercent, c.start);
        EXPECT_FLOAT_EQ(shown->currentPercent, c.current);
        EXPECT_EQ(GameValues::GetValueCount(GameValueType::stars), c.stars);
        EXPECT_EQ(GameValues::GetValueCount(GameValueType::coins), 2012);
    }
}

// ---- What turns up in it

std::string Allowed(std::vector<int> ago) {
    CollectionRateAttempts rates;
    rates.attemptAmountArray = std::move(ago);
    std::string counts;
    for (const int count : AllowedDropCounts(rates)) counts += std::to_string(count);
    return counts;
}

TEST(Drops, ComeAsOftenAsTheLastLevelsAllow) {
    EXPECT_EQ(Allowed({-1, -1, -1, -1}), "0123");
    // Each position stands for that many drops, and its number for the levels since then; the text
    // lists the counts allowed now.
    EXPECT_EQ(Allowed({1, 1, 0, 1}), "0");
    EXPECT_EQ(Allowed({0, 21, 22, 25}), "23");
    EXPECT_EQ(Allowed({0, 7, 8, 12}), "123");
    EXPECT_EQ(Allowed({0, 1, 3, 4}), "01");
    CollectionRateAttempts rates;
    NoteDrops(rates, 2, false);
    // Two drops set position 2 to 0 and the others go on counting. This is the list that allows
    // only 0 above, so the level after two drops gives none.
    EXPECT_EQ(rates.attemptAmountArray, (std::vector{1, 1, 0, 1}));
    EXPECT_EQ(rates.atmptSinceCharger, 0);
}

TEST(Drops, AreSharedFairly) {
    const std::vector<ItemDropRate> rows{{{1, 1}, 2}, {{1, 2}, 1}, {{1, 3}, 3}, {{1, 4}, 1}, {{0, 2}, 1}};
    for (int i = 0; i < 20; ++i)
        EXPECT_EQ(CollectionItemSelector(rows, {1, 0, 1, 1, 0}).GetItemsToLevel(2),
                  (std::vector<Drop>{{1, 2}, {1, 3}}));
    engine::ExpectedErrors errors;
    // Asked for nine, the selector gives the three it can and reports the shortfall.
    EXPECT_EQ(CollectionItemSelector(rows, {1, 0, 1, 1, 0}).GetItemsToLevel(9).size(), 3u);
    EXPECT_TRUE(errors.Contains("ITEMS SELECTION"));
}

} // namespace
