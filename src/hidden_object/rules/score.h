#pragma once
#include "data/events/event_listener.h"
#include "hidden_object/data/ho_configuration.h"
#include "hidden_object/rules/level_timer.h"

class IComboController;
class IHiddenObjectController;

// The points of one find.
struct ScoreData {
    Vector3 Position; // of the thing, in the room
    int Score = 0;
};

class IScoreController {
public:
    virtual ~IScoreController() = default;
    Event<int> OnScoreChange;
    Event<const ScoreData&> OnItemFound;

    virtual int Score() const = 0; // of the finds
    virtual int TimeBonusScore() const = 0;
    int TotalScore() const { return Score() + TimeBonusScore(); }
    // The scores at which the rewards of the bar are reached.
    virtual const std::vector<int>& RewardValues() const = 0;
    int MaxRewardValue() const { return RewardValues().empty() ? 0 : RewardValues().back(); }
    virtual void Dispose() = 0;
};

// Points for the seconds that a win leaves over. It has a clock of its own, which no booster lengthens and no miss
// shortens.
class TimeBonusLogic {
public:
    TimeBonusLogic(IHiddenObjectController& controller, GameConfiguration::TimeBonus timeBonus, HOModeType mode);
    int GetTimeBonusScore() const;
    void Dispose();

private:
    void ShowForTesters();

    GameConfiguration::TimeBonus timeBonusData;
    EventListener listener;
    LevelTimer timer;
    Ref<SceneObject> overlay;
};

// Each find is worth what the combo says that this very find has reached: make the combo first.
class ScoreController : public IScoreController {
public:
    ScoreController(Shared<IHiddenObjectController> controller, IComboController& combo,
                    const GameConfiguration::Configuration& configuration);
    void InitializeTimeBonus(HOModeType mode);
    void AddScore(int points);

    int Score() const override { return score; }
    int TimeBonusScore() const override { return timeBonusLogic ? timeBonusLogic->GetTimeBonusScore() : 0; }
    const std::vector<int>& RewardValues() const override { return rewardValues; }
    void Dispose() override;

protected:
    virtual void OnItemFoundHandler(const std::string& hoItemId);

private:
    Shared<IHiddenObjectController> hiddenObjectController;
    GameConfiguration::TimeBonus timeBonus;
    std::unique_ptr<TimeBonusLogic> timeBonusLogic;
    std::vector<int> rewardValues;
    EventListener listener;
    int score = 0, itemPoints = 0;
};

// The three finds of a round score once.
class ScoreControllerThreeItems : public ScoreController {
public:
    using ScoreController::ScoreController;

protected:
    void OnItemFoundHandler(const std::string& hoItemId) override {
        if (++counter % 3 == 0) ScoreController::OnItemFoundHandler(hoItemId);
    }

private:
    int counter = 0;
};
