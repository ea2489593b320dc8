#pragma once
#include "core/singletons/mono_singleton.h"
#include "story/quests/event_pack.h"

struct QuestBlock;
struct Story;

namespace Assets::Scripts::Quests {

// Owns the story for the running game: which quests are done, which chapter and day it is. It runs the quests' timers,
// starts those that start by themselves and turns the days. Without a quests file the story is empty, and the save's
// part of it stays as it is.
class QuestSystem : public MonoSingleton<QuestSystem> {
public:
    static constexpr const char* questsXMLName = "quests";

    // All in the order of the story; the quests of events come last.
    OrderedMap<std::string, Shared<Chapter>> chapters;
    OrderedMap<std::string, Shared<EventPack>> eventPacks;
    OrderedMap<std::string, Shared<Quest>> allQuests;
    std::string currentChapterId;
    Shared<QuestBlock> saveData;
    Event<> OnChapterSwitch;

    // ---- Loading and saving
    // Reads the story and how far the player is.
    void Initialize(const Shared<QuestBlock>& save);
    void Initialize(const Shared<QuestBlock>& save, Story story);
    bool IsInitialized() const { return initialized || !allQuests.empty(); }
    void Dispose();
    // Writes the progress into its block of the save.
    void Save();
    static void SaveProgress(); // the whole game
    // Brings an older save up to today's content.
    void ApplyFixes();

    // ---- Going on
    // Starts the quests that start by themselves, once no window is in the way.
    static inline bool startsQuestsByItself = true; // off for tests that want a new player without the prologue
    void RunZeroQuests();
    void TryRunZeroQuests();
    // The next day begins if this one has nothing left.
    void CheckForNextDay();
    bool NextChapter(); // false after the last
    // For developers: this quest is the next one. Nothing plays, and the day stays.
    void CheatsProgress(const std::string& questId);
    void UpdateQuestDependencies();

    // ---- Where the story is; none or 0 for what it doesn't have
    Shared<Chapter> GetCurrentChapter() const;
    Shared<Day> GetCurrentDay() const;
    int GetCurrentDayNumber() const; // over all chapters
    int GetDayNumberByQuestName(const std::string& questName) const;
    int GetTotalDaysCount() const;
    int MaxLocationIndex() const;

    // ---- Quests
    Shared<Quest> GetQuestByName(const std::string& id) const;
    std::vector<Shared<Quest>> GetQuestsByNames(const std::vector<std::string>& ids) const; // those that exist
    Shared<Quest> GetQuestBySaveId(int saveId) const;
    std::string GetQuestFullNameByPart(std::string_view namePart) const;
    Shared<QuestGroup> GetQuestGroupByGroupId(const std::string& groupId) const;
    bool IsQuestCompleted(const std::string& id) const;
    std::vector<Shared<Quest>> GetAvailableQuests() const; // today
    Shared<Quest> GetAnyAvailableQuest() const;
    bool HasAnyQuest() const;                  // that the player may do today
    bool IsQuestsLockedByGameSettings() const; // the last one that is released is done
    bool IsQuestsLockedByEvent(const std::string& questId) const;

    // ---- What is left, up to the last quest that is released
    int GetNotCompeledQuestKeysCount() const;
    int GetNotCompeledQuestCount() const;
    int GetTotalKeys() const;
    bool IsAllKeysEarnedFromHO() const;

    // ---- Side stories; they are counted by their groups
    std::vector<Shared<EventPack>> GetCurrentEventPacks() const;
    std::vector<Shared<EventPack>> GetUnlokedEventPacks() const;
    int GetUnlockedEventPackQuestsCount() const;
    int GetUnlockedEventPackCompletedQuestsCount() const;

    void Init() override { Object().KeepAcrossScenes(); }
    void OnFrame() override;

private:
    void LinkQuests();
    void FireLinks(const std::vector<std::string>& ids);
    void LoadQuestProgress();
    void LoadBuildingQuests();
    void SaveBuildingQuests() const;
    void MarkCustomizations();
    void RunWhenClear();
    void RunZeroCutscene();
    void Run();
    int DaysBefore(const Chapter& chapter) const;
    int SumOverReleased(int (*worth)(const Quest&)) const;

    bool initialized = false;
    std::vector<int> unknownSaveIds; // of complete quests that today's content doesn't have
};

} // namespace Assets::Scripts::Quests

using Assets::Scripts::Quests::QuestSystem;
