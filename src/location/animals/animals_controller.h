#pragma once
#include "core/singletons/mono_singleton.h"
#include "engine/assets/asset.h"
#include "location/animals/animal_movement.h"

// One kind of animal that comes and goes, and its routes through the location, in the world.
class AnimalData : public engine::Asset {
public:
    struct Way {
        static void Describe(ClassInfo<Way>& c) { FIELDS(c, startPoint, wayPoints); }
        Vector3 startPoint;
        std::vector<WayPoint> wayPoints;
    };
    struct MovementSet {
        static void Describe(ClassInfo<MovementSet>& c) { FIELDS(c, type, weight); }
        AnimalMovementType type = AnimalMovementType::Linear;
        int weight = 1;
    };
    static void Describe(ClassInfo<AnimalData>& c);
    bool CheckCondition() const;

    std::string animalName; // of its template
    AnimalType animalType = AnimalType::Bird;
    std::vector<Way> ways; // one animal on each
    std::vector<MovementSet> movementSettings;
    MinMaxValue delay; // seconds before each one comes
    int maxCountOnScene = 5;
    bool activateAI = true;
    std::string completedQuestId;       // from which on it comes; without one, never
    std::string copmletedQuestIdFinish; // after which a hedgehog comes no more
};

class AnimalsDataBase : public engine::Asset {
public:
    static void Describe(ClassInfo<AnimalsDataBase>& c);
    std::vector<Ref<AnimalData>> animals;
    MinMaxValue delay; // seconds before the first ones come
};

// Sends animals along their routes once the story has brought them back, and another whenever one has left. Those that
// live in the location for good are a part of its scene.
class AnimalsController : public MonoSingleton<AnimalsController> {
public:
    static void Describe(ClassInfo<AnimalsController>& c);

    void Initialize();
    // Starts the kinds whose time has come; `spamFromQuest`: without any wait.
    void SpamAnimals(bool spamFromQuest);
    void OnRemoveAnimalFromScene(BaseAnimalAI& animal);
    // While it is held there are none.
    void PauseSystem(bool status);
    bool IsPaused() const { return paused; }

private:
    void OnQuestCompleted() { SpamAnimals(false); }
    void SpawnAnimalWithDelay(const Ref<AnimalData>& data, int way, float wait);
    void SpawnAnimalInScene(const Ref<AnimalData>& data, int way);

    Ref<AnimalsDataBase> animalsDataBase; // none: that of the settings
    std::vector<Ref<AnimalData>> running;
    std::vector<Ref<BaseAnimalAI>> spawnedAnimals;
    bool paused = false;
    int animalIndex = 0, session = 0; // those who were to come in an earlier one don't
};
