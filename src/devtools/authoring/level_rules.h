#pragma once
#include "hidden_object/classic/drops/drop_config.h"
#include "hidden_object/classic/level_config.h"

// The rules of a level of the older game from lists of numbers, as they are copied out of a table. Without them it goes
// by its line in oldergame/Rules.json, and levels of today have theirs in ho_configs/difficulty.steps.
namespace QZ::HOEditor {

struct HOLevelConfigCreator {
    // All else of it is like in the last level. Its bundle is "ho_" and that name.
    static Shared<HOLevelConfigSO> CreateAsset(int sceneId, int levelId, const std::string& hoName);
    static void SetStarsCount(HOLevelConfigSO& so, int starCount);
    // One number for each star; with too few of them nothing changes.
    static void ChangeScores(HOLevelConfigSO& so, const std::string& scores);
    static void ChangeTaskItems(HOLevelConfigSO& so, const std::string& items);
    static void ChangeSceneItems(HOLevelConfigSO& so, const std::string& items);
    static void ChangeWinCoinsBonus(HOLevelConfigSO& so, const std::string& coins);
    static void ChangeEnergy(HOLevelConfigSO& so, int energyCost); // of each
    static void ChangeWalkthroughBonus(HOLevelConfigSO& so,
                                       const std::string& coins); // of the tries after the last star
    static void SetFirstTaskItems(HOLevelConfigSO& so, const std::string& things);
    static void SaveChanges(const HOLevelConfigSO& so); // into the project
};

// What may be found in it besides its things.
struct HOCollectionConfigCreator {
    static void SetChanceToGetItems(HOCollectionConfigSO& so, const std::string& percents); // "75%\t15%\t5%\t5%"
    // One line an item: "collection_125" is the fifth piece of collection 12. With too few ratios nothing changes.
    static void SetRatio(HOCollectionConfigSO& so, const std::string& ratios, const std::string& items);
    static void AddCharger(HOCollectionConfigSO& so, ChargerId charger);
    static void SaveChanges(const HOCollectionConfigSO& so, int levelId);
};

} // namespace QZ::HOEditor

namespace QZ::HO {

// Changes such a level that exists already.
class HOLevelConfigEditor : public Component {
public:
    static void Describe(ClassInfo<HOLevelConfigEditor>& c);
    void SetAllConfig();
    void ChangeEnergyCost();
    void ChangeSceneItems();
    void ChangeScores();
    void ChangeTaskItems();
    void ChangeWinCoinsBonus();

    Ref<HOLevelConfigSO> _levelConfig;
    std::string energyCost, scores, sceneItems, taskItems, winBonusCoinsForStarLevel, winBonusCoinsForCoinLevel;

private:
    void SetSteps(const std::string& numbers, int HOLevelConfig::HOSceneStar::*field);
    void Save() const { HOEditor::HOLevelConfigCreator::SaveChanges(*_levelConfig); }
};

} // namespace QZ::HO
