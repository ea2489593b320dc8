#pragma once
#include "core/singletons/mono_singleton.h"
#include "story/quests/quest.h"

struct QuestBlock;

namespace Assets::Scripts::Quests {

// Owns the story. So far it reads none from content.
class QuestSystem : public MonoSingleton<QuestSystem> {
public:
    void Init() override { Object().KeepAcrossScenes(); }

    OrderedMap<std::string, Shared<Chapter>> chapters;
    OrderedMap<std::string, Shared<Quest>> allQuests; // in the order of the story
    OrderedMap<std::string, Shared<EventPack>> eventPacks;
    std::string currentChapterId;
    Shared<QuestBlock> saveData;

    // Reads the story and how far the player is.
    void Initialize(const Shared<QuestBlock>& save) { saveData = save; }
    // Starts what needs no quest before it: now, or when the last dialog closes.
    void RunZeroQuests() {}
    void TryRunZeroQuests() {
        RunZeroQuests();
        CheckForNextDay();
    }
    void CheckForNextDay() {}

    Shared<Chapter> GetCurrentChapter() const;
    Shared<Quest> GetQuestByName(const std::string& id) const;
    bool IsQuestCompleted(const std::string& id) const;
    bool HasAnyQuest() const { return !allQuests.empty(); }
    int GetCurrentDayNumber() const; // over all chapters
    // Writes the progress into its block of the save.
    void Save();
    // Brings an older save up to today's content.
    void ApplyFixes();
};

} // namespace Assets::Scripts::Quests
