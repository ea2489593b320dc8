/*
 * Plays small stories, written as XML in the tests, through the quest system and checks which
 * quests open and what is saved. Load puts the numbers of the finished quests into the save block
 * and starts the system from it, Do carries out a quest and lets the day turn, and Saved writes
 * the block and returns the finished numbers. The story knows quests by id, the save by sid. One
 * block serves the whole test, so a second Load works like a restart: chapter, day and timers from
 * before are still in it.
 */
#include "data/time/date_time_utils.h"
#include "persistence/player/strings_block.h"
#include "persistence/saves_data.h"
#include "persistence/storage_controller.h"
#include "persistence/story/quest_block.h"
#include "story/quests/quest_system.h"
#include "story/quests/quests_xml_reader.h"
#include "support/game_test.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

// "opens" lists the ids of the quests that follow, parted by commas, and may contain NEXTDAY.
// "more" goes into the tag as it is, so it has to be made of complete attributes.
std::string QuestXml(const std::string& id, int sid, const std::string& opens, const std::string& more = {}) {
    return "<quest id='" + id + "' sid='" + std::to_string(sid) + "' questsOnStart='' questsOnFinish='" + opens + "' " +
           more + "/>";
}

// Two chapters; "both" waits for "left" and "right".
std::string StoryXml(const std::string& events = {}) {
    // Days are counted through the chapters: the first has quests 1 to 4, the second has 5, and
    // the only day of "spring" is the third, with 6.
    return "<quests><mainstory><location id='GardenScene'><chapter id='training'><day>" +
           QuestXml("first", 1, "left,right") + QuestXml("left", 2, "both") + QuestXml("right", 3, "both") +
           QuestXml("both", 4, "second,NEXTDAY") + "</day><day>" + QuestXml("second", 5, "third,NEXTDAY") +
           "</day></chapter><chapter id='spring'><day>" + QuestXml("third", 6, "NEXTDAY") +
           "</day></chapter></location></mainstory><events>" + events + "</events></quests>";
}

struct Quests : GameTest {
    // Only the list of sub-blocks is replaced, by a single one for finished quests. The rest of
    // the block stays, and the tests of timers and of foreign chapters rely on that. An empty xml
    // gives a story without quests.
    void Load(std::vector<int> done, const std::string& xml = StoryXml()) {
        save->subBlocks = MakeShared<std::vector<QuestSubBlock>>();
        save->subBlocks->push_back({QuestState::Complete, MakeShared<std::vector<int>>(std::move(done))});
        story->Initialize(save, xml.empty() ? Story() : QuestsXMLReader::Parse(xml));
    }
    // The day is turned by its own call after the start. The id must exist, as the quest is used
    // unchecked.
    void Do(const char* id) {
        story->GetQuestByName(id)->Start(false, false, false, false, Quest::QuestType::JOURNAL_DEFAULT);
        story->CheckForNextDay();
    }
    std::vector<std::string> Available() const {
        std::vector<std::string> ids;
        for (const Shared<Quest>& quest : story->GetAvailableQuests()) ids.push_back(quest->id);
        return ids;
    }
    // Saving comes first, so the result is what the system writes and not what Load put there.
    std::vector<int> Saved() const {
        story->Save();
        return *save->FindSubBlock(QuestState::Complete)->quests;
    }
    const Ref<QuestSystem> story = QuestSystem::CreateInstance(true);
    const Shared<QuestBlock> save = MakeShared<QuestBlock>();
};

} // namespace

TEST_F(Quests, AQuestWaitsForAllThatLeadToItAndDaysAndChaptersTurn) {
    Load({});
    EXPECT_THAT(Available(), ElementsAre("first"));
    Do("first");
    Do("right");
    // "right" is done but "left" isn't, so "both" has only one of the two it needs and stays
    // closed.
    EXPECT_THAT(Available(), ElementsAre("left"));
    Do("left");
    Do("both");
    EXPECT_EQ(story->GetCurrentDayNumber(), 2);
    Do("second");
    EXPECT_EQ(story->currentChapterId, "spring");
    EXPECT_THAT(Available(), ElementsAre("third"));
    Do("third");
    EXPECT_EQ(story->GetCurrentDayNumber(), 3); // the last day stays
    // "right" was done before "left", yet 2 stands before 3: the list doesn't follow the order of
    // play.
    EXPECT_THAT(Saved(), ElementsAre(1, 2, 3, 4, 5, 6));
}

