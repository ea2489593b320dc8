// What special events do by themselves: their lives through lists, saves and sessions.
#include "events/events_game.h"
#include "events/special_events/event_record.h"
#include "events/special_events/parts/presentation_parts.h"
#include "events/special_events/parts/reward_parts.h"
#include "events/special_events/parts/window_parts.h"
#include "events/sunflower/line_event.h"
#include "events/tower/streak_event.h"

#include <filesystem>

namespace {

// Parts are made from JSON by their class name, so no reference can be handed to them and the
// notes need a place outside.
std::string heard; // of all parts, in order

// Says what it is told.
struct Witness : EventPart {
    // Content can set the name alone. The count is left out, so a described event begins with 0.
    static void Describe(ClassInfo<Witness>& c) {
        c.Base<EventPart>();
        FIELDS(c, name);
    }
    std::string name = "w";
    int count = 0;
    void StartEvent() override { heard += name + ":start "; }
    void UpdateEvent() override { heard += name + ":update "; }
    void EndEvent() override { heard += name + ":end "; }
    void OnGameEvent(const GameEventArgs& args) override {
        // The kind of event is noted as its number, as in "w:2 ".
        heard += name + ":" + std::to_string(int(args.eventType)) + " ";
    }
    // The only place where count meets a record. Tests that find their 5 again after a restart
    // rely on this call both for saving and for loading.
    void Keep(EventRecord& record) override { record.Progress(count); }
};

struct SpecialEvents : EventsGame {
    SpecialEvents() {
        // The class has to be known before any JSON that names it is read.
        Classes::Add<Witness>("Witness");
        heard.clear();
    }
    // The addition lands inside the list of parts, behind the Witness, so it has to begin with a
    // comma.
    Shared<SpecialEventItem> Fair(const std::string& more = {}) {
        return Describe(R"({"id": "Fair", "parts": [{"class": "Witness"})" + more + "]}");
    }
    static std::string Heard() { return std::exchange(heard, {}); }
};

} // namespace

TEST_F(SpecialEvents, RunWhenAListNamesThemAndKeepWhatThePlayerDid) {
    Fair();
    Restart();
    EXPECT_FALSE(Event()->IsAvailable()) << "no list has come";
    EXPECT_EQ(Heard(), "");

    // The list may name an event that content doesn't describe; it must not disturb the others.
    Announce({"Fair", "Unknown"});
    Restart();
    EXPECT_TRUE(Event()->IsAvailable() && Event()->Started());
    // Announce gives each entry the order 4.
    EXPECT_EQ(Event()->Order(), 4);
    EXPECT_EQ(Heard(), "w:start w:update w:2 w:6 ") << "the first time, it hears that the progress is loaded";
    game->RaiseEvent(GameEventArgs(GameEventType::QuestCompleted));
    EXPECT_EQ(Heard(), "w:1 ");

    Event()->GetPart<Witness>()->count = 5;
    // A restart resets the game to what is stored, so whatever should outlive it has to be saved
    // first.
    Save()->SaveAll(true);
    Restart();
    EXPECT_EQ(Event()->GetPart<Witness>()->count, 5);
    EXPECT_EQ(Heard(), "w:update w:2 w:6 ") << "it began once";
}

TEST_F(SpecialEvents, KeepWhatWasWonUntilTheirEnd) {
    Fair();
    Announce({"Fair"});
    Restart();
    Event()->GetPart<Witness>()->count = 5;
    Save()->SaveAll(true);

    // Without a list the event can't run, but its record stays in the save. A file that can't be
    // read is treated the same way.
    engine::Files::Delete(folder + "/cached_events.json");
    Restart();
    EXPECT_FALSE(Event()->IsAvailable());
    engine::Files::Write(folder + "/cached_events.json", "not a list");
    Restart();
    Announce({"Fair"});
    Restart();
    EXPECT_EQ(Event()->GetPart<Witness>()->count, 5) << "the list was only lost";

    // A list that leaves the event out makes it unavailable and yet doesn't delete its progress,
    // because its end hasn't come.
    Announce({"Another"});
    Restart();
    EXPECT_FALSE(Event()->IsAvailable());
    Announce({"Fair"});
    Restart();
    EXPECT_EQ(Event()->GetPart<Witness>()->count, 5) << "that list was for a clock that was behind";

    // Announce lets an event end after one day, so 21 days later the run is over. The restart
    // before the new list lets the game meet it as finished, and the next run starts at 0.
    Clock::Advance(21 * OneDay);
    Restart();
    Announce({"Fair"});
    Restart();
    EXPECT_EQ(Event()->GetPart<Witness>()->count, 0) << "it was over, and this is another run";
}

