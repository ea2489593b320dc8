#pragma once
#include "events/pim/buddy_event_custom_data.h"
#include "hidden_object/data/ho_configuration.h"

class HOEventSavePart;

// Answers every question about the rules of one level, also before it is entered. Most answers come from one step of
// the room's difficulty.
class IGameDataHelper {
public:
    virtual ~IGameDataHelper() = default;
    virtual const GameConfiguration::Configuration& Configuration() const = 0;
    virtual int ConfigIndex() const { return 0; }
    virtual int LevelVer() const { return 0; }
    virtual std::string LevelVerDate() const { return "0"; }
    virtual bool IsConfigAB() const { return false; }

    virtual int GetTaskItemsCount(HOModeType mode) const; // 0 for a mode that isn't listed
    virtual int GetSceneItemsCount() const { return Configuration().sceneItems; }
    virtual GameConfiguration::AvailableItems GetAvailableItems() const { return Configuration().availableItems; }
    const std::vector<std::string>& GetStartItems() const { return Configuration().startItems; }
    // How much of the last task may come again, 0 to 1.
    float GetOldElementsPercent(HOModeType mode) const { return 1 + float(Configuration().newTaskItems) * -0.01f; }
    virtual int GetTime(HOModeType mode) const { return Configuration().timeBonus.TimeOf(mode); }
    GarbageType GetGarbageType() const { return Configuration().garbageType; }
    int Placement() const { return Configuration().placement; }
    virtual std::optional<int> FixedLayout() const { return {}; } // else one is drawn
    virtual int EnergyCost() const { return Configuration().energyCost; }

    // The points for each star that is still to earn.
    virtual std::vector<int> StarPoints() const { return {}; }
    virtual bool CanRewardStar() const { return false; }
    // Of the event that the level is played for, or none.
    virtual Ref<HOEventSavePart> EventHOData() const { return {}; }
};

// Of a standard level: the step at the position `progressValue` (the room's stars), or the last one.
class GameDataHelper : public IGameDataHelper {
public:
    GameDataHelper(GameConfiguration::HOConfigurations hoConfigurations, int progressValue);
    const GameConfiguration::Configuration& Configuration() const override;
    std::vector<int> StarPoints() const override;
    bool CanRewardStar() const override { return true; }

private:
    GameConfiguration::HOConfigurations hoConfigurations;
    int progressValue;
};

class CoinModeGameDataHelper : public GameDataHelper {
public:
    using GameDataHelper::GameDataHelper;
    bool CanRewardStar() const override { return false; }
};

// Of the royal rush.
class RRGameDataHelper : public GameDataHelper {
public:
    using GameDataHelper::GameDataHelper;
    std::vector<int> StarPoints() const override { return {}; }
    bool CanRewardStar() const override { return false; }
    Ref<HOEventSavePart> EventHOData() const override;
};

// The buddy event sets sizes, time and cost itself, whatever the mode.
class BuddyEventHelper : public IGameDataHelper {
public:
    void Initialize(BuddyEventCustomData::Preset preset, GameConfiguration::Configuration configuration,
                    bool isConfigAB);
    const GameConfiguration::Configuration& Configuration() const override { return configuration; }
    int LevelVer() const override { return preset.levelVersion; }
    std::string LevelVerDate() const override { return preset.levelVerDate; }
    bool IsConfigAB() const override { return isConfigAB; }
    int GetTaskItemsCount(HOModeType mode) const override { return preset.taskItems; }
    int GetSceneItemsCount() const override { return preset.sceneItems; }
    GameConfiguration::AvailableItems GetAvailableItems() const override { return {}; }
    int GetTime(HOModeType mode) const override { return preset.timer; }
    int EnergyCost() const override { return preset.energyCost; }
    Ref<HOEventSavePart> EventHOData() const override;

private:
    BuddyEventCustomData::Preset preset;
    GameConfiguration::Configuration configuration;
    bool isConfigAB = false;
};
