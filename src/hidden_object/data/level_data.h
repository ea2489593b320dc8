#pragma once
#include "hidden_object/ho_mode_type.h"

// The records that carry one level from its start to its end. Each is filled by one maker and read by many.
//
// A word on names: "NoTime" in a name mostly means the standard level, which does have a clock. Only
// HiddenObjectSceneContextNoTime and what it alone uses run without one.

class IGameDataHelper;
class IGameHudView;
class IHiddenObjectBoosterController;
class IHiddenObjectController;
class IHiddenObjectRewardController;
class ILevelPreprocessorService;
class IMissClickController;
class IScoreController;
class StarRewardLogic;
class TimeRestrictionController;
struct ConfigurationData;
struct IMainHOTaskLogic;

enum class HiddenObjectResult { None = -1, Complete = 0, Fail = 1 };

// Where on the HUD each wanted thing flies when it is found, by its id.
using FlyPositions = OrderedMap<std::string, Ref<SceneObject>>;

// What one start of a level is built from.
struct InitializationData {
    std::string HiddenObjectBundle; // the room's own, by name; it has to be loaded
    std::string CommonConfigBundle = "ho_configs";
    int SceneId = 1, RoomId = 1;
    int Attempt = 1;
    int KeysEarnedCount = 0; // in this room
    int SuccessfulEntranceCount = 0;
    HOModeType ModeType = HOModeType::words;
    std::vector<HOModeType> PlayedModes{HOModeType::words};
    std::vector<std::string> LastItemsIds;      // what was looked for the last time
    std::vector<std::string> ItemsOfLastLevels; // and in the last two levels, whatever their rooms
    int LastPositionConfigIndex = 0;
    Shared<FlyPositions> CurrentFlyPosition = MakeShared<FlyPositions>(); // the HUD fills it
    Shared<IGameDataHelper> Helper;
    bool IsDataOverride = false; // no standard level, so never the fixed task of a first visit
    Shared<IMainHOTaskLogic> HOTaskLogic;
    int BonusTime = 0; // seconds, from the clock that was taken along
};

// A level that can't be built from its content; the text says why.
struct LevelBuildError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// ---- The running level, as everybody outside it sees it. It stays readable after the level's end.

struct IHiddenObjectSceneContextReadyData {
    virtual ~IHiddenObjectSceneContextReadyData() = default;
    Shared<IHiddenObjectController> Controller;
    Shared<IMissClickController> MissClickController;
    Shared<IHiddenObjectBoosterController> HiddenObjectBoosterController;
    Shared<IHiddenObjectRewardController> HiddenObjectRewardController;
    Ref<IGameHudView> GameHud;
    int CurrentPositionConfigIndex = 0; // the layout that was drawn
    Shared<ConfigurationData> Configurations;
    Shared<ILevelPreprocessorService> LevelPreprocessorService;
    int BonusTime = 0;
    Shared<::InitializationData> InitializationData;
};

// Not every level has a clock or a score: ask with readyData.As<...>().
struct IHiddenObjectSceneContextRestrictionReadyData {
    virtual ~IHiddenObjectSceneContextRestrictionReadyData() = default;
    Shared<TimeRestrictionController> RestrictionController;
};
struct IHiddenObjectSceneContextScoreController {
    virtual ~IHiddenObjectSceneContextScoreController() = default;
    Shared<IScoreController> ScoreController;
    Shared<::StarRewardLogic> StarRewardLogic;
};

// Of a standard level, of the buddy event's, and of one without a clock.
struct HiddenObjectSceneContextTimeReadyData : IHiddenObjectSceneContextReadyData,
                                               IHiddenObjectSceneContextRestrictionReadyData,
                                               IHiddenObjectSceneContextScoreController {};
struct HiddenObjectSceneContextReadyData : IHiddenObjectSceneContextReadyData,
                                           IHiddenObjectSceneContextRestrictionReadyData {};
struct HiddenObjectSceneContextNoTimeReadyData : IHiddenObjectSceneContextReadyData,
                                                 IHiddenObjectSceneContextScoreController {};

// ---- How it ended

struct StarProgressData {
    int starRewardCount = 0;                      // paid by this win
    int starsReached = 0;                         // with those that the room has none left of
    float starProgress = 0, prevStarProgress = 0; // towards the next star, after and before; 0 to 1
    bool starProgressFull = false;                // the room had all its stars already
    bool lastEarnedStar = false;                  // it has them now
};

// A win, a time-out, or how things stand when the player leaves. What a case doesn't know stays 0.
struct HiddenObjectFinishData {
    HiddenObjectResult Result = HiddenObjectResult::Complete;
    int CollectedItemsCount = 0, TotalItemsCount = 0;
    int TimeSpent = 0;              // seconds in which it could be played; of a win
    int LeftTime = 0;               // seconds
    int TimeObtained = 0;           // the time used, in percent of the starting time
    int TimeSpendedWithBooster = 0; // seconds below the starting time
    int MultiplierValue = 0;
    std::vector<std::string> NotFoundGoals;
    int ScoresEarned = 0, TimeBonusScoresEarned = 0; // of a win: multiplied already
    Shared<StarProgressData> StarData;               // of a win
};

// A tap that found nothing.
struct MissClickedData {
    Vector3 Position;  // on the screen
    int Number = 1;    // since the last find
    float Penalty = 5; // seconds
    bool IsShowCoolDown = false;
};