TEST_F(SpecialEvents, EndOnTimeWithoutAServerAndSayGoodbyeOnce) {
    Fair();
    // A million attempts are out of reach, so this event is listed but doesn't begin.
    Describe(R"({"id": "Never", "parts": [{"class": "Witness", "name": "n"}],
                 "conditions": [{"class": "AttemptConditionNode", "attempt": 1000000}]})");
    Announce({"Fair", "Never"});
    Restart();
    // Throws away the notes of the beginning, so that only those of the end are compared.
    Heard();
    Clock::Advance(21 * OneDay);
    Restart();
    EXPECT_FALSE(Event()->IsAvailable());
    EXPECT_EQ(Heard(), "w:end w:6 ") << "who never met an event isn't told that it ends";
    Restart();
    // The goodbye has been said, and a further start doesn't repeat it.
    EXPECT_EQ(Heard(), "");
}

TEST_F(SpecialEvents, BeginEachRunFromNothing) {
    Describe(
        R"({"id": "Fair", "parts": [{"class": "RewardPart"}, {"class": "StartWindowEventPart", "window": "GameInfoDialog"}]})");
    Describe(R"({"id": "Tower", "parts": [{"class": "StreakEventPart"}]})");
    Announce({"Fair", "Tower"});
    Restart();
    SpecialEventsBlock& block = *Save()->SavesData()->specialEvents;
    // Marks the introduction as seen directly in the save. The event knows of it only after
    // loading the block again.
    block.GetById("Fair")->SetPartFlags(PartsFlags::Started, true);
    Event()->LoadDataAdvanced(block);
    ASSERT_TRUE(Event()->IsFueCompleted());
    // These values are what the first run leaves behind. If a part didn't clear itself, they would
    // show up in the second.
    Event()->GetPart<RewardPart>()->lastLevelGift = 5;
    Event("Tower")->GetPart<StreakEventPart>()->ProgressLevels = 3;
    for (const char* id : {"Fair", "Tower"}) {
        // Ended and started without a restart, so the same run of the game has to clear the parts;
        // no fresh load does it for them.
        Events().EndEventDirectly(id, true);
        Events().StartEventDirectly(id); // the next run is in the same list
        ASSERT_TRUE(Event(id)->Started());
    }
    EXPECT_EQ(Event()->GetPart<RewardPart>()->lastLevelGift, 0);
    EXPECT_EQ(Event("Tower")->GetPart<StreakEventPart>()->ProgressLevels, 0);
    EXPECT_FALSE(Event()->IsFueCompleted()) << "it introduces itself again";
}

TEST_F(SpecialEvents, EndAndAreNotJustForgottenWhenAListShortensThem) {
    Fair();
    Announce({"Fair"}, -OneDay, 7 * OneDay);
    Restart();
    Heard();
    // The new list still names the event, but its end lies a minute back. It has to end properly,
    // with its parts told, just as if the time had run out.
    Announce({"Fair"}, -OneDay, -60);
    Restart();
    EXPECT_FALSE(Event()->IsAvailable());
    EXPECT_EQ(Heard(), "w:end w:6 ");
}