// The save has 32 bits for the time at which a quest is built.
TEST_F(Quests, ABuildingTimeIsKeptOverTheYear2038) {
    StorageController::CreateInstance(true);
    const auto whole = MakeShared<SavesData>();
    whole->sb = MakeShared<StringsBlock>();
    Save()->SetSavesData(whole);
    // A signed 32-bit number ends at 2'147'483'647, which is 647 seconds away. The hour set below
    // ends at 2'147'486'600, beyond that limit.
    Clock::SetCalendar(2'147'483'000);
    const std::string xml = StoryXml(), before = "sid='1'";
    // The position is searched in the untouched xml and used on a copy. Only "first" gets a
    // duration.
    const std::string timed = std::string(xml).replace(xml.find(before), before.size(), before + " duration='3600'");
    Load({}, timed);
    const Shared<Quest> quest = story->GetQuestByName("first");
    quest->status = QuestState::Building;
    quest->ResumeTimer("well", DateTimeUtils::GetCurrentTime() + 3600);
    story->Save();
    Clock::SetCalendar(2'147'484'000);
    Load({}, timed);
    EXPECT_EQ(story->GetQuestByName("first")->status, QuestState::Building);
    // 1000 of the 3600 seconds have passed between the two calendar settings, which leaves 2600.
    EXPECT_EQ(story->GetQuestByName("first")->GetRemainingTime(), 2600);

    // It is ready and waits for a tap, also after a restart.
    story->GetQuestByName("first")->duration = 0;
    story->Save();
    Load({}, timed);
    // The file still says 3600, so a small rest shows that the saved end of the timer counts and
    // not a new start.
    EXPECT_LE(story->GetQuestByName("first")->GetRemainingTime(), 1);
}

TEST_F(Quests, ASaveOfOtherContentLosesNothing) {
    save->currentChapter = "training";
    save->currentDay = 9;
    // 77 belongs to no quest of this story and day 9 doesn't exist. The finished quests decide
    // where the story stands, and the unknown number is kept for saving.
    Load({1, 77, 2, 3, 4});
    EXPECT_THAT(Available(), ElementsAre("second"));
    EXPECT_THAT(Saved(), ElementsAre(1, 2, 3, 4, 77));
    EXPECT_EQ(save->currentDay, 2);

    // A newer version has more chapters. Here the story stands at its end, as often as one comes into the garden.
    save->currentChapter = "stars";
    save->currentDay = save->currentGlobalDay = 7;
    Load({1, 2, 3, 4, 5, 6, 77});
    story->TryRunZeroQuests();
    EXPECT_EQ(story->currentChapterId, "spring");
    EXPECT_EQ(story->GetCurrentDayNumber(), 3);
    EXPECT_THAT(Saved(), ElementsAre(1, 2, 3, 4, 5, 6, 77));
    // The chapter is unknown here and all known quests are done, so the saved place is left for a
    // version that knows it. Above, "training" was known, and its wrong day was set right.
    EXPECT_EQ(save->currentChapter, "stars");
    EXPECT_EQ(save->currentDay, 7);
    // No version has a chapter behind one that isn't done.
    Load({1, 2, 3, 4});
    // 5 is missing, so "training" isn't finished and the saved "stars" can't be true.
    EXPECT_EQ(story->currentChapterId, "training");

    save->currentChapter = "training";
    Load({1, 2}, ""); // no quests file
    // With an empty story both numbers are unknown, and saving still must not drop them.
    EXPECT_THAT(Saved(), ElementsAre(1, 2));
    EXPECT_EQ(save->currentChapter, "training");
}

TEST_F(Quests, ASideStoryOpensOnlyWhenItsConditionsCanBeReadAndHold) {
    // A condition that doesn't hold keeps the pack closed silently, one that can't be read keeps
    // it closed and is reported. With only "first" done, 'true,false' for 'first,left' holds,
    // while a single 'true' for two names is an error.
    const struct {
        const char* condition;
        bool opens, isReported;
    } cases[] = {
        {"type='questcompleted' questname='first'", true, false},
        {"type='questcompleted' questname='first,left' completed='true,false'", true, false},
        {"type='questcompleted' questname='left'", false, false},
        {"type='questavailable' questname='left'", true, false},
        {"type='questcompleted' questname='first,left' completed='true'", false, true},
        {"type='questcompleted' questname='first' completed='perhaps'", false, true},
        {"type='questcompleted'", false, true},
        {"type='fullmoon'", false, true},
    };
    for (const auto& one : cases) {
        // Made anew for each case, so that one case's errors aren't counted for the next.
        engine::ExpectedErrors errors;
        Load({1}, StoryXml(std::string("<eventpack id='fair'><unlockconditions><condition ") + one.condition +
                           "/></unlockconditions><quests>" + QuestXml("tent", 50, "") + "</quests></eventpack>"));
        EXPECT_EQ(story->GetUnlokedEventPacks().size(), size_t(one.opens)) << one.condition;
        EXPECT_EQ(!errors.Take().empty(), one.isReported) << one.condition;
    }
}

TEST_F(Quests, AFileThatNamesSomethingTwiceIsRefused) {
    // The first twin repeats only the id, the second only the number, so each clash has to be
    // noticed by itself, even between the main story and an event pack.
    for (const std::string& twin : {QuestXml("first", 50, ""), QuestXml("tent", 1, "")})
        EXPECT_THROW(QuestsXMLReader::Parse(StoryXml("<eventpack id='fair'><quests>" + twin + "</quests></eventpack>")),
                     engine::FormatError);
}
