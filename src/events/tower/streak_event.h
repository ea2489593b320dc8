#pragma once
#include "economy/rewards/reward_packs.h"
#include "economy/rewards/rewards_list.h"
#include "events/special_events/special_event_item.h"
#include "match3/levels/match3_type.h"

// Levels at the stall, won in a row: the longer the row, the richer the prize that the event's windows show.
class StreakEventItem : public SpecialEventItem {};

class StreakEventPart : public EventPart, public IPopupActionHanlder {
public:
    struct StreakProductPack {
        static void Describe(ClassInfo<StreakProductPack>& c) { FIELDS(c, level, pack); }
        int level = 0; // from which length on
        Shared<BaseRewardPack> pack;
    };
    static void Describe(ClassInfo<StreakEventPart>& c);

    int ProgressLevels = 0;
    int GetPackIndex() const; // -1 before the first
    int GetStreakStep() const { return GetPackIndex() + 1; }
    Shared<RewardsList> GetRewardList() const; // or none; nothing is granted
    const std::string& GetSourceId() const { return sourceId; }
    bool IsMatch3LevelTypeMatch(const Match3LevelType& type) const; // such a level counts
    bool IsActive() const;                                          // the level that is played now counts

    void OnGameEvent(const GameEventArgs& args) override;
    void Keep(EventRecord& record) override;
    void OnPopupAction() override;

private:
    std::vector<Match3LevelType> typesFilter;
    std::vector<StreakProductPack> packs; // in rising order
    std::string sourceId;
};