// 32 bits of seconds end on 19 January 2038.
TEST_F(SpecialEvents, RunIn2040Too) {
    // More than 2'147'483'647, the greatest signed number of 32 bits, and a moment in the year
    // 2040.
    Clock::SetCalendar(2'220'000'000);
    Fair();
    Announce({"Fair"});
    Restart();
    EXPECT_TRUE(Event()->Started());
    engine::Files::Delete(folder + "/cached_events.json"); // from now on only the save knows its end
    Restart();
    // The minute of leeway is for the time that passes during the restarts.
    EXPECT_NEAR(Event()->GetSecondsLeft(), OneDay, 60);
    // Two days are past the one that Announce gave, and there is still no list to say so.
    Clock::Advance(2 * OneDay);
    EXPECT_TRUE(Event()->IsEventEnd());
}

TEST_F(SpecialEvents, KnowNothingOfAnotherSave) {
    Fair();
    Announce({"Fair"});
    // Saved before the restart that begins the event, so the copied folder knows nothing of its
    // run.
    Save()->SaveAll(true);
    const std::string before = folder + "_before";
    std::filesystem::copy(folder, before, std::filesystem::copy_options::recursive);
    Restart();
    Event()->GetPart<Witness>()->count = 5;
    Save()->SaveAll(true);
    std::filesystem::remove_all(folder);
    std::filesystem::rename(before, folder);
    // This storage is kept in memory as well. If it weren't emptied, it would carry what the other
    // save knew into this one.
    GlobalStorageController::Storage() = {};
    Heard();
    Restart();
    EXPECT_EQ(Event()->GetPart<Witness>()->count, 0);
    // With the old folder back, the event begins for the first time, so "w:start" has to come
    // again.
    EXPECT_EQ(Heard(), "w:start w:update w:2 w:6 ");
}

TEST_F(SpecialEvents, TakeNoNonsenseFromOutside) {
    Fair();
    const int64_t now = DateTimeUtils::GetServerTime() * 1000;
    // Times are in milliseconds. The entries have a start before 1970, an end some 36 million
    // years away and 100'000 characters of custom data.
    const std::vector<SpecialEventDTO> nonsense = {
        {.id = "Fair", .start = -5, .end = now * 2},
        {.id = "Fair", .start = 0, .end = int64_t(1) << 60},
        {.id = "Fair", .start = 0, .end = now * 2, .customData = std::string(100'000, ' ')},
    };
    for (const SpecialEventDTO& dto : nonsense) {
        // Each entry is saved as a list of its own, so that none can hide behind another.
        CachedEvents().Save({dto});
        Restart();
        EXPECT_FALSE(Event()->IsAvailable());
    }
    struct Data {
        // The 7 shows whether the default survived: data that breaks off leaves it alone, while a
        // member that isn't described is passed over and the 3 still read.
        int value = 7;
        static void Describe(ClassInfo<Data>& c) { FIELDS(c, value); }
    };
    EXPECT_EQ((SpecialEventDTO{.customData = R"({"value": 3, "more": {}})"}.GetCustomData<Data>().value), 3);
    EXPECT_EQ((SpecialEventDTO{.customData = R"({"value": )"}.GetCustomData<Data>().value), 7);
}

TEST_F(SpecialEvents, AreCopiedWithTheirPartsAndConditions) {
    const auto event = Fair(R"(, {"class": "IconPart", "anchor": "Left"})");
    const auto copy = event->Clone().As<SpecialEventItem>();
    // Only the copy is initialised. Its parts then point to the copy, while those of the original
    // still point to nothing, so the two share no parts.
    copy->Init();
    ASSERT_EQ(copy->parts.size(), 2u);
    EXPECT_NE(copy->parts[0], event->parts[0]);
    EXPECT_EQ(copy->parts[0]->EventItem, copy);
    EXPECT_FALSE(event->parts[0]->EventItem);
}

TEST_F(SpecialEvents, CallThePlayerOverOnceAndByTheCalendar) {
    // Begins with a comma because it follows the Witness in each of the three lists of parts.
    const char* opening = R"(, {"class": "InitialCutscenePart", "isOpenEventPopup": true})";
    Describe(
        std::string(
            R"({"id": "Fair", "popupName": "GameInfoDialog", "invitation": "Booth", "parts": [{"class": "Witness"})") +
        opening + "]}");
    Describe(
        std::string(
            R"({"id": "Clinic", "popupName": "GameInfoDialog", "invitation": "Outing", "parts": [{"class": "Witness"})") +
        opening + "]}");
    Describe(
        std::string(
            R"({"id": "Team", "popupName": "GameInfoDialog", "invitation": "Team", "parts": [{"class": "Witness"})") +
        opening + "]}");
    // A hundred days keep all three running when the clock goes on by a day below.
    Announce({"Fair", "Clinic", "Team"}, -OneDay, 100 * OneDay);
    progress->playDuration = 10000;
    Assets::Scripts::Quests::QuestSystem::Instance()->NextChapter(); // nobody calls before the third day
    Save()->SaveAll(true);
    // Plays 200 frames and closes the window on top whenever one is open, so that the next can
    // come. The names are then listed in a fixed order, not in the order in which the events
    // called.
    const auto known = [&] {
        for (int i = 0; i < 200; ++i, Frame())
            if (Windows()->HasOpenedWindows())
                Ref(Windows()->GetActiveWindows().back())->CloseImmediately(); // hints too
        std::string names;
        for (const char* id : {"Clinic", "Fair", "Team"})
            if (Event(id)->IsFueCompleted()) names += std::string(id) + " ";
        return names;
    };
    Restart();
    EXPECT_EQ(known(), "Clinic ") << "the more urgent one, and only that";
    Restart();
    EXPECT_EQ(known(), "Clinic ") << "it is too soon for another";
    // The played time decides when another may call on the same day: right after the first it is
    // too soon, and 700 more are enough.
    Save()->Progress()->playDuration += 700;
    Save()->SaveAll(true);
    Restart();
    EXPECT_EQ(known(), "Clinic Fair ");
    Restart();
    EXPECT_EQ(known(), "Clinic Fair ");
    // A new date gives a turn by itself, so nothing is added to the played time here.
    Clock::Advance(OneDay);
    Restart();
    EXPECT_EQ(known(), "Clinic Fair Team ") << "the first of a date needn't wait, however little one plays";
}

// Whatever has ended or begun meanwhile. What is owed comes first and is never dropped, the others ask again each time.
TEST_F(SpecialEvents, TakeTurnsInComingAtOneReturnEach) {
    // The order in this list is not the order of coming: roofs is asked for last and comes before
    // slate.
    const std::vector<std::pair<InvitationKind, std::string>> all{
        {InvitationKind::Booth, "fair"}, {InvitationKind::Slate, "slate"}, {InvitationKind::Outing, "roofs"}};
    Assets::Scripts::Quests::QuestSystem::Instance()->NextChapter(); // nobody calls before the third day
    GameEventsQueue& garden = *game->GardenSceneGameEventsQueue();
    std::string came;
    const auto ask = [&](InvitationKind kind, const std::string& name) {
        // The name is copied because the callback runs after ask has returned; came outlives them
        // both.
        garden.invitations.Ask(kind, name, [&came, name] { came += name + " "; });
    };
    const auto back = [&] {
        // Switching the garden off and on counts as one return. The three ordinary ones ask anew
        // each time, while what is owed was asked for once and has to wait by itself.
        garden.SetActive(false);
        garden.SetActive(true);
        for (const auto& [kind, name] : all) ask(kind, name);
        Frame(200);
        return std::exchange(came, {});
    };
    ask(InvitationKind::Owed, "toy");
    ask(InvitationKind::Owed, "thanks");
    // Each return brings one: first what is owed, in the order of asking, then the others.
    for (const char* next : {"toy ", "thanks ", "roofs ", "slate "}) EXPECT_EQ(back(), next);
    ask(InvitationKind::Owed, "toy");
    garden.SetActive(false);
    garden.SetActive(true);
    // Uses up the turn of this return, so the toy doesn't come in these 200 frames but with the
    // next return.
    garden.invitations.OnTaken(); // the fair reads out its results
    Frame(200);
    EXPECT_EQ(came, "");
    EXPECT_EQ(back(), "toy ") << "it has waited, and comes once";
    garden.SetActive(false);
    // Asked while the garden is still off. The invitation has to outlast the switching on that
    // follows.
    ask(InvitationKind::Slate, "early");
    garden.SetActive(true);
    Frame(200);
    EXPECT_EQ(came, "early ") << "a slow machine still builds the garden when they ask";
}

TEST_F(SpecialEvents, DressWindowsWithoutTakingEachOthersClothes) {
    // Makes an event whose one part exchanges EnterDialog for the window given as dress.
    const auto reskin = [](const char* id, const char* dress) {
        return std::string(R"({"id": ")") + id + R"(", "parts": [{"class": "ReskinEventPart", "reSkinWindowsList":
            [{"originName": "EnterDialog", "reSkinName": ")" +
               dress + R"("}]}]})";
    };
    Describe(reskin("A", "EnterDialogRoyalRush"));
    Describe(reskin("B", "InB"));
    Announce({"A", "B"});
    Restart();
    // Both want the same window, and A keeps it while it runs.
    EXPECT_EQ(Windows()->reskinWindowsDict["EnterDialog"], "EnterDialogRoyalRush");
    Events().EndEventDirectly("A", true);
    // The end of A hands the window to B instead of undressing it; the entry goes only with the
    // last event that wants it.
    EXPECT_EQ(Windows()->reskinWindowsDict["EnterDialog"], "InB");
    Events().EndEventDirectly("B", true);
    EXPECT_TRUE(Windows()->reskinWindowsDict.empty());
}

