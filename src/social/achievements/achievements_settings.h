#pragma once
#include "economy/booster_type.h"
#include "story/conditions/condition_node.h"

// Something to be proud of, as the device's games services know it.
struct IAchievement {
    virtual ~IAchievement() = default;
    virtual const std::string& GooglePlayId() const = 0;
    virtual const std::string& GameCenterId() const = 0;
};

class AchievementNode : public Node, public IAchievement {
public:
    static void Describe(ClassInfo<AchievementNode>& c);
    const std::string& GooglePlayId() const override { return googlePlayId; }
    const std::string& GameCenterId() const override { return gameCenterId; }
    virtual bool IsAutoComplete() const { return false; } // it holds already, whenever it was reached
    std::string googlePlayId, gameCenterId;
};

struct LevelCompletedAchievement : AchievementNode { // at the stall
    static void Describe(ClassInfo<LevelCompletedAchievement>& c);
    bool IsAutoComplete() const override;
    int level = 0;
};
struct LevelsCompletedInRowAchievement : AchievementNode {
    static void Describe(ClassInfo<LevelsCompletedInRowAchievement>& c);
    int amount = 0;
};
struct LocationCompletedAchievement : AchievementNode { // a chapter of the story
    static void Describe(ClassInfo<LocationCompletedAchievement>& c);
    bool IsAutoComplete() const override;
    int locationIndex = 0;
};
struct BoosterUnlockedAchievement : AchievementNode {
    static void Describe(ClassInfo<BoosterUnlockedAchievement>& c);
    bool IsAutoComplete() const override;
    BoosterType boosterType = BoosterType::None;
};

class AchievementsSettings : public engine::Asset {
public:
    static void Describe(ClassInfo<AchievementsSettings>& c);
    // The first of that kind that fits, or null.
    template <class T, class F> const T* GetNode(F fits) const {
        for (const Shared<AchievementNode>& node : nodes)
            if (const T* one = dynamic_cast<const T*>(node.get()); one && fits(*one)) return one;
        return nullptr;
    }
    std::string googlePlayLeaderboardId, gameCenterLeaderboardId; // of the level at the stall
    std::vector<Shared<AchievementNode>> nodes;
};
