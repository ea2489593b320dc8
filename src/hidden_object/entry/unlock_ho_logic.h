#pragma once
#include "hidden_object/entry/i_ho_save_data.h"

namespace GameConfiguration {
class HOConditionDataScriptableObject;
struct HOConditionInfo;
} // namespace GameConfiguration

// Knows which rooms are open. A room opens with its quest, or earlier for those who have earned all stars of the rooms
// before it; the first always is. Every answer is worked out anew.
class UnlockHoLogic {
public:
    static constexpr int StarsOfARoom = 10;
    static bool IsCompleted(const HOEnterData& room) { return room.starsEarned >= StarsOfARoom; }

    explicit UnlockHoLogic(Shared<IHOSaveData> saveData) : hoSaveData(std::move(saveData)) {}
    // Their records, in the order in which they open.
    std::vector<Shared<HOEnterData>> GetUnlockedHOList(bool hideCompleted);
    bool IsHoUnlocked(int hoId);

private:
    using Info = GameConfiguration::HOConditionInfo;
    const GameConfiguration::HOConditionDataScriptableObject& Table();
    static bool IsUnlockedHOByQuest(const Info& info);
    bool IsUnlockedHOByPreviousHO(const Info& info);

    Shared<IHOSaveData> hoSaveData;
    Ref<GameConfiguration::HOConditionDataScriptableObject> hoConditionSO;
};