TEST_F(SpecialEvents, ALineLeadsFromPresentToPresent) {
    Describe(R"({"class": "LineEventItem", "id": "Line", "parts": [{"class": "LineEventEndCutscenePart"}],
        "reward": [{"level": 2, "products": ["20 Coins"]}, {"level": 4, "products": ["30 Coins"]}]})");
    Announce({"Line"});
    Restart();
    const auto line = Event("Line").As<LineEventItem>();
    const int before = Save()->Progress()->Coins();
    std::string stages;
    for (int i = 0; i < 5; ++i) {
        // Read before the step, so the levels are 0 to 4: 0 and 1 lie in 0-2, 2 and 3 in 2-4, and
        // at 4 the line is finished but still shows its last stage.
        const auto [from, to] = line->GetCurrentStage();
        stages += std::to_string(from) + "-" + std::to_string(to) + " ";
        line->IncreaseProgress();
    }
    EXPECT_EQ(stages, "0-2 0-2 2-4 2-4 2-4 ");
    // 20 at level 2 and 30 at level 4. The fifth step goes beyond the line and pays nothing more.
    EXPECT_EQ(Save()->Progress()->Coins(), before + 50);
    EXPECT_EQ(line->ClampedCurrentLevel(), 4);
}

TEST_F(SpecialEvents, ALineThatANewVersionHasMadeShorterKeepsItsLastPresent) {
    Describe(R"({"class": "LineEventItem", "id": "Line", "parts": [{"class": "LineEventEndCutscenePart"}],
        "reward": [{"level": 2, "products": ["20 Coins"]}, {"level": 4, "products": ["30 Coins"]}]})");
    Announce({"Line"});
    Restart();
    // Asks for the event anew each time, because the cases restart the game in between.
    const auto line = [this] { return Event("Line").As<LineEventItem>(); };
    const struct {
        // The length of the line when it was saved, the level then, and the level expected on the
        // line of 4. Standing at 4 or 5 of 6 would skip the last present, so it becomes 3. Whoever
        // had finished stays finished: 6 of 6 remains 6, and 3 of 3 becomes 4.
        int steps, stood, stands;
        bool isOld = false; // such saves don't tell how long the line was
    } cases[] = {{6, 3, 3}, {6, 4, 3}, {6, 5, 3}, {6, 6, 6}, {4, 4, 4}, {3, 3, 4}, {6, 4, 3, true}, {6, 5, 3, true}};
    for (const auto& [steps, stood, stands, isOld] : cases) {
        SCOPED_TRACE(std::to_string(stood) + " of " + std::to_string(steps));
        // Changes the line only for the save. After the restart its length is 4 again, as
        // described above.
        line()->reward.back()->level = steps;
        line()->CurrentLevel = stood;
        Save()->SaveAll(true);
        if (isOld) Save()->SavesData()->specialEvents->GetById("Line")->pairs = nullptr;
        Restart();
        EXPECT_EQ(line()->CurrentLevel, stands);
    }
    // The last case leaves the player at 3, so one step reaches 4 and pays the 30 that the
    // correction was meant to keep.
    const int before = Save()->Progress()->Coins();
    line()->IncreaseProgress();
    EXPECT_EQ(Save()->Progress()->Coins(), before + 30);
}

