#pragma once
#include "core/timing/timer_listener.h"
#include "engine/assets/asset.h"
#include "hidden_object/ho_mode_type.h"

class HOSceneConfigNoSprite;

// The rules of one classic level. It is played for stars, step by step, and after the last one for coins: those are the
// members that begin with "attempt". Ranges of attempts include both ends.
struct HOLevelConfig {
    struct HOSceneStar {
        static void Describe(ClassInfo<HOSceneStar>& c) {
            FIELDS(c, rewardPoints, energyCost, sceneItems, taskItems, winBonusCoins);
        }
        int rewardPoints = 0, energyCost = 0, sceneItems = 0, taskItems = 0, winBonusCoins = 0;
    };
    struct StarsAttemptTime {
        static void Describe(ClassInfo<StarsAttemptTime>& c) { FIELDS(c, attemptsRange, timerType, time); }
        Vector2 attemptsRange;
        TimerType timerType = TimerType::direct;
        float time = 0;
    };
    struct NewItemOrder {
        static void Describe(ClassInfo<NewItemOrder>& c) { FIELDS(c, attempt, percentOfOld); }
        Vector2 attempt;
        float percentOfOld = 0;
    };
    struct HOMode {
        static void Describe(ClassInfo<HOMode>& c) { FIELDS(c, hoModeType, probability); }
        HOModeType hoModeType = HOModeType::words;
        std::vector<int> probability = std::vector<int>(10); // percent, by star step
    };
    struct HOModeProbability {
        static void Describe(ClassInfo<HOModeProbability>& c) { FIELDS(c, hoModes); }
        std::vector<HOMode> hoModes;
    };

    static void Describe(ClassInfo<HOLevelConfig>& c);
    static const HOLevelConfig* Load(int levelId); // or null
    void SetId(int scene, int level, std::string name);
    void SetLocale(std::string key) { levelLocalizeName = std::move(key); }

    int sceneId = 0, levelId = 0;
    std::string levelName, levelLocalizeName;
    std::vector<std::string> startItems{""};
    std::vector<HOSceneStar> starArray = std::vector<HOSceneStar>(1);
    std::vector<StarsAttemptTime> attemptTimeArray = std::vector<StarsAttemptTime>(1);
    int pointForSecond = 0;
    float timeForGarbageMode = 120;
    std::vector<int> attemptCoinReward{0};
    std::vector<float> delayCoinAttemptArray; // minutes
    int attemptCoinsForSecond = 0;
    TimerType attemptTimerType = TimerType::direct;
    float attemptTime = 0;
    int attemptEnergyCost = 0, attemptSceneItems = 0, attemptTaskItems = 0;
    std::vector<int> bonusPoints = std::vector<int>(6), bonusCoins = std::vector<int>(6);
    std::vector<NewItemOrder> newItemOrderArray = std::vector<NewItemOrder>(1);
    HOModeProbability starsModeProbability, coinsModeProbability;
};

class HOLevelConfigSO : public engine::Asset {
public:
    static void Describe(ClassInfo<HOLevelConfigSO>& c);
    const HOLevelConfig& GetConfig() const { return config; }
    // Tells in the log which of them this room has.
    void CheckStartItems(const HOSceneConfigNoSprite& room) const;
    HOLevelConfig config;
};
