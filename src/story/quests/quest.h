#pragma once
#include "economy/currency/currency_types.h"
#include "story/quests/quest_state.h"

class Building;
struct Day;
struct EventPack;
namespace Products {
class ProductsPack;
}

// How a quest was started.
struct QuestLaunchParams {
    bool forceComplete = false; // without its building time
    bool saveWhenComplete = false;
    bool skippedByCoins = false, isUnlockedByFriendies = false;
};

// One step of the story. It becomes available when all quests that lead to it have done so, is started by the player or
// by itself, perhaps takes time to build, and completes; each of these may play a scenario. Always held as Shared.
//
// Whoever takes its price does so without saving and then calls Start: the price and the result are saved together,
// when the scenario is over.
struct Quest : std::enable_shared_from_this<Quest> {
    using State = QuestState;
    enum class QuestType { NONE, JOURNAL_DEFAULT, AUTO_QUEST_STORY, EVENT, DAILY_BONUS };

    // ---- As the quests file has it
    std::string id, groupId;
    int saveId = 0;
    std::string title; // a key of the sheet "Quests"
    std::string iconId;
    std::vector<std::string> questsOnStart, questsOnFinish;          // that it leads to
    std::string actionsOnAvailable, actionsOnStart, actionsOnFinish; // scenarios
    int priceKeys = 0, priceStars = 0, frendies = 0, currency = 0;
    CrossCurrency typeCurrency = CrossCurrency::Unknown;
    bool canBuy = false;   // with coins instead of keys
    int durationTotal = 0; // seconds of building
    std::string rewardId;
    bool autostart = false;
    bool eventsQuest = false;
    bool isLastQuestDay = false; // stars open it
    std::weak_ptr<Day> parentDay;
    std::weak_ptr<EventPack> parentEventPack;

    // ---- How it stands
    QuestState status = QuestState::Locked;
    int requiredQuests = 0; // links that have yet to fire
    bool isOpenNewHO = false, isOpenNewCustomize = false;
    QuestLaunchParams launchParams;
    QuestType questType = QuestType::NONE;
    Event<Shared<Quest>> OnCompleted; // called once and forgotten

    bool IsComplete() const { return status == QuestState::Complete; }
    bool IsOpen() const { return status == QuestState::Available || status == QuestState::Building; }
    bool IsOfTheStory() const {
        return questType == QuestType::JOURNAL_DEFAULT || questType == QuestType::AUTO_QUEST_STORY;
    }
    const std::string& GetQuestIconName() const { return iconId; }
    bool CanPassQuestByFrendies() const { return frendies > 0; }
    int GetQuestMoneyPrice() const;
    Ref<Products::ProductsPack> GetRewardPack() const;

    // ---- Its way
    // One link fires. With `execute` the player is there to see it.
    void MakeAvailable(bool execute);
    void Start(bool forceComplete, bool saveWhenComplete, bool skippedByCoins, bool isUnlockedByFriendies,
               QuestType type);
    void Start(QuestLaunchParams params);
    void Complete(bool saveWhenComplete);
    // Its last scenario is over.
    void OnQuestCompleted();

    // ---- Building time, shown by one building of the location
    int duration = 0; // seconds still to build; 0 when the building is ready
    std::string timedBuilding;
    bool timerActive = false;
    void StartTimer();
    void RestartTimer(int64_t newEndTime);
    // As a save had it; the building is told once it is there.
    void ResumeTimer(const std::string& building, int64_t savedEndTime);
    bool SkipTimer(); // false without enough coins
    void Update();
    int GetRemainingTime() const;
    int64_t GetEndTime() const { return duration != 0 ? endTime : 0; }
    int GetSkipPrice() const;

    // ---- Tells analytics that the player got it: now, or when the scenarios before it are over.
    void TrackQuestGetCall() const;
    void TrackQuestGetAction();

private:
    bool Play(const std::string& scenario);
    Shared<Building> FindTimedBuilding() const;
    void TakeSite(const Shared<Building>& building);

    int64_t endTime = 0;
    Ref<Building> site; // that knows of this quest; each loading of the location makes its buildings anew
};

inline void Describe(EnumNames<Quest::QuestType>& names) {
    using enum Quest::QuestType;
    names.Add("NONE", NONE).Add("JOURNAL_DEFAULT", JOURNAL_DEFAULT).Add("AUTO_QUEST_STORY", AUTO_QUEST_STORY);
    names.Add("EVENT", EVENT).Add("DAILY_BONUS", DAILY_BONUS);
}