TEST_F(SpecialEvents, ALineOfSeveralStagesCarriesItsPassengerAlongTheLineItIsOn) {
    Describe(R"({"class": "LineEventItem", "id": "Line", "popupName": "WashingLineDialog",
        "reward": [{"level": 5, "products": ["20 Coins"]}, {"level": 10, "products": ["30 Coins"]},
                   {"level": 20, "products": ["30 Coins"]}]})");
    Announce({"Line"});
    Restart();
    const auto line = Event("Line").As<LineEventItem>();
    const auto at = [&](const char* name) {
        return Windows()->GetWindow("WashingLineDialog")->Object().FindBelow(name);
    };
    const auto open = [&](int level) {
        // Sets the level directly, so no presents are paid and only the window is tested.
        line->CurrentLevel = level;
        Windows()->GetWindow("WashingLineDialog")->Open({}, {Ref<SpecialEventItem>(line.get())});
        Frame(2);
    };
    // Level 7 lies between 5 and 10, on the second line. The first platform and stop are therefore
    // hidden, and the passenger hangs from platform_1.
    open(7);
    EXPECT_FALSE(at("platform_0")->IsActiveSelf()) << "it has arrived";
    EXPECT_TRUE(at("marmalade")->IsBelow(at("platform_1").Get()));
    const float before = at("marmalade")->Position().x;
    EXPECT_FALSE(at("stop_0")->IsActiveSelf());
    EXPECT_TRUE(at("stop_1")->IsActiveSelf());

    open(8); // a step since she was seen
    // Two frames after opening she is still where she was last seen. The window has to start from
    // there and not put her at 8 at once.
    EXPECT_NEAR(at("marmalade")->Position().x, before, 1);
    // Gives the movement time to carry her to her new place.
    Frame(120);
    EXPECT_LT(at("marmalade")->Position().x, before - 100) << "the second line leads to the left";
}
