#pragma once
#include "core/game/game_unit.h"
#include "journal/locked_object.h"
#include "ui/windows/ui_events.h"

class PlantationController;

// One plant of the player's beds, as its settings have it.
struct PlantElementData {
    static void Describe(ClassInfo<PlantElementData>& c) {
        FIELDS(c, id, spriteName, elementName, questToStartId, pourCount, pourStep, timeBetweenWatering, reward);
    }
    std::string id, spriteName, elementName, questToStartId;
    int pourCount = 0;           // waterings until the harvest
    int pourStep = 0;            // ... until one sees that it grows
    int timeBetweenWatering = 0; // seconds
    int reward = 0;              // coins for each plant of the bed
};

class MyGardenPlantsData : public engine::Asset {
public:
    static void Describe(ClassInfo<MyGardenPlantsData>& c) {
        c.Base<Asset>();
        FIELDS(c, plants);
    }
    std::vector<PlantElementData> plants;
};

struct PlantElement : BaseLockedObject {
    enum class PlantPourStatus { BetweenPour, NeedWater, GetReward };
    explicit PlantElement(const PlantElementData& data, int timeBetweenPour);

    int pourCount, pourStep, timeBetweenPour, rewardCount;
    std::string questToStartId;
    int64_t lastPourTime = 0; // by the server's clock
    int currentPourCount = 0; // waterings since the last harvest
    int currentSeedLevel = 0; // of the last plant that stands in the bed
    PlantPourStatus currentPourState = PlantPourStatus::BetweenPour;
    float remainingTimeForNextPour = 0; // how much of the wait is over, from 0.05 to 1

    int CurrentSeedCount() const { return currentSeedLevel + 1; }
    int PourCountRemains() const { return pourCount - currentPourCount; }
};

struct UIEventsPlantArgs : UIEventsArgs {
    explicit UIEventsPlantArgs(Shared<PlantElement> plant)
        : UIEventsArgs(UIEventType::PlantIconUpdated), plant(std::move(plant)) {}
    Shared<PlantElement> plant;
};

// One of those that stand in a bed: its stages are objects, of which one is seen.
class Plant : public Component {
public:
    static void Describe(ClassInfo<Plant>& c);
    void ShowStage(int stage);

private:
    std::vector<Ref<SceneObject>> states;
};

// A bed in the garden.
class Plantation : public Component {
public:
    enum class PlantationGrowingState { None, Start, Growing, Finishing };
    static void Describe(ClassInfo<Plantation>& c);

    std::string id; // of the plant that grows in it
    std::vector<Ref<Plant>> plants;
    PlantationGrowingState GrowingState = PlantationGrowingState::None;
    Shared<PlantElement> plantElement; // none: it stands still
    void OnFrame() override;
};

// The beds that the player waters now and then, and their harvest. Nobody but the testers' panel makes one.
class PlantationController : public BaseGameUnit {
public:
    void Init(const std::vector<Shared<PlantElement>>& all);
    void RefreshPlantation(const Ref<Plantation>& plot);
    Ref<Plantation> GetPlantationById(const std::string& id) const;
    const std::vector<Shared<PlantElement>>& Plants() const { return plants; }

    void UpdateTimer(PlantElement& plant);
    void RecalculateTimer(PlantElement& plant) const;
    static int GetRemainingTime(const PlantElement& plant);
    // Both ask for the server's time, which nobody can set forwards; without it they say so and do nothing.
    void PourPlantation(const Shared<PlantElement>& plant, const Ref<Plantation>& plot);
    void TakeReward(const Shared<PlantElement>& plant, const Ref<Plantation>& plot);
    void ChangeGrowingStateByPourCount(const PlantElement& plant, Plantation& plot) const;
    void ChangePlantsGrowingState(const PlantElement& plant, Plantation& plot) const;
    void UnlockPlantation(const Shared<PlantElement>& plant) {
        if (plant) plant->locked = false;
    }
    bool CheckIfOnePlantationActive() const { return true; }

private:
    void Tell(const PlantElement& plant) const;
    std::vector<Shared<PlantElement>> plants;
    std::vector<Ref<Plantation>> plantations;
};
